/*
 * Keeps the table of books and turns a row into the JSON that lists and book pages receive. Every
 * kind of book has the common fields; paper books add their own, while e-books, serials and comics
 * add the electronic fields and then those of a published file or of a serial. Values that depend
 * on the viewer or the moment, such as ownership, score and present price, are looked up on each
 * call. The two actions at the end differ in the kind of book they accept.
 */
#include "standin/books/Books.h"

#include "standin/Topic.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Ownership.h"
#include "standin/books/Presales.h"
#include "standin/collections/StoreUps.h"
#include "standin/purchases/Purchases.h"
#include "standin/shelf/Vip.h"

namespace standin {
// `work` names the text and the cover, which the editions of a work share. `otherEdition` leads from an
// e-book to its paper book and back. `score` goes up to 5.
STANDIN_TABLE(books,
              "id INTEGER PRIMARY KEY, mediaType INTEGER, work TEXT, title TEXT, subTitle TEXT, "
              "authorId INTEGER, author TEXT, authorIntroduction TEXT, categoryId TEXT, category TEXT, "
              "descs TEXT, recommandWords TEXT, publisher TEXT, publishDate INTEGER, isbn TEXT, "
              "price INTEGER, listPrice INTEGER, priceUnit INTEGER DEFAULT 0, "
              "otherEdition INTEGER DEFAULT 0, score INTEGER, clickCnt INTEGER, sales INTEGER, "
              "wordCnt INTEGER, chapterCnt INTEGER, lastChapterName TEXT, lastChapterDate INTEGER, "
              "isFinished INTEGER, isSoldWhole INTEGER, canBorrow INTEGER, stock INTEGER DEFAULT 0, "
              "shelfStatus INTEGER DEFAULT 1, created INTEGER")
STANDIN_TABLE(bookCategories, "code TEXT PRIMARY KEY, name TEXT, position INTEGER")

namespace {
// Seven days in milliseconds, 604800000. The product is worked out in int, which would overflow
// from 25 days on.
constexpr qint64 loanLength = 7 * 24 * 3600 * 1000;

// Prices are stored in fen: 1990 becomes 19.9.
double yuan(qint64 fen) { return fen / 100.0; }

// The posts in its bar, which its editions share.
qint64 reviewsOf(World& world, const Row& book) {
    // A book without another edition passes its own id twice. Passing 0 instead would count the
    // posts of all bars that have no book.
    return world.number(
        "SELECT count(*) FROM posts WHERE barId IN (SELECT id FROM bars WHERE bookId IN (?, ?))",
        {book.number("id"), book.number(book.flag("otherEdition") ? "otherEdition" : "id")});
}

// The average of its readers' stars. One with posts but without stars has the seller's own figure.
double scoreOf(World& world, const Row& book, qint64 reviews) {
    // Stars given to either edition count for both. Without any, the average is null and the flag
    // false; then a book with posts has the stored score and one without posts has 0.
    const Row stars = world.row("SELECT avg(stars) AS average FROM bookRatings WHERE bookId IN (?, ?)",
                                {book.number("id"), book.number("otherEdition")});
    return stars.flag("average") ? stars.real("average") : reviews ? book.real("score") : 0;
}

QJsonObject commonFields(Call& call, const Row& book) {
    const qint64 reviews = reviewsOf(call.world, book);
    // A book has a single id, sent both as "mediaId" and as "saleId". "freeBook" needs both the
    // price and the price per unit to be 0, which is also what the action that gives away free
    // books asks for.
    return {{"mediaId", book.text("id")},
            {"saleId", book.text("id")},
            {"mediaType", book["mediaType"]},
            {"title", book["title"]},
            {"subTitle", book["subTitle"]},
            {"descs", book["descs"]},
            {"coverPic", coverOf(book)},
            {"recommandWords", book["recommandWords"]},
            {"editorRecommend", book["recommandWords"]},
            {"score", scoreOf(call.world, book, reviews)},
            {"authorId", book.text("authorId")},
            {"authorPenname", book["author"]},
            {"authorName", book["author"]},
            {"authorIntroduction", book["authorIntroduction"]},
            {"category", book["categoryId"]},
            {"categoryIds", book["categoryId"]},
            {"categorys", book["category"]},
            {"publisher", book["publisher"]},
            {"publishDate", book["publishDate"]},
            {"isbn", book["isbn"]},
            {"wordCnt", book["wordCnt"]},
            {"clickCnt", book["clickCnt"]},
            {"bookReviewCount", reviews},
            {"shelfStatus", book["shelfStatus"]},
            {"isStore", int(isStoredUp(call.world, call.viewer(), "media", book.number("id")))},
            {"freeBook", int(book.number("price") == 0 && book.number("priceUnit") == 0)},
            {"systemDate", call.world.now()}};
}

QJsonObject limitedSaleJson(World& world) {
    // The times are set around the present, from a day ago to two days ahead, so the sale is under
    // way whenever it is shown.
    return {{"promotionType", "102"},
            {"promotionName", "限时特价"},
            {"promotionAlias", ""},
            {"promotionDesc", "仅限金铃铛支付"},
            {"promotionPic", ""},
            {"promotionStartTime", world.daysAgo(1)},
            {"promotionEndTime", world.inDays(2)},
            {"promotionLeftTime", world.inDays(2) - world.now()},
            {"promotionPrams", QJsonObject()}};
}

// Among the paper books of its category; only the first three are ranked.
qint64 rankOf(World& world, const Row& book) {
    // Counts the books sold more often, so equal sales share a rank. With two ahead the rank is 3;
    // with three ahead it is 0, which means unranked.
    const qint64 better =
        world.number("SELECT count(*) FROM books WHERE mediaType = ? AND categoryId = ? AND sales > ?",
                     {int(MediaType::Paper), book.text("categoryId"), book.number("sales")});
    return better < 3 ? better + 1 : 0;
}

QJsonObject electronicFields(Call& call, const Row& book) {
    World& world = call.world;
    const qint64 user = call.viewer(), id = book.number("id");
    const Row paper = world.find("books", book.number("otherEdition"));
    // Membership matters only for books of the channel. For others the end is 0, and so
    // "isChannelMonth" is 0 even for a member.
    const qint64 membershipEnd = isVipBook(world, id) ? vipEnd(world, user) : 0;
    const qint64 price = priceNow(world, book);
    // The promotion is not stored: it shows in the present price being below that of the row.
    const bool isPromoted = price < book.number("price");
    // The units differ: "price" is the present price in fen, while "salePrice" is the regular one
    // in yuan as text with two decimals, so 1990 becomes "19.90". The fields about the paper
    // edition are empty or 0 when there is none.
    return {{"price", price},
            {"salePrice", QString::number(yuan(book.number("price")), 'f', 2)},
            {"chapterCnt", book["chapterCnt"]},
            {"isWholeAuthority", int(ownsBook(world, user, id))},
            {"relationType", relationTo(world, user, id)},
            {"canBorrow", book["canBorrow"]},
            {"borrowDuration", book.flag("canBorrow") ? loanLength : 0},
            {"borrowEndTime", loanEnd(world, user, id)},
            {"paperMediaProductId", paper ? paper.text("id") : ""},
            {"paperMediaPrice", paper ? paper.number("listPrice") : 0},
            {"lowestPrice", paper ? paper.number("price") : 0},
            {"promotionList", isPromoted ? QJsonArray{limitedSaleJson(world)} : QJsonArray()},
            {"isChannelMonth", int(membershipEnd > world.now())},
            {"monthlyEndTime", membershipEnd},
            {"channelHall", int(isVipBook(world, id))},
            {"isSupportDevice", 1}};
}

QJsonObject publishedFields(const Row& book) {
    // The first call for a book builds both files to measure them, which makes a first list slower
    // than later ones.
    return {{"fileSize", bookFileSize(book, Extent::Whole)},
            {"freeFileSize", bookFileSize(book, Extent::Trial)}};
}

QJsonObject serialFields(Call& call, const Row& book) {
    // Serials are sold and fetched by chapter, so the sizes of a file are 0. "isFull" tells that
    // the story is finished, not that the viewer owns all of it.
    return {{"isFull", book["isFinished"]},
            {"isSupportFullBuy", book["isSoldWhole"]},
            {"isChapterAuthority", int(ownsBook(call.world, call.viewer(), book.number("id")))},
            {"priceUnit", book["priceUnit"]},
            {"lastIndexOrder", book["chapterCnt"]},
            {"lastChapterName", book["lastChapterName"]},
            {"lastPullChapterDate", book["lastChapterDate"]},
            {"cpShortName", book["publisher"]},
            {"fileSize", 0},
            {"freeFileSize", 0}};
}

QJsonObject paperFields(World& world, const Row& book) {
    // The list has at least one chapter, since chaptersOf treats a text without any as a fault;
    // the extract below relies on that.
    const QList<Chapter>& chapters = chaptersOf(book.text("work"));
    QStringList contents;
    for (const Chapter& chapter : chapters)
        contents << chapter.title;
    // An otherEdition of 0 must become an empty text, for "0" would pass for the id of an e-book
    // and set "hasEbook".
    const QString ebook = book.flag("otherEdition") ? book.text("otherEdition") : "";
    // Prices are numbers in yuan here, unlike the fen of electronic books. The extract is the
    // whole first chapter with the marks for verse and headings taken out.
    return {{"productId", book.text("id")},
            {"hasEbook", int(!ebook.isEmpty())},
            {"ebookSaleId", ebook},
            {"ebookMediaId", ebook},
            {"price", yuan(book.number("price"))},
            {"originalPrice", yuan(book.number("listPrice"))},
            {"promotionPrice", 0},
            {"exclusivePrice", 0},
            {"stockQuantity", book["stock"]},
            {"stockStatus", int(copiesToOrder(world, book) > 0)},
            {"paperWordCnt", book.text("wordCnt")},
            {"content", contents.join(R"(\r\n)")}, // the escaped line break, as four characters
            {"extract", chapters.first().paragraphs.join('\n').remove("> ").remove("## ")},
            {"giveBellStatus", 0},
            {"paperTop", rankOf(world, book)},
            {"rankCategory", book["category"]},
            {"supportSevenDays", 1},
            {"isAuthorized", 1},
            {"isSupportCod", 1},
            {"isPresale", int(presaleArrival(world, book) > 0)}};
}

// Finds a book by id and accepts it only if it is paper exactly when paper is wanted. A wrong kind
// is refused in the same way as an unknown id.
Row bookOfKind(World& world, qint64 id, bool isPaper) {
    const Row book = world.find("books", id);
    if (!book || (book.number("mediaType") == MediaType::Paper) != isPaper)
        refuse(Status::NotFound, "没有找到这本书");
    return book;
}
}

qint64 bookTitled(World& world, const QString& title) {
    // Editions may share a title; the order makes the one with the lowest id the answer each time,
    // so seeds stay the same.
    const qint64 id = world.number("SELECT id FROM books WHERE title = ? ORDER BY id", {title});
    if (!id) fault("no book is titled " + title);
    return id;
}

// The name of the picture carries the id and, by its ending, whether the book is paper or
// electronic.
QString coverOf(const Row& book) {
    const bool isPaper = book.number("mediaType") == MediaType::Paper;
    return served("/covers/" + book.text("id") + (isPaper ? "_w_1.jpg" : "_ii_cover.jpg"));
}

QJsonObject bookJson(Call& call, const Row& book) {
    const qint64 type = book.number("mediaType");
    if (type == MediaType::Paper) return joined(commonFields(call, book), paperFields(call.world, book));
    // What is neither paper nor an e-book is treated as a serial, comics included, so a new media
    // type would get the fields of serials.
    return joined(joined(commonFields(call, book), electronicFields(call, book)),
                  type == MediaType::EBook ? publishedFields(book) : serialFields(call, book));
}

QJsonObject saleJson(Call& call, const Row& book) {
    // A sale holds exactly one book here, so its name, description and cover are copied from that
    // book, which is also the sole entry of "mediaList".
    const QJsonObject media = bookJson(call, book);
    return {{"saleId", media["saleId"]},   {"type", 0},
            {"name", media["title"]},      {"desc", media["descs"]},
            {"price", book["price"]},      {"coverPic", media["coverPic"]},
            {"isStore", media["isStore"]}, {"mediaList", QJsonArray{media}}};
}

STANDIN_ACTION(getMedia) {
    // Either parameter will do, since both carry the id of the book; "saleId" goes first when both
    // are sent.
    const qint64 id = call.number(call.has("saleId") ? "saleId" : "mediaId");
    return {{"mediaSale", saleJson(call, bookOfKind(world, id, false))}};
}

STANDIN_ACTION(getPaperMedia) {
    // The id of an e-book is refused here, as that of a paper book is in getMedia.
    return {{"media", bookJson(call, bookOfKind(world, call.number("productId"), true))}};
}
}
