/*
 * Shows the summary of the submitted orders, asking the business it was given for the rows and
 * turning that business's errors into alerts.
 */
#include "app/Cart/Pay/OrderSuccessController.h"

#include "app/Cart/Order/OrderBusiness.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(OrderSuccessController)

Signal<CellViewModels> OrderSuccessController::tableViewDataSourceSignal() {
    connect(business.get(), &ZQBusiness::errorChanged, this, [this] {
        // The error may also have changed to none, which needs no alert.
        if (business->error()) ZQHUD::alertWithMessage(business->error().message);
    });
    return cellViewModelsOf(business.get(), "submitOrderSummaryViewModels");
}

void OrderSuccessController::loadData(const QVariant&) {
    static_cast<OrderBusiness&>(*business).getSubmitOrderSummary();
}

#include "moc_OrderSuccessController.cpp"
