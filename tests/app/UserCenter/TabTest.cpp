/*
 * Tests the user tab: its head, its card entries, its guide and the mark on the tab bar. A table
 * of entries serves two tests, one for a signed-in person and one for a guest. Other tests change
 * the server's data or replies and then leave and reopen the tab, since coming back is what makes
 * it load again. The first test runs in two lives of the app, and what must pass between them goes
 * through remember and remembered.
 */
#include "app/Common/TabBadgeBusiness.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Messages/Notifications.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "app/UserCenter/Tab/CardCells.h"
#include "app/UserCenter/Tab/ZQGradientView.h"
#include "app/ZQFramework/Controller/ZQPromptView.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINavigationController.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/UserCenter/PersonalPages.h"

namespace {
class UserTab : public PersonalPages {
public:
    static MainPageHeadCell& head() { return first<MainPageHeadCell>(); }
    // Gives the class name of the topmost controller, so pages can be compared by name without
    // including their headers.
    static QString topClass() { return navigation()->viewControllers().last()->metaObject()->className(); }
    static void backToTab() {
        ZQRoute::route().popToUserCenter();
        settle();
    }
    // The mark is an image with a tag of its own for this tab. It is looked up in the current tab
    // bar by that tag, and a null result means no mark.
    static bool hasMark() {
        const int tag = TabBadgeBusiness::badgeImageOfIndex(ZQRoute::UserCenter)->tag();
        return TabBadgeBusiness::currentTabBarController()->tabBar->viewWithTag(tag) != nullptr;
    }
};

// An entry's title, a text that its screen shows to a signed-in person, and whether a guest gets
// the login instead. A new card belongs in here to be covered by both tests.
const struct {
    const char *title, *shows;
    bool needsAccount;
} cardEntries[] = {
    {"读书计划", "计划", true},    {"读书活动", "活动", true},      {"积分商城", "可用积分", false},
    {"摇一摇", "剩余次数", false}, {"签到", "签到领", true},        {"订单", "电子书累计", false},
    {"VIP", "我的VIP", false},     {"充值", "30元", false},         {"铃铛", "我的铃铛", false},
    {"积分", "我的积分", true},    {"卡券", "激活", true},          {"图书", "图书累计", true},
    {"文章", "文章收藏", true},    {"贴子", "贴子收藏", true},      {"笔记", "我的笔记", true},
    {"频道", "频道累计", true},    {"书吧", "加入的吧", true},      {"发布", "我的发布", true},
    {"书友", "书友", true},        {"意见反馈", "意见反馈", false}, {"收货地址", "林晚晴", true}};
}

TEST_F(UserTab, AGuestSignsInAndMergesAndTheHeadOutlivesTheServer) {
    const auto expectLin = [&] {
        see("林晚晴");
        EXPECT_EQ(head().lblGoldBell->text(), "6800");
        // Compared with the remembered number, because in the second life the server is stopped
        // and can't be asked.
        EXPECT_EQ(head().lblSilverBell->text(), remembered("silver").toString());
        EXPECT_TRUE(head().btnLogin->isHidden());
        // Looks at a drawn pixel 24 to the right of the icon's centre, so a picture that is set
        // but not drawn would be noticed.
        EXPECT_NE(colorAt(onScreen(head().userIconView.get()).center() + QPointF(24, 0)), QColor("#D8DCE2"));
    };
    life([&] {
        openTab();
        // A guest's name is the word for guest followed by exactly six characters.
        EXPECT_TRUE(QRegularExpression("^游客.{6}$").match(head().lblUserName->text()).hasMatch());
        const qint64 guest = UserInfo::sharedInstance().userPubId.toLongLong();
        giveBook(seller.world(), guest, standin::Books::journeyWest);
        // The guest owns a book and 70 silver bells before signing in, so there is something to
        // merge.
        giveBells(seller.world(), guest, standin::Bell::Silver, 70, "礼物");
        tap("头像");
        auto& login = top<ZQLoginController>();
        const auto lin = standin::credentialsOf(standin::People::lin);
        type(login.accountField, lin.account);
        type(login.passwordField, lin.password);
        tap(login.loginButton);
        tap("立刻合并");
        const qint64 silver = bellsOf(seller.world(), standin::People::lin).silver;
        EXPECT_GE(silver, 1270);
        remember("silver", silver);
        expectLin();
    });
    life([&] {
        // Stopped before the tab opens, so the head has to come from what the app kept in the
        // first life.
        stopServer();
        openTab();
        expectLin();
    });
}

TEST_F(UserTab, EveryEntryOpensItsScreen) {
    ZQGlobal::setHasShowBookFriendGuideView(true);
    openTabAs(standin::People::lin);
    for (const auto& entry : cardEntries) {
        SCOPED_TRACE(entry.title);
        tap(entry.title);
        // The tab's own page and the one opened: an entry must not push two.
        EXPECT_EQ(navigation()->viewControllers().size(), 2);
        see(entry.shows);
        dontSee("刷新");
        backToTab();
    }
}

