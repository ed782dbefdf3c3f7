/*
 * Fills and serves the pages on which channels are found and read: columns that list channels, a
 * channel with its articles and book lists, and a single book list. The seed reads them from a
 * JSON topic and turns the book titles there into ids. The actions pick rows and hand them to the
 * JSON builders here and to channelJson, which describes a channel in the same way on each page.
 * Subscribing also lives here, while the table it writes stands in Channels.cpp.
 */
#include "standin/Topic.h"
#include "standin/activities/Activities.h"
#include "standin/articles/Articles.h"
#include "standin/books/Books.h"
#include "standin/channels/Channels.h"
#include "standin/feed/Feed.h"
#include "standin/pictures/Pictures.h"
#include "standin/users/Users.h"

namespace standin {
// An entry ties a channel to a column by `code`, and the ids of the entries give the order in
// which the column shows them.
STANDIN_TABLE(channelColumns, "code TEXT PRIMARY KEY, name TEXT")
STANDIN_TABLE(channelColumnEntries, "id INTEGER PRIMARY KEY, code TEXT, channelId INTEGER")
// `books` holds their ids, joined by commas.
STANDIN_TABLE(bookLists, "id INTEGER PRIMARY KEY, channelId INTEGER, title TEXT, description TEXT, "
                         "books TEXT, created INTEGER")

namespace {
// Adds to the channels that Channels.cpp seeds, so the ids in the JSON must differ from those:
// `id` is the primary key.
void seedChannel(World& world, const QJsonValue& channel) {
    const qint64 id = channel["id"].toInteger(), owner = channel["owner"].toInteger();
    world.insert("channels", {{"id", id},
                              {"userId", owner},
                              {"title", channel["title"].toString()},
                              {"description", channel["description"].toString()},
                              {"icon", pictureAddress(channel["scene"].toString(), {300, 300})},
                              {"created", world.daysAgo(200)}});
    world.update("users", owner, {{"channelOwner", 1}});
    // Takes subscribers from the users between the two ids, highest id first, until the number in
    // the JSON is reached. If the range holds fewer users, the channel gets fewer. The three
    // selected values follow the column order of `channelSubscribers`, and the user's own
    // `created` serves as the date of subscribing.
    world.run("INSERT INTO channelSubscribers SELECT ?, id, created FROM users WHERE id BETWEEN ? AND ? "
              "ORDER BY id DESC LIMIT ?",
              {id, People::lin, People::jiang, channel["subscribers"].toInt()});
}

void seedBookList(World& world, const QJsonValue& list) {
    QStringList books;
    // The JSON names books by title, so they must be in `books` before this runs. The order of the
    // titles is kept in the joined ids and so in the answer.
    for (const QJsonValue title : list["books"].toArray())
        books << QString::number(bookTitled(world, title.toString()));
    world.insert("bookLists", {{"id", list["id"].toInteger()},
                               {"channelId", list["channel"].toInteger()},
                               {"title", list["title"].toString()},
                               {"description", list["description"].toString()},
                               {"books", books.join(',')},
                               {"created", world.daysAgo(30)}});
}

QJsonObject bookListJson(Call& call, const Row& list) {
    QJsonArray books;
    // Expects a list with at least one book, since splitting an empty text still gives one entry,
    // whose id would read as 0.
    for (const QString& id : list.text("books").split(',')) {
        const Row book = call.world.get("books", id.toLongLong());
        books << QJsonObject{{"mediaId", id},
                             {"saleId", id},
                             {"title", book["title"]},
                             {"medType", book.text("mediaType")},
                             {"author", book["author"]},
                             {"description", book["descs"]},
                             {"mediaPic", coverOf(book)}};
    }
    return {{"bookListId", list.text("id")},
            {"title", list["title"]},
            {"description", list["description"]},
            {"books", books}};
}

QJsonObject channelArticleJson(Call& call, const Row& article) {
    // Praise and comments are counted by target, which is made of the article's type and id
    // together. isPraise depends on who is looking, while both counts are the same for everyone.
    const Target target = targetOfArticle(article.number("type"), article.number("id"));
    return {{"digestId", article.text("id")},
            {"isGuide", article.number("type") == ArticleType::Guide},
            {"title", article["title"]},
            {"brief", remarkOfArticle(article)},
            {"picture", article["picture"]},
            {"createDate", article["created"]},
            {"isPraise", hasPraised(call.world, target, call.viewer())},
            {"praiseCount", praiseCount(call.world, target)},
            {"commentCount", commentCount(call.world, target)}};
}
}

STANDIN_SEED(channelPages, channels, books) {
    // The channels go in before the lists and columns that refer to them by id.
    const QJsonValue seed = topicJson("channels/channels.json");
    for (const QJsonValue channel : seed["channels"].toArray())
        seedChannel(world, channel);
    for (const QJsonValue list : seed["bookLists"].toArray())
        seedBookList(world, list);
    for (const QJsonValue column : seed["columns"].toArray()) {
        const QString code = column["code"].toString();
        world.insert("channelColumns", {{"code", code}, {"name", column["name"].toString()}});
        for (const QJsonValue channel : column["channels"].toArray())
            world.insert("channelColumnEntries", {{"code", code}, {"channelId", channel.toInteger()}});
    }
}

STANDIN_ACTION(column) {
    const QString code = call.text("columnType");
    // Two codes have pages of their own and are settled before the tables are asked. Any other
    // code is taken for a column of channels, and one without entries matches no channel.
    if (code == Activities::column) return activityColumnJson(call);
    if (code == bookListColumn) {
        call.beside["isShowHorn"] = false;
        // The range goes on as `start` and `end`; for the channels below, pageByRange sees to the
        // range instead.
        return bookListColumnJson(call, call.number("start"), call.number("end"));
    }
    const Page page = call.pageByRange("SELECT channels.* FROM channelColumnEntries AS entry JOIN channels "
                                       "ON channels.id = entry.channelId WHERE code = ? ORDER BY entry.id",
                                       {code});
    return {{"columnCode", code},
            {"name", world.text("SELECT name FROM channelColumns WHERE code = ?", {code})},
            {"total", page.total},
            {"channelList", call.list(page.rows, channelJson)}};
}

STANDIN_ACTION(getChannelDetail) {
    const Row channel = call.row("channels", "cId");
    const qint64 id = channel.number("id");
    // Articles are paged by their `created`, under the name createDate, which is also what
    // channelArticleJson calls it. So the value on an article in the answer is the one that paging
    // goes by.
    const Page articles = call.pageBefore("SELECT * FROM articles WHERE channelId = ?", {id},
                                          {.key = "createDate", .column = "created"});
    // The book lists are not paged: all of them come with each page of articles.
    const Rows lists = world.rows("SELECT * FROM bookLists WHERE channelId = ? ORDER BY id", {id});
    return {{"channel", channelJson(call, channel)},
            {"isSub", isSubscriber(world, id, call.viewer())},
            {"bookLists", call.list(lists, bookListJson)},
            {"articles", call.list(articles.rows, channelArticleJson)},
            {"hasNext", articles.hasMore}};
}

STANDIN_ACTION(getChannelBookList) {
    const Row list = call.row("bookLists", "bookListId");
    return {{"bookList", bookListJson(call, list)},
            {"channel", channelJson(call, world.get("channels", list.number("channelId")))}};
}

STANDIN_ACTION(channelSub) {
    const Row channel = call.row("channels", "cId");
    const qint64 id = channel.number("id"), user = call.member();
    // Any `op` other than "unsub" subscribes. Leaving a channel one does not follow deletes no
    // row, and the check before the insert keeps a second subscription from running into the
    // primary key (channelId, userId).
    if (call.text("op") == "unsub")
        world.run("DELETE FROM channelSubscribers WHERE channelId = ? AND userId = ?", {id, user});
    else if (!isSubscriber(world, id, user))
        world.insert("channelSubscribers", {{"channelId", id}, {"userId", user}});
    // Built after the change, so that subNumber already counts it.
    return {{"channel", channelJson(call, channel)}};
}
}
