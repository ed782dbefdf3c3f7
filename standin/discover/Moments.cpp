/*
 * Lists what followed people have published, with posts and articles mixed by time. One query
 * merges both tables into short rows of id, kind, author and time, and the page is cut from those.
 * `momentJson` then loads each full row from its own table and passes it to `postMoment` or
 * `articleMoment`. Both build on `momentFields`, so the two kinds share their author, praise and
 * comment fields.
 */
#include "standin/Topic.h"
#include "standin/articles/Articles.h"
#include "standin/posts/Posts.h"
#include "standin/users/Users.h"

// What those whom the user follows have published: articles and posts in one list.
namespace standin {
namespace {
QJsonObject momentFields(Call& call, const Row& item, qint64 author, qint64 type) {
    const QJsonObject user = userJson(call.world, author);
    // Praise and comments are counted by type and id together, so the type passed in must be the
    // one they were stored under.
    const Target target = targetOfArticle(type, item.number("id"));
    return {{"digestId", item.text("id")},
            {"type", type},
            {"title", item["title"]},
            {"pubCustId", user["pubCustId"]},
            {"custNickName", user["nickName"]},
            {"custImg", user["custImg"]},
            {"channelOwner", user["channelOwner"]},
            {"barOwnerLevel", user["barOwnerLevel"]},
            {"createDateLong", item.text("created")},
            {"praiseCount", praiseCount(call.world, target)},
            {"commentCount", commentCount(call.world, target)},
            {"isPraise", int(hasPraised(call.world, target, call.viewer()))},
            {"from", ""}};
}

QJsonObject articleMoment(Call& call, const Row& article) {
    QJsonArray titles;
    for (const Row& book : booksOfArticle(call.world, article))
        titles << book["title"];
    const bool hasPicture = !article.text("picture").isEmpty();
    // Articles with a picture and an odd id get the large card. Number 7 with a picture has
    // `cardType` 2 and `indexNum` "0", number 8 has 1 and "1", and one without a picture 0 and
    // "1".
    const bool isLarge = hasPicture && article.number("id") % 2;
    return joined(momentFields(call, article, authorOfArticle(call.world, article), article.number("type")),
                  {{"remark", remarkOfArticle(article)},
                   {"channelId", article.text("channelId")},
                   {"channelTitle", sourceOfArticle(call.world, article)},
                   {"browseCount", article["views"]},
                   {"cardType", hasPicture + isLarge},
                   {"pic1Path", article["picture"]},
                   {"indexNum", isLarge ? "0" : "1"},
                   {"bookNames", titles}});
}

QJsonObject postMoment(Call& call, const Row& post) {
    // Posts carry no votes or plans here, yet the answer still has those fields, filled with empty
    // values.
    const QJsonObject noVote{
        {"items", QJsonArray()}, {"users", QJsonArray()}, {"hasVote", 0}, {"voteCount", 0}};
    const QJsonObject listed = postJson(call, post);
    const QJsonObject always{
        {"remark", listed["cardRemark"]}, {"isAnonymous", 0},   {"deadline", 0},
        {"maxSelectionCount", 0},         {"voteInfo", noVote}, {"planActivityInfo", QJsonObject()}};
    return joined(joined(always, listed), momentFields(call, post, post.number("userId"), ArticleType::Post));
}

QJsonObject momentJson(Call& call, const Row& item) {
    // The merged row has no content, and its id alone doesn't tell the table, so `isPost` decides
    // where to look.
    const qint64 id = item.number("id");
    return item.flag("isPost") ? postMoment(call, call.world.get("posts", id))
                               : articleMoment(call, call.world.get("articles", id));
}
}

STANDIN_ACTION(getAttentionList) {
    // The merged columns take their names from the first SELECT, so the bare 0 of the articles is
    // their `isPost`. An article without a user of its own counts as its channel owner's. The LEFT
    // JOIN keeps articles that have no channel, so they still show when their own user is
    // followed.
    const Page page = call.pageBefore(
        "SELECT * FROM (SELECT id, 1 AS isPost, userId AS author, created FROM posts UNION ALL "
        "SELECT articles.id, 0, iif(articles.userId, articles.userId, channels.userId), articles.created "
        "FROM articles LEFT JOIN channels ON channels.id = channelId) "
        "WHERE author IN (SELECT followedId FROM follows WHERE userId = ?)",
        {call.member()}, {.key = "createDateLong", .column = "created"});
    return {{"bookFriendMoments", call.list(page.rows, momentJson)}, {"hasNext", page.hasMore}};
}
}
