#pragma once

#include "app/ZQ50API/Plan/PlanAnswers.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Its model is the list of ReadingPlanTags.
class ReadPlanInterestingBusiness : public ZQBusiness {
public:
    using Tags = QList<Ref<ReadingPlanTags>>;

    AsyncTask<> getIntersetingTags();
    Tags tags() const { return model().value<Tags>(); }
};

// Its rows: the card of a plan of one's own, a card for each plan, and the books of the last one.
class ReadPlanRecommendBusiness : public ZQBusiness {
public:
    AsyncTask<> getRecommendPlans(qint64 tagId);

    QList<Ref<PlanDetail>> plans;
    quint64 planCount() const { return plans.size(); }
};

// Its rows: a plan's card and its books.
class ReadPlanPlanBusiness : public ZQBusiness {
public:
    void loadPlanViewModel(const Ref<PlanDetail>& plan);
    AsyncTask<Ref<PlanDetail>> getPlanDetailInfoWithPlanId(qint64 planId);

    // Joins or buys it, unless the user is in it. It goes on when the business has gone.
    static AsyncTask<> getInto(const PlanDetail& plan);

    Ref<PlanDetail> planDetail;
    bool foldsAway = false; // by a tap on the plan's card
};
