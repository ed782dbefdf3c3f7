#include "platform/ui/photos/ZoomingPhotoView.h"

#include "platform/ui/Look.h"
#include "platform/ui/UILabel.h"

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
                                     if (!image) self->sayThatItFailed();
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

void ZoomingPhotoView::sayThatItFailed() {
    const auto label = make<UILabel>(QRectF(0, 0, 140, 36));
    label->setText("图片加载失败");
    label->setFont(UIFont::systemFontOfSize(Look::bodySize));
    label->setTextColor(Qt::white);
    label->setTextAlignment(NSTextAlignment::Center);
    label->setBackgroundColor(QColor(0, 0, 0, 170));
    label->setCornerRadius(Look::cornerRadius);
    label->setCenter(spinner->center());
    addSubview(label);
}

#include "moc_ZoomingPhotoView.cpp"
