#pragma once

#include "platform/ui/UIScrollView.h"

// The head of a list whose picture grows when the list is pulled down, and below which the navigation bar's
// background comes up as the list scrolls. Leaves its list, and stops following it, with
// removeFromSuperview().
class ZQ50ExpandableHeaderView : public UIView {
    Q_OBJECT
    FIELD(double, defaultHeight)                              // of the picture at rest
    FIELD(Ref<NSLayoutConstraint>, imageViewHeightConstraint) // the picture's height
public:
    using UIView::UIView;

    QPointer<UIView> navigationBarBackgroundView;

    UIScrollView* scrollView() const { return list; }
    void setScrollView(UIScrollView* scrollView);
    void removeScrollViewObserver();
    void removeFromSuperview() override;

private:
    void follow();

    QPointer<UIScrollView> list;
    double headerHeight = 0; // the way on which the bar's background comes up
};
