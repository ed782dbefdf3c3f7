/*
 * Keeps a transition at the point that a gesture has reached. drive starts a call for each frame,
 * in which show hands `percent` to LayerAnimator, so an update only has to store a number.
 * Finishing ends those calls; cancelling replaces them with goBack, which counts `percent` down to
 * 0 and then drops the container's animations.
 */
#include "platform/ui/UIViewControllerTransitioning.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/animation/LayerAnimator.h"

#include <algorithm>

namespace {
constexpr double wayBack = 0.25; // seconds from the end to the start
}

void UIPercentDrivenInteractiveTransition::drive(UIViewControllerContextTransitioning* transition) {
    context = transition;
    frames = AnimationClock::shared().everyFrame(this, [this](double) { show(); });
    show();
}

void UIPercentDrivenInteractiveTransition::show() {
    if (context) LayerAnimator::hold(*context->containerView()->layer(), percent);
}

void UIPercentDrivenInteractiveTransition::updateInteractiveTransition(double part) {
    percent = std::clamp(part, 0.0, 0.999);
}

// From here the movement goes on by itself.
void UIPercentDrivenInteractiveTransition::finishInteractiveTransition() {
    show();
    frames.cancel();
    context = nullptr;
}

void UIPercentDrivenInteractiveTransition::cancelInteractiveTransition() {
    if (!context) return;
    context->cancelInteractiveTransition();
    frames.cancel();
    const Ref<UIPercentDrivenInteractiveTransition> self(this);
    // The callback holds a reference to this object for the way back, and passes on the seconds
    // since the frame before.
    frames = AnimationClock::shared().everyFrame(
        nullptr, [self, before = AnimationClock::shared().now()](double now) mutable {
            self->goBack(now - std::exchange(before, now));
        });
}

void UIPercentDrivenInteractiveTransition::goBack(double seconds) {
    // At a completionSpeed of 1, the way back from 0.6 takes 0.6 * 0.25 = 0.15 seconds.
    percent -= seconds * completionSpeed / wayBack;
    if (percent > 0) return show();
    percent = 0;
    frames.cancel();
    if (const auto cancelled = std::exchange(context, nullptr))
        LayerAnimator::drop(*cancelled->containerView()->layer());
}

#include "moc_UIViewControllerTransitioning.cpp"
