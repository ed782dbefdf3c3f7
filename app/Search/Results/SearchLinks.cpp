#include "app/Search/Results/SearchLinks.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/ArticleLink.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/Search/SearchRecords.h"
#include "app/ZQFramework/Route/ZQRoute.h"

namespace {
void openFoundBook(const SearchMediaPaperList& book, const QString& searchWord, int row) {
    const int type = book.medType.toInt();
    const bool isPaper = type == SearchMediaPaperList::Paper;
    if (!isPaper) {
        constexpr int bySearch = 8, amongResults = 15;
        BuryPointModelWrap& way = BuryPoint::modelWrap();
        way.setWay(bySearch);
        way.setShowType(amongResults);
        way.showTypeID = searchWord;
        way.rowNum = row;
    }
    const QString mediaId = book.mediaId.isEmpty() ? book.saleId : book.mediaId;
    ZQRoute::route().pushViewWithURL("sb://BookStore/BookDetailController",
                                     {{"saleOrProductID", isPaper ? book.paperBookId : book.saleId},
                                      {"mediaID", isPaper ? book.paperBookId : mediaId},
                                      {"bookType", type},
                                      {"orderSource", "search"}});
}

void openFoundArticle(const SearchDigestList& article) {
    const auto openAs = [&](int articleType, const QString& channel) {
        openArticlePage(articleType, article.digestId, channel);
    };
    switch (article.digestType.toInt()) {
    case ArticleKind::Post:
        return ZQRoute::route().pushViewWithURL("code://PostContentController",
                                                {{"mediaDigestID", article.digestId.toLongLong()}});
    case ArticleKind::DailyArticle:
        return openAs(TargetSource::DailyArticle, "");
    case ArticleKind::EarlyChapters:
        return openAs(TargetSource::EarlyChapters, "");
    case ArticleKind::BookGuide:
        return openAs(TargetSource::BookGuide, article.sourceId);
    default:
        return openAs(TargetSource::ChannelArticle, article.sourceId);
    }
}
}

void SearchLinks::open(const QVariant& found, const QString& searchWord, int row) {
    if (const auto book = refIn<SearchMediaPaperList>(found))
        openFoundBook(*book, searchWord, row);
    else if (const auto article = refIn<SearchDigestList>(found))
        openFoundArticle(*article);
    else if (const auto channel = refIn<SearchChannelList>(found))
        ZQRoute::route().pushViewWithURL("sb://BookStore/ChannelDetailController",
                                         {{"channelID", channel->channelId}});
    else if (const auto bar = refIn<SearchBarList>(found))
        ZQRoute::route().pushViewWithURL("xib://ZQBookBarViewController",
                                         {{"barID", bar->barId}, {"barName", bar->title}});
}