TEST_F(UserTab, AGuestGetsTheLoginForWhatNeedsAnAccount) {
    openTab();
    for (const auto& entry : cardEntries) {
        tap(entry.title);
        // Compares both ways: an entry that needs no account fails too if it brings up the login.
        EXPECT_EQ(topClass() == "ZQLoginController", entry.needsAccount) << entry.title;
        backToTab();
    }
    tap("阅历");
    top<ZQLoginController>();
}

TEST_F(UserTab, TheHeadAndTheBarLeadOn) {
    openTabAs(standin::People::lin);
    // The first pair is spelled out so that the list's type can be deduced; the others follow it.
    for (const auto& [target, page] : {std::pair{"等级", "ZQMyGradeViewController"},
                                       {"邀请有礼", "PullNewUserController"},
                                       {"头像", "ZQPersonalInfoController"},
                                       {"设置", "ZQSettingViewController"},
                                       {"通知", "ZQHomeNotificationViewController"},
                                       {"阅历", "ZQBigDataH5ViewController"}}) {
        tap(target);
        EXPECT_EQ(topClass(), page);
        backToTab();
    }
    tap("银铃铛");
    see("新人礼包");
}

TEST_F(UserTab, TheHeadFadesAndIsFilledAlsoOutOfSight) {
    openTabAs(standin::People::lin);
    // The cover is the head's last subview. The reference keeps it for the checks made after the
    // head has been scrolled away.
    const Ref<ZQGradientView> cover(qobject_cast<ZQGradientView*>(head().subviews().last().get()));
    // Scrolled by half its height, the cover is half opaque; back at the top its alpha is 0.
    first<UITableView>().setContentOffset({0, cover->height() / 2});
    EXPECT_NEAR(cover->alpha(), 0.5, 0.01);
    scrollToEnd();
    tap("意见反馈");
    // The name changes while the head is out of sight and another page is open. Returning must
    // fill the head all the same.
    seller.world().update("users", standin::People::lin, {{"nickName", "晚晴"}});
    goBack();
    first<UITableView>().setContentOffset({0, 0});
    settle();
    EXPECT_EQ(head().lblUserName->text(), "晚晴");
    EXPECT_EQ(cover->alpha(), 0);
}

TEST_F(UserTab, ThePrizeMarkGoesOnceThePersonalPageWasOpened) {
    signInAs(standin::People::lin);
    // An entry from another user. Opening the personal page has to add to this map and not replace
    // it.
    ZQGlobal::store("UserCenter_ShowPrize", QVariantMap{{"7", 0}}, ZQGlobal::Soon);
    auto reply = seller.ask("getUser", {}, standin::People::lin);
    // The server's real reply is kept and one field changed, so the rest of the head still loads
    // as usual.
    reply.data["rewardIntroduct"] = "20";
    seller.setReply("getUser", reply);
    openTab();
    see("完善资料有奖");
    tap(head().userIconView);
    goBack();
    dontSee("完善资料有奖");
    // The map is sorted by its keys as text, which puts "1001" before "7".
    EXPECT_EQ(ZQGlobal::stored<QVariantMap>("UserCenter_ShowPrize").keys(), QStringList({"1001", "7"}));
}

TEST_F(UserTab, TheGuideComesOnceAndOnlyWithTheCampaign) {
    seller.setReply(
        "getActivityByActivitycode",
        {{{"activityInfo", QJsonObject{{"activityStatus", 0}, {"attachAccountActivityId", ""}}}}});
    // Opened by route and not with openTab, which would mark the guide as already shown.
    open("sb://UserCenter");
    dontSee("邀请有礼");
    dontSee("邀请引导");
    seller.clearReply("getActivityByActivitycode");
    // Going to another tab and back makes the user tab ask for the campaign again, now with the
    // server's own reply.
    tap("书架");
    tap("我的");
    see("邀请引导");
    tap(onScreen(see("书架")).center()); // it closes wherever one taps
    dontSee("邀请引导");
    tap("书架");
    tap("我的");
    see("邀请有礼");
    // The entry stays on the later visit while its guide doesn't come back.
    dontSee("邀请引导");
}

TEST_F(UserTab, NewsMarkTheTabUnlessItIsShown) {
    signInAs(standin::People::lin);
    // Posted while another tab is shown, so it leaves a mark. Opening the tab removes it, and the
    // same notification then leaves none.
    NotificationCenter::shared().post(HasNewChatMsgNotification);
    EXPECT_TRUE(hasMark());
    tap("我的");
    EXPECT_FALSE(hasMark());
    NotificationCenter::shared().post(HasNewChatMsgNotification);
    EXPECT_FALSE(hasMark());
}

TEST_F(UserTab, OnlyWhoHasBeenHereBeforeIsWelcomedBackWithAMark) {
    // Pushes could set the mark as well, so they are removed to leave the welcome as its one
    // cause.
    seller.world().run("DELETE FROM pushes");
    openTab();
    tap("书架");
    // Both sign in here for the first time and get no mark. The first of them then returns after
    // the other and does get one.
    for (const qint64 person : {standin::People::lin, standin::People::xu}) {
        signInAs(person);
        EXPECT_FALSE(hasMark());
    }
    signInAs(standin::People::lin);
    EXPECT_TRUE(hasMark());
}
