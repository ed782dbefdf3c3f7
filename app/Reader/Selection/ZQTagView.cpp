/*
 * Places a selection handle at the edge of the first or the last line and paints it. placeAt()
 * derives the frame and the stick's height from the last line's height. drawRect() relies on that
 * height, so placing comes before painting.
 */
#include "app/Reader/Selection/ZQTagView.h"

#include <QPainter>

namespace {
const QColor tagColor(255, 23, 23);
constexpr double tagFrameWidth = 40;
constexpr double tagOverlap = 4; // with the selection
constexpr double tagDotRadius = 3;
}

ZQTagView::ZQTagView(Type type) : type(type) { setUserInteractionEnabled(false); }

void ZQTagView::placeAt(const QList<QRectF>& selectedRects) {
    const QRectF first = selectedRects.first(), last = selectedRects.last();
    const double line = last.height();
    const QSizeF size(tagFrameWidth, 1.4 * line);
    // A line of 20 gives a stick of 24 in a frame of 28, which leaves 4 for the dot's radius of 3.
    tagHeight = line + std::floor(line) * 0.2;
    if (type == Head)
        setFrame({{first.left() - size.width() + tagOverlap, first.top() + line - size.height()}, size});
    else
        setFrame({{last.right() - tagOverlap, last.top()}, size});
    setNeedsDisplay();
}

void ZQTagView::drawRect(QPainter& painter, const QRectF&) {
    // With the overlap of 4 the stick's middle falls 1 inside the selection's edge, just where
    // snapToSelection() puts the points.
    const double x = type == Head ? width() - tagDotRadius : tagDotRadius;
    const double top = type == Head ? height() - tagHeight : 0;
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(tagColor);
    painter.drawRect(QRectF(x - 1, top, 2, tagHeight));
    painter.drawEllipse(QPointF(x, type == Head ? top : tagHeight), tagDotRadius, tagDotRadius);
}

#include "moc_ZQTagView.cpp"
