#pragma once

#include "platform/core/Object.h"

#include <functional>

// Shows a question; nullptr when it has become needless.
using Question = std::function<Ref<Object>()>;

// For questions that come by themselves and not upon a tap, such as those of the start: each waits until the
// one before it has gone and the tabs are in sight, so none lies over a page that somebody has opened.
void askInTurn(const Question& ask);
void askNextInTurn(); // when the tabs may be in sight again
// For one that a tap has led to, also a tap outside: over any page, and before those that wait.
void askAtOnce(const Question& ask);
// Something is about to open from outside: the open question waits with the others.
void putQuestionsOff();
