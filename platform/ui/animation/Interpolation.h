#pragma once

#include <QVariant>

// The value a part of the way between two: numbers, points, sizes, rectangles, transforms, colours, paths of
// the same build, and lists of them. Whatever has nothing in between changes at once.
QVariant valueBetween(const QVariant& from, const QVariant& to, double part);

// A transform taken apart: scale, then turn, then move.
struct TransformParts {
    explicit TransformParts(const QTransform& transform);
    QTransform transform() const;

    double moveX = 0, moveY = 0;
    double rotation = 0; // radians
    double scaleX = 1, scaleY = 1;
    double skew = 0;
};
