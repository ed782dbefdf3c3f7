/*
 * Takes a book from the tap to its reader. openBook settles whose serial it is, openBookWithFile
 * whether it may be read, openGrantedBook whether it must be fetched or crashed last time;
 * openFile then opens the file and showReader pushes the reader. Much of this is asynchronous, so
 * awaitedFile holds the latest wish and an answer to any other is dropped. An open reader is
 * closed late, once its successor is ready to be shown.
 */
#include "app/Services/Reading/OpenBook.h"

#include "app/Common/ZQBSUserDefaults.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/Library/Covers/ZQImportBookCoverCacheManager.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/CrashNote.h"
#include "app/Services/OpenBooks/OpenedFile.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Reading/BookTap.h"
#include "app/Services/Reading/ReadingRight.h"
#include "app/Services/Reading/WholeSerials.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/GivingUp.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/YCFileManager.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"

namespace {
using Reader = ZQBaseReaderViewController;

// The chapters of a serial come as they are read.
bool isFetched(const Ref<ZQEBook>& book) {
    // True tells the caller to stop: the book is being fetched and can't be shown yet.
    if (book->isSerial() || !mustComeFirst(*book)) return false;
    fetchBook(book);
    NotificationCenter::shared().post(BookShelfRefresh);
    return true;
}

constexpr double transitionDuration = 0.3;

// The path comes back even when nothing lies there; that is just logged, and the opening has to
// find it out. A serial gets its directory here.
QString preparedFilePath(const ZQEBook& book) {
    const QString path = ZQBookFileManager::filePathOfEBook(book);
    if (book.imported || book.importType == ZQEBook::Preset || YCFileManager::exist(path)) return path;
    if (book.isSerial())
        YCFileManager::mkdir(path); // its chapters come later
    else
        LogWarning("文件虽然已经下载成功，但是本地书籍文件不存在");
    return path;
}

// Null for a page that lies in none, such as a pop-up.
UINavigationController* stackOf(UIViewController* page) {
    if (auto* stack = qobject_cast<UINavigationController*>(page)) return stack;
    return page ? page->navigationController() : nullptr;
}

// The root page is skipped, since a reader there would have nothing below it to go back to. The
// lowest reader counts, even with other pages above it.
Reader* readerIn(const UINavigationController& stack) {
    for (const auto& page : stack.viewControllers().mid(1)) {
        if (auto* reader = qobject_cast<Reader*>(page.get())) return reader;
    }
    return nullptr;
}

// With shelf, details, reader and notes on the stack the reader has place 2, so the stack goes
// back to place 1, the details. Place -1 means that it isn't on the stack, and 0 that nothing lies
// below; both leave the stack alone.
void popWithAllAbove(Reader* reader) {
    UINavigationController* stack = reader->navigationController();
    const qsizetype place = stack ? stack->viewControllers().indexOf(reader) : -1;
    if (place > 0) stack->popToViewController(stack->viewControllers()[place - 1].get(), false);
}

// Callers push or pop without animation right after this, so that this transition is the one seen.
void slide(UINavigationController& stack, CATransition::Direction direction) {
    const auto transition = make<CATransition>(CATransition::Push, direction);
    transition->duration = transitionDuration;
    transition->timing = TimingCurve::easeInOut();
    stack.view()->layer()->addAnimation(transition);
}

QPointer<UIAlertView> refusal; // of a file, over whatever was open

// What broke off may have been the drawing of its cover.
void renewCover(const Ref<ZQEBook>& book) {
    // The cached images go first, or the old cover could still be found under the book's name.
    if (!book->imported || book->importType != ZQEBook::Epub) return;
    ZQImportBookCoverCacheManager::removeCachedImagesForBookName(book->importPath);
    ZQSandboxHelper::writeCoverOfEpub(preparedFilePath(*book));
}

void askWhetherToTryAgain(const Ref<ZQEBook>& book, const Block& open) {
    withdraw(refusal);
    constexpr double openingTime = 4;
    const auto tryAgain = [book, open] {
        // The note must go before open() runs: openGrantedBook looks for it and would ask the same
        // question again. The cover is drawn some seconds later, apart from the opening.
        CrashNote::forget(preparedFilePath(*book));
        open();
        mainQueueAfter(openingTime, nullptr, [book] { renewCover(book); });
    };
    refusal = askInAlert(nullptr, QString("上次打开《%1》时，应用意外退出").arg(book->name),
                         "仍要打开这本书吗？", {{"取消"}, {"打开", tryAgain}})
                  .get();
}

// The file may carry no kernel, as for a serial; then the cartoon state stays as the book has it.
// The stack is held weakly, because the reader may be shown or hidden after it has gone. The id
// stored at the end is what reopenLastBook starts from.
void showReader(const OpenedFile& file, const Ref<ZQEBook>& book,
                const QPointer<UINavigationController>& stack, const Block& closed, int from) {
    const auto show = [stack](Reader* reader) {
        if (!stack) return;
        slide(*stack, CATransition::FromTop);
        stack->pushViewController(reader, false);
    };
    // The transition is set before the pop that it is to animate, and closed() runs last, when the
    // reader is off the stack.
    const auto hide = [stack, closed](Reader* reader) {
        if (stack) slide(*stack, CATransition::FromBottom);
        popWithAllAbove(reader);
        if (closed) closed();
    };
    const auto readBook = ZQReadBook::readBookWithEBook(*book);
    readBook->filePath = preparedFilePath(*book);
    readBook->openedKernel = file.kernel;
    if (file.kernel) readBook->cartoonState = file.cartoonState;
    Reader::openReaderWithReadBook(readBook, show, hide, from)->show();
    ZQBSUserDefaults::setLastReadBookID(book->bookId);
}

// The alert is kept in refusal, so that the next opening can take it away before it starts.
void refuse(const ZQEBook& book, const QString& objection) {
    ZQShelfInterface::discardUnreadableFile(book.bookId);
    NotificationCenter::shared().post(BookShelfRefresh);
    refusal = askInAlert(nullptr, objection, {}, {{"确定"}}).get();
}

// Most files take no time worth a sign. The page can be used, and left, below it.
void showLongWait(UIViewController* page, const AsyncTask<>& opening) {
    constexpr double seconds = 0.4;
    // Looks again after the delay: an opening that has completed by then, or a page that has left
    // the screen, gets no sign.
    mainQueueAfter(seconds, page, [=] {
        if (page->isOnScreen() && !opening.isCompleted()) showWaitingSign(*page, opening);
    });
}

// The path alone isn't enough: the same file asked for on another page is a new wish. An empty
// path means that nothing is awaited.
struct AwaitedFile {
    QString path;
    QPointer<UIViewController> page; // on which it was asked for

