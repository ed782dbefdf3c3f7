/*
 * Lets the user join an activity, together with its plan, or quit it. Joining goes in steps, each
 * of which needs the one before: the activity is fetched again, the plan is joined or bought, and
 * then the activity itself is joined. Quitting goes from the menu through a question to the same
 * final request. Success is announced by a notification and by changed(); refusals are shown as
 * tips, and some of them emit changed() too.
 */
#include "app/ReadingActivity/Detail/ActivityMembership.h"

#include "app/Common/SignInFirst.h"
#include "app/ReadingActivity/Detail/ReadingActivityDetailBusiness.h"
#include "app/Services/Plans/JoinedPlan.h"
#include "app/Services/Plans/Notifications.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Shared/Posts/BasePostController.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINib.h"
#include "platform/ui/UIScreen.h"

namespace {
// Builds the plan's record from what the activity already tells. The plan is just beginning, so
// the days that remain are its whole reading time.
Ref<PlanDetail> planOfActivity(const Activitylist& activity) {
    const auto plan = make<PlanDetail>();
    plan->planId = activity.planId;
    plan->name = activity.planName;
    plan->imgUrl = activity.imgUrl;
    plan->planRemainDay = activity.totalFinishTime;
    return plan;
}
}

ActivityMembership::~ActivityMembership() {
    // The menu is shown on the window, not inside the page, so it would stay there after the page
    // has gone.
    if (exitView) exitView->hide();
}

void ActivityMembership::join(const Ref<Activitylist>& activity) {
    if (!isSignedInOrLogIn()) return;
    if (activity->hasQuitPlan()) return ZQHUD::tipWithMessage("退出计划后，不能再次加入该计划");
    sendAhead(*this, "join", [&] {
        return whileOpen()
            .then(this,
                  [=, this](const Ref<Activitylist>& now) {
                      // Compared before the old value is overwritten below: only a change from
                      // outside the plan to inside it is announced.
                      if (now->isJoinPlan && !activity->isJoinPlan) // the phone has yet to load the plan
                          NotificationCenter::shared().post(CreateOrJoinReadPlanNotiification, page);
                      // The page's own activity takes over the fresh values, so that the next step
                      // buys at the present price and does not buy a plan already owned.
                      activity->isJoinPlan = now->isJoinPlan;
                      activity->isFree = now->isFree;
                      activity->planPrice = now->planPrice;
                      return getIntoPlan(activity);
                  })
            .then(this, [this](Nothing) { return isJoinWithType(Join); });
    });
}

// The activity as it is now, if it can still be joined. Since its page was loaded it may have ended, or its
// plan have been bought: on another phone, or here by a payment whose answer was lost.
AsyncTask<Ref<Activitylist>> ActivityMembership::whileOpen() {
    const auto request = ReadingActivityDetailBusiness::fetchActivityOfPost(page->postID());
    // The continuation also runs after a failure, so a failed request and an ended activity can be
    // handled in one place.
    return showLoadingWhile(page, request)
        .continueWith(this, [this](const AsyncTask<Ref<Activitylist>>& asked) {
            const bool hasEnded = asked.succeeded() && asked.result()->status == Activitylist::Ended;
            // An ended activity is given the form of a refusal, so both cases take the same way to
            // the user.
            const Error refusal =
                hasEnded ? Error{ZQAPI::domain, Refusal::NotAllowed, "活动已结束"} : asked.takeError();
            if (refusal) tellRefusal(refusal);
            // If the user has left the page, even a good answer is cancelled, which keeps the
            // purchase from asking over another page. Cancelling also skips the later steps.
            const bool goesOn = asked.succeeded() && !hasEnded && page->isOnScreen();
            return goesOn ? asked : AsyncTask<Ref<Activitylist>>::cancelled();
        });
}

// The purchase asks, and shows by itself that it waits. It is remembered at once, so that a plan is not
// bought again when joining the activity fails.
AsyncTask<> ActivityMembership::getIntoPlan(const Ref<Activitylist>& activity) {
    // Already in the plan: a finished task lets the joining of the activity go on at once.
    if (activity->isJoinPlan) return AsyncTask<>::withValue({});
    const AsyncTask<> request =
        activity->isFree == 1
            ? ZQ50API::joinFreeReadPlanWithPlanId(QString::number(activity->planId)).withoutValue()
            : IapManager::defaultIapManager()
                  .buyReadingPlanWithPlanId(activity->planId, activity->planPrice)
                  .withoutValue();
    // The step is given no context object, because a purchase may finish after this object has
    // gone and must still be recorded. The lambda holds the activity itself, but the page only
    // weakly.
    return keepWhile(page, request.then(nullptr, [activity, page = QPointer(page)](Nothing) {
        activity->isJoinPlan = 1;
        JoinedPlan::enter(planOfActivity(*activity), JoinedPlan::Nowhere, page);
    }));
}

AsyncTask<> ActivityMembership::isJoinWithType(Type type) {
    const auto request = ReadingActivityDetailBusiness::isJoinActivityWithMediaDigestId(page->postID(), type);
    return keepWhile(page, showLoadingWhile(page, request))
        .continueWith(this, [this](const AsyncTask<Ref<JoinActivityResult>>& ended) {
            if (ended.succeeded()) {
                // The message follows the state that the server reports, not the type that was
                // asked for.
                ZQHUD::alertWithMessage(ended.result()->isJoin ? "您已参与该活动！" : "您已退出该活动！");
                NotificationCenter::shared().post(JoinedActivitiesChangedNotification);
                emit changed();
            } else if (const Error error = ended.takeError()) {
                tellRefusal(error);
            }
        });
}

void ActivityMembership::tellRefusal(const Error& error) {
    // The tip waits half a second and is dropped if this object goes first; the signal below does
    // not wait.
    mainQueueAfter(0.5, this, [error] { ZQHUD::tipWithMessage(error.message); });
    // These codes mean that what the page shows is out of date, so it is told of a change. Other
    // errors leave it alone, and the user can try again.
    const QList<int> ends{Refusal::NotAllowed, Refusal::Gone, Refusal::PostDeleted, Refusal::PostBlocked};
    if (ends.contains(error.code)) emit changed();
}

void ActivityMembership::showExitMenu() {
    if (!exitView) {
        exitView = UINib::view<ExitActivityView>("ExitActivityView");
        // Signing in is checked when the command is chosen, not when the menu opens. The menu is
        // built once and used again.
        exitView->command = Command::withBlock(this, [this](const QVariant&) {
            if (isSignedInOrLogIn()) confirmQuitting();
        });
    }
    page->view()->endEditing();
    // Leaves 10 at the right edge: a menu 120 wide on a screen 375 wide starts at 245.
    exitView->showOnWindowWithPoint({UIScreen::mainScreen().bounds().width() - exitView->width() - 10, 64});
}

void ActivityMembership::confirmQuitting() {
    // The answer may come after this object has been destroyed; then nothing is sent.
    const auto quit = [self = QPointer(this)](int) {
        if (self) self->isJoinWithType(Quit);
    };
    if (!exitAlertView)
        exitAlertView = make<ZDAlertView>("提示", "确定要退出活动吗？退出后，您将会失去奖励哦！",
                                          ZDAlertView::Items{{"取消"}, {"确定", quit, true}});
    exitAlertView->show();
}

#include "moc_ActivityMembership.cpp"
