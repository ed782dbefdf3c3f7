/*
 * Lists the payment vendors of an order and pays with the one tapped. The vendor's task runs in
 * its service, while outcomeOf turns its end into paid, cancelled or failed. A paid order gives
 * way to the result page, a cancelled one to its detail page, and a failure leaves this page open.
 */
#include "app/Cart/Pay/PayCenterController.h"

#include "app/Cart/Bought/ZQMyPaperBookOrderDetailController.h"
#include "app/Cart/Pay/PayFinishedControllers.h"
#include "app/Common/SignInFirst.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Purchases/Pay/OrderBells.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(PayCenterController)

Signal<CellViewModels> PayCenterController::tableViewDataSourceSignal() {
    return cellViewModelsOf(business.get(), "payVendorViewModels");
}

void PayCenterController::loadData(const QVariant&) {
    if (payable()) showLoading(tellServersWords(payCenterBusiness->getPayVendors(*payable())));
}

void PayCenterController::handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent&) {
    const auto vendor = refIn<PaymentVendor>(row.model);
    ZQPayVendor* service = vendor ? PayCenterBusiness::serviceOf(*vendor) : nullptr;
    if (!service || !isSignedInOrLogIn()) return; // the login may have run out meanwhile
    const QString orderId = payable()->orderID();
    // Comes before the payment starts, so the order is already expected however soon an answer
    // arrives.
    OrderBells::expect(orderId);
    // The business's own, and so it ends with the page, unless it was handed over.
    const auto task = service->payWithOrderData(*payable());
    // Has no owner, so it runs even when the page is gone; the QPointer is null by then, and an
    // alert tells the user instead.
    task.then(nullptr, [orderId, page = QPointer(this)](const QVariant&) {
        OrderBells::claim(orderId);
        if (!page || !page->isOnScreen()) ZQHUD::alertWithMessage("支付成功");
    });
    coverScreenWhile(this, payCenterBusiness->outcomeOf(task, orderId)).then(this, [=, this](bool isPaid) {
        if (!isPaid) return showCancelledOrder();
        // The handler above runs only when the task succeeds, so for a payment confirmed by the
        // lookup the claim and the notification are made here.
        if (!task.succeeded()) { // it was paid all the same
            OrderBells::claim(orderId);
            NotificationCenter::shared().post(OrderPaidNotification);
        }
        const auto result = make<PayFinishedController>();
        result->business = business;
        result->order = order;
        giveWayTo(result);
    });
}

void PayCenterController::showCancelledOrder() {
    ZQHUD::alertWithMessage("订单已取消");
    const auto& stack = navigationController()->viewControllers();
    // The page under this one: with two on the stack, index 0. With only this one the index is -1,
    // for which value gives null, and a new detail page is made.
    const auto below = stack.value(stack.size() - 2);
    if (qobject_cast<ZQMyPaperBookOrderDetailController*>(below.get())) return ZQRoute::route().popView(this);
    const auto page = make<ZQMyPaperBookOrderDetailController>();
    page->orderID = payable()->orderID();
    giveWayTo(page);
}

#include "moc_PayCenterController.cpp"
