/*
 * Builds, splits, joins and inverts planar transforms, and rounds or joins rectangles for drawing.
 * TransformMatrix works in float but hands its building and splitting to LinearTransform, which
 * computes in double; a, b, c, d there become the rows m00, m01, m10, m11. Translation stays
 * outside that step and is carried over unchanged. Nothing is shared between calls, and flat or
 * near-flat matrices are reported by a false answer.
 */
#include "engine/base/Geometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace engine {

namespace {

constexpr float tolerance = 0.001f;
constexpr double rightAngle = std::numbers::pi / 2;

// Halves go away from zero, and the extra 0.001 takes in values just short of a half: 2.4995 gives
// 3, -2.5 gives -3.
float roundEdge(float v) { return std::trunc(v < 0 ? v - 0.501f : v + 0.501f); }

void roundSide(float& first, float& second) {
    const float roundedFirst = roundEdge(first);
    const float roundedSecond = roundEdge(second);
    if (roundedFirst != roundedSecond) {
        first = roundedFirst;
        second = roundedSecond;
        return;
    }
    const float middle = (first + second) * 0.5f;
    // Truncation goes towards zero, so a negative middle is first moved down by one to act like a
    // floor: -0.3 gives -1.
    const float low = std::trunc(middle < 0 ? middle + tolerance - 1 : middle + tolerance);
    const bool ordered = first <= second;
    first = ordered ? low : low + 1;
    second = ordered ? low + 1 : low;
}

// The curve as a polynomial in t, evaluated from the highest power inwards; t = 0 gives v0, t = 1
// gives v3.
float bezierCoordinate(float v0, float v1, float v2, float v3, float t) {
    const float c = 3 * (v1 - v0);
    const float b = 3 * (v2 - v1) - c;
    const float a = v3 - v0 - c - b;
    return v0 + t * (c + t * (b + t * a));
}

}

// Scales first, then slants x by y times tan(skew), then rotates.
LinearTransform LinearTransform::compose(double scaleX, double scaleY, double skew, double rotation) {
    const double cosine = std::cos(rotation);
    const double sine = std::sin(rotation);
    const double slant = std::tan(skew);
    return {cosine * scaleX, sine * scaleX, scaleY * (cosine * slant - sine),
            scaleY * (sine * slant + cosine)};
}

// The product of the two rows divided by the determinant is the tangent that `compose` put in.
double LinearTransform::skewAngle() const {
    const double determinant = m00 * m11 - m01 * m10;
    if (determinant == 0) return rightAngle;
    return std::atan((m00 * m10 + m01 * m11) / determinant);
}

// scaleX is a length and so not negative; a mirroring shows as a negative scaleY. Mirroring x
// alone comes out as scaleX 1, scaleY -1 and half a turn.
bool LinearTransform::decompose(double& scaleX, double& scaleY, double& skew, double& rotation) const {
    scaleX = std::sqrt(m00 * m00 + m01 * m01);
    skew = 0;
    if (scaleX == 0) {
        scaleY = 1;
        // With the first row zero, only the second tells a direction; it is the turned y axis, a
        // quarter turn ahead of the rotation.
        rotation = std::atan2(m11, m10) - rightAngle;
        return false;
    }
    rotation = std::atan2(m01, m00);
    scaleY = (m00 * m11 - m01 * m10) / scaleX;
    if (scaleY == 0) return false;
    skew = skewAngle();
    return true;
}

void TransformMatrix::setFromParts(float scaleX, float rotation, float skew, float scaleY, float translateX,
                                   float translateY) {
    const LinearTransform linear = LinearTransform::compose(scaleX, scaleY, skew, rotation);
    *this = {float(linear.m00), float(linear.m01), float(linear.m10),
             float(linear.m11), translateX,        translateY};
}

