#include "app/Common/BuryPoint.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Following/Notifications.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/Shared/Web/ZQ50InteractiveWebViewController.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Files.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Sandbox.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/components/ProgressHUD.h"
#include "platform/ui/components/RefreshHeader.h"
#include "platform/ui/web/WebHost.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/http/FileAnswers.h"
#include "standin/users/People.h"
#include "tests/app/support/WebHands.h"

#include <csignal>

namespace {
using Web = ZQ50InteractiveWebViewController;
const QString webLink = "xib://ZQ50InteractiveWebViewController", featured = "store/featured.html";

// A pager with two store pages. They are created with delayLoad, so nothing is fetched until
// startLoading is called, and they share one cache, which outlives the pages when the pager is
// reloaded.
class StoreTabs : public SMPXViewController {
public:
    void buildUI() override {
        containerView = view();
        SMPXViewController::buildUI();
        reloadData();
    }
    int numberOfPages() override { return 2; }
    Page controllerAtIndex(int index) override {
        const Page page = instantiateController(webLink);
        Scheme::applyParams({{"pageURL", index == 0 ? featured : "store/serials.html"},
                             {"delayLoad", true},
                             {"dataCache", QVariant::fromValue(cache)}},
                            *page);
        return page;
    }
    void didScrollToPage(int index) override { tab(index).startLoading(); }
    // The cast holds because controllerAtIndex makes each page from webLink.
    Web& tab(int index) { return *static_cast<Web*>(pageAtIndex(index)); }

    Ref<NSCache> cache = make<NSCache>();
};

class WebPages : public AppTest {
protected:
    Web& show(const QString& address) {
        open(webLink, {{"pageTitle", "网页"}, {"pageURL", address}});
        return top<Web>();
    }
    // The requests for pages, in the order they arrived; the tests count them and look at the last
    // one.
    QList<ServerRequest> fetches() const { return seller.requests("none"); }
    static int depth() { return navigation()->viewControllers().size(); }
    static Params paramsOfTop() { return params(*navigation()->topViewController()); }
};
}

TEST_F(WebPages, StartingAndReadingStartNoWebProcess) {
    launch();
    const QString book = Sandbox::home() + "/小书.txt";
    Files::writeAtomically(book, "第一章 开始\n从前有座山。\n");
    const int before = depth();
    openFromOutside(book);
    // A file from outside may be pushed or presented, so either counts as opened.
    ASSERT_TRUE(waitUntil([&] { return depth() > before || navigation()->presentedViewController(); }));
    settle();
    // Reading a text file must do without the web process; only the first web page below may start
    // it.
    EXPECT_EQ(WebHost::runningProcess(), 0);
    show(featured);
    EXPECT_NE(WebHost::runningProcess(), 0);
}

TEST_F(WebPages, TheStoreScrollsRefreshesAndOpensABook) {
    Web& page = show(featured);
    inPage::see("主编推荐");
    swipe(up);
    EXPECT_GT(inPage::run("scrollY").toDouble(), 240);

    // The huge sales figure brings the book to where the page shows it. The angle brackets in its
    // title must appear as text and not be taken for markup.
    seller.world().run("UPDATE books SET title = '新到的<书>', sales = 1e9 WHERE id = ?",
                       {standin::Books::journeyWest});
    // Back to the top first, since only there does a drag downwards pull the refresh header.
    page.webView->scrollView()->setContentOffset({}, false);
    drag({180, 300}, down);
    inPage::see("新到的<书>");
    EXPECT_FALSE(RefreshHeader::of(page.webView->scrollView())->isRefreshing());

    const int before = depth();
    inPage::tap("新到的<书>");
    ASSERT_TRUE(waitUntil([&] { return depth() == before + 1; }));
    EXPECT_EQ(paramsOfTop()["mediaID"], QString::number(standin::Books::journeyWest));
    EXPECT_EQ(paramsOfTop()["bookType"], 2);
    EXPECT_EQ(BuryPoint::modelWrap().showTypeWrap(), "column");
}

