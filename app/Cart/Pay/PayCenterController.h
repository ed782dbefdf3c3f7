/*
 * Pays for an order that arrives as a plain Object and is seen as payable through a cast. The
 * business belongs to the page and is set in the constructor, so the table can bind to it before
 * anything loads.
 */
#pragma once

#include "app/Cart/Order/CheckoutController.h"
#include "app/Cart/Pay/PayCenterBusiness.h"

// sb://Cart/PayCenterController: pays an "order" online, and then gives way to the result.
class PayCenterController : public CheckoutController {
    Q_OBJECT
    FIELD(Ref<Object>, order) // a PayableOrderExt
public:
    PayCenterController() { business = payCenterBusiness; }

    Schemes schemes() const override { return {{"order", {Scheme::Required, "id<PayableOrderExt>"}}}; }
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void loadData(const QVariant& cursor) override;

private:
    void handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) override;
    void showCancelledOrder();
    // Null if the order is absent or of another type, in which case loadData asks for nothing.
    const PayableOrderExt* payable() const { return dynamic_cast<const PayableOrderExt*>(order.get()); }

    const Ref<PayCenterBusiness> payCenterBusiness = make<PayCenterBusiness>();
};
