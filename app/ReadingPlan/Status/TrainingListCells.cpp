/*
 * Fills the rows of the two training lists from their records. Both cells let the shared base show
 * the portrait, name and time, then add their own progress texts. A cell may be reused for another
 * record, so the optional parts are written in both cases, shown or emptied, and nothing is left
 * over from the row before.
 */
#include "app/ReadingPlan/Status/TrainingListCells.h"

#include "app/ReadingPlan/Status/ReadPlanStatusBusiness.h"
#include "app/Services/Plans/PlanProgress.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/RoundToThreeDecimals.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "platform/core/Classes.h"
#include "platform/core/Now.h"
#include "platform/core/Properties.h"
#include "platform/ui/NSLayoutConstraint.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ReadPlanStatusCell)
REGISTER_CLASS(ReadPlanRankCell)

namespace {
constexpr quint64 lastLeadingRank = 3;

QString percentWithDecimal(double rate) {
    // 0.4567 becomes "45.7%"; the doubled percent sign prints one.
    return QString::asprintf("%0.1f%%", ZQRoundToThreeDecimals(rate) * 100);
}

QString completionOf(const Trainingnews& news, const QString& day) {
    // An ended training outranks the day's target, so it is named even if little was read that
    // day.
    if (news.trainingStatus == ZQTrainingReadProgress::ended) return "已完成训练";
    // Reaching the target exactly counts as done. The empty text also tells the caller to leave
    // out the picture.
    return news.todayFinishRate >= news.dailyTargetFinishRate ? "已完成" + day + "阅读任务" : QString();
}
}

void TrainingReaderCell::showReader(const Ref<UserBaseInfo>& reader, qint64 lastModifyTime) {
    headImageView->setImageWithURL(reader ? reader->custImg : QString(), UIImage::imageNamed("avatar_70x70"));
    nickNameLabel->setText(reader ? shownName(reader->nickName) : QString());
    // The time is in milliseconds and is cut to whole seconds. Without a reader the row still
    // shows it, next to the default portrait and an empty name.
    timeLabel->setText(ReadPlanStatusBusiness::fromatDateToStringWithDate(
        QDateTime::fromSecsSinceEpoch(lastModifyTime / 1000)));
}

void ReadPlanStatusCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto news = refIn<Trainingnews>(model);
    // A model of another type ends here, before any label is touched.
    if (!news) return;
    showReader(news->userBaseInfo, news->lastModifyTime);
    commentLabel->setText(news->todayFinishDesc);
    // Called for empty and for written comments alike, so a reused row opens again.
    setCollapsed(commentLabel.get(), news->todayFinishDesc.isEmpty());

    // Decided by the local calendar day of the record, so a row from yesterday evening says "当日"
    // even a few minutes after midnight.
    const bool isToday =
        QDateTime::fromMSecsSinceEpoch(news->lastModifyTime).date() == currentDateTime().date();
    const QString day = isToday ? "今日" : "当日", prefix = day + "阅读此书的";
    progressLabel->setAttributedText(
        ZQAttributedStringWithColorAndFont(prefix + percentWithDecimal(news->todayFinishRate), prefix,
                                           {133, 133, 133}, UIFont::systemFontOfSize(12)));
    const QString completion = completionOf(*news, day);
    showCompleteLabel->setText(completion);
    // The empty image clears the picture that a reused cell may still hold.
    zanImageView->setImage(completion.isEmpty() ? UIImage() : UIImage::imageNamed("ReadPlan_zan"));
}

void ReadPlanRankCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // The model is of one type or the other, so at most one of these two is set. The labels for
    // both are written below, and the one that does not apply becomes empty.
    const auto own = refIn<Mytrainingrank>(model);
    const auto member = refIn<Trainingtops>(model);
    centerYconstraint->setConstant(own ? -10 : 0);
    rankLabel->setText(member ? QString::number(member->rankIndex) : QString());
    myRankLabel->setText(own ? QString("第%1名").arg(own->myRankIndex) : QString());
    contentView()->setBackgroundColor(own ? QColor(255, 247, 245) : QColor(Qt::white));
    if (own) {
        showReader(own->myUserInfo, own->lastModifyTime);
        showWeek(own->weekFinishRate, true);
    } else if (member) {
        // Ranks 1 to 3 get the red number and the bar; from 4 on the number is dark and the bar
        // collapses. The user's own row has the bar at any rank.
        const bool leads = member->rankIndex <= lastLeadingRank;
        rankLabel->setTextColor(leads ? QColor(255, 96, 96) : QColor(51, 51, 51));
        showReader(member->userBaseInfo, member->lastModifyTime);
        showWeek(member->weekFinishRate, leads);
    }
}

void ReadPlanRankCell::showWeek(double rate, bool withBar) {
    todayProgressLabel->setText("本周阅读此书的" + percentWithDecimal(rate));
    const double barWidth = UIScreen::mainScreen().bounds().width() - 170;
    // The clamp holds the bar within its track. On a screen 375 wide the track is 205: a rate of
    // 0.5 gives 102.5, and 1.2 gives 205 while the text still reads 120.0%.
    progressWidth->setConstant(std::clamp(ZQRoundToThreeDecimals(rate), 0.0, 1.0) * barWidth);
    setCollapsed(progressView.get(), !withBar);
}

#include "moc_TrainingListCells.cpp"
