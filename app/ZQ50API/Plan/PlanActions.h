/*
 * Declares the calls around reading plans and trainings: finding plans, making, joining, changing
 * and leaving one, following a training's news and ranking, and asking for the celebration at the
 * end. Methods that take a QVariantMap expect the server's own parameter names as keys, while the
 * others build the map from their arguments.
 */
#pragma once

#include "app/ZQ50API/Plan/Celebration.h"
#include "app/ZQ50API/Plan/PlanAnswers.h"
#include "app/ZQ50API/Plan/TrainingLists.h"
#include "platform/core/AsyncTask.h"

// No answer of these is cached. A new call of one of the four lists cancels the one that is under way.
namespace ZQ50API {
// The same action is part of otherCenterBatch, whose "myPlanList" entry shows a set of parameters
// for another user's plans.
AsyncTask<Ref<MyReadingPlanRequest>> getMyReadingPlanListWithParameter(const QVariantMap& parameters);
AsyncTask<Ref<ReadingPlanInterestTagRequest>> loadReadingPlanInterestTag();
AsyncTask<Ref<ReadingPlanRecommendRequest>> getReadingPlanRecommendPlans(qint64 tagId);
AsyncTask<Ref<ReadingPlanRecommendTrainingRequest>>
getReadingPlanRecommendTraining(qint64 tagId, qint64 pageSize, qint64 pageNo);

AsyncTask<Ref<SearchTrainingRequest>> searchTrainingWithParameters(const QVariantMap& parameters);
// Without a pageDate, or with one that is not positive, no date is sent.
AsyncTask<Ref<ReadPlanDetailRequest>> fetchReadPlanDetailWithPlanId(const QString& planId,
                                                                    qint64 pageDate = 0);
AsyncTask<Ref<ReadPlanJoinCountRequest>> getReadingPlanJoinCount();

// The map is passed through withRequestId before it is sent, so the caller need not do that.
AsyncTask<Ref<ReadingPlanCustomPlanRequest>> generateCustomPlanWithParameters(const QVariantMap& parameters);
AsyncTask<Ref<ZQ50Request>> joinFreeReadPlanWithPlanId(const QString& planId);
// Both reason arguments are sent even when empty.
AsyncTask<Ref<ZQ50Request>> quitReadPlanWithId(const QString& planId, const QString& reasonIds,
                                               const QString& reasonOther);
// The time is in seconds since 1970.
AsyncTask<Ref<ZQ50Request>> setStartTimeForReadPlanWithPPId(qint64 processId, const QString& timeType,
                                                            double beginTime);
// What is empty stays as it is.
AsyncTask<Ref<ZQ50Request>> modifyReadPlanIntroduction(const QString& planId, const QString& name,
                                                       const QString& description, const QString& imageURL);

// A pageSize of 0 or less leaves the size out of the request. lastModifyTime is sent in the unit
// it is given in, unlike the start time above.
AsyncTask<Ref<TrainingNewsWrap>> fetchTrainsStatusWithProcessId(qint64 processId, qint64 trainingId,
                                                                qint64 pageSize, double lastModifyTime);
// With an empty pubCustId the request names no user.
AsyncTask<Ref<TrainingTopsWrap>> fetchTrainsRankWithTrainingId(qint64 trainingId, const QString& pubCustId,
                                                               const QString& pageNum,
                                                               const QString& pageSize);
// The map is sent just as it is given, with nothing added or checked here.
AsyncTask<Ref<ZQ50Request>> releaseTrainingFeelingWithParameterData(const QVariantMap& parameters);

// The public id is not sent: the server knows the user by the token.
AsyncTask<Ref<TrainingFinishCelebrateRequest>>
trainingCelebrateWithPubCustId(const QString& pubCustId, quint64 trainingId, quint64 mediaId);
// processId is the id of the user's run of the plan, as in setStartTimeForReadPlanWithPPId, and is
// sent beside the planId.
AsyncTask<Ref<TrainingFinishCelebrateRequest>> planCelebrateWithPubCustId(const QString& pubCustId,
                                                                          quint64 planId, quint64 processId);
}
