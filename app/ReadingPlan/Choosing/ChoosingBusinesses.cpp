/*
 * Loads plans and turns them into rows for the tables, and gets the user into a plan. The loading
 * methods follow one path: a request is asked for, and its answer becomes the model in a
 * continuation that belongs to the business. The rows hold the plan and training objects
 * themselves, so what is written into a plan here is what its cell reads.
 */
#include "app/ReadingPlan/Choosing/ChoosingBusinesses.h"

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

namespace {
Ref<ZQ50TableViewCellViewModel> cardRowOf(const Ref<PlanDetail>& plan) {
    return ZQ50TableViewCellViewModel::modelWithNib("ReadPlanRecommendPlanCell", plan);
}

CellViewModels bookRowsOf(const PlanDetail& plan) {
    CellViewModels rows;
    for (const Ref<Trainings>& training : plan.trainings)
        rows << ZQ50TableViewCellViewModel::modelWithNib("ReadPlanRecommendBookCell", training);
    return rows;
}
}

AsyncTask<> ReadPlanInterestingBusiness::getIntersetingTags() {
    return askForContent(ZQ50API::loadReadingPlanInterestTag())
        .then(this, [this](const Ref<ReadingPlanInterestTagRequest>& answer) {
            setModel(QVariant::fromValue(answer->tags));
            // An answer without tags has still succeeded, so the lack of content is reported as an
            // error of its own after the empty model is set.
            if (answer->tags.isEmpty()) setError(emptyError());
        });
}

AsyncTask<> ReadPlanRecommendBusiness::getRecommendPlans(qint64 tagId) {
    return askForContent(ZQ50API::getReadingPlanRecommendPlans(tagId))
        .then(this, [this](const Ref<ReadingPlanRecommendRequest>& answer) {
            plans = answer->plans;
            CellViewModels rows{ZQ50TableViewCellViewModel::modelWithReuseIdentifier(
                "ReadPlanRecommendCustomCell", answer->imgUrl)};
            // A cell gets nothing but its plan, so the place in the list is written into the plan.
            // Of three plans the last has index 2 and count 3, by which its cell knows that it is
            // the last.
            for (qsizetype index = 0; index < plans.size(); ++index) {
                plans[index]->planIndex = index;
                plans[index]->allPlanCount = plans.size();
                rows << cardRowOf(plans[index]);
            }
            // last() needs a list that isn't empty. Three plans, the last with four books, make 1
            // + 3 + 4 = 8 rows.
            if (!plans.isEmpty()) rows << bookRowsOf(*plans.last());
            setModel(QVariant::fromValue(rows));
        });
}

void ReadPlanPlanBusiness::loadPlanViewModel(const Ref<PlanDetail>& plan) {
    const auto card = cardRowOf(plan);
    // foldsAway is read only here, so it has to be set before the rows are made.
    card->isStill = !foldsAway;
    setModel(QVariant::fromValue(CellViewModels{card} + bookRowsOf(*plan)));
}

AsyncTask<Ref<PlanDetail>> ReadPlanPlanBusiness::getPlanDetailInfoWithPlanId(qint64 planId) {
    const auto request = ask(ZQ50API::fetchReadPlanDetailWithPlanId(QString::number(planId)), "plan");
    return PlanPage::planOf(request).then(this, [this](const Ref<PlanDetail>& plan) {
        // These two make the card cell draw the plan as one that stands alone, with its own
        // picture if it has one. They are set before the rows are handed out.
        plan->moduleType = 1;
        plan->showURLImage = true;
        planDetail = plan;
        loadPlanViewModel(plan);
        return plan;
    });
}

// The order of the tests matters: a plan that was quit is refused before anything else, and one
// already joined succeeds without a request. Only then does the price decide between joining and
// buying.
AsyncTask<> ReadPlanPlanBusiness::getInto(const PlanDetail& plan) {
    if (plan.wasQuit()) return AsyncTask<>::withError({ZQAPI::domain, -1, "退出计划后，不能再次加入该计划"});
    if (plan.isJoined()) return AsyncTask<>::withValue({});
    if (plan.isFree) return ZQ50API::joinFreeReadPlanWithPlanId(QString::number(plan.planId)).withoutValue();
    return IapManager::defaultIapManager()
        .buyReadingPlanWithPlanId(plan.planId, plan.planPrice)
        .withoutValue();
}
