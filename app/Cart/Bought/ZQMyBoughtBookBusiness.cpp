#include "app/Cart/Bought/ZQMyBoughtBookBusiness.h"

#include "app/Cart/Bought/ZQLogisticsInfoCell.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"

namespace {
using BoughtRow = ZQ50TableViewCellViewModel;

Ref<BoughtRow> gapRow() { return BoughtRow::modelWithNib("SeparatorCell", QVariant()); }

template <typename Record>
CellViewModels boughtRows(const QString& identifier, const QList<Ref<Record>>& records,
                          bool belowGap = false) {
    CellViewModels rows;
    if (belowGap && !records.isEmpty()) rows << gapRow();
    for (const Ref<Record>& record : records)
        rows << BoughtRow::modelWithReuseIdentifier(identifier, record);
    return rows;
}

CellViewModels priceRowsOf(const PaperBookDetailOrderList& order) {
    using ZQ50Formater::stringForPrice;
    CellViewModels rows;
    const auto add = [&](const QString& type, const QString& amount, const QString& prefix = "") {
        if (prefix.isEmpty() || amount.toDouble() != 0)
            rows << BoughtRow::modelWithReuseIdentifier(
                "PaperOrderPriceInfoCell",
                QVariantMap{{"PriceType", type}, {"PriceAmount", amount}, {"prefix", prefix}});
    };
    add("商品总金额", stringForPrice(order.productTotal));
    add(order.couponApplyId.isEmpty() ? "礼品卡" : "礼券", stringForPrice(order.couponAmount), "-");
    add("Velmora积分抵扣", order.pointDeductionAmount, "-");
    add("运费", stringForPrice(order.shippingFee));
    return rows;
}

CellViewModels rowsOfOrder(const Ref<PaperBookDetailOrderList>& order,
                           const Ref<PaperBookLogisticsRequest>& track) {
    const auto row = [](const QString& identifier, const auto& model) {
        return BoughtRow::modelWithReuseIdentifier(identifier, model);
    };
    const auto fact = [&](const QString& title, const QString& value) {
        return row("ZQPaperOrderSingleInfoCell", QVariantMap{{"TitleName", title}, {"valueName", value}});
    };
    return CellViewModels{row("ZQPaperOrderStatusCell", order), row("ZQPaperOrderRecieverInfoCell", order),
                          row("ZQPaperOrderLogisticsInfoCell", track), row("ZQPaperOrderTypeCell", order)}
           << boughtRows("ZQPaperOrderBookInfoCell", order->paperBookOrders) << priceRowsOf(*order)
           << row("ZQPaperOrderTotalPriceCell", order) << gapRow() << fact("订单号", order->orderId)
           << fact("下单时间", ZQ50Formater::dateTimeStringWithDate(orderTimeIn(order->orderCreationDate)))
           << gapRow() << row("ZQPaperOrderEndCell", order);
}

ZQLogisticsInfoCell::Position positionInTrack(qsizetype index, qsizetype count) {
    if (count == 1) return ZQLogisticsInfoCell::Only;
    if (index == 0) return ZQLogisticsInfoCell::Latest;
    return index == count - 1 ? ZQLogisticsInfoCell::Earliest : ZQLogisticsInfoCell::Between;
}
}

AsyncTask<> ZQMyBoughtBookBusiness::loadMyBoughtEBookData(const QVariant& cursor) {
    const qint64 start = cursor.toLongLong();
    return loadPage(cursor, ZQ50API::loadBoughtEBookListAtBegin(start), [=, this](const auto& answer) {
        setTotalCount(answer->total);
        const qint64 next = start + answer->boughtEBookList.size();
        return ListPart::byCursor(boughtRows("ZQBoughtEBookCell", answer->boughtEBookList, start == 0),
                                  next > start && next < answer->total, next);
    });
}

AsyncTask<> ZQMyBoughtBookBusiness::loadMyBoughtPaperBookData(const QVariant& cursor) {
    constexpr int pageSize = 10;
    const qint64 pages = cursor.toLongLong();
    return loadPage(cursor, ZQ50API::loadBoughtPaperBookListAtBegin(pages), [=, this](const auto& answer) {
        setTotalCount(answer->recordCount);
        return ListPart::byNumber(boughtRows("ZQBoughtPaperBookCell", answer->paperBookList, pages == 0),
                                  (pages + 1) * pageSize < answer->recordCount);
    });
}

AsyncTask<> ZQMyBoughtBookBusiness::loadEBookOrderDetailWithOrderId(const QString& boughtId) {
    promptsWhenEmpty = false;
    return loadPage({}, ZQ50API::loadEBookOrderDetailWithBoughtId(boughtId), [](const auto& answer) {
        return ListPart::byNumber(boughtRows("ZQMyEBookOrderDetailCell", answer->eBookDetailOrderModelList),
                                  false);
    });
}

AsyncTask<> ZQMyBoughtBookBusiness::loadPaperBookOrderDetailWithOrderId(const QString& orderId) {
    const auto detail = ZQ50API::loadPaperOrderDetailWithOrderId(orderId);
    const auto track = ZQ50API::loadOrderLogisticsInfoWithOrderId(orderId);
    const auto both = track.continueWith(nullptr, [detail](const auto&) { return detail; });
    return loadPage({}, both, [=, this](const Ref<PaperBookDetailOrderRequest>& answer) {
        order = answer->resultObject;
        logistics = track.succeeded() ? track.result() : nullptr;
        return ListPart::byNumber(rowsOfOrder(order, logistics), false);
    });
}

AsyncTask<QString> ZQMyBoughtBookBusiness::loadStatusOfOrder(const QString& orderId) {
    return ask(ZQ50API::loadPaperOrderDetailWithOrderId(orderId)).then(nullptr, [](const auto& answer) {
        return answer->resultObject->orderStatus;
    });
}

void ZQMyBoughtBookBusiness::localLoadLogisticsInfo(const QVariantMap& orderFacts,
                                                    const Ref<PaperBookLogisticsRequest>& answer) {
    if (!answer || answer->paperBookLogisticsList.isEmpty()) return setError(emptyError());
    const QList<Ref<PaperBookLogisticsModel>>& entries = answer->paperBookLogisticsList;
    CellViewModels rows{BoughtRow::modelWithReuseIdentifier("ZQLogisticsCompanyCell", orderFacts), gapRow(),
                        BoughtRow::modelWithReuseIdentifier("ZQLogisticsStaticTitle", QVariant())};
    for (qsizetype index = 0; index < entries.size(); ++index)
        rows << BoughtRow::modelWithReuseIdentifier(
            "ZQLogisticsInfoCell",
            QVariantMap{{"currentPostion", int(positionInTrack(index, entries.size()))},
                        {"dealTime", entries[index]->time},
                        {"status", entries[index]->info},
                        {"company", entries[index]->location}});
    setModel(QVariant::fromValue(rows));
}

#include "moc_ZQMyBoughtBookBusiness.cpp"
