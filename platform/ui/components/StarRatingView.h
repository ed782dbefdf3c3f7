#pragma once

#include "platform/ui/UIControl.h"
#include "platform/ui/UIImage.h"

// A row of stars for a value, one star for each unit up to the maximum. A finger changes the value and the
// control sends ValueChanged; one that only shows a score says userInteractionEnabled="no".
class StarRatingView : public UIControl {
    Q_OBJECT
    OBSERVED(double, maximumValue, setMaximumValue) // 5 at first
    OBSERVED(double, minimumValue, setMinimumValue)
    OBSERVED(double, spacing, setSpacing)
    OBSERVED(bool, allowsHalfStars, setAllowsHalfStars) // without them a star that is begun is full
    OBSERVED(UIImage, emptyStarImage, setEmptyStarImage)
    OBSERVED(UIImage, halfStarImage, setHalfStarImage) // without it, half of each of the other two
    OBSERVED(UIImage, filledStarImage, setFilledStarImage)
    Q_PROPERTY(double value READ value WRITE setValue NOTIFY valueChanged)
public:
    StarRatingView() : StarRatingView(QRectF()) {}
    explicit StarRatingView(const QRectF& frame);

    double value() const; // within the limits
    void setValue(double value);
    Q_SIGNAL void valueChanged();

    void drawRect(QPainter& painter, const QRectF& rect) override;
    QSizeF intrinsicContentSize() const override;

protected:
    bool beginTracking(UITouch* touch, const UIEvent& event) override;
    bool continueTracking(UITouch* touch, const UIEvent& event) override;

private:
    int starCount() const { return int(maximumValue()); }
    QRectF starRect(int index) const;
    void drawHalfStar(QPainter& painter, const QRectF& rect) const;

    double value_ = 0;
};
