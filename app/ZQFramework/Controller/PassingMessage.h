#pragma once

#include "platform/core/Error.h"

// What a page says in passing. It is shown by the floor above, which sets this.
using PassingMessage = void (*)(const QString& message);
extern PassingMessage showPassingMessage;

// Why something has failed. What was cancelled says nothing.
void tellFailure(const Error& error);
