#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/purchases/Purchases.h"

// A purchase goes by its book's id, and stays when the book has been given away.
namespace standin {
namespace {
QJsonObject boughtEBookJson(const Row& book) {
    return {
        {"boughtId", book.text("id")},  {"mediaId", book.text("id")},      {"saleId", book.text("id")},
        {"mediaTitle", book["title"]},  {"authorPenName", book["author"]}, {"wholeFlag", book["isWhole"]},
        {"updateTime", book["bought"]}, {"mediaDescs", book["descs"]},     {"mediaCoverPic", coverOf(book)}};
}

bool isOfWholeBook(const Row& purchase) {
    return !purchase.flag("chapters") && purchase.text("lease").isEmpty();
}

QJsonObject purchaseJson(const QString& what, const Row& purchase) {
    return {{"orderContent", what},
            {"orderTime", purchase["created"]},
            {"payMainPrice", purchase.number("gold")},
            {"paySubPrice", purchase.number("silver")},
            {"otherPrice", 0},
            {"orderType", 0},
            {"boughtType", 0}};
}
}

STANDIN_ACTION(getMyBoughtList) {
    const Page page = call.pageByRange(
        "SELECT books.*, max(own.created) AS bought, max(isWhole) AS isWhole FROM books JOIN ("
        "SELECT bookId, created, 1 AS isWhole FROM ownedBooks WHERE userId = ?1 AND relationType IN (?2, ?3) "
        "UNION ALL SELECT bookId, created, chapters = 0 AND lease = '' FROM ebookPurchases WHERE userId = ?1"
        ") AS own ON bookId = books.id "
        "GROUP BY books.id ORDER BY bought DESC, books.id",
        {call.user(), int(Relation::Bought), int(Relation::Free)});
    return {{"boughtList", call.list(page.rows, boughtEBookJson)}, {"total", page.total}};
}

STANDIN_ACTION(getMyBoughtDetailList) {
    const Row book = call.row("books", "boughtId");
    const World::Values own{call.user(), book.number("id")};
    const QString title = QString("《%1》").arg(book.text("title"));
    const Rows bought = world.rows(
        "SELECT * FROM ebookPurchases WHERE userId = ? AND bookId = ? ORDER BY created DESC, id DESC", own);
    QJsonArray purchases;
    // What was free has no purchase.
    const Row whole = world.row(
        "SELECT created, 0 AS gold, 0 AS silver FROM ownedBooks WHERE userId = ? AND bookId = ?", own);
    if (whole && std::ranges::none_of(bought, isOfWholeBook))
        purchases << purchaseJson(title + "全本", whole);
    for (const Row& purchase : bought)
        purchases << purchaseJson(title + (isOfWholeBook(purchase)     ? "全本"
                                           : purchase.flag("chapters") ? purchase.text("chapters") + "章"
                                                                       : purchase.text("lease")),
                                  purchase);
    return {{"boughtDetailList", purchases}};
}
}
