#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

using BarChoice = AppTest;

TEST_F(BarChoice, TheServerSearchesWithoutSpaces) {
    signInAs(standin::People::lin);
    open("code://MyBarListVC");
    see("请先选择一个发布读书活动的书吧");
    see("红楼梦");

    const qsizetype asked = seller.requests("myBarList").size();
    type("搜索我的吧", "  ");
    tap("搜索");
    EXPECT_EQ(hud(), "请输入吧名");
    EXPECT_EQ(seller.requests("myBarList").size(), asked);

    type("搜索我的吧", "没 有");
    tap("搜索");
    EXPECT_EQ(seller.requests("myBarList").last().parameter("barName"), "没有");
    see("没有找到相关的吧");

    type("搜索我的吧", "红 楼");
    tap("搜索");
    see("红楼梦");
    dontSee("没有找到相关的吧");
}

TEST_F(BarChoice, WhoHasNoBarIsLedToTheSquare) {
    seller.setReply("myBarList", {{{"barCnt", 0}}});
    signInAs(standin::People::xu);
    open("code://MyBarListVC");
    see("您还没有加入书吧呢，去书吧广场看看吧！");
    tap("逛书吧广场");
    EXPECT_FALSE(seller.requests("squareV2").isEmpty());
}
