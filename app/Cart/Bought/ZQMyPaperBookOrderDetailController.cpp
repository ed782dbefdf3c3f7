/*
 * Runs the page of one paper order: it loads the order and answers the taps and button events of
 * its rows. A payment, the return from the pay page, a cancellation and the end of the countdown
 * each lead to a new load, so that the rows and buttons follow the server's state. The handlers
 * read bought->order and bought->logistics, which a load fills in; they therefore count on a load
 * having succeeded before a row can be tapped.
 */
#include "app/Cart/Bought/ZQMyPaperBookOrderDetailController.h"

#include "app/Cart/Bought/PaperOrderCells.h"
#include "app/Cart/Bought/ZQLogisticsPageController.h"
#include "app/Cart/Pay/PayCenterController.h"
#include "app/Common/BuryPoint.h"
#include "app/Links/BookPages.h"
#include "app/Links/OrderPages.h"
#include "app/Services/Purchases/Cart/AddingToCart.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Purchases/Pay/OrderBells.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQMyPaperBookOrderDetailController)

void ZQMyPaperBookOrderDetailController::buildData() {
    business = bought;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 60;
    // The notification is not compared with orderID, so the payment of another order loads this
    // page anew as well.
    NotificationCenter::shared().addObserver(this, OrderPaidNotification,
                                             [this](const Notification&) { loadData({}); });
}

void ZQMyPaperBookOrderDetailController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    ADoffsetY = 50;
    loadData({});
}

void ZQMyPaperBookOrderDetailController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    BuryPoint::modelWrap().showTypeID = orderID;
    // The flag is cleared in the same step, so only the first appearance after a visit to the pay
    // page loads. This also covers a payment that ended without a notification.
    if (std::exchange(hasGoneToPay, false)) loadData({});
}

void ZQMyPaperBookOrderDetailController::loadData(const QVariant&) {
    const auto loading = bought->loadPaperBookOrderDetailWithOrderId(orderID);
    showLoading(loading);
    // Runs after a successful load, when the business has already stored the order. The bell is
    // claimed only for a paid order that grants more than none.
    loading.then(this, [this](Nothing) {
        // It may have been paid by another phone, or its answer was lost.
        if (bought->order->isPaid() && bought->order->presentBell() > 0) OrderBells::claim(orderID);
    });
}

void ZQMyPaperBookOrderDetailController::handleTableCellEvent(const CellEvent& event) {
    if (qobject_cast<ZQPaperOrderLogisticsInfoCell*>(event.cell.get())) return turnToLogisticsPage();
    if (const auto* cell = qobject_cast<ZQPaperOrderBookInfoCell*>(event.cell.get()))
        return openBookPage(
            {.productId = refIn<PaperBookOrder>(cell->model())->productId, .kind = MediaType::Paper});
    if (!qobject_cast<ZQPaperOrderEndCell*>(event.cell.get())) return;
    // TimeRanOut is 5, just past the last Wish, so a number matches at most one of these lines;
    // None matches none and does nothing.
    if (event.number == ZQPaperOrderEndCell::TimeRanOut) loadAfterCountdown();
    if (event.number == ZQPaperOrderEndCell::Track) turnToLogisticsPage();
    if (event.number == ZQPaperOrderEndCell::Rebuy) rebuy();
    if (event.number == ZQPaperOrderEndCell::Cancel) askToCancelOrder();
    if (event.number == ZQPaperOrderEndCell::Pay) pay();
}

// The phone may be up to a minute ahead of the server, which then tells the same again.
void ZQMyPaperBookOrderDetailController::loadAfterCountdown() {
    loadSilently();
    // One second more than the minute allowed for. If the phone is 60 seconds ahead, the first
    // load still finds the order unpaid, while this one comes after the server's deadline.
    mainQueueAfter(61, this, [this] { loadSilently(); });
}

void ZQMyPaperBookOrderDetailController::turnToLogisticsPage() {
    const auto page = make<ZQLogisticsPageController>();
    // This is null when the track could not be had. The page then asks for it by the "orderId"
    // below, which makes a tap on the failed row a retry.
    page->paperBookLogisticsRequest = bought->logistics;
    page->orderFacts = {{"companyName", bought->order->sendCompany},
                        {"orderId", bought->order->orderId},
                        {"logisticsStatus", bought->order->orderStatus}};
    ZQRoute::route().pushView(page);
}

void ZQMyPaperBookOrderDetailController::pay() {
    // Set before the page is pushed, so that the next viewWillAppear finds it.
    hasGoneToPay = true;
    const auto payment = make<PayCenterController>();
    payment->order = bought->order;
    ZQRoute::route().pushView(payment);
}

void ZQMyPaperBookOrderDetailController::rebuy() {
    QStringList products;
    // Each book becomes its id, a dot and its quantity: two of book 11 and one of book 12 give
    // 11.2,12.1.
    for (const Ref<PaperBookOrder>& book : bought->order->paperBookOrders)
        products << book->productId + '.' + book->orderQuantity;
    const auto adding = showLoadingWhile(this, addToCart(*this, products.join(','), {}, false));
    keepWhile(this, adding).then(this, [this](Nothing) {
        // The user may have moved on before the answer comes. Then a notice tells of the success,
        // and the cart does not open over another page.
        isOnScreen() ? openCartPage(true) : void(ZQHUD::alertWithMessage("商品已加入购物车"));
    });
}

void ZQMyPaperBookOrderDetailController::askToCancelOrder() {
    // Only the first choice has an action; the second leaves the order as it is.
    askOnSheet(this, "确定要取消这个订单吗？", {{"确定", [this] { cancelOrder(); }}, {"再想想"}});
}

void ZQMyPaperBookOrderDetailController::cancelOrder() {
    const auto cancelling = showLoadingWhile(this, ZQ50API::cancelOrderWithOrderId(orderID));
    keepWhile(this, cancelling).then(this, [this](Nothing) {
        // The new load brings the cancelled state, with which the last row offers Rebuy in place
        // of Cancel and Pay.
        loadData({});
        ZQHUD::alertWithMessage("取消订单成功");
    });
}

#include "moc_ZQMyPaperBookOrderDetailController.cpp"
