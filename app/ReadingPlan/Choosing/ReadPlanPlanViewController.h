#pragma once

#include "app/ReadingPlan/Choosing/ChoosingBusinesses.h"
#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ReadingPlan/Choosing/ReadPlanBottomCloseView.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://ReadingPlan/ReadPlanPlanViewController: a plan with its books, to be joined, bought or entered. It is
// pushed with an id, or lies over the recommendations with the plan itself.
class ReadPlanPlanViewController : public PlanChoosingPage<ZQTableContentWithProxyViewController>,
                                   public Routable {
    Q_OBJECT
    FIELD(Ref<PlanDetail>, model)
    FIELD(qint64, planId)
    FIELD(QString, planName)
    FIELD(int, planCount)    // of the cards whose edges show at the bottom
    FIELD(quint64, fromType) // see JoinedPlan::Way
    FIELD(Ref<UIButton>, buyPlanBtn)
    FIELD(Ref<ReadPlanBottomCloseView>, bottomCloseBtnView)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void loadData(const QVariant&) override;
    void handleTableCellEvent(const CellEvent& event) override;

    Q_SLOT void foldAway(); // when it lies over another page

private:
    void updateBuyBtnStatusWithPlan(const PlanDetail& plan);
    Q_SLOT void buyPlanAction();
    void signInFirst();
    AsyncTask<> processWithPlanDetail(const Ref<PlanDetail>& plan);

    const Ref<ReadPlanPlanBusiness> planBusiness = make<ReadPlanPlanBusiness>();
};
