#pragma once

#include "standin/core/Call.h"

// The table `cartItems`: id, userId, cart (a Cart), bookId, count, isChecked, giftId, created. `giftId` is
// the paper book that was chosen as the item's gift, or 0; `exchangeGifts` (id, price) has what those cost.
namespace standin {
namespace Cart {
inline const QString paper = "paper", ebooks = "ebook", oneKey = "oneKey"; // the last for buying at once
}

QString cartIdOf(const QString& cart, qint64 user);
qint64 putIntoCart(World& world, const QString& cart, qint64 user, qint64 book, qint64 count = 1);
Rows itemsInCart(World& world, const QString& cart, qint64 user);
qint64 giftPrice(World& world, qint64 gift); // in fen; 0 for none
}
