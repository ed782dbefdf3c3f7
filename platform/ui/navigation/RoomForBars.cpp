/*
 * Adds room for bars to a scroll view's insets as the difference from what the last call added, so
 * repeated calls do not pile up.
 */
#include "platform/ui/navigation/RoomForBars.h"

#include "platform/ui/UIScrollView.h"

void makeRoomForBars(UIScrollView& scrollView, double top, double bottom) {
    constexpr auto room = "roomForBars";
    const UIEdgeInsets now = makeInsets(top, 0, bottom, 0);
    // With 64 attached for the top and 44 asked for now, the change is -20, and what others added
    // is untouched.
    const UIEdgeInsets change = now - scrollView.attached(room).value<UIEdgeInsets>();
    scrollView.attach(room, QVariant::fromValue(now));
    scrollView.setContentInset(scrollView.contentInset() + change);
    scrollView.setScrollIndicatorInsets(scrollView.scrollIndicatorInsets() + change);
}
