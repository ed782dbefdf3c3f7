#include "app/Common/BuryPoint.h"
#include "app/ReadingPlan/Choosing/ReadPlanPlanViewController.h"
#include "app/ReadingPlan/Choosing/ZQReadPlanInterestingViewController.h"
#include "app/ReadingPlan/Choosing/ZQReadPlanRecommendViewController.h"
#include "app/ReadingPlan/Detail/ReadPlanDetailController.h"
#include "app/ReadingPlan/Mine/MyReadingPlanBusiness.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/Plans/PlanSteps.h"

using standin::People::lin;
using standin::People::zhou;

using Choosing = AppTest;

// Joining has to show on both sides: the server's world holds a run for the user, and the app's
// own plan store finds the plan as well.
TEST_F(Choosing, AFreePlanIsJoinedAndBackSkipsTheChoosing) {
    signInAs(zhou);
    PlanSteps::openInterests(*this);
    PlanSteps::pickInterest("诗词歌赋");
    EXPECT_EQ(BuryPoint::modelWrap().way(), 12u);
    tap("每天读一点古诗词");
    tap("免费参与");
    top<ReadPlanDetailController>();
    see("唐诗三百首");
    EXPECT_TRUE(standin::runOf(seller.world(), zhou, standin::Plans::poems));
    EXPECT_TRUE(ZQReaderPlanManager::sharedReaderPlanManager().searchDBPlan("1002", standin::Plans::poems));
    tap("返回");
    // A stack of one controller means that back went to the root, past the list and the interests
    // through which the plan was reached.
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
}

// Free and paid plan go through the same steps; isFree selects the button to tap and the outcome
// to expect.
TEST_F(Choosing, WhoGoesBackAtOnceIsInAFreePlanAndIsNotAskedToPay) {
    signInAs(zhou);
    for (const qint64 plan : {standin::Plans::poems, standin::Plans::classics}) {
        const bool isFree = plan == standin::Plans::poems;
        open("sb://ReadingPlan/ReadPlanPlanViewController",
             {{"planId", plan}, {"planName", "诗"}, {"fromType", 0}});
        see(isFree ? "免费参与" : "购买计划");
        // The delay holds the answer back for half a second, and withoutWaiting keeps the tap from
        // settling first, so the page is popped while its request is still under way.
        seller.server.delay = 0.5;
        withoutWaiting([&] {
            tap(isFree ? "免费参与" : "购买计划");
            navigation()->popViewController(false);
        });
        // The late answers arrive here, with the page gone. The delay is then reset, or opening
        // the next plan in the loop would be slowed too.
        settle();
        seller.server.delay = 0;
        pass(1);
        // The free plan is joined although the page was left, the paid one is not. The stack size
        // shows that no page was pushed by the late answer.
        EXPECT_EQ(bool(standin::runOf(seller.world(), zhou, plan)), isFree);
        EXPECT_EQ(navigation()->viewControllers().size(), 1);
    }
}

TEST_F(Choosing, AGuestSignsInAndIsInThePlan) {
    open("sb://ReadingPlan/ReadPlanPlanViewController",
         {{"planId", standin::Plans::poems}, {"planName", "诗"}, {"fromType", 0}});
    // The tap leads a guest to the login page. After the login the join goes on by itself: the
    // button is not tapped a second time.
    tap("免费参与");
    const standin::Credentials account = standin::credentialsOf(zhou);
    type("请输入账号", account.account);
    type("请输入密码", account.password);
    tap(top<ZQLoginController>().loginButton);
    top<ReadPlanDetailController>();
    EXPECT_TRUE(standin::runOf(seller.world(), zhou, standin::Plans::poems));
    goBack();
    EXPECT_TRUE(ShelfCarousel::shows("每天读一点古诗词")) << "back leads past the offer";
}

TEST_F(Choosing, OnlyOneInterestIsChosenAndLeavingForgetsIt) {
    signInAs(lin);
    PlanSteps::openInterests(*this);
    UIButton& next = *top<ZQReadPlanInterestingViewController>().nextStepBtn;
    // Reads the choice from the buttons on screen rather than from the controller, so it can be
    // called again after coming back to the page.
    const auto chosen = [] {
        QStringList names;
        for (const auto* cell : all<ReadPlanInterestingCollectionViewCell>())
            if (cell->itemBtn->isSelected()) names << cell->itemBtn->title();
        return names;
    };
    // A second interest replaces the first, and tapping the chosen one again clears it, which
    // leaves nothing to go on with and disables the button.
    tap("国学经典");
    tap("现代文学");
    EXPECT_EQ(chosen(), QStringList{"现代文学"});
    tap("现代文学");
    EXPECT_FALSE(next.isUserInteractionEnabled());
    PlanSteps::pickInterest("现代文学");
    tap("返回");
    EXPECT_TRUE(chosen().isEmpty());
    EXPECT_FALSE(next.isUserInteractionEnabled());
}

