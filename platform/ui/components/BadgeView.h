#pragma once

#include "platform/ui/UILabel.h"

// A small count in a pill, on an edge or a corner of the view that it is added to. Without a text it is not
// seen.
class BadgeView : public UILabel {
    Q_OBJECT
public:
    enum Alignment {
        TopLeft = 1,
        TopRight,
        TopCenter,
        CenterLeft,
        CenterRight,
        BottomLeft,
        BottomRight,
        BottomCenter,
        Center
    };
    Q_ENUM(Alignment)

    explicit BadgeView(UIView* parent, Alignment alignment = TopRight);

    Alignment alignment() const { return place; }
    void setAlignment(Alignment alignment);

    void setLeastSide(double side);

    // From now on the user can tap it or drag it away; its owner then takes the count away.
    void makeDismissible();
    Q_SIGNAL void dismissed();

    void setText(const QString& text) override;
    void setFont(const UIFont& font) override;
    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    void settle();
    void followDrag(UIGestureRecognizer& gesture);

    Alignment place;
    double leastSide = 15;
};
