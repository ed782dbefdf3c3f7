#pragma once

#include "app/ZQ50API/Deeds.h"
#include "app/ZQFramework/Network/ZQRequest.h"

// The kinds of articles, and of posts among them, as records name them. Comments and praises go by a
// TargetSource instead.
namespace ArticleKind {
enum Kind { None, DailyArticle, EarlyChapters, ChannelArticle, Post, BookGuide };
}

// The pictures on an article's card.
namespace CardType {
enum Kind { TextOnly, SmallPicture, LargePicture, ThreePictures };
}

class AuthorList : public ZQModel {
    Q_OBJECT
    FIELD(QString, authorId)
    FIELD(QString, name)
};

// A card of a column.
class DiscoverChapterListItemModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, digestId, "id")
    JSON_FIELD(QString, chapterTitle, "cardTitle")
    JSON_FIELD(QList<Ref<AuthorList>>, chapterAuthors, "authorList")
    JSON_FIELD(QString, chapterSummary, "cardRemark")
    FIELD(qint64, cardType) // a CardType
    JSON_FIELD(QString, pic1Path, "?")
    JSON_FIELD(QString, smallPic1Path, "?")
    JSON_FIELD(QString, smallPic2Path, "?")
    JSON_FIELD(QString, smallPic3Path, "?")
    DEEDS(StoreUpType::article, digestId, "topCnt", "replyCnt")
    FIELD(QString, showStartDateYmdLong) // its day, in milliseconds since 1970
    FIELD(QString, sortPage)             // the cursor of the cards behind it
    JSON_FIELD(bool, bRead, "?")
};

class DiscoverChapterListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<DiscoverChapterListItemModel>>, chapterList, "data.digestList")
    JSON_FIELD(bool, hasNext, "data.hasNext")
};

// The book that an article presents.
class EbookInfo : public ZQModel {
    Q_OBJECT
    FIELD(QString, bookName)
    FIELD(QString, bookAuthor)
    FIELD(QString, bookImgUrl)
    FIELD(QString, editorRecommend)
    JSON_FIELD(qint64, isPaperBook, "?")
    FIELD(QString, mediaType)
    JSON_FIELD(QString, saleId, "?")
    JSON_FIELD(QString, productId, "?")
};

class DigestDetail : public ZQModel {
    Q_OBJECT
    FIELD(QString, digestId)
    FIELD(qint64, type) // an ArticleKind
    FIELD(QString, cardTitle)
    FIELD(QString, cardRemark)
    FIELD(qint64, cardType)
    FIELD(QString, cardUrl) // path and query of the body, on the base host
    JSON_FIELD(QString, pic1Path, "?")
    FIELD(QList<Ref<AuthorList>>, authorList)
    FIELD(quint64, showStartDate)
    DEEDS(StoreUpType::article, digestId, "topCnt", "reviewCnt")
    FIELD(qint64, isSupportReward)
    FIELD(qint64, mood)
    JSON_FIELD(QString, mediaId, "?")
    JSON_FIELD(Ref<EbookInfo>, ebookInfo, "?")
};

// The channel in which an article stands.
class Channel : public ZQModel {
    Q_OBJECT
    FIELD(QString, channelId)
    JSON_FIELD(QString, channelTitle, "?")
    JSON_FIELD(QString, channelDesc, "?")
    JSON_FIELD(QString, channelIcon, "?")
    FIELD(qint64, subscribe)
    FIELD(bool, isOwner)
};

class DiscoverDetailRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<DigestDetail>, digestDetail, "data.digestDetail")
    JSON_FIELD(Ref<Channel>, channel, "data.channel?")
    JSON_FIELD(qint64, canBeDel, "data.canBeDel")
    JSON_FIELD(qint64, subscribe, "data.subscribe")                  // 1: the user follows the channel
    JSON_FIELD(Ref<UserBaseInfo>, userBaseInfo, "data.userBaseInfo") // the author
};

// One related article.
class Articles : public ZQModel {
    Q_OBJECT
    FIELD(QString, digestId)
    FIELD(QString, digestTitle)
    FIELD(QString, digestDescription)
    FIELD(QString, digestPic)
    FIELD(QString, digestAuthor)
    FIELD(QString, digestContent)
    FIELD(QString, digestType) // an ArticleKind
    FIELD(QString, sourceId)   // its channel
    FIELD(QString, sourceName)
    FIELD(qint64, flag)
    FIELD(qint64, hits)
};

class RecommendarticleRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Articles>>, articles, "data.articles")
};

class DigestInfo : public ZQModel {
    Q_OBJECT
    FIELD(QString, id)
    FIELD(QString, cardTitle)
    FIELD(QString, cardRemark)
    FIELD(qint64, cardType)
};

class DigestListRequest : public ZQ50Request {
    Q_OBJECT
    FIELD(QList<Ref<DigestInfo>>, digestList)
    FIELD(bool, hasNext)
};
