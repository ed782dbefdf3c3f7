#include "standin/articles/Articles.h"

#include "standin/Topic.h"
#include "standin/pictures/Pictures.h"

namespace standin {
// `userId` is the author; 0 stands for the channel's owner, or the editors. `books` holds the ids of those
// that it recommends, joined by commas.
STANDIN_TABLE(articles, "id INTEGER PRIMARY KEY, type INTEGER, channelId INTEGER DEFAULT 0, title TEXT, "
                        "content TEXT, picture TEXT DEFAULT '', userId INTEGER DEFAULT 0, "
                        "books TEXT DEFAULT '', created INTEGER")

STANDIN_SEED(articles, channels) {
    for (const QJsonValue article : topicJson("articles/articles.json").toArray()) {
        const QString scene = article["scene"].toString();
        world.insert("articles", {{"id", article["id"].toInteger()},
                                  {"type", article["type"].toInt()},
                                  {"channelId", article["channel"].toInt()},
                                  {"title", article["title"].toString()},
                                  {"content", article["content"].toString()},
                                  {"picture", scene.isEmpty() ? "" : pictureAddress(scene)},
                                  {"created", world.daysAgo(article["daysAgo"].toDouble())}});
    }
}

Target targetOfArticle(qint64 type, qint64 id) {
    switch (type) {
    case ArticleType::PageTurn:
        return {TargetSource::PageTurn, id};
    case ArticleType::EarlyChapters:
        return {TargetSource::EarlyChapters, id};
    case ArticleType::Post:
        return {TargetSource::Post, id};
    case ArticleType::Guide:
        return {TargetSource::Guide, id};
    default:
        return {TargetSource::Channel, id};
    }
}
}
