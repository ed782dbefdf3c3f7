#include "standin/Topic.h"
#include "standin/activities/Activities.h"
#include "standin/plans/Plans.h"
#include "standin/posts/Posts.h"

#include <QDateTime>

namespace standin {
namespace {
QDate startDayAskedFor(Call& call) {
    const QDate day = QDate::fromString(call.text("startTime"), Qt::ISODate);
    if (!day.isValid() || day < QDateTime::fromMSecsSinceEpoch(call.world.now()).date())
        refuse(Status::BadParameter, "开始日期不正确");
    return day;
}

void requirePlanOfMember(Call& call, qint64 plan) {
    const Row run = runOf(call.world, call.member(), plan);
    if (!run || run.flag("isQuit")) refuse(Status::Forbidden, "请先加入这个读书计划");
}
}

void publishActivity(Call& call, qint64 post) {
    const qint64 plan = call.row("plans", "planId").number("id");
    requirePlanOfMember(call, plan);
    addActivity(call.world, post, plan, call.numberIn("minFinishPeople", 10, 100'000),
                startDayAskedFor(call).startOfDay().toMSecsSinceEpoch());
}

STANDIN_ACTION(readingActivityRewards) {
    const ActivityReward reward(world, call.row("plans", "planId").number("id"));
    return {{"endTime", startDayAskedFor(call).addDays(reward.days).toString(Qt::ISODate)},
            {"rewards", reward.text() + "。目标人数越多，获得推荐的几率越高！"}};
}

STANDIN_ACTION(joinActivity) {
    const qint64 user = call.member();
    const Row post = call.row("posts", "mediaDigestId"), activity = activityOfPost(world, post.number("id"));
    if (!activity) refuse(Status::Gone, "活动不存在");
    if (statusOf(world, activity) == ActivityStatus::Ended) refuse(Status::Forbidden, "活动已结束");
    const World::Values member{activity.number("id"), user};
    const bool joins = call.numberIn("type", 0, 1);
    if (joins) {
        requirePlanOfMember(call, activity.number("planId"));
        if (!world.has("SELECT 1 FROM activityMembers WHERE activityId = ? AND userId = ?", member))
            world.insert("activityMembers", {{"activityId", activity.number("id")}, {"userId", user}});
    } else {
        if (post.number("userId") == user) refuse(Status::Forbidden, "不能退出自己发起的活动");
        world.run("DELETE FROM activityMembers WHERE activityId = ? AND userId = ?", member);
    }
    return {{"isJoin", joins}};
}

// "index" goes round the plan's open activities.
STANDIN_ACTION(recommendActivityList) {
    Rows open = world.rows("SELECT * FROM activities WHERE planId = ? AND endTime > ? ORDER BY id",
                           {call.number("planId"), world.now()});
    if (!open.isEmpty())
        std::ranges::rotate(open, open.begin() + std::max<qint64>(call.number("index", 0), 0) % open.size());
    return {{"activityList", call.list(open.mid(0, call.number("pageSize", 1)), activityJson)}};
}

STANDIN_ACTION(myActivityList) {
    const Page page = call.pageByNumber(
        "SELECT activities.* FROM activities JOIN activityMembers ON activityId = activities.id "
        "WHERE userId = ? ORDER BY endTime <= ?, activities.created DESC, activities.id DESC",
        {call.member(), world.now()}, {.key = "page"});
    return {{"activityList", call.list(page.rows, activityJson)}};
}

// The running ones, then those to come, then the ended.
QJsonObject activityColumnJson(Call& call) {
    const Page page = call.pageByRange("SELECT posts.* FROM posts JOIN activities ON postId = posts.id "
                                       "ORDER BY endTime <= ?1, startTime > ?1, posts.id",
                                       {call.world.now()});
    return {{"columnCode", Activities::column},
            {"name", "精选读书活动"},
            {"total", page.total},
            {"activityList", call.list(page.rows, postJson)}};
}
}
