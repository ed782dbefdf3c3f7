#pragma once

#include "standin/core/World.h"

// Gift cards and coupons as an order uses them. Amounts are fen.
namespace standin {
qint64 giftCardMoneyOf(World& world, qint64 user);
void takeGiftCardMoney(World& world, qint64 user, qint64 amount); // from those that end first
void returnGiftCardMoney(World& world, qint64 user, qint64 amount);
Rows couponsFor(World& world, qint64 user, qint64 orderAmount); // of `coupons`
}
