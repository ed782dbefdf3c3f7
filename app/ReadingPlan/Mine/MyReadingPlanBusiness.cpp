/*
 * Asks the server for the user's plans and for the number of participants, and keeps the outcome
 * on the business object before the caller's own continuation runs.
 */
#include "app/ReadingPlan/Mine/MyReadingPlanBusiness.h"

#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

AsyncTask<Ref<MyReadingPlanRequest>>
MyReadingPlanBusiness::getMyReadingPlanListWithStatus(const QString& status, qint64 pageDate,
                                                      quint64 pageSize) {
    QVariantMap parameters{{"statusType", status}, {"isCreatePage", 0}};
    // A first page has no cursor: an empty one arrives as 0 and is left out of the request.
    if (pageDate > 0) parameters["pageDate"] = pageDate;
    if (pageSize != 0) parameters["pageSize"] = pageSize;
    return ask(ZQ50API::getMyReadingPlanListWithParameter(parameters), "plans")
        .then(this, [this](const Ref<MyReadingPlanRequest>& answer) {
            CellViewModels rows;
            for (const Ref<PlanDetail>& plan : answer->myPlanList)
                rows << ZQ50TableViewCellViewModel::modelWithNib("MyReadingPlanListCell", plan);
            // The rows must be in the model before the answer is passed on, since the list
            // controller reads them from there when it builds its page.
            setModel(QVariant::fromValue(rows));
            return answer;
        });
}

AsyncTask<> GetPlanJoinCountBusiness::getPlanJoinCount() {
    return ask(ZQ50API::getReadingPlanJoinCount())
        .then(this, [this](const Ref<ReadPlanJoinCountRequest>& answer) { joinCount = answer->planCount; });
}
