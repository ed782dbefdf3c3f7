/*
 * Checks how reading plans keep their progress: the manager's record in memory, its row in the
 * database and the run on the server have to agree after uploads, lost answers, other devices and
 * changed users. The Manager tests read a little, synchronise, and compare these places. The tests
 * after them need no server and check the reminders' neighbours in the same logic: the record's
 * text form, the coverage bits, today's limits and rates, and the daily celebration.
 */
#include "tests/app/Trainings/Training.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Plans/Celebrations.h"
#include "app/Services/Plans/ReadPlanLocalNotificationBusiness.h"
#include "app/Services/Plans/ZQReaderPlanDatabaseManager.h"
#include "platform/core/Now.h"
#include "platform/services/LocalNotifications.h"

#include <QJsonArray>

namespace {
struct Manager : Training {
    // Plays one stretch of reading on the shared record. The time of the last operation has to
    // grow with each one, so that the save counts as newer than the last. With uploads false the
    // progress is stored but not sent.
    void read(quint64 time, bool uploads) {
        const auto training = record();
        training->dailyReadTime += time;
        training->chapterOffset += 10;
        ++training->lastOperationTime;
        manager().updateTrainingProgress(training, uploads, false);
    }
    // What the database holds, as opposed to record(), which is the copy in memory.
    Ref<ZQTrainingReadProgress> row() const { return manager().searchDBTraining(QString::number(book())); }
    // The answers come later, so nothing may be checked before settle.
    void synchronise() {
        manager().syncReaderPlan();
        settle();
    }
};

// Ten elements a page.
struct EvenPages : ZQReadPlanDelegate {
    int calculateReadPlanPageIndex(int, int element) override { return element / 10; }
    void showPayView() override {}
    void readPlanStopTTS() override {}
    void showTrainingCelebrate() override {}
};

Ref<ZQTrainingInfo> trackerFor(const QVariantMap& values) {
    const auto tracker = make<ZQTrainingInfo>();
    tracker->setReadPlanProgress(ZQTrainingReadProgress::trainingReadProgressWithDict(values));
    return tracker;
}
}

TEST_F(Manager, TimeThatIsUnderWayIsNeitherRepeatedNorLost) {
    joinAndSignIn();
    // Nothing settles between these calls, so uploads and synchronising overlap. Still 100 + 20 +
    // 3 must give 123 on the server, and three steps of 10 an offset of 30.
    read(100, true);
    read(20, true);
    manager().syncReaderPlan();
    read(3, false);
    manager().syncReadProgressStart(record());
    settle();
    synchronise();
    EXPECT_EQ(run().number("readTime"), 123);
    EXPECT_EQ(run().number("chapterOffset"), 30);
    EXPECT_EQ(row()->dailyReadTime, 0u);
    EXPECT_FALSE(row()->isNeedUpload);
}

TEST_F(Manager, TimeWhoseAnswerIsLostCountsOnce) {
    joinAndSignIn();
    // The server books the 100 seconds but its answer is lost, so the row still holds them as
    // unsent. After 20 more the total must be 120; counting the repeated 100 again would give 220.
    seller.server.breakAfter = 0;
    read(100, true);
    settle();
    EXPECT_EQ(run().number("readTime"), 100);
    EXPECT_EQ(row()->dailyReadTime, 100u);
    seller.server.breakAfter = -1;
    read(20, false);
    synchronise();
    EXPECT_EQ(run().number("readTime"), 120);
    EXPECT_EQ(row()->dailyReadTime, 0u);
}

