/*
 * Plays whole days of a reading plan in the real reader, from opening the book to the day's
 * celebration, the purchase prompt and the end of the training. Three views of the same progress
 * are compared: tracker() in the open reader, record() on the phone and run() on the simulated
 * server. Tests prepare the server's world first, then join and sign in, then read; title is
 * changed before book() is used when another book is wanted. Days pass through passDays, and
 * leaveAndComeBack gives the app the occasion to exchange its state with the server.
 */
#include "tests/app/Trainings/Training.h"

#include "app/Links/BookPages.h"
#include "app/Reader/Training/ZQCircleProgressView.h"
#include "app/ReadingPlan/Celebrate/FinishCelebrateControllers.h"
#include "app/ReadingPlan/Celebrate/ReadPlanEveryDayCelebrateController.h"
#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "platform/ui/UIApplication.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/support/SeenTips.h"

namespace {
struct Reading : Training {
    // Reads today's share from the ring among the reader's bars. The first tap brings the bars up
    // and the second puts them away, so it must be called while they are hidden.
    static double ring() {
        tap(pageMiddle);
        const double percent = first<ZQCircleProgressView>().percent();
        tap(pageMiddle);
        return percent;
    }
    // Drags the thumb to a fraction of the slider's width. With the slider at x 50, 200 wide, and
    // the thumb at 60, a part of 0.8 means x 210, hence a drag of 150 to the right.
    static void slideTo(double part) {
        if (reader().controls->isHidden()) tap(pageMiddle);
        ZQSlider& slider = *reader().controls->bottomView->progressSlider;
        const QPointF thumb = onScreen(slider.thumbView()).center();
        drag(thumb, {onScreen(&slider).x() + slider.width() * part - thumb.x(), 0});
    }
    // Puts the money on the server's side; tests call it before signing in so that a later
    // purchase can be paid.
    void giveBells() { standin::giveBells(seller.world(), person, standin::Bell::Gold, 5000, "测试"); }
    void stopTraining() {
        tapOnBars("更多");
        tap("终止阅读");
        see("终止阅读后，该本书将在读书计划中被置为已完成");
        tap("确定");
    }
};
}

TEST_F(Reading, TheTaskWaitsUntilTheReaderIsExplained) {
    joinAndSignIn();
    // Without this the explanation would count as seen, and there would be nothing for the task to
    // wait for.
    SeenTips::forget();
    openPlan();
    tapRead();
    see("点击中间");
    waitForPages();
    // The task's message must hold back while the first tip is up, or the two would cover each
    // other.
    EXPECT_EQ(hud(), "");
    tap(forwardSide);
    pass(3); // the button that reads aloud
    EXPECT_TRUE(hud().startsWith("今天你的任务是读完")) << hud().toStdString();
}

TEST_F(Reading, ADayIsReadCelebratedOnceAndTheNextOneGoesOn) {
    joinAndSignIn();
    readBook();
    EXPECT_EQ(pageNumber(), 1);
    EXPECT_TRUE(hud().startsWith("今天你的任务是读完")) << hud().toStdString();
    EXPECT_EQ(ring(), 0) << "the cover is no reading";
    turn();
    EXPECT_GT(ring(), 0);
    readToTodaysEnd();
    EXPECT_EQ(ring(), 1);
    // Kept because every refusal below, whether of a turn or of the slider, must leave the reader
    // on this page.
    const int lastPage = pageNumber();

    // The first turn past today's end opens the celebration instead of a page. The second one,
    // further down, gets the purchase prompt, since a day is celebrated once.
    turn();
    EXPECT_FALSE(
        top<ReadPlanEveryDayCelebrateController>().shareInfo()->routeInfo->pageURL.contains("token"));
    tap("写下今日感想");
    see("完成《唐诗三百首》的今日任务");
    type("说说你的读书感想吧", "今天读到了春江花月夜");
    tap("发布");
    EXPECT_EQ(hud(), "发布成功");
    goBack();
    EXPECT_EQ(pageNumber(), lastPage);
    turn();
    see("你读完了本书今日计划内容！继续阅读需要购买全本");
    tap("明日再读");
    slideTo(0.8);
    tap("明日再读");
    EXPECT_EQ(pageNumber(), lastPage);
    tapOnBars("返回");
    // Closing the book celebrates too when that is still due; here it has been done already.
    dontSee("今日任务完成");

    tapNews();
    see("今天读到了春江花月夜");
    // Ties the automatic entry to the same post as the words, since either text alone could belong
    // to another member.
    see(the("已完成今日阅读任务").near("今天读到了春江花月夜"));

    passDays(1);
    leaveAndComeBack();
    // The new day's range begins where the last one's reading ended, and the day's own reading
    // time starts from zero.
    EXPECT_EQ(record()->start(), record()->furthest());
    EXPECT_EQ(record()->todayReadTime, 0u);
    readBook();
    EXPECT_EQ(pageNumber(), lastPage);
    EXPECT_LT(ring(), 0.1);
    // The range has a lower bound as well: pages before today's start are refused like those after
    // its end, while the turn forward goes through.
    tap(backSide);
    see("已超出今日计划的免费阅读范围！继续阅读需要购买全本");
    tap("留在本页");
    turn();
    EXPECT_EQ(pageNumber(), lastPage + 1);
}

