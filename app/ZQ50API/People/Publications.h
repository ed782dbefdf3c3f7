#pragma once

#include "app/ZQ50API/Activity/Activitylist.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// Whose publications a list holds.
class TheirsUserInfo : public ZQModel {
    Q_OBJECT
    FIELD(bool, createBar)
    FIELD(QString, custId)
    FIELD(QString, custImg)
    FIELD(QString, displayId)
    FIELD(qint64, experience)
    FIELD(qint64, gender)
    FIELD(qint64, integral)
    FIELD(QString, introduct)
    FIELD(qint64, level)
    FIELD(QString, nickName)
    FIELD(QString, nickNameAll)
    FIELD(QString, pubCustId)
    JSON_FIELD(QString, barOwnerLevel, "?")
    JSON_FIELD(QString, channelOwner, "?")
};

// What a user's posts and articles have in common.
class Publication : public ZQModel {
    Q_OBJECT
    FIELD(QString, digestId)
    FIELD(quint64, createDateLong) // in milliseconds since 1970; the cursor of the next page
    FIELD(QString, title)
    FIELD(QString, remark) // a summary
    FIELD(QString, from)
    FIELD(qint64, type)
    FIELD(qint64, isDel)
    FIELD(qint64, isShow)
    JSON_FIELD(QString, channelOwner, "?")

    // Set by the list that shows it.
    JSON_FIELD(QString, selfType, "?")
    JSON_FIELD(Ref<TheirsUserInfo>, userInfo, "?")

    DEEDS(storeUpType(), digestId, "praiseCount", "commentCount")
public:
    virtual QString storeUpType() const { return StoreUpType::article; }
};

class PublishPostModel : public Publication {
    Q_OBJECT
    FIELD(QString, barId)
    FIELD(QString, barName)
    FIELD(QString, barImgUrl)
    FIELD(qint64, cardType)
    FIELD(qint64, postType) // a BarPostListModel::Kind
    JSON_FIELD(QString, smallPic1Path, "?")
    JSON_FIELD(QString, smallPic2Path, "?")
    JSON_FIELD(QString, smallPic3Path, "?")

    JSON_FIELD(Ref<VoteItemListInfo>, voteInfo, "?")
    JSON_FIELD(quint64, deadline, "?")
    JSON_FIELD(qint64, articleItemsCount, "?") // of options
    JSON_FIELD(qint64, voteCount, "?")

    JSON_FIELD(Ref<Activitylist>, planActivityInfo, "?")
public:
    QString storeUpType() const override { return StoreUpType::post; }
};

// An article or a book guide.
class PublishArticleModel : public Publication {
    Q_OBJECT
    FIELD(qint64, newType) // an ArticleKind
    JSON_FIELD(QString, channelId, "?")
    JSON_FIELD(QString, channelTitle, "?")
    JSON_FIELD(QString, pic1Path, "?")
    JSON_FIELD(QStringList, bookNames, "?")
};

class GetPublishArticleAndPostRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(bool, hasNext, "data.hasNext")
    // One that names neither a bar nor a channel stays a plain Publication, for which lists have no row.
    JSON_FIELD(QList<Ref<Publication>>, publishList, "data.publishList")
    JSON_FIELD(Ref<TheirsUserInfo>, userInfo, "data.userInfo?")
    JSON_FIELD(qint64, totalCount, "data.totalCount")

public:
    ModelClass modelClassForElementDictionary(const QVariantMap& publication) const override;
};

namespace ZQ50API {
// Of the user or of somebody else: see SelfType. The type is "post", "article" or "strategy".
AsyncTask<Ref<GetPublishArticleAndPostRequest>>
fetchPublishInfoWithSelfType(const QString& selfType, const QString& createDateLong, const QString& pubId,
                             const QString& pageSize, const QString& pubTypeStr);

inline auto fetchPublishArticleAndPostWithSelfType(const QString& selfType, const QString& createDateLong,
                                                   const QString& pubId, const QString& pageSize) {
    return fetchPublishInfoWithSelfType(selfType, createDateLong, pubId, pageSize, {});
}
}
