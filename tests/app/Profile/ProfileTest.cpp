#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/UserCenter/Sign/SignEveryDayController.h"
#include "app/UserCenter/Sign/SignNotification.h"
#include "platform/core/Now.h"
#include "platform/services/LocalNotifications.h"
#include "standin/StandIn.h"
#include "standin/users/Users.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/support/AppTest.h"

namespace {
using standin::People::lin;
const QString signPage = "sb://SignEveryDay/SignEveryDayController";

struct Profile : AppTest {
    // The guide is marked as shown before the tab opens, so that it can't lie over the rows to be
    // tapped.
    void openTab() {
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
    }
};
}

TEST_F(Profile, SigningInCountsOnceADayAndRaisesThePoints) {
    signInAs(lin);
    const qint64 points = standin::pointsOf(seller.world(), lin);
    openTab();
    tap("签到");
    see(QString("我的积分 %1").arg(points));
    tap("签到领8积分");
    EXPECT_EQ(hud(), "签到成功，积分+8");
    see(QString("我的积分 %1").arg(points + 8));
    goBack();
    tap("签到");
    see("已签到，明天可得9积分");
    EXPECT_FALSE(top<SignEveryDayController>().signButton->isEnabled());

    // The server's day moves on before the app comes back, so the return has to bring the new
    // offer of 9 points.
    seller.world().setNow(seller.world().inDays(1));
    leaveAndComeBack();
    tap("签到领9积分");
    EXPECT_EQ(top<SignEveryDayController>().daysLabel->text(), "5");
    goBack();
    tap("等级");
    see(QString("经验值 %1").arg(seller.world().get("users", lin).number("experience")));
    see("每日签到");
}

TEST_F(Profile, ASignInWhoseAnswerIsLostHasCounted) {
    signInAs(lin);
    const qint64 points = standin::pointsOf(seller.world(), lin);
    open(signPage);
    seller.server.breakAfter = 10;
    withoutWaiting([] { tap("签到领8积分"); });
    // The hud must have spoken before the server is repaired, or the first request could still get
    // its whole answer.
    ASSERT_TRUE(waitUntil([] { return !hud().isEmpty(); }));
    seller.server.breakAfter = -1;
    tap("签到领8积分");
    see("已签到，明天可得9积分");
    // Two taps give 8 points, not 16, because the first one had counted.
    see(QString("我的积分 %1").arg(points + 8));
}

TEST_F(Profile, TheReminderSurvivesARestartAndComesAtTen) {
    const QDate day(2031, 3, 5);
    const auto flip = [] { tap(onScreen(top<SignEveryDayController>().reminderSwitch.get()).center()); };
    life([&] {
        setNow({day, QTime(11, 0)});
        signInAs(lin);
        open(signPage);
        flip();
        // With nothing scheduled, value(0) yields a default entry whose invalid date fails the
        // comparison.
        const auto nextDay = [] { return LocalNotifications::scheduled().value(0).fireDate.date(); };
        EXPECT_EQ(nextDay(), day.addDays(1));
        setNow({day.addDays(-300), QTime(11, 0)}); // the clock was ahead
        EXPECT_EQ(nextDay(), day.addDays(-299));
    });
    life([&] {
        setNow({day.addDays(3), QTime(9, 50)}); // two reminders were missed
        launch();
        dontSee(SignNotification::text);
        // From 9:50 to 10:00 there are 600 seconds, so the last step reaches one second past ten.
        for (int second = 0; second < 601 && !isInSight(SignNotification::text); ++second)
            pass(1);
        tap(SignNotification::text);
        EXPECT_TRUE(top<SignEveryDayController>().reminderSwitch->isOn());
        // The reminder of day 3 has just come, so the next one is due on day 4.
        EXPECT_EQ(LocalNotifications::scheduled().value(0).fireDate, QDateTime(day.addDays(4), QTime(10, 0)));
        flip();
        EXPECT_TRUE(LocalNotifications::scheduled().isEmpty());
    });
}

TEST_F(Profile, ANewNicknameIntroductionAndAvatarSurviveARestart) {
    const auto change = [](const QString& row, const QString& text) {
        tap(row);
        // Selecting everything first makes the typed text replace the old value instead of adding
        // to it.
        press(Qt::Key_A, Qt::ControlModifier);
        type(text);
        tap("保存");
    };
    life([&] {
        signInAs(lin);
        openTab();
        tap("头像");
        change("昵称", "周远山");
        see("这个昵称已经有人使用了");
        EXPECT_EQ(UserInfo::sharedInstance().nickName, "林晚晴");
        tap("昵称");
        see("周远山"); // what was refused can be written on
        tap("取消");
        change("昵称", "晚来天欲雪");
        change("简介", "能饮一杯无");
        tap("头像");
        tap("从手机相册选择");
        tap({62, 128});
        tap("完成");
    });
    life([&] {
        // Without a server, the name and the introduction can only come from what the device has
        // kept.
        stopServer();
        openTab();
        tap("头像");
        see("晚来天欲雪");
        see("能饮一杯无");
        EXPECT_TRUE(UserInfo::sharedInstance().headportrait.contains("upload"));
    });
}

TEST_F(Profile, AnOpenPageShowsWhoeverHasSignedIn) {
    open("sb://UserCenter/ZQPersonalInfoController");
    dontSee("周远山");
    signInAs(standin::People::zhou);
    see("周远山");
}

TEST_F(Profile, FeedbackReachesTheSellerAndIsKeptUntilThen) {
    openTab();
    tap("意见反馈");
    tap("提交");
    EXPECT_EQ(hud(), "请先写下你的意见");
    type("遇到了什么问题，或者有什么建议？", "想要更多的诗集");
    stopServer();
    tap("提交");
    startServer();
    tap("提交");
    see("已收到，感谢你的反馈");
    // A feedback stored twice would come back joined by a comma, so this also shows that the
    // failed attempt left no row.
    EXPECT_EQ(seller.world().text("SELECT group_concat(content) FROM feedback"), "想要更多的诗集");
}
