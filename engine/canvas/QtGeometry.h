/*
 * Converts the engine's geometry and colours to Qt's types, and rectangles back as well.
 */
#pragma once

#include "engine/base/Geometry.h"

#include <QColor>
#include <QPointF>
#include <QRectF>
#include <QTransform>

// The engine's plain values as those of the raster painter.
namespace engine {

inline QPointF toQt(Point point) { return {point.x, point.y}; }
inline QRectF toQt(const Rect& rect) {
    // Edges in the wrong order are swapped, so that Qt gets no negative width or height.
    return QRectF(QPointF(rect.left, rect.top), QPointF(rect.right, rect.bottom)).normalized();
}
inline QTransform toQt(const TransformMatrix& m) { return {m.a, m.b, m.c, m.d, m.tx, m.ty}; }
// The highest byte is the opacity: 0x80FF0000 is a half transparent red.
inline QColor toQt(uint32_t colour) { return QColor::fromRgba(colour); }
inline Rect fromQt(const QRectF& rect) {
    return {static_cast<float>(rect.left()), static_cast<float>(rect.top()), static_cast<float>(rect.right()),
            static_cast<float>(rect.bottom())};
}

}
