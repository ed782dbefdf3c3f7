#pragma once

#include "standin/core/Call.h"

// Orders that have been placed: the tables `orders` and `orderItems`; their columns stand in Orders.cpp.
// Nothing moves them on: how far one has come follows from the time.
namespace standin {
namespace OrderState {
enum { Cancelled = -100, Unpaid = 0, Packing = 100, Shipped = 300, Delivered = 1000 };
}

struct OrderLine {
    qint64 book;
    qint64 count;
    qint64 price; // of one copy, in fen
};

// To a row of `addresses`. Further columns of `orders` go in `more`; without an "onlineAmount" all of it is
// to be paid through a kit.
qint64 placeOrder(World& world, const Row& address, const QList<OrderLine>& lines, QVariantMap more = {});
int stateOfOrder(World& world, const Row& order);
}
