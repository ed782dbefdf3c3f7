/*
 * Holds the recommended feed both as the server sends it and as the cache stores it. A page
 * arrives as ZQFirstPageDetailRequest, whose items each join a channel, a digest and the user who
 * wrote it; the channel in turn holds its book list and its owner. The records share the base
 * ZQFirstPageModel, which supplies their database. To go further back, a caller passes the
 * showStartDate of the last digest it has as the next time. A field that is added or renamed here
 * changes the cached rows as well as what is read from the server.
 */
#pragma once

#include "app/ZQ50API/Deeds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

// The forward declaration is enough because the header only names a reference to it.
class Database;

// The records of the recommended feed, which are also the rows of its cache. Times are milliseconds since
// 1970.
class ZQFirstPageModel : public ZQModel {
    Q_OBJECT
public:
    // The record types register this function and not a database, so the directory is asked for
    // when the function runs.
    static Database& cacheDatabase();
};

// Reached through a digest's authorList; the id is text here, but a number in Authorlist.
class ZQFirstPageAuthorList : public ZQFirstPageModel {
    Q_OBJECT
    FIELD(QString, authorId)
    FIELD(QString, name)
};

// An article's card.
class ZQFirstPageDigest : public ZQFirstPageModel {
    Q_OBJECT
    FIELD(QString, author)
    FIELD(QList<Ref<ZQFirstPageAuthorList>>, authorList)
    FIELD(QString, cardRemark)
    FIELD(QString, cardTitle)
    FIELD(quint64, cardType) // a CardType, of a DailyArticle
    FIELD(qint64, clickCnt)
    FIELD(quint64, createDate)
    FIELD(quint64, createTime)
    FIELD(QString, creatorCustId)
    FIELD(QString, id)
    FIELD(qint64, isDel)
    FIELD(qint64, isPaperBook)
    FIELD(qint64, isShow)
    FIELD(qint64, isSupportReward)
    FIELD(quint64, lastUpdateDate)
    FIELD(qint64, makeType)
    FIELD(qint64, mediaId)
    FIELD(QString, pic1Path)
    FIELD(quint64, showStartDate) // the feed pages by it
    FIELD(quint64, showStartDateYmd)
    FIELD(quint64, showStartDateYmdLong)
    FIELD(QString, showStartDateYmdString)
    FIELD(quint64, sortPage)
    FIELD(QString, title)
    FIELD(quint64, type) // an ArticleKind
    FIELD(qint64, weight)
    FIELD(qint64, isHomepageToAll)
    FIELD(quint64, replyCnt) // these three are for the cache, as they were when it came
    FIELD(quint64, topCnt)
    FIELD(quint64, isPraise)
    DEEDS(StoreUpType::article, id, "topCnt", "replyCnt")
    FIELD(QStringList, bookNames)
    JSON_FIELD(QString, smallPic1Path, "?")
    JSON_FIELD(QString, smallPic2Path, "?")
    JSON_FIELD(QString, smallPic3Path, "?")
};

// Hangs on a channel, not on a feed item, so it is reached through the item's channel.
class ZQFirstPageBookList : public ZQFirstPageModel {
    Q_OBJECT
    FIELD(QString, booklistId)
    FIELD(QString, brief)
    FIELD(QString, imageUrl)
    FIELD(qint64, isShow)
    FIELD(QString, name)
};

// Its ownerId stands beside the one that the channel itself carries.
class ZQFirstPageChannelOwner : public ZQFirstPageModel {
    Q_OBJECT
    FIELD(QString, ownerId)
    FIELD(qint64, status)
    FIELD(qint64, type)
};

// Both bookList and channelOwner are records with a registration of their own in the same cache
// database.
class ZQFirstPageChannel : public ZQFirstPageModel {
    Q_OBJECT
    FIELD(qint64, applyTimes)
    FIELD(qint64, articlesNum)
    FIELD(QString, auditResult)
    FIELD(Ref<ZQFirstPageBookList>, bookList)
    FIELD(qint64, booklistNum)
    FIELD(qint64, booksNum)
    FIELD(qint64, booksPrice)
    FIELD(QString, channelId)
    FIELD(Ref<ZQFirstPageChannelOwner>, channelOwner)
    FIELD(quint64, createDate)
    FIELD(qint64, currentMonthlyNum)
    FIELD(QString, custId)
    FIELD(QString, brief)
    FIELD(qint64, digestNum)
    FIELD(qint64, hasBoughtMonthly)
    FIELD(QString, icon)
    FIELD(qint64, isAllowMonthly)
    FIELD(qint64, isCompleted)
    FIELD(qint64, isMine)
    FIELD(qint64, isRead)
    FIELD(qint64, isSupportReward)
    FIELD(quint64, modifyDate)
    FIELD(qint64, modifyTimes)
    FIELD(qint64, monthlyType)
    FIELD(QString, ownerId)
    FIELD(qint64, pageStatus)
    FIELD(qint64, shelfStatus)
    FIELD(qint64, status)
    FIELD(qint64, subNumber)
    FIELD(QString, title)
    FIELD(qint64, totalBooksSoldNum)
    FIELD(qint64, totalBooksSoldPrice)
    FIELD(qint64, totalMonthlyNum)
    FIELD(qint64, totalMonthlyPrice)
};

// Here barOwnerLevel and channelOwner are numbers, while BookFriendMoment holds the fields of the
// same names as text.
class ZQFirstPageUserInfo : public ZQFirstPageModel {
    Q_OBJECT
    FIELD(QString, pubCustId)
    FIELD(QString, nickNameAll)
    FIELD(QString, nickName)
    FIELD(quint64, level)
    FIELD(QString, introduct)
    FIELD(qint64, integral)
    FIELD(qint64, gender)
    FIELD(qint64, experience)
    FIELD(QString, displayId)
    FIELD(QString, custImg)
    FIELD(QString, custId)
    FIELD(qint64, createBar)
    FIELD(qint64, barOwnerLevel)
    FIELD(qint64, channelOwner)
};

// One item of the feed.
class ZQFirstPageDigestList : public ZQFirstPageModel {
    Q_OBJECT
    FIELD(Ref<ZQFirstPageChannel>, channel)
    FIELD(Ref<ZQFirstPageDigest>, digest)
    FIELD(Ref<ZQFirstPageUserInfo>, user) // the author
    JSON_FIELD(QString, userPubId, "?")   // in the cache: whose feed it belongs to
};

// Unlike the list of moments, this answer has no hasNext, so whether more follows has to be judged
// from the items themselves.
class ZQFirstPageDetailRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ZQFirstPageDigestList>>, digestList, "data.digestList")
    JSON_FIELD(quint64, systemDate, "data.systemDate")
};

// The count is read from newArticleCount, not from a key of the field's own name.
class ZQFirstPageRemindRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, articleCount, "data.newArticleCount")
};

namespace ZQ50API {
// What went on show before a time; from the newest when that is empty or null.
AsyncTask<Ref<ZQFirstPageDetailRequest>> loadFirstPageDetailWithTime(const QString& time, int pageSize);
// It only sends the request; a row in the cache is not touched by it.
AsyncTask<Ref<ZQ50Request>> deleteRecordByArticleId(const QString& articleId); // from the user's feed
// The time is sent even when it is null, whereas loadFirstPageDetailWithTime leaves a null one
// out.
AsyncTask<Ref<ZQFirstPageRemindRequest>> getHomePageRemindCountWithTime(const QString& time);
}