TEST_F(Choosing, APlanIsSpreadOverTheListAndFoldedAway) {
    signInAs(lin);
    PlanSteps::openInterests(*this);
    PlanSteps::pickInterest("古典小说");
    auto& list = top<ZQReadPlanRecommendViewController>();
    EXPECT_EQ(list.proxy->cellViewModels.size(), 1 + 2 + 4);
    tap("曹雪芹"); // of a book of the last plan
    see("购买计划");
    tap("返回");
    // A plan is spread as a child controller inside the list, not pushed on the stack, so being
    // folded shows as having no children. The back button and a tap on the card must both lead
    // there.
    EXPECT_TRUE(list.childViewControllers().isEmpty());
    tap("灯下谈狐说鬼");
    see("免费参与");
    tap({187, 120}); // its card
    EXPECT_TRUE(list.childViewControllers().isEmpty());
    // A book's title opens the book's own page, whereas the author's name above spread the plan.
    tap("红楼梦");
    EXPECT_TRUE(navigation()->topViewController()->inherits("BookDetailController"));
    see("曹雪芹");
}

TEST_F(Choosing, APaidPlanTakesBellsOnceAndTooFewLeadToTheRechargePage) {
    standin::World& world = seller.world();
    signInAs(zhou);
    ShelfCarousel::tapOn(*this, "四大名著通读", "查看详情");
    tap("购买计划");
    EXPECT_TRUE(navigation()->topViewController()->inherits("RechargeViewController"));
    EXPECT_FALSE(standin::runOf(world, zhou, standin::Plans::classics));

    standin::giveBells(world, zhou, standin::Bell::Gold, 5000, "充值");
    // Counted after the gift of 5000, so that the difference at the end holds nothing but what the
    // app took.
    const qint64 before = standin::bellsOf(world, zhou).total();
    goBack();
    standin::giveBook(world, zhou, standin::bookTitled(world, "西游记")); // since the page has opened
    tap("购买计划");
    see("1258铃铛");
    tap("确认支付");
    top<ReadPlanDetailController>();
    goBack();
    EXPECT_TRUE(ShelfCarousel::shows("四大名著通读")) << "back leads to the shelf";
    PlanSteps::openInterests(*this);
    PlanSteps::pickInterest("古典小说");
    // Reached through the list once more, the plan offers to be entered instead of bought.
    tap("四大名著通读");
    tap("进入计划");
    top<ReadPlanDetailController>();
    // Counted after the second visit: being charged twice would make this 2516 instead of 1258.
    EXPECT_EQ(before - standin::bellsOf(world, zhou).total(), 1258);
}

TEST_F(Choosing, APlanThatIsRefusedForItsPriceShowsTheNewOneAboveTheShelf) {
    signInAs(lin);
    ShelfCarousel::tapOn(*this, "向大海出发", "查看详情");
    tap("购买计划");
    // The price rises after the payment question is up and before it is confirmed, so the app
    // confirms an amount that the server no longer accepts.
    seller.world().run("UPDATE books SET price = price + 100 WHERE title = '鲁滨逊漂流记'");
    tap("确认支付");
    see("价格已变化，请重新购买");
    // Going back must show the offer with the raised price, not the one it was opened with.
    goBack();
    see("计划价:￥3.00");
}

TEST_F(Choosing, APlanThatAnotherPhoneHasJoinedIsNotSoldAboveTheShelf) {
    const char* plan = "向大海出发";
    signInAs(lin);
    open("sb://BookShelf");
    ASSERT_TRUE(ShelfCarousel::shows(plan));
    see("计划价");
    // The join happens in the server's world alone, so the app still holds the plan as one for
    // sale until it asks again.
    standin::joinPlan(seller.world(), lin,
                      seller.world().number("SELECT id FROM plans WHERE name = ?", {plan}));
    // Leaving the shelf's tab and returning is what refreshes the offer. The plan itself stays
    // there, without its price.
    tap("书城");
    tap("书架");
    ASSERT_TRUE(ShelfCarousel::shows(plan));
    dontSee("计划价");
}

TEST_F(Choosing, ASpreadPlanIsAskedForAgainBeforeItIsActedOn) {
    signInAs(lin);
    PlanSteps::openInterests(*this);
    PlanSteps::pickInterest("古典小说");
    tap("四大名著通读");
    // Joined and quit elsewhere while the spread page still offers the plan for sale. The tap has
    // to fetch the plan's present state first: the refusal appears and no purchase request is
    // sent.
    PlanSteps::join(seller.world(), lin, standin::Plans::classics);
    seller.ask("quitReadPlan", {{"planId", standin::Plans::classics}}, lin);
    tap("购买计划");
    EXPECT_EQ(hud(), "退出计划后，不能再次加入该计划");
    EXPECT_TRUE(seller.requests("buyReadPlan").isEmpty());
}

