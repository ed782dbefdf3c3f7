/*
 * Shows a view in the middle of a dimming layer over the key window and takes it away again.
 * show() makes a new layer each time and hide() discards it, so the view itself can be reused.
 * visible changes at the start of each call, ahead of the animation, and makes repeated calls do
 * nothing.
 */
#include "platform/ui/components/PopupView.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"

namespace {
constexpr double popupKeyboardRaise = 108;
const QTransform popupEnlarged = QTransform::fromScale(1.2, 1.2);
}

void PopupView::show() {
    UIWindow* window = UIApplication::sharedApplication().keyWindow();
    if (!window || std::exchange(visible, true)) return;
    window->endEditing();
    const auto dim = make<UIView>(window->bounds());
    dim->setAutoresizingMask(FlexibleWidth | FlexibleHeight);
    dim->setBackgroundColor(QColor(0, 0, 0, 128));
    dim->addSubview(this);
    NSLayoutConstraint::activate({
        centerXAnchor() == dim->centerXAnchor(),
        centerYAnchor() == dim->centerYAnchor() - (withKeyboard ? popupKeyboardRaise : 0),
    });
    setAnswersByKeys(*dim, usualAnswer);
    setWayOut(*dim, this, [this] { hide(); });
    window->addSubview(dim);
    // Gives the view its place before the animation begins; otherwise it could move there from
    // elsewhere while it shrinks to its normal size.
    dim->layoutIfNeeded();
    dim->setAlpha(0.02); // still takes touches
    setTransform(popupEnlarged);
    animate(animationDuration, 0, CurveEaseOut | AllowUserInteraction, [&] {
        dim->setAlpha(1);
        setTransform({});
    });
    if (withKeyboard) showKeyboard();
}

void PopupView::hide() {
    if (!std::exchange(visible, false) || !superview()) return;
    if (withKeyboard) hideKeyboard();
    const Ref<UIView> dim = superview();
    setSwallowsTouches(*dim, true);
    animate(
        animationDuration, 0, CurveEaseIn,
        [&] {
            dim->setAlpha(0);
            setTransform(popupEnlarged);
        },
        [dim](bool) {
            // Empties only the layer of this showing, which the block holds by its own reference
            // since hide() has long returned.
            dim->removeAllSubviews();
            dim->removeFromSuperview();
        });
}

#include "moc_PopupView.cpp"
