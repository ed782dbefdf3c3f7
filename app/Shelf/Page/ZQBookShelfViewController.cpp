/*
 * Shows books and groups as a grid or a list and handles opening, downloading, choosing, moving
 * and removing them. Items come from itemsToShow(); showItems() stores them, trims the selection,
 * redraws and ends in showState(), which brings marks, title and bars in line with items,
 * selection and isEditing. Notifications take the way through reloadIfChanged(), which redraws
 * only when something differs. A change to chosen books goes through finishEditing(), which
 * applies it, leaves editing and reads the items again.
 */
#include "app/Shelf/Page/ZQBookShelfViewController.h"

#include "app/Common/ZQBSUserDefaults.h"
#include "app/Services/Library/Download/DownloadFailures.h"
#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Reading/BookTap.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Shelf/Groups/ShelfGroupCell.h"
#include "app/Shelf/Groups/ShelfGroupController.h"
#include "app/Shelf/Groups/ShelfGroupPickerController.h"
#include "app/Shelf/Page/BookShelfCell.h"
#include "app/Shelf/Page/ShelfPanel.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/DoubleTap.h"
#include "platform/ui/layoutfiles/LayoutFile.h"

REGISTER_CLASS(ZQBookShelfViewController)

namespace {
// On a narrow page the covers shrink rather than the columns becoming fewer.
constexpr int fewestColumns = 3;
constexpr double listMargin = 10; // above its first row

// As many columns as covers of about their natural size fill.
QSizeF itemSizeFor(double width, double gap) {
    const QSizeF cover = BookCoverView::coverSize;
    // n columns have n - 1 gaps, and one more gap on the width turns this into a plain division:
    // with covers 100 wide, gaps of 20 and a width of 460, 480 / 120 gives 4 columns.
    const int columns = std::max(fewestColumns, int((width + gap) / (cover.width() + gap)));
    // Rounded down so that the columns still fit the row: a width of 350 with gaps of 20 and 3
    // columns gives 103.3, so 103. The lower limit covers a view that has no width yet.
    const double itemWidth = std::max(1.0, std::floor((width + gap) / columns - gap));
    // Only the picture grows with the width; the caption keeps its fixed height.
    return {itemWidth, std::round(itemWidth * cover.height() / cover.width()) + ShelfItemCell::captionHeight};
}

// The row as it is now. A download that the end of the program broke off goes on.
Ref<ZQEBook> withRunningDownload(const Ref<ZQEBook>& shown) {
    // cellForItem() comes here for books whose file isn't here, so the cell shows the present
    // state of the download and not the one read with the items.
    const Ref<ZQEBook> row = ZQShelfInterface::eBookFromShelf(shown->bookId);
    if (!row) return shown;
    if (row->downloadState == ZQEBook::Waiting || row->downloadState == ZQEBook::Downloading)
        ZQShelfInterface::downloadBookWithEbook(row);
    return row;
}

// Goes through the properties by name, so one that is added to the list later is compared without
// a change here.
bool areEqual(const Ref<ZQEBook>& book, const Ref<ZQEBook>& other) {
    return std::ranges::all_of(ownProperties(ZQEBook::staticMetaObject), [&](const QString& name) {
        return book->valueForKey(name) == other->valueForKey(name);
    });
}

// The books are compared in their order too, so a new order inside a group counts as a difference.
bool lookEqual(const ShelfItem& item, const ShelfItem& other) {
    return item.id() == other.id() && item.name() == other.name() &&
           std::ranges::equal(item.books, other.books, areEqual);
}

// What is shown already keeps its place: a book that has come stays where it was tapped.
ShelfItems inPlacesOf(const ShelfItems& shown, const ShelfItems& items) {
    // The content comes from the new items and the place from the shown ones: if A, B, C is shown
    // and C, A, B is read, the result is A, B, C with the new data.
    QHash<qint64, ShelfItem> found;
    for (const ShelfItem& item : items)
        found[item.id()] = item;
    ShelfItems placed;
    for (const ShelfItem& item : shown)
        if (found.contains(item.id())) placed << found[item.id()];
    // An added item has no old place, so the sizes differ and the new order is taken as a whole. A
    // removed one just drops out: A, B, C without B stays A, C.
    return placed.size() == items.size() ? placed : items;
}

// A group adds the ids of its books, since the selection is kept by book.
QStringList idsOf(const ShelfItems& items) {
    QStringList ids;
    for (const ShelfItem& item : items)
        ids << item.bookIds();
    return ids;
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
    // showState() puts the selection's title in its place during editing and needs this one
    // afterwards.
    restingTitle = title();
    tellOfDownloadFailures(this);
}

UIScrollView* ZQBookShelfViewController::scrollView() {
    // The collection view comes with the layout file, so a caller who asks early has the view
    // loaded first.
    loadViewIfNeeded();
    return collectionView.get();
}

void ZQBookShelfViewController::standBelowHeader() {
    // Without this, a long press on a cell would start editing.
    offersEditing = false;
    loadViewIfNeeded();
    auto* grid = static_cast<UICollectionViewFlowLayout*>(collectionView->collectionViewLayout());
    // Added to the inset that is there, so this is to be called once for a page.
    grid->setSectionInset(grid->sectionInset() + UIEdgeInsets(0, headerHeight, 0, 0));
    emptyViewTop->setConstant(headerHeight);
}

void ZQBookShelfViewController::layoutUI() {
    auto* grid = static_cast<UICollectionViewFlowLayout*>(collectionView->collectionViewLayout());
    // The side margins don't belong to the columns.
    const double width = view()->width() - grid->sectionInset().left() - grid->sectionInset().right();
    grid->setItemSize(itemSizeFor(width, grid->minimumInteritemSpacing()));
}

QSizeF ZQBookShelfViewController::sizeForItem(UICollectionView* grid, UICollectionViewFlowLayout* layout,
                                              const NSIndexPath&) {
    return ZQBSUserDefaults::showsShelfAsList() ? QSizeF(grid->width(), ShelfItemCell::rowHeight)
                                                : layout->itemSize();
}

UIEdgeInsets ZQBookShelfViewController::insetForSection(UICollectionView*, UICollectionViewFlowLayout* layout,
                                                        int) {
    const UIEdgeInsets inset = layout->sectionInset();
    if (!ZQBSUserDefaults::showsShelfAsList()) return inset;
    // The rows reach from edge to edge. The top gives up a share as large as the side margin and
    // gets listMargin instead, while room made for a header stays: 96 at the top and 16 at the
    // left give 90.
    return {0, inset.top() - inset.left() + listMargin, 0, inset.bottom()};
}

double ZQBookShelfViewController::minimumLineSpacingForSection(UICollectionView*,
                                                               UICollectionViewFlowLayout* layout, int) {
    return ZQBSUserDefaults::showsShelfAsList() ? 0 : layout->minimumLineSpacing();
}

void ZQBookShelfViewController::viewWillAppear(bool animated) {
    ZQTabBarViewController::viewWillAppear(animated);
    // Ends editing first, so that the reload draws the cells without marks and with the usual bar.
    setIsEditing(false);
    reloadBooks();
}

// Takes the order just as itemsToShow() gives it, unlike reloadIfChanged(), which holds on to the
// places shown.
void ZQBookShelfViewController::reloadBooks() { showItems(itemsToShow()); }

void ZQBookShelfViewController::showItems(const ShelfItems& now) {
    // 0 stands for a shelf that was empty, whose first filling doesn't count as a new first item.
    const qint64 firstBefore = items.isEmpty() ? 0 : items.first().id();
    items = now;
    // Otherwise books that are no longer shown would still be counted in the title and be moved or
    // removed with the rest.
    selection.keepOnly(idsOf(items));
    // items is set before this, because leaving editing redraws the cells from it.
    if (items.isEmpty()) setIsEditing(false);
    collectionView->reloadData();
    showState();
    const bool hasNewFirst = firstBefore != 0 && !items.isEmpty() && items.first().id() != firstBefore;
    // A different first item, for instance after sorting, takes the grid back to its top, which
    // lies at minus the inset. In other cases the user's position is left alone.
    if (hasNewFirst) collectionView->setContentOffset({0, -collectionView->contentInset().top()}, false);
}

// A guest's login ends at any moment, and new cells would lose the tap that is under way.
void ZQBookShelfViewController::reloadIfChanged() {
    const ShelfItems now = inPlacesOf(items, itemsToShow());
    if (!std::ranges::equal(items, now, lookEqual)) showItems(now);
}

void ZQBookShelfViewController::setIsEditing(bool editing) {
    // Stores the new value and compares the old one in a single step. A repeated call must end
    // here, or it would drop the selection and change the inset below a second time.
    if (std::exchange(isEditing, editing) == editing) return;
    selection = {};
    // Flag and selection are valid without a view; all that follows needs its parts.
    if (!isViewLoaded()) return;
    setWayOut(*view(), this, editing ? [this] { setIsEditing(false); } : std::function<void()>());
    UIEdgeInsets inset = collectionView->contentInset();
    // Lets the last books be scrolled clear of the edit bar. The same height is added and taken
    // off, so an inset from elsewhere survives: with a bar of 50, 34 becomes 84 and then 34 again.
    inset.setBottom(inset.bottom() + (editing ? 1 : -1) * editBar->height());
    collectionView->setContentInset(inset);
    // The store cell comes and goes with editing, so the number of cells changes and new marks
    // alone wouldn't do.
    collectionView->reloadData();
    showState();
}

void ZQBookShelfViewController::showState() {
    emptyView->setHidden(!items.isEmpty());
    for (const NSIndexPath& path : collectionView->indexPathsForVisibleItems()) {
        // The store cell's row lies past the end of items, so it must fail this cast, or
        // items[path.row] would reach too far.
        if (auto* cell = qobject_cast<ShelfItemCell*>(collectionView->cellForItem(path)))
            cell->showChoice(isEditing, isChosen(items[path.row]));
    }
    editBar->setHidden(!isEditing);
    setTitle(isEditing ? selection.title() : restingTitle);
    // Each branch has to set both sides of the bar: an override of showBarItems() that leaves one
    // out would keep a button from editing there.
    isEditing ? showEditing() : showBarItems();
}

void ZQBookShelfViewController::showEditing() {
    const UITabBar* tabs = tabBar(this);
    // A negative constant lifts the edit bar by the height of the tab bar, where the page has one.
    editBarBottom->setConstant(tabs ? -tabs->height() : 0);
    for (const auto& button : std::as_const(editButtons)) {
        button->setEnabled(!selection.bookIds.isEmpty());
        button->setAlpha(button->isEnabled() ? 1 : 0.5);
    }
    const auto finish = [this](UIBarButtonItem*) { setIsEditing(false); };
    const auto toggleAll = [this](UIBarButtonItem*) {
        selection.toggleAll(idsOf(items));
        showState();
    };
    navigationItem()->setLeftBarButtonItem(itemWithTitle("取消", this, finish));
    // Its words depend on the selection, so the button is made anew with each change of it.
    navigationItem()->setRightBarButtonItem(
        itemWithTitle(selection.buttonTitle(idsOf(items)), this, toggleAll));
}

int ZQBookShelfViewController::numberOfItemsInSection(UICollectionView*, int) {
    // One more cell leads to the store, but not on an empty shelf, during editing or where
    // leadsToStore() says no.
    const bool hasWayToStore = !items.isEmpty() && !isEditing && leadsToStore();
    return int(items.size()) + hasWayToStore;
}

Ref<UICollectionViewCell> ZQBookShelfViewController::cellForItem(UICollectionView*, const NSIndexPath& path) {
    // Grid and list have cells of their own, so the names differ: "Book" and "BookRow", and
    // likewise for groups and the store.
    const QString shape = ZQBSUserDefaults::showsShelfAsList() ? "Row" : "";
    // Has to come before items[path.row], as the store cell has no item.
    if (path.row >= items.size()) return collectionView->dequeueReusableCell("Store" + shape);
    const ShelfItem& item = items[path.row];
    // The name asked for here must belong to a cell of the class that the casts below assume,
    // because static_cast doesn't check it.
    const auto reused = collectionView->dequeueReusableCell((item.group ? "Group" : "Book") + shape);
    auto& cell = static_cast<ShelfItemCell&>(*reused);
    if (item.group) {
        static_cast<ShelfGroupCell&>(cell).showGroup(item);
    } else {
        // An item without a group has to hold a book, or first() has nothing to return.
        const Ref<ZQEBook>& book = item.books.first();
        static_cast<BookShelfCell&>(cell).showBook(book->holding().isHere ? *book
                                                                          : *withRunningDownload(book));
    }
    cell.showChoice(isEditing, isChosen(item));
    // Captures a copy of the item, because items may be replaced while the cell is in use. It is
    // set at each filling, so a reused cell doesn't act for its former item.
    cell.longPressHandler = [this, item] {
        if (!offersEditing || isEditing) return;
        // Empties the selection, so it has to come before choose().
        setIsEditing(true);
        choose(item);
    };
    return reused;
}

void ZQBookShelfViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    collectionView->deselectItem(path, false);
    if (path.row >= items.size()) return gotoBookStore();
    const ShelfItem& item = items[path.row];
    // During editing, a tap marks a group as a whole instead of opening it.
    if (isEditing) return choose(item);
    if (!item.group) return tapBook(path);
    const auto group = make<ShelfGroupController>();
    // Set before the page is pushed, since it finds its name and books by this id.
    group->groupId = item.group->_id;
    ZQRoute::route().pushView(group);
}

