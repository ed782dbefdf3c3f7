#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"

#include "app/Services/OpenBooks/Marks/OldMarks.h"
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"
#include "app/ZQFramework/Category/NSString/Sql.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"

using ZQBookMarkDatabaseManager::Marks;
using ZQDatabaseManager::getUsingDBHelper;

namespace {
const QString positions = sqlStringWithFormat("type = %d", {ZQBookMark::ReadingPosition});
const QString bookmarks = sqlStringWithFormat("type = %d", {ZQBookMark::Bookmark});
const QString notes = sqlStringWithFormat("type IN (%d, %d)", {ZQBookMark::Note, ZQBookMark::Underline});
const QString notDeleted = sqlStringWithFormat("statusForSync != %d", {ZQBookMark::Deleted});

Where inBook(const QString& bookId, const QString& condition) {
    return Where("bookId = ? AND (" + condition + ')', bookId);
}

Marks search(const QString& bookId, const QString& condition, int order, bool includeDeleted = false) {
    Where where = inBook(bookId, condition);
    if (!includeDeleted) where.text += " AND " + notDeleted;
    return getUsingDBHelper().search<ZQBookMark>(
        where, ZQBookMarkDatabaseManager::bookmarksOrderForResultOrder(order));
}
}

bool ZQBookMarkDatabaseManager::createBookmarkTable() { return getUsingDBHelper().createTable<ZQBookMark>(); }

Ref<ZQBookMark> ZQBookMarkDatabaseManager::curReadBookmarkForBook(const QString& bookId) {
    return getUsingDBHelper().searchSingle<ZQBookMark>(inBook(bookId, positions));
}

bool ZQBookMarkDatabaseManager::insertOrUpdateCurReadBookmark(ZQBookMark& position) {
    return getUsingDBHelper().transaction(
        [&] { return deleteCurReadBookmarkOfBook(position.bookId) && saveRecord(position); });
}

bool ZQBookMarkDatabaseManager::deleteCurReadBookmarkOfBook(const QString& bookId) {
    return getUsingDBHelper().removeWhere<ZQBookMark>(inBook(bookId, positions));
}

bool ZQBookMarkDatabaseManager::deleteAllBookmarksOfBook(const QString& bookId, bool deleteReadProgress) {
    const Where rows = deleteReadProgress ? Where("bookId = ?", bookId) : inBook(bookId, "NOT " + positions);
    // First, so that no answer of the cloud counts any more.
    ZQSyncManager::sharedManager().resetSyncVersionTimeForBook(bookId);
    return getUsingDBHelper().removeWhere<ZQBookMark>(rows);
}

bool ZQBookMarkDatabaseManager::deleteBookmark(ZQBookMark& mark) { return mark.markAsDelete(); }

QString ZQBookMarkDatabaseManager::bookmarksOrderForResultOrder(int order) {
    static const QStringList orders{"chapterIndex ASC,elementStartIndex ASC",
                                    "chapterIndex ASC,elementStartIndex DESC", "modifyTime DESC",
                                    "modifyTime ASC"};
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
    return getUsingDBHelper().execute("UPDATE OR REPLACE BookMarks SET elementEndIndex = " +
                                      QString::number(ZQBookMark::bookmarkEnd) + " WHERE " + bookmarks);
}

bool ZQBookMarkDatabaseManager::excuteUpdateForOldDatabase(bool isUpgradeFormVersionBefore3_4) {
    Database& database = getUsingDBHelper();
    if (database.hasTable<ZQBookMark>()) return true;
    return database.transaction(
        [&] { return createBookmarkTable() && OldMarks::takeOver(database, isUpgradeFormVersionBefore3_4); });
}
