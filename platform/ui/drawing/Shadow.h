#pragma once

#include <QColor>
#include <QImage>
#include <QPainterPath>

// Soft shadows. What they are made of is kept, so that a shadow on the move costs no more than a picture.
namespace Shadow {
// A blur whose half-strength width is the radius; both in the picture's pixels.
QImage blurred(const QImage& shape, double radius, const QColor& color);

// How far a shadow reaches beyond its shape.
inline double reach(double radius) { return 3 * radius; }

// Parts that lie all within what will be covered are left out.
void drawRoundedRect(QPainter& painter, const QRectF& rect, double cornerRadius, double radius,
                     const QColor& color, double scale, const QRectF& covered);
void drawPath(QPainter& painter, const QPainterPath& path, double radius, const QColor& color, double scale);
}
