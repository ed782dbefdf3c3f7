#pragma once

#include "standin/core/Call.h"

// The table `posts`; its columns stand in Posts.cpp.
namespace standin {
namespace PostType {
enum { ImageVote = 31, WordVote = 32, Ordinary = 33, SharedBook = 41, Activity = 60 };
}

// Posts of the seed by which tests and other seeds go. All stand in the bar 红楼梦, whose master is shen.
namespace Posts {
constexpr qint64 rules = 100001;        // shen's; pinned
constexpr qint64 discussed = 100002;    // lin's; marked best, with replies to replies
constexpr qint64 withPictures = 100003; // han's; three pictures
constexpr qint64 wordVote = 100004;     // shen's; open, one choice; lin has not voted
constexpr qint64 imageVote = 100005;    // jiang's; open, several choices; lin has voted
}

// A row of `posts` for lists, with what it is to the one who asks.
QJsonObject postJson(Call& call, const Row& post);
// Among somebody's publications, or in a collection: the same, also under the names that those lists have.
QJsonObject listedPostJson(Call& call, const Row& post);
// For its own page: the same, with text and pictures as HTML in "content".
QJsonObject postPageJson(Call& call, const Row& post);
}