TEST_F(Choosing, ForAnActivityThePlanGoesBackToTheMarkedPage) {
    signInAs(lin);
    PlanSteps::openPlan(*this, standin::Plans::oldHomes);
    // Held by a Ref so that the page stays alive for the comparison below, whatever happens to the
    // stack meanwhile.
    const Ref<UIViewController> asking = navigation()->topViewController();
    // Marks the page to return to; it has to come before the next page is opened, while the asking
    // page is still the current one.
    ZQRoute::route().markCurrentController();
    open("sb://ReadingPlan/ZQReadPlanInterestingViewController", {{"fromType", 1}});
    PlanSteps::pickInterest("诗词歌赋");
    tap("每天读一点古诗词");
    tap("免费参与");
    EXPECT_EQ(navigation()->topViewController(), asking.get());
    // The chosen plan is handed back through the parameters of the marked page, under this key, so
    // the asking page needs no callback.
    const auto plan = refIn<PlanDetail>(params(*asking)["readingPlanModel"]);
    ASSERT_TRUE(plan);
    EXPECT_EQ(plan->planId, standin::Plans::poems);
}

TEST_F(Choosing, EachPageTellsOfAFailingOrSenselessServer) {
    signInAs(lin);
    // One map serves all the pages opened here; it holds the parameters of each of them together.
    const QVariantMap parameters{
        {"tagId", standin::Plans::poetryTag}, {"tagName", "诗"}, {"planCount", 0}, {"fromType", 0},
        {"planId", standin::Plans::poems},    {"planName", "诗"}};
    const std::tuple<QString, QString, QString> pages[] = {
        {"ReadingPlan/ZQReadPlanInterestingViewController", "interestTag", "古典小说"},
        {"ReadingPlan/ZQReadPlanRecommendViewController", "recommendPlan", "词里的人间"},
        {"ReadingPlan/ReadPlanCreatePlanViewController", "recommendTraining", "唐诗三百首"}};
    for (const auto& [page, action, content] : pages) {
        // The answer has a message but no data, and its code is 200, so a page that looked at the
        // code alone would miss the failure.
        seller.setReply(action, {{}, 200, "服务器忙"});
        open("sb://" + page, parameters);
        EXPECT_EQ(hud(), "服务器忙") << qPrintable(page);
        seller.clearReply(action);
        tap("刷新");
        see(content);
        // Gives the message time to go away; one still there would be a progress display left
        // running after the retry.
        pass(4);
        EXPECT_FALSE(hasHUD());
    }
    // A wholly empty answer carries no message, so the plan's page has to show a text of its own.
    seller.setReply("readPlanDetail", {});
    open("sb://ReadingPlan/ReadPlanPlanViewController", parameters);
    see("抱歉，服务器故障，请稍后重试");
    seller.clearReply("readPlanDetail");
    tap("刷新");
    see("免费参与");
    seller.setReply("readPlanDetail", {});
    PlanSteps::openPlan(*this, standin::Plans::oldHomes);
    see("抱歉，服务器故障，请稍后重试");
    pass(4);
    EXPECT_FALSE(hasHUD());
}

TEST_F(Choosing, AFurtherPageOfBooksThatFailsIsAskedForAgain) {
    signInAs(lin);
    PlanSteps::openInterests(*this);
    PlanSteps::pickInterest("诗词歌赋");
    tap("自定义计划");
    // Set after the first page of books has loaded, so just the request caused by scrolling fails.
    seller.setReply("recommendTraining", {{}, 200, "服务器忙"});
    scrollToEnd();
    seller.clearReply("recommendTraining");
    tap("加载失败，点击重试");
    dontSee("加载失败，点击重试");
}

// An empty answer here is a valid list without entries: both pages say in their own words that
// there is nothing to choose.
TEST_F(Choosing, AnEmptyListBlamesNoNetwork) {
    signInAs(lin);
    seller.setReply("interestTag", {});
    PlanSteps::openInterests(*this);
    see("现在还没有可选的主题");
    seller.clearReply("interestTag");
    tap("刷新");
    seller.setReply("recommendTraining", {});
    PlanSteps::pickInterest("诗词歌赋");
    tap("自定义计划");
    see("这个主题还没有可选的书");
}

TEST_F(Choosing, OptionalParametersAreLeftOut) {
    signInAs(lin);
    const auto mine = make<MyReadingPlanBusiness>();
    EXPECT_EQ(ended(mine->getMyReadingPlanListWithStatus("0,1,2", 0, 0)).result()->myPlanList.size(), 1);
    ended(ZQ50API::modifyReadPlanIntroduction("1", "", "简介", {}));
    ended(ZQ50API::setStartTimeForReadPlanWithPPId(1, "2", 1700000000));
    // Looks at the latest request of an action; there must have been one, since last() needs a
    // list that is not empty.
    const auto sent = [&](const QString& action, const QString& name) {
        return seller.requests(action).last().parameter(name);
    };
    // Zero for page date and size means not given, and both stay out of the request.
    EXPECT_TRUE(sent("myPlanList", "pageDate").isEmpty() && sent("myPlanList", "pageSize").isEmpty());
    EXPECT_EQ(sent("updatePlan", "desc"), "简介");
    // The caller passes seconds and the server gets milliseconds: 1700000000 becomes
    // 1700000000000.
    EXPECT_EQ(sent("updateProcessBeginTime", "beginTime"), "1700000000000");
}
