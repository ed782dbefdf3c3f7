/*
 * Carries the user on after joining a plan: to the plan's page, back to an earlier page, or
 * nowhere. The plan is then stored as a progress row for the current user, and its joining is
 * announced. Navigation and storing depend on the page still being in the stack, while the
 * announcement is made in any case.
 */
#include "app/Services/Plans/JoinedPlan.h"

#include "app/Common/UserInfo.h"
#include "app/Links/PlanPages.h"
#include "app/Services/Plans/Notifications.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/ZQFramework/Controller/Stacked.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"

namespace {
// Nobody goes back to the offer of a plan that he has joined.
void removeChoosingPages(bool alsoLists) {
    UINavigationController* navigation = ZQRoute::route().navigationController();
    if (!navigation) return;
    // The pages are filtered in a list of their own, and the stack is set again only if something
    // was removed.
    UINavigationController::Pages pages = navigation->viewControllers();
    const qsizetype removed = pages.removeIf([alsoLists](const Ref<UIViewController>& page) {
        return page->inherits("ReadPlanPlanViewController") ||
               (alsoLists && (page->inherits("ZQReadPlanInterestingViewController") ||
                              page->inherits("ZQReadPlanRecommendViewController") ||
                              page->inherits("ReadPlanCreatePlanViewController")));
    });
    if (removed) navigation->setViewControllers(pages);
}

// The way is compared as a number, and every value from Nowhere upwards leaves the user where he
// is. The plan's page is opened before the choosing pages are taken out. The lists of plans go too
// only for ToItsPage; for the other ways the user can still return to them.
void goOnWithPlan(const Ref<PlanDetail>& plan, quint64 way) {
    if (way == JoinedPlan::BackToMark)
        return ZQRoute::route().foldPopViewWithParam({{"readingPlanModel", QVariant::fromValue(plan)}});
    if (way >= JoinedPlan::Nowhere) return;
    openPlanPage(plan->planId);
    removeChoosingPages(way == JoinedPlan::ToItsPage);
}
}

void JoinedPlan::enter(const Ref<PlanDetail>& plan, quint64 way, UIViewController* page) {
    // What was loaded before the user joined doesn't tell the days that are left.
    if (plan->status == PlanDetail::NotStarted && plan->planRemainDay == 0)
        plan->planRemainDay = plan->totalFinishTime;
    // A null page counts as one that was left.
    if (page && isStacked(*page)) {
        goOnWithPlan(plan, way);
        writeDown(*plan);
    }
    NotificationCenter::shared().post(CreateOrJoinReadPlanNotiification, page);
}

void JoinedPlan::writeDown(const PlanDetail& plan) {
    const auto row = make<ZQReadPlanProgress>();
    row->custId = UserInfo::sharedInstance().userPubId;
    // The row's times are unsigned, so a negative value would turn into a huge one; it is stored
    // as 0 instead.
    row->expectBeginTime = std::max<qint64>(plan.expectBeginTime, 0);
    row->beginTime = std::max<qint64>(plan.beginTime, 0);
    row->planId = plan.planId;
    row->desc = plan.desc;
    row->finishReadRate = float(plan.finishReadRate);
    row->imgUrl = plan.imgUrl;
    row->name = plan.name;
    row->planRemainDay = plan.planRemainDay;
    row->status = plan.status;
    // A plan that has its row already changes nothing, so nobody is told of an update.
    if (ZQReaderPlanManager::sharedReaderPlanManager().insertDBReadPlanProgress(row))
        NotificationCenter::shared().post(ReaderReadPlanUpdateNotification);
}
