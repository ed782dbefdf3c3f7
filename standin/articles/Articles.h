#pragma once

#include "standin/comments/Comments.h"

// The table `articles`; its columns stand in Articles.cpp, its seed in articles.json and essays.txt.
namespace standin {
// Those of the two columns have no channel. 4 stands for a post where both are listed together.
namespace ArticleType {
enum { PageTurn = 1, EarlyChapters = 2, Channel = 3, Post = 4, Guide = 5 };
}

Target targetOfArticle(qint64 type, qint64 id); // for its comments and praises

Row articleWithId(World& world, qint64 id); // refuses when it has been deleted
qint64 authorOfArticle(World& world, const Row& article);
QJsonObject authorJson(World& world, const Row& article); // early chapters are their book's author's
Rows booksOfArticle(World& world, const Row& article);    // it presents the first
QString remarkOfArticle(const Row& article);
QString sourceOfArticle(World& world, const Row& article); // the name of its column or channel
}