TEST_F(Reading, ThePlansPageFollowsTheDay) {
    joinAndSignIn();
    readBook();
    readToTodaysEnd();
    tapOnBars("返回");
    goBack();
    see("今日目标已完成");
    passDays(1);
    // The plan's page stays open over the change of day, without leaving the app, so it has to
    // notice the new date by itself within this time.
    pass(31);
    dontSee("今日目标已完成");
}

TEST_F(Reading, ABookWhoseCoverOutweighsADayIsReadToItsEnd) {
    title = "诗经";
    seller.world().update("trainings", standin::trainingOfBook(book()), {{"days", 8}});
    joinAndSignIn();
    readBook();
    // Counts the days really needed. The break skips the increment, so a book finished on the
    // fourth day leaves days at 4.
    int days = 1;
    for (; tracker().totalFinishRate < 1; ++days) {
        // Keeps a training whose rate never reaches 1 from looping for ever.
        if (days > 8) giveUp("The training has no end");
        readToTodaysEnd();
        if (tracker().totalFinishRate >= 1) break;
        tapOnBars("返回");
        passDays(1);
        leaveAndComeBack();
        readBook();
        // A freshly opened day must not count as done already, even where the cover weighs more
        // than a day's share.
        EXPECT_LT(tracker().todayShowFinishRate, 1);
    }
    EXPECT_GE(days, 3);
    turn();
    EXPECT_TRUE(content().isCurrentEndingPageView());
    tapOnBars("返回");
    tap("确定");
    see("恭喜你读完《诗经》");
    // Status 2 is how the server marks a run that has ended.
    EXPECT_EQ(run().number("status"), 2);
    const QString daysTogether = "SELECT total(rate) AS rate FROM trainingDays WHERE trainingRunId = ?";
    // The daily rates may overshoot the whole by less than one average day, for example stay under
    // 1.25 after four days; progress counted twice would break this.
    EXPECT_LT(seller.world().row(daysTogether, {run().number("id")}).real("rate"), 1 + 1.0 / days);
}

TEST_F(Reading, ABookThatIsOpenOvernightIsReadOn) {
    joinAndSignIn();
    readBook();
    readToTodaysEnd();
    turn();
    goBack();
    const int lastPage = pageNumber();
    turn();
    tap("明日再读");

    passDays(1);
    // The open book needs the server to begin a new day. The turn is therefore refused with a
    // message and the page stays, and the same turn succeeds once the server is back.
    stopServer();
    turn();
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    EXPECT_EQ(pageNumber(), lastPage);
    startServer();
    turn();
    EXPECT_TRUE(hud().startsWith("今天你的任务是读完")) << hud().toStdString();
    EXPECT_EQ(pageNumber(), lastPage + 1);
    EXPECT_LT(tracker().todayShowFinishRate, 1);

    passDays(1); // whoever reads on begins the day by that
    turn();
    turn();
    EXPECT_LT(tracker().todayShowFinishRate, 1);
    // Either index above zero proves that the day's start has moved away from the very beginning
    // of the book.
    EXPECT_GT(tracker().startElementIndex + tracker().startChapterIndex, 0);

    readToTodaysEnd();
    turn();
    top<ReadPlanEveryDayCelebrateController>();
    goBack();
    dontSee("是否跳转至今日计划开始页"); // where the book was opened days ago doesn't matter any more
}

