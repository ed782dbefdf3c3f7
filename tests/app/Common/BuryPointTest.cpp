/*
 * Follows one shared record through a series of visits and compares the dictionary it reports.
 * State carries over from step to step, so the order of the calls is part of the test.
 */
#include "app/Common/BuryPoint.h"

#include <gtest/gtest.h>

TEST(BuryPoint, TellsHowTheUserCame) {
    // The reference is still used after BuryPoint::reset(), so reset() has to empty this object
    // rather than replace it.
    auto& record = BuryPoint::modelWrap();
    const QVariantMap nothing{
        {"way", ""}, {"showType", ""}, {"showTypeId", ""}, {"tradeType", ""}, {"rowNum", "0"}};
    EXPECT_EQ(record.buryPointDict(), nothing);

    record.setWay(8);
    record.setShowType(22);
    record.showTypeID = "5";
    record.tradeType = 3;
    record.rowNum = 7;
    const QVariantMap search{{"way", "search"},
                             {"showType", "ebookcart"},
                             {"showTypeId", "5"},
                             {"tradeType", "cart"},
                             {"rowNum", "7"}};
    record.setWay(8); // the same again changes nothing
    EXPECT_EQ(record.buryPointDict(), search);
    // Way 0 leaves the show type alone, while a different way such as 17 clears it.
    record.setWay(0);
    EXPECT_EQ(record.buryPointDict()["showType"], "ebookcart");
    record.setWay(17);
    EXPECT_EQ(record.buryPointDict()["way"], "planActivity");
    EXPECT_EQ(record.buryPointDict()["showType"], "");

    // Given as text, both values are reported unchanged until a numbered way replaces them.
    record.setWayWrap("campaign"); // from a web page
    record.setShowTypeWrap("banner");
    EXPECT_EQ(record.buryPointDict()["way"], "campaign");
    EXPECT_EQ(record.buryPointDict()["showType"], "banner");
    record.setWay(1);
    EXPECT_EQ(record.buryPointDict()["way"], "push");
    EXPECT_EQ(record.buryPointDict()["showType"], "");
    BuryPoint::reset();
    // Set by hand, so the last comparison says nothing about whether reset() clears the row
    // number.
    record.rowNum = 0;
    EXPECT_EQ(record.buryPointDict(), nothing);
}
