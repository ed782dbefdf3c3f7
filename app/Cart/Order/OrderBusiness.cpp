/*
 * Turns the answer about an order into the rows of its page, checks whether it can be submitted,
 * and submits it. loadOrder has to come first: it stores orderDetail, which the checks, the search
 * for lacking products and submitOrder read, and the submissionId that goes out with the order.
 * submitOrder keeps its answer in submitedOrderDetail, from which getSubmitOrderSummary makes the
 * rows of the summary.
 */
#include "app/Cart/Order/OrderBusiness.h"

#include "app/Cart/Order/CheckoutRows.h"
#include "app/ZQ50API/Cart/AddressActions.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Controller/SilentLoad.h"

#include <QUuid>

namespace {
Error orderComplaint(const QString& text) { return {"order", -1, text}; }

// Unless the server has refused it, or wasn't reached, the order may have been made: the books have then left
// the cart.
AsyncTask<Ref<SubmitOrderRequest>> tellOfLostAnswer(const AsyncTask<Ref<SubmitOrderRequest>>& submission) {
    const Error error = submission.error();
    const bool isAnswered = !error || error.domain == ZQAPI::domain;
    // These pass unchanged: success, a refusal by the server, no connection, and cancelling.
    // Another failure, such as a timeout, keeps its domain and code but gets a text that sends the
    // user to the list of orders before trying again.
    if (isAnswered || error.code == URLError::NoConnection || error.code == URLError::Cancelled)
        return submission;
    submission.takeError();
    return AsyncTask<Ref<SubmitOrderRequest>>::withError(
        {error.domain, error.code, "没有收到答复，订单可能已提交，请到“我的订单”里查看"});
}

bool knowsWhereTo(const GetOrderFlowResult& flow) {
    return flow.firstOrder() && flow.firstOrder()->hasValidAddress();
}

CellViewModels rowsOfOrder(const Ref<OrderList>& order) {
    using namespace CheckoutRows;
    CellViewModels rows{row(order->count() == 1 ? "OrderItemsCell" : "OrderItemsCell-MultiBooks", order),
                        row("DeliverMethodCell", order)};
    // An order without paper books ends here, with neither shipment nor invoice.
    if (!order->isPaperBook()) return block(rows);
    // ShipmentCell needs both a fee and an amount still missing for free shipping, such as a fee
    // of 5 with 20 to go. If either is 0, the other cell is used.
    const bool couldBeFree = order->orderShippingFee > 0 && order->pubFreeShippingfeeGap > 0;
    if (order->hasValidAddress()) rows << row(couldBeFree ? "ShipmentCell" : "ShipmentCell-Free", order);
    return block(rows << row("InvoiceCell", order));
}

CellViewModels rowsOfDiscounts(const Ref<GetOrderFlowResult>& flow) {
    using namespace CheckoutRows;
    CellViewModels rows{row("DiscountMethodCell", flow)};
    // The row stays while credits are in use even if pointAmount is 0, so that they can be
    // switched off again. With nothing to pay there is no row.
    if (flow->payableAmount > 0 && (flow->pointAmount > 0 || flow->useCredits()))
        rows << row("CreditsCell", flow);
    return block(rows);
}

CellViewModels rowsOfSummary(const Ref<GetOrderFlowResult>& flow) {
    using namespace CheckoutRows;
    CellViewModels rows{row("SummaryCell", flow)};
    if (knowsWhereTo(*flow)) rows << row("SummaryCell-Deliver", flow);
    // Adds a line only for a real reduction: 12.5 shows as "12.50", while 0 adds nothing.
    const auto reduce = [&](const QString& name, double amount) {
        if (amount <= 0) return;
        rows << row("ReduceCell", QVariantMap{{"name", name}, {"count", QString::number(amount, 'f', 2)}});
    };
    reduce("积分抵现", flow->pointDeductionAmount);
    reduce(flow->usesGiftCard() ? "礼品卡" : "礼券", flow->couponAmount);
    return rows << row("SummaryBottomCell");
}
}

Ref<OrderBusiness> OrderBusiness::businessWithCartID(const QString& cartID) {
    const auto business = make<OrderBusiness>();
    business->cartID = cartID;
    return business;
}

AsyncTask<> OrderBusiness::loadOrder() {
    return askForContent(ZQ50API::getOrderFlowWithCartId(cartID, true))
        .then(this, [this](const Ref<GetOrderFlowRequest>& answer) { genaratorViewModels(answer->result); });
}

