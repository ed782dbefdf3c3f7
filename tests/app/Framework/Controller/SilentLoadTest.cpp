/*
 * Checks when a page loads again unasked, and that such a load disturbs nothing on screen.
 * OpenPage counts its loads and, through mayLoadSilently, says whether it allows them.
 * loadsAfter() resets that count, runs one event and lets everything settle, so each number
 * belongs to that event alone. The events are notices, refused or unreadable answers, a change of
 * date or user, and a return to the page.
 */
#include "app/Discover/Moments/DiscoverBookFriendMomentsController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/NewDay.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/ByHand.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

namespace {
struct OpenPage : ZQViewController {
    explicit OpenPage(bool isTrue) : isTrue(isTrue) { business = make<ZQBusiness>(); }

    void buildData() override { mayLoadSilently = isTrue; }
    void loadData(const QVariant&) override {
        loads++;
        showLoadingWhile(this, business->askForContent(ZQAPI::get<QVariant>("part")))
            .then(this, [this](const QVariant&) {
                // The second request starts only after the first has succeeded, so a load has two
                // stages that can fail separately.
                return showLoadingWhile(this, business->askForContent(ZQAPI::get<QVariant>("next part")));
            });
    }

    const bool isTrue;
    int loads = 0;
};

class SilentLoads : public AppTest {
protected:
    SilentLoads() {
        navigation();
        // Both stages succeed unless a test sets another reply.
        for (const char* action : {"part", "next part"})
            seller.setReply(action, {});
    }

    int loadsAfter(const Steps& event) {
        // Works on the fixture's page, which must be the one that was pushed. Setting the count to
        // zero leaves out the load made on opening.
        page->loads = 0;
        event();
        settle();
        return page->loads;
    }
    static Steps post(const QString& news) {
        // The text is captured by value, because the step runs after post() has returned.
        return [news] { NotificationCenter::shared().post(news); };
    }

    Ref<OpenPage> page = make<OpenPage>(true);
};
}

TEST_F(SilentLoads, ComesWithTheNetworkANewDayAndARefusedDeed) {
    seller.setReply("deed", {{}, Refusal::NotAllowed, "投票已经结束"});
    const auto refusedDeed = [] {
        // Marks what is sent in this scope as done by the user's hand, which makes it a deed and
        // not a load.
        const ByHand byHand;
        ZQAPI::get<QVariant>("deed");
    };
    for (const bool isTrue : {true, false}) {
        page = make<OpenPage>(isTrue);
        push(page);
        // The bool is compared with a count: exactly one load where the page allows it, none where
        // it does not.
        EXPECT_EQ(loadsAfter(post(NetworkDidReturnNotification)), isTrue);
        EXPECT_EQ(loadsAfter(post(NewDayNotification)), isTrue);
        EXPECT_EQ(loadsAfter(refusedDeed), isTrue);
    }
}

TEST_F(SilentLoads, ComesByItselfAfterAStrangersAnswer) {
    push(page);
    // The status is 200 but the body is a web page, so the failure shows only when the JSON is
    // parsed.
    seller.setRawAnswer({200, {{"Content-Type", "text/html"}}, "<html>欢迎入住，请先登录</html>"});
    expectError("json parse error");
    EXPECT_EQ(loadsAfter([] { ZQAPI::get<QVariant>("part"); }), 0);
    seller.clearRawAnswer();
    // The load comes once ordinary answers are back, and only once: the longer wait after it
    // brings no other.
    EXPECT_EQ(loadsAfter([] { pass(60); }), 1);
    EXPECT_EQ(loadsAfter([] { pass(300); }), 0);
}

TEST_F(SilentLoads, ComesOnceForEachDay) {
    push(page);
    announceNewDays();
    const QDateTime now = currentDateTime();
    pass(60);
    setNow(now.addDays(1));
    EXPECT_EQ(loadsAfter([] { pass(300); }), 1);
    // Puts the date back and lets time pass, so that the changed day does not outlast this test.
    setNow(now);
    pass(60);
}

TEST_F(SilentLoads, ComesWithAnotherUser) {
    push(page);
    // Turning from guest to user, or signing in again as the same one, asks for no load. Only a
    // change from one user to another does.
    EXPECT_EQ(loadsAfter([this] { signInAs(standin::People::lin); }), 0) << "who was a guest";
    EXPECT_EQ(loadsAfter([this] { signInAs(standin::People::lin); }), 0);
    EXPECT_EQ(loadsAfter([this] { signInAs(standin::People::xu); }), 1);
}

TEST_F(SilentLoads, WaitsUntilThePageIsSeenAgain) {
    push(page);
    push(make<UIViewController>());
    // The page is covered, so the load is owed and made up for when the page shows again. It is
    // owed once, as the last check tells.
    EXPECT_EQ(loadsAfter(post(NewDayNotification)), 0);
    EXPECT_EQ(loadsAfter([] { navigation()->popViewController(false); }), 1);
    EXPECT_EQ(loadsAfter([] { pass(600); }), 0);
}

TEST_F(SilentLoads, LeavesAListWhereItIs) {
    signInAs(standin::People::lin);
    open("sb://Discover/DiscoverBookFriendMomentsController");
    swipe(up);
    const QStringList before = texts();
    top<DiscoverBookFriendMomentsController>().loadSilently();
    settle();
    EXPECT_EQ(texts(), before);
}

TEST_F(SilentLoads, SaysNothingAlsoWhenItFails) {
    push(page);
    for (const char* action : {"part", "next part"}) {
        // The first round fails the first request. The second round lets that one pass and fails
        // the one after it, so both stages are checked.
        seller.setReply(action, {{}, 200, "服务器开小差了"});
        seller.server.delay = 3;
        withoutWaiting([&] {
            page->loadSilently();
            // Looks while the answer, delayed by 3, is still out; the longer wait below lets both
            // requests finish.
            pass(2);
            EXPECT_FALSE(hasHUD());
        });
        pass(10);
        EXPECT_EQ(texts(), QStringList());
        EXPECT_FALSE(hasHUD());
        seller.setReply(action, {});
    }
}
