/*
 * Leads to the activity pages in turn and draws each in its notable states, with a name for every
 * picture after the first. Each stop signs in and sets up its own data, so none depends on
 * another.
 */
#include "tests/app/support/Tour.h"

#include "tests/app/Activities/ActivitySteps.h"

TOUR_STOP(ReadingActivityDetailController) {
    signInAs(standin::People::lin);
    ActivitySteps::openActivity(*this, standin::Activities::poems);
    draw();
    tap("查看活动说明");
    draw("rules");
    tap("确定");
    tap("参加活动");
    // Gives the message about joining time to vanish, so it is not in the next picture.
    pass(4);
    see("排行榜");
    tap("更多");
    draw("member");
    // A tap beside the menu closes it, so that goBack() acts on the page.
    tap(QPointF(100, 300));
    goBack();
    ActivitySteps::openActivity(*this, standin::Activities::oldHomes);
    draw("ended");
    goBack();
    ActivitySteps::openActivity(*this, standin::Activities::coming);
    scrollToEnd();
    draw("coming");
}

TOUR_STOP(ReadActivityRankViewController) {
    signInAs(standin::People::lin);
    ActivitySteps::openResults(*this, "ReadActivityRankViewController", standin::Activities::oldHomes);
    draw();
}

TOUR_STOP(ReadActivityFinishViewController) {
    signInAs(standin::People::lin);
    ActivitySteps::openResults(*this, "ReadActivityFinishViewController", standin::Activities::oldHomes);
    draw();
    // Moves the content up by 520 points to bring the ranking into view.
    drag(QPointF(187, 600), {0, -520});
    draw("ranking");
}

TOUR_STOP(PublishReadingActivityController) {
    standin::joinPlan(seller.world(), standin::People::lin, standin::Plans::poems);
    signInAs(standin::People::lin);
    ActivitySteps::openPublishing(*this);
    draw();
    ActivitySteps::pickPlan();
    ActivitySteps::write("每天十首诗", "一个月，把三本诗集慢慢读完。");
    pickPhotos(2);
    draw("filled");
    scrollToEnd();
    draw("settings");
    tap("设置目标人数");
    draw("target");
}
