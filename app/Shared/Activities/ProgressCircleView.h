/*
 * Holds the progress as the stroke end of the upper ring, with no field beside it that could
 * disagree.
 */
#pragma once

#include "platform/ui/CAShapeLayer.h"
#include "platform/ui/UIView.h"

// A thin ring that fills clockwise from its top.
class ProgressCircleView : public UIView {
    Q_OBJECT
public:
    ProgressCircleView();

    double progress() const { return progressLayer->strokeEnd(); }
    void setProgress(double progress) { progressLayer->setStrokeEnd(progress); } // 0 to 1
    void layoutSubviews() override;

private:
    Ref<CAShapeLayer> addRing(const QColor& color);

    // Members are initialised in this order, which puts the track beneath the progress ring.
    Ref<CAShapeLayer> trackLayer = addRing({181, 181, 181, 153});
    Ref<CAShapeLayer> progressLayer = addRing({255, 96, 96});
};
