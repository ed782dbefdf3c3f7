/*
 * Follows the order page from settling a cart or buying one book at once to the payment and the
 * finished order. Most tests settle lin's usual paper cart, which costs 177.40, then change the
 * world behind the app's back, refuse an action or lose an answer, and submit. What counts is that
 * the user sees the new state before he orders, that no order is made twice and that the cart
 * keeps what wasn't bought.
 */
#include "app/Cart/Order/OrderCells.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "platform/core/Now.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "tests/app/Orders/Ordering.h"

using OrderPage = Ordering;

// The cart filled as a guest outlives the sign-in: it is merged into the account's, and settling
// has to be tapped once more.
TEST_F(OrderPage, AGuestWhoSettlesSignsInAndTakesHisCartAlong) {
    openPaperBook();
    for (const char* step : {"加入购物车", "购物车", "纸质书", "结算"})
        tap(step);
    top<ZQLoginController>();
    const standin::Credentials account = standin::credentialsOf(xu);
    type("请输入账号", account.account);
    type("请输入密码", account.password);
    tap(top<ZQLoginController>().loginButton);
    tap("立刻合并");
    tap("结算");
    see("填写订单");
}

TEST_F(OrderPage, FromTheCartToAPaidOrder) {
    settleAs(xu);
    // Both need an address first, and this account has none yet.
    for (const char* tooEarly : {"配送与付款", "提交订单"}) {
        tap(tooEarly);
        seeGo("请添加收货地址");
    }
    tap("请填写收货地址");
    tap("新增收货地址");
    type("姓名", "许一诺");
    type("11位手机号", "13600001012");
    type("路名、门牌号、楼层", "青云路7号");
    type("6位邮编", "100080");
    for (const char* step : {"省份", "北京", "北京市", "海淀区", "中关村街道", "保存", "选择"})
        tap(step);
    // The first four and the last three digits stay readable.
    see("1360****012");
    see("免运费");

    for (const char* step : {"配送与付款", "加急快递", "确定"})
        tap(step);
    see("实付款：￥189.40");
    for (const char* step : {"发票", "个人", "资料", "保存"})
        tap(step);
    see("个人 · 资料");

    tap("礼券/礼品卡");
    see("这个订单没有可用的礼券");
    tap("添加新的礼券");
    type("卡号", "66001234");
    type("密码", "123456");
    tap("提交");
    // The count is compared below: using a coupon must update the price without loading the order
    // again.
    const qsizetype loads = seller.requests("getOrderFlow").size();
    tap("选用礼券");
    see("-￥5.00");
    EXPECT_EQ(seller.requests("getOrderFlow").size(), loads);
    tap("使用积分");
    // 189.40 less 5.00 for the coupon and 3.00 for the points is 181.40.
    see("实付款：￥181.40");

    const qint64 bells = standin::bellsOf(seller.world(), xu).total();
    for (const char* step : {"提交订单", "支付宝钱包支付", "取消"})
        tap(step);
    // Cancelling leaves a placed but unpaid order, which the second attempt pays.
    seeGo("用户已取消");
    EXPECT_FALSE(lastOrder().flag("paid"));
    tap("支付宝钱包支付");
    tap("支付");
    see("本次购书获赠177个银铃铛");
    EXPECT_TRUE(lastOrder().flag("paid"));
    EXPECT_EQ(lastOrder().number("onlineAmount"), 18140);
    EXPECT_EQ(lastOrder().text("address"), "北京市海淀区中关村街道青云路7号");
    EXPECT_EQ(standin::bellsOf(seller.world(), xu).total(), bells + 177);
    EXPECT_EQ(standin::pointsOf(seller.world(), xu), 0);
    tap("查看订单");
    see("正在配货");
    // Two steps back reach the root, so the finished order can't be submitted again from the
    // stack.
    goBack();
    goBack();
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
    open("sb://Cart/CartController", {{"activeIndex", 1}});
    see("空空如也怎么能忍？");
}

