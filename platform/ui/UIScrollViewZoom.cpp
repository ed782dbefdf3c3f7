/*
 * Scales the view that the delegate names for zooming, by pinch or by program, and moves the
 * content so that a chosen point stays in place. A pinch shows each step at once through showZoom;
 * the program's calls and the end of a pinch go through moveZoom, which works out a goal and gets
 * there in one step or frame by frame on zoomClock. The scale lives in the view's transform and
 * has no field of its own.
 */
#include "platform/ui/UIScrollView.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/animation/TimingCurve.h"

#include <cmath>

namespace {
constexpr double zoomDuration = 0.25;

// Past a limit only part of the pull shows: with a most of 2, a wanted 4 gives 2 * 2^0.4, about
// 2.64. At the limit itself the result is the limit, so nothing jumps.
double elastic(double scale, double least, double most) {
    if (scale > most) return most * std::pow(scale / most, 0.4);
    if (scale < least) return least * std::pow(scale / least, 0.4);
    return scale;
}
}

UIView* UIScrollView::zoomedView() const {
    UIScrollViewDelegate* delegate = scrollDelegate();
    return delegate ? delegate->viewForZoomingInScrollView(const_cast<UIScrollView*>(this)) : nullptr;
}

double UIScrollView::zoomScale() const {
    const UIView* view = zoomedView();
    return view ? view->transform().m11() : 1;
}

// The content is as large as the zoomed view, which keeps its corner.
void UIScrollView::showZoom(double scale, const QPointF& offset) {
    UIView* view = zoomedView();
    if (!view) return;
    // Read before the transform changes, because the frame follows the transform. The center set
    // below puts the resized frame back on this corner.
    const QPointF corner = view->frame().topLeft();
    view->setTransform(QTransform::fromScale(scale, scale));
    const QSizeF size = view->frame().size();
    view->setCenter(corner + QPointF(size.width(), size.height()) / 2);
    // setContentSize runs with the flag up even for a move that isn't animated; the former value
    // comes back right after.
    const bool wasZooming = std::exchange(zooming, true);
    setContentSize(size);
    zooming = wasZooming;
    setContentOffset(offset);
    setNeedsLayout();
    if (UIScrollViewDelegate* delegate = scrollDelegate()) delegate->scrollViewDidZoom(this);
}

void UIScrollView::handlePinch() {
    UIView* view = zoomedView();
    if (!view) return;
    // Measured from the scroll view's corner within its parent, so the content's offset plays no
    // part.
    const QPointF fingers = pinch->locationInView(superview()) - frame().topLeft();
    if (pinch->state() == UIGestureRecognizer::Began) {
        zoomClock.cancel();
        zooming = true;
        pinchStart = zoomScale();
        // The content point under the fingers, in unscaled measure: offset 100, fingers at 50,
        // corner 0 and scale 2 give 75. At scale 3 the offset becomes 75 * 3 - 50 = 175, which
        // leaves the point under the fingers.
        pinchedPoint = (contentOffset() + fingers - view->frame().topLeft()) / pinchStart;
        if (UIScrollViewDelegate* delegate = scrollDelegate())
            delegate->scrollViewWillBeginZooming(this, view);
    }
    if (pinch->state() <= UIGestureRecognizer::Changed) {
        const double wanted = pinchStart * pinch->scale();
        const double scale = bouncesZoom ? elastic(wanted, minimumZoomScale, maximumZoomScale)
                                         : std::clamp(wanted, minimumZoomScale, maximumZoomScale);
        return showZoom(scale, view->frame().topLeft() + pinchedPoint * scale - fingers);
    }
    // The pinch is over: a scale beyond the limits goes back to the nearest one, now around the
    // middle of the scroll view.
    const double scale = std::clamp(zoomScale(), minimumZoomScale, maximumZoomScale);
    const QPointF middle(width() / 2, height() / 2);
    const QPointF point = (contentOffset() + middle - view->frame().topLeft()) / zoomScale();
    moveZoom(scale, view->frame().topLeft() + point * scale - middle, true);
}

void UIScrollView::setZoomScale(double scale, bool animated) {
    const UIView* view = zoomedView();
    if (!view) return;
    // std::clamp needs its limits in order, so a maximum below the minimum counts as the minimum.
    const double wanted = std::clamp(scale, minimumZoomScale, std::max(minimumZoomScale, maximumZoomScale));
    if (wanted == zoomScale()) return;
    const QPointF middle(width() / 2, height() / 2);
    const QPointF point = (contentOffset() + middle - view->frame().topLeft()) / zoomScale();
    moveZoom(wanted, view->frame().topLeft() + point * wanted - middle, animated);
}

void UIScrollView::zoomToRect(const QRectF& rect, bool animated) {
    const UIView* view = zoomedView();
    if (!view || rect.isEmpty()) return;
    // The smaller ratio lets the whole rect fit: 100 x 200 in a scroll view of 300 x 400 gives
    // min(3, 2) = 2. The rect is in the view's unscaled measure.
    const double scale = std::clamp(std::min(width() / rect.width(), height() / rect.height()),
                                    minimumZoomScale, std::max(minimumZoomScale, maximumZoomScale));
    const QPointF middle(width() / 2, height() / 2);
    moveZoom(scale, view->frame().topLeft() + rect.center() * scale - middle, animated);
}

// Ends within the limits that the content has at its new size.
void UIScrollView::moveZoom(double scale, const QPointF& offset, bool animated) {
    UIView* view = zoomedView();
    const double from = zoomScale();
    const QPointF start = contentOffset();
    // limited() must see the final size, so the field is swapped directly, without setContentSize,
    // and put back before anything is shown.
    const QSizeF sizeNow = std::exchange(contentSize_, view->bounds().size() * scale);
    const QPointF goal = limited(offset);
    contentSize_ = sizeNow;
    zoomClock.cancel();
    if (!animated || !window()) {
        zooming = false;
        return showZoom(scale, goal);
    }
    // After a pinch the flag is still up, so the delegate isn't told of a second beginning.
    if (!std::exchange(zooming, true)) {
        if (UIScrollViewDelegate* delegate = scrollDelegate())
            delegate->scrollViewWillBeginZooming(this, view);
    }
    const double began = AnimationClock::shared().now();
    zoomClock = AnimationClock::shared().everyFrame(this, [=, this](double now) {
        // With nothing to move the first frame is the last, and the delegate still hears of the
        // end.
        const bool isOver = AnimationClock::shared().finishesAtOnce() || now >= began + zoomDuration ||
                            (from == scale && start == goal);
        const double part = isOver ? 1 : TimingCurve::easeInOut().at((now - began) / zoomDuration);
        showZoom(from + (scale - from) * part, start + (goal - start) * part);
        if (isOver) endZooming();
    });
}

void UIScrollView::endZooming() {
    zoomClock.cancel();
    zooming = false;
    // A drag may outlast the zoom. Its start is set anew so that the start less the pan's
    // translation gives the present offset.
    if (dragging) dragStart = unstretched(contentOffset()) + pan->translationInView(this);
    UIView* view = zoomedView();
    if (UIScrollViewDelegate* delegate = scrollDelegate(); delegate && view)
        delegate->scrollViewDidEndZooming(this, view, zoomScale());
}
