/*
 * Changes the rows of the shelf together with the files, transfers and marks that belong to them.
 * Most of the work is deciding what happens when a book meets a row that it already has: a trial
 * gives its row to the whole book, a loan becomes a purchase, an own book stays. A sample that can
 * be read is kept until the whole file has come, unless the book is lent; the download handler
 * then calls takePlaceOfSample. The row in the database is the shared state, so methods look it up
 * anew where the caller's record may be older.
 */
#include "app/Services/Library/ZQShelfInterface.h"

#include "app/Common/ReadingStates.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/ZQ50API/FollowBooks.h"
#include "app/ZQFramework/Category/ZQBookCover.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/YCFileManager.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/input/ByHand.h"

namespace {
// Id or name is enough. Empty fields don't count, or a book without an owner would match a user
// whose own fields are empty.
bool belongsToUser(const ZQEBook& book) {
    const UserInfo& user = UserInfo::sharedInstance();
    return (!book.userId.isEmpty() && book.userId == user.userPubId) ||
           (!book.user.isEmpty() && book.user == user.userName);
}

void giveToUser(ZQEBook& book) {
    book.user = UserInfo::sharedInstance().userName;
    book.userId = UserInfo::sharedInstance().userPubId;
}

// Neither a loan nor a membership ends for a book that was bought.
void forgetEnds(ZQEBook& book) {
    // The type stays as it is; a caller that changes the kind of ownership sets it itself.
    book.borrowCreateTime = book.borrowDuration = 0;
    book.borrowExpired = 0;
    book.monthlyPaymentType = 0;
    book.monthlyPaymentEndTime = 0;
}

void makeBought(ZQEBook& book) {
    book.type = ZQEBook::Bought;
    forgetEnds(book);
    giveToUser(book);
}

// The finished mark outlives a book on the shelf. Without a place in it, it is another reader's or a trial's.
void forgetStrangeFinish(ZQEBook& book) {
    if (book.readingFinished() && !ZQBookMarkDatabaseManager::curReadBookmarkForBook(book.bookId))
        book.setReadingFinished(false);
}

void prepareForShelf(ZQEBook& book, bool isReadByChapter) {
    forgetStrangeFinish(book);
    // A book read by chapter has no whole file to wait for, so it counts as here at once. Another
    // stands paused at 0 until its download starts.
    book.downloadState = isReadByChapter ? ZQEBook::Downloaded : ZQEBook::Paused;
    book.downloadProgress = isReadByChapter ? 1 : 0;
    // No group; updateGroupOperationTimeWithGroupId turns back at this number.
    book.groupId = -1;
    book.operationTime = serversTime();
    if (book.mediaType.toInt() == MediaType::Comic) book.ycCartoonState = ZQEBook::Cartoon;
    giveToUser(book);
}

// Of the whole book, what was read of its trial is but the beginning.
void forgetProgress(ZQEBook& book) {
    // These fields reach the database when the caller writes the record, whereas ReadingStates is
    // told at once.
    book.readProgress = 0;
    book.readFinishedTime = 0;
    book.hasPlayedFinishAnimation = 0;
    book.setReadingFinished(false);
    ReadingStates::forget(book.bookId);
}

// What another application has handed over is a copy.
bool isUnreadCopy(const ZQEBook& book) {
    // A progress of 0 alone doesn't prove that the book is unread, so a reading place counts as
    // well.
    return book.imported && book.importMode == ZQEBook::FromOtherApplication && book.readProgress == 0 &&
           !ZQBookMarkDatabaseManager::curReadBookmarkForBook(book.bookId);
}

// The book takes over the trial's row: deleting that would also delete a group that has no other book.
void takeRowOfTrial(const ZQEBook& trial, ZQEBook& book) {
    // With the trial's id, the update below overwrites the trial's row instead of needing a new
    // one.
    book._id = trial._id;
    book.groupId = trial.groupId;
    book.readInterval = trial.readInterval; // the server hasn't been told of it
    book.firstReadTime = trial.firstReadTime;
    book.lastReadTime = trial.lastReadTime;
    book.isNew = 0;
    forgetProgress(book);
    ZQDatabaseManager::updateModelWithModelObject(book);
    // The whole book may have had a row of its own, and one bookId must not stand on the shelf
    // twice.
    ZQDatabaseManager::getUsingDBHelper().removeWhere<ZQEBook>(
        Where("bookId = ? AND _id != ?", book.bookId, book._id));
}

void replaceTrial(ZQEBook& trial, ZQEBook& book) {
    // The transfer is stopped first, as it could otherwise still write to the file that is removed
    // next.
    ZQDownloadManager::defaultManager().discardDownloadsOfBook(trial);
    ZQBookFileManager::removeEBookFileWithEBook(trial);
    takeRowOfTrial(trial, book);
}

// The whole book lies where its sample lay.
void takePlaceOfSample(ZQEBook& book) {
    // As replaceSample this runs long after it was handed over, so the row is read now. If the
    // sample has been deleted since, there is nothing to replace.
    const auto sample = ZQShelfInterface::eBookFromShelf(book.bookId);
    if (!sample) return;
    YCFileManager::remove(ZQBookFileManager::mediaFolderOfBook(book.bookId));
    takeRowOfTrial(*sample, book);
}
}

