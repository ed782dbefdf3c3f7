/*
 * Loads a picture in two steps and keeps it fitted and centred. load() shows the placeholder, then
 * the image from the cache; sharpen() afterwards swaps in the full one if that is wider.
 * fitPicture() sets the unzoomed size, and centerPicture() runs after it and on zooming.
 */
#include "platform/ui/photos/ZoomingPhotoView.h"

#include "platform/ui/Look.h"

namespace {
constexpr double doubleTapZoom = 2;
}

ZoomingPhotoView::ZoomingPhotoView(const QRectF& frame) : UIScrollView(frame) {
    setDelegate(this);
    maximumZoomScale = 3;
    showsHorizontalScrollIndicator = showsVerticalScrollIndicator = false;
    picture->setContentMode(ScaleAspectFill);
    picture->setClipsToBounds(true);
    addSubview(picture);
    spinner->setColor(Qt::white);
    spinner->sizeToFit();
    spinner->setCenter(bounds().center());
    addSubview(spinner);
}

void ZoomingPhotoView::load(const QString& address, const UIImage& placeholder) {
    picture->setImage(placeholder);
    if (!address.isEmpty()) {
        spinner->startAnimating();
        const auto options = ImageCache::RetryFailed | ImageCache::HighPriority;
        picture->setImageWithURL(address, placeholder, options,
                                 [self = QPointer(this), address](const UIImage& image, auto&) {
                                     // The answer may come after the page has been dropped.
                                     if (!self) return;
                                     self->spinner->stopAnimating();
                                     self->fitPicture();
                                     image ? self->failure->removeFromSuperview() : self->showFailure();
                                     if (image) self->sharpen(address);
                                 });
    }
    fitPicture();
}

// The cache reads a picture as large as a list shows it.
void ZoomingPhotoView::sharpen(const QString& address) {
    static Queue& reading = *new Queue("photos"); // outlives the program
    // Copies the shown size now, since the closure later runs on the reading queue, away from the
    // view.
    const auto read = [shown = picture->image().size()](const ImageCache::Picture& file) {
        const UIImage whole = UIImage::imageWithData(file.data);
        return whole.size().width() > shown.width() ? whole : UIImage();
    };
    ImageCache::shared().load(address).then(this, [this, read](const ImageCache::Picture& file) {
        AsyncTask<UIImage>::on(reading, [read, file] { return read(file); })
            .onMainThread()
            .then(this, [this](const UIImage& whole) {
                // The frame stays as it is, so a zoom already begun is kept.
                if (whole) picture->setImage(whole);
            });
    });
}

void ZoomingPhotoView::fitPicture() {
    // First, because the frame below is meant for zoom 1.
    setZoomScale(1);
    const QSizeF natural = picture->image().size();
    // At width 375 a picture of 1080 by 810 becomes 281.25 high; without a picture the frame is a
    // square.
    const QSizeF fitted(width(), natural.isEmpty() ? width() : width() * natural.height() / natural.width());
    picture->setFrame({QPointF(), fitted});
    setContentSize(fitted);
    centerPicture();
}

void ZoomingPhotoView::centerPicture() {
    // A picture 375 by 281.25 in a view 375 by 667 is centred at y 333.5; once zoomed taller than
    // the view, it is centred on half its own height and starts at the top.
    const QSizeF shown = picture->frame().size().expandedTo(size());
    picture->setCenter({shown.width() / 2, shown.height() / 2});
}

void ZoomingPhotoView::toggleZoom(const QPointF& pointOnScreen) {
    if (zoomScale() > 1) return setZoomScale(1, true);
    // Half the view's size, so that fitting it to the view gives zoom 2.
    QRectF part(QPointF(), size() / doubleTapZoom);
    part.moveCenter(picture->convertPointFromView(pointOnScreen, nullptr));
    zoomToRect(part, true);
}

void ZoomingPhotoView::showFailure() {
    failure->setText("图片加载失败");
    failure->setFont(UIFont::systemFontOfSize(Look::bodySize));
    failure->setTextColor(Qt::white);
    failure->setTextAlignment(NSTextAlignment::Center);
    failure->setBackgroundColor(QColor(0, 0, 0, 170));
    failure->setCornerRadius(Look::cornerRadius);
    failure->setCenter(spinner->center());
    addSubview(failure);
}

#include "moc_ZoomingPhotoView.cpp"
