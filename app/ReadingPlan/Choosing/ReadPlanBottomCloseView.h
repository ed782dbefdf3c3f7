#pragma once

#include "platform/ui/UIView.h"

// The upper edges of a stack of cards. They reach 20 points below the view.
class ReadPlanBottomCloseView : public UIView {
    Q_OBJECT
    Q_PROPERTY(int count READ count WRITE setCount)
public:
    using UIView::UIView;

    int count() const { return count_; }
    void setCount(int count);
    void layoutSubviews() override;

private:
    int count_ = 0;
    QSizeF builtSize;
};
