#pragma once

#include "platform/core/AsyncTask.h"

#include <QList>

// An order as payment services see it. Records adopt it beside their base class. Amounts are yuan.
class PayableOrder {
public:
    virtual ~PayableOrder() = default;

    virtual QString orderID() const = 0;   // the grand order's, when the purchase was split
    virtual QString orderName() const = 0; // the payment's subject
    virtual bool isMultiOrder() const = 0;
    virtual bool isMultiPackage() const = 0;
    virtual bool isPaperBook() const = 0;
    virtual double amount() const = 0;
    virtual double onlineAmount() const = 0; // the part that the services charge
    virtual QString orderInfo() const = 0;   // the amounts by order and package, as the server wants them
    virtual QString payMethod() const { return {}; }
    virtual QString amountText() const { return {}; }
};

// The same as the pay centre and its results see it.
class PayableOrderExt : public PayableOrder {
public:
    virtual qint64 orderType() const = 0; // not 0: e-books
    virtual QString deliverVendor() const = 0;
    virtual qint64 presentBell() const = 0;
    virtual QList<const PayableOrder*> subOrders() const = 0; // which it owns; none when it stands alone
};

// A service through which orders are paid online.
class ZQPayVendor {
public:
    virtual ~ZQPayVendor() = default;

    // The order is read at once. An error's message is for the user; cancelling is such an error. Stopping
    // the task ends a payment that no other application has taken over yet.
    virtual AsyncTask<QVariant> payWithOrderData(const PayableOrder& order) = 0;
    virtual bool available() const = 0;
};
