/*
 * Reads a plan from the first day to its reward, as someone without the books, as a member, as the
 * books' owner and with the server stopped at the end. The list of unread titles steers the first
 * three: prepare fills it, readToday strikes out a book on its last day, and readAllDays goes on
 * night after night until it is empty. Prepare must therefore run before any reading.
 */
#include "tests/app/Trainings/Training.h"

#include "app/ReadingPlan/Celebrate/FinishCelebrateControllers.h"
#include "standin/activities/Activities.h"
#include "standin/books/Ownership.h"
#include "standin/shelf/Vip.h"
#include "tests/app/Activities/ActivitySteps.h"
#include "tests/app/Plans/PlanSteps.h"

namespace {
// Three books, day by day, each to its end.
struct WholePlan : Training {
    standin::World& world = seller.world();
    QStringList unread;

    void prepare() {
        for (const standin::Row& training : standin::trainingsOf(world, plan)) {
            // Three days a book keep the test short; this is done before the sign-in, so the app
            // starts with the shortened trainings.
            world.update("trainings", training.number("id"), {{"days", 3}});
            unread << world.get("books", training.number("bookId")).text("title");
        }
    }
    void readToday(const QString& book) {
        // The fixture's steps find the book and its row on the page by this title.
        title = book;
        readBook();
        readToTodaysEnd();
        // Asked while the reader is still on top, because tracker() goes through it and the next
        // line leaves it.
        const bool isLastDay = tracker().totalFinishRate >= 1;
        tapOnBars("返回");
        if (!isLastDay) return;
        tap("确定");
        see("恭喜你读完《" + book + "》");
        see("你的排名第");
        unread.removeOne(book);
    }
    void night() {
        passDays(1);
        leaveAndComeBack();
    }
    void readAllDays() {
        int days = 1;
        for (; !unread.isEmpty(); ++days) {
            if (days > 4) giveUp("The plan has no end");
            // A copy is walked, as readToday removes finished books from the list itself.
            for (const QString& book : QStringList(unread))
                readToday(book);
            night();
        }
        // The count starts at 1 and grows after each night, so books done in three rounds leave it
        // at 4. At least 3 means that no plan was over after a single round.
        EXPECT_GE(days, 3);
        PlanSteps::openPlan(*this, plan);
        tap("查看奖励");
        see("你的排名第");
        see("+150银铃铛");
    }
};
}

TEST_F(WholePlan, IsReadByWhoOwnsNoneOfItsBooks) {
    prepare();
    joinAndSignIn();
    readAllDays();
}

TEST_F(WholePlan, IsReadByAMember) {
    prepare();
    // The membership ends in 60 days, well after the few nights of the plan, which the end of the
    // test relies on.
    world.insert("vipGifts", {{"userId", person}, {"ends", world.inDays(60)}});
    for (const standin::Row& training : standin::trainingsOf(world, plan))
        world.run("INSERT OR IGNORE INTO vipBooks (id) VALUES (?)", {training.number("bookId")});
    joinAndSignIn();
    EXPECT_EQ(record()->hasFullAuthority, 1) << "no day's share limits a member";
    readAllDays();

    open("sb://BookShelf"); // the membership outlasts the plan
    tap(title);
    EXPECT_FALSE(reader().book->isReadPlanTraining);
}

TEST_F(WholePlan, IsReadByTheirOwnerAlsoWithoutAServer) {
    prepare();
    for (const standin::Row& training : standin::trainingsOf(world, plan))
        standin::giveBook(world, person, training.number("bookId"));
    joinAndSignIn();
    // The first day is read with the server running; only the second begins without it.
    for (const QString& book : QStringList(unread))
        readToday(book);

    stopServer();
    night();
    title = unread.first();
    open("sb://BookShelf"); // a plan's page needs the server
    tap(title);
    waitForPages();
    // Jumps to the last page instead of turning there, which finishes the first book while the
    // server is away.
    ASSERT_TRUE(content().training.gotoTrainingPageNum(content().pageCount() - 1));
    settle();
    tapOnBars("返回");
    tap("确定");
    see("连接失败，请检查你的网络");
    startServer();
    tap("刷新");
    see("恭喜你读完《" + title + "》");
    // This book was not finished through readToday, so it is struck out here; otherwise
    // readAllDays would open it again.
    unread.removeOne(title);
    night();
    readAllDays();
}

TEST_F(WholePlan, ThatEndsWithoutAServerHasEndedOnEveryPageOnceThereIsOne) {
    title = "诗经";
    const qint64 training = standin::trainingOfBook(book());
    // One training of one day is left, so that finishing this book finishes the whole plan.
    world.run("DELETE FROM planTrainings WHERE planId = ? AND trainingId != ?", {plan, training});
    world.update("trainings", training, {{"days", 1}});
    joinAndSignIn();
    seller.ask("joinActivity", {{"mediaDigestId", standin::Activities::poems}, {"type", 1}}, person);
    ActivitySteps::openActivity(*this, standin::Activities::poems);
    see("3人完成");
    tap("《诗经》");
    tapRead();
    waitForPages();
    stopServer();
    readToTodaysEnd();
    tapOnBars("返回");
    tap("确定");
    // Fetched only to make sure that the celebration is on top, even without a server.
    top<ReadPlanTrainFinishCelebrateViewController>();
    goBack();
    // The phone knows the full progress by itself, but the reward shows only once the server is
    // back. The activity then counts one reader more, 4 instead of 3.
    see("总进度100.0%");
    dontSee("查看奖励");
    startServer();
    see("查看奖励");
    goBack();
    see("4人完成");
}
