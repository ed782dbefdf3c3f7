/*
 * Shows the order that a cart would make, opens a page for each part that can be changed, and
 * submits the result. Those pages share one OrderBusiness with this one, and its signals drive the
 * page: a new orderDetail refreshes the total, and edited loads the order again. Submitting runs
 * through the checks, then the lacking books, then the request. Both ways to submit, at once or
 * after taking lacking books out, end in finishSubmitting.
 */
#include "app/Cart/Order/OrderController.h"

#include "app/Cart/AddressBook/AddressManagerController.h"
#include "app/Cart/Order/OrderCells.h"
#include "app/Cart/Order/OrderItemsController.h"
#include "app/Cart/Order/StockOutItemContentView.h"
#include "app/Cart/OrderOptions/DeliverMethodPickerController.h"
#include "app/Cart/OrderOptions/DiscountMethodController.h"
#include "app/Cart/OrderOptions/InvoiceControllers.h"
#include "app/Cart/Pay/PayCenterController.h"
#include "app/Cart/Pay/PayFinishedControllers.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Purchases/Pay/OrderBells.h"
#include "app/ZQ50API/CustAddress.h"
#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(OrderController)

namespace {
// Answers whether there was an error, so that a caller can stop in the same line.
bool complainOf(const Error& error) {
    if (error) ZQHUD::alertWithMessage(error.message);
    return bool(error);
}

// To somebody who has left the page while the order was being made.
void tellOfOrder(bool needsPayment) {
    ZQHUD::alertWithMessage(needsPayment ? "订单已提交，请到“我的订单”里付款" : "订单已提交");
}
}

Schemes OrderController::schemes() const {
    return {{"cartID", {Scheme::Optional, "NSString"}}, {"cartBusiness", {Scheme::Optional, "CartBusiness"}}};
}

void OrderController::buildData() {
    // The base class gets the same object as business, before its own buildData runs.
    business = orderBusiness = OrderBusiness::businessWithCartID(cartID);
    CheckoutController::buildData();
    mayLoadSilently = true; // it promises a day of delivery
    connect(orderBusiness.get(), &OrderBusiness::orderDetailChanged, this, [this] {
        updateWithModel(totalLabel.get(), orderBusiness->orderDetail());
        totalLabel->setHidden(false);
        // From here on there is an order to submit.
        submitButton->setEnabled(true);
    });
    connect(orderBusiness.get(), &OrderBusiness::edited, this, [this] { loadData({}); });
}

void OrderController::buildUI() {
    CheckoutController::buildUI();
    ADoffsetY = 50;
}

void OrderController::loadData(const QVariant&) { showLoading(orderBusiness->loadOrder()); }

ZQPromptMetadata OrderController::promptMetadataForError(int code) {
    constexpr int cannotSettle = 2202;
    if (code != cannotSettle) return {};
    return {"detailpage_error", "获取结算信息失败", {"刷新", [this] { loadData({}); }}};
}

// Changing

void OrderController::handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) {
    // Cuts off a variant after the first hyphen, so "InvoiceCell-None" is handled as
    // "InvoiceCell".
    const QString kind = row.reuseIdentifier.section('-', 0, 0);
    if (kind == "OrderAddressCell") return pickAddress();
    if (kind == "DeliverMethodCell") return pickDelivery(row.model);
    if (kind == "InvoiceCell") return pickInvoice(refIn<OrderList>(row.model));
    if (kind == "DiscountMethodCell") return pickDiscount();
    // Only the switch acts. A tap on the row itself falls through to the return below.
    if (kind == "CreditsCell" && event.number != CellEvent::Selected)
        return switchCredits(event.number == CreditsCell::Use);
    if (kind != "OrderItemsCell") return;
    const auto items = make<OrderItemsController>();
    items->order = refIn<OrderList>(row.model);
    items->business = orderBusiness;
    ZQRoute::route().pushView(items);
}

void OrderController::pickAddress() {
    const auto addresses = make<AddressManagerController>();
    addresses->isPicker = true;
    const Ref<OrderList> order = orderBusiness->orderDetail()->firstOrder();
    if (order && order->addressDetail) addresses->addressID = order->addressDetail->addrId;
    // A picked address and an edited one are treated alike: saved to the order, which is loaded
    // again only if saving succeeds.
    const auto take = [this](const Ref<Address>& address) {
        showLoadingWhile(this, orderBusiness->saveShipAddress(*address)).then(this, [this](Nothing) {
            loadData({});
        });
    };
    connect(addresses.get(), &AddressManagerController::picked, this, take);
    connect(addresses.get(), &AddressManagerController::changed, this, take);
    // The deleted address is taken out of the loaded flow and the rows are rebuilt from it,
    // without asking the server. The flow may hold no order at all.
    connect(addresses.get(), &AddressManagerController::deleted, this, [this] {
        const Ref<GetOrderFlowResult> flow = orderBusiness->orderDetail();
        if (flow->firstOrder()) flow->firstOrder()->addressDetail = nullptr;
        orderBusiness->genaratorViewModels(flow);
    });
    ZQRoute::route().pushView(addresses);
}

void OrderController::pickDelivery(const QVariant& order) {
    // Delivery options are asked for by the region of the address, so the address comes first.
    if (complainOf(orderBusiness->checkAddressStatus())) return;
    const auto picker = make<DeliverMethodPickerController>();
    picker->order = refIn<OrderList>(order);
    picker->orderBusiness = orderBusiness;
    ZQRoute::route().pushView(picker);
}

