/*
 * Shows what the readers of a training have done: their days as news, the words they add to a day,
 * and their ranking over the week. The news are rows of trainingDays, which publishTrainingDesc
 * fills with words, so a day can appear for its rate or for its words alone.
 */
#include "standin/Topic.h"
#include "standin/plans/Plans.h"
#include "standin/users/Users.h"

namespace standin {
namespace {
QJsonObject newsJson(Call& call, const Row& day) {
    const Row run = call.world.get("trainingRuns", day.number("trainingRunId"));
    const Row training = call.world.get("trainings", run.number("trainingId"));
    // Only the day on which a finished run ended is shown as the end; its other days remain days
    // of reading.
    const bool isLastDay =
        World::dayOf(run.number("endTime")) == day.number("day") &&
        call.world.has("SELECT 1 FROM trainingRuns WHERE id = ? AND " + isFinished, {run["id"]});
    return {{"custId", run["userId"]},
            {"processId", run["runId"]},
            {"mediaId", training["bookId"]},
            {"trainingId", training["id"]},
            {"lastModifyTime", day["changed"]},
            {"todayFinishRate", day["rate"]},
            {"dailyTargetFinishRate", 1 / training.real("days")},
            {"trainingStatus", int(isLastDay ? RunStatus::Ended : RunStatus::Reading)},
            {"todayFinishDesc", day["words"]},
            {"userBaseInfo", userJson(call.world, run.number("userId"))}};
}
}

STANDIN_ACTION(readTrainingNews) {
    const Page page = call.pageBefore(
        "SELECT trainingDays.* FROM trainingDays JOIN trainingRuns ON trainingRuns.id = trainingRunId "
        "WHERE trainingId = ? AND (rate > 0 OR words != '')",
        {call.number("trainingId")}, {.key = "lastModifyTime", .column = "changed"});
    return {{"trainingNews", call.list(page.rows, newsJson)}};
}

// Words belong to the day of which they tell, as the phone's stamp names it; midnight may have passed since.
STANDIN_ACTION(publishTrainingDesc) {
    const Row run = trainingRunOf(world, call.member(), call.number("trainingId"));
    if (!run) refuse(Status::Gone, "你没有参加这个训练");
    const qint64 stamp = call.number("lastSynDate", 0) * 1000, day = World::dayOf(stamp);
    // A stamp from before the run was created can't name one of its days, so it counts as today.
    // That covers a missing stamp, which becomes 0, as well as one ahead of today.
    const bool isOfToday = day >= world.today() || day < World::dayOf(run.number("created"));
    const qint64 id = dayAt(world, run.number("id"), isOfToday ? world.now() : stamp);
    world.update("trainingDays", id, {{"words", call.text("todayFinishDesc")}});
    // Words for an earlier day leave its time alone, so they don't make it look like fresh news.
    if (isOfToday) world.update("trainingDays", id, {{"changed", world.now()}});
    return {};
}

STANDIN_ACTION(readTrainingRankList) {
    const Row training = call.row("trainings", "trainingId");
    // Pages count from 1: page 2 with size 10 skips 10 and shows places 11 to 20.
    const qint64 size = call.number("pageSize", 10), skipped = (call.number("pageNum", 1) - 1) * size;
    QJsonObject data;
    QJsonArray tops;
    qint64 place = 0;
    // Goes through the whole ranking, not just the page, since the viewer's own place may lie
    // beyond it.
    for (const Row& reader : weekRanking(world, training.number("id"))) {
        const QJsonObject user = userJson(world, reader.number("userId"));
        const QJsonObject week{{"weekFinishRate", reader["rate"]}, {"lastModifyTime", reader["changed"]}};
        // The place is raised in the first operand, which is evaluated for each reader; behind the
        // && it would miss some.
        if (++place > skipped && place <= skipped + size)
            tops.append(joined(week, {{"custId", reader["userId"]},
                                      {"trainingId", training["id"]},
                                      {"mediaId", training["bookId"]},
                                      {"todayFinishRate", todayRateOf(world, reader.number("trainingRunId"))},
                                      {"userBaseInfo", user}}));
        // A viewer who isn't in the ranking gets no myTrainingRank.
        if (reader.number("userId") == call.viewer())
            data["myTrainingRank"] = joined(week, {{"myRankIndex", place}, {"myUserInfo", user}});
    }
    return joined(data, {{"trainingTops", tops}});
}
}
