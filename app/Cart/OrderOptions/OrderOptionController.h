#pragma once

#include "app/Cart/Order/CheckoutController.h"
#include "app/Cart/Order/OrderBusiness.h"

// A page that changes an order through the order page's own "business", and tells that page by a command.
class OrderOptionController : public CheckoutController {
    Q_OBJECT
    FIELD(Ref<Command>, selectCommand)
public:
    Schemes schemes() const override;

protected:
    OrderBusiness& orderBusiness() const { return static_cast<OrderBusiness&>(*business); }
    void showContent(const AsyncTask<>& load); // a failure covers this page, and not the order page
};