TEST_F(Reading, ALaterPlaceIsNotSaidToBeTodaysEnd) {
    joinAndSignIn();
    readBook();
    slideTo(0.8);
    // Today's end has not been reached here, so the message speaks of going beyond the range,
    // unlike the one that says today's part is finished.
    see("已超出今日计划的免费阅读范围！继续阅读需要购买全本");
    tap("留在本页");
    EXPECT_EQ(pageNumber(), 1);
}

TEST_F(Reading, ASampleThatIsStillComingGivesWayToTheWholeBook) {
    const auto sample = ZQEBook::buildEbook();
    sample->bookId = QString::number(book());
    sample->name = title;
    sample->type = ZQEBook::Trial;
    joinAndSignIn();
    // Cuts the connection partway, which leaves the sample paused on the shelf; the value -1
    // further down lifts the cut.
    seller.server.breakAfter = 60'000;
    ZQShelfInterface::downloadBookWithEbook(sample);
    ASSERT_TRUE(waitUntil([&] {
        const auto row = ZQShelfInterface::eBookFromShelf(sample->bookId);
        return row && row->downloadState == ZQEBook::Paused;
    }));
    seller.server.breakAfter = -1;
    // The notice about the broken download may or may not be up at this moment.
    if (isInSight("确定")) tap("确定");
    readBook();
    EXPECT_EQ(seller.requests("downloadMediaWhole").last().parameter("isFull"), "1");
    // The page count tells the whole book from a sample, here and in the tests below.
    EXPECT_GT(content().pageCount(), 40);
}

TEST_F(Reading, ATrialFromTheStoreOpensTheWholeBookOfThePlan) {
    joinAndSignIn();
    openBookPage({.mediaId = QString::number(book())});
    tap("试读");
    waitForPages();
    EXPECT_GT(content().pageCount(), 40);
    tapOnBars("返回");
    see("阅读");
    dontSee("全本下载");
}

TEST_F(Reading, ASampleOnTheShelfGivesWayToTheWholeBookOfThePlan) {
    const auto sample = ZQEBook::buildEbook();
    sample->bookId = QString::number(book());
    sample->name = title;
    sample->type = ZQEBook::Trial;
    setNoon();
    launch();
    ZQShelfInterface::downloadBookWithEbook(sample);
    // The sample has to be completely on the shelf before the plan is joined, which sets this case
    // apart from the one of an unfinished download.
    settle();
    joinAndSignIn();
    spend(60); // it is noon again, and the book that came with the phone, of the same name, would lie first
    open("sb://BookShelf");
    // The first tap replaces the sample by starting the whole book's download, and only the tap
    // after it has settled opens the reader.
    tap(title);
    EXPECT_EQ(hud(), "《唐诗三百首》下载中...");
    settle();
    tap(title);
    waitForPages();
    EXPECT_GT(content().pageCount(), 40);
}

TEST_F(Reading, LeafingThroughIsNotCelebratedAndBuyingLiftsTheLimit) {
    giveBells();
    joinAndSignIn();
    readBook();
    readToTodaysEnd(-60); // however slow the machine is
    const int lastPage = pageNumber();
    // Turning without spending time leaves the day's reading too short for a celebration, so the
    // purchase prompt comes straight away.
    turn(0);
    tap("购买全本");
    tap("确认支付");
    EXPECT_EQ(hud(), "购买成功");
    turn(0);
    EXPECT_EQ(pageNumber(), lastPage + 1);
    tapOnBars("返回");
    EXPECT_EQ(record()->hasFullAuthority, 1);
}

TEST_F(Reading, ClosingAtTodaysEndCelebratesToo) {
    joinAndSignIn();
    readBook();
    readToTodaysEnd();
    tapOnBars("返回");
    top<ReadPlanEveryDayCelebrateController>();
    goBack();
    see("阅读");
}

