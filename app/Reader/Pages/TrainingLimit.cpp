/*
 * Decides whether a place in the book may be read under the training's plan, and deals with the
 * refusal. A place outside the plan leads to refuse, which either begins the new day and then
 * repeats the request, or asks the reader to buy the book. Without training info everything is
 * allowed.
 */
#include "app/Reader/Pages/TrainingLimit.h"

#include "app/Reader/Pages/ZQPageViewProtocol.h"
#include "app/ZQ50UI/Popup/Asking.h"

namespace {
int chapterOf(const ZQBookPage& page) { return page.outline ? page.outline->outlineIndex : 0; }
}

bool TrainingLimit::allows(int chapterIndex, int pageIndex, int elementIndex, const Block& tryAgain) {
    if (!trainingInfo || trainingInfo->isInPlan(chapterIndex, pageIndex, elementIndex, true)) return true;
    refuse(tryAgain);
    return false;
}

void TrainingLimit::refuse(const Block& tryAgain) {
    if (!trainingInfo->isOfEarlierDay()) return showBuyBookAlert();
    // While a day is beginning, further refusals end here, and their tryAgain isn't kept.
    if (std::exchange(isDayBeginning, true)) return;
    const AsyncTask<> day = trainingInfo->beginDay();
    if (trainingInfo->delegate) trainingInfo->delegate->showWaiting(day);
    day.continueWith(this, [this, tryAgain](const AsyncTask<>& begun) {
        isDayBeginning = false;
        // The training may have gone while the task ran.
        if (!trainingInfo) return;
        const bool hasFailed = !begun.succeeded() && !begun.isCancelled();
        if (hasFailed) return trainingInfo->stopTTS(); // whoever has waited is told why
        // If the day is still an earlier one, for instance after a cancelled task, trying again
        // would only lead back to refuse, so the question is asked instead.
        if (trainingInfo->isOfEarlierDay()) return showBuyBookAlert();
        if (tryAgain) tryAgain();
    });
}

bool TrainingLimit::allows(const UIView* pageView, const Block& tryAgain) {
    const ZQBookPage* page = ZQPageViewProtocol::pageOf(pageView);
    // A page is judged by its last element, so one that runs past the end of the plan is judged by
    // the part beyond it.
    return !isOn || !page || allows(chapterOf(*page), page->pageNumber, page->endElementIndex, tryAgain);
}

bool TrainingLimit::recalculatesAndAllows(const UIView* pageView, const Block& tryAgain) {
    const ZQBookPage* page = ZQPageViewProtocol::pageOf(pageView);
    if (isOn && page && trainingInfo) trainingInfo->calcStartAndEndPageIndex(chapterOf(*page));
    return allows(pageView, tryAgain);
}

void TrainingLimit::withdrawQuestion() { withdraw(alert); }

void TrainingLimit::showBuyBookAlert() {
    if (trainingInfo->showTodayTrainingCelebrate()) return trainingInfo->stopTTS();
    // One question at a time, however often a turn is refused while it is open.
    if (alert) return;
    trainingInfo->stopTTS();
    const bool isPastEnd = trainingInfo->isOutEndLimited() && trainingInfo->isTodayDone();
    // Runs when the reader answers, by which time the training may be gone.
    const auto buy = [this] {
        if (trainingInfo) trainingInfo->buyTrainingBook();
    };
    alert = askInAlert(this, "是否继续阅读？",
                       isPastEnd ? "你读完了本书今日计划内容！继续阅读需要购买全本"
                                 : "已超出今日计划的免费阅读范围！继续阅读需要购买全本",
                       {{isPastEnd ? "明日再读" : "留在本页"}, {"购买全本", buy}})
                .get();
}
