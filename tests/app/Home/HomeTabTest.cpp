#include "app/Common/Owner.h"
#include "app/Discover/Notifications.h"
#include "app/Home/Feed/ZQHomeListDBManager.h"
#include "app/Home/Notifications.h"
#include "app/Home/Tab/HomeHeaderCoverView.h"
#include "app/Services/Library/Import/ZQImportBookManager.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Shared/Widgets/MessageEntryButton.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Files.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UISwitch.h"
#include "tests/app/Home/Home.h"

#include <QTemporaryDir>

namespace {
struct HomeTab : Home {
    // The name becomes both the file name and the text, and later the title to look for. The
    // source folder is deleted on return, so the reader depends on what the import kept.
    static void read(const QString& name) {
        const QTemporaryDir outside;
        const QString file = outside.filePath(name + ".txt");
        Files::writeAtomically(file, (name + "的第一句话。\n").repeated(40).toUtf8());
        const auto book =
            make<ZQImportBookManager>()->importFile(file, ZQSandboxHelper::FromOtherApplication);
        openBook(book, navigation());
        top<ZQBaseReaderViewController>();
        pass(4);
    }
    static void closeReader() {
        top<ZQBaseReaderViewController>().close();
        see("首页");
        settle();
    }
    static QString bookInReader() { return top<ZQBaseReaderViewController>().book->name; }
    // Counts the rows loaded so far, including those that are off screen.
    static qsizetype rowCount() { return home().proxy->cellViewModels.size(); }
};
}

TEST_F(HomeTab, TheBookReadLastStandsInTheMiddleAndOpens) {
    launchWithoutReadBooks();
    read("春");
    closeReader();
    const auto first = ZQShelfInterface::lastReadBook();
    // lastReadTime counts seconds, and both books are read in quick succession. Moving 春 back by
    // 60 makes 秋 clearly the later one.
    first->lastReadTime -= 60;
    ZQShelfInterface::updateLocalEBook(*first);
    read("秋");
    closeReader();

    tap("首页");
    see("《秋》");
    // 187.5 is the middle of a screen 375 points wide.
    EXPECT_NEAR(onScreen(see("秋的封面")).center().x(), 187.5, 1);
    tap("春的封面"); // only comes to the middle
    see("《春》");
    tap("春的封面");
    EXPECT_EQ(bookInReader(), "春");
}

TEST_F(HomeTab, TheFanKeepsItsPlaceUntilAnotherBookIsRead) {
    launchWithoutReadBooks();
    // Counts upwards, so 红楼梦 was read one minute ago and 庄子 five: the list runs from the latest to
    // the oldest.
    int minutes = 0;
    for (const char* title : {"红楼梦", "史记", "白鲸", "飞鸟集", "庄子"})
        haveRead(title, ++minutes);
    tap("首页");
    HomeHeaderView& fan = *home().headerView->headerCarouselView;
    // Five books have the indices 0 to 4, which makes 2 the middle one.
    EXPECT_EQ(fan.carousel->currentItemIndex(), 2);
    EXPECT_TRUE(fan.carousel->wraps);
    EXPECT_NEAR(fan.headerViewCellFrame().height(), 184.6, 0.1);
    EXPECT_NEAR(fan.carouselPlaceForOffset(nullptr, 5).scale, 0.55, 1e-9);
    tap("史记的封面");
    // In the first round nothing new is read, so 史记 stays where the tap put it. In the second, 孟子
    // is read zero minutes ago while the shelf is in front, and must take the middle on return.
    for (const QString title : {"史记", "孟子"}) {
        open("sb://BookShelf");
        if (title == "孟子") haveRead(title, 0);
        tap("首页");
        see("《" + title + "》");
    }
}

TEST_F(HomeTab, AnExpiredLoanIsRenewedFromItsCover) {
    launchWithoutReadBooks();
    signInAs(standin::People::lin);
    // haveRead sets no start or duration for the loan, and a loan left like this counts as
    // expired, so the cover offers a renewal.
    const QString id = haveRead("志摩的诗", 1, ZQEBook::Borrowed)->bookId;
    tap("首页");
    tap("志摩的诗的封面");
    tap("续借7天");
    see("续借成功");
    const auto loan = ZQShelfInterface::eBookFromShelf(id);
    EXPECT_FALSE(loan->isExpiredLoan());
    // A loan ends at its start plus its duration, both in seconds. Seven days are 604800 seconds,
    // and the end may be off by an hour.
    EXPECT_NEAR(loan->borrowCreateTime + loan->borrowDuration, QDateTime::currentSecsSinceEpoch() + 7 * 86400,
                3600);
}

