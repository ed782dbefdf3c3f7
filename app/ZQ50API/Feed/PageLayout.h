#pragma once

#include "app/ZQ50API/Bar/BarSquare.h"
#include "app/ZQ50API/Channel/ChannelRecords.h"
#include "app/ZQ50API/Feed/FeaturedBookList.h"

// The sub-home as the server composes it: a list of modules, each with the answer of one action.

// The first of its targets that is set opens.
class Banner : public Object {
    Q_OBJECT
    FIELD(QString, coverPic)
    FIELD(QString, title)
    FIELD(QString, toArticle)
    FIELD(QString, toChannelDetail)
    FIELD(QString, toPost)
    FIELD(QString, toStrategy)
};

// A review, which is a post.
class ArticleContent : public ZQModel {
    Q_OBJECT
    FIELD(qint64, isResolve)
    FIELD(qint64, barId)
    FIELD(qint64, type)
    FIELD(QString, title)
    FIELD(Ref<UserBaseInfo>, userBaseInfo)
    FIELD(qint64, lastModifiedDateMsec)
    FIELD(QStringList, imgList)
    FIELD(qint64, mediaDigestId)
    DEEDS(StoreUpType::post, QString::number(mediaDigestId), "praiseNum", "commentNum")
    FIELD(QString, content)
};

// The book of a review.
class BookInfo : public ZQModel {
    Q_OBJECT
    FIELD(qint64, mediaType)
    FIELD(QString, descs)
    FIELD(qint64, productId)
    JSON_FIELD(qint64, mediaID, "mediaId")
    JSON_FIELD(qint64, saleID, "saleId")
    FIELD(QString, title)
    FIELD(QString, subTitle)
    FIELD(QString, authorName)
    FIELD(QString, publisher)
    FIELD(QString, coverPic)
};

class Module : public ZQModel {
    Q_OBJECT
    FIELD(qint64, showNum)
    FIELD(QString, moduleName)
    FIELD(qint64, barModuleId)
    FIELD(qint64, type)
};

// Reviews and their books, position by position.
class BookReviewList : public ZQModel {
    Q_OBJECT
    FIELD(QList<Ref<ArticleContent>>, articleContent)
    FIELD(QList<Ref<BookInfo>>, bookInfo)
    FIELD(Ref<Module>, module)
};

class TaglinkList : public ZQModel {
    Q_OBJECT
    FIELD(QString, targetId)
    JSON_FIELD(qint64, tagLinkId, "id")
    FIELD(QString, targetName)
    FIELD(qint64, targetType) // a Target
    FIELD(QString, title)
    FIELD(qint64, type) // a Scope
    FIELD(QString, descs)
    JSON_FIELD(bool, isFirstCell, "?") // of its column; set when the rows are made
public:
    enum Target { Channel, Bar, BookList, Post, Article, BarSquare = 6 };
    enum Scope { Several, One };
};

// What a module holds; which of these are there depends on its action.
class SubData : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, block, "?")
    JSON_FIELD(QList<Ref<ChannelList>>, channelListArr, "channelList?")
    JSON_FIELD(QList<Ref<BookReviewList>>, bookReviewListArr, "BookReviewList?")
    JSON_FIELD(QList<Ref<TaglinkList>>, taglinkListArr, "taglinkList?")
    JSON_FIELD(QList<Ref<DigestList>>, digestListArr, "digestList?")
    JSON_FIELD(QList<Ref<BarContentModelWrap>>, squareInfoArr, "squareInfo?")
    JSON_FIELD(QList<Ref<BarPostListModel>>, activityListArr, "activityList?")
    JSON_FIELD(QString, columnCode, "?")
    JSON_FIELD(qint64, columnEndTime, "?")
    JSON_FIELD(qint64, columnType, "?") // a Column
    JSON_FIELD(qint64, count, "?")
    JSON_FIELD(QString, icon, "?")
    JSON_FIELD(bool, isShowHorn, "?")
    JSON_FIELD(QString, name, "?")
    JSON_FIELD(QString, tips, "?")
    JSON_FIELD(qint64, total, "?")
    JSON_FIELD(QString, systemDate, "?")
    JSON_FIELD(QString, currentDate, "?")
public:
    enum Column { BookLists, Channels, Guides, Tags, Activities };

    QList<Ref<Banner>> bannerArr() const; // read from the block
};

class Status : public ZQModel {
    Q_OBJECT
    FIELD(qint64, code)
};

class SuperData : public ZQModel {
    Q_OBJECT
    FIELD(Ref<Status>, status)
    JSON_FIELD(Ref<SubData>, subData, "data")
    FIELD(qint64, systemDate)
};

// One module.
class List : public ZQModel {
    Q_OBJECT
    FIELD(QString, actionName)
    FIELD(Ref<SuperData>, data)
    FIELD(QString, entityCode)
    JSON_FIELD(QString, entityCodeParamName, "?")
    FIELD(qint64, isReturnData)
    FIELD(QString, type)
    JSON_FIELD(QString, customContent, "?")
};

class SubHomeModel : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<List>>, listArr, "data.list")
    FIELD(QString, systemDate)
    FIELD(QString, currentDate)
};

namespace ZQ50API {
AsyncTask<Ref<SubHomeModel>> fetchNewDiscoverData();
}
