/*
 * Keeps bookmarks, notes and reading positions in the database and narrows its everyday queries to
 * the rows of the current user and those with an empty userId. Searches within a book pass through
 * one helper that joins the condition on the type, the filter for deleted marks and one of four
 * sort orders. A reading position is replaced by removing the former rows and saving the new one
 * in a single transaction. If that fails for the page in sight, the position waits in a map in
 * memory, which is asked before the table. What changes here also matters to ZQSyncManager, so a
 * removal resets the book's sync version and a position taken over is flagged as unsent.
 */
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"

#include "app/Common/Owner.h"
#include "app/Common/UserRows.h"
#include "app/Services/OpenBooks/Marks/OldMarks.h"
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"
#include "app/ZQFramework/Category/NSString/Sql.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Now.h"
#include "platform/core/Properties.h"
#include "platform/core/StorageTroubles.h"

using ZQBookMarkDatabaseManager::Marks;
using ZQDatabaseManager::getUsingDBHelper;

namespace {
const QString positions = sqlStringWithFormat("type = %d", {ZQBookMark::ReadingPosition});
const QString bookmarks = sqlStringWithFormat("type = %d", {ZQBookMark::Bookmark});
const QString notes = sqlStringWithFormat("type IN (%d, %d)", {ZQBookMark::Note, ZQBookMark::Underline});
const QString notDeleted = sqlStringWithFormat("statusForSync != %d", {ZQBookMark::Deleted});

// The parentheses matter: conditions may contain OR, which binds looser than AND, so without them
// "bookmarks OR notes" would bring in the notes of other books and users.
Where inBook(const QString& bookId, const QString& condition) {
    return Where("bookId = ? AND userId IN (?, '') AND (" + condition + ')', bookId, Owner::current());
}

// Reading positions that the disk has no room for, by book and user.
using BookAndUser = std::pair<QString, QString>;
// The user is part of the key, so a position waiting for one account isn't shown to the next one
// that signs in.
QMap<BookAndUser, Ref<ZQBookMark>>& unstored() {
    static QMap<BookAndUser, Ref<ZQBookMark>> marks;
    return marks;
}

// Clears nobody's row along with the owner's, so that one position is left for both. The caller
// must have set userId before, as the removal goes by it. A failed save undoes the removal.
bool store(ZQBookMark& position) {
    const Where former("bookId = ? AND userId IN (?, '') AND " + positions, position.bookId, position.userId);
    return getUsingDBHelper().transaction(
        [&] { return getUsingDBHelper().removeWhere<ZQBookMark>(former) && saveRecord(position); });
}

// Leaves nobody's rows out, unlike inBook(), because its callers ask whether the user has a
// position of his own.
Ref<ZQBookMark> ownPosition(const QString& bookId) {
    const Where usersOwn("bookId = ? AND userId = ? AND " + positions, bookId, Owner::current());
    return getUsingDBHelper().searchSingle<ZQBookMark>(usersOwn);
}

// A guest who has only looked into a book is at its beginning, whenever that was.
bool takeOverPosition(ZQBookMark& guests) {
    // An own position that is as far or further stays, and the result is still true: the caller
    // has already removed the guest's row, so nothing is left to do.
    const auto own = ownPosition(guests.bookId);
    if (own && own->position() >= guests.position()) return true;
    if (guests.position() > ZQBookMark::Position()) // the cloud has yet to hear of it
        ZQSyncManager::sharedManager().setReadProgressUnsent(guests.bookId, true);
    return ZQBookMarkDatabaseManager::insertOrUpdateCurReadBookmark(guests);
}

Marks search(const QString& bookId, const QString& condition, int order, bool includeDeleted = false) {
    Where where = inBook(bookId, condition);
    // Can simply be appended, since inBook() has put the condition in parentheses.
    if (!includeDeleted) where.text += " AND " + notDeleted;
    return getUsingDBHelper().search<ZQBookMark>(
        where, ZQBookMarkDatabaseManager::bookmarksOrderForResultOrder(order));
}
}

bool ZQBookMarkDatabaseManager::createBookmarkTable() { return getUsingDBHelper().createTable<ZQBookMark>(); }

QSet<QString> ZQBookMarkDatabaseManager::booksWithUnsentMarks() {
    // Deleted marks aren't filtered out, because a deletion must reach the cloud too. Reading
    // positions are, as ZQSyncManager keeps a flag of its own for them. NOT binds looser than "="
    // in SQL and so negates the whole comparison.
    const Where unsent("modifyTime > cloudModifyTime AND userId IN (?, '') AND NOT " + positions,
                       Owner::current());
    QSet<QString> books;
    for (const Ref<ZQBookMark>& mark : getUsingDBHelper().search<ZQBookMark>(unsent))
        books << mark->bookId;
    return books;
}

