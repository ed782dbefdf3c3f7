#pragma once

#include "platform/core/records/Database.h"

// The table in which early versions kept the books on the shelf.
namespace OldShelf {
// Puts its books on today's shelf: all of them, or none when it answers false. Those that are there already
// stay as they are. From the database of the shelf itself the old table is dropped.
bool takeOver(Database& from);
}
