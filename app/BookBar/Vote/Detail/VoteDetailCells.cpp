/*
 * Each row below a vote's options takes the post as its model and fills its label, button or
 * avatars from it. The shared setModel turns away whatever isn't a post with a vote and then calls
 * the row's own showPost. Two rows also change between models: the countdown asks for the
 * remaining seconds at each tick, and the voting button follows the marks of the options.
 */
#include "app/BookBar/Vote/Detail/VoteDetailCells.h"

#include "app/BookBar/Vote/Detail/VoteState.h"
#include "app/Shared/Votes/VoteOptionViews.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(VoteDetailMaxOptionCountDescCell)
REGISTER_CLASS(VoteDetailValidateTimeCell)
REGISTER_CLASS(VoteDetailVotingBtnCell)
REGISTER_CLASS(VoteDetailVotedCountCell)
REGISTER_CLASS(VotedPeopleGroupView)
REGISTER_CLASS(VotedPeopleGroupCell)

void VoteDetailCell::setModel(const QVariant& model) {
    // A model without a vote is dropped before it is stored, which lets showPost use voteInfo
    // unchecked.
    const auto shown = refIn<BarPostListModel>(model);
    if (!shown || !shown->voteInfo) return;
    ZQ50TableViewCell::setModel(model);
    // A template cell serves only for layout, so it starts no timer and observes no option.
    if (!isTemplateLayoutCell) showPost();
}

void VoteDetailMaxOptionCountDescCell::showPost() {
    const qint64 most = post()->maxSelectionCount;
    lblMultableCount->setText(most == 1 ? "单选" : QString("多选，最多%1项").arg(most));
}

// Each unit is what the larger ones leave over: 93784 seconds give 1 day, 26 % 24 = 2 hours, 184 /
// 60 = 3 minutes and 4 seconds.
QString VoteDetailValidateTimeCell::countdownText(qint64 seconds) {
    if (seconds <= 0) return "投票已结束";
    return QString("投票倒计时: %1天%2时%3分%4秒")
        .arg(seconds / 86400)
        .arg(seconds / 3600 % 24)
        .arg(seconds % 3600 / 60)
        .arg(seconds % 60);
}

// The text is set at once, not a second late. A timer that already runs is kept, since each tick
// reads the current post.
void VoteDetailValidateTimeCell::showPost() {
    secondPassed();
    if (!timer && leavingSeconds(*post()) > 0)
        timer = Timer::every(1, this, [this](Timer&) { secondPassed(); });
}

void VoteDetailValidateTimeCell::secondPassed() {
    const qint64 seconds = leavingSeconds(*post());
    lblLeavingTime->setText(countdownText(seconds));
    lblLeavingTime->setTextColor(seconds > 0 ? Look::tertiary() : QColor(222, 55, 61));
    // stopClock tells whether a timer was running, so Ended goes out once, and not for a vote that
    // was already over when a fresh row got it.
    if (seconds <= 0 && stopClock()) notifyEvent(Ended);
}

bool VoteDetailValidateTimeCell::stopClock() {
    // The field is emptied first, so a second call finds nothing to stop and returns false.
    const auto running = std::exchange(timer, nullptr);
    if (running) running->invalidate();
    return bool(running);
}

void VoteDetailValidateTimeCell::prepareForReuse() {
    VoteDetailCell::prepareForReuse();
    stopClock();
}

void VoteDetailVotingBtnCell::awakeFromNib() {
    VoteDetailCell::awakeFromNib();
    btnVoting->setBackgroundColor(voteGreen, UIControl::Normal);
    btnVoting->setBackgroundColor({215, 215, 215}, UIControl::Disabled);
}

void VoteDetailVotingBtnCell::showPost() {
    // The options may be other objects than before. Without this the old ones would go on changing
    // the button, and each new model would add observations.
    for (Subscription& observation : std::exchange(choiceObservations, {}))
        observation.cancel();
    configVoteButtonStatus();
    for (const Ref<VoteItemInfo>& option : std::as_const(post()->voteInfo->items))
        choiceObservations << observe(option.get(), "hasVote", this,
                                      [this](const QVariant&) { configVoteButtonStatus(); });
}

void VoteDetailVotingBtnCell::configVoteButtonStatus() {
    const bool isChosen = std::ranges::any_of(post()->voteInfo->items, &VoteItemInfo::hasVote);
    btnVoting->setEnabled(isChosen && !showsResults(*post()));
    // This title shows only while the button is disabled. The end outranks the user's own vote,
    // and an open vote with nothing chosen keeps the plain title.
    const char* reason = leavingSeconds(*post()) < 1 ? "结束" : hasVoted(*post()) ? "已投" : "投票";
    btnVoting->setTitle(reason, UIControl::Disabled);
}

void VoteDetailVotedCountCell::showPost() {
    lblVotedCount->setText("已投" + ZQ50Formater::stringFromRoundingNumber(post()->voteInfo->voteCount) +
                           "票");
}

void VotedPeopleGroupView::setVoteListInfo(const VoteItemListInfo& vote) {
    for (int index = 0; index < votedPeopleImageList.size(); ++index) {
        UserIconView& avatar = *votedPeopleImageList[index];
        // value() gives null past the end of the list, so with 3 voters the avatars from the
        // fourth on are hidden.
        const Ref<VoteUserInfo> voter = vote.users.value(index);
        avatar.setHidden(!voter);
        if (!voter) continue;
        avatar.setImageWithURL(voter->custImg, UIImage::imageNamed("default_head"));
        avatar.configVIconHidden(!isChannelOwner(voter->channelOwner));
    }
}

void VotedPeopleGroupCell::awakeFromNib() {
    VoteDetailCell::awakeFromNib();
    const auto& avatars = votedPeopleGroupView->votedPeopleImageList;
    // The taps are subscribed once and keep only the index. The voter is looked up at the tap, so
    // a reused row sends the one it shows now.
    for (int index = 0; index < avatars.size(); ++index)
        tapGestureSignal(avatars[index].get()).subscribe(this, [this, index](auto) {
            if (const auto voter = post() ? post()->voteInfo->users.value(index) : nullptr)
                notifyEvent(Voter, voter);
        });
}

void VotedPeopleGroupCell::showPost() { votedPeopleGroupView->setVoteListInfo(*post()->voteInfo); }

#include "moc_VoteDetailCells.cpp"
