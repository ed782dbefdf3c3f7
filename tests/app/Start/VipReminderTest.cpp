/*
 * Lets a member's VIP gift run out and checks that the next start shows a reminder leading to the
 * purchase page, while the start after it stays silent.
 */
#include "app/Start/StartupEventManager.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

namespace {
using VipReminder = AppTest;

TEST_F(VipReminder, ComesOnceAtAStartAndLeadsToBuying) {
    life([&] {
        signInAs(standin::People::lin);
        seller.world().run("UPDATE vipGifts SET ends = ?", {seller.world().daysAgo(1)});
    });
    life([&] {
        launch();
        see("VIP到期");
        tap("继续付费");
        EXPECT_TRUE(
            waitUntil([] { return navigation()->topViewController()->inherits("BuyVipController"); }));
        EXPECT_FALSE(StartupEventManager::sharedInstance().isHandlingEventList());
    });
    life([&] {
        launch();
        // The event list must be worked off first: before that, a missing reminder would prove
        // nothing.
        EXPECT_TRUE(waitUntil([] { return !StartupEventManager::sharedInstance().isHandlingEventList(); }));
        dontSee("VIP到期");
    });
}
}
