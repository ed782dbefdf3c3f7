#pragma once

#include "app/ZQ50UI/Widgets/ZQHelperView.h"

// Headphones in a pulsing halo, which then shrink into the button that reads aloud.
class ZQTTSTipView : public ZQHelperView {
    Q_OBJECT
public:
    static constexpr int duration = 2; // seconds, and pulses

    explicit ZQTTSTipView(const Ref<UIView>& animateToView);
    void play(UIView* view);

private:
    void shrink();

    const Ref<UIView> animateToView;
    const Ref<UIImageView> headphoneView;
};
