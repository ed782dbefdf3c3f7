#include "standin/Topic.h"
#include "standin/activities/Activities.h"
#include "standin/posts/PostSeed.h"

#include <QDateTime>

namespace standin {
namespace {
// An ended activity names its members with their results; an open one has all who are in its plan.
void seedActivityMembers(World& world, qint64 activity, const QJsonValue& seed) {
    const auto add = [&](qint64 user, const QVariant& rate) {
        world.run("DELETE FROM activityMembers WHERE activityId = ? AND userId = ?", {activity, user});
        world.insert("activityMembers",
                     {{"activityId", activity}, {"userId", user}, {"finalRate", rate}, {"isRewarded", 1}});
    };
    for (const QJsonValue result : seed["results"].toArray())
        add(personCalled(result[0].toString()), result[1].toDouble());
    if (seed["results"].isArray()) return;
    for (const Row& run : world.rows("SELECT userId FROM planRuns WHERE planId = ? AND userId != ?",
                                     {seed["plan"].toInteger(), personCalled(seed["by"].toString())}))
        world.insert("activityMembers", {{"activityId", activity}, {"userId", run.number("userId")}});
}
}

STANDIN_SEED(activities, posts, plans) {
    const QDate today = QDateTime::fromMSecsSinceEpoch(world.now()).date();
    qint64 post = Activities::poems;
    for (const QJsonValue seed : topicJson("activities/activities.json").toArray()) {
        seedPost(world, post, seed);
        const qint64 start = today.addDays(seed["startsIn"].toInt()).startOfDay().toMSecsSinceEpoch();
        const qint64 activity =
            addActivity(world, post++, seed["plan"].toInteger(), seed["target"].toInt(), start);
        seedActivityMembers(world, activity, seed);
    }
}
}
