#pragma once

#include "app/Cart/Order/CheckoutController.h"

// sb://Cart/OrderSuccessController: the orders that an OrderBusiness has submitted. No screen opens it, and
// its button does nothing.
class OrderSuccessController : public CheckoutController {
    Q_OBJECT
public:
    Schemes schemes() const override { return {{"business", {Scheme::Required, "OrderBusiness"}}}; }
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void loadData(const QVariant& cursor) override;
};
