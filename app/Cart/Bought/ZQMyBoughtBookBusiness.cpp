/*
 * Loads what the user has bought and turns the answers into rows. Both lists go through loadPage
 * part by part and publish their total, each with its own kind of cursor, while an order's page
 * comes as one part with nothing after it. A paper order waits for two requests, of which the
 * track may fail without failing the page. A track's own page gets its rows from showTrack,
 * whether the answer was just loaded or already at hand.
 */
#include "app/Cart/Bought/ZQMyBoughtBookBusiness.h"

#include "app/Cart/Bought/ZQLogisticsInfoCell.h"
#include "app/Cart/Order/CheckoutRows.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"

namespace {
// An empty list stays empty; with the gap added, it would hold a row although nothing was bought.
CellViewModels belowGap(const CellViewModels& rows) {
    return rows.isEmpty() ? rows : CellViewModels{CheckoutRows::gap()} + rows;
}

CellViewModels priceRowsOf(const PaperBookDetailOrderList& order) {
    CellViewModels rows;
    const auto add = [&](const QString& type, double amount, const QString& prefix = "") {
        // Deductions carry a prefix and are left out when they are zero. The goods total and the
        // shipping have none, so they are shown even at 0.
        if (prefix.isEmpty() || amount != 0)
            rows << CheckoutRows::row("PaperOrderPriceInfoCell",
                                      QVariantMap{{"PriceType", type},
                                                  {"PriceAmount", ZQ50Formater::yuanText(amount)},
                                                  {"prefix", prefix}});
    };
    add("商品总金额", order.productTotal);
    // The same amount goes by two names: without a couponApplyId it is shown as a gift card,
    // otherwise as a coupon.
    add(order.couponApplyId.isEmpty() ? "礼品卡" : "礼券", order.couponAmount, "-");
    add("Velmora积分抵扣", order.pointDeductionAmount.toDouble(), "-");
    add("运费", order.shippingFee);
    return rows;
}

CellViewModels rowsOfOrder(const Ref<PaperBookDetailOrderList>& order,
                           const Ref<PaperBookLogisticsRequest>& track) {
    using namespace CheckoutRows;
    const auto fact = [&](const QString& title, const QString& value) {
        return row("ZQPaperOrderSingleInfoCell", QVariantMap{{"TitleName", title}, {"valueName", value}});
    };
    CellViewModels rows{row("ZQPaperOrderStatusCell", order), row("ZQPaperOrderRecieverInfoCell", order),
                        row("ZQPaperOrderLogisticsInfoCell", track), row("ZQPaperOrderTypeCell", order)};
    rows << rowsFor("ZQPaperOrderBookInfoCell", order->paperBookOrders) << priceRowsOf(*order)
         << row("ZQPaperOrderTotalPriceCell", order) << gap() << fact("订单号", order->orderId)
         << fact("下单时间", ZQ50Formater::dateTimeStringWithDate(orderTimeIn(order->orderCreationDate)))
         << gap() << row("ZQPaperOrderEndCell", order);
    const QStringList links{"ZQPaperOrderLogisticsInfoCell", "ZQPaperOrderBookInfoCell"};
    // Only the logistics row and the books react to a tap on the row itself. The last row is still
    // too, as its buttons send their own events.
    for (const auto& each : rows)
        each->isStill = !links.contains(each->reuseIdentifier);
    return rows;
}

ZQLogisticsInfoCell::Position positionInTrack(qsizetype index, qsizetype count) {
    // A single stop has to be tested first, since its index 0 would otherwise make it Latest. Of
    // three stops, 0 is Latest, 1 Between and 2 Earliest.
    if (count == 1) return ZQLogisticsInfoCell::Only;
    if (index == 0) return ZQLogisticsInfoCell::Latest;
    return index == count - 1 ? ZQLogisticsInfoCell::Earliest : ZQLogisticsInfoCell::Between;
}
}

AsyncTask<> ZQMyBoughtBookBusiness::loadMyBoughtEBookData(const QVariant& cursor) {
    const qint64 start = cursor.toLongLong();
    return loadPage(cursor, ZQ50API::loadBoughtEBookListAtBegin(start), [=, this](const auto& answer) {
        setTotalCount(answer->total);
        // The next cursor is the number of books loaded so far: 20 before and 10 now give 30. An
        // answer without books leaves it at start, which ends the paging even if total promises
        // more; otherwise the same part would be asked for again and again.
        const qint64 next = start + answer->boughtEBookList.size();
        const CellViewModels rows = CheckoutRows::rowsFor("ZQBoughtEBookCell", answer->boughtEBookList);
        for (const auto& row : rows)
            row->isStill = true; // its book and its button are tapped
        return ListPart::byCursor(start == 0 ? belowGap(rows) : rows, next > start && next < answer->total,
                                  next);
    });
}

