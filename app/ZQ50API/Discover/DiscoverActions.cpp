/*
 * Builds the requests of the discover tab: the lists of its columns and moments, an article's
 * details, storing and deletion, the search for nearby users, and the tip. Each function gathers
 * named parameters and returns a task with a typed answer; nothing is kept here between calls. The
 * helpers build a cache key beside the parameters, so a value that is sent enters the key only
 * when it is also listed among the key's values.
 */
#include "app/ZQ50API/Discover/DiscoverActions.h"

#include "app/ZQ50API/Block.h"
#include "app/ZQ50API/CacheKeys.h"
#include "app/ZQ50API/Comment/CommentActions.h"
#include "app/ZQ50API/Discover/MediaPriceRecords.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "app/ZQFramework/Network/RequestIds.h"

namespace {
// Joins the name and the values in the given order, so the order is part of the key: nearbySearch
// with 31.2 and 121.4 gives discover-nearbySearch-31.2-121.4.
QString discoverKey(const QString& name, const QStringList& values = {}) {
    QString key = "discover-" + name;
    // A null value is written out to keep its place and to differ from an empty one: 5 and null
    // end in -5-(null), 5 and an empty text in -5-.
    for (const QString& value : values)
        key += "-" + (value.isNull() ? "(null)" : value);
    return key;
}

template <typename T>
auto getWithKey(const QString& action, const QVariantMap& parameters, const QStringList& keyValues) {
    return ZQAPI::get<T>(action, ZQNetworkParam::onlyGiven(parameters), discoverKey(action, keyValues));
}
}

AsyncTask<Ref<DiscoverListRequest>> ZQ50API::getDiscoveryHomePageInfo(const QString& qxdTime,
                                                                      const QString& fpTime) {
    return getWithKey<DiscoverListRequest>("getDiscoveryHomePageInfo",
                                           {{"lastQXDRequestTime", qxdTime}, {"lastFPRequestTime", fpTime}},
                                           {qxdTime, fpTime});
}

AsyncTask<Ref<DiscoverChapterListRequest>> ZQ50API::loadChapterListWith(const QString& dayOrNight, int type,
                                                                        const QString& act,
                                                                        const QString& sortPage) {
    const QVariantMap parameters{
        {"dayOrNight", dayOrNight}, {"act", act}, {"pageSize", 10}, {"type", type}, {"sortPage", sortPage}};
    // The key is named list and not after the action, so getWithKey does not fit here; sortPage
    // 120 gives discover-list-120.
    return ZQAPI::get<DiscoverChapterListRequest>(
        "getDigestHomePageList", ZQNetworkParam::onlyGiven(parameters), discoverKey("list", {sortPage}));
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::updateDigestTopCntWithDigestId(const QString& digestId) {
    return getWithKey<ZQ50Request>("updateDigestTopCnt", {{"digestId", digestId}}, {digestId});
}

AsyncTask<Ref<DiscoverDetailRequest>> ZQ50API::loadDigestDetailWithDigestId(const QString& digestId,
                                                                            const QString& channelId) {
    // A null channelId is not sent, yet it still shows in the key, as in
    // discover-getDigestDetail-5-(null).
    return getWithKey<DiscoverDetailRequest>(
        "getDigestDetail", {{"digestId", digestId}, {"zqChannelId", channelId}}, {digestId, channelId});
}

AsyncTask<Ref<PraiseCommentRequest>> ZQ50API::deleteDigest(const QString& digestId) {
    return getWithKey<PraiseCommentRequest>("deleteDigest", {{"digestId", digestId}}, {digestId});
}

AsyncTask<Ref<GetMediaPriceRequest>> ZQ50API::loadGetMediaPriceWithMediaMsg(const QString& mediaMsg) {
    return getKeyed<GetMediaPriceRequest>("getMediaPrice", {{"mediaMsg", mediaMsg}});
}

AsyncTask<Ref<RecommendarticleRequest>> ZQ50API::loadRecommendarticleWithId(const QString& digestId) {
    return getKeyed<RecommendarticleRequest>("recommendarticle", {{"id", digestId}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::storeUpDigestOp(const QString& op, const QStringList& digestIds) {
    // The ids travel as one text: 3 and 8 become 3,8, which also ends the cache key.
    const QString ids = digestIds.join(',');
    const auto param = ZQNetworkParam::paramForAPI("storeUpDigest", {{"op", op}, {"digestIds", ids}});
    param->cacheKey = discoverKey("storeUpDigestOp", {ids});
    return ZQAPI::postWithParam<ZQ50Request>(param);
}

AsyncTask<Ref<DiscoverNearbyListRequest>>
ZQ50API::nearbySearchWithLat(const QString& lat, const QString& lng, const QString& start, bool uploadInfo) {
    // The limit is the constant that callers can see too, so they can tell a full page of 20 rows
    // from a shorter one.
    QVariantMap parameters{
        {"lat", lat}, {"lng", lng}, {"start", start}, {"limit", DiscoverNearbyListRequest::fullPage}};
    if (!uploadInfo) parameters["token"] = "";
    return getWithKey<DiscoverNearbyListRequest>("nearbySearch", parameters, {lat, lng});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::nearbyClearLocation() {
    return getWithKey<ZQ50Request>("nearbyClearLocation", {}, {});
}

AsyncTask<Ref<ZQBookFriendMomentsListRequest>>
ZQ50API::getBookFriendMomentsWithAct(const QString& act, const QString& createDateLong,
                                     const QString& pageSize) {
    return ZQAPI::post<ZQBookFriendMomentsListRequest>(
        "getAttentionList", ZQNetworkParam::onlyGiven(
                                {{"act", act}, {"createDateLong", createDateLong}, {"pageSize", pageSize}}));
}

AsyncTask<Ref<BlockRequest>> ZQ50API::getDaShangInfo() {
    return ZQAPI::get<BlockRequest>("block", {{"code", "wzds"}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::loadRewardWithDigestId(const QString& digestId, const QString& cId,
                                                            const QString& channelType, qint64 cons) {
    // This map does not pass through onlyGiven, so null ids stay in it, and channelType needs its
    // own null test to be left out.
    QVariantMap parameters{{"digestId", digestId}, {"cId", cId}, {"cons", cons}};
    if (!channelType.isNull()) parameters["channelType"] = channelType;
    // The deed names the article and the sum, but neither cId nor channelType: 500 for article 12
    // reads "tip 12 500".
    const QString deed = QString("tip %1 %2").arg(digestId).arg(cons); // another sum is another tip
    return getKeyed<ZQ50Request>("reward", withRequestId(parameters, deed));
}

#include "moc_DiscoverActions.cpp"
