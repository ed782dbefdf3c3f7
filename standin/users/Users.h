#pragma once

#include "standin/core/Call.h"
#include "standin/users/People.h"

// The table `users`: id, account (null for a guest), nickName, avatar, gender (0 man, 1 woman, -1 untold),
// introduction, honor, experience, created; and barOwnerLevel, channelOwner and createBar, which their topics
// keep true.
namespace standin {
QString pubId(qint64 user);
int levelOf(qint64 experience);
qint64 experienceForLevel(int level);
bool mayCreateBars(const Row& user); // by his level, or as the seller has allowed it

// By the table `follows` (userId, followedId): -1 none, 0 the viewer follows, 1 is followed, 2 both.
int relationOf(World& world, qint64 viewer, qint64 other);

// Beside a post, a comment, a member: the "userBaseInfo".
QJsonObject userJson(World& world, qint64 user);
// With level, experience, points and bells: the "userInfo" that only its owner gets.
QJsonObject profileJson(World& world, qint64 user);

// At the relay (standin/messaging).
QString imAccountOf(qint64 user);
QString imPasswordOf(World& world, qint64 user);
}
