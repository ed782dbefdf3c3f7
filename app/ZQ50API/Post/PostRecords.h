#pragma once

#include "app/ZQ50API/Activity/Activitylist.h"

// Somebody who has voted.
class VoteUserInfo : public ZQModel {
    Q_OBJECT
    FIELD(qint64, barOwnerLevel)
    FIELD(qint64, channelOwner)
    FIELD(bool, createBar)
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
};

// One option of a vote.
class VoteItemInfo : public ZQModel {
    Q_OBJECT
    FIELD(QString, articleItemsId)
    OBSERVED(qint64, hasVote, setHasVote) // the user chose it
    FIELD(QString, itemDesc)
    FIELD(qint64, voteCount)
    FIELD(QString, imageUrl)
    JSON_FIELD(qint64, totalVoteCount, "-") // of the whole vote
};

class VoteItemListInfo : public ZQModel {
    Q_OBJECT
    OBSERVED(qint64, hasVote, setHasVote) // the user has voted
    FIELD(QList<Ref<VoteItemInfo>>, items)
    FIELD(qint64, voteCount)
    FIELD(QList<Ref<VoteUserInfo>>, users)
public:
    void count(const QStringList& voted); // options that the user has just voted for
};

// A post of a bar. Times are milliseconds since 1970.
class BarPostListModel : public ZQModel {
    Q_OBJECT
    Q_PROPERTY(QString custId READ custId)
    Q_PROPERTY(QString headPhoto READ headPhoto)
    Q_PROPERTY(QString nickName READ nickName)

    JSON_FIELD(qint64, mediaDigestId, "?") // the post's id
    DEEDS(StoreUpType::post, QString::number(mediaDigestId), "praiseNum", "commentNum")
    JSON_FIELD(qint64, type, "?") // its Kind
    JSON_FIELD(QString, barId, "?")
    JSON_FIELD(QString, barName, "?")
    JSON_FIELD(QString, barHostCustId, "?")
    JSON_FIELD(QString, title, "?")
    FIELD(QString, content)
    JSON_FIELD(QStringList, imgList, "?")
    JSON_FIELD(QString, cardRemark, "?") // a short description
    FIELD(Ref<UserBaseInfo>, userBaseInfo)
    FIELD(qint64, createDateLong)
    JSON_FIELD(qint64, lastModifiedDateMsec, "?")
    JSON_FIELD(bool, isResolve, "?")
    FIELD(qint64, cardType) // 0 text, 1 text and pictures, 2 pictures
    FIELD(qint64, postType)

    JSON_FIELD(bool, isShowLineView, "-") // the last of the pinned ones
    JSON_FIELD(bool, isFirstNormalPostCell, "-")

    // Of what is shared.
    JSON_FIELD(QString, shareSourceId, "?")
    JSON_FIELD(qint64, bookType, "?")
    JSON_FIELD(qint64, saleId, "?")
    JSON_FIELD(qint64, sourceChannelId, "?")
    JSON_FIELD(qint64, targetSource, "?") // an article's column, 1 to 5
    JSON_FIELD(QString, specialTopicName, "?")
    JSON_FIELD(QString, specialTopicUrl, "?")

    // Votes must have these.
    JSON_FIELD(qint64, articleItemsCount, "?")
    JSON_FIELD(qint64, deadline, "?")
    JSON_FIELD(qint64, isAnonymous, "?")
    JSON_FIELD(qint64, maxSelectionCount, "?")
    JSON_FIELD(Ref<VoteItemListInfo>, voteInfo, "?")
    JSON_FIELD(quint64, voteArticleType, "?") // not 0: the vote of an activity

    JSON_FIELD(Ref<Activitylist>, planActivityInfo, "?") // activities must have it
public:
    // Any other is an ordinary post.
    enum Kind {
        ImageVote = 31,
        WordVote = 32,
        Ordinary = 33,
        SharedBook = 41, // with a sale and a book type
        SharedSale = 42, // a book with a sale
        SharedChannel = 43,
        SharedArticle = 44,
        SharedBar = 45,
        SharedPost = 46,
        SharedBookList = 47,
        SharedTopic = 48,
        SharedOtherArticle = 49,
        SharedTypedBook = 50, // a book with a book type
        ReadingActivity = 60,
    };

    bool isVote() const { return type == ImageVote || type == WordVote; }

    // The author's.
    QString custId() const { return userBaseInfo ? userBaseInfo->pubCustId : QString(); }
    QString headPhoto() const { return userBaseInfo ? userBaseInfo->custImg : QString(); }
    QString nickName() const { return userBaseInfo ? userBaseInfo->nickName : QString(); }

    bool requiresProperty(const QString& name) const override;
};
