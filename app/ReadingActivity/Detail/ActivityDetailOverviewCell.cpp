/*
 * Fills the top row of an activity's page and runs its countdown to the start or the end. setModel
 * keeps the post, fills the labels from it and sets the countdown's target; a timer then updates
 * the digits each second from the servers' time. The timer goes out with the events for the start
 * and the end of the countdown. Taps are answered from the kept post, so they do nothing before a
 * model has come.
 */
#include "app/ReadingActivity/Detail/ActivityDetailOverviewCell.h"

#include "app/Common/UserInfo.h"
#include "app/Shared/PopTip/PopTip.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ActivityDetailOverviewCell)

namespace {
// An ended activity needs a completion of 70 to count: 69 leads to the rules, 70 to the reward.
// The label and the tap both ask here, so they agree.
bool hasEndedWell(const Activitylist& activity) {
    return activity.status == Activitylist::Ended && activity.completion >= 70;
}

// The activity's times are in milliseconds and the countdown's in seconds, so 90500 becomes 90.
// Any status but these two gives 0, which means no countdown.
qint64 countdownTargetOf(const Activitylist& activity) {
    if (activity.status == Activitylist::NotStarted) return activity.startTime / 1000;
    return activity.status == Activitylist::Running ? activity.endTime / 1000 : 0;
}
}

void ActivityDetailOverviewCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto shown = refIn<BarPostListModel>(model);
    if (!shown || !shown->planActivityInfo) return;
    // Kept before showCreator is called, because that reads the creator and the date from it.
    post = shown;
    const Activitylist& activity = *post->planActivityInfo;
    showCreator(activity);
    activityTitleLabel->setText(post->title);
    showProgress(activity);
    giftDescLabel->setText(activity.rewardDetailMsg);
    checkAwardLabel->setText(hasEndedWell(activity) ? "查看我的奖励>>" : "查看活动说明>>");

    const bool hasEnded = activity.status == Activitylist::Ended;
    timeContainerView->setHidden(hasEnded);
    activityStatusLabel->setText(hasEnded ? "活动已结束" : "");
    statusLabel->setText(activity.status == Activitylist::NotStarted ? "开始" : "结束");
    // A template cell only measures, so it must not start a timer or send events.
    if (!isTemplateLayoutCell) setTimeWithEndTime(countdownTargetOf(activity));
}

void ActivityDetailOverviewCell::showCreator(const Activitylist& activity) {
    // An empty creator stands in for a missing one, so that a reused cell does not go on showing
    // the previous person.
    const Ref<UserBaseInfo> creator = post->userBaseInfo ? post->userBaseInfo : make<UserBaseInfo>();
    reportButton->setHidden(UserInfo::isMe(creator->pubCustId) || activity.isCreator.toInt() == 1);
    avatorImageView->setImageWithURL(creator->custImg, UIImage::imageNamed("default_head"));
    titleImageView->setImage(barManagerBadge(creator->barOwnerLevel));
    // Below level 1 there is no badge, and collapsing it frees its room as well.
    setCollapsed(titleImageView.get(), creator->barOwnerLevel < 1);
    vImageView->setHidden(!isChannelOwner(creator->channelOwner));
    nickNameLabel->setText(shownName(creator->nickName));
    timeLabel->setText(
        ZQ50Formater::dateStringWithDate(QDateTime::fromSecsSinceEpoch(post->lastModifiedDateMsec / 1000)));
}

void ActivityDetailOverviewCell::showProgress(const Activitylist& activity) {
    // The completion is in percent and the bar takes a share, so 45 becomes 0.45. The cast
    // prevents a whole-number division.
    finishRateContainerView->setShare(double(activity.completion) / 100);
    finishRateLabel->setText(QString("活动完成%1%").arg(activity.completion));
    // An ended activity gets the green mark whatever its completion; a running one gets it from
    // 100 percent on.
    const bool isFinished = activity.status == Activitylist::Ended ||
                            (activity.status == Activitylist::Running && activity.completion >= 100);
    finishIconImageView->setImage(
        UIImage::imageNamed(isFinished ? "activity_finish_green_mark" : "activity_finish_gray_mark"));
    // Built separately, because the colouring needs exactly the text that also stands in the whole
    // line.
    const QString target = QString("%1人").arg(activity.minFinishPeople);
    const QString aim = QString("目标完成人数%1 | %2人参与 | %3人完成 ")
                            .arg(target)
                            .arg(activity.joinPeople)
                            .arg(activity.finishPeople);
    aimLabel->setAttributedText(ZQAttributedStringWithColor(aim, target, {252, 96, 96}));
}

// The countdown

void ActivityDetailOverviewCell::setTimeWithEndTime(qint64 target) {
    endTime = target;
    // A reused cell may still be counting for another activity; without this, two timers would
    // write to the same labels.
    if (timer) timer->invalidate();
    if (endTime < 1) return;
    // Shown at once, since the first tick comes only after a second.
    setTimeLabelWithDistenceTime(remainingTime());
    timer = Timer::every(1, this, [this](Timer&) { countDown(); });
    notifyEvent(CountdownStarted, timer);
}

// By the clock, for ticks are missed while the application rests.
double ActivityDetailOverviewCell::remainingTime() const {
    // A target that has passed gives 0, so the next tick ends the countdown.
    return std::max(0.0, double(endTime) - serversTime());
}

void ActivityDetailOverviewCell::countDown() {
    const double remaining = remainingTime();
    setTimeLabelWithDistenceTime(remaining);
    if (remaining > 0) return;
    // The zero is already on the labels by now. Stopping the timer keeps the event from being sent
    // again a second later.
    timer->invalidate();
    notifyEvent(CountdownRanOut, timer);
}

// Fractions are dropped. 93784 seconds show as 01 day, 02 hours, 03 minutes and 04 seconds: 93784
// / 3600 is 26, which leaves 2 after a full day. Days are not wrapped, so they may take more than
// two digits.
void ActivityDetailOverviewCell::setTimeLabelWithDistenceTime(double seconds) {
    const auto whole = qint64(seconds);
    const auto digits = [](qint64 number) { return QString::asprintf("%02lld", number); };
    dayLabel->setText(digits(whole / 86400));
    hourLabel->setText(digits(whole / 3600 % 24));
    minuteLabel->setText(digits(whole / 60 % 60));
    secondLabel->setText(digits(whole % 60));
}

// Taps

void ActivityDetailOverviewCell::creatorTapped() {
    if (post) notifyEvent(CreatorTapped, post->custId());
}

void ActivityDetailOverviewCell::badgeTapped() {
    if (post && post->userBaseInfo)
        showPopTipWithLevel(titleImageView.get(), post->userBaseInfo->barOwnerLevel);
}

void ActivityDetailOverviewCell::reportTapped() {
    if (post) notifyEvent(ReportTapped, post);
}

// The plan's activity needs no check here, because setModel keeps no post without one.
void ActivityDetailOverviewCell::awardTapped() {
    if (post)
        notifyEvent(hasEndedWell(*post->planActivityInfo) ? RewardTapped : RulesTapped,
                    post->planActivityInfo);
}

#include "moc_ActivityDetailOverviewCell.cpp"
