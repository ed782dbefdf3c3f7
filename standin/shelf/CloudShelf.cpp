/*
 * Answers what a user holds in the cloud: whole books, serials, loans, the uploaded arrangement of
 * the shelf, and book files against a receipt. Whole books are rows of ownedBooks, while a serial
 * is put together from the rows of ownedChapters. Their hidden marks lie apart too, in ownedBooks
 * and in hiddenSerials, and hideUserBookList writes to both. The changed time it sets is what lets
 * getUserBookList send just the entries altered since the last request.
 */
#include "standin/Topic.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/users/People.h"

namespace standin {
// How each user has arranged the shelf, as the phone told it last.
STANDIN_TABLE(shelfLayouts, "userId INTEGER PRIMARY KEY, layout TEXT")

// Of serials that are held by the chapter. Whole books have it in their own row.
STANDIN_TABLE(hiddenSerials, "userId INTEGER, bookId INTEGER, isHide INTEGER, changed INTEGER, "
                             "PRIMARY KEY (userId, bookId)")
STANDIN_POSSESSION(hiddenSerials)

STANDIN_SEED(loans, books, users) {
    // The start lies 7 days before the deadline. So -2.0 is a loan that began nine days ago and is
    // over, 0.34 one with about eight hours left.
    for (const auto& [title, daysLeft] : {std::pair{"志摩的诗", -2.0}, {"野草", 0.34}, {"菜根谭", 5.2}})
        world.insert("loans", {{"userId", People::lin},
                               {"bookId", bookTitled(world, title)},
                               {"deadline", world.inDays(daysLeft)},
                               {"created", world.inDays(daysLeft - 7)}});
}

namespace {
// Takes rows from either half of the query in getUserBookList, which gives both the same columns.
QJsonObject cloudBookJson(Call& call, const Row& owned) {
    return joined(bookJson(call, call.world.get("books", owned.number("bookId"))),
                  {{"creationDate", owned["created"]},
                   {"isFull", owned["isFull"]},
                   {"isHide", owned["isHide"]},
                   {"authorityType", owned.flag("isFull") ? 1 : 2}, // 1: held whole
                   {"relationType", owned["relationType"]}});
}

QJsonObject cloudLoanJson(Call& call, const Row& loan) {
    const Row book = call.world.get("books", loan.number("bookId"));
    return {{"borrowAuthorityId", loan["id"]},
            {"custId", loan["userId"]},
            {"productId", book.text("id")},
            {"saleId", book.text("id")},
            {"bookName", book["title"]},
            {"authorName", book["author"]},
            {"categorys", book["category"]},
            {"coverPic", coverOf(book)},
            {"descs", book["descs"]},
            {"creationDate", loan["created"]},
            {"lastModifiedDate", loan["created"]},
            {"deadline", loan["deadline"]},
            {"isReturnBook", loan["isReturned"]}};
}
}

// A serial is there from its first bought chapter on.
STANDIN_ACTION(getUserBookList) {
    // The first SELECT names the columns, so ?4 is read as relationType and the closing 0 as
    // isFull. A serial dates from its first chapter, and its changed time is the later of that and
    // the last hiding: bought at 100 and hidden at 250, it is sent for a lastRequestTime of 200.
    // Later chapters don't move it. The NOT IN keeps a book held both ways from coming twice.
    const Rows changed = world.rows(
        "SELECT * FROM (SELECT bookId, relationType, isHide, created, changed, 1 AS isFull FROM ownedBooks "
        "WHERE userId = ?1 UNION ALL SELECT bookId, ?4, coalesce(isHide, 0), min(created), "
        "max(min(created), coalesce(changed, 0)), 0 FROM ownedChapters LEFT JOIN hiddenSerials "
        "USING (userId, bookId) WHERE userId = ?1 AND bookId NOT IN "
        "(SELECT bookId FROM ownedBooks WHERE userId = ?1) GROUP BY bookId) "
        "WHERE changed >= ?2 ORDER BY created DESC LIMIT ?3",
        {call.user(), call.number("lastRequestTime", 0), call.number("pageSize", 10), int(Relation::Bought)});
    return {{"mediaList", call.list(changed, cloudBookJson)}};
}

STANDIN_ACTION(hideUserBookList) {
    for (const qint64 book : call.numbers("mediaId")) {
        const qint64 isHide = call.numberIn("isHide", 0, 1);
        // Nobody asks here which kind the book is. For a serial without a row in ownedBooks this
        // changes nothing, and for a whole book the row in hiddenSerials is not read by
        // getUserBookList.
        world.run("UPDATE ownedBooks SET isHide = ?, changed = ? WHERE userId = ? AND bookId = ?",
                  {isHide, world.now(), call.user(), book});
        world.replace(
            "hiddenSerials",
            {{"userId", call.user()}, {"bookId", book}, {"isHide", isHide}, {"changed", world.now()}});
    }
    return {};
}

// A book that has been bought since is no loan any more.
STANDIN_ACTION(getBorrowAuthorityList) {
    // Pages run backwards by id: 0 asks for the newest loans, and a later call passes the last id
    // received to get the smaller ones. Loans that are over or returned are listed too, with
    // deadline and isReturnBook to tell them apart. An ownedBooks row marked Gone does not hide a
    // loan.
    const Rows loans = world.rows(
        "SELECT * FROM loans WHERE userId = ?1 AND (?2 = 0 OR id < ?2) AND bookId NOT IN "
        "(SELECT bookId FROM ownedBooks WHERE userId = ?1 AND relationType != ?3) ORDER BY id DESC LIMIT ?4",
        {call.user(), call.number("lastBorrowAuthorityId", 0), int(Relation::Gone),
         call.number("pageSize", 10)});
    return {{"borrowList", call.list(loans, cloudLoanJson)}};
}

STANDIN_ACTION(uploadBookList) {
    call.json("data");
    world.replace("shelfLayouts", {{"userId", call.user()}, {"layout", call.text("data")}});
    return {};
}

// The receipt, "Reader_Book_<id>:<transaction>", is all the right that it takes.
STANDIN_DOWNLOAD(downloadIapMedia) {
    // "Reader_Book_42:abc" is cut to "Reader_Book_42" and then to "42". The prefix is checked as
    // well, because "a_b_42" would yield the same id.
    const QString product = call.text("receiptData").section(':', 0, 0);
    const Row book = world.find("books", product.section('_', 2).toLongLong());
    if (!book || !product.startsWith("Reader_Book_")) refuse(Status::Forbidden, "购买凭证无效");
    return answerWithDownload(bookFile(book, Extent::Whole), book.text("id") + ".epub", call.request);
}
}
