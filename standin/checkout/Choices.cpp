/*
 * Takes the choices a buyer makes while settling an order: address, shipping, payment, invoice and
 * discounts. Each choice is checked here and then stored as columns through Settlement::choose.
 * The actions that switch a coupon or card answer with the whole flow worked out again; the other
 * saving actions answer with an empty result. The remaining actions list what can be chosen.
 * Amounts arrive as text in yuan and are handled in fen.
 */
#include "standin/Topic.h"
#include "standin/cards/Cards.h"
#include "standin/checkout/Flow.h"
#include "standin/users/People.h"

#include <QDateTime>

namespace standin {
// One row per user and title: submitInvoice replaces by this key, so a title saved again keeps the
// content given last.
STANDIN_TABLE(invoices,
              "id INTEGER PRIMARY KEY, userId INTEGER, title TEXT, content TEXT, UNIQUE (userId, title)")

STANDIN_SEED(invoices, users) {
    world.insert("invoices",
                 {{"userId", People::lin}, {"title", "梧桐文化传播有限公司"}, {"content", "资料"}});
}

namespace {
// getInvoice offers this list and submitInvoice accepts nothing outside it, so a new entry works
// in both.
const QStringList invoiceContents{"图书", "资料", "办公用品"};
const QString personalTitle = "个人";

qint64 amountAskedFor(Call& call) {
    // Rounding matters, as 19.9 * 100 comes out just below 1990 as a double and would be cut to
    // 1989. Text that is no number reads as 0 and is refused below.
    const qint64 fen = qRound64(call.text("amount").toDouble() * 100);
    if (fen <= 0) refuse(Status::BadParameter, "金额有误");
    return fen;
}

// What names a coupon in an order: one that was exchanged for points has no number.
QString codeOf(const Row& coupon) { return coupon.text(coupon.text("number").isEmpty() ? "id" : "number"); }

QJsonObject flowAfterChoosing(Call& call, const QVariantMap& columns) {
    // The choice is stored first and a new Settlement is made for the answer, so that its figures
    // are worked out with the choice in place.
    Settlement(call).choose(columns);
    return {{"result", flowJson(Settlement(call))}};
}

QJsonObject keyAndValue(int key, const QString& value) { return {{"key", key}, {"value", value}}; }
}

// Where to and how

STANDIN_ACTION(saveShipAddress) {
    Settlement(call).choose({{"addressId", call.ownRow("addresses", "addrId").number("id")}});
    return {};
}

STANDIN_ACTION(getShipmentOptions) {
    const QJsonArray days{keyAndValue(1, "时间不限"), keyAndValue(2, "只在工作日送货"),
                          keyAndValue(3, "只在双休日、假日送货")};
    QJsonArray ways;
    for (const ShipWay& way : shipWays) {
        QJsonObject json{{"ship_type", way.type},
                         {"type_name", way.name},
                         {"cod_desc", way.takesCash ? "支持货到付款" : ""}};
        // Days are offered just for the ways that take cash. Their keys are what saveShipment
        // receives as shipDateType, with 1 as its default.
        if (way.takesCash) json["ship_date"] = days; // its courier comes to the door
        ways << withBlanks("shipType", json);
    }
    return {{"shipTypes", ways}};
}

STANDIN_ACTION(saveShipment) {
    const ShipWay& way = shipWayOfType(call.number("shipType"));
    QVariantMap columns{{"shipType", way.type}, {"shipDateType", call.number("shipDateType", 1)}};
    // Without this, cash chosen earlier would stay on an order whose new way of shipping does not
    // take it. Both columns go into the same choose call.
    if (!way.takesCash) columns["payId"] = PayWay::Online;
    Settlement(call).choose(columns);
    return {};
}

STANDIN_ACTION(getPaymentOptions) {
    QJsonArray ways;
    // Online payment is offered for each way of shipping. The shipType is looked up for cash
    // alone, as the `||` stops before it otherwise.
    for (const int way : {PayWay::Online, PayWay::Cash})
        if (way == PayWay::Online || shipWayOfType(call.number("shipType")).takesCash)
            ways << QJsonObject{{"name", payWayName(way)}, {"pay_id", way}, {"pay_type", way > 0 ? 1 : 0}};
    return {{"payIds", ways}};
}

STANDIN_ACTION(savePayment) {
    Settlement order(call);
    const qint64 way = call.number("payId");
    // Cash is judged by the way of shipping stored in the order, not by one sent along, so the
    // shipping has to be saved before cash can be.
    if (way != PayWay::Online && !(way == PayWay::Cash && order.shipWay().takesCash))
        refuse(Status::BadParameter, "不支持这种付款方式");
    order.choose({{"payId", way}});
    return {};
}

STANDIN_ACTION(getPaymentPattern) {
    return {{"paymentPatten", QJsonArray{keyAndValue(1004, "支付宝"), keyAndValue(1005, "微信支付")}}};
}

// Invoices

STANDIN_ACTION(getInvoice) {
    QJsonArray contents;
    for (const QString& content : invoiceContents)
        contents << QJsonObject{{"invoice_content", content}};
    return {{"invoice", contents}};
}

// Status 1 is a person's own, 2 a company's.
STANDIN_ACTION(queryInvoice) {
    const qint64 status = call.numberIn("invoiceStatus", 1, 2);
    // `title = ?` gives 1 or 0, which is compared with the wanted outcome. Status 1 binds 1 and
    // keeps the rows titled "个人"; status 2 binds 0 and keeps all other titles.
    const Rows saved = world.rows("SELECT * FROM invoices WHERE userId = ? AND (title = ?) = ? ORDER BY id",
                                  {call.member(), personalTitle, int(status == 1)});
    return {{"invoice", call.list(saved, [&](const Row& invoice) {
                 return QJsonObject{{"id", invoice.text("id")},
                                    {"cust_id", invoice.text("userId")},
                                    {"invoice_category", QString::number(status)},
                                    {"invoice_title", invoice["title"]},
                                    {"invoice_content", invoice["content"]},
                                    {"invoice_tel", ""}};
             })}};
}

STANDIN_ACTION(submitInvoice) {
    const QString title = call.text("invoiceTitle").trimmed(), content = call.text("invoiceContent");
    // The title is trimmed before the check, so one of blanks alone is refused, and titles that
    // differ in outer blanks share one saved row.
    if (title.isEmpty() || !invoiceContents.contains(content)) refuse(Status::BadParameter, "发票信息有误");
    Settlement(call).choose({{"invoiceTitle", title}, {"invoiceContent", content}});
    // Besides the order, the title goes into the user's own list, from which queryInvoice offers
    // it next time.
    world.replace("invoices", {{"userId", call.member()}, {"title", title}, {"content", content}});
    return {};
}

STANDIN_ACTION(cancelInvoice) {
    // Clears the order's invoice; the saved title stays in `invoices`.
    Settlement(call).choose({{"invoiceTitle", ""}, {"invoiceContent", ""}});
    return {};
}

// Discounts

STANDIN_ACTION(getDiscountPattern) {
    return {{"payPatten", QJsonArray{keyAndValue(1001, "礼券"), keyAndValue(1002, "礼品卡")}}, {"tips", ""}};
}

STANDIN_ACTION(getValidCoupon) {
    const Settlement order(call);
    // couponsFor gets the goods amount of the order and picks the coupons for it, which is why
    // isCurrentValid can be a fixed "true".
    return {{"result", call.list(couponsFor(world, order.user, order.goods), [](const Row& coupon) {
                 const QDateTime end = QDateTime::fromMSecsSinceEpoch(coupon.number("deadline"));
                 return QJsonObject{{"applyId", coupon.text("id")},
                                    {"couponCode", codeOf(coupon)},
                                    {"couponMoney", QString::number(yuan(coupon.number("amount")))},
                                    {"minprice", QString::number(yuan(coupon.number("leastOrder")))},
                                    {"endDate", end.toString("yyyy-MM-dd HH:mm:ss")},
                                    {"isCurrentValid", "true"},
                                    {"mediumScopeId", ""},
                                    {"memo", coupon["name"]},
                                    {"type", "0"},
                                    {"usePlatform", 0}};
             })}};
}

STANDIN_ACTION(useCoupon) {
    const Settlement order(call);
    // Looks through the coupons for this order again and not through all that exist, so a code
    // that does not fit the order ends in the refusal. The card amount is set to 0 because an
    // order takes either a coupon or a gift card, not both.
    for (const Row& coupon : couponsFor(world, order.user, order.goods))
        if (codeOf(coupon) == call.text("couponCode"))
            return flowAfterChoosing(call, {{"couponId", coupon.number("id")}, {"cardAmount", 0}});
    refuse(Status::BadParameter, "这张礼券不能用于此订单");
}

// Leaves the card amount as it is, which useCoupon had set to 0.
STANDIN_ACTION(cancelCoupon) { return flowAfterChoosing(call, {{"couponId", 0}}); }

STANDIN_ACTION(useZqMoney) {
    const qint64 amount = amountAskedFor(call);
    // The balance is compared but not drawn on here: the order just notes the amount. Choosing the
    // card drops the coupon, the counterpart of useCoupon.
    if (amount > giftCardMoneyOf(world, call.member())) refuse(Status::BadParameter, "礼品卡余额不足");
    return flowAfterChoosing(call, {{"cardAmount", amount}, {"couponId", 0}});
}

STANDIN_ACTION(cancelZqMoney) { return flowAfterChoosing(call, {{"cardAmount", 0}}); }

STANDIN_ACTION(usePointMoney) {
    // The points are stored as the amount in hundredths, so 2.5 becomes 250. A coupon or card
    // amount on the order is left as it is.
    Settlement(call).choose({{"points", amountAskedFor(call)}});
    return {};
}

STANDIN_ACTION(cancelPointMoney) {
    Settlement(call).choose({{"points", 0}});
    return {};
}
}
