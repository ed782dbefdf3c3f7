/*
 * Fills the views of single vote options from a VoteItemInfo. setVoteInfo splits the work:
 * showOption writes what belongs to the option itself, and showChoice, run by the observation of
 * hasVote, writes what a vote changes.
 */
#include "app/Shared/Votes/VoteOptionViews.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(WordVoteOptionView)
REGISTER_CLASS(LeftImageVoteOptionView)
REGISTER_CLASS(ImageVoteOptionView)

QString voteCountText(const VoteItemInfo& option) {
    return ZQ50Formater::stringFromRoundingNumber(option.voteCount) + " 票";
}

void VoteOptionView::setVoteInfo(const Ref<VoteItemInfo>& newOption) {
    if (!newOption) return;
    // Replaced before observing, because showChoice reads the option through voteInfo.
    option = newOption;
    choiceObservation.cancel();
    choiceObservation = observe(option.get(), "hasVote", this, [this](const QVariant&) { showChoice(); });
    showOption();
}

void WordVoteOptionView::showChoice() {
    forgroundView()->setBackgroundColor(voteInfo()->hasVote() ? voteGreen : QColor(161, 213, 252));
    // The option's own total comes first. 3 votes of 12 fill 0.25 of the bar; without the cast the
    // integer division would give 0. With no total at all the share is 0, which avoids dividing by
    // zero.
    const qint64 total = voteInfo()->totalVoteCount > 0 ? voteInfo()->totalVoteCount : totalVoteCount;
    barView->setShare(total > 0 ? double(voteInfo()->voteCount) / total : 0);
}

void LeftImageVoteOptionView::showOption() {
    WordVoteOptionView::showOption();
    leftVoteImage->setImageWithURL(voteInfo()->imageUrl, UIImage::imageNamed("logo-pic-244*244"));
}

void ImageVoteOptionView::configVoteStatus(Status status) {
    // Choosing shows the check mark in place of the count; Preview is Result without the border.
    setBorderWidth(status == Preview ? 0 : 2);
    imgCheck->setHidden(status != Choosing);
    voteCountView->setHidden(status == Choosing);
}

void ImageVoteOptionView::showOption() {
    lblVoteDesc->setText(voteInfo()->itemDesc);
    setCollapsed(lblVoteDesc.get(), voteInfo()->itemDesc.isEmpty());
    voteItemImage->setImageWithURL(voteInfo()->imageUrl, UIImage::imageNamed("logo-pic-244*244"));
}

void ImageVoteOptionView::showChoice() {
    const bool isChosen = voteInfo()->hasVote();
    const QColor grey(153, 153, 153);
    setBorderColor(isChosen ? voteGreen : grey);
    imgCheck->setImage(UIImage::imageNamed(isChosen ? "yuan-xuanzhong" : "yuan-weixuan"));
    voteCountView->setBackgroundColor(isChosen ? QColor(120, 199, 28) : grey);
    // Written here and not in showOption, so that the count is renewed along with the choice.
    lblTotalVoteCount->setText(voteCountText(*voteInfo()));
}

#include "moc_VoteOptionViews.cpp"
