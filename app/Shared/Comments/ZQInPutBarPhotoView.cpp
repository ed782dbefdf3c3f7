/*
 * Draws a row of square thumbnails on a stretched background and reports a tap on a thumbnail's
 * button as the index of its picture. setPhotoArray rebuilds the row and setReferencePoint moves
 * it; both end in place(), which works out the frame from the number of pictures and the last
 * point given. The view drops no picture itself: the row changes when its owner passes a changed
 * list.
 */
#include "app/Shared/Comments/ZQInPutBarPhotoView.h"

#include "platform/ui/UIButton.h"

namespace {
constexpr double thumbnailSide = 55;
constexpr double thumbnailStep = 63;
constexpr double stripHeight = 78;
}

ZQInPutBarPhotoView::ZQInPutBarPhotoView() {
    background->setImage(UIImage::imageNamed("InPutBarPhotoBg").stretchableImage(10, 10));
    background->setUserInteractionEnabled(true);
    addSubview(background);
    touchOutsets = makeInsets(stripHeight, 0, 0, 0);
    setHidden(true);
}

void ZQInPutBarPhotoView::setPhotoArray(const PictureStore::Pictures& pictures) {
    if (pictures == shown) return;
    shown = pictures;
    background->removeAllSubviews();
    for (int index = 0; index < pictures.size(); index++)
        background->addSubview(thumbnailOf(*pictures[index], index));
    setHidden(pictures.isEmpty());
    place();
}

Ref<UIView> ZQInPutBarPhotoView::thumbnailOf(SaveImageModel& picture, int index) {
    const QRectF square(0, 0, thumbnailSide, thumbnailSide);
    const auto image = make<UIImageView>(square);
    image->setImage(picture.thumbnail());
    image->setContentMode(ScaleAspectFill);
    image->setCornerRadius(3);

    const auto button = make<UIButton>(QRectF(thumbnailSide - 11, -6, 17, 17));
    button->setImage(UIImage::imageNamed("InPutBarPhotoDelete"));
    button->accessibilityLabel = "删除图片";
    // The index is captured by value. It stays right because a changed list rebuilds the whole row
    // with new indices.
    button->addTarget(
        this, [=, this] { emit imageDelte(index); }, UIControl::TouchUpInside);

    const auto thumbnail =
        make<UIView>(square.translated(8 + index * thumbnailStep, (stripHeight - thumbnailSide) / 2));
    thumbnail->touchOutsets = makeInsets(6, 0, 0, 6);
    thumbnail->addSubview(image);
    thumbnail->addSubview(button);
    return thumbnail;
}

void ZQInPutBarPhotoView::setReferencePoint(const QPointF& point) {
    referencePoint = point;
    place();
}

void ZQInPutBarPhotoView::place() {
    // Three pictures give 63 * 3 + 10 = 199 by 78.
    const QSizeF size =
        shown.isEmpty() ? QSizeF(0, 0) : QSizeF(thumbnailStep * shown.size() + 10, stripHeight);
    // The right edge lies 36 beyond the point: for x = 300 and a width of 199 the strip runs from
    // 137 to 336.
    setFrame({referencePoint + QPointF(36 - size.width(), -size.height()), size});
    background->setFrame(bounds());
}

#include "moc_ZQInPutBarPhotoView.cpp"
