/*
 * Shows what the user has bought: a page with a list of e-books and one of paper books, and a page
 * with the purchases of a single e-book. Both lists share their setup and empty prompt through
 * BoughtBookListController and differ in what a tap opens. The paper list also follows what
 * happens on other pages: it loads again when an order is paid, and asks for an order's status
 * when the user returns from it.
 */
#include "app/Cart/Bought/BoughtBookLists.h"

#include "app/Cart/Bought/BoughtBookCells.h"
#include "app/Common/BuryPoint.h"
#include "app/Links/BookPages.h"
#include "app/Links/OrderPages.h"
#include "app/Links/StoreAnswer.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/layoutfiles/LayoutFile.h"

REGISTER_CLASS(MyBoughtBookController)
REGISTER_CLASS(ZQMyBoughtEBookController)
REGISTER_CLASS(ZQMyBoughtPaperBookController)
REGISTER_CLASS(ZQMyEBookOrderDetailController)

void MyBoughtBookController::loadView() {
    LayoutFile::named("UserCenter_Manage/MyReadingListController")->loadOwner(*this);
    setTitle("我的订单");
    backgroundImage = UIImage::imageNamed("gerenzhongxin_wodeyigou_yigou");
    firstListName = "电子书";
    firstController = make<ZQMyBoughtEBookController>();
    secondListName = "纸书";
    secondController = make<ZQMyBoughtPaperBookController>();
    // Only 1 starts with the paper books; a missing or unreadable pageIndex becomes 0 and shows
    // the e-books.
    showSecondList = params(*this)["pageIndex"].toInt() == 1;
}

void BoughtBookListController::buildData() {
    business = bought;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 140;
    // Hands a change of the count on through this controller.
    connect(bought.get(), &ZQMyBoughtBookBusiness::totalCountChanged, this, [this] { totalCountChanged(); });
}

void BoughtBookListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    loadData({});
}

ZQPromptMetadata BoughtBookListController::promptMetadataForError(int code) {
    // Only an empty list gets the prompt with the way to the store.
    if (code != emptyResult) return {};
    return {"blank_wodedushu_yigou", "消费是愉悦的来源~", toTheStore()};
}

void ZQMyBoughtEBookController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    const auto book = row ? refIn<BoughtEBookModel>(row->model) : nullptr;
    if (book && event.number == ZQBoughtEBookCell::BookTapped)
        openBookPage({.saleId = book->saleId, .mediaId = book->mediaId});
    if (book && event.number == ZQBoughtEBookCell::PurchasesTapped) {
        const auto page = make<ZQMyEBookOrderDetailController>();
        // Set before the push, as the page needs it once it appears.
        page->boughtId = book->boughtId;
        ZQRoute::route().pushView(page);
    }
}

void ZQMyBoughtPaperBookController::buildData() {
    BoughtBookListController::buildData();
    // Observed from buildData() on rather than while visible, so a payment made on a page above
    // this one is noticed too.
    NotificationCenter::shared().addObserver(this, OrderPaidNotification,
                                             [this](const Notification&) { loadData({}); });
}

void ZQMyBoughtPaperBookController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    // Remembered for viewWillAppear(), because the order may be paid or cancelled on the page that
    // opens now.
    openedOrder = row ? refIn<BoughtPaperBookModel>(row->model) : nullptr;
    if (!openedOrder) return;
    openPaperOrderPage(openedOrder->orderId);
}

void ZQMyBoughtPaperBookController::viewWillAppear(bool animated) {
    BoughtBookListController::viewWillAppear(animated);
    // Taken out at once, so that a later appearance without a newly opened order asks for nothing.
    const Ref<BoughtPaperBookModel> order = std::exchange(openedOrder, nullptr);
    if (!order) return;
    bought->loadStatusOfOrder(order->orderId).then(this, [this, order](const QString& status) {
        // The exchange stores the new status and yields the old one. It writes into the model the
        // row already holds, so drawing the table again is enough, and an equal status costs no
        // redraw.
        if (std::exchange(order->status, status) != status) tableView->reloadData();
    });
}

void ZQMyEBookOrderDetailController::buildData() {
    business = bought;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 107;
}

void ZQMyEBookOrderDetailController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    tableView->allowsSelection = false; // the rows only tell
    loadData({});
}

void ZQMyEBookOrderDetailController::viewDidAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewDidAppear(animated);
    // Written at each appearance and not just once, so returning from another page sets it again.
    BuryPoint::modelWrap().showTypeID = boughtId;
}

#include "moc_BoughtBookLists.cpp"
