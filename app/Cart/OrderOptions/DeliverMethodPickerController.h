#pragma once

#include "app/Cart/Order/CheckoutController.h"
#include "app/Cart/OrderOptions/DeliverMethodPickerBusiness.h"

// sb://Cart/DeliverMethodPickerController: saves how an order is delivered and paid.
class DeliverMethodPickerController : public CheckoutController {
    Q_OBJECT
    FIELD(QString, cartID)
    FIELD(Ref<OrderList>, order)
    FIELD(Ref<Command>, selectCommand) // then gets the tuple (ShipTypes, Ship_date or null, PayIds)
public:
    Schemes schemes() const override;
    void buildData() override;
    void loadData(const QVariant&) override { showLoading(picker->getShipmentOptions()); }
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    void handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) override;
    void confirm();

    const Ref<DeliverMethodPickerBusiness> picker = make<DeliverMethodPickerBusiness>();
};
