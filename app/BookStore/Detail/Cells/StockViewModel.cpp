/*
 * Turns a stock answer and its address into the texts of the delivery row. Without an answer or an
 * address the texts are empty, except for the address, which becomes a placeholder.
 */
#include "app/BookStore/Detail/Cells/StockViewModel.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"

Ref<StockViewModel> StockViewModel::viewModelWithModel(const Ref<GetStockRequest>& answer) {
    const auto stock = make<StockViewModel>();
    stock->model = answer;
    stock->count = 1;
    return stock;
}

QString StockViewModel::address() const {
    const Address* to = region();
    if (!to || to->province.isEmpty()) return "省>市>区";
    QStringList names{to->province, cityOf(*to)};
    // Where town and city have the same name, the name appears once and the quarter is left out:
    // province A, city B, town B gives "A B".
    if (to->town == cityOf(*to)) return names.join(' ');
    names << to->town;
    if (to->quarter != to->town) names << to->quarter;
    return names.join(' ');
}

void StockViewModel::setAddress(const Ref<AddressDetailForStock>& chosen) {
    if (model) model->address = chosen;
}

QString StockViewModel::shipmentTime() const {
    // A region exists only together with model, so this test also covers the uses of model below.
    if (!region()) return {};
    if (model->isPresale)
        return QString("预计%1到货")
            .arg(ZQ50Formater::stringFromInterval(model->presaleSendTime, "MM月dd日"));
    // value(0) gives null for an empty list.
    const Ref<ShipmentInfo> promise = model->shipments.value(0);
    if (!promise || promise->overOrderTime.isEmpty()) return {};
    return QString("%1内下单,预计%2送达")
        .arg(promise->overOrderTime, ZQ50Formater::stringFromInterval(promise->sendDate, "yyyy年M月d日"));
}

QString StockViewModel::stockStatus() const {
    if (!region()) return "";
    if (model->isPresale) return "可预订";
    return max() > 0 ? "有货" : "售罄";
}

#include "moc_StockViewModel.cpp"