Ref<ZQEBook> ZQShelfInterface::eBookFromShelf(const QString& bookId) {
    return ZQDatabaseManager::getModelWithProductId<ZQEBook>(bookId);
}

bool ZQShelfInterface::isBookExist(const QString& bookId) { return bool(eBookFromShelf(bookId)); }

ZQShelfInterface::Books ZQShelfInterface::lastReadBooks(bool includesUndownloaded, int limitCount) {
    // Compared as numbers, since as text "9" would come after "10". A 1 for the first placeholder
    // lets books through that aren't downloaded; a 0 leaves the choice to the second.
    const Where wasRead("CAST(lastReadTime AS REAL) > 0 AND (? OR downloadState = ?)",
                        int(includesUndownloaded), int(ZQEBook::Downloaded));
    return ZQDatabaseManager::getUsingDBHelper().search<ZQEBook>(wasRead, "CAST(lastReadTime AS REAL) DESC",
                                                                 0, limitCount);
}

Ref<ZQEBook> ZQShelfInterface::lastReadBook() { return lastReadBooks(false, 1).value(0); }

ZQShelfInterface::Books ZQShelfInterface::searchWithKeyword(const QString& keyword) {
    return ZQDatabaseManager::searchWithKeyword(keyword);
}

qint64 ZQShelfInterface::categoryIdForCategory(const QString& categories) {
    // Takes an ordinary comma if there is one, else the full-width one: "A,B" and "A，B" both give
    // "A". A text without either comes back whole.
    const QString first = categories.section(categories.contains(',') ? "," : "，", 0, 0);
    return ZQDatabaseManager::getCategoryIdIfOrNotExistByName(first);
}

bool ZQShelfInterface::isBookCanSendToOthers(const ZQEBook& book) {
    if (ZQCloudBooksManager::isBookCanSendToOthers(book.bookId)) return true;
    // A book downloaded before the cloud's list was last updated would be in that list, so its
    // absence settles the matter. For a later one the row has to tell.
    const bool isUnknownToCloud = book.downloadTime > ZQCloudBooksManager::lastUpdateTime();
    const bool isFromStore = !book.imported && book.importType != ZQEBook::Preset;
    const bool isBought = book.type == ZQEBook::Bought && book.monthlyPaymentType == 0 && !book.isReceived;
    return isUnknownToCloud && isFromStore && isBought && belongsToUser(book);
}

void ZQShelfInterface::addBookToBookShelf(ZQEBook& book) {
    // The caller's record is changed even if the old row wins in the end.
    prepareForShelf(book, MediaType::isReadByChapter(book.mediaType.toInt()));
    book.isNew = 1;

    const auto old = eBookFromShelf(book.bookId);
    if (!old) {
        ZQDatabaseManager::insertModelWithObject(book);
    } else if (isReadableSample(*old)) {
        // The old row isn't touched here, so the sample stays readable while the whole book comes.
        // A second trial changes nothing.
        if (!book.isTrial()) downloadBookWithEbook(&book);
    } else if (old->isTrial()) {
        replaceTrial(*old, book);
    } else if (old->holding().isLent() && book.holding().right == Holding::Own) {
        // The row on the shelf is changed rather than replaced, which keeps its file, group and
        // progress.
        makeBought(*old);
        updateLocalEBook(*old);
    } else if (old->holding().right == Holding::Membership) {
        // A book of the subscription passes to the current user but keeps its end. Rows that fit
        // none of these cases, such as a book already owned, stay as they are.
        giveToUser(*old);
        updateLocalEBook(*old);
    }
}

