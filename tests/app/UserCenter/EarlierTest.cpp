/*
 * Drives the earlier user centre and main page through taps, drags and routes. Flags in ZQGlobal
 * decide whether a guide lies over the main page, so tests that don't want it set the flag before
 * opening. The first test follows the header's constraint while lists change below it; the others
 * look at a guest's limits and at switching between kinds of content.
 */
#include "app/UserCenter/Earlier/Notifications.h"
#include "app/UserCenter/Earlier/UserCenterController.h"
#include "app/UserCenter/Earlier/ZQMainPageViewController.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "platform/core/NotificationCenter.h"
#include "tests/app/UserCenter/PersonalPages.h"

using EarlierCenter = PersonalPages;

TEST_F(EarlierCenter, TheHeaderCollapsesAndStaysSoForTheNextPage) {
    ZQGlobal::setHasShowMainPageGuideView(true);
    signInAs(standin::People::lin);
    open("sb://UserCenter/UserCenterController");
    // The local name hides the fixture's top, hence the qualified call.
    const auto top = AppTest::top<UserCenterController>().userInfoViewTopLayoutConstraint;
    see("林晚晴");
    see("6800");
    drag({187, 640}, {0, -300});
    // The finger moves 300, but the header stops at -156.
    EXPECT_EQ(top->constant(), -156);
    tap("管理");
    EXPECT_EQ(top->constant(), -156);
    // The newly chosen list starts at offset 156 to match the collapsed header; at 0 the two would
    // disagree.
    EXPECT_EQ(first<UITableView>().contentOffset().y(), 156);
    drag({187, 200}, {0, 400});
    EXPECT_EQ(top->constant(), 0);
    tap("我的积分");
    goBack();
    NotificationCenter::shared().post(ZQHomeGoToBookShelf);
    settle();
    dontSee("我的积分");
    // The notification alone collapses the header again, with no drag.
    EXPECT_EQ(top->constant(), -156);
}

TEST_F(EarlierCenter, AGuestIsAskedToSignIn) {
    open("sb://UserCenter/UserCenterController");
    tap("主页");
    // The flag isn't set in this test, so the guide appears. After this tap it doesn't return on
    // the second visit.
    tap("菜单引导");
    see("请先登录");
    tap("管理");
    tap("我的吧");
    // Called for its check that the login is on top; the result isn't needed.
    top<ZQLoginController>();
    goBack();
    tap("主页");
    dontSee("菜单引导");
    open("sb://MyBook/ZQMyBookController");
    tap("我的订单");
    see("电子书累计");
    goBack();
    tap("我的书友");
    top<ZQLoginController>();
}

TEST_F(EarlierCenter, TheMainPageShowsOneKindAtATime) {
    const auto choose = [](const char* kind) {
        tap("内容菜单");
        tap(kind);
    };
    ZQGlobal::setHasShowMainPageGuideView(true);
    // With every post given to this person, the list has more than one page: 10 at first, 20 after
    // scrolling. Deleting the favourites makes the first kind empty.
    seller.world().run("UPDATE posts SET userId = ?", {standin::People::xu});
    seller.world().run("DELETE FROM storeUps WHERE userId = ?", {standin::People::xu});
    signInAs(standin::People::xu);
    open("sb://UserCenter/ZQMainPageViewController");
    auto& page = top<ZQMainPageViewController>();
    see("收藏的书 空空如也怎么能忍？");
    EXPECT_FALSE(hasHUD());
    choose("发布");
    dontSee("空空如也");
    EXPECT_EQ(page.proxy->cellViewModels.size(), 10);
    scrollToEnd();
    EXPECT_EQ(page.proxy->cellViewModels.size(), 20);
    choose("笔记");
    see("我的笔记 空空如也怎么能忍？");
    // The 20 posts must be gone from the models too, not just be covered by the prompt.
    EXPECT_TRUE(page.proxy->cellViewModels.isEmpty());

    // Here the page opens directly on the posts of another user, and its texts speak of "Ta".
    open("sb://UserCenter/ZQMainPageViewController", {{"userPubId", "1012"}, {"selfType", 1}});
    see("Ta的发布");
    choose("收藏的贴子");
    see("Ta暂时没有收藏过贴子哦~");
}