// The page already knows of the lacking book from its own load, so nothing is submitted until the
// user agrees to buy the rest.
TEST_F(OrderPage, ALackingBookStaysInTheCartAndTheRestComesWithItsGift) {
    standin::World& world = seller.world();
    fillPaperCart(world, lin);
    const qint64 gift = world.number("SELECT id FROM exchangeGifts");
    world.run("UPDATE cartItems SET giftId = ? WHERE bookId = ?", {gift, histories});
    sellOut(standin::Books::paperRedChamber);
    settleAs(lin);
    tap("提交订单");
    see("红楼梦");
    EXPECT_TRUE(seller.requests("submitOrder").isEmpty());
    tap("购买其余书籍");
    see("支付中心");
    // In cents: the two books that are left, 99.60 and 38.20, and the gift. The lacking book is
    // the one item that stays in the cart.
    EXPECT_EQ(lastOrder().number("onlineAmount"), 9960 + 3820 + standin::giftPrice(world, gift));
    EXPECT_EQ(itemsLeft(lin), 1);
}

TEST_F(OrderPage, TheCartShowsALackingBookUncheckedWhenTheRestIsRefused) {
    settleAs(lin);
    // Asks for more copies than there are, which makes the book a lacking one.
    seller.world().run("UPDATE cartItems SET count = 9999 WHERE bookId = ?", {histories});
    tap("使用积分"); // which loads the order again
    refuse("submitOrder");
    tap("提交订单");
    tap("购买其余书籍");
    seeGo("服务器开小差了");
    goBack();
    // 177.40 without the 99.60 of the lacking book, although the order for the rest was refused.
    see("合计：￥77.80");
}

TEST_F(OrderPage, NobodyOrdersForAnotherAmountThanHeSaw) {
    settleAs(lin);
    see("实付款：￥177.40");
    // One yuan more, in cents. The first submission is refused and shows 178.40; the second goes
    // through, as it now matches what was seen.
    seller.world().run("UPDATE books SET price = price + 100 WHERE id = ?", {histories});
    tap("提交订单");
    see("价格已变化，请重新购买");
    see("实付款：￥178.40");
    tap("提交订单");
    see("支付中心");
}

// The changes add up from round to round. Each is made after the page was loaded, so it comes to
// light through the refused submission, which must show the new state.
TEST_F(OrderPage, AnOrderThatHasChangedElsewhereIsShownBeforeItIsPlaced) {
    settleAs(lin);
    const char* otherPhone = "订单已在其他设备上修改，请核对后再提交";
    const std::tuple<const char*, const char*, const char*> changes[] = {
        {"UPDATE checkouts SET addressId = (SELECT id FROM addresses WHERE name = '林母')", otherPhone,
         "林母"},
        {"UPDATE addresses SET name = '林外婆' WHERE name = '林母'", otherPhone, "林外婆"},
        {"UPDATE checkouts SET payId = 1", otherPhone, "货到付款"},
        {"UPDATE books SET stock = 0 WHERE id = 2000000009", "有图书刚刚售完，请核对后再提交", "￥77.80"}};
    for (const auto& [change, refusal, shown] : changes) {
        seller.world().run(change);
        tap("提交订单");
        see(refusal);
        see(shown);
    }
    seller.world().run("UPDATE books SET stock = 9");
    tap("使用积分"); // which loads the order again
    tap("提交订单");
    // Cash on delivery was set from the other phone and still holds, so the order succeeds without
    // the payment page.
    see("下单成功");
    EXPECT_EQ(lastOrder().text("receiver"), "林外婆");
    EXPECT_EQ(lastOrder().text("payName"), "货到付款");
}

// Without its items the order can't be loaded at all; without addresses it stays open and asks for
// one.
TEST_F(OrderPage, WhatAnotherPhoneHasTakenFromAnOrderIsGoneOnceItIsRefused) {
    const std::pair<const char*, const char*> losses[] = {{"cartItems", "获取结算信息失败"},
                                                          {"addresses", "请填写收货地址"}};
    for (const auto& [lost, shown] : losses) {
        settleAs(lin);
        seller.world().run(QString("DELETE FROM %1").arg(lost));
        tap("提交订单");
        see(shown);
        goBack();
        goBack();
    }
}