TEST_F(Manager, OnlyAnEmptyListEndsThePlansAndOnlyAfterTheProgressHasGoneOut) {
    joinAndSignIn();
    read(50, false);
    // A bare code without data does not confirm the progress, so it stays unsent.
    seller.setReply("synReadProgressMulti", {.code = 200});
    // A missing list, a text and an array of numbers are no lists of plans at all. The empty array
    // is one, but may not end the plan while the 50 seconds are still unsent.
    for (const QJsonValue& list :
         {QJsonValue(), QJsonValue("x"), QJsonValue(QJsonArray{7}), QJsonValue(QJsonArray())}) {
        seller.setReply("getUserMultiReadProgress", {.data = {{"multiReadProgressInfos", list}}});
        synchronise();
        ASSERT_TRUE(row());
        EXPECT_FALSE(row()->hasEnded());
    }
    seller.clearReply("synReadProgressMulti");
    // The empty list from the last round is still being served. Now that the progress gets
    // through, it ends the plan.
    synchronise();
    EXPECT_EQ(run().number("readTime"), 50);
    EXPECT_TRUE(row()->hasEnded());

    // Once the list names the plan again, it has to come back with its offset of 10, in the row
    // and in memory.
    seller.clearReply("getUserMultiReadProgress"); // the list was wrong
    synchronise();
    EXPECT_FALSE(row()->hasEnded());
    EXPECT_EQ(row()->chapterOffset, 10);
    ASSERT_EQ(manager().readPlanProcess().size(), 1);
    EXPECT_FALSE(record()->hasEnded());
}

TEST_F(Manager, ABookRunsInItsNewPlanAfterAnOlderOneHasEndedIt) {
    joinAndSignIn();
    standin::endTrainingRun(seller.world(), run().number("id"));
    const qint64 training = standin::trainingOfBook(book());
    for (const qint64 newer : {standin::Plans::classics, standin::Plans::voyages}) {
        seller.world().insert("planTrainings", {{"planId", newer}, {"trainingId", training}});
        join(newer);
        // The second round makes sure that a further synchronising does not bring back the older,
        // ended plan of the same book.
        for (int i = 0; i < 2; ++i) {
            synchronise();
            EXPECT_FALSE(row()->hasEnded());
            EXPECT_EQ(row()->planId, newer);
            EXPECT_EQ(record()->planId, newer);
        }
        standin::endTrainingRun(seller.world(), run().number("id"));
    }
    synchronise();
    EXPECT_TRUE(row()->hasEnded());
}

TEST_F(Manager, YesterdaysUnsentReadingBecomesTodaysStart) {
    joinAndSignIn();
    record()->todayShowFinishRate = 1;
    read(50, false);
    // The 50 seconds were not sent before the day changed. The offset of 10 reached yesterday is
    // where today begins, and the rate shown for the day falls from 1 to 0.
    passDays(1);
    synchronise();
    EXPECT_EQ(record()->chapterOffsetStart, 10);
    EXPECT_EQ(record()->todayShowFinishRate, 0);
}

TEST_F(Manager, AnAnswerForAnEarlierUserIsDropped) {
    signInAs(person);
    join();
    manager().syncReaderPlan();
    // The logout comes while the answer is still under way. It must not fill the database
    // afterwards, and without a user a new synchronising is cancelled.
    UserInfo::userLogout();
    settle();
    EXPECT_TRUE(manager().searchDBAlltraining().isEmpty());
    EXPECT_TRUE(manager().syncReaderPlan().isCancelled());
}

TEST_F(Manager, AnOpenBooksRecordOutlastsAnExpiredLogin) {
    joinAndSignIn();
    // This is the object that an open book holds on to. After the new login the manager has to use
    // this same object, or the authority and the 50 seconds would go to another copy.
    const auto tracked = record();
    read(50, false);
    UserInfo::userLogout();
    signInAs(person);
    manager().grantFullAuthority(QString::number(book()));
    EXPECT_EQ(tracked->hasFullAuthority, 1);
    manager().updateTrainingProgress(tracked, true, false);
    settle();
    EXPECT_EQ(run().number("readTime"), 50);
}

