#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"

class UIViewController;

// What follows when the user has got into a plan.
namespace JoinedPlan {
// A link's "fromType".
enum Way : quint64 {
    ToItsPage,     // and the pages on which it was chosen leave the stack
    BackToMark,    // the marked page gets it as "readingPlanModel"
    OnTopOfChoice, // its page, over the others
    Nowhere
};

// Goes on, writes it down and announces it. When the page has gone, it is only announced.
void enter(const Ref<PlanDetail>& plan, quint64 way, UIViewController* page);
void writeDown(const PlanDetail& plan); // unless it has a row already
}
