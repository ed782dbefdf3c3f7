/*
 * Shows one book on the shelf and keeps its download up to date. showBook() asks tapOn() what a
 * tap would do and derives the state line and the download view from the answer, while the bar
 * follows the reading progress. followDownload() then listens to the book's download handler, if
 * there is one. When a signal finds the book no longer downloading, showRowOf() fills the cell
 * again from the shelf.
 */
#include "app/Shelf/Page/BookShelfCell.h"

#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/BookTap.h"
#include "app/ZQFramework/Category/NSString/Path.h"
#include "app/ZQFramework/Store/Records/PercentRead.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BookShelfCell)

namespace {
// Empty for a book that can be read. Of an owner's book, a trial is hardly the beginning.
QString obstacleOf(const ZQEBook& book, BookTap tap) {
    // A download paused before anything has come still reads as not downloaded.
    const bool isBegun = book.downloadState == ZQEBook::Paused && book.downloadProgress > 0;
    switch (tap) {
    case BookTap::Opens:
        return ZQShelfInterface::isTrialOfOwnBook(book) ? "未下载" : "";
    case BookTap::Offers:
        return book.isExpiredLoan() ? "借阅已过期" : "";
    case BookTap::Fetches:
        return isBegun ? "已暂停" : "未下载";
    case BookTap::Pauses:
        return "下载中";
    }
    return "";
}

// The first match wins: new chapters come before "finished", and a finished book shows no
// percentage. A book that was opened but is still at 0 counts as begun.
QString progressText(const ZQEBook& book) {
    if (book.chapterNewIndex > 0) return "有更新";
    if (book.readProgress >= 1) return "已读完";
    const bool isBegun = book.readProgress > 0 || book.firstReadTime > 0;
    return isBegun ? QString::number(percentRead(book.readProgress)) + '%' : "未读";
}
}

void BookShelfCell::showBook(const ZQEBook& book) {
    const BookTap tap = tapOn(book);
    const QString obstacle = obstacleOf(book, tap),
                  state = obstacle.isEmpty() ? progressText(book) : obstacle;
    accessibilityLabel = book.name;
    coverView->showBook(book);
    nameLabel->setText(book.name);
    const QString unknownAuthor = book.imported ? ext(book.importPath).toUpper() : "佚名";
    if (authorLabel) authorLabel->setText(book.author.isEmpty() ? unknownAuthor : book.author);
    stateLabel->setText(state);
    // Kept for layoutSubviews(), because the bar's width depends on the track's, which is known
    // only after layout.
    progress = std::clamp<double>(book.readProgress, 0, 1);
    // No obstacle ends in a percent sign, so the bar appears just for books that are begun,
    // unfinished and free to read.
    progressTrack->setHidden(!state.endsWith('%'));
    // Visible while a tap would pause, or would fetch a book that isn't here yet.
    downloadView->setHidden(tap != BookTap::Pauses && (tap != BookTap::Fetches || book.holding().isHere));
    followDownload(book);
    setNeedsLayout();
}

void BookShelfCell::followDownload(const ZQEBook& book) {
    // Cells are reused: without this, the progress of the book shown before would still arrive
    // here.
    disconnect(download);
    ZQDownloadHandler* handler = ZQDownloadManager::defaultManager().getDownloadHandlerWithEBook(book).get();
    downloadView->setCurrentProgress((handler ? *handler->downloadBook : book).downloadProgress);
    if (!handler) return downloadView->turnToPauseState();
    downloadView->resumeDownloadState();
    // While the download runs, only the figure moves. Any other state also changes the text and
    // what is hidden, so the whole cell is filled again, which renews this connection too.
    download = connect(handler, &ZQDownloadHandler::downloadProgressChanged, this, [this, handler] {
        const ZQEBook& now = *handler->downloadBook;
        now.downloadState == ZQEBook::Downloading ? downloadView->setCurrentProgress(now.downloadProgress)
                                                  : showRowOf(now);
    });
}

// A sample keeps its own row until its whole book has come.
void BookShelfCell::showRowOf(const ZQEBook& download) {
    const auto row = ZQShelfInterface::eBookFromShelf(download.bookId);
    // Without a row on the shelf, the handler's own book has to do.
    showBook(row ? *row : download);
}

void BookShelfCell::layoutSubviews() {
    ShelfItemCell::layoutSubviews();
    // Comes after the base class has laid out the track: at a progress of 0.25, a track 80 wide
    // gives a bar of 20.
    progressBar->setFrame({0, 0, progressTrack->width() * progress, progressTrack->height()});
}

#include "moc_BookShelfCell.cpp"
