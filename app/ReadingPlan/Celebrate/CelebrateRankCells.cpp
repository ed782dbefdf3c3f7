/*
 * Draws the rows of a ranking and of a plan's books, with a progress bar. Each setModel casts its
 * model to the type it knows and leaves the labels alone if that fails. The model's `type` then
 * runs through showMember, showResult and finishRateText and decides which texts are seen. In the
 * ranking of an activity the rate takes the place of the days, and avatars can be tapped.
 */
#include "app/ReadingPlan/Celebrate/CelebrateRankCells.h"

#include "app/Shared/Plans/CelebrateLook.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Store/Records/PercentRead.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/NSLayoutConstraint.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(PlanCelebrateProgressView)
REGISTER_CLASS(ReadPlanCelebrateTopThreeCell)
REGISTER_CLASS(ReadPlanCelebrateAfterThirdCell)
REGISTER_CLASS(ReadPlanFinishCelebrateTrainCell)

namespace {
using enum TrainingFinishCelebrateRequest::Kind;

// A share of 0.004 becomes 0.01 so that a begun book shows a sliver, while 0 stays 0. Negative
// shares pass through and are clamped by the caller.
double withLeastProgress(double share) { return share > 0 && share < 0.01 ? 0.01 : share; }

QString finishRateText(double rate, quint64 kind) {
    // Depends on the order of the Kind values: any kind declared with a value above OfTraining
    // gets no text at all.
    if (kind > OfTraining) return {};
    const QString word = kind == OfPlan || kind == OfTraining ? "总进度" : "完成";
    return word + QString::number(percentRead(rate)) + '%';
}

QString daysText(qint64 days) { return QString("用时%1天").arg(days); }

// May be null when the entry has neither; showMember copes with that.
Ref<TrainingFinishTopsUserInfoModel> memberOf(const TrainingFinishTopsModel& entry) {
    return entry.userBaseInfo ? entry.userBaseInfo : entry.myUserInfo;
}
}

PlanCelebrateProgressView::PlanCelebrateProgressView(const QRectF& frame) : UIView(frame) {
    setBackgroundColor({229, 229, 229});
    bar->setBackgroundColor({255, 96, 96});
    addSubview(bar);
}

void PlanCelebrateProgressView::setPercentValue(double share) {
    // A share of 1.3 fills the bar and no more. strokeEnd gives the new value at once, while the
    // bar itself follows at the next layout.
    shown = std::clamp(withLeastProgress(share), 0.0, 1.0);
    setNeedsLayout();
}

void PlanCelebrateProgressView::layoutSubviews() {
    UIView::layoutSubviews();
    // The width is worked out here and not in setPercentValue, so the bar keeps its share when the
    // view changes its size.
    bar->setFrame({0, 0, width() * shown, height()});
}

void CelebrateMemberCell::showMember(const Ref<TrainingFinishTopsUserInfoModel>& member, qint64 days,
                                     double rate, quint64 kind) {
    avatarImageView->setUserInteractionEnabled(kind == OfActivityRanking);
    // Without a member the name is cleared and the address is empty, so a reused cell does not
    // keep the previous person's name.
    nickNameLabel->setText(member ? shownName(member->nickNameAll) : QString());
    avatarImageView->setImageWithURL(member ? member->custImg : QString(),
                                     UIImage::imageNamed("avatar_140x140"));
    timeCostLabel->setText(kind == OfActivityRanking ? finishRateText(rate, kind) : daysText(days));
}

void CelebrateMemberCell::avatarTapped() { notifyEvent(AvatarTapped); }

void ReadPlanCelebrateTopThreeCell::awakeFromNib() {
    CelebrateMemberCell::awakeFromNib();
    // Places above 3 are written into the button, and long numbers have to shrink to fit.
    rankBtn->titleLabel()->setAdjustsFontSizeToFitWidth(true);
}

void ReadPlanCelebrateTopThreeCell::setModel(const QVariant& model) {
    CelebrateMemberCell::setModel(model);
    if (const auto entry = refIn<TrainingFinishTopsModel>(model)) {
        showMember(memberOf(*entry), entry->days, entry->finishReadRate, entry->type);
        showResult(entry->rankIndex, entry->finishReadRate, entry->type);
        // An entry of the ranking shows only its medal, so a number left from the user's own row
        // is cleared.
        rankBtn->setTitle({});
        setCollapsed(topSeperatorView.get(), true);
        setCollapsed(bottomSeperatorView.get(), false);
    } else if (const auto own = refIn<MyTrainingRankModel>(model)) {
        showMember(own->myUserInfo, own->days, own->finishReadRate, own->type);
        showResult(own->myRankIndex, own->finishReadRate, own->type);
        // Places 1 to 3 have a medal instead of a number. A place of 0 gets neither.
        rankBtn->setTitle(own->myRankIndex > 3 ? QString::number(own->myRankIndex) : QString());
        setCollapsed(topSeperatorView.get(), own->type == OfActivityRanking);
        setCollapsed(bottomSeperatorView.get(), own->type == OfActivityRanking || own->type == OfTraining);
    }
}

void ReadPlanCelebrateTopThreeCell::showResult(qint64 place, double rate, quint64 kind) {
    // value() gives an empty string outside the list, so place 0 (index -1) and place 4 (index 3)
    // both end up without a medal.
    const QString medal = QStringList{"ReadPlan_first", "ReadPlan_second", "ReadPlan_third"}.value(place - 1);
    rankBtn->setImage(medal.isEmpty() ? UIImage() : UIImage::imageNamed(medal));
    // showMember already puts the rate into timeCostLabel for this kind, so the label here is
    // emptied and collapsed, and the bar's top distance shrinks from 20 to 15.
    finishRateLabel->setText(kind == OfActivityRanking ? QString() : finishRateText(rate, kind));
    setCollapsed(finishRateLabel.get(), kind == OfActivityRanking);
    progressViewTopConstraint->setConstant(kind == OfActivityRanking ? 15 : 20);
    progressView->setPercentValue(rate);
}

void ReadPlanCelebrateAfterThirdCell::setModel(const QVariant& model) {
    CelebrateMemberCell::setModel(model);
    const auto entry = refIn<TrainingFinishTopsModel>(model);
    if (!entry) return;
    rankLabel->setText(QString::number(entry->rankIndex));
    showMember(memberOf(*entry), entry->days, entry->finishReadRate, entry->type);
}

void ReadPlanFinishCelebrateTrainCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto training = refIn<TrainingFinishTrainingModel>(model);
    if (!training) return;
    CelebrateLook::showCover(*coverImageView, training->coverPic, "bookcover-126x180");
    trainNameLabel->setText(training->title);
    // The rate decides and not the days: at 0 the book counts as not begun, whatever useDays says.
    timeCostLabel->setText(training->totalFinishRate > 0 ? daysText(training->useDays) : "还未开始阅读");
    progressView->setPercentValue(training->totalFinishRate);
    finishRateLabel->setText(finishRateText(training->totalFinishRate, training->type));
}

#include "moc_CelebrateRankCells.cpp"
