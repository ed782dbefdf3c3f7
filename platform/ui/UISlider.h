/*
 * Declares a slider that keeps a value between a minimum and a maximum and shows it by the place
 * of a thumb. The value is the only record of that place: frames are computed from it at layout,
 * and a drag is turned back into a value. Looks can be given as images for each state or as
 * colors, and an image goes before a color.
 */
#pragma once

#include "platform/ui/StateValues.h"
#include "platform/ui/UIImageView.h"

// A value between two others, set by dragging the thumb along the track.
class UISlider : public UIControl {
    Q_OBJECT
    Q_PROPERTY(double value READ value WRITE setValue)
    Q_PROPERTY(double minimumValue READ minimumValue WRITE setMinimumValue)
    Q_PROPERTY(double maximumValue READ maximumValue WRITE setMaximumValue)
    Q_PROPERTY(bool continuous MEMBER continuous)
    Q_PROPERTY(QColor minimumTrackTintColor READ minimumTrackTintColor WRITE setMinimumTrackTintColor)
    Q_PROPERTY(QColor maximumTrackTintColor READ maximumTrackTintColor WRITE setMaximumTrackTintColor)
    Q_PROPERTY(QColor thumbTintColor READ thumbTintColor WRITE setThumbTintColor)
    Q_PROPERTY(UIImage minimumValueImage READ minimumValueImage WRITE setMinimumValueImage)
    Q_PROPERTY(UIImage maximumValueImage READ maximumValueImage WRITE setMaximumValueImage)
public:
    UISlider() : UISlider(QRectF()) {}
    explicit UISlider(const QRectF& frame);

    double value() const { return value_; }
    // The form without animation, which the value property writes through.
    void setValue(double value) { setValue(value, false); }
    // Sends no ValueChanged; only touches do.
    virtual void setValue(double value, bool animated); // kept within the range
    double minimumValue() const { return minimum; }
    // Limits the present value anew, so set both limits before the value.
    virtual void setMinimumValue(double value);
    double maximumValue() const { return maximum; }
    virtual void setMaximumValue(double value);
    bool continuous = true; // tells of every movement, not only of the last

    void setThumbImage(const UIImage& image, State state);
    void setMinimumTrackImage(const UIImage& image, State state);
    void setMaximumTrackImage(const UIImage& image, State state);
    // Null if there is none to show for the present state; refresh then draws the default look.
    UIImage currentThumbImage() const { return thumbs.shown(state()); }
    UIImage currentMinimumTrackImage() const { return minimumTracks.shown(state()); }
    UIImage currentMaximumTrackImage() const { return maximumTracks.shown(state()); }

    // The color as it was set: invalid if none was, even though the track then shows the tint.
    QColor minimumTrackTintColor() const { return minimumColor; }
    void setMinimumTrackTintColor(const QColor& color);
    QColor maximumTrackTintColor() const { return maximumColor; }
    void setMaximumTrackTintColor(const QColor& color);
    QColor thumbTintColor() const { return thumbColor; }
    void setThumbTintColor(const QColor& color);
    // Beside the track's ends.
    UIImage minimumValueImage() const { return minimumImage; }
    void setMinimumValueImage(const UIImage& image);
    UIImage maximumValueImage() const { return maximumImage; }
    void setMaximumValueImage(const UIImage& image);

    // Still held by the slider. An image set on it directly lasts only until the next refresh.
    UIImageView* thumbView() const { return thumb.get(); }

    // For subclasses: where the parts go.
    virtual QRectF trackRectForBounds(const QRectF& bounds) const;
    // Called for the present value and, during a drag, for both limits. An override must put the
    // maximum's center to the right of the minimum's, or dragging changes nothing.
    virtual QRectF thumbRectForBounds(const QRectF& bounds, const QRectF& trackRect, double value) const;

    QSizeF intrinsicContentSize() const override;
    QSizeF sizeThatFits(const QSizeF& size) const override;
    void layoutSubviews() override;
    void tintColorDidChange() override;

protected:
    bool beginTracking(UITouch* touch, const UIEvent& event) override;
    bool continueTracking(UITouch* touch, const UIEvent& event) override;
    void endTracking(UITouch* touch, const UIEvent& event) override;
    // Images are chosen by state and the parts are dimmed when disabled, so a new state needs a
    // refresh.
    void stateChanged() override;

private:
    // Goes through the two virtual methods, so overrides count for layout and touches alike.
    QRectF thumbRect() const;
    void refresh();

    // value_ stays from minimum up to the larger of the two limits, as both limit setters pass it
    // through setValue again.
    double value_ = 0, minimum = 0, maximum = 1;
    double grip = 0; // from the thumb's middle to the finger
    StateValues<UIImage> thumbs, minimumTracks, maximumTracks;
    // An invalid track color stands for the default: the tint for the minimum's side, gray for the
    // maximum's. The thumb's starts out white.
    QColor minimumColor, maximumColor, thumbColor;
    // A null image takes no room beside the track.
    UIImage minimumImage, maximumImage;
    // Made once in the constructor and kept; refresh changes only their images and alpha.
    Ref<UIImageView> minimumTrack, maximumTrack, thumb, minimumIcon, maximumIcon;
};
