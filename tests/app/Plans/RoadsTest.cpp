/*
 * Follows whole journeys through the app rather than single pages: a plan from joining to the
 * shelf after a restart, one of the user's own from creation to quitting, and reading until
 * progress shows. Tests that need a restart run the app in several lives, between which the phone
 * keeps its store. The other steps are taps, with the server's world consulted where the screen
 * does not tell enough.
 */
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/ReadingPlan/Detail/ReadPlanDetailController.h"
#include "platform/core/Now.h"
#include "tests/app/Plans/PlanSteps.h"
#include "tests/app/support/WebHands.h"

using standin::People::lin;
using standin::People::zhou;

using Roads = AppTest;

TEST_F(Roads, AJoinedPlanStaysOnTheShelfWithoutAServerAndOnlyForItsUser) {
    life([&] {
        signInAs(zhou);
        PlanSteps::openInterests(*this);
        PlanSteps::pickInterest("诗词歌赋");
        tap("新诗的清晨");
        tap("免费参与");
        top<ReadPlanDetailController>();
        tap("返回");
        EXPECT_TRUE(ShelfCarousel::shows("新诗的清晨"));
    });
    life([&] {
        // With no server to ask, the shelf can have the plan from the phone's store alone.
        stopServer();
        open("sb://BookShelf");
        EXPECT_TRUE(ShelfCarousel::shows("新诗的清晨"));
        startServer();
        // The same phone with another user: the stored plan must not show up on that user's shelf.
        signInAs(lin);
        open("sb://BookShelf");
        EXPECT_FALSE(ShelfCarousel::shows("新诗的清晨"));
    });
}

TEST_F(Roads, APlanOfOnesOwnIsMadeScheduledRenamedAndQuit) {
    signInAs(lin);
    PlanSteps::openInterests(*this);
    PlanSteps::pickInterest("国学经典");
    tap("自定义计划");
    tap("选择论语");
    tap("生成计划"); // a free book needs no payment
    tap("日历");
    tap("确定");
    EXPECT_EQ(hud(), "设置成功");
    see("后一天"); // it has begun
    tap("菜单");
    tap("编辑计划");
    pass(4);
    type(&first<PlaceholderTextView>(), "");
    tap("确定");
    EXPECT_EQ(hud(), "请输入计划标题");
    // The empty title was refused with the editor left open, so the text goes into the same field
    // without the menu.
    type(&first<PlaceholderTextView>(), "半部论语");
    tap("确定");
    tap("返回");
    ASSERT_TRUE(ShelfCarousel::shows("半部论语"));
    see(QDate::currentDate().toString("开始时间yyyy年M月d日"));

    tap("半部论语");
    tap("后一天");
    // With the whole book planned for two days at most, tomorrow already reaches the end.
    see("总进度将达到100.0%");
    tap("菜单");
    tap("退出计划");
    tap("误操作加错计划");
    tap("确定");
    EXPECT_FALSE(ShelfCarousel::shows("半部论语"));
}

TEST_F(Roads, APlansPageLeadsToBookNewsRulesAndReward) {
    signInAs(lin);
    PlanSteps::openPlan(*this, standin::Plans::oldHomes);
    tap("查看奖励");
    see("你的排名第");
    goBack();
    tap(the("训练动态").at(0));
    see("动态");
    goBack();
    tap("朝花夕拾");
    see("鲁迅");
    goBack();
    tap("菜单");
    tap("计划说明");
    inPage::see("什么是读书计划");
}

TEST_F(Roads, ReadingStartsAPlanAndItsRingGrows) {
    PlanSteps::join(seller.world(), zhou, standin::Plans::poems);
    signInAs(zhou);
    PlanSteps::openPlan(*this, standin::Plans::poems);
    tap(the("阅读").near("唐诗三百首"));
    top<ZQReaderViewController>();
    // Opening the reader is enough to start the plan on the server, before a page is turned.
    EXPECT_EQ(standin::runOf(seller.world(), zhou, standin::Plans::poems).number("status"), 1);
    for (int page = 0; page < 4; ++page) {
        // The clock is moved by the same 30 seconds that pass for the app, so the four pages add
        // up to two minutes of reading.
        setNow(currentDateTime().addSecs(30));
        pass(30);
        tap({350, 330});
    }
    // A tap in the middle brings up the reader's controls, among them the back button; the taps at
    // the right edge turned pages.
    tap({187, 330});
    tap("返回");
    top<ReadPlanDetailController>();
    EXPECT_TRUE(waitUntil([] { return first<PlanDetailProgressView>().progressLayer->strokeEnd() > 0; }));
    see("本周排名第");
    dontSee("设置开始时间");
}
