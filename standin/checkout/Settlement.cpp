/*
 * Works out what a cart costs and turns it into an order. The constructor reads everything anew
 * from the cart, the books and the user's row in `checkouts`: lines first, then address and
 * shipping, then discounts, each step needing the sums of the one before. getOrderFlow shows such
 * a settlement. submitOrder builds another, refuses it if it differs from what was shown, places
 * the order and then takes stock, coupon, gift card money and points. recordOrder gives the bells
 * of an order once it is paid.
 */
#include "standin/checkout/Settlement.h"

#include "standin/Topic.h"
#include "standin/addresses/Addresses.h"
#include "standin/books/Presales.h"
#include "standin/cards/Cards.h"
#include "standin/carts/Carts.h"
#include "standin/checkout/Flow.h"
#include "standin/orders/Orders.h"
#include "standin/wallet/Wallet.h"

#include <QCryptographicHash>
#include <QJsonDocument>

namespace standin {
// One row for each cart, as cartId is unique. The defaults are the choices of a user who has made
// none: addressId 0 leads to the default address, and payId -1 is PayWay::Online. cardAmount and
// points are what the user asked for; readDiscounts cuts them to what is possible.
STANDIN_TABLE(checkouts,
              "id INTEGER PRIMARY KEY, cartId TEXT UNIQUE, addressId INTEGER DEFAULT 0, "
              "shipType INTEGER DEFAULT 1, shipDateType INTEGER DEFAULT 1, payId INTEGER DEFAULT -1, "
              "invoiceTitle TEXT DEFAULT '', invoiceContent TEXT DEFAULT '', couponId INTEGER DEFAULT 0, "
              "cardAmount INTEGER DEFAULT 0, points INTEGER DEFAULT 0")
STANDIN_TABLE(recordedOrders, "id INTEGER PRIMARY KEY")

namespace {
constexpr int nothingToSettle = 2202;

void takeWhatIsUsed(const Settlement& order) {
    World& world = order.world;
    for (const Settlement::Line& line : order.lines) {
        // The test of the stock is part of the update, so it cannot fall below zero: with 2 in
        // stock and 3 ordered no row matches and the order is refused. Presale books do not draw
        // on the stock.
        if (!presaleArrival(world, line.book) &&
            !world.run("UPDATE books SET stock = stock - ?1 WHERE id = ?2 AND stock >= ?1",
                       {line.count, line.book.number("id")}))
            refuse(Status::BadParameter, "《" + line.book.text("title") + "》库存不足");
        // A gift shares the cart item of its book, so the book's line alone removes it.
        if (!line.isGift) world.remove("cartItems", line.item.number("id"));
    }
    // Without a coupon the whole discount is gift card money; see readDiscounts.
    if (order.coupon)
        world.update("coupons", order.coupon.number("id"), {{"isUsed", 1}});
    else
        takeGiftCardMoney(world, order.user, order.discount);
    if (order.points) takePoints(world, order.user, order.points, "购书抵现");
    world.remove("checkouts", order.choices.number("id"));
}

// The user's phones share one order: another may have changed it since this one showed it.
void refuseOtherOrder(const Call& call, const Settlement& order) {
    // A call without a revision is compared with the order's own and passes.
    if (call.text("revision", order.revision()) != order.revision())
        refuse(Status::PriceChanged, "订单已在其他设备上修改，请核对后再提交");
    if (std::ranges::any_of(order.lines, &Settlement::Line::isLacking))
        refuse(Status::PriceChanged, "有图书刚刚售完，请核对后再提交");
}
}

const ShipWay& shipWayOfType(qint64 type) {
    for (const ShipWay& way : shipWays)
        if (way.type == type) return way;
    refuse(Status::BadParameter, "没有这种送货方式");
}

// The cart id is compared with the user's own two, so any other id finds no lines and is refused
// like an empty cart.
Settlement::Settlement(Call& call) : world(call.world), user(call.member()) {
    const QString cartId = call.text("cartId", "");
    for (const QString& cart : {Cart::paper, Cart::oneKey})
        if (cartId == cartIdOf(cart, user)) readLines(cart);
    if (lines.isEmpty()) refuse(nothingToSettle, "没有可以结算的商品");

    choices = world.row("SELECT * FROM checkouts WHERE cartId = ?", {cartId});
    if (!choices) choices = world.get("checkouts", world.insert("checkouts", {{"cartId", cartId}}));
    address = world.find("addresses", choices.number("addressId"));
    if (!address) address = defaultAddressOf(world, user);
    // Goods of exactly 4900 fen already ship free: at 4899 the ordinary way costs 600, at 4900
    // nothing. The discount plays no part. Nothing is charged while there is no address, or when
    // every line is lacking and goods is 0.
    const bool isFree = shipWay().canBeFree && goods >= freeShippingFrom;
    shipping = address && goods && !isFree ? shipWay().fee : 0;
    readDiscounts();
}

void Settlement::readLines(const QString& cart) {
    for (const Row& item : itemsInCart(world, cart, user)) {
        if (!item.flag("isChecked")) continue;
        const Row book = world.get("books", item.number("bookId"));
        const Row gift = world.find("books", item.number("giftId"));
        const bool isLacking = copiesToOrder(world, book) < item.number("count");
        lines << Line{item, book, item.number("count"), book.number("price"), false, isLacking};
        // One gift for the item, however many copies of the book are bought, and none when it is
        // out of stock.
        if (gift && gift.flag("stock"))
            lines << Line{item, gift, 1, giftPrice(world, gift.number("id")), true, isLacking};
    }
    // This sums all lines, not just those added above, so a second call for the same settlement
    // would count the first ones twice.
    for (const Line& line : lines)
        if (!line.isLacking) goods += line.price * line.count;
}

// Points pay half of the rest at most.
void Settlement::readDiscounts() {
    // A chosen coupon that no longer suits the goods is dropped without a word, and gift cards
    // count again.
    for (const Row& valid : couponsFor(world, user, goods))
        if (valid.number("id") == choices.number("couponId")) coupon = valid;
    // A coupon pays for goods only, gift cards for shipping too. With goods of 3000, shipping of
    // 600 and a coupon of 1000 the rest is 2600, so at most 1300 points can be used.
    discount = coupon ? std::min(coupon.number("amount"), goods)
                      : std::min({choices.number("cardAmount"), giftCardMoneyOf(world, user), total()});
    mostPoints = (total() - discount) / 2;
    points = std::min({choices.number("points"), pointsOf(world, user), mostPoints});
}

void Settlement::choose(const QVariantMap& columns) {
    world.update("checkouts", choices.number("id"), columns);
}

// Depends on the choices, the address, and the books with their counts, in the order of the lines.
// Prices are not part of it; submitOrder compares payableAmount for these.
QString Settlement::revision() const {
    QJsonArray parts{choices.json(), address.json()};
    for (const Line& line : lines)
        parts << line.book["id"] << line.count;
    const QByteArray text = QJsonDocument(parts).toJson(QJsonDocument::Compact);
    return QCryptographicHash::hash(text, QCryptographicHash::Md5).toHex();
}

STANDIN_ACTION(getOrderFlow) { return {{"result", flowJson(Settlement(call))}}; }

STANDIN_ACTION(submitOrder) {
    const Settlement order(call);
    refuseOtherOrder(call, order);
    if (!order.address) refuse(Status::BadParameter, "请添加收货地址");
    // The amount comes in yuan and is rounded, not cut off: 19.99 * 100 is slightly less than 1999
    // as a double and would become 1998.
    if (call.has("payableAmount"))
        refuseOtherPrice(qRound64(call.text("payableAmount").toDouble() * 100), order.payable());
    QList<OrderLine> lines;
    for (const Settlement::Line& line : order.lines)
        lines << OrderLine{line.book.number("id"), line.count, line.price};
    // One bell for each whole yuan of goods, before discounts and without shipping: 4550 fen give
    // 45.
    const qint64 payWay = order.choices.number("payId"), bells = order.goods / 100;
    const qint64 id = placeOrder(world, order.address, lines,
                                 {{"onlineAmount", payWay == PayWay::Online ? order.payable() : 0},
                                  {"payName", payWayName(payWay)},
                                  {"shippingFee", order.shipping},
                                  {"company", order.shipWay().company},
                                  {"couponId", order.coupon ? order.coupon.text("id") : ""},
                                  {"couponAmount", order.discount},
                                  {"pointAmount", order.points},
                                  {"presentBell", bells}});
    // Must come before takeWhatIsUsed: flowJson reads the user's coupons, points and gift card
    // money from the world, and would otherwise show what is left after paying.
    const QJsonObject flow = flowJson(order, QString::number(id));
    takeWhatIsUsed(order);
    return {{"result", flow}, {"presentBell", bells}};
}

// Its bells come once, when it awaits no more payment.
STANDIN_ACTION(recordOrder) {
    const Row order = call.ownRow("orders", "orderNo");
    if (stateOfOrder(world, order) <= OrderState::Unpaid) refuse(Status::BadParameter, "订单尚未支付");
    // The insert changes a row only the first time an order is recorded, so a repeated call stops
    // here and gives nothing.
    if (world.run("INSERT OR IGNORE INTO recordedOrders VALUES (?)", {order.number("id")}) &&
        order.flag("presentBell"))
        giveBells(world, call.member(), Bell::Silver, order.number("presentBell"), "购买纸书赠送");
    return {};
}
}
