/*
 * Each test begins something, goes back before the server has answered, and then looks for the
 * result on the page below, on the shelf or in the database. leaveAfter() makes that moment: it
 * slows the server, takes the step and the way back without waiting between them, then lets the
 * answers come. Where the step needs a button that loads first, the test waits for it beforehand,
 * while the server is still quick.
 */
#include "app/Services/Library/ZQShelfInterface.h"
#include "platform/ui/UINavigationController.h"
#include "standin/books/Ownership.h"
#include "tests/app/Orders/Ordering.h"

namespace {
// Somebody who goes back while the server is still at it. What was begun is finished all the same, and the
// page below shows it.
class Leaving : public Ordering {
protected:
    // The delay is set before the step, so that its request is still open when the back button is
    // tapped. It is lifted afterwards, and settle() gives the rest of the work time to finish
    // before the test looks.
    void leaveAfter(const Steps& step) {
        seller.server.delay = 0.3;
        withoutWaiting([&] {
            step();
            tap(QPointF(28, 42)); // the back button, also below a HUD
        });
        seller.server.delay = 0;
        settle();
    }
    // Waits, because the download may go on after the page is gone. The type tells a bought book
    // from a borrowed one.
    static bool isOnShelf(qint64 book, int type) {
        return waitUntil([=] {
            const auto row = ZQShelfInterface::eBookFromShelf(QString::number(book));
            return row && row->type == type && row->downloadState == ZQEBook::Downloaded;
        });
    }
};
}

TEST_F(Leaving, ABookThatWasPaidBorrowedOrTakenIsOnTheShelf) {
    using namespace standin::Books;
    signInAs(lin);
    const auto takeBook = [this](qint64 id, const QString& button) {
        const QString book = QString::number(id);
        open("sb://BookStore/BookDetailController",
             {{"saleOrProductID", book}, {"mediaID", book}, {"bookType", 1}});
        see(button);
        leaveAfter([&] { tap(button); });
        pass(1.1); // such a button takes one tap a second
    };
    takeBook(analects, "免费获取");
    EXPECT_TRUE(isOnShelf(analects, ZQEBook::Bought));
    takeBook(waterMargin, "免费借阅(7天)");
    EXPECT_TRUE(isOnShelf(waterMargin, ZQEBook::Borrowed));

    const QString book = QString::number(journeyWest);
    open("sb://BookStore/BookDetailController",
         {{"saleOrProductID", book}, {"mediaID", book}, {"bookType", 1}});
    tap("全本下载");
    see("确认支付");
    leaveAfter([] {
        tap("确认支付");
        // Going back must wait until the question has closed, so that the tap leaves the page
        // itself.
        seeGo("确认支付");
    });
    EXPECT_EQ(hud(), "《西游记》购买成功");
    EXPECT_TRUE(isOnShelf(journeyWest, ZQEBook::Bought));
}

TEST_F(Leaving, WhoIsStillToldThePriceIsNotAskedForItElsewhere) {
    signInAs(lin);
    const QString book = QString::number(standin::Books::journeyWest);
    open("sb://BookStore/BookDetailController",
         {{"saleOrProductID", book}, {"mediaID", book}, {"bookType", 1}});
    see("全本下载");
    leaveAfter([] { tap("全本下载"); });
    pass(1);
    // Shows that the price was really being asked for. Without this, a missing question would
    // prove nothing.
    EXPECT_FALSE(seller.requests("getAccount").isEmpty());
    dontSee("图书详情");
    dontSee("确认支付");
    EXPECT_EQ(hud(), "");
}

TEST_F(Leaving, WhatWasSavedForAnOrderIsOnItsPage) {
    settleAs(lin);
    tap("配送与付款");
    tap("加急快递");
    leaveAfter([] { tap("确定"); });
    see("实付款：￥189.40");

    for (const char* step : {"发票", "个人", "资料"})
        tap(step);
    leaveAfter([] { tap("保存"); });
    tap("个人 · 资料");
    tap("添加新发票");
    type("个人或单位名称", "海棠书社");
    tap("办公用品");
    leaveAfter([] { tap("保存"); });
    see("海棠书社 · 办公用品");

    tap("礼券/礼品卡");
    leaveAfter([] { tap(the("选用礼券").near("￥10")); });
    // The chosen coupon of ￥10 is taken off the sum from above: 189.40 - 10 = 179.40.
    see("实付款：￥179.40");

    tap("礼券/礼品卡");
    tap("添加新的礼券");
    type("卡号", "66001234");
    type("密码", "123456");
    leaveAfter([] { tap("提交"); });
    see("￥5");
}

TEST_F(Leaving, AnOrderThatWasSubmittedIsTold) {
    settleAs(lin);
    leaveAfter([] { tap("提交订单"); });
    EXPECT_EQ(hud(), "订单已提交，请到“我的订单”里付款");
    EXPECT_EQ(lastOrder().number("userId"), lin);
    see("空空如也怎么能忍？");
}

TEST_F(Leaving, APaymentEndsWithItsPageUnlessItIsHandedOver) {
    signInAs(lin);
    open("sb://MyBook/ZQMyPaperBookOrderDetailController", {{"orderID", lastOrder().text("id")}});
    tap("立即支付");
    see("微信支付");
    // Left before the payment page could come: the order still waits for its money, and no payment
    // may open over the page that is now on top.
    leaveAfter([] { tap("微信支付"); });
    see("等待付款");
    dontSee("这是模拟支付");

    tap("立即支付");
    tap("微信支付");
    see("这是模拟支付");
    // This time the payment page is already up when the order's page beneath it is taken away. The
    // payment goes on without it and marks the order as paid.
    navigation()->popViewController(false);
    tap("支付");
    see("正在配货");
    EXPECT_TRUE(lastOrder().flag("paid"));
}

TEST_F(Leaving, ACountThatWasChangedAMomentAgoCounts) {
    fillPaperCart(seller.world(), lin);
    signInAs(lin);
    openPaperCart();
    // The place of the button is found beforehand, so that nothing but the tap and the way back
    // happens without waiting.
    const QPointF plus = onScreen(see(the("增加").near("红楼梦"))).center();
    withoutWaiting([&] {
        tap(plus);
        goBack();
    });
    settle();
    EXPECT_EQ(seller.world().number("SELECT count FROM cartItems WHERE bookId = ?",
                                    {standin::Books::paperRedChamber}),
              2);
    see("5"); // on the cart's button
}

TEST_F(Leaving, AGiftThatWasPackedIsHandedOver) {
    signInAs(lin);
    open("sb://SendBook/ZQSendBookViewController");
    tap("呐喊");
    tap("确定");
    see("赠送");
    leaveAfter([] { tap("赠送"); });
    see("赠送给");
}
