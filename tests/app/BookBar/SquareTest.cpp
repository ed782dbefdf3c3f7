/*
 * The square is tested as a whole page, with its guide, modules, prompts and hot posts, and some
 * of its cells are tested alone. Page tests go in through openSquare, except the one about the
 * guide, which must not have it switched off. Replies for squareV2 have to be set before the
 * square opens, since that is when it loads. The cell tests put a view on the screen and give it
 * models directly.
 */
#include "tests/app/BookBar/BarVisitor.h"

#include "app/BookBar/Square/MoreBarListController.h"
#include "app/BookBar/Square/SquareCells.h"
#include "app/BookBar/Square/ZQBookBarHotPostViewController.h"
#include "app/BookBar/Square/ZQBookBarSquareViewController.h"
#include "app/BookBar/Widgets/BarImageView.h"
#include "app/Home/SubHome/BarCollectionCell.h"
#include "app/Shared/Posts/PostRows.h"
#include "platform/ui/UINib.h"

namespace {
using Square = BarVisitor;

// Builds one module in the form of the squareV2 reply. All its bars share one id, so tests tell
// them apart by name.
QJsonObject squareModule(const QString& name, int templateNo, const QStringList& barNames) {
    QJsonArray bars;
    for (const QString& bar : barNames)
        bars << QJsonObject{{"barId", "5001"}, {"barName", bar}, {"isActivity", 0}};
    return {{"module", QJsonObject{{"moduleName", name}, {"templateNo", templateNo}}}, {"barContent", bars}};
}
}

TEST_F(Square, TheGuideShowsUntilItIsTappedAndNotAfterARestart) {
    life([&] {
        open("sb://Discover");
        tap("书吧");
        // The guide does not go away with time; it waits for the tap.
        pass(10);
        tap(&first<ZQHelperView>());
        EXPECT_TRUE(all<ZQHelperView>().isEmpty());
    });
    life([&] {
        open("sb://Discover");
        tap("书吧");
        see("热门书吧");
        EXPECT_TRUE(all<ZQHelperView>().isEmpty());
    });
}

TEST_F(Square, ABarOfEachTemplateOpens) {
    openSquare();
    // The first text is tapped on the square and the second is the name expected on the bar's
    // page. They differ only for 诗经吧, which opens 诗经.
    for (const auto& [target, name] : {std::pair{"红楼梦", "红楼梦"},
                                       {"诗经吧", "诗经"},
                                       {"每日共读", "每日共读"},
                                       {"科幻世界", "科幻世界"},
                                       {"外国文学", "外国文学"},
                                       {"亲子阅读", "亲子阅读"}}) {
        tap(target);
        EXPECT_EQ(barPage().barName, name);
        see("简介：");
        goBack();
    }
}

TEST_F(Square, MoreAndATagLeadToAllTheirBars) {
    openSquare();
    tap(the("更多").near("热门书吧"));
    // The list starts with 50 bars, and each scroll loads one more page: 100, then 120.
    scrollToEnd();
    scrollToEnd();
    EXPECT_EQ(top<MoreBarListController>().proxy->cellViewModels.size(), 120);
    EXPECT_EQ(top<MoreBarListController>().cellType, 2);
    goBack();
    tap("哲思");
    EXPECT_EQ(top<MoreBarListController>().title(), "哲思");
    see("道德经");
}

TEST_F(Square, OddModulesAreLeftOutOrListTheirBars) {
    // Template 7 and the module without bars are left out together with their headings. Template 0
    // is still listed with its bar.
    seller.setReply(
        "squareV2",
        {{{"squareInfo", QJsonArray{squareModule("未来", 7, {"甲"}), squareModule("空的", 6, {}),
                                    squareModule("无名", 0, {"乙"}), squareModule("图片", 6, {"丙", "丁"}),
                                    squareModule("平常", 1, {"戊"})}}}});
    openSquare();
    for (const char* text : {"无名", "乙", "丙", "戊"})
        see(text);
    for (const char* text : {"未来", "甲", "空的"})
        dontSee(text);
    // Measures from the bar's name down to the next heading; two bars fill only one line, and the
    // room for another must not stay open.
    const double room = onScreen(see("平常")).top() - onScreen(see("丙")).bottom();
    EXPECT_LT(room, 30); // not a second line without pictures
}

