#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// A first row whose picture grows when the list is pulled down. It follows the list until it leaves it.
class ZQ50TableViewHeaderCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(double, defaultHeight)                              // of the picture at rest
    FIELD(Ref<NSLayoutConstraint>, imageViewHeightConstraint) // the picture's height
public:
    using ZQ50TableViewCell::ZQ50TableViewCell;

    QPointer<UIView> navigationBarBackgroundView; // kept for the page

    UIScrollView* scrollView() const { return list; }
    void setScrollView(UIScrollView* scrollView);
    void removeScrollViewObserver() { disconnect(following); }

    void layoutSubviews() override;
    void removeFromSuperview() override;

private:
    QPointer<UIScrollView> list;
    QMetaObject::Connection following;
};
