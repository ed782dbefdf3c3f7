#pragma once

#include "app/ZQ50API/Plan/PlanAnswers.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The user's plans, page by page. Its model holds the rows ("MyReadingPlanListCell") of the page that came
// last.
class MyReadingPlanBusiness : public ZQBusiness {
public:
    // The states are such as "0,1,2"; the date is the joinPlanDate of the last plan shown.
    AsyncTask<Ref<MyReadingPlanRequest>> getMyReadingPlanListWithStatus(const QString& status,
                                                                        qint64 pageDate, quint64 pageSize);
};

// How many take part in plans.
class GetPlanJoinCountBusiness : public ZQBusiness {
public:
    AsyncTask<> getPlanJoinCount();

    quint64 joinCount = 0;
};
