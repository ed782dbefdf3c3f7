/*
 * Places the pictures of a gallery in a row, one view's width apart, and scrolls them by whole
 * pages. A picture that can't be read keeps its place in the row through a substitute, so indexes
 * stay the same as in the gallery.
 */
#include "app/Reader/Overlays/ZQGalleryScrollView.h"

#include "platform/ui/UIImageView.h"

ZQGalleryScrollView::ZQGalleryScrollView(const ZQGalleryInfo& gallery) : UIScrollView(gallery.scrollRect) {
    bounces = showsHorizontalScrollIndicator = showsVerticalScrollIndicator = false;
    setPagingEnabled(true);
    const QList<UIImage> pictures = picturesOf(gallery);
    for (int i = 0; i < pictures.size(); ++i) {
        // The captions are part of the page. That of a picture that can't be read stands at the top.
        const QRectF place = gallery.images[i].isNull()
                                 ? QRectF(0, height() / 2, width(), height() / 2)
                                 : gallery.places[i].translated(-gallery.scrollRect.topLeft());
        // Places are given on the page, so the view's own corner is taken off first. With the view
        // at 20, 100 and 300 wide, a picture at 50, 120 moves to 30, 20, and as the third one to
        // 630, 20.
        const auto view = make<UIImageView>(place.translated(i * width(), 0));
        view->setImage(pictures[i]);
        view->setContentMode(ScaleAspectFit);
        addSubview(view);
    }
    setContentSize({pictures.size() * width(), height()});
}

QList<UIImage> ZQGalleryScrollView::picturesOf(const ZQGalleryInfo& gallery) {
    QList<UIImage> pictures;
    for (const QImage& image : gallery.images)
        pictures << (image.isNull() ? UIImage::imageNamed("reader_picture_missing") : UIImage(image));
    return pictures;
}

bool ZQGalleryScrollView::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (recognizer == panGestureRecognizer()) {
        const double step = panGestureRecognizer()->translationInView(this).x();
        // A finger moving left needs pictures to the right, and the other way round. With three
        // pictures 300 wide, at offset 600, a move left has no room and is refused, while a move
        // right has 600.
        const double room = step < 0 ? maximumContentOffset().x() - contentOffset().x() : contentOffset().x();
        // Less than 1 counts as none, so a fraction left over from scrolling doesn't hold the
        // swipe here.
        if (room < 1) return false;
    }
    return UIScrollView::gestureRecognizerShouldBegin(recognizer);
}

#include "moc_ZQGalleryScrollView.cpp"
