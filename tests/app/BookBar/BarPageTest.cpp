#include "tests/app/BookBar/BarVisitor.h"

#include "app/BookBar/Bar/ApplyBarMasterController.h"
#include "app/BookBar/Bar/BarLinks.h"
#include "app/BookBar/Members/MemberListController.h"
#include "app/BookStore/Detail/Page/BookDetailController.h"
#include "app/Common/Owner.h"
#include "app/Links/BarPages.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/Shared/Posts/HotPostCells.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/photos/PhotoBrowser.h"
#include "standin/books/Books.h"
#include "standin/posts/Posts.h"

namespace {
struct BarPage : BarVisitor {
    static QString membersLine(qint64 count) { return QString("成员：%1").arg(count); }
    static QString joinTitle() { return first<BarHeaderView>().joinButton->title(); }
    static bool loginShows() { return navigation()->topViewController()->inherits("ZQLoginController"); }
    // Each post is an hour older than the one before, so the order is known: "第0天" is the newest
    // and belongs at the top.
    void addPosts(qint64 bar, int count) {
        for (int number = 0; number < count; ++number)
            seller.world().insert("posts", {{"barId", bar},
                                            {"userId", People::ye},
                                            {"content", QString("第%1天").arg(number)},
                                            {"changed", seller.world().hoursAgo(number)}});
    }
};
}

TEST_F(BarPage, TheReadersButtonOpensTheBooksBarAndBackReturnsToTheSamePage) {
    signInAs(People::lin);
    tap("唐诗三百首");
    // Turns three pages, so that coming back to the start of the book would be noticed.
    for (int page = 0; page < 3; ++page)
        tap({330, 330});
    ZQReaderViewController& reader = top<ZQReaderViewController>();
    const auto shownText = [&] {
        const auto& content = reader.contentViewController;
        return content->kernel()->getContentByPage(*content->currentPageView()->page());
    };
    const QString page = shownText();
    tap({187, 330});
    tap(reader.controls->topToolBar->bookBarBtn);
    pass(1);
    EXPECT_EQ(barPage().barID, QString::number(Bars::poetry));
    dontSee("主题帖");
    goBack();
    // Compares addresses: it must be the same reader, not a new one opened at the same book.
    EXPECT_EQ(&top<ZQReaderViewController>(), &reader);
    EXPECT_EQ(shownText(), page);
}

TEST_F(BarPage, APostThatTurnsOutToBeDeletedLeavesTheList) {
    signInAs(People::lin);
    openBar(Bars::redChamber);
    // Deleted after the list was loaded, so the app learns of it only when the post is opened.
    seller.world().run("DELETE FROM posts WHERE id = ?", {standin::Posts::discussed});
    tap("第三遍读，才看懂了探春");
    see("贴子被删除");
    goBack();
    see("在江南的园子里走了一天");
    dontSee("第三遍读，才看懂了探春");
}

TEST_F(BarPage, APostFindsItsPlaceAlsoWhenItsPageIsLeftBeforeItIsPinned) {
    signInAs(People::shen);
    openBar(Bars::redChamber);
    // Looks up the list's first row anew on each call, as pinning may have rebuilt the rows.
    const auto isFirst = [] {
        const auto first = refIn<BarPostListModel>(barPage().proxy->cellViewModels.first()->model);
        return first->mediaDigestId == standin::Posts::discussed;
    };
    EXPECT_FALSE(isFirst());
    tap("第三遍读，才看懂了探春");
    see("置顶");
    // The delay makes sure that the page is left before the answer to the pinning arrives; the
    // list below must take the change all the same.
    seller.server.delay = 1;
    withoutWaiting([] {
        tap("置顶");
        goBack();
        EXPECT_TRUE(waitUntil([] { return top<UIViewController>().inherits("ZQBookBarViewController"); }));
    });
    settle();
    EXPECT_TRUE(isFirst());
}