TEST_F(OrderPage, TheBooksPageShowsThePriceForWhichItsOrderWasRefused) {
    signInAs(lin);
    buyAtOnce();
    seller.world().run("UPDATE books SET price = 4160 WHERE id = ?", {standin::Books::paperRedChamber});
    tap("提交订单");
    see("￥41.60 ×1");
    // The page beneath must have taken over the new price too, not just the order.
    goBack();
    see("￥41.60");
}

// The server took the order although its answer got lost, so the cart is empty; the cart page
// shows this once it is refreshed.
TEST_F(OrderPage, AnOrderWhoseAnswerIsLostHasLeftTheCart) {
    settleAs(lin);
    submitWithoutAnswer();
    EXPECT_EQ(itemsLeft(lin), 0);
    goBack();
    tap("刷新");
    see("空空如也怎么能忍？");
}

TEST_F(OrderPage, SubmittedAgainAfterALostAnswerItIsTheSameOrder) {
    settleAs(lin);
    submitWithoutAnswer();
    // Read before the second submission, as lastOrder() would also find an order wrongly made by
    // that one.
    const qint64 order = lastOrder().number("id");
    tap("提交订单");
    see("支付中心");
    see("订单号 " + QString::number(order));
}

TEST_F(OrderPage, AfterMidnightItPromisesAnotherDayAndIsStillTheSameOrder) {
    // The comma runs see first, so that the text is there when it is read.
    const auto promise = [] { return see("预计"), texts().filter("预计").value(0); };
    settleAs(lin);
    const QString before = promise();
    setNow(currentDateTime().addDays(1));
    // The app's clock is moved first, because this line takes its time from it. If the two
    // differed, app and server would promise different days.
    seller.world().setNow(currentDateTime().toMSecsSinceEpoch());
    pass(40);
    EXPECT_NE(promise(), before);

    submitWithoutAnswer();
    const qint64 order = lastOrder().number("id");
    const qsizetype loads = seller.requests("getOrderFlow").size();
    pass(70);
    // The page has loaded the order again since the lost answer, and yet the next submission must
    // lead to the same order number.
    EXPECT_GT(seller.requests("getOrderFlow").size(), loads);
    tap("提交订单");
    see("订单号 " + QString::number(order));
}

TEST_F(OrderPage, ACountThatWasChangedAMomentAgoIsInTheOrder) {
    settleAs(lin);
    goBack();
    // Both places are looked up beforehand, so that the two taps can follow each other before the
    // new count is answered.
    const QPointF plus = onScreen(see(the("增加").near("红楼梦"))).center();
    const QPointF settleButton = onScreen(see("结算")).center();
    withoutWaiting([&] {
        tap(plus);
        tap(settleButton);
    });
    // 177.40 and one more copy at 39.60.
    see("实付款：￥217.00");
}

TEST_F(OrderPage, EscapeLeavesACartThatIsSettledTooSlowly) {
    settleAs(lin);
    goBack();
    const QPointF settleButton = onScreen(see("结算")).center();
    // Slow enough for Escape to come before the answer. The answer that arrives late must not open
    // the order page any more.
    seller.server.bytesPerSecond = 200;
    withoutWaiting([&] {
        tap(settleButton);
        press(Qt::Key_Escape);
        ASSERT_TRUE(waitUntil([] { return isInSight("书城"); }));
    });
    seller.server.bytesPerSecond = 0;
    dontSee("填写订单");
}

TEST_F(OrderPage, TheBooksPagePromisesThePostageThatIsCharged) {
    signInAs(lin);
    openPaperBook();
    see("运费6元，满49元包邮");
    tap("立即购买");
    see("满49元免运费");
    // 39.60 is below the 49 for free delivery, so 6 are added.
    see("实付款：￥45.60");
}

TEST_F(OrderPage, WhenAllIsLackingOnlyTheWayBackIsLeft) {
    settleAs(lin);
    seller.world().run("UPDATE books SET stock = 0");
    tap("使用积分"); // which loads the order again
    tap("提交订单");
    tap("修改收货地址");
    // Changing the address is still offered when all is sold out, as is the way back to the cart.
    see("林母");
    goBack();
    tap("提交订单");
    tap("返回购物车");
    see("编辑");
}

