/*
 * Holds the answers for the campaign and the calls that fetch them. checkActivityInfoOfPullNewUser
 * tells whether the campaign runs and brings its id, fetchPubIdNumWithToken brings the user's
 * pubIdNum, and receivePullNewActivityReward needs both.
 */
#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// The campaign in which users invite their friends.
class ActivityOfPullNewModel : public ZQModel {
    Q_OBJECT
    FIELD(qint64, activityStatus) // 0: it doesn't run
    JSON_FIELD(QString, attachAccountActivityId, "?")
};

class ActivityOfPullNewRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ActivityOfPullNewModel>, activityInfo, "data.activityInfo")
};

// Its texts.
class ActivityOfPullNewBlockModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, inviter, "?") // what the one who invites gets
    JSON_FIELD(QString, invitee, "?")
    JSON_FIELD(QString, ruleDescription, "?")
};

// The prizes come as one string, not as a list of models.
class PrizeForPullNewRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, prizesInfo, "data.prizesInfo")
};

// The number is kept as text, the form in which the claim takes it.
class UserPubIdNumRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, pubIdNum, "data.pubIdNum")
};

namespace ZQ50API {
AsyncTask<Ref<ActivityOfPullNewRequest>> checkActivityInfoOfPullNewUser(const QString& channelId,
                                                                        const QString& activityCode);
// activityId is the attachAccountActivityId of ActivityOfPullNewModel, not the activityCode by
// which the campaign was looked up.
AsyncTask<Ref<PrizeForPullNewRequest>> receivePullNewActivityReward(const QString& activityId,
                                                                    const QString& pubIdNum);
AsyncTask<Ref<UserPubIdNumRequest>> fetchPubIdNumWithToken(const QString& token);
}
