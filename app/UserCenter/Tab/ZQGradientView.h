#pragma once

#include "platform/ui/UIScrollView.h"

// A cover that fades in while a list scrolls up by the cover's height.
class ZQGradientView : public UIView {
    Q_OBJECT
public:
    explicit ZQGradientView(const QRectF& frame);
    void setScrollView(UIScrollView* view); // null changes nothing

private:
    void fade();

    QPointer<UIScrollView> scrollView;
};
