/*
 * Declares the page that stacks the plans of one interest as cards. Its table reports what happens
 * in a cell to the handler for that cell's class, and these either push a page on the route or go
 * through spreadPlan(). The plans and their number come from recommendBusiness, which the page
 * owns.
 */
#pragma once

#include "app/ReadingPlan/Choosing/ChoosingBusinesses.h"
#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ReadingPlan/Choosing/RecommendCells.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://ReadingPlan/ZQReadPlanRecommendViewController: the plans for one interest, as a stack of cards. A
// plan's page is spread over it.
class ZQReadPlanRecommendViewController : public PlanChoosingPage<ZQTableContentWithProxyViewController>,
                                          public Routable {
    Q_OBJECT
    FIELD(qint64, tagId)
    FIELD(QString, tagName)
    FIELD(quint64, fromType)
    FIELD(Ref<UILabel>, tagLabel)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant&) override;

    Q_SLOT void handleReadPlanRecommendCustomCellEvent(ReadPlanRecommendCustomCell*, const NSIndexPath&, int,
                                                       const QVariant&);
    Q_SLOT void handleReadPlanRecommendPlanCellEvent(ReadPlanRecommendPlanCell* cell, const NSIndexPath&, int,
                                                     const QVariant&);
    Q_SLOT void handleReadPlanRecommendBookCellEvent(ReadPlanRecommendBookCell* cell, const NSIndexPath&,
                                                     int event, const QVariant&);

private:
    // Shares the plan with the page it opens, so changes to the object are seen on both sides.
    void spreadPlan(const Ref<PlanDetail>& plan);
    // Closes one layer at a time: first a spread plan, then this page.
    void goBack();

    const Ref<ReadPlanRecommendBusiness> recommendBusiness = make<ReadPlanRecommendBusiness>();
};
