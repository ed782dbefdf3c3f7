#include "app/Services/Plans/Celebrations.h"

#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/ZQFramework/Route/ZQRoute.h"

namespace {
constexpr float leastCoverageOfDay = 0.7f;

QVariantMap celebratedTraining(const ZQTrainingReadProgress& training) {
    return {{"trainId", training.trainingId},
            {"mediaId", training.mediaId},
            {"lastSynDate", training.lastSynTime}};
}
}

bool Celebrations::isDayDue(const ZQTrainingReadProgress& training) {
    return !training.hasEnded() && training.todayShowFinishRate >= 1 &&
           training.todayReadRate >= leastCoverageOfDay &&
           ZQReaderPlanManager::hesternalReadTime(training.todayCelebrateShowTime) &&
           !ZQReaderPlanManager::hesternalReadTime(double(training.lastSynTime));
}

void Celebrations::showDay(const ZQTrainingReadProgress& training) {
    const auto textOf = [](const QString& text) { return text.isNull() ? QString("") : text; };
    QVariantMap parameters = celebratedTraining(training);
    parameters.insert({{"trainName", textOf(training.title)},
                       {"coverPic", textOf(training.coverPic)},
                       {"totalFinishRate", training.totalFinishRate},
                       {"todayFinishRate", training.todayReadRate},
                       {"timeCost", training.todayReadTime},
                       {"readWordCount", training.todayFinishRate * float(training.wordcnt)}});
    ZQRoute::route().pushViewWithURL("sb://ReadingPlan/ReadPlanEveryDayCelebrateController", parameters);
}

void Celebrations::showTraining(const ZQTrainingReadProgress& training) {
    ZQRoute::route().pushViewWithURL("sb://ReadingPlan/ReadPlanTrainFinishCelebrateViewController",
                                     celebratedTraining(training));
}
