/*
 * Describes collected posts and articles and the requests that list them. StoreUpText holds what
 * both share, including whether an item can still be read, and each subclass adds its own fields
 * and names its type and target id. The two request classes have the same shape but parse
 * different items, so each list is fetched by its own function.
 */
#pragma once

#include "app/ZQ50API/Activity/Activitylist.h"
#include "app/ZQ50API/PersonalInfo.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50API/StoreUpList.h"

// What collected posts and articles have in common.
class StoreUpText : public StoreUpItem {
    Q_OBJECT
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, remark, "?") // a summary
    JSON_FIELD(QString, smallPic1Path, "?")
    JSON_FIELD(QString, smallPic2Path, "?")
    JSON_FIELD(QString, smallPic3Path, "?")
    FIELD(qint64, type)
    FIELD(qint64, isDel)
    FIELD(qint64, isShow)

public:
    // Either flag alone can rule an item out: isDel of 1 or isShow of 0. Other values don't, so
    // isDel 0 with isShow 1 is readable.
    bool isReadable() const { return isDel != 1 && isShow != 0; }
    // Always three entries, so an index stands for the same picture even if one before it is
    // empty. StoreUpModel_Article::imagePathList drops the empty ones.
    QStringList thumbnails() const {
        return {smallPic1Path, smallPic2Path, smallPic3Path};
    } // some may be empty
};

// Also carries the details of a vote or an activity. Check that voteInfo and planActivityInfo are
// set before using them.
class StoreUpModel_Post : public StoreUpText {
    Q_OBJECT
    JSON_FIELD(QString, postId, "?")
    FIELD(qint64, cardType)
    FIELD(qint64, postType) // a BarPostListModel::Kind
    JSON_FIELD(QString, barId, "?")
    JSON_FIELD(QString, barName, "?")
    JSON_FIELD(QString, barImgUrl, "?")
    FIELD(Ref<ZQPersonalInfoModel>, userBaseInfo) // who published it

    JSON_FIELD(Ref<VoteItemListInfo>, voteInfo, "?")
    JSON_FIELD(quint64, deadline, "?")
    JSON_FIELD(qint64, articleItemsCount, "?") // of options
    JSON_FIELD(qint64, voteCount, "?")

    JSON_FIELD(Ref<Activitylist>, planActivityInfo, "?")

public:
    // Together with targetId this lets code that knows only StoreUpItem tell what was collected.
    QString storeUpType() const override { return StoreUpType::post; }
    QString targetId() const override { return postId; }
};

// May come from a channel or from a column, which isOfChannel tells apart. Its cardType is a
// string, whereas that of a post is a number.
class StoreUpModel_Article : public StoreUpText {
    Q_OBJECT
    JSON_FIELD(QString, articleId, "?")
    JSON_FIELD(QString, from, "?") // "频道", or the name of a column
    JSON_FIELD(QString, pic1Path, "?")
    JSON_FIELD(QString, cardType, "?") // a CardType
    FIELD(qint64, newType)             // an ArticleKind
    JSON_FIELD(QString, channelId, "?")
    JSON_FIELD(QString, channelTitle, "?")
    JSON_FIELD(QString, channelIcon, "?")

public:
    QString storeUpType() const override { return StoreUpType::article; }
    QString targetId() const override { return articleId; }
    // Compares with the exact text that the server sends, so this literal must not be translated.
    bool isOfChannel() const { return from == "频道"; }
    // Holds up to four paths and may be empty.
    QStringList imagePathList() const; // the picture and the thumbnails that it has
};

// Says with hasNext whether another page follows; totalCount is separate from the number of items
// in this answer.
class StoreUpModel_PostRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(bool, hasNext, "data.hasNext")
    JSON_FIELD(qint64, totalCount, "data.totalCount")
    JSON_FIELD(QList<Ref<StoreUpModel_Post>>, storeUpList, "data.storeUpList")
};

// Separate from the request for posts because the type of the list decides which class its items
// are parsed into.
class StoreUpModel_ArticleRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(bool, hasNext, "data.hasNext")
    JSON_FIELD(qint64, totalCount, "data.totalCount")
    JSON_FIELD(QList<Ref<StoreUpModel_Article>>, storeUpList, "data.storeUpList")
};

// As fetchStoreUpBookListWithSelfType.
namespace ZQ50API {
// The type of item isn't a parameter: each of the two functions sets it itself.
AsyncTask<Ref<StoreUpModel_PostRequest>> fetchStoreUpPostListWithSelfType(const QString& selfType,
                                                                          const QString& pubId,
                                                                          const QString& storeDateLong,
                                                                          int pageSize);
AsyncTask<Ref<StoreUpModel_ArticleRequest>> fetchStoreUpArticleListWithSelfType(const QString& selfType,
                                                                                const QString& pubId,
                                                                                const QString& storeDateLong,
                                                                                int pageSize);
}
