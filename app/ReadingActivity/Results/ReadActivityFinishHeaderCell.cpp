/*
 * Fills the header of a finished activity from its answer: a cheer, the name, the reward, the
 * numbers of people and the user's place. The reward line is optional, and the cell's height has
 * to follow it. activityGains serves the shared text of the finish page too, so a change to its
 * parts shows in both.
 */
#include "app/ReadingActivity/Results/ReadActivityFinishHeaderCell.h"

#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ReadActivityFinishHeaderCell)

QStringList activityGains(const TrainingFinishRewardModel& reward) {
    // Amounts of 5, 0 and 20 give " +5银铃铛" and " +20经验"; nothing above 0 gives an empty list,
    // which callers take as no reward.
    QStringList gains;
    for (const auto& [amount, unit] :
         {std::pair{reward.silverBell, "银铃铛"}, {reward.score, "积分"}, {reward.experience, "经验"}})
        if (amount > 0) gains << " +" + QString::number(amount) + unit;
    return gains;
}

namespace {
// Whoever has read little of it learns only that it has ended.
QString cheerFor(const QVariant& model) {
    constexpr double enoughRead = 0.7;
    const QVariant rate = valueAtPath(model, "myTrainingRank.finishReadRate");
    // A rate that is missing counts as enough, and so does exactly 0.7; only a known lower one
    // gets the plain words.
    return rate.isValid() && rate.toDouble() < enoughRead ? "读书活动已结束" : "恭喜你完成了读书活动";
}
}

void ReadActivityFinishHeaderCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto result = refIn<TrainingFinishCelebrateRequest>(model);
    if (!result) return;
    cheerLabel->setText(cheerFor(model));
    activityNameLabel->setText("《" + valueAtPath(model, "activityInfo.title").toString() + "》");

    const QStringList gains = result->reward ? activityGains(*result->reward) : QStringList();
    rewardDescLabel->setText(gains.isEmpty() ? QString() : "获得奖励:" + gains.join(QString()));
    setCollapsed(rewardDescLabel.get(), gains.isEmpty());
    // The 277 grows with the screen's width and the 217 does not: a width of 320 gives 494.
    // Without gains the collapsed label's 41 points go too, which leaves 453.
    const double height = UIScreen::mainScreen().bounds().width() / 320 * 277 + 217;
    contentViewHeightConstraint->setConstant(gains.isEmpty() ? height - 16 - 25 : height);

    joinCountDescLabel->setText(
        QString("共%1人参与，其中%2人成功完成了活动").arg(result->joinPeople).arg(result->totalFinishCount));
    const QString place = QString::number(valueAtPath(model, "myTrainingRank.myRankIndex").toLongLong());
    myRankDescLabel->setAttributedText(ZQAttributedStringWithColorAndFont(
        "你的排名第" + place + "名!", place, {254, 215, 38}, UIFont::systemFontOfSize(18)));
}

#include "moc_ReadActivityFinishHeaderCell.cpp"
