#pragma once

#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// A picture with a caption along its lower edge.
class BarImageView : public UIImageView {
    Q_OBJECT
public:
    explicit BarImageView(const QRectF& frame = {});

    const Ref<UILabel> label = make<UILabel>();
};
