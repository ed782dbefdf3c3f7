#pragma once

#include "standin/core/Call.h"

// Reading activities: the tables `activities` and `activityMembers`, whose columns stand in Activities.cpp.
// Title, text, pictures and creator are those of the activity's post; `postJson` tells of it as
// "planActivityInfo". A member's rate is that of their run of the plan, until the activity ends.
namespace standin {
namespace ActivityStatus {
enum { NotStarted = -1, Running = 0, Ended = 1 };
}

// Activities of the seed by which tests go, as the ids of their posts; the ids run on to 100212. lin and zhou
// are in none that is still open.
namespace Activities {
constexpr qint64 poems = 100201;   // running, on the free Plans::poems; ye's, in 每日共读; three pictures
constexpr qint64 voyages = 100202; // running, on the paid Plans::voyages; han's, in 外国文学
constexpr qint64 oldHomes = 100203; // ended well, with lin and ten others; shen's, in 每日共读
constexpr qint64 failed = 100204;   // ended below 70%; lin's, in 每日共读
constexpr qint64 coming = 100205;   // not started; gu's, in 推理小说

constexpr char column[] = "readActivity"; // the "columnType" that lists them all
}

constexpr int completionToSucceed = 70;

Row activityOfPost(World& world, qint64 post);
// Of a plan, the open activity that the user has joined last, or none.
Row joinedActivityOf(World& world, qint64 user, qint64 plan);
bool ownsOpenActivity(World& world, qint64 user, qint64 plan);

int statusOf(World& world, const Row& activity);
Rows rankingOf(World& world, const Row& activity);      // rows (id, userId, rate, isRewarded), the best first
qint64 completionOf(World& world, const Row& activity); // percent of the target; it may pass 100
qint64 finishersIn(const Rows& ranking);

// What each member gets who has read the whole plan.
struct ActivityReward {
    ActivityReward(World& world, qint64 plan);
    QString text() const;

    qint64 days; // that the plan takes
    qint64 bells = days * 5, points = days * 2, experience = days * 3;
};

// Makes an activity of a post, with its author as the first member, or changes the one that it is. It lasts
// as long as its plan.
qint64 addActivity(World& world, qint64 post, qint64 plan, qint64 minFinishPeople, qint64 startTime);
// For the action "publishArticle", whose parameters tell of the activity.
void publishActivity(Call& call, qint64 post);
void removeActivityOfPost(World& world, qint64 post);
void leaveOpenActivities(World& world, qint64 user, qint64 plan);

QJsonObject activityJson(Call& call, const Row& activity);
QJsonObject activityColumnJson(Call& call); // the answer of "column"
}
