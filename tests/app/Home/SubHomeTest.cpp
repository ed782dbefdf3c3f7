#include "app/Common/ZQGlobal.h"
#include "app/Home/SubHome/FeaturedBookListController.h"
#include "app/Home/SubHome/FeaturedBookReviewsCell.h"
#include "app/Home/SubHome/ModuleCells.h"
#include "app/Home/SubHome/SubHomeController.h"
#include "tests/app/Home/Home.h"

using SubHome = Home;

TEST_F(SubHome, TagsChannelsAndBarsOpenTheirPages) {
    launchWithFirstTab("sb://SubHome");
    ZQGlobal::setHasShowSearchBarGuideView(true);
    expectOpens("人文频道", "ChannelListController");
    expectOpens("诗词之美", "MoreBarListController", "唐诗宋词");
    expectOpens("主题书单", "FeaturedBookListController", "主题书单");
    expectOpens("本周话题", "PostContentController", "林黛玉");
    expectOpens("更多精选书单", "FeaturedBookListController", "精选书单");
    expectOpens("砚秋读经典", "ChannelDetailController", "《论语》不是格言集");
    see("进入书吧广场");
    expectOpens(first<BarCell>().barBigImageView, "ZQBookBarViewController", "红楼梦");
    expectOpens("西游记", "ZQBookBarViewController", "西游记");
    expectOpens("进入书吧广场", "ZQBookBarSquareViewController");
}

TEST_F(SubHome, BannersBookListsAndActivitiesOpenTheirPages) {
    signInAs(standin::People::lin);
    open("sb://SubHome");
    // In the order in which the banners stand. Each round opens the one in front, comes back and
    // swipes once to the next, so a changed order on the server has to be repeated here.
    const std::pair<const char*, QString> banners[]{{"DiscoverDetailViewController", "出海之前，先读这三本"},
                                                    {"DiscoverDetailViewController", "在瓦尔登湖边算一笔账"},
                                                    {"PostContentController", "来自：红楼梦"},
                                                    {"ChannelDetailController", "每天一首诗"}};
    for (const auto& [page, text] : banners) {
        expectOpens(&first<BannerView>(), page, text);
        swipe(&first<BannerView>(), leftwards);
    }
    expectOpens("睡前读给孩子听的三本书", "DiscoverDetailViewController", "睡前读给孩子听的三本书");
    expectOpens("进入频道", "DiscoverChannelController");
    expectOpens("更多精选活动", "MyReadingActivityListVC");
    expectOpens(all<ReadActivtiyInDiscoverCell>().last(), "PostContentController", "活动详情");
}

TEST_F(SubHome, AReviewIsPraisedAndOpensItsPostAndItsBook) {
    open("sb://SubHome");
    scrollToEnd();
    FeaturedBookReviewsCell& cell = *all<FeaturedBookReviewsCell>().last();
    // Keeps the model of the last review, which supplies the praise count and the book title that
    // the cell is compared with.
    const auto shown = refIn<FeaturedReview>(cell.model());
    expectOpens(cell.countersView->praiseButton, "ZQLoginController");
    signInAs(standin::People::xu);
    // Read after signing in, because the guest's tap leads to the sign-in page and praises
    // nothing.
    const qint64 before = shown->review->deeds->praiseCount();
    tap(cell.countersView->praiseButton);
    EXPECT_EQ(cell.countersView->praiseButton->title().toInt(), before + 1);
    seeGo("点赞成功");
    expectOpens(cell.bookCoverView, "BookDetailController", shown->book->title);
    expectOpens(cell.nameLabel, "TheirsUserCenterController");
    expectOpens(cell.contentLabel, "PostContentController");
}

TEST_F(SubHome, RefreshingDoublesNoRowAlsoAfterAFailure) {
    open("sb://SubHome");
    // A reference to the page's own list, so every later size shows the state after the latest
    // refresh.
    const auto& rows = top<SubHomeController>().proxy->cellViewModels;
    const qsizetype count = rows.size();
    EXPECT_EQ(rows.first()->reuseIdentifier, "BannerCell");
    pullToRefresh();
    EXPECT_EQ(rows.size(), count);
    stopServer();
    pullToRefresh();
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    startServer();
    pullToRefresh();
    see("人文频道");
    // A refresh that follows a failed one has to replace the rows as well; appending them would
    // give twice the count.
    EXPECT_EQ(rows.size(), count);
}

TEST_F(SubHome, APageWithoutModulesSaysSo) {
    // The list is empty but the code is 0, so the page has to say that it has no content instead
    // of reporting a failure.
    seller.setReply("pageLayoutDetail",
                    {{{"list", QJsonArray()}}, 0, {}, {{"currentDate", "2026-12-28 12:00:00"}}});
    open("sb://SubHome");
    see("社区里还没有内容");
    seller.clearReply("pageLayoutDetail");
    tap("刷新");
    see("人文频道");
}

TEST_F(SubHome, BookListsComeTwentyAtATime) {
    standin::World& world = seller.world();
    // Removes the lists that are already there, so that the 45 made below are the only ones to
    // count.
    world.run("DELETE FROM articles WHERE type = 5");
    for (int number = 0; number < 45; ++number)
        world.insert("articles", {{"type", 5},
                                  {"channelId", 601},
                                  {"title", QString("书单%1").arg(number)},
                                  {"content", "三本好书"},
                                  {"books", standin::Books::redChamber},
                                  {"created", world.daysAgo(number)}});
    open("sb://SubHome/FeaturedBookListController", {{"booklistColumnCode", "featuredBookLists"}});
    FeaturedBookListController& page = top<FeaturedBookListController>();
    EXPECT_EQ(page.title(), "精选书单");
    see("《红楼梦》");
    // 45 lists arrive as 20, 20 and 5. More are promised at 20 and 40 but not at 45, and the
    // scroll in the last round must load nothing.
    for (const int count : {20, 40, 45}) {
        EXPECT_EQ(page.proxy->cellViewModels.size(), count);
        EXPECT_EQ(page.hasMoreData(), count < 45);
        scrollToEnd();
    }
    // The third page asks up to 3 × 20 = 60 although there are 45 lists. A needless fourth request
    // would have shown a higher end.
    EXPECT_EQ(seller.requests("column").last().parameter("end"), "60");
    world.run("DELETE FROM articles WHERE type = 5");
    pullToRefresh();
    see("这里还没有书单");
}

TEST(SubHomeBanners, AreLostWithAnUnreadableBlock) {
    // Text that is no JSON, or has no banner list, gives no banners instead of an error. In the
    // last case the empty object still counts, which makes two.
    const std::pair<const char*, int> cases[]{
        {"", 0}, {"<html>", 0}, {"{}", 0}, {R"({"banner":[{"toPost":7},{}]})", 2}};
    for (const auto& [block, count] : cases) {
        const auto module = make<SubData>();
        module->block = block;
        ASSERT_EQ(module->bannerArr().size(), count) << block;
        if (count) {
            // The number 7 in the block is read as text.
            EXPECT_EQ(module->bannerArr()[0]->toPost, "7");
        }
    }
}