TEST_F(BarPage, PostsComeByFiftyAndOnceAlsoAfterAFailureAndARefresh) {
    constexpr qint64 bar = 5100;
    openSquare();
    tap(the("更多").near("热门书吧"));
    scrollToEnd();
    tap("二十四节气");
    see("您是第一个发贴的人，内容越精彩奖励越丰厚哦！");
    // In pages of 50, 120 posts give 50, 100 and 120 rows.
    addPosts(bar, 120);
    drag({187, 200}, {0, 300});
    EXPECT_EQ(barPage().proxy->cellViewModels.size(), 50);

    // The refused second page must neither drop the 50 rows nor be skipped: the retry brings
    // exactly rows 51 to 100.
    seller.setReply("queryArticleListV2", {{}, 200, "忙"});
    scrollToEnd();
    EXPECT_EQ(barPage().proxy->cellViewModels.size(), 50);
    seller.clearReply("queryArticleListV2");
    tap("加载失败，点击重试");
    EXPECT_EQ(barPage().proxy->cellViewModels.size(), 100);
    EXPECT_NE(seller.requests("queryArticleListV2").last().parameter("lastVisitDateMsec"), "");
    scrollToEnd();
    QStringList posts = listed(*barPage().proxy, "content");
    EXPECT_EQ(posts.size(), 120);
    // removeDuplicates() returns how many entries it took out, so 0 means no post came twice
    // across the pages.
    EXPECT_EQ(posts.removeDuplicates(), 0);
    EXPECT_FALSE(barPage().hasMoreData());

    const QPointF place = barPage().tableView->contentOffset();
    signInAs(People::lin);
    // Signing in must not move the list away from where the reader was.
    EXPECT_EQ(barPage().tableView->contentOffset(), place);

    barPage().loadData({});
    settle();
    // A refresh starts over with the first page, hence 50 rows again.
    EXPECT_EQ(barPage().proxy->cellViewModels.size(), 50);
    EXPECT_TRUE(isInSight("第0天"));

    // A refresh that fails must leave the page usable: posting stays possible, and the next scroll
    // still loads rows 51 to 100.
    stopServer();
    drag({187, 200}, {0, 300});
    startServer();
    EXPECT_TRUE(dynamic_cast<UIButton&>(*see("发贴")).isEnabled());
    scrollToEnd();
    EXPECT_EQ(barPage().proxy->cellViewModels.size(), 100);
}

TEST_F(BarPage, ALongBriefUnfoldsUntilThePageIsLeft) {
    openBar(Bars::redChamber);
    dontSee("展开");
    goBack();
    // Six characters sixteen times make 96, too long for the folded header; the original brief
    // fits and offers no button.
    seller.world().update("bars", Bars::redChamber, {{"brief", QString("满纸荒唐言。").repeated(16)}});
    enterBar("红楼梦");
    const double folded = first<BarHeaderView>().height();
    tap("展开");
    EXPECT_GT(first<BarHeaderView>().height(), folded + 30);
    see("收起");
    tap("成员：");
    goBack();
    see("展开");
    EXPECT_EQ(first<BarHeaderView>().height(), folded);
}

TEST_F(BarPage, TheLevelTipTheBooksAndThePicturesOpen) {
    enterBar("红楼梦");
    tap(first<BarHeaderView>().titleImageView);
    see("铂金吧主");
    tap(onScreen(first<BarHeaderView>().memberCountLabel.get()).center()); // only hides the tip
    dontSee("铂金吧主");

    tap(navigation()->topViewController()->navigationItem()->titleView());
    see("电子书");
    tap("纸质书");
    EXPECT_EQ(params(top<BookDetailController>())["mediaID"].toLongLong(), standin::Books::paperRedChamber);
    goBack();
    goBack();

    // Rows with pictures appear only once scrolled into view. The loop ends at the first one, so
    // the bar needs such a post.
    while (all<HotPostWithImageCell>().isEmpty())
        drag({187, 500}, up);
    tap(first<HotPostWithImageCell>().pictureView(0));
    EXPECT_GT(first<PhotoBrowser>().imageCount, 0);
}

TEST_F(BarPage, MembersComeByFiftyBelowTheirMasterWhoCanBeReported) {
    // With the members already there, 45 more fill the first page of 50, and scrolling has to
    // bring any that are left.
    for (int number = 0; number < 45; ++number)
        seller.world().insert(
            "barMembers", {{"barId", Bars::redChamber},
                           {"userId", seller.world().insert("users", {{"nickName", "书友"}, {"avatar", ""}})},
                           {"status", standin::Standing::Member}});
    signInAs(People::lin);
    enterBar("红楼梦");
    tap("成员：");
    const auto& list = *top<MemberListController>().proxy;
    EXPECT_EQ(list.sections().value(0).sectionInfo, "吧主：");
    // The button to report stands only beside the master, which the target id confirms further
    // down.
    EXPECT_EQ(texts().count("投诉"), 1);
    tap("投诉");
    tap("广告");
    EXPECT_EQ(hud(), "投诉提交成功");
    EXPECT_EQ(seller.requests("addReport").last().parameter("targetId"), QString::number(People::shen));
    EXPECT_EQ(list.cellViewModels.size(), 50);
    scrollToEnd();
    EXPECT_EQ(list.cellViewModels.size(), membersOf(Bars::redChamber));
}

