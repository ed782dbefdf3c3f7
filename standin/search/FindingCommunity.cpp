#include "standin/Topic.h"
#include "standin/articles/Articles.h"
#include "standin/bars/Bars.h"
#include "standin/channels/Channels.h"
#include "standin/search/Finding.h"
#include "standin/users/Users.h"

namespace standin {
namespace {
QString nickNameOf(World& world, qint64 user) {
    return user ? world.text("SELECT nickName FROM users WHERE id = ?", {user}) : "";
}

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

QJsonObject foundDigestJson(Call& call, const Row& digest) {
    const Target target = targetOfArticle(digest.number("type"), digest.number("id"));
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
    const Rows found = world.rows(
        "SELECT *, (SELECT count(*) FROM posts WHERE barId = bars.id) AS posts, "
        "(SELECT count(*) FROM barMembers WHERE barId = bars.id AND status != ?2) AS members FROM bars "
        "WHERE instr(lower(name || '吧'), ?1) OR instr(lower(brief), ?1) "
        "ORDER BY instr(lower(name || '吧'), ?1) = 0, members DESC, id",
        {soughtWord(call), int(Standing::Applicant)});
    return {{"searchBarList", call.list(askedPart(call, found), foundBarJson)}, {"totalCount", found.size()}};
}

STANDIN_ACTION(searchChannel) {
    const Rows found = world.rows("SELECT * FROM channels WHERE instr(lower(title || description), ?1) "
                                  "ORDER BY instr(lower(title), ?1) = 0, id",
                                  {soughtWord(call)});
    return {{"searchChannelList", call.list(askedPart(call, found), foundChannelJson)},
            {"totalCount", found.size()}};
}

// Articles, and posts that have a title.
STANDIN_ACTION(searchDigest) {
    const Rows found = world.rows(
        "SELECT * FROM (SELECT id, type, title, content, picture AS pictures, created, channelId AS "
        "sourceId, "
        "coalesce((SELECT title FROM channels WHERE id = channelId), '发现') AS sourceName FROM articles "
        "UNION ALL SELECT id, ?2, title, content, pictures, created, barId, "
        "(SELECT name || '吧' FROM bars WHERE id = barId) FROM posts WHERE title != '') "
        "WHERE instr(lower(title || content), ?1) ORDER BY instr(lower(title), ?1) = 0, created DESC, id",
        {soughtWord(call), int(ArticleType::Post)});
    return {{"searchDigestList", call.list(askedPart(call, found), foundDigestJson)},
            {"totalCount", found.size()}};
}
}
