#pragma once

#include "platform/ui/UIView.h"

// Lies over a screen until it is touched.
class ZQAnswerGuideView : public UIView {
public:
    using UIView::UIView;

    void touchesBegan(const UITouches& touches, const UIEvent& event) override {
        UIView::touchesBegan(touches, event);
        removeFromSuperview();
    }
};
