/*
 * Shows books in a grid, lets the user mark several, and follows or gives up the marked ones with
 * one request. Changes of the choice go through select, which marks the books, redraws the grid
 * and brings the buttons into line. A new list from the business arrives there as well, with an
 * empty choice. After a successful request both lists are emptied, this one is loaded again, and
 * followingChanged tells the page around it.
 */
#include "app/Home/FollowedBooks/ZQFollowBooksViewController.h"

#include "app/Links/StoreAnswer.h"
#include "app/Shared/Books/ZQCloudShelfBookCell.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQFollowBooksViewController)

void ZQFollowBooksViewController::buildData() {
    ZQViewController::buildData();
    business = followBooksBusiness;
    // The choice refers to books of the old list, so a new list starts with none chosen.
    for (const auto change :
         {&ZQFollowBooksBusiness::followedBooksChanged, &ZQFollowBooksBusiness::unfollowedBooksChanged})
        connect(followBooksBusiness.get(), change, this, [this] { select({}); });
}

void ZQFollowBooksViewController::buildUI() {
    ZQViewController::buildUI();
    collectionView->registerNib(ZQCloudShelfBookCell::identifier, ZQCloudShelfBookCell::identifier);
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    actionButton->setBackgroundColor({239, 84, 87}, UIControl::Normal);
    actionButton->setBackgroundColor({195, 195, 195}, UIControl::Disabled);
    selectAllIem->setTarget(this, [this](UIBarButtonItem*) { selectAllItems(); });
    // Brings the buttons into their state for an empty choice before the load begins.
    select({});
    loadData({});
}

// As a tab of another page it lies below that one's bar.
UIView* ZQFollowBooksViewController::navigationBarBackground() {
    const bool isTab = qobject_cast<ZQViewController*>(parentViewController());
    return isTab ? nullptr : ZQViewController::navigationBarBackground();
}

void ZQFollowBooksViewController::loadData(const QVariant&) {
    const auto load = showLoadingWhile(this, listsUnfollowed ? followBooksBusiness->loadUnfollowedBooks()
                                                             : followBooksBusiness->loadDataCustomerBooks());
    load.continueWith(this, [](const AsyncTask<>& ended) {
        if (!ended.error()) return;
        const QString reason = ended.takeError().message;
        ZQHUD::alertWithMessage(reason.isEmpty() ? "网络错误" : reason);
    });
}

ZQPromptMetadata ZQFollowBooksViewController::promptMetadataForError(int code) {
    // A failed load is told by the alert in loadData; the text here is for a list that came back
    // empty.
    if (code != emptyResult) return {};
    return {"blank_wodezhuigeng_weizhuigeng", "情窦未开，还没有想追的好书？", toTheStore()};
}

Ref<UICollectionViewCell> ZQFollowBooksViewController::cellForItem(UICollectionView*,
                                                                   const NSIndexPath& path) {
    const auto cell = collectionView->dequeueReusableCell(ZQCloudShelfBookCell::identifier);
    auto& bookCell = static_cast<ZQCloudShelfBookCell&>(*cell);
    const ZQFollowBooksMaxChapter& book = *books().at(path.row);
    bookCell.showBook(book.title, book.coverPic);
    bookCell.setEditing(true);
    bookCell.setBadgeNum(unsigned(book.subscriptionCount));
    // The mark is read from the book and not from selectedBooks, so select has to set it before it
    // reloads the grid.
    bookCell.setIsSelected(book.isSelectBook);
    return cell;
}

void ZQFollowBooksViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    // The choice is kept in selectedBooks; the grid's own selection is cleared so that the same
    // book can be tapped again.
    collectionView->deselectItem(path, false);
    Books chosen = selectedBooks;
    // removeOne tells whether the book was chosen: with A and B chosen, a tap on A leaves B, and a
    // tap on C gives A, B, C.
    if (!chosen.removeOne(books().at(path.row))) chosen << books().at(path.row);
    select(chosen);
}

void ZQFollowBooksViewController::selectAllItems() {
    // Comparing sizes is enough, as the chosen books come from this list: 3 of 3 clears the
    // choice, 2 of 3 chooses all.
    select(selectedBooks.size() == books().size() ? Books() : books());
}

void ZQFollowBooksViewController::select(const Books& chosen) {
    selectedBooks = chosen;
    // Goes through all the books, so that those no longer chosen lose their mark.
    for (const Ref<ZQFollowBooksMaxChapter>& book : books())
        book->isSelectBook = chosen.contains(book);
    collectionView->reloadData();
    actionButton->setEnabled(!chosen.isEmpty());
    const QString deed = listsUnfollowed ? "追更" : "不追更";
    // Two chosen books give 不追更（2）, none gives plain 不追更.
    actionButton->setTitle(chosen.isEmpty() ? deed : deed + QString("（%1）").arg(chosen.size()));
    selectAllIem->setTitle(chosen.size() == books().size() ? "取消全选" : "全选");
    // With no books the sizes above are both 0 and the title says 取消全选, but then the item is not
    // shown.
    navigationItem()->setRightBarButtonItem(books().isEmpty() ? nullptr : selectAllIem);
    emit barItemChanged();
}

void ZQFollowBooksViewController::actionButtonClicked() {
    QStringList ids;
    for (const Ref<ZQFollowBooksMaxChapter>& book : selectedBooks)
        ids << book->mediaId;
    if (ids.isEmpty()) return;
    const auto send = listsUnfollowed ? ZQFollowBooksBusiness::followSelectedFollowedBooks
                                      : ZQFollowBooksBusiness::unfollowSelectedFollowedBooks;
    // The ids travel as one text, such as 12_34. If the request fails, the steps below do not run
    // and the choice stays for another try.
    coverScreenWhile(this, send(ids.join('_'))).then(this, [this](Nothing) {
        // Emptying the lists also drops the choice, through the connections made in buildData,
        // before the new load answers.
        followBooksBusiness->setFollowedBooks({});
        followBooksBusiness->setUnfollowedBooks({});
        loadData({});
        emit followingChanged();
    });
}

#include "moc_ZQFollowBooksViewController.cpp"
