#pragma once

#include "app/ZQ50API/Order/OrderFlow.h"
#include "app/ZQ50API/Order/Payment.h"
#include "app/ZQ50API/Order/Shipment.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// How an order is delivered, on which days, and how it is paid. The model holds the rows.
class DeliverMethodPickerBusiness : public ZQBusiness {
    Q_OBJECT
    FIELD(QString, cartID)
    FIELD(Ref<OrderList>, order)
    FIELD(Ref<ShipTypes>, currentShipMethod) // the first, while none is checked
public:
    AsyncTask<> getShipmentOptions(); // and the payment options
    void chooseMethod(qint64 shipType, qint64 dateType = -1);
    AsyncTask<> getPaymentOptions(); // for the current method; a failure leaves a row that offers to retry
    AsyncTask<> saveShipmentAndPayment();

    Ref<Ship_date> currentShipDate() const { return dateGroup->selectedOption<Ship_date>(); }
    Ref<PayIds> currentPayMethod() const { return payGroup->selectedOption<PayIds>(); }

private:
    void showRows(const CellViewModels& paymentRows);
    CellViewModels generatePayOptionViewModels(const QList<Ref<PayIds>>& options);

    QList<Ref<ShipTypes>> methods;
    QString tips;
    Ref<OptionGroup> methodGroup, dateGroup = make<OptionGroup>(), payGroup = make<OptionGroup>();
};
