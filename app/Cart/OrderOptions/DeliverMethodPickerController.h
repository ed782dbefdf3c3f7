/*
 * Gives its order to a picker of its own and shows the rows made there, while the order page's
 * business supplies the cart and hears of the save.
 */
#pragma once

#include "app/Cart/Order/CheckoutController.h"
#include "app/Cart/Order/OrderBusiness.h"
#include "app/Cart/OrderOptions/DeliverMethodPickerBusiness.h"

// sb://Cart/DeliverMethodPickerController: saves how an "order" of the flow is delivered and paid.
class DeliverMethodPickerController : public CheckoutController {
    Q_OBJECT
    FIELD(Ref<OrderBusiness>, orderBusiness)
    FIELD(Ref<OrderList>, order)
public:
    Schemes schemes() const override;
    void buildData() override;
    void loadData(const QVariant&) override { showLoading(picker->getShipmentOptions()); }
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    void handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) override;
    void confirm();

    // Made with the page and never replaced, so the handlers use it without a null check.
    const Ref<DeliverMethodPickerBusiness> picker = make<DeliverMethodPickerBusiness>();
};
