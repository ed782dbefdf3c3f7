#pragma once

#include "platform/ui/UIView.h"

// The charge of the device's battery; full when it can't be measured.
class ZQBatteryView : public UIView {
    Q_OBJECT
public:
    explicit ZQBatteryView(const QRectF& frame = {}, bool nightMode = false);

    void showLevel(double level); // as UIDevice tells it
    const UIView* batteryPercentView() const { return bar.get(); }

private:
    Ref<UIView> bar;
};
