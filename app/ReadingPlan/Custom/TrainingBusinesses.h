#pragma once

#include "app/ReadingPlan/Custom/PlanChoice.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Trainings that come page by page. The model holds the last page.
class TrainingPagesBusiness : public ZQBusiness {
public:
    static constexpr int pageSize = 20;

    TrainingList resultArr; // all pages
    bool hasMoreData = false;

protected:
    qint64 begin = 0; // of the next page
};

class ReadPlanRecommendTrainingBusiness : public TrainingPagesBusiness {
public:
    AsyncTask<> getReadingPlanRecommendTraining(qint64 tagId); // the next page
    static AsyncTask<Ref<PlanDetail>> createPlan(const TrainingList& trainings, const QString& name,
                                                 const QString& description);

    QString imgUrl;
};

class ReadPlanSearchBusiness : public TrainingPagesBusiness {
public:
    AsyncTask<> searchTrainingWithKeyWord(const QString& keyword); // the next page
    void startOver(); // an answer that is on its way no longer counts
    void clear();

private:
    qint64 end = pageSize;
};
