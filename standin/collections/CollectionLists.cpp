/*
 * Lists what a user has collected, be it books, posts or articles, and seeds some collections for
 * one user. The action picks the table by the asked type, reads one page of it joined with
 * `storeUps`, and writes each row in the form of its type. The time of collecting is added to all
 * of them, since it is the cursor of the list.
 */
#include "standin/Topic.h"
#include "standin/articles/ListedArticles.h"
#include "standin/books/Books.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"

namespace standin {
namespace {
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
            {"mediaType", book["mediaType"]}};
}
}

STANDIN_SEED(collections, books, posts, articles) {
    // Runs on through all three calls of collect, so no two entries share a time: the first is 0.7
    // days old, the second 1.4, the eleventh and last 7.7. Lists that go by this time thus keep a
    // fixed order.
    double days = 0;
    const auto collect = [&](const QString& type, const QList<qint64>& targets) {
        for (const qint64 target : targets)
            world.insert("storeUps", {{"userId", People::lin},
                                      {"type", type},
                                      {"targetId", target},
                                      {"created", world.daysAgo(days += 0.7)}});
    };
    collect("post", {Posts::withPictures, Posts::wordVote, Posts::imageVote, 100010});
    collect("article", {880002, 880005, 880008, 880010});
    for (const char* title : {"陶庵梦忆", "白鲸", "诗经"})
        collect("media", {bookTitled(world, title)});
}

STANDIN_ACTION(zQReaderStoreUpList) {
    // The table's name becomes part of the SQL text, where it cannot be bound as a value, so it
    // must come from this map and not from the call.
    static const QMap<QString, QString> tables{
        {"media", "books"}, {"post", "posts"}, {"article", "articles"}};
    const QString type = call.text("type"), table = tables.value(type);
    if (table.isEmpty()) refuse(Status::BadParameter, "没有这类收藏");
    const qint64 user = call.number("selfType") == 1 ? call.number("pubId") : call.user();
    // The item's own columns may include userId and created, as those of posts do for userId. That
    // is why the conditions name storeUps, and why the time of collecting is called `collected`.
    const Page page =
        call.pageBefore("SELECT item.*, storeUps.created AS collected FROM storeUps JOIN " + table +
                            " AS item ON item.id = targetId WHERE storeUps.userId = ? AND storeUps.type = ?",
                        {user, type}, {.key = "storeDateLong", .column = "collected"});
    const auto write = [&](const Row& item) {
        const QJsonObject json = type == "media"  ? collectedBookJson(item)
                                 : type == "post" ? listedPostJson(call, item)
                                                  : listedArticleJson(call, item);
        // Added here because none of the three forms can be relied on to have it, and the next
        // page is asked for with it.
        return joined(json, {{"storeDateLong", item["collected"]}});
    };
    return {
        {"storeUpList", call.list(page.rows, write)}, {"totalCount", page.total}, {"hasNext", page.hasMore}};
}
}
