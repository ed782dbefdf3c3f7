/*
 * Keeps which serials a user follows and sends word of new posts, book lists and chapters. A
 * followed serial stores how many chapters have been seen, and what is unread is the book's
 * chapterCnt less that number. The tellOf functions only build and send messages; tellOfBookList
 * and tellOfChapter leave the choice of receiver to their caller, while tellOfPost finds the bar's
 * members itself.
 */
#include "standin/notices/Updates.h"

#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Contents.h"
#include "standin/books/Ownership.h"
#include "standin/messaging/Custom.h"
#include "standin/pictures/Pictures.h"
#include "standin/users/People.h"

namespace standin {
// seenChapters is a count, not a mark on each chapter, so a growing book needs no change here: its
// unread chapters appear by subtraction.
STANDIN_TABLE(
    followedSerials,
    "userId INTEGER, bookId INTEGER, seenChapters INTEGER, created INTEGER, PRIMARY KEY (userId, bookId)")
STANDIN_POSSESSION(followedSerials)

void tellOfPost(World& world, qint64 id) {
    const Row post = world.get("posts", id), bar = world.get("bars", post.number("barId"));
    // A post without a title is announced by the first 50 characters of its content, and one
    // without either by a general phrase for picture posts.
    const QString words = post.text("title").isEmpty() ? post.text("content").left(50) : post.text("title");
    const QJsonObject fields{
        {"content", "新贴：" + (words.isEmpty() ? "美图贴子" : words)},
        {"bar", QJsonObject{{"barId", bar["id"]}, {"barName", bar["name"]}, {"barImgUrl", bar["picture"]}}}};
    // The author is left out. Each other member gets a letter of their own.
    for (const Row& member : world.rows("SELECT userId FROM barMembers WHERE barId = ? AND userId != ?",
                                        {bar.number("id"), post.number("userId")}))
        sendCustom(world, member.number("userId"), "bar", fields);
}

void tellOfBookList(World& world, qint64 id, qint64 user) {
    const Row list = world.get("bookLists", id), channel = world.get("channels", list.number("channelId"));
    // The picture is chosen by the last two digits of the id: list 1234 gets number 34, and gets
    // it again each time.
    sendCustom(world, user, "channel_booklist",
               {{"content", list["description"]},
                {"channel", QJsonObject{{"channelId", channel["id"]},
                                        {"title", channel["title"]},
                                        {"icon", channel["icon"]},
                                        {"ownerCustId", channel.text("userId")}}},
                {"bookList", QJsonObject{{"booklistId", list.text("id")},
                                         {"name", list["title"]},
                                         {"imageUrl", pictureAddress(int(id % 100), {300, 300})}}}});
}

// The application takes a serial that "isFull" for one that the user has bought whole.
void tellOfChapter(World& world, qint64 serial, qint64 user) {
    // The name of the last chapter is read from the book's row, so a new chapter must be entered
    // there before this is called.
    const Row book = world.get("books", serial);
    const QJsonObject update{{"mediaId", book.text("id")},
                             {"title", book["title"]},
                             {"coverPic", coverOf(book)},
                             {"authorPenname", book["author"]},
                             {"lastChapterName", book["lastChapterName"]},
                             {"isFull", int(ownsBook(world, user, serial))}};
    sendCustom(world, user, "customer_subscription_media_update", {{"mediaList", QJsonArray{update}}});
}

void followSerial(World& world, qint64 user, qint64 serial, qint64 unreadChapters) {
    // Selecting from `books` means that an unknown serial adds nothing, and OR IGNORE keeps the
    // count of one already followed. With 40 chapters and 2 unread, 38 are stored as seen; with 10
    // chapters and 12 unread, max makes it 0 and not -2.
    world.run("INSERT OR IGNORE INTO followedSerials SELECT ?, id, max(0, chapterCnt - ?), ? FROM books "
              "WHERE id = ?",
              {user, unreadChapters, world.now(), serial});
}

// followSerial reads the chapter counts, so the books must be there first; a missing one would be
// passed over silently.
STANDIN_SEED(followedSerials, longSerial, users) {
    followSerial(world, People::su, Books::scholars);
    followSerial(world, People::su, Books::mirrorFlowers, 2);
    followSerial(world, People::su, Books::heroes, 12);
}

STANDIN_ACTION(getUpdateCustomerSubscribe) {
    const qint64 user = call.viewer();
    const bool follows = call.numberIn("operationType", 0, 1);
    // Several books can come in one call, joined by "_": "12_15" concerns books 12 and 15. An
    // operationType of 1 follows and 0 ends it. Without a user, even a wish to follow goes to the
    // DELETE, so no row is ever made here for user 0.
    for (const QString& book : call.text("mediaId").split('_')) {
        if (follows && user)
            followSerial(world, user, book.toLongLong());
        else
            world.run("DELETE FROM followedSerials WHERE userId = ? AND bookId = ?",
                      {user, book.toLongLong()});
    }
    return {};
}

STANDIN_ACTION(getCustomerIsSubscriped) {
    // The id is passed as text; SQLite compares it as a number because the column is INTEGER.
    const bool follows = world.has("SELECT 1 FROM followedSerials WHERE userId = ? AND bookId = ?",
                                   {call.viewer(), call.text("mediaId")});
    return {{"subscribStatus", follows ? "1" : "0"}};
}

// Any book has been opened; a followed one has no new chapters any more.
STANDIN_ACTION(saveMediaCustomerSubscription) {
    // The count is set to the book's present number of chapters, so only chapters added later are
    // unread. A book that is not followed matches no row and stays so.
    world.run("UPDATE followedSerials SET seenChapters = (SELECT chapterCnt FROM books WHERE id = bookId) "
              "WHERE userId = ? AND bookId = ?",
              {call.viewer(), call.text("mediaId", "")});
    return {};
}

STANDIN_ACTION(getCustomerSubscriptionList) {
    // The join leaves out followed books that are no longer in `books`. The latest followed come
    // first, and the higher id decides between equal times.
    const Rows books =
        world.rows("SELECT books.*, seenChapters FROM followedSerials JOIN books ON id = bookId "
                   "WHERE userId = ? ORDER BY followedSerials.created DESC, id DESC",
                   {call.user()});
    return {{"mediaList", call.list(books, [&](const Row& book) {
                 // subscriptionCount is the number of unread chapters: 40 in the book and 38 seen
                 // give 2.
                 return QJsonObject{
                     {"mediaId", book.text("id")},
                     {"title", book["title"]},
                     {"coverPic", coverOf(book)},
                     {"subscriptionCount", book.number("chapterCnt") - book.number("seenChapters")},
                     {"isFull", ownsBook(world, call.user(), book.number("id"))}};
             })}};
}

STANDIN_ACTION(getCustomerSubscription) {
    // bookId is renamed in the query so that the rows can go out as they are. The order is by id,
    // unlike the list above, which goes by the time of following.
    const Page page = call.pageByRange(
        "SELECT bookId AS mediaId FROM followedSerials WHERE userId = ? ORDER BY bookId", {call.user()});
    return {{"mediaList", call.list(page.rows)}, {"total", page.total}};
}
}
