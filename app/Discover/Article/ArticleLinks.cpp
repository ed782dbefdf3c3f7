#include "app/Discover/Article/ArticleLinks.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/ArticleLink.h"
#include "app/Links/Columns.h"
#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQFramework/Route/ZQRoute.h"

namespace {
void openBookOfArticle(int type, const QString& saleId, const QString& mediaId, const QString& channelId) {
    ZQRoute::route().pushViewWithURL("sb://BookStore/BookDetailController", {{"bookType", type},
                                                                             {"saleOrProductID", saleId},
                                                                             {"mediaID", mediaId},
                                                                             {"channelID", channelId},
                                                                             {"orderSource", "bookList"}});
}
}

void ArticleLinks::openBook(const EbookInfo& book, const QString& channelId) {
    openBookOfArticle(book.isPaperBook ? 3 : 2, book.saleId.isEmpty() ? book.productId : book.saleId,
                      book.productId, channelId);
}

void ArticleLinks::openProduct(const QVariantMap& link, const QString& channelId) {
    const QString saleId = link.value("id", "").toString(), mediaId = link.value("mediaId", "").toString();
    if (saleId.isEmpty() && mediaId.isEmpty()) return;
    openBookOfArticle(link["mediaType"].toInt(), saleId, mediaId, channelId);
}

void ArticleLinks::openAlsoViewed(const AlsoViewCellDataSource& strip, int position) {
    if (const auto book = strip.bookModels().value(position); book && book->isEBook()) {
        BuryPointModelWrap& tracking = BuryPoint::modelWrap();
        tracking.setWay(15);
        tracking.setShowType(19);
        tracking.showTypeID = "0";
        tracking.rowNum = position;
    }
    strip.openBookAtIndex(position);
}

void ArticleLinks::openRelated(const Articles& article) {
    constexpr int fromArticle = 9;
    const int type = article.digestType.toInt();
    const int source =
        type == ArticleKind::BookGuide ? int(TargetSource::ChannelArticle) : targetSourceOfArticleType(type);
    if (source) openArticlePage(source, article.digestId, article.sourceId, {{"enterFrom", fromArticle}});
}

void ArticleLinks::searchAuthor(const QString& name) {
    ZQRoute::route().pushViewWithURL("sb://Home/SearchController",
                                     {{"enterFrom", 2}, {"inComingSearchWord", name}});
}
