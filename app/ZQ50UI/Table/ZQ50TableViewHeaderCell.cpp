/*
 * Stretches the picture by as far as the list is pulled beyond its top: scrolling asks for a
 * layout, and the layout sets the height.
 */
#include "app/ZQ50UI/Table/ZQ50TableViewHeaderCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQ50TableViewHeaderCell)

void ZQ50TableViewHeaderCell::setScrollView(UIScrollView* scrollView) {
    removeScrollViewObserver();
    list = scrollView;
    if (list) following = connect(list, &UIScrollView::contentOffsetChanged, this, &UIView::setNeedsLayout);
}

void ZQ50TableViewHeaderCell::layoutSubviews() {
    ZQ50TableViewCell::layoutSubviews();
    if (!imageViewHeightConstraint) return;
    // At an offset of -40 a picture of 200 becomes 240; at +40 it stays 200.
    const double pulled = list ? std::max(0.0, -list->contentOffset().y()) : 0;
    imageViewHeightConstraint->setConstant(defaultHeight + pulled);
}

void ZQ50TableViewHeaderCell::removeFromSuperview() {
    removeScrollViewObserver();
    ZQ50TableViewCell::removeFromSuperview();
}

#include "moc_ZQ50TableViewHeaderCell.cpp"
