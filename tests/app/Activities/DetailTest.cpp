/*
 * Plays through the page of a reading activity as a reader, a member and a guest: its
 * introduction, countdown, joining, paying, quitting and failed requests. Two clocks matter:
 * setClock() moves the phone's and world.setNow() the server's, and some tests set them apart on
 * purpose. Changes made through world or seller.ask() bypass the app, which then meets them at its
 * next request. Counting the seller's requests shows whether the app loaded, paid or joined, and
 * how often.
 */
#include "app/ReadingActivity/Detail/ActivityDetailOverviewCell.h"
#include "app/ReadingActivity/Detail/RewardRulesAlert.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "platform/core/Now.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UINib.h"
#include "platform/ui/input/Finger.h"
#include "platform/ui/photos/PhotoBrowser.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/Activities/ActivitySteps.h"

namespace {
struct ActivityPage : AppTest {
    static constexpr qint64 lin = standin::People::lin, zhou = standin::People::zhou;
    static constexpr qint64 poems = standin::Activities::poems, voyages = standin::Activities::voyages;
    standin::World& world = seller.world();

    void openActivity(qint64 post) { ActivitySteps::openActivity(*this, post); }
    // Takes the way through the bar by taps, where openActivity() goes straight to the page. The
    // guide of the search bar is marked as seen first, so that it does not cover what is tapped.
    static void enterActivity(const QString& bar, const QString& title) {
        ZQGlobal::setHasShowSearchBarGuideView(true);
        tap("发现");
        tap("书吧");
        tap(bar);
        tap(title);
        ActivitySteps::waitForIntroduction();
    }
    static bool isOnTop(const char* page) { return navigation()->topViewController()->inherits(page); }
    static ActivityDetailOverviewCell& overview() { return first<ActivityDetailOverviewCell>(); }
    // Joins the status and the four numbers with blanks, days first, for example "结束 01 02 03"
    // followed by the seconds.
    static QString countdown() {
        const auto& cell = overview();
        return QStringList{cell.statusLabel->text(), cell.dayLabel->text(), cell.hourLabel->text(),
                           cell.minuteLabel->text(), cell.secondLabel->text()}
            .join(' ');
    }
    qint64 timeOf(qint64 post, const char* column) {
        return standin::activityOfPost(world, post).number(column);
    }
    // Of the phone; it runs on from there.
    static void setClock(qint64 milliseconds) { setNow(QDateTime::fromMSecsSinceEpoch(milliseconds)); }
    // Counts all loads so far, so a test takes the number beforehand and compares.
    qsizetype loads() { return seller.requests("queryArticleInfoV2").size(); }
};
}

TEST_F(ActivityPage, AReaderOfTheBarSeesAllOfItAndCommentsAndPraises) {
    signInAs(zhou);
    enterActivity("每日共读", "每天一首诗，读到春天来");
    UIWebView& body = first<UIWebView>();
    const auto measure = [&](const QString& what) {
        return body.stringByEvaluatingJavaScript(what).toDouble();
    };
    // The view must reach down to the bottom edge of the third picture, or the introduction would
    // be cut off.
    EXPECT_GE(body.height(), measure("document.images[2].getBoundingClientRect().bottom"));

    // Hits a spot 20 below the upper edge of the first picture: its offset inside the web page is
    // added to where the web view stands on the screen.
    tap(onScreen(&body).topLeft() + QPointF(187, measure("document.images[0].offsetTop") + 20));
    see("1/3");
    swipe(leftwards);
    see("2/3");
    tap(QPointF(187, 333));
    seeGo("2/3");
    // Closing the browser at the second picture has to leave the page scrolled to that one, with
    // its upper edge 128 from the top. The tolerance allows for rounding while scrolling.
    EXPECT_NEAR(onScreen(&body).top() + measure("document.images[1].offsetTop"), 64 + 64, 1.5);

    see("39%"); // of the plan, as the ranking says it
    see("赞：5  评：4");
    dontSee("来自每日共读吧");
    tap(first<ZQInputBarView>().collect);
    see("赞：6  评：4");
    tap(first<ZQInputBarView>().textView);
    type("算我一个");
    press(Qt::Key_Return);
    see("算我一个");
    see("赞：6  评：5");
}

