/*
 * Opens the pages to which an article leads: books, products, related articles and the search for
 * an author. Each function turns what it is given into the fields of a page opener from app/Links,
 * except openAlsoViewed, which leaves the opening to the strip and fills the shared tracking model
 * beforehand.
 */
#include "app/Discover/Article/ArticleLinks.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/Links/SearchPage.h"
#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"

void ArticleLinks::openBook(const EbookInfo& book, const QString& channelId) {
    openBookPage({.saleId = book.saleId,
                  .mediaId = book.productId,
                  .productId = book.productId,
                  .kind = book.isPaperBook ? MediaType::Paper : MediaType::EBook,
                  .channelId = channelId,
                  .orderSource = OrderSource::bookList});
}

void ArticleLinks::openProduct(const QVariantMap& link, const QString& channelId) {
    openLinkedBook(link, {.channelId = channelId, .orderSource = OrderSource::bookList});
}

void ArticleLinks::openAlsoViewed(const AlsoViewCellDataSource& strip, int position) {
    // value gives a null book for a position outside the list. Only e-books are tracked, but the
    // strip is asked to open the position in either case.
    if (const auto book = strip.bookModels().value(position); book && book->isEBook()) {
        BuryPointModelWrap& tracking = BuryPoint::modelWrap();
        tracking.setWay(BuryPoint::Way::Suggestion);
        tracking.setShowType(BuryPoint::ShowType::AlsoViewedInChannel);
        tracking.showTypeID = "0";
        tracking.rowNum = position;
    }
    strip.openBookAtIndex(position);
}

void ArticleLinks::openRelated(const Articles& article) {
    // An article type that maps to zero opens nothing. The channel passed on is the related
    // article's own source, not that of the article being read.
    if (const TargetSource::Kind source = targetSourceOfArticleType(article.digestType.toInt()))
        openArticlePage({.source = source,
                         .id = article.digestId,
                         .channelId = article.sourceId,
                         .from = ArticleOrigin::Article});
}

void ArticleLinks::searchAuthor(const QString& name) {
    openSearchPage({.from = SearchEntry::Channels, .word = name});
}
