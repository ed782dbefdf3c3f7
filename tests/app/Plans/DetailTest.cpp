/*
 * Checks the page of a plan that the user has joined: its calendar, book rows, menu and activity
 * section, together with the calculation and texts behind the rows. The fixture joins the plan in
 * the server's world first, then signs in and opens the page, so what a test changes before begin
 * is there when the page loads. Plain tests without the application cover rounding, the projection
 * of progress and the texts of a row. Many tests compare what the phone keeps with what the server
 * holds after an edit or a failure.
 */
#include "app/ReadingPlan/Detail/ReadPlanDetailController.h"
#include "app/ReadingPlan/Detail/TrainingRowTexts.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Plans/Notifications.h"
#include "app/ZQFramework/Category/RoundToThreeDecimals.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "tests/app/Plans/PlanSteps.h"

using standin::People::lin;
using standin::Plans::poems;

namespace {
struct Detail : AppTest {
    standin::World& world = seller.world();

    // A negative number joins the plan without starting it.
    void begin(int beganDaysAgo) {
        PlanSteps::join(world, lin, poems, beganDaysAgo);
        signInAs(lin);
        PlanSteps::openPlan(*this, poems);
    }
    // Moves the clock of the application and that of the server's world together; with one alone,
    // the two would disagree about which day it is. Noon keeps both well away from a change of
    // date.
    void setToday(const QDate& day) {
        const QDateTime noon(day, QTime(12, 0));
        setNow(noon);
        world.setNow(noon.toMSecsSinceEpoch());
    }
    void fromMenu(const QString& entry) {
        tap("菜单");
        tap(entry);
    }
    // The plan's answer, with these members changed.
    void answerWith(const QJsonObject& changes) {
        // Built from the world at this moment and then fixed, so later changes in the world do not
        // reach the page through this reply.
        const QJsonObject plan = standin::planJson(world, lin, world.get("plans", poems));
        seller.setReply("readPlanDetail", {{{"planDetail", standin::joined(plan, changes)}}});
    }
    // The kinds of rows in the table's order, read from its models, so rows out of sight count as
    // well.
    QStringList rowKinds() {
        QStringList kinds;
        for (const auto& row : top<ReadPlanDetailController>().proxy->cellViewModels)
            kinds << row->reuseIdentifier;
        return kinds;
    }
};

// A status of 1 is a training under way, 2 a finished one.
Ref<Trainings> trainingAt(qint64 id, double total, double daily, qint64 status = 1) {
    const auto training = make<Trainings>();
    training->mtId = id;
    training->totalFinishRate = total;
    training->dailyTargetFinishRate = daily;
    training->trainingStatus = status;
    return training;
}
}

TEST(RoundToThreeDecimals, HalvesGoAwayFromZero) {
    // 0.0625 is a sixteenth and exact in binary, so a thousand times it is truly 62.5 and tests
    // the half itself, not a rounding error.
    EXPECT_EQ(ZQRoundToThreeDecimals(0.0625), 0.063);
    EXPECT_EQ(ZQRoundToThreeDecimals(-0.0625), -0.063);
}

TEST(Projection, TheDayIsSharedAmongTheUnfinishedTrainingsInEveryRun) {
    const QList<Ref<Trainings>> trainings{trainingAt(1, 0.5, 0.1), trainingAt(2, 0.9, 0.1),
                                          trainingAt(3, 1, 0.1, 2)};
    // The second run gets the same objects; it would differ if the first had changed them.
    for (int run = 0; run < 2; ++run) {
        const auto days = ReadPlanDetailBusiness::allPlanTrainingViewModels(trainings, 3);
        // Three remaining days give four entries, as today comes first. The inner key is the
        // training's id.
        ASSERT_EQ(days.size(), 4);
        EXPECT_FLOAT_EQ(days[0][2], 0.9f);
        // The daily 0.1 is split between the two unfinished trainings: 0.5 + 0.05 = 0.55.
        EXPECT_FLOAT_EQ(days[1][1], 0.55f);
        // The second training goes 0.9, 0.95, 1 and is finished on this day, which leaves the
        // whole 0.1 of the next day to the first.
        EXPECT_FLOAT_EQ(days[2][2], 1);
        EXPECT_FLOAT_EQ(days[3][1], 0.7f); // 0.6, and then a day alone
    }
    // A negative number of remaining days gives no days at all, not even today.
    EXPECT_TRUE(ReadPlanDetailBusiness::allPlanTrainingViewModels(trainings, -1).isEmpty());
}

