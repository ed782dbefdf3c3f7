/*
 * Opens the pages of reading plans, from choosing and joining one to celebrating a finished day or
 * training. Records and arguments become named parameters for ZQRoute; activityPage alone returns
 * its page without pushing it. The key "fromType" has two meanings: for offers and choices it is a
 * JoinedPlan::Way, for the list of own plans it tells browsing from picking.
 */
#include "app/Links/PlanPages.h"

#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void openPlanPage(qint64 planId) {
    // The id goes as text here, while openPlanOffer passes it as a number under the same key.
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

AsyncTask<Ref<PlanDetail>> pickPlan() {
    // The same page as in openOwnPlansPage, but 1 in place of 0 asks for a choice, and the task
    // passed along brings it back to the caller.
    const AsyncTask<Ref<PlanDetail>> picked;
    ZQRoute::route().pushViewWithURL("sb://UserCenter_New/MyReadingPlanListViewController",
                                     {{"fromType", 1}, {"picked", QVariant::fromValue(picked)}});
    return picked;
}

void openActivitiesPage(const QString& columnCode) {
    QVariantMap page;
    // The default argument is a null string, so a call without a column sends no key; an empty
    // code would be sent.
    if (!columnCode.isNull()) page["columnCode"] = columnCode;
    ZQRoute::route().pushViewWithURL("sb://UserCenter_New/MyReadingActivityListVC", page);
}

Ref<UIViewController> activityPage() {
    return instantiateController("sb://ReadingActivity/ReadingActivityDetailController");
}

void openDayCelebration(const DoneDay& day) {
    // Turns null into an empty, non-null string, so title and cover reach the page as texts in any
    // case.
    const auto textOf = [](const QString& text) { return text.isNull() ? QString("") : text; };
    ZQRoute::route().pushViewWithURL("sb://ReadingPlan/ReadPlanEveryDayCelebrateController",
                                     {{"trainId", day.trainingId},
                                      {"mediaId", day.mediaId},
                                      {"lastSynDate", day.lastSynTime},
                                      {"trainName", textOf(day.title)},
                                      {"coverPic", textOf(day.coverPic)},
                                      {"totalFinishRate", day.shareOfBook},
                                      {"todayFinishRate", day.shareOfDay},
                                      {"timeCost", day.readTime},
                                      {"readWordCount", day.wordCount}});
}

void openTrainingCelebration(qint64 trainingId, qint64 mediaId, quint64 lastSynTime) {
    ZQRoute::route().pushViewWithURL(
        "sb://ReadingPlan/ReadPlanTrainFinishCelebrateViewController",
        {{"trainId", trainingId}, {"mediaId", mediaId}, {"lastSynDate", lastSynTime}});
}
