/*
 * Spreads the options of a vote over a fixed set of option views. follow observes the vote's
 * hasVote, and each report runs the subclass's show, which fills the views again from the vote.
 */
#include "app/Shared/Votes/VoteOptionsGroupViews.h"

#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(WordVoteOptionsGroupView)
REGISTER_CLASS(ImageVoteOptionsGroupView)
REGISTER_CLASS(LeftImageVoteOptionsGroupView)

namespace {
template <typename BarView>
void showOptionBars(const QList<Ref<BarView>>& views, const VoteItemListInfo& vote) {
    for (int index = 0; index < views.size(); ++index) {
        // Set first, because showChoice may need this total as soon as the option is set.
        views[index]->totalVoteCount = vote.voteCount;
        views[index]->setVoteInfo(vote.items.value(index));
    }
    // With three views, two options collapse the last one and three open it again. The list of
    // views must not be empty.
    setCollapsed(views.last().get(), vote.items.size() < views.size());
}
}

void VoteOptionsGroupView::follow(const Ref<VoteItemListInfo>& vote) {
    if (!vote) return;
    following.cancel();
    following = observe(vote.get(), "hasVote", this, [this, vote = vote.get()](auto&) { show(*vote); });
}

void WordVoteOptionsGroupView::show(const VoteItemListInfo& vote) {
    showOptionBars(wordVoteOptionGroup, vote);
}

void ImageVoteOptionsGroupView::show(const VoteItemListInfo& vote) {
    for (int index = 0; index < imageOptionViewList.size(); ++index) {
        imageOptionViewList[index]->configVoteStatus(ImageVoteOptionView::Preview);
        // Past the end, value gives null, which setVoteInfo ignores. The next line hides that
        // view, so its old content is not seen.
        imageOptionViewList[index]->setVoteInfo(vote.items.value(index));
        imageOptionViewList[index]->setHidden(index >= vote.items.size());
    }
}

void LeftImageVoteOptionsGroupView::show(const VoteItemListInfo& vote) {
    showOptionBars(imageOptionViewList, vote);
    imageOptionViewList.last()->setHidden(isCollapsed(imageOptionViewList.last().get()));
}

#include "moc_VoteOptionsGroupViews.cpp"
