#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/purchases/Purchases.h"

// A purchase goes by its book's id. Which bells paid for it is not kept, so it names the book's price.
namespace standin {
namespace {
QJsonObject boughtEBookJson(const Row& book) {
    return {
        {"boughtId", book.text("id")},  {"mediaId", book.text("id")},      {"saleId", book.text("id")},
        {"mediaTitle", book["title"]},  {"authorPenName", book["author"]}, {"wholeFlag", book["isWhole"]},
        {"updateTime", book["bought"]}, {"mediaDescs", book["descs"]},     {"mediaCoverPic", coverOf(book)}};
}

QJsonObject purchaseJson(const QString& what, qint64 bells, qint64 time) {
    return {{"orderContent", what}, {"otherPrice", bells}, {"orderTime", time}, {"payMainPrice", 0},
            {"paySubPrice", 0},     {"orderType", 0},      {"boughtType", 0}};
}
}

STANDIN_ACTION(getMyBoughtList) {
    const Page page = call.pageByRange(
        "SELECT books.*, max(own.created) AS bought, max(isWhole) AS isWhole FROM books JOIN ("
        "SELECT bookId, created, 1 AS isWhole FROM ownedBooks WHERE userId = ?1 AND relationType IN (?2, ?3) "
        "UNION ALL SELECT bookId, created, 0 FROM ownedChapters WHERE userId = ?1) AS own ON bookId = "
        "books.id "
        "GROUP BY books.id ORDER BY bought DESC, books.id",
        {call.user(), int(Relation::Bought), int(Relation::Free)});
    return {{"boughtList", call.list(page.rows, boughtEBookJson)}, {"total", page.total}};
}

STANDIN_ACTION(getMyBoughtDetailList) {
    const Row book = call.row("books", "boughtId");
    const World::Values own{call.user(), book.number("id")};
    QJsonArray purchases;
    if (const Row whole = world.row("SELECT * FROM ownedBooks WHERE userId = ? AND bookId = ?", own))
        purchases << purchaseJson(QString("《%1》全本").arg(book.text("title")),
                                  whole.number("relationType") == Relation::Bought ? book.number("price") : 0,
                                  whole.number("created"));
    for (const Row& batch :
         world.rows("SELECT created, count(*) AS chapters FROM ownedChapters WHERE userId = ? AND "
                    "bookId = ? GROUP BY created / 1000 ORDER BY created DESC",
                    own))
        purchases << purchaseJson(QString("《%1》%2章").arg(book.text("title"), batch.text("chapters")),
                                  chapterPrice(book) * batch.number("chapters"), batch.number("created"));
    return {{"boughtDetailList", purchases}};
}
}
