/*
 * Tests how bars are listed, joined, created and given a master. Each test has a StandIn of its
 * own and sends it requests by the name of the action, as a certain user where that matters. What
 * requests cannot bring about, such as experience or the passing of time, is set in its world
 * directly.
 */
#include "standin/bars/Bars.h"

#include "standin/StandIn.h"
#include "standin/users/Users.h"

#include <gtest/gtest.h>

using namespace standin;

TEST(BarLists, ATagListsOnlyItsOwnBars) {
    StandIn seller;
    const qint64 tag = seller.world().number("SELECT id FROM tags WHERE name = '悬疑'");
    const QJsonArray bars = seller.ask("moreBarList", {{"barModuleId", tag}}).data["barList"].toArray();
    ASSERT_EQ(bars.size(), 7);
    EXPECT_EQ(bars[0]["barName"], "推理小说");
    EXPECT_EQ(bars[0]["userBaseInfo"]["nickName"], "顾南舟");
}

TEST(BarLists, ANameIsTakenOnlyByABarOfExactlyThatName) {
    StandIn seller;
    // A part of a name finds the bar but does not count as taken. "%", which matches everything in
    // an SQL LIKE, must be treated as a plain character.
    for (const auto& [name, found, exists] :
         {std::tuple("红楼", 1, false), {"红楼梦", 1, true}, {"%", 0, false}}) {
        const QJsonObject data = seller.ask("queryBarList", {{"barName", name}}).data;
        EXPECT_EQ(data["barList"].toArray().size(), found) << name;
        EXPECT_EQ(data["isExist"], exists) << name;
    }
}

TEST(BarLists, MembershipIsThatOfWhoAsks) {
    StandIn seller;
    const QVariantMap bar{{"barId", Bars::journeyWest}};
    EXPECT_EQ(seller.ask("isBarMember", bar, People::lin).data["isBarMember"], true);
    EXPECT_EQ(seller.ask("isBarMember", bar, People::zhou).data["isBarMember"], false);
}

TEST(BarMasters, WhoeverReachesLevelTenMayCreateBars) {
    StandIn seller;
    const auto create = [&](int number) {
        const QVariantMap bar{
            {"actionType", 1}, {"barName", QString("新吧%1").arg(number)}, {"barDesc", "读书"}};
        return seller.ask("createBar", bar, People::xu).code;
    };
    // Returns what getUser tells the user about the right to create bars, which must agree with
    // what createBar then does.
    const auto reach = [&](qint64 experience) {
        seller.world().update("users", People::xu, {{"experience", experience}});
        return seller.ask("getUser", {}, People::xu).data["userInfo"].toObject()["createBar"].toBool();
    };
    // One point below the level is still too little, both for the flag and for the request itself.
    EXPECT_FALSE(reach(experienceForLevel(10) - 1));
    EXPECT_NE(create(1), 0);
    EXPECT_TRUE(reach(experienceForLevel(10)));
    EXPECT_EQ(create(2), 0);
}

TEST(BarMasters, ABarWithoutAMasterGetsTheFirstWhoAsked) {
    StandIn seller;
    World& world = seller.world();
    const qint64 start = world.now(), bar = Bars::journeyWest;
    // Minutes count from the start, not from the request before: 30 sets the clock to start +
    // 1,800,000 milliseconds.
    const auto applyAfter = [&](double minutes, qint64 user) {
        world.setNow(start + qint64(minutes * 60'000));
        return seller.ask("barMember", {{"actionType", 3}, {"barId", bar}, {"applyReason", "喜欢"}}, user)
            .code;
    };
    EXPECT_EQ(applyAfter(0, People::ye), 0);
    EXPECT_EQ(applyAfter(1, People::lin), 0);
    EXPECT_EQ(standingIn(world, bar, People::ye), Standing::Applicant);
    // By now the first to ask has become master, so this request is refused. The one who asked a
    // minute later is still a plain member.
    EXPECT_NE(applyAfter(30, People::lu), 0);
    EXPECT_EQ(masterOf(world, bar), People::ye);
    EXPECT_EQ(standingIn(world, bar, People::lin), Standing::Member);
}
