/*
 * Lists the books of one order or, without an order, an array of e-books, with the rows kept in an
 * OrderBusiness that the order page may share.
 */
#include "app/Cart/Order/OrderItemsController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(OrderItemsController)

Schemes OrderItemsController::schemes() const {
    return {{"business", {Scheme::Optional, "OrderBusiness"}},
            {"order", {Scheme::Optional, "OrderList"}},
            {"array", {Scheme::Optional, "NSArray"}}};
}

Signal<CellViewModels> OrderItemsController::tableViewDataSourceSignal() {
    return cellViewModelsOf(business.get(), "orderItemsViewModels");
}

void OrderItemsController::buildData() {
    if (!business) business = make<OrderBusiness>();
    // A shared business may still hold the rows of the order opened before.
    orderBusiness().setOrderItemsViewModels({});
    CheckoutController::buildData();
}

void OrderItemsController::loadData(const QVariant&) {
    order ? orderBusiness().loadOrderItemList(*order) : orderBusiness().loadOrderItemListWithArray(array);
}

#include "moc_OrderItemsController.cpp"
