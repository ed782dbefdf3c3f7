#pragma once

#include "platform/core/Context.h"
#include "platform/ui/UIView.h"

// Ready-made movements. The callback comes at the end, reached or not, unless its delegate has gone.
using MovementEnded = std::function<void()>;

void moveTo(UIView* view, const QPointF& origin, double seconds, UIView::AnimationOptions option,
            const Context& delegate = nullptr, const MovementEnded& callback = {});
void raceTo(UIView* view, const QPointF& origin, bool withSnapBack, const Context& delegate = nullptr,
            const MovementEnded& callback = {});

// Further than the view is turned or scaled already.
void rotate(UIView* view, int degrees, double seconds, const Context& delegate = nullptr,
            const MovementEnded& callback = {});
void scale(UIView* view, double seconds, double x, double y, const Context& delegate = nullptr,
           const MovementEnded& callback = {});

// For as long as the view lives; the seconds are those of one turn.
void spinClockwise(UIView* view, double seconds);
void spinCounterClockwise(UIView* view, double seconds);
void pulse(UIView* view, double seconds, bool continuously);

void curlDown(UIView* view, double seconds);
void curlUpAndAway(UIView* view, double seconds);
void drainAway(UIView* view,
               double seconds); // takes 0.4 of the time, counts in the tag, and removes the view
void changeAlpha(UIView* view, double alpha, double seconds);
void addSubviewWithFadeAnimation(UIView* view, const Ref<UIView>& subview);
