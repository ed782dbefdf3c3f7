#pragma once

#include "app/ReadingPlan/Mine/MyReadingPlanBusiness.h"
#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://UserCenter_New/MyReadingPlanListViewController: the user's reading plans, to look at or to pick from.
class MyReadingPlanListViewController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(quint64, fromType)
    FIELD(AsyncTask<Ref<PlanDetail>>, picked)

public:
    ~MyReadingPlanListViewController() override { picked.cancel(); } // nobody waits for what was given up
    enum FromType : quint64 { OwnList, Picker }; // a picker leaves out the plans that have ended

    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void loadData(const QVariant& cursor) override { loadPlans(cursor, pageSize); }
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

    Q_SLOT void myReadPlanAction();

private:
    static constexpr qsizetype pageSize = 10;

    void loadPlans(const QVariant& cursor, qsizetype count);

    const Ref<MyReadingPlanBusiness> planBusiness = make<MyReadingPlanBusiness>();
    const Ref<ZQSupportPagingBusiness> pages = make<ZQSupportPagingBusiness>();
};
