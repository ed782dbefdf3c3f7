/*
 * Finds the value between two variants. valueBetween() goes by the type of the target and hands
 * both values to the matching between(); where none matches, the old value stays until part
 * reaches 1. Transforms are first taken apart into TransformParts, so that a turn passes through
 * the angles instead of squeezing the picture.
 */
#include "platform/ui/animation/Interpolation.h"

#include <QColor>
#include <QPainterPath>
#include <QPointF>
#include <QRectF>
#include <QSizeF>
#include <QTransform>

#include <cmath>
#include <numbers>

namespace {
// The part may lie beyond 1, as a swinging spring gives it: from 0 to 100 at 1.1 is 110.
double between(double from, double to, double part) { return from + (to - from) * part; }

QPointF between(const QPointF& from, const QPointF& to, double part) { return from + (to - from) * part; }

QSizeF between(const QSizeF& from, const QSizeF& to, double part) {
    return {between(from.width(), to.width(), part), between(from.height(), to.height(), part)};
}

QRectF between(const QRectF& from, const QRectF& to, double part) {
    return {between(from.topLeft(), to.topLeft(), part), between(from.size(), to.size(), part)};
}

// A colour that comes out of nothing keeps its tone.
QColor between(QColor from, QColor to, double part) {
    const auto clear = [](QColor tone) {
        tone.setAlpha(0);
        return tone;
    };
    // From transparent black to opaque red, half-way is red at half alpha, not a dark red. The
    // start is settled first, because a clear target then takes its tone from it.
    if (!from.isValid() || from.alpha() == 0) from = clear(to);
    if (!to.isValid() || to.alpha() == 0) to = clear(from);
    const auto channel = [part](float a, float b) {
        // An overshoot would leave the range of a channel, and fromRgbF refuses an alpha above 1.
        return std::clamp(float(between(a, b, part)), 0.0f, 1.0f);
    };
    return QColor::fromRgbF(channel(from.redF(), to.redF()), channel(from.greenF(), to.greenF()),
                            channel(from.blueF(), to.blueF()), channel(from.alphaF(), to.alphaF()));
}

QTransform between(const QTransform& from, const QTransform& to, double part) {
    // A transform with perspective does not fit into TransformParts, so it changes at the end.
    if (!from.isAffine() || !to.isAffine()) return part < 1 ? from : to;
    TransformParts a(from), b(to);
    // The shorter way round.
    const double turn = std::remainder(b.rotation - a.rotation, 2 * std::numbers::pi);
    // From 170 to -170 degrees the turn is 20, not -340, so half-way stands at 180.
    a.rotation += turn * part;
    a.moveX = between(a.moveX, b.moveX, part);
    a.moveY = between(a.moveY, b.moveY, part);
    a.scaleX = between(a.scaleX, b.scaleX, part);
    a.scaleY = between(a.scaleY, b.scaleY, part);
    a.skew = between(a.skew, b.skew, part);
    return a.transform();
}

QPainterPath between(const QPainterPath& from, const QPainterPath& to, double part) {
    if (from.elementCount() != to.elementCount()) return part < 1 ? from : to;
    QPainterPath path = from;
    for (int index = 0; index < from.elementCount(); ++index) {
        // Only the positions move; which elements are lines or curves is taken from the start
        // path.
        const QPointF point = between(QPointF(from.elementAt(index)), QPointF(to.elementAt(index)), part);
        path.setElementPositionAt(index, point.x(), point.y());
    }
    return path;
}

template <typename T>
QList<T> between(const QList<T>& from, const QList<T>& to, double part) {
    if (from.size() != to.size()) return part < 1 ? from : to;
    QList<T> list;
    for (int index = 0; index < from.size(); ++index)
        list.append(between(from[index], to[index], part));
    return list;
}

template <typename... Types>
QVariant firstThatFits(const QVariant& from, const QVariant& to, double part) {
    QVariant result;
    const auto tryType = [&](auto example) {
        using T = decltype(example);
        // The target alone decides the type. A start that cannot be converted counts as a default
        // value: from an empty variant to 10.0, half-way is 5.
        if (to.metaType() != QMetaType::fromType<T>()) return false;
        result = QVariant::fromValue(between(from.value<T>(), to.value<T>(), part));
        return true;
    };
    const bool found = (tryType(Types()) || ...);
    return found ? result : part < 1 ? from : to;
}
}

QVariant valueBetween(const QVariant& from, const QVariant& to, double part) {
    // Whole numbers move as doubles, so half-way from 1 to 2 is 1.5.
    if (to.metaType().id() == QMetaType::Int || to.metaType().id() == QMetaType::Float)
        return between(from.toDouble(), to.toDouble(), part);
    return firstThatFits<double, QPointF, QTransform, QRectF, QSizeF, QColor, QPainterPath, QList<QColor>,
                         QList<double>>(from, to, part);
}

// The angle and scaleX come from where the x axis lands, scaleY from the determinant. A mirroring
// therefore shows as a negative scaleY: scale (-1, 1) becomes half a turn with scaleY -1.
TransformParts::TransformParts(const QTransform& transform) {
    moveX = transform.dx();
    moveY = transform.dy();
    const double a = transform.m11(), b = transform.m12(), c = transform.m21(), d = transform.m22();
    scaleX = std::hypot(a, b);
    // An x axis shrunk to nothing has no angle, and the divisions below would be by zero.
    if (scaleX == 0) {
        scaleY = std::hypot(c, d);
        return;
    }
    rotation = std::atan2(b, a);
    scaleY = (a * d - b * c) / scaleX;
    skew = (a * c + b * d) / (scaleX * scaleX);
}

QTransform TransformParts::transform() const {
    QTransform result;
    result.translate(moveX, moveY);
    result.rotateRadians(rotation);
    QTransform inner(scaleX, 0, skew * scaleX, scaleY, 0, 0);
    // In Qt the left factor is applied first, so the scale and skew come before the turn and the
    // move.
    return inner * result;
}
