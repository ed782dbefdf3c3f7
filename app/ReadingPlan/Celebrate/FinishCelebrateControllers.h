/*
 * Two pages congratulate the reader on something finished, and both stand on one abstract table
 * page. The base leaves two things to them: fetch(), which starts the request for the page's
 * content, and shareInfo(), which describes what is shared. Each derived page owns its business
 * under its own type and also hands it to the inherited pointer, so both names lead to one object.
 */
#pragma once

#include "app/Shared/Plans/CelebrateBusinesses.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

class ShareInfo;

// A reward and a ranking on red ground, which are loaded once.
class FinishCelebrateController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
public:
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent&) override {}
    virtual Ref<ShareInfo> shareInfo() const = 0;

protected:
    virtual AsyncTask<> fetch() = 0;
};

// sb://ReadingPlan/ReadPlanTrainFinishCelebrateViewController: a training is finished.
class ReadPlanTrainFinishCelebrateViewController : public FinishCelebrateController {
    Q_OBJECT
    FIELD(qint64, trainId)
    FIELD(qint64, mediaId)
    FIELD(quint64, lastSynDate)
public:
    // trainBusiness is a member with an initializer, so it exists before this body runs and can be
    // handed to the base here.
    ReadPlanTrainFinishCelebrateViewController() { business = trainBusiness; }

    Schemes schemes() const override;
    void buildUI() override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    Ref<ShareInfo> shareInfo() const override;
    Q_SLOT void continueBtnAction();

private:
    AsyncTask<> fetch() override;

    const Ref<TrainFinishCelebrateBusiness> trainBusiness = make<TrainFinishCelebrateBusiness>();
};

// sb://ReadingPlan/ReadPlanPlanFinishCelebrateController: a whole plan is finished.
class ReadPlanPlanFinishCelebrateController : public FinishCelebrateController {
    Q_OBJECT
    FIELD(qint64, planId)
    FIELD(qint64, processId)
public:
    ReadPlanPlanFinishCelebrateController() { business = planBusiness; }

    Schemes schemes() const override;
    void buildUI() override;
    Ref<ShareInfo> shareInfo() const override;
    Q_SLOT void continueBtnAction();

private:
    // Both ids are read when the request starts, so they have to be set before the page loads.
    AsyncTask<> fetch() override { return planBusiness->getPlanCelebrateInfoWithPlanId(planId, processId); }

    const Ref<PlanFinishCelebrateBusiness> planBusiness = make<PlanFinishCelebrateBusiness>();
};