void OrderController::pickInvoice(const Ref<OrderList>& order) {
    if (!order->isPaperBook()) return void(ZQHUD::alertWithMessage("电子书订单不支持开发票"));
    const auto picker = make<InvoicePickerController>();
    picker->order = order;
    picker->business = orderBusiness;
    ZQRoute::route().pushView(picker);
}

void OrderController::pickDiscount() {
    const auto discounts = make<DiscountMethodController>();
    discounts->business = orderBusiness;
    ZQRoute::route().pushView(discounts);
}

void OrderController::switchCredits(bool use) {
    // Neither answer brings a new flow, so success loads the whole order again.
    const AsyncTask<> change = use ? orderBusiness->useCredit() : orderBusiness->cancelUseCredit();
    showLoadingWhile(this, change).continueWith(this, [this](const AsyncTask<>& ended) {
        ended.succeeded() ? loadData({}) : tableView->reloadData(); // which puts the switch back
    });
}

// Submitting

void OrderController::submit() {
    // The lacking books are looked at only when the order passes its checks, so at most one pop-up
    // appears.
    if (complainOf(orderBusiness->checkOrderStatus()) || promptLackProducts()) return;
    finishSubmitting(keepWhile(this, orderBusiness->submitOrder()));
}

bool OrderController::promptLackProducts() {
    const QList<Ref<ProductList>> lacking = orderBusiness->lackProducts();
    if (lacking.isEmpty()) return false;
    // lackProducts has to run before this, since it sets allProductsLacked. Going on needs a cart
    // to take books out of and something left to buy: with a cart, 1 of 3 lacking offers the rest,
    // 3 of 3 only the way back.
    const bool canGoOn = cartBusiness && !orderBusiness->allProductsLacked;
    const Answer goOn{"购买其余书籍", [=, this] { buyAvailableProducts(lacking); }};
    const Answer goBack{cartBusiness ? "返回购物车" : "返回", [this] { ZQRoute::route().popView(this); }};
    const auto content = UINib::view<StockOutItemContentView>("StockOutItemContentView");
    content->setModel(QVariant::fromValue(lacking));
    askInPopup(this, content, {{{}, [this] { pickAddress(); }}, canGoOn ? goOn : goBack});
    return true;
}

// Nobody sees the order again before it is submitted, so it may only have lost the lacking books.
void OrderController::buyAvailableProducts(const QList<Ref<ProductList>>& lacking) {
    // Taken before the order is loaded again, as a record of what the user has seen.
    const QStringList shown = orderBusiness->linesAndAddresses();
    const auto submit = [this, shown](Nothing) {
        const auto wasShown = [&](const QString& part) { return shown.contains(part); };
        // Checked in one direction only: a, b and c shown and a and c left passes, since lines may
        // go. A new line or another address stops the submission.
        if (std::ranges::all_of(orderBusiness->linesAndAddresses(), wasShown))
            return keepWhile(this, orderBusiness->submitOrder());
        ZQHUD::alertWithMessage("订单有变化，请核对后再提交");
        // Cancelled, since the user has just been told why; the steps for a submitted order do not
        // run.
        return AsyncTask<bool>::cancelled();
    };
    // The lacking books must be deselected before the cart is balanced, and that must be done
    // before the order is loaded. A failure on the way skips submitting and is handled as a
    // refused order. cartBusiness is set here, because promptLackProducts offers this only with a
    // cart.
    finishSubmitting(cartBusiness->selectItems(OrderBusiness::lackProductsItemID(lacking), false)
                         .then(this, [this](Nothing) { return cartBusiness->balance(); })
                         .then(this, [this](Nothing) { return orderBusiness->loadOrder(); })
                         .then(this, submit));
}

void OrderController::finishSubmitting(const AsyncTask<bool>& submission) {
    // The user comes back to a cart that has changed: the order may stand though its answer was lost.
    submission.continueWithError(nullptr, [cart = cartBusiness](const AsyncTask<bool>&) {
        // This step has no owner and holds the cart itself, so it does not depend on the page
        // still being there.
        CartObserverBusiness::observer().getCartBaseInfo();
        if (cart) cart->loadCart();
    });
    const auto outcome = submission.continueWithError(this, [this](const AsyncTask<bool>& refused) {
        const Error refusal = refused.takeError();
        // The ids come from the order at hand, so they are read before it is loaded again.
        if (refusal.code == Refusal::PriceChanged)
            NotificationCenter::shared().post(OfferOutdatedNotification, this,
                                              {{"bookIDs", orderBusiness->orderDetail()->productIds()}});
        // After an error of another domain the order on the page stays as it is.
        if (refusal.domain == ZQAPI::domain) loadData({}); // another phone may have changed the order
        return refusal ? AsyncTask<bool>::withError(refusal) : refused; // which is still to be told
    });
    coverScreenWhile(this, outcome).then(this, [this](bool needsPayment) {
        // Told before looking whether the page is on screen, so the cart and its listeners learn
        // of the order even if the user has moved on.
        CartObserverBusiness::observer().getCartBaseInfo();
        NotificationCenter::shared().post(CartSubmitSuccessNotification, this);
        // Only an order with nothing left to pay is claimed here.
        if (!needsPayment) OrderBells::claim(orderBusiness->submitedOrderDetail->orderID());
        // A page that is not on screen must not push its successor in front of the user, so a
        // message has to do.
        if (!isOnScreen()) return tellOfOrder(needsPayment);
        const auto goOnTo = [this](const auto& page) {
            page->order = orderBusiness->submitedOrderDetail;
            giveWayTo(page);
        };
        needsPayment ? goOnTo(make<PayCenterController>()) : goOnTo(make<PayFinishedController>());
    });
}

#include "moc_OrderController.cpp"