TEST_F(HomeTab, AFailedRenewalSaysWhyAndABookThatIsOwnedBecomesSo) {
    launchWithoutReadBooks();
    signInAs(standin::People::lin);
    const QString id = haveRead("志摩的诗", 1, ZQEBook::Borrowed)->bookId;
    tap("首页");
    // Code 4 has to come last: it turns the loan into a bought book, while the other rounds need a
    // loan that can still be renewed.
    const struct {
        int code;
        const char *message, *button;
    } refusals[]{{500, "交易未成功,请重新购买", "确定"},
                 {6, "抱歉，该图书已经下架，您不能购买。", "关闭"},
                 {4, "您已经拥有此书，刷新看看", "确定"}};
    for (const auto& refusal : refusals) {
        // The server's own text is none of the expected messages, so seeing those shows that the
        // application chooses its text by the code.
        seller.setReply("renewLoan", {{}, refusal.code, "服务器说不"});
        tap("志摩的诗的封面");
        tap("续借7天");
        see(refusal.message);
        // Looked up before the button is tapped: while the message stands, the loan is still
        // expired, for code 4 too.
        EXPECT_TRUE(ZQShelfInterface::eBookFromShelf(id)->isExpiredLoan());
        tap(refusal.button);
    }
    EXPECT_EQ(ZQShelfInterface::eBookFromShelf(id)->type, ZQEBook::Bought);

    // Read zero minutes ago, this loan is later than the other book. The detour over the shelf
    // lets the tab take it up, and the server stops only once the tab is showing.
    haveRead("飞鸟集", 0, ZQEBook::Borrowed);
    open("sb://BookShelf");
    tap("首页");
    stopServer();
    tap("飞鸟集的封面");
    EXPECT_EQ(hud(), "网络连接失败，请检查您的网络。");
}

TEST_F(HomeTab, WithoutRecentBooksItShowsWaysToSome) {
    launchWithoutReadBooks();
    tap("首页");
    // A guest is led to the sign-in page here; after signing in, the tab shows the user's name and
    // the points open their own page.
    expectOpens("每日签到", "ZQLoginController");
    tap("搜索");
    see("搜索热词");
    tap("取消");
    signInAs(standin::People::lin);
    see("林晚晴");
    expectOpens("我的积分", "MyReadingListController");
    tap("我的书架");
    EXPECT_EQ(TabBadgeBusiness::currentTabBarController()->currentIndex(), 2);
}

TEST_F(HomeTab, TheFeedPagesByTenAndTheGuideButtonRises) {
    launch();
    tap("首页");
    EXPECT_EQ(rowCount(), 10);
    EXPECT_EQ(seller.requests("homePageDetail").size(), 1);
    EXPECT_FALSE(home().strategyBtn->isRaised());
    // Kept before scrolling, while it is still the last row: the request for the second page has
    // to pass this article's start date as its time.
    const auto tenth = refIn<ZQFirstPageDigestList>(home().proxy->cellViewModels.last()->model);
    scrollToEnd();
    EXPECT_EQ(rowCount(), 20);
    EXPECT_EQ(seller.requests("homePageDetail").last().parameter("time"),
              QString::number(tenth->digest->showStartDate));
    drag({100, 500}, up);
    EXPECT_TRUE(home().authorsVoteImageView->isAside());
    expectOpens("写攻略", "ZQLoginController");
    // Scrolls until the server has nothing more, so that the total can be compared with the
    // database. Articles meant for followers are left out of the count because a guest does not
    // get them.
    while (home().hasMoreData())
        scrollToEnd();
    EXPECT_EQ(rowCount(), seller.world().number("SELECT count(*) FROM articles WHERE channelId "
                                                "AND id NOT IN (SELECT id FROM articlesForFollowers)"));

    signInAs(standin::People::lin);
    // Signing in starts the feed again from its first page, so the rows drop back to ten.
    EXPECT_EQ(rowCount(), 10);
    scrollToEnd();
    expectOpens("写攻略", "CreateStrategyController");
    see(newest);
    pullToRefresh();
    EXPECT_EQ(rowCount(), 10);
    EXPECT_FALSE(home().strategyBtn->isRaised());
    EXPECT_FALSE(home().authorsVoteImageView->isAside());
}

TEST_F(HomeTab, ArticleAuthorSourceAndPraiseAnswerAndARefusedPraiseIsTakenBack) {
    signInAs(standin::People::lin);
    tap("首页");
    expectOpens(newest, "DiscoverDetailViewController", newest);
    expectOpens("韩牧野", "TheirsUserCenterController", "韩牧野");
    expectOpens("带一本书上路", "ChannelDetailController");
    drag({100, 500}, {0, -120});
    // One button is held through the whole test, so its count and selection can be compared before
    // and after every answer.
    UIButton& praise = *first<ZQCommunityFocusAndHotCell>().countersView->praiseButton;
    const int before = praise.title().toInt();

    // A refused praise must leave both the number and the selection as they were.
    seller.setReply("praiseComment", {{}, 500, "服务器正忙"});
    tap(&praise);
    EXPECT_EQ(hud(), "服务器正忙");
    EXPECT_EQ(praise.title().toInt(), before);
    EXPECT_FALSE(praise.isSelected());

    seller.clearReply("praiseComment");
    // The first tap adds one. The second is answered with "already praised" and must leave the
    // count at before + 1, not before + 2.
    for (const char* answer : {"点赞成功", "您已赞过"}) {
        tap(&praise);
        see(answer);
        EXPECT_EQ(praise.title().toInt(), before + 1);
        EXPECT_TRUE(praise.isSelected());
    }
    EXPECT_EQ(seller.requests("praiseComment").last().parameter("targetSource"), "4000");
}