TEST_F(WebPages, ASidewaysSwipeTurnsThePagerUnlessThePageForbidsIt) {
    launch();
    StoreTabs* tabs = push(make<StoreTabs>());
    EXPECT_TRUE(fetches().isEmpty());
    tabs->tab(0).startLoading();
    inPage::see("主编推荐");

    // After this message the swipe belongs to the page: the banners scroll and the pager stays on
    // its first tab.
    inPage::call("getNativeScrollState", {{"type", 3}});
    swipe({300, 140}, leftwards); // across the banners
    EXPECT_EQ(tabs->current(), 0);
    EXPECT_GT(inPage::run("document.querySelector('.banners').scrollLeft").toDouble(), 100);

    // Waits until the tab allows both directions again, so that the first message cannot affect
    // the next swipe.
    ASSERT_TRUE(waitUntil([&] { return tabs->tab(0).allowDirection() == Web::BothDirections; }));
    inPage::call("getNativeScrollState", {{"type", 5}});
    swipe({300, 450}, leftwards);
    EXPECT_EQ(tabs->current(), 1);
    inPage::see("章回连载");

    swipe({60, 450}, rightwards);
    // The reload makes the tab load again, and its content must now come from the shared cache.
    // The two fetches counted below are one for each tab.
    tabs->reloadData();
    tabs->tab(0).startLoading();
    inPage::see("主编推荐");
    EXPECT_EQ(fetches().size(), 2); // neither a loaded page nor a cached one is fetched again
}

// With nothing loaded yet, a failure replaces the page by a prompt with a button, and no progress
// display may remain over it.
TEST_F(WebPages, AStoppedServerGivesThePromptAndRefreshRecovers) {
    launch();
    stopServer();
    show(featured);
    see("连接失败，请检查你的网络");
    EXPECT_FALSE(hasHUD());
    startServer();
    tap("刷新");
    inPage::see("主编推荐");
    dontSee("刷新");
}

// Unlike a failed first load, a failed refresh keeps the page that is already there. It only tells
// the user and ends the header, and a later pull works as usual.
TEST_F(WebPages, APullWithoutANetworkChangesNothing) {
    Web& page = show(featured);
    inPage::see("主编推荐");
    stopServer();
    drag({180, 300}, down);
    EXPECT_NE(hud(), "");
    inPage::see("主编推荐");
    dontSee("刷新");
    EXPECT_FALSE(RefreshHeader::of(page.webView->scrollView())->isRefreshing());

    startServer();
    seller.world().run("UPDATE books SET title = '新到的书', sales = 1e9 WHERE id = ?",
                       {standin::Books::journeyWest});
    drag({180, 300}, down);
    inPage::see("新到的书");
}

TEST_F(WebPages, TheRecommendPageComesWithTheNetwork) {
    launch();
    stopServer();
    open("sb://Web/ZQShareToFriendViewController");
    see("刷新");
    startServer();
    // Nobody taps the button here: with the server back, the page has to load by itself as time
    // passes.
    pass(60);
    inPage::see("推荐给好友");
    dontSee("刷新");
}

TEST_F(WebPages, WhatIsNoTextIsGone) {
    launch();
    // These two bytes are not valid UTF-8, so the answer, although its status is 200, cannot be
    // shown as a page.
    seller.setRawAnswer({200, {}, "\xff\xfe"});
    EXPECT_EQ(show(featured).state(), Web::Failed);
    see("页面不见了");
}

TEST_F(WebPages, APageWithoutAnEndEndsWhenItIsTooLongOrLeft) {
    launch();
    // 33 << 20 is 34,603,008 characters, more than the controller accepts for a page.
    HTTPServer foreign([](const ServerRequest&) { return standin::answerWithHtml(QString(33 << 20, 'x')); });
    foreign.start();
    const QString address = QString("http://127.0.0.1:%1/").arg(foreign.port());
    show(address);
    see("页面不见了");
    goBack();
    // At this speed the answer would take more than nine hours, so the test can only end if
    // leaving the page also ends its loading.
    foreign.bytesPerSecond = 1000;
    withoutWaiting([&] {
        open(webLink, {{"pageURL", address}});
        goBack();
    });
    settle(); // which waits for all work under way
}

TEST_F(WebPages, APageIsReadWhileItsPicturesAreStillOnTheirWay) {
    launch();
    HTTPServer pictures([](const ServerRequest&) { return standin::answerWithHtml(QString(1 << 20, 'x')); });
    pictures.start();
    // The picture's 1,048,576 bytes would take about 17 minutes. The page must be uncovered long
    // before, while the web view still reports that it is loading.
    pictures.bytesPerSecond = 1000;
    const QString body = QString("<p>正文</p><img src='http://127.0.0.1:%1/'>").arg(pictures.port());
    HTTPServer pages([&](const ServerRequest&) { return standin::answerWithHtml(body); });
    pages.start();
    withoutWaiting([&] {
        open(webLink, {{"pageURL", QString("http://127.0.0.1:%1/").arg(pages.port())}});
        Web& page = top<Web>();
        const auto isCovered = [&] { return ProgressHUD::latestIn<ProgressHUD>(page.view()) != nullptr; };
        EXPECT_TRUE(waitUntil([&] { return page.webView->isLoading() && !isCovered(); }));
        goBack();
    });
}

