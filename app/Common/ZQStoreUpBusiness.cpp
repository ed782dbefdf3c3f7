#include "app/Common/ZQStoreUpBusiness.h"

#include "app/Common/Notifications.h"
#include "app/ZQ50API/StoreUp.h"
#include "platform/core/NotificationCenter.h"

namespace {
auto storeUpOutcome(const ZQStoreUpBusiness::Completed& completed, const ZQStoreUpBusiness::Failed& failed) {
    return [=](const AsyncTask<Ref<StoreUpModel>>& task) {
        if (task.succeeded() && completed) completed();
        if (task.error() && failed) failed(task.error().code, task.error());
    };
}
}

void ZQStoreUpBusiness::storeUpWithType(const QString& type, const QString& targetIds,
                                        const Completed& completed, const Failed& errorBlock) {
    ZQ50API::storeUpWithType(type, targetIds).continueWith(this, storeUpOutcome(completed, errorBlock));
}

void ZQStoreUpBusiness::cancelStoreUpWithTargetIds(const QString& targetIds, const Completed& completed,
                                                   const Failed& errorBlock) {
    ZQ50API::cancelStoreUpWithTargetIds(targetIds).continueWith(this, storeUpOutcome(completed, errorBlock));
}

void postStoreUpStatusChange(const QString& digestId, bool isStoreUp) {
    NotificationCenter::shared().post(StoreUpStatusChangeNotificaion, nullptr,
                                      {{"digestId", digestId}, {"isStoreUp", isStoreUp}});
}

Subscription observeStoreUpStatusChange(const Context& observer,
                                        const std::function<void(const QString&, bool)>& hear) {
    return NotificationCenter::shared().addObserver(
        observer, StoreUpStatusChangeNotificaion, [hear](const Notification& news) {
            hear(news.userInfo["digestId"].toString(), news.userInfo["isStoreUp"].toBool());
        });
}

#include "moc_ZQStoreUpBusiness.cpp"
