/*
 * Writes paper book orders and e-book purchases into the labels of their cells. Both setModel()
 * methods call the base class first and return early on a model of another type, leaving the
 * labels as they were.
 */
#include "app/Cart/Bought/BoughtBookCells.h"

#include "app/ZQ50API/Cart/PaperOrder.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBoughtEBookCell)
REGISTER_CLASS(ZQBoughtPaperBookCell)
REGISTER_CLASS(ZQMyEBookOrderDetailCell)

void ZQBoughtPaperBookCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto order = refIn<BoughtPaperBookModel>(model);
    if (!order) return;
    // An order without items gets a blank one, so title and cover need no null check.
    const Ref<OrderItemList> book = order->orderItemList.value(0, make<OrderItemList>());
    lblBookTitle->setText(book->productName);
    imgBookCover->setImageWithURL(book->imgUrl, UIImage::imageNamed("bookcover-98x140"));
    lblBoughtDate->setText(ZQ50Formater::dateTimeStringWithDate(orderTimeIn(order->orderdate)));
    lblStatus->setText(order->status);
    // A total of 0 counts as not given; an order with three entries then shows 3.
    lblBookAmount->setText(
        QString::number(order->totalCount ? order->totalCount : order->orderItemList.size()));
    lblTotalPrice->setText(ZQ50Formater::yuanText(order->price));
}

void ZQMyEBookOrderDetailCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto purchase = refIn<EBookDetailOrderModel>(model);
    if (!purchase) return;
    QStringList prices;
    const auto add = [&](const QString& kind, double bells) {
        if (bells != 0) prices << kind + ' ' + QString::number(bells, 'f', 0);
    };
    add("金铃铛", purchase->payMainPrice);
    add("银铃铛", purchase->paySubPrice);
    // The general price counts only when the other two are zero. With a main price of 0 and a sub
    // price of 50, the list has one entry, which takes the first label.
    if (prices.isEmpty()) add("铃铛", purchase->otherPrice);

    lblTitle->setText(purchase->orderContent);
    lblOrderTime->setText(
        ZQ50Formater::dateTimeStringWithDate(QDateTime::fromSecsSinceEpoch(purchase->orderTime / 1000)));
    lblFirstPrice->setText(prices.value(0, "免费获取"));
    lblSecondPrice->setText(prices.value(1));
    // Set both ways, because a reused cell may have shown two prices before.
    lblSecondPrice->setHidden(prices.size() < 2);
    seperateView->setHidden(prices.size() < 2);
}

#include "moc_BoughtBookCells.cpp"
