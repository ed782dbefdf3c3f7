#pragma once

#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The one speech bubble of the application; see PopTip.h.
class PopTipView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, backgroundImageView)
    FIELD(Ref<UILabel>, contentLabel)
public:
    static PopTipView& sharePopTip();
    static void hideTipView() { sharePopTip().removeFromSuperview(); }

    // Above that place of the overlay: to its right, or to its left where the overlay ends too soon.
    void show(const QString& text, const QRectF& anchor, UIView& overlay);
};
