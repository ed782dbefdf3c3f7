/*
 * Turns plans and trainings into the JSON that the phone gets, as one user sees them. planJson
 * looks up the user's run and price, has trainingJson describe each training, and sums up days and
 * prices on the way. Where the user has a run, the plan gains the fields of runJson and each
 * training those of progressOf; without one these keys are absent. Asking for a plan can write to
 * the database, because runOf first begins the runs that are due.
 */
#include "standin/activities/Activities.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/plans/Plans.h"
#include "standin/users/Users.h"

namespace standin {
namespace {
// Ranks count from 1. 0 means that the user has read nothing of the training in the week that
// weekRanking covers.
qint64 placeThisWeek(World& world, qint64 user, qint64 training) {
    const Rows ranking = weekRanking(world, training);
    for (int i = 0; i < ranking.size(); ++i)
        if (ranking[i].number("userId") == user) return i + 1;
    return 0;
}

QJsonObject readersOf(World& world, qint64 training) {
    QJsonArray readers;
    // Runs that have not started count as readers too; ended ones do not. Who read last stands
    // first.
    for (const Row& run : world.rows("SELECT userId FROM trainingRuns WHERE trainingId = ? AND status < 2 "
                                     "ORDER BY changed DESC",
                                     {training}))
        readers.append(userJson(world, run.number("userId")));
    return {{"joinUserCount", readers.size()}, {"joinUsers", readers}};
}

QJsonObject progressOf(World& world, const Row& run) {
    // Today's rate and the rank are worked out from the rows of trainingDays, while the status and
    // the total come from the run itself.
    return joined(readersOf(world, run.number("trainingId")),
                  {{"trainingStatus", run["status"]},
                   {"totalFinishRate", run["totalRate"]},
                   {"todayFinishRate", todayRateOf(world, run.number("id"))},
                   {"dayRank", placeThisWeek(world, run.number("userId"), run.number("trainingId"))},
                   {"lastModifyTime", run["changed"]}});
}

QJsonObject runJson(World& world, const Row& run) {
    const qint64 id = run.number("id");
    const qint64 user = run.number("userId"), plan = run.number("planId");
    const Row activity = joinedActivityOf(world, user, plan);
    // Conditions go out as 0 or 1, not as booleans. userPlanStatus is the reverse of
    // isQuitPlanStatus, and mediaDigestId is 0 without a joined activity.
    return {{"processId", id},
            {"isJoinActivity", int(bool(activity))},
            {"mediaDigestId", activity ? activity.number("postId") : 0},
            {"isPlanActivityOwener", int(ownsOpenActivity(world, user, plan))},
            {"status", run["status"]},
            {"userPlanStatus", int(!run.flag("isQuit"))},
            {"isQuitPlanStatus", run["isQuit"]},
            {"beginTime", run["beginTime"]},
            {"expectBeginTime", run["expectBeginTime"]},
            {"processEndTime", run["endTime"]},
            {"joinPlanDate", run["created"]},
            {"finishReadRate", finishRateOf(world, id)},
            {"planRemainDay", daysLeftOf(world, id)}};
}
}

QJsonObject trainingJson(World& world, qint64 user, const Row& training, const Row& trainingRun) {
    const Row book = world.get("books", training.number("bookId"));
    // Both averages divide by the training's days, which must therefore not be 0; daysFor gives at
    // least 1. The word count is divided in whole numbers, so 300000 words in 7 days give 42857,
    // while the daily target stays a fraction: 4 days give 0.25.
    const QJsonObject json{{"mtId", training["id"]},
                           {"mediaId", book["id"]},
                           {"title", book["title"]},
                           {"authorName", book["author"]},
                           {"descs", book["descs"]},
                           {"coverPic", coverOf(book)},
                           {"shelfStatus", book["shelfStatus"]},
                           {"wordcnt", book["wordCnt"]},
                           {"wordcntAvg", book.number("wordCnt") / training.number("days")},
                           {"dayMinute", training["dayMinute"]},
                           {"totalFinishTime", training["days"]},
                           {"dailyTargetFinishRate", 1 / training.real("days")},
                           {"discount", training["discount"]},
                           {"trainingPrice", priceOfTraining(world, user, training)},
                           {"originPrice", book["price"]},
                           {"isWholeAuthority", int(ownsBook(world, user, book.number("id")))},
                           {"createTime", training["created"]}};
    // A training shown outside a plan comes with an empty run and so without progress.
    return trainingRun ? joined(json, progressOf(world, trainingRun)) : json;
}

QJsonObject planJson(World& world, qint64 user, const Row& plan) {
    // Fetched before the training runs below, so that a run which has just become due shows its
    // trainings as begun too.
    const Row run = runOf(world, user, plan.number("id"));
    const qint64 price = priceOfPlan(world, user, plan);
    QJsonArray trainings;
    qint64 days = 0, originPrice = 0;
    for (const Row& training : trainingsOf(world, plan.number("id"))) {
        // Without a run of the plan the query asks for runId 0, which no row has, and the training
        // is described without progress.
        const Row trainingRun = world.row("SELECT * FROM trainingRuns WHERE runId = ? AND trainingId = ?",
                                          {run ? run.number("id") : 0, training.number("id")});
        QJsonObject json = trainingJson(world, user, training, trainingRun);
        // A plan can be free although its books have prices. trainingJson knows nothing of the
        // plan and gives the discounted price, so it is overwritten here.
        if (price == 0) json["trainingPrice"] = 0;
        days += training.number("days");
        // The sum of the books' full prices, without discount and including books that the user
        // owns; planPrice beside it leaves those out.
        originPrice += json["originPrice"].toInteger();
        trainings.append(json);
    }
    // isOwner first asks for a user other than 0, because plans without a creator have the userId
    // 0 and would otherwise belong to user 0.
    const QJsonObject json{{"planId", plan["id"]},
                           {"name", plan["name"]},
                           {"desc", plan["introduction"]},
                           {"imgUrl", plan["picture"]},
                           {"planPrice", price},
                           {"originPrice", originPrice},
                           {"isFree", int(price == 0)},
                           {"creatorId", plan["userId"]},
                           {"isOwner", int(user && plan.number("userId") == user)},
                           {"isRecommended", plan["isRecommended"]},
                           {"totalFinishTime", days},
                           {"createTime", plan["created"]},
                           {"trainings", trainings}};
    return run ? joined(json, runJson(world, run)) : json;
}
}