Ref<ZQBookMark> ZQBookMarkDatabaseManager::curReadBookmarkForBook(const QString& bookId) {
    const auto guest = UserRows::guest();
    const QString user = Owner::current(), guestId = guest ? guest->userPubId : "";
    // What waits for room is newer than any row of this user, so it goes first.
    if (const auto newest = unstored().value({bookId, user})) return newest;
    const Where usable("bookId = ? AND userId IN (?, ?, '') AND " + positions, bookId, user, guestId);
    // The empty userId sorts below all others, so in descending order nobody's row comes last. The
    // use of found.last() below depends on it.
    const Marks found = getUsingDBHelper().search<ZQBookMark>(usable, "userId DESC");
    const auto own = std::ranges::find(found, user, [](const auto& position) { return position->userId; });
    // Without an own row the guest's comes before nobody's, and an empty list gives a null Ref.
    if (own == found.end()) return found.value(0);
    // While the keychain couldn't be read, the user has read on as nobody. A mere look is no reading.
    const auto& last = found.last();
    // Nobody's row has to be both later and further. If the own one is of time 100, a row of time
    // 200 wins when it lies further on, but not when it lies at the beginning, nor does a further
    // one of time 50.
    const bool hasReadOn = last->userId.isEmpty() && last->modifyTime > (*own)->modifyTime &&
                           last->position() > (*own)->position();
    return hasReadOn ? last : *own;
}

bool ZQBookMarkDatabaseManager::insertOrUpdateCurReadBookmark(ZQBookMark& position) {
    position.userId = Owner::current();
    position.modifyTime = secondsSince1970();
    // Before the write, since a waiting position would otherwise hide this one from
    // curReadBookmarkForBook(). Its pending write then also finds that it is out of date and ends.
    unstored().remove({position.bookId, position.userId});
    return store(position);
}

void ZQBookMarkDatabaseManager::keepCurReadBookmark(const Ref<ZQBookMark>& position) {
    if (insertOrUpdateCurReadBookmark(*position)) return;
    // The failed call above has already set userId, so the key keeps the owner even if another
    // user has signed in by the time there is room.
    const BookAndUser key{position->bookId, position->userId};
    unstored()[key] = position;
    // True ends the matter, either because the row is stored or because another position has
    // replaced this one; false means that the disk still had no room for it.
    writeWhenThereIsRoom(position.get(), [=] {
        if (unstored().value(key) != position) return true; // it is no longer the newest
        if (!store(*position)) return false;
        unstored().remove(key);
        return true;
    });
}

bool ZQBookMarkDatabaseManager::deleteCurReadBookmarkOfBook(const QString& bookId) {
    // Otherwise the waiting position would turn up again, and would be written later.
    unstored().remove({bookId, Owner::current()});
    return getUsingDBHelper().removeWhere<ZQBookMark>(inBook(bookId, positions));
}

void ZQBookMarkDatabaseManager::goOnFrom(const Ref<ZQBookMark>& positionInSight) {
    if (!positionInSight || positionInSight->type != ZQBookMark::ReadingPosition) return;
    const auto own = ownPosition(positionInSight->bookId);
    // Without an own position nothing is written, as curReadBookmarkForBook() then finds the
    // guest's anyway.
    if (own && own->position() < positionInSight->position()) insertOrUpdateCurReadBookmark(*positionInSight);
}

bool ZQBookMarkDatabaseManager::deleteAllBookmarksOfBook(const QString& bookId, bool deleteReadProgress) {
    // The condition "1" holds for every row, so reading positions go as well.
    const Where rows = inBook(bookId, deleteReadProgress ? "1" : "NOT " + positions);
    // First, so that no answer of the cloud counts any more.
    ZQSyncManager::sharedManager().resetSyncVersionTimeForBook(bookId);
    return getUsingDBHelper().removeWhere<ZQBookMark>(rows);
}

bool ZQBookMarkDatabaseManager::deleteBookmark(ZQBookMark& mark) { return mark.markAsDelete(); }

bool ZQBookMarkDatabaseManager::deleteEverybodysMarksOfBook(const QString& bookId) {
    return getUsingDBHelper().removeWhere<ZQBookMark>(Where("bookId = ?", bookId));
}

