#pragma once

#include "platform/ui/components/TitleSegmentedControl.h"

// Titles that share a width of their own, whatever the control's frame; the line is a little wider than the
// title.
class CustomSegmentedControl : public TitleSegmentedControl {
    Q_OBJECT
    FIELD(double, frameWidth)
public:
    using TitleSegmentedControl::TitleSegmentedControl;

protected:
    double segmentWidth() const override;
    QRectF frameForSelectionIndicator() const override;
};