TEST_F(HomeTab, APraiseOnTheArticlesPageShowsInItsRow) {
    signInAs(standin::People::lin);
    tap("首页");
    // Looks the button up anew at each call, so a row rebuilt while the article was open is still
    // found.
    const auto praise = [] { return first<ZQCommunityFocusAndHotCell>().countersView->praiseButton; };
    const int before = praise()->title().toInt();
    tap(newest);
    tap("点赞");
    goBack();
    EXPECT_EQ(praise()->title().toInt(), before + 1);
    EXPECT_TRUE(praise()->isSelected());
}

TEST_F(HomeTab, WithoutTheServerTheStoredPageShowsToItsOwnerOnly) {
    // The first life fills the store, and the second starts without a server and has to live on
    // what was kept.
    life([&] {
        signInAs(standin::People::lin);
        tap("首页");
        pullToRefresh();
        EXPECT_EQ(ZQHomeListDBManager::loadCacheArticleCount(), 10);
        // Ten rows belong to the guest and ten to the signed-in user. The refresh has to replace
        // the user's rows; adding them would give thirty.
        EXPECT_EQ(ZQFirstPageModel::cacheDatabase().rowCount<ZQFirstPageBookList>(), 20); // with the guest's
    });
    life([&] {
        stopServer();
        launch();
        EXPECT_EQ(hud(), ""); // the shelf has nothing to do with it
        tap("首页");
        EXPECT_EQ(hud(), "网络有问题，稍后再试试");
        see(newest);
        EXPECT_EQ(rowCount(), 10);
        // Changing the current user's id is enough to make the stored rows someone else's, so
        // loading must return none of them.
        UserInfo::sharedInstance().userPubId = "somebody else";
        EXPECT_TRUE(ZQHomeListDBManager::loadCacheArticle().isEmpty());
    });
}

TEST_F(HomeTab, AnEmptyFeedOffersToLoadAgain) {
    // Set before the launch, so that the very first request already gets an empty list.
    seller.setReply("homePageDetail", {{{"digestList", QJsonArray()}, {"systemDate", 5}}});
    launch();
    tap("首页");
    see("没有发现内容，刷新试试吧");
    // An empty answer must not leave a request time behind, although the reply carries a date.
    EXPECT_FALSE(UserDefaults::standard().contains(Owner::key("LastRecommendArticleRequestTime")));
    seller.clearReply("homePageDetail");
    tap("刷新");
    see(newest);
}

TEST_F(HomeTab, WithoutServerAndStoredPageItOffersToLoadAgain) {
    stopServer();
    launch();
    tap("首页");
    see("没有发现内容，刷新试试吧");
    startServer();
    // The delayed reply, together with a tap that does not wait, leaves a moment in which the
    // waiting sign can be seen. A normal tap might return after the sign has stopped.
    seller.server.delay = 0.3;
    withoutWaiting([] { tap("刷新"); });
    EXPECT_TRUE(home().waitingSign->isAnimating());
    see(newest);
    EXPECT_FALSE(home().waitingSign->isAnimating());
}

TEST_F(HomeTab, NewArticlesAreOfferedOnComingBack) {
    launch();
    tap("首页");
    dontSee("条更新");
    // Created five seconds ahead of the server's clock, so it is newer than the loaded page
    // however fast the test runs.
    seller.world().insert("articles", {{"type", 3},
                                       {"channelId", 601},
                                       {"title", "刚写好的一篇"},
                                       {"content", "墨迹未干"},
                                       {"created", seller.world().now() + 5}});
    leaveAndComeBack();
    tap("1条更新");
    see("刚写好的一篇");
    dontSee("条更新");
}

