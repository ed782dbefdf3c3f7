/*
 * Takes the download of one whole book from its first saved row to its end. The manager enters the
 * book, reports the transfer's progress and then its success or failure, while a pause comes in
 * through pauseDownloadWithEBook. Each of these ends goes through end(), which takes the handler
 * out of the manager's table, saves the state and then sets the mark. Unpacking and the loading of
 * the user's list finish later, so they first ask the manager whether this handler still runs.
 */
#include "app/Services/Library/Download/ZQDownloadHandler.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/OpenBooks/Kernel/UnpackArchive.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"

#include <QDirIterator>
#include <QTemporaryDir>

namespace {
// A progress of 1 is the mark Finished, so a transfer that has all its bytes shows this instead.
constexpr float almostWhole = 0.9999f;

// After these the next attempt goes on from what is here.
bool keepsPartialFile(const Error& error) {
    return QList<int>{URLError::Cancelled, URLError::TimedOut, URLError::NoConnection,
                      URLError::ConnectionLost, ZQDownloadHandler::monthlyLimitReached}
        .contains(error.code);
}

// Copies by property name what the shelf already knows, such as the group and the reading
// progress. All else comes from the new record.
void takeOverRow(ZQEBook& book, const ZQEBook& row) {
    for (const char* kept : {"_id", "groupId", "isNew", "readProgress", "firstReadTime", "lastReadTime",
                             "readInterval", "readFinishedTime", "hasPlayedFinishAnimation"})
        book.setProperty(kept, row.property(kept));
}

// Files that are there already stay as they are.
bool unpackMissingFiles(const QString& archive, const QString& folder) {
    // Unpacking into a folder of its own keeps a broken archive from leaving files among the
    // chapters. The folder goes away at the end with whatever was not moved out of it.
    const QTemporaryDir unpacked(archive + ".unpacking-XXXXXX");
    if (!unpacked.isValid() || !unpackArchive(archive, unpacked.path())) return false;
    for (QDirIterator files(unpacked.path(), QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
         files.hasNext();) {
        // The path below the temporary folder is kept: "<unpacked>/img/1.jpg" goes to
        // "<folder>/img/1.jpg".
        const QString file = files.next(), target = folder + file.mid(unpacked.path().size());
        if (QFileInfo::exists(target)) continue;
        // Files moved before a failure stay, and the next attempt skips them.
        if (!QDir().mkpath(QFileInfo(target).path()) || !QFile::rename(file, target)) return false;
    }
    return true;
}
}

ZQDownloadHandler::ZQDownloadHandler(const QString& address)
    : ZQDownloadHandler(address.isEmpty() ? ZQNetworkConfigure::sharedConfigure().apiHost() : address,
                        ZQSandbox::zqCorporationBooksDirectory()) {}

ZQDownloadHandler::ZQDownloadHandler(const QString& address, const QString& destinationPath)
    : urlStr(address), filePath(destinationPath) {}

ZQDownloadHandler::~ZQDownloadHandler() {
    if (downloadBookFileOperation) downloadBookFileOperation->cancel();
}

void ZQDownloadHandler::insertEBookWhenStartedDownload(const Ref<ZQEBook>& book) {
    downloadBook = book;
    chapterFolder = ZQBookFileManager::chapterFolderOfBook(book->bookId);
    book->downloadState = ZQEBook::Waiting;
    book->downloadTime = secondsSince1970();
    book->operationTime = serversTime();
    book->user = UserInfo::sharedInstance().userName;
    book->userId = UserInfo::sharedInstance().userPubId;
    if (const auto row = ZQDatabaseManager::getModelWithProductId<ZQEBook>(book->bookId)) {
        takeOverRow(*book, *row);
        // The shelf's row still describes the sample, so only the record in memory changes until
        // the book is whole.
        if (replaceSample) return;
        ZQDatabaseManager::updateModelWithModelObject(*book);
        return;
    }
    book->_id = 0;
    book->groupId = -1;
    book->isNew = 1;
    ZQDatabaseManager::insertModelWithObject(*book);
}

void ZQDownloadHandler::startDownload() {
    downloadBook->downloadState = ZQEBook::Downloading;
    saveState();
    setDownloadProgress(Started);
}

// The last byte is not the end yet: the file must still get its place.
void ZQDownloadHandler::updateProgress(float progress) {
    if (progress <= 0) return;
    // Values above 1 are marks, such as 100 for Waiting. They are passed on but not kept as the
    // book's progress.
    if (progress > 1) return setDownloadProgress(progress);
    downloadBook->downloadProgress = std::min(progress, almostWhole);
    setDownloadProgress(downloadBook->downloadProgress);
}

// A whole serial arrives as an archive and must be unpacked first. Other books are complete at
// once, unless they are held by membership, which needs the user's list loaded again.
void ZQDownloadHandler::finishedDownload() {
    const Holding held = downloadBook->holding();
    if (held.isSerial && held.isWhole()) return unpack();
    if (held.right != Holding::Membership) return complete();
    // The download has put the book on the user's list, and its right is checked against the copy of that.
    MonthlyChannelRecord::shareInstance().loadGetUserChannelBookListJSON().continueWith(
        this, [this](const AsyncTask<>&) {
            // A pause during the loading has already ended this download, and completing it now
            // would mark a paused book as downloaded.
            if (ZQDownloadManager::defaultManager().isRunning(*this)) complete();
        });
}

void ZQDownloadHandler::unpack() {
    // The job gets copies of both paths, because it runs off the main thread and must not touch
    // the handler.
    const QString archive = downloadBookFileOperation->path();
    AsyncTask<bool>::on(Queue::background(),
                        [archive, folder = chapterFolder] { return unpackMissingFiles(archive, folder); })
        .onMainThread()
        .then(this, [this, archive](bool isUnpacked) {
            if (!ZQDownloadManager::defaultManager().isRunning(*this)) return;
            if (isUnpacked) {
                // The archive may go only now that its files have their places.
                QFile::remove(archive);
                return complete();
            }
            // Set before end(), which saves it: what was transferred could not be used, so the
            // book stands at the beginning again.
            downloadBook->downloadProgress = 0;
            end(ZQEBook::Paused, Stopped);
            NotificationCenter::shared().post(DownloadBookFileFailedNotification, downloadBook.get());
        });
}

void ZQDownloadHandler::complete() {
    downloadBook->downloadProgress = 1;
    end(ZQEBook::Downloaded, Finished);
    NotificationCenter::shared().post(DownloadBookFileCompletedNotification, downloadBook.get());
}

void ZQDownloadHandler::failedDownload(const Error& error) {
    // There is no operation when the book was refused before its transfer. After a timeout or a
    // lost connection the partial file stays, while other errors, such as a bad address, remove
    // it.
    if (downloadBookFileOperation && !keepsPartialFile(error))
        HTTPTransfer::removePartialDownload(downloadBookFileOperation->path());
    downloadBook->downloadProgress = std::min(downloadBook->downloadProgress, almostWhole);
    end(ZQEBook::Paused, Stopped);
    // A cancellation is no failure to tell the user of.
    if (error.code == URLError::Cancelled) return;
    NotificationCenter::shared().post(DownloadBookFileFailedNotification, downloadBook.get(), error.info);
}

void ZQDownloadHandler::pauseDownloadWithEBook(ZQEBook& book) {
    if (!ZQDownloadManager::defaultManager().isRunning(*this)) return;
    LogVerbose("Pausing the download of %1", book.bookId);
    // This takes the handler out of the table before it cancels, so the end of the transfer isn't
    // reported as a failure as well.
    ZQDownloadManager::defaultManager().pauseDownloadWithBookId(book.bookId);
    // The caller's record may be another object than downloadBook and is brought in step by hand.
    // With a sample on the shelf it is left alone, since the sample can still be read.
    if (!replaceSample) {
        book.downloadState = ZQEBook::Paused;
        book.downloadProgress = downloadBook->downloadProgress;
    }
    end(ZQEBook::Paused, Stopped);
    NotificationCenter::shared().post(DownloadBookFilePausedNotification, &book);
}

void ZQDownloadHandler::end(ZQEBook::DownloadState state, Mark mark) {
    ZQDownloadManager& manager = ZQDownloadManager::defaultManager();
    // Removed before anybody is told, so an observer may start the book anew. The check keeps a
    // newer handler of the same book in the table.
    if (manager.isRunning(*this)) manager.removeDownloadHandlerWithEBook(*downloadBook);
    downloadBook->downloadState = state;
    saveState();
    setDownloadProgress(mark);
}

// Only what is the download's own: the row may have changed since the start.
void ZQDownloadHandler::saveState() {
    if (replaceSample) {
        // The sample's row is given up only for a complete book; pauses and failures leave it
        // untouched.
        if (downloadBook->downloadState == ZQEBook::Downloaded) replaceSample(*downloadBook);
        return;
    }
    const auto row = ZQDatabaseManager::getModelWithProductId<ZQEBook>(downloadBook->bookId);
    // Without a row the book has left the shelf, and saving must not bring it back.
    if (!row) return;
    row->downloadState = downloadBook->downloadState;
    row->downloadProgress = downloadBook->downloadProgress;
    ZQDatabaseManager::updateModelWithModelObject(*row);
}

#include "moc_ZQDownloadHandler.cpp"
