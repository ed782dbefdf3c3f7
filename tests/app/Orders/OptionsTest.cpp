/*
 * Exercises the option pages of an order: delivery and payment, coupons and gift cards, and
 * invoices. The tests make single server actions fail with refuse, or answer differently with
 * setReply, and undo both with clearReply. They then compare what the page shows as chosen with
 * what was sent and with the amount on the order page.
 */
#include "app/Cart/OrderOptions/DiscountMethodCodeCell.h"
#include "app/Cart/OrderOptions/InvoiceControllers.h"
#include "app/ZQ50UI/Options/ZQ50CheckedTableViewCell.h"
#include "standin/addresses/Addresses.h"
#include "standin/cards/Cards.h"
#include "tests/app/Orders/Ordering.h"

namespace {
class OrderOptions : public Ordering {
protected:
    // Collects one property from the models of all checked cells. A checked cell whose model lacks
    // the property yields an empty string, which is dropped: a page with both a title and a
    // content checked gives just the title for "invoiceTitle".
    static QStringList checked(const QString& property) {
        QStringList values;
        for (const auto* cell : all<ZQ50CheckedTableViewCell>())
            if (isOptionChecked(cell->checkedModel()))
                values << cell->checkedModel()->property(qPrintable(property)).toString();
        values.removeAll("");
        return values;
    }
};
}

// A failed "block" costs no more than the tip, but failed payment options replace the page until a
// retry. A failed save keeps the page open, so that the same button can save again.
TEST_F(OrderOptions, DeliveryGoesOnWithoutItsTipAndAfterFailures) {
    settleAs(lin);
    refuse("block");
    tap("配送与付款");
    EXPECT_EQ(checked("title"), QStringList{"时间不限"});
    const standin::Row address = standin::defaultAddressOf(seller.world(), lin);
    EXPECT_EQ(seller.requests("getShipmentOptions").last().parameter("cityId"), address.text("townId"));
    refuse("getPaymentOptions");
    tap("邮政平邮");
    seeGo("服务器开小差了");
    dontSee("时间不限");
    seller.clearReply("getPaymentOptions");
    tap("点击重试");
    refuse("savePayment");
    tap("确定");
    seeGo("服务器开小差了");
    seller.clearReply("savePayment");
    tap("确定");
    see("邮政包裹");
    EXPECT_EQ(seller.requests("saveShipment").last().parameter("shipDateType"), "");
}

TEST_F(OrderOptions, NotesAndPaymentMethodsComeThoughTheirFirstAnswerIsLost) {
    settleAs(lin);
    // Each action is struck off at its first request, whose answer is then cut at byte 0; the
    // repeated request finds it gone and gets through. An empty list at the end proves that both
    // answers were lost once.
    QStringList coming{"block", "getPaymentOptions"};
    seller.distort = [&](QJsonObject&) {
        const bool loses = coming.removeOne(seller.requests().last().parameter("action"));
        seller.server.breakAfter = loses ? 0 : -1;
    };
    tap("配送与付款");
    see("货到付款");
    see("满49元免运费");
    EXPECT_EQ(coming, QStringList());
}

TEST_F(OrderOptions, GiftCardMoneyKeepsItsLimitAndCanPayForAll) {
    signInAs(lin);
    buyAtOnce();
    tap("礼券/礼品卡");
    EXPECT_FALSE(first<DiscountMethodCodeCell>().actionButton->isEnabled());
    // The amount is rounded to 10.13, and 45.60 - 10.13 leaves 35.47.
    type("可用￥86.50", "10.126");
    tap("使用");
    EXPECT_EQ(seller.requests("useZqMoney").last().parameter("amount"), "10.13");
    see("实付款：￥35.47");

    // Money already used can be taken back even when the list is empty and little remains.
    seller.setReply("getZqMoneyList", {{{"moneyList", QJsonArray()}, {"remainingSumRMB", 1}}});
    tap("礼券/礼品卡");
    tap("取消使用");
    see("使用");
    goBack();
    see("实付款：￥45.60");

    seller.clearReply("getZqMoneyList");
    tap("礼券/礼品卡");
    // The card holds enough for 50, but the field is cut to the 45.60 the order costs. With
    // nothing left to pay, the points disappear and submitting leads past the payment page.
    type("可用￥86.50", "50");
    see("45.60");
    tap("使用");
    see("实付款：￥0.00");
    dontSee("使用积分");
    tap("提交订单");
    see("下单成功");
    EXPECT_EQ(standin::giftCardMoneyOf(seller.world(), lin), 8650 - 4560);
}

TEST_F(OrderOptions, ARefusedCouponGivesItsMarkBack) {
    settleAs(lin);
    refuse("block");
    tap("礼券/礼品卡");
    tap("￥10"); // beside its mark
    EXPECT_TRUE(seller.requests("useCoupon").isEmpty());
    tap(the("选用礼券").near("￥10"));
    tap("礼券/礼品卡");
    refuse("useCoupon");
    refuse("cancelCoupon");
    // ￥20 fails while being used, ￥10 while being cancelled, as it is the chosen one. After
    // either, the mark must be back on ￥10.
    for (const char* coupon : {"￥20", "￥10"}) {
        tap(the("选用礼券").near(coupon));
        seeGo("服务器开小差了");
        EXPECT_EQ(checked("couponMoney"), QStringList{"10"});
    }
    seller.clearReply("cancelCoupon");
    tap(the("选用礼券").near("￥10"));
    EXPECT_TRUE(checked("couponMoney").isEmpty());
    goBack();
    see("实付款：￥177.40");
}

TEST_F(OrderOptions, AnInvoiceWithoutContentIsNotSaved) {
    settleAs(lin);
    seller.setReply("getInvoice", {{{"invoice", QJsonArray()}}});
    tap("发票");
    tap("梧桐文化传播有限公司");
    tap("保存");
    EXPECT_EQ(hud(), "请选择发票内容");
    // The missing content stops the save before any request goes out.
    EXPECT_TRUE(seller.requests("cancelInvoice").isEmpty());
    tap("不开发票");
    tap("保存");
    see("填写订单");
}

TEST_F(OrderOptions, AnInvoiceIsMadeFoundAgainAndCancelled) {
    settleAs(lin);
    refuse("queryInvoice", 12015);
    tap("发票");
    see("抱歉，服务器故障，请稍后重试");
    seller.clearReply("queryInvoice");
    tap("刷新");
    // Nothing was chosen and nothing was saved before, so saving just closes the page.
    tap("保存");
    EXPECT_TRUE(seller.requests("cancelInvoice").isEmpty());

    tap("发票");
    tap("梧桐文化传播有限公司");
    EXPECT_EQ(checked("invoiceContent"), QStringList{"资料"});
    tap("添加新发票");
    // Blanks alone don't count as a name and leave the save button off.
    type("个人或单位名称", "  ");
    EXPECT_FALSE(top<InvoiceEditController>().saveButtonItem->isEnabled());
    type("海棠书社");
    tap("办公用品");
    tap("保存");
    // The order page shows title and content in one line; opening it again must find both checked.
    tap("海棠书社 · 办公用品");
    EXPECT_EQ(checked("invoiceTitle") + checked("invoiceContent"), (QStringList{"海棠书社", "办公用品"}));
    tap("不开发票");
    dontSee("办公用品");
    tap("保存");
    see("填写订单");
    see("不开发票");
}
