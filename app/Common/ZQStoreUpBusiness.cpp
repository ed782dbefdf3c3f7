/*
 * Flips the collected mark of a Deeds at once and then brings the server into line with it. toggle
 * keeps the newest wish as an attachment on the deeds and starts a request only if none is under
 * way. sendWish sends that wish and compares it again once the server has agreed: a changed wish
 * leads to another request, an unchanged one is cleared and reported.
 */
#include "app/Common/ZQStoreUpBusiness.h"

#include "app/Common/Notifications.h"
#include "app/ZQ50API/StoreUp.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/network/HTTPRequest.h"

namespace {
const char wish[] = "wantsStoreUp"; // attached to the deeds while a request is under way

void follow(const AsyncTask<Ref<StoreUpModel>>& change, ZQStoreUpBusiness* business,
            const ZQStoreUpBusiness::Completed& completed, const ZQStoreUpBusiness::Failed& failed) {
    change.continueWith(business, [=](const AsyncTask<Ref<StoreUpModel>>& task) {
        if (task.succeeded() && completed) completed();
        if (task.error() && failed) failed(task.error().code, task.takeError());
    });
}

void sendWish(const Ref<Deeds>& deeds, const std::function<void(bool)>& arrived) {
    const bool collects = deeds->attached(wish).toBool();
    const auto business = make<ZQStoreUpBusiness>();
    // Holds the business until the answer comes. Nothing else owns it, and follow ties its
    // continuation to it.
    const auto taken = [=, kept = business] {
        // Two quick taps on an empty star: the first sends true, the second only changes the wish
        // to false. When the server has accepted true, false goes out as a new request.
        if (deeds->attached(wish).toBool() != collects) return sendWish(deeds, arrived);
        deeds->attach(wish, {});
        deeds->setIsStoreUp(collects); // a list that was asked for earlier may have come meanwhile
        if (collects) NotificationCenter::shared().post(DidCollectNotification);
        if (arrived) arrived(collects);
    };
    // Drops later taps too, and returns the star to where it stood before this request. A
    // cancelled request does so without a message.
    const auto refused = [=](int code, const Error& error) {
        deeds->attach(wish, {});
        deeds->setIsStoreUp(!collects);
        if (code == URLError::Cancelled) return;
        const QString unexplained = collects ? "收藏失败" : "取消收藏失败";
        ZQHUD::alertWithMessage(error.message.isEmpty() ? unexplained : error.message);
    };
    if (collects)
        business->storeUpWithType(deeds->type, deeds->id, taken, refused);
    else
        business->cancelStoreUpWithTargetIds(deeds->id, taken, refused);
}
}

void ZQStoreUpBusiness::toggle(const Ref<Deeds>& deeds, const std::function<void(bool)>& arrived) {
    if (deeds->id.isEmpty()) return;
    // Read before attach below, which would make it valid. isValid is needed because an attached
    // false is a wish as well.
    const bool isUnderWay = deeds->attached(wish).isValid();
    deeds->setIsStoreUp(!deeds->isStoreUp());
    deeds->attach(wish, deeds->isStoreUp());
    if (!isUnderWay) sendWish(deeds, arrived);
}

void ZQStoreUpBusiness::storeUpWithType(const QString& type, const QString& targetIds,
                                        const Completed& completed, const Failed& errorBlock) {
    follow(ZQ50API::storeUpWithType(type, targetIds), this, completed, errorBlock);
}

void ZQStoreUpBusiness::cancelStoreUpWithTargetIds(const QString& targetIds, const Completed& completed,
                                                   const Failed& errorBlock) {
    follow(ZQ50API::cancelStoreUpWithTargetIds(targetIds), this, completed, errorBlock);
}

#include "moc_ZQStoreUpBusiness.cpp"
