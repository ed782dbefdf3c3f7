#pragma once

#include "platform/core/Subscription.h"
#include "platform/ui/CALayer.h"

class UIScrollView;

// The thin lines at the edges of a scroll view that tell where in its content one is. They come with a
// movement and fade after it.
class ScrollIndicators {
public:
    explicit ScrollIndicators(UIScrollView& view) : view(view) {}
    ~ScrollIndicators() { fading.cancel(); }

    void show();
    void place();
    void fadeSoon();

private:
    struct Span {
        double start, length;
    };
    CALayer& lineFor(Ref<CALayer>& line);
    Span along(double offset, double visible, double content, double before, double after,
               double track) const;

    UIScrollView& view;
    Ref<CALayer> vertical;
    Ref<CALayer> horizontal;
    Subscription fading;
};
