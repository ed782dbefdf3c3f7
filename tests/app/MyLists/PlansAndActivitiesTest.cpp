/*
 * Checks the lists of reading plans and activities through what a reader taps and sees: paging,
 * coming back, choosing a plan, and what is offered when there is nothing to list. The seller's
 * answers are arranged before the step that fetches them, and the requests it received show what
 * the page asked for. Both suite names stand for the same fixture, so they share its helpers.
 */
#include "app/Links/PlanPages.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "platform/core/NotificationCenter.h"
#include "standin/activities/Activities.h"
#include "standin/plans/Plans.h"
#include "tests/app/MyLists/OwnLists.h"

using MyPlans = OwnLists;
using MyActivities = OwnLists;

TEST_F(MyPlans, ComingBackAsksForAsManyAsWereShown) {
    standin::joinPlan(seller.world(), People::zhou, standin::Plans::poems);
    const auto answerWith = [&](int count) {
        // alterFirst() starts from what the seller answers at that moment, so a reply set earlier
        // is cleared first; otherwise the second call would build on the altered list of the
        // first.
        seller.clearReply("myPlanList");
        alterFirst("myPlanList", {{"statusType", "0,1,2"}}, People::zhou, "myPlanList",
                   QList<QJsonObject>(count, {{"joinPlanDate", 77}}));
    };
    answerWith(10);
    signInAs(People::zhou);
    enter("读书计划");
    see("计划价：免费");
    see("《唐诗三百首》《宋词三百首》《诗经》");
    // Changed between the two loads: the first page brings ten plans and the next one three, which
    // makes 13 and ends the list.
    answerWith(3);
    scrollToEnd();
    // The next page is asked for by the joinPlanDate of the plans already shown, which is 77 in
    // every copy.
    EXPECT_EQ(seller.requests("myPlanList").last().parameter("pageDate"), "77");
    EXPECT_EQ(listed("name").size(), 13);
    EXPECT_FALSE(list().hasMoreData());

    // The rows are copies of one plan, so the tap goes by position and not by a text.
    tap({100, 500});
    EXPECT_TRUE(navigation()->topViewController()->inherits("ReadPlanDetailController"));
    goBack();
    // Two pages had been loaded, and one request for 20 covers the 13 rows again. The seller still
    // answers with three, so 3 rows instead of 16 show that the new answer replaces the old rows.
    EXPECT_EQ(seller.requests("myPlanList").last().parameter("pageSize"), "20");
    EXPECT_EQ(listed("name").size(), 3);
}

TEST_F(MyPlans, WhoHasNoneMayCreateOneUpToTen) {
    signInAs(People::zhou);
    enter("读书计划");
    see("还没有读书计划，去创建一个吧！");
    tap("创建读书计划");
    EXPECT_TRUE(navigation()->topViewController()->inherits("ZQReadPlanInterestingViewController"));
    goBack();
    // Ten records with different plan ids go straight into the local database. The same button
    // that opened a page above now answers with a message.
    for (int id = 1; id <= 10; id++) {
        const auto plan = make<ZQReadPlanProgress>();
        plan->custId = QString::number(People::zhou);
        plan->planId = id;
        ZQReaderPlanManager::sharedReaderPlanManager().insertDBReadPlanProgress(plan);
    }
    tap("创建读书计划");
    EXPECT_EQ(hud(), "计划貌似太多了，先努力完成已加入的吧！");
}

TEST_F(MyPlans, APickerListsOpenOnesAndHandsOneBack) {
    standin::joinPlan(seller.world(), People::lin, standin::Plans::poems);
    signInAs(People::lin);
    // The task stays open while the list is on the screen and ends with the tap on a plan.
    const AsyncTask<Ref<PlanDetail>> picked = pickPlan();
    see("选择读书计划");
    // Asserted, since the next line takes the first name and an empty list has none.
    ASSERT_EQ(listed("name").size(), 1);
    tap(listed("name").first());
    ASSERT_TRUE(picked.succeeded());
    EXPECT_EQ(picked.result()->planId, standin::Plans::poems);
    // The picker has left the stack again once it has handed over the plan.
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
}

TEST_F(MyActivities, PublishingReloadsTheList) {
    signInAs(People::lin);
    enter("读书活动");
    see("我的活动");
    EXPECT_EQ(listed("name").size(), 2);

    // The reply is emptied only after the full list was seen. Nothing is tapped or scrolled
    // afterwards, so the notification alone has to bring the reload.
    seller.setReply("myActivityList", {});
    NotificationCenter::shared().post(PostActivitySuccessNotification);
    see("你还没有参加任何活动");
}

TEST_F(MyActivities, WhoHasNoneIsLedToTheDiscoverTab) {
    signInAs(People::zhou);
    // Set before the list is entered, so that its first load is already empty.
    seller.setReply("myActivityList", {});
    enter("读书活动");
    see("你还没有参加任何活动");
    tap("凑个热闹");
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
}

TEST_F(MyActivities, AColumnIsPagedUnderItsNameAndAnEmptyOneBlamesNoNetwork) {
    // Nobody signs in here, which is why the button for a new activity leads to the login page
    // further down.
    launch();
    open("sb://UserCenter_New/MyReadingActivityListVC", {{"columnCode", standin::Activities::column}});
    EXPECT_FALSE(list().title().isEmpty());
    loadAllPages();
    EXPECT_EQ(listed("digestId").size(), seller.world().number("SELECT count(*) FROM activities"));
    const auto last = seller.requests("column").last();
    // Both ends of the range count and it starts from zero, so 10-19 is the second page of ten.
    EXPECT_EQ(last.parameter("start") + '-' + last.parameter("end"), "10-19");

    tap("发起读书活动");
    EXPECT_TRUE(navigation()->topViewController()->inherits("ZQLoginController"));
    // The same column is opened anew with an empty answer. It has to say that there are no
    // activities, and its button has to work as it does on the full list.
    seller.setReply("column", {});
    open("sb://UserCenter_New/MyReadingActivityListVC", {{"columnCode", standin::Activities::column}});
    see("这里还没有读书活动");
    tap("发起读书活动");
    EXPECT_TRUE(navigation()->topViewController()->inherits("ZQLoginController"));
}
