#pragma once

#include "app/ZQ50API/Plan/Celebration.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The rows of a ranking, for trainings, plans and activities. They give their entries the kind and the place.
namespace CelebrateRows {
using Kind = TrainingFinishCelebrateRequest::Kind;
Ref<ZQ50TableViewCellViewModel> own(const Ref<MyTrainingRankModel>& rank, Kind kind);
CellViewModels ranking(const QList<Ref<TrainingFinishTopsModel>>& tops, Kind kind, qint64 placesBefore = 0);
CellViewModels rankingWithHeading(const QList<Ref<TrainingFinishTopsModel>>& tops,
                                  Kind kind); // none if empty
CellViewModels trainings(const QList<Ref<TrainingFinishTrainingModel>>& trainings, Kind kind);
}

// Without a public id both celebrations fail as a login that has expired.
class TrainFinishCelebrateBusiness : public ZQBusiness {
    Q_OBJECT
public:
    // The server may need a moment to reward and to rank, so it is asked until it has, up to 121 times.
    AsyncTask<> getTrainingCelebrateInfoWithTainingId(qint64 trainingId, qint64 mediaId);

    // Empty until there are rows.
    Ref<TrainingFinishRewardModel> rewardModel = make<TrainingFinishRewardModel>();
    Ref<TrainingFinishMediaModel> mediaModel = make<TrainingFinishMediaModel>();
    qint64 rankIndex = 0;

private:
    void show(const Ref<TrainingFinishCelebrateRequest>& answer);

    int loadCount = 0;
};

class PlanFinishCelebrateBusiness : public ZQBusiness {
    Q_OBJECT
public:
    AsyncTask<> getPlanCelebrateInfoWithPlanId(qint64 planId, qint64 processId);

    Ref<TrainingFinishCelebrateRequest> result = make<TrainingFinishCelebrateRequest>();
};

class PlanFinishReleaseFeelingBusiness : public ZQBusiness {
    Q_OBJECT
public:
    // Cancelled while an earlier one is under way.
    AsyncTask<> releaseTrainingFeelingWithTrainingId(qint64 trainingId, qint64 mediaId,
                                                     const QString& content, quint64 lastDate);
};
