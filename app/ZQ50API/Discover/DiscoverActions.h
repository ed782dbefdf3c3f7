#pragma once

#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "platform/core/AsyncTask.h"

class BlockRequest;
class GetMediaPriceRequest;           // MediaPriceRecords.h
class PraiseCommentRequest;           // CommentActions.h
class ZQBookFriendMomentsListRequest; // MomentRecords.h

// How many items of the discover tab's two columns the user has not seen.
class DiscoverListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, fpHasNew, "data.fpHasNew")
    JSON_FIELD(qint64, qxdHasNew, "data.qxdHasNew")
};

class DiscoverNearbyListItemModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, userId)
    FIELD(QString, thumb)
    JSON_FIELD(QString, nickname, "?")
    JSON_FIELD(QString, gender, "?") // "0" or "1"; in a row, the name of its image
    FIELD(QString, distance)         // kilometres; in a row, its text
    JSON_FIELD(QString, introduct, "?")
};

class DiscoverNearbyListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<DiscoverNearbyListItemModel>>, nearbyList, "data.nearbyList?")
public:
    static constexpr int fullPage = 20;
};

// A null text is not sent, unless it is said otherwise.
namespace ZQ50API {
// The times, in milliseconds since 1970, are those when the columns were last read.
AsyncTask<Ref<DiscoverListRequest>> getDiscoveryHomePageInfo(const QString& qxdTime, const QString& fpTime);
// Ten cards of the column of an ArticleKind: the act "new", or "old" with the last card's sortPage.
AsyncTask<Ref<DiscoverChapterListRequest>> loadChapterListWith(const QString& dayOrNight, int type,
                                                               const QString& act, const QString& sortPage);
AsyncTask<Ref<ZQ50Request>> updateDigestTopCntWithDigestId(const QString& digestId);
AsyncTask<Ref<DiscoverDetailRequest>> loadDigestDetailWithDigestId(const QString& digestId,
                                                                   const QString& channelId);
AsyncTask<Ref<PraiseCommentRequest>> deleteDigest(const QString& digestId);
AsyncTask<Ref<GetMediaPriceRequest>> loadGetMediaPriceWithMediaMsg(const QString& mediaMsg);
AsyncTask<Ref<RecommendarticleRequest>> loadRecommendarticleWithId(const QString& digestId);
AsyncTask<Ref<ZQ50Request>> storeUpDigestOp(const QString& op, const QStringList& digestIds);

// Without uploadInfo it carries no token, so the position stays unpublished.
AsyncTask<Ref<DiscoverNearbyListRequest>> nearbySearchWithLat(const QString& lat, const QString& lng,
                                                              const QString& start, bool uploadInfo);
AsyncTask<Ref<ZQ50Request>> nearbyClearLocation();

// The act "new", or "old" with the last moment's time.
AsyncTask<Ref<ZQBookFriendMomentsListRequest>>
getBookFriendMomentsWithAct(const QString& act, const QString& createDateLong, const QString& pageSize);

AsyncTask<Ref<BlockRequest>> getDaShangInfo(); // the amounts that a tip offers, joined by ","
// Gives gold bells. Null ids are sent empty.
AsyncTask<Ref<ZQ50Request>> loadRewardWithDigestId(const QString& digestId, const QString& cId,
                                                   const QString& channelType, qint64 cons);
}
