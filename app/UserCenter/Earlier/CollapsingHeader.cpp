/*
 * Slides a header up as the followed list scrolls, by moving its top constraint from 0 to minus
 * headerHeight. The constraint itself records how far the header is collapsed, while lastOffset
 * holds the list's last position. A call to follow has to come before collapse, which uses the
 * list without a test.
 */
#include "app/UserCenter/Earlier/CollapsingHeader.h"

#include "app/Shared/Widgets/ScrollViewContainer.h"

namespace {
constexpr double collapseWay = ZQScrollViewContainerProtocol::headerHeight;
}

void CollapsingHeader::follow(UIScrollView& list) {
    // Otherwise the list before would go on moving the header.
    if (scrollView) scrollView->disconnect(this);
    scrollView = &list;
    list.layoutIfNeeded();
    makeRoomToScroll();
    const double collapsed = -top->constant();
    // An open header starts the list at 0. Below a header that is 30 up, an offset of 10 becomes
    // 30 and one of 200 stays, so no gap shows. The signals are connected only after this, so the
    // jump does not count as scrolling.
    lastOffset = collapsed <= 0 ? 0 : std::max(list.contentOffset().y(), collapsed);
    list.setContentOffset({0, lastOffset}, false);
    top->setConstant(-std::min(lastOffset, collapseWay));
    connect(&list, &UIScrollView::contentOffsetChanged, this, &CollapsingHeader::offsetChanged);
    connect(&list, &UIScrollView::contentSizeChanged, this, &CollapsingHeader::makeRoomToScroll);
}

void CollapsingHeader::collapse() {
    top->setConstant(-collapseWay);
    scrollView->setContentOffset({0, std::max(lastOffset, collapseWay)}, false);
}

// Only the user opens the header: a list that starts over stays below it.
void CollapsingHeader::offsetChanged() {
    const double offset = scrollView->contentOffset().y(), before = std::exchange(lastOffset, offset);
    const double collapsed = -top->constant();
    const bool isByUser =
        scrollView->isDragging() || scrollView->isDecelerating() || scrollView->isTracking();
    // With the header 80 up, a reload that throws the list to 0 sends it back to 80. That change
    // arrives here again, but 80 is not below 80, so it goes through.
    if (!isByUser && before >= 0 && offset < collapsed) return scrollView->setContentOffset({0, collapsed});
    // Pulling the list to -30 gives a constant of +30, so the header follows the finger down.
    top->setConstant(-std::min(offset, collapseWay));
}

void CollapsingHeader::makeRoomToScroll() {
    constexpr auto name = "roomToCollapse"; // beside what others have added to the insets
    // A list 600 high with 500 of content gets 100 plus collapseWay, just enough to scroll the
    // header away.
    const double room =
        std::max(scrollView->height() + collapseWay - scrollView->contentSize().height(), 0.0);
    // Only the difference from the room given last time is added, so a second run with the same
    // sizes changes nothing.
    const double change = room - scrollView->attached(name).toDouble();
    scrollView->attach(name, room);
    scrollView->setContentInset(scrollView->contentInset() + makeInsets(0, 0, change, 0));
}

#include "moc_CollapsingHeader.cpp"
