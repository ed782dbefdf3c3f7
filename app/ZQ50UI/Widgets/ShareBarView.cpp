/*
 * Draws a bar filled from the left to a share kept between 0 and 1; layoutSubviews works out the
 * width, so the filling follows a resize.
 */
#include "app/ZQ50UI/Widgets/ShareBarView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ShareBarView)

ShareBarView::ShareBarView() : fillView(make<UIView>()) {
    setClipsToBounds(true);
    setUserInteractionEnabled(false);
    addSubview(fillView);
}

void ShareBarView::setShare(double newShare) {
    share = qBound(0.0, newShare, 1.0);
    setNeedsLayout();
}

void ShareBarView::layoutSubviews() {
    UIView::layoutSubviews();
    fillView->setFrame({0, 0, width() * share, height()});
}

#include "moc_ShareBarView.cpp"
