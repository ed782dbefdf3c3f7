/*
 * Filters and reroutes the gestures of a scroll view through its delegate. With a delegate of the
 * plain kind gestureListener gives null, and the extra questions and reports fall away.
 */
#include "app/Reader/Pages/ZQScrollView.h"

#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"

ZQScrollViewDelegate* ZQScrollView::gestureListener() const {
    return dynamic_cast<ZQScrollViewDelegate*>(scrollDelegate());
}

bool ZQScrollView::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (!ZQSelectionHandlerMaster::shared().allowsGesture(recognizer)) return false;
    const bool isPan = recognizer == panGestureRecognizer();
    // Only the exact number is refused: with 2 set, a pan of two fingers fails, while one or three
    // may go on.
    if (isPan && recognizer->numberOfTouches() == numberOfTouchesToIgnoreForPanGesture) return false;
    ZQScrollViewDelegate* listener = gestureListener();
    if (listener && !listener->scrollViewShouldBeginGestureRecognizer(this, recognizer)) return false;
    return UIScrollView::gestureRecognizerShouldBegin(recognizer);
}

bool ZQScrollView::wheelTurned(const UIWheelEvent& event) {
    return isPagingEnabled() ? UIView::wheelTurned(event) : UIScrollView::wheelTurned(event);
}

void ZQScrollView::handlePan(UIPanGestureRecognizer& pan) {
    ZQScrollViewDelegate* listener = gestureListener();
    if (listener) listener->scrollViewTranslation(this, pan.translationInView(this));
    // If the flag is set during a drag, the base class still finishes the drag it has begun.
    if (!hackDefaultGestureHandler || isDragging()) return UIScrollView::handlePan(pan);
    if (!listener || pan.state() == UIGestureRecognizer::Changed) return;
    if (pan.state() == UIGestureRecognizer::Began) return listener->scrollViewWillBeginDragging(this);
    listener->scrollViewDidEndDragging(this, false);
    // A cancelled pan reports the end of dragging above, but no velocity, so it can't be taken for
    // a flick.
    if (pan.state() == UIGestureRecognizer::Ended)
        listener->scrollViewPanGestureEnd(this, pan.velocityInView(this), pan.translationInView(this));
}

#include "moc_ZQScrollView.cpp"
