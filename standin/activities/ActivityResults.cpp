#include "standin/Topic.h"
#include "standin/activities/Activities.h"
#include "standin/books/Books.h"
#include "standin/plans/Plans.h"
#include "standin/users/Users.h"
#include "standin/wallet/Wallet.h"

namespace standin {
namespace {
QJsonObject activityPlaceJson(World& world, const Row& activity, const Row& member, qint64 place) {
    const qint64 days = world.number("SELECT count(DISTINCT trainingDays.day) FROM trainingDays "
                                     "JOIN trainingRuns ON trainingRuns.id = trainingRunId JOIN planRuns "
                                     "ON planRuns.id = runId WHERE planId = ? AND planRuns.userId = ?",
                                     {activity.number("planId"), member.number("userId")});
    const qint64 planned = ActivityReward(world, activity.number("planId")).days;
    return {{"myRankIndex", place},
            {"myUserInfo", userJson(world, member.number("userId"))},
            {"finishReadRate", member["rate"]},
            {"completeReadRate", member["rate"]},
            {"days", member.real("rate") > 0.999 && days ? days : planned}};
}

// Nothing for an activity that failed. It is given when it is first asked for.
QJsonObject activityRewardJson(World& world, const Row& activity, const Row& member) {
    const bool hasSucceeded = completionOf(world, activity) >= completionToSucceed;
    const double share = hasSucceeded ? member.real("rate") : 0;
    const ActivityReward whole(world, activity.number("planId"));
    const auto part = [share](qint64 amount) { return qRound64(double(amount) * share); };
    if (!member.flag("isRewarded") && part(whole.points) > 0) {
        world.update("activityMembers", member.number("id"), {{"isRewarded", 1}});
        giveBells(world, member.number("userId"), Bell::Silver, part(whole.bells), "完成读书活动");
        reward(world, member.number("userId"), part(whole.experience), part(whole.points), "完成读书活动");
    }
    return {{"activityId", activity["id"]},    {"planId", activity["planId"]},
            {"silverBell", part(whole.bells)}, {"score", part(whole.points)},
            {"success", int(hasSucceeded)},    {"experience", part(whole.experience)}};
}

QJsonArray activityBooksJson(Call& call, const Row& activity) {
    World& world = call.world;
    return call.list(trainingsOf(world, activity.number("planId")), [&](const Row& training) {
        const Row book = world.get("books", training.number("bookId"));
        QJsonObject json{{"coverPic", coverOf(book)}, {"title", book["title"]}};
        const Row run = trainingRunOf(world, call.viewer(), training.number("id"));
        if (!run) return json;
        const qint64 days =
            world.number("SELECT count(*) FROM trainingDays WHERE trainingRunId = ?", {run.number("id")});
        return joined(
            json,
            {{"totalFinishRate", run["totalRate"]}, {"trainingStatus", run["status"]}, {"useDays", days}});
    });
}
}

// There are no places before the start, and no reward before the end. Those of "trainingTops" count from 1
// on every page.
STANDIN_ACTION(readplanActivityCelebrate) {
    const Row activity = call.row("activities", "activityId");
    const Row post = world.get("posts", activity.number("postId"));
    const int status = statusOf(world, activity);
    const Rows members = rankingOf(world, activity);
    const Rows ranking = status == ActivityStatus::NotStarted ? Rows() : members;

    QJsonArray tops;
    const qint64 start = call.numberIn("start", 0, 100'000);
    for (const Row& member : ranking.mid(start, std::max<qint64>(call.number("end") - start + 1, 0)))
        tops.append(activityPlaceJson(world, activity, member, tops.size() + 1));
    if (call.number("getRankOnly", 0)) return {{"trainingTops", tops}};

    QJsonObject data{{"trainingTops", tops},
                     {"joinPeople", members.size()},
                     {"totalFinishCount", finishersIn(ranking)},
                     {"trainings", activityBooksJson(call, activity)},
                     {"planName", world.get("plans", activity.number("planId"))["name"]},
                     {"activityInfo", QJsonObject{{"title", post["title"]}, {"mediaDigestId", post["id"]}}}};
    for (qint64 place = 1; const Row& member : ranking) {
        if (member.number("userId") == call.viewer()) {
            data["myTrainingRank"] = activityPlaceJson(world, activity, member, place);
            if (status == ActivityStatus::Ended) data["reward"] = activityRewardJson(world, activity, member);
        }
        ++place;
    }
    return data;
}
}
