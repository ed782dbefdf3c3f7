/*
 * Asks the server for open rewards, at the start and again after each login, and offers them one
 * by one. Each activity is saved as a message, withdrawn from the pushes and, unless declined
 * earlier, queued behind the launch view as a pop-up. A claim goes through receiveActivityReward,
 * which marks the reward as taken; closing the pop-up without one marks it as declined.
 */
#include "app/Home/Rewards/ZQActivityHandler.h"

#include "app/Common/Owner.h"
#include "app/Home/Advert/LaunchView.h"
#include "app/Home/Rewards/ReceiveBellView.h"
#include "app/Home/Rewards/RewardClaim.h"
#include "app/Links/ShelfPages.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/ZQ50API/Home/RewardActivities.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"

namespace {
// However it is closed without a claim, it doesn't come again.
Ref<PopupController> offerOnce(const Ref<ZQActivity>& activity) {
    // Shared by two callbacks that both outlive this function, so it can't be a local variable.
    const auto isClaimed = std::make_shared<bool>(false);
    // The flag is raised when the claim begins, not when it succeeds. A claim that fails is
    // therefore not recorded as declined, and the activity can be offered again.
    const auto question = ReceiveBellView::offer(activity, [=] {
        *isClaimed = true;
        return ZQActivityHandler::receiveActivityReward(activity);
    });
    QObject::connect(question.get(), &PopupController::closed, question.get(),
                     [=, id = activity->activityId] {
                         if (!*isClaimed) RewardClaim::setDeclined(id);
                     });
    return question;
}
}

void ZQActivityHandler::checkIfHasActivity() {
    const auto check = [] {
        askUntilItWorks([] {
            return ZQ50API::checkCurrentActivity().then(
                nullptr, [](const Ref<ZQActivityRequest>& answer) { finishedCheckActivity(answer); });
        });
    };
    // Being static, the subscription is made once, however often this function is called;
    // otherwise each call would add one more check per login.
    [[maybe_unused]] static const Subscription logins = NotificationCenter::shared().addObserver(
        nullptr, UserDidLoginNotification, [check](const Notification&) { check(); });
    check();
}

void ZQActivityHandler::finishedCheckActivity(const Ref<ZQActivityRequest>& answer) {
    constexpr qsizetype most = 20; // nobody answers more at one start
    // A null answer is ignored. mid cuts 25 activities to 20 and leaves a shorter list whole.
    if (answer) showAlertViewWithActivities(answer->activitys.mid(0, most));
}

void ZQActivityHandler::showAlertViewWithActivities(const QList<Ref<ZQActivity>>& activities) {
    for (const Ref<ZQActivity>& activity : activities) {
        // Saved before setOffered, which can only change rows that exist. A declined activity
        // passes through both, so its message is kept although no pop-up follows.
        saveActivityToLocalDatabase(*activity);
        RewardClaim::setOffered(activity->activityId, false); // by pushes, for it is offered here
        if (RewardClaim::isDeclined(activity->activityId)) continue;
        // Nothing is decided until this offer's turn comes. By then the user may have changed, or
        // the reward may have been taken or declined elsewhere, so all three are checked again and
        // null means that there is nothing to show.
        const auto offer = [activity, user = Owner::current()]() -> Ref<Object> {
            const QString& id = activity->activityId;
            const bool isOpen =
                user == Owner::current() && !RewardClaim::isTaken(id) && !RewardClaim::isDeclined(id);
            return isOpen ? offerOnce(activity) : nullptr;
        };
        LaunchView::afterwards([offer] { askInTurn(offer); });
    }
    if (!activities.isEmpty()) NotificationCenter::shared().post(HomeReceiveNewMsg);
}

AsyncTask<> ZQActivityHandler::receiveActivityReward(const Ref<ZQActivity>& activity) {
    const auto claim = ZQ50API::receiveActivityReward(activity->activityId);
    return claim.then(nullptr, [activity](const Ref<ZQ50Request>&) {
        RewardClaim::setTaken(activity->activityId);
        ZQHUD::alertWithMessage("领取成功！");
        // A grant of "all" or "book" includes books, so the shelf is opened; for others the
        // message is all.
        if (activity->grantType == "all" || activity->grantType == "book") openCloudShelf();
    });
}

void ZQActivityHandler::saveActivityToLocalDatabase(const ZQActivity& activity) {
    // The same activity comes back with each check, and this keeps it from being stored twice.
    if (HomeMsgStore::hasHomeMsg("activity", activity.activityId)) return;
    // Filed under "activity", while the message's own type tells the grant: "book" becomes
    // "send_book".
    HomeMsgStore::messagePushConfigureWithContent({{"type", "send_" + activity.grantType},
                                                   {"title", activity.activityName},
                                                   {"msgId", activity.activityId},
                                                   {"description", activity.activityDesc},
                                                   {"icon", ""},
                                                   {"subId", ""},
                                                   {"time", millisecondsSince1970()}},
                                                  "activity");
}
