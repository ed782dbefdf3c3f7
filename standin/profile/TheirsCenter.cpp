/*
 * Shows a user's shelf, current book and channels to others, with the user named in the request.
 * The shelf and the current book come from the same query, so the current book is the first of the
 * shelf. The list of channels also serves users who look at their own.
 */
#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/channels/Channels.h"

// What others see of a user: the shelf, the book that is being read, and the channels.
namespace standin {
namespace {
// The e-books that are not hidden, the one read last first.
Rows openShelfOf(World& world, qint64 user) {
    // Progress is kept in seconds and the rest in milliseconds, hence the factor 1000. A book that
    // was never opened has no progress and is placed by the time it was obtained, so a new book
    // can come before one read last week.
    return world.rows("SELECT books.*, coalesce(clientOperateTime * 1000, ownedBooks.created) AS lastRead "
                      "FROM ownedBooks JOIN books ON books.id = ownedBooks.bookId "
                      "LEFT JOIN cloudProgress USING (userId, bookId) "
                      "WHERE userId = ? AND mediaType = ? AND relationType != ? AND NOT isHide "
                      "ORDER BY lastRead DESC",
                      {user, int(MediaType::EBook), int(Relation::Gone)});
}

QJsonObject shelvedBookJson(const Row& book) {
    return {{"productId", book["id"]},
            {"title", book["title"]},
            {"coverPic", coverOf(book)},
            {"lastChangedDate", book["lastRead"]}};
}

// `place` goes out under two names because myChannelList takes it back as `createDate` or as
// `subId`, depending on whose list it is. Both must hold the value that the paging compares.
QJsonObject listedChannelJson(const Row& channel) {
    return {{"channelId", channel["id"]},
            {"title", channel["title"]},
            {"description", channel["description"]},
            {"icon", channel["icon"]},
            {"shelfStatus", 1},
            {"isMine", channel.flag("isMine")},
            {"subId", channel.text("place")},
            {"createDate", channel.text("place")}};
}
}

STANDIN_ACTION(downloadBookList) {
    const QJsonArray books = call.list(openShelfOf(world, call.number("uId")), shelvedBookJson);
    return {{"bookList", QJsonArray{QJsonObject{{"books", books}}}}};
}

STANDIN_ACTION(getCurrentReadingBookInfo) {
    // An empty shelf gives an empty Row here, which the next line refuses.
    const Row book = openShelfOf(world, call.number("userPubId")).value(0);
    if (!book) refuse(Status::NotFound, "还没有在读的书");
    // Gives the answer these keys even for a book whose own fields lack them.
    const QJsonObject ofSerialsOnly{{"chapterCnt", 0}, {"isFull", 1}, {"priceUnit", 0}};
    return {{"bookInfo", joined(ofSerialsOnly, bookJson(call, book))}, {"systemDate", world.now()}};
}

STANDIN_ACTION(getMyChannelInfo) {
    // Of several channels this takes the one with the lowest id, the oldest entry.
    const Row channel =
        world.row("SELECT * FROM channels WHERE userId = ? ORDER BY id", {call.number("userPubId")});
    if (!channel) refuse(Status::NotFound, "还没有频道");
    return {{"channelInfo",
             QJsonObject{{"id", channel.text("id")},
                         {"title", channel["title"]},
                         {"icon", channel["icon"]},
                         {"description", channel["description"]},
                         {"subNumber", QString::number(subscriberCount(world, channel.number("id")))}}},
            {"systemDate", world.now()}};
}

// One's own come first, then the one followed last. No two have the same `place`.
STANDIN_ACTION(myChannelList) {
    // Without `userPubId` the list is that of the member who asks.
    const qint64 user = call.has("userPubId") ? call.number("userPubId") : call.member();
    // Own channels get a place above any present time in milliseconds: channel 12 has
    // 4000000000012, while one followed at 1700000000000 with rowid 7 has 1700000000007. The user
    // is part of the join condition and not only of WHERE, so that own channels nobody follows
    // stay in. One that is both owned and followed counts as owned.
    const Page page = call.pageBefore(
        "SELECT channels.*, channels.userId = ?1 AS isMine, "
        "CASE channels.userId WHEN ?1 THEN 4000000000000 + id ELSE followed.created + followed.rowid END AS "
        "place "
        "FROM channels LEFT JOIN channelSubscribers followed ON channelId = id AND followed.userId = ?1 "
        "WHERE ?1 IN (channels.userId, followed.userId)",
        {user}, {.key = call.has("userPubId") ? "createDate" : "subId", .size = 20, .column = "place"});
    // `count` is the size of this page, `total` that of the whole list.
    return {{"channelList", call.list(page.rows, listedChannelJson)},
            {"count", qint64(page.rows.size())},
            {"total", page.total}};
}
}
