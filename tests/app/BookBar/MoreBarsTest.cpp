/*
 * The list of all bars in one module is tested here: paging, failures, prompts and the count shown
 * in each row. The popular module holds 120 bars, which arrive as 50, 50 and 20, so the sizes 50,
 * 100 and 120 tell how many pages are loaded. Tests set a bad reply or stop the server before a
 * page is asked for, and undo that before the retry.
 */
#include "app/BookBar/Bar/ZQBookBarViewController.h"
#include "app/BookBar/Square/MoreBarListController.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "standin/StandIn.h"
#include "standin/bars/Bars.h"
#include "tests/app/support/AppTest.h"

namespace {
struct MoreBars : AppTest {
    void openBars(int cellType = 2) {
        open(
            "code://MoreBarListController",
            {{"barModuleId", standin::Bars::popularModule}, {"cellType", cellType}, {"vcTitle", "热门书吧"}});
    }
    static QStringList listedBars() {
        QStringList ids;
        for (const auto& row : top<MoreBarListController>().proxy->cellViewModels)
            ids << valueAtPath(row->model, "barId").toString();
        return ids;
    }
};
}

TEST_F(MoreBars, ListsEachBarOnceAlsoWhenPageTwoFailsAtFirst) {
    openBars();
    // Set after the first page has loaded, so that only the second one fails.
    seller.setReply("moreBarList", {{}, 200, "忙"});
    scrollToEnd();
    EXPECT_EQ(hud(), "抱歉，服务器故障，请稍后重试");
    seller.clearReply("moreBarList");
    tap("加载失败，点击重试");
    EXPECT_EQ(listedBars().size(), 100);
    scrollToEnd();

    QStringList bars = listedBars();
    EXPECT_EQ(bars.size(), 120);
    // Returns how many entries it removed, so 0 means that no bar came twice.
    EXPECT_EQ(bars.removeDuplicates(), 0);
    // With the last 20 bars in, nothing is left to load and the footer is gone.
    EXPECT_FALSE(LoadMoreFooter::of(top<MoreBarListController>().tableView.get()));
    tap("一年五十本");
    EXPECT_EQ(top<ZQBookBarViewController>().barID, bars.last());
}

TEST_F(MoreBars, TheNextPageComesWithTheNetworkAndWhoeverHasReadOnKeepsHisPlace) {
    openBars();
    stopServer();
    scrollToEnd();
    see("加载失败，点击重试");
    startServer();
    // Nobody taps the retry: page two has to come by itself once the server is back.
    pass(60);
    EXPECT_EQ(listedBars().size(), 100);

    auto& page = top<MoreBarListController>();
    // A silent reload must not pull rows away from somebody who has scrolled on, so the 100 rows
    // stay. Only the return to the top puts the fresh first page of 50 in their place.
    page.loadSilently();
    settle();
    EXPECT_EQ(listedBars().size(), 100);
    page.tableView->setContentOffset({}, false);
    settle();
    EXPECT_EQ(listedBars().size(), 50);
}

TEST_F(MoreBars, AnEmptyListAndNonsenseGiveAPromptWhoseButtonRecovers) {
    // An empty array is a valid answer without bars; a string in place of the array counts as a
    // failure and gets another prompt.
    for (const auto& [list, prompt] :
         {std::pair<QJsonValue, QString>(QJsonArray(), "相关吧不存在"), {"nonsense", "连接失败"}}) {
        seller.setReply("moreBarList", {{{"barList", list}}});
        openBars();
        see(prompt);
        EXPECT_FALSE(hasHUD());
        seller.clearReply("moreBarList");
        tap("刷新");
        dontSee(prompt);
        EXPECT_EQ(listedBars().size(), 50);
        goBack();
    }
}

TEST_F(MoreBars, ComesBackWithItsServer) {
    stopServer();
    openBars();
    see("连接失败");
    startServer();
    tap("刷新");
    see("红楼梦");
}

TEST_F(MoreBars, StartingOverReplacesTheList) {
    openBars();
    scrollToEnd();
    top<MoreBarListController>().loadData({});
    settle();
    EXPECT_EQ(listedBars().size(), 50);
}

TEST_F(MoreBars, ARowShowsTheCountThatWasAskedFor) {
    const auto count = [&](const char* table) {
        // The table name is put in by arg, since a bound parameter can stand only for a value such
        // as the bar's id.
        return seller.world().text(QString("SELECT count(*) FROM %1 WHERE barId = ?").arg(table),
                                   {standin::Bars::redChamber});
    };
    // Type 2 shows members with 人, type 3 shows posts with 贴, and type 0 shows no number.
    for (const auto& [cellType, text] :
         {std::pair<int, QString>(2, count("barMembers") + "人"), {3, count("posts") + "贴"}, {0, ""}}) {
        openBars(cellType);
        EXPECT_EQ(first<SquareCell_list>().numberLabel->text(), text);
        goBack();
    }
}
