/*
 * Looks up the campaign for inviting friends, claims its reward and finds the pubIdNum that
 * belongs to a token. The claim comes last, since it takes an id from the campaign and a pubIdNum.
 */
#include "app/ZQ50API/Wallet/PullNew.h"

#include "app/ZQFramework/Network/RequestIds.h"

AsyncTask<Ref<ActivityOfPullNewRequest>>
ZQ50API::checkActivityInfoOfPullNewUser(const QString& channelId, const QString& activityCode) {
    return ZQAPI::get<ActivityOfPullNewRequest>(
        "getActivityByActivitycode",
        ZQNetworkParam::onlyGiven({{"activityCode", activityCode}, {"channelId", channelId}}));
}

AsyncTask<Ref<PrizeForPullNewRequest>> ZQ50API::receivePullNewActivityReward(const QString& activityId,
                                                                             const QString& pubIdNum) {
    // Of the three calls only this one carries a request id, as it claims something; the others
    // just look things up.
    return ZQAPI::get<PrizeForPullNewRequest>(
        "userAttendActivityRewardV2",
        withRequestId({{"attachAccountActivityId", activityId}, {"pubIdNum", pubIdNum}}));
}

AsyncTask<Ref<UserPubIdNumRequest>> ZQ50API::fetchPubIdNumWithToken(const QString& token) {
    return ZQAPI::get<UserPubIdNumRequest>("getPubIdNumByToken", {{"token", token}});
}

#include "moc_PullNew.cpp"
