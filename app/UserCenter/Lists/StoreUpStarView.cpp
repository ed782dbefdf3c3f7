/*
 * Keeps the star in step with the collected state of one item at a time.
 */
#include "app/UserCenter/Lists/StoreUpStarView.h"

#include "app/UserCenter/Lists/MyListBusiness.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(StoreUpStarView)

StoreUpStarView::StoreUpStarView() { setContentMode(Center); }

void StoreUpStarView::follow(StoreUpItem& item) {
    setHidden(item.selfType == SelfType::other);
    // A reused row comes here again with another item. The earlier subscription ends first, so the
    // old item can no longer change this star.
    following.cancel();
    following = item.deeds->follow(this, [this](const Deeds& deeds) {
        setImage(UIImage::imageNamed(deeds.isStoreUp() ? "StoreUp_PentangleSelected"
                                                       : "StoreUp_PentangleUnselected"));
        // The label names what a tap would do, while the picture shows the present state.
        accessibilityLabel = deeds.isStoreUp() ? "取消收藏" : "加入收藏";
    });
}

#include "moc_StoreUpStarView.cpp"
