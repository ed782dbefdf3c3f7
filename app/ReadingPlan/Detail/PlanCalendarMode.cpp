/*
 * Switches a plan's header between showing the plan and showing a calendar, and saves the start
 * day chosen there. The bar's signals open, close and confirm; the header and the calendar pass
 * the clicked day to each other. timeSettingView doubles as the state: it is set while the
 * calendar is open and null otherwise. setPlan has to come before the bar's actions, since they
 * read the plan.
 */
#include "app/ReadingPlan/Detail/PlanCalendarMode.h"

#include "app/ReadingPlan/Start/TimeSettingBusiness.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/UIView/ViewController.h"
#include "platform/core/Now.h"
#include "platform/ui/UINib.h"
#include "platform/ui/input/SwallowedTouches.h"

namespace {
constexpr double calendarSlide = 0.3;
}

PlanCalendarMode::PlanCalendarMode(const Ref<PlanDetailBar>& bar, const Ref<PlanDetailHeaderView>& header,
                                   const Ref<PlanDetailBackdrop>& backdrop)
    : bar(bar), header(header), backdrop(backdrop) {
    connect(bar.get(), &PlanDetailBar::calendarTapped, this, &PlanCalendarMode::openCalendarView);
    connect(bar.get(), &PlanDetailBar::calendarClosed, this, &PlanCalendarMode::closeCalendarView);
    connect(bar.get(), &PlanDetailBar::confirmTapped, this, &PlanCalendarMode::confirmAction);
    // Stepping through days in the header moves the calendar's mark along; with the calendar
    // closed there is nothing to move.
    connect(header.get(), &PlanDetailHeaderView::dayStepped, this, [this] {
        if (timeSettingView) timeSettingView->setIncomeClickDate(this->header->clickDate());
    });
}

void PlanCalendarMode::setPlan(const Ref<PlanDetail>& newPlan) {
    plan = newPlan;
    // While the calendar is open, a reloaded plan is only stored, so that it doesn't draw over the
    // calendar. closeCalendarView shows it later.
    if (timeSettingView) return;
    showPlan("planHeaderPlaceholder");
    if (!plan->isTimeSetted() && !plan->wasQuit()) bar->showSetbeginTimeGuideView();
}

void PlanCalendarMode::showPlan(const QString& placeholder) {
    header->setPlanDetail(plan.get());
    backdrop->showPicture(plan->imgUrl, placeholder);
    bar->showPlanItems(!plan->wasQuit());
}

void PlanCalendarMode::openCalendarView() {
    bar->removeGuideView();
    bar->showCalendarItems(!plan->isTimeSetted());
    // Takes the plan out of the header to make room for the calendar; showPlan puts it back.
    header->setPlanDetail(nullptr);
    backdrop->showBlurred(plan->imgUrl);

    timeSettingView = UINib::view<TimeSettingView>("TimeSettingView");
    connect(timeSettingView.get(), &TimeSettingView::monthShown, bar.get(), &PlanDetailBar::showMonth);
    connect(timeSettingView.get(), &TimeSettingView::dayChosen, this, [this](const QDate& day) {
        header->setIncomeClickDate(day);
        emit dayChosen();
    });
    timeSettingView->setPlanDetailModel(plan);
    timeSettingView->setIncomeClickDate(header->clickDate());
    // Starts one full width to the right, out of sight, and slides to 0. The layout is done before
    // the animation, so that only the position is animated.
    timeSettingView->setFrame({header->width(), 0, header->width(), PlanDetailHeaderView::pictureHeight});
    header->addSubview(timeSettingView);
    timeSettingView->layoutIfNeeded();
    UIView::animate(calendarSlide, [this] { timeSettingView->setX(0); });
}

void PlanCalendarMode::closeCalendarView() {
    // The member is emptied first, so the calendar counts as closed while it is still fading, and
    // a new one can be opened meanwhile.
    const Ref<TimeSettingView> leaving = std::exchange(timeSettingView, nullptr);
    // Runs even if no calendar was open, because confirmAction relies on it to show the new start
    // time.
    showPlan("planDetailHeaderBG");
    if (!leaving) return;
    // A tap during the fade must not choose another day.
    setSwallowsTouches(*leaving, true);
    UIView::animate(
        calendarSlide, [&] { leaving->setAlpha(0); },
        [view = QPointer(leaving.get())](bool) {
            if (view) view->removeFromSuperview();
        });
}

void PlanCalendarMode::confirmAction() {
    // With the calendar open the plan starts at midnight of the chosen day, otherwise at the
    // present moment.
    const QDateTime start =
        timeSettingView ? timeSettingView->dateSelected().startOfDay() : currentDateTime();
    const auto saving = sendOnce(*this, "start", [&] {
        return TimeSettingBusiness::setReadPlanStartTimeWithPPId(plan->processId, start);
    });
    UIViewController* page = viewController(header.get());
    keepWhile(page, saving).then(this, [=, this](Nothing) {
        ZQHUD::alertWithMessage("设置成功", page->view()); // it stays behind when a book opens
        // Set before closeCalendarView, which hands the plan to the header again and would
        // otherwise show the old start. The time is in milliseconds since the epoch.
        plan->expectBeginTime = start.toMSecsSinceEpoch();
        closeCalendarView();
        ZQReaderPlanManager::sharedReaderPlanManager().syncReaderPlan(); // for the shelf
        emit startSet();
    });
}

#include "moc_PlanCalendarMode.cpp"
