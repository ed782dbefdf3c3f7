/*
 * Loads trainings page by page, recommended ones or those found by a keyword, and sends a finished
 * choice off to become a plan. Each answer is added to resultArr and then published through
 * setModel, whose change signal makes the grid redraw. The grid reads resultArr and hasMoreData at
 * that moment, so both have to be up to date before setModel.
 */
#include "app/ReadingPlan/Custom/TrainingBusinesses.h"

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQFramework/Business/Sending.h"

AsyncTask<> ReadPlanRecommendTrainingBusiness::getReadingPlanRecommendTraining(qint64 tagId) {
    return askForContent(ZQ50API::getReadingPlanRecommendTraining(tagId, pageSize, begin))
        .then(this, [this](const Ref<ReadingPlanRecommendTrainingRequest>& answer) {
            imgUrl = answer->imgUrl;
            // The size of the page is not looked at, so the end is known only when an empty page
            // arrives. begin counts pages here, whereas in the search it is a position.
            hasMoreData = !answer->trainings.isEmpty();
            if (hasMoreData) ++begin;
            resultArr << answer->trainings;
            setModel(QVariant::fromValue(answer->trainings));
            // An empty page after others just ends the list; it is an error only when there are no
            // books at all.
            if (resultArr.isEmpty()) setError(emptyError());
        });
}

AsyncTask<Ref<PlanDetail>> ReadPlanRecommendTrainingBusiness::createPlan(const TrainingList& trainings,
                                                                         const QString& name,
                                                                         const QString& description) {
    QStringList ids;
    for (const Ref<Trainings>& training : trainings)
        ids << QString::number(training->mtId);
    return ZQ50API::generateCustomPlanWithParameters(
               {{"mtIds", ids.join(',')}, {"name", name}, {"desc", description}})
        .then(nullptr, [](const Ref<ReadingPlanCustomPlanRequest>& answer) {
            return PlanPage::required(answer->plan);
        });
}

AsyncTask<> ReadPlanSearchBusiness::searchTrainingWithKeyWord(const QString& keyword) {
    const auto found =
        ask(ZQ50API::searchTrainingWithParameters({{"start", begin}, {"end", end}, {"keyword", keyword}}),
            "search");
    if (begin == 0) showIfSlow(found.withoutValue());
    return found.then(this, [this](const Ref<SearchTrainingRequest>& answer) {
        const TrainingList& page = answer->searchTrainingList;
        // Old results stay visible until the first page of the new search is here, and are
        // replaced then.
        if (begin == 0) resultArr.clear();
        resultArr << page;
        // A full page of 20 promises more, while 13 results are the last page.
        hasMoreData = page.size() == pageSize;
        if (!page.isEmpty()) {
            begin += page.size() + 1;
            end += pageSize;
        }
        setModel(QVariant::fromValue(page));
    });
}

// Leaves resultArr alone; clear empties it, but neither stops a request nor resets the range.
void ReadPlanSearchBusiness::startOver() {
    stopAsking("search");
    begin = 0;
    end = pageSize;
}

void ReadPlanSearchBusiness::clear() {
    resultArr.clear();
    hasMoreData = false;
    setModel({});
}
