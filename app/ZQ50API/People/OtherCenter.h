/*
 * Holds the answers about another user's current book, reading plans and channel, and declares the
 * calls that fetch them. The book and channel answers serve twice: as the whole answer of their
 * own calls, and as parts of OtherCenterRequest. For the batch, the map from otherCenterBatch goes
 * to getReadingBookAndPlanAndChannel.
 */
#pragma once

#include "app/ZQ50API/Plan/PlanAnswers.h"
#include "platform/core/AsyncTask.h"

// The book that another user is reading.
class OtherCenterBookInfoModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, authorPenname)
    FIELD(QString, categoryIds)
    FIELD(QString, categorys)
    FIELD(QString, coverPic)
    FIELD(QString, descs)
    FIELD(QString, mediaId)
    FIELD(QString, price)
    FIELD(QString, recommandWords)
    FIELD(QString, saleId)
    FIELD(QString, shelfStatus)
    FIELD(QString, subTitle)
    FIELD(QString, title)
    FIELD(quint64, chapterCnt)
    FIELD(quint64, isFull)
    FIELD(quint64, isStore)
    FIELD(quint64, mediaType)
    FIELD(quint64, priceUnit)
};

// Its paths start at the answer of this one action. Inside a batch the book is therefore found at
// "data.result.getCurrentReadingBookInfo", and from there at "data.bookInfo".
class OtherCenterBookInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<OtherCenterBookInfoModel>, bookInfoModel, "data.bookInfo")
    JSON_FIELD(qint64, systemDate, "data.systemDate")
};

// The channel that another user runs.
class OtherCenterChannelInfoModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, _id, "id")
    FIELD(QString, title)
    FIELD(QString, icon)
    FIELD(QString, subNumber)
    JSON_FIELD(QString, descriptionContent, "description")
};

// Built like the book's answer: the same paths hold whether it comes alone or as the
// "getMyChannelInfo" part of a batch.
class OtherCenterChannelInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<OtherCenterChannelInfoModel>, channelInfoModel, "data.channelInfo")
    JSON_FIELD(qint64, systemDate, "data.systemDate")
};

// Three answers in one. It has no status of its own; a part that failed is null or empty.
class OtherCenterRequest : public ZQRequest {
    Q_OBJECT
    Q_CLASSINFO("statusCode", "?")
    JSON_FIELD(Ref<OtherCenterBookInfoRequest>, readingBookRequest, "data.result.getCurrentReadingBookInfo?")
    JSON_FIELD(Ref<MyReadingPlanRequest>, planListRequest, "data.result.myPlanList?")
    JSON_FIELD(Ref<OtherCenterChannelInfoRequest>, channelInfoRequest, "data.result.getMyChannelInfo?")
};

namespace ZQ50API {
QVariantMap otherCenterBatch(const QString& pubId); // for the next
// The batch must name its actions as otherCenterBatch does, because the parts of the answer are
// looked up by action name.
AsyncTask<Ref<OtherCenterRequest>> getReadingBookAndPlanAndChannel(const QVariantMap& batch);

AsyncTask<Ref<OtherCenterBookInfoRequest>> getReadingBook(const QString& pubId);
AsyncTask<Ref<OtherCenterChannelInfoRequest>> getCreatedChannel(const QString& pubId);
}
