/*
 * Opens the page of a collected book, or the channel or column that a collected article came from.
 */
#include "app/UserCenter/Collections/StoreUpItems.h"

#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/ZQ50API/Comment/CommentRecords.h"

void StoreUpItems::open(const StoreUpModel_Book& book) {
    // The one productId fills both id fields, and ebook alone decides between Serial and Paper.
    openBookPage({.saleId = book.saleId,
                  .mediaId = book.productId,
                  .productId = book.productId,
                  .kind = book.ebook ? MediaType::Serial : MediaType::Paper,
                  .orderSource = OrderSource::bar});
}

void StoreUpItems::openSource(const StoreUpModel_Article& article) {
    if (article.isOfChannel()) return openChannelPage(article.channelId);
    // Columns are recognised by their name in from; a text that equals neither name opens nothing.
    for (const auto column : {TargetSource::EarlyChapters, TargetSource::DailyArticle})
        if (article.from == columnName(column)) openColumnPage(column);
}
