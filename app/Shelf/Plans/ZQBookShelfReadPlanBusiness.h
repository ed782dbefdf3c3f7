#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The model is a list of the carousel's items: the recommended plans that the user has not joined
// (PlanDetail), the user's own (ZQReadPlanProgress), and at last the number of people who take part in plans.
class ZQBookShelfReadPlanBusiness : public ZQBusiness {
    Q_OBJECT
public:
    static constexpr int mostPlans = 10;

    ZQBookShelfReadPlanBusiness();
    void getBFCycleData();

    int planProcessCount = 0; // of the user's own

private:
    void publish();

    QList<Ref<PlanDetail>> recommended;
    quint64 joinCount = 0;
};
