/*
 * Fits a picture into its page, then centres it again after each zoom step.
 */
#include "app/Reader/Pictures/ZQPictureView.h"

ZQPictureView::ZQPictureView(const UIImage& image)
    : imageView(make<UIImageView>(image)),
      doubleTap(make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { handleDoubleTap(); })) {
    maximumZoomScale = 2;
    showsHorizontalScrollIndicator = showsVerticalScrollIndicator = false;
    setDelegate(this);
    addSubview(imageView);
    setContentSize(imageView->size());
    doubleTap->numberOfTapsRequired = 2;
    addGestureRecognizer(doubleTap);
}

void ZQPictureView::fitIntoFrame(const QRectF& frame) {
    setFrame(frame);
    // A picture of 2000 by 1000 in a view of 400 by 800 gets 0.2; one of 200 by 100 is held at 1.
    minimumZoomScale = std::min({width() / imageView->width(), height() / imageView->height(), 1.0});
    setZoomScale(minimumZoomScale);
    centerPicture();
}

void ZQPictureView::centerPicture() {
    // A picture narrower or lower than the view is centred in the view along that side; a larger
    // one starts at 0.
    const QSizeF room = imageView->frame().size().expandedTo(size());
    imageView->setCenter({room.width() / 2, room.height() / 2});
}

void ZQPictureView::handleDoubleTap() {
    if (qFuzzyCompare(zoomScale(), maximumZoomScale)) return setZoomScale(1, true);
    // At scale 2, a view of 400 by 800 shows 200 by 400 of the picture, here centred on the tap.
    QRectF part(QPointF(), size() / maximumZoomScale);
    part.moveCenter(doubleTap->locationInView(imageView.get()));
    zoomToRect(part, true);
}

#include "moc_ZQPictureView.cpp"