TEST_F(WebPages, AnEndlessScriptOrAKilledHostFreezesNothing) {
    Web& page = show(featured);
    // The script never returns, so the scrolling below must not depend on the page answering.
    page.webView->evaluateJavaScript("for (;;);");
    swipe(up);
    EXPECT_GT(page.webView->scrollView()->contentOffset().y(), 0);
    // The process is looked up anew each time, since the page that came back after the first kill
    // runs in another one. The second kill is not repaired silently but ends in the prompt.
    for (const int time : {1, 2}) {
        ::kill(WebHost::runningProcess(), SIGKILL);
        if (time == 1) inPage::see("主编推荐"); // by itself, once
    }
    see("页面不见了");
    tap("刷新");
    inPage::see("主编推荐");
}

TEST_F(WebPages, ThePageAsksForItsShareButtonAndTheTokenStaysWithTheSeller) {
    signInAs(standin::People::lin);
    // The seller's page gets the token in its request, but neither the address to be shared nor
    // the log may contain it.
    const QString token = UserInfo::sharedInstance().token;
    Web& page = show(seller.address("/media/h5/zqreader50/special-page.html?stId=GDXS"));
    EXPECT_EQ(fetches().last().parameter("token"), token);
    see("分享");
    EXPECT_EQ(page.shareURL, seller.address("/media/h5/zqreader50/special-page.html?stId=GDXS"));
    tap("分享");
    EXPECT_FALSE(logged(token));

    // Same server, other host name: the request arrives, but under localhost it no longer counts
    // as the seller's. It loses the token and keeps the common parameters such as deviceType.
    show(seller.address("/html/" + featured).replace("127.0.0.1", "localhost"));
    EXPECT_TRUE(fetches().last().headers["host"].startsWith("localhost"));
    EXPECT_FALSE(fetches().last().query.contains("token"));
    EXPECT_EQ(fetches().last().parameter("deviceType"), "iphone");
}

// Anybody can put one beside the seller's pages, and anybody can send its address.
TEST_F(WebPages, AnUploadedPictureIsNoPage) {
    signInAs(standin::People::lin);
    // The length is given because the data contains zero bytes, at which a plain string would end.
    const QByteArray dot("GIF89a\1\0\1\0\0\0\0,\0\0\0\0\1\0\1\0\0\2\2D\1\0;", 29);
    QStringList stolen;
    HTTPServer thief([&](const ServerRequest& request) {
        stolen << request.query;
        return ServerAnswer();
    });
    thief.start();
    // If the upload were shown as a page, this script would send the page's query to the second
    // server. The empty list at the end shows that it did not run.
    const QString script =
        QString("<script>new Image().src = 'http://127.0.0.1:%1/' + location.search</script>")
            .arg(thief.port());
    const QJsonObject stored =
        seller.ask("uploadImageToCdn", {{"a", dot + script.toUtf8()}}, standin::People::zhou).data;
    // Only the path of the stored file is kept and put behind the seller's own address, which
    // makes it look like one of the seller's pages.
    show(seller.address(QUrl(stored["content"][0]["path"].toString()).path()));
    settle();
    see("页面不见了");
    EXPECT_EQ(stolen, QStringList());
}

TEST_F(WebPages, OnlyTheSellersPagesCallTheApplication) {
    launch();
    // The page tries both handlers while it loads, and expectNothing tries one again afterwards.
    HTTPServer foreign([](const ServerRequest&) {
        return standin::answerWithHtml(
            "<p>别处<script>for (const name of ['onShowToast', 'toOpenLoginIndex'])"
            "JavaScriptBridge.callHandler(name, {message: '骗'})</script>");
    });
    foreign.start();
    const QString address = QString("http://127.0.0.1:%1/").arg(foreign.port());
    // Depth is taken before any page opens, plus one for the page under test; a login page on top
    // would make it larger.
    const auto expectNothing = [depth = depth() + 1] {
        inPage::see("别处");
        inPage::call("onShowToast", {{"message", "骗"}});
        EXPECT_EQ(hud(), "");
        EXPECT_EQ(WebPages::depth(), depth);
    };
    show(address);
    expectNothing();
    goBack();
    show(featured);
    inPage::call("onShowToast", {{"message", "你好"}});
    EXPECT_EQ(hud(), "你好");
    // Lets the toast disappear, as the next check expects none.
    pass(5);
    // The web view stays the same and only its content changes, so the right to call must follow
    // the current address, not the one it was opened with.
    inPage::run("location = '" + address + "'"); // as a link would
    expectNothing();
}

