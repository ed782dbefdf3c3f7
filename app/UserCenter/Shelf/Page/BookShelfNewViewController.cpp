#include "app/UserCenter/Shelf/Page/BookShelfNewViewController.h"

#include "app/Home/HomeBusiness.h"
#include "app/Home/ZQAPNSBusiness.h"
#include "app/Reader/ZQReaderBookHandler.h"
#include "app/UserCenter/Shelf/Notifications.h"
#include "app/UserCenter/Shelf/Page/BookShelfCell.h"
#include "app/UserCenter/Shelf/ZQShelfInterface.h"
#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/UIApplication.h"

REGISTER_CLASS(BookShelfNewViewController)

namespace {
constexpr int fewestColumns = 3;

// As many columns as covers of about their natural size fill.
QSizeF itemSizeFor(double width, double gap) {
    const QSizeF cover = BookCoverView::coverSize;
    const int columns = std::max(fewestColumns, int((width + gap) / (cover.width() + gap)));
    const double itemWidth = std::max(1.0, std::floor((width + gap) / columns - gap));
    return {itemWidth, std::round(itemWidth * cover.height() / cover.width()) + BookShelfCell::captionHeight};
}

bool areEqual(const Ref<ZQEBook>& book, const Ref<ZQEBook>& other) {
    return std::ranges::all_of(ownProperties(ZQEBook::staticMetaObject), [&](const QString& name) {
        return book->valueForKey(name) == other->valueForKey(name);
    });
}
}

void BookShelfNewViewController::buildData() {
    ZQTabBarViewController::buildData();
    ZQImportBookManager::defaultManager().delegate = this;
    ZQAPNSBusiness::fetchAPNSMsgs();

    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& userChange :
         {UserDidLoginNotification, UserDidLogoutNotification, TouristLoginFinish})
        center.addObserver(this, userChange, [this](const Notification&) { userDidChange(); });
    center.addObserver(this, BookShelfRefresh, [this](const Notification&) { reloadBooks(); });
    center.addObserver(this, UIApplicationWillEnterForegroundNotification, [](const Notification&) {
        ZQImportBookManager::defaultManager().startMonitoring();
        ZQAPNSBusiness::fetchAPNSMsgs();
    });
}

void BookShelfNewViewController::buildUI() {
    ZQTabBarViewController::buildUI();
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    editButton->setTarget(this, [this](UIBarButtonItem*) { setIsEditing(!isEditing); });
}

void BookShelfNewViewController::layoutUI() {
    auto* grid = static_cast<UICollectionViewFlowLayout*>(collectionView->collectionViewLayout());
    const double width = view()->width() - grid->sectionInset().left() - grid->sectionInset().right();
    grid->setItemSize(itemSizeFor(width, grid->minimumInteritemSpacing()));
}

void BookShelfNewViewController::viewWillAppear(bool animated) {
    ZQTabBarViewController::viewWillAppear(animated);
    isEditing = false;
    reloadBooks();
}

void BookShelfNewViewController::viewDidAppear(bool animated) {
    ZQTabBarViewController::viewDidAppear(animated);
    NotificationCenter::shared().post(BookShelfDidAppearNotification);
}

void BookShelfNewViewController::reloadBooks() {
    const qint64 firstBefore = books.isEmpty() ? 0 : books.first()->_id;
    books = ZQDatabaseManager::getAllEBooks();
    collectionView->reloadData();
    showState();
    const bool hasNewFirst = firstBefore != 0 && !books.isEmpty() && books.first()->_id != firstBefore;
    if (hasNewFirst) collectionView->setContentOffset({0, -collectionView->contentInset().top()}, false);
}

// A guest's login ends at any moment, and new cells would lose the tap that is under way.
void BookShelfNewViewController::userDidChange() {
    if (!std::ranges::equal(books, ZQDatabaseManager::getAllEBooks(), areEqual)) reloadBooks();
}

void BookShelfNewViewController::setIsEditing(bool editing) {
    isEditing = editing;
    showState();
}

void BookShelfNewViewController::showState() {
    if (books.isEmpty()) isEditing = false;
    emptyView->setHidden(!books.isEmpty());
    collectionView->setHidden(books.isEmpty());
    for (UICollectionViewCell* cell : collectionView->visibleCells()) {
        if (auto* bookCell = qobject_cast<BookShelfCell*>(cell)) bookCell->setIsEditing(isEditing);
    }
    editButton->setTitle(isEditing ? "完成" : "编辑");
    navigationItem()->setRightBarButtonItem(books.isEmpty() ? nullptr : editButton);
}

int BookShelfNewViewController::numberOfItemsInSection(UICollectionView*, int) { return books.size() + 1; }

Ref<UICollectionViewCell> BookShelfNewViewController::cellForItem(UICollectionView*,
                                                                  const NSIndexPath& path) {
    const Ref<ZQEBook> book = books.value(path.row);
    if (!book) return collectionView->dequeueReusableCell("Store");
    const Ref<UICollectionViewCell> cell = collectionView->dequeueReusableCell("Book");
    auto& bookCell = static_cast<BookShelfCell&>(*cell);
    bookCell.showBook(*book);
    bookCell.setIsEditing(isEditing);
    bookCell.removalHandler = [this, book] { askToRemove(book); };
    return cell;
}

void BookShelfNewViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    collectionView->deselectItem(path, false);
    const Ref<ZQEBook> book = books.value(path.row);
    if (!book) return gotoBookStore();
    isEditing ? askToRemove(book) : openBook(book);
}

void BookShelfNewViewController::gotoBookStore() { ZQRoute::route().popToBookStore(); }

void BookShelfNewViewController::openBook(const Ref<ZQEBook>& shown) {
    // The row may have changed since the shelf was shown.
    const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(shown->bookId);
    if (!book) return reloadBooks();
    if (HomeBusiness::bookStatus(*book) == HomeBusiness::LoanExpired) {
        ZQHUD::alertWithMessage("借阅已过期");
    } else if (book->downloadState != ZQEBook::Downloaded) {
        comesLater("Downloading from the shelf");
        ZQHUD::alertWithMessage("下载功能即将上线，敬请期待");
    } else {
        make<ZQReaderBookHandler>()->openBookWithEBook(book, this);
    }
}

void BookShelfNewViewController::askToRemove(const Ref<ZQEBook>& book) {
    const QString question = "确定将《" + book->name + "》移出书架吗？\n图书文件、书签和笔记将一并删除。";
    const QVariantMap texts{
        {"title", "移出书架"}, {"message", question}, {"left", "取消"}, {"right", "移出"}};
    const auto answered = [this, book](AlertContentView::Button button) {
        if (button == AlertContentView::RightButton) remove(*book);
    };
    AlertPopupController::showView(AlertPopupController::confirmView, texts,
                                   AlertContentView::buttonCommand(this, answered));
}

void BookShelfNewViewController::remove(const ZQEBook& book) {
    ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(book.bookId);
    const auto place =
        std::ranges::find(books, book._id, [](const Ref<ZQEBook>& other) { return other->_id; });
    if (place == books.end() || ZQShelfInterface::isBookExist(book.bookId)) return reloadBooks();
    const int item = int(place - books.begin());
    books.removeAt(item);
    collectionView->deleteItems({NSIndexPath{0, item}});
    showState();
}

#include "moc_BookShelfNewViewController.cpp"
