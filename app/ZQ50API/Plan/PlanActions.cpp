/*
 * Turns the calls about reading plans and trainings into requests: each method builds the
 * parameters, leaves out some that are not set, and names the action and the class of the answer.
 * Many also pass a key made of the action's name and some of the arguments. Times go through
 * withoutExponent first, so that they are sent as plain digits.
 */
#include "app/ZQ50API/Plan/PlanActions.h"

#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

#include <QLocale>

namespace {
QString withoutExponent(double number) {
    // By default QString::number would write 1600000000000 as "1.6e+12". The format 'f' with the
    // shortest precision gives "1600000000000", and 1500.5 stays "1500.5" without trailing zeros.
    return QString::number(number, 'f', QLocale::FloatingPointShortest);
}
}

AsyncTask<Ref<MyReadingPlanRequest>>
ZQ50API::getMyReadingPlanListWithParameter(const QVariantMap& parameters) {
    // The key does not depend on the parameters, so a call with another filter has the same key as
    // the one before it. The three lists below do likewise, which fits the rule in the header that
    // a new call cancels the old one.
    return ZQAPI::get<MyReadingPlanRequest>("myPlanList", parameters, "myPlanList-");
}

AsyncTask<Ref<ReadingPlanInterestTagRequest>> ZQ50API::loadReadingPlanInterestTag() {
    return ZQAPI::get<ReadingPlanInterestTagRequest>("interestTag", {}, "interestTag-");
}

AsyncTask<Ref<ReadingPlanRecommendRequest>> ZQ50API::getReadingPlanRecommendPlans(qint64 tagId) {
    return ZQAPI::get<ReadingPlanRecommendRequest>("recommendPlan", {{"tagId", tagId}}, "recommendPlan-");
}

AsyncTask<Ref<ReadingPlanRecommendTrainingRequest>>
ZQ50API::getReadingPlanRecommendTraining(qint64 tagId, qint64 pageSize, qint64 pageNo) {
    return ZQAPI::get<ReadingPlanRecommendTrainingRequest>(
        "recommendTraining", {{"tagId", tagId}, {"pageSize", pageSize}, {"pageNo", pageNo}},
        "recommendTraining-");
}

AsyncTask<Ref<SearchTrainingRequest>> ZQ50API::searchTrainingWithParameters(const QVariantMap& parameters) {
    // Unlike the four lists above, a search passes no key.
    return ZQAPI::get<SearchTrainingRequest>("searchTraining", parameters);
}

AsyncTask<Ref<ReadPlanDetailRequest>> ZQ50API::fetchReadPlanDetailWithPlanId(const QString& planId,
                                                                             qint64 pageDate) {
    QVariantMap parameters{{"planId", planId}};
    // A pageDate of 0, the default, is not sent but still ends the key: plan "7" without a date
    // gives "readPlanDetail-7-0".
    if (pageDate > 0) parameters["pageDate"] = pageDate;
    return ZQAPI::get<ReadPlanDetailRequest>("readPlanDetail", parameters,
                                             "readPlanDetail-" + planId + '-' + QString::number(pageDate));
}

AsyncTask<Ref<ReadPlanJoinCountRequest>> ZQ50API::getReadingPlanJoinCount() {
    return ZQAPI::get<ReadPlanJoinCountRequest>("getPlanCount");
}

