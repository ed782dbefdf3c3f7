/*
 * Describes the records that searches return and the answers that carry them. The ZQ50Request
 * classes take lists of records out of the server's "data"; a question mark ends the path of a
 * value that may be missing. The key "description" fills descriptions in bars, channels and
 * digests but brief in books, so the properties are not interchangeable. SearchResult joins four
 * of the answers for a batch of searches.
 */
#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "app/ZQFramework/Store/Records/MediaType.h"

#include <QUrl>

// What a search finds. An otherwise empty record with moreRelate is the model of a row that leads to more.

class SearchBarList : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, barId, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, descriptions, "description?")
    JSON_FIELD(QUrl, barPic, "?")
    JSON_FIELD(QString, moreRelate, "-")
    JSON_FIELD(QString, barArticles, "?")
    JSON_FIELD(QString, barMembers, "?")
    JSON_FIELD(QString, barOwner, "?") // the master's name
    JSON_FIELD(QString, score, "?")
};

// channelId, channelPic and the description have no question mark, so they are expected in each
// channel; for a bar even the id and the description may be missing.
class SearchChannelList : public ZQModel {
    Q_OBJECT
    FIELD(QString, channelId)
    FIELD(QUrl, channelPic)
    JSON_FIELD(QString, descriptions, "description")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, publisher, "?")
    JSON_FIELD(QString, moreRelate, "-")
    JSON_FIELD(QString, channelNickName, "?") // the owner's
    JSON_FIELD(QString, custId, "?")
    JSON_FIELD(QString, score, "?")
    JSON_FIELD(QString, subscriptions, "?")
};

// A book of any kind. Prices are in yuan.
class SearchMediaPaperList : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QVariantList, promotionList, "?") // with "promotionType", "salePrice" and "promotionPic"
    JSON_FIELD(QString, author, "?")
    JSON_FIELD(QString, brief, "description?")
    JSON_FIELD(QString, idStr, "id?")
    FIELD(QString, medType) // a MediaType
    JSON_FIELD(QString, mediaId, "?")
    FIELD(QString, saleId)
    JSON_FIELD(QString, paperBookId, "?")
    JSON_FIELD(QUrl, mediaPic, "?")
    JSON_FIELD(QString, publisher, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, serial, "?")
    JSON_FIELD(QString, moreRelate, "-")
    JSON_FIELD(QString, carded, "?")
    FIELD(double, exclusivePrice) // for buyers on the phone
    JSON_FIELD(QString, freeBook, "?")
    JSON_FIELD(QString, isFull, "?")
    JSON_FIELD(QString, isSupportFullBuy, "?")
    FIELD(double, lowestPrice)
    FIELD(double, originalPrice)
    JSON_FIELD(QString, priceUnit, "?") // bells for an episode, or for a thousand words
    FIELD(double, promotionPrice)
    FIELD(double, salePrice)
    FIELD(double, sales)
    JSON_FIELD(QString, score, "?")
    JSON_FIELD(QString, stock, "?")
    JSON_FIELD(QString, stored, "?")
};

// Categories come with the books in SearchMediaWrap; the alias below names the same list type as
// its property.
class SearchCategories : public ZQModel {
    Q_OBJECT
    FIELD(QString, code)
    FIELD(QString, name)
};
using SearchCategoryList = QList<Ref<SearchCategories>>;

// An article, or a post.
class SearchDigestList : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, brief, "?")
    FIELD(QString, digestId)
    JSON_FIELD(QUrl, digestPic, "?")
    FIELD(QString, digestTitle)
    JSON_FIELD(QString, digestType, "?") // an ArticleKind
    FIELD(qint64, publishTime)           // in milliseconds since 1970
    FIELD(QString, sourceId)             // its channel or bar
    FIELD(QString, sourceName)
    JSON_FIELD(QString, descriptions, "description")
    JSON_FIELD(QString, moreRelate, "-")
    FIELD(QString, praises)
    FIELD(QString, comments)
    FIELD(QString, praised)
};

// One suggested text with its freq, which is a number, whereas counts such as praises above are
// text.
class SearchSugs : public ZQModel {
    Q_OBJECT
    FIELD(qint64, freq)
    FIELD(QString, sug)
};

// The answers. A totalCount counts the whole search, not the page.

class SearchBarWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<SearchBarList>>, searchBarList, "data.searchBarList?")
    JSON_FIELD(qint64, totalCount, "data.totalCount?")
};

// List and count may each be missing, so an accepted answer does not prove that there are results.
class SearchChannelWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<SearchChannelList>>, searchChannelList, "data.searchChannelList?")
    JSON_FIELD(qint64, totalCount, "data.totalCount?")
};

// Ordinary and monthly books have separate lists of the same record type, so code that handles one
// hit serves both. Of the three lists only categories has no question mark.
class SearchMediaWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<SearchCategories>>, categories, "data.categories")
    FIELD(QString, keyword)
    JSON_FIELD(QList<Ref<SearchMediaPaperList>>, searchMediaPaperList, "data.searchMediaPaperList?")
    JSON_FIELD(QList<Ref<SearchMediaPaperList>>, monthlyMediaList, "data.monthlyMediaList?")
    JSON_FIELD(qint64, totalCount, "data.totalCount?")
};

// Articles and posts share this one list, so a row has to look at its own record's digestType.
class SearchDigestListWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<SearchDigestList>>, searchDigestList, "data.searchDigestList?")
    JSON_FIELD(qint64, totalCount, "data.totalCount?")
};

// Each part is a whole answer with its own "data", so the paths add up: the number of bars comes
// from data.result.searchBar.data.totalCount. Only the media part has no question mark, which is
// why a batch must include "searchMedia".
class SearchResult : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<SearchBarWrap>, searchBarWrap, "data.result.searchBar?")
    JSON_FIELD(Ref<SearchChannelWrap>, searchChannelWrap, "data.result.searchChannel?")
    JSON_FIELD(Ref<SearchDigestListWrap>, searchDigestWrap, "data.result.searchDigest?")
    JSON_FIELD(Ref<SearchMediaWrap>, searchMediaWrap, "data.result.searchMedia")
};

class SearchSugRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<SearchSugs>>, sugs, "data.sugs")
};
