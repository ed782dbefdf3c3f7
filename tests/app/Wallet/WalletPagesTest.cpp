#include "app/Discover/Shake/ZQPersonShakeGiftView.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "app/UserCenter/Wallet/Invite/PullNewBusinesses.h"
#include "app/UserCenter/Wallet/Pages/BellControllers.h"
#include "app/UserCenter/Wallet/Pages/WalletCells.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Files.h"
#include "platform/core/Now.h"
#include "platform/services/Sharing.h"
#include "platform/ui/components/RefreshHeader.h"
#include "platform/ui/text/UIPasteboard.h"
#include "tests/app/Wallet/WalletTest.h"
#include "tests/app/support/SignIn.h"
#include "tests/app/support/WebHands.h"

#include <QDir>

using WalletMenu = WalletTest;
using Invitations = WalletTest;

// Goes from an empty form over a wrong password and a lost answer to success. The sum must rise
// from 86.5 to 286.5, so the card worth 200 counts once although it was submitted again after the
// connection broke.
TEST_F(WalletMenu, AGoodCardRaisesTheSum) {
    openOwn("卡券");
    see("86.5"); // without the expired one
    tap("激活");
    tap("提交");
    EXPECT_EQ(hud(), "卡号与密码不能为空");
    type("请输入卡号", "88001234");
    type("请输入密码", "1");
    tap("提交");
    EXPECT_EQ(hud(), "卡号或密码错误");
    type("请输入密码", "123456");
    seller.server.breakAfter = 3; // the answer is lost
    press(Qt::Key_Return);
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    // Turns the break off again; the typed number and password are still in the form, so the next
    // tap sends the same card.
    seller.server.breakAfter = -1;
    setNow(currentDateTime().addDays(1));
    tap("提交");
    EXPECT_EQ(hud(), "激活礼品卡成功");
    see("286.5");
    see("￥200");
    tap("礼券");
    see("30");
    see("读书节礼券");
}

// The number is typed with spaces and still has to match the card. Deleting the sessions makes the
// seller forget the login while the application still holds it. After the new login the form is
// submitted without typing again, so its content must survive.
TEST_F(WalletMenu, ACardWaitsForALoginThatHasRunOut) {
    openOwn("卡券");
    tap("激活");
    type("请输入卡号", "8800 1234 ");
    type("请输入密码", "123456");
    seller.world().run("DELETE FROM sessions");
    tap("提交");
    settle();
    tap("提交");
    see("欢迎回来");
    signInOverThePage(lin);
    tap("提交");
    EXPECT_EQ(hud(), "激活礼品卡成功");
}

TEST_F(WalletMenu, PointsLoadByTwenties) {
    openOwn("积分");
    see(QString::number(standin::pointsOf(seller.world(), lin)));
    scrollToEnd();
    scrollToEnd();
    const auto requests = seller.requests("getIntegralItemList");
    ASSERT_EQ(requests.size(), 2);
    // The second request continues after the last record already shown. With the newest first, the
    // twentieth record is the one at offset 19.
    EXPECT_EQ(requests[1].parameter("lastIntegralItemsId"),
              seller.world().text(
                  "SELECT id FROM pointRecords WHERE userId = ? ORDER BY id DESC LIMIT 1 OFFSET 19", {lin}));
}

// Without a login the bells page opens with its text for an empty list, while a tap on the points
// neither asks the seller for them nor shows their page.
TEST_F(WalletMenu, AGuestHasOnlyBells) {
    open(wallet);
    tap("我的铃铛");
    see("有铃铛才是硬道理~");
    goBack();
    tap("我的积分");
    EXPECT_TRUE(seller.requests("getIntegralItemList").isEmpty());
    dontSee("我的积分");
}

TEST_F(WalletMenu, AFailedRefreshEnds) {
    openOwn("铃铛");
    auto& page = top<ZQGoldenBellController>();
    stopServer();
    pullToRefresh();
    EXPECT_FALSE(hud().isEmpty()); // the bells stay
    EXPECT_FALSE(RefreshHeader::of(page.tableView.get())->isRefreshing());
}

TEST_F(WalletMenu, SilverBellsThatCanBeSpentComeFirst) {
    const auto grant = [](const char* name, const char* left, const char* status) {
        return QJsonObject{{"activityName", name}, {"surplusMoney", left}, {"status", status}};
    };
    openOwn("铃铛");
    // Replaced only after the user centre is open, so the silver page works with these three
    // grants and not with the seller's own.
    seller.setReply(
        "getAccountInfo",
        {{{"result", QJsonArray{grant("A", "5", "2"), grant("B", "5", "1"), grant("C", "0", "2")}}}});
    tap("银铃铛");
    QString names;
    for (const auto* cell : all<ZQSilverBellCell>())
        names += cell->activityName->text();
    // The reply lists A, B, C. B, the only one with status 1, moves to the front, and C, with
    // nothing left, comes before A.
    EXPECT_EQ(names, "BCA");
}

