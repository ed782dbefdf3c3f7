/*
 * Checks that answers about bars which are outdated or refused do not disturb the state the
 * business object already holds.
 */
#include "app/BookBar/Square/BarListBusiness.h"

#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

using BarQuestions = AppTest;

TEST_F(BarQuestions, OnlyTheLastNameIsAnswered) {
    const auto business = make<BarListBusiness>();
    QList<bool> existed;
    // Collects one entry per change, so an answer to the first, overtaken name would show up as a
    // second entry.
    QObject::connect(business.get(), &ZQBusiness::modelChanged, [&] { existed << business->isExist(); });
    business->loadBarListWithBarName("红楼");
    business->loadBarListWithBarName("红楼梦");
    settle();
    EXPECT_EQ(existed, QList{true});
    EXPECT_FALSE(business->loadError());
}

TEST_F(BarQuestions, ARefusedCheckLeavesTheMembershipAsItWas) {
    signInAs(standin::People::lin);
    const auto business = make<BarListBusiness>();
    // The order matters: 5001 makes the membership true, and the refused 404 must not reset it.
    for (const char* bar : {"5001", "404"}) {
        business->isBarMemberWithBarId(bar);
        settle();
        EXPECT_TRUE(business->isBarMember()) << bar;
    }
}
