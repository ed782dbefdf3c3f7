/*
 * Starts the whole app against the test server and checks that it gets to a working shelf whatever
 * the network does. The tests first set the server's behaviour; most then call start(), which
 * launches, visits the five tabs with requests still open and lets everything settle. What counts
 * afterwards is the token and the settings that only an answer can bring.
 */
#include "app/Common/UserInfo.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

#include <QRegularExpression>

namespace {
struct Start : AppTest {
    static ZQTabBarController* tabs() {
        // Null as long as there is no navigation or its first page is not the tab bar; value(0)
        // copes with an empty list.
        const auto* navigation = ZQRoute::route().navigationController();
        return navigation ? qobject_cast<ZQTabBarController*>(navigation->viewControllers().value(0).get())
                          : nullptr;
    }
    // Starts, and goes through all tabs while the requests are under way.
    void start() {
        // The titles must be right without any answer. A failed ASSERT leaves only this lambda, so
        // settle() below runs in any case.
        withoutWaiting([&] {
            launch();
            ASSERT_TRUE(tabs());
            EXPECT_EQ(tabs()->currentIndex(), ZQRoute::BookShelf);
            ASSERT_EQ(tabs()->viewControllers.size(), 5);
            // The pattern accepts either of two titles for this tab.
            for (const auto& [link, title] : {std::pair{"sb://Home", "首页|游客"},
                                              {"sb://BookStore", "书城"},
                                              {"sb://BookShelf", "书架"},
                                              {"sb://Discover", "发现"},
                                              {"sb://UserCenter", "个人中心"}}) {
                open(link);
                EXPECT_TRUE(tabs()->navigationItem()->title().contains(QRegularExpression(title))) << link;
            }
        });
        settle();
    }
};
}

TEST_F(Start, SignsAGuestIn) {
    start();
    EXPECT_TRUE(waitUntil([] { return !UserInfo::sharedInstance().token.isEmpty(); }));
    // A guest has a token as well, so a token alone does not mean that a user is signed in.
    EXPECT_FALSE(UserInfo::isUserLogin());
}

TEST_F(Start, GoesOnWithoutAServer) {
    seller.server.stop();
    start();
    EXPECT_TRUE(UserInfo::sharedInstance().token.isEmpty());
}

TEST_F(Start, GoesOnWithAnswersThatMakeNoSense) {
    expectError("json parse error");
    // The status is 200, so only reading the body shows that the answer is of no use.
    seller.setRawAnswer({200, {{"Content-Type", "text/html"}}, "<h1>Hello</h1>"});
    start();
    EXPECT_TRUE(UserInfo::sharedInstance().token.isEmpty());
}

TEST_F(Start, MakesUpForWhatItFoundNoNetworkFor) {
    stopServer();
    start();
    startServer();
    // Shows that the start really got nothing, so what comes true below is owed to the return to
    // the app.
    EXPECT_FALSE(ZQ50AppSettings::settings().giveBookEnabled);
    leaveAndComeBack();
    EXPECT_TRUE(waitUntil([] { return !UserInfo::sharedInstance().token.isEmpty(); }));
    EXPECT_TRUE(waitUntil([] { return ZQ50AppSettings::settings().giveBookEnabled; }));
    EXPECT_TRUE(waitUntil([] { return bool(CartObserverBusiness::observer().cartInfo()); }));
}

// The plans on the shelf cost each user something else.
TEST_F(Start, TheFirstScreenAsksAsWhoeverIsSignedIn) {
    // The first run only signs in; the second starts with the user already known.
    life([&] { signInAs(standin::People::lin); });
    life([&] {
        launch();
        settle();
        const auto asked = seller.requests("recommendPlan");
        // Without a request the loop would pass without checking anything.
        ASSERT_FALSE(asked.isEmpty());
        for (const ServerRequest& request : asked)
            EXPECT_EQ(request.parameter("token"), UserInfo::sharedInstance().token);
    });
}
