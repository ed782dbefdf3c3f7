/*
 * Builds the reader that fits a book, and keeps its reading times and the navigation bar in step
 * with its life on screen. Showing and closing only run the two blocks given at opening, so the
 * opener decides how the reader enters and leaves the stack. Loading notes the first reading, and
 * both ways of closing save the book's times first. The bar is hidden while the reader is visible
 * and comes back when it goes.
 */
#include "app/Services/Reading/ZQBaseReaderViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/Kernel/ZQCartoonKernel.h"
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50API/FollowBooks.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/ByHand.h"

namespace {

// The kind of import decides first. Otherwise only an e-book that is held whole counts as
// complete; a serial gives "tryRead" even when it is held whole.
QString ebookType(const ZQEBook& book) {
    if (book.importType == ZQEBook::Pdf) return "pdf";
    if (book.importType == ZQEBook::Txt) return "txt";
    return book.holding().isWhole() && book.getBookType() == MediaType::EBook ? "complete" : "tryRead";
}

// Runs once for each imported epub: a result other than NotProbed ends later calls at the first
// line. A file that can't be loaded leaves NotProbed, so the next opening tries again.
void probeForCartoon(ZQReadBook& book) {
    if (book.isSerial() || book.importType != ZQEBook::Epub || book.cartoonState != ZQEBook::NotProbed)
        return;
    const auto kernel = make<ZQCartoonKernel>();
    if (!kernel->loadDocumentWithFilePath(book.filePath)) return; // a better file may come
    book.cartoonState = kernel->isCartoon() ? ZQEBook::Cartoon : ZQEBook::NoCartoon;
}

// PDF is tested before the comic check. A comic that is read as training for a plan gets the
// ordinary reader, not the cartoon one.
QString readerFor(const ZQReadBook& book) {
    if (book.importType == ZQEBook::Pdf) return "ZQPDFViewController";
    return book.isComic() && !book.isReadPlanTraining ? "ZQCartoonViewController" : "ZQReaderViewController";
}

// A book that takes the application down before then is not opened again by itself at the next start.
void watchOpening() {
    constexpr double seconds = 3;
    // A crash after two seconds leaves this false in place; after three the timer has set it back.
    // The timer's block holds no reader, so closing the book early doesn't matter.
    ZQGlobal::setIsBookOpeningNormal(false);
    mainQueueAfter(seconds, nullptr, [] { ZQGlobal::setIsBookOpeningNormal(true); });
}
}

Ref<ZQBaseReaderViewController>
ZQBaseReaderViewController::openReaderWithReadBook(const Ref<ZQReadBook>& book, const ReaderBlock& showBlock,
                                                   const ReaderBlock& hideBlock, int from) {
    if (!book) return nullptr;
    const ByHand byHand(false); // a book opens without a network too
    if (!book->imported) ZQ50API::saveMediaCustomerSubscription(book->bookId);
    addReaderClick("openToRead", {{"ebookType", ebookType(*book)},
                                  {"referType", clickValueOfSource(from)},
                                  {"productId", book->bookId}});
    ZQReaderPlanManager::sharedReaderPlanManager().existTrainingProgress(*book);
    probeForCartoon(*book);

    // The class is made by its name, so this base needs no header of the readers derived from it.
    // A new kind of reader has to be named in readerFor.
    const auto reader = Classes::make<ZQBaseReaderViewController>(readerFor(*book));
    reader->book = book;
    reader->showBlock = showBlock;
    reader->hideBlock = hideBlock;
    reader->from = from;
    return reader;
}

void ZQBaseReaderViewController::show() {
    if (showBlock) showBlock(this);
}

// Saving comes first, while the reader is still in place, and hideBlock last, since it may take
// the reader off the stack. The base class's dismissal is called on purpose: the override here
// would save a second time.
void ZQBaseReaderViewController::close() {
    saveReadInfo();
    if (presentedViewController()) ZQViewController::dismissViewController(false);
    if (hideBlock) hideBlock(this);
}

