/*
 * Holds the answers to two calls that fit together. The first brings a list of tags, each with a
 * tagId; such ids, joined into one string, are what the second call takes, and its answer brings
 * bars and books as two separate lists. The request classes map nested JSON paths to members,
 * while the element classes name the fields of a single object. Each class has Q_OBJECT, so it
 * depends on the moc output that InterestTags.cpp includes at its end.
 */
#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// An interest that a new reader may choose.
class RecommendTagInfo : public ZQModel {
    Q_OBJECT
    FIELD(QString, tagId)
    FIELD(QString, tagName)
    FIELD(qint64, tagType)
    FIELD(qint64, isRecommend)
    FIELD(quint64, createTime)
    FIELD(quint64, lastModifiedTime)
};

// The list lies inside the answer's data object, hence the dotted path.
class RecommendTagRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<RecommendTagInfo>>, tagInfoVoList, "data.tagInfoVoList")
};

// One element of barList. The counts articleNum and memberNum are strings, unlike barStatus and
// barType, so they must be converted before they are compared or added: as text, "9" sorts after
// "10".
class BarTagModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, barId, "?")
    JSON_FIELD(QString, barName, "?")
    JSON_FIELD(QString, barDesc, "?")
    JSON_FIELD(QString, barImgUrl, "?")
    JSON_FIELD(QString, articleNum, "?")
    JSON_FIELD(QString, memberNum, "?")
    JSON_FIELD(qint64, barStatus, "?")
    JSON_FIELD(qint64, barType, "?")
    JSON_FIELD(qint64, creator, "?")
    JSON_FIELD(quint64, createDate, "?")
    JSON_FIELD(quint64, lastModifiedDate, "?")
};

// One element of bookList, which the JSON calls mediaList. mediaId, saleId and productId are three
// separate ids. The prices are unsigned, so a difference must not go below zero: 5 - 8 wraps
// around to 18446744073709551613.
class BookTagModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, mediaId, "?")
    JSON_FIELD(QString, saleId, "?")
    JSON_FIELD(QString, productId, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, subTitle, "?")
    JSON_FIELD(QString, descs, "?")
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QString, creator, "?")
    JSON_FIELD(QString, deviceTypeCodes, "?")
    JSON_FIELD(QString, docType, "?")
    JSON_FIELD(QString, mediaType, "?")
    JSON_FIELD(QString, filePath, "?")
    JSON_FIELD(QString, freeKey, "?")
    JSON_FIELD(QString, isBn, "?")
    JSON_FIELD(QString, keyWords, "?")
    JSON_FIELD(QString, modifier, "?")
    JSON_FIELD(QString, promotionId, "?")
    JSON_FIELD(QString, provideId, "?")
    JSON_FIELD(QString, providerName, "?")
    JSON_FIELD(QString, publisher, "?")
    JSON_FIELD(QString, signIds, "?")
    JSON_FIELD(QString, signNames, "?")
    JSON_FIELD(QString, uid, "?")
    FIELD(QString, authorId)
    FIELD(QString, authorPenname)
    FIELD(QString, authorName)
    FIELD(QString, categoryIds)
    FIELD(QString, categorys)
    FIELD(QString, category)
    FIELD(quint64, creationDate)
    FIELD(quint64, lastModifyDate)
    FIELD(quint64, publishDate)
    FIELD(quint64, iosPrice)
    FIELD(quint64, isFull)
    FIELD(quint64, isSupportFullBuy)
    FIELD(quint64, paperBookPrice)
    FIELD(quint64, price)
    FIELD(quint64, probationProportion)
    FIELD(quint64, shelfStatus)
};

// The articles and channels of the answer are shown nowhere.
class TagDetailContentRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarTagModel>>, barList, "data.contentList.barList?")
    JSON_FIELD(QList<Ref<BookTagModel>>, bookList, "data.contentList.mediaList?")
};

namespace ZQ50API {
AsyncTask<Ref<RecommendTagRequest>> loadRecommendTagList();
// The caller does the joining: tags 3 and 7 are passed as "3,7", and the string is sent as it is.
AsyncTask<Ref<TagDetailContentRequest>> loadTagDetailContentList(const QString& tagIds); // joined with ","
}
