/*
 * Turns what a view shows into pictures or a PDF page.
 */
#include "app/ZQFramework/Spare/UIView/CaptureImage.h"

#include "app/ZQFramework/Category/UIView/CaptureImage.h"

#include <QBuffer>
#include <QPdfWriter>

// The snapshot is measured in pixels and the rectangle in points: at a scale of 2, {10, 5, 20, 20}
// cuts out {20, 10, 40, 40}.
UIImage captureImageInRect(const UIView* view, const QRectF& rect) {
    const double scale = UIImage::screenScale;
    const QRectF pixels(rect.topLeft() * scale, rect.size() * scale);
    return UIImage(view->snapshotImage().copy(pixels.toRect()), scale);
}

UIImage imageFromView(const UIView* view) {
    return UIImage::draw(view->size(), [view](QPainter& painter) {
        painter.fillRect(QRectF({}, view->size()), Qt::black);
        captureImage(view).drawAtPoint(painter, {});
    });
}

QByteArray snapshotPDF(const UIView* view) {
    constexpr int dotsPerInch = 72; // a point of the view is a point on the page
    QByteArray data;
    QBuffer buffer(&data);
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    writer.setResolution(dotsPerInch);
    // An exact match keeps the view's own size, where Qt's default would take a standard paper
    // size close to it.
    writer.setPageSize(QPageSize(view->size(), QPageSize::Point, {}, QPageSize::ExactMatch));
    writer.setPageMargins({});
    QPainter painter(&writer);
    view->layer()->render(painter);
    // Completes the document, so it has to come before the data is returned.
    painter.end();
    return data;
}
