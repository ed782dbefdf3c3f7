/*
 * Leads the app through the personal pages and takes a picture with draw() at each state worth
 * looking at. The stops hold no expectations of their own; a see() before a draw makes sure that
 * the content has come. Names given to draw() tell the pictures of one stop apart.
 */
#include "tests/app/support/Tour.h"

#include "tests/app/UserCenter/PersonalPages.h"

TOUR_STOP_F(PersonalPages, UserCenterController_New) {
    open("sb://UserCenter");
    draw("guide");
    tap("邀请引导");
    draw("guest");
    signInAs(standin::People::shen);
    see("沈书瑶");
    draw();
    scrollToEnd();
    draw("end");
    tap("频道");
    draw("channels");
}

TOUR_STOP_F(PersonalPages, IntergrationStoreController) {
    openTabAs(standin::People::lin);
    tap("积分商城");
    draw();
    tap("3天VIP");
    draw("confirm");
}

TOUR_STOP_F(PersonalPages, TheirsUserCenterController) {
    signInAs(standin::People::lin);
    openCenterOf(standin::People::shen);
    draw();
    // Each turn drags by 400, and the first one takes no picture as it overlaps the unnamed one.
    // The pictures 2, 3 and 4 thus follow 800, 1200 and 1600 of dragging.
    for (int page = 1; page <= 4; ++page) {
        drag({187, 640}, {0, -400});
        if (page > 1) draw(QString::number(page));
    }
}

TOUR_STOP_F(PersonalPages, PeopleWithLongNames) {
    const QString name = "住在三味书屋隔壁的读书人老王";
    // Both users get the long name and title, since one is drawn as the own page and the other as
    // somebody else's.
    seller.world().run("UPDATE users SET nickName = ?1, honor = '古典文学资深鉴赏家', introduction = '' "
                       "WHERE id IN (?2, ?3)",
                       {name, standin::People::shen, standin::People::chen});
    openTabAs(standin::People::shen);
    see(name);
    draw("own");
    openCenterOf(standin::People::chen);
    see(name);
    draw("theirs");
    // The server stops before the page is opened again, so that nothing can be loaded for it, and
    // must run again before the newcomer's page.
    stopServer();
    openCenterOf(standin::People::chen);
    draw("unreachable");
    startServer();
    openCenterOf(seller.world().insert(
        "users", {{"account", "new"}, {"nickName", "新人"}, {"avatar", ""}, {"introduction", ""}}));
    draw("newcomer");
}

TOUR_STOP_F(PersonalPages, TheirsShelfViewController) {
    open("sb://UserCenter/TheirsShelfViewController", {{"userPubId", "1006"}});
    draw();
    tap("庄子");
    draw("take");
}

TOUR_STOP_F(PersonalPages, TheirsChannelListController) {
    open("sb://UserCenter/TheirsChannelListController", {{"userPubId", "1006"}});
    draw();
    open("sb://UserCenter/TheirsChannelListController", {{"userPubId", "1012"}});
    draw("empty");
}

TOUR_STOP_F(PersonalPages, UserCenterController) {
    signInAs(standin::People::lin);
    open("sb://UserCenter/UserCenterController");
    draw();
    tap("主页");
    draw("guide");
    tap("菜单引导");
    tap("内容菜单");
    draw("main");
    tap("管理");
    draw("manage");
}

TOUR_STOP_F(PersonalPages, ZQMyBookController) { open("sb://MyBook/ZQMyBookController"); }