TEST_F(OrderPage, ABookBoughtAtOnceCanBePaidOnDeliveryAndLeavesTheCartAlone) {
    fillPaperCart(seller.world(), lin);
    signInAs(lin);
    openPaperCart();
    tap("红楼梦");
    tap("立即购买");
    // 49 - 39.60 is 9.40, which is shown rounded up to 10.
    see("满49元免运费，还差10元");
    for (const char* step : {"配送与付款", "只在工作日送货", "货到付款", "确定"})
        tap(step);
    EXPECT_EQ(seller.requests("saveShipment").last().parameter("shipDateType"), "2");
    refuse("block");
    tap("提交订单");
    see("下单成功");
    see("￥45.60");
    // The 45.60 are due on delivery, so nothing is left to pay online.
    EXPECT_EQ(lastOrder().number("onlineAmount"), 0);
    EXPECT_EQ(itemsLeft(lin), 3);
    // Leads to the book's page, past the finished order, and from there to the cart with its old
    // count.
    goBack();
    see("立即购买");
    goBack();
    see("纸质书 (4)");
}

TEST_F(OrderPage, ItsAddressFollowsAChangeAndADeletion) {
    settleAs(lin);
    tap("林晚晴");
    tap(the("选择").near("林母"));
    see("林母");
    tap("林母");
    swipe("林母", leftwards);
    tap("删除");
    tap("确定");
    goBack();
    // The deleted address isn't silently replaced by another one, and submitting asks for it
    // again.
    see("请填写收货地址");
    tap("提交订单");
    EXPECT_EQ(hud(), "请添加收货地址");
}

TEST_F(OrderPage, ARefusedSwitchJumpsBack) {
    settleAs(lin);
    // isOn is the state before each tap, to which the refused switch must return. The repeated tap
    // then succeeds, so the rounds switch the points on and off, and the price ends where it
    // began.
    for (const bool isOn : {false, true}) {
        const QString action = isOn ? "cancelPointMoney" : "usePointMoney";
        refuse(action);
        tap("使用积分");
        seeGo("服务器开小差了");
        EXPECT_EQ(first<CreditsCell>().switchControl->isOn(), isOn);
        seller.clearReply(action);
        tap("使用积分");
    }
    see("实付款：￥177.40");
}

TEST_F(OrderPage, WithoutTheServerEachPageSaysSoAndRecovers) {
    refuse("getOrderFlow", 2202);
    settleAs(lin);
    see("获取结算信息失败");
    seller.clearReply("getOrderFlow");
    tap("刷新");
    // Opens a page while the server is away, expects the error in place of the content and no HUD
    // left over, and then refreshes. It stays on that page, so the caller has to go back.
    const auto failsAndRecovers = [&](const char* way, const char* content) {
        stopServer();
        tap(way);
        see("连接失败，请检查你的网络");
        EXPECT_FALSE(hasHUD());
        startServer();
        tap("刷新");
        see(content);
    };
    failsAndRecovers("配送与付款", "加急快递");
    goBack();
    failsAndRecovers("礼券/礼品卡", "可用￥86.50");
    goBack();
    failsAndRecovers("发票", "个人");
    // This page is opened from the invoice page, hence the two steps back after it.
    failsAndRecovers("添加新发票", "办公用品");
    goBack();
    goBack();

    stopServer();
    tap("提交订单");
    EXPECT_FALSE(hud().isEmpty());
    pass(4);
    EXPECT_FALSE(hasHUD());
    startServer();
    // Here the order itself goes through and just the payment page fails to load, so refreshing
    // that page is enough.
    refuse("getPaymentPattern");
    tap("提交订单");
    seeGo("服务器开小差了");
    seller.clearReply("getPaymentPattern");
    tap("刷新");
    stopServer();
    tap("微信支付");
    EXPECT_FALSE(hud().isEmpty());
    pass(4);
    EXPECT_FALSE(hasHUD());
}
