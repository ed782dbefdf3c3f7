#pragma once

#include "standin/core/World.h"

// Who may read what: the tables `ownedBooks` (userId, bookId, relationType, isHide, created, changed) and
// `loans` (id, userId, bookId, deadline, isReturned, created).
namespace standin {
namespace Relation {
enum { None = 0, Bought = 1001, Free = 1002, Gift = 1004, Gone = 9999 };
}

int relationTo(World& world, qint64 user, qint64 book); // None also for one that is gone
bool ownsBook(World& world, qint64 user, qint64 book);
void giveBook(World& world, qint64 user, qint64 book, int relation = Relation::Bought);

qint64 loanEnd(World& world, qint64 user, qint64 book);              // also one in the past; 0 without a loan
bool mayReadWithoutPlan(World& world, qint64 user, const Row& book); // it is free, owned or lent
bool mayReadWhole(World& world, qint64 user, const Row& book);
}
