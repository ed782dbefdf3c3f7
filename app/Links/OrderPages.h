#pragma once

#include "app/ZQ50API/Cart/Regions.h"
#include "platform/core/AsyncTask.h"

void openCartPage(bool ofPaperBooks = false);
void openOrderPage(const QString& cartId, const Ref<Object>& cart = nullptr); // what the cart would order
void openPaperOrderPage(const QString& orderId);                              // one that was made
void openAddressesPage();
void openBooksToBuy(const QVariantList& books); // a list of e-books with their prices

// Lets the user walk down to a region that has no others below it, and answers the way.
struct RegionSearch {
    QString from = Regions::chinaId;
    int level = 0; // of those below it: provinces are 0
    QString title = {};
};
AsyncTask<QList<Ref<Regions>>> pickRegion(const RegionSearch& search);
