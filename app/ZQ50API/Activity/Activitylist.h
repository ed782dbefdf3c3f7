#pragma once

#include "app/ZQ50API/Deeds.h"
#include "app/ZQ50API/Plan/PlanRecords.h"

// One reading activity: a challenge that runs on a plan and stands in a bar as a post. Times are milliseconds
// since 1970. Status, completion and days are the server's word, whatever the clock says.
class Activitylist : public ZQModel {
    Q_OBJECT
    Q_PROPERTY(QString planPriceInfo READ planPriceInfo)
    JSON_FIELD(qint64, planId, "?")
    JSON_FIELD(qint64, barId, "?")
    JSON_FIELD(qint64, isJoin, "?")
    JSON_FIELD(qint64, isJoinPlan, "?")
    JSON_FIELD(qint64, browseCount, "?") // of those who are interested
    JSON_FIELD(qint64, status, "?")
    JSON_FIELD(QList<Ref<Trainings>>, trainings, "?")
    JSON_FIELD(Ref<UserBaseInfo>, userBaseInfo, "?") // its creator
    JSON_FIELD(qint64, planPrice, "?")               // fen
    JSON_FIELD(qint64, creatorId, "?")
    JSON_FIELD(qint64, endTime, "?")
    JSON_FIELD(qint64, joinPeople, "?")
    JSON_FIELD(qint64, finishPeople, "?")
    JSON_FIELD(QString, name, "?")
    JSON_FIELD(qint64, remainDays, "?")
    JSON_FIELD(qint64, completion, "?") // percent
    JSON_FIELD(QString, descs, "?")
    JSON_FIELD(qint64, articleId, "?")
    JSON_FIELD(qint64, paId, "?")            // the activity's id
    JSON_FIELD(qint64, totalFinishTime, "?") // days
    JSON_FIELD(qint64, digestId, "?")        // its post
    DEEDS(StoreUpType::post, QString::number(digestId), "praiseCount", "commentCount")
    JSON_FIELD(QString, imgUrl, "?")
    JSON_FIELD(qint64, lastModifyTime, "?")
    JSON_FIELD(qint64, createTime, "?")
    JSON_FIELD(qint64, minFinishPeople, "?")
    JSON_FIELD(qint64, startTime, "?")
    JSON_FIELD(QString, planName, "?")
    JSON_FIELD(qint64, remainStartDays, "?")
    JSON_FIELD(QString, rewardsMsg, "?")
    JSON_FIELD(QString, rewardDetailMsg, "?")
    JSON_FIELD(qint64, rank, "?") // the user's, today
    JSON_FIELD(QString, baseExperience, "?")
    JSON_FIELD(QString, baseIntegral, "?")
    JSON_FIELD(QString, baseMoney, "?")
    JSON_FIELD(QString, isCreator, "?") // "1": the user made it
    JSON_FIELD(qint64, isFree, "?")
    JSON_FIELD(qint64, isQuitPlanStatus, "?")
    JSON_FIELD(bool, isMyActivity, "-")
    JSON_FIELD(double, leftRightMargin, "-") // of its card
    JSON_FIELD(qint64, leftTime, "?")
public:
    enum Status { NotStarted = -1, Running, Ended };

    bool hasQuitPlan() const { return isQuitPlanStatus == 1; } // it can't be joined again
    QString planPriceInfo() const;
};

// Rows of a plan's page: the heading above an activity, and the one that offers more comments.
class ActivitySectioinModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, title, "?")
};

class MoreCommentModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, title, "?")
};
