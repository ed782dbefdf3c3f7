#pragma once

#include "platform/ui/UIImageView.h"

class UIScrollView;

// A bar's picture above a list. It fills the list's top inset, and grows when the list is pulled down.
class BarTopImageView : public UIImageView {
    Q_OBJECT
public:
    static double restingHeight();

    BarTopImageView();

    void placeAbove(UIScrollView& list); // once
    void followOffset(double offset);
};
