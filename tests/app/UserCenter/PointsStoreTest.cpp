/*
 * Buys goods with points and compares three places: the page's band, the message shown, and the
 * points or bells in the server's tables. openWith brings the buyer to a known number of points
 * before the store is opened, so the page starts from that number. Later changes through
 * seller.world() happen behind the page's back, and this is how outdated prices and balances
 * arise.
 */
#include "app/Shared/Web/ZQ50InteractiveWebViewController.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "app/UserCenter/PointsStore/IntergrationCells.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/UserCenter/PersonalPages.h"

namespace {
class PointsStore : public PersonalPages {
public:
    static constexpr qint64 buyer = standin::People::lin;

    void openWith(qint64 points) {
        // Takes the difference to the wanted balance: from 300 to 100 it takes 200. It runs before
        // the tab opens, so the pages load the new number.
        takePoints(seller.world(), buyer, pointsOf(seller.world(), buyer) - points, "测试");
        openTabAs(buyer);
        tap("积分商城");
    }
    static QString band() { return first<AvaliableIntergrationCell>().avaliableButton->title(); }
};
}

TEST_F(PointsStore, ExactlyEnoughPointsBuyAndTooFewLeadToTheRules) {
    openWith(100);
    EXPECT_EQ(band(), "100");
    EXPECT_EQ(all<IntergrationItemView>().size(), 7);
    tap("50银铃铛");
    see("您确定用100积分兑换“50银铃铛”吗？");
    // The Return key confirms the question.
    press(Qt::Key_Return);
    EXPECT_EQ(hud(), "兑换成功，快去购买心仪的图书吧");
    EXPECT_EQ(band(), "0");
    EXPECT_EQ(all<AvaliableIntergrationCell>().size(), 1);
    EXPECT_EQ(bellsOf(seller.world(), buyer).silver, 1250);
    tap("50银铃铛");
    tap("查看积分规则");
    top<ZQ50InteractiveWebViewController>();
    see("积分规则");
    // The second attempt, with 0 points, led to the rules without a request, so the one purchase
    // is still the only one.
    EXPECT_EQ(seller.requests("integralBuyGoods").size(), 1);
}

TEST_F(PointsStore, TheServerHasTheLastWord) {
    openWith(200);
    // The page still shows 200 points while the server has 199, so the purchase is offered and
    // refused afterwards.
    takePoints(seller.world(), buyer, 1, "别处");
    tap("3天VIP");
    tap("立即兑换");
    tap("下次再说");
    seller.setReply("integralBuyGoods", {{}, 7, "已兑完"});
    tap("3天VIP");
    tap("立即兑换");
    EXPECT_EQ(hud(), "已兑完");
    seller.clearReply("integralBuyGoods");
    tap("50银铃铛");
    // The price changes while the question is open. The order with the old price is refused, and
    // the next tap asks with 120.
    seller.world().run("UPDATE pointsGoods SET price = 120 WHERE name = '50银铃铛'");
    tap("立即兑换");
    EXPECT_EQ(hud(), "价格已变化，请重新购买");
    tap("50银铃铛");
    see("您确定用120积分兑换“50银铃铛”吗？");
    tap("取消");
}

TEST_F(PointsStore, APriceThatChangesAfterALostAnswerIsNeitherPaidTwiceNorRefusedForEver) {
    // In the first round the order arrives and its answer is lost; in the second the server is
    // down and knows of no order.
    for (const auto& [hasArrived, points] : {std::pair(true, 300), {false, 200}}) {
        openWith(points);
        // The cast gives both branches the type void, which the conditional operator needs here.
        hasArrived ? void(seller.server.breakAfter = 10) : stopServer();
        tap("50银铃铛");
        tap("立即兑换");
        pass(4);
        hasArrived ? void(seller.server.breakAfter = -1) : startServer();
        seller.world().run("UPDATE pointsGoods SET price = price + 20 WHERE name = '50银铃铛'");
        // Read back because it rises in both rounds: from 100 to 120, then to 140.
        const qint64 price = seller.world().number("SELECT price FROM pointsGoods WHERE name = '50银铃铛'");
        if (!hasArrived) {
            // As no order was recorded, this repeat counts as new and is refused for its old
            // price. Opening the store again fetches the new one.
            tap("50银铃铛");
            tap("立即兑换");
            EXPECT_EQ(hud(), "价格已变化，请重新购买");
        }
        goBack();
        tap("积分商城");
        tap("50银铃铛");
        see(QString("您确定用%1积分兑换“50银铃铛”吗？").arg(price));
        tap("立即兑换");
        EXPECT_EQ(hud(), "兑换成功，快去购买心仪的图书吧");
        // An order that had arrived is paid once at its old price: 300 - (120 - 20) = 200. The
        // other is paid at the new price: 200 - 140 = 60.
        EXPECT_EQ(pointsOf(seller.world(), buyer), points - (hasArrived ? price - 20 : price));
    }
}

TEST_F(PointsStore, AGuestIsAskedToSignIn) {
    openTab();
    tap("积分商城");
    EXPECT_EQ(band(), "未登录");
    tap("5元礼券");
    top<ZQLoginController>();
    goBack();
    signInAs(buyer);
    // Signing in must update the store page that is already open.
    see(QString::number(pointsOf(seller.world(), buyer)));
}

TEST_F(PointsStore, NoGoodsAndAnExpiredLoginHaveTheirPrompts) {
    seller.setReply("getGoodsList", {{{"goodsList", QJsonArray()}}});
    openTabAs(buyer);
    tap("积分商城");
    see("暂时没有可以兑换的商品");
    goBack();
    seller.setReply("getUser", {{}, 10003, "登录已失效"});
    withoutWaiting([&] {
        open("sb://MyBook/IntergrationStoreController");
        see("请重新登录");
    });
    seller.clearReply("getUser");
    pass(4);
    EXPECT_FALSE(hasHUD());
}
