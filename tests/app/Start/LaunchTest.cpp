#include "app/Start/Launch.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "tests/app/support/Home.h"
#include "tests/app/support/Servers.h"
#include "tests/core/LogCapture.h"

namespace {
struct Start : Servers {
    Home home;
    LogCapture log;

    Start() { UserInfo::sharedInstance().initData(*make<UserInfo>()); }

    static ZQTabBarController* tabs() {
        const auto* navigation = ZQRoute::route().navigationController();
        return navigation ? qobject_cast<ZQTabBarController*>(navigation->viewControllers().value(0).get())
                          : nullptr;
    }
    // Starts, and goes through all tabs while the requests are under way.
    void start() {
        Launch launch;
        launch.start();
        ASSERT_TRUE(tabs());
        EXPECT_EQ(tabs()->currentIndex(), ZQRoute::BookShelf);
        ASSERT_EQ(tabs()->viewControllers.size(), 5);
        for (const char* tab : {"首页", "书城", "书架", "发现", "个人中心"}) {
            launch.openScreen(QStringList{"sb://Home", "sb://BookStore", "sb://BookShelf", "sb://Discover",
                                          "sb://UserCenter"}[next++],
                              {});
            EXPECT_EQ(tabs()->navigationItem()->title(), tab);
        }
        Launch::waitUntilIdle(5);
    }
    int next = 0;
};
}

TEST_F(Start, SignsAGuestIn) {
    start();
    EXPECT_TRUE(waitUntil([] { return !UserInfo::sharedInstance().token.isEmpty(); }));
    EXPECT_FALSE(UserInfo::isUserLogin());
}

TEST_F(Start, GoesOnWithoutAServer) {
    seller.server.stop();
    start();
    EXPECT_TRUE(UserInfo::sharedInstance().token.isEmpty());
}

TEST_F(Start, GoesOnWithAnswersThatMakeNoSense) {
    seller.setRawAnswer({200, {{"Content-Type", "text/html"}}, "<h1>Hello</h1>"});
    start();
    EXPECT_TRUE(UserInfo::sharedInstance().token.isEmpty());
}
