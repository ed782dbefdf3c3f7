#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

#include <QUrl>

class ZQDownloadHandler;

// The one door through which the rest of the application reads and changes the shelf. Times are in seconds
// since 1970.
//
// Announces kDeleteEbookToshelfNotification with the record of a store book that is removed.
namespace ZQShelfInterface {
using Books = QList<Ref<ZQEBook>>;

Ref<ZQEBook> eBookFromShelf(const QString& bookId);
bool isBookExist(const QString& bookId);
Books lastReadBooks(bool includesUndownloaded, int limitCount); // the one read most recently first
Ref<ZQEBook> lastReadBook(); // of those that are here whole; null when none was read
Books searchWithKeyword(const QString& keyword);
qint64 categoryIdForCategory(const QString& categories); // of the first one named; -1 for none
bool isBookCanSendToOthers(const ZQEBook& book);

// A book of the store. It takes the place of its trial, of one that can be read once it is here whole; a loan
// of it becomes the user's own.
void addBookToBookShelf(ZQEBook& book);
void addNovelBookToBookShelf(ZQEBook& book);     // one that is read chapter by chapter
void overlayBorrowEBookWithEBook(ZQEBook& book); // a loan or a book of the subscription has been bought
void updateLocalEBook(const ZQEBook& book);
void updateBorrowBook(const QString& bookId, double borrowCreateTime, double borrowDuration); // only longer
void takeOverBooksOf(const QString& userPubId); // they become the current user's
void updateGroupOperationTimeWithGroupId(qint64 groupId);
void deleteEBookFileAndDatabaseRecordWithProductId(const QString& bookId); // with its marks

Ref<ZQDownloadHandler> downloadBookWithEbook(const Ref<ZQEBook>& book); // starts it, or joins it
// In the place of its trial, preset copy or subscription. A sample can be read until the whole book is here.
void downloadAsBought(const Ref<ZQEBook>& row);
bool isTrialOfOwnBook(const ZQEBook& book); // it came to the shelf before the book's owner signed in
bool isReadableSample(const ZQEBook& book);
bool isWholeBookComing(const ZQEBook& sample); // in its place

// The next tap on a store book fetches its file anew. The copy of what another application has handed over
// leaves the shelf, unless it could be read once. Other files stay: they may be the only ones.
void discardUnreadableFile(const QString& bookId);

void uploadReadDuration();
void resetReadDurationForBooks(const Books& books); // time that their rows have gained since stays
}
