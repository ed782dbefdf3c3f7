/*
 * Shows the stored books as a grid and turns a tap into reading, a pause or resumption of the
 * download, or removal. The list read from the database is what the data source, the taps and the
 * removal share, so list and grid must change together. Appearing always reads it anew; a
 * notification does so only when the stored rows differ from the shown ones. After either,
 * showState brings the empty view and the edit buttons into line with the list.
 */
#include "app/UserCenter/Shelf/Page/ZQBookShelfViewController.h"

#include "app/Home/HomeBusiness.h"
#include "app/Home/Tab/RecentBookOpening.h"
#include "app/Reader/ZQReaderBookHandler.h"
#include "app/UserCenter/Shelf/Download/DownloadFailures.h"
#include "app/UserCenter/Shelf/Download/ZQDownloadHandler.h"
#include "app/UserCenter/Shelf/Monthly/MonthlyRight.h"
#include "app/UserCenter/Shelf/Notifications.h"
#include "app/UserCenter/Shelf/Page/BookShelfCell.h"
#include "app/UserCenter/Shelf/ZQShelfInterface.h"
#include "app/UserCenter/Wallet/Notifications.h"
#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/layoutfiles/LayoutFile.h"

REGISTER_CLASS(ZQBookShelfViewController)

namespace {
// On a narrow screen the covers shrink below their natural size rather than go below this count.
constexpr int fewestColumns = 3;

// As many columns as covers of about their natural size fill.
QSizeF itemSizeFor(double width, double gap) {
    // With n columns there are n - 1 gaps, so one gap is added to the width before dividing. Were
    // the cover 90 wide, a width of 360 with gaps of 15 would give int(375 / 105) = 3 columns,
    // each floor(375 / 3 - 15) = 110 wide. The lower bound of 1 keeps the size positive when the
    // width is still zero.
    const QSizeF cover = BookCoverView::coverSize;
    const int columns = std::max(fewestColumns, int((width + gap) / (cover.width() + gap)));
    const double itemWidth = std::max(1.0, std::floor((width + gap) / columns - gap));
    return {itemWidth, std::round(itemWidth * cover.height() / cover.width()) + BookShelfCell::captionHeight};
}

// The row as it is now. A download that the end of the program broke off goes on.
Ref<ZQEBook> withRunningDownload(const Ref<ZQEBook>& shown) {
    // The stored row replaces the one in the list, whose download state may be old. Without a
    // stored row the shown one is returned, so the caller never gets null.
    const Ref<ZQEBook> row = ZQShelfInterface::eBookFromShelf(shown->bookId);
    if (!row) return shown;
    if (row->downloadState == ZQEBook::Waiting || row->downloadState == ZQEBook::Downloading)
        ZQShelfInterface::downloadBookWithEbook(row);
    return row;
}

// Goes through the meta object instead of naming fields, so a property added to ZQEBook is
// compared too.
bool areEqual(const Ref<ZQEBook>& book, const Ref<ZQEBook>& other) {
    return std::ranges::all_of(ownProperties(ZQEBook::staticMetaObject), [&](const QString& name) {
        return book->valueForKey(name) == other->valueForKey(name);
    });
}
}

void ZQBookShelfViewController::loadView() {
    LayoutFile::named("ZQBookShelfViewController")->loadOwner(*this);
}

void ZQBookShelfViewController::buildData() {
    ZQTabBarViewController::buildData();
    for (const QString& change :
         {UserDidLoginNotification, UserDidLogoutNotification, TouristLoginFinish, BookShelfRefresh,
          DownloadBookFileCompletedNotification, BorrowRenewBookSuccessNotification})
        NotificationCenter::shared().addObserver(this, change,
                                                 [this](const Notification&) { reloadIfChanged(); });
}

void ZQBookShelfViewController::buildUI() {
    ZQTabBarViewController::buildUI();
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    tellOfDownloadFailures(this);
}

UIScrollView* ZQBookShelfViewController::scrollView() {
    // The collection view comes from the layout file, so the view has to be loaded before it is
    // handed out.
    loadViewIfNeeded();
    return collectionView.get();
}

void ZQBookShelfViewController::layoutUI() {
    auto* grid = static_cast<UICollectionViewFlowLayout*>(collectionView->collectionViewLayout());
    const double width = view()->width() - grid->sectionInset().left() - grid->sectionInset().right();
    grid->setItemSize(itemSizeFor(width, grid->minimumInteritemSpacing()));
}

void ZQBookShelfViewController::viewWillAppear(bool animated) {
    ZQTabBarViewController::viewWillAppear(animated);
    // Editing ends with each appearance, and before the reload, so that the new cells come without
    // removal buttons.
    isEditing = false;
    reloadBooks();
}

void ZQBookShelfViewController::reloadBooks() {
    // Zero stands for a shelf that was empty. The grid jumps to the top only when another book has
    // come first, say id 9 where 7 was; filling an empty shelf or emptying a full one leaves the
    // position alone.
    const qint64 firstBefore = books.isEmpty() ? 0 : books.first()->_id;
    books = ZQDatabaseManager::getAllEBooks();
    collectionView->reloadData();
    showState();
    const bool hasNewFirst = firstBefore != 0 && !books.isEmpty() && books.first()->_id != firstBefore;
    if (hasNewFirst) collectionView->setContentOffset({0, -collectionView->contentInset().top()}, false);
}

