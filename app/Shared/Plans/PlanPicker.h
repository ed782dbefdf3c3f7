#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "platform/core/Weak.h"

class MyReadPlanListDelegate {
public:
    virtual ~MyReadPlanListDelegate() = default;
    virtual void didSelectedItem(const Ref<PlanDetail>& plan) = 0;
};

// Adopted by the list of the user's plans.
class PlanPicker {
public:
    virtual ~PlanPicker() = default;
    Weak<MyReadPlanListDelegate> delegate; // gets the plan that is tapped, and the page closes
};
