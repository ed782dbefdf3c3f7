#include "standin/bars/Bars.h"

#include "standin/StandIn.h"
#include "standin/users/People.h"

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
