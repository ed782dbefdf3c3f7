/*
 * Searches the books on sale by a word, either the whole shop or what a user has stored up.
 * booksAbout ranks all matches in SQL, the actions then drop rows in memory, and askedPart cuts
 * out the stretch to show at the end. The order of these steps matters: the total and the
 * categories are taken from the full list, before the cut.
 */
#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/collections/StoreUps.h"
#include "standin/search/Finding.h"

namespace standin {
namespace {
// A title counts most, then the author, the category, and at last any mention.
Rows booksAbout(World& world, const QString& word, const QString& order = "relevance") {
    // The first WHEN that fits decides, so a word in both title and author ranks 2. A book that
    // fits none has NULL as its relevance, and the outer WHERE drops it; the inner SELECT is there
    // so that the names `lowest`, `isVip` and `relevance` can be used outside. `order` becomes
    // part of the SQL as it is, so it must be made of known column names and never of text from a
    // request.
    return world.rows("SELECT * FROM (SELECT books.*, coalesce(bookPromotions.price, books.price) AS lowest, "
                      "books.id IN (SELECT id FROM vipBooks) AS isVip, "
                      "CASE WHEN lower(title) = ?1 THEN 1 WHEN instr(lower(title), ?1) THEN 2 "
                      "WHEN instr(lower(author), ?1) THEN 3 WHEN instr(category, ?1) THEN 4 "
                      "WHEN instr(lower(subTitle || descs || publisher || isbn), ?1) THEN 5 END AS relevance "
                      "FROM books LEFT JOIN bookPromotions ON bookId = books.id WHERE shelfStatus = 1) "
                      "WHERE relevance ORDER BY " +
                          order + ", sales DESC, id",
                      {word});
}

// rankType is a position in `columns`, which keeps the request's own text out of the SQL.
// Relevance runs upwards, since 1 is the best; the others run downwards unless ascOrDesc is set.
// So rankType 1 alone gives "sales DESC", and with ascOrDesc 1 it gives "sales".
QString askedOrder(const Call& call) {
    const QStringList columns{"relevance", "sales", "max(lowest, priceUnit)", "publishDate"};
    const qint64 rank = call.has("rankType") ? call.numberIn("rankType", 0, columns.size() - 1) : 0;
    return columns[rank] + (rank == 0 || call.number("ascOrDesc", 0) ? "" : " DESC");
}

bool isOnPaper(const Row& book) { return book.number("mediaType") == MediaType::Paper; }

QJsonObject foundBookJson(Call& call, const Row& book) {
    constexpr int forLimitedTime = 102;
    // Prices are stored in hundredths: 1250 becomes 12.5.
    const double price = book.real("price") / 100, lowest = book.real("lowest") / 100;
    // A paper book stands for itself and an e-book points to its other edition. The list price of
    // that paper book is shown as originalPrice, or 0 if there is none.
    const Row paper = isOnPaper(book) ? book : call.world.find("books", book.number("otherEdition"));
    QJsonArray promotions;
    if (lowest < price) promotions << QJsonObject{{"promotionType", forLimitedTime}, {"salePrice", price}};
    // A price of 0 isn't enough, for a book can be sold by the unit instead.
    const bool isFree = !book.flag("price") && !book.flag("priceUnit");
    return {{"id", book.text("id")},
            {"medType", book.text("mediaType")},
            {"mediaId", isOnPaper(book) ? "" : book.text("id")},
            {"saleId", book.text("id")},
            {"paperBookId", paper ? paper.text("id") : ""},
            {"mediaPic", coverOf(book)},
            {"title", book["title"]},
            {"author", book["author"]},
            {"description", book["descs"]},
            {"publisher", book["publisher"]},
            {"salePrice", price},
            {"lowestPrice", lowest},
            {"promotionPrice", lowest < price ? lowest : 0},
            {"promotionList", promotions},
            {"originalPrice", paper ? paper.real("listPrice") / 100 : 0},
            {"exclusivePrice", lowest < price ? lowest : 0}, // promotions are for the application
            {"priceUnit", book.text("priceUnit")},
            {"freeBook", isFree ? "1" : "0"},
            {"isFull", book.text("isFinished")},
            {"isSupportFullBuy", book.text("isSoldWhole")},
            {"sales", book["sales"]},
            {"score", book.text("score")},
            {"stock", book.text("stock")}};
}

// The shop's own order of categories is kept, and those without a book among `books` are left out.
QJsonArray categoriesOf(World& world, const Rows& books) {
    QJsonArray all;
    for (const Row& category : world.rows("SELECT code, name FROM bookCategories ORDER BY position")) {
        const auto isInIt = [&](const Row& book) { return book["categoryId"] == category["code"]; };
        if (std::ranges::any_of(books, isInIt)) all << category.json();
    }
    return all;
}
}

// "isMonthly" lists the VIP books first, and apart. The categories are those of the whole search.
STANDIN_ACTION(searchMedia) {
    call.beside["keyword"] = call.text("keyword");
    const bool vipFirst = call.number("isMonthly", 0);
    // VIP books have to lead already in the query: the cut below goes by position, and without
    // this the first page could miss some of them.
    Rows found = booksAbout(world, soughtWord(call), (vipFirst ? "isVip DESC, " : "") + askedOrder(call));
    // This comes before the categories are gathered and cat_path after, so the categories fit the
    // chosen medium but don't shrink to the one selected.
    if (call.has("stype"))
        found.removeIf([&](const Row& book) { return isOnPaper(book) != (call.text("stype") == "paper"); });
    const QJsonArray categories = categoriesOf(world, found);
    if (call.has("cat_path"))
        found.removeIf([&](const Row& book) { return book.text("categoryId") != call.text("cat_path"); });

    QJsonArray monthly, others;
    // The two lists share one stretch: of 20 books asked for, 12 with VIP go to `monthly` and 8 to
    // `others`.
    for (const Row& book : askedPart(call, found))
        (vipFirst && book.flag("isVip") ? monthly : others) << foundBookJson(call, book);
    return {{"categories", categories},
            {"monthlyMediaList", monthly},
            {"searchMediaPaperList", others},
            {"totalCount", found.size()}};
}

STANDIN_ACTION(searchStore) {
    call.beside["keyword"] = call.text("keyword", "");
    const qint64 user = call.user();
    Rows found = booksAbout(world, soughtWord(call));
    // What the user hasn't stored up goes before anything is counted or cut, so positions and
    // total refer to the user's books alone.
    found.removeIf([&](const Row& book) { return !isStoredUp(world, user, "media", book.number("id")); });
    return {{"categories", categoriesOf(world, found)},
            {"searchMediaPaperList", call.list(askedPart(call, found), foundBookJson)},
            {"totalCount", found.size()}};
}
}
