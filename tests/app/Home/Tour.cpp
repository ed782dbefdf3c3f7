/*
 * Leads three pages through their states and draws a picture of each: offline, as a guest, signed
 * in, scrolled. Each stop builds on the state left by the step before, so moving a step changes
 * the pictures after it.
 */
#include "tests/app/support/Tour.h"
#include "app/Common/ZQGlobal.h"
#include "app/ZQFramework/Notifications.h"
#include "tests/app/Home/Home.h"

TOUR_STOP_F(Home, HomeController) {
    stopServer();
    launch();
    tap("首页");
    pass(3);
    draw("offline");
    startServer();
    pullToRefresh();
    draw("first");
    // Without the preset book, the next picture shows the tab of a reader with no recent books.
    forgetPresetBook();
    signInAs(standin::People::lin);
    draw("new");
    int minutes = 0;
    for (const char* title : {"红楼梦", "瓦尔登湖", "朝花夕拾", "白鲸", "飞鸟集", "史记", "浮生六记"})
        haveRead(title, ++minutes, QString(title) == "瓦尔登湖" ? ZQEBook::Trial : ZQEBook::Bought);
    open("sb://BookShelf");
    tap("首页");
    draw();
    tap("更多");
    draw("remove");
    tap("更多");
    home().tableView->setContentOffset({0, 700});
    pass(2);
    draw("scrolled");
    // The top of the list lies at minus the inset, not at 0.
    home().tableView->setContentOffset({0, -home().tableView->contentInset().top()});
    // Resets the mark that the guide has been shown, so the notification brings it up again.
    ZQGlobal::setHasShowHomeGuideView(false);
    NotificationCenter::shared().post(HomeShowGuideNotification);
    draw("guide");
}

TOUR_STOP_F(Home, CommunityViewController) {
    open(community);
    draw();
    tap("关注");
    draw("guest");
    signInAs(standin::People::lin);
    draw("followed");
    standin::World& world = seller.world();
    // Lets the user follow everybody; pairs that exist already are skipped.
    world.run("INSERT OR IGNORE INTO follows (userId, followedId) SELECT ?, id FROM users",
              {standin::People::lin});
    world.run("DELETE FROM articles");
    world.run("DELETE FROM posts WHERE id NOT IN (100001, 100003, 100004, 100005, 100201)");
    pullToRefresh();
    for (const char* name : {"posts", "posts-2", "posts-3"}) {
        draw(name);
        drag({190, 620}, {0, -540});
    }
}

TOUR_STOP_F(Home, SubHomeController) {
    open("sb://SubHome");
    for (const char* name : {"", "2", "3", "4"}) {
        draw(name);
        drag({4, 620}, {0, -540});
    }
    tap("更多精选书单");
    draw("book-lists");
}