// The expected texts are main, total and today, joined by bars. A finished training stays finished
// on a future day, the expected total gives way to the real one once that is full, and an unknown
// status leaves the main text empty. The distance is the missing part of the day's target: with
// 0.005 of 0.02 read, it is 75 percent.
TEST(TrainingRow, ItsTextsFollowStateDayAndRank) {
    const struct {
        int status;
        bool isFuture;
        double total, today;
        int rank;
        const char* texts;
    } cases[] = {{2, true, 1, 0, 0, "已完成|总进度100.0%|"},
                 {1, true, 0.2, 0, 3, "当日目标：预计读完2.0%|总进度将达到50.0%|"},
                 {1, true, 1, 0, 3, "当日目标：预计读完2.0%|总进度100.0%|"},
                 {1, false, 1, 0, 3, "今日目标：读完2.0%|总进度100.0%|"},
                 {1, false, 0.2, 0.005, 3, "本周排名第3名|总进度20.0%|距今日目标75.0%"},
                 {1, false, 0.2, 0.02, 3, "本周排名第3名|总进度20.0%|今日目标已完成"},
                 {1, false, 0.2, 0, 3, "本周排名第3名|总进度20.0%|今日尚未开始"},
                 {1, false, 0.2, 0, 0, "本周尚未开始阅读|总进度20.0%|"},
                 {0, false, 0, 0, 3, "本周尚未开始阅读|总进度0.0%|"},
                 {0, true, 0, 0, 0, "当日目标：预计读完2.0%|总进度将达到50.0%|"},
                 {7, false, 0, 0, 0, "|总进度0.0%|"}};
    for (const auto& each : cases) {
        const auto training = trainingAt(1, each.total, 0.02, each.status);
        training->isFutureDay = each.isFuture;
        training->todayFinishRate = each.today;
        training->dayRank = each.rank;
        training->expectTotalFinishRate = 0.5;
        const TrainingRowTexts texts(*training);
        EXPECT_EQ(texts.main + '|' + texts.total + '|' + texts.today, each.texts);
    }
}

TEST_F(Detail, TheStartDayIsPickedInTheDevicesZone) {
    qputenv("TZ", "America/Los_Angeles");
    // The C library takes up the changed zone with this call, so it has to come before any date is
    // computed.
    tzset();
    setToday({2031, 12, 30});
    begin(-1);
    see("设置开始时间");
    tap("日历");
    see("2031年12月");
    tap("12月29日");
    // December 29 is already past and cannot be picked, so the selection stays on today.
    EXPECT_EQ(first<TimeSettingView>().dateSelected(), QDate(2031, 12, 30));
    swipe("12月26日", leftwards);
    see("2032年01月");
    tap("1月2日");
    tap("确定");
    EXPECT_EQ(hud(), "设置成功");
    see("预计开始时间2032年01月02日");
    // The server gets the first moment of that day in the device's zone, in milliseconds; midnight
    // UTC would be another moment.
    EXPECT_EQ(standin::runOf(world, lin, poems).number("expectBeginTime"),
              QDate(2032, 1, 2).startOfDay().toMSecsSinceEpoch());

    tap("日历");
    dontSee("确定");
    // With the start already set, the calendar shows days instead of choosing one, and a day
    // before the start has nothing to show.
    tap("12月31日");
    EXPECT_EQ(hud(), "计划还没开始");
    PlanSteps::join(world, lin, standin::Plans::voyages);
    PlanSteps::openPlan(*this, standin::Plans::voyages);
    dontSee("设置开始时间");
}

