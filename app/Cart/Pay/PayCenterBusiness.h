#pragma once

#include "app/ZQ50API/Cart/PayableOrder.h"
#include "app/ZQ50API/Order/Payment.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

class PurchaseRequest;

// Paying an order, and what the user is told afterwards.
class PayCenterBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(CellViewModels, payVendorViewModels, setPayVendorViewModels)
    OBSERVED(CellViewModels, payResultViewModels, setPayResultViewModels)
public:
    AsyncTask<> getPayVendors(const PayableOrderExt& order);
    static ZQPayVendor* serviceOf(const PaymentVendor& vendor); // null for one that can't be used now

    // Answers whether the order is paid; if not, it has been cancelled. What fails may have been paid all the
    // same, perhaps on another phone: only an order that still awaits its payment passes the failure on.
    AsyncTask<bool> outcomeOf(const AsyncTask<QVariant>& payment, const QString& orderId);

    // Neither fails: the rows can do without the server's tip.
    AsyncTask<> getPayResult(const PayableOrderExt& order);
    AsyncTask<> getPayResult(const Ref<PurchaseRequest>& ebooks);
};
