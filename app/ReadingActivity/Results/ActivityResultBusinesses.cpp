/*
 * Asks for one page of an activity's ranking and turns the answer into table rows. On the first
 * page the subclass's leadingRows supplies what stands above the ranking, or holds the whole page
 * back. The window from start to end moves only when a page is taken, so after a held-back page
 * the next fetch asks for the same places.
 */
#include "app/ReadingActivity/Results/ActivityResultBusinesses.h"

#include "app/Shared/Plans/CelebrateBusinesses.h"
#include "app/ZQ50API/Activity/ActivityRanking.h"

AsyncTask<> ActivityResultBusiness::fetchReadActivityCelebrateInfoWithPubCustId(const QString& pubCustId,
                                                                                qint64 planId,
                                                                                qint64 activityId) {
    return askForContent(ZQ50API::fetchReadActivityCelebrateInfoWithPubCustId(pubCustId, planId, activityId,
                                                                              start, end, start != 0))
        .then(this, [this](const Answer& answer) { take(answer); });
}

void ActivityResultBusiness::take(const Answer& answer) {
    constexpr int fullPage = 10;
    answer->type = kind;
    const auto& tops = answer->trainingTops;
    std::optional<CellViewModels> rows = start == 0 ? leadingRows(answer) : CellViewModels();
    if (!rows) return;
    if (start == 0 && !tops.isEmpty())
        *rows << ZQ50TableViewCellViewModel::modelWithNib("TrainCelebrateRankCell", QVariant());
    // The server counts the places from 1 on every page.
    for (const auto& entry : tops)
        *rows << CelebrateRows::ranking({entry}, kind, start + entry->myRankIndex - 1);
    // Moves only after the loop, which needs the old start. Ten entries take the window from 0..9
    // to 10..19; seven would take it to 7..16 and leave hasMoreData false.
    start += tops.size();
    end += tops.size();
    hasMoreData = tops.size() >= fullPage;
    setModel(QVariant::fromValue(*rows));
    // start is still 0 here only if no entries have come so far, so an empty later page is no
    // error.
    if (start == 0 && rows->isEmpty()) setError(emptyError());
}

std::optional<CellViewModels> ReadActivityRankBusiness::leadingRows(const Answer& firstPage) {
    // An empty list, not an empty optional: the ranking is shown even if the user has no place in
    // it.
    if (!firstPage->myTrainingRank) return CellViewModels();
    return CellViewModels{CelebrateRows::own(firstPage->myTrainingRank, kind)};
}

std::optional<CellViewModels> ReadActivityFinishBusiness::leadingRows(const Answer& firstPage) {
    using Row = ZQ50TableViewCellViewModel;
    // The empty optional holds the page back, and requestResult stays null until place and reward
    // have both come.
    if (!firstPage->reward || !firstPage->myTrainingRank) return {};
    requestResult = firstPage;
    return CellViewModels{Row::modelWithNib("ReadActivityFinishHeaderCell", firstPage),
                          CelebrateRows::own(firstPage->myTrainingRank, kind),
                          Row::modelWithNib("ReadPlanFinishCelebratePlanCell", firstPage)} +
           CelebrateRows::trainings(firstPage->trainings, kind);
}