TEST_F(Reading, APhoneThatIsADayAheadCelebratesToo) {
    joinAndSignIn();
    // Only the phone's clock is moved, so its date and the server's differ through the whole day's
    // reading.
    setNow(currentDateTime().addDays(1)); // not for the server
    leaveAndComeBack();
    readBook();
    readToTodaysEnd();
    tapOnBars("返回");
    top<ReadPlanEveryDayCelebrateController>();
}

TEST_F(Reading, TheCelebrationWaitsForWhoeverHasOpenedAnotherBook) {
    joinAndSignIn();
    readBook();
    readToTodaysEnd();
    // A plain text file from outside takes the reader's place while the first book's celebration
    // is still due. It must not cover the second book, and appears after that is closed and the
    // plan is left.
    const QString other = Sandbox::temporary() + "/另一本.txt";
    Files::writeAtomically(other, "第一章 开头\n另一本书的第一句话。");
    openFromOutside(other);
    pass(1);
    EXPECT_EQ(reader().book->name, "另一本");
    reader().close();
    goBack(); // from the plan
    top<ReadPlanEveryDayCelebrateController>();
}

TEST_F(Reading, TheWholeBookEndsItsTraining) {
    standin::giveBook(seller.world(), person, book(), standin::Relation::Bought);
    joinAndSignIn();
    readBook();
    // An owned book has no daily limit, so a jump to the last page is allowed; page numbers count
    // from 0 in this call.
    ASSERT_TRUE(content().training.gotoTrainingPageNum(content().pageCount() - 1));
    settle();
    EXPECT_GE(tracker().totalFinishRate, 1);
    // The upper bound catches a difference between the two ways of weighing the text, which would
    // push the total past the whole.
    EXPECT_LT(tracker().totalFinishRate, 1.02) << "the server counts as the engine does";
    tapOnBars("返回");
    see("您已完成本书的读书计划，是否终止阅读?");
    tap("确定");
    see("恭喜你读完《唐诗三百首》");
    see("+50银铃铛");
    EXPECT_EQ(run().number("status"), 2);
}

TEST_F(Reading, WhoDeclinesTheEndIsToldHowToReachIt) {
    title = "诗经";
    seller.world().update("trainings", standin::trainingOfBook(book()), {{"days", 1}});
    joinAndSignIn();
    readBook();
    readToTodaysEnd();
    tapOnBars("返回");
    // Declining must not lose the reward: the plan's page explains what is left to do, and closing
    // the book again repeats the question.
    tap("取消");
    see("全书已读完，终止阅读后即可领取奖励");
    goBack();
    tapRead();
    waitForPages();
    tapOnBars("返回");
    tap("确定");
    see("恭喜你读完《诗经》");
}

TEST_F(Reading, AShortBookThatWasReadBeforeBeginsAnewInItsPlanOnEachPhone) {
    title = "诗经";
    life([&] {
        seller.world().update("trainings", standin::trainingOfBook(book()), {{"days", 1}});
        standin::giveBook(seller.world(), person, book(), standin::Relation::Bought);
        setNoon();
        signInAs(person);
        openBookPage({.mediaId = QString::number(book())});
        tap("阅读");
        // The page count is final only when the computation is over; before that, the jump below
        // could miss the real last page.
        ASSERT_TRUE(waitUntil([] { return !content().kernel()->isComputePages(); }));
        content().gotoPageNumber(content().pageCount() - 1);
        settle();
        tapOnBars("返回");
        join();
        // The run is joined after the book was read to its end, so the old reading must not count
        // for it.
        standin::beginRun(seller.world(), run().number("runId"), seller.world().daysAgo(3));
    });
    const auto beginAnew = [&] {
        setNoon();
        signInAs(person);
        readBook();
        dontSee("是否同步云端进度继续阅读?");
        EXPECT_EQ(pageNumber(), 1);
        EXPECT_LT(tracker().totalFinishRate, 0.1);
        tapOnBars("返回");
        dontSee("您已完成本书的读书计划，是否终止阅读?");
    };
    // The second phone comes first and knows only what the server tells it. The first phone still
    // holds the old place at the end of the book, so both sources of a wrong start are tried.
    lifeOnSecondPhone(beginAnew);
    life(beginAnew);
}

