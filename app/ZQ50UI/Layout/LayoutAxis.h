#pragma once

#include "app/ZQ50UI/Layout/LayoutParams.h"

// A stretch of an axis.
struct LayoutSpan {
    double start = 0;
    double length = 0;
};

// Reads the horizontal or the vertical half of things, so that each rule is written once.
struct LayoutAxis {
    bool isVertical;

    LayoutAxis other() const { return {!isVertical}; }

    double of(const QPointF& point) const { return isVertical ? point.y() : point.x(); }
    double of(const QSizeF& size) const { return isVertical ? size.height() : size.width(); }
    double before(const UIEdgeInsets& insets) const { return isVertical ? insets.top() : insets.left(); }
    double around(const UIEdgeInsets& insets) const {
        return before(insets) + (isVertical ? insets.bottom() : insets.right());
    }
    int fillMode(const LayoutParams& params) const {
        return isVertical ? params.heightFillMode : params.widthFillMode;
    }

    // A container's room inside its padding.
    LayoutSpan content(UIView& container) const {
        const UIEdgeInsets& padding = layoutParams(&container).padding;
        return {before(padding), of(container.frame().size()) - around(padding)};
    }

    QRectF rect(const LayoutSpan& along, const LayoutSpan& across) const {
        return isVertical ? QRectF(across.start, along.start, across.length, along.length)
                          : QRectF(along.start, across.start, along.length, across.length);
    }
};
