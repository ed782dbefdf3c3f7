/*
 * Tests how the app reads an order flow, above all one with several orders. SplitFlow asks the
 * server for the flow of a real paper cart, multiplies its order and changes single fields. The
 * results go either straight into an OrderBusiness, to check prices and complaints without a page,
 * or into a prepared reply, to be seen on the screens.
 */
#include "app/Cart/Order/OrderBusiness.h"
#include "app/Cart/Order/OrderController.h"
#include "tests/app/Orders/Ordering.h"

namespace {
// Flows that the stand-in never makes: of several orders, each a copy of the one for the usual cart.
class SplitFlow : public Ordering {
protected:
    // The cart must be filled before the flow is asked for. The request is made in lin's name, so
    // the app itself needs no sign-in.
    SplitFlow() {
        fillPaperCart(seller.world(), lin);
        answer = seller.ask("getOrderFlow", {{"cartId", cartId}}, lin).data["result"].toObject();
    }
    // Makes one order per change, each a copy of the first with the changed fields laid over it.
    // The list is put in last, so ofFlow can't replace the orders: split({noPayment, noDelivery},
    // free) gives two orders and a total of 0.
    QJsonObject split(const QList<QJsonObject>& changes, const QJsonObject& ofFlow = {}) const {
        QJsonArray orders;
        for (const QJsonObject& change : changes)
            orders << standin::joined(answer["orderList"][0].toObject(), change);
        return standin::joined(standin::joined(answer, ofFlow), {{"orderList", orders}});
    }
    static Ref<OrderBusiness> businessWith(const QJsonObject& flow) {
        const auto business = make<OrderBusiness>();
        business->genaratorViewModels(ZQModel::modelWithDictionary<GetOrderFlowResult>(flow.toVariantMap()));
        return business;
    }

    const QString cartId = standin::cartIdOf(standin::Cart::paper, lin);
    QJsonObject answer;
};
}

// An exchange price wins even over a lower promotion: 5 against 3. Otherwise zeros don't count as
// prices, but a promotion of 0 still keeps the member price of 20 out, which leaves 25; with no
// promotion at all, a member price of 22 counts.
TEST(OrderPrices, ACartLineCostsItsLowestPriceOrThatOfItsExchange) {
    const struct {
        QVariant exchange, promotion;
        double member, exclusive, price;
    } cases[] = {
        {5, 3, 0, 0, 5}, {{}, 0, 20, 0, 25}, {{}, 18, 0, 15, 15}, {{}, {}, 22, 0, 22}, {{}, {}, 30, 0, 25}};
    for (const auto& each : cases) {
        const auto line = make<CartItems>();
        line->isExchangeProduct = 1;
        line->salePrice = 25;
        line->exchangeProductPrice = each.exchange;
        line->promoPrice = each.promotion;
        line->vipPrice = each.member;
        line->mobileExclusivePrice = make<MobileExclusivePrice>();
        line->mobileExclusivePrice->exclusivePrice = each.exclusive;
        EXPECT_EQ(line->bs_price(), each.price);
    }
}

TEST_F(SplitFlow, AGiftGetsThePriceOfItsOffer) {
    standin::World& world = seller.world();
    const qint64 gift = world.number("SELECT id FROM exchangeGifts");
    world.run("UPDATE cartItems SET giftId = ? WHERE bookId = ?", {gift, histories});
    // The flow is asked for anew, because the one kept by the constructor is from before the gift
    // was added.
    const auto business =
        businessWith(seller.ask("getOrderFlow", {{"cartId", cartId}}, lin).data["result"].toObject());
    const auto lines = business->orderDetail()->firstOrder()->cartItems();
    const auto found = std::ranges::find_if(lines, [](const auto& line) { return line->isExchangeProduct; });
    ASSERT_NE(found, lines.end());
    // The server counts in cents, the line in yuan.
    EXPECT_DOUBLE_EQ((*found)->bs_price(), standin::giftPrice(world, gift) / 100.0);
}

// A fault in the second order is found as well as one in the first. When nothing is to be paid,
// the payment may be missing, but the delivery may not.
TEST_F(SplitFlow, EveryOrderIsChecked) {
    const QJsonObject noPayment{{"payTypeName", ""}}, noDelivery{{"shipTypeName", ""}};
    const QJsonObject free{{"payableAmount", 0}};
    const auto complaint = [](const QJsonObject& flow) {
        return businessWith(flow)->checkOrderStatus().message;
    };
    EXPECT_EQ(complaint(split({QJsonObject{{"townId", ""}}})), "请添加收货地址");
    EXPECT_EQ(complaint(split({QJsonObject(), noPayment})), "请选择付款方式");
    EXPECT_EQ(complaint(split({noPayment}, free)), "");
    EXPECT_EQ(complaint(split({noPayment, noDelivery}, free)), "请选择送货方式");
}

TEST_F(SplitFlow, OnlyOrdersThatArePaidOnlineAreCharged) {
    const auto flow = businessWith(split({QJsonObject{{"orderPayableAmount", 10}}, QJsonObject{{"payId", 3}},
                                          QJsonObject{{"orderPayableAmount", 0}}}))
                          ->orderDetail();
    // Just the first order's 10 is charged: the second has a payId that isn't paid online, and the
    // third has 0 to pay.
    EXPECT_EQ(flow->onlineAmount(), 10);
    // The amounts here are still 177.40, so they don't follow the changed orderPayableAmount.
    EXPECT_EQ(flow->orderInfo(), ",177.40;,177.40");
}

TEST_F(SplitFlow, EachOrderHasItsOwnRowsAndItsOwnInvoice) {
    const QJsonObject flow = split(
        {QJsonObject{{"orderType", 1}},
         QJsonObject{{"orderSequenceId", "second"}, {"orderShippingFee", 6.6}, {"parentOrderId", "77"}}});
    seller.setReply("getOrderFlow", {{{"result", flow}}});
    signInAs(lin);
    open("sb://Cart/OrderController", {{"cartID", cartId}});
    see("订单2");
    see("￥6.60");
    for (const char* step : {"不开发票", "个人", "保存"})
        tap(step);
    // The invoice has to go out under the id of the second order, not that of the first.
    EXPECT_EQ(seller.requests("submitInvoice").last().parameter("order_sequence_id"), "second");

    seller.setReply("submitOrder", {{{"result", flow}, {"presentBell", 0}}});
    // Holds on to the business of the order page, as the pages opened below are given it after the
    // payment page has taken over.
    const Ref<ZQBusiness> business = top<OrderController>().business;
    tap("提交订单");
    see("支付中心");
    open("sb://Cart/OrderSuccessController", {{"business", QVariant::fromValue(business)}});
    // 77 is the parentOrderId of the second order.
    see("订单号：77");
    open("sb://Cart/PayFinishedController",
         {{"order", QVariant::fromValue(static_cast<OrderBusiness&>(*business).submitedOrderDetail)}});
    // presentBell is 0, so no bells may be mentioned.
    dontSee("银铃铛");
    tap("查看订单");
    see("纸书累计");
}

// The order page is opened directly, with no cart page beneath it. Though just one book is sold
// out, buying the others isn't offered.
TEST_F(SplitFlow, WithoutACartALackingBookOffersOnlyTheWayBack) {
    sellOut(histories);
    signInAs(lin);
    open("sb://Cart/OrderController", {{"cartID", cartId}});
    tap("提交订单");
    see("史记");
    dontSee("购买其余书籍");
    tap(the("返回").near("修改收货地址"));
    dontSee("填写订单");
}
