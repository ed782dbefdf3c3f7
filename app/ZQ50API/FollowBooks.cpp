#include "app/ZQ50API/FollowBooks.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ZQ50Request>> ZQ50API::saveMediaCustomerSubscription(const QString& bookId) {
    const auto param = ZQNetworkParam::paramForAPI("saveMediaCustomerSubscription", {{"mediaId", bookId}});
    return ZQAPI::loadWithParam<ZQ50Request>(param);
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::updateFollowedBooks(const QString& bookId, bool follows) {
    const auto param = ZQNetworkParam::paramForAPI(
        "getUpdateCustomerSubscribe",
        {{"mediaId", bookId}, {"appId", "1"}, {"operationType", follows ? "1" : "0"}});
    return ZQAPI::loadWithParam<ZQ50Request>(param);
}

AsyncTask<Ref<ZQFollowBookStatusRequest>> ZQ50API::getCustomerSubscriped(const QString& bookId) {
    const auto param = ZQNetworkParam::paramForAPI("getCustomerIsSubscriped", {{"mediaId", bookId}});
    return ZQAPI::loadWithParam<ZQFollowBookStatusRequest>(param);
}

AsyncTask<Ref<ZQFollowBooksBubbleRequest>> ZQ50API::getCustomerSubscriptionList() {
    return ZQAPI::get<ZQFollowBooksBubbleRequest>("getCustomerSubscriptionList");
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::getCustomerSubscriptionStar(qint64 start, qint64 end) {
    return ZQAPI::get<ZQ50Request>("getCustomerSubscription", {{"start", start}, {"end", end}});
}

#include "moc_FollowBooks.cpp"