void OrderBusiness::genaratorViewModels(const Ref<GetOrderFlowResult>& flow) {
    using namespace CheckoutRows;
    setOrderDetail(flow);
    // A silent reload keeps the id, so submitting again after it still counts as the same
    // submission here. Any other load starts a new one. Id128 gives 32 hex digits without braces
    // or dashes.
    if (submissionId.isEmpty() || !SilentLoad::isSo())
        submissionId = QUuid::createUuid().toString(QUuid::Id128);
    CellViewModels rows{row("OrderAddressCell", flow->firstOrder())};
    int number = 0;
    for (const Ref<OrderList>& order : flow->orderList) {
        orderSequenceId = order->orderSequenceId;
        const QVariantMap heading{{"orderIndex", QString::number(++number)}, {"orderNO", ""}};
        // Several orders get headings numbered from 1; a single order gets a plain gap instead.
        rows << (flow->isMultiOrder() ? row("OrderIndexCell", heading) : gap()) << rowsOfOrder(order);
    }
    rows << gap() << rowsOfDiscounts(flow) << gap() << rowsOfSummary(flow);
    const QStringList links{"OrderAddressCell",  "OrderItemsCell", "OrderItemsCell-MultiBooks",
                            "DeliverMethodCell", "InvoiceCell",    "DiscountMethodCell"};
    // Marks as still each row whose cell is not in the list above, so a new row that is to react
    // to a tap has to be added there.
    for (const auto& each : rows)
        each->isStill = !links.contains(each->reuseIdentifier);
    setModel(QVariant::fromValue(rows));
}

// Fills the same property as loadOrderItemListWithArray, so the later call replaces the rows of
// the earlier one.
void OrderBusiness::loadOrderItemList(OrderList& order) {
    setOrderItemsViewModels(CheckoutRows::block(CheckoutRows::rowsFor("OrderItemCell", order.productList())));
}

void OrderBusiness::loadOrderItemListWithArray(const QVariantList& ebooks) {
    setOrderItemsViewModels(CheckoutRows::block(CheckoutRows::rowsFor("EbookOrderItemCell", ebooks)));
}

AsyncTask<> OrderBusiness::saveShipAddress(const Address& address) {
    return ask(ZQ50API::saveShipAddress(address, "", cartID, orderSequenceId));
}

// Submitting

QList<Ref<ProductList>> OrderBusiness::lackProducts() {
    QList<Ref<ProductList>> lacking;
    qsizetype lines = 0, gifts = 0;
    for (const Ref<OrderList>& order : orderDetail()->orderList)
        for (const Ref<ProductList>& product : order->productList()) {
            ++lines;
            gifts += product->hasExchangeProduct;
            if (product->isOutStock) lacking << product;
        }
    allProductsLacked = lines == lacking.size() + gifts;
    return lacking;
}

QStringList OrderBusiness::lackProductsItemID(const QList<Ref<ProductList>>& lacking) {
    QStringList ids;
    for (const Ref<ProductList>& product : lacking)
        if (!product->cartItemId.isEmpty()) ids << product->cartItemId;
    return ids;
}

// Also complains while no order is loaded, which lets checkOrderStatus use orderDetail without a
// check of its own.
Error OrderBusiness::checkAddressStatus() const {
    return orderDetail() && knowsWhereTo(*orderDetail()) ? Error() : orderComplaint("请添加收货地址");
}

// Returns the first complaint, in the order address, delivery, payment, or an empty Error when the
// order can go out.
Error OrderBusiness::checkOrderStatus() const {
    if (const Error error = checkAddressStatus()) return error;
    for (const Ref<OrderList>& order : orderDetail()->orderList) {
        if (order->shipTypeName.isEmpty()) return orderComplaint("请选择送货方式");
        // A way to pay is needed only where money is due: an order of 30 covered wholly by a gift
        // card has a payableAmount of 0 and passes without one.
        if (order->payTypeName.isEmpty() && order->total > 0 && orderDetail()->payableAmount != 0)
            return orderComplaint("请选择付款方式");
    }
    return {};
}

// Flattens the order into texts, for each order its address and then its lines: product 12, two
// copies at 9.5, becomes "12 2 9.5". Needs a loaded order.
QStringList OrderBusiness::linesAndAddresses() const {
    QStringList all;
    for (const Ref<OrderList>& order : orderDetail()->orderList) {
        all << order->address();
        for (const Ref<ProductList>& product : order->productList())
            all << QString("%1 %2 %3")
                       .arg(product->productId)
                       .arg(product->productCount)
                       .arg(product->price());
    }
    return all;
}

// Gives true when something is left to pay online, judged by the order as it was loaded and not by
// the answer. Callers run checkOrderStatus first, as nothing is checked here.
AsyncTask<bool> OrderBusiness::submitOrder() {
    const auto submit = [&] {
        return ask(ZQ50API::submitOrderWithCartId(cartID, true, *orderDetail(), submissionId));
    };
    return sendOnce(*this, "submit", submit)
        .continueWithError(nullptr, tellOfLostAnswer)
        .then(this, [this](const Ref<SubmitOrderRequest>& answer) {
            submitedOrderDetail = answer->result;
            submitedOrderDetail->presentedBells = answer->presentBell;
            return orderDetail()->onlineAmount() > 0;
        });
}

void OrderBusiness::getSubmitOrderSummary() {
    using namespace CheckoutRows;
    CellViewModels rows;
    // Without a submitted order only the row for paying is shown.
    if (submitedOrderDetail) rows = rowsFor("OrderSummaryCell", submitedOrderDetail->orderList);
    setSubmitOrderSummaryViewModels(rows << row("PayActionCell"));
}

#include "moc_ExpandableModel.cpp"
#include "moc_OrderBusiness.cpp"