TEST_F(Manager, AnOpenBookDoesNotReviveAPlanThatWasLeftElsewhere) {
    joinAndSignIn();
    const auto tracked = record();
    const QJsonArray others{QJsonObject{{"planId", plan + 1}}};
    seller.setReply("getUserMultiReadProgress", {.data = {{"multiReadProgressInfos", others}}});
    synchronise();
    // The open book still holds a record of the plan, and saving it must not undo the end that the
    // list has brought.
    manager().updateTrainingProgress(tracked, false, false);
    EXPECT_TRUE(row()->hasEnded());
}

TEST_F(Manager, AListThatLacksTheOpenBooksPlanDoesNotEndIt) {
    joinAndSignIn();
    const auto tracked = record();
    const QJsonArray others{QJsonObject{{"planId", plan + 1}}};
    seller.setReply("getUserMultiReadProgress", {.data = {{"multiReadProgressInfos", others}}});
    synchronise();
    // The list served here lacks the open book's plan. Saving may not pass that end on to the
    // server, whether it uploads at once or not.
    for (const bool uploads : {true, false}) {
        tracked->chapterOffset += 10;
        ++tracked->lastOperationTime;
        manager().updateTrainingProgress(tracked, uploads, false);
        settle();
        EXPECT_NE(run().number("status"), ZQTrainingReadProgress::ended);
    }
    seller.clearReply("getUserMultiReadProgress");
    synchronise();
    EXPECT_NE(run().number("status"), ZQTrainingReadProgress::ended);
    // Both saves of 10 have arrived, the second one by the synchronising.
    EXPECT_EQ(run().number("chapterOffset"), 20);
    EXPECT_FALSE(tracked->hasEnded());
    EXPECT_FALSE(row()->hasEnded());
}

TEST_F(Manager, ASaveKeepsWhatAnotherDeviceHasRead) {
    joinAndSignIn();
    const auto tracker = make<ZQTrainingInfo>();
    tracker->setReadPlanProgress(record());
    // Stands for another device that has read further. The tracker took its values before that, so
    // a save that wrote them all back would lose chapter 4.
    seller.world().update("trainingRuns", run().number("id"), {{"chapter", 4}, {"totalRate", 0.5}});
    synchronise();
    tracker->saveTraining(false, false);
    EXPECT_EQ(row()->chapter, 4);
    EXPECT_EQ(row()->totalFinishRate, 0.5f);
}

TEST_F(Manager, BooksGoByTheirWholeIdAndTablesSurviveARebuild) {
    joinAndSignIn();
    ZQReaderPlanDatabaseManager::excuteUpdateForOldDatabase();
    EXPECT_EQ(manager().searchDBAlltraining().size(), 3);
    // A conversion that stops at the first character that is not a digit would find the book here.
    EXPECT_FALSE(manager().getTrainingProgress(QString::number(book()) + ".epub"));
    EXPECT_FALSE(manager().searchDBTraining(QString::number(book()) + ".epub"));
    // Adding 2^32 leaves the lower 32 bits as they are, so an id cut to 32 bits would match.
    EXPECT_FALSE(manager().getTrainingProgress(QString::number(book() + (1LL << 32))));
}

TEST_F(Manager, EachReminderIsThereOnceAndBeginsAtItsNextHour) {
    // At 19:00 the reminder of 17:50 has passed and begins tomorrow, while that of 20:50 still
    // comes today. Registering twice must leave two reminders, not four.
    setNow(QDateTime({2030, 1, 1}, {19, 0}));
    ReadPlanLocalNotificationBusiness::registerLocalNotification();
    ReadPlanLocalNotificationBusiness::registerLocalNotification();
    QStringList times;
    for (const LocalNotification& reminder : LocalNotifications::scheduled())
        times << reminder.fireDate.toString("d HH:mm");
    times.sort();
    EXPECT_EQ(times, QStringList({"1 20:50", "2 17:50"}));
}

