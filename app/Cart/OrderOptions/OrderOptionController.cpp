/*
 * Shows a load's progress and keeps its failure on this page, after clearing the previous one.
 */
#include "app/Cart/OrderOptions/OrderOptionController.h"

void OrderOptionController::showContent(const AsyncTask<>& load) {
    setError({});
    showLoading(load);
    load.continueWith(this, [this](const AsyncTask<>& ended) {
        if (ended.error()) setError(ended.takeError());
    });
}

#include "moc_OrderOptionController.cpp"
