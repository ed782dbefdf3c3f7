/*
 * Paints a dark cover, a faint full ring and a white arc for the progress, with a sign in the
 * middle. The setters only store a value and ask for a redraw.
 */
#include "app/Shared/Books/ZQBSLoadingProgressView.h"

#include "platform/core/Classes.h"

#include <QPainter>

REGISTER_CLASS(ZQBSLoadingProgressView)

void ZQBSLoadingProgressView::setCurrentProgress(double value) {
    // NaN fails both comparisons and so becomes 0 as well.
    progress = value >= 0 && value <= 1 ? value : 0;
    setNeedsDisplay();
}

void ZQBSLoadingProgressView::setPaused(bool isPaused) {
    paused = isPaused;
    setNeedsDisplay();
}

void ZQBSLoadingProgressView::drawRect(QPainter& painter, const QRectF&) {
    const QRectF ring(-18, -18, 36, 36);
    painter.fillRect(bounds(), QColor(0, 0, 0, 130));
    painter.setRenderHint(QPainter::Antialiasing);
    // From here the origin is the view's centre, which the ring and signs count on; the fill above
    // needs the old origin.
    painter.translate(bounds().center());
    painter.setBrush(QColor(0, 0, 0, 90));
    painter.setPen(QPen(QColor(255, 255, 255, 90), 2.5));
    painter.drawEllipse(ring);
    painter.setPen(QPen(Qt::white, 2.5, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    // Qt takes sixteenths of a degree, anticlockwise when positive: 0.25 gives -1440, a quarter
    // turn clockwise from the top.
    painter.drawArc(ring, 90 * 16, -qRound(progress * 360 * 16));
    // An arrow down while paused, two bars while running.
    if (paused) {
        painter.drawLine(QLineF(0, -7, 0, 7));
        painter.drawPolyline(QPolygonF{{-6, 1}, {0, 7}, {6, 1}});
    } else {
        painter.drawLines(QList<QLineF>{{-3.5, -6, -3.5, 6}, {3.5, -6, 3.5, 6}});
    }
}

#include "moc_ZQBSLoadingProgressView.cpp"
