#pragma once

#include "platform/core/Subject.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIView.h"

// Sends every step of a gesture on the view, with its recognizer. Each call adds a recognizer, so ask once
// per view.
template <typename Recognizer>
Signal<Recognizer*> gestureSignal(UIView* view) {
    const auto recognizer = make<Recognizer>();
    Subject<Recognizer*> steps(recognizer);
    recognizer->addTarget(recognizer.get(), [steps](UIGestureRecognizer& sender) mutable {
        steps.send(static_cast<Recognizer*>(&sender));
    });
    view->addGestureRecognizer(recognizer);
    view->setUserInteractionEnabled(true);
    return steps.signal();
}

Signal<UITapGestureRecognizer*> tapGestureSignal(UIView* view);
