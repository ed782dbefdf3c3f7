/*
 * Stores articles and answers the questions that other code asks about a row: who wrote it, which
 * books it recommends, what its teaser is, where it comes from and what its comments hang on. The
 * seed fills the table from JSON first. The functions after it take a row already read and follow
 * its ids to channels and books, so they need no state beyond the world passed in.
 */
#include "standin/articles/Articles.h"

#include "standin/Topic.h"
#include "standin/pictures/Pictures.h"
#include "standin/users/People.h"

namespace standin {
// `userId` is the author; 0 stands for the channel's owner, or the editors. `books` holds the ids of those
// that it recommends, joined by commas.
STANDIN_TABLE(articles, "id INTEGER PRIMARY KEY, type INTEGER, channelId INTEGER DEFAULT 0, title TEXT, "
                        "content TEXT, picture TEXT DEFAULT '', userId INTEGER DEFAULT 0, "
                        "books TEXT DEFAULT '', views INTEGER DEFAULT 0, created INTEGER")

STANDIN_SEED(articles, channels) {
    for (const QJsonValue article : topicJson("articles/articles.json").toArray()) {
        // A scene is optional: without one the picture stays an empty string instead of an address
        // made from an empty name.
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

qint64 authorOfArticle(World& world, const Row& article) {
    // An explicit author wins over the channel's owner. With userId 0 and no channel to be found,
    // the article falls to People::jiang.
    if (article.flag("userId")) return article.number("userId");
    const Row channel = world.find("channels", article.number("channelId"));
    return channel ? channel.number("userId") : People::jiang;
}

Rows booksOfArticle(World& world, const Row& article) {
    Rows books;
    // Order is kept and ids without a book are dropped, so "5,,9" gives books 5 and 9, or only 9
    // if 5 is gone.
    for (const QString& id : article.text("books").split(',', Qt::SkipEmptyParts))
        if (const Row book = world.find("books", id.toLongLong())) books << book;
    return books;
}

QString remarkOfArticle(const Row& article) { return article.text("content").section('\n', 0, 0).left(80); }

QString sourceOfArticle(World& world, const Row& article) {
    if (article.number("type") == ArticleType::PageTurn) return "每日一文";
    if (article.number("type") == ArticleType::EarlyChapters) return "新书试读";
    const Row channel = world.find("channels", article.number("channelId"));
    return channel ? channel.text("title") : "攻略";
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
    // ArticleType::Channel lands here, as does a type not named above.
    default:
        return {TargetSource::Channel, id};
    }
}
}
