/*
 * Lists the books bought in the App Store, opens them and links them to the signed-in account.
 * loadData() fetches the list and hands it to showList(); with nothing to show, it takes the page
 * off the stack. syncBtnClicked() checks whether a sync makes sense, sends it and passes the
 * counts to didSync(), which marks the books as linked or fetches the list again.
 */
#include "app/Shelf/CloudPages/ZQIAPBooksViewController.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Cloud/ZQBSCloudBookHelper.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/Download/DownloadFailures.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQIAPBooksViewController)

namespace {
void alertAppStoreFailure(const Error& error) {
    // By ZQAppStoreBookManager::Failure.
    const QStringList messages{"网络请求失败", "数据出错", "获取AppStore交易信息失败", "数据出错",
                               "服务器开小差了"};
    // The error's code is the index. value() yields an empty string for an index outside the list,
    // so messages[] is reached only with a valid one: the codes 0 to 4 have a text, and a code of
    // 5 shows nothing.
    if (error && !messages.value(error.code).isEmpty()) showWithTitle("提示", messages[error.code]);
}
}

void ZQIAPBooksViewController::buildUI() {
    CloudGridViewController::buildUI();
    // Stays off until showList() has a list.
    navigationItem()->rightBarButtonItem()->setEnabled(false);
    tellOfDownloadFailures(this);
    loadData({});
}

void ZQIAPBooksViewController::loadData(const QVariant&) {
    showLoadingWhile(this, appStoreBookManager->updateAppStoreBookList())
        .continueWith(this, [this](const AsyncTask<QVariantList>& list) {
            // Comes first, as leaving the page cancels the request through viewWillDisappear():
            // the page is going already, so there is nothing to report or to pop.
            if (list.isCancelled()) return;
            if (!list.result().isEmpty()) return showList(list.result());
            if (list.error())
                alertAppStoreFailure(list.takeError());
            else if (navigationController() && navigationController()->topViewController() == this)
                showWithTitle("提示", "您没有AppStore书籍");
            // Reached only with an error or an empty list.
            leave();
        });
}

void ZQIAPBooksViewController::viewWillDisappear(bool animated) {
    CloudGridViewController::viewWillDisappear(animated);
    appStoreBookManager->cancelAllNetworkTasks();
}

void ZQIAPBooksViewController::showList(const QVariantList& ebookList) {
    appStoreData = ZQBSCloudBookHelper::appStoreBooksFromEbookList(ebookList);
    // Turns the order round: a fetched list A, B, C is shown as C, B, A.
    std::ranges::reverse(appStoreData);
    navigationItem()->rightBarButtonItem()->setEnabled(true);
    collectionView->reloadData();
}

void ZQIAPBooksViewController::leave() {
    UINavigationController* stack = navigationController();
    // Pops only while this page is on top, since popViewController() would otherwise take off the
    // page that covers it.
    if (stack && stack->topViewController() == this) stack->popViewController(true);
}

Ref<UICollectionViewCell> ZQIAPBooksViewController::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const ZQAppStoreBook& book = *appStoreData[path.row];
    const auto cell = bookCell(book.bookName, book.bookCover);
    cell->bindEBook(getValidateEbookFromBookShelf(book.bookID));
    // The mark for a missing sync shows only on books that aren't linked yet.
    cell->syncStateView->setHidden(book.isSync);
    return cell;
}

void ZQIAPBooksViewController::didTapItem(int item) {
    const Ref<ZQAppStoreBook> book = appStoreData[item];
    shownCell(item).handleTap(
        getValidateEbookFromBookShelf(book->bookID),
        [&] { return ZQBSCloudBookHelper::convertToReadBookWithCloudBook(*book, true); },
        [this](const Ref<ZQEBook>& row) { openAsBought(row); });
}

void ZQIAPBooksViewController::syncBtnClicked() {
    ZQBSCloudDataClick::appStorePageSyncButtonClick();
    const auto say = [this](const QString& message) { ZQHUD::alertWithMessage(message, view()); };
    if (!UserInfo::isUserLogin()) return say("您还没有登录，请您登录后同步书籍");
    if (appStoreData.isEmpty()) return say("暂无同步书籍");
    // all_of() is true for an empty list as well, so the test for an empty list has to stand
    // before it to give its own message. Past this line at least one book is still to be linked.
    if (std::ranges::all_of(appStoreData, [](const auto& book) { return book->isSync; }))
        return say("您没有可同步书籍");
    coverScreenWhile(this, appStoreBookManager->syncAppStoreBooksToCurrentUser())
        .continueWith(this, [this](const AsyncTask<ZQAppStoreBookManager::Synced>& sync) {
            sync.succeeded() ? didSync(sync.result()) : alertAppStoreFailure(sync.takeError());
        });
}

void ZQIAPBooksViewController::didSync(const ZQAppStoreBookManager::Synced& counts) {
    // Not one book was linked, so there is nothing new to fetch or to mark.
    if (counts.successCount <= 0) return void(ZQHUD::alertWithMessage("同步失败"));
    // Done for a full and for a partial success, as in both the account has gained books.
    ZQCloudBooksManager::sharedManager().updateCloudBooks();
    if (counts.failCount != 0) {
        ZQHUD::alertWithMessage(
            QString("同步完成，同步了%1本，失败了%2本").arg(counts.successCount).arg(counts.failCount));
        // The counts don't say which ones.
        appStoreBookManager->updateAppStoreBookList().then(
            this, [this](const QVariantList& list) { showList(list); });
        return;
    }
    // No book failed, so all flags can be set here without another request, and the next tap on
    // sync stops at the all_of() check. as_const() keeps the loop from detaching the list; the
    // books themselves are changed through their Refs.
    for (const auto& book : std::as_const(appStoreData))
        book->isSync = true;
    collectionView->reloadData();
    ZQHUD::alertWithMessage("同步成功");
}

#include "moc_ZQIAPBooksViewController.cpp"
