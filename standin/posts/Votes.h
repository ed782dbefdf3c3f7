#pragma once

#include "standin/core/Call.h"

// The options of a post that is a vote, `voteItems` (id, postId, text, picture), and who chose which: `votes`
// (id, postId, itemId, userId, created).
namespace standin {
bool isVote(const Row& post);
QJsonObject voteFields(Call& call, const Row& post); // those of the post, among them "voteInfo"
}
