/*
 * Mirrors the pictures of a draft in a collection view. Adding and removing go to the draft alone;
 * its change then calls show, which compares and reloads. So the draft stays the one source, and
 * the view's items aren't edited directly.
 */
#include "app/Shared/Posts/PictureStrip.h"

#include "app/Shared/Posts/PubishPostImageCell.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "app/ZQFramework/Category/UIView/ViewController.h"
#include "platform/ui/photos/MultiplePhotoPicker.h"

PictureStrip::PictureStrip(const Ref<UICollectionView>& view, const Ref<Draft>& draft, int most, End end)
    : view(view), draft(draft), most(most), end(end) {
    view->registerNib(PubishPostImageCell::identifier, PubishPostImageCell::identifier);
    view->setDataSource(this);
    view->setDelegate(this);
    draft->follow(this, [this] { show(); });
}

void PictureStrip::show() {
    // Comes before the early return, because sending can begin or end while the pictures stay the
    // same.
    Draft::lock(*view, draft->isOnItsWay());
    if (draft->pictures() == shown) return;
    // Only a longer list scrolls; taking out one of three pictures leaves the view where it is.
    const bool hasMore = draft->pictures().size() > shown.size();
    shown = draft->pictures();
    view->reloadData();
    if (hasMore) scrollToLast(true);
}

void PictureStrip::scrollToLast(bool animated) {
    if (count() == 0 || !view->window()) return;
    view->window()->layoutIfNeeded(); // it may have been collapsed
    // This is the last picture; the adding cell, if there is one, lies one further.
    view->scrollToItem({0, count() - 1}, UICollectionView::ScrollStart, animated);
}

bool PictureStrip::isFull() const {
    // Asking has an effect when the strip is full: the user is told. So ask only when a picture is
    // about to be added.
    if (count() < most) return false;
    ZQHUD::alertWithMessage(QString("最多只能%1张图片哦~~~").arg(most));
    return true;
}

void PictureStrip::pick() {
    if (isFull() || draft->isOnItsWay()) return;
    if (view->window()) view->window()->endEditing();
    if (UIViewController* page = viewController(view.get()))
        page->presentViewController(
            make<MultiplePhotoPicker>(most - count(), this, [this](const auto& photos) { add(photos); }),
            true);
}

void PictureStrip::add(const QList<UIImage>& photos) {
    // Stays true only if the draft took each photo; one refusal doesn't stop the others. An empty
    // list counts as a failure. If the strip fills up midway, isFull has already spoken, and the
    // return avoids a second message.
    bool isComplete = !photos.isEmpty();
    for (const UIImage& photo : photos) {
        if (isFull()) return;
        isComplete &= draft->addPicture(fixOrientation(photo));
    }
    if (!isComplete) ZQHUD::alertWithMessage("选择图片失败~~~");
}

Ref<UICollectionViewCell> PictureStrip::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const Ref<UICollectionViewCell> cell = view->dequeueReusableCell(PubishPostImageCell::identifier);
    auto& picture = static_cast<PubishPostImageCell&>(*cell);
    // The adding cell follows the pictures: with three of them, at 0 to 2, it is item 3.
    if (path.item() == count()) {
        picture.showAdding();
        return cell;
    }
    picture.setModel(draft->pictures()[path.item()]);
    picture.deleteCellBlock = [this](PubishPostImageCell* tapped) {
        // The place is looked up at the tap, since earlier removals may have moved the picture
        // after its cell was filled.
        draft->removePicture(int(draft->pictures().indexOf(tapped->model())));
    };
    return cell;
}

void PictureStrip::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    if (path.item() == count()) pick();
}

#include "moc_PictureStrip.cpp"