TEST_F(WalletMenu, AShakesPrizeIsToldByItsKind) {
    auto* view = put(make<ZQPersonShakeGiftView>(), {20, 100, 280, 70});
    view->setModel(QVariantMap{{"lotteryStatus", 1}, {"prizeType", "SILVERBELL"}, {"bellValue", 5}});
    see("5个铃铛");
    // The price is given in hundredths: 990 is shown as 9.90.
    view->setModel(QVariantMap{
        {"lotteryStatus", 1}, {"prizeType", "ebook"}, {"title", "呐喊"}, {"price", 990}, {"imgUrl", ""}});
    see("￥9.90（电子书价格）");
    // The same view is reused, so this model must also remove what the earlier two put in.
    view->setModel(QVariantMap{{"lotteryStatus", 2}});
    EXPECT_TRUE(view->subviews().isEmpty());
}

// The invitation is made on one phone and used on another; remember carries its text between the
// separate lives of the application. Its sender must not be offered the prize. The receiver starts
// with 100 silver bells and ends with 400, so the second claim adds nothing.
TEST_F(Invitations, OneOnThePasteboardBringsItsPrizeOnce) {
    life([&] {
        openOwn("充值");
        tap("邀请好友得铃铛");
        tap("复制邀请");
        remember("invitation", UIPasteboard::string());
        leaveAndComeBack();
        ZQRoute::route().popToHomepage(); // where an offer would come
        dontSee("立即领取");
    });
    lifeOnSecondPhone([&] { signInAs(xu); });
    lifeOnSecondPhone([&] {
        UIPasteboard::setString(remembered("invitation").toString());
        launch();
        tap("立即领取");
        see("300 银铃铛已放入你的钱包");
        UIPasteboard::setString(remembered("invitation").toString());
        leaveAndComeBack();
        dontSee("立即领取"); // over the open page
        // The offer is held back while a page is open and appears once it is left.
        goBack();
        tap("立即领取");
        see("这个账号已经领取过了");
        EXPECT_EQ(bells(xu).second, 400);
    });
}

TEST_F(Invitations, OneIsSharedThroughThePopUp) {
    signInAs(lin);
    open("sb://PullNewUser/PullNewUserController");
    tap("分享给好友");
    tap("分享到微信好友");
    const auto posts = [] { return QDir(Sharing::folder()).entryInfoList({"*.json"}); };
    // The post is written to a folder as a JSON file some time after the tap, hence the wait
    // before reading it.
    ASSERT_TRUE(waitUntil([&] { return !posts().isEmpty(); }));
    const QString post = QString::fromUtf8(*Files::read(posts().first().filePath()));
    EXPECT_EQ(Invitation::inviterIn(post), QString::number(lin));

    // Takes the address out of the raw JSON, up to the closing quote, to open the page a friend
    // would reach.
    const QString link = QRegularExpression("http[^\"]*invitation[^\"]*").match(post).captured();
    open("xib://ZQ50InteractiveWebViewController", {{"pageURL", link}});
    inPage::see(QString("【好友邀请#%1】").arg(lin));
}

TEST_F(Invitations, AGuestGetsThePrizeAfterSigningIn) {
    UIPasteboard::setString(Invitation::text(QString::number(lin)));
    launch();
    // The claim is made before there is an account; it must go on by itself after the login,
    // without a second tap.
    tap("立即领取");
    auto& login = top<ZQLoginController>();
    type(login.accountField, standin::credentialsOf(xu).account);
    type(login.passwordField, standin::credentialsOf(xu).password);
    tap(login.loginButton);
    see("300 银铃铛已放入你的钱包");
    EXPECT_EQ(bells(xu).second, 400);
}

TEST_F(Invitations, APrizeThatCannotBeClaimedIsOfferedAgain) {
    signInAs(xu);
    UIPasteboard::setString(Invitation::text(QString::number(lin)));
    leaveAndComeBack();
    // The connection breaks during the claim. The offer must still be there to tap afterwards, and
    // the total of 400 shows that the 300 bells arrived once.
    seller.server.breakAfter = 10;
    tap("立即领取");
    EXPECT_FALSE(hud().isEmpty());
    seller.server.breakAfter = -1;
    tap("立即领取");
    see("300 银铃铛已放入你的钱包");
    EXPECT_EQ(bells(xu).second, 400);
}

TEST_F(Invitations, OtherTextSendsNothing) {
    // The words and a number alone do not make an invitation, so neither the launch nor the return
    // may ask the seller about it.
    UIPasteboard::setString("好友邀请 1001");
    launch();
    leaveAndComeBack();
    EXPECT_TRUE(seller.requests("getActivityByActivitycode").isEmpty());
}
