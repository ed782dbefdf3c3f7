/*
 * Opens the page of a book or of a book list from the ids that are known. openLinkedBook reads a
 * web page's map into a BookLink and goes on through openBookPage, which fills in a missing id.
 */
#include "app/Links/BookPages.h"

#include "app/ZQFramework/Route/ZQRoute.h"

void openBookPage(const BookLink& book) {
    // A paper book's product id takes the place of both other ids.
    const bool hasOneId = book.kind == MediaType::Paper && !book.productId.isEmpty();
    const QString saleId = hasOneId ? book.productId : book.saleId;
    const QString mediaId = hasOneId ? book.productId : book.mediaId;
    // Each id stands in for the other: a sale id "7" without a media id is passed as both.
    QVariantMap page{{"saleOrProductID", saleId.isEmpty() ? mediaId : saleId},
                     {"mediaID", mediaId.isEmpty() ? saleId : mediaId},
                     {"bookType", book.kind}};
    if (!book.channelId.isNull()) page["channelID"] = book.channelId;
    if (!book.orderSource.isNull()) page["orderSource"] = book.orderSource;
    ZQRoute::route().pushViewWithURL("sb://BookStore/BookDetailController", page);
}

void openLinkedBook(const QVariantMap& link, BookLink book) {
    book.saleId = link["id"].toString();
    book.mediaId = link["mediaId"].toString();
    if (book.saleId.isEmpty() && book.mediaId.isEmpty()) return;
    // A missing or zero type keeps the kind that the caller chose.
    if (const int kind = link["mediaType"].toInt()) book.kind = kind;
    // Counts only for paper books, where the linked id then overrides the media id as well.
    book.productId = book.saleId;
    openBookPage(book);
}

void openBookListPage(const QString& channelId, const QString& bookListId) {
    ZQRoute::route().pushViewWithURL("sb://BookStore/BookListController",
                                     {{"channelID", channelId}, {"bookListID", bookListId}});
}
