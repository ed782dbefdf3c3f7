/*
 * Makes the rows for choosing a payment vendor and for the result, and settles what a payment came
 * to. A page first calls getPayVendors, hands the vendor's running payment to outcomeOf, and once
 * the order is paid calls getPayResult. The rows are published through the two observed
 * properties, so pages bind to those and use the tasks only for progress and failure.
 */
#include "app/Cart/Pay/PayCenterBusiness.h"

#include "app/Cart/Order/CheckoutRows.h"
#include "app/Services/Purchases/ZQPayService.h"
#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"
#include "app/ZQ50API/Block.h"
#include "app/ZQ50API/Cart/PaperOrder.h"
#include "app/ZQ50API/Wallet/Purchase.h"

namespace {
QVariantMap valuesOfOrder(const PayableOrder& order) {
    // Only the extended kind knows its vendor and bell; a plain sub-order gets an empty string and
    // 0.
    const auto* more = dynamic_cast<const PayableOrderExt*>(&order);
    return {{"orderID", order.orderID()},
            {"amount", order.amount()},
            {"amountText", order.amountText()},
            {"payMethod", order.payMethod()},
            {"deliverVendor", more ? more->deliverVendor() : QString()},
            {"presentBell", more ? more->presentBell() : 0}};
}

// What the user may like can come later: a payment may end just without a network.
AsyncTask<> showResultWithTip(PayCenterBusiness& business, const CellViewModels& rows, const QString& tipCell,
                              const AsyncTask<Ref<BlockRequest>>& tip) {
    const auto books = AlsoViewCellDataSource::initWithMediaID();
    const auto strip = ZQ50TableViewCellViewModel::modelWithNib("AlsoViewCell", books);
    // The rows wait for the tip request to end, and a failed one merely leaves the tip out.
    return business.ask(tip).continueWith(&business, [=, &business](const auto& ended) {
        CellViewModels tips;
        if (ended.succeeded())
            tips << CheckoutRows::row(tipCell, QVariantMap{{"tips", ended.result()->message()}});
        // Builds the whole list anew each time: without books it is rows and tips, and once books
        // arrive the strip goes between them.
        const auto show = [=, &business] {
            const bool hasBooks = !books->bookModels().isEmpty();
            business.setPayResultViewModels(rows + (hasBooks ? CellViewModels{strip} : CellViewModels()) +
                                            tips);
        };
        // Connected before the first show, so that books arriving later add the strip to a page
        // already on display.
        QObject::connect(books.get(), &AlsoViewCellDataSource::bookModelsChanged, &business, show);
        show();
    });
}
}

AsyncTask<> PayCenterBusiness::getPayVendors(const PayableOrderExt& order) {
    using namespace CheckoutRows;
    return askForContent(ZQ50API::getPaymentPattern())
        .then(this, [this, summary = valuesOfOrder(order)](const Ref<GetPaymentPatternRequest>& answer) {
            for (const Ref<PaymentVendor>& vendor : answer->paymentPatten)
                vendor->available = serviceOf(*vendor);
            const auto whatIsPaid = row("PayCenterSummaryCell", summary);
            whatIsPaid->isStill = true;
            setPayVendorViewModels(CellViewModels{whatIsPaid} +
                                   block(rowsFor("PayCenterCell", answer->paymentPatten)));
        });
}

ZQPayVendor* PayCenterBusiness::serviceOf(const PaymentVendor& vendor) {
    if (vendor.key == PaymentVendor::Alipay) return &ZQPayService::alipay();
    // WeChat Pay depends on its service being available at this moment, so the answer can change
    // between listing and tapping; Alipay is returned without that check.
    const bool isWeChat = vendor.key == PaymentVendor::WeChatPay;
    return isWeChat && ZQPayService::wxpay().available() ? &ZQPayService::wxpay() : nullptr;
}

AsyncTask<bool> PayCenterBusiness::outcomeOf(const AsyncTask<QVariant>& payment, const QString& orderId) {
    using Outcome = AsyncTask<bool>;
    return ask(payment).continueWith(this, [this, orderId](const AsyncTask<QVariant>& ended) {
        // A success is believed without asking the server, and a cancelled payment stays
        // cancelled; only a failure leads to the lookup below.
        if (ended.succeeded()) return Outcome::withValue(true);
        if (ended.isCancelled()) return Outcome::cancelled();
        // Kept for the case that the lookup settles nothing.
        const Error failure = ended.takeError();
        return ask(ZQ50API::loadPaperOrderDetailWithOrderId(orderId))
            .continueWith(this, [failure](const AsyncTask<Ref<PaperBookDetailOrderRequest>>& answer) {
                answer.takeError(); // the payment's counts
                const auto order = answer.succeeded() ? answer.result()->resultObject : nullptr;
                // After a failure, an order found paid answers true and one that neither awaits
                // payment nor is paid answers false. If it still awaits payment, or the lookup
                // fails too, the payment's own failure is passed on.
                const bool isOver = order && !order->awaitsPayment();
                return isOver ? Outcome::withValue(order->isPaid()) : Outcome::withError(failure);
            });
    });
}

AsyncTask<> PayCenterBusiness::getPayResult(const PayableOrderExt& order) {
    using namespace CheckoutRows;
    CellViewModels rows;
    if (order.presentBell() >= 1) rows << row("BellCell", valuesOfOrder(order));
    rows << row("OrderHeaderCell");
    for (const PayableOrder* each : order.subOrders())
        rows << row("OrderSummaryCell", valuesOfOrder(*each));
    // An order without sub-orders is its own single summary; one with two sub-orders gets two rows
    // and none for the whole.
    if (order.subOrders().isEmpty()) rows << row("OrderSummaryCell", valuesOfOrder(order));
    return showResultWithTip(*this, rows << row("PayFinishedActionCell"), "PayFinishedTipCell",
                             ZQ50API::tipForPBookPaySuccess());
}

AsyncTask<> PayCenterBusiness::getPayResult(const Ref<PurchaseRequest>& ebooks) {
    using namespace CheckoutRows;
    return showResultWithTip(
        *this,
        {row("EbookHeaderCell"), row("EbookOrderSummaryCell", ebooks), row("EbookPayFinishedActionCell")},
        "EbookPayFinishedTipsCell", ZQ50API::tipForEBookPaySuccess());
}

#include "moc_PayCenterBusiness.cpp"
