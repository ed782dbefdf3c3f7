#include "app/UserCenter/Lists/StoreUpStarView.h"

#include "app/UserCenter/Lists/MyListBusiness.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(StoreUpStarView)

StoreUpStarView::StoreUpStarView() { setContentMode(Center); }

void StoreUpStarView::follow(StoreUpItem& item) {
    setHidden(item.selfType == SelfType::other);
    following.cancel();
    following = observe(&item, "isStoreUp", this, [this](const QVariant& isStoreUp) {
        setImage(UIImage::imageNamed(isStoreUp.toBool() ? "StoreUp_PentangleSelected"
                                                        : "StoreUp_PentangleUnselected"));
        accessibilityLabel = isStoreUp.toBool() ? "取消收藏" : "加入收藏";
    });
}

#include "moc_StoreUpStarView.cpp"
