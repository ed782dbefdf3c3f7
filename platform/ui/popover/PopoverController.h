#pragma once

#include "platform/ui/UIViewController.h"
#include "platform/ui/popover/PopoverBubble.h"

class PopoverController;

// Asked and told when the user closes a popover, not when the program does.
class PopoverControllerDelegate {
public:
    virtual ~PopoverControllerDelegate() = default;
    virtual bool popoverControllerShouldDismiss(PopoverController*) { return true; }
    virtual void popoverControllerDidDismiss(PopoverController*) {}
};

// A small page in a bubble that points at something, above all else in that thing's window. Whoever makes it
// keeps it; it may be shown again and again, and leaves the screen with its last owner.
class PopoverController : public Actor {
    Q_OBJECT
public:
    explicit PopoverController(const Ref<UIViewController>& content);
    ~PopoverController() override;

    UIViewController* contentViewController() const { return content.get(); }
    Weak<PopoverControllerDelegate> delegate;
    PopoverTheme theme; // holds from the next showing on

    void setPopoverContentSize(const QSizeF& size);

    // A touch outside goes no further, unless it is on one of the passthrough views.
    QList<QPointer<UIView>> passthroughViews;
    bool dismissesOnTapOutside = true;
    bool dismissesOnPassthroughTap = false;

    void presentPopoverFromRect(const QRectF& rect, UIView* view, PopoverArrow arrow, bool animated);
    void dismissPopover(bool animated, const std::function<void()>& completion = {});
    bool isPopoverVisible() const { return bool(overlay); }
    UIView* bubbleView() const { return bubble.get(); } // null while it is not shown

private:
    class Overlay;
    bool isPassthrough(const QPointF& pointOnScreen) const;
    void dismissForUser();

    Ref<UIViewController> content;
    QSizeF contentSize{300, 200};
    QRectF target; // in the window
    PopoverArrow direction = PopoverArrow::UpOrDown;
    Ref<UIView> overlay;
    Ref<PopoverBubble> bubble;
};