AsyncTask<Ref<ReadingPlanCustomPlanRequest>>
ZQ50API::generateCustomPlanWithParameters(const QVariantMap& parameters) {
    // withRequestId is applied because this call creates something, unlike the plain queries
    // around it.
    return ZQAPI::get<ReadingPlanCustomPlanRequest>("createPlan", withRequestId(parameters));
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::joinFreeReadPlanWithPlanId(const QString& planId) {
    return ZQAPI::get<ZQ50Request>("joinFreeReadPlan", {{"planId", planId}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::quitReadPlanWithId(const QString& planId, const QString& reasonIds,
                                                        const QString& reasonOther) {
    // The three values are sent even when they are empty.
    return ZQAPI::get<ZQ50Request>(
        "quitReadPlan", {{"planId", planId}, {"reasonIds", reasonIds}, {"reasonOther", reasonOther}});
}

AsyncTask<Ref<ZQ50Request>>
ZQ50API::setStartTimeForReadPlanWithPPId(qint64 processId, const QString& timeType, double beginTime) {
    QVariantMap parameters{{"ppId", processId}, {"timeType", timeType}};
    // Seconds become milliseconds: 1600000000 is sent as "1600000000000". With 0 or less the field
    // is left out, and only the timeType tells the server what to do.
    if (beginTime > 0) parameters["beginTime"] = withoutExponent(beginTime * 1000);
    return ZQAPI::get<ZQ50Request>("updateProcessBeginTime", parameters,
                                   "updateProcessBeginTime-" + timeType + '-' + QString::number(processId));
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::modifyReadPlanIntroduction(const QString& planId, const QString& name,
                                                                const QString& description,
                                                                const QString& imageURL) {
    QVariantMap parameters{{"name", name}, {"desc", description}, {"imgUrl", imageURL}};
    // Empty texts are dropped so that they do not overwrite what the plan has; as a result a text
    // cannot be cleared by this call. planId is added afterwards, so the filter never removes it.
    parameters.removeIf([](QVariantMap::iterator each) { return each->toString().isEmpty(); });
    parameters["planId"] = planId;
    return ZQAPI::get<ZQ50Request>("updatePlan", parameters, "updatePlan-" + planId);
}

AsyncTask<Ref<TrainingNewsWrap>> ZQ50API::fetchTrainsStatusWithProcessId(qint64 processId, qint64 trainingId,
                                                                         qint64 pageSize,
                                                                         double lastModifyTime) {
    // Unlike beginTime above, lastModifyTime is not multiplied, so it goes out in the unit the
    // caller uses. It is sent even when it is 0.
    QVariantMap parameters{{"processId", processId},
                           {"trainingId", trainingId},
                           {"lastModifyTime", withoutExponent(lastModifyTime)}};
    // A page size of 0 or less is not sent.
    if (pageSize > 0) parameters["pageSize"] = pageSize;
    // The key holds the time cut to a whole number: 1500.7 is sent as "1500.7" but appears as 1500
    // in the key.
    return ZQAPI::get<TrainingNewsWrap>(
        "readTrainingNews", parameters,
        QString("readTrainingNews-%1-%2-%3").arg(processId).arg(trainingId).arg(qint64(lastModifyTime)));
}

AsyncTask<Ref<TrainingTopsWrap>> ZQ50API::fetchTrainsRankWithTrainingId(qint64 trainingId,
                                                                        const QString& pubCustId,
                                                                        const QString& pageNum,
                                                                        const QString& pageSize) {
    QVariantMap parameters{{"trainingId", trainingId}, {"pageNum", pageNum}, {"pageSize", pageSize}};
    // The user is named only when the caller gives an id, and the id is not part of the key.
    if (!pubCustId.isEmpty()) parameters["pubCustId"] = pubCustId;
    // Training 12 with page "1" and size "20" gives the key "readTrainingRankList-12-1-20". Both
    // strings are filled in by one arg call, so a percent sign in the first is not taken for a
    // placeholder.
    return ZQAPI::get<TrainingTopsWrap>(
        "readTrainingRankList", parameters,
        QString("readTrainingRankList-%1-%2-%3").arg(trainingId).arg(pageNum, pageSize));
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::releaseTrainingFeelingWithParameterData(const QVariantMap& parameters) {
    return ZQAPI::get<ZQ50Request>("publishTrainingDesc", parameters);
}

AsyncTask<Ref<TrainingFinishCelebrateRequest>>
ZQ50API::trainingCelebrateWithPubCustId(const QString&, quint64 trainingId, quint64 mediaId) {
    // The answer is not marked as that of a training; the caller sets its `type` to OfTraining.
    return ZQAPI::get<TrainingFinishCelebrateRequest>(
        "trainingCelebrate", {{"trainingId", trainingId}, {"mediaId", mediaId}},
        QString("trainingCelebrate-%1-%2").arg(trainingId).arg(mediaId));
}

AsyncTask<Ref<TrainingFinishCelebrateRequest>>
ZQ50API::planCelebrateWithPubCustId(const QString&, quint64 planId, quint64 processId) {
    // This gives the same class as trainingCelebrate, so the caller has to set `type` here too.
    return ZQAPI::get<TrainingFinishCelebrateRequest>(
        "planCelebrate", {{"planId", planId}, {"processId", processId}},
        QString("planCelebrate-%1-%2").arg(planId).arg(processId));
}
