/*
 * Holds the answers about channels and the records inside them. A column's answer gives channels
 * only, a channel's own answer adds its book lists and articles, and a book list's answer gives
 * one list with its channel. The same ChannelList record serves in all four requests, so code that
 * shows a channel can take it from whichever answer arrived last.
 */
#pragma once

#include "app/ZQ50API/Book/StrategySearchBookModel.h"
#include "app/ZQ50API/Deeds.h"
#include "app/ZQFramework/Network/ZQRequest.h"

// A channel, as a column lists it.
class ChannelList : public ZQModel {
    Q_OBJECT
    FIELD(qint64, channelId)
    FIELD(QString, descriptionField)
    FIELD(qint64, hasBoughtMonthly)
    FIELD(QString, icon)
    FIELD(qint64, isAllowMonthly)
    FIELD(QString, owner)
    FIELD(QString, ownerCustId)
    FIELD(qint64, ownerType)
    FIELD(qint64, subNumber) // how many follow it
    FIELD(QString, title)
    FIELD(Ref<UserBaseInfo>, userBaseInfo) // the owner
};

class ChannelColumnRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ChannelList>>, channelList, "data.channelList")
    JSON_FIELD(QString, name, "data.name")
    JSON_FIELD(qint64, total, "data.total")
};

// Books that a channel's owner has put together.
class ChannelBookList : public ZQModel {
    Q_OBJECT
    FIELD(QString, bookListId)
    FIELD(QString, title)
    JSON_FIELD(QString, brief, "description")
    FIELD(QList<Ref<StrategySearchBookModel>>, books)
};

class BookListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ChannelBookList>, bookList, "data.bookList")
    JSON_FIELD(Ref<ChannelList>, channel, "data.channel")
};

// Its deeds are found by the type "article" and digestId, the same pair that the cards and details
// of Discover use, so a praise given there also shows here while both are open.
class ChannelArticle : public ZQModel {
    Q_OBJECT
    FIELD(QString, digestId)
    FIELD(bool, isGuide)
    FIELD(QString, title)
    FIELD(QString, brief)
    JSON_FIELD(QString, picture, "?")
    FIELD(qint64, createDate) // in milliseconds since 1970; the cursor of the next page
    DEEDS(StoreUpType::article, digestId, "praiseCount", "commentCount")
};

// While hasNext is true, the createDate of the oldest article here goes into fetchChannelDetail
// for the next page.
class ChannelDetailRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ChannelList>, channel, "data.channel")
    JSON_FIELD(bool, isSub, "data.isSub") // the user follows it
    JSON_FIELD(QList<Ref<ChannelBookList>>, bookLists, "data.bookLists")
    JSON_FIELD(QList<Ref<ChannelArticle>>, articles, "data.articles")
    JSON_FIELD(bool, hasNext, "data.hasNext")
};

class ChannelSubRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ChannelList>, channel, "data.channel?") // with its new count
};