TEST_F(Square, NothingNonsenseAndAFailureGiveAPromptWhoseButtonRecovers) {
    // An empty reply and a wrong type both count as a square without bars and offer 重试, while an
    // error status offers 刷新. Either button has to load the real square once the reply is cleared.
    const std::pair<StandIn::Reply, QString> answers[] = {
        {{}, "重试"}, {{{{"squareInfo", "nonsense"}}}, "重试"}, {{{}, 200, "忙"}, "刷新"}};
    for (const auto& [reply, button] : answers) {
        seller.setReply("squareV2", reply);
        openSquare();
        EXPECT_FALSE(hasHUD());
        seller.clearReply("squareV2");
        if (button == "重试") see("广场上还没有书吧");
        tap(button);
        see("红楼梦");
        goBack();
    }
    // The same empty reply also leaves the hot posts without rows, and they have a prompt of their
    // own.
    seller.setReply("squareV2", {});
    openSquare();
    tap("热贴");
    see("现在还没有热贴");
}

TEST_F(Square, ASixBarCellForgetsTheBarsItHadBefore) {
    const auto cell = put(UINib::view<SquareCell_smallPic>("SquareCell-smallPic"), {0, 0, 375, 258});
    // The same cell is filled twice, as happens when a table reuses it. After the second turn only
    // two pictures and two names may be left of the six.
    for (const int count : {6, 2}) {
        QList<Ref<BarContentModel>> bars;
        while (bars.size() < count)
            bars.emplaceBack(make<BarContentModel>())->barName = "诗";
        cell->setModel(QVariant::fromValue(bars));
        settle();
        EXPECT_EQ(all<UIImageView>().size(), count);
        EXPECT_EQ(texts().count("诗"), count);
    }
}

TEST_F(Square, SmallPicturesOfBarsBearTheirNames) {
    const auto tile = put(UINib::view<BarCollectionCell>("BarCollectionCell"), {0, 0, 110, 110});
    // The name gets a blank on either side, so an empty name still gives two blanks.
    for (const auto& [name, shown] : {std::pair{"红楼梦", " 红楼梦 "}, {"", "  "}}) {
        const auto bar = make<BarContentModel>();
        bar->barName = name;
        tile->setModel(bar);
        EXPECT_EQ(tile->barTitleLabel->text(), shown);
    }
    const auto picture = put(make<BarImageView>(), {0, 200, 110, 80});
    settle();
    // The label is as wide as the picture and fills its lowest 22 points: 80 - 22 = 58.
    EXPECT_EQ(picture->label->frame(), QRectF(0, 58, 110, 22));
}

TEST_F(Square, HotPostsAreListedOnceHoweverOftenTheyAreLoaded) {
    openSquare();
    tap("热贴");
    pass(0.5);
    const auto& page = top<ZQBookBarHotPostViewController>();
    const QStringList posts = listed(*page.proxy, "mediaDigestId");
    EXPECT_GT(posts.size(), 20);
    pullToRefresh();
    signInAs(People::lin);
    // Opening, refreshing and signing in each load the square again. The rows have to stay as they
    // were, with nothing appended twice.
    EXPECT_GE(seller.requests("squareV2").size(), 4);
    EXPECT_EQ(listed(*page.proxy, "mediaDigestId"), posts);

    // A swipe to the right leads back from the hot posts to the bars, and the segment control has
    // to follow to index 0.
    swipe(rightwards);
    see("热门书吧");
    EXPECT_EQ(top<ZQBookBarSquareViewController>().segmentControl->selectedSegmentIndex(), 0);
}
