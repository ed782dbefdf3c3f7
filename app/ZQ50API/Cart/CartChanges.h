#pragma once

#include "app/ZQ50API/Cart/EBookCart.h"
#include "app/ZQ50API/Cart/PaperCart.h"
#include "platform/core/AsyncTask.h"

// What the cart pages ask and send. Adding to a cart is in CartActions.h.
namespace ZQ50API {
// The paper cart.
AsyncTask<Ref<GetCartRequest>> getCartWithCartId(const QString& cartId, const QString& guestID = {});
AsyncTask<> balanceWithCartId(const QString& cartId);
AsyncTask<> checkItem(bool checked, const QStringList& itemIds, const QString& cartId);
AsyncTask<> deleteItems(const QStringList& itemIds, const QString& cartId);
AsyncTask<> exchangeGift(const QString& giftId, const QString& itemId, const QString& promotionId,
                         const QString& cartId);
AsyncTask<> removeGift(const QString& itemGiftId, const QString& cartId);
AsyncTask<> updateCart(const QString& cartId, const QStringList& items); // each "id.count"

// The e-book cart.
AsyncTask<Ref<ListShoppingCartRequest>> listShoppingCartWithCartId(const QString& cartId);
AsyncTask<> deleteShoppingCartWithProductId(const QStringList& mediaIds, const QString& cartId);
}
