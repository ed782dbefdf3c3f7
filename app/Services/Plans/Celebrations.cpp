/*
 * Decides whether a day's task deserves a celebration and builds the blocks that open one. The
 * blocks carry copies of the values they need, so they can run later without the training's
 * record. A block can be run at once or, while a reader page is on top, put in turn behind it.
 */
#include "app/Services/Plans/Celebrations.h"

#include "app/Links/PlanPages.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQFramework/Route/ZQRoute.h"

namespace {
// Reaching the end of the day's range is not enough: a task at 1 with 0.6 of its range covered is
// not due.
constexpr float leastCoverageOfDay = 0.7f;
}

bool Celebrations::isDayDue(const ZQTrainingReadProgress& training) {
    return !training.hasEnded() && training.todayShowFinishRate >= 1 &&
           training.todayReadRate >= leastCoverageOfDay &&
           ZQReaderPlanManager::hesternalReadTime(training.todayCelebrateShowTime) &&
           !ZQReaderPlanManager::hesternalReadTime(double(training.lastSynTime));
}

void Celebrations::whenNobodyReads(const Block& celebrate) {
    const UINavigationController* pages = ZQRoute::route().navigationController();
    const UIViewController* page = pages ? pages->topViewController() : nullptr;
    // Without a navigation controller or a page there is no reader to wait for, so the celebration
    // starts at once. The class is matched by its name, which includes classes derived from it.
    if (!page || !page->inherits("ZQBaseReaderViewController")) return celebrate();
    askInTurn([celebrate]() -> Ref<Object> {
        celebrate();
        return nullptr;
    });
}

Block Celebrations::ofDay(const ZQTrainingReadProgress& training) {
    const DoneDay day{.trainingId = training.trainingId,
                      .mediaId = training.mediaId,
                      .lastSynTime = training.lastSynTime,
                      .title = training.title,
                      .coverPic = training.coverPic,
                      .shareOfBook = training.totalFinishRate,
                      .shareOfDay = training.todayReadRate,
                      .readTime = training.todayReadTime,
                      .wordCount = training.todayFinishRate * float(training.wordcnt)};
    return [day] { openDayCelebration(day); };
}

Block Celebrations::ofTraining(const ZQTrainingReadProgress& training) {
    return [trainingId = training.trainingId, mediaId = training.mediaId, stamp = training.lastSynTime] {
        openTrainingCelebration(trainingId, mediaId, stamp);
    };
}
