#include "app/ZQFramework/Category/UIView/GestureSignal.h"

namespace {
template <typename Recognizer>
Signal<Recognizer*> signalOf(UIView* view) {
    const auto recognizer = make<Recognizer>();
    Subject<Recognizer*> steps(recognizer);
    recognizer->addTarget(recognizer.get(), [steps](UIGestureRecognizer& sender) mutable {
        steps.send(static_cast<Recognizer*>(&sender));
    });
    view->addGestureRecognizer(recognizer);
    view->setUserInteractionEnabled(true);
    return steps.signal();
}
}

Signal<UITapGestureRecognizer*> tapGestureSignal(UIView* view) {
    view->setExclusiveTouch(true);
    return signalOf<UITapGestureRecognizer>(view);
}

Signal<UIPanGestureRecognizer*> panGestureSignal(UIView* view) {
    return signalOf<UIPanGestureRecognizer>(view);
}
