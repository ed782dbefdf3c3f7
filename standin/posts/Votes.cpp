/*
 * Keeps the options of votes and the choices users made, and answers what a vote post shows of
 * them. Votes are rows, so every count is worked out from them when asked and nothing else has to
 * be kept in step. How many votes a user has left decides both whether he may vote and what
 * voteFields tells him.
 */
#include "standin/posts/Votes.h"

#include "standin/Topic.h"
#include "standin/posts/Posts.h"
#include "standin/users/Users.h"

namespace standin {
// An option has at most one row per user in `votes`, so counting a user's rows for one option
// gives 0 or 1.
STANDIN_TABLE(voteItems, "id INTEGER PRIMARY KEY, postId INTEGER, text TEXT, picture TEXT DEFAULT ''")
STANDIN_TABLE(votes, "id INTEGER PRIMARY KEY, postId INTEGER, itemId INTEGER, userId INTEGER, "
                     "created INTEGER, UNIQUE (itemId, userId)")

namespace {
constexpr int shownVoters = 10;
constexpr int dailyVotes = 2; // in the vote of an activity; each e-book that is bought that day adds one

// Grouping by user names somebody who chose several options once, at the place of his latest
// choice.
QJsonArray latestVoters(World& world, qint64 post) {
    QJsonArray voters;
    for (const Row& vote : world.rows("SELECT userId FROM votes WHERE postId = ? GROUP BY userId "
                                      "ORDER BY max(id) DESC LIMIT ?",
                                      {post, shownVoters}))
        voters << userJson(world, vote.number("userId"));
    return voters;
}
}

bool isVote(const Row& post) {
    return post.number("type") == PostType::ImageVote || post.number("type") == PostType::WordVote;
}

// An ordinary vote gives 1 until the user has any row in it, then 0, so all his options must come
// in one go. With `voteArticleType` only the rows of today count: one vote cast and one e-book
// bought today leave 2 + 1 - 1 = 2. Leased e-books add nothing.
qint64 votesLeft(World& world, const Row& post, qint64 user) {
    const Rows own =
        world.rows("SELECT created FROM votes WHERE postId = ? AND userId = ?", {post.number("id"), user});
    if (!post.flag("voteArticleType")) return own.isEmpty();
    const auto ofToday = [&](const Rows& rows) {
        return std::ranges::count_if(
            rows, [&](const Row& row) { return World::dayOf(row.number("created")) == world.today(); });
    };
    const Rows purchases =
        world.rows("SELECT created FROM ebookPurchases WHERE userId = ? AND lease = ''", {user});
    return std::max<qint64>(0, dailyVotes + ofToday(purchases) - ofToday(own));
}

bool showsVoters(const Row& post, qint64 viewer) {
    return !post.flag("isAnonymous") || post.number("userId") == viewer;
}

// Here `voteCount` counts choices, not people: somebody who took three options adds three. The
// outer `hasVote` means that no vote is left, so in a daily vote it goes back to 0 the next day,
// while that of an option stays.
QJsonObject voteFields(Call& call, const Row& post) {
    World& world = call.world;
    const qint64 id = post.number("id"), viewer = call.viewer();
    const Rows items =
        world.rows("SELECT CAST(id AS TEXT) AS articleItemsId, text AS itemDesc, picture AS imageUrl, "
                   "(SELECT count(*) FROM votes WHERE itemId = voteItems.id) AS voteCount, "
                   "(SELECT count(*) FROM votes WHERE itemId = voteItems.id AND userId = ?) AS hasVote "
                   "FROM voteItems WHERE postId = ? ORDER BY id",
                   {viewer, id});
    const QJsonObject info{{"items", call.list(items)},
                           {"hasVote", int(votesLeft(world, post, viewer) == 0)},
                           {"voteCount", world.number("SELECT count(*) FROM votes WHERE postId = ?", {id})},
                           {"users", showsVoters(post, viewer) ? latestVoters(world, id) : QJsonArray()}};
    return {{"voteInfo", info},
            {"articleItemsCount", items.size()},
            {"deadline", post["deadline"]},
            {"isAnonymous", post["isAnonymous"]},
            {"maxSelectionCount", post["maxSelectionCount"]},
            {"voteArticleType", post["voteArticleType"]}};
}
}
