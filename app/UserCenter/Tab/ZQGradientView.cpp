/*
 * Ties the opacity of a cover to how far a list has scrolled.
 */
#include "app/UserCenter/Tab/ZQGradientView.h"

ZQGradientView::ZQGradientView(const QRectF& frame) : UIView(frame) {
    setAlpha(0);
    // Touches go through to what lies beneath, even at full opacity.
    setUserInteractionEnabled(false);
}

void ZQGradientView::setScrollView(UIScrollView* view) {
    if (!view) return;
    // Otherwise the former list would go on driving the opacity.
    if (scrollView) scrollView->disconnect(this);
    scrollView = view;
    connect(view, &UIScrollView::contentOffsetChanged, this, &ZQGradientView::fade);
}

void ZQGradientView::fade() {
    // At rest the offset is minus the inset, so the sum is 0. With an inset of 64 and a height of
    // 100, an offset of -14 gives 50 and half opacity. The lower bound of 1 prevents a division by
    // zero.
    const double scrolled = scrollView->contentOffset().y() + scrollView->contentInset().top();
    setAlpha(std::clamp(scrolled / std::max(height(), 1.0), 0.0, 1.0));
}

#include "moc_ZQGradientView.cpp"