TEST_F(Reading, TheServerWeighsBooksAsTheEngineDoes) {
    launch();
    for (const QString& name :
         QStringList{"唐诗三百首", "白鲸", "红楼梦", "陶庵梦忆", "鲁滨逊漂流记", "诗经"}) {
        const standin::Row row = seller.world().get("books", standin::bookTitled(seller.world(), name));
        QFile file(QDir(ZQSandbox::zqCorporationBooksDirectory()).filePath(row.text("id") + ".epub"));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(standin::bookFile(row, standin::Extent::Whole));
        // The file must be closed before the kernel opens it, or part of the book could still be
        // in the write buffer.
        file.close();
        const auto kernel = ZQKernel::kernelByLoadingDocumentPath(file.fileName());
        int weight = 0;
        for (const Ref<ZQOutline>& chapter : kernel->outlines())
            weight += static_cast<ZQEpubKernel&>(*kernel).convertIndexToWeightedIndex(chapter, -1, 2);
        // Both sides must agree exactly, except for one book that is allowed a difference of 100.
        // A drift would make the phone and the server disagree about where a day ends.
        EXPECT_NEAR(standin::weightedCountOf(row), weight, name == "陶庵梦忆" ? 100 : 0)
            << name.toStdString();
    }
}

TEST_F(Reading, APlaceOutsideTodaysRangeIsLeftOrBecomesItsStart) {
    joinAndSignIn();
    readBook();
    turn();
    turn();
    tapOnBars("返回");
    // Moves the server's place to chapter 4 and lets a day pass, so that the new range begins
    // there while the phone is still on page 3.
    const auto moveStartOn = [&] {
        seller.world().update("trainingRuns", run().number("id"), {{"chapter", 4}, {"chapterOffset", 0}});
        passDays(1);
        leaveAndComeBack();
        readBook();
    };
    moveStartOn();
    see("您当前阅读进度是第3页，不在今日计划范围之内");
    tap("取消");
    EXPECT_EQ(pageNumber(), 3);
    // Declining pulls the day's start back to the reader's own place, so that page 3 falls inside
    // the range.
    EXPECT_LT(run().number("chapterStart"), 4);
    EXPECT_EQ(reader().book->readFinishedTime, 0);
    tapOnBars("返回");

    moveStartOn();
    tap("确定");
    EXPECT_EQ(content().currentPageView()->page()->outline->outlineIndex, 4);
}

TEST_F(Reading, ACloudPlaceOutsideTodaysRangeBringsTheWayBack) {
    joinAndSignIn();
    // Chapter 6 lies beyond the first day's range. Accepting the cloud's place is therefore
    // followed by the offer to return to today's start.
    const QJsonObject place{{"chaptersIndex", 6}, {"characterIndex", 0}, {"clientOperateTime", 4e9}};
    seller.setReply("getBookCloudSyncReadProgressInfo", {.data = {{"bookReadingProgress", place}}});
    readBook();
    tap("确认");
    see("是否跳转至今日计划开始页");
    tap("确定");
    EXPECT_EQ(pageNumber(), 1);
    EXPECT_LT(ring(), 0.5);
}

TEST_F(Reading, ADayThatWasDoneOnAnotherPhoneStaysDone) {
    standin::giveBook(seller.world(), person, book(), standin::Relation::Bought);
    setNoon();
    join();
    // The other phone's day is written both as the run's total and as a row for today, so that the
    // two agree. This happens before signInAs, so the phone meets it as existing progress.
    seller.world().update("trainingRuns", run().number("id"),
                          {{"chapter", 6}, {"totalRate", 0.5}, {"day", seller.world().today()}});
    seller.world().insert(
        "trainingDays",
        {{"trainingRunId", run().number("id")}, {"day", seller.world().today()}, {"rate", 0.5}});
    standin::beginRun(seller.world(), run().number("runId"), seller.world().now());
    signInAs(person);
    const QJsonObject place{{"chaptersIndex", 6}, {"characterIndex", 0}, {"clientOperateTime", 4e9}};
    seller.setReply("getBookCloudSyncReadProgressInfo", {.data = {{"bookReadingProgress", place}}});
    readBook();
    tap("确认");
    dontSee("是否跳转至今日计划开始页");
    EXPECT_EQ(content().currentPageView()->page()->outline->outlineIndex, 6);
    tapOnBars("返回");
    // Closing the book must not overwrite the larger total with the little that was read on this
    // phone.
    EXPECT_GE(run().real("totalRate"), 0.5);
}

