/*
 * Turns each call about activities into a ZQAPI::get with its parameters and the type of the
 * answer. Three of the requests also pass a string made of the request's name and its parameters,
 * so page 2 with a size of 10 gives "myActivityList-2-10"; the column list and
 * isJoinActivityWithMediaDigestId pass none.
 */
#include "app/ZQ50API/Activity/ActivityActions.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ActivityListRequest>> ZQ50API::fetchRecommendActivityListWithPlanId(const QString& planId,
                                                                                  const QString& index,
                                                                                  const QString& pageSize) {
    return ZQAPI::get<ActivityListRequest>(
        "recommendActivityList", {{"index", index}, {"planId", planId}, {"pageSize", pageSize}},
        QString("recommendActivityList-%1-%2-%3").arg(planId, index, pageSize));
}

AsyncTask<Ref<ActivityListRequest>> ZQ50API::fetchMyActivityListWithPage(const QString& page,
                                                                         const QString& pageSize) {
    return ZQAPI::get<ActivityListRequest>("myActivityList", {{"page", page}, {"pageSize", pageSize}},
                                           QString("myActivityList-%1-%2").arg(page, pageSize));
}

AsyncTask<Ref<ActivityListWrap>> ZQ50API::fetchMoreFeatureActivityListWith(const QString& columnCode,
                                                                           NSRange range) {
    // A range with location 20 and length 10 is sent as start 20 and end 30, so end is the first
    // index after the range.
    const qint64 start = range.location, end = start + range.length;
    return ZQAPI::get<ActivityListWrap>(
        "column", {{"columnType", columnCode}, {"isFull", "1"}, {"start", start}, {"end", end}});
}

AsyncTask<Ref<ActivityListRequest>> ZQ50API::joinReadActivityWithMediaDigestId(const QString& postId,
                                                                               const QString& type) {
    return ZQAPI::get<ActivityListRequest>("joinActivity", {{"mediaDigestId", postId}, {"type", type}},
                                           QString("joinActivity-%1-%2").arg(postId, type));
}

// Sends the same joinActivity request as the method above, but reads the answer as a
// JoinActivityResult.
AsyncTask<Ref<JoinActivityResult>> ZQ50API::isJoinActivityWithMediaDigestId(const QString& postId, int type) {
    return ZQAPI::get<JoinActivityResult>("joinActivity", {{"mediaDigestId", postId}, {"type", type}});
}

#include "moc_ActivityActions.cpp"
