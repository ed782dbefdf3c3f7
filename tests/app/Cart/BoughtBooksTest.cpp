/*
 * Tests the lists of paper and electronic purchases and the page of a single order: what they
 * show, how an unpaid order runs out or is cancelled, and how an old one goes back into the cart.
 * The tests prepare orders in the server's world or replace a reply, then walk there from the user
 * centre. The countdown test also moves the clocks of device and server apart, so there the order
 * of setNow and pass matters.
 */
#include "app/Cart/Bought/PaperOrderCells.h"
#include "app/Common/ZQGlobal.h"
#include "platform/core/Now.h"
#include "standin/StandIn.h"
#include "standin/addresses/Addresses.h"
#include "standin/books/Books.h"
#include "standin/carts/Carts.h"
#include "standin/orders/Orders.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

namespace {
class BoughtBooks : public AppTest {
protected:
    static constexpr qint64 lin = standin::People::lin;

    void openOrders(qint64 person = lin) {
        signInAs(person);
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
        tap("订单");
        tap("纸书");
    }
};
}

TEST_F(BoughtBooks, AShippedOrderShowsItsTrackAndCanBeBoughtAgain) {
    openOrders();
    see("纸书累计");
    tap("已发货");
    see("-￥5.00");
    see("礼券:");
    tap("查看物流");
    see("包裹已到达配送站");
    see("包裹已出库，交付快递");
    goBack();
    tap("重新购买");
    see("纸质书 (3)");
    see("合计：￥75.60");
}

TEST_F(BoughtBooks, WhatIsOrderedAgainIsExchangedAgain) {
    standin::World& world = seller.world();
    constexpr qint64 histories = 2000000009;
    const qint64 gift = world.number("SELECT id FROM exchangeGifts");
    // The gift must come back at its exchange price and not as an ordinary book. Prices are in
    // hundredths here: with a gift of 990, 9960 + 990 = 10950 shows as ￥109.50.
    standin::placeOrder(world, standin::defaultAddressOf(world, lin),
                        {{histories, 1, 9960}, {gift, 1, standin::giftPrice(world, gift)}},
                        {{"isCancelled", 1}});
    openOrders();
    tap("已取消");
    tap("重新购买");
    see("纸质书 (2)");
    see(QString("合计：￥%1").arg(double(9960 + standin::giftPrice(world, gift)) / 100, 0, 'f', 2));
}

TEST_F(BoughtBooks, AnUnpaidOrderCountsDownUntilItCanOnlyBeBoughtAgain) {
    standin::World& world = seller.world();
    // An order may stay unpaid for a day. After 23.9 hours 0.1 are left, which is 6 minutes or 360
    // seconds, so the countdown begins with 00时0.
    world.run("UPDATE orders SET created = ? WHERE NOT paid", {world.hoursAgo(23.9)});
    openOrders();
    tap("等待付款");
    tap("物流信息未找到");
    see("物流信息未找到");
    dontSee("刷新");
    goBack();
    see("立即支付");
    const QString before = first<ZQPaperOrderEndCell>().lblTime->text();
    EXPECT_TRUE(before.startsWith("00时0")) << before.toStdString();
    setNow(currentDateTime().addSecs(2));
    pass(1);
    EXPECT_LT(first<ZQPaperOrderEndCell>().lblTime->text(), before);
    const auto setClocks = [&](int seconds, int serverBehind) {
        const QDateTime now = currentDateTime().addSecs(seconds);
        setNow(now);
        world.setNow(now.addSecs(-serverBehind).toMSecsSinceEpoch());
    };
    // The device has now moved on by about 372 seconds and is past the 360, while the server is at
    // about 342 and still holds the order open. The next step brings them to some 433 and 403, so
    // both agree, and the page must notice that without being touched.
    setClocks(370, 30); // while the device slept
    pass(2);
    setClocks(61, 30);
    pass(61);
    see("已取消");
    dontSee("立即支付");
    dontSee("取消订单");
    see("重新购买");
    goBack();
    see("已取消");
}

TEST_F(BoughtBooks, AnUnpaidOrderIsCancelledOnceThatIsConfirmed) {
    openOrders();
    tap("等待付款");
    tap("取消订单");
    tap("再想想");
    EXPECT_TRUE(seller.requests("cancelOrder").isEmpty());
    tap("取消订单");
    tap("确定");
    EXPECT_EQ(hud(), "取消订单成功");
    see("已取消");
    see("重新购买");
    dontSee("立即支付");
}

TEST_F(BoughtBooks, AnOrderShowsWithoutItsTrackButNotWithoutItself) {
    openOrders();
    // This reply arrives but brings a complaint instead of data. It concerns the track alone, so
    // the order must still show, with an offer to load the track again.
    seller.setReply("getOrderExpress", {{}, 200, "服务器开小差了"});
    tap("已发货");
    see("物流信息加载失败，点击重试");
    goBack();
    stopServer();
    tap("已发货");
    startServer();
    tap("刷新");
    see("茶经");
}

TEST_F(BoughtBooks, BothListsPageAndAnEmptyOneLeadsToTheStore) {
    standin::World& world = seller.world();
    const qint64 zhou = standin::People::zhou;
    // Each order is a day older and 100 dearer than the one before, so the twelfth, at ￥12.00,
    // lies at the end and needs the second request.
    for (int order = 1; order <= 12; ++order)
        standin::placeOrder(world, standin::defaultAddressOf(world, zhou),
                            {{standin::Books::paperRedChamber, 1, order * 100}},
                            {{"created", world.daysAgo(order)}});
    world.run("DELETE FROM ownedBooks WHERE userId = ?", {zhou});
    world.run("DELETE FROM ebookPurchases");
    openOrders(zhou);
    scrollToEnd();
    see("￥12.00");
    EXPECT_EQ(seller.requests("getOrderList").size(), 2);
    tap("电子书");
    see("消费是愉悦的来源~");
    tap("去书城逛逛");
    see("精选");
}

TEST_F(BoughtBooks, AnEBookTellsWhatWasPaidForIt) {
    openOrders();
    tap("电子书");
    see("电子书累计");
    const auto purchase = [](const QString& what, int gold, int silver, int other) {
        return QJsonObject{{"orderContent", what}, {"payMainPrice", gold}, {"paySubPrice", silver},
                           {"otherPrice", other},  {"orderTime", 1000},    {"orderType", 0},
                           {"boughtType", 0}};
    };
    seller.setReply("getMyBoughtDetailList",
                    {{{"boughtDetailList", QJsonArray{purchase("甲", 12, 3, 9), purchase("乙", 0, 0, 8),
                                                      purchase("丙", 0, 0, 0)}}}});
    tap(the("订单详情").at(0));
    // In 甲 gold and silver were paid, so the other price of 9 is left out; in 乙 both are 0 and the
    // other price counts. With all three at 0 the book was free.
    EXPECT_EQ(texts().filter("铃铛") + texts().filter("免费"),
              (QStringList{"金铃铛 12", "银铃铛 3", "铃铛 8", "免费获取"}));
}
