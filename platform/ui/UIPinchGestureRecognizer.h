#pragma once

#include "platform/ui/UIGestureRecognizer.h"

// Two fingers that come together or part.
class UIPinchGestureRecognizer : public UIGestureRecognizer {
    Q_OBJECT
public:
    using UIGestureRecognizer::UIGestureRecognizer;

    double scale() const { return scale_; } // since the fingers came down, or since it was last set
    void setScale(double scale);
    double velocity() const { return velocity_; } // change of the scale per second

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void reset() override;

private:
    double distance() const;

    double scale_ = 1;
    double velocity_ = 0;
    double unit = 0; // the distance that counts as scale 1
    double lastTime = 0;
};
