#pragma once

#include "app/Reader/Media/ZQModalTransition.h"

// A page grows out of a rectangle of the screen, and shrinks back into it.
class ZQVideoZoomTransition : public ZQModalTransition {
public:
    using ZQModalTransition::ZQModalTransition;

    QPointF initialCenter; // see convertPointFromView
    QRectF initialBounds;

private:
    void performTransition(bool interactive) override;
    bool animatesDismissal() const override { return true; }
    void performDismissingTransition(bool interactive) override;
    void place(const QPointF& center, const QRectF& bounds, const QTransform& transform);
    void moveTo(const QPointF& center, const QRectF& bounds);
};
