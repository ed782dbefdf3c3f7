#pragma once

#include "app/Cart/Order/CheckoutController.h"
#include "app/Cart/Order/OrderBusiness.h"

// sb://Cart/OrderItemsController with an "order", and sb://Cart/EbookOrderItemsController with an "array" of
// e-books: all that is being bought.
class OrderItemsController : public CheckoutController {
    Q_OBJECT
    FIELD(Ref<OrderList>, order)
    FIELD(QVariantList, array)
public:
    Schemes schemes() const override;
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void buildData() override;
    void loadData(const QVariant& cursor) override;

private:
    OrderBusiness& orderBusiness() const { return static_cast<OrderBusiness&>(*business); }
};