TEST_F(Detail, ALaterDayShowsWhatWillBeReachedByThen) {
    setToday({2031, 12, 30});
    // The run has to exist before the reply is built from the world in the next line.
    PlanSteps::join(world, lin, poems, 2);
    // Three days after December 30 is January 2, the last day that the page can show.
    answerWith({{"planRemainDay", 3}});
    begin(2);
    auto& header = first<PlanDetailHeaderView>();
    EXPECT_EQ(header.height(), 285);
    EXPECT_FALSE(header.leftButton->isEnabled());
    tap("后一天");
    see("12月31日");
    see("总进度将达到3.3%");
    EXPECT_TRUE(first<ReadPlanDetailCell>().readButton->isHidden());

    tap("日历");
    swipe("12月26日", leftwards);
    // January 3 is past the end and the tap has no effect: the count of days ahead stays at 1.
    tap("1月3日");
    EXPECT_EQ(header.clickCount(), 1);
    tap("1月2日");
    // Three days of about 3.33 percent make 10.0, as one day made 3.3.
    see("总进度将达到10.0%");
    EXPECT_FALSE(header.rightButton->isEnabled());
    // From January 2 it takes three steps back to today, where reading is possible again.
    for (int day = 0; day < 3; ++day)
        tap("前一天");
    see("2031年12月");
    see("今天");
    EXPECT_FALSE(first<ReadPlanDetailCell>().readButton->isHidden());
}

TEST_F(Detail, ADownloadThatStopsGivesTheButtonBack) {
    begin(0);
    auto& row = first<ReadPlanDetailCell>();
    const auto book = make<ZQEBook>();
    book->bookId = QString::number(standin::Books::tangPoems);
    // The pause comes first because it must show no message, which could not be told once the
    // failure's text was up.
    for (const auto& [notice, message] : {std::pair(DownloadBookFilePausedNotification, ""),
                                          {DownloadBookFileFailedNotification, "下载失败"}}) {
        // The state is set on the row's own model, and giving the same model again makes the row
        // draw it.
        refIn<Trainings>(row.model())->downloadStatus = ReadPlanDetailCell::Downloading;
        row.setModel(row.model());
        see("下载中...");
        NotificationCenter::shared().post(notice, book.get());
        settle();
        dontSee("下载中...");
        EXPECT_EQ(hud(), message);
    }
}

TEST_F(Detail, WhatThePhoneKnowsOfAnUpdatedTrainingHolds) {
    begin(0);
    const qint64 training = standin::trainingOfBook(standin::Books::tangPoems);
    // Just the phone's copy is advanced; the server knows nothing of this progress.
    ZQReaderPlanManager::sharedReaderPlanManager().searchTraining(poems, training)->totalFinishRate = 0.3456f;
    NotificationCenter::shared().post(ReaderTrainingUpdateNotification, nullptr,
                                      {{"planId", poems}, {"trainigId", training}});
    see("总进度34.6%");
    // The page did ask the server again after the notice, so the 34.6 percent held against an
    // answer without it.
    EXPECT_EQ(seller.requests("readPlanDetail").size(), 2);
}

TEST_F(Detail, TheOwnerEditsTitleAndPicture) {
    // Makes the user the plan's owner before the page loads it, as editing is the owner's right.
    world.update("plans", poems, {{"userId", lin}});
    begin(0);
    fromMenu("编辑计划");
    type("每天读一点古诗词", QString(25, u'诗'));
    tap("确定");
    // Of the 25 characters typed, 20 are kept, and the server, the header and the phone's store
    // all have the same shortened title.
    EXPECT_EQ(world.get("plans", poems).text("name"), QString(20, u'诗'));
    EXPECT_EQ(first<PlanDetailHeaderView>().titleLabel->text(), QString(20, u'诗'));
    EXPECT_EQ(ZQReaderPlanManager::sharedReaderPlanManager().getReadingProgress(poems)->name,
              QString(20, u'诗'));

    const QString before = world.get("plans", poems).text("picture");
    tap("计划封面");
    tap("拍照");
    EXPECT_EQ(hud(), "您的设备不支持拍照");
    tap("计划封面");
    tap("相册");
    tap(top<UIImagePickerController>().collectionView()->cellForItem({0, 0}));
    top<CropViewController>();
    tap("完成");
    // The upload goes on after the tap has settled, so the changed picture has to be waited for.
    EXPECT_TRUE(waitUntil([&] { return world.get("plans", poems).text("picture") != before; }));
    pass(4);
    EXPECT_FALSE(hasHUD());
}

