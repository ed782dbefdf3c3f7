#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMark.h"

#include <QSet>

// Bookmarks, notes and reading positions in the reader's database: those of the current user, and nobody's.
// Other people's stay out of sight and as they are. Used on the main thread.
namespace ZQBookMarkDatabaseManager {
using Marks = QList<Ref<ZQBookMark>>;
enum ResultOrder { ByPlace, ByChapterLastFirst, NewestFirst, OldestFirst };

bool createBookmarkTable();

QSet<QString> booksWithUnsentMarks();

// A person has one reading position at most in a book. Without one he begins where a guest has stopped.
Ref<ZQBookMark> curReadBookmarkForBook(const QString& bookId);
bool insertOrUpdateCurReadBookmark(ZQBookMark& position); // the old one stays when it fails
// The same for the page in sight. On a full disk it counts at once, and is stored when there is room.
void keepCurReadBookmark(const Ref<ZQBookMark>& position);
bool deleteCurReadBookmarkOfBook(const QString& bookId);
// Who has signed in while a book is open goes on from the page in sight, unless he was further already.
void goOnFrom(const Ref<ZQBookMark>& positionInSight);

// For good, also those that the cloud knows.
bool deleteAllBookmarksOfBook(const QString& bookId, bool deleteReadProgress);
bool deleteBookmark(ZQBookMark& mark);                   // see ZQBookMark::markAsDelete
bool deleteEverybodysMarksOfBook(const QString& bookId); // when another book takes its name

// A guest's marks become the current user's. Where both have one, the later stays; of reading positions the
// further.
bool takeOverMarksOf(const QString& userPubId);
// Whether the current user would miss something of a guest's. Where he has no reading position himself, he
// finds the guest's as it is.
bool hasMarksToTakeOver(const QString& userPubId);

QString bookmarksOrderForResultOrder(int order);
Marks bookmarksForBook(const QString& bookId, ResultOrder order, bool includeDeleted = false);
Marks notesForBook(const QString& bookId, ResultOrder order, bool includeDeleted = false); // and underlines
Marks allBookmarksAndNotesForBook(const QString& bookId, ResultOrder order);
Marks bookmarksInRange(qint64 start, qint64 end, qint64 chapterIndex, const QString& bookId); // both included

// Earlier versions kept them where a note on the first character of a chapter lies.
bool giveBookmarksTheirEnd();

// Earlier versions had one mark at a place, whoever made it.
bool giveMarksAnOwner();

// Takes the marks over that early versions kept in a table of their own, all or none. The very first ones,
// whose database lay among the user's documents, counted chapters in another way.
bool excuteUpdateForOldDatabase(bool isUpgradeFormVersionBefore3_4);
}