bool ZQBookMarkDatabaseManager::takeOverMarksOf(const QString& userPubId) {
    const QString user = Owner::current();
    if (userPubId.isEmpty() || userPubId == user) return true;
    // A position's row is removed first, because takeOverPosition() writes the current user into
    // the same object and its former owner is then lost.
    const auto takeOver = [&](const Ref<ZQBookMark>& mark) {
        if (mark->type != ZQBookMark::ReadingPosition) return mark->moveTo(user);
        return removeRecord(*mark) && takeOverPosition(*mark);
    };
    // The first failure ends all_of and undoes the marks moved before it. Since store() opens a
    // transaction of its own within this one, transactions have to nest.
    return getUsingDBHelper().transaction([&] {
        return std::ranges::all_of(getUsingDBHelper().search<ZQBookMark>(Where("userId = ?", userPubId)),
                                   takeOver);
    });
}

bool ZQBookMarkDatabaseManager::hasMarksToTakeOver(const QString& userPubId) {
    const auto isMissed = [](const Ref<ZQBookMark>& mark) {
        if (mark->type != ZQBookMark::ReadingPosition) return true;
        const auto own = ownPosition(mark->bookId);
        // An equally far position isn't missed, which agrees with takeOverPosition().
        return own && own->position() < mark->position();
    };
    return !userPubId.isEmpty() &&
           std::ranges::any_of(getUsingDBHelper().search<ZQBookMark>(Where("userId = ?", userPubId)),
                               isMissed);
}

QString ZQBookMarkDatabaseManager::bookmarksOrderForResultOrder(int order) {
    // In the order of ResultOrder, whose values are the indices here. An index outside the list
    // gives an empty string.
    static const QStringList orders{"chapterIndex ASC,elementStartIndex ASC,shareAbove ASC",
                                    "chapterIndex ASC,elementStartIndex DESC,shareAbove DESC",
                                    "modifyTime DESC", "modifyTime ASC"};
    return orders.value(order);
}

Marks ZQBookMarkDatabaseManager::bookmarksForBook(const QString& bookId, ResultOrder order,
                                                  bool includeDeleted) {
    return search(bookId, bookmarks, order, includeDeleted);
}

Marks ZQBookMarkDatabaseManager::notesForBook(const QString& bookId, ResultOrder order, bool includeDeleted) {
    return search(bookId, notes, order, includeDeleted);
}

Marks ZQBookMarkDatabaseManager::allBookmarksAndNotesForBook(const QString& bookId, ResultOrder order) {
    return search(bookId, bookmarks + " OR " + notes, order);
}

Marks ZQBookMarkDatabaseManager::bookmarksInRange(qint64 start, qint64 end, qint64 chapterIndex,
                                                  const QString& bookId) {
    const QString range = sqlStringWithFormat(
        "chapterIndex = %lld AND elementStartIndex BETWEEN %lld AND %lld", {chapterIndex, start, end});
    return search(bookId, bookmarks + " AND " + range, ByPlace);
}

bool ZQBookMarkDatabaseManager::giveBookmarksTheirEnd() {
    // With OR REPLACE, a row that already has the same unique key as a changed bookmark gives way,
    // instead of making the whole update fail.
    return getUsingDBHelper().execute("UPDATE OR REPLACE BookMarks SET elementEndIndex = " +
                                      QString::number(ZQBookMark::bookmarkEnd) + " WHERE " + bookmarks);
}

bool ZQBookMarkDatabaseManager::giveMarksAnOwner() {
    Database& database = getUsingDBHelper();
    return database.transaction([&] {
        if (!createBookmarkTable()) return false; // or the column, outside the key
        // SQLite gives 0 for a column outside the primary key and its place in the key, from 1,
        // otherwise. A new or converted table therefore ends here, and the call can be repeated.
        if (database.value("SELECT pk FROM pragma_table_info('BookMarks') WHERE name = 'userId'").toInt())
            return true;
        // SQLite can't alter the primary key of an existing table, so the rows are copied into a
        // new one. The columns are named on both sides because their order may differ.
        const QString columns = ownProperties(ZQBookMark::staticMetaObject).join(", ");
        return database.execute("ALTER TABLE BookMarks RENAME TO FormerBookMarks") && createBookmarkTable() &&
               database.execute("INSERT INTO BookMarks (" + columns + ") SELECT " + columns +
                                " FROM FormerBookMarks") &&
               database.dropTable("FormerBookMarks");
    });
}

bool ZQBookMarkDatabaseManager::excuteUpdateForOldDatabase(bool isUpgradeFormVersionBefore3_4) {
    Database& database = getUsingDBHelper();
    // The table's existence is the sign that this has been done. It is created in the same
    // transaction as the rows, so after a failure it is absent and the next call tries again.
    if (database.hasTable<ZQBookMark>()) return true;
    return database.transaction(
        [&] { return createBookmarkTable() && OldMarks::takeOver(database, isUpgradeFormVersionBefore3_4); });
}
