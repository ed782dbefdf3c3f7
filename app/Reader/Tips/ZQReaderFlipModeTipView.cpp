/*
 * Fades a hint in over a view, lets touches through to what lies beneath, and fades it out and
 * removes it after a delay.
 */
#include "app/Reader/Tips/ZQReaderFlipModeTipView.h"

#include "platform/core/Classes.h"
#include "platform/core/Queue.h"

REGISTER_CLASS(ZQReaderFlipModeTipView)

namespace {
constexpr double fade = 0.25; // seconds
}

ZQReaderFlipModeTipView::ZQReaderFlipModeTipView(const QRectF& frame) : ZQXibView(frame) {
    loadView();
    setUserInteractionEnabled(false);
}

void ZQReaderFlipModeTipView::showInView(UIView* view, double hideAfterDelay) {
    setAlpha(0);
    view->addSubview(this);
    animate(fade, [this] { setAlpha(1); });
    // Drops the timer of an earlier call, which would otherwise hide the hint too soon.
    hiding.cancel();
    hiding = mainQueueAfter(hideAfterDelay, this, [this] { hide(); });
}

void ZQReaderFlipModeTipView::hide() {
    // The completion holds a Ref, so the view outlives its fade.
    animate(
        fade, [this] { setAlpha(0); },
        [tip = Ref(this)](bool) {
            if (tip->alpha() == 0) tip->removeFromSuperview(); // else it was shown again meanwhile
        });
}

#include "moc_ZQReaderFlipModeTipView.cpp"
