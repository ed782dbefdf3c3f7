#pragma once

#include "standin/core/Call.h"

// The options of a post that is a vote, `voteItems` (id, postId, text, picture), and who chose which: `votes`
// (id, postId, itemId, userId, created).
namespace standin {
// Of an activity, in the bar 推理小说: everybody has two votes a day, one more for each e-book bought that
// day, and then a draw.
constexpr qint64 activityVote = 100099;

bool isVote(const Row& post);
qint64 votesLeft(World& world, const Row& post, qint64 user);
bool showsVoters(const Row& post, qint64 viewer);    // an anonymous vote shows them to its author alone
QJsonObject voteFields(Call& call, const Row& post); // those of the post, among them "voteInfo"
}
