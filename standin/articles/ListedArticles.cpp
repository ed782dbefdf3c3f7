#include "standin/articles/ListedArticles.h"

#include "standin/Topic.h"

namespace standin {
namespace {
QString listedSourceOf(qint64 type) {
    if (type == ArticleType::PageTurn) return "每日一文";
    return type == ArticleType::EarlyChapters ? "新书试读" : "频道";
}

QJsonArray recommendedTitles(World& world, const Row& article) {
    QJsonArray titles;
    for (const QString& book : article.text("books").split(',', Qt::SkipEmptyParts))
        titles << world.text("SELECT title FROM books WHERE id = ?", {book.toLongLong()});
    return titles;
}
}

QJsonObject listedArticleJson(Call& call, const Row& article) {
    constexpr int summaryLength = 80;
    World& world = call.world;
    const qint64 kind = article.number("type");
    const Target target = targetOfArticle(kind, article.number("id"));
    const Row channel = world.find("channels", article.number("channelId"));
    const std::u32string text = article.text("content").simplified().toStdU32String();
    const QJsonObject json{{"digestId", article.text("id")},
                           {"articleId", article.text("id")},
                           {"type", channel ? int(ArticleType::Channel) : kind},
                           {"newType", kind},
                           {"cardType", "0"},
                           {"title", article.text("title")},
                           {"remark", QString::fromStdU32String(text.substr(0, summaryLength))},
                           {"pic1Path", article.text("picture")},
                           {"bookNames", recommendedTitles(world, article)},
                           {"createDateLong", article["created"]},
                           {"isDel", 0},
                           {"isShow", 1},
                           {"browseCount", article["views"]},
                           {"commentCount", commentCount(world, target)},
                           {"praiseCount", praiseCount(world, target)},
                           {"isPraise", int(hasPraised(world, target, call.viewer()))}};
    if (!channel)
        return joined(
            json, {{"from", kind == ArticleType::Guide ? "攻略" : listedSourceOf(kind)}, {"channelId", ""}});
    return joined(json, {{"from", listedSourceOf(kind)},
                         {"channelId", channel.text("id")},
                         {"channelTitle", channel["title"]},
                         {"channelIcon", channel["icon"]}});
}
}
