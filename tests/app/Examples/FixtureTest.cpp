/*
 * Tests the fixture itself: faults met by a screen fail the running test, only stored state
 * outlives a restart, timers run only under pass, and text is found only where it can be seen.
 * Where a failure is the wanted result, EXPECT_NONFATAL_FAILURE catches it and passes only if
 * exactly one comes with the given text.
 */
#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Timer.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UIWindow.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/LogWatch.h"

#include <gtest/gtest-spi.h>

// What all tests of screens rely on.
using Fixture = AppTest;

TEST_F(Fixture, FaultsOfAScreenFailItsTest) {
    launch();
    for (const char* link : {"sb://BookStore/NoSuchPage", "sb://NoSuchPage", "code://NoSuchPage"})
        EXPECT_NONFATAL_FAILURE(ZQRoute::route().pushViewWithURL(link, {}), "NoSuchPage");
    EXPECT_NONFATAL_FAILURE(UIImage::imageNamed("no_such_image"), "no_such_image");
    EXPECT_NONFATAL_FAILURE(
        ended(ZQAPI::loadWithParam<QVariant>(ZQNetworkParam::paramForAPI("noSuchAction"))), "noSuchAction");

    UILabel* label = put(make<UILabel>(), {0, 0, 100, 20});
    label->setText("{noSuchField}");
    EXPECT_NONFATAL_FAILURE(updateWithModel(label, QVariant::fromValue(make<UserInfo>())), "noSuchField");

    // The label's left edge is pinned to the window at 0 and then at 10, which cannot both hold.
    // settle belongs inside, so that the layout runs while the failure is being caught.
    const auto contradict = [&] {
        label->setTranslatesAutoresizingMaskIntoConstraints(false);
        label->pinEdges(window());
        label->pinEdges(window(), makeInsets(0, 10, 0, 0));
        settle();
    };
    EXPECT_NONFATAL_FAILURE(contradict(), "contradicts");
}

TEST_F(Fixture, ARestartKeepsTheHomeAndTheWorldAndNothingElse) {
    // Set in the first life and still false in the second, which shows that statics do not carry
    // over. Values needed later go through remember instead.
    static bool hasLived = false;
    life([&] {
        hasLived = true;
        signInAs(standin::People::lin);
        remember("token", UserInfo::sharedInstance().token);
        UserDefaults::standard().set("saved", true);
    });
    life([&] {
        EXPECT_FALSE(hasLived);
        EXPECT_TRUE(UserDefaults::standard().boolean("saved"));
        launch();
        EXPECT_EQ(UserInfo::sharedInstance().token, remembered("token"));
        EXPECT_FALSE(UserInfo::sharedInstance().isGotFromLocal) << "the server knows the token";
        // Set just before kill and therefore lost, while "saved" was kept because its life ended
        // normally.
        UserDefaults::standard().set("lost", true);
        kill();
    });
    // The second phone has a home of its own, so nobody is signed in there.
    lifeOnSecondPhone([&] {
        launch();
        EXPECT_FALSE(UserInfo::isUserLogin());
    });
    life([&] {
        EXPECT_TRUE(UserDefaults::standard().boolean("saved"));
        EXPECT_FALSE(UserDefaults::standard().boolean("lost"));
    });
}

TEST_F(Fixture, TimePassesOnlyWhenItIsLet) {
    int ticks = 0;
    Timer::every(1, nullptr, [&](Timer&) { ++ticks; });
    settle();
    EXPECT_EQ(ticks, 0);
    // 60.5 seconds hold 60 whole ticks, and the spare half second keeps the end clear of a tick.
    pass(60.5);
    EXPECT_EQ(ticks, 60);
}

TEST_F(Fixture, TypesIntoAFieldAndSeesNothingThatIsCovered) {
    UITextField* field = put(make<UITextField>(), {20, 100, 300, 40});
    field->setPlaceholder("书名");
    type("书名", "Moby 红楼梦😀");
    EXPECT_EQ(texts(), QStringList("Moby 红楼梦😀"));
    // Typing into a named field replaces its text, and the placeholder still finds the field when
    // it is already filled.
    type("书名", "三体");
    EXPECT_EQ(field->text(), "三体");
    // The white view fills the window and lies over the field, so 三体 is still there but no longer
    // counts as seen.
    put(make<UIView>(), window()->bounds())->setBackgroundColor(Qt::white);
    dontSee("三体");
}

TEST_F(Fixture, AnErrorThatIsExpectedMustCome) {
    expectError("never logged");
    EXPECT_NONFATAL_FAILURE(LogWatch::end(), "never logged");
}
