#pragma once

#include "app/Reader/Shell/Later/LaterButton.h"

// Reading as a training of a reading plan comes later; until then no book is one.
class ReaderTraining {
public:
    bool hasFullAuthority() const { return true; } // false for a book that is the user's only within a plan
    bool offerJump() { return false; }             // whether there was one to offer
    void jumpTodayTraining() { comesLater("Today's training"); }
    void moreOptionsBtnClicked() { laterButtonClicked("读书计划"); }
};
