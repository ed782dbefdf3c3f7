#pragma once

#include "app/Cart/OrderOptions/OrderOptionController.h"

// sb://Cart/DiscountMethodController: gift-card money and coupons for an order. Each change brings its new
// flow.
class DiscountMethodController : public OrderOptionController {
    Q_OBJECT
public:
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void loadData(const QVariant&) override { showContent(orderBusiness().loadDiscountMethods()); }

private:
    void handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) override;
    void activate(const PayPatten& kind);
    AsyncTask<> change(const OrderBusiness::NewFlow& request);
    void applyAndClose(const OrderBusiness::NewFlow& request);
    void withdrawGiftCard(const Ref<GetZqMoneyListRequest>& money);
};
