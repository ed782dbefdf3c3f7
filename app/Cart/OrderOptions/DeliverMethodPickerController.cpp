/*
 * Lets the user choose how one order is delivered and paid, and saves both. The scheme's values go
 * into the picker, whose rows send their events back here. Choosing a delivery method or tapping
 * retry asks for the payment options again, and confirming saves and then closes the page.
 */
#include "app/Cart/OrderOptions/DeliverMethodPickerController.h"

#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(DeliverMethodPickerController)

Schemes DeliverMethodPickerController::schemes() const {
    return {{"orderBusiness", {Scheme::Required, "OrderBusiness"}},
            {"order", {Scheme::Required, "OrderList"}}};
}

void DeliverMethodPickerController::buildData() {
    picker->cartID = orderBusiness->cartID;
    picker->order = order;
    business = picker;
    CheckoutController::buildData();
}

ZQPromptMetadata DeliverMethodPickerController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_parcel", "这个地址暂时无法配送"};
}

void DeliverMethodPickerController::handleRowEvent(const ZQ50TableViewCellViewModel& row,
                                                   const CellEvent& event) {
    // Selecting the confirm row itself saves nothing; only its other events do.
    if (row.reuseIdentifier == "ConfirmCell" && event.number != CellEvent::Selected) return confirm();
    const auto method = refIn<ShipTypes>(row.model);
    // Comes before the request below, since the payment options are those of the current method.
    if (method) picker->chooseMethod(method->ship_type);
    if (method || row.reuseIdentifier == "PaymentRetryCell")
        showLoadingWhile(this, picker->getPaymentOptions());
}

void DeliverMethodPickerController::confirm() {
    const auto saving = coverScreenWhile(this, picker->saveShipmentAndPayment());
    // Runs after a failure too, but then the page stays open for another attempt.
    keepWhile(this, saving).continueWith(this, [this](const AsyncTask<>& ended) {
        emit orderBusiness->edited(); // the delivery may be saved though its payment is not
        if (ended.succeeded()) ZQRoute::route().popView(this);
    });
}

#include "moc_DeliverMethodPickerController.cpp"
