#pragma once

#include "platform/ui/UIView.h"

// A track that is filled from the left by a share of its width, whatever that width becomes.
class ShareBarView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIView>, fillView)
public:
    ShareBarView();

    void setShare(double share); // kept between 0 and 1
    void layoutSubviews() override;

private:
    double share = 0;
};
