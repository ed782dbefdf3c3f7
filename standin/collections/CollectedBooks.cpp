/*
 * Lists the books that a user has collected, page by page. The action joins `storeUps` with
 * `books`, and collectedBookJson writes each row of that query, including the time of collecting,
 * which is also the cursor for the next page.
 */
#include "standin/Topic.h"
#include "standin/books/Books.h"

namespace standin {
namespace {
// Needs the `collected` column, which the query adds to the book's own. The price goes from fen to
// text with two decimals, 2950 to "29.50".
QJsonObject collectedBookJson(const Row& book) {
    return {{"bookName", book["title"]},
            {"authorName", book["author"]},
            {"coverPic", coverOf(book)},
            {"editorRecommend", book["recommandWords"]},
            {"productId", book.text("id")},
            {"saleId", book.text("id")},
            {"ebook", book.number("mediaType") != MediaType::Paper},
            {"price", QString::number(book.real("price") / 100, 'f', 2)},
            {"publisher", book["publisher"]},
            {"mediaType", book["mediaType"]},
            {"storeDateLong", book["collected"]}};
}
}

STANDIN_ACTION(zQReaderStoreUpList) {
    if (call.text("type") != "media") refuse(Status::BadParameter, "还不能列出这类收藏");
    // With selfType 1 the list is that of the user in pubId, otherwise the caller's own.
    const qint64 user = call.number("selfType") == 1 ? call.number("pubId") : call.user();
    const Page page = call.pageBefore("SELECT books.*, storeUps.created AS collected FROM storeUps "
                                      "JOIN books ON books.id = targetId WHERE userId = ? AND type = 'media'",
                                      {user}, {.key = "storeDateLong", .column = "collected"});
    return {{"storeUpList", call.list(page.rows, collectedBookJson)},
            {"totalCount", page.total},
            {"hasNext", page.hasMore}};
}
}
