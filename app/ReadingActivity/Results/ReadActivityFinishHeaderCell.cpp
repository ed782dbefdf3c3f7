#include "app/ReadingActivity/Results/ReadActivityFinishHeaderCell.h"

#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ReadActivityFinishHeaderCell)

QStringList activityGains(const TrainingFinishRewardModel& reward) {
    QStringList gains;
    for (const auto& [amount, unit] :
         {std::pair{reward.silverBell, "银铃铛"}, {reward.score, "积分"}, {reward.experience, "经验"}})
        if (amount > 0) gains << " +" + QString::number(amount) + unit;
    return gains;
}

void ReadActivityFinishHeaderCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto result = refIn<TrainingFinishCelebrateRequest>(model);
    if (!result) return;
    activityNameLabel->setText("《" + valueAtPath(model, "activityInfo.title").toString() + "》");

    const QStringList gains = result->reward ? activityGains(*result->reward) : QStringList();
    rewardDescLabel->setText(gains.isEmpty() ? QString() : "获得奖励:" + gains.join(QString()));
    setCollapsed(rewardDescLabel.get(), gains.isEmpty());
    const double height = UIScreen::mainScreen().bounds().width() / 320 * 277 + 217;
    contentViewHeightConstraint->setConstant(gains.isEmpty() ? height - 16 - 25 : height);

    joinCountDescLabel->setText(
        QString("共%1人参与，其中%2人成功完成了活动").arg(result->joinPeople).arg(result->totalFinishCount));
    const QString place = QString::number(valueAtPath(model, "myTrainingRank.myRankIndex").toLongLong());
    myRankDescLabel->setAttributedText(ZQAttributedStringWithColorAndFont(
        "你的排名第" + place + "名!", place, {254, 215, 38}, UIFont::systemFontOfSize(18)));
}

#include "moc_ReadActivityFinishHeaderCell.cpp"
