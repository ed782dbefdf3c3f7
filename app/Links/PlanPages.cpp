#include "app/Links/PlanPages.h"

#include "app/ZQFramework/Route/ZQRoute.h"

void openPlanPage(qint64 planId) {
    ZQRoute::route().pushViewWithURL("sb://ReadingPlanSub/ReadPlanDetailController",
                                     {{"planId", QString::number(planId)}});
}

void openPlanOffer(const PlanOffer& plan) {
    ZQRoute::route().pushViewWithURL(
        "sb://ReadingPlan/ReadPlanPlanViewController",
        {{"planId", plan.id}, {"planName", plan.name}, {"fromType", quint64(plan.afterwards)}});
}

void openPlanChoice(quint64 afterwards) {
    ZQRoute::route().pushViewWithURL("sb://ReadingPlan/ZQReadPlanInterestingViewController",
                                     {{"fromType", afterwards}});
}

void openOwnPlansPage() {
    ZQRoute::route().pushViewWithURL("sb://UserCenter_New/MyReadingPlanListViewController",
                                     {{"fromType", 0}});
}

void openActivitiesPage(const QString& columnCode) {
    QVariantMap page;
    if (!columnCode.isNull()) page["columnCode"] = columnCode;
    ZQRoute::route().pushViewWithURL("sb://UserCenter_New/MyReadingActivityListVC", page);
}
