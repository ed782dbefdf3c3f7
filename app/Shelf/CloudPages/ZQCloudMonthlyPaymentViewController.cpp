/*
 * Lists the books taken from the monthly channel, opens them and gives them back. loadBooks() puts
 * the server's list into books, which the cells and taps index by row. The cells report their
 * buttons by notification, and buildData() routes these to askToReturn() or to the channel page. A
 * confirmed return ends with a BookShelfRefresh post, which this page observes too, so the list is
 * then loaded again.
 */
#include "app/Shelf/CloudPages/ZQCloudMonthlyPaymentViewController.h"

#include "app/Common/UserInfo.h"
#include "app/Links/ChannelPages.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/Cloud/ZQCloudShelfHelper.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Services/WebPages/WebPageLinks.h"
#include "app/Shelf/CloudPages/ZQCloudMonthlyPaymentShelfBookCell.h"
#include "app/Shelf/Notifications.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Category/UILock.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQCloudMonthlyPaymentViewController)

namespace {
using MonthlyCell = ZQCloudMonthlyPaymentShelfBookCell;
}

void ZQCloudMonthlyPaymentViewController::buildData() {
    business = monthlyPaymentBusiness;
    needsToken = false;
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, BookShelfRefresh, [this](const Notification&) { loadData({}); });
    center.addObserver(this, returnMonthlyPaymentBookNotify, [this](const Notification& wish) {
        // The observer names no sender, so a post from a cell of another instance arrives here
        // too. The check keeps a page that is off screen from putting up the question.
        if (isOnScreen()) askToReturn(wish.userInfo["mediaId"].toString());
    });
    center.addObserver(this, MonthlyPaymentPushToChannel, [](const Notification& wish) {
        if (UILock::pass()) openChannelPage(wish.userInfo["channelId"].toString());
    });
}

void ZQCloudMonthlyPaymentViewController::buildUI() {
    ZQCloudBooksBaseViewController::buildUI();
    // One name serves as nib name and as reuse identifier. cellForItem() dequeues by it and casts
    // to MonthlyCell, so all three have to agree.
    collectionView->registerNib(MonthlyCell::identifier, MonthlyCell::identifier);
}

// With the local copy, so that every book that the page lists passes the check of its right.
AsyncTask<> ZQCloudMonthlyPaymentViewController::loadBooks() {
    return monthlyPaymentBusiness->loadGetUserChannelBookListJSON().then(this, [this](Nothing) {
        books = monthlyPaymentBusiness->bookListRequest()->mediaList;
        // An empty list is reported as an error instead of being left as a blank grid;
        // promptMetadataForError() holds the text for the empty result.
        if (books.isEmpty()) setError(ZQBusiness::emptyError());
    });
}

ZQPromptMetadata ZQCloudMonthlyPaymentViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_vip", "您没有可用的VIP图书", {"去VIP书单看看", WebPageLinks::openVipPage}};
}

Ref<UICollectionViewCell> ZQCloudMonthlyPaymentViewController::cellForItem(UICollectionView*,
                                                                           const NSIndexPath& path) {
    const MonthlyPaymentMediaList& book = *books[path.row];
    const auto reused = collectionView->dequeueReusableCell(MonthlyCell::identifier);
    auto& cell = static_cast<MonthlyCell&>(*reused);
    cell.showBook(book.title, book.coverPic);
    cell.channelName->setText(book.channelName + "频道");
    cell.channelId = book.channelId;
    cell.mediaId = book.mediaId;
    // Looked up each time a cell is filled, so the cell follows the shelf's present row and not
    // one kept from the last load.
    cell.bindEBook(getValidateEbookFromBookShelf(book.mediaId));
    return reused;
}

void ZQCloudMonthlyPaymentViewController::didTapItem(int item) {
    // The Ref keeps the entry alive even if a reload replaces books during the tap. The lambdas
    // below borrow it by reference, so they are good only until this method returns.
    const Ref<MonthlyPaymentMediaList> book = books[item];
    shownCell(item).handleTap(
        getValidateEbookFromBookShelf(book->mediaId),
        [&] { return ZQCloudShelfHelper::eBookWithMonthlyBook(*book); },
        [&](const Ref<ZQEBook>& row) { openMonthlyBook(row, *book); });
}

void ZQCloudMonthlyPaymentViewController::openMonthlyBook(const Ref<ZQEBook>& row,
                                                          const MonthlyPaymentMediaList& entry) {
    // A row held as a loan is first rewritten as a monthly one, with the end time from the
    // server's entry and the current user as its owner. A row held by any other right opens
    // unchanged.
    if (row->holding().right == Holding::Loan) {
        row->type = ZQEBook::Monthly;
        row->monthlyPaymentType = 1;
        row->monthlyPaymentEndTime = double(entry.monthlyEndTime);
        row->user = UserInfo::sharedInstance().userName;
        row->userId = UserInfo::sharedInstance().userPubId;
        // ShelfArrangement sorts by this time, latest first, so the converted book also moves
        // forward on a shelf that is ordered by time.
        row->operationTime = serversTime();
        ZQShelfInterface::updateLocalEBook(*row);
    }
    openBook(row, this);
}

void ZQCloudMonthlyPaymentViewController::askToReturn(const QString& bookId) {
    // The first button has no action, so choosing it changes nothing. The id is copied into the
    // second one's action, since the button can be pressed after this call has returned.
    askInAlert(this, "提示", "您确定把此书还回VIP书单吗？还书同时会将本地图书删除！",
               {{"暂时不还"}, {"确认还书", [=, this] { returnBook(bookId); }}});
}

// The book leaves the phone also when the page has been left meanwhile; one that is held otherwise stays.
void ZQCloudMonthlyPaymentViewController::returnBook(const QString& bookId) {
    const auto request =
        monthlyPaymentBusiness->returnChannelBookWithProductId(bookId, MonthlyChannelBusiness::channelId());
    // The context is nullptr instead of this, and the lambda captures only the id. It touches no
    // member of the page, and has to stay that way, because the page may be gone when it runs.
    showLoadingWhile(this, request).then(nullptr, [bookId](Nothing) {
        const Ref<ZQEBook> row = ZQShelfInterface::eBookFromShelf(bookId);
        // The local copy goes only if there is one, its right depends on the membership and the
        // account's cloud books don't hold it as well. If cloudBookWithBookId() finds the book
        // there, the file stays.
        if (row && row->holding().needsMembership && !ZQCloudBooksManager::cloudBookWithBookId(bookId))
            ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(bookId);
        NotificationCenter::shared().post(BookShelfRefresh);
    });
}

#include "moc_ZQCloudMonthlyPaymentViewController.cpp"