TEST_F(BarPage, JoiningCountsOneAndHoldsAndQuittingTakesTwoPresses) {
    life([&] {
        const qint64 members = membersOf(Bars::journeyWest);
        signInAs(People::zhou);
        enterBar("西游记");
        tap("加入");
        see(membersLine(members + 1));
    });
    life([&] {
        // Read again, as the count now includes zhou from the first life.
        const qint64 members = membersOf(Bars::journeyWest);
        enterBar("西游记");
        tap("已加入");
        // The first press only offers to quit, so nothing has changed on the server yet.
        EXPECT_EQ(membersOf(Bars::journeyWest), members);
        tap("退出");
        see(membersLine(members - 1));
        EXPECT_EQ(joinTitle(), "加入");
        EXPECT_EQ(membersOf(Bars::journeyWest), members - 1);
    });
}

TEST_F(BarPage, AGuestGetsTheLoginPageAndTheMasterStays) {
    openBar(Bars::redChamber);
    for (const char* button : {"加入", "发贴"}) {
        tap(button);
        pass(0.3);
        EXPECT_TRUE(loginShows()) << button;
        // Removes the login page without animation, so the next button is pressed on the bar
        // again.
        navigation()->popViewController(false);
    }
    signInAs(People::shen);
    tap("已加入");
    tap("退出");
    EXPECT_EQ(hud(), "吧主不能退出吧~");
    // The master is turned down in the app itself, without asking the server.
    EXPECT_TRUE(seller.requests("barMember").isEmpty());
}

TEST_F(BarPage, ARefusedOrFailedRequestLeavesTheButtonTrue) {
    signInAs(People::zhou);
    openBar(Bars::journeyWest);
    seller.setReply("barMember", {{}, 1, "今天不收人"});
    tap("加入");
    EXPECT_EQ(hud(), "今天不收人");
    EXPECT_EQ(joinTitle(), "加入");
    // Zhou is already a member here, so this covers quitting where the bar before covered joining.
    // In both cases the title must fall back to the true state.
    openBar(Bars::waterMargin);
    stopServer();
    tap("已加入");
    tap("退出");
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    EXPECT_EQ(joinTitle(), "已加入");
}

TEST_F(BarPage, TheHeaderCountsOnlyItsOwnBarsJoinsAndEachOnce) {
    signInAs(People::zhou);
    const qint64 members = membersOf(Bars::journeyWest);
    openBar(Bars::journeyWest);
    const auto other = make<BarDetailInfoModel>(), own = make<BarDetailInfoModel>();
    other->barId = QString::number(Bars::poetry);
    own->barId = QString::number(Bars::journeyWest);
    BarLinks::announce(JoinBarSuccessNotification, other);
    // Carries no bar at all. Neither this nor the other bar's join may change the count, and the
    // own bar's join, announced twice, adds just one.
    NotificationCenter::shared().post(JoinBarSuccessNotification);
    see(membersLine(members));
    BarLinks::announce(JoinBarSuccessNotification, own);
    BarLinks::announce(JoinBarSuccessNotification, own);
    see(membersLine(members + 1));
}

TEST_F(BarPage, OnlyTheFirstPublicationAfterAQuitAnnouncesAJoin) {
    signInAs(People::zhou);
    openBar(Bars::waterMargin);
    tap("已加入");
    tap("退出");
    int joins = 0;
    NotificationCenter::shared().addObserver(&barPage(), JoinBarSuccessNotification,
                                             [&](const Notification&) { ++joins; });
    // Publishing makes the reader a member again, so the first publication announces a join and
    // the second finds nothing to announce.
    for (int publication = 0; publication < 2; ++publication) {
        NotificationCenter::shared().post(PostActivitySuccessNotification);
        settle();
    }
    EXPECT_EQ(joins, 1);
}

TEST_F(BarPage, OneWayBackLeavesItWhileItLoads) {
    signInAs(People::xu);
    open("sb://BookShelf");
    const qsizetype depth = navigation()->viewControllers().size();
    seller.server.delay = 1;
    withoutWaiting([&] {
        openBarPage({.barId = "5003"});
        pass(0.5);
        // Half a second into an answer that takes one, so the page is still loading. A single
        // press must leave it, and the late answer may not bring it back.
        press(Qt::Key_Escape);
        pass(0.5);
        EXPECT_EQ(navigation()->viewControllers().size(), depth);
    });
}

