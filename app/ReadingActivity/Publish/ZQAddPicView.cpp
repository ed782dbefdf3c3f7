/*
 * Shows the chosen pictures in a strip with an item for adding more at its end. The store holds
 * the pictures and the strip is drawn anew from it after each change. Adding and deleting by the
 * user emit changed, whereas unarchive doesn't, so loading a draft isn't taken for an edit.
 */
#include "app/ReadingActivity/Publish/ZQAddPicView.h"

#include "app/Shared/Posts/PubishPostImageCell.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"
#include "platform/ui/photos/MultiplePhotoPicker.h"

REGISTER_CLASS(ZQAddPicView)

ZQAddPicView::ZQAddPicView() : collectionView(UINib::view<UICollectionView>("ZQAddPicStrip")) {
    collectionView->registerNib(PubishPostImageCell::identifier, PubishPostImageCell::identifier);
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    addSubview(collectionView);
}

void ZQAddPicView::layoutSubviews() {
    UIView::layoutSubviews();
    collectionView->setFrame(bounds());
}

void ZQAddPicView::unarchive(const QVariantList& kept) {
    // Emptied first, so the kept pictures replace the present ones and aren't added to them.
    store = {};
    store.adopt(PictureStore::unarchive(kept));
    collectionView->reloadData();
}

void ZQAddPicView::showActionSheet() {
    UIViewController* page = nullptr;
    // Climbs from this view to the nearest one that has a controller, which is needed to present
    // the picker. Outside a page nothing opens.
    for (UIView* view = this; view && !page; view = view->superview())
        page = view->controller();
    if (!page) return;
    page->presentViewController(
        make<MultiplePhotoPicker>(maxSelectedNum - selectedImageCount(), this,
                                  [this](const QList<UIImage>& images) { addImages(images); }),
        true);
}

void ZQAddPicView::addImages(const QList<UIImage>& images) {
    // An empty choice counts as a failure as well.
    bool hasFailed = images.isEmpty();
    for (const UIImage& image : images)
        if (!isFull()) hasFailed |= !store.add(fixOrientation(image));
    if (hasFailed) ZQHUD::alertWithMessage("选择图片失败");
    collectionView->reloadData();
    emit changed();
    // With no pictures the index would be -1.
    if (selectedImageCount() > 0)
        collectionView->scrollToItem({0, selectedImageCount() - 1}, UICollectionView::ScrollStart, true);
}

int ZQAddPicView::numberOfItemsInSection(UICollectionView*, int) {
    // The adding item goes away when the strip is full, unless showAddPicItem keeps it.
    return selectedImageCount() + (showAddPicItem || !isFull() ? 1 : 0);
}

Ref<UICollectionViewCell> ZQAddPicView::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const Ref<UICollectionViewCell> cell =
        collectionView->dequeueReusableCell(PubishPostImageCell::identifier);
    auto& picture = static_cast<PubishPostImageCell&>(*cell);
    // Pictures take the items from 0, so the item equal to their count is the adding one: with
    // three pictures that is item 3.
    if (path.item() == selectedImageCount()) {
        picture.showAdding();
        return cell;
    }
    picture.setModel(store.pictures()[path.item()]);
    picture.deleteCellBlock = [this](PubishPostImageCell* tapped) {
        // The place is looked up at the tap, since earlier deletions move the pictures that
        // follow.
        store.remove(int(store.pictures().indexOf(tapped->model())));
        collectionView->reloadData();
        emit changed();
    };
    return cell;
}

void ZQAddPicView::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    if (window()) window()->endEditing();
    // A tap on a picture only closes the keyboard.
    if (path.item() < selectedImageCount()) return;
    if (!isFull()) return showActionSheet();
    ZQHUD::alertWithMessage(QString("最多只能选择%1张图片").arg(maxSelectedNum));
}

#include "moc_ZQAddPicView.cpp"
