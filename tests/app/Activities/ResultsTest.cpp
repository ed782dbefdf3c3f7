/*
 * Checks the ranking and the finish page of an ended activity, and the server's handing out of the
 * reward behind them. Both pages live on the answers to one action, so the tests take a real first
 * page from the server, alter it and play it back as a fixed reply. The finish page repeats its
 * question until a reward arrives, and the counts of requests show when it goes on and when it
 * gives up.
 */
#include "app/ReadingActivity/Results/ActivityResultControllers.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "platform/core/Properties.h"
#include "platform/ui/UINavigationController.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/Activities/ActivitySteps.h"

namespace {
struct ActivityResults : AppTest {
    static constexpr qint64 lin = standin::People::lin, oldHomes = standin::Activities::oldHomes;
    const QString action = "readplanActivityCelebrate";

    // Asks the server directly as lin for entries 0 to 9. The answer is genuine, so tests can
    // remove or replace single fields and leave the rest consistent.
    QJsonObject firstPage() {
        const qint64 activity = standin::activityOfPost(seller.world(), oldHomes).number("id");
        return seller.ask(action, {{"activityId", activity}, {"start", 0}, {"end", 9}}, lin).data;
    }
    ReadActivityFinishViewController& openFinish() {
        ActivitySteps::openResults(*this, "ReadActivityFinishViewController", oldHomes);
        return top<ReadActivityFinishViewController>();
    }
};
}

TEST_F(ActivityResults, TheRankingHasTheOwnResultAndTheTenBest) {
    signInAs(lin);
    ActivitySteps::openActivity(*this, oldHomes);
    tap("排行榜");
    EXPECT_EQ(top<ReadActivityRankViewController>().proxy->cellViewModels.size(), 12);
    tap(the("林晚晴").at(0));
    // The tap on lin's own name must not lead away: the ranking still has to be the top page.
    // Another reader's name opens that person's page.
    top<ReadActivityRankViewController>();
    tap("陆星河");
    EXPECT_EQ(params(*navigation()->topViewController())["userPubID"], "1008");
}

TEST_F(ActivityResults, ARankingWithoutAnybodySaysSo) {
    signInAs(lin);
    ActivitySteps::openActivity(*this, oldHomes);
    // The list is present but empty, as for an activity nobody has entered.
    seller.setReply(action, {{{"trainingTops", QJsonArray()}}});
    tap("排行榜");
    see("空空的排名等你来冲榜...");
}

TEST_F(ActivityResults, TheFinishPageWaitsForTheRewardAndGoesOnAtEleven) {
    signInAs(lin);
    ActivitySteps::openOwnActivities();
    tap("一起读纸上的故乡");
    ActivitySteps::waitForIntroduction();
    QJsonObject early = firstPage();
    early.remove("reward");
    seller.setReply(action, {early});
    const qsizetype before = seller.requests(action).size();
    // The reply without a reward stays until two requests have gone out, then is cleared so that a
    // later one gets the real answer. ASSERT_TRUE leaves only this lambda, not the test.
    const auto rewardWithThirdAnswer = [&] {
        tap("查看我的奖励");
        ASSERT_TRUE(waitUntil([&] { return seller.requests(action).size() >= before + 2; }));
        seller.clearReply(action);
    };
    // The page keeps asking while the reward is missing, so the tap must not wait for everything
    // to settle.
    withoutWaiting(rewardWithThirdAnswer);
    see("共11人参与，其中6人成功完成了活动");
    see("你的排名第4名!");
    EXPECT_GE(seller.requests(action).size(), before + 3);

    auto& page = top<ReadActivityFinishViewController>();
    scrollToEnd();
    see("许一诺");
    // Eleven took part, so the last row has rank 11 and no further page may follow. The later page
    // was requested for ranks only.
    EXPECT_EQ(valueAtPath(page.proxy->cellViewModels.last()->model, "rankIndex"), 11);
    EXPECT_EQ(seller.requests(action).last().parameter("getRankOnly"), "1");
    EXPECT_FALSE(page.hasMoreData());

    tap("分享");
    see("微信");
    EXPECT_EQ(page.shareInfo()->title, "我参与了Velmora读书App的《一起读纸上的故乡》活动,排名第4名");
    EXPECT_EQ(QUrl(page.shareInfo()->routeInfo->pageURL).query(),
              QString("planId=7004&activityId=%1&pubCustId=1001").arg(page.activityId));
}

TEST_F(ActivityResults, HeaderAndSummaryNameOnlyWhatWasEarned) {
    signInAs(lin);
    // Zero bells count as no reward: the summary is empty and the header about 41 points lower,
    // 500.6 instead of 541.6.
    const std::tuple<QJsonObject, const char*, double> cases[] = {
        {{{"silverBell", 5}}, "获得 +5银铃铛!", 541.6},
        {{{"score", 2}, {"experience", 3}}, "获得 +2积分, +3经验!", 541.6},
        {{{"silverBell", 0}}, "", 500.6}};
    const QJsonObject answer = firstPage();
    for (const auto& [reward, summary, height] : cases) {
        seller.setReply(action, {standin::joined(answer, {{"reward", reward}})});
        auto& page = openFinish();
        EXPECT_EQ(page.shareInfo()->summary, summary);
        EXPECT_NEAR(page.proxy->cellViewModels.first()->height, height, 1);
        goBack();
    }
}

TEST_F(ActivityResults, WhoWasNoMemberIsToldSoAtLast) {
    signInAs(standin::People::zhou);
    openFinish();
    see("还没有你在这个活动中的成绩");
    // The first question and 120 repeats, after which the page stops asking and says there is no
    // result.
    EXPECT_EQ(seller.requests(action).size(), 121);
}

TEST_F(ActivityResults, TheServerRewardsOnceAndOnlyASuccess) {
    standin::World& world = seller.world();
    // Makes the reward due again for all members. The failed activity must then pay nothing, and
    // the two calls of firstPage() together pay a single reward: for b bells the total grows by b,
    // not 2b.
    world.run("UPDATE activityMembers SET isRewarded = 0");
    const qint64 before = standin::bellsOf(world, lin).total();
    const qint64 failed = standin::activityOfPost(world, standin::Activities::failed).number("id");
    seller.ask(action, {{"activityId", failed}, {"start", 0}, {"end", 9}}, lin);
    firstPage();
    firstPage();
    EXPECT_EQ(standin::bellsOf(world, lin).total() - before,
              standin::ActivityReward(world, standin::Plans::oldHomes).bells);
}
