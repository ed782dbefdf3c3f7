#pragma once

#include "app/Reader/Shell/Later/LaterButton.h"

// Reading as a training of a reading plan comes later; until then no book is one.
class ReaderTraining {
public:
    bool hasFullAuthority() const { return true; } // false for a book that is the user's only within a plan
    bool offerJump() { return false; }             // whether there was one to offer
    bool allowsCloudProgressAlert() const { return true; } // not before it has started, nor over its alerts
    // After a jump to the cloud's position: whether that lies outside the plan, and the way back was offered.
    bool offerJumpFromCloudPage(int /*page*/) { return false; }
    void jumpTodayTraining() { comesLater("Today's training"); }
    void moreOptionsBtnClicked() { laterButtonClicked("读书计划"); }
};