void ZQBookShelfViewController::gotoBookStore() { ZQRoute::route().popToBookStore(); }

void ZQBookShelfViewController::tapBook(const NSIndexPath& path) {
    // The row may have changed since the shelf was shown.
    const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(items[path.row].books.first()->bookId);
    // The book has left the shelf: the tap is dropped and the items are read again.
    if (!book) return reloadBooks();
    if (!mustComeFirst(*book)) return openBook(book, this);
    // The second tap would undo the first, for example by pausing a download that has just begun.
    // Opening a book isn't affected, as that is settled above.
    if (isSecondOfDoubleTap) return;
    fetchOrPause(book);
    // Shows the new state without a reload, which would replace the cells; one that has gone out
    // of sight is skipped.
    if (auto* cell = qobject_cast<BookShelfCell*>(collectionView->cellForItem(path))) cell->showBook(*book);
}

bool ZQBookShelfViewController::isChosen(const ShelfItem& item) const {
    return std::ranges::all_of(item.bookIds(), [&](const QString& id) { return selection.contains(id); });
}

// A group is chosen with all its books.
void ZQBookShelfViewController::choose(const ShelfItem& item) {
    const bool wasChosen = isChosen(item);
    // Flips only those ids that stand as the whole did. With one of three books chosen, the group
    // isn't chosen, so the other two are added; with all three chosen, all three are taken out.
    for (const QString& id : item.bookIds())
        if (selection.contains(id) == wasChosen) selection.toggle(id);
    showState();
}

