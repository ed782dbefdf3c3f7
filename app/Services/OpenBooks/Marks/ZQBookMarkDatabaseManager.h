#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMark.h"

// Bookmarks, notes and reading positions in the reader's database. Usable from any thread.
namespace ZQBookMarkDatabaseManager {
using Marks = QList<Ref<ZQBookMark>>;
enum ResultOrder { ByPlace, ByChapterLastFirst, NewestFirst, OldestFirst };

bool createBookmarkTable();

// A book has one reading position at most.
Ref<ZQBookMark> curReadBookmarkForBook(const QString& bookId);
bool insertOrUpdateCurReadBookmark(ZQBookMark& position); // the old one stays when it fails
bool deleteCurReadBookmarkOfBook(const QString& bookId);

// For good, also those that the cloud knows.
bool deleteAllBookmarksOfBook(const QString& bookId, bool deleteReadProgress);
bool deleteBookmark(ZQBookMark& mark); // see ZQBookMark::markAsDelete

QString bookmarksOrderForResultOrder(int order);
Marks bookmarksForBook(const QString& bookId, ResultOrder order, bool includeDeleted = false);
Marks notesForBook(const QString& bookId, ResultOrder order, bool includeDeleted = false); // and underlines
Marks allBookmarksAndNotesForBook(const QString& bookId, ResultOrder order);
Marks bookmarksInRange(qint64 start, qint64 end, qint64 chapterIndex, const QString& bookId); // both included

// Earlier versions kept them where a note on the first character of a chapter lies.
bool giveBookmarksTheirEnd();

// Takes the marks over that early versions kept in a table of their own, all or none. The very first ones,
// whose database lay among the user's documents, counted chapters in another way.
bool excuteUpdateForOldDatabase(bool isUpgradeFormVersionBefore3_4);
}
