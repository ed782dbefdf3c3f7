/*
 * Builds the rows of an activity's ranking and the parameters of the request that brings it.
 * members() makes its rows from myTrainingRank and trainingTops on its first call and keeps them,
 * so both must be filled before then.
 */
#include "app/ZQ50API/Activity/ActivityRanking.h"

namespace {
// A template, as the user's rank and the top entries differ in type; both need the three fields
// copied here.
template <typename Entry>
Ref<ActivityMember> activityMemberOf(const Entry& entry, bool isOwn) {
    const auto member = make<ActivityMember>();
    member->finishReadRate = entry.finishReadRate;
    member->myRankIndex = entry.myRankIndex;
    member->myUserInfo = entry.myUserInfo;
    member->showMyRank = isOwn;
    return member;
}
}

QString ActivityMember::rankIconName() const {
    // Ranks count from 1: rank 1 reads index 0, while rank 0 or 4 falls outside the list and gives
    // iconName.
    return QStringList{"ReadPlan_first", "ReadPlan_second", "ReadPlan_third"}.value(myRankIndex - 1,
                                                                                    iconName);
}

QString ActivityDetailRequest::fromBarInfo() const {
    return QString("来自%1吧").arg(activityInfo ? activityInfo->barName : QString());
}

const ActivityDetailRequest::Members& ActivityDetailRequest::members() {
    if (rows) return *rows;
    // Set before the rows are added, so an empty ranking too counts as made.
    rows.emplace();
    if (myTrainingRank) *rows << activityMemberOf(*myTrainingRank, true);
    for (const auto& entry : trainingTops)
        *rows << activityMemberOf(*entry, false);
    return *rows;
}

Ref<ZQNetworkParam> ZQ50API::activityCelebrateParam(const QString& pubCustId, qint64 planId,
                                                    qint64 activityId, qint64 start, qint64 end,
                                                    bool getRankOnly) {
    const QVariantMap parameters{{"pubCustId", pubCustId}, {"planId", planId}, {"activityId", activityId},
                                 {"start", start},         {"end", end},       {"getRankOnly", getRankOnly}};
    const auto param = ZQNetworkParam::paramForAPI("readplanActivityCelebrate", parameters);
    param->cacheKey = QString("readplanActivityCelebrate-%1-%2").arg(activityId).arg(start);
    return param;
}

#include "moc_ActivityRanking.cpp"