TEST_F(BarPage, AStrangerJoinsFirstAndNeedsLevelTenToApply) {
    signInAs(People::xu);
    enterBar("西游记");
    tap("申请吧主");
    // Confirming joins the bar first and only then meets the level check, so the membership
    // remains though the application is refused.
    tap("确定");
    EXPECT_EQ(joinTitle(), "已加入");
    EXPECT_EQ(hud(), "亲，要到10级后才可申请吧主，快去升级，加油！");
}

TEST_F(BarPage, AnApplicationOpensOverNoOtherPage) {
    signInAs(People::chen);
    enterBar("西游记");
    // Chen quits first, so that applying has to start with a slow join during which the page can
    // be left.
    tap("已加入");
    tap("退出");
    seller.server.delay = 1;
    tap("申请吧主");
    withoutWaiting([] {
        tap("确定");
        navigation()->popViewController(false);
    });
    settle();
    EXPECT_FALSE(qobject_cast<ApplyBarMasterController*>(navigation()->topViewController()));
    // The join itself was sent and holds; only the form must not open over another page.
    EXPECT_EQ(standin::standingIn(seller.world(), Bars::journeyWest, People::chen),
              standin::Standing::Member);
}

TEST_F(BarPage, AnApplicationNeedsTenCharactersAndThenWaits) {
    signInAs(People::chen);
    enterBar("西游记");
    tap("申请吧主");
    const auto& form = top<ApplyBarMasterController>();
    type(form.textView, "一二三四五六七八九");
    // Nine characters are one too few; the tenth, typed below, completes the text.
    EXPECT_FALSE(form.submitButton->isEnabled());
    type("十");
    goBack();
    tap("申请吧主");
    see("一二三四五六七八九十"); // what was typed waits for another try
    // A refusal must keep the form and its text, so that a second press can send the same
    // application.
    seller.setReply("barMember", {{}, 1, "稍后再来"});
    tap("提交");
    EXPECT_EQ(hud(), "稍后再来");
    seller.clearReply("barMember");
    tap("提交");
    EXPECT_FALSE(first<BarHeaderView>().barManagerLabel->isUserInteractionEnabled());
    EXPECT_EQ(standin::standingIn(seller.world(), Bars::journeyWest, People::chen),
              standin::Standing::Applicant);
    pass(1);
    // Once the application is accepted, the draft kept for this reader and this bar is gone.
    EXPECT_TRUE(UserDefaults::standard().string(Owner::key("masterApplication 5003")).isEmpty());
}

TEST_F(BarPage, AnEntryActionRunsOnce) {
    signInAs(People::lin);
    open("xib://ZQBookBarViewController",
         {{"barID", "5001"}, {"comeFromWhere", int(BarEntry::BookPageToPost)}});
    see("投票贴");
    tap({187, 100});
    // A reload runs through the same loading as the first visit, but must not open the menu for
    // posting again.
    barPage().loadData({});
    settle();
    dontSee("投票贴");
}

TEST_F(BarPage, EveryBadAnswerEndsInItsPromptWithoutALoadingHUD) {
    signInAs(People::xu);
    const std::tuple<StandIn::Reply, QString, QString> answers[] = {
        {{{}, 25043}, "该吧已经被转移到火星", "该吧已经被转移到火星，无法被地球人看到"},
        {{{}, 25045}, "吧不存在", "亲，要到10级后才可创建吧，快去升级，加油！"},
        {{}, "服务器故障", ""},
        {{{{"bar", QJsonObject{{"barId", "1"}}}}}, "服务器故障", ""}};
    for (const auto& [reply, prompt, message] : answers) {
        seller.setReply("queryBarInfoV2", reply);
        openBar(Bars::redChamber);
        EXPECT_EQ(hud(), message);
        // Lets the message go first, so that a HUD found afterwards could only be one for loading.
        pass(4);
        see(prompt);
        EXPECT_FALSE(hasHUD());
        EXPECT_FALSE(static_cast<UIButton*>(see("发贴"))->isEnabled());
        goBack();
    }
    seller.clearReply("queryBarInfoV2");
    stopServer();
    openBar(Bars::redChamber);
    EXPECT_FALSE(hasHUD());
    startServer();
    // With the server back, the page recovers in place, without being opened again.
    tap("刷新");
    see("吧主：沈书瑶");
}
