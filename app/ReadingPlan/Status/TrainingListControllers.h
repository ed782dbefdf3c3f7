/*
 * Gives the two tabs about a training one table page to build on: the base holds the training's
 * ids and a business object, and each tab supplies its own fetch for a cursor. Whether a tab can
 * be shared is read from that same object, so the answer changes as its error or rank does.
 */
#pragma once

#include "app/ReadingPlan/Status/ReadPlanStatusBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// One of the two tabs about a training. It loads when the page around it says so.
class TrainingListController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(qint64, processId)
    FIELD(qint64, trainingId)
public:
    const Ref<ReadPlanStatusBusiness> listBusiness = make<ReadPlanStatusBusiness>();

    void reloadFromStart();
    virtual bool canBeShared() const = 0;
    Q_SIGNAL void didLoad(); // however that ended

    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;
    // Null tells callers there is no background to tint; PlanBars::setColor checks for it and then
    // does nothing.
    UIView* navigationBarBackground() override { return nullptr; }

protected:
    virtual AsyncTask<> fetch(const QVariant& cursor) = 0;
};

// "动态"
class ReadPlanStatusController : public TrainingListController {
    Q_OBJECT
public:
    bool canBeShared() const override { return !listBusiness->error(); }
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    AsyncTask<> fetch(const QVariant& cursor) override;
};

// "排名"
class ReadPlanRankController : public TrainingListController {
    Q_OBJECT
public:
    // A missing or zero myRank rules out sharing even without an error.
    bool canBeShared() const override { return !listBusiness->error() && listBusiness->myRank; }
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    AsyncTask<> fetch(const QVariant& cursor) override;
};