TEST(TrainingRecord, IsSentAsTheServerSpellsIt) {
    const auto training = ZQTrainingReadProgress::trainingReadProgressWithDict({{"mediaId", 7},
                                                                                {"chapter", 2},
                                                                                {"totalFinishRate", 0.25},
                                                                                {"readCoverage", "(null)"},
                                                                                {"isNeedUpload", true}});
    // The text "(null)" is read as no coverage and written as "(null)" again. The upload flag is
    // not taken from the values.
    EXPECT_TRUE(training->readCoverage.isNull());
    EXPECT_FALSE(training->isNeedUpload);
    // The spelling of the keys, the id as text and the six decimals are all part of the form and
    // must not be tidied up.
    EXPECT_EQ(training->getUploadJsonData(),
              R"j({"chapter":2,"chapterOffSet":0,"chapterOffSetStart":0,"chapterStart":0,"daliyReadTime":0,)j"
              R"j("lastSynDate":0,"mediaId":"7","readCoverage":"(null)","todayFinishRate":0.000000,)j"
              R"j("totalFinishRate":0.250000,"trainingStatus":0})j");
}

TEST(ReadCoverage, CountsBitsFromTheHighest) {
    ReadCoverage coverage;
    coverage.merge("(null)");
    EXPECT_EQ(coverage.share(), 0);
    // Bits 3 and 4 of the first byte, counted from the highest, are 0x10 and 0x08, together 0x18.
    coverage.mark(3, 4);
    // Coverage ends at 1000 positions, so just 998 and 999 are marked. They are the two lowest
    // bits of byte 124, which makes 0x03 after 123 empty bytes.
    coverage.mark(998, 1200);
    // Both ends belong to the range: of 3, 4 and 5 two are marked.
    EXPECT_FLOAT_EQ(coverage.share(3, 5), 2.f / 3);
    EXPECT_EQ(coverage.share(998, 1200), 1);
    EXPECT_EQ(QByteArray::fromBase64(coverage.toText().toLatin1()), '\x18' + QByteArray(123, '\0') + '\x03');
}

TEST(Tracker, AdmitsTodaysPages) {
    EvenPages pages;
    // At ten elements a page, element 20 lies on page 2 of chapter 1; page 1 before it is admitted
    // too, page 0 is not. Element 25 lies on page 2 of chapter 3, which is still in the plan and
    // already counts as the end.
    const auto tracker = trackerFor({{"chapterStart", 1}, {"chapterOffsetStart", 20}});
    tracker->delegate = &pages;
    tracker->setTodayEnd(3, 25);
    const struct {
        int chapter, page;
        bool isIn, isAtEnd;
    } cases[]{{0, 9, false, false}, {1, 0, false, false}, {1, 1, true, false}, {2, 99, true, false},
              {3, 2, true, true},   {3, 3, false, true},  {4, 0, false, true}};
    for (const auto& test : cases) {
        // The pointer difference is the index of the case, which names it when it fails.
        EXPECT_EQ(tracker->isInPlan(test.chapter, test.page, 5, true), test.isIn) << &test - cases;
        EXPECT_EQ(tracker->isOutEndLimited(), test.isAtEnd) << &test - cases;
    }
    // Chapter 9 lies beyond today's end. It passes with -1 as the third argument or with full
    // authority, but not when the last argument is false.
    EXPECT_TRUE(tracker->isInPlan(9, 0, -1, true));
    tracker->training->hasFullAuthority = 1;
    EXPECT_TRUE(tracker->isInPlan(9, 0, 5, true));
    EXPECT_FALSE(tracker->isInPlan(9, 0, 5, false));
}

