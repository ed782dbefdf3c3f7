#pragma once

#include "platform/core/AsyncTask.h"

class UIViewController;

// These are shown by the floor above, which sets them.

// What a page says in passing.
using PassingMessage = void (*)(const QString& message);
extern PassingMessage showPassingMessage;

// That a page waits, until the task has ended.
using WaitingSign = void (*)(UIViewController& page, const AsyncTask<>& task);
extern WaitingSign showWaitingSign;

// Why something has failed. What was cancelled says nothing.
void tellFailure(const Error& error);
