#include "app/Services/Reading/OpenBook.h"

#include "app/Common/ZQBSUserDefaults.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/DamagedFile.h"
#include "app/Services/Reading/PlanRight.h"
#include "app/Services/Reading/ReadingRight.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/YCFileManager.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/network/Reachability.h"

namespace {
using Reader = ZQBaseReaderViewController;

// A sample of what he owns, or what his plan brings, is of no use to him.
bool comesWhole(const ZQEBook& book) {
    return PlanRight::bringsWhole(book) ||
           (ZQShelfInterface::isTrialOfOwnBook(book) && Reachability::shared().isReachable());
}

void fetchWhole(const Ref<ZQEBook>& book) {
    ZQHUD::alertWithMessage("《" + book->name + "》下载中...");
    ZQDownloadManager::defaultManager().discardDownloadsOfBook(*book);
    ZQShelfInterface::downloadAsBought(book);
    NotificationCenter::shared().post(BookShelfRefresh);
}

constexpr double transitionDuration = 0.3;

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

Reader* readerIn(const UINavigationController& stack) {
    for (const auto& page : stack.viewControllers().mid(1)) {
        if (auto* reader = qobject_cast<Reader*>(page.get())) return reader;
    }
    return nullptr;
}

void popWithAllAbove(Reader* reader) {
    UINavigationController* stack = reader->navigationController();
    const qsizetype place = stack ? stack->viewControllers().indexOf(reader) : -1;
    if (place > 0) stack->popToViewController(stack->viewControllers()[place - 1].get(), false);
}

void slide(UINavigationController& stack, CATransition::Direction direction) {
    const auto transition = make<CATransition>(CATransition::Push, direction);
    transition->duration = transitionDuration;
    transition->timing = TimingCurve::easeInOut();
    stack.view()->layer()->addAnimation(transition);
}

QPointer<UIAlertView> refusal; // of a file, over whatever was open

void showReader(const Ref<ZQEBook>& book, const QPointer<UINavigationController>& stack, const Block& closed,
                int from) {
    const auto show = [stack](Reader* reader) {
        if (!stack) return;
        slide(*stack, CATransition::FromTop);
        stack->pushViewController(reader, false);
    };
    const auto hide = [stack, closed](Reader* reader) {
        if (stack) slide(*stack, CATransition::FromBottom);
        popWithAllAbove(reader);
        if (closed) closed();
    };
    const auto readBook = ZQReadBook::readBookWithEBook(*book);
    readBook->filePath = preparedFilePath(*book);
    Reader::openReaderWithReadBook(readBook, show, hide, from)->show();
    ZQBSUserDefaults::setLastReadBookID(book->bookId);
}
}

bool canBeRead(const ZQEBook& book) {
    withdraw(refusal);
    if (book.isSerial()) return true;
    const auto file = ZQKernel::kernelByLoadingDocumentPath(preparedFilePath(book));
    const QString objection = objectionToFile(file.get(), book);
    if (objection.isEmpty()) return true;
    ZQShelfInterface::discardUnreadableFile(book.bookId);
    NotificationCenter::shared().post(BookShelfRefresh);
    refusal = askInAlert(nullptr, objection, {}, {{"确定"}}).get();
    return false;
}

namespace {
void openGrantedBook(const Ref<ZQEBook>& book, UIViewController* page, const Block& closed, int from) {
    if (book->monthlyPaymentType != 0) MonthlyChannelRecord::shareInstance().loadGetUserChannelBookListJSON();
    const QPointer<UINavigationController> stack =
        stackOf(page) ? stackOf(page) : ZQRoute::route().navigationController();
    if (!stack) return;
    if (page && !stackOf(page)) dismissPopUpViewController(page);

    Reader* open = readerIn(*stack);
    const bool isOpen = open && book->_id > 0 && open->book->_id == book->_id;
    // The book that is open stays when nothing takes its place.
    if (!isOpen && comesWhole(*book)) return fetchWhole(book);
    if (!isOpen && !canBeRead(*book)) return;
    if (!open) return showReader(book, stack, closed, from);
    // Only a reader that closes saves its place, and the book that is asked for may be its own.
    open->closeReaderWithHideBlock([=](Reader* left) {
        const Ref<ZQEBook> saved = isOpen ? ZQShelfInterface::eBookFromShelf(book->bookId) : nullptr;
        const Ref<ZQEBook> next = saved ? saved : book;
        popWithAllAbove(left);
        if (comesWhole(*next)) return fetchWhole(next);
        if (stack) showReader(next, stack, closed, from);
    });
}

// A loan that had run out before its book was here comes now.
bool isOnItsWay(const Ref<ZQEBook>& book) {
    if (book->isSerial() || book->_id <= 0 || ZQShelfInterface::isReadyToOpen(*book)) return false;
    ZQShelfInterface::downloadBookWithEbook(book);
    return true;
}
}

void openBook(const Ref<ZQEBook>& book, UIViewController* page, const Block& closed, int from) {
    if (ReadingRight::mayRead(*book)) return openGrantedBook(book, page, closed, from);
    UIViewController* here = page ? page : ZQRoute::route().navigationController();
    if (!here) return;
    const auto answer = coverScreenWhile(here, ReadingRight::askAgain(book->bookId));
    answer.then(here, [=](const Ref<ZQEBook>& onShelf) {
        const Ref<ZQEBook> now = onShelf ? onShelf : book;
        if (!ReadingRight::mayRead(*now)) return ReadingRight::tellWhyNot(now, here);
        if (!isOnItsWay(now)) openGrantedBook(now, here, closed, from);
    });
}

void reopenLastBook() {
    if (ZQBSUserDefaults::currentWhereToGoSetting() != ZQBSUserDefaults::LastReadBook) return;
    if (!ZQGlobal::isReadingWhenLastTerminate() || !ZQGlobal::isBookOpeningNormal()) return;
    const auto book = ZQShelfInterface::lastReadBook();
    if (book && ReadingRight::mayRead(*book)) openBook(book, ZQRoute::route().navigationController());
}
