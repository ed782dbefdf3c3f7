/*
 * Moves, turns, scales and fades views. The simple movements change a property inside
 * UIView::animate and report their end through reportTo. Spinning and pulsing add an animation to
 * the layer instead, and drainAway steps by a timer.
 */
#include "app/ZQFramework/Spare/UIView/Animation.h"

#include "platform/core/Timer.h"

#include <numbers>

namespace {
// The completion's flag is ignored, so the callback doesn't learn whether the movement was broken
// off. It is dropped when the delegate has gone.
UIView::Completion reportTo(const Context& delegate, const MovementEnded& callback) {
    return [=](bool) {
        if (callback && !delegate.gone()) callback();
    };
}

// Goes 10 points past the goal in the direction of travel: 0 to 100 gives 110, 100 to 0 gives -10.
// A way shorter than one point is cut to 0 and gets no overshoot.
double overshoot(double from, double to) {
    const int way = int(to - from);
    return to + 10 * ((way > 0) - (way < 0));
}

// Endless movements belong to the layer, so they end with it.
void spinBy(UIView* view, double angle, double seconds) {
    const auto turn = make<CABasicAnimation>("transform.rotation", 0.0, angle);
    turn->duration = seconds;
    turn->repeatCount = CAAnimation::endless;
    view->layer()->addAnimation(turn, "spin");
}
}

void moveTo(UIView* view, const QPointF& origin, double seconds, UIView::AnimationOptions option,
            const Context& delegate, const MovementEnded& callback) {
    // The block captures by reference, so it relies on animate running it before returning.
    UIView::animate(
        seconds, 0, option, [&] { view->setOrigin(origin); }, reportTo(delegate, callback));
}

void raceTo(UIView* view, const QPointF& origin, bool withSnapBack, const Context& delegate,
            const MovementEnded& callback) {
    if (!withSnapBack) return moveTo(view, origin, 0.3, UIView::CurveEaseIn, delegate, callback);
    const QPointF beyond(overshoot(view->x(), origin.x()), overshoot(view->y(), origin.y()));
    // The first leg has no delegate, so the view still comes back to its goal if the delegate goes
    // meanwhile; only the second leg reports. The reference keeps the view alive in between.
    moveTo(view, beyond, 0.3, UIView::CurveEaseIn, nullptr, [=, kept = Ref(view)] {
        moveTo(kept.get(), origin, 0.1, UIView::CurveLinear, delegate, callback);
    });
}

void rotate(UIView* view, int degrees, double seconds, const Context& delegate,
            const MovementEnded& callback) {
    // Builds on the present transform, so calls add up: 90 degrees twice makes 180.
    const auto turn = [&] { view->setTransform(QTransform(view->transform()).rotate(degrees)); };
    UIView::animate(seconds, 0, UIView::CurveLinear, turn, reportTo(delegate, callback));
}

void scale(UIView* view, double seconds, double x, double y, const Context& delegate,
           const MovementEnded& callback) {
    // Factors multiply with the present transform: 2 twice makes 4.
    const auto stretch = [&] { view->setTransform(QTransform(view->transform()).scale(x, y)); };
    UIView::animate(seconds, 0, UIView::CurveLinear, stretch, reportTo(delegate, callback));
}

void spinClockwise(UIView* view, double seconds) { spinBy(view, 2 * std::numbers::pi, seconds); }
void spinCounterClockwise(UIView* view, double seconds) { spinBy(view, -2 * std::numbers::pi, seconds); }

void pulse(UIView* view, double seconds, bool continuously) {
    // Starts and ends at the same opacity, so repeats join without a jump.
    const auto beat = make<CAKeyframeAnimation>("opacity", QVariantList{1.0, 0.3, 1.0});
    beat->duration = seconds;
    if (continuously) beat->repeatCount = CAAnimation::endless;
    view->setAlpha(1);
    view->layer()->addAnimation(beat, "pulse");
}

void curlDown(UIView* view, double seconds) {
    UIView::transition(view, seconds, UIView::TransitionCurlDown, [&] { view->setAlpha(1); });
}

void curlUpAndAway(UIView* view, double seconds) {
    // The view becomes invisible but stays in its superview, so curlDown can show it again.
    UIView::transition(view, seconds, UIView::TransitionCurlUp, [&] { view->setAlpha(0); });
}

void drainAway(UIView* view, double seconds) {
    // The tag serves as the countdown and overwrites the one the view had. With seconds at 1, the
    // 20 ticks come 0.02 apart.
    view->setTag(20);
    Timer::every(seconds / 50, view, [view](Timer& timer) {
        // Over 20 ticks the turns add up to about 6.28, one full circle, while the size falls to
        // about 0.12 and the alpha to 0.67 of the start.
        view->setTransform(QTransform(view->transform()).scale(0.9, 0.9).rotateRadians(0.314));
        view->setAlpha(view->alpha() * 0.98);
        view->setTag(view->tag() - 1);
        if (view->tag() > 0) return;
        // Taken before the timer stops, so the view lives until its removal is done.
        const Ref<UIView> drained = view;
        timer.invalidate();
        drained->removeFromSuperview();
    });
}

void changeAlpha(UIView* view, double alpha, double seconds) {
    UIView::animate(seconds, 0, UIView::CurveLinear, [&] { view->setAlpha(alpha); });
}

void addSubviewWithFadeAnimation(UIView* view, const Ref<UIView>& subview) {
    // Remembered before hiding, so a subview at 0.5 fades in to 0.5 and not to 1.
    const double alpha = subview->alpha();
    subview->setAlpha(0);
    view->addSubview(subview);
    UIView::animate(0.2, [&] { subview->setAlpha(alpha); });
}