TEST_F(HomeTab, NewsOfAFollowedChannelOpensAndIsRemovedForGood) {
    const QString news = "本周共读：《论语》里的老师"; // only for followers
    launch();
    tap("首页");
    dontSee(news);
    signInAs(standin::People::lin);
    expectOpens(news, "DiscoverDetailViewController", news);
    expectOpens("砚秋读经典", "ChannelDetailController");
    tap("更多");
    tap("更多"); // only closes the menu, as any tap does
    dontSee("删除本条记录");
    tap("更多");
    // A drag closes the menu as well, so it has to be opened again before the record can be
    // removed.
    drag({100, 500}, {0, -40});
    dontSee("删除本条记录");
    tap("更多");
    tap("删除本条记录");
    // The row leaves the list and the store together: ten less one is nine in both.
    EXPECT_EQ(rowCount(), 9);
    EXPECT_EQ(ZQHomeListDBManager::loadCacheArticleCount(), 9);
    pullToRefresh();
    // A full page of ten comes back, so another article has filled the place and the removed one
    // stays away.
    EXPECT_EQ(rowCount(), 10);
    dontSee(news);
}

// Four starts in a row. A kill in the reader leads to the shelf while the switch is off, and back
// into 秋 once it is on. After the reader has been closed properly, the next start shows the shelf
// although the switch is still on.
TEST_F(HomeTab, TheLastBookComesBackAfterAKillOnlyWhenThatIsChosen) {
    life([&] {
        launch();
        read("春");
        kill();
    });
    life([&] {
        launch();
        see("添加图书"); // the shelf
        read("秋");
        tap({187, 333}); // calls the bars
        tap("设置");
        tap("其他更多设置");
        tap(&first<UISwitch>()); // 自动打开上次阅读书籍
        kill();
    });
    life([&] {
        launch();
        EXPECT_EQ(bookInReader(), "秋");
        pass(4);
        closeReader();
    });
    life([&] {
        launch();
        see("添加图书");
    });
}

TEST_F(HomeTab, TheGuideWaitsForTheTabAndShowsOnce) {
    launch();
    // The notification arrives while the shelf is in front, so no guide may show until the tab is
    // opened. The first round expects one guide and taps it away; the second posts the same
    // notification and expects none.
    for (const int expected : {1, 0}) {
        open("sb://BookShelf");
        NotificationCenter::shared().post(HomeShowGuideNotification);
        EXPECT_TRUE(all<ZQHelperView>().isEmpty());
        tap("首页");
        ASSERT_EQ(all<ZQHelperView>().size(), expected);
        if (expected) tap({187, 300});
    }
}

TEST_F(HomeTab, SigningInWelcomesAndSubscribesTheFirstChannelsOnce) {
    // Without stored pushes, the dots below come from what the test itself does.
    seller.world().run("DELETE FROM pushes");
    launch();
    const auto chosen = [](const QString& type, const QString& id) {
        return QVariantMap{{"type", type}, {"msgId", id}, {"title", id}, {"description", ""}, {"icon", ""}};
    };
    // A bar stands between two channels, to show that the later subscription takes the channels
    // alone and keeps their order: 605,604.
    NotificationCenter::shared().post(
        AddTagOnHomePageNotification, nullptr,
        {{"bars", QVariantList{chosen("channel", "605"), chosen("bar", "5001"), chosen("channel", "604")}}});
    EXPECT_TRUE(hasDot(0));
    signInAs(standin::People::xu);
    EXPECT_FALSE(HomeMsgStore::isUserFirstLogin());
    EXPECT_EQ(HomeMsgStore::latestCustomMsgWithType("welcome").size(), 1);
    EXPECT_TRUE(HomeMsgStore::hasHomeMsg("bar", "5001")); // the guest's
    tap("首页");
    EXPECT_FALSE(hasDot(0));
    EXPECT_FALSE(first<MessageEntryButton>().hasDot());

    // Neither the other user nor the return of the first may subscribe again, so there is still a
    // single request afterwards. The size is asserted because the next line reads element 0.
    signInAs(standin::People::zhou);
    signInAs(standin::People::xu); // is welcomed back
    EXPECT_TRUE(first<MessageEntryButton>().hasDot());
    ASSERT_EQ(seller.requests("channelBatchSub").size(), 1);
    EXPECT_EQ(seller.requests("channelBatchSub")[0].parameter("cIds"), "605,604");
}

TEST_F(HomeTab, FollowingAChannelAndNewsInDiscoverSetTheirDots) {
    signInAs(standin::People::xu);
    tap("首页");
    // The shelf has to be in front while the channel is followed, since opening the first tab
    // clears its dot.
    open("sb://BookShelf");
    EXPECT_FALSE(hasDot(0));
    open("sb://BookStore/ChannelDetailController", {{"channelID", "601"}});
    tap("关注");
    EXPECT_TRUE(hasDot(0));
    EXPECT_TRUE(HomeMsgStore::hasHomeMsg("channel", "601"));

    NotificationCenter::shared().post(DiscoverAddTagOnHomePageNotification);
    EXPECT_TRUE(hasDot(3));
    NotificationCenter::shared().post(DiscoverClearTagOnHomePageNotification);
    EXPECT_FALSE(hasDot(3));
}
