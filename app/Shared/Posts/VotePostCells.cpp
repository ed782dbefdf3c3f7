#include "app/Shared/Posts/VotePostCells.h"

#include "app/Shared/Votes/VoteStatus.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(WordVotePostCell)
REGISTER_CLASS(ImageVotePostCell)

void BasePostCell::showBody() {
    showOptions(post()->voteInfo);
    lblTotalOptionCount->setAttributedText(
        post()->voteInfo ? totalOptionLabelTextAttibute(post()->articleItemsCount, post()->deadline)
                         : NSAttributedString());
}

void WordVotePostCell::showOptions(const Ref<VoteItemListInfo>& vote) {
    wordOptionView->setHidden(!vote);
    wordOptionView->setWordOptionListInfo(vote);
}

void ImageVotePostCell::awakeFromNib() {
    BasePostCell::awakeFromNib();
    const auto& options = imageOptionsGroupView->imageOptionViewList;
    for (int index = 0; index < options.size(); ++index)
        tapGestureSignal(options[index].get()).subscribe(this, [this, index](auto) { tapOption(index); });
}

UIImageView* ImageVotePostCell::pictureView(int index) const {
    return imageOptionsGroupView->imageOptionViewList[index]->voteItemImage.get();
}

void ImageVotePostCell::showOptions(const Ref<VoteItemListInfo>& vote) {
    imageOptionsGroupView->setHidden(!vote);
    imageOptionsGroupView->setImageOptionListInfo(vote);
}

void ImageVotePostCell::tapOption(int index) {
    post()->imgList.clear();
    for (const Ref<VoteItemInfo>& option : post()->voteInfo->items)
        post()->imgList << option->imageUrl;
    tapImage(OptionPicture, index, *imageOptionsGroupView->imageOptionViewList[index]);
}

#include "moc_VotePostCells.cpp"
