/*
 * Follows a list's offset to stretch the header's picture and fade in the bar's background. Each
 * setScrollView() leaves the former list first.
 */
#include "app/ZQ50UI/Widgets/ZQ50ExpandableHeaderView.h"

#include "platform/core/Classes.h"

#include <algorithm>

REGISTER_CLASS(ZQ50ExpandableHeaderView)

namespace {
constexpr double barHeight = 64; // with the status bar
}

void ZQ50ExpandableHeaderView::setScrollView(UIScrollView* scrollView) {
    removeScrollViewObserver();
    list = scrollView;
    if (list) connect(list, &UIScrollView::contentOffsetChanged, this, &ZQ50ExpandableHeaderView::follow);
}

void ZQ50ExpandableHeaderView::removeScrollViewObserver() {
    if (list) disconnect(list, nullptr, this, nullptr);
}

void ZQ50ExpandableHeaderView::removeFromSuperview() {
    setScrollView(nullptr);
    UIView::removeFromSuperview();
}

void ZQ50ExpandableHeaderView::follow() {
    setNeedsLayout();
    if (!imageViewHeightConstraint) return;
    const double y = list->contentOffset().y();
    // Measured at the first scroll and kept, since the picture's growth may change the height. A
    // header of 264 gives 200, so an offset of 50 means an alpha of 0.25.
    if (headerHeight <= 0) headerHeight = height() - barHeight;
    if (navigationBarBackgroundView && headerHeight > 0)
        navigationBarBackgroundView->setAlpha(std::clamp(y / headerHeight, 0.0, 1.0));
    // Pulled down by 30, y is -30 and the picture grows by 30.
    imageViewHeightConstraint->setConstant(defaultHeight + std::max(0.0, -y));
}

#include "moc_ZQ50ExpandableHeaderView.cpp"
