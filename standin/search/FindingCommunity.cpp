/*
 * Searches bars, channels, and articles together with titled posts. Bars are matched in SQL. The
 * other two also match names of authors, which authorNameOf finds row by row, so they load all
 * candidates and filter them in memory. Each action puts the whole result in order first, then
 * cuts the asked part and turns only that into JSON, while totalCount is that of the whole.
 */
#include "standin/Topic.h"
#include "standin/articles/Articles.h"
#include "standin/bars/Bars.h"
#include "standin/channels/Channels.h"
#include "standin/search/Finding.h"
#include "standin/users/Users.h"

namespace standin {
namespace {
// User 0 stands for nobody and gives an empty name without a query.
QString nickNameOf(World& world, qint64 user) {
    return user ? world.text("SELECT nickName FROM users WHERE id = ?", {user}) : "";
}

// `posts` and `members` aren't columns of `bars`; searchBar counts them in its query.
QJsonObject foundBarJson(Call& call, const Row& bar) {
    return {{"barId", bar.text("id")},
            {"title", bar["name"]},
            {"description", bar.text("brief")},
            {"barPic", bar.text("picture")},
            {"barArticles", bar.text("posts")},
            {"barMembers", bar.text("members")},
            {"barOwner", nickNameOf(call.world, masterOf(call.world, bar.number("id")))}};
}

QJsonObject foundChannelJson(Call& call, const Row& channel) {
    return {{"channelId", channel.text("id")},
            {"title", channel["title"]},
            {"description", channel["description"]},
            {"channelPic", channel["icon"]},
            {"custId", pubId(channel.number("userId"))},
            {"channelNickName", nickNameOf(call.world, channel.number("userId"))},
            {"subscriptions", QString::number(subscriberCount(call.world, channel.number("id")))}};
}

// Brings articles and posts into one shape. UNION ALL matches columns by position and takes the
// names from the first SELECT, so a column added to one half needs its counterpart at the same
// place in the other. An article without a channel has '发现' as its source. Ids come from two
// tables and can coincide; `type` tells such rows apart.
Rows allDigests(World& world) {
    return world.rows(
        "SELECT id, type, title, content, picture AS pictures, created, channelId AS sourceId, "
        "coalesce((SELECT title FROM channels WHERE id = channelId), '发现') AS sourceName, "
        "userId, channelId, books FROM articles "
        "UNION ALL SELECT id, ?, title, content, pictures, created, barId, "
        "(SELECT name || '吧' FROM bars WHERE id = barId), userId, 0, '' FROM posts WHERE title != '' "
        "ORDER BY created DESC, id",
        {int(ArticleType::Post)});
}

// A post is signed by its user, whereas the name for an article is whatever authorJson gives, so
// that search and display agree on it.
QString authorNameOf(World& world, const Row& digest) {
    if (digest.number("type") == ArticleType::Post) return nickNameOf(world, digest.number("userId"));
    return authorJson(world, digest)["name"].toString();
}

QJsonObject foundDigestJson(Call& call, const Row& digest) {
    const Target target = targetOfArticle(digest.number("type"), digest.number("id"));
    // The first line, at most 80 characters of it; a text that starts with a line break gives an
    // empty one.
    const QString beginning = digest.text("content").section('\n', 0, 0).left(80);
    return {{"digestId", digest.text("id")},
            {"digestType", digest.text("type")},
            {"digestTitle", digest["title"]},
            {"digestPic", digest.text("pictures").section(',', 0, 0)},
            {"description", beginning},
            {"brief", beginning},
            {"publishTime", digest["created"]},
            {"sourceId", digest.text("sourceId")},
            {"sourceName", digest.text("sourceName")},
            {"praises", QString::number(praiseCount(call.world, target))},
            {"comments", QString::number(commentCount(call.world, target))},
            {"praised", hasPraised(call.world, target, call.viewer()) ? "1" : "0"}};
}
}

// "红楼梦吧" finds the bar 红楼梦.
STANDIN_ACTION(searchBar) {
    // The comparison with 0 is 0 for bars with the word in their name and 1 for those that have it
    // only in `brief`, so the names come first, then the larger bars. Applicants don't count as
    // members.
    const Rows found = world.rows(
        "SELECT *, (SELECT count(*) FROM posts WHERE barId = bars.id) AS posts, "
        "(SELECT count(*) FROM barMembers WHERE barId = bars.id AND status != ?2) AS members FROM bars "
        "WHERE instr(lower(name || '吧'), ?1) OR instr(lower(brief), ?1) "
        "ORDER BY instr(lower(name || '吧'), ?1) = 0, members DESC, id",
        {soughtWord(call), int(Standing::Applicant)});
    return {{"searchBarList", call.list(askedPart(call, found), foundBarJson)}, {"totalCount", found.size()}};
}

// Those with the word in their own texts, and those for which somebody so named writes.
STANDIN_ACTION(searchChannel) {
    const QString word = soughtWord(call);
    QSet<qint64> written;
    // One pass over the articles gathers the channels with a matching author, so that the filter
    // below needs just a lookup for each channel.
    for (const Row& article : world.rows("SELECT * FROM articles WHERE channelId != 0"))
        if (authorNameOf(world, article).toLower().contains(word)) written << article.number("channelId");
    // It sorts but doesn't filter: channels with the word in the title lead, then those with it in
    // the description, then the rest by id. removeIf keeps that order.
    Rows found = world.rows("SELECT * FROM channels ORDER BY instr(lower(title), ?1) = 0, "
                            "instr(lower(description), ?1) = 0, id",
                            {word});
    found.removeIf([&](const Row& channel) {
        const QString own = channel.text("title") + channel.text("description");
        const bool isOwners = nickNameOf(world, channel.number("userId")).toLower().contains(word);
        return !own.toLower().contains(word) && !isOwners && !written.contains(channel.number("id"));
    });
    return {{"searchChannelList", call.list(askedPart(call, found), foundChannelJson)},
            {"totalCount", found.size()}};
}

// Articles, and posts that have a title: first those with the word in it, then those of an author so named.
STANDIN_ACTION(searchDigest) {
    const QString word = soughtWord(call);
    // Each digest goes into the first group that fits, so it is found once even if title, author
    // and text all have the word. Within a group the order of allDigests remains, newest first.
    Rows entitled, written, mentioning;
    for (const Row& digest : allDigests(world)) {
        const auto hasWord = [&](const char* column) { return digest.text(column).toLower().contains(word); };
        if (hasWord("title"))
            entitled << digest;
        else if (authorNameOf(world, digest).toLower().contains(word))
            written << digest;
        else if (hasWord("content"))
            mentioning << digest;
    }
    const Rows found = entitled + written + mentioning;
    return {{"searchDigestList", call.list(askedPart(call, found), foundDigestJson)},
            {"totalCount", found.size()}};
}
}
