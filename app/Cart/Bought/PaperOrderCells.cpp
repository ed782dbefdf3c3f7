/*
 * Fills the rows of a paper order's page and runs the payment countdown on its last row. Each
 * setModel first hands the model to its base and then sets the texts that have to be worked out; a
 * model of another type leaves those texts alone, except in the logistics row, which then offers a
 * retry. The last row picks its two buttons by the order's state through offer, and only an order
 * awaiting payment gets a timer, which reports its end as TimeRanOut.
 */
#include "app/Cart/Bought/PaperOrderCells.h"

#include "app/ZQ50API/Cart/PaperOrder.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQPaperOrderStatusCell)
REGISTER_CLASS(ZQPaperOrderRecieverInfoCell)
REGISTER_CLASS(ZQPaperOrderLogisticsInfoCell)
REGISTER_CLASS(ZQPaperOrderBookInfoCell)
REGISTER_CLASS(ZQPaperOrderTotalPriceCell)
REGISTER_CLASS(ZQPaperOrderEndCell)

void ZQPaperOrderStatusCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const auto order = refIn<PaperBookDetailOrderList>(model);
    if (!order) return;
    lblOrderPrice->setText(ZQ50Formater::yuanText(order->payableAmount));
    const QString shipping = ZQ50Formater::yuanText(order->shippingFee);
    const double deducted = order->couponAmount + order->pointDeductionAmount.toDouble();
    // With 5 for shipping, a coupon of 10 and points worth 2, the text names 5 for shipping and 12
    // deducted. With nothing deducted it says that the amount includes the shipping.
    lblFreightPrice->setText(deducted > 0 // then the amount may be smaller than the shipping
                                 ? "运费 " + shipping + "，已抵扣 " + ZQ50Formater::yuanText(deducted)
                                 : "含运费 " + shipping);
}

void ZQPaperOrderRecieverInfoCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    if (const auto order = refIn<PaperBookDetailOrderList>(model))
        lblPhoneNum->setText(order->receiverMobilePhone.isEmpty() ? order->receiverTel
                                                                  : order->receiverMobilePhone);
}

void ZQPaperOrderLogisticsInfoCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto answer = refIn<PaperBookLogisticsRequest>(model);
    if (!answer) return lblLoisticsInfo->setText("物流信息加载失败，点击重试");
    // An answer with an empty list differs from no answer: value(0) then gives null instead of
    // reading past the end, and the text says that nothing was found.
    const auto latest = answer->paperBookLogisticsList.value(0);
    lblLoisticsInfo->setText(latest ? latest->info + '\n' + latest->location : "物流信息未找到");
}

void ZQPaperOrderBookInfoCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    if (const auto book = refIn<PaperBookOrder>(model))
        lblBookPrice->setText(ZQ50Formater::yuanText(book->barginPrice));
}

void ZQPaperOrderTotalPriceCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    if (const auto order = refIn<PaperBookDetailOrderList>(model))
        lblActualPrice->setText(order->amountText());
}

void ZQPaperOrderEndCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto order = refIn<PaperBookDetailOrderList>(model);
    if (!order) return;
    if (order->awaitsPayment()) {
        // This has to come before the countdown starts, since offer stops the timer and hides the
        // time.
        offer(Cancel, Pay);
        return startCancelTimerWithCancelDateStr(order->orderCancelDate);
    }
    switch (order->state()) {
    case PaperBookDetailOrderList::Cancelled:
    case PaperBookDetailOrderList::Closed:
        return offer(None, Rebuy);
    case PaperBookDetailOrderList::Packing:
    case PaperBookDetailOrderList::Packed:
    case PaperBookDetailOrderList::Shipped:
    case PaperBookDetailOrderList::Arriving:
    case PaperBookDetailOrderList::Delivered:
        return offer(Track, Rebuy);
    default:
        return offer(None, Track);
    }
}

void ZQPaperOrderEndCell::offer(Wish wish, Wish otherWish) {
    // Indexed by Wish, so the titles must keep the order of the enum: Pay is 1, Cancel is 4.
    static const QStringList titles{"", "立即支付", "查看物流", "重新购买", "取消订单"};
    first = wish;
    second = otherWish;
    // A reused cell may still be counting down for the order it showed before.
    if (cancelTimer) cancelTimer->invalidate();
    timeView->setHidden(true);
    btnFirst->setHidden(first == None);
    btnFirst->setTitle(titles[first]);
    btnSecond->setTitle(titles[second]);
}

void ZQPaperOrderEndCell::startCancelTimerWithCancelDateStr(const QString& date) {
    cancelDate = orderTimeIn(date);
    // With less than a second left no timer starts and no event is sent. Otherwise an order that
    // the server still calls unpaid would report TimeRanOut at once, be loaded again and report it
    // again.
    if (isTemplateLayoutCell || secondsToCancel() < 1) return;
    timeView->setHidden(false);
    updateTimerUI();
    cancelTimer = Timer::every(1, this, [this](Timer&) { updateTimerUI(); });
}

// By the clock, which also runs while the device sleeps.
qint64 ZQPaperOrderEndCell::secondsToCancel() const {
    // The fraction is cut toward zero, so both 0.9 and -0.9 give 0; the result turns negative only
    // a full second after the date.
    return qint64(double(cancelDate.toSecsSinceEpoch()) - serversTime());
}

void ZQPaperOrderEndCell::updateTimerUI() {
    const qint64 left = secondsToCancel();
    // Zero is still shown as time left. After that, offer stops the timer before the event goes
    // out, so one countdown reports its end once.
    if (left < 0) {
        offer(None, Rebuy);
        return notifyEvent(TimeRanOut);
    }
    // For example, 3725 seconds give 01时02分05秒.
    lblTime->setText(QString::asprintf("%02lld时%02lld分%02lld秒", left / 3600, left % 3600 / 60, left % 60));
}

#include "moc_PaperOrderCells.cpp"
