/*
 * Shows a picture with a crop frame that a finger moves or resizes. The frame is kept in the
 * image's points, and imageToView gives the scale and offset for drawing it and for turning finger
 * steps back into image points. touchesBegan stores the start, the frame and the held corner, and
 * every move is reckoned from these rather than from the last move, so errors do not add up and a
 * finger that returns brings the frame back.
 */
#include "platform/ui/photos/CropView.h"

#include <QPainter>

namespace {
constexpr double cropMargin = 20;
constexpr double cornerReach = 30; // how near a finger must come
constexpr double cornerLength = 18;
constexpr double leastCropSide = 60; // on the screen
constexpr QPointF cornerDirections[] = {{-1, -1}, {1, -1}, {-1, 1}, {1, 1}};

QPointF cornerOf(const QRectF& rect, const QPointF& direction) {
    return {direction.x() < 0 ? rect.left() : rect.right(), direction.y() < 0 ? rect.top() : rect.bottom()};
}
}

// The frame's first value reads the image member, so image must stay declared before crop. With a
// ratio of 1, an image of 400 by 300 starts with a frame of 300 by 300 at (50, 0).
CropView::CropView(const UIImage& image, double aspectRatio)
    : image(image), aspectRatio(aspectRatio), crop(wholeImage()) {
    setBackgroundColor(Qt::black);
    setContentMode(Redraw);
    if (aspectRatio <= 0) return;
    crop.setSize(QSizeF(aspectRatio, 1).scaled(image.size(), Qt::KeepAspectRatio));
    crop.moveCenter(wholeImage().center());
}

// An image of 1000 by 500 in a view of 340 by 640 has 300 by 600 to fill: it is shown 300 by 150,
// with scale 0.3 and offset (20, 245). An empty image gives the identity, which avoids a division
// by zero.
QTransform CropView::imageToView() const {
    if (image.size().isEmpty()) return {};
    const QSizeF shown = image.size().scaled(size().shrunkBy(QMarginsF() + cropMargin), Qt::KeepAspectRatio);
    const double scale = shown.width() / image.size().width();
    return {scale, 0, 0, scale, (width() - shown.width()) / 2, (height() - shown.height()) / 2};
}

QRectF CropView::cropFrame() const { return imageToView().mapRect(crop); }

UIImage CropView::croppedImage() const {
    // Size and corner become whole numbers: a frame at x = 10.6 and 99.7 wide is cut 100 wide from
    // 10. The size is at least 1 by 1, so a tiny frame still gives an image.
    const QSizeF size = crop.size().toSize().expandedTo({1, 1});
    const QPointF corner(std::floor(crop.x()), std::floor(crop.y()));
    return UIImage::draw(
        size, [&](QPainter& painter) { image.drawAtPoint(painter, -corner); }, image.scale(),
        !image.hasAlpha());
}

void CropView::touchesBegan(const UITouches& touches, const UIEvent&) {
    touchStart = touches.first()->locationInView(this);
    cropAtTouch = crop;
    heldCorner.reset();
    for (const QPointF& direction : cornerDirections) {
        // When several corners are within reach, the last in cornerDirections wins. When none is,
        // the touch moves the frame, even if it began outside it.
        if (QLineF(touchStart, cornerOf(cropFrame(), direction)).length() <= cornerReach)
            heldCorner = direction;
    }
}

void CropView::touchesMoved(const UITouches& touches, const UIEvent&) {
    // The scale is the same both ways, so m11 serves for x and y: 30 points on the screen at scale
    // 0.3 are 100 in the image.
    const QPointF step = (touches.first()->locationInView(this) - touchStart) / imageToView().m11();
    if (heldCorner)
        resize(*heldCorner, step);
    else
        move(step);
    setNeedsDisplay();
}

void CropView::move(const QPointF& step) {
    // A frame 400 wide in an image of 1000 may start from 0 to 600. The lower limit of 0 keeps the
    // bounds of clamp in order should the frame come out larger than the image by rounding.
    const QSizeF play = (image.size() - crop.size()).expandedTo({0, 0});
    crop.moveTo(std::clamp(cropAtTouch.x() + step.x(), 0.0, play.width()),
                std::clamp(cropAtTouch.y() + step.y(), 0.0, play.height()));
}

// The opposite corner stays.
void CropView::resize(const QPointF& direction, const QPointF& step) {
    const QPointF anchor = cornerOf(cropAtTouch, -direction);
    const QPointF toEdge = cornerOf(wholeImage(), direction) - anchor;
    // How far the frame can grow from the fixed corner before it meets the image's edge on the
    // dragged side.
    const QSizeF room(std::abs(toEdge.x()), std::abs(toEdge.y()));
    const double least = leastCropSide / imageToView().m11();
    // The sign of the direction makes a pull outward positive at each corner: at a left corner a
    // step of -10 widens the frame by 10.
    QSizeF size = cropAtTouch.size() + QSizeF(step.x() * direction.x(), step.y() * direction.y());
    size = size.expandedTo({least, least});
    if (aspectRatio > 0) {
        // With a fixed ratio both axes count equally: a square of 300 pulled to 340 by 300 becomes
        // 320. The room then limits the width, directly and through the height.
        const double wanted = (size.width() + size.height() * aspectRatio) / 2;
        const double width = std::min({wanted, room.width(), room.height() * aspectRatio});
        size = {width, width / aspectRatio};
    }
    // The room comes after the least size, so in a very small image the frame falls below the
    // least side rather than leave the image.
    size = size.boundedTo(room);
    const QPointF across(size.width() * direction.x(), size.height() * direction.y());
    // Pulled to the left or upward, the rectangle has a negative width or height until normalized
    // puts it right.
    crop = QRectF(anchor, anchor + across).normalized();
}

void CropView::drawRect(QPainter& painter, const QRectF&) {
    image.drawInRect(painter, imageToView().mapRect(wholeImage()));
    QPainterPath around;
    around.addRect(bounds());
    around.addRect(cropFrame());
    // The path's odd-even filling leaves out the inner rectangle, so only the surroundings are
    // darkened.
    painter.fillPath(around, QColor(0, 0, 0, 150));
    drawFrame(painter, cropFrame());
}

void CropView::drawFrame(QPainter& painter, const QRectF& frame) const {
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(QColor(255, 255, 255, 130), 0.5));
    for (const double part : {1 / 3.0, 2 / 3.0}) {
        const QPointF cross = frame.topLeft() + QPointF(frame.width(), frame.height()) * part;
        painter.drawLine(QLineF(cross.x(), frame.top(), cross.x(), frame.bottom()));
        painter.drawLine(QLineF(frame.left(), cross.y(), frame.right(), cross.y()));
    }
    painter.setPen(QPen(Qt::white, 1));
    painter.drawRect(frame);
    painter.setPen(QPen(Qt::white, 3, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
    for (const QPointF& direction : cornerDirections) {
        // Moved one point outward, so that the thick angle lies mostly outside the frame's thin
        // line.
        const QPointF corner = cornerOf(frame, direction) + direction;
        painter.drawPolyline(QPolygonF({corner - QPointF(direction.x() * cornerLength, 0), corner,
                                        corner - QPointF(0, direction.y() * cornerLength)}));
    }
}

#include "moc_CropView.cpp"