// The new block replaces the one from the opening, which then doesn't run, nor does anything it
// would have called.
void ZQBaseReaderViewController::closeReaderWithHideBlock(const ReaderBlock& block) {
    hideBlock = block;
    close();
}

void ZQBaseReaderViewController::saveReadInfo() {
    book->lastReadTime = book->operationTime = serversTime();
    book->chapterNewIndex = 0;
    // A book without a row has an _id of 0 or less. Its times are set on the object, but neither
    // the shelf nor the group is touched.
    if (book->_id <= 0) return;
    book->saveToShelf();
    ZQShelfInterface::updateGroupOperationTimeWithGroupId(book->groupId);
}

// The first reading is stamped by the device's clock, the last by the server's time, so the two
// needn't agree to the second. isNew is cleared here, so a later opening keeps firstReadTime as it
// is.
void ZQBaseReaderViewController::saveFirstRead() {
    const double now = secondsSince1970();
    if (book->isNew || book->firstReadTime == 0) {
        book->isNew = 0;
        book->firstReadTime = now;
        ZQSyncManager::sharedManager().saveStartReadTime(qint64(now), book->bookId);
    }
    book->lastReadTime = book->operationTime = serversTime();
    book->saveToShelf();
}

void ZQBaseReaderViewController::viewDidLoad() {
    ZQViewController::viewDidLoad();
    noCareAD = allHideAD = true;
    extendedLayoutIncludesOpaqueBars = true; // its size, and so its pages, never depend on the bar
    if (!book) return;
    // The flag goes down before the first save, so a crash in the work that follows is caught too.
    watchOpening();
    saveFirstRead();
    // Who signs in while reading has come as far as the page in sight, or further.
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification, [this](const Notification&) {
        // The row is read afresh and only its progress is changed, so whatever else the login
        // altered in it survives. With 20 in the row and 35 in the reader the row becomes 35; with
        // 50 in the row it stays.
        const auto row = ZQDatabaseManager::getModelWithModelId<ZQEBook>(book->_id);
        if (!row || !navigationController() || row->readProgress >= book->readProgress) return;
        row->readProgress = book->readProgress;
        ZQDatabaseManager::updateModelWithModelObject(*row);
    });
}

void ZQBaseReaderViewController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    // Kept for the way out: a popped reader may no longer have a navigationController, yet the bar
    // must be restored on that stack.
    navigation = navigationController();
    setFillsScreen(true);
}

void ZQBaseReaderViewController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    // While something is presented over the reader it is only covered, so the bar stays hidden
    // until it is left for good.
    if (!presentedViewController()) setFillsScreen(false);
}

// A reader that is covered doesn't hear of it when a link puts another page in its place, which needs the
// bar.
void ZQBaseReaderViewController::viewDidDisappear(bool animated) {
    ZQViewController::viewDidDisappear(animated);
    if (presentedViewController()) setFillsScreen(false);
}

void ZQBaseReaderViewController::didMoveToParentViewController(UIViewController* parent) {
    ZQViewController::didMoveToParentViewController(parent);
    // A null parent means the reader has been taken out of its stack, so one line serves both
    // entering and leaving.
    ZQGlobal::setIsReading(parent != nullptr);
}

// The swipe back is disabled together with the bar, because it would pop the reader without close
// and so without saving.
void ZQBaseReaderViewController::setFillsScreen(bool fills) {
    if (!navigation) return;
    navigation->setNavigationBarHidden(fills);
    navigation->interactivePopGestureRecognizer()->setEnabled(!fills);
}

// This way off the screen doesn't pass through close, so it has to save by itself.
void ZQBaseReaderViewController::dismissViewController(bool animated, const Completion& completion) {
    saveReadInfo();
    ZQViewController::dismissViewController(animated, completion);
}

#include "moc_ZQBaseReaderViewController.cpp"
