/*
 * Shared steps for tests of the personal pages, built on AppTest: signing in, opening the tab or
 * somebody's centre, and filling the channel tables.
 */
#pragma once

#include "app/Common/ZQGlobal.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "standin/users/Users.h"
#include "tests/app/support/AppTest.h"

class PersonalPages : public AppTest {
public:
    void openTab() {
        /* Set before opening, so the guide doesn't lie over the entries. A test about the guide
           has to open the route itself. */
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
    }
    void openTabAs(qint64 person) {
        signInAs(person);
        openTab();
    }
    void openCenterOf(qint64 person) {
        open("sb://UserCenter/TheirsUserCenterController", {{"userPubID", standin::pubId(person)}});
    }
    /* Replaces the person's subscriptions by new channels titled 第1台 up to 第count台. With a count
       of 0 just the deletion remains. Channels made by an earlier call stay in their table. */
    void followManyChannels(qint64 person, int count) {
        seller.world().run("DELETE FROM channelSubscribers WHERE userId = ?", {person});
        for (int number = 1; number <= count; ++number) {
            const qint64 channel =
                seller.world().insert("channels", {{"userId", standin::People::jiang},
                                                   {"title", QString("第%1台").arg(number)},
                                                   {"description", "读书"},
                                                   {"icon", ""}});
            seller.world().insert("channelSubscribers", {{"channelId", channel}, {"userId", person}});
        }
    }
};
