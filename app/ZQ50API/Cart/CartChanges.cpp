/*
 * Reads both carts and sends the changes made on their pages. The paper cart's changes go through
 * changePaperCart, which adds the cart id, derives the cache key from the finished parameters and
 * drops the answer's value, so callers learn only that the call ended or failed. The e-book cart's
 * calls use getKeyed directly.
 */
#include "app/ZQ50API/Cart/CartChanges.h"

#include "app/ZQ50API/CacheKeys.h"

namespace {
// Qt tells a null text from an empty one; this turns the first into the second and leaves other
// texts alone.
QString neverNull(const QString& text) { return text.isNull() ? "" : text; }

AsyncTask<> changePaperCart(const QString& action, const QString& cartId, QVariantMap parameters = {}) {
    // Set before the key is made, so that the key covers the cart too.
    parameters["cartId"] = neverNull(cartId);
    return ZQAPI::get<ZQ50Request>(action, parameters, ZQ50API::cacheKeyOf(action, parameters))
        .withoutValue();
}
}

AsyncTask<Ref<GetCartRequest>> ZQ50API::getCartWithCartId(const QString& cartId, const QString& guestID) {
    QVariantMap parameters{{"cartId", neverNull(cartId)}};
    // Tests for null, not for empty: the default argument leaves the parameter out, while an empty
    // text that isn't null is still sent.
    if (!guestID.isNull()) parameters["sync_customer_id"] = guestID;
    return getKeyed<GetCartRequest>("getCartV2", parameters, "getCart");
}

AsyncTask<> ZQ50API::balanceWithCartId(const QString& cartId) {
    return changePaperCart("balanceCart", cartId);
}

AsyncTask<> ZQ50API::checkItem(bool checked, const QStringList& itemIds, const QString& cartId) {
    // With no items the joined text may be null, hence neverNull.
    return changePaperCart(checked ? "checkItemCart" : "uncheckItemCart", cartId,
                           {{"itemIds", neverNull(itemIds.join(','))}});
}

AsyncTask<> ZQ50API::deleteItems(const QStringList& itemIds, const QString& cartId) {
    return changePaperCart("deleteCart", cartId, {{"itemIds", itemIds.join(',')}});
}

AsyncTask<> ZQ50API::exchangeGift(const QString& giftId, const QString& itemId, const QString& promotionId,
                                  const QString& cartId) {
    return changePaperCart("exchangeGiftCart", cartId,
                           {{"itemId", itemId}, {"exchangeId", giftId}, {"promotionId", promotionId}});
}

AsyncTask<> ZQ50API::removeGift(const QString& itemGiftId, const QString& cartId) {
    return changePaperCart("removeGiftCart", cartId, {{"itemGiftId", itemGiftId}});
}

AsyncTask<> ZQ50API::updateCart(const QString& cartId, const QStringList& items) {
    // Here itemIds carries counts as well: "7.2" and "9.1" go out as "7.2,9.1".
    return changePaperCart("updateCart", cartId, {{"itemIds", neverNull(items.join(','))}});
}

AsyncTask<Ref<ListShoppingCartRequest>> ZQ50API::listShoppingCartWithCartId(const QString& cartId) {
    return getKeyed<ListShoppingCartRequest>("listShoppingCart", {{"cartId", neverNull(cartId)}});
}

AsyncTask<> ZQ50API::deleteShoppingCartWithProductId(const QStringList& mediaIds, const QString& cartId) {
    return getKeyed<ZQ50Request>("deleteShoppingCart",
                                 {{"productIds", mediaIds.join(',')}, {"cartId", neverNull(cartId)}})
        .withoutValue();
}
