/*
 * Holds what is shown at the end of a training or plan: the book, the reward, the ranking and what
 * to read next. TrainingFinishCelebrateRequest gathers these parts, and both
 * trainingCelebrateWithPubCustId and planCelebrateWithPubCustId answer with it. Which parts are
 * filled depends on the answer, so readers have to allow for missing ones.
 */
#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"

// What is told when a training, a plan or an activity is finished. Callers set each `type` to the kind.

class TrainingFinishTopsUserInfoModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, barOwnerLevel, "?")
    JSON_FIELD(qint64, channelOwner, "?")
    JSON_FIELD(qint64, createBar, "?")
    JSON_FIELD(qint64, custId, "?")
    JSON_FIELD(QString, custImg, "?")
    JSON_FIELD(qint64, displayId, "?")
    JSON_FIELD(qint64, experience, "?")
    JSON_FIELD(qint64, gender, "?")
    JSON_FIELD(qint64, integral, "?")
    JSON_FIELD(QString, introduct, "?")
    JSON_FIELD(qint64, level, "?")
    JSON_FIELD(QString, nickName, "?")
    JSON_FIELD(QString, nickNameAll, "?") // the one that is shown
    JSON_FIELD(QString, pubCustId, "?")
};

// The user's own row of the ranking.
class MyTrainingRankModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(double, completeReadRate, "?") // how much of the book was covered
    JSON_FIELD(qint64, days, "?")
    JSON_FIELD(double, finishReadRate, "?")
    JSON_FIELD(qint64, myRankIndex, "?") // from 1
    JSON_FIELD(Ref<TrainingFinishTopsUserInfoModel>, myUserInfo, "?")
    JSON_FIELD(quint64, type, "?")
};

// One row of the ranking. The user is in userBaseInfo or else in myUserInfo, so a reader tries
// them in that order and must not count on the first.
class TrainingFinishTopsModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, days, "?")
    JSON_FIELD(double, finishReadRate, "?")
    JSON_FIELD(double, completeReadRate, "?")
    JSON_FIELD(Ref<TrainingFinishTopsUserInfoModel>, userBaseInfo, "?")
    JSON_FIELD(Ref<TrainingFinishTopsUserInfoModel>, myUserInfo, "?") // where the other is missing
    JSON_FIELD(qint64, rankIndex, "?")
    JSON_FIELD(qint64, myRankIndex, "?")
    JSON_FIELD(quint64, type, "?")
};

// The ids of activity, plan and training stand side by side with the amounts earned.
class TrainingFinishRewardModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, activityId, "?")
    JSON_FIELD(qint64, experience, "?")
    JSON_FIELD(qint64, planId, "?")
    JSON_FIELD(qint64, score, "?") // points
    JSON_FIELD(qint64, silverBell, "?")
    JSON_FIELD(qint64, success, "?")
    JSON_FIELD(qint64, trainingId, "?")
};

// saleId and mediaId are numbers here but strings in OtherCenterBookInfoModel, so they need
// converting before they are compared.
class TrainingFinishMediaModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(qint64, saleId, "?")
    JSON_FIELD(qint64, mediaId, "?")
};

// The fields give no key of their own, so their names serve as the keys of the JSON:
// isMonthyAuthority has to keep this spelling.
class TrainingFinishTrainingModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(double, totalFinishRate, "?")
    JSON_FIELD(qint64, trainingStatus, "?")
    JSON_FIELD(qint64, useDays, "?")
    JSON_FIELD(qint64, isBorrowAuthority, "?")
    JSON_FIELD(qint64, isFreeObtainAuthority, "?")
    JSON_FIELD(qint64, isGiveBookAuthority, "?")
    JSON_FIELD(qint64, isMonthyAuthority, "?")
    JSON_FIELD(qint64, isWholeAuthority, "?")
    JSON_FIELD(quint64, type, "?")
};

// mediaDigestId is a number here, while PostListModel keeps its field of that name as a string.
class ActivityInfoModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, nickName, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(QString, headPhoto, "?")
    JSON_FIELD(QString, cardRemark, "?")
    JSON_FIELD(QString, content, "?")
    JSON_FIELD(QString, custId, "?")
    JSON_FIELD(qint64, mediaDigestId, "?")
};

// Most parts lie under "data", but `type` does not: it is the place where the caller notes the
// Kind, since the answers for a plan and for a training share this class.
class TrainingFinishCelebrateRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<TrainingFinishMediaModel>, media, "data.media?")
    JSON_FIELD(Ref<MyTrainingRankModel>, myTrainingRank, "data.myTrainingRank?")
    JSON_FIELD(Ref<TrainingFinishRewardModel>, reward, "data.reward?")
    JSON_FIELD(QList<Ref<TrainingFinishTopsModel>>, trainingTops, "data.trainingTops?")
    JSON_FIELD(QList<Ref<TrainingFinishTrainingModel>>, trainings, "data.trainings?")
    JSON_FIELD(QList<Ref<PlanDetail>>, recommendPlanVos, "data.recommendPlanVos?")
    JSON_FIELD(quint64, totalFinishCount, "data.totalFinishCount?")
    JSON_FIELD(quint64, joinPeople, "data.joinPeople?")
    JSON_FIELD(Ref<ActivityInfoModel>, activityInfo, "data.activityInfo?")
    JSON_FIELD(QString, planName, "data.planName?")
    JSON_FIELD(quint64, type, "?")
public:
    // The values run from 0 for OfPlan to 3 for OfTraining and are stored in `type` as plain
    // numbers, so a new kind belongs at the end.
    enum Kind { OfPlan, OfActivity, OfActivityRanking, OfTraining };
};
