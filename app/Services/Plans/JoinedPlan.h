#pragma once

#include "app/Links/PlanPages.h"

class UIViewController;

// What follows when the user has got into a plan.
namespace JoinedPlan {
// Goes on, writes it down and announces it. When the page has been left, it is only announced.
void enter(const Ref<PlanDetail>& plan, quint64 way, UIViewController* page);
void writeDown(const PlanDetail& plan); // unless it has a row already
}
