#pragma once

#include "standin/core/Call.h"

// What people are told of each other's doings (Custom.h). Nobody is told of their own.
namespace standin {
void tellOfFollower(World& world, qint64 followed, qint64 follower);
// Of a post or an article: its author is told, and of a reply whoever is answered.
void tellOfComment(Call& call, qint64 comment);
void tellOfPraise(Call& call, qint64 target);
void tellOfMarkedPost(Call& call, const Row& post); // that has just been pinned or marked best
}
