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

    // Neither fails: the rows can do without the server's tip.
    AsyncTask<> getPayResult(const PayableOrderExt& order);
    AsyncTask<> getPayResult(const Ref<PurchaseRequest>& ebooks);
};
