/*
 * Turns a Settlement into the JSON that the checkout answers give. flowJson writes the amounts of
 * the whole settlement and puts a single order below them, which flowOrderJson joins from its own
 * fields, the goods and the address. The goods are gone through line by line, once as products of
 * the one package and once as cart items. Nothing here decides a price: amounts come from the
 * settlement in fen and leave through yuan(). Each object passes through withBlanks, except small
 * ones such as the gift offers.
 */
#include "standin/checkout/Flow.h"

#include "standin/Topic.h"
#include "standin/addresses/Addresses.h"
#include "standin/books/Books.h"
#include "standin/books/Presales.h"
#include "standin/cards/Cards.h"
#include "standin/wallet/Wallet.h"

#include <QDateTime>

namespace standin {
namespace {
// The price is the line's own, so a gift shows what it costs as a gift. flowCartItemJson shows the
// book's usual price instead.
QJsonObject flowProductJson(const Settlement::Line& line) {
    return withBlanks("product", {{"imgUrl", coverOf(line.book)},
                                  {"isEbookProduct", false},
                                  {"isExchangeProduct", line.isGift},
                                  {"productCount", line.count},
                                  {"productId", line.book.text("id")},
                                  {"productName", line.book["title"]},
                                  {"salePrice", yuan(line.price)},
                                  {"vipPrice", 0},
                                  {"storeName", line.isGift ? "换购" : "自营"}});
}

// The gifts that go with a line. A gift line holds the same cart item as the book it came with, so
// equal item ids pair them: if item 7 has a gift, both its lines carry id 7, and the book's line
// gets one offer. A gift line itself gets an empty array.
QJsonArray offersWith(const Settlement& order, const Settlement::Line& line) {
    QJsonArray offers;
    for (const Settlement::Line& gift : order.lines)
        if (!line.isGift && gift.isGift && gift.item.number("id") == line.item.number("id"))
            offers << QJsonObject{{"exchangeProductCount", 1},
                                  {"exchangeProductId", gift.book.text("id")},
                                  {"exchangeProductName", gift.book["title"]},
                                  {"giftExchangePrice", yuan(gift.price)},
                                  {"imgUrl", coverOf(gift.book)},
                                  {"mediumScopeId", ""},
                                  {"virtualExchangeProductId", ""}};
    return offers;
}

QJsonObject flowCartItemJson(const Settlement& order, const Settlement::Line& line) {
    const QJsonObject noExclusivePrice{{"exclusiveBeginDate", ""},
                                       {"exclusiveEndDate", ""},
                                       {"exclusivePrice", 0},
                                       {"exclusivePriceMax", 0}};
    // salePrice is taken from the book and not from the line. For a gift that usually costs 3000
    // fen and 990 as a gift, this says 30 while the product in the package says 9.9.
    return withBlanks("cartItem", {{"itemId", line.item.text("id")},
                                   {"productId", line.book.text("id")},
                                   {"productName", line.book["title"]},
                                   {"productCount", line.count},
                                   {"productType", 0},
                                   {"imgUrl", coverOf(line.book)},
                                   {"salePrice", yuan(line.book.number("price"))},
                                   {"vipPrice", 0},
                                   {"promoPrice", 0},
                                   {"mobileExclusivePrice", noExclusivePrice},
                                   {"isExchangeProduct", int(line.isGift)},
                                   {"exchangeProductPrice", 0},
                                   {"exchangeProductItems", offersWith(order, line)}});
}

// Without an address the province is 0. The way of shipping adds its furtherDays, which may be
// negative, so the result is held at one day or more: a region of 1 day with express (-1) would
// give 0 and becomes 1, while 3 days by post (+5) give 8.
qint64 daysUntilArrival(const Settlement& order) {
    const qint64 province = order.address ? order.address.number("provinceId") : 0;
    const qint64 usual = order.world.number("SELECT days FROM regions WHERE id = ?", {province});
    return std::max(1LL, usual + order.shipWay().furtherDays);
}

QJsonObject flowGoodsJson(const Settlement& order, const QString& id) {
    QJsonArray products, items, lacks;
    for (const Settlement::Line& line : order.lines) {
        products << flowProductJson(line);
        items << flowCartItemJson(order, line);
        // A gift has the isLacking of its book, copied by readLines. Without the second test it
        // would be listed as sold out together with the book.
        if (line.isLacking && !line.isGift)
            lacks << withBlanks("lack",
                                {{"productId", line.book.text("id")}, {"productName", line.book["title"]}});
    }
    // All lines travel in one package, so it waits for the presale book that arrives last.
    // Starting from now keeps books that are no presale, or whose day has passed, from pulling the
    // date into the past.
    qint64 sent = order.world.now();
    for (const Settlement::Line& line : order.lines)
        sent = std::max(sent, presaleArrival(order.world, line.book));
    // The days of transport count from the day of sending, so a presale book moves the arrival of
    // the whole package.
    const QDateTime arrival = QDateTime::fromMSecsSinceEpoch(sent).addDays(daysUntilArrival(order));
    const QJsonObject package = withBlanks("package", {{"orderId", id},
                                                       {"packagePayableAmount", yuan(order.payable())},
                                                       {"sendTime", arrival.toString("M月d日")},
                                                       {"productList", products}});
    return {{"packageList", QJsonArray{package}},
            {"cartItems", items},
            {"prodsLack", lacks},
            {"lackProperty", QJsonArray()}};
}

QJsonObject flowAddressJson(World& world, const Row& address) {
    // With no address each column reads as empty text, so the answer keeps all its fields and the
    // callers need no case of their own.
    const auto text = [&](const char* column) { return address ? address.text(column) : ""; };
    QJsonObject json{{"addrId", text("id")},
                     {"countryId", address ? "9000" : "0"},
                     {"countryName", address ? "中国" : ""},
                     {"shipName", text("name")},
                     {"shipMb", text("mobile")},
                     {"shipTel", text("tel")},
                     {"shipAddress", text("street")}};
    for (const QString level : {"province", "city", "town", "quarter"}) {
        // Empty text converts to 0, so without an address each level gets the id "0" and not an
        // empty one. The level names must match the columns provinceId, cityId, townId and
        // quarterId.
        const qint64 region = text(qPrintable(level + "Id")).toLongLong();
        json[level + "Id"] = QString::number(region);
        json[level + "Name"] = regionName(world, region);
    }
    return withBlanks("address", json);
}

QJsonObject flowOrderJson(const Settlement& order, const QString& id) {
    const ShipWay& way = order.shipWay();
    // What is still to be bought for free shipping, 0 for a way that is never free. It is sent in
    // whole yuan, rounded up so that buying that much is enough: goods of 4550 fen leave 350, and
    // (350 + 99) / 100 gives 4. At 4900 the gap is 0 and stays 0.
    const qint64 gap = way.canBeFree ? std::max<qint64>(0, Settlement::freeShippingFrom - order.goods) : 0;
    const QJsonObject json{{"parentOrderId", id},
                           {"orderSequenceId", "0_0"},
                           {"orderType", 0},
                           {"orderItemsType", 0},
                           {"shopId", "0"},
                           {"isLocalArrive", false},
                           {"total", yuan(order.total())},
                           {"orderBarginTotal", yuan(order.goods)},
                           {"orderShippingFee", yuan(order.shipping)},
                           {"orderPayableAmount", yuan(order.payable())},
                           {"pubFreeShippingfeeGap", (gap + 99) / 100},
                           {"couponNumber", ""},
                           {"invoiceTitle", order.choices["invoiceTitle"]},
                           {"invoiceContent", order.choices["invoiceContent"]},
                           {"payId", order.choices["payId"]},
                           {"payTypeName", order.address ? payWayName(order.choices.number("payId")) : ""},
                           {"shipType", way.type},
                           {"shipDateType", order.choices["shipDateType"]},
                           {"shipTypeName", order.address ? way.name : ""},
                           {"senderDescription", way.company},
                           {"pickUpId", ""},
                           {"pickUpTownId", ""}};
    // Order, goods and address end up side by side in one object, so a field added to one of the
    // three must not take a name that another uses.
    return joined(withBlanks("order", json),
                  joined(flowGoodsJson(order, id), flowAddressJson(order.world, order.address)));
}
}

// The blanks are read at the first call and kept as long as the program runs, so a change to the
// file shows only after a restart. A kind that the file does not have yields an empty object, and
// the given fields then stand alone.
QJsonObject withBlanks(const QString& kind, const QJsonObject& json) {
    static const QJsonObject blanks = topicJson("checkout/blanks.json").toObject();
    return joined(blanks[kind].toObject(), json);
}

QJsonObject flowJson(const Settlement& order, const QString& id) {
    World& world = order.world;
    const qint64 points = pointsOf(world, order.user);
    // hasCoupon tells whether the user has a coupon that suits these goods, not whether one is
    // chosen. couponType is 1 for a chosen coupon, 2 when gift cards pay the discount and 0
    // without a discount. Of the points, custPoint and pointAmount are all that the user has, as a
    // number and in yuan (250 points are 2.5), pointDeductionAmount is what this order uses and
    // pointMaxAmonut the most it could use. The revision is what submitOrder compares later.
    return withBlanks("flow", {{"grandOrderId", id},
                               {"presentBell", 0},
                               {"barginTotal", yuan(order.goods)},
                               {"shippingFee", yuan(order.shipping)},
                               {"total", yuan(order.total())},
                               {"payableAmount", yuan(order.payable())},
                               {"hasCoupon", !couponsFor(world, order.user, order.goods).isEmpty()},
                               {"couponAmount", yuan(order.discount)},
                               {"couponNumber", order.coupon ? order.coupon.text("number") : ""},
                               {"couponType", order.coupon     ? 1
                                              : order.discount ? 2
                                                               : 0},
                               {"giftCardMoney", yuan(giftCardMoneyOf(world, order.user))},
                               {"custPoint", points},
                               {"pointAmount", yuan(points)},
                               {"pointDeductionAmount", yuan(order.points)},
                               {"pointMaxAmonut", yuan(order.mostPoints)},
                               {"succ", true},
                               {"revision", order.revision()},
                               {"orderList", QJsonArray{flowOrderJson(order, id)}}});
}
}
