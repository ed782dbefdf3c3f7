#pragma once

#include "app/ReadingPlan/Detail/PlanDetailBar.h"
#include "app/ReadingPlan/Detail/PlanDetailHeaderView.h"
#include "app/ReadingPlan/Start/TimeSettingView.h"

// The head of a plan's page, with its bar and its picture: it shows the plan, or the calendar that slides
// over it.
class PlanCalendarMode : public Object {
    Q_OBJECT
public:
    PlanCalendarMode(const Ref<PlanDetailBar>& bar, const Ref<PlanDetailHeaderView>& header,
                     const Ref<PlanDetailBackdrop>& backdrop);

    void setPlan(const Ref<PlanDetail>& plan); // it waits while the calendar is open
    void openCalendarView();
    void closeCalendarView();
    void confirmAction(); // the plan starts on the chosen day; without a calendar, now

    Q_SIGNAL void dayChosen(); // the header has it
    Q_SIGNAL void startSet();  // a plan that starts today has begun

private:
    void showPlan(const QString& placeholder);

    const Ref<PlanDetailBar> bar;
    const Ref<PlanDetailHeaderView> header;
    const Ref<PlanDetailBackdrop> backdrop;
    Ref<PlanDetail> plan;
    Ref<TimeSettingView> timeSettingView; // while it is open
};