    bool operator==(const AwaitedFile&) const = default;
} awaitedFile; // last

// The top one below a reader: that of an earlier wish may come above it meanwhile.
UIViewController* pageAskedOn(const UINavigationController& stack) {
    const auto pages = stack.viewControllers();
    const bool isReading = pages.size() > 1 && qobject_cast<Reader*>(pages.last().get());
    return pages.value(pages.size() - (isReading ? 2 : 1)).get();
}

// Of a sample that was tapped while its book was being lent.
bool hasGivenWay(const ZQEBook& book) {
    const auto row = ZQShelfInterface::eBookFromShelf(book.bookId);
    return row && book.isTrial() && !row->isTrial();
}

// The user is told when it can't be read. Nothing happens when he has gone on meanwhile.
void openFile(const Ref<ZQEBook>& book, const QPointer<UINavigationController>& stack,
              const std::function<void(const OpenedFile&)>& show) {
    withdraw(refusal);
    const auto copy = ZQReadBook::readBookWithEBook(*book);
    copy->filePath = preparedFilePath(*book);
    const AwaitedFile wish{copy->filePath, pageAskedOn(*stack)};
    // A second tap on the same file from the same page changes nothing while the first is under
    // way. Another file takes its place: after A and then B, the answer for A finds B awaited and
    // returns.
    if (std::exchange(awaitedFile, wish) == wish) return;
    ZQReaderPlanManager::sharedReaderPlanManager().existTrainingProgress(*copy);
    const AsyncTask<OpenedFile> opening = OpenedFile::open(copy);
    showLongWait(stack->topViewController(), opening.withoutValue());
    opening.then(nullptr, [=](const OpenedFile& file) {
        if (awaitedFile != wish) return;
        // Cleared before anything is shown, so the same book can be asked for again. After taps on
        // A, B and A, the first answer for A shows it and the second finds nothing awaited.
        awaitedFile = {};
        if (!stack || pageAskedOn(*stack) != wish.page || hasGivenWay(*book)) return;
        file.objection.isEmpty() ? show(file) : refuse(*book, file.objection);
    });
}

// A book without a row of its own has no positive _id, and two of those must not pass for the same
// book.
bool isOpenIn(const UINavigationController& stack, const ZQEBook& book) {
    const Reader* open = readerIn(stack);
    return open && book._id > 0 && open->book->_id == book._id;
}

// The old reader closes first and the new one is pushed from its closing block. Whether it shows
// the same book is worked out before closing, while it is still on the stack.
void showInPlaceOfOpenBook(const OpenedFile& file, const Ref<ZQEBook>& book,
                           const QPointer<UINavigationController>& stack, const Block& closed, int from) {
    Reader* open = readerIn(*stack);
    if (!open) return showReader(file, book, stack, closed, from);
    // Only a reader that closes saves its place, and the book that is asked for may be its own.
    open->closeReaderWithHideBlock([=, isOpen = isOpenIn(*stack, *book)](Reader* left) {
        // Closing has just written the reading place to the shelf, so the row is read again; the
        // book passed in would still have the old place. Without a row that book has to do.
        const Ref<ZQEBook> saved = isOpen ? ZQShelfInterface::eBookFromShelf(book->bookId) : nullptr;
        const Ref<ZQEBook> next = saved ? saved : book;
        popWithAllAbove(left);
        // Checked once more, since the row just read may differ from the book that was checked
        // before.
        if (stack && !isFetched(next)) showReader(file, next, stack, closed, from);
    });
}

// Expects that the right to read has been settled. Each early return leaves an open reader as it
// is. The channel list is fetched alongside and not waited for.
void openGrantedBook(const OpenedFile& file, const Ref<ZQEBook>& book, UIViewController* page,
                     const Block& closed, int from) {
    if (book->monthlyPaymentType != 0) MonthlyChannelRecord::shareInstance().loadGetUserChannelBookListJSON();
    const QPointer<UINavigationController> stack =
        stackOf(page) ? stackOf(page) : ZQRoute::route().navigationController();
    if (!stack) return;
    if (page && !stackOf(page)) dismissPopUpViewController(page);

    // The book that is open stays when nothing takes its place.
    const bool isOpen = isOpenIn(*stack, *book);
    // The book that is already open skips both the fetching and the question about a crash, and
    // goes on to be closed and shown anew.
    if (!isOpen && isFetched(book)) return;
    // The answer goes back through openBook, so the right to read is looked at again after the
    // user has taken his time.
    if (!isOpen && CrashNote::isLeftFor(preparedFilePath(*book)))
        return askWhetherToTryAgain(book, [=] { openBook(book, stack, closed, from); });
    const auto show = [=](const OpenedFile& file) { showInPlaceOfOpenBook(file, book, stack, closed, from); };
    if (book->isSerial()) awaitedFile = {}; // it comes at once, and nothing earlier in its place
    // A file opened earlier, as for a book from outside, is used as it is. Otherwise openFile
    // comes first and calls show later.
    file.kernel || book->isSerial() ? show(file) : openFile(book, stack, show);
}

// A tap that would lead to an offer is first put to the server, and the shelf's answer is judged
// again. When reading is still not allowed, tellWhyNot may yet end with a book to open. Without a
// page to ask on, nothing is offered.
void openBookWithFile(const OpenedFile& file, const Ref<ZQEBook>& book, UIViewController* page,
                      const Block& closed, int from) {
    if (tapOn(*book) != BookTap::Offers) return openGrantedBook(file, book, page, closed, from);
    UIViewController* here = page ? page : ZQRoute::route().navigationController();
    if (!here) return;
    const auto open = [=](const Ref<ZQEBook>& now) { openGrantedBook({}, now, here, closed, from); };
    const auto answer = coverScreenUntilLeft(here, ReadingRight::askAgain(book->bookId));
    answer.then(here, [=](const Ref<ZQEBook>& onShelf) {
        // The book may have no row on the shelf; then the one that was tapped is judged.
        const Ref<ZQEBook> now = onShelf ? onShelf : book;
        if (tapOn(*now) != BookTap::Offers) return open(now);
        ReadingRight::tellWhyNot(now, here).then(here, open);
    });
}

// The file is opened before the pages are uncovered, so a refused one leaves them as they were. A
// serial, or a book with a crash note, goes on without a file: openGrantedBook deals with both
// itself.
void openArrivedBook(const Ref<ZQEBook>& book) {
    constexpr double uncovering = 0.1; // what lay over the page has gone by then
    const auto show = [=](const OpenedFile& file) {
        uncoverPages();
        mainQueueAfter(uncovering, nullptr, [=] {
            // Read from the shelf after the delay: the row may have changed or gone meanwhile, and
            // without one nothing opens.
            if (const auto row = ZQShelfInterface::eBookFromShelf(book->bookId))
                openBookWithFile(file, row, ZQRoute::route().navigationController(), {}, Reader::FromShelf);
        });
    };
    const bool isAskedLater = book->isSerial() || CrashNote::isLeftFor(preparedFilePath(*book));
    isAskedLater ? show({}) : openFile(book, ZQRoute::route().navigationController(), show);
}
}

