#pragma once

#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UISlider.h"

#include <optional>

// A slider that marks where it stood before it was first dragged; a tap on the mark leads back there.
class ZQSlider : public UISlider, public UIGestureRecognizerDelegate {
    Q_OBJECT
    Q_PROPERTY(UIImage previosValueThumbImage READ previosValueThumbImage WRITE setPreviosValueThumbImage)
public:
    ZQSlider() : ZQSlider(QRectF()) {}
    explicit ZQSlider(const QRectF& frame);

    UIImageView* previosValueThumb() const { return marker.get(); }
    UIImage previosValueThumbImage() const { return marker->image(); }
    void setPreviosValueThumbImage(const UIImage& image) { marker->setImage(image); }
    // Runs after the slider has gone back, as long as the target lives.
    void addActionForPreviosValueThumb(QObject* target, std::function<void()> action);

    std::optional<double> previosValue() const { return remembered; }
    void resetPreviosValue();
    double valueBeforeTrackingTouch() const { return valueBeforeTracking; }

    void setMinimumValue(double value) override;
    void setMaximumValue(double value) override;
    void layoutSubviews() override;
    bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) override;

protected:
    bool beginTracking(UITouch* touch, const UIEvent& event) override;

private:
    double partOfRange(double value) const;
    void carryPreviosValue(double newMinimum, double newMaximum);
    QRectF thumbViewFrameForValue(double value) const;
    void previosValueThumbClicked();

    Ref<UIImageView> marker;
    Ref<UIGestureRecognizer> markerTap;
    std::optional<double> remembered;
    double valueBeforeTracking = 0;
    QPointer<QObject> markerTarget;
    std::function<void()> markerAction;
};

// A slider from 0 on whose thumb runs over its whole width.
class ZQReadingProgressSlider : public UISlider {
    Q_OBJECT
public:
    using UISlider::UISlider;
    QRectF thumbRectForBounds(const QRectF& bounds, const QRectF& trackRect, double value) const override;
};
