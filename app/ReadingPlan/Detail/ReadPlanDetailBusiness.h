#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

class Activitylist;
class CommentBusiness;
class PostDetailBusiness;
class ReadActivityBusiness;
class ZQTrainingReadProgress;

// A plan that the user is in. Its model is the PlanDetail; its rows are the trainings, and then a recommended
// activity, or the user's own with its first comments.
class ReadPlanDetailBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(CellViewModels, planDetailCellViewModels, setPlanDetailCellViewModels)
public:
    using Projection = QList<QMap<qint64, float>>; // by days from today, then by training: its total rate

    ReadPlanDetailBusiness();
    ~ReadPlanDetailBusiness() override;

    // Ends with the plan's answer; plan and rows are set when the activity has come, or failed to.
    AsyncTask<> fetchReadPlanDetailWithPlanId(const QString& planId, qint64 pageDate, const QString& index);
    Ref<PlanDetail> plan() const { return refIn<PlanDetail>(model()); }
    double locatioinOfActivityCell() const { return double(bookCellCount) * 212 + 40 - 285; }

    // The day's reading is shared among the trainings that are unfinished by then.
    static Projection allPlanTrainingViewModels(const QList<Ref<Trainings>>& trainings, qint64 remainDays);
    static void updateTrainModel(Trainings& training, const ZQTrainingReadProgress* progress);
    static AsyncTask<> quitReadPlanWithId(qint64 planId, const QString& reasonIds,
                                          const QString& reasonOther);

    CellViewModels trainsCellViewModels;
    qint64 bookCellCount = 0;
    bool isQuitPlan = false;
    bool isMyActivity = false;
    qint64 postId = 0; // of the activity

private:
    void takePlan(const Ref<PlanDetail>& plan, const QString& index);
    AsyncTask<CellViewModels> recommendedActivityRows(qint64 planId, const QString& index);
    AsyncTask<CellViewModels> ownActivityRows(qint64 post);
    CellViewModels commentRows() const;
    void publish(const Ref<PlanDetail>& plan, const CellViewModels& activityRows);

    const Ref<ReadActivityBusiness> readActivityBusiness;
    const Ref<PostDetailBusiness> postDetailBusiness;
    const Ref<CommentBusiness> commentBusiness;
    int loads = 0; // only the last one is published
};
