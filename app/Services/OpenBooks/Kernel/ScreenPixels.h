#pragma once

#include "engine/base/Geometry.h"
#include "engine/entry/RenderedBitmap.h"

#include <QImage>
#include <QRectF>

// Between the screens' points and the engine's pixels.
QPointF pixelPointFromPoint(QPointF point);
QSizeF pixelSizeFromPoints(QSizeF size);
QSizeF pointSizeFromPixels(QSizeF size);
QRectF pointRectFromPixels(const QRectF& rect);
int pixelsFromPoints(double length);
int pointsFromPixels(double length);

engine::Point enginePoint(QPointF point);
QRectF pointRect(const engine::Rect& rect);
// Null for a bitmap without pixels.
QImage createImageFromPixels(const engine::RenderedBitmap& bitmap);
