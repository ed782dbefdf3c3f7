#pragma once

#include <QMarginsF>
#include <QPointF>
#include <QRectF>
#include <QSizeF>
#include <QTransform>

// Distances from the edges of a rectangle inwards.
using UIEdgeInsets = QMarginsF;

// In the order in which the platform names them; QMarginsF itself begins with the left edge.
inline UIEdgeInsets makeInsets(qreal top, qreal left, qreal bottom, qreal right) {
    return UIEdgeInsets(left, top, right, bottom);
}

inline QRectF insetRect(const QRectF& rect, const UIEdgeInsets& insets) {
    return rect.marginsRemoved(insets);
}

// "No natural measure in this direction".
inline constexpr qreal noIntrinsicMetric = -1;
