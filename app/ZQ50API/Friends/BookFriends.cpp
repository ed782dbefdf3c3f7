#include "app/ZQ50API/Friends/BookFriends.h"

namespace {
template <typename Answer>
AsyncTask<Ref<Answer>> postFriendForm(const QString& action, const QVariantMap& form) {
    return ZQAPI::postWithParam<Answer>(ZQNetworkParam::paramForAPI(action, {}, form));
}
}

AsyncTask<Ref<ZQBookFriendListRequest>>
ZQ50API::fetchUserBookFriendsList(const QString& act, const QString& createDate, const QString& pageSize) {
    return postFriendForm<ZQBookFriendListRequest>(
        "getMyBookFriendList",
        {{"act", act}, {"createDateLong", createDate.isNull() ? "" : createDate}, {"pageSize", pageSize}});
}

AsyncTask<Ref<ZQSearchBookFriendRequest>> ZQ50API::searchBookFriend(const QString& searchContent,
                                                                    const QString& token) {
    return postFriendForm<ZQSearchBookFriendRequest>("webSearchBookFriend",
                                                     {{"token", token}, {"searchInput", searchContent}});
}

AsyncTask<Ref<ZQRecommendPeopleListRequest>> ZQ50API::loadRecommendBookFriend(qint64 start, double lat,
                                                                              double lng) {
    return postFriendForm<ZQRecommendPeopleListRequest>("recommendBookFriendList",
                                                        {{"start", QString::number(start)},
                                                         {"limit", "20"},
                                                         {"lat", QString::number(lat, 'g', 6)},
                                                         {"lng", QString::number(lng, 'g', 6)}});
}

AsyncTask<Ref<ZQNetworkingResult>> ZQ50API::addOrCacelAttentionBookFriend(const QString& token,
                                                                          const QString& friendPubId,
                                                                          const QString& action) {
    return ZQNetworking::uploadWithParam(
        ZQNetworkParam::paramForAPI(action, {}, {{"token", token}, {"friendPubId", friendPubId}}));
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::addOrCancelBookFriendWithTheirPubId(const QString& pubId,
                                                                         const QString& action) {
    return postFriendForm<ZQ50Request>(action, {{"friendPubId", pubId}});
}

#include "moc_BookFriends.cpp"
