/*
 * Pays orders through the Alipay and WeChat services and checks that each attempt ends with one
 * clear result. A test places an order in the server's database, starts a payment and either taps
 * in the checkout or fixes its outcome beforehand. What counts as paid is read from the order's
 * row on the server, not from the app. The last test calls the server's notice address directly
 * with a changed and an unchanged order.
 */
#include "app/Services/Purchases/ZQPayService.h"
#include "platform/services/Checkout.h"
#include "platform/services/WeChatKit.h"
#include "tests/app/Wallet/WalletTest.h"

namespace {
struct TestOrder : PayableOrder {
    qint64 id = 0;
    QString orderID() const override { return QString::number(id); }
    // The ampersand and the spaces have meanings of their own in a query string, which makes this
    // a demanding name to sign and send.
    QString orderName() const override { return "红楼梦 & 西游记"; }
    bool isMultiOrder() const override { return false; }
    bool isMultiPackage() const override { return false; }
    bool isPaperBook() const override { return true; }
    double amount() const override { return 12.5; }
    double onlineAmount() const override { return 12.5; }
    QString orderInfo() const override { return {}; }
};

class PayServices : public WalletTest {
public:
    void placeOrder() {
        // The database counts in hundredths, so 1250 here is the 12.5 that TestOrder reports. The
        // new id replaces the one in order, and payments started later are for the new row.
        order.id = seller.world().insert("orders", {{"userId", lin}, {"onlineAmount", 1250}});
    }
    bool isPaid() { return seller.world().get("orders", order.id).flag("paid"); }
    TestOrder order;
};
}

TEST_F(PayServices, AnOrderIsPaidThroughEachKitAfterACancelledTry) {
    signInAs(lin);
    for (const auto& [vendor, cancelled] :
         {std::pair{&ZQPayService::alipay(), "用户已取消"}, {&ZQPayService::wxpay(), "用户取消"}}) {
        // Each service needs a fresh order, because the one before is paid by the end of its round
        // and would be refused.
        placeOrder();
        auto payment = vendor->payWithOrderData(order);
        tap("取消");
        EXPECT_EQ(ended(payment).error().message, cancelled);
        EXPECT_FALSE(isPaid());
        payment = vendor->payWithOrderData(order);
        tap("支付");
        EXPECT_TRUE(ended(payment).succeeded());
        EXPECT_TRUE(isPaid());
        EXPECT_EQ(ended(vendor->payWithOrderData(order)).error().message, "订单已支付");
    }
}

TEST_F(PayServices, EveryPaymentEnds) {
    signInAs(lin);
    placeOrder();
    // The checkout gives no answer by itself, so a payment stays open until something else ends
    // it. Starting the second ends the first with an error, and the link from outside then ends
    // the second with its status 8000.
    Checkout::setOutcome(Checkout::Outcome::Silent);
    // No payment is waiting yet, so the link is not taken.
    EXPECT_FALSE(ZQPayService::handleOpenURL(QUrl("zqrd-wechat://pay?ret=0")));
    const auto first = ZQPayService::alipay().payWithOrderData(order);
    settle();
    const auto second = ZQPayService::alipay().payWithOrderData(order);
    EXPECT_TRUE(first.error());
    settle();
    openFromOutside("zqrd-alipay://safepay?resultStatus=8000");
    EXPECT_EQ(second.error(), (Error{"pay.alipay", 8000, "订单支付失败"}));

    seller.setReply("alipay", {{{"privateKey", "broken"}}});
    EXPECT_EQ(ended(ZQPayService::alipay().payWithOrderData(order)).error(),
              (Error{"pay.alipay", -1, "订单支付失败"}));
    seller.setReply("wxPay", {});
    EXPECT_EQ(ended(ZQPayService::wxpay().payWithOrderData(order)).error(),
              (Error{"pay.wxpay", -3, "发送失败"}));
    WeChatKit::setInstalled(false);
    EXPECT_EQ(ended(ZQPayService::wxpay().payWithOrderData(order)).error().message, "请先安装微信客户端");
}

TEST_F(PayServices, WhatIsChangedAfterSigningPaysNothing) {
    signInAs(lin);
    placeOrder();
    Checkout::setOutcome(Checkout::Outcome::Paid);
    EXPECT_TRUE(ended(ZQPayService::alipay().payWithOrderData(order)).succeeded());
    QByteArray signedOrder;
    // Runs through all requests and keeps the last match, the notice of the payment just made. The
    // order travels as hex and is decoded here to be changed as plain bytes.
    for (const ServerRequest& request : seller.requests())
        if (request.path == "/notices/alipay")
            signedOrder = QByteArray::fromHex(request.parameter("order").toLatin1());
    // Marks the order unpaid again, so that the unchanged notice at the end has something to pay.
    seller.world().update("orders", order.id, {{"paid", 0}});
    const auto notify = [&](const QByteArray& text) {
        const QUrl notice(seller.address("/notices/alipay?order=") + text.toHex());
        return ended(Checkout::decideAndNotify({}, notice)).result();
    };
    // The new text is as long as the old, but the signature was made for the old one.
    EXPECT_EQ(notify(QByteArray(signedOrder).replace("30m", "90m")), Checkout::Outcome::Failed);
    EXPECT_EQ(notify(signedOrder), Checkout::Outcome::Paid);
}
