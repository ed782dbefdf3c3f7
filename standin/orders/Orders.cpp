#include "standin/orders/Orders.h"

#include "standin/Topic.h"
#include "standin/addresses/Addresses.h"
#include "standin/books/Books.h"
#include "standin/books/Presales.h"
#include "standin/cards/Cards.h"
#include "standin/core/Deadlines.h"
#include "standin/users/People.h"

#include <QDateTime>

namespace standin {
// Amounts are fen. `onlineAmount` is what is to be paid through a kit; `paid` is when that happened, or 0.
// `couponAmount` was paid with the coupon `couponId` or, without one, with a gift card.
STANDIN_TABLE(
    orders, "id INTEGER PRIMARY KEY, userId INTEGER, onlineAmount INTEGER, paid INTEGER DEFAULT 0, "
            "paidThrough TEXT, payName TEXT DEFAULT '网上支付', shippingFee INTEGER DEFAULT 0, "
            "couponId TEXT DEFAULT '', couponAmount INTEGER DEFAULT 0, pointAmount INTEGER DEFAULT 0, "
            "receiver TEXT DEFAULT '', mobile TEXT DEFAULT '', tel TEXT DEFAULT '', address TEXT DEFAULT '', "
            "city TEXT DEFAULT '', company TEXT DEFAULT '青鸟快递', presentBell INTEGER DEFAULT 0, "
            "isCancelled INTEGER DEFAULT 0, created INTEGER")
STANDIN_TABLE(orderItems,
              "id INTEGER PRIMARY KEY, orderId INTEGER, bookId INTEGER, count INTEGER, price INTEGER")

STANDIN_SEED(orders, addresses, books) {
    const Row home = defaultAddressOf(world, People::lin);
    const auto line = [&](qint64 book, qint64 count) {
        return OrderLine{book, count, world.get("books", book).number("price")};
    };
    placeOrder(world, home, {line(2000000007, 1), line(2000000012, 1)},
               {{"shippingFee", 600}, {"created", world.daysAgo(21)}, {"paid", world.daysAgo(21)}});
    placeOrder(world, home, {line(Books::paperRedChamber, 1), line(2000000014, 2)},
               {{"couponId", "1"},
                {"couponAmount", 500},
                {"created", world.hoursAgo(31)},
                {"paid", world.hoursAgo(30)}});
    placeOrder(world, home, {line(2000000008, 1)}, {{"shippingFee", 600}, {"created", world.hoursAgo(1)}});
}

namespace {
constexpr qint64 anHour = 3600 * 1000, timeToPay = 24 * anHour;

const struct Stop {
    int hours; // after the order was paid
    int state;
    const char *what, *where; // the receiver's city when there is no place
} parcelStops[] = {{0, OrderState::Packing, "您的订单已进入库房，正在配货", "总库"},
                   {3, OrderState::Shipped, "包裹已出库，交付快递", "总库"},
                   {12, OrderState::Shipped, "包裹已离开分拣中心", "华东分拣中心"},
                   {28, OrderState::Shipped, "包裹已到达配送站", nullptr},
                   {44, OrderState::Shipped, "快递员正在派送，请保持电话畅通", nullptr},
                   {48, OrderState::Delivered, "包裹已签收，祝您阅读愉快", nullptr}};

bool isUnpaid(const Row& order) { return order.flag("onlineAmount") && !order.flag("paid"); }
qint64 startOf(const Row& order) { return order.number(order.flag("paid") ? "paid" : "created"); }
// A parcel with a book that isn't out yet waits for it.
qint64 packingStart(World& world, const Row& order) {
    return std::max(startOf(order), world.number("SELECT max(arrives) FROM presales WHERE id IN "
                                                 "(SELECT bookId FROM orderItems WHERE orderId = ?)",
                                                 {order.number("id")}));
}
QString orderTime(qint64 time) {
    return QDateTime::fromMSecsSinceEpoch(time).toString("yyyy-MM-dd HH:mm:ss");
}
QString yuanText(qint64 fen) { return QString::number(fen / 100.0, 'f', 2); }

QString stateName(World& world, const Row& order) {
    const int state = stateOfOrder(world, order);
    if (state == OrderState::Packing && world.now() < packingStart(world, order)) return "等待到货";
    return QMap<int, QString>{{OrderState::Cancelled, "已取消"},
                              {OrderState::Unpaid, "等待付款"},
                              {OrderState::Packing, "正在配货"},
                              {OrderState::Shipped, "已发货"},
                              {OrderState::Delivered, "交易成功"}}[state];
}

QJsonObject orderItemJson(Call& call, const Row& item) {
    const Row book = call.world.get("books", item.number("bookId"));
    return {{"barginPrice", item.number("price") / 100.0},
            {"imgUrl", coverOf(book)},
            {"isPreSale", int(presaleArrival(call.world, book) > 0)},
            {"orderQuantity", item.text("count")},
            {"productId", book.text("id")},
            {"productName", book["title"]}};
}

QJsonArray itemsOfOrder(Call& call, const Row& order) {
    return call.list(
        call.world.rows("SELECT * FROM orderItems WHERE orderId = ? ORDER BY id", {order.number("id")}),
        orderItemJson);
}

// The books go back into the stock, and to the user what he has given for them.
void cancel(World& world, const Row& order) {
    const qint64 id = order.number("id"), user = order.number("userId");
    if (!world.run("UPDATE orders SET isCancelled = 1 WHERE id = ? AND NOT isCancelled", {id})) return;
    for (const Row& item : world.rows("SELECT * FROM orderItems WHERE orderId = ?", {id}))
        world.run("UPDATE books SET stock = stock + ?1 WHERE id = ?2 AND "
                  "NOT EXISTS (SELECT 1 FROM presales WHERE id = ?2 AND arrives > ?3)",
                  {item.number("count"), item.number("bookId"), order.number("created")});
    if (order.flag("pointAmount"))
        world.insert("pointRecords", {{"userId", user},
                                      {"amount", order.number("pointAmount")},
                                      {"isReturned", 1},
                                      {"reason", "取消订单退回"}});
    if (order.number("couponId"))
        world.update("coupons", order.number("couponId"), {{"isUsed", 0}});
    else
        returnGiftCardMoney(world, user, order.number("couponAmount"));
}

qint64 priceOfBooks(World& world, const Row& order) {
    return world.number("SELECT sum(price * count) FROM orderItems WHERE orderId = ?", {order.number("id")});
}

qint64 payableFor(World& world, const Row& order) {
    return priceOfBooks(world, order) + order.number("shippingFee") - order.number("couponAmount") -
           order.number("pointAmount");
}

QJsonObject listedOrderJson(Call& call, const Row& order) {
    World& world = call.world;
    QJsonObject json{{"custId", order.text("userId")},
                     {"orderId", order.text("id")},
                     {"orderItemList", itemsOfOrder(call, order)},
                     {"orderStatus", QString::number(stateOfOrder(world, order))},
                     {"orderdate", orderTime(order.number("created"))},
                     {"payName", order["payName"]},
                     {"payablePrice", yuanText(order.number("onlineAmount"))},
                     {"price", payableFor(world, order) / 100.0},
                     {"shipName", order["receiver"]},
                     {"status", stateName(world, order)},
                     {"totalCount", world.number("SELECT sum(count) FROM orderItems WHERE orderId = ?",
                                                 {order.number("id")})}};
    for (const char* unused : {"assureType", "ordertype", "payid", "paymentId", "receiverCityId",
                               "receiverDate", "sendDate", "shopId", "shopName"})
        json[unused] = "";
    return json;
}
}

qint64 placeOrder(World& world, const Row& address, const QList<OrderLine>& lines, QVariantMap more) {
    more.insert({{"userId", address.number("userId")},
                 {"receiver", address.text("name")},
                 {"mobile", address.text("mobile")},
                 {"tel", address.text("tel")},
                 {"address", addressLine(world, address)},
                 {"city", regionName(world, address.number("cityId"))}});
    const qint64 order = world.insert("orders", more);
    for (const OrderLine& line : lines)
        world.insert(
            "orderItems",
            {{"orderId", order}, {"bookId", line.book}, {"count", line.count}, {"price", line.price}});
    if (!more.contains("onlineAmount"))
        world.update("orders", order, {{"onlineAmount", payableFor(world, world.get("orders", order))}});
    return order;
}

int stateOfOrder(World& world, const Row& order) {
    if (order.flag("isCancelled")) return OrderState::Cancelled;
    if (isUnpaid(order)) return OrderState::Unpaid;
    int state = OrderState::Packing;
    const qint64 start = packingStart(world, order);
    for (const Stop& stop : parcelStops)
        if (start + stop.hours * anHour <= world.now()) state = stop.state;
    return state;
}

STANDIN_DEADLINE(unpaidOrders) {
    for (const Row& order : world.rows("SELECT * FROM orders WHERE onlineAmount AND NOT paid AND "
                                       "NOT isCancelled AND created <= ?",
                                       {world.now() - timeToPay}))
        cancel(world, order);
}

STANDIN_ACTION(getOrderList) {
    const Page page = call.pageByNumber(
        "SELECT * FROM orders WHERE userId = ? ORDER BY created DESC, id DESC", {call.user()}, {"pageIndex"});
    return {{"result",
             QJsonObject{{"orders", call.list(page.rows, listedOrderJson)}, {"recordCount", page.total}}}};
}

STANDIN_ACTION(getOrderDetailV2) {
    const Row order = call.ownRow("orders", "orderId");
    return {{"result",
             QJsonObject{{"succ", true},
                         {"errorCode", 0},
                         {"statusCode", 0},
                         {"custId", order.text("userId")},
                         {"orderId", order.text("id")},
                         {"orderType", "0"},
                         {"orderStatus", stateName(world, order)},
                         {"orderStatusCode", QString::number(stateOfOrder(world, order))},
                         {"orderCreationDate", orderTime(order.number("created"))},
                         {"orderCancelDate", orderTime(order.number("created") + timeToPay)},
                         {"products", itemsOfOrder(call, order)},
                         {"productTotal", priceOfBooks(world, order) / 100.0},
                         {"shippingFee", order.number("shippingFee") / 100.0},
                         {"couponApplyId", order["couponId"]},
                         {"couponAmount", order.number("couponAmount") / 100.0},
                         {"pointDeductionAmount", yuanText(order.number("pointAmount"))},
                         {"payableAmount", payableFor(world, order) / 100.0},
                         {"payableAmountOrder", yuanText(order.number("onlineAmount"))},
                         {"paidAmount", yuanText(order.flag("paid") ? order.number("onlineAmount") : 0)},
                         {"payId", order.flag("onlineAmount") ? "-1" : "1"},
                         {"payTypename", order["payName"]},
                         {"presentBell", order.text("presentBell")},
                         {"receiverName", order["receiver"]},
                         {"receiverAddress", order["address"]},
                         {"receiverMobilePhone", order["mobile"]},
                         {"receiverTel", order["tel"]},
                         {"sendCompany", order["company"]},
                         {"sendOrderDesc", order["company"]},
                         {"expectedDeliveryTimePromise", ""}}}};
}

STANDIN_ACTION(getOrderExpress) {
    const Row order = call.ownRow("orders", "orderId");
    QJsonArray track;
    const auto note = [&](qint64 time, const QString& what, const QString& where) {
        if (time <= world.now() && stateOfOrder(world, order) > OrderState::Unpaid)
            track.prepend(QJsonObject{
                {"info", what}, {"location", where}, {"name", order["company"]}, {"time", orderTime(time)}});
    };
    const qint64 start = packingStart(world, order);
    if (start > startOf(order)) note(startOf(order), "预订成功，图书到货后为您配货", "网上书城");
    for (const Stop& stop : parcelStops)
        note(start + stop.hours * anHour, stop.what, stop.where ? stop.where : order.text("city"));
    return {{"result", track}};
}

STANDIN_ACTION(cancelOrder) {
    const Row order = call.ownRow("orders", "orderId");
    if (stateOfOrder(world, order) != OrderState::Unpaid) refuse(Status::Forbidden, "这个订单已经不能取消");
    cancel(world, order);
    return {};
}
}