// A serial that may be another user's is claimed first, and the book that comes out of the claim
// is the one opened.
void openBook(const Ref<ZQEBook>& book, UIViewController* page, const Block& closed, int from) {
    UIViewController* here = page ? page : ZQRoute::route().navigationController();
    if (!here || !WholeSerials::mayBeAnothers(*book)) return openBookWithFile({}, book, page, closed, from);
    coverScreenUntilLeft(here, WholeSerials::claim(book)).then(here, [=](const Ref<ZQEBook>& now) {
        openBookWithFile({}, now, here, closed, from);
    });
}

void openHandedOverBook(const QString& file, const AsyncTask<Ref<ZQEBook>>& arrival) {
    const QPointer<UINavigationController> stack = ZQRoute::route().navigationController();
    const AwaitedFile wish{file, pageAskedOn(*stack)};
    // Set without a comparison, so any opening still under way loses its turn to the book that is
    // arriving.
    awaitedFile = wish;
    showLongWait(stack->topViewController(), arrival.withoutValue());
    arrival.then(nullptr, [=](const Ref<ZQEBook>& book) {
        if (awaitedFile != wish) return;
        // Cleared first, because openArrivedBook may set a wish of its own through openFile.
        awaitedFile = {};
        if (book && stack && pageAskedOn(*stack) == wish.page) openArrivedBook(book);
    });
}

void reopenLastBook() {
    if (!awaitedFile.path.isEmpty()) return; // the application was started with another one
    if (ZQBSUserDefaults::currentWhereToGoSetting() != ZQBSUserDefaults::LastReadBook) return;
    if (!ZQGlobal::isReadingWhenLastTerminate() || !ZQGlobal::isBookOpeningNormal()) return;
    const auto book = ZQShelfInterface::lastReadBook();
    // After a crash the book isn't opened unasked, and no question greets the user at the start.
    if (!book || CrashNote::isLeftFor(preparedFilePath(*book))) return;
    ZQGlobal::setIsReading(false); // until it has opened: a lost file is told of once, not at every start
    // Nor is he met by an offer: a book that may not be read just stays on the shelf.
    if (tapOn(*book) != BookTap::Offers) openBook(book, ZQRoute::route().navigationController());
}