TEST(Tracker, RatesNeverFallAndAreFullOnlyAtTodaysEnd) {
    // The day's task is 2000 * 0.1 = 200 words.
    const auto tracker = trackerFor({{"wordcnt", 2000}, {"dailyTargetFinishRate", 0.1}});
    tracker->setEpubElementData(R"({"weightedCount": {"elements": [0, 100]}})");
    tracker->setTodayEnd(1, 90);
    tracker->setTodayStartWeightIndex(0);
    tracker->setTodayEndWeightIndex(100);
    const auto rateAt = [&](int chapter, int element, int weight) {
        tracker->setCurChapterIndex(chapter, element, weight);
        return tracker->calcTodayShowFinishRate();
    };
    // Chapter 1 begins at weight 100, so this is 150 of 200. The next place would give only 99 of
    // 200, and the rate must not fall.
    EXPECT_EQ(rateAt(1, 40, 50), 0.75f);
    EXPECT_EQ(rateAt(0, 99, 99), 0.75f);
    // The weight already makes 200 of 200, but element 88 is not yet today's end at 90, so the
    // rate waits. Element 89 is the last one before it and completes the day.
    EXPECT_EQ(rateAt(1, 88, 100), 0.75f);
    EXPECT_EQ(rateAt(1, 89, 100), 1);
    EXPECT_EQ(tracker->totalFinishRate, 0.1f);
    EXPECT_EQ(trackerFor({{"todayFinishRate", 0.2}})->todayShowFinishRate, 0) << "without a target";
}

TEST(Tracker, ADayWhoseTaskIsDoneHasItsShareOfTheBookUnlessNothingWasLeft) {
    // A third of 3000 words is 1000. Stopping at 995 with the task done still sends the full
    // third, a little rounded up, as three times 0.333333 would stay below 1. Reading everything
    // in one day gives 1, starting at the very end gives 0, and from 2100 on 900 of 3000 words
    // give 0.3.
    const struct {
        double task;
        int start, end;
        bool isBooksEnd;
        const char* rate; // as it is sent
    } cases[]{{1.0 / 3, 0, 995, false, "0.333334"},    {1.0 / 3, 0, 3000, true, "1.000000"},
              {1.0 / 3, 2900, 3000, true, "0.333334"}, {1.0 / 3, 3000, 3000, true, "0.000000"},
              {1, 2100, 3000, true, "0.300000"},       {1, 0, 2999, true, "1.000000"}};
    for (const auto& day : cases) {
        const auto tracker = trackerFor({{"wordcnt", 3000}, {"dailyTargetFinishRate", day.task}});
        tracker->setTodayEnd(0, 90);
        tracker->setTodayStartWeightIndex(day.start);
        tracker->setTodayEndWeightIndex(day.end);
        tracker->setCurChapterIndex(0, 90, day.end);
        if (day.isBooksEnd) tracker->enterBookEndPage();
        // The day is shown as complete in each case, even where the share of the book that is sent
        // is 0.
        EXPECT_EQ(tracker->calcTodayShowFinishRate(), 1);
        EXPECT_EQ(QString::number(tracker->todayFinishRate, 'f', 6), day.rate);
    }
}

TEST(DailyCelebration, HasFiveConditions) {
    const std::function<void(ZQTrainingReadProgress&)> hindrances[]{
        [](auto& training) { training.trainingStatus = 2; },
        [](auto& training) { training.todayShowFinishRate = 0.99f; },
        [](auto& training) { training.todayReadRate = 0.69f; },
        [](auto& training) { training.lastSynTime -= 2 * 86400; },
        [](auto& training) { training.todayCelebrateShowTime = secondsSince1970() + 60; }};
    // Each condition is broken alone on a fresh record that was due just before, so a failure
    // points to that one.
    for (const auto& hinder : hindrances) {
        const auto training = make<ZQTrainingReadProgress>();
        training->todayShowFinishRate = 1;
        training->todayReadRate = 0.7f;
        training->lastSynTime = quint64(secondsSince1970()) + 60;
        EXPECT_TRUE(Celebrations::isDayDue(*training));
        hinder(*training);
        EXPECT_FALSE(Celebrations::isDayDue(*training)) << &hinder - hindrances;
    }
}
