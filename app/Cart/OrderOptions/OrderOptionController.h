#pragma once

#include "app/Cart/Order/CheckoutController.h"
#include "app/Cart/Order/OrderBusiness.h"

// A page that changes an order through the order page's own "business", by which that page hears of it.
class OrderOptionController : public CheckoutController {
    Q_OBJECT
public:
    Schemes schemes() const override { return {{"business", {Scheme::Required, "OrderBusiness"}}}; }

protected:
    OrderBusiness& orderBusiness() const { return static_cast<OrderBusiness&>(*business); }
    void showContent(const AsyncTask<>& load); // a failure covers this page, and not the order page
};
