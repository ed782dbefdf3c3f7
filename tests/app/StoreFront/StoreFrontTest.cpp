/*
 * Drives the store tab, whose pages are web pages inside a native pager, from loading and
 * scrolling to the pages that its entries open. Steps on web content go through inPage, those on
 * native views through the plain helpers. A test enters the store first, unless it is about the
 * loading itself.
 */
#include "app/BookStore/Front/StoreFrontController.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/web/WebHost.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "tests/app/support/WebHands.h"

namespace {
class StoreFront : public AppTest {
protected:
    // Waits for text of the web page, as the tab is there before its content. The controller is
    // returned by reference and belongs to the app.
    StoreFrontController& enter() {
        launch();
        tap("书城");
        inPage::see("主编推荐");
        return top<StoreFrontController>();
    }
    // 1 means that nothing lies above the root page.
    static int depth() { return navigation()->viewControllers().size(); }
};
}

TEST_F(StoreFront, NoWebProcessStartsBeforeTheTabIsChosen) {
    launch();
    // 0 stands for no web process, so a start that stays out of the store does not pay for one.
    EXPECT_EQ(WebHost::runningProcess(), 0);
    tap("书城");
    inPage::see("主编推荐");
    EXPECT_NE(WebHost::runningProcess(), 0);
    EXPECT_EQ(seller.requests("none").size(), 1); // the other pages wait
}

TEST_F(StoreFront, ScrollsRefreshesAndLeadsToABookAndItsTrial) {
    enter();
    swipe(up);
    EXPECT_GT(inPage::run("scrollY").toDouble(), 240);
    // The title changes only after the page has loaded, so finding it below proves that the drag
    // has fetched the page anew.
    seller.world().run("UPDATE books SET title = '新到的书', sales = 1e9 WHERE id = ?",
                       {standin::Books::journeyWest});
    // The page was scrolled by the swipe, and pulling refreshes only from the top.
    first<UIWebView>().scrollView()->setContentOffset({}, false);
    drag({180, 330}, down);
    inPage::tap("新到的书");
    tap("试读");
    top<ZQBaseReaderViewController>();
}

TEST_F(StoreFront, LeadsToTheCommunityTheSubHomeAndTheWallet) {
    enter();
    // Only the first pair needs its type spelled out; the braces after it are read as the same
    // type.
    for (const auto& [entry, page] : {std::pair("友", "CommunityViewController"),
                                      {"荐", "SubHomeController"},
                                      {"包", "ZQMyWalletViewController"}}) {
        inPage::tap(entry);
        EXPECT_TRUE(waitUntil([&] { return navigation()->topViewController()->inherits(page); })) << page;
        goBack();
    }
}

TEST_F(StoreFront, SwipesAndTitlesTurnThePagerUnlessThePageForbidsIt) {
    StoreFrontController& store = enter();
    // With type 3 the page keeps sideways swipes to itself and the pager stays at 0. With type 4
    // the same swipe turns it to 1.
    inPage::call("getNativeScrollState", {{"type", 3}});
    swipe({300, 480}, leftwards);
    EXPECT_EQ(store.current(), 0);
    inPage::call("getNativeScrollState", {{"type", 4}});
    swipe({300, 480}, leftwards);
    EXPECT_EQ(store.titles->selectedSegmentIndex(), 1);
    tap("纸书");
    inPage::see("纸书热卖");
    swipe({60, 480}, rightwards);
    inPage::see("章回连载");
    tap("书架");
    tap("书城");
    inPage::see("章回连载");
    // Counted after leaving the tab and coming back, so a page loaded anew by the return would
    // raise the number above four.
    EXPECT_EQ(seller.requests("none").size(), 4);
}

TEST_F(StoreFront, SearchOpensAndTheCartCounts) {
    enter();
    tap("纸书");
    tap("搜索");
    see("请输入您要搜索的关键词");
    see("纸书"); // are searched for
    tap("取消");
    CartObserverBusiness::observer().updateEBookCartCount(7);
    see("7");
    tap("购物车");
    see("空空如也怎么能忍？");
}

TEST_F(StoreFront, WithoutAServerItShowsThePromptAndRefreshRecovers) {
    launch();
    stopServer();
    tap("书城");
    see("连接失败，请检查你的网络");
    startServer();
    tap("刷新");
    inPage::see("主编推荐");

    // Each page recovers by itself: the first one has loaded, and the second still needs its own
    // prompt and refresh.
    stopServer();
    tap("连载");
    see("连接失败，请检查你的网络");
    startServer();
    tap("刷新");
    inPage::see("章回连载");
}

TEST_F(StoreFront, ABlockWithoutTabsIsTheServersFault) {
    launch();
    // The answer arrives, but its tab has a title and nothing else, so the prompt has to name the
    // server and not the network.
    seller.setReply("block", {{{"block", R"({"tabs": [{"title": "精选"}]})"}}});
    tap("书城");
    see("抱歉，服务器故障，请稍后重试");
}

// A dead link is a logged error, which fails the test.
TEST_F(StoreFront, NoTapIsADeadLink) {
    enter();
    for (const char* entry : {"重读古典", "类", "榜", "免"}) {
        inPage::tap(entry);
        // Depth 2 shows that the entry opened a page; the images show that this page has content
        // too. Going back is needed because the next entry stands on the store page.
        ASSERT_TRUE(waitUntil([] { return depth() == 2; })) << entry;
        ASSERT_TRUE(waitUntil([] { return inPage::run("document.images.length").toInt() > 0; })) << entry;
        goBack();
    }
    inPage::call("toArticlePage", {{"id", "880001"}});
    see("红楼梦里的一场雪");
    goBack();
    inPage::tap("V");
    tap("VIP书单");
    see("VIP书单：远方与冒险");
}