void ZQShelfInterface::addNovelBookToBookShelf(ZQEBook& book) {
    const ByHand byHand(false); // the book is on the shelf, followed or not
    prepareForShelf(book, true);
    book.isNew = 0;
    if (!book.isFollow) ZQ50API::updateFollowedBooks(book.bookId, true);
    const auto old = eBookFromShelf(book.bookId);
    if (!old) return void(ZQDatabaseManager::insertModelWithObject(book));
    // From here on the caller's record stands for the existing row. That row itself changes only
    // if the whole serial was bought.
    book._id = old->_id;
    if (book.type != ZQEBook::WholeSerial) return;
    old->type = ZQEBook::WholeSerial;
    forgetEnds(*old);
    updateLocalEBook(*old);
}

void ZQShelfInterface::overlayBorrowEBookWithEBook(ZQEBook& book) {
    makeBought(book);
    book.operationTime = serversTime();
    updateLocalEBook(book);
}

void ZQShelfInterface::updateLocalEBook(const ZQEBook& book) {
    ZQDatabaseManager::updateModelWithModelObject(book);
}

void ZQShelfInterface::updateBorrowBook(const QString& bookId, double borrowCreateTime,
                                        double borrowDuration) {
    const auto book = eBookFromShelf(bookId);
    if (!book || book->holding().right != Holding::Loan) return;
    // An end that isn't later is ignored: with a loan until 1000, 400 + 500 changes nothing, while
    // 600 + 500 moves the end to 1100.
    if (borrowCreateTime + borrowDuration <= book->holding().until) return;
    book->borrowCreateTime = borrowCreateTime;
    book->borrowDuration = borrowDuration;
    // Asked after both times are set, so that the mark fits the new loan.
    book->borrowExpired = book->isLoanOver();
    updateLocalEBook(*book);
}

void ZQShelfInterface::takeOverBooksOf(const QString& userPubId) {
    for (const auto& book : ZQDatabaseManager::getAllEBooks()) {
        // An empty id would match the rows that have no owner and give them all away.
        if (userPubId.isEmpty() || book->userId != userPubId) continue;
        giveToUser(*book);
        ZQDatabaseManager::updateModelWithModelObject(*book);
    }
}

void ZQShelfInterface::updateGroupOperationTimeWithGroupId(qint64 groupId) {
    if (groupId == -1) return;
    const auto group = ZQDatabaseManager::getModelWithModelId<ZQEBookGroup>(groupId);
    if (!group) return;
    group->lastOperaTime = serversTime();
    ZQDatabaseManager::updateModelWithModelObject(*group);
}

void ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(const QString& bookId) {
    const auto book = eBookFromShelf(bookId);
    if (!book) return;
    ZQDownloadManager::defaultManager().discardDownloadsOfBook(*book);
    // The record in memory outlives its row, and the steps below still need it.
    const bool isDeleted = ZQDatabaseManager::deleteModelWithObject(*book);
    if (book->importType != ZQEBook::Preset && !book->imported)
        NotificationCenter::shared().post(kDeleteEbookToshelfNotification, book.get());
    // A row that couldn't be deleted keeps its marks and its file.
    if (!isDeleted) return;
    ZQBookMarkDatabaseManager::deleteAllBookmarksOfBook(bookId, book->isTrial());
    ZQBookFileManager::removeEBookFileWithEBook(*book);
}

