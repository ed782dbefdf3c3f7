#pragma once

#include "standin/core/World.h"

// What followers are told of the things that they follow (messaging/Custom.h).
namespace standin {
void tellOfPost(World& world, qint64 post);                   // the other members of its bar
void tellOfBookList(World& world, qint64 list, qint64 user);  // of a channel
void tellOfChapter(World& world, qint64 serial, qint64 user); // its newest
void followSerial(World& world, qint64 user, qint64 serial, qint64 unreadChapters = 0);
}