bool TransformMatrix::decompose(float& scaleX, float& rotation, float& skew, float& scaleY, float& translateX,
                                float& translateY) const {
    double sx, sy, k, angle;
    const bool complete = LinearTransform{a, b, c, d}.decompose(sx, sy, k, angle);
    scaleX = float(sx);
    rotation = float(angle);
    skew = float(k);
    scaleY = float(sy);
    translateX = tx;
    translateY = ty;
    return complete;
}

void TransformMatrix::concat(const TransformMatrix& first, const TransformMatrix& second,
                             TransformMatrix& result) {
    // All six values are computed before the assignment, which is what lets the result be one of
    // the operands.
    result = {first.a * second.a + first.b * second.c,
              first.a * second.b + first.b * second.d,
              first.c * second.a + first.d * second.c,
              first.c * second.b + first.d * second.d,
              first.tx * second.a + first.ty * second.c + second.tx,
              first.tx * second.b + first.ty * second.d + second.ty};
}

void TransformMatrix::mapPoint(Point& point) const {
    point = {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty};
}

Rect TransformMatrix::mapRect(const Rect& rect) const {
    Point first{rect.left, rect.top}, last{rect.right, rect.bottom};
    mapPoint(first);
    mapPoint(last);
    Rect bounds{std::min(first.x, last.x), std::min(first.y, last.y), std::max(first.x, last.x),
                std::max(first.y, last.y)};
    // Without turning or slanting two opposite corners settle the bounds; otherwise the other two
    // can reach further out.
    if (b == 0 && c == 0) return bounds;
    for (Point corner : {Point{rect.right, rect.top}, {rect.left, rect.bottom}}) {
        mapPoint(corner);
        bounds = {std::min(bounds.left, corner.x), std::min(bounds.top, corner.y),
                  std::max(bounds.right, corner.x), std::max(bounds.bottom, corner.y)};
    }
    return bounds;
}

bool TransformMatrix::invert(TransformMatrix& result) const {
    const float determinant = a * d - b * c;
    // Written as a negation so that a NaN determinant is refused too. The result is then left
    // untouched.
    if (!(std::abs(determinant) >= tolerance)) return false;
    result = {d / determinant,
              -b / determinant,
              -c / determinant,
              a / determinant,
              (c * ty - d * tx) / determinant,
              (b * tx - a * ty) / determinant};
    return true;
}

bool TransformMatrix::isNonTrivial() const {
    return !(std::abs(b) < tolerance && std::abs(c) < tolerance && std::abs(a - 1) <= tolerance &&
             std::abs(d - 1) <= tolerance);
}

Point CubicBezier::pointAt(float t) const {
    return {bezierCoordinate(p0.x, p1.x, p2.x, p3.x, t), bezierCoordinate(p0.y, p1.y, p2.y, p3.y, t)};
}

float angleBetween(float ux, float uy, float vx, float vy) {
    const float lengths = std::sqrt((ux * ux + uy * uy) * (vx * vx + vy * vy));
    if (lengths == 0) return 0;
    // Rounding can push the quotient slightly past 1, where acos would give NaN.
    const float angle = std::acos(std::clamp((ux * vx + uy * vy) / lengths, -1.0f, 1.0f));
    // The cross product gives the sign: from (1, 0) to (0, 1) is plus a quarter turn, to (0, -1)
    // minus one.
    return ux * vy - uy * vx < 0 ? -angle : angle;
}

// An empty rectangle counts with its edges too: a default one joined with 5, 5, 8, 8 gives 0, 0,
// 8, 8.
Rect united(const Rect& a, const Rect& b) {
    return {std::min(a.left, b.left), std::min(a.top, b.top), std::max(a.right, b.right),
            std::max(a.bottom, b.bottom)};
}

void normalizeRect(Rect& rect) {
    if (rect.left > rect.right) std::swap(rect.left, rect.right);
    if (rect.top > rect.bottom) std::swap(rect.top, rect.bottom);
}

void roundRectToPixels(Rect& rect) {
    roundSide(rect.left, rect.right);
    roundSide(rect.top, rect.bottom);
}

}
