#include "standin/Topic.h"
#include "standin/orders/Orders.h"
#include "standin/payments/MerchantKey.h"

#include <QRegularExpression>

// An order's payment is prepared by an action, and made when a kit's signed notice comes.
namespace standin {
STANDIN_TABLE(payments, "id INTEGER PRIMARY KEY, orderId INTEGER, amount INTEGER, kit TEXT, created INTEGER")

namespace {
const QString partner = "2088000000000001";

qint64 fenIn(const QString& yuan) { return qRound64(yuan.toDouble() * 100); }

QString preparePayment(Call& call, const QString& kit) {
    const Row order = call.ownRow("orders", "orderId");
    const qint64 amount = fenIn(call.text("totalPrice"));
    if (order.flag("paid")) refuse(Status::BadParameter, "订单已支付");
    if (stateOfOrder(call.world, order) == OrderState::Cancelled) refuse(Status::BadParameter, "订单已取消");
    if (amount != order.number("onlineAmount")) refuse(Status::BadParameter, "支付金额与订单不符");
    return QString::number(
        call.world.insert("payments", {{"orderId", order.number("id")}, {"amount", amount}, {"kit", kit}}));
}

// Who pays too late for an order keeps his money.
ServerAnswer answerToNotice(World& world, const Row& payment, bool isSound) {
    const auto isAwaited = [&] {
        return stateOfOrder(world, world.get("orders", payment.number("orderId"))) == OrderState::Unpaid;
    };
    const bool isPaid = payment && isSound && isAwaited() &&
                        world.run("UPDATE orders SET paid = ?, paidThrough = ? WHERE id = ? AND NOT paid",
                                  {world.now(), payment.text("kit"), payment.number("orderId")});
    return {200, {}, isPaid ? "success" : "fail"};
}

QString weChatSign(const QString& prepayId, const QString& nonce, const QString& time) {
    return MerchantKey::digestOf(QStringList{prepayId, nonce, time}.join('&').toUtf8());
}
}

STANDIN_ACTION(alipay) {
    return {{"paymentId", preparePayment(call, "alipay")},
            {"partnerId", partner},
            {"accountName", "pay@velmora.example"},
            {"privateKey", QString(MerchantKey::privateKey())},
            {"returnUrl", served("/notices/alipay")}};
}

STANDIN_PATH(alipayNotice, "/notices/alipay") {
    const QByteArray order = QByteArray::fromHex(call.text("order").toLatin1());
    const auto field = [&](const QString& name) {
        return QRegularExpression("&" + name + "=\"([^\"]*)\"").match(QString::fromUtf8(order)).captured(1);
    };
    const QByteArray signature =
        QByteArray::fromBase64(QByteArray::fromPercentEncoding(field("sign").toLatin1()));
    const Row payment = world.find("payments", field("out_trade_no").toLongLong());
    return answerToNotice(world, payment,
                          payment && fenIn(field("total_fee")) == payment.number("amount") &&
                              MerchantKey::verifies(order.left(order.lastIndexOf("&sign=")), signature));
}

STANDIN_ACTION(wxPay) {
    const QString id = preparePayment(call, "wxPay"), nonce = QString::number(world.newId());
    const QString time = QString::number(world.now() / 1000);
    return {{"partnerId", partner}, {"prepayId", id},    {"packageValue", served("/notices/wxpay")},
            {"nonceStr", nonce},    {"timeStamp", time}, {"sign", weChatSign(id, nonce, time)}};
}

STANDIN_PATH(weChatNotice, "/notices/wxpay") {
    const QString sign = weChatSign(call.text("prepayId"), call.text("nonceStr"), call.text("timeStamp"));
    return answerToNotice(world, world.find("payments", call.number("prepayId")), call.text("sign") == sign);
}
}
