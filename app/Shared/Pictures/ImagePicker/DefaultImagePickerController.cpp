/*
 * Loads the addresses of the ready-made covers, lists them and lets the user mark one. The choice
 * is kept as an address and not as a row, so one set by the opener is marked when the list
 * arrives.
 */
#include "app/Shared/Pictures/ImagePicker/DefaultImagePickerController.h"

#include "app/ZQ50API/DefaultImages.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(DefaultImagePickerController)

void DefaultImagePickerController::buildData() {
    ZQViewController::buildData();
    // Has to exist before buildUI runs, which loads through it.
    business = make<ZQBusiness>();
}

void DefaultImagePickerController::buildUI() {
    ZQViewController::buildUI();
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    loadData({});
}

void DefaultImagePickerController::loadData(const QVariant&) {
    showLoadingWhile(this, business->askForContent(ZQ50API::loadDefaultImages(type)))
        .then(this, [this](const Ref<DefaultImagesRequest>& answer) {
            images = answer->images;
            collectionView->reloadData();
        });
}

Ref<UICollectionViewCell> DefaultImagePickerController::cellForItem(UICollectionView*,
                                                                    const NSIndexPath& path) {
    const auto item = collectionView->dequeueReusableCell("DefaultImageCell");
    auto& cell = static_cast<DefaultImageCell&>(*item);
    cell.picture->setImageWithURL(images[path.row]);
    // Set both ways, since a reused cell may still carry the mark of another picture.
    cell.mark->setHidden(images[path.row] != imageURL);
    return item;
}

void DefaultImagePickerController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    imageURL = images[path.row];
    // The old choice has to lose its mark as well, hence a reload of the whole list.
    collectionView->reloadData();
}

void DefaultImagePickerController::submit() {
    // Also stops a preset address that isn't in the list, such as that of an uploaded photo.
    if (!images.contains(imageURL)) {
        ZQHUD::alertWithMessage("你没有选择任何图片");
        return;
    }
    // Comes before leaving, because the destructor cancels picked.
    picked.complete(imageURL);
    ZQRoute::route().popView(this);
}

#include "moc_DefaultImagePickerController.cpp"