void ZQBookShelfViewController::finishEditing(const std::function<void(const QStringList& bookIds)>& change) {
    // Needs the ids before setIsEditing() empties the selection, and the reload comes last so that
    // it shows the result.
    change(selection.bookIds);
    setIsEditing(false);
    reloadBooks();
}

void ZQBookShelfViewController::askForGroup() {
    const auto picker = make<ShelfGroupPickerController>();
    // Leaving all groups is offered if at least one chosen book lies in a group. -1 marks a book
    // without one, the same value that picked() sends for none.
    picker->offersNone = std::ranges::any_of(selection.bookIds, [](const QString& id) {
        const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(id);
        return book && book->groupId != -1;
    });
    connect(picker.get(), &ShelfGroupPickerController::picked, this, [this](qint64 groupId) {
        finishEditing([groupId](const QStringList& books) { ShelfArrangement::moveBooks(books, groupId); });
    });
    showShelfPanel(this, picker);
}

void ZQBookShelfViewController::askToRemove() {
    // A single book is named in the question. If its row is gone, the question falls back to the
    // number.
    const Ref<ZQEBook> only =
        selection.bookIds.size() == 1 ? ZQShelfInterface::eBookFromShelf(selection.bookIds.first()) : nullptr;
    const QString what =
        only ? "《" + only->name + "》" : QString("选中的%1本书").arg(selection.bookIds.size());
    // One such book among many is enough for the longer warning.
    const bool losesMarks = std::ranges::any_of(selection.bookIds, ShelfArrangement::hasOnlyMarks);
    const QString loss = losesMarks ? "图书文件、书签和笔记将一并删除。" : "图书文件将一并删除。";
    // Nothing is removed until the second button is tapped; the first has no action, so editing
    // and the selection stay as they are.
    askInPopup(this, "移出书架", "确定将" + what + "移出书架吗？\n" + loss,
               {{"取消"}, {"移出", [this] { finishEditing(ShelfArrangement::removeBooks); }}});
}

#include "moc_ZQBookShelfViewController.cpp"
