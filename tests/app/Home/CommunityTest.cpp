#include "app/Home/Community/CommunityViewController.h"
#include "app/Home/Community/ZQCommunityFocusViewController.h"
#include "app/Home/Feed/FeedRows.h"
#include "app/Shared/Feed/FeedTargets.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "app/ZQ50API/People/Publications.h"
#include "platform/ui/UINib.h"
#include "platform/ui/components/Collapsible.h"
#include "standin/pictures/Pictures.h"
#include "tests/app/Home/Home.h"

using Community = Home;

TEST_F(Community, SwipesBetweenBothFeedsAndAsksAGuestToSignIn) {
    open(community);
    see(newest);
    swipe(leftwards);
    see("登录以后就可以看到你关注的内容啦");
    CommunityViewController& page = top<CommunityViewController>();
    EXPECT_EQ(page.segmentedControl->selectedSegmentIndex(), 1);
    // For a guest the second feed shows the invitation without asking the server.
    EXPECT_TRUE(seller.requests("getAttentionList").isEmpty());
    expectOpens("登录", "ZQLoginController");

    signInAs(standin::People::lin);
    // A reference to the live list, so the checks after scrolling and signing out see its current
    // content.
    const auto& rows = static_cast<FeedController*>(page.pageAtIndex(1))->proxy->cellViewModels;
    ASSERT_EQ(rows.size(), 10);
    // Read before scrolling, because the list grows. The next page is asked for by the time of the
    // last row, not by a page number.
    const QString lastTime = refIn<BookFriendMoment>(rows.last()->model)->createDateLong;
    scrollToEnd();
    EXPECT_GT(rows.size(), 10);
    EXPECT_EQ(seller.requests("getAttentionList").last().parameter("createDateLong"), lastTime);

    UserInfo::userLogout();
    see("登录以后就可以看到你关注的内容啦");
    EXPECT_TRUE(rows.isEmpty());
    tap("推荐");
    see(newest);
}

TEST_F(Community, WorksAsATabAndSendsTheLonelyToDiscover) {
    // With no follows left the second feed is empty even for a signed-in reader, and its button
    // leads to the tab at index 3.
    seller.world().run("DELETE FROM follows");
    launchWithFirstTab(community);
    signInAs(standin::People::lin);
    expectOpens("带一本书上路", "ChannelDetailController");
    tap("关注");
    tap("去发现关注一下大家都在干什么吧");
    EXPECT_EQ(TabBadgeBusiness::currentTabBarController()->currentIndex(), 3);
}

TEST_F(Community, AFailureCoversOnlyAnEmptyList) {
    launch();
    // Stopped before the page opens, so the very first load fails and the error takes the place of
    // the list. Later, with rows present, a failure may only show a passing message.
    stopServer();
    open(community);
    see("连接失败，请检查你的网络");
    startServer();
    tap("刷新");
    see(newest);
    stopServer();
    pullToRefresh();
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    dontSee("刷新");
    see(newest);
}

TEST_F(Community, AReusedCellKeepsNothingOfItsEarlierPost) {
    launch();
    const auto post = make<ZQBFMPostInfo>();
    for (const char* scene : {"tea", "snow", "plum", "pine"})
        post->imgList << seller.address(QUrl(standin::pictureAddress(scene)).path());
    post->deeds->setIsTop(true);
    const auto row = feedRow(post);
    EXPECT_EQ(row->nib, "ZQCommunityFocusAndHotCell_MoreImage");
    // One cell takes two models in turn, as a scrolling list would do. The first has four pictures
    // and no title, the second has texts and no pictures.
    auto* cell = put(UINib::view<ZQCommunityFocusAndHotCell>(row->nib, nullptr), {0, 100, 375, 260});
    cell->setModel(row->model);
    settle();
    EXPECT_TRUE(cell->smallImages[2]->image());
    EXPECT_TRUE(isCollapsed(cell->subTitleLabel.get()));
    EXPECT_TRUE(isCollapsed(cell->jingImage.get()));

    const auto next = make<ZQBFMPostInfo>();
    next->title = "标题";
    next->remark = "正文";
    next->barName = "红楼梦";
    next->deeds->setIsWonderful(true);
    cell->setModel(feedRow(next)->model);
    // Changes the earlier post after the cell has moved on. If the cell still followed it, 77
    // would appear under the new post.
    post->deeds->setPraiseCount(77);
    for (const char* text : {"标题", "正文", "红楼梦"})
        see(text);
    dontSee("77");
    EXPECT_FALSE(cell->smallImages[2]->image());
    EXPECT_FALSE(isCollapsed(cell->jingImage.get()));
    EXPECT_TRUE(cell->dingImage->isHidden());
}

TEST(FeedTargetsOf, EachKindOfItem) {
    const auto article = [](int type) {
        const auto moment = make<ZQBFMArticleInfo>();
        moment->type = type;
        moment->digestId = "7";
        moment->channelId = "601";
        return QVariant::fromValue(moment);
    };
    const auto post = [](int type) {
        const auto moment = make<ZQBFMPostInfo>();
        moment->type = type;
        moment->digestId = "7";
        moment->barId = "5001";
        return QVariant::fromValue(moment);
    };
    const auto guide = make<PublishArticleModel>();
    guide->newType = 5;
    guide->channelId = "601";
    // One row for each kind of record, with the expected targets beside it. Articles carry channel
    // 601 and digest 7. A post of type 2 opens as an article whose channel is its digest, "7";
    // type 4 opens as a post with bar 5001; type 3, like a plain string, leads nowhere.
    const struct {
        QVariant model;
        int praised, opened;
        FeedTargets::Page page;
        QString channel, source;
    } cases[]{{article(1), 2000, 4000, FeedTargets::Article, "601", "601"},
              {article(4), 7000, 4000, FeedTargets::Article, "601", "601"},
              {article(5), 7000, 7000, FeedTargets::Article, "601", "601"},
              {article(9), 1000, 4000, FeedTargets::Article, "601", "601"},
              {post(2), 3000, 3000, FeedTargets::Article, "7", ""},
              {post(3), 0, 0, FeedTargets::None, "", ""},
              {post(4), 1000, 0, FeedTargets::Post, "", "5001"},
              {QVariant::fromValue(guide), 1000, 7000, FeedTargets::Article, "601", "601"},
              {"no record", 0, 0, FeedTargets::None, "", ""}};
    for (const auto& each : cases) {
        // each is a reference into the array, so the difference is the row's index and a failure
        // names its case.
        SCOPED_TRACE(&each - cases);
        const FeedTargets targets = FeedTargets::of(each.model);
        EXPECT_EQ(targets.praiseSource, each.praised);
        EXPECT_EQ(targets.articleSource, each.opened);
        EXPECT_EQ(targets.page, each.page);
        EXPECT_EQ(targets.articleChannel, each.channel);
        // The two sources are joined so that one column serves both the channel and the bar.
        EXPECT_EQ(targets.sourceChannel + targets.sourceBar, each.source);
    }
}
