/*
 * Picks the words for one training's row in a single pass. The initialiser list fills the
 * highlight and the total with percentages, then the constructor chooses a branch by status, by
 * whether the day lies ahead and by whether the book is read through. Any branch that quotes the
 * highlight must settle it first, because main is built from a copy of its text.
 */
#include "app/ReadingPlan/Detail/TrainingRowTexts.h"

#include "app/ZQ50API/Plan/PlanRecords.h"

namespace {
// Rates are fractions, so 0.256 gives "25.6%".
QString percentText(double rate) { return QString::number(rate * 100, 'f', 1) + '%'; }

QString todayText(const Trainings& training) {
    const double missing = training.todayUncompletedFinishedRate();
    if (missing <= 0) return "今日目标已完成";
    if (training.todayFinishRate != 0) return "距今日目标" + percentText(missing);
    // Rank 0 means no rank, and then the line stays empty.
    return training.dayRank != 0 ? "今日尚未开始" : QString();
}
}

TrainingRowTexts::TrainingRowTexts(const Trainings& training)
    : highlight(percentText(training.dailyTargetFinishRate)),
      total("总进度" + percentText(training.totalFinishRate)) {
    const bool isReading = training.trainingStatus == PlanDetail::Reading;
    const bool isRead = isReading && training.totalFinishRate >= 1;
    if (!isReading && training.trainingStatus != PlanDetail::NotStarted) {
        if (training.trainingStatus == PlanDetail::Finished) main = "已完成";
    } else if (training.isFutureDay) {
        main = "当日目标：预计读完" + highlight;
        if (!isRead) total = "总进度将达到" + percentText(training.expectTotalFinishRate);
    } else if (isRead) {
        main = "今日目标：读完" + highlight;
    } else {
        highlightIsRank = isReading && training.dayRank != 0;
        // Replaces the percentage before main is put together: rank 7 gives "本周排名第7名" with "7" as
        // the highlight.
        if (highlightIsRank) highlight = QString::number(training.dayRank);
        icon = highlightIsRank ? "ReadPlan_Rank" : "ReadPlan_NotStart";
        main = highlightIsRank ? "本周排名第" + highlight + "名" : "本周尚未开始阅读";
        if (isReading) today = todayText(training);
    }
}
