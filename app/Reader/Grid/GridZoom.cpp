/*
 * Zooms the cells, by pinch or by call, between a least and a greatest scale. beginZoom picks the
 * cell to hold on to, zoomToScale only changes frames of cells that are there, settleZoom animates
 * to an allowed scale, and endZoom lays everything out anew. Until then scale and frames keep
 * their values from before the zoom, and every step is reckoned from them, not from the step
 * before.
 */
#include "app/Reader/Grid/ZQGridView.h"

namespace {
constexpr double leastZoom = 1, greatestZoom = 2, zoomDuration = 0.25;
}

// Sets the number only; cells take the new size at the next layout.
void ZQGridView::setZoomScale(double zoomScale) { scale = std::clamp(zoomScale, leastZoom, greatestZoom); }

void ZQGridView::setZoomScale(double zoomScale, const QPointF& fromPoint) {
    if (!zoomEnabled || isZooming() || zoomScale == scale) return;
    beginZoom(fromPoint);
    settleZoom(zoomScale, fromPoint);
}

bool ZQGridView::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (recognizer != pinch.get()) return true;
    return zoomEnabled && !isZooming() && delegate && delegate->gridViewShouldBeginZoom(this);
}

void ZQGridView::handlePinch() {
    const bool goesOn =
        pinch->state() == UIGestureRecognizer::Began || pinch->state() == UIGestureRecognizer::Changed;
    // The pinch's scale counts from the gesture's start, and so does ours: 1.5 times 1.6 gives
    // 2.4, which may show during the pinch but settles at 2. A cancelled or failed pinch settles
    // too, so that no zoom stays open. The last point of the moving pinch is used.
    if (!goesOn) return settleZoom(scale * pinch->scale(), zoomPoint);
    zoomPoint = pinch->locationInView(this);
    if (pinch->state() == UIGestureRecognizer::Began) beginZoom(zoomPoint);
    zoomToScale(scale * pinch->scale(), zoomPoint);
}

void ZQGridView::beginZoom(const QPointF& point) {
    // Serves when the point lies in no cell, as in a gap.
    zoomStartCell = visibleCell();
    for (ZQGridViewCell* cell : visibleCells())
        if (cell->frame().contains(convertPointToView(point, scroller.get()))) zoomStartCell = cell;
}

QRectF ZQGridView::scaledFrame(int index, double ratio, const QPointF& point) const {
    const QRectF laidOut = frames[index], current = cells[index]->frame();
    // The cell itself decides how width and height follow the ratio, so the two factors may
    // differ.
    const QSizeF factor = cells[index]->scaleForScaleRatio(ratio);
    QRectF frame(0, 0, laidOut.width() * factor.width(), laidOut.height() * factor.height());
    frame.moveCenter(current.center());
    if (ratio > 1 && current.contains(point))
        frame.moveTo(point.x() - (point.x() - laidOut.x()) * factor.width(),
                     point.y() - (point.y() - laidOut.y()) * factor.height());

    const QRectF sight = scroller->bounds().adjusted(0, 0, isRow() ? -itemSpacing : 0, 0);
    // These corrections build on each other and must keep their order: first no gap may open at
    // the right or bottom, then a frame smaller than the view is centred, which overrides the
    // edge. 600 in a view of 800 starts 100 from the left.
    if (frame.right() <= sight.right()) frame.moveRight(sight.right());
    if (isRow() && frame.bottom() <= sight.bottom()) frame.moveBottom(sight.bottom());
    if (isRow() && frame.height() <= sight.height()) frame.moveTop(sight.center().y() - frame.height() / 2);
    if (frame.width() <= sight.width()) frame.moveLeft(sight.center().x() - frame.width() / 2);
    return frame;
}

// In a column the other cells go along, above and below the one that is zoomed.
void ZQGridView::zoomToScale(double zoomScale, const QPointF& point) {
    const int start = indexOfCell(zoomStartCell);
    if (start == NotFound) return;
    const double ratio = zoomScale / scale;
    const QPointF anchor = convertPointToView(point, scroller.get());
    zoomStartCell->setFrame(scaledFrame(start, ratio, anchor));
    if (isRow()) return;
    for (const int side : {-1, 1}) {
        // Goes outwards from the zoomed cell, since each cell is placed against the new frame of
        // the one before it. It stops at the first index without a cell.
        for (int index = start + side; cellAtIndex(index); index += side) {
            const QRectF inner = cells[index - side]->frame();
            const QSizeF size = scaledFrame(index, ratio, anchor).size();
            const double top =
                side > 0 ? inner.bottom() + itemSpacing : inner.top() - itemSpacing - size.height();
            cells[index]->setFrame({{inner.left(), top}, size});
        }
    }
}

void ZQGridView::settleZoom(double zoomScale, const QPointF& point) {
    if (!isZooming()) return;
    const double goal = std::clamp(zoomScale, leastZoom, greatestZoom);
    const auto settle = [&] {
        zoomToScale(goal, point);
        // Only after zoomToScale, which divides by the old scale to get its ratio.
        scale = goal;
    };
    UIView::animate(zoomDuration, settle, [self = QPointer(this)](bool) {
        // The view may be gone before the animation ends.
        if (self) self->endZoom();
    });
}

// The cells are laid out at their new sizes, and the content moves so that the zoomed one stays in place.
void ZQGridView::endZoom() {
    const int start = indexOfCell(zoomStartCell);
    if (start == NotFound) return;
    // Taken before the layout moves the cell: offset 300 with a centre at 600 gives -300, and if
    // the centre is at 2000 afterwards, the offset becomes 1700.
    const QPointF fromMiddle = scroller->contentOffset() - zoomStartCell->frame().center();
    rearrange([] {});
    // Cleared only now, as removeAndAddCellsIfNecessary does nothing during a zoom; cells that are
    // missing at the new size are fetched once the offset is final.
    zoomStartCell.clear();
    // A zoomed page is wider than the view, and paging would keep its middle parts from resting in
    // sight.
    if (isRow()) setPagingEnabled(scale <= leastZoom);
    if (scroller->isPagingEnabled()) return scrollToCellAtIndex(start, false);
    scroller->setContentOffset(limited(frames[start].center() + fromMiddle), false);
    removeAndAddCellsIfNecessary();
}
