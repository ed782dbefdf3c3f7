/*
 * Opens the pages for buying: cart, orders, addresses and the choice of a region. Optional values
 * are left out of the parameters when they are null, so the target page can tell them from given
 * ones. pickRegion is the only one with an answer, which comes through a task.
 */
#include "app/Links/OrderPages.h"

#include "app/ZQFramework/Route/ZQRoute.h"

void openCartPage(bool ofPaperBooks) {
    ZQRoute::route().pushViewWithURL("sb://Cart/CartController", {{"activeIndex", ofPaperBooks ? 1 : 0}});
}

void openOrderPage(const QString& cartId, const Ref<Object>& cart) {
    QVariantMap page{{"cartID", cartId}};
    if (cart) page["cartBusiness"] = QVariant::fromValue(cart);
    ZQRoute::route().pushViewWithURL("sb://Cart/OrderController", page);
}

void openPaperOrderPage(const QString& orderId) {
    ZQRoute::route().pushViewWithURL("sb://MyBook/ZQMyPaperBookOrderDetailController",
                                     {{"orderID", orderId}});
}

void openAddressesPage() {
    ZQRoute::route().pushViewWithURL("sb://AddressManager/AddressManagerController", {});
}

void openBooksToBuy(const QVariantList& books) {
    ZQRoute::route().pushViewWithURL("sb://Cart/EbookOrderItemsController", {{"array", books}});
}

AsyncTask<QList<Ref<Regions>>> pickRegion(const RegionSearch& search) {
    // The pending task goes to the page as "picked" and back to the caller, so what the page
    // reports there reaches whoever waits.
    const AsyncTask<QList<Ref<Regions>>> picked;
    QVariantMap page{{"parentID", search.from},
                     {"componentLevel", search.level},
                     {"componentMaxLabel", 3},
                     {"picked", QVariant::fromValue(picked)}};
    // An empty title is still passed on; only a null one is dropped.
    if (!search.title.isNull()) page["title"] = search.title;
    ZQRoute::route().pushViewWithURL("sb://AddressManager/AddressComponentPickController", page);
    return picked;
}
