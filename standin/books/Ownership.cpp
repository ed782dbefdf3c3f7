/*
 * Decides who may read a book, from what `ownedBooks` and `loans` hold. Each check builds on a
 * narrower one: a relation that is not gone makes an owner; being free, owned or on loan permits
 * reading without a plan; a plan's training comes last.
 */
#include "standin/books/Ownership.h"

#include "standin/Topic.h"
#include "standin/plans/Plans.h"

namespace standin {
// The key allows one row for a user and a book, so a new relation takes the place of the old one.
STANDIN_TABLE(ownedBooks, "userId INTEGER, bookId INTEGER, relationType INTEGER, isHide INTEGER DEFAULT 0, "
                          "created INTEGER, changed INTEGER, PRIMARY KEY (userId, bookId)")
STANDIN_TABLE(loans, "id INTEGER PRIMARY KEY, userId INTEGER, bookId INTEGER, deadline INTEGER, "
                     "isReturned INTEGER DEFAULT 0, created INTEGER")
STANDIN_POSSESSION(ownedBooks)
STANDIN_POSSESSION(loans)

int relationTo(World& world, qint64 user, qint64 book) {
    return int(world.number("SELECT relationType FROM ownedBooks "
                            "WHERE userId = ? AND bookId = ? AND relationType != ?",
                            {user, book, int(Relation::Gone)}));
}

bool ownsBook(World& world, qint64 user, qint64 book) {
    return relationTo(world, user, book) != Relation::None;
}

void giveBook(World& world, qint64 user, qint64 book, int relation) {
    world.replace("ownedBooks",
                  {{"userId", user}, {"bookId", book}, {"relationType", relation}, {"changed", world.now()}});
}

qint64 loanEnd(World& world, qint64 user, qint64 book) {
    // The latest deadline counts, so an old loan that has run out does not hide a newer one.
    return world.number("SELECT max(deadline) FROM loans WHERE userId = ? AND bookId = ? AND NOT isReturned",
                        {user, book});
}

bool mayReadWithoutPlan(World& world, qint64 user, const Row& book) {
    const qint64 id = book.number("id");
    // Both prices must be 0: a book with a price per chapter is not free, even without a price for
    // the whole.
    const bool isFree = book.number("price") == 0 && book.number("priceUnit") == 0;
    return isFree || ownsBook(world, user, id) || loanEnd(world, user, id) > world.now();
}

bool mayReadWhole(World& world, qint64 user, const Row& book) {
    return mayReadWithoutPlan(world, user, book) || isInTraining(world, user, book.number("id"));
}
}
