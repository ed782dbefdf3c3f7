/*
 * Connects a plan's calendar with the labels and the page indicator around it. setPlanDetailModel
 * comes first, since the day callbacks and the checks behind them read the plan without testing
 * for null. After that the calendar asks prepareDayView how each day looks and reports touches to
 * didTouchDayView, which moves the selection if mayChoose agrees. The selected day is shared by
 * the drawing, the labels and dateSelected.
 */
#include "app/ReadingPlan/Start/TimeSettingView.h"

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/Now.h"

REGISTER_CLASS(TimeSettingView)

TimeSettingView::TimeSettingView() : todayDate(currentDateTime().date()), selected(todayDate) {}

TimeSettingView::~TimeSettingView() { LogVerbose("timeSetting视图安全释放"); }

void TimeSettingView::setPlanDetailModel(const Ref<PlanDetail>& plan) {
    if (!plan) return;
    planDetailModel = plan;
    const QDate start = plan->startDate().date();
    const bool hasMonths = start.isValid() || plan->status == PlanDetail::NotStarted;
    // Keeps the calendar between one month and a year: a count of 0 gives 1 and 15 gives 12. A
    // plan that has no valid start and is not waiting to begin gets a single month.
    const int months = hasMonths ? int(std::clamp<qint64>(plan->showMonthCount(), 1, 12)) : 1;
    pageControl->setNumberOfPages(months);
    // Set only after the plan is stored, because the delegate's methods dereference it.
    calendarContentView->delegate = this;
    calendarContentView->setMonths(start.isValid() ? start : todayDate, months);
    showStart();
    // Called by hand so that the page indicator and the listeners of monthShown learn which month
    // the calendar opened on.
    calendarDidLoadPage(calendarContentView.get());
}

void TimeSettingView::showStart() {
    const PlanDetail& plan = *planDetailModel;
    setbeginTimeView->setHidden(plan.isTimeSetted());
    beginTimeLabel->setHidden(!plan.isTimeSetted());
    beginTimeLabel->setText(plan.beginTime > 0 ? "开始时间为" + PlanPage::dayText(plan.beginTime)
                                               : "预计" + PlanPage::dayText(plan.expectBeginTime) + "开始");
    monthLabel->setText(selected.toString("MM"));
    dayLabel->setText(selected.toString("dd"));
}

void TimeSettingView::setIncomeClickDate(const QDate& date) {
    // An invalid date leaves the earlier selection in place.
    if (!date.isValid()) return;
    selected = date;
    calendarContentView->showMonth(date);
    calendarContentView->reload();
}

void TimeSettingView::calendarDidLoadPage(MonthCalendar* calendar) {
    pageControl->setCurrentPage(calendar->currentPage());
    emit monthShown(calendar->month());
}

bool TimeSettingView::isPlanDay(const QDate& day) const {
    const PlanDetail& plan = *planDetailModel;
    // Both the first and the last day belong to the plan.
    return isRunning() && plan.beginTime > 0 && day >= plan.startDate().date() &&
           day <= plan.endDate().date();
}

void TimeSettingView::prepareDayView(MonthCalendar* calendar, CalendarDayView* day) {
    const QColor lightGrey(220, 220, 220, 128);
    const bool isChosen = day->date == selected, isPast = day->date < todayDate;
    const bool isInShownMonth = day->date.month() == calendar->month().month();
    day->textLabel->setTextColor(isChosen || isInShownMonth ? QColor(Qt::white) : QColor(153, 153, 153));
    UIView& circle = *day->circleView;
    circle.setHidden(!isChosen && !isPlanDay(day->date));
    // The chosen day wins over the rest. Otherwise a past day of the plan is a thin ring without
    // filling, while today and later days are filled grey.
    circle.setBackgroundColor(isChosen ? PlanPage::accent : isPast ? QColor(Qt::transparent) : lightGrey);
    circle.setBorderColor(lightGrey);
    circle.setBorderWidth(isPast && !isChosen ? 0.5 : 0);
}

// Without an end, a plan may start on any day of the months shown.
bool TimeSettingView::mayChoose(const QDate& day) const {
    const PlanDetail& plan = *planDetailModel;
    const QDate end = plan.endDate().date();
    if (day < todayDate || (end.isValid() && day > end)) return false;
    // A running plan lets its days be picked again and again; one that has not started accepts a
    // day only until its time is set.
    return isRunning() || (plan.status == PlanDetail::NotStarted && !plan.isTimeSetted());
}

void TimeSettingView::didTouchDayView(MonthCalendar* calendar, CalendarDayView* day) {
    const PlanDetail& plan = *planDetailModel;
    // These notices appear for any touched day, even a past one. mayChoose then turns down both
    // states, so the selection does not move.
    if (plan.status == PlanDetail::NotStarted && plan.isTimeSetted()) ZQHUD::alertWithMessage("计划还没开始");
    if (plan.status == PlanDetail::Finished) ZQHUD::alertWithMessage("计划已结束");
    if (!mayChoose(day->date)) return;
    selected = day->date;
    showStart();
    calendar->reload();
    // Shrunk outside the animation, so that the circle grows from a tenth to its full size.
    day->circleView->setTransform(QTransform::fromScale(0.1, 0.1));
    UIView::animate(0.3, [day] { day->circleView->setTransform({}); });
    // For a plan not yet begun nothing is emitted; the pick is read through dateSelected.
    if (isRunning() && plan.beginTime > 0) emit dayChosen(selected);
    calendar->showMonth(selected, true);
}

#include "moc_TimeSettingView.cpp"
