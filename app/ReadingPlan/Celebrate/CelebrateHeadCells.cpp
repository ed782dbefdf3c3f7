/*
 * Fills the head cells of the celebration pages from a single answer, whose values are read by
 * path. CelebrateHeadCell sets place and reward; the heads derived from it call it first and then
 * add their book or plan. The plan cell at the end shares none of this and sets only a name.
 */
#include "app/ReadingPlan/Celebrate/CelebrateHeadCells.h"

#include "app/Shared/Plans/CelebrateLook.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ReadPlanTrainFinishCelebrateHeadCell)
REGISTER_CLASS(ReadPlanPlanFinishCelebrateHeadCell)
REGISTER_CLASS(ReadPlanFinishCelebratePlanCell)

void CelebrateHeadCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // What is missing or no number becomes 0, so an answer without a reward shows "+0" instead of
    // keeping the texts of an earlier model.
    const auto number = [&](const char* path) {
        return QString::number(valueAtPath(model, path).toLongLong());
    };
    const QString place = number("myTrainingRank.myRankIndex");
    NSAttributedString rank("共" + number("totalFinishCount") + "人完成，");
    // The place is coloured in a string of its own, so a place of 3 cannot be mixed up with the 3
    // in a count of 30 before it.
    rank.append(ZQAttributedStringWithColorAndFont("你的排名第" + place + "名", place, {254, 215, 38},
                                                   UIFont::systemFontOfSize(18)));
    rankDescLabel->setAttributedText(rank);
    bellDescLabel->setText('+' + number("reward.silverBell") + "银铃铛");
    integralDescLabel->setText('+' + number("reward.score") + "积分");
    experienceDescLabel->setText('+' + number("reward.experience") + "经验");
}

void ReadPlanTrainFinishCelebrateHeadCell::setModel(const QVariant& model) {
    CelebrateHeadCell::setModel(model);
    const QString title = valueAtPath(model, "media.title").toString();
    trainNameLabel->setText("恭喜你读完《" + title + "》");
    bookNameLabel->setText(title);
    const float rate = valueAtPath(model, "myTrainingRank.completeReadRate").toFloat();
    totalFInishLabel->setText("完成度" + CelebrateLook::percentText(rate));
    CelebrateLook::showCover(*coverImageView, valueAtPath(model, "media.coverPic").toString());
}

void ReadPlanPlanFinishCelebrateHeadCell::setModel(const QVariant& model) {
    CelebrateHeadCell::setModel(model);
    planNameLabel->setText("《" + valueAtPath(model, "planName").toString() + "》");
}

// ReadActivityFinishBusiness also puts this row above its trainings, so the model may be an
// activity's answer as well as a plan's.
void ReadPlanFinishCelebratePlanCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    planNameLable->setText("《" + valueAtPath(model, "planName").toString() + "》");
}

#include "moc_CelebrateHeadCells.cpp"
