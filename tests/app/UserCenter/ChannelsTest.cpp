/*
 * Walks through the channel lists of the signed-in person and of somebody else, against the test
 * server's data. The tests first arrange subscriptions, then open a list by tapping or by route,
 * and read both the screen and the list's cell models. Replies set on seller replace the server's
 * own until they are cleared.
 */
#include "app/UserCenter/Channels/TheirsChannelListController.h"
#include "app/UserCenter/Channels/ZQMyChannelController.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "tests/app/UserCenter/PersonalPages.h"

using ChannelLists = PersonalPages;

TEST_F(ChannelLists, AFollowedChannelStandsUnderMineUntilItIsLeft) {
    openTabAs(standin::People::xu);
    tap("频道");
    tap("翻翻有趣频道");
    EXPECT_EQ(top<ZQTabBarController>().currentIndex(), 1);
    open("sb://BookStore/ChannelDetailController", {{"channelID", "601"}});
    tap("关注");
    goBack();
    tap("我的");
    tap("频道");
    EXPECT_EQ(top<MyReadingListController>().totalCountLabel->text(), "1");
    tap("红楼夜话");
    pass(4);
    tap("已关注");
    goBack();
    // Leaving the last channel brings the empty prompt and sets the count back from 1 to 0,
    // without the list being opened anew.
    see("世界那么大，不想来看看？");
    EXPECT_EQ(top<MyReadingListController>().totalCountLabel->text(), "0");
}

TEST_F(ChannelLists, AnEmptyLaterPageEndsMine) {
    followManyChannels(standin::People::zhou, 45);
    openTabAs(standin::People::zhou);
    tap("频道");
    see("第45台");
    auto& page = *qobject_cast<ZQMyChannelController*>(top<MyReadingListController>().firstController.get());
    scrollToEnd();
    // One scroll to the end has loaded 40 of the 45, so five are still to come.
    EXPECT_EQ(page.proxy->cellViewModels.size(), 40);
    // An empty page ends the list even though its total still says 45. The reply is cleared before
    // the next scroll: were the list still asking, it would receive the remaining five and exceed
    // 40.
    seller.setReply("myChannelList", {{{"channelList", QJsonArray()}, {"count", 0}, {"total", 45}}});
    scrollToEnd();
    seller.clearReply("myChannelList");
    scrollToEnd();
    EXPECT_EQ(page.proxy->cellViewModels.size(), 40);
    EXPECT_FALSE(page.hasMoreData());
    EXPECT_EQ(seller.requests("myChannelList").first().parameter("subId"), "0");
}

TEST_F(ChannelLists, AnotherUsersArePagedAndRefreshed) {
    followManyChannels(standin::People::zhou, 23);
    open("sb://UserCenter/TheirsChannelListController", {{"userPubId", "1002"}});
    auto& page = top<TheirsChannelListController>();
    scrollToEnd();
    EXPECT_EQ(page.proxy->cellViewModels.size(), 23);
    EXPECT_FALSE(page.hasMoreData());
    seller.world().run("DELETE FROM channelSubscribers");
    // The pull that refreshes has to start from the top of the list, which was left at its end.
    page.tableView->setContentOffset({0, 0});
    drag({187, 200}, {0, 300});
    see("Ta暂时没有订阅过频道哦~");
    open("sb://UserCenter/TheirsChannelListController", {{"userPubId", "1003"}});
    see("Ta创建");
    tap("红楼夜话");
    // Counts the detail requests of the whole test, so opening the channel may ask just once.
    EXPECT_EQ(seller.requests("getChannelDetail").size(), 1);
}
