/*
 * Holds the tables of the reading plans and the rules by which runs live. joinPlan makes a run
 * with one training run for each book, beginRun moves both kinds from status 0 to 1, and
 * endTrainingRun moves a training to 2 and, with the last one, the plan. Expected beginnings take
 * effect when somebody asks: runOf calls beginDueRuns before it reads. Rates of a day and the
 * week's ranking come from trainingDays, while progress of a whole plan comes from the totals in
 * trainingRuns.
 */
#include "standin/plans/Plans.h"

#include "standin/Topic.h"
#include "standin/books/Ownership.h"

#include <cmath>

namespace standin {
STANDIN_TABLE(planTags, "id INTEGER PRIMARY KEY, name TEXT, picture TEXT, created INTEGER")
// A day's target is one of `days` shares of the book. `discount` is the share of its price that is paid.
STANDIN_TABLE(trainings, "id INTEGER PRIMARY KEY, bookId INTEGER, days INTEGER, dayMinute INTEGER, "
                         "discount REAL, created INTEGER")
// `price` is for who owns none of its books. `userId` made it; the seller's own have none.
STANDIN_TABLE(plans, "id INTEGER PRIMARY KEY, name TEXT, price INTEGER, introduction TEXT DEFAULT '', "
                     "picture TEXT DEFAULT '', tagId INTEGER DEFAULT 0, userId INTEGER DEFAULT 0, "
                     "isRecommended INTEGER DEFAULT 0, created INTEGER")
STANDIN_TABLE(planTrainings, "planId INTEGER, trainingId INTEGER, position INTEGER")
// Its id is the "processId".
STANDIN_TABLE(planRuns, "id INTEGER PRIMARY KEY, userId INTEGER, planId INTEGER, status INTEGER DEFAULT 0, "
                        "expectBeginTime INTEGER DEFAULT 0, beginTime INTEGER DEFAULT 0, "
                        "endTime INTEGER DEFAULT 0, isQuit INTEGER DEFAULT 0, quitReasons TEXT, "
                        "quitWords TEXT, created INTEGER")
// `day` is the one on which today's start was set.
STANDIN_TABLE(trainingRuns,
              "id INTEGER PRIMARY KEY, runId INTEGER, userId INTEGER, trainingId INTEGER, "
              "status INTEGER DEFAULT 0, totalRate REAL DEFAULT 0, chapter INTEGER DEFAULT 0, "
              "chapterOffset INTEGER DEFAULT 0, chapterStart INTEGER DEFAULT 0, "
              "chapterOffsetStart INTEGER DEFAULT 0, coverage TEXT DEFAULT '', day INTEGER DEFAULT 0, "
              "readTime INTEGER DEFAULT 0, endTime INTEGER DEFAULT 0, changed INTEGER DEFAULT 0, "
              "created INTEGER")
// `rate` is the share of the book that was read on the day, `words` what the reader published.
STANDIN_TABLE(trainingDays, "id INTEGER PRIMARY KEY, trainingRunId INTEGER, day INTEGER, "
                            "rate REAL DEFAULT 0, words TEXT DEFAULT '', changed INTEGER")

namespace {
// Its message is a sentence with the book's title, unlike that of booksInOtherPlans.
constexpr int bookInAnotherPlan = 700022;
}

Rows trainingsOf(World& world, qint64 plan) {
    return world.rows("SELECT trainings.* FROM trainings JOIN planTrainings ON trainingId = trainings.id "
                      "WHERE planId = ? ORDER BY position",
                      {plan});
}

qint64 priceOfTraining(World& world, qint64 user, const Row& training) {
    const Row book = world.get("books", training.number("bookId"));
    if (ownsBook(world, user, book.number("id"))) return 0;
    // Each training is rounded by itself, so the price of a plan is exactly the sum of the amounts
    // that buyReadPlan goes through. 990 at a discount of 0.6 is 594.
    return qRound64(book.real("price") * training.real("discount"));
}

qint64 priceOfPlan(World& world, qint64 user, const Row& plan) {
    // The stored price matters just for being 0, which makes the plan free whatever its books
    // cost. Otherwise the sum is worked out anew, since it depends on what the user owns.
    if (plan.number("price") == 0) return 0;
    qint64 price = 0;
    for (const Row& training : trainingsOf(world, plan.number("id")))
        price += priceOfTraining(world, user, training);
    return price;
}

Row runOf(World& world, qint64 user, qint64 plan) {
    // Due runs begin first, so the status in the row is current. Ended and quit runs are returned
    // as well; callers must look at the status.
    beginDueRuns(world);
    return world.row("SELECT * FROM planRuns WHERE userId = ? AND planId = ?", {user, plan});
}

Row trainingRunOf(World& world, qint64 user, qint64 training) {
    // "status = 2" is 0 for an unfinished run and sorts it first; among equals the newest id wins.
    // Due runs are not begun here, so the status may still be 0.
    return world.row("SELECT * FROM trainingRuns WHERE userId = ? AND trainingId = ? "
                     "ORDER BY status = 2, id DESC",
                     {user, training});
}

bool isInTraining(World& world, qint64 user, qint64 book) {
    // Having joined is enough: a run that has not started counts as well.
    return world.has("SELECT 1 FROM trainingRuns JOIN trainings ON trainings.id = trainingId "
                     "WHERE userId = ? AND bookId = ? AND status < 2",
                     {user, book});
}

qint64 joinPlan(World& world, qint64 user, qint64 plan) {
    // Joining again answers the existing run, even one that has ended by being finished, and makes
    // nothing new. This keeps one run for each user and plan, and buyReadPlan relies on it to
    // charge once.
    if (const Row run = runOf(world, user, plan)) {
        if (run.flag("isQuit")) refuse(Status::Forbidden, "退出计划后，不能再次加入该计划");
        return run.number("id");
    }
    const qint64 run = world.insert("planRuns", {{"userId", user}, {"planId", plan}});
    for (const Row& training : trainingsOf(world, plan)) {
        const Row book = world.get("books", training.number("bookId"));
        // Must stand before the insert below, whose row would itself make the book count as taken.
        if (isInTraining(world, user, book.number("id")))
            refuse(bookInAnotherPlan, "《" + book.text("title") + "》已经在你的其他计划中");
        world.insert("trainingRuns",
                     {{"runId", run}, {"userId", user}, {"trainingId", training.number("id")}});
    }
    return run;
}

void beginRun(World& world, qint64 run, qint64 time) {
    // The condition on the status protects the beginTime of a run that is already under way.
    world.run("UPDATE planRuns SET status = 1, beginTime = ? WHERE id = ? AND status = 0", {time, run});
    world.run("UPDATE trainingRuns SET status = 1 WHERE runId = ? AND status = 0", {run});
}

void beginDueRuns(World& world) {
    // Starts at 1 because 0 means that no day was chosen. The run begins at the time that was
    // expected, not at the moment when it is noticed here.
    for (const Row& run : world.rows(
             "SELECT * FROM planRuns WHERE status = 0 AND expectBeginTime BETWEEN 1 AND ?", {world.now()}))
        beginRun(world, run.number("id"), run.number("expectBeginTime"));
}

void endTrainingRun(World& world, qint64 trainingRun) {
    // Makes a second call harmless: the end keeps its time and no reward is worked out again. It
    // also stops here for the trainings of a plan that was quit, as quitReadPlan has ended them.
    if (world.get("trainingRuns", trainingRun).number("status") == RunStatus::Ended) return;
    world.update("trainingRuns", trainingRun, {{"status", int(RunStatus::Ended)}, {"endTime", world.now()}});
    // Read again because the reward is worked out from the row with its end in it.
    const Row ended = world.get("trainingRuns", trainingRun);
    rewardOfTraining(world, ended);

    const qint64 run = ended.number("runId");
    // The plan goes on while one of its trainings is unfinished.
    if (world.has("SELECT 1 FROM trainingRuns WHERE runId = ? AND status < 2", {run})) return;
    world.update("planRuns", run, {{"status", int(RunStatus::Ended)}, {"endTime", world.now()}});
    rewardOfPlan(world, world.get("planRuns", run));
}

double finishRateOf(World& world, qint64 run) {
    // Each total is capped at 1, so reading one book twice cannot make up for another: 1.5 and 0.5
    // give 0.75, not 1. Books count equally, whatever their days.
    return world.row("SELECT avg(min(totalRate, 1)) AS rate FROM trainingRuns WHERE runId = ?", {run})
        .real("rate");
}

qint64 daysLeftOf(World& world, qint64 run) {
    // Adds up the unread part of each unfinished training in days: half of a 5-day book and a
    // whole 3-day book make 5.5. total gives 0 where sum would give null, so a plan with nothing
    // left has 0 days.
    const Row left = world.row("SELECT total(max(1 - totalRate, 0) * days) AS days FROM trainingRuns "
                               "JOIN trainings ON trainings.id = trainingId WHERE runId = ? AND status < 2",
                               {run});
    // Rounded up once, for the whole plan: 5.5 becomes 6. The small amount taken off keeps an
    // error of the fractions from turning 3.0000000001 into 4.
    return qint64(std::ceil(left.real("days") - 1e-6));
}

qint64 dayAt(World& world, qint64 trainingRun, qint64 time) {
    const qint64 day = World::dayOf(time);
    // The table does not forbid two rows for one day; this lookup is what keeps a single one. An
    // id of 0 means that none was found.
    const qint64 id =
        world.number("SELECT id FROM trainingDays WHERE trainingRunId = ? AND day = ?", {trainingRun, day});
    return id ? id
              : world.insert("trainingDays",
                             {{"trainingRunId", trainingRun}, {"day", day}, {"changed", time}});
}

qint64 todayOf(World& world, qint64 trainingRun) { return dayAt(world, trainingRun, world.now()); }

double todayRateOf(World& world, qint64 trainingRun) {
    // Unlike todayOf this makes no row, so asking for the rate leaves the table as it was.
    return world
        .row("SELECT total(rate) AS rate FROM trainingDays WHERE trainingRunId = ? AND day = ?",
             {trainingRun, world.today()})
        .real("rate");
}

Rows weekRanking(World& world, qint64 training) {
    // A user with several runs of the training appears once, with his rates added up to at most 1
    // and the newest run's id. Ended runs count too. The order goes by column numbers: the highest
    // rate first, and among equals whoever got there earlier. With today as day 100, days 94 to
    // 100 count. Rows without a rate, as dayAt makes them, are left out.
    return world.rows("SELECT max(trainingRunId) AS trainingRunId, userId, min(total(rate), 1) AS rate, "
                      "max(trainingDays.changed) AS changed FROM trainingDays "
                      "JOIN trainingRuns ON trainingRuns.id = trainingRunId "
                      "WHERE trainingId = ? AND trainingDays.day > ? AND trainingDays.rate > 0 GROUP BY "
                      "userId ORDER BY 3 DESC, 4",
                      {training, world.today() - 7});
}
}
