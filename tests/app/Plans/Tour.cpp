/*
 * Opens the reading-plan pages one after another and draws them at chosen moments. Each stop signs
 * in as lin; where it needs joined plans, progress or a canned reply, it sets them up before that,
 * so that the pages find them when they load. Taps then lead from one state to the next, so their
 * order matters.
 */
#include "tests/app/support/Tour.h"

#include "tests/app/Plans/PlanSteps.h"
#include "tests/app/support/WebHands.h"

using standin::People::lin;

TOUR_STOP(ChoosingAPlan) {
    signInAs(lin);
    PlanSteps::openInterests(*this);
    tap("诗词歌赋");
    draw("interests");
    tap("下一步");
    draw("recommended");
    tap("词里的人间");
    draw("spread");
    tap("计划说明");
    inPage::see("什么是读书计划");
    waitUntil([] { return colorAt({8, 120}).lightness() < 200; }); // its frame comes after its text
    draw("instructions");
}

TOUR_STOP(ReadPlanPlanViewController) {
    signInAs(lin);
    open("sb://ReadingPlan/ReadPlanPlanViewController",
         {{"planId", standin::Plans::classics}, {"planName", ""}, {"fromType", 0}});
    draw();
}

TOUR_STOP(ReadPlanCreatePlanViewController) {
    PlanSteps::join(seller.world(), lin, 7008);
    signInAs(lin);
    PlanSteps::openCreation(*this);
    draw();
    for (const char* book : {"选择唐诗三百首", "选择诗经", "选择纳兰词", "选择宋词三百首", "选择飞鸟集"})
        tap(book);
    seeGo("此书已经加入");
    // The same list is drawn from its top and from 500 further down. Without going back to 0, the
    // first picture would depend on where the taps on the five books had left it.
    first<UICollectionView>().setContentOffset({0, 0});
    draw("chosen");
    first<UICollectionView>().setContentOffset({0, 500});
    draw("folded");
    tap("搜索");
    draw("search");
    PlanSteps::searchFor("鲁迅");
    tap("选择呐喊");
    draw("found");
}

TOUR_STOP(ReadPlanDetailController) {
    standin::World& world = seller.world();
    PlanSteps::join(world, lin, standin::Plans::poems, 4);
    PlanSteps::readToday(world, lin, standin::Books::tangPoems, 0.06, 0.46);
    seller.setReply("recommendActivityList",
                    {{{"activityList", QJsonArray{PlanSteps::someActivity(world)}}}});
    signInAs(lin);
    PlanSteps::openPlan(*this, standin::Plans::poems);
    draw();
    tap("日历");
    tap("后一天");
    draw("calendar");
    tap("关闭日历");
    scrollToEnd();
    draw("activity");
    tap("菜单");
    tap("退出计划");
    tap("计划不好用");
    draw("quit");
    tap("取消");
    PlanSteps::openPlan(*this, standin::Plans::oldHomes);
    draw("finished");
}

TOUR_STOP(ANewPlan) {
    // The plan becomes lin's own before lin joins it; the stop ends with 编辑计划 from its menu.
    seller.world().update("plans", standin::Plans::voyages, {{"userId", lin}});
    PlanSteps::join(seller.world(), lin, standin::Plans::voyages);
    signInAs(lin);
    PlanSteps::openPlan(*this, standin::Plans::voyages);
    draw();
    tap("日历");
    draw("start");
    tap("关闭日历");
    tap("菜单");
    draw("menu");
    tap("编辑计划");
    draw("edit");
}
