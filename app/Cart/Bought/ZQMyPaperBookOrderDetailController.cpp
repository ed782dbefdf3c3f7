#include "app/Cart/Bought/ZQMyPaperBookOrderDetailController.h"

#include "app/Cart/Bought/PaperOrderCells.h"
#include "app/Cart/Bought/ZQLogisticsPageController.h"
#include "app/Common/BuryPoint.h"
#include "app/Links/BookPages.h"
#include "app/Links/OrderPages.h"
#include "app/Services/Purchases/Cart/AddingToCart.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQMyPaperBookOrderDetailController)

void ZQMyPaperBookOrderDetailController::buildData() {
    business = bought;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 60;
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
    if (std::exchange(hasGoneToPay, false)) loadData({});
}

void ZQMyPaperBookOrderDetailController::handleTableCellEvent(const CellEvent& event) {
    if (qobject_cast<ZQPaperOrderLogisticsInfoCell*>(event.cell.get())) return turnToLogisticsPage();
    if (const auto* cell = qobject_cast<ZQPaperOrderBookInfoCell*>(event.cell.get()))
        return openBookPage(
            {.productId = refIn<PaperBookOrder>(cell->model())->productId, .kind = MediaType::Paper});
    const auto button = refIn<UIButton>(event.sender);
    const QString wish = button ? button->title() : QString();
    if (wish == ZQPaperOrderEndCell::track) turnToLogisticsPage();
    if (wish == ZQPaperOrderEndCell::rebuy) rebuy();
    if (wish == ZQPaperOrderEndCell::cancel) cancelOrder();
    if (wish == ZQPaperOrderEndCell::pay) pay();
}

void ZQMyPaperBookOrderDetailController::turnToLogisticsPage() {
    const auto page = instantiateController("sb://MyBook/ZQLogisticsPageController");
    qobject_cast<ZQLogisticsPageController*>(page.get())->paperBookLogisticsRequest = bought->logistics;
    ZQRoute::route().markCurrentController();
    ZQRoute::route().pushView(page, {{"companyName", bought->order->sendCompany},
                                     {"orderId", bought->order->orderId},
                                     {"logisticsStatus", bought->order->orderStatus}});
}

void ZQMyPaperBookOrderDetailController::pay() {
    hasGoneToPay = true;
    ZQRoute::route().pushViewWithURL("sb://Cart/PayCenterController",
                                     {{"order", QVariant::fromValue(bought->order)}});
}

void ZQMyPaperBookOrderDetailController::rebuy() {
    QStringList products;
    for (const Ref<PaperBookOrder>& book : bought->order->paperBookOrders)
        products << book->productId + '.' + book->orderQuantity;
    const AsyncTask<> adding = addToCart(*this, products.join(','), {}, false);
    alertOnFailure(showLoadingWhile(this, adding)).then(this, [](Nothing) { openCartPage(true); });
}

void ZQMyPaperBookOrderDetailController::cancelOrder() {
    alertOnFailure(showLoadingWhile(this, ZQ50API::cancelOrderWithOrderId(orderID)))
        .then(this, [this](Nothing) {
            loadData({});
            ZQHUD::alertWithMessage("取消订单成功");
        });
}

#include "moc_ZQMyPaperBookOrderDetailController.cpp"
