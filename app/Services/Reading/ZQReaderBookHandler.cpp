/*
 * Leads from a book to its reader on a navigation stack: checks the right to read, finds the
 * stack, prepares the file and pushes the reader. There is one reader to a stack, so one that is
 * open is closed first, and its hide block shows the next. The stack is held weakly by the blocks,
 * as it may be gone when they run.
 */
#include "app/Services/Reading/ZQReaderBookHandler.h"

#include "app/Common/ZQBSUserDefaults.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/YCFileManager.h"
#include "platform/core/Log.h"

namespace {
using Reader = ZQBaseReaderViewController;

constexpr double transitionDuration = 0.3;

// The path is returned even if nothing lies there. Only serials get a folder made; for other books
// the lack is just logged.
QString preparedFilePath(const ZQEBook& book) {
    const QString path = ZQBookFileManager::filePathOfEBook(book);
    if (book.imported || book.importType == ZQEBook::Preset || YCFileManager::exist(path)) return path;
    if (book.type == ZQEBook::WholeSerial || book.type == ZQEBook::SerialByChapter)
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

Reader* readerIn(const UINavigationController& stack) {
    // The root page is skipped, since popWithAllAbove needs a page below the reader to return to.
    for (const auto& page : stack.viewControllers().mid(1)) {
        if (auto* reader = qobject_cast<Reader*>(page.get())) return reader;
    }
    return nullptr;
}

void popWithAllAbove(Reader* reader) {
    UINavigationController* stack = reader->navigationController();
    const qsizetype place = stack ? stack->viewControllers().indexOf(reader) : -1;
    // With the reader at place 2 of four pages, the stack goes back to place 1, dropping the
    // reader and the page above it. A reader that is not in the stack gives -1 and nothing
    // happens.
    if (place > 0) stack->popToViewController(stack->viewControllers()[place - 1].get(), false);
}

// The movement comes from this layer transition alone, so the push or pop that goes with it must
// be unanimated.
void slide(UINavigationController& stack, CATransition::Direction direction) {
    const auto transition = make<CATransition>(CATransition::Push, direction);
    transition->duration = transitionDuration;
    transition->timing = TimingCurve::easeInOut();
    stack.view()->layer()->addAnimation(transition);
}

void showReader(const ZQEBook& book, const QPointer<UINavigationController>& stack,
                const ZQReaderBookHandler::DismissHandler& dismissHandler, int from) {
    const auto show = [stack](Reader* reader) {
        if (!stack) return;
        slide(*stack, CATransition::FromTop);
        stack->pushViewController(reader, false);
    };
    const auto hide = [stack, dismissHandler](Reader* reader) {
        if (stack) slide(*stack, CATransition::FromBottom);
        popWithAllAbove(reader);
        if (dismissHandler) dismissHandler();
    };
    const auto readBook = ZQReadBook::readBookWithEBook(book);
    // Must be set before the reader is made, because the probe for cartoons loads this file.
    readBook->filePath = preparedFilePath(book);
    Reader::openReaderWithReadBook(readBook, show, hide, from)->show();
    ZQBSUserDefaults::setLastReadBookID(book.bookId);
}
}

void ZQReaderBookHandler::openBookWithEBook(const Ref<ZQEBook>& book, UIViewController* page,
                                            const DismissHandler& dismissHandler, int from,
                                            const RefreshHandler& refresh) {
    // Set before the check, since a purchase offered by it may need this page to present the
    // recharge page.
    currentViewController = page;
    if (!verifyReadPlanBook(book, refresh)) return;
    // A pop-up lies in no stack, so the application's own is used and the pop-up dismissed below.
    const QPointer<UINavigationController> stack =
        stackOf(page) ? stackOf(page) : ZQRoute::route().navigationController();
    if (!stack) return;
    if (page && !stackOf(page)) dismissPopUpViewController(page);

    Reader* open = readerIn(*stack);
    if (!open) return showReader(*book, stack, dismissHandler, from);
    // Only a reader that closes saves its place, and the book that is asked for may be its own.
    open->closeReaderWithHideBlock([=](Reader* closed) {
        // The closing reader has just saved, so the caller's object may be out of date; the row is
        // read again. Ids of 0 don't count, or two books without a row would pass for the same.
        const bool isSameRow = book->_id > 0 && closed->book->_id == book->_id;
        const Ref<ZQEBook> saved = isSameRow ? ZQShelfInterface::eBookFromShelf(book->bookId) : nullptr;
        popWithAllAbove(closed);
        if (stack) showReader(saved ? *saved : *book, stack, dismissHandler, from);
    });
}

#include "moc_ZQReaderBookHandler.cpp"