TEST_F(Detail, ATitleIsEditedAgainOnceItHasArrived) {
    world.update("plans", poems, {{"userId", lin}});
    begin(0);
    fromMenu("编辑计划");
    type("每天读一点古诗词", "夜里读诗");
    seller.server.delay = 1;
    // The menu is used again while the first title is still being saved. No editor may open then,
    // which the missing cancel button shows once all is settled.
    withoutWaiting([&] {
        tap("确定");
        fromMenu("编辑计划");
    });
    seller.server.delay = 0;
    settle();
    dontSee("取消");
    fromMenu("编辑计划");
    type("夜里读诗", "清晨读诗");
    tap("确定");
    EXPECT_EQ(world.get("plans", poems).text("name"), "清晨读诗");
}

TEST_F(Detail, ATitleThatCannotBeSavedIsThereAgain) {
    world.update("plans", poems, {{"userId", lin}});
    begin(0);
    fromMenu("编辑计划");
    type("每天读一点古诗词", "夜里读诗");
    seller.setReply("updatePlan", {{}, 500, "服务器忙"});
    tap("确定");
    EXPECT_EQ(hud(), "服务器忙");
    seller.clearReply("updatePlan");
    pass(4);
    // After the failure the editor opens with the title that was typed, not the old one, so
    // confirming is enough to send it again.
    fromMenu("编辑计划");
    see("夜里读诗");
    tap("确定");
    EXPECT_EQ(world.get("plans", poems).text("name"), "夜里读诗");
    fromMenu("编辑计划");
    // Cancelling differs from failing: the typed text is dropped and the saved title is back.
    type("夜里读诗", "不算数");
    tap("取消");
    fromMenu("编辑计划");
    see("夜里读诗");
}

TEST_F(Detail, QuittingNeedsAReasonAndKeepsItOverAFailure) {
    begin(0);
    fromMenu("退出计划");
    tap("确定");
    EXPECT_EQ(hud(), "请选择或填写反馈意见");
    pass(2);
    tap("计划不好用");
    tap("计划里有个别书不喜欢");
    seller.setReply("quitReadPlan", {{}, 500, "服务器忙"});
    tap("确定");
    EXPECT_EQ(hud(), "服务器忙");
    pass(2);

    // The two reasons are not ticked again after the failure. They still arrive, along with the
    // words added now, whose blanks are kept.
    seller.clearReply("quitReadPlan");
    fromMenu("退出计划");
    type("其他原因", " 太忙 ");
    tap("确定");
    EXPECT_EQ(hud(), "已退出此计划");
    EXPECT_EQ(standin::runOf(world, lin, poems).text("quitReasons"), "2,0");
    EXPECT_EQ(standin::runOf(world, lin, poems).text("quitWords"), " 太忙 ");
    EXPECT_TRUE(ZQReaderPlanManager::sharedReaderPlanManager().readPlanProcess().isEmpty());
    see("我的读书计划");
    dontSee("每天读一点古诗词");

    pass(2);
    // A plan that was quit can still be reached by its route, and then says so and has no menu.
    open("sb://ReadingPlanSub/ReadPlanDetailController", {{"planId", QString::number(poems)}});
    see("已退出此计划");
    dontSee("菜单");
}

TEST_F(Detail, TheMenuOfAFinishedPlanClosesByATapOutside) {
    signInAs(lin);
    PlanSteps::openPlan(*this, standin::Plans::oldHomes);
    tap("菜单");
    dontSee("编辑计划");
    dontSee("退出计划");
    // A point outside the menu; the tap closes it without choosing anything.
    tap({40, 400});
    dontSee("分享计划");
    fromMenu("分享计划");
    see("分享到");
}

