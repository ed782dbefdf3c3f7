#pragma once

#include "platform/ui/UIView.h"

// Shares its width among those of its subviews that are not hidden.
class ButtonRow : public UIView {
    Q_OBJECT
    Q_CLASSINFO("arranges", "yes")
public:
    using UIView::UIView;
    void layoutSubviews() override;
};
