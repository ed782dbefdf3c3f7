/*
 * Gathers the carousel's items: recommended plans, then the user's own, then the number of people
 * taking part. getBFCycleData publishes what is known at once, and its two answers each publish
 * again, in whichever order they arrive. Every publish builds the whole list anew from the last
 * answers and the local database.
 */
#include "app/Shelf/Plans/ZQBookShelfReadPlanBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Plans/Notifications.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"

namespace {
// With an identifier of its own, so that it and the pages of recommendations don't cancel each other.
AsyncTask<Ref<ReadingPlanRecommendRequest>> recommendationsForShelf() {
    return ZQAPI::get<ReadingPlanRecommendRequest>("recommendPlan", {{"tagId", 0}}, "recommendPlan-shelf");
}

bool wasJoinedElsewhere(const Ref<PlanDetail>& plan) {
    // The answer says joined, but the local database has no such plan for this user.
    return plan->isJoined() && !ZQReaderPlanManager::sharedReaderPlanManager().searchDBPlan(
                                   UserInfo::sharedInstance().userPubId, plan->planId);
}
}

ZQBookShelfReadPlanBusiness::ZQBookShelfReadPlanBusiness() {
    NotificationCenter& center = NotificationCenter::shared();
    // These need no request: publish reads the user's plans from the database again.
    for (const QString& name : {ReaderReadPlanUpdateNotification, ReaderTrainingUpdateNotification})
        center.addObserver(this, name, [this](const Notification&) { publish(); });
    for (const QString& name :
         {UserDidLoginNotification, UserDidLogoutNotification, TouristLoginFinish,
          CreateOrJoinReadPlanNotiification, ExitReadPlanSuccessNotification, BuyBookSuccessNotification,
          OfferOutdatedNotification, NetworkDidReturnNotification})
        center.addObserver(this, name, [this](const Notification&) {
            // The model is null until the first publish, so nothing is requested before the shelf
            // has loaded its plans once.
            if (!model().isNull()) getBFCycleData();
        });
}

void ZQBookShelfReadPlanBusiness::getBFCycleData() {
    publish();
    ask(recommendationsForShelf(), "plans")
        .then(this, [this](const Ref<ReadingPlanRecommendRequest>& answer) {
            recommended = answer->plans;
            publish();
            // Such a plan is left out of the recommendations, so a sync is started to fetch the
            // user's plans.
            if (std::ranges::any_of(recommended, wasJoinedElsewhere))
                ZQReaderPlanManager::sharedReaderPlanManager().syncReaderPlan();
        });
    ask(ZQ50API::getReadingPlanJoinCount(), "count")
        .then(this, [this](const Ref<ReadPlanJoinCountRequest>& answer) {
            joinCount = answer->planCount;
            publish();
        });
}

void ZQBookShelfReadPlanBusiness::publish() {
    const ZQReaderPlanManager& manager = ZQReaderPlanManager::sharedReaderPlanManager();
    const QString user = UserInfo::isUserLogin() ? UserInfo::sharedInstance().userPubId : QString();
    const auto joined = manager.searchDBReadPlanProgress(user);
    // Counted before the cut to mostPlans below, as ShelfPlans holds this number against the same
    // limit.
    planProcessCount = int(joined.size());
    QVariantList items;
    for (const Ref<PlanDetail>& plan : std::as_const(recommended))
        if (!plan->isJoined() && !plan->wasQuit() && !manager.searchDBPlan(user, plan->planId))
            items << QVariant::fromValue(plan);
    for (const auto& plan : joined.mid(0, mostPlans))
        items << QVariant::fromValue(plan);
    // The count is added even when there are no plans, so the list is never empty and its last
    // item is never a plan, which the carousel's didSelectItem relies on. 2 recommendations and 1
    // own plan make 4 items.
    setModel(items << joinCount);
}

#include "moc_ZQBookShelfReadPlanBusiness.cpp"