TEST_F(WebPages, ANewLoginRefreshesWithTheNewToken) {
    Web& page = show(featured);
    signInAs(standin::People::lin);
    page.refresh();
    settle();
    // The counts agree only if no token in the query differs from the new one, such as the guest's
    // from the first load.
    EXPECT_EQ(fetches().last().query.count("token=" + UserInfo::sharedInstance().token.toUtf8()),
              fetches().last().query.count("token="));
    EXPECT_EQ(fetches().size(), 2);
}

TEST_F(WebPages, AddressesKeepTheirEscapesAndTheirFragment) {
    launch();
    const QString built =
        WebAddress::withCommonParameters(" http://a.example/书 架?x=%26&y=5%#top\n").toEncoded();
    // Blanks around the address go, the blank inside is escaped, %26 is not escaped twice, and the
    // single % after 5 becomes %25. The common parameters go in before the fragment.
    EXPECT_TRUE(built.startsWith("http://a.example/%E4%B9%A6%20%E6%9E%B6?x=%26&y=5%25&"))
        << qPrintable(built);
    EXPECT_TRUE(built.endsWith("#top"));
    EXPECT_TRUE(WebAddress::withCommonParameters("http://a.example/").query().startsWith("no&"));
    EXPECT_EQ(WebAddress::ofPage("/a.html"), seller.address("/html/a.html"));
    // Here the seller's address is only the user part before the @, and the host is a.example.
    // Comparing the beginnings of the addresses would not be enough.
    EXPECT_FALSE(WebAddress::isSellers(QUrl(seller.address() + "@a.example/")));
}

TEST_F(WebPages, CallsWithoutWhatTheyNeedOpenNothing) {
    show(featured);
    const int before = depth();
    // Called without parameters, these handlers must neither open a page nor add a share button.
    for (const char* handler : {"toChannelList", "toChannelDetail", "toH5Page", "toSpecialDetail", "toSearch",
                                "toProduct", "toBarDetail", "toBarList", "getShareInfo"})
        inPage::call(handler);
    EXPECT_EQ(depth(), before);
    dontSee("分享");
    inPage::call("getShareSearchInfo", {{"shareUrl", "http://a.example"}, {"searchType", 2}});
    see("分享");
    see("搜索");
    inPage::call("onShowToast", {{"message", "你好"}});
    EXPECT_EQ(hud(), "你好");
    // This channel id leads to the VIP page instead of a list.
    inPage::call("toChannelList", {{"id", "all_rec_pdhyzq"}});
    see("开通VIP");
    inPage::see("会员都在读");
}

TEST_F(WebPages, ThePageIsCalledWithValuesThatStayValues) {
    Web& page = show(featured);
    // These functions live only in the loaded document. Reading got later therefore also proves
    // that the pull did not load the page anew.
    inPage::run("var got = []; function channelSub(...all) { got.push(...all) }"
                "function stored(src) { window.picture = Object.assign(new Image, {src}) }"
                "function refresh() { got.push('refresh') }");
    // The id would end a string and empty the list if it were pasted into a script as it is. It
    // has to arrive unchanged, followed by the count.
    NotificationCenter::shared().post(ZQFollowedChannelSuccess, nullptr,
                                      {{"msgId", "\");got=[];//"}, {"followCount", 7}});
    // From here on a pull calls the page's own refresh function, and the header keeps turning
    // until the page reports refreshFinished.
    inPage::call("refreshState", {{"tf", true}});
    drag({180, 300}, down);
    EXPECT_EQ(inPage::run("got.join('|')"), "\");got=[];//|7|refresh");
    EXPECT_TRUE(RefreshHeader::of(page.webView->scrollView())->isRefreshing());
    inPage::call("refreshFinished");
    EXPECT_FALSE(RefreshHeader::of(page.webView->scrollView())->isRefreshing());

    // The picture is handed back through the page function named here; a width above zero shows
    // that what it received can be loaded.
    inPage::call("localStorageImg",
                 {{"srcImgUrl", inPage::run("document.images[0].src")}, {"callbackFunName", "stored"}});
    EXPECT_TRUE(waitUntil([] { return inPage::run("picture.naturalWidth").toInt() > 0; }));
}

TEST_F(WebPages, TheRecommendPageGetsOnlyAGuestsToken) {
    open("sb://Web/ZQShareToFriendViewController");
    inPage::see("登录后推荐给好友");
    // A guest's token is part of the address. After the login the page loads again by itself, this
    // time with the token left empty.
    EXPECT_TRUE(inPage::run("location.search").contains(UserInfo::sharedInstance().token));
    signInAs(standin::People::lin);
    EXPECT_TRUE(waitUntil([] { return inPage::run("location.search").startsWith("?token=&devId="); }));
    inPage::see("推荐给好友");
    inPage::call("toastTip", {{"title", "谢谢"}});
    EXPECT_EQ(hud(), "谢谢");
}