Ref<ZQDownloadHandler> ZQShelfInterface::downloadBookWithEbook(const Ref<ZQEBook>& book) {
    if (book->holding().right == Holding::Own && !book->isSerial()) forgetEnds(*book);
    const auto old = eBookFromShelf(book->bookId);
    if (!old) forgetStrangeFinish(*book);
    // A trial on the shelf gives way in one of three manners. A sample that can be read stays
    // until an own book is here, but makes room at once for a lent one. A trial that can't be read
    // is removed at once with its transfer and file.
    const bool replacesTrial = book->holding().isWholeFile() && old && old->isTrial();
    const bool hasSample = replacesTrial && isReadableSample(*old);
    // That a book is lent stands only in its row, and a sample would sell it.
    const bool keepsSample = hasSample && !book->holding().isLent();
    if (replacesTrial) book->downloadState = ZQEBook::Paused;
    if (replacesTrial) book->downloadProgress = 0;
    if (hasSample && !keepsSample) takePlaceOfSample(*book);
    if (replacesTrial && !hasSample) replaceTrial(*old, *book);
    ZQDownloadManager& downloads = ZQDownloadManager::defaultManager();
    // Asked after replaceTrial has discarded the trial's transfer, which would otherwise be joined
    // in place of the whole book's.
    if (const auto running = downloads.getDownloadHandlerWithEBook(*book)) return running;
    const auto handler = make<ZQDownloadHandler>();
    // Set before the start, so that even a quick end of the transfer finds it.
    if (keepsSample) handler->replaceSample = takePlaceOfSample;
    downloads.startDownloadBookWithBook(book, handler);
    return handler;
}

void ZQShelfInterface::downloadAsBought(const Ref<ZQEBook>& row) {
    // A second request while the whole book is on its way must not reset it.
    if (isWholeBookComing(*row)) return;
    const bool keepsSample = isReadableSample(*row);
    if (row->isTrial() && !keepsSample) ZQDownloadManager::defaultManager().discardDownloadsOfBook(*row);
    // With a sample to keep, the changes go to a separate record, and the caller's row goes on
    // describing the sample.
    const Ref<ZQEBook> book = keepsSample ? eBookFromShelf(row->bookId) : row;
    if (book->importType == ZQEBook::Preset) {
        book->cover = ZQBookCover::ebookCoverURLStringForBookShelfWithProductID(book->bookId);
        ZQBookFileManager::removePresetEbookFileWithEbook(*book);
        book->importPath = "";
    }
    if (book->isTrial() && !keepsSample) forgetProgress(*book);
    book->imported = book->appStore = book->monthlyPaymentType = 0;
    book->importType = ZQEBook::Epub;
    book->type = book->isSerial() ? ZQEBook::WholeSerial : ZQEBook::Bought; // a serial has no EPUB
    book->downloadProgress = 0;
    book->monthlyPaymentEndTime = 0;
    // The row isn't written here: it must describe the sample until the whole file replaces it.
    if (keepsSample) return void(downloadBookWithEbook(book));
    if (!book->isSerial()) ZQBookFileManager::removeEBookFileWithEBook(*book); // its chapters stay
    book->downloadState = ZQEBook::Waiting;
    // Written before the download is asked for: downloadBookWithEbook then finds a bought book on
    // the shelf instead of a trial, and has nothing to replace.
    updateLocalEBook(*book);
    downloadBookWithEbook(book);
}

void ZQShelfInterface::discardUnreadableFile(const QString& bookId) {
    const auto book = eBookFromShelf(bookId);
    if (!book) return;
    if (isUnreadCopy(*book)) return deleteEBookFileAndDatabaseRecordWithProductId(bookId);
    // What remains is a store book in a single file, which can be fetched again. Anything else is
    // left untouched.
    if (book->imported || book->importType != ZQEBook::Epub || book->isSerial()) return;
    ZQBookFileManager::removeEBookFileWithEBook(*book);
    book->downloadState = ZQEBook::Paused;
    book->downloadProgress = 0;
    updateLocalEBook(*book);
}

bool ZQShelfInterface::isTrialOfOwnBook(const ZQEBook& book) {
    return book.isTrial() && ZQCloudBooksManager::isBought(book.bookId);
}

bool ZQShelfInterface::isReadableSample(const ZQEBook& book) {
    if (!book.isTrial() || book.isSerial() || book.imported || book.importType != ZQEBook::Epub) return false;
    // The state in the record isn't enough: the book may not be on the shelf, or its file may be
    // gone.
    return book.downloadState == ZQEBook::Downloaded && isBookExist(book.bookId) &&
           YCFileManager::exist(ZQBookFileManager::filePathOfEBook(book));
}

bool ZQShelfInterface::isWholeBookComing(const ZQEBook& sample) {
    const auto running = ZQDownloadManager::defaultManager().getDownloadHandlerWithEBook(sample);
    // The trial's own transfer can be the one that runs, so the handler's book decides, not the
    // sample.
    return sample.isTrial() && running && !running->downloadBook->isTrial();
}
