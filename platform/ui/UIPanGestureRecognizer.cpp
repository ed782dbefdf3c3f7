/*
 * Follows the middle of all fingers on the screen and tells how far and how fast it has moved.
 * touchesMoved adds each step of the middle to `moved`, keeps recent samples for the speed and
 * begins the pan once isPan accepts the distance. The translation is `moved` less `origin`, so
 * setTranslation only has to shift `origin`.
 */
#include "platform/ui/UIPanGestureRecognizer.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIView.h"

#include <cmath>

REGISTER_CLASS(UIPanGestureRecognizer)

namespace {
constexpr double slack = 8;           // a finger never rests quite still
constexpr double velocitySpan = 0.08; // seconds

QPointF inView(const QPointF& step, const UIView* view) {
    // Converts a distance, not a place: taking away the converted zero point removes the view's
    // offset.
    return view ? view->convertPointFromView(step, nullptr) - view->convertPointFromView({}, nullptr) : step;
}
}

QPointF UIPanGestureRecognizer::middle() const { return locationInView(nullptr); }

bool UIPanGestureRecognizer::isPan(const QPointF& movement) const {
    return std::hypot(movement.x(), movement.y()) >= slack;
}

void UIPanGestureRecognizer::touchesBegan(const UITouches& touches, const UIEvent& event) {
    if (numberOfTouches() > maximumNumberOfTouches) {
        // Too many fingers make a pan fail that has not begun; one under way goes on and ignores
        // the new ones.
        if (state() == Possible) return setState(Failed);
        for (UITouch* touch : touches)
            ignoreTouch(touch);
    }
    last = middle(); // another finger moves the middle, which is no movement
    if (samples.isEmpty()) samples.append({event.timestamp, moved});
}

void UIPanGestureRecognizer::touchesMoved(const UITouches&, const UIEvent& event) {
    const QPointF now = middle();
    moved += now - last;
    last = now;
    // Looks at the second sample, so that one older than the span can stay as the start. With
    // samples at 0, 0.05 and 0.10 and an event at 0.14, only the first goes.
    while (samples.size() > 1 && event.timestamp - samples[1].time > velocitySpan)
        samples.removeFirst();
    samples.append({event.timestamp, moved});

    if (state() != Possible) return setState(Changed);
    if (numberOfTouches() < minimumNumberOfTouches || !isPan(moved)) return;
    // The content begins to move from where it is, without a jump over the slack.
    const double length = std::hypot(moved.x(), moved.y());
    // A movement of (20, 0) gives an origin of (8, 0), and the translation starts at 12. The limit
    // of 1 is for an isPan that accepts less than the slack.
    origin = moved * std::min(1.0, slack / length);
    setState(Began);
}

void UIPanGestureRecognizer::touchesEnded(const UITouches& touches, const UIEvent& event) {
    if (numberOfTouches() > touches.size()) {
        // The lifted fingers are still among touches(), so the new middle is worked out from the
        // others. Otherwise the next move would count the jump of the middle as movement.
        QPointF sum;
        for (const UITouch* touch : this->touches()) {
            if (!touches.contains(touch)) sum += touch->locationInView(nullptr);
        }
        last = sum / (numberOfTouches() - touches.size());
        return;
    }
    // A finger that rested before it was lifted has no speed left.
    if (!samples.isEmpty() && event.timestamp - samples.last().time > velocitySpan) samples.clear();
    setState(state() == Possible ? Failed : Ended);
}

void UIPanGestureRecognizer::reset() {
    moved = origin = {};
    samples.clear();
}

QPointF UIPanGestureRecognizer::translationInView(const UIView* view) const {
    // Whoever decides whether it may begin wants to know the direction.
    return inView(state() == Possible ? moved : moved - origin, view);
}

void UIPanGestureRecognizer::setTranslation(const QPointF& translation, const UIView* view) {
    const QPointF onScreen =
        view ? view->convertPointToView(translation, nullptr) - view->convertPointToView({}, nullptr)
             : translation;
    // Solves translation = moved - origin for the origin; the speed is untouched, as it comes from
    // the samples.
    origin = moved - onScreen;
}

QPointF UIPanGestureRecognizer::velocityInView(const UIView* view) const {
    // A speed needs two samples; touchesEnded empties the list to report none.
    if (samples.size() < 2) return {};
    const double time = samples.last().time - samples.first().time;
    return time > 0 ? inView((samples.last().moved - samples.first().moved) / time, view) : QPointF();
}

#include "moc_UIPanGestureRecognizer.cpp"
