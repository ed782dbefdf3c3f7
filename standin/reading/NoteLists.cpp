/*
 * Counts and lists the notes in `cloudMarks`, first by book and then within one book. The three
 * actions share one tail of SQL, so the number, the list of books and the notes of a book agree on
 * what counts as a note. The versions they report are taken from the marks without that filter.
 */
#include "standin/Topic.h"
#include "standin/books/Books.h"

// The notes and underlines that readers have sent to the cloud, as the user's own pages list them.
namespace standin {
namespace {
// It begins at FROM, so each query puts its own columns before it and may add conditions or a
// GROUP BY after it. The user must be the first value bound. Bookmarks and deleted notes are left
// out, and so are notes whose book isn't in `books`.
const QString notesOfUser = "FROM cloudMarks JOIN books ON books.id = bookId "
                            "WHERE cloudMarks.userId = ? AND list = 'noteInfo' AND cloudMarks.status != 3";

// `noted` isn't a column of `books`; the query has to supply it under that name.
QJsonObject notedBookJson(Call& call, const Row& book) {
    return {{"productId", book.text("id")}, {"bookTitle", book["title"]},
            {"bookAuthor", book["author"]}, {"bookCoverPic", coverOf(book)},
            {"imgUrl", coverOf(book)},      {"custId", QString::number(call.member())},
            {"modifyTime", book["noted"]}};
}
}

STANDIN_ACTION(getPersonalBookNoteInfoNo) {
    return {{"bookNoteInfoNo", world.number("SELECT count(*) " + notesOfUser, {call.member()})}};
}

STANDIN_ACTION(getPersonalBookNoteInfoList) {
    // Books with the newest upload come first: with notes of versions 100 and 300 in one book and
    // 200 in another, the first book leads with 300.
    const Page page =
        call.pageByNumber("SELECT books.*, count(*) AS notes, max(cloudMarks.version) AS noted " +
                              notesOfUser + " GROUP BY bookId ORDER BY noted DESC, bookId",
                          {call.member()}, {.key = "pageNum"});
    const auto write = [&](const Row& book) {
        return joined(notedBookJson(call, book), {{"count", book["notes"]}});
    };
    return {{"bookNoteInfoList", call.list(page.rows, write)},
            {"bookNo", page.total},
            {"versionTime",
             world.number("SELECT max(version) FROM cloudMarks WHERE userId = ?", {call.member()})}};
}

STANDIN_ACTION(getPersonalBookNoteInfo) {
    // Both queries below bind these values, user before book.
    const World::Values whose{call.member(), call.number("productId")};
    // Notes of one upload share a version, so their place in the book settles the order among
    // them.
    const Page page = call.pageByNumber("SELECT books.*, record, cloudMarks.version AS noted " + notesOfUser +
                                            " AND bookId = ? ORDER BY noted DESC, chapter, first, last",
                                        whose, {.key = "pageNum"});
    const auto write = [&](const Row& note) {
        QJsonObject json = joined(note.parsed("record").toObject(), notedBookJson(call, note));
        // The record is the reader's own JSON, where this may have a fraction or be absent; it
        // leaves here as a whole number, 0 if absent.
        json["clientOperateTime"] = qint64(json.value("clientOperateTime").toDouble());
        return json;
    };
    return {{"bookNoteInfo", call.list(page.rows, write)},
            {"count", page.total},
            {"versionTime",
             world.number("SELECT max(version) FROM cloudMarks WHERE userId = ? AND bookId = ?", whose)}};
}
}