TEST_F(Reading, AnotherLayoutKeepsTheLimitAndTheStoreIsReachedWithoutACelebration) {
    joinAndSignIn();
    readBook();
    readToTodaysEnd();
    content().setLinespacingStyle(2);
    waitForPages();
    dontSee("是否继续阅读？");
    // Page numbers change with the line spacing, so the limit is held by chapter and element and
    // still shuts out the chapter after the last one.
    EXPECT_FALSE(tracker().isElementInPlan(tracker().endChapterIndex + 1, 0, true));
    reader().gotoBookStore();
    pass(1);
    // Leaving for the store skips the celebration without marking it as shown, yet the progress
    // still reaches the server.
    EXPECT_EQ(record()->todayCelebrateShowTime, 0);
    EXPECT_GT(run().real("totalRate"), 0);
}

TEST_F(Reading, AStoppedTrainingIsRewardedAndItsBookMustBeBought) {
    giveBells();
    joinAndSignIn();
    readBook();
    turn();
    stopTraining();
    const auto shared = top<ReadPlanTrainFinishCelebrateViewController>().shareInfo();
    see("你的排名第");
    see("排行榜");
    EXPECT_TRUE(shared->routeInfo->pageURL.contains("train.html?pubCustId="));
    tap("写下读后感");
    see("完成《唐诗三百首》的训练");

    open("sb://BookShelf");
    tap(title);
    see("计划已结束");
    tap("确定购买");
    tap("确认支付");
    see("支付成功，刷新看看");
    tap("确定");
    EXPECT_FALSE(hasHUD());
    tap(title);
    // Once paid for, the book opens as an ordinary one, outside the training and its limits.
    EXPECT_FALSE(reader().book->isReadPlanTraining);
}

TEST_F(Reading, WhoEndsATrainingWithoutANetworkAndGoesOnIsRewardedLater) {
    joinAndSignIn();
    readBook();
    turn();
    // Taken before the network goes, so that the reward can be recognised as having arrived after
    // the return.
    const qint64 before = standin::pointsOf(seller.world(), person);
    stopServer();
    stopTraining();
    top<ReadPlanTrainFinishCelebrateViewController>();
    goBack();
    startServer();
    leaveAndComeBack();
    EXPECT_EQ(run().number("status"), 2);
    EXPECT_GT(standin::pointsOf(seller.world(), person), before);
}

TEST_F(Reading, ABookOfAPlanThatWasLeftCanBeTriedAndBought) {
    giveBells();
    joinAndSignIn();
    readBook();
    tapOnBars("返回");
    tap("菜单");
    tap("退出计划");
    tap("误操作加错计划");
    tap("确定");
    // This also lets the phone drop its own copy of the plan, as the next check shows.
    leaveAndComeBack(); // now the servers know of no plan of his
    EXPECT_TRUE(manager().readPlanProcess().isEmpty());
    open("sb://BookShelf");
    tap(title);
    see("计划已结束");
    tap("取消");

    openBookPage({.mediaId = QString::number(book())});
    tap("试读");
    EXPECT_TRUE(reader().book->isTrial());
    tapOnBars("返回");
    tap("全本下载");
    tap("确认支付");
    pass(4);
    tap("阅读");
    EXPECT_EQ(reader().book->type, ZQEBook::Bought);
}

TEST_F(Reading, TheBookOfAnEndedTrainingIsOfferedFromThePlan) {
    giveBells();
    join();
    // The run is over before the phone signs in, so the plan shows the ended training from the
    // start and offers the purchase instead of the reader.
    standin::endTrainingRun(seller.world(), run().number("id"));
    joinAndSignIn();
    openPlan();
    tapRead();
    tap("确定购买");
    tap("确认支付");
    EXPECT_TRUE(standin::ownsBook(seller.world(), person, book()));
}

