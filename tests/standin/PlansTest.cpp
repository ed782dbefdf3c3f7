/*
 * Follows reading plans from joining or buying them to quitting or finishing, with lin and zhou as
 * readers. Joining gives a run of the plan, which holds a training run for each of its books, and
 * these hold days with the share that was read. The tests write such shares straight into the
 * tables, end the runs themselves and compare the bells before and after. Ids of plans, runs,
 * trainings and books are different things here, and the actions differ in which one they want.
 */
#include "standin/plans/Plans.h"

#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/wallet/Wallet.h"
#include "tests/standin/Seller.h"

namespace standin {
namespace {
struct PlanWorld : Seller {
    // The training's id, which the actions on trainings take; the book's own id is
    // Books::tangPoems.
    static constexpr qint64 tangPoems = trainingOfBook(Books::tangPoems);

    QJsonObject detail(qint64 plan, qint64 user) {
        return data("readPlanDetail", {{"planId", plan}}, user)["planDetail"].toObject();
    }
};
}

TEST_F(PlanWorld, APaidPlanIsPaidOnceAndNeverJoinedForFree) {
    const QVariantMap plan{{"planId", Plans::voyages}};
    const qint64 before = bellsOf(world, People::lin).total();
    EXPECT_EQ(status("joinFreeReadPlan", plan, People::lin), Status::Forbidden);
    data("buyReadPlan", plan, People::lin);
    // Buying again succeeds but costs nothing: the difference below is one price, not two.
    data("buyReadPlan", plan, People::lin);
    EXPECT_EQ(before - bellsOf(world, People::lin).total(),
              detail(Plans::voyages, People::lin)["planPrice"].toInt());
    EXPECT_EQ(status("buyReadPlan", {{"planId", Plans::classics}}, People::zhou), Status::TooFewBells);
    // The refused purchase must not leave a run behind.
    EXPECT_FALSE(runOf(world, People::zhou, Plans::classics));
}

// A book that the reader owns counts 0 in the plan's price, so the same plan has a different price
// for lin and for zhou.
TEST_F(PlanWorld, NobodyPaysForABookThatHeOwns) {
    const QVariantMap plan{{"planId", Plans::voyages}};
    // Read before she buys, so that the charge is compared with the price that she was shown.
    const QJsonObject owners = detail(Plans::voyages, People::lin); // she owns 白鲸
    const QJsonValue whale = owners["trainings"][0], island = owners["trainings"][1];
    EXPECT_EQ(whale["trainingPrice"], 0);
    EXPECT_EQ(owners["planPrice"], island["trainingPrice"]);
    EXPECT_GT(detail(Plans::voyages, People::zhou)["planPrice"].toInt(), owners["planPrice"].toInt());

    const qint64 before = bellsOf(world, People::lin).total();
    data("buyReadPlan", plan, People::lin);
    EXPECT_EQ(before - bellsOf(world, People::lin).total(), owners["planPrice"].toInt());

    // With both books his own, nothing is left to pay, and the free way in, which is forbidden
    // while the plan has a price, opens.
    for (const QJsonValue& book : {whale, island})
        giveBook(world, People::zhou, book["mediaId"].toInteger());
    EXPECT_EQ(detail(Plans::voyages, People::zhou)["isFree"], 1);
    data("joinFreeReadPlan", plan, People::zhou);
}

TEST_F(PlanWorld, ItsBooksMayBeReadUntilItIsQuit) {
    const QVariantMap plan{{"planId", Plans::poems}};
    data("joinFreeReadPlan", plan, People::zhou);
    EXPECT_TRUE(isInTraining(world, People::zhou, Books::tangPoems));
    // Asked directly, because the message matters as well as the code: it is the bare id of the
    // book that is already in training.
    const auto refusal = seller.ask("createPlan", {{"mtIds", tangPoems}}, People::zhou);
    EXPECT_EQ(refusal.code, 700021);
    EXPECT_EQ(refusal.message, QString::number(Books::tangPoems));

    data("quitReadPlan", plan, People::zhou);
    EXPECT_FALSE(isInTraining(world, People::zhou, Books::tangPoems));
    // Quitting is final: even a free plan cannot be joined a second time.
    EXPECT_EQ(status("joinFreeReadPlan", plan, People::zhou), Status::Forbidden);
    EXPECT_TRUE(data("myPlanList", {}, People::zhou)["myPlanList"].toArray().isEmpty());
}

// Quitting ends the run without counting as a finish, so the number of finishers stays as it was
// and no reward appears.
TEST_F(PlanWorld, WhoQuitsThePlanHasFinishedNoTraining) {
    const QVariantMap training{{"trainingId", tangPoems}, {"todayFinishDesc", "好诗"}, {"lastModifyTime", 0}};
    joinPlan(world, People::zhou, Plans::poems);
    // Leaves words in the news, so that there is an entry whose status can be read after he has
    // quit.
    data("publishTrainingDesc", training, People::zhou);
    // Asks anew at each use, so the calls after quitting do not see the earlier answer.
    const auto finished = [&] { return data("trainingCelebrate", training, People::zhou); };
    const int before = finished()["totalFinishCount"].toInt();
    data("quitReadPlan", {{"planId", Plans::poems}}, People::zhou);
    EXPECT_EQ(data("readTrainingNews", training).value("trainingNews")[0]["trainingStatus"], 1);
    EXPECT_EQ(finished()["totalFinishCount"], before);
    EXPECT_FALSE(finished().contains("reward"));
}

TEST_F(PlanWorld, OnlyBooksThatAreSoldHaveADailyLimit) {
    // Makes the plan's first book free and leaves the second at its price, so the answer must hold
    // 1 and 0 side by side.
    world.run("UPDATE books SET price = 0, priceUnit = 0 WHERE id = ?", {Books::tangPoems});
    joinPlan(world, People::zhou, Plans::poems);
    const QJsonObject plans = data("getUserMultiReadProgress", {{"planStatus", "0,1"}}, People::zhou);
    const QJsonValue books = plans["multiReadProgressInfos"][0]["trainingReadProgress"];
    EXPECT_EQ(books[0]["hasFullAuthority"], 1);
    EXPECT_EQ(books[1]["hasFullAuthority"], 0);
}

TEST_F(PlanWorld, APlanBeginsWhenItsDayComes) {
    const qint64 run = joinPlan(world, People::zhou, Plans::poems);
    // Wants the id of the reader's run, not of the plan. The run is zhou's, so lin may not move
    // it.
    const QVariantMap start{{"ppId", run}, {"beginTime", world.inDays(2)}};
    EXPECT_EQ(status("updateProcessBeginTime", start, People::lin), Status::Forbidden);
    data("updateProcessBeginTime", start, People::zhou);
    EXPECT_EQ(detail(Plans::poems, People::zhou)["status"], 0);
    // Nothing but the clock changes between the two answers: 2.1 days is past the beginning set at
    // 2.
    world.setNow(world.inDays(2.1));
    EXPECT_EQ(detail(Plans::poems, People::zhou)["status"], 1);
}

// A training read in full brings 50 silver bells, so a rate of 0.9 brings 45.
TEST_F(PlanWorld, NewsRanksAndRewardsFollowWhatWasRead) {
    beginRun(world, joinPlan(world, People::zhou, Plans::poems), world.now());
    const qint64 run = trainingRunOf(world, People::zhou, tangPoems).number("id");
    // No reading is played through: the rate is written for the day and for the whole run, which
    // are kept in separate tables.
    world.update("trainingDays", todayOf(world, run), {{"rate", 0.9}});
    world.update("trainingRuns", run, {{"totalRate", 0.9}});
    const QVariantMap training{{"trainingId", tangPoems}, {"todayFinishDesc", "好诗"}, {"lastModifyTime", 0}};
    data("publishTrainingDesc", training, People::zhou);
    EXPECT_EQ(data("readTrainingNews", training).value("trainingNews")[0]["todayFinishDesc"], "好诗");
    EXPECT_EQ(data("readTrainingRankList", training, People::zhou).value("myTrainingRank")["myRankIndex"], 1);
    // However much was read, there is no reward before the training has ended.
    EXPECT_FALSE(data("trainingCelebrate", training, People::zhou).contains("reward"));

    const qint64 before = bellsOf(world, People::zhou).silver;
    // Ending the run pays at once. The celebration afterwards reports the 45 but must not pay them
    // again.
    endTrainingRun(world, run);
    EXPECT_EQ(bellsOf(world, People::zhou).silver, before + 45) << "nobody has to ask for it";
    EXPECT_EQ(data("trainingCelebrate", training, People::zhou).value("reward")["silverBell"], 45);
    EXPECT_EQ(bellsOf(world, People::zhou).silver, before + 45);
}

TEST_F(PlanWorld, WordsThatCrossMidnightStayWithTheirDay) {
    beginRun(world, joinPlan(world, People::zhou, Plans::poems), world.now());
    // The clock counts milliseconds and lastSynDate seconds. The stamp is taken before midnight
    // and sent after it.
    const qint64 stamp = world.now() / 1000, run = trainingRunOf(world, People::zhou, tangPoems).number("id");
    world.update("trainingDays", todayOf(world, run), {{"rate", 0.1}});
    world.setNow(world.inDays(1));
    const auto words = [&] {
        // Ordered by day, so the first row is yesterday and the second today.
        return world.rows("SELECT words FROM trainingDays WHERE trainingRunId = ? ORDER BY day", {run});
    };
    data("publishTrainingDesc",
         {{"trainingId", tangPoems}, {"todayFinishDesc", "昨天"}, {"lastSynDate", stamp}}, People::zhou);
    // Still one row: the late words went to yesterday and opened no new day. ASSERT stops the test
    // here, before an index could run past the list.
    ASSERT_EQ(words().size(), 1);
    EXPECT_EQ(words()[0].text("words"), "昨天");
    // With 0 for the stamp the words belong to the day on the clock, which gets its row now.
    data("publishTrainingDesc", {{"trainingId", tangPoems}, {"todayFinishDesc", "今天"}, {"lastSynDate", 0}},
         People::zhou);
    ASSERT_EQ(words().size(), 2);
    EXPECT_EQ(words()[1].text("words"), "今天");
}

TEST_F(PlanWorld, TheLastTrainingToEndBringsThePlansReward) {
    const qint64 plan = joinPlan(world, People::zhou, Plans::poems);
    beginRun(world, plan, world.now());
    // Everything counts as read in full, so the three trainings bring 3 * 50 and the plan 150
    // more, 300 in all.
    world.run("UPDATE trainingRuns SET totalRate = 1 WHERE runId = ?", {plan});
    const qint64 before = bellsOf(world, People::zhou).silver;
    for (const Row& training : world.rows("SELECT id FROM trainingRuns WHERE runId = ?", {plan}))
        endTrainingRun(world, training.number("id"));
    EXPECT_EQ(bellsOf(world, People::zhou).silver - before, 3 * 50 + 150);
    EXPECT_EQ(data("planCelebrate", {{"processId", plan}}, People::zhou).value("reward")["silverBell"], 150);
    // Unchanged after planCelebrate, which tells of the reward and does not pay it.
    EXPECT_EQ(bellsOf(world, People::zhou).silver - before, 3 * 50 + 150);
}

TEST_F(PlanWorld, AFinishedPlanHasItsCelebration) {
    // The run comes with the fresh world; nothing is joined or ended here.
    const QVariantMap run{{"processId", runOf(world, People::lin, Plans::oldHomes).number("id")}};
    const QJsonObject celebration = data("planCelebrate", run, People::lin);
    EXPECT_EQ(celebration["trainings"].toArray().size(), 3);
    EXPECT_GT(celebration["totalFinishCount"].toInt(), 3);
    EXPECT_GT(celebration["myTrainingRank"]["myRankIndex"].toInt(), 0);
}
}