TEST_F(Detail, ABookOfAnEndedPlanThatOneOwnsIsFetchedAndNotSoldAgain) {
    signInAs(lin);
    PlanSteps::openPlan(*this, standin::Plans::oldHomes);
    tap("阅读");
    dontSee("计划已结束");
    // The plan being over does not stop the reading of an owned book: it is fetched and appears on
    // the shelf some time later.
    EXPECT_TRUE(waitUntil([] {
        return ZQShelfInterface::eBookFromShelf(QString::number(standin::Books::dawnBlossoms)) != nullptr;
    }));
}

TEST_F(Detail, ARecommendedActivityBringsTheBarThatStartsOne) {
    seller.setReply("recommendActivityList",
                    {{{"activityList", QJsonArray{PlanSteps::someActivity(world)}}}});
    begin(0);
    // The first three rows stand above the activities and are left out here.
    EXPECT_EQ(rowKinds().mid(3),
              QStringList({"ReadActivitySectionCell", "RecommendActivityCell", "PlaceholderCell"}));
    dontSee("发起读书活动");
    // The bar is there from the start of the list's end on, so the test tells being in sight from
    // being somewhere on the page.
    scrollToEnd();
    EXPECT_TRUE(isInSight("发起读书活动"));
}

TEST_F(Detail, AnActivityThatIsJoinedFromThereIsTheOwnOneOnTheWayBackUntilItIsLeft) {
    world.run("DELETE FROM planTrainings WHERE planId = ? AND position > 1", {poems}); // all is near the top
    begin(0);
    scrollToEnd();
    EXPECT_TRUE(isInSight("发起读书活动"));
    swipe(down);
    // A fixed point on the screen, which meets the activity because the shortened plan brings it
    // up here; another row height would move it.
    tap({180, 612});
    tap("参加活动");
    goBack();
    // Coming back finds the page reloaded and at its top, with the own activity in place of the
    // recommended one.
    EXPECT_EQ(top<ReadPlanDetailController>().tableView->contentOffset().y(), 0);
    EXPECT_TRUE(rowKinds().contains("MyActivityCell"));
    dontSee("发起读书活动");

    tap("11人参与");
    tap("更多");
    tap("退出活动");
    tap("确定");
    // Leaving the activity has to undo the change on the page below, without the plan being opened
    // anew.
    goBack();
    EXPECT_TRUE(rowKinds().contains("RecommendActivityCell"));
}

TEST_F(Detail, TheOwnActivityShowsItsFirstCommentsAndCannotBeQuitByItsMaker) {
    PlanSteps::join(world, lin, poems, 0);
    answerWith({{"isJoinActivity", 1}, {"isPlanActivityOwener", 1}, {"mediaDigestId", 100001}});
    // The real post is fetched as the user would get it and then overlaid with the activity, so
    // its other members stay true to the server.
    const QJsonObject post =
        seller.ask("queryArticleInfoV2", {{"mediaDigestId", 100001}}, lin).data["article"].toObject();
    seller.setReply(
        "queryArticleInfoV2",
        {{{"article", standin::joined(post, {{"planActivityInfo", PlanSteps::someActivity(world)}})}}});
    for (int comment = 0; comment < 25; ++comment)
        seller.ask(
            "addComment",
            {{"targetId", 100001}, {"targetSource", 1000}, {"content", QString("第%1天").arg(comment)}}, lin);
    begin(0);
    const QStringList kinds = rowKinds();
    // Three rows above, two for the activity, 20 of the 25 comments and one row that leads to the
    // rest.
    EXPECT_EQ(kinds.size(), 3 + 2 + 20 + 1);
    EXPECT_EQ(kinds.last(), "MoreCommentCell");
    see("阅读：7");
    dontSee("发起读书活动");
    // The refusal comes at the menu entry, before any question about reasons.
    fromMenu("退出计划");
    EXPECT_EQ(hud(), "您创建了活动，无法退出读书计划哦");
}
