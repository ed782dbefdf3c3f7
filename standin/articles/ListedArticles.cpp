/*
 * Turns an article's row into the JSON of a list entry, joining the row's own columns with its
 * channel, its books' titles and the counts of comments and praises. The fields common to both
 * cases are built first; those about the origin are joined on at the end, depending on whether a
 * channel is found.
 */
#include "standin/articles/ListedArticles.h"

#include "standin/Topic.h"

namespace standin {
namespace {
QJsonArray recommendedTitles(World& world, const Row& article) {
    QJsonArray titles;
    // Books that are no longer found are left out, so there can be fewer titles than ids in the
    // row.
    for (const Row& book : booksOfArticle(world, article))
        titles << book["title"];
    return titles;
}
}

QJsonObject listedArticleJson(Call& call, const Row& article) {
    World& world = call.world;
    const qint64 kind = article.number("type");
    // The target goes by the stored type, not by the "type" sent below. A guide in a channel is
    // sent as type 3 with newType 5, yet its comments and praises are counted as a guide's.
    const Target target = targetOfArticle(kind, article.number("id"));
    const Row channel = world.find("channels", article.number("channelId"));
    const QJsonObject json{{"digestId", article.text("id")},
                           {"articleId", article.text("id")},
                           {"type", channel ? int(ArticleType::Channel) : kind},
                           {"newType", kind},
                           {"cardType", "0"},
                           {"title", article.text("title")},
                           {"remark", remarkOfArticle(article)},
                           {"pic1Path", article.text("picture")},
                           {"bookNames", recommendedTitles(world, article)},
                           {"createDateLong", article["created"]},
                           {"isDel", 0},
                           {"isShow", 1},
                           {"browseCount", article["views"]},
                           {"commentCount", commentCount(world, target)},
                           {"praiseCount", praiseCount(world, target)},
                           {"isPraise", int(hasPraised(world, target, call.viewer()))}};
    // With no channel found, the name can only be that of a column or the general one for guides.
    if (!channel) return joined(json, {{"from", sourceOfArticle(world, article)}, {"channelId", ""}});
    return joined(json, {{"from", "频道"},
                         {"channelId", channel.text("id")},
                         {"channelTitle", channel["title"]},
                         {"channelIcon", channel["icon"]}});
}
}
