#pragma once

#include "standin/comments/Comments.h"

// The table `articles`; its columns stand in Articles.cpp, its seed in articles.json.
namespace standin {
// Those of the two columns have no channel. 4 stands for a post where both are listed together.
namespace ArticleType {
enum { PageTurn = 1, EarlyChapters = 2, Channel = 3, Post = 4, Guide = 5 };
}

Target targetOfArticle(qint64 type, qint64 id); // for its comments and praises
}
