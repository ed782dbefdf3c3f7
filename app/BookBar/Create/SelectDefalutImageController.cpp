/*
 * Loads the default pictures, shows them in a collection view and hands the address of the marked
 * one to the delegate. buildData wires the view and starts the load. The cells read straight from
 * the business's array, so the view is reloaded after the load and after each tap.
 */
#include "app/BookBar/Create/SelectDefalutImageController.h"

#include "app/Shared/Pictures/DefaultImageCell.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(SelectDefalutImageController)

void SelectDefalutImageController::buildData() {
    ZQViewController::buildData();
    business = pictures;
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    loadData({});
}

void SelectDefalutImageController::loadData(const QVariant&) {
    showLoadingWhile(this, pictures->loadDefaultImageWhenCreateBar()).then(this, [this](Nothing) {
        const bool isEmpty = pictures->defaultImageArray().isEmpty();
        if (isEmpty) ZQHUD::alertWithMessage("默认图片加载失败~");
        confirmButton->setHidden(isEmpty);
        collectionView->reloadData();
    });
}

Ref<UICollectionViewCell> SelectDefalutImageController::cellForItem(UICollectionView*,
                                                                    const NSIndexPath& path) {
    const auto item = collectionView->dequeueReusableCell("DefaultImageCell");
    auto& cell = static_cast<DefaultImageCell&>(*item);
    cell.picture->setImageWithURL(pictures->defaultImageArray()[path.row]);
    // Set for each cell either way, because a dequeued cell may still carry the mark of another
    // row.
    cell.mark->setHidden(path.row != chosen);
    return item;
}

void SelectDefalutImageController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    chosen = path.row;
    collectionView->reloadData();
}

void SelectDefalutImageController::completeSelectAction() {
    if (!delegate) return;
    // value() gives a null string for an index out of range, as -1 is before the first tap; the
    // receiver has to expect that.
    delegate->setImageWithSelectedImageURL(pictures->defaultImageArray().value(chosen));
    ZQRoute::route().popView(this);
}

#include "moc_SelectDefalutImageController.cpp"
