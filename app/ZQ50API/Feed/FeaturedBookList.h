/*
 * Describes a column of book lists and the call that fetches a part of it. The answer,
 * FeaturedBookList, holds DigestList entries, and each of these pairs a Digest, the card itself,
 * with the SubChannel that published it. Some fields are read under another name than their own:
 * the card's digestId comes from "id" and the entry's subChannel from "channel". SubData in the
 * page layout holds the same DigestList entries, so a change to these records reaches the sub-home
 * as well.
 */
#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// One author of a card; Digest holds a list of these beside a plain author text of its own.
class Authorlist : public ZQModel {
    Q_OBJECT
    FIELD(QString, name)
    FIELD(qint64, authorId)
};

// The card of a book list: an article that recommends several books.
class Digest : public ZQModel {
    Q_OBJECT
    FIELD(qint64, clickCnt)
    FIELD(qint64, creatorCustId)
    FIELD(qint64, showStartDate)
    FIELD(qint64, weight)
    FIELD(QString, title)
    FIELD(qint64, sortPage)
    FIELD(qint64, makeType)
    FIELD(qint64, isShow)
    FIELD(QList<Ref<Authorlist>>, authorList)
    JSON_FIELD(QStringList, bookNames, "?")
    FIELD(QString, cardTitle)
    FIELD(QString, showStartDateYmdString)
    FIELD(qint64, isDel)
    JSON_FIELD(qint64, digestId, "id")
    FIELD(qint64, type)
    FIELD(QString, bookIds)
    FIELD(qint64, lastUpdateDate)
    FIELD(qint64, showStartDateYmd)
    FIELD(qint64, isPaperBook)
    FIELD(qint64, replyCnt)
    FIELD(QString, pic1Path)
    FIELD(qint64, showStartDateYmdLong)
    FIELD(qint64, createDate)
    FIELD(qint64, createTime)
    FIELD(qint64, topCnt)
    FIELD(QString, author)
    FIELD(QString, cardRemark)
};

// Carries the owner's id alone; SubChannel has an ownerId of its own next to this record.
class Channelowner : public ZQModel {
    Q_OBJECT
    FIELD(qint64, ownerId)
};

// Ids are numbers here, while ZQFirstPageChannel keeps its ids as text, so the two need a
// conversion before they are compared. The entries of channelMonthlyStrategies stay raw variants,
// without a model.
class SubChannel : public ZQModel {
    Q_OBJECT
    FIELD(QString, description)
    FIELD(qint64, ownerId)
    FIELD(qint64, currentMonthlyNum)
    FIELD(qint64, shelfStatus)
    FIELD(qint64, isCompleted)
    FIELD(qint64, isSupportReward)
    FIELD(qint64, pageStatus)
    FIELD(qint64, status)
    FIELD(qint64, booklistNum)
    FIELD(qint64, subNumber)
    FIELD(QString, icon)
    FIELD(QString, title)
    FIELD(qint64, articlesNum)
    FIELD(qint64, totalMonthlyNum)
    FIELD(qint64, isRead)
    FIELD(qint64, monthlyType)
    FIELD(qint64, custId)
    FIELD(qint64, totalMonthlyPrice)
    FIELD(qint64, isAllowMonthly)
    FIELD(Ref<Channelowner>, channelOwner)
    FIELD(qint64, totalBooksSoldPrice)
    FIELD(qint64, digestNum)
    FIELD(qint64, booksNum)
    FIELD(QVariantList, channelMonthlyStrategies)
    FIELD(qint64, createDate)
    FIELD(qint64, totalBooksSoldNum)
    FIELD(qint64, booksPrice)
    FIELD(qint64, channelId)
};

// A book list with the channel that published it.
class DigestList : public ZQModel {
    Q_OBJECT
    FIELD(Ref<Digest>, digest)
    JSON_FIELD(Ref<SubChannel>, subChannel, "channel")
    JSON_FIELD(QString, lastCellStr, "-") // "YES" on the last one of a section
};

// A page of a column of book lists.
class FeaturedBookList : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<DigestList>>, featuredBooklistArr, "data.digestList")
    JSON_FIELD(QString, columnCode, "data.columnCode")
    JSON_FIELD(qint64, columnEndTime, "data.columnEndTime")
    JSON_FIELD(qint64, columnType, "data.columnType")
    JSON_FIELD(qint64, count, "data.count")
    JSON_FIELD(QString, currentDate, "data.currentDate")
    JSON_FIELD(QString, icon, "data.icon")
    FIELD(bool, isShowHorn)
    JSON_FIELD(QString, name, "data.name")
    JSON_FIELD(QString, systemDate, "data.systemDate")
    JSON_FIELD(QString, tips, "data.tips")
    JSON_FIELD(qint64, total, "data.total")
};

namespace ZQ50API {
// The length is a count and not an end position: a caller that has read 0 with length 20 goes on
// with start 20.
AsyncTask<Ref<FeaturedBookList>> fetchBookListWithCode(const QString& code, qint64 start, qint64 length);
}