AsyncTask<> ZQMyBoughtBookBusiness::loadMyBoughtPaperBookData(const QVariant& cursor) {
    constexpr int pageSize = 10;
    // This cursor counts whole pages. With 25 orders, page 0 compares 10 and page 1 compares 20,
    // so both have a successor; page 2 compares 30 and is the last. The sum holds only while a
    // page has ten orders.
    const qint64 pages = cursor.toLongLong();
    return loadPage(cursor, ZQ50API::loadBoughtPaperBookListAtBegin(pages), [=, this](const auto& answer) {
        setTotalCount(answer->recordCount);
        const CellViewModels rows = CheckoutRows::rowsFor("ZQBoughtPaperBookCell", answer->paperBookList);
        return ListPart::byNumber(pages == 0 ? belowGap(rows) : rows,
                                  (pages + 1) * pageSize < answer->recordCount);
    });
}

AsyncTask<> ZQMyBoughtBookBusiness::loadEBookOrderDetailWithOrderId(const QString& boughtId) {
    promptsWhenEmpty = false;
    return loadPage({}, ZQ50API::loadEBookOrderDetailWithBoughtId(boughtId), [](const auto& answer) {
        using namespace CheckoutRows;
        return ListPart::byNumber(
            block(rowsFor("ZQMyEBookOrderDetailCell", answer->eBookDetailOrderModelList)), false);
    });
}

AsyncTask<> ZQMyBoughtBookBusiness::loadPaperBookOrderDetailWithOrderId(const QString& orderId) {
    const auto detail = ZQ50API::loadPaperOrderDetailWithOrderId(orderId);
    const auto track = ZQ50API::loadOrderLogisticsInfoWithOrderId(orderId);
    // Neither request waits for the other to be sent. This task ends when both have ended and
    // carries the detail's outcome alone, because continueWith also runs after a failed track and
    // drops its result.
    const auto both = track.continueWith(nullptr, [detail](const auto&) { return detail; });
    return loadPage({}, both, [=, this](const Ref<PaperBookDetailOrderRequest>& answer) {
        order = answer->resultObject;
        // The track has ended by now, so its success is settled. A null makes the logistics row
        // offer a retry, and the track's page load for itself.
        logistics = track.succeeded() ? track.result() : nullptr;
        return ListPart::byNumber(rowsOfOrder(order, logistics), false);
    });
}

AsyncTask<QString> ZQMyBoughtBookBusiness::loadStatusOfOrder(const QString& orderId) {
    // Sets neither order nor logistics, so the status can be asked for without changing what an
    // order's page relies on.
    return ask(ZQ50API::loadPaperOrderDetailWithOrderId(orderId)).then(nullptr, [](const auto& answer) {
        return answer->resultObject->orderStatus;
    });
}

AsyncTask<> ZQMyBoughtBookBusiness::loadTrack(const QVariantMap& orderFacts) {
    const QString orderId = orderFacts["orderId"].toString();
    return askForContent(ZQ50API::loadOrderLogisticsInfoWithOrderId(orderId))
        .then(this,
              [=, this](const Ref<PaperBookLogisticsRequest>& answer) { showTrack(orderFacts, *answer); });
}

void ZQMyBoughtBookBusiness::showTrack(const QVariantMap& orderFacts,
                                       const PaperBookLogisticsRequest& answer) {
    const QList<Ref<PaperBookLogisticsModel>>& entries = answer.paperBookLogisticsList;
    if (entries.isEmpty()) return setError(emptyError());
    // Goes out before the new model, and only when there are entries; an empty track has already
    // ended as an error.
    emit willStartOver();
    using namespace CheckoutRows;
    CellViewModels rows{row("ZQLogisticsCompanyCell", orderFacts), gap(), row("ZQLogisticsStaticTitle")};
    // The entries are taken as running from newest to oldest, since index 0 becomes Latest.
    for (qsizetype index = 0; index < entries.size(); ++index)
        rows << row("ZQLogisticsInfoCell",
                    QVariantMap{{"currentPostion", int(positionInTrack(index, entries.size()))},
                                {"dealTime", entries[index]->time},
                                {"status", entries[index]->info},
                                {"company", entries[index]->location}});
    setModel(QVariant::fromValue(block(rows)));
}

#include "moc_ZQMyBoughtBookBusiness.cpp"
