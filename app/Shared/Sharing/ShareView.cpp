/*
 * Turns a tap into the channel given by the button's tag and hands it to the command, which the
 * pop-up's controller sets anew for each share.
 */
#include "app/Shared/Sharing/ShareView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ShareView)

UIButton* ShareView::button(ShareChannel channel) { return buttons.value(int(channel)).get(); }

void ShareView::tapButton(UIButton* button) {
    if (const auto chosen = command) chosen(ShareChannel(button->tag())); // it may replace itself
}

// The word below a button belongs to it.
UIView* ShareView::hitTest(const QPointF& point, const UIEvent* event) {
    UIView* hit = UIView::hitTest(point, event);
    if (hit != this) return hit;
    // A button whose frame ends at y 60 takes points down to y 92.
    for (const Ref<UIButton>& button : std::as_const(buttons))
        if (button->frame().adjusted(0, 0, 0, 32).contains(point)) return button.get();
    return hit;
}

#include "moc_ShareView.cpp"
