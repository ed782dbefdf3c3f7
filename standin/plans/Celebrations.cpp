#include "standin/Topic.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/plans/Plans.h"
#include "standin/users/Users.h"

namespace standin {
namespace {
constexpr int placesShown = 10;

// Of a query for the ended runs (id, userId, rate, days): who read more comes first, and then the quicker.
QJsonObject rankingOfEnded(World& world, const QString& runs, qint64 subject, const Row& own) {
    QJsonObject data;
    QJsonArray tops;
    int place = 0;
    for (const Row& run : world.rows(runs + " ORDER BY rate DESC, days", {subject})) {
        const QJsonObject user = userJson(world, run.number("userId"));
        const QJsonObject result{{"days", std::max<qint64>(run.number("days"), 1)},
                                 {"finishReadRate", run["rate"]},
                                 {"completeReadRate", run["rate"]}};
        if (++place <= placesShown)
            tops.append(joined(result, {{"rankIndex", place}, {"userBaseInfo", user}}));
        if (run.number("id") == own.number("id"))
            data["myTrainingRank"] = joined(result, {{"myRankIndex", place}, {"myUserInfo", user}});
    }
    return joined(data, {{"trainingTops", tops}, {"totalFinishCount", place}});
}

const QString daysOfTrainingRun = "(SELECT count(*) FROM trainingDays WHERE trainingRunId = trainingRuns.id)";

QJsonObject finishedTrainingJson(Call& call, const Row& run) {
    const Row book = call.world.get("books", run.number("bookId"));
    return {{"coverPic", coverOf(book)},
            {"title", book["title"]},
            {"totalFinishRate", run["totalRate"]},
            {"trainingStatus", run["status"]},
            {"useDays", std::max<qint64>(run.number("useDays"), 1)},
            {"isWholeAuthority", int(ownsBook(call.world, call.member(), book.number("id")))}};
}

QJsonArray plansToGoOnWith(Call& call) {
    const Rows plans = call.world.rows("SELECT * FROM plans WHERE isRecommended AND id NOT IN "
                                       "(SELECT planId FROM planRuns WHERE userId = ?)",
                                       {call.member()});
    return call.list(plans, [&](const Row& plan) { return planJson(call.world, call.member(), plan); });
}
}

// There is no reward and no place before the end has been reported.
STANDIN_ACTION(trainingCelebrate) {
    const Row training = call.row("trainings", "trainingId");
    const Row run = trainingRunOf(world, call.member(), training.number("id"));
    if (!run) refuse(Status::Gone, "你没有参加这个训练");
    const Row book = world.get("books", training.number("bookId"));
    QJsonObject data = rankingOfEnded(world,
                                      "SELECT id, userId, totalRate AS rate, " + daysOfTrainingRun +
                                          " AS days FROM trainingRuns "
                                          "WHERE trainingId = ? AND " +
                                          isFinished,
                                      training.number("id"), run);
    data["media"] = QJsonObject{{"coverPic", coverOf(book)},
                                {"title", book["title"]},
                                {"saleId", book["id"]},
                                {"mediaId", book["id"]}};
    if (world.has("SELECT 1 FROM trainingRuns WHERE id = ? AND " + isFinished, {run["id"]}))
        data["reward"] = rewardOfTraining(world, run);
    return data;
}

STANDIN_ACTION(planCelebrate) {
    const Row run = call.ownRow("planRuns", "processId");
    if (run.number("status") != RunStatus::Ended || run.flag("isQuit"))
        refuse(Status::Forbidden, "计划还没有完成");
    const Rows trainings = world.rows("SELECT trainingRuns.*, bookId, " + daysOfTrainingRun +
                                          " AS useDays "
                                          "FROM trainingRuns JOIN trainings ON trainings.id = trainingId "
                                          "WHERE runId = ? ORDER BY trainingRuns.id",
                                      {run.number("id")});
    return joined(
        rankingOfEnded(world,
                       "SELECT id, userId, (endTime - max(beginTime, created)) / 86400000 + 1 AS days, "
                       "(SELECT avg(totalRate) FROM trainingRuns WHERE runId = planRuns.id) AS rate "
                       "FROM planRuns WHERE planId = ? AND status = 2 AND NOT isQuit",
                       run.number("planId"), run),
        {{"planName", world.get("plans", run.number("planId"))["name"]},
         {"reward", rewardOfPlan(world, run)},
         {"trainings", call.list(trainings, finishedTrainingJson)},
         {"recommendPlanVos", plansToGoOnWith(call)}});
}
}
