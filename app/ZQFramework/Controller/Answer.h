#pragma once

#include "platform/core/Context.h"
#include "platform/core/Queue.h"
#include "platform/ui/input/ByHand.h"

// A button under a question, and what it does. One without an action only ends the question.
struct Answer {
    QString title;
    Block action = {};
    bool triesAgain = false; // it loads what has failed

    // Nothing happens once the owner has gone.
    void giveFor(const Context& owner) const {
        const ByHand byHand; // also when the question has left the screen first
        if (action && !owner.gone()) action();
    }
};
using Answers = QList<Answer>;
