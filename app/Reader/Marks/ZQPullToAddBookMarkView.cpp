/*
 * Puts a strip above the top of a scroll view that tells the user to pull further or to let go. It
 * follows the content offset, which turns negative as the content is pulled down, and emits
 * wasPulled when a drag ends far enough out. Adding or removing the bookmark is left to whoever
 * listens.
 */
#include "app/Reader/Marks/ZQPullToAddBookMarkView.h"

#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ZQPullToAddBookMarkView)

namespace {
constexpr double pullHeight = 40;
}

Ref<ZQPullToAddBookMarkView> ZQPullToAddBookMarkView::addToScrollView(UIScrollView& scrollView,
                                                                      bool hasBookMark) {
    const auto strip = UINib::view<ZQPullToAddBookMarkView>("ZQPullToAddBookMarkView");
    strip->hasBookMark = hasBookMark;
    strip->setWidth(scrollView.width());
    // Needs the width and hasBookMark set above, as it lays out the strip and picks its text from
    // them.
    strip->follow(0);
    scrollView.addSubview(strip);
    // The strip is the receiver, so the connection ends with it and the plain pointer isn't used
    // afterwards.
    connect(&scrollView, &UIScrollView::contentOffsetChanged, strip.get(),
            [&scrollView, self = strip.get()] { self->follow(scrollView.contentOffset().y()); });
    connect(&scrollView, &UIScrollView::draggingChanged, strip.get(), [&scrollView, self = strip.get()] {
        // Letting go at -30 does nothing; at -40 or beyond it counts as a pull.
        if (!scrollView.isDragging() && scrollView.contentOffset().y() <= -pullHeight) emit self->wasPulled();
    });
    return strip;
}

void ZQPullToAddBookMarkView::follow(double offset) {
    if (offset > 0) return;
    // At -10 the strip is 40 high from -40; at -60 it is 60 high from -60, so no gap opens above
    // it.
    const double top = std::min(offset, -pullHeight);
    setFrame({0, top, width(), -top}); // over all that lies above the page
    if (offset <= -pullHeight)
        titleLabel->setText(hasBookMark ? "抬起手指删除书签" : "抬起手指添加书签");
    else
        titleLabel->setText(hasBookMark ? "向下拖拽删除书签" : "向下拖拽添加书签");
}

#include "moc_ZQPullToAddBookMarkView.cpp"
