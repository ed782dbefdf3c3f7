#pragma once

#include "app/ZQ50API/Activity/Activitylist.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Network/ZQRequest.h"

// Something that a followed user has published: what articles and posts have in common.
class BookFriendMoment : public ZQModel {
    Q_OBJECT
    FIELD(QString, digestId)
    FIELD(quint64, type) // of an article, an ArticleKind
    FIELD(QString, title)
    FIELD(QString, remark)
    FIELD(QString, pubCustId)
    FIELD(QString, custNickName)
    FIELD(QString, custImg)
    FIELD(QString, channelOwner)
    FIELD(QString, barOwnerLevel)
    FIELD(QString, createDateLong) // milliseconds since 1970; also the cursor
    FIELD(QString, from)
    DEEDS(storeUpType(), digestId, "praiseCount", "commentCount")
public:
    virtual QString storeUpType() const { return StoreUpType::article; }
};

class ZQBFMArticleInfo : public BookFriendMoment {
    Q_OBJECT
    FIELD(QString, channelId)
    FIELD(QString, channelTitle)
    FIELD(quint64, cardType) // a CardType
    FIELD(QString, pic1Path)
    JSON_FIELD(QString, smallPic1Path, "?")
    JSON_FIELD(QString, smallPic2Path, "?")
    JSON_FIELD(QString, smallPic3Path, "?")
    FIELD(QString, indexNum) // "0": the picture is shown large
    FIELD(QStringList, bookNames)
};

class ZQBFMPostInfo : public BookFriendMoment {
    Q_OBJECT
    FIELD(qint64, postType) // a BarPostListModel::Kind
    FIELD(QString, cardType)
    FIELD(QStringList, imgList)
    FIELD(QString, barId)
    FIELD(QString, barName)
    FIELD(qint64, isAnonymous)
    FIELD(qint64, deadline)
    FIELD(qint64, maxSelectionCount)
    FIELD(Ref<VoteItemListInfo>, voteInfo)
    FIELD(Ref<Activitylist>, planActivityInfo)
public:
    QString storeUpType() const override; // some are articles of a column
    bool showsPictures() const { return cardType.toInt() == 1 || cardType.toInt() == 2; }
};

class ZQBookFriendMomentsListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BookFriendMoment>>, bookFriendMoments, "data.bookFriendMoments")
    JSON_FIELD(bool, hasNext, "data.hasNext")
public:
    ModelClass modelClassForElementDictionary(const QVariantMap& moment) const override;
};
