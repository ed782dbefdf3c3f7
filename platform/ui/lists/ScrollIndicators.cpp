/*
 * Draws the scroll position as two thin layers. show creates the lines that are needed, makes them
 * visible and has place set their frames from the view's bounds; fadeSoon hides them after a
 * pause. A line stays null until it is first needed, and is then kept and only made transparent.
 */
#include "platform/ui/lists/ScrollIndicators.h"

#include "platform/ui/UIScrollView.h"
#include "platform/ui/animation/AnimationClock.h"

#include <algorithm>

namespace {
constexpr double thickness = 2.5;
constexpr double margin = 3;
constexpr double shortest = 36;
constexpr double shortestStretched = 7; // while the content is pulled over its end
constexpr double rest = 0.4;            // seconds
constexpr double above = 1000;          // all that the content holds
}

CALayer& ScrollIndicators::lineFor(Ref<CALayer>& line) {
    if (!line) {
        line = make<CALayer>();
        line->setCornerRadius(thickness / 2);
        line->setZPosition(above);
        line->setOpacity(0);
        view.layer()->addSublayer(line);
    }
    // Set on each call, so that a changed indicator style reaches a line that already exists.
    line->setBackgroundColor(view.indicatorStyle == UIScrollView::IndicatorWhite ? QColor(255, 255, 255, 130)
                                                                                 : QColor(0, 0, 0, 90));
    return *line;
}

void ScrollIndicators::show() {
    // A fade still waiting from the last movement would otherwise hide the lines just shown.
    fading.cancel();
    const UIEdgeInsets& inset = view.contentInset();
    const QSizeF content = view.contentSize();
    const bool isHigher = content.height() + inset.top() + inset.bottom() > view.height();
    const bool isWider = content.width() + inset.left() + inset.right() > view.width();
    UIView::performWithoutAnimation([&] {
        // Stops a fade that is already running, so that the new opacity is seen at once.
        for (const Ref<CALayer>& line : {vertical, horizontal})
            if (line) line->removeAllAnimations();
        if (view.showsVerticalScrollIndicator && isHigher) lineFor(vertical).setOpacity(1);
        if (view.showsHorizontalScrollIndicator && isWider) lineFor(horizontal).setOpacity(1);
    });
    place();
}

// Gives start and length within the track. With 400 visible of 1000, a track of 400 and no insets,
// the line is 160 long and at offset 300 starts at 120. At offset 650, 50 past the end, it shrinks
// to 110 and starts at 290, still touching the end of the track.
ScrollIndicators::Span ScrollIndicators::along(double offset, double visible, double content, double before,
                                               double after, double track) const {
    const double whole = before + content + after;
    // At least 1, as it is a divisor and content that fits hides nothing.
    const double hidden = std::max(1.0, whole - visible);
    double length = std::min(track, std::max(shortest, track * visible / std::max(whole, 1.0)));
    // At the very top the offset is minus the leading inset, so adding it makes the part 0.
    const double part = (offset + before) / hidden;
    const double start = std::clamp(part, 0.0, 1.0) * (track - length);
    const double pulled = std::max({0.0, -(offset + before), offset + before - hidden});
    const double shown = std::max(shortestStretched, length - pulled);
    return {part > 1 ? start + length - shown : start, shown};
}

void ScrollIndicators::place() {
    // The origin of the bounds is the scroll offset and the lines are sublayers, so they must be
    // placed again after a movement to stay at the edge.
    const QRectF window = view.bounds();
    const QRectF track =
        insetRect(window, view.scrollIndicatorInsets()).adjusted(margin, margin, -margin, -margin);
    const UIEdgeInsets& inset = view.contentInset();
    UIView::performWithoutAnimation([&] {
        if (vertical) {
            const auto [start, length] = along(window.y(), window.height(), view.contentSize().height(),
                                               inset.top(), inset.bottom(), track.height());
            vertical->setFrame({track.right() - thickness, track.top() + start, thickness, length});
        }
        if (horizontal) {
            const auto [start, length] = along(window.x(), window.width(), view.contentSize().width(),
                                               inset.left(), inset.right(), track.width());
            horizontal->setFrame({track.left() + start, track.bottom() - thickness, length, thickness});
        }
    });
}

void ScrollIndicators::fadeSoon() {
    // Only the last call counts: the pause starts anew each time.
    fading.cancel();
    if (!vertical && !horizontal) return;
    // The callback uses this object, which is why the destructor cancels the subscription.
    fading = AnimationClock::shared().after(rest, &view, [this] {
        UIView::animate(0.25, 0, UIView::AllowUserInteraction, [this] {
            for (const Ref<CALayer>& line : {vertical, horizontal})
                if (line) line->setOpacity(0);
        });
    });
}
