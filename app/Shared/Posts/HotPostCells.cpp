/*
 * Fills the part of a post's row that differs by kind: pictures or an activity. What lasts as long
 * as the cell is set up in awakeFromNib, and what depends on the post in showBody.
 */
#include "app/Shared/Posts/HotPostCells.h"

#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(HotPostNoImageCell)
REGISTER_CLASS(HotPostWithImageCell)
REGISTER_CLASS(HotPostActivityCell)

void HotPostWithImageCell::awakeFromNib() {
    PostRowCell::awakeFromNib();
    // Kept before showBody first changes the constant; a reused cell couldn't find its way back
    // from 8 otherwise.
    usualImageGap = imageToContentConstraint->constant();
    for (int index = 0; index < imageViews.size(); ++index) {
        imageViews[index]->setTag(index);
        tapGestureSignal(imageViews[index].get()).subscribe(this, [this, index](auto) {
            tapImage(Picture, index, *imageViews[index]);
        });
    }
}

void HotPostWithImageCell::showBody() {
    const bool showsMarkAlone = post()->isResolve && post()->content.isEmpty();
    imageToContentConstraint->setConstant(showsMarkAlone ? 8 : usualImageGap);
    // A cell that only serves to measure needs the gap above, but no pictures.
    if (isTemplateLayoutCell) return;
    for (int index = 0; index < imageViews.size(); ++index) {
        const bool hasPicture = index < post()->imgList.size();
        // With two pictures the third view takes no taps, so tapImage gets no index beyond the
        // list, and its empty placeholder replaces what a former post left there.
        imageViews[index]->setUserInteractionEnabled(hasPicture);
        imageViews[index]->setImageWithURL(post()->imgList.value(index).replace(".jpg", "_c.jpg"),
                                           hasPicture ? UIImage::imageNamed("logo-pic-244*244") : UIImage());
    }
}

void HotPostActivityCell::awakeFromNib() {
    PostRowCell::awakeFromNib();
    countersView->scanButton->setHidden(true);
}

void HotPostActivityCell::showBody() { activityView->setActivityModel(post()->planActivityInfo); }

#include "moc_HotPostCells.cpp"
