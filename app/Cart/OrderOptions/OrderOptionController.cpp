#include "app/Cart/OrderOptions/OrderOptionController.h"

Schemes OrderOptionController::schemes() const {
    return {{"business", {Scheme::Required, "OrderBusiness"}}, {"selectCommand", {Scheme::Required, "id"}}};
}

void OrderOptionController::showContent(const AsyncTask<>& load) {
    setError({});
    showLoading(load);
    load.continueWith(this, [this](const AsyncTask<>& ended) {
        if (ended.error()) setError(ended.error());
    });
}

#include "moc_OrderOptionController.cpp"
