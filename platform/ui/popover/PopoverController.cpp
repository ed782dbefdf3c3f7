/*
 * Shows a view controller's page in a bubble on an overlay that covers the window.
 * presentPopoverFromRect() drops a popover already shown, builds both and puts the page inside;
 * dismissPopover() lets go of them at once and removes them after the fade. Touches beside the
 * bubble, the overlay's way out and a turn of the screen lead to dismissForUser(), which asks the
 * delegate first, whereas dismissPopover() doesn't.
 */
#include "platform/ui/popover/PopoverController.h"

#include "platform/core/Queue.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"

namespace {
constexpr double popoverFade = 0.2;
}

// Covers the window, and hears of the touches beside the bubble.
class PopoverController::Overlay : public UIView {
public:
    Overlay(PopoverController* popover, const QRectF& frame) : UIView(frame), popover(popover) {
        setAnswersByKeys(*this);
        setWayOut(*this, this, [this] { closeIfAllowed(); });
    }

    UIView* hitTest(const QPointF& point, const UIEvent* event) override {
        UIView* hit = UIView::hitTest(point, event);
        // A hit on the bubble or its content is returned as it is; just bare overlay over a
        // passthrough view is given up.
        if (hit != this || !popover || !popover->isPassthrough(convertPointToView(point, nullptr)))
            return hit;
        // Only a finger brings an event; the wheel and the keys also ask what lies here.
        if (event && popover->dismissesOnPassthroughTap) {
            // Put off until the search for the touched view is over; by then another overlay may
            // be current, hence the check.
            mainQueue(this, [this] {
                if (isCurrent()) popover->dismissForUser();
            });
        }
        return nullptr;
    }

    void touchesBegan(const UITouches& touches, const UIEvent&) override {
        // Touches that began in the bubble can be handed up to here and must not close it.
        if (touches.first()->view() == this) closeIfAllowed();
    }

private:
    bool isCurrent() const { return popover && popover->overlay == this; }

    void closeIfAllowed() {
        if (isCurrent() && popover->dismissesOnTapOutside) popover->dismissForUser();
    }

    QPointer<PopoverController> popover;
};

PopoverController::PopoverController(const Ref<UIViewController>& content) : content(content) {
    connect(&UIScreen::mainScreen(), &UIScreen::orientationChanged, this, &PopoverController::dismissForUser);
}

PopoverController::~PopoverController() {
    if (overlay) overlay->removeFromSuperview();
}

void PopoverController::setPopoverContentSize(const QSizeF& size) {
    contentSize = size;
    if (bubble) bubble->pointAt(target, contentSize, direction);
}

void PopoverController::presentPopoverFromRect(const QRectF& rect, UIView* view, PopoverArrow arrow,
                                               bool animated) {
    UIWindow* window = view ? view->window() : nullptr;
    if (!window) return;
    // Asked before dismissPopover(), which clears the overlay; a popover that replaces another
    // appears without fading in.
    const bool wasVisible = isPopoverVisible();
    dismissPopover(false);
    target = view->convertRectToView(rect, window);
    direction = arrow;
    overlay = make<Overlay>(this, window->bounds());
    overlay->setBackgroundColor(theme.overlayColor);
    bubble = make<PopoverBubble>(theme);
    // Has to come before pointAt(), which measures the superview.
    overlay->addSubview(bubble);
    bubble->pointAt(target, contentSize, direction);
    window->addSubview(overlay);

    UIView* page = content->view();
    // The size is known after pointAt(), which may have given less than contentSize.
    page->setFrame(bubble->contentView()->bounds());
    page->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    bubble->contentView()->addSubview(page);
    if (!animated || wasVisible) return;
    overlay->setAlpha(0);
    UIView::animate(popoverFade, 0, UIView::AllowUserInteraction, [this] { overlay->setAlpha(1); });
}

void PopoverController::dismissPopover(bool animated, const std::function<void()>& completion) {
    // Cleared before the fade, so that a new popover can be presented while the old one is still
    // leaving.
    const Ref<UIView> leaving = std::exchange(overlay, nullptr);
    bubble = nullptr;
    const auto finish = [leaving, page = content, completion](bool) {
        if (leaving) leaving->removeFromSuperview();
        if (completion) completion();
    };
    // completion runs even when nothing was shown.
    if (!leaving || !animated) return finish(true);
    setSwallowsTouches(*leaving, true);
    UIView::animate(
        popoverFade, [&] { leaving->setAlpha(0); }, finish);
}

bool PopoverController::isPassthrough(const QPointF& pointOnScreen) const {
    return std::ranges::any_of(passthroughViews, [&](const QPointer<UIView>& view) {
        return view && view->window() &&
               view->pointInside(view->convertPointFromView(pointOnScreen, nullptr));
    });
}

// The delegate hears of it at once: the same touch may well show the popover again.
void PopoverController::dismissForUser() {
    if (!overlay || (delegate && !delegate->popoverControllerShouldDismiss(this))) return;
    // Comes first, so that the delegate finds the popover closed and may present it again.
    dismissPopover(true);
    if (delegate) delegate->popoverControllerDidDismiss(this);
}

#include "moc_PopoverController.cpp"
