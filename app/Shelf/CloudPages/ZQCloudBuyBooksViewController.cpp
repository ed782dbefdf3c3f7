/*
 * Shows the bought books by time, by title or in groups, and offers the menu that switches between
 * these and opens the pages for arranging and for hidden books. The books live in manager;
 * showBooks sorts them there and copies them into the lists that the grid reads. It runs after a
 * load, on the manager's change signal and when the order is switched.
 */
#include "app/Shelf/CloudPages/ZQCloudBuyBooksViewController.h"

#include "app/Shelf/CloudPages/ZQCloudBooksEditViewController.h"
#include "app/Shelf/CloudPages/ZQCloudBooksGroupViewController.h"
#include "app/Shelf/CloudPages/ZQCloudShelfGroupCell.h"
#include "app/Shelf/CloudPages/ZQHiddenCloudBooksViewController.h"
#include "app/Shelf/Page/ShelfPanel.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIApplication.h"

#include <QScopedValueRollback>

REGISTER_CLASS(ZQCloudBuyBooksViewController)

ZQCloudBuyBooksViewController::~ZQCloudBuyBooksViewController() {
    // A page whose view was never loaded leaves the manager's data alone.
    if (!isViewLoaded()) return;
    // The signal is cut before the data is cleared, so a change reported by the clearing can't
    // call showBooks on a page being destroyed.
    disconnect(&manager, nullptr, this, nullptr);
    manager.clearMemoryData();
}

void ZQCloudBuyBooksViewController::buildData() {
    ZQCloudBooksBaseViewController::buildData();
    connect(&manager, &ZQCloudBooksManager::cloudBooksChanged, this, [this] { showBooks(); });
    NotificationCenter::shared().addObserver(this, UIApplicationDidEnterBackgroundNotification,
                                             [this](const Notification&) { dismissMenu(); });
}

void ZQCloudBuyBooksViewController::viewWillAppear(bool animated) {
    ZQCloudBooksBaseViewController::viewWillAppear(animated);
    manager.loadDataFormDatabase();
}

AsyncTask<> ZQCloudBuyBooksViewController::loadBooks() {
    return manager.updateCloudBooks().continueWith(this, [this](const AsyncTask<>& fetch) {
        // Kept beyond this load, because showBooks also runs at other times and needs it to tell a
        // failed fetch from an empty shelf.
        failure = fetch.takeError();
        return fetch;
    });
}

void ZQCloudBuyBooksViewController::showBooks() {
    // A change that the manager signals while sorting would call this method again from inside
    // itself; the flag ends that second call at once.
    if (isSorting) return;
    const QScopedValueRollback sorting(isSorting, true);
    // Groups are sorted by time as well; only ByTitle asks for the other order.
    manager.sortBooksByTime(presentType != ByTitle);
    books = manager.cloudBooks();
    bookGroups = manager.cloudBookGroups();
    collectionView->reloadData();
    // The login prompt stays until loadData removes it.
    if (error().code == notSignedIn) return;
    // While an update is running, an empty list may still fill, so no empty prompt is shown yet.
    if (!books.isEmpty() || manager.isUpdating())
        setError({});
    else
        setError(failure ? failure : ZQBusiness::emptyError());
}

void ZQCloudBuyBooksViewController::setPresentType(MenuRow type) {
    // The exchange stores the new type and yields the old one, so choosing the current order again
    // does nothing.
    if (std::exchange(presentType, type) != type) showBooks();
}

void ZQCloudBuyBooksViewController::showMenuBelow(UIView* button) {
    // The order matters: didSelectMenuIndex reads an item's position as a MenuRow.
    QList<ZQBookShelfMenuController::Item> items{{"时间排序", "bookshelf_shijianpx"},
                                                 {"首字母排序", "bookshelf_zimupx"},
                                                 {"状态分组", "bookshelf_zhuangtaifz"},
                                                 {"整理书架", "bookshelf_zhenglisj"}};
    // Added last, so its absence doesn't shift the positions of the others.
    if (manager.hasHiddenBooks()) items << ZQBookShelfMenuController::Item{"查看隐藏", "bookshelf_chakan"};
    popoverController = ZQBookShelfMenuController::showBelow(button, items, this);
}

void ZQCloudBuyBooksViewController::dismissMenu() {
    if (popoverController) popoverController->dismissPopover(true);
}

void ZQCloudBuyBooksViewController::didSelectMenuIndex(int index) {
    dismissMenu();
    if (index == Arrange)
        ZQRoute::route().pushView(make<ZQCloudBooksEditViewController>());
    else if (index == ShowHidden)
        ZQRoute::route().pushView(make<ZQHiddenCloudBooksViewController>());
    else
        setPresentType(MenuRow(index));
}

int ZQCloudBuyBooksViewController::numberOfItemsInSection(UICollectionView*, int) {
    // Must choose the same list as cellForItem and didTapItem, which use the item number as an
    // index without checking it.
    return int(presentType == ByGroup ? bookGroups.size() : books.size());
}

Ref<UICollectionViewCell> ZQCloudBuyBooksViewController::cellForItem(UICollectionView*,
                                                                     const NSIndexPath& path) {
    if (presentType != ByGroup) return boundCell(*books[path.row]);
    const auto cell = collectionView->dequeueReusableCell(ZQCloudShelfGroupCell::identifier);
    static_cast<ZQCloudShelfGroupCell&>(*cell).showGroup(bookGroups[path.row]);
    return cell;
}

void ZQCloudBuyBooksViewController::didTapItem(int item) {
    if (presentType != ByGroup) return tapCloudBook(*books[item], item);
    // The panel receives a copy of the group, so a later sort or update doesn't change what it
    // shows.
    showShelfPanel(this, ZQCloudBooksGroupViewController::withGroup(bookGroups[item]));
}

#include "moc_ZQCloudBuyBooksViewController.cpp"
