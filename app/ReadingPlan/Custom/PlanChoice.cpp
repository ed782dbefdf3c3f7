/*
 * Compares trainings by their book and decides whether one may join the plan. A refusal shows a
 * message itself, so callers only have to stop when they get true.
 */
#include "app/ReadingPlan/Custom/PlanChoice.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

bool hasBookOf(const TrainingList& list, const Trainings& training) {
    return std::ranges::any_of(list,
                               [&](const Ref<Trainings>& each) { return each->mediaId == training.mediaId; });
}

void removeBookOf(TrainingList& list, const Trainings& training) {
    // The id is copied first, as training may itself be held by this list and go away during the
    // removal.
    list.removeIf([book = training.mediaId](const Ref<Trainings>& each) { return each->mediaId == book; });
}

bool PlanChoice::refuseWhenInOtherPlan(const Trainings& training) {
    const QString book = QString::number(training.mediaId);
    const auto other = ZQReaderPlanManager::sharedReaderPlanManager().searchDBTraining(
        UserInfo::sharedInstance().userPubId, book);
    // A plan that has ended does not block its books. Otherwise the book is remembered, so that
    // isInvalid() can mark it later.
    if (!other || other->hasEnded()) return false;
    errorMediaIds << book;
    ZQHUD::alertWithMessage("此书已经加入到其他计划中，请重新选择！");
    return true;
}

bool PlanChoice::refuseWhenFull(qsizetype chosen) {
    // With 4 chosen another may join; with 5 it is refused.
    if (chosen < mostBooks) return false;
    ZQHUD::alertWithMessage("自定义计划最多只能选择5本书！");
    return true;
}

#include "moc_PlanChoice.cpp"
