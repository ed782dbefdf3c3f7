/*
 * Takes one found record, finds out which type it holds and opens the page that belongs to it.
 * Books and articles have several kinds, so each has a function that turns the record into the
 * request for its page; channels and bars need only their ids. The word and the row serve to
 * report how the user came to a book.
 */
#include "app/Search/Results/SearchLinks.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/BarPages.h"
#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/Search/SearchRecords.h"

namespace {
void openFoundBook(const SearchMediaPaperList& book, const QString& searchWord, int row) {
    const int kind = book.medType.toInt();
    // A paper book leaves the reported way as it was. For the other kinds it is filled in before
    // the page opens, so that it already describes this search by then.
    if (kind != MediaType::Paper) {
        BuryPointModelWrap& way = BuryPoint::modelWrap();
        way.setWay(BuryPoint::Way::Search);
        way.setShowType(BuryPoint::ShowType::EbookSearch);
        way.showTypeID = searchWord;
        way.rowNum = row;
    }
    openBookPage({.saleId = book.saleId,
                  .mediaId = book.mediaId,
                  .productId = book.paperBookId,
                  .kind = kind,
                  .orderSource = OrderSource::search});
}

void openFoundArticle(const SearchDigestList& article) {
    // The three fields shared by all the article pages; only the source and the channel differ
    // between the cases below.
    const auto openAs = [&](TargetSource::Kind source, const QString& channel) {
        openArticlePage({.source = source, .id = article.digestId, .channelId = channel});
    };
    switch (article.digestType.toInt()) {
    case ArticleKind::Post:
        // A post is asked for by number, the articles by the id as text.
        return openPostPage({.id = article.digestId.toLongLong()});
    case ArticleKind::DailyArticle:
        return openAs(TargetSource::DailyArticle, "");
    case ArticleKind::EarlyChapters:
        return openAs(TargetSource::EarlyChapters, "");
    case ArticleKind::BookGuide:
        return openAs(TargetSource::BookGuide, article.sourceId);
    default:
        // A type that is not listed above, including text that is no number and so reads as 0
        // unless 0 is listed, is taken for an article of a channel.
        return openAs(TargetSource::ChannelArticle, article.sourceId);
    }
}
}

void SearchLinks::open(const QVariant& found, const QString& searchWord, int row) {
    // refIn gives null when the variant holds another type, so the first match decides. A variant
    // with none of the four opens nothing.
    if (const auto book = refIn<SearchMediaPaperList>(found))
        openFoundBook(*book, searchWord, row);
    else if (const auto article = refIn<SearchDigestList>(found))
        openFoundArticle(*article);
    else if (const auto channel = refIn<SearchChannelList>(found))
        openChannelPage(channel->channelId);
    else if (const auto bar = refIn<SearchBarList>(found))
        openBarPage({.barId = bar->barId, .name = bar->title});
}
