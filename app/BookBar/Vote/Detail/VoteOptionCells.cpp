/*
 * These rows show a vote's options as words or as images. A word row observes the hasVote of its
 * option, so its look follows a choice made elsewhere, and the outlets its layout has decide
 * whether it shows a check mark, a count or both. An image row holds up to two options, and its
 * subclass decides their status.
 */
#include "app/BookBar/Vote/Detail/VoteOptionCells.h"

#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(WordVoteDetailSelectOptionCell)
REGISTER_CLASS(WordVoteDetailActiveSelectOptionCell)
REGISTER_CLASS(WordVoteDetailVotedOptionCell)
REGISTER_CLASS(ImageVoteDetailSelectOptionCell)
REGISTER_CLASS(ImageVoteDetailVotedOptionCell)

void WordVoteDetailOptionCell::setModel(const QVariant& model) {
    const auto option = refIn<VoteItemInfo>(model);
    if (!option) return;
    ZQ50TableViewCell::setModel(model);
    wordVoteOptionView->setVoteInfo(option);
    wordVoteOptionView->forgroundView()->setAlpha(lblVotedCount ? 1 : 0);
    if (lblVotedCount) lblVotedCount->setText(voteCountText(*option));
    // A reused row would otherwise still be recoloured by the option it showed before.
    choiceObservation.cancel();
    choiceObservation =
        observe(option.get(), "hasVote", this, [this](const QVariant& mark) { showChoice(mark.toBool()); });
}

void WordVoteDetailOptionCell::showChoice(bool isChosen) {
    if (btnCheck) {
        btnCheck->setSelected(isChosen);
        wordVoteOptionView->setBorderColor(voteGreen);
        wordVoteOptionView->setBorderWidth(isChosen ? 1 : 0);
    }
    // Without a count label the row keeps the text colours of its layout.
    if (!lblVotedCount) return;
    for (const auto& label : {lblVotedCount, wordVoteOptionView->lblWordOption})
        label->setTextColor(isChosen ? QColor(59, 107, 3) : QColor(13, 114, 191));
}

void ImageVoteDetailOptionCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    int index = 0;
    for (ImageVoteOptionView* view : {firstImageOptionView.get(), secondImageOptionView.get()}) {
        view->configVoteStatus(status());
        // The number is fixed for each view here, 0 and then 1, while the option is read at the
        // tap and so belongs to the current model.
        tapGestureSignal(view).subscribe(
            this, [this, view, number = index++](auto) { notifyEvent(number, view->voteInfo()); });
    }
}

void ImageVoteDetailOptionCell::setModel(const QVariant& model) {
    const auto options = model.value<QList<Ref<VoteItemInfo>>>();
    // first() and last() need at least one element. With exactly one, both views get the same
    // option.
    if (options.isEmpty()) return;
    ZQ50TableViewCell::setModel(model);
    firstImageOptionView->setVoteInfo(options.first());
    secondImageOptionView->setVoteInfo(options.last()); // also when hidden, for it has a say in the height
    secondImageOptionView->setHidden(options.size() < 2);
}

#include "moc_VoteOptionCells.cpp"
