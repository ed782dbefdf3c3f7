/*
 * Offers the ways to deliver and pay for one order and saves the choice. Loading is a chain: the
 * ship types come first, chooseMethod settles on one, and the payment options are then asked for
 * that one. Another method therefore means calling chooseMethod and then getPaymentOptions again.
 * Saving sends the shipment first and the payment after it.
 */
#include "app/Cart/OrderOptions/DeliverMethodPickerBusiness.h"

#include "app/Cart/Order/CheckoutRows.h"
#include "app/ZQ50API/Block.h"

namespace {
Ref<ZQ50TableViewCellViewModel> deliveryHeading(const QString& title) {
    return CheckoutRows::row("SectionHeaderCell", QVariantMap{{"title", title}});
}
}

AsyncTask<> DeliverMethodPickerBusiness::getShipmentOptions() {
    // Without an address the request is still made, with the values of an empty one.
    const Ref<OrderAddress> to = order->addressDetail ? order->addressDetail : make<OrderAddress>();
    const auto options = ask(ZQ50API::getShipmentOptionsWithCartId(
        cartID, order->orderSequenceId, order->orderItemsType, to->smallestRegionId(), to->townId,
        order->shopId, order->isLocalArrive));
    const auto load = ask(ZQ50API::tipForDeliverMethod())
                          .continueWith(this,
                                        [=, this](const AsyncTask<Ref<BlockRequest>>& tip) {
                                            // The tip is awaited before the options are used,
                                            // because the confirm row shows it. If it fails, tips
                                            // stays as it was and loading goes on.
                                            if (tip.succeeded()) tips = tip.result()->message();
                                            return options;
                                        })
                          .then(this, [this](const Ref<GetShipmentOptionsRequest>& answer) {
                              methods = answer->shipTypes;
                              // chooseMethod takes the first method as a fallback, so an empty
                              // list must end here.
                              if (methods.isEmpty()) return AsyncTask<>::withError(emptyError());
                              chooseMethod(order->shipType, order->shipDateType);
                              return getPaymentOptions();
                          });
    return askForContent(load);
}

void DeliverMethodPickerBusiness::chooseMethod(qint64 shipType, qint64 dateType) {
    methodGroup = CheckoutRows::choiceAmong(
        methods, [&](const ShipTypes& method) { return method.ship_type == shipType; }, OptionGroup::none);
    const Ref<ShipTypes> checked = methodGroup->selectedOption<ShipTypes>();
    // With methods 1 and 2 and an order that has 5, nothing is checked, but method 1 is current so
    // that payment options can be asked for. No date is offered then, as no method was really
    // chosen.
    currentShipMethod = checked ? checked : methods.first();
    dateGroup = CheckoutRows::choiceAmong(checked ? checked->ship_date : QList<Ref<Ship_date>>(),
                                          [&](const Ship_date& date) { return date.key == dateType; });
    // Drops the payment rows, which belonged to the previous method, until the new ones arrive.
    showRows({});
}

void DeliverMethodPickerBusiness::showRows(const CellViewModels& paymentRows) {
    using namespace CheckoutRows;
    CellViewModels rows{deliveryHeading("送货方式")};
    for (const Ref<ShipTypes>& method : methods) {
        rows << row(method->cod_desc.isEmpty() ? "DeliverMethodNameCell" : "DeliverMethodNameCell+MultiLine",
                    method);
        if (method->checked()) rows << rowsFor("DeliverDateCell", method->ship_date);
    }
    setModel(QVariant::fromValue(block(rows) + paymentRows));
}

AsyncTask<> DeliverMethodPickerBusiness::getPaymentOptions() {
    return ask(ZQ50API::getPaymentOptionsWithShipType(currentShipMethod->ship_type, order->orderSequenceId),
               "payment options")
        .continueWith(this, [this](const AsyncTask<Ref<GetPaymentOptionsRequest>>& load) {
            if (load.succeeded()) showRows(generatePayOptionViewModels(load.result()->payIds));
            if (load.takeError())
                showRows({deliveryHeading("付款方式"), CheckoutRows::row("PaymentRetryCell")});
            return load.withoutValue();
        });
}

CellViewModels DeliverMethodPickerBusiness::generatePayOptionViewModels(const QList<Ref<PayIds>>& options) {
    using namespace CheckoutRows;
    payGroup = choiceAmong(options, [&](const PayIds& option) { return option.pay_id == order->payId; });
    // The confirm row comes only with payment options, so it is absent while they load and after a
    // failure.
    return block(CellViewModels{deliveryHeading("付款方式")} + rowsFor("PaymentMethodCell", options))
           << row("ConfirmCell", QVariantMap{{"tips", tips}});
}

AsyncTask<> DeliverMethodPickerBusiness::saveShipmentAndPayment() {
    const Ref<PayIds> payment = currentPayMethod();
    if (!payment) return AsyncTask<>::withError({"order", -1, "请选择付款方式"});
    const qint64 shipType = currentShipMethod->ship_type;
    // Stays empty when no date is chosen, which differs from a date whose key is 0.
    std::optional<qint64> dateType;
    if (const Ref<Ship_date> date = currentShipDate()) dateType = date->key;
    return ask(ZQ50API::saveShipmentWithCartId(cartID, order->orderSequenceId, shipType, dateType,
                                               order->pickUpId, order->pickUpTownId))
        .then(this, [=, this](Nothing) {
            return ask(ZQ50API::savePaymentWithCartId(cartID, shipType, payment->pay_id, payment->pay_type,
                                                      order->orderSequenceId));
        });
}

#include "moc_DeliverMethodPickerBusiness.cpp"
