/*
 * Draws one PDF page on a background queue and shows the picture. A request goes through
 * renderAtScale into the queue and comes back on the main queue in showImage, which drops it if
 * another scale has been asked for since. Until then placeImage stretches the old picture by a
 * transform, so a zoom is seen at once. The requests are told apart by render and renderScale,
 * which describe the latest one.
 */
#include "app/Reader/PDF/PDFPageView.h"

#include "app/Reader/Pages/ZQRenderOperation.h"
#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"

namespace {

constexpr int slowNoteTag = 101;

// In whole pixels, or the picture would be blurred.
double marginAround(double length, double room) {
    // With a screen scale of 2 and 50.5 points left over, the half of 25.25 becomes 50 whole
    // pixels, or 25 points. A picture larger than the room gets 0.
    return std::floor(std::max(0.0, room - length) / 2 * UIImage::screenScale) / UIImage::screenScale;
}

}

PDFPageView::PDFPageView(const QRectF& frame, const Ref<ZQBookPage>& page, ZQPdfKernel* pdfKernel,
                         const std::shared_ptr<OperationQueue>& drawings)
    : ZQPageView(frame, FixedLayout), drawings(drawings) {
    kernel = pdfKernel;
    setPage(page);
    setBackgroundColor(QColor(85, 85, 85));
    setAutoresizingMask(FlexibleHeight);
    contentImageView->setAutoresizingMask({});
    contentImageView->setContentMode(ScaleToFill);
}

PDFPageView::~PDFPageView() { cancelRender(); }

// A page of many strokes would hold up the one that is in sight by seconds.
void PDFPageView::cancelRender() {
    if (!render) return;
    render->cancel();
    if (auto* pdf = qobject_cast<ZQPdfKernel*>(kernel.data())) pdf->cancelDrawingFor(render.get());
}

void PDFPageView::renderAtScale(double scale) {
    // A finished drawing counts too, so asking again for the same scale costs nothing. A cancelled
    // one is still held in render but doesn't count, which lets a stopped page be drawn again.
    if (render && !render->isCancelled() && renderScale == scale) return;
    cancelRender();
    const QString identifier = QString(hasImage() ? "zoom:%1,%2" : "load:%1,%2")
                                   .arg(page()->readBook->bookId, QString::number(number()));
    const Ref<ZQPdfKernel> pdf = qobject_cast<ZQPdfKernel*>(kernel.data());
    const auto operation = ZQRenderOperation::renderWithIdentifier(
        identifier, [this, owner = Context(this), pdf, index = number(), box = pixelSizeFromPoints(size()),
                     scale](ZQRenderOperation& running) {
            const QImage image = pdf->imageOfPageNumber(index, box, scale, &running);
            running.setIsFinishUsingKernel(true);
            if (running.isCancelled()) return; // perhaps before the page was whole
            mainQueue(owner, [this, image, scale] { showImage(image, scale); });
        });
    render = operation;
    renderScale = scale;
    ZQRenderOperation::addRender(operation, *drawings);
}

void PDFPageView::renderAnew() {
    cancelRender();
    renderAtScale(renderScale);
}

void PDFPageView::renderFirst() {
    if (render) render->setPriority(Operation::VeryHigh);
}

void PDFPageView::saySoIfSlow() {
    mainQueueAfter(1, this, [this] { waitingView()->viewWithTag(slowNoteTag)->setHidden(false); });
}

void PDFPageView::showImage(const QImage& image, double scale) {
    // An older picture may already be on its way when a new scale is asked for.
    if (scale != renderScale) return;
    hideWaitingView();
    if (image.isNull()) return;
    const bool isFirst = !hasImage();
    contentImageView->setImage(UIImage(image, UIImage::screenScale));
    if (!isFirst && (isZooming() || zoomScale() != scale)) return; // the fingers have gone on
    // The bounds are the size at scale 1: a picture drawn 1200 points wide for scale 2 gets 600,
    // and the transform in placeImage brings it back to 1200.
    contentImageView->setBounds({{}, contentImageView->image().size() / scale});
    placeImage(scale);
    // Last, because the listener may scroll by the content size that placeImage has just set.
    if (isFirst) emit didShowFirstImage();
}

void PDFPageView::placeImage(double scale) {
    const QSizeF shown = contentImageView->bounds().size() * scale;
    const QPointF corner(marginAround(shown.width(), width()), marginAround(shown.height(), height()));
    contentImageView->setTransform(QTransform::fromScale(scale, scale));
    contentImageView->setCenter(QRectF(corner, shown).center());
    setContentSize(shown.expandedTo(size()));
}

void PDFPageView::zoomAround(const QPointF& point, double scale) {
    // Taken before placeImage moves the frame. With the frame at 20, scale 1 and a point at 120
    // this is 100; at scale 2 and a frame at 0 it lies at 200, and half the width is taken off to
    // centre it.
    const QPointF onPage = (point - contentImageView->frame().topLeft()) / zoomScale();
    placeImage(scale);
    scrollTo(contentImageView->frame().topLeft() + onPage * scale - QPointF(width(), height()) / 2);
}

void PDFPageView::scrollTo(const QPointF& offset, bool animated) {
    const QPointF last = maximumContentOffset();
    const auto within = [](double value, double limit) {
        return std::max(0.0, std::min(std::round(value), limit));
    };
    setContentOffset({within(offset.x(), last.x()), within(offset.y(), last.y())}, animated);
}

#include "moc_PDFPageView.cpp"
