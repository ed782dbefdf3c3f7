/*
 * Keeps reading activities, in which the readers of a plan try to finish it together, each tied to
 * a post. addActivity() starts one and makes the post's writer its first member. Whether it is
 * waiting, running or ended isn't stored: statusOf() works it out from the world's clock.
 * rankingOf() works out how far the members have read, from their training runs, and
 * completionOf() and activityJson() build on it. After the end it also writes these rates down, so
 * looking at an ended activity changes the database.
 */
#include "standin/activities/Activities.h"

#include "standin/Topic.h"
#include "standin/comments/Comments.h"
#include "standin/plans/Plans.h"
#include "standin/posts/Posts.h"
#include "standin/users/Users.h"

#include <cmath>

namespace standin {
STANDIN_TABLE(activities, "id INTEGER PRIMARY KEY, postId INTEGER, planId INTEGER, minFinishPeople INTEGER, "
                          "startTime INTEGER, endTime INTEGER, created INTEGER")
// `finalRate` is written down when the ended activity is first looked at.
STANDIN_TABLE(activityMembers, "id INTEGER PRIMARY KEY, activityId INTEGER, userId INTEGER, finalRate REAL, "
                               "isRewarded INTEGER DEFAULT 0, created INTEGER")

namespace {
// In 64 bits, since 25 days in milliseconds are already too many for an int.
constexpr qint64 millisecondsADay = 86'400'000;

// An SQL expression for one row of activityMembers; the statement around it must bind the plan as
// ?2. A rate that is written down wins, then the average over the member's trainings, then 0 for
// one who has none. Each training counts for 1 at most, so extra reading in one can't make up for
// another: 1.5 and 0.4 give 0.7, not 0.95.
const QString memberRate =
    "coalesce(finalRate, (SELECT avg(min(totalRate, 1)) FROM trainingRuns JOIN planRuns ON "
    "planRuns.id = runId WHERE planId = ?2 AND planRuns.userId = activityMembers.userId), 0)";

const QString activityRules =
    "读书活动是和书友们共同完成读书计划的活动。\n"
    "1、怎么参加\n点击活动页下方“参加活动”即可参加，中途退出，将会失去奖励。\n"
    "2、挑战活动\n每日和小伙伴一起按照任务读书，活动完成度达70%以上，挑战即可成功！\n"
    "3、万岁，发奖励\n活动结束后，奖励按照您读完的比例存入账户。";

qint64 daysUntil(World& world, qint64 time) {
    // A day that has begun counts in full: 25 hours are 2 days, a single millisecond is 1, and a
    // time that has passed is 0.
    return std::max<qint64>(qint64(std::ceil(double(time - world.now()) / millisecondsADay)), 0);
}

QJsonObject activityPlanFields(World& world, qint64 viewer, const Row& plan) {
    const QJsonObject json = planJson(world, viewer, plan);
    // Without a run both flags below are 0. A run that goes on gives isJoinPlan 1, and one that
    // was quit gives isQuitPlanStatus 1, so they are never both set.
    const Row run = runOf(world, viewer, plan.number("id"));
    const ActivityReward reward(world, plan.number("id"));
    return {{"planId", plan["id"]},
            {"planName", plan["name"]},
            {"imgUrl", plan["picture"]},
            {"planPrice", json["planPrice"]},
            {"isFree", json["isFree"]},
            {"trainings", json["trainings"]},
            {"totalFinishTime", json["totalFinishTime"]},
            {"isJoinPlan", int(run && !run.flag("isQuit"))},
            {"isQuitPlanStatus", int(run && run.flag("isQuit"))},
            {"baseMoney", QString::number(reward.bells)},
            {"baseIntegral", QString::number(reward.points)},
            {"baseExperience", QString::number(reward.experience)},
            {"rewardDetailMsg", reward.text()},
            {"rewardsMsg", activityRules}};
}

QJsonObject activityPostFields(World& world, qint64 viewer, const Row& post) {
    const Target target{TargetSource::Post, post.number("id")};
    return {{"digestId", post["id"]},
            {"articleId", post["id"]},
            {"barId", post["barId"]},
            {"name", post.text("title")},
            {"descs", post.text("content").simplified()},
            {"creatorId", post["userId"]},
            {"isCreator", post.number("userId") == viewer ? "1" : "0"},
            {"userBaseInfo", userJson(world, post.number("userId"))},
            {"createTime", post["created"]},
            {"lastModifyTime", post["changed"]},
            {"browseCount", post["browseCount"]},
            {"commentCount", commentCount(world, target)},
            {"praiseCount", praiseCount(world, target)}};
}
}

Row activityOfPost(World& world, qint64 post) {
    return world.row("SELECT * FROM activities WHERE postId = ?", {post});
}

// Takes in activities that haven't started yet, as just the end is compared. Of several, the one
// joined last comes first.
Row joinedActivityOf(World& world, qint64 user, qint64 plan) {
    return world.row("SELECT activities.* FROM activities JOIN activityMembers ON activityId = activities.id "
                     "WHERE userId = ? AND planId = ? AND endTime > ? ORDER BY activityMembers.id DESC",
                     {user, plan, world.now()});
}

// The owner is the writer of the post, whether still a member or not.
bool ownsOpenActivity(World& world, qint64 user, qint64 plan) {
    return world.has("SELECT 1 FROM activities JOIN posts ON posts.id = postId "
                     "WHERE userId = ? AND planId = ? AND endTime > ?",
                     {user, plan, world.now()});
}

// The start belongs to the activity and the end doesn't: at exactly `endTime` it has ended. The
// queries for open activities compare with `endTime > now` to agree with this.
int statusOf(World& world, const Row& activity) {
    if (world.now() < activity.number("startTime")) return ActivityStatus::NotStarted;
    return world.now() < activity.number("endTime") ? ActivityStatus::Running : ActivityStatus::Ended;
}

Rows rankingOf(World& world, const Row& activity) {
    const World::Values values{activity.number("id"), activity.number("planId")};
    // Can run again and again: a rate that is there already is written back unchanged, because
    // memberRate prefers it. After this, further reading in the plan no longer moves the ranking.
    if (statusOf(world, activity) == ActivityStatus::Ended)
        world.run("UPDATE activityMembers SET finalRate = " + memberRate + " WHERE activityId = ?1", values);
    // Among equal rates the lower id wins, so whoever joined earlier stands higher.
    return world.rows("SELECT id, userId, isRewarded, " + memberRate +
                          " AS rate FROM activityMembers WHERE activityId = ?1 ORDER BY rate DESC, id",
                      values);
}

qint64 completionOf(World& world, const Row& activity) {
    if (statusOf(world, activity) == ActivityStatus::NotStarted) return 0;
    double read = 0;
    for (const Row& member : rankingOf(world, activity))
        read += member.real("rate");
    // Measured against the people needed and not those who joined. With 4 needed, rates of 1, 0.8,
    // 0.6 and 0.4 add up to 2.8 and give 70; six who read everything give 150. `minFinishPeople`
    // must be above 0.
    return qRound64(100 * read / activity.real("minFinishPeople"));
}

qint64 finishersIn(const Rows& ranking) {
    // An average of floating-point rates may end up slightly below 1 though everything has been
    // read.
    return std::ranges::count_if(ranking, [](const Row& member) { return member.real("rate") > 0.999; });
}

ActivityReward::ActivityReward(World& world, qint64 plan)
    : days(world.number("SELECT sum(days) FROM trainings JOIN planTrainings ON trainingId = id "
                        "WHERE planId = ?",
                        {plan})) {}

QString ActivityReward::text() const {
    return QString("挑战成功，每人最多可得%1银铃铛、%2积分和%3经验").arg(bells).arg(points).arg(experience);
}

qint64 addActivity(World& world, qint64 post, qint64 plan, qint64 minFinishPeople, qint64 startTime) {
    const Row written = world.get("posts", post);
    // The plan's trainings set the length: three of 7 days each make 21 days, so the end is
    // 1,814,400,000 milliseconds after the start.
    const qint64 lasts = ActivityReward(world, plan).days * millisecondsADay;
    const QVariantMap columns{{"postId", post},
                              {"planId", plan},
                              {"minFinishPeople", minFinishPeople},
                              {"startTime", startTime},
                              {"endTime", startTime + lasts},
                              {"created", written.number("created")}};
    // A post has one activity at most. Calling this again for the post changes plan, times and
    // number of people in place, and the members stay.
    if (const Row earlier = activityOfPost(world, post)) {
        world.update("activities", earlier.number("id"), columns);
        return earlier.number("id");
    }
    const qint64 id = world.insert("activities", columns);
    world.update("posts", post, {{"type", int(PostType::Activity)}});
    world.insert("activityMembers", {{"activityId", id}, {"userId", written.number("userId")}});
    return id;
}

void removeActivityOfPost(World& world, qint64 post) {
    // The members go first, since they are found through the activity's row. In the other order
    // they would be left behind.
    world.run("DELETE FROM activityMembers WHERE activityId IN (SELECT id FROM activities WHERE postId = ?)",
              {post});
    world.run("DELETE FROM activities WHERE postId = ?", {post});
}

void leaveOpenActivities(World& world, qint64 user, qint64 plan) {
    // Only activities that haven't ended are left. In ended ones the member keeps the place in the
    // ranking.
    world.run("DELETE FROM activityMembers WHERE userId = ? AND activityId IN "
              "(SELECT id FROM activities WHERE planId = ? AND endTime > ?)",
              {user, plan, world.now()});
}

QJsonObject activityJson(Call& call, const Row& activity) {
    World& world = call.world;
    const qint64 viewer = call.viewer();
    const int status = statusOf(world, activity);
    // The rates count all reading in the plan, even from before the start. Finishers, completion
    // and rank therefore stay 0 until the activity begins.
    const bool hasBegun = status != ActivityStatus::NotStarted;
    const Rows ranking = rankingOf(world, activity);
    const auto own = std::ranges::find(ranking, viewer, [](const Row& row) { return row.number("userId"); });
    // `own` may be looked into only for a member, so the order of these conditions matters. A
    // member who has read nothing yet gets rank 0, like somebody who hasn't joined; the third in
    // the list has position 2 and gets rank 3.
    const bool isMember = own != ranking.end(), isRanked = isMember && hasBegun && own->real("rate") > 0;
    const QJsonObject json{{"paId", activity["id"]},
                           {"status", status},
                           {"startTime", activity["startTime"]},
                           {"endTime", activity["endTime"]},
                           {"remainDays", daysUntil(world, activity.number("endTime"))},
                           {"remainStartDays", daysUntil(world, activity.number("startTime"))},
                           {"leftTime", std::max<qint64>(activity.number("endTime") - world.now(), 0)},
                           {"minFinishPeople", activity["minFinishPeople"]},
                           {"joinPeople", ranking.size()},
                           {"finishPeople", hasBegun ? finishersIn(ranking) : 0},
                           {"completion", completionOf(world, activity)},
                           {"isJoin", int(isMember)},
                           {"rank", isRanked ? qint64(own - ranking.begin()) + 1 : 0}};
    return joined(
        joined(json, activityPostFields(world, viewer, world.get("posts", activity.number("postId")))),
        activityPlanFields(world, viewer, world.get("plans", activity.number("planId"))));
}
}
