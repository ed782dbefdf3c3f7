#include "app/Reader/Overlays/ZQGalleryScrollView.h"

#include "platform/ui/UIImageView.h"

ZQGalleryScrollView::ZQGalleryScrollView(const ZQGalleryInfo& gallery) : UIScrollView(gallery.scrollRect) {
    bounces = showsHorizontalScrollIndicator = showsVerticalScrollIndicator = false;
    setPagingEnabled(true);
    double left = 0;
    for (const UIImage& picture : picturesOf(gallery)) {
        // The area includes the captions, which stand below the pictures.
        const QSizeF fitted = picture.size().scaled(size(), Qt::KeepAspectRatio);
        const double room = gallery.hasText ? fitted.height() : height();
        const auto view = make<UIImageView>(QRectF(left, 0, width(), room));
        view->setImage(picture);
        view->setContentMode(ScaleAspectFit);
        addSubview(view);
        left += width();
    }
    setContentSize({left, height()});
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
        const double room = step < 0 ? maximumContentOffset().x() - contentOffset().x() : contentOffset().x();
        if (room < 1) return false;
    }
    return UIScrollView::gestureRecognizerShouldBegin(recognizer);
}

#include "moc_ZQGalleryScrollView.cpp"
