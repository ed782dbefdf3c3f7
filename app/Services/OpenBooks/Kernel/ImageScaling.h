#pragma once

#include <QColor>
#include <QImage>

// Pictures of exactly the size asked for, one pixel a point.
QImage imageWithColor(const QColor& color, QSizeF size); // null for a size of 0 × 0
QImage scaleToSize(const QImage& image, QSizeF size);    // stretched
QImage scaleTo(const QImage& image, QSizeF size);        // in the middle, with its proportions
