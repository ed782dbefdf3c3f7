/*
 * Drives the login page by taps and typing and follows what depends on it: stored sessions, guests
 * and what they own, unsent texts and open pages. Blocks passed to life() stand for successive
 * runs of the app, so they show what outlasts a restart. Many tests change the seller's tables
 * directly, which the app cannot notice until its next request. Most sign-ins go through
 * signInByHand(), which starts at the user centre, or through enter(), which needs the login page
 * to be open already.
 */
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "app/ZQ50API/MyScore.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Sandbox.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/support/AppTest.h"

#include <QDirIterator>

namespace {
struct Login : AppTest {
    const QString link = "sb://UserCenter/ZQLoginController";
    const standin::Credentials lin = standin::credentialsOf(standin::People::lin);
    const standin::Credentials zhou = standin::credentialsOf(standin::People::zhou);

    static UserInfo& user() { return UserInfo::sharedInstance(); }
    // Works on the topmost page, which must be the ZQLoginController. Both fields are typed into
    // on each call, so it can be repeated after a refusal.
    static void enter(const standin::Credentials& credentials) {
        auto& page = top<ZQLoginController>();
        type(page.accountField, credentials.account);
        type(page.passwordField, credentials.password);
        tap(page.loginButton);
    }
    // Works only while a guest is shown, since it taps the login button of the user centre. The
    // guide is marked as seen beforehand so that it does not get in the way of the taps.
    void signInByHand(const standin::Credentials& credentials) {
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
        tap("登录");
        enter(credentials);
    }
    // Drops the sessions of all users on the seller's side only. The app still holds its token and
    // learns of the loss when a request is refused.
    void forgetSessions() { seller.world().run("DELETE FROM sessions"); }
};
}

TEST_F(Login, SaysWhatIsWrongAndStays) {
    // An account that consists of a blank counts as missing, just like an empty one.
    signInByHand({" ", ""});
    EXPECT_EQ(hud(), "请输入账号");
    enter({lin.account, ""});
    EXPECT_EQ(hud(), "请输入密码");
    // Both omissions are caught on the page, before anything is sent.
    EXPECT_TRUE(seller.requests("login").isEmpty());
    enter({lin.account, zhou.password});
    EXPECT_EQ(hud(), "账号或密码不正确");
    stopServer();
    enter(lin);
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    EXPECT_FALSE(UserInfo::isUserLogin());

    startServer();
    enter(lin);
    see("林晚晴");
    EXPECT_FALSE(user().imPwd.isEmpty());
    dontSee("立刻合并"); // the guest owned nothing
}

TEST_F(Login, LastsUntilSignOutAndLeavesNothingToTheNext) {
    // Without addresses of his own, any address found for zhou later could only be one left over
    // from lin.
    seller.world().run("DELETE FROM addresses WHERE userId = ?", {standin::People::zhou});
    life([&] {
        signInByHand(lin);
        see("林晚晴");
        // An empty address is enough here: it must survive the restart and vanish with the
        // sign-out.
        user().setAddress(make<Address>());
    });
    life([&] {
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
        see("林晚晴");
        EXPECT_FALSE(user().isGotFromLocal); // the server knows her still
        EXPECT_TRUE(user().address);
        tap("设置");
        tap("退出登录");
        tap("退出");
        see("游客");
        signInByHand(zhou);
        see("周远山");
    });
    life([&] {
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
        see("周远山");
        EXPECT_FALSE(user().address);
        EXPECT_EQ(user().personalInfo->goldNumIos.toInt(),
                  bellsOf(seller.world(), standin::People::zhou).gold);
        EXPECT_EQ(ended(ZQ50API::loadUserScore(0, 20)).result()->totalScore,
                  pointsOf(seller.world(), standin::People::zhou));
    });
}

TEST_F(Login, AnAvatarThatAnotherDeviceHasChangedArrivesAtTheNextStart) {
    life([&] {
        signInAs(standin::People::lin);
        EXPECT_FALSE(user().headImgDataString.isEmpty());
        // Carries the value into the next life(), where it is compared with the picture loaded
        // there.
        remember("avatar", user().headImgDataString);
        // Changes the picture behind the app's back, as another device would. The second run only
        // launches, so the new one must arrive without a login.
        seller.world().run("UPDATE users SET avatar = (SELECT avatar FROM users WHERE id = ?) WHERE id = ?",
                           {standin::People::zhou, standin::People::lin});
    });
    life([&] {
        launch();
        EXPECT_NE(user().headImgDataString, remembered("avatar").toString());
    });
}

