#pragma once

#include "standin/core/Call.h"

// The tables `comments` and `praises`, for whatever can be commented; their columns stand in Comments.cpp.
// Callers disagree on the source of some targets, so a target goes by its id alone: no two may share one.
namespace standin {
namespace TargetSource {
enum { Post = 1000, PageTurn = 2000, EarlyChapters = 3000, Channel = 4000, Guide = 7000 };
}

struct Target {
    qint64 source;
    qint64 id;
};

// The columns of a new one. `answered` is the comment or reply that it answers, or none.
QVariantMap newComment(Target target, qint64 user, const QString& content, const Row& answered = {});
// Further columns, such as `pictures`, go in `more`.
qint64 addComment(World& world, Target target, qint64 user, const QString& content, const Row& answered = {},
                  const QVariantMap& more = {});
qint64 commentCount(World& world, Target target); // with the replies
QJsonObject commentJson(Call& call, const Row& comment);

// The column of a post or a comment that "actionType" sets: "top", "cancelTop", "wonderful",
// "cancelWonderful".
QVariantMap markAskedFor(Call& call);

bool addPraise(World& world, Target target, qint64 user); // false when the user has praised it before
bool hasPraised(World& world, Target target, qint64 user);
qint64 praiseCount(World& world, Target target);
}
