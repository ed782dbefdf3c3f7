/*
 * Walks unpaid orders through the pay centre and WeChat, checking both what the page shows and the
 * paid flag in the seller's table. Most tests enter by openUnpaidOrder, which takes the newest
 * order, so an order placed just before is the one paid. Some change the order or the session
 * behind the app's back, or spoil an answer on the way.
 */
#include "app/BookStore/Detail/Page/BookDetailController.h"
#include "app/Common/BuryPoint.h"
#include "app/Common/ZQGlobal.h"
#include "app/Shared/AlsoView/AlsoViewCell.h"
#include "platform/services/WeChatKit.h"
#include "standin/addresses/Addresses.h"
#include "standin/orders/Orders.h"
#include "tests/app/Orders/Ordering.h"
#include "tests/app/support/SignIn.h"

namespace {
class Paying : public Ordering {
protected:
    // Needs an unpaid order's page in sight. It cancels first, to show that this leaves the order
    // unpaid and that the same page can try again.
    void payAndGoBack() {
        for (const char* step : {"立即支付", "微信支付", "取消"})
            tap(step);
        seeGo("用户取消");
        EXPECT_FALSE(lastOrder().flag("paid"));
        tap("微信支付");
        tap("支付");
        see("下单成功");
        EXPECT_TRUE(lastOrder().flag("paid"));
        recommendsOnceThereIsANetwork();
        goBack();
        see("正在配货");
        dontSee("立即支付");
        dontSee("等待付款");
    }
    void recommendsOnceThereIsANetwork() {
        const char* headline = "猜你喜欢";
        see(headline);
        // The reload without a server empties the recommendations. Once the server is back they
        // have to return within 40 seconds, with no further tap or reload.
        stopServer();
        top<ZQViewController>().loadData({});
        settle();
        EXPECT_FALSE(isInSight(headline));
        startServer();
        pass(40);
        see(headline);
    }
    void openUnpaidOrder() {
        signInAs(lin);
        // lastOrder doesn't ask whose order it is, so the newest one must belong to lin.
        open("sb://MyBook/ZQMyPaperBookOrderDetailController", {{"orderID", lastOrder().text("id")}});
    }
};
}

TEST_F(Paying, AnUnpaidOrderFromTheListIsPaidOnce) {
    signInAs(lin);
    ZQGlobal::setHasShowUserCenterGuide(true);
    for (const char* step : {"我的", "订单", "纸书", "等待付款"})
        tap(step);
    payAndGoBack();
}

TEST_F(Paying, ALoginThatHasRunOutIsRenewedOnTheWay) {
    openUnpaidOrder();
    tap("立即支付");
    // The session goes only once the pay centre is open, so it is the tap on WeChat that meets the
    // lost login.
    seller.world().run("DELETE FROM sessions");
    tap("微信支付");
    settle();
    EXPECT_FALSE(lastOrder().flag("paid"));
    tap("微信支付");
    see("欢迎回来");
    signInOverThePage(lin);
    tap("微信支付");
    tap("支付");
    see("下单成功");
    EXPECT_TRUE(lastOrder().flag("paid"));
}

TEST_F(Paying, SoIsOneWhosePageHasNoMarkBelowIt) {
    openUnpaidOrder();
    payAndGoBack();
}

TEST_F(Paying, ItsBellsComeThoughTheSellerIsToldLateThatItIsPaid) {
    const auto bells = [&] { return standin::bellsOf(seller.world(), lin).silver; };
    const auto payUntold = [&] {
        const standin::Row home = standin::defaultAddressOf(seller.world(), lin);
        standin::placeOrder(seller.world(), home, {{histories, 1, 9960}}, {{"presentBell", 99}});
        // The payment goes through but its report is refused, so no bells may come yet.
        refuse("recordOrder");
        openUnpaidOrder();
        for (const char* step : {"立即支付", "微信支付", "支付"})
            tap(step);
        see("下单成功");
    };
    life([&] {
        const qint64 before = bells();
        payUntold();
        EXPECT_EQ(bells(), before);
        seller.clearReply("recordOrder");
        // Opening the order is enough to have it reported, now that the refusal is cleared.
        tap("查看订单");
        see("正在配货");
        EXPECT_EQ(bells(), before + 99);
        remember("bells", bells());
        // The second order is left unreported when the app dies. The remembered count already
        // holds the first 99, so the next life must add exactly 99 more.
        payUntold();
        kill();
    });
    life([&] {
        launch();
        settle();
        EXPECT_EQ(bells(), remembered("bells").toLongLong() + 99);
    });
}

TEST_F(Paying, AnOrderOfTwoTitlesIsOneOrder) {
    // Prices are in hundredths: 3960 is 39.60.
    standin::placeOrder(seller.world(), standin::defaultAddressOf(seller.world(), lin),
                        {{standin::Books::paperRedChamber, 1, 3960}, {histories, 1, 9960}});
    openUnpaidOrder();
    for (const char* step : {"立即支付", "微信支付", "支付"})
        tap(step);
    see("我们不会以订单异常、系统升级为由，要求您点击链接退款或提供银行卡信息。\r\n请谨防诈骗。");
    tap("查看订单");
    see("订单详情");
    see("史记");
}

TEST_F(Paying, AnOrderThatAnotherPhoneHasPaidOrCancelledLeadsOnFromThePayCentre) {
    for (const auto& [change, where] :
         {std::pair{"UPDATE orders SET paid = 1 WHERE id = ?", "下单成功"},
          {"UPDATE orders SET isCancelled = 1, paid = 0 WHERE id = ?", "已取消"}}) {
        openUnpaidOrder();
        tap("立即支付");
        seller.world().run(change, {lastOrder()["id"]});
        tap("微信支付");
        see(where);
        goBack();
        dontSee("支付中心");
        // Makes the order payable for the next round. isCancelled stays set, so the cancelling
        // case has to come last.
        seller.world().run("UPDATE orders SET paid = 0 WHERE id = ?", {lastOrder()["id"]});
    }
}

TEST_F(Paying, APaymentWhoseAnswerWasLostHasSucceeded) {
    openUnpaidOrder();
    tap("立即支付");
    tap("微信支付");
    see("支付");
    tolerateErrors();
    // Set only when WeChat's button is in sight, so that the lost answer belongs to the payment
    // and not to an earlier request.
    seller.server.breakAfter = 3;
    seller.server.breaksOnce = true; // the question that follows is answered
    tap("支付");
    see("下单成功");
}

TEST_F(Paying, WeChatMustBeInstalled) {
    WeChatKit::setInstalled(false);
    openUnpaidOrder();
    tap("立即支付");
    tap("需要安装客户端");
    // The missing client is noticed before the seller is asked for a payment.
    EXPECT_TRUE(seller.requests("wxPay").isEmpty());
    EXPECT_FALSE(hasHUD());
}

TEST_F(Paying, TheEBooksResultLeadsToMoreBooksAndToTheShelf) {
    fillEBookCart(seller.world());
    // 5000 covers the 2697 that the result shows.
    standin::giveBells(seller.world(), xu, standin::Bell::Gold, 5000, "充值");
    signInAs(xu);
    open("sb://Cart/CartController");
    tap("支付(3)");
    tap("确认支付");
    see("2697铃铛");
    // Index 2 is the third cell, and the row number reported below counts from 0 as well.
    tap(all<AlsoViewBookCell>().value(2));
    top<BookDetailController>();
    EXPECT_EQ(BuryPoint::modelWrap().rowNum, 2);
    goBack();
    tap("去书架");
    see("基督山伯爵");
}
