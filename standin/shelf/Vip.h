#pragma once

#include "standin/core/World.h"

// The monthly channel. Its books (`vipBooks`) are read by members, who have at most ten at a time
// (`takenVipBooks`: userId, bookId, created). A membership is given (`vipGifts`: userId, ends) or bought.
namespace standin {
bool isVipBook(World& world, qint64 book);
qint64 vipEnd(World& world, qint64 user); // also one in the past; 0 for who never was a member
// False unless the user is a member and the book one of the channel; refuses the eleventh.
bool takeVipBook(World& world, qint64 user, qint64 book);
bool mayTakeVipBook(World& world, qint64 user, qint64 book); // or has taken it
}
