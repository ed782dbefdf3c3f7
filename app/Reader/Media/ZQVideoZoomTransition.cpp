/*
 * Animates the presented page between a small rectangle and its final frame. Presenting first
 * places the view at the rectangle without animation and then moves it, while dismissing only
 * moves it back.
 */
#include "app/Reader/Media/ZQVideoZoomTransition.h"

void ZQVideoZoomTransition::performTransition(bool) {
    place(convertPointToView(initialCenter, transitionContainerView()), initialBounds, initialTransform);
    const UIViewController* page = presentedViewController.get();
    moveTo(finalCenterForViewController(page), finalBoundsForViewController(page));
}

void ZQVideoZoomTransition::performDismissingTransition(bool) {
    moveTo(convertPointToView(initialCenter, transitionContainerView()), initialBounds);
}

void ZQVideoZoomTransition::place(const QPointF& center, const QRectF& bounds, const QTransform& transform) {
    UIView* view = presentedViewController->view();
    view->setCenter(center);
    view->setBounds(bounds);
    view->setTransform(transform);
    // Laying out here, inside the animation too, makes the subviews change size along with the
    // page.
    view->layoutIfNeeded();
}

void ZQVideoZoomTransition::moveTo(const QPointF& center, const QRectF& bounds) {
    // The completion holds a reference, so the transition outlives its animation.
    UIView::animate(
        duration, [&] { place(center, bounds, finalTransform); },
        [self = Ref<ZQVideoZoomTransition>(this)](bool) { self->finishAnimation(); });
}