TEST_F(ActivityPage, TheCountdownReadsTheClockAlsoWhileTheTableScrolls) {
    openActivity(poems);
    const qint64 end = timeOf(poems, "endTime");
    // 26 hours are 1 day and 2 hours, which gives 01 02 03 with the 3 minutes. The 50 seconds on
    // top keep the minute from changing while the test runs.
    setClock(end - ((24 + 2) * 3600 + 3 * 60 + 50) * 1000LL);
    pass(1);
    EXPECT_TRUE(countdown().startsWith("结束 01 02 03")) << qPrintable(countdown());

    // The finger stays down until the end of the test, so the table is still being dragged when
    // the clock jumps. A countdown that stops during a drag would keep the old numbers.
    Finger finger;
    finger.press({187, 330});
    finger.moveTo({187, 300});
    finger.moveTo({187, 270});
    // A hundred days need three digits, while hours and minutes still show two.
    setClock(end - (100 * 86400 + 50) * 1000LL);
    pass(1);
    EXPECT_TRUE(ActivitySteps::page().tableView->isDragging());
    EXPECT_TRUE(countdown().startsWith("结束 100 00 00")) << qPrintable(countdown());
    finger.lift();
}

TEST_F(ActivityPage, ACountdownThatRunsOutLoadsUntilTheServerAgrees) {
    const qint64 coming = standin::Activities::coming, start = timeOf(coming, "startTime");
    openActivity(coming);
    EXPECT_TRUE(countdown().startsWith("开始 03"));
    const qsizetype before = loads();
    // For the phone the activity has begun, for the server it begins in 30 seconds. Each load
    // therefore still says that it is coming, and the countdown has to stand at zero.
    setClock(start + 5000);
    world.setNow(start - 30'000); // a little behind
    for (int second = 0; second < 5; ++second)
        pass(1);
    EXPECT_EQ(countdown(), "开始 00 00 00 00");
    EXPECT_GT(loads(), before);
    // One to three loads in five seconds are allowed: the page must ask again, but not at every
    // tick.
    EXPECT_LT(loads(), before + 4);

    // Now the server agrees, and one of the repeated loads must switch the countdown to the end of
    // the activity without any tap.
    world.setNow(start + 5000);
    pass(60);
    EXPECT_TRUE(countdown().startsWith("结束"));
    world.setNow(timeOf(coming, "endTime"));
    setClock(world.now());
    see("活动已结束");
    dontSee("参加活动");
}

TEST_F(ActivityPage, WhatOneReadsStaysInPlaceWhenItLoadsAnew) {
    openActivity(poems);
    UITableView& list = *ActivitySteps::page().tableView;
    // Scrolls 20 beyond the overview, so that the reader is inside the introduction when the page
    // loads again.
    const double overviewEnds = list.rectForRow({0, 0}).bottom() + 20;
    list.setContentOffset({0, overviewEnds});
    settle();
    const double place = onScreen(&first<UIWebView>()).top();
    const qsizetype before = loads();
    ActivitySteps::page().loadSilently();
    settle();
    EXPECT_GT(loads(), before);
    // The position must be exactly the same: rows that are rebuilt or measured anew must not push
    // the text away.
    EXPECT_EQ(onScreen(&first<UIWebView>()).top(), place);
}

TEST_F(ActivityPage, JoiningAFreeOneJoinsItsPlanAndQuittingUndoesIt) {
    signInAs(zhou);
    enterActivity("每日共读", "每天一首诗，读到春天来");
    dontSee("更多");
    tap("参加活动");
    EXPECT_EQ(hud(), "您已参与该活动！");
    see("11人参与");
    dontSee("参加活动");
    EXPECT_EQ(ZQReaderPlanManager::sharedReaderPlanManager().searchDBReadPlanProgress("1002").size(), 1);

    // The first round cancels and the second confirms. As the check at the start of each round
    // still finds zhou joined, cancelling is shown to change nothing.
    for (const char* answer : {"取消", "确定"}) {
        EXPECT_TRUE(standin::joinedActivityOf(world, zhou, standin::Plans::poems));
        tap("更多");
        tap("退出活动");
        tap(answer);
    }
    EXPECT_EQ(hud(), "您已退出该活动！");
    see("10人参与");
    see("参加活动");
    dontSee("更多");
    tap("《诗经》");
    EXPECT_TRUE(isOnTop("ReadPlanDetailController"));
}

TEST_F(ActivityPage, TheListOfTheOwnOnesHearsOfJoiningAndQuitting) {
    // The list is opened first and stays beneath the activity page. It must follow both changes
    // without being opened again.
    signInAs(zhou);
    open("sb://UserCenter_New/MyReadingActivityListVC");
    see("你还没有参加任何活动");
    openActivity(poems);
    ActivitySteps::waitForIntroduction();
    tap("参加活动");
    goBack();
    tap("每天一首诗，读到春天来");
    ActivitySteps::waitForIntroduction();
    tap("更多");
    tap("退出活动");
    tap("确定");
    goBack();
    see("你还没有参加任何活动");
}

TEST_F(ActivityPage, APaidPlanIsBoughtOnceAlsoWhenJoiningFails) {
    signInAs(zhou);
    // With nothing left to pay with, joining leads to the recharge page instead of the payment.
    standin::takeBells(world, zhou, standin::bellsOf(world, zhou).total(), "用完");
    enterActivity("外国文学", "这个月，我们出海");
    tap("参加活动");
    EXPECT_TRUE(isOnTop("RechargeViewController"));
    standin::giveBells(world, zhou, standin::Bell::Gold, 5000, "充值");
    goBack();
    pass(4);

    tap("参加活动");
    see("确认支付");
    // The price rises while the question about payment is open, so the confirmed price is out of
    // date and the purchase is refused.
    world.run("UPDATE books SET price = price + 100 WHERE price > 0");
    tap("确认支付");
    see("价格已变化，请重新购买");
    pass(4);

    // The purchase succeeds this time and only the joining after it fails. The next attempt must
    // go on from there and not ask for payment again.
    seller.setReply("joinActivity", {{}, 200, "服务器忙"});
    tap("参加活动");
    tap("确认支付");
    see("服务器忙");
    seller.clearReply("joinActivity");
    pass(4);
    tap("参加活动");
    EXPECT_EQ(hud(), "您已参与该活动！");
    EXPECT_EQ(seller.requests("buyReadPlan").size(), 2); // the first was refused
}

TEST_F(ActivityPage, ThePlanOfOneThatHasEndedMeanwhileIsNotPaid) {
    signInAs(zhou);
    openActivity(voyages);
    // The page was loaded before the end and still offers to join, so the app has to find out
    // about the end before it takes a payment.
    world.run("UPDATE activities SET endTime = ? WHERE postId = ?", {world.now() - 1000, voyages});
    tap("参加活动");
    see("活动已结束");
    dontSee("参加活动");
    goBack();

    openActivity(poems);
    // The request is made in the name of the post's author, whose id is looked up for it.
    seller.ask("delArticle", {{"mediaDigestId", poems}},
               world.number("SELECT userId FROM posts WHERE id = ?", {poems}));
    tap("参加活动");
    see("贴子被删除");
    // Neither the paid nor the free way to join the plan may have been tried for an activity that
    // has ended or been deleted.
    EXPECT_TRUE(seller.requests("buyReadPlan").isEmpty() && seller.requests("joinFreeReadPlan").isEmpty());
}

// Also here, by a payment whose answer was lost.
TEST_F(ActivityPage, APlanThatWasPaidMeanwhileIsNotPaidAgain) {
    signInAs(zhou);
    openActivity(voyages);
    // Buys the plan for zhou directly at the seller. The page was loaded before that, so the app
    // must learn of the purchase on the tap and join without offering a payment.
    seller.ask("buyReadPlan", {{"planId", standin::activityOfPost(world, voyages).number("planId")}}, zhou);
    tap("参加活动");
    EXPECT_EQ(hud(), "您已参与该活动！");
    EXPECT_EQ(ZQReaderPlanManager::sharedReaderPlanManager().searchDBReadPlanProgress("1002").size(), 1);
}

TEST_F(ActivityPage, APlanThatWasQuitIsNotJoinedAgain) {
    // The order matters: lin joins the plan, then the activity, and then leaves the plan alone,
    // which leaves a plan that was quit and may not be joined again.
    standin::joinPlan(world, lin, standin::Plans::poems);
    seller.ask("joinActivity", {{"mediaDigestId", poems}, {"type", 1}}, lin);
    seller.ask("quitReadPlan", {{"planId", standin::Plans::poems}}, lin);
    signInAs(lin);
    openActivity(poems);
    tap("参加活动");
    EXPECT_EQ(hud(), "退出计划后，不能再次加入该计划");
    EXPECT_TRUE(seller.requests("joinFreeReadPlan").isEmpty());
}

TEST_F(ActivityPage, ItsRulesAreWiderThanOtherAlerts) {
    const auto widthOf = [](const Ref<ZDAlertView>& alert) {
        alert->show();
        settle();
        alert->hide();
        settle();
        return alert->width();
    };
    const auto confirm = [] { return ZDAlertView::withConfirmTitle("提示", "好"); };
    launch();
    const double usual = widthOf(confirm());
    EXPECT_GT(widthOf(makeRewardRulesAlert()), usual);
    // Measured once more after the wide alert, since its width must not carry over to the alerts
    // shown later.
    EXPECT_EQ(widthOf(confirm()), usual);
}

TEST_F(ActivityPage, AGuestGetsTheLoginPage) {
    for (const auto& [post, text] : {std::pair{poems, "参加活动"},
                                     {poems, "《诗经》"},
                                     {standin::Activities::oldHomes, "查看我的奖励"}}) {
        openActivity(post);
        tap(text);
        EXPECT_TRUE(isOnTop("ZQLoginController")) << text;
        // The first step back leaves the login page, the second the activity, so each round starts
        // from the same place.
        goBack();
        goBack();
    }
}

TEST_F(ActivityPage, AfterReloadsEachTapOpensOnePage) {
    signInAs(zhou);
    openActivity(standin::Activities::oldHomes);
    // Reloading twice would show handlers that are added at every load: one tap would then open
    // several pages. The expected 3 are the root, the activity and the page just opened.
    pullToRefresh();
    pullToRefresh();
    for (const auto& [text, page] : {std::pair{"沈书瑶", "TheirsUserCenterController"},
                                     {"查看详情", "ReadPlanPlanViewController"},
                                     {"陈砚秋的头像", "TheirsUserCenterController"},
                                     {"排行榜", "ReadActivityRankViewController"},
                                     {"来自每日共读吧", "ZQBookBarViewController"}}) {
        tap(text);
        EXPECT_TRUE(isOnTop(page)) << text;
        EXPECT_EQ(navigation()->viewControllers().size(), 3);
        goBack();
    }
    // The members must not pile up with the reloads either.
    EXPECT_EQ(all<ActivityMemberView>().size(), 8);
}

TEST_F(ActivityPage, TheOverviewFollowsEachModel) {
    // One cell takes three models in turn, as happens when a table reuses it. Whatever one model
    // shows and the next does not need has to be hidden again.
    const auto cell = UINib::view<ActivityDetailOverviewCell>("ActivityDetailOverviewCell");
    put(cell, {0, 64, 375, 320});
    const auto show = [&](qint64 status, qint64 completion, const char* isCreator) {
        const auto post = make<BarPostListModel>();
        post->planActivityInfo = make<Activitylist>();
        post->planActivityInfo->status = status;
        post->planActivityInfo->completion = completion;
        post->planActivityInfo->isCreator = isCreator;
        cell->setModel(QVariant::fromValue(post));
        settle();
    };
    show(Activitylist::Ended, 70, "1");
    see("查看我的奖励>>");
    dontSee("举报");
    dontSee("秒");
    // At 69 the reward of an ended activity is not offered, while at 70 it was above. The report
    // button is there for this user and was missing for the creator.
    show(Activitylist::Ended, 69, "0");
    dontSee("查看我的奖励");
    see("举报");
    show(Activitylist::Running, 130, "0");
    see("秒");
    dontSee("活动已结束");
    see("活动完成130%");
    // The text may say 130%, but the bar is full at most and must not grow beyond its container.
    EXPECT_EQ(cell->finishRateContainerView->fillView->width(), cell->finishRateContainerView->width());
}

TEST_F(ActivityPage, ItTellsItsRulesIsReportedAndShared) {
    signInAs(zhou);
    openActivity(poems);
    tap("查看活动说明");
    see("奖励按照您读完的比例存入账户");
    EXPECT_EQ(first<ZDAlertView>().buttons.first()->width(), 80);
    tap("确定");

    tap("举报");
    tap("违规内容");
    EXPECT_EQ(world.number("SELECT targetId FROM reports"), poems);

    EXPECT_TRUE(ReadingActivityDetailBusiness::shareUrlWithPlanActivityInfo(
                    *ActivitySteps::page().headerViewDetailModel->planActivityInfo)
                    .endsWith("/activity_detail.html?DigestId=100201&barId=5008&custId=1002"));
    tap("分享");
    see("微信");
}

TEST_F(ActivityPage, EachFailedRequestGivesThePromptThatLoadsAgain) {
    // One action fails at a time while the other works, so either failure alone must bring up the
    // prompt. The reply is cleared before the tap, and the reload has to show the whole page.
    for (const char* action : {"queryArticleInfoV2", "readplanActivityCelebrate"}) {
        seller.setReply(action, {{}, 200, "服务器忙"});
        open("code://PostContentController", {{"mediaDigestID", voyages}, {"votePostType", 60}});
        see("抱歉，服务器故障");
        seller.clearReply(action);
        tap("刷新");
        ActivitySteps::waitForIntroduction();
        see("已登船。");
        goBack();
    }
    // Failing comments do not take the page away: the message appears, and a row in their place
    // offers to load them again.
    seller.setReply("getCommentListV2", {{}, 200, "服务器忙"});
    open("code://PostContentController", {{"mediaDigestID", voyages}, {"votePostType", 60}});
    EXPECT_EQ(hud(), "服务器忙");
    seller.clearReply("getCommentListV2");
    tap("加载失败，点击重试");
    see("已登船。");
}

TEST_F(ActivityPage, TheIntroductionGetsNoLocalFile) {
    // Starts from the seller's real answer and exchanges only the content, so the post still has
    // all the other fields that decoding needs.
    QJsonObject post =
        seller.ask("queryArticleInfoV2", {{"mediaDigestId", poems}}).data["article"].toObject();
    // The script tries to read one absolute and one relative file with synchronous requests and
    // collects what it gets in found. A refused request throws, is caught and adds nothing.
    post["content"] = "<p>诗</p><script>var found = '';"
                      "for (const file of ['file:///etc/passwd', 'network-configure.plist'])"
                      "  try { const r = new XMLHttpRequest(); r.open('GET', file, false); r.send();"
                      "        found += r.responseText } catch (e) {}</script>";
    seller.setReply("queryArticleInfoV2", {{{"article", post}}});
    openActivity(poems);
    // The brackets tell an empty result from a script that never ran: without the variable the
    // evaluation would fail and give no brackets at all.
    EXPECT_EQ(first<UIWebView>().stringByEvaluatingJavaScript("'[' + found + ']'"), "[]");
}