TEST_F(Login, ThePasswordTravelsInTheBodyAndIsKeptNowhere) {
    // The most talkative level is set before the login, so that the search of the log further down
    // covers as much as can be written.
    Log::setLevel(Log::Verbose);
    signInByHand(lin);
    // Leaving the app gives it the occasion to write its state before the files are searched.
    leaveAndComeBack();
    // If no login was sent, value(0) gives an empty request and the check of the path fails, where
    // an index would be out of bounds.
    const ServerRequest request = seller.requests("login").value(0);
    EXPECT_EQ(request.path, "/log");
    EXPECT_TRUE(request.body.contains(lin.password.toUtf8()));
    EXPECT_TRUE(request.query.isEmpty());
    EXPECT_FALSE(logged(lin.password) || logged(user().token));
    // Visits each file of the sandbox, subfolders included. next() moves on to a file, and
    // filePath() then still names that same one for the message.
    for (QDirIterator files(Sandbox::home(), QDir::Files, QDirIterator::Subdirectories); files.hasNext();)
        EXPECT_FALSE(Files::read(files.next())->contains(lin.password.toUtf8()))
            << qPrintable(files.filePath());
}

TEST_F(Login, CompletesOnlyAfterALoginAndThenLeavesAtOnce) {
    int completions = 0;
    const QVariantMap parameters{{"completion", QVariant::fromValue(Block([&] { ++completions; }))}};
    open(link, parameters);
    // Leaving the page without a login must not count as completion.
    goBack();
    EXPECT_EQ(completions, 0);

    seller.setReply("getImUser", {{}, 500, "忙"}); // costs no login
    open(link, parameters);
    enter(lin);
    EXPECT_EQ(completions, 1);
    dontSee("欢迎回来");
    // With the user signed in already, the page goes away by itself and the completion is not
    // called a second time.
    open(link, parameters);
    seeGo("欢迎回来");
    EXPECT_EQ(completions, 1);

    seller.clearReply("getImUser");
    // The account that failed during login can be fetched later on its own, and it then fills
    // imAccount.
    EXPECT_TRUE(ended(ZQIMMsgManager::createIMAccount()).succeeded());
    EXPECT_FALSE(user().imAccount.isEmpty());
}

TEST_F(Login, WorksPresented) {
    launch();
    // Puts the login page into a navigation stack of its own and presents that. Leaving then has
    // to close the whole stack, as there is no page beneath to return to; this is tried by
    // cancelling and by signing in.
    const auto present = [&] {
        const auto stack = make<ZQ50NavigationController>();
        stack->setViewControllers({instantiateController(link)}, false);
        navigation()->presentViewController(stack, true);
    };
    present();
    tap("取消");
    seeGo("欢迎回来");
    present();
    enter(lin);
    seeGo("欢迎回来");
    EXPECT_TRUE(UserInfo::isUserLogin());
}

TEST_F(Login, AGuestsThingsGoOverWhenWanted) {
    launch();
    const qint64 before = bellsOf(seller.world(), standin::People::lin).gold;
    giveBells(seller.world(), user().userPubId.toLongLong(), standin::Bell::Gold, 600, "充值");
    const auto book = make<ZQEBook>();
    book->bookId = "1900000001";
    book->name = "红楼梦";
    book->type = ZQEBook::Bought;
    ZQShelfInterface::addBookToBookShelf(*book);

    // The first user declines the merge and signs out. The guest's things must still be there for
    // the second user, who accepts and gets exactly the 600 on top.
    open(link);
    enter(zhou);
    tap("暂时不用");
    UserInfo::userLogout();
    open(link);
    enter(lin);
    tap("立刻合并");
    EXPECT_EQ(bellsOf(seller.world(), standin::People::lin).gold, before + 600);
    // The book on the shelf now has to carry the id of the signed-in user instead of the guest's.
    EXPECT_EQ(ZQShelfInterface::eBookFromShelf(book->bookId)->userId, user().userPubId);
}

TEST_F(Login, AMergeThatHasWaitedTooLongIsOfferedToNobody) {
    launch();
    giveBells(seller.world(), user().userPubId.toLongLong(), standin::Bell::Gold, 600, "充值");
    open(link);
    enter(lin);
    see("立刻合并");
    // Another page arrives while the offer is still unanswered. By the time one returns the user
    // has signed out, so there is no account left to merge into.
    openFromOutside("velmora://openPage?productID:" + seller.world().text("SELECT min(id) FROM books"));
    UserInfo::userLogout();
    goBack();
    pass(3);
    dontSee("立刻合并");
}

