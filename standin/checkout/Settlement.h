#pragma once

#include "standin/core/Call.h"

// The order that a cart would make. Only the user's choices are kept, in `checkouts`. Amounts are fen.
namespace standin {
struct ShipWay {
    qint64 type;
    const char *name, *company;
    qint64 fee;
    bool canBeFree, takesCash;
    int furtherDays; // beyond those that a book's page promises for the address
};

inline constexpr ShipWay shipWays[] = {{1, "普通快递送货上门", "青鸟快递", 600, true, true, 0},
                                       {5, "加急快递", "青鸟特快", 1200, false, false, -1},
                                       {2, "邮政平邮", "邮政包裹", 500, true, false, 5}};
const ShipWay& shipWayOfType(qint64 type); // refuses an unknown one

namespace PayWay {
enum { Online = -1, Cash = 1 };
}
inline QString payWayName(qint64 way) { return way == PayWay::Cash ? "货到付款" : "网上支付"; }

struct Settlement {
    static constexpr qint64 freeShippingFrom = 4900;

    struct Line {
        Row item, book;
        qint64 count, price;
        bool isGift;    // of the line before it
        bool isLacking; // it then counts for nothing
    };

    // Of the cart that "cartId" names; refuses when nothing in it is checked.
    explicit Settlement(Call& call);
    void choose(const QVariantMap& columns); // what stands here is outdated afterwards

    World& world;
    qint64 user = 0;
    Row choices, address, coupon; // the last two may be none
    QList<Line> lines;
    qint64 goods = 0, shipping = 0, discount = 0; // the last by the coupon, or else by gift cards
    qint64 mostPoints = 0, points = 0;            // a point is worth a fen

    const ShipWay& shipWay() const { return shipWayOfType(choices.number("shipType")); }
    qint64 total() const { return goods + shipping; }
    qint64 payable() const { return total() - discount - points; }
    QString revision() const; // a new one after each change of the user's

private:
    void readLines(const QString& cart);
    void readDiscounts();
};

}
