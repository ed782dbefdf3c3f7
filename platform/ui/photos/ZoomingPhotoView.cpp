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
                                 [self = QPointer(this)](const UIImage& image, auto&) {
                                     if (!self) return;
                                     self->spinner->stopAnimating();
                                     self->fitPicture();
                                     image ? self->failure->removeFromSuperview() : self->showFailure();
                                 });
    }
    fitPicture();
}

void ZoomingPhotoView::fitPicture() {
    setZoomScale(1);
    const QSizeF natural = picture->image().size();
    const QSizeF fitted(width(), natural.isEmpty() ? width() : width() * natural.height() / natural.width());
    picture->setFrame({QPointF(), fitted});
    setContentSize(fitted);
    centerPicture();
}

void ZoomingPhotoView::centerPicture() {
    const QSizeF shown = picture->frame().size().expandedTo(size());
    picture->setCenter({shown.width() / 2, shown.height() / 2});
}

void ZoomingPhotoView::toggleZoom(const QPointF& pointOnScreen) {
    if (zoomScale() > 1) return setZoomScale(1, true);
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
