#include "app/Shared/Votes/VoteOptionsGroupViews.h"

#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(WordVoteOptionsGroupView)
REGISTER_CLASS(ImageVoteOptionsGroupView)
REGISTER_CLASS(LeftImageVoteOptionsGroupView)

namespace {
template <typename BarView>
void showOptionBars(const QList<Ref<BarView>>& views, const VoteItemListInfo& vote) {
    for (int index = 0; index < views.size(); ++index) {
        views[index]->totalVoteCount = vote.voteCount;
        views[index]->setVoteInfo(vote.items.value(index));
    }
    setCollapsed(views.last().get(), vote.items.size() < views.size());
}
}

void WordVoteOptionsGroupView::setWordOptionListInfo(const Ref<VoteItemListInfo>& vote) {
    if (vote) showOptionBars(wordVoteOptionGroup, *vote);
}

void ImageVoteOptionsGroupView::setImageOptionListInfo(const Ref<VoteItemListInfo>& vote) {
    if (!vote) return;
    for (int index = 0; index < imageOptionViewList.size(); ++index) {
        imageOptionViewList[index]->configVoteStatus(ImageVoteOptionView::Preview);
        imageOptionViewList[index]->setVoteInfo(vote->items.value(index));
        imageOptionViewList[index]->setHidden(index >= vote->items.size());
    }
}

void LeftImageVoteOptionsGroupView::setImageOptionListInfo(const Ref<VoteItemListInfo>& vote) {
    if (!vote) return;
    showOptionBars(imageOptionViewList, *vote);
    imageOptionViewList.last()->setHidden(isCollapsed(imageOptionViewList.last().get()));
}

#include "moc_VoteOptionsGroupViews.cpp"