TEST_F(Reading, AFailedDownloadIsTakenUpAgain) {
    joinAndSignIn();
    openPlan();
    // Two kinds of failure follow each other: a refusal whose message must be shown, then a
    // connection that breaks partway and leaves the book paused.
    seller.setReply("getMedia", {.code = 200, .message = "服务器开小差了"});
    tapRead();
    EXPECT_EQ(hud(), "服务器开小差了");
    seller.clearReply("getMedia");
    seller.server.breakAfter = 60'000;
    tapRead();
    const auto state = [&] {
        const auto row = ZQShelfInterface::eBookFromShelf(QString::number(book()));
        // A book that is not on the shelf yet counts as 0, so waitUntil can go on asking before
        // the row exists.
        return row ? row->downloadState : 0;
    };
    ASSERT_TRUE(waitUntil([&] { return state() == ZQEBook::Paused; }));
    seller.server.breakAfter = -1;
    if (isInSight("确定")) tap("确定");
    tapRead();
    EXPECT_TRUE(waitUntil([&] { return state() == ZQEBook::Downloaded; }));
}

TEST_F(Reading, OnlyTimeWithTheBookIsReadingAndANewDayReachesTheOpenBook) {
    // Five pages of 200 seconds make 1000 seconds, or 1,000,000 in the server's unit of
    // milliseconds.
    const auto readOn = [] {
        for (int page = 0; page < 5; ++page)
            turn(200);
    };
    joinAndSignIn();
    readBook();
    readOn();
    UIApplication::sharedApplication().setApplicationState(UIApplication::Background);
    settle();
    passDays(1);
    UIApplication::sharedApplication().setApplicationState(UIApplication::Active);
    settle();
    // The open reader must go on with the very record the phone keeps for the new day; writing to
    // an outdated one would lose the reading that follows.
    EXPECT_EQ(tracker().training, record());
    EXPECT_EQ(tracker().startChapterIndex, 2);
    readOn();
    spend(8 * 3600); // asleep beside the open book
    tapOnBars("返回");
    // Two rounds of readOn give 2,000,000. Of the eight hours asleep only the clock's patience is
    // added, and the time in the background adds nothing.
    EXPECT_NEAR(run().real("readTime"), 2'000'000 + AttentionClock::patience * 1000, 60'000);
}

TEST_F(Reading, ACrashTakesNoMoreThanItsLastMinute) {
    life([&] {
        joinAndSignIn();
        readBook();
        turn(100);
        turn(100);
        kill();
    });
    life([&] {
        launch();
        // Of the 200 seconds read, at least 140 must survive the kill and reach the server at the
        // next launch.
        EXPECT_NEAR(run().real("readTime"), 200'000, 60'000); // it has been sent
    });
}

TEST_F(Reading, WhatWasReadWithoutAServerArrivesOnce) {
    life([&] {
        join();
        signInAs(person);
        readBook();
        stopServer();
        turn(100);
        turn(100);
        tapOnBars("返回");
        // Carried over to the next life, where the server's figures must equal these.
        remember("time", record()->dailyReadTime);
        remember("place", record()->chapterOffset);
        EXPECT_GE(record()->dailyReadTime, 200'000u);
    });
    life([&] {
        stopServer();
        open("sb://BookShelf");
        see("总进度");
        see("每天读一点古诗词");
        startServer();
        leaveAndComeBack();
        // The second return gives a repeated upload its chance; time that was added twice would
        // then differ from the remembered value.
        leaveAndComeBack();
        EXPECT_EQ(run().number("readTime"), remembered("time").toLongLong());
        EXPECT_EQ(run().number("chapterOffset"), remembered("place").toLongLong());
        EXPECT_FALSE(record()->isNeedUpload);

        // Takes the book from every owner, so that the next user of this phone has no right to it.
        // The first user's plan, progress and access must not show through to lin.
        seller.world().run("DELETE FROM ownedBooks WHERE bookId = ?", {book()});
        signInAs(standin::People::lin);
        open("sb://BookShelf");
        EXPECT_TRUE(manager().readPlanProcess().isEmpty());
        dontSee("总进度");
        tap(title);
        EXPECT_EQ(hud(), "请先购买读书计划，再来阅读吧！");
    });
}
