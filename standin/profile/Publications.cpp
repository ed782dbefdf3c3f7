/*
 * Lists what a user has published, either posts and articles together or posts alone. Both actions
 * settle first whose work is meant, then read one page and write each entry with the functions for
 * posts and articles used elsewhere.
 */
#include "standin/Topic.h"
#include "standin/articles/ListedArticles.h"
#include "standin/posts/Posts.h"
#include "standin/users/Users.h"

namespace standin {
namespace {
// With `selfType` 1 the user is named by `pubId`; otherwise it is the one who asks.
qint64 publisherAskedFor(Call& call) {
    return call.number("selfType") == 1 ? call.row("users", "pubId").number("id") : call.user();
}

// Posts and articles are numbered in separate tables, so an id means nothing without its `kind`.
QJsonObject publicationJson(Call& call, const Row& entry) {
    const qint64 id = entry.number("id");
    if (entry.text("kind") == "post") return listedPostJson(call, call.world.get("posts", id));
    return listedArticleJson(call, call.world.get("articles", id));
}
}

STANDIN_ACTION(getPublishArticleAndPost) {
    const qint64 user = publisherAskedFor(call);
    const QString kind = call.text("pubType", "any");
    // Paging goes by time because the ids of two tables can't be compared. An article without a
    // user of its own belongs to the owner of its channel, and the LEFT JOIN keeps those that have
    // no channel. Guides are a kind apart: asking for 'article' leaves them out.
    const Page page = call.pageBefore(
        "SELECT * FROM (SELECT id, created, 'post' AS kind FROM posts WHERE userId = ? UNION ALL "
        "SELECT articles.id, articles.created, iif(articles.type = ?, 'strategy', 'article') FROM articles "
        "LEFT JOIN channels ON channels.id = channelId "
        "WHERE iif(articles.userId, articles.userId, channels.userId) = ?) WHERE ? IN (kind, 'any')",
        {user, int(ArticleType::Guide), user, kind}, {.key = "createDateLong", .column = "created"});
    return {{"publishList", call.list(page.rows, publicationJson)},
            {"userInfo", userJson(world, user)},
            {"totalCount", page.total},
            {"hasNext", page.hasMore}};
}

STANDIN_ACTION(getPostList) {
    const qint64 user = publisherAskedFor(call);
    const Page page = call.pageBefore("SELECT * FROM posts WHERE userId = ?", {user}, {.key = "digestId"});
    // One author wrote the whole page, so he is looked up once.
    const QJsonObject author = userJson(world, user);
    const auto write = [&](const Row& post) {
        return joined(
            postJson(call, post),
            {{"custId", pubId(user)}, {"headPhoto", author["custImg"]}, {"nickName", author["nickName"]}});
    };
    return {{"postList", call.list(page.rows, write)}, {"userInfo", author}};
}
}