// A guest's login ends at any moment, and new cells would lose the tap that is under way.
void ZQBookShelfViewController::reloadIfChanged() {
    // The lists are compared pair by pair, so a changed order or count leads to a reload as well
    // as a changed field.
    if (!std::ranges::equal(books, ZQDatabaseManager::getAllEBooks(), areEqual)) reloadBooks();
}

void ZQBookShelfViewController::setIsEditing(bool editing) {
    isEditing = editing;
    // Before the view is loaded there is no grid to update; the flag is kept.
    if (isViewLoaded()) showState();
}

void ZQBookShelfViewController::showState() {
    if (books.isEmpty()) isEditing = false;
    emptyView->setHidden(!books.isEmpty());
    // Only visible cells are updated here; the others get the flag in cellForItem when they scroll
    // in. The cast passes over the store cell.
    for (UICollectionViewCell* cell : collectionView->visibleCells()) {
        if (auto* bookCell = qobject_cast<BookShelfCell*>(cell)) bookCell->setIsEditing(isEditing);
    }
}

int ZQBookShelfViewController::numberOfItemsInSection(UICollectionView*, int) {
    // The extra item is the way to the store: 5 books make 6 items. An empty shelf has none, as
    // the empty view takes its place.
    return books.isEmpty() ? 0 : int(books.size()) + 1;
}

Ref<UICollectionViewCell> ZQBookShelfViewController::cellForItem(UICollectionView*, const NSIndexPath& path) {
    // The index of the store item is one past the list, for which value() gives null.
    const Ref<ZQEBook> book = books.value(path.row);
    if (!book) return collectionView->dequeueReusableCell("Store");
    const Ref<UICollectionViewCell> cell = collectionView->dequeueReusableCell("Book");
    auto& bookCell = static_cast<BookShelfCell&>(*cell);
    bookCell.showBook(ZQShelfInterface::isReadyToOpen(*book) ? *book : *withRunningDownload(book));
    bookCell.setIsEditing(isEditing);
    // The handler holds the book, not its index, because a removal shifts the indexes of the cells
    // after it.
    bookCell.removalHandler = [this, book] { askToRemove(book); };
    return cell;
}

void ZQBookShelfViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    collectionView->deselectItem(path, false);
    const Ref<ZQEBook> book = books.value(path.row);
    if (!book) return gotoBookStore();
    isEditing ? askToRemove(book) : tapBook(path);
}

void ZQBookShelfViewController::gotoBookStore() { ZQRoute::route().popToBookStore(); }

void ZQBookShelfViewController::tapBook(const NSIndexPath& path) {
    // The row may have changed since the shelf was shown.
    const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(books[path.row]->bookId);
    if (!book) return reloadBooks();
    // The order decides: an expired loan comes before the download state, so it leads to the
    // renewal even if the file isn't complete. The monthly right is checked last, just before the
    // reader opens.
    if (HomeBusiness::bookStatus(*book) == HomeBusiness::LoanExpired) {
        RecentBookOpening::readerBook(book, *this); // offers the renewal
    } else if (!ZQShelfInterface::isReadyToOpen(*book)) {
        ZQShelfInterface::pauseOrResumeDownload(book);
        // A cell that has scrolled away is null here and needs no update.
        if (auto* cell = qobject_cast<BookShelfCell*>(collectionView->cellForItem(path)))
            cell->showBook(*book);
    } else if (MonthlyRight::verifyMonthlyPaymentRight(book, this)) {
        make<ZQReaderBookHandler>()->openBookWithEBook(book, this);
    }
}

void ZQBookShelfViewController::askToRemove(const Ref<ZQEBook>& book) {
    const QString question = "确定将《" + book->name + "》移出书架吗？\n图书文件、书签和笔记将一并删除。";
    const QVariantMap texts{
        {"title", "移出书架"}, {"message", question}, {"left", "取消"}, {"right", "移出"}};
    const auto answered = [this, book](AlertContentView::Button button) {
        if (button == AlertContentView::RightButton) remove(*book);
    };
    AlertPopupController::showView(AlertPopupController::confirmView, texts,
                                   AlertContentView::buttonCommand(this, answered));
}

void ZQBookShelfViewController::remove(const ZQEBook& book) {
    // The stored record goes first, then the list and the grid follow.
    ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(book.bookId);
    const auto place =
        std::ranges::find(books, book._id, [](const Ref<ZQEBook>& other) { return other->_id; });
    // The list may have been replaced while the question was open, and a book that still exists
    // must stay visible. In both cases the database decides.
    if (place == books.end() || ZQShelfInterface::isBookExist(book.bookId)) return reloadBooks();
    const int item = int(place - books.begin());
    books.removeAt(item);
    // With the last book the store item goes too, so the count falls from 2 to 0 and deleting a
    // single item wouldn't match it.
    if (books.isEmpty()) return reloadBooks();
    // The list must already be shorter here, as the grid asks for the new count.
    collectionView->deleteItems({NSIndexPath{0, item}});
    showState();
}

#include "moc_ZQBookShelfViewController.cpp"
