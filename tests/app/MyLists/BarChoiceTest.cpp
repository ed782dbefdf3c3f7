/*
 * Tests the page on which a user picks the bar for a reading activity: searching by name, paging,
 * refreshing and the way out for someone without a bar. Each test prepares the server's data or
 * reply first and then opens the page through openAs, since the page loads on entry.
 */
#include "tests/app/MyLists/OwnLists.h"

namespace {
struct BarChoice : OwnLists {
    void openAs(qint64 user) {
        signInAs(user);
        enter("读书活动");
        tap("发起读书活动");
    }
};
}

TEST_F(BarChoice, TheServerSearchesWithoutSpaces) {
    openAs(People::lin);
    see("请先选择一个发布读书活动的书吧");
    see("红楼梦");

    // Two spaces count as no name: the number of requests must stay as it was, so the refusal
    // comes from the app itself.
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

TEST_F(BarChoice, AllBarsAreListedAndFound) {
    for (int bar = 0; bar < 45; ++bar) {
        const qint64 id = seller.world().insert(
            "bars", {{"name", QString("书友会%1").arg(bar)}, {"brief", "一起读"}, {"picture", ""}});
        seller.world().insert("barMembers", {{"barId", id}, {"userId", People::xu}, {"status", 1}});
    }
    openAs(People::xu);
    see("书友会44");
    loadAllPages();
    EXPECT_EQ(listed("barId").size(), 45);

    pullToRefresh();
    const qsizetype onePage = listed("barId").size();
    scrollToEnd();
    // Two pages are loaded before the server stops. A refresh that fails must leave both in place,
    // and paging must then go on to exactly 45 rows.
    const QStringList twoPages = listed("barId");
    EXPECT_GT(twoPages.size(), onePage);
    stopServer();
    pullToRefresh();
    startServer();
    EXPECT_EQ(listed("barId"), twoPages); // whoever reads on isn't thrown back
    loadAllPages();
    EXPECT_EQ(listed("barId").size(), 45);
    type("搜索我的吧", "书友会");
    tap("搜索");
    loadAllPages();
    EXPECT_EQ(listed("barId").size(), 45);
    EXPECT_EQ(seller.requests("myBarList").last().parameter("barName"), "书友会");
}

TEST_F(BarChoice, WhoHasNoBarIsLedToTheSquare) {
    seller.setReply("myBarList", {{{"barCnt", 0}}});
    openAs(People::xu);
    see("您还没有加入书吧呢，去书吧广场看看吧！");
    tap("逛书吧广场");
    EXPECT_FALSE(seller.requests("squareV2").isEmpty());
}