TEST_F(Login, AForgottenAccountGivesWayToAWorkingGuest) {
    life([&] {
        signInByHand(lin);
        // The token stays on the phone but is worth nothing at the next start, which must end with
        // a guest whose own requests succeed.
        forgetSessions();
    });
    life([&] {
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
        see("游客");
        EXPECT_TRUE(ended(ZQ50API::fetchPersonalInfo()).succeeded());
        signInByHand(lin);
        see("林晚晴");
    });
}

TEST_F(Login, AGuestWhoIsForgottenMeanwhileIsSignedInAgain) {
    launch();
    forgetSessions();
    // The refused request itself fails and is not repeated. It sets off a new sign-in of the
    // guest, which settle() lets finish before the next request.
    EXPECT_EQ(ended(ZQ50API::loadUserScore(0, 20)).error().code, 10003);
    settle();
    EXPECT_TRUE(ended(ZQ50API::loadUserScore(0, 20)).succeeded());
}

TEST_F(Login, WhoIsWritingIsAskedForThePasswordAndMayLeaveAsAGuest) {
    const QString text = "江水在夜里涨了起来";
    const auto openFeedback = [this] { open("sb://UserCenter/ZQFeedbackViewController"); };
    signInByHand(lin);
    openFeedback();
    type("遇到了什么问题，或者有什么建议？", text);
    forgetSessions();
    tap("提交");
    see("欢迎回来");
    // The page already names the account that ran out, so only the password is missing.
    EXPECT_EQ(top<ZQLoginController>().accountField->text(), lin.account);
    tap("取消");
    EXPECT_EQ(hud(), "您写的内容已保留，重新登录后可继续编辑");
    seeGo("欢迎回来");
    EXPECT_FALSE(UserInfo::isUserLogin());
    dontSee(text); // for it is hers
    // The kept text belongs to the account: the guest did not see it, and it comes back with the
    // same user.
    signInByHand(lin);
    openFeedback();
    see(text);
}

TEST_F(Login, PagesOutliveALoginThatRunsOutForTheSameUserAlone) {
    const auto runOutAndSignInAs = [&](const standin::Credentials& credentials) {
        forgetSessions();
        // The sessions are gone on the server only; it takes a refused request for the app to
        // notice and to sign the user out.
        ended(ZQ50API::loadUserScore(0, 20));
        settle();
        EXPECT_FALSE(UserInfo::isUserLogin());
        open(link);
        enter(credentials);
    };
    const QString address = "林母";
    signInByHand(lin);
    open("sb://AddressManager/AddressManagerController");
    see(address);
    runOutAndSignInAs(lin);
    see(address);
    // Opens one more page above the list, so the next login has several pages to clear. For
    // another user all must go but the root, hence the count of 1.
    tap(the("修改").near(address));
    runOutAndSignInAs(zhou);
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
    dontSee(address);
    see("周远山");
}

TEST_F(Login, WhatAGuestHasJustWrittenGoesOutBeforeAnEarlierTextOfTheAccount) {
    const QString page = "sb://UserCenter/ZQFeedbackViewController";
    const QString field = "遇到了什么问题，或者有什么建议？", earlier = "去年写了一半", now = "刚刚写的";
    signInByHand(lin);
    open(page);
    type(field, earlier);
    goBack();
    UserInfo::userLogout();
    open(page);
    type(field, now);
    open(link);
    enter(lin);
    // Two texts now compete for the same field. The one just written is shown and sent first; the
    // older one reappears when the page is opened again, and is gone once it is sent too.
    EXPECT_EQ(hud(), "您以前没写完的内容还在，发布这篇后再打开就能看到");
    see(now);
    tap("提交");
    see("已收到，感谢你的反馈");
    open(page);
    see(earlier);
    tap("提交");
    open(page);
    dontSee(earlier);
}

TEST_F(Login, OneRefusalEndsNoGoodSession) {
    signInByHand(lin);
    // Only this action answers 10003, while the session still stands in the seller's table. A
    // single refusal must therefore not sign the user out.
    seller.setReply("getIntegralItemList", {{}, 10003, "请重新登录"});
    ended(ZQ50API::loadUserScore(0, 20));
    settle();
    EXPECT_TRUE(UserInfo::isUserLogin());
}
