#pragma once

#include "platform/ui/UIView.h"

// Shows enlarged what the finger covers. It lies beside the view that it magnifies, in the same coordinates.
class Loupe : public UIView {
    Q_OBJECT
public:
    explicit Loupe(UIView* magnificatedView);

    void updateWithPoint(const QPointF& point);
    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    QPointer<UIView> magnificatedView;
    QPointF focusPoint;
};
