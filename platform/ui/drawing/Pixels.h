#pragma once

#include <QRectF>
#include <QTransform>

// Edges lie on whole pixels: between them a fine line would be two pale ones and a picture blurred. Most
// desktop displays have one pixel a point, where half of all views begin between two.

inline bool isUpright(const QTransform& transform) { return transform.type() <= QTransform::TxScale; }

// Halves go up also above the window and beside it, where qRound turns: rows that meet on one leave no gap.
int nearestPixel(double edge);

// What is thinner than a pixel takes the one that its middle lies in: a line at a row's end stays in the row.
// So does a thin border, and neighbours that share one still do.
QRect pixelsOf(const QRectF& rect, double border = 1);

// The same in the coordinates from which the transform leads to the canvas; turned ones stay as they are.
QRectF onPixels(const QRectF& rect, const QTransform& transform, double border = 0);
double inWholePixels(double lineWidth, const QTransform& transform);
