/*
 * Leads the app to one page per stop, signing in first, and draws it in the states worth seeing. A
 * named draw gives an extra picture of the same stop. Stops for web pages wait for their text
 * before drawing.
 */
#include "tests/app/support/Tour.h"
#include "standin/users/People.h"
#include "tests/app/support/WebHands.h"

TOUR_STOP(StoreFrontController) {
    signInAs(standin::People::lin);
    tap("书城");
    inPage::see("主编推荐");
    draw();
    tap("连载");
    inPage::see("章回连载");
    ASSERT_TRUE(waitUntil([] { return colorAt({5, 160}) == Qt::white; })); // its pixels follow its text
    draw("serials");
}

TOUR_STOP(BuyVipController) {
    signInAs(standin::People::lin);
    open("sb://MyBook/BuyVipController");
}

TOUR_STOP(ChannelDetailController) {
    signInAs(standin::People::xu);
    open("sb://BookStore/ChannelListController", {{"channelCode", "all_pd_tj"}});
    draw("list");
    tap("砚秋读经典");
    draw();
    // The articles lie below the first screen, so they need a picture of their own.
    scrollToEnd();
    draw("articles");
    tap("先秦诸子入门");
    draw("books");
}

TOUR_STOP(CreateStrategyController) {
    signInAs(standin::People::lin);
    open("sb://RecommendBook/CreateStrategyController");
    tap("添加图书");
    draw("picker");
    tap("红楼梦");
    draw();
}

TOUR_STOP(MyMonthlyChannelController) {
    signInAs(standin::People::lin);
    tap("我的");
    tap("邀请引导");
    tap("VIP");
}
