#pragma once

#include "platform/core/Context.h"
#include "platform/core/Queue.h"

// A button under a question, and what it does. One without an action only ends the question.
struct Answer {
    QString title;
    Block action = {};
    bool triesAgain = false; // it loads what has failed

    void giveFor(const Context& owner) const { // nothing happens once the owner has gone
        if (action && !owner.gone()) action();
    }
};
using Answers = QList<Answer>;
