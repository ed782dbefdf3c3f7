/*
 * Works out what a finished training or plan earns and pays it once for each run. Both entry
 * points turn their progress into a number of books, which rewardOf converts into bells, points
 * and experience.
 */
#include "standin/Topic.h"
#include "standin/plans/Plans.h"
#include "standin/wallet/Wallet.h"

namespace standin {
// The runs, of either kind, whose reward has been given.
STANDIN_TABLE(rewardedRuns, "id INTEGER PRIMARY KEY")

namespace {
QJsonObject rewardOf(World& world, const Row& run, double books, const QString& reason) {
    // Half a book gives 25 bells, 5 + 13 = 18 points and 36 experience.
    const qint64 bells = qRound64(books * 50), points = 5 + qRound64(books * 25), experience = points * 2;
    // A repeated call pays nothing, yet answers with the amounts worked out anew.
    if (!world.find("rewardedRuns", run.number("id"))) {
        world.insert("rewardedRuns", {{"id", run.number("id")}});
        if (bells) giveBells(world, run.number("userId"), Bell::Silver, bells, reason);
        reward(world, run.number("userId"), experience, points, reason);
    }
    return {{"silverBell", bells}, {"score", points}, {"experience", experience}, {"success", 1}};
}
}

QJsonObject rewardOfTraining(World& world, const Row& run) {
    return rewardOf(world, run, run.real("totalRate"), "完成读书训练");
}

QJsonObject rewardOfPlan(World& world, const Row& run) {
    const qint64 id = run.number("id");
    const qint64 books = world.number("SELECT count(*) FROM trainingRuns WHERE runId = ?", {id});
    return rewardOf(world, run, finishRateOf(world, id) * double(books), "完成读书计划");
}
}
