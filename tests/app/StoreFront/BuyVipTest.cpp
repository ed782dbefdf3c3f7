/*
 * Buys and renews VIP through the app's pages and compares the end date on the screen with the one
 * the server holds. Each test signs in a reader with or without a membership, except the guest's,
 * and then taps through the payment. Cancelled payments, lost receipts and a lost network are
 * played in between.
 */
#include "app/BookStore/Vip/MyMonthlyChannelController.h"
#include "standin/StandIn.h"
#include "standin/shelf/Vip.h"
#include "standin/users/People.h"
#include "tests/app/support/WebHands.h"

namespace {
class BuyVip : public AppTest {
protected:
    static constexpr qint64 lin = standin::People::lin, xu = standin::People::xu;
    static inline const QString link = "sb://MyBook/BuyVipController";

    // In milliseconds since the epoch; 0 for someone who has not been a member.
    qint64 end(qint64 user) { return standin::vipEnd(seller.world(), user); }
    static QString until(qint64 time) {
        return "有效期至 " + QDateTime::fromMSecsSinceEpoch(time).toString("yyyy-MM-dd");
    }
};
}

TEST_F(BuyVip, FromTheStoreAPaymentMakesAMember) {
    signInAs(xu);
    tap("书城");
    inPage::tap("V");
    tap("开通VIP");
    tap("￥18.00");
    tap("取消");
    seeGo("取消购买");
    EXPECT_EQ(end(xu), 0);
    tap("￥18.00");
    tap("支付");
    EXPECT_EQ(hud(), "购买成功");
    // Thirty days from now, give or take one hour in milliseconds, as some time passes between
    // payment and check.
    EXPECT_NEAR(end(xu), seller.world().inDays(30), 3600e3);
    see(until(end(xu)));
}

TEST_F(BuyVip, ARenewalWhoseReceiptWasLostIsRestoredAndExtendsTheMembership) {
    signInAs(lin);
    const qint64 before = end(lin);
    open(link, {{"referer", "remind"}});
    see("续费VIP");
    // The payment goes through but is not credited, so the old end date must stay until the
    // purchase is restored.
    seller.setReply("creditReceipt", {{}, 200, "服务器开小差了"});
    tap("￥45.00");
    tap("支付");
    seeGo("服务器开小差了");
    see(until(before));
    EXPECT_EQ(seller.requests("creditReceipt").last().parameter("referer"), "remind");
    seller.clearReply("creditReceipt");
    const auto asked = seller.requests("getUserChannelBookList").size();
    tap("恢复购买");
    // A renewal counts from the old end, not from today: 90 days are 7,776,000,000 ms. That
    // exceeds 32 bits, hence the LL.
    EXPECT_EQ(end(lin), before + 90 * 24 * 3600 * 1000LL);
    see(until(end(lin)));
    EXPECT_GT(seller.requests("getUserChannelBookList").size(), asked);
}

TEST_F(BuyVip, ARenewalThatWasPaidWithoutNetworkShowsAsSoonAsItHasCome) {
    signInAs(lin);
    const qint64 before = end(lin);
    open(link);
    tap("￥45.00");
    // The payment has to be on the screen before the server goes.
    see("支付");
    stopServer();
    tap("支付");
    seeGo("付款成功，网络恢复后会自动到账");
    startServer();
    see(until(before + 90 * 24 * 3600 * 1000LL));
}

TEST_F(BuyVip, AGuestSignsInFirst) {
    open(link);
    tap("￥18.00");
    see("登录");
    dontSee("支付");
}

TEST_F(BuyVip, TheUsersOwnVipPageFollowsAPurchase) {
    signInAs(xu);
    tap("我的");
    tap("邀请引导");
    tap("VIP");
    tap("开通");
    tap("￥18.00");
    tap("支付");
    goBack();
    see("续费");
    see(until(end(xu)));
    EXPECT_EQ(top<MyMonthlyChannelController>().totalCountNumber(), "30");
}
