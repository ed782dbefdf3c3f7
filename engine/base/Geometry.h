#pragma once

namespace engine {

struct Point {
    float x = 0, y = 0;
    bool operator==(const Point&) const = default;
};

struct Size {
    float width = 0, height = 0;
};

struct Rect {
    float left = 0, top = 0, right = 0, bottom = 0;

    float width() const { return right - left; }
    float height() const { return bottom - top; }
    Rect moved(float dx, float dy) const { return {left + dx, top + dy, right + dx, bottom + dy}; }
    bool contains(Point p) const { return p.x >= left && p.x < right && p.y >= top && p.y < bottom; }
    bool operator==(const Rect&) const = default;
};

// The turning, stretching and slanting part of a transform, as rows (m00, m01) and (m10, m11).
struct LinearTransform {
    double m00 = 1, m01 = 0, m10 = 0, m11 = 1;

    void setIdentity() { *this = {}; }
    static LinearTransform compose(double scaleX, double scaleY, double skew, double rotation);
    double skewAngle() const;
    // False when the matrix flattens the plane; the parts are then the best that can be told.
    bool decompose(double& scaleX, double& scaleY, double& skew, double& rotation) const;
};

// Maps (x, y) to (a x + c y + tx, b x + d y + ty).
struct TransformMatrix {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    void setFromParts(float scaleX, float rotation, float skew, float scaleY, float translateX,
                      float translateY);
    bool decompose(float& scaleX, float& rotation, float& skew, float& scaleY, float& translateX,
                   float& translateY) const;
    // The result applies the first matrix, then the second; it may be one of the two.
    static void concat(const TransformMatrix& first, const TransformMatrix& second, TransformMatrix& result);
    void mapPoint(Point& point) const;
    // The bounds of the mapped corners.
    Rect mapRect(const Rect& rect) const;
    bool invert(TransformMatrix& result) const;
    // Does more than move.
    bool isNonTrivial() const;
    bool operator==(const TransformMatrix&) const = default;
};

struct CubicBezier {
    Point p0, p1, p2, p3;

    Point pointAt(float t) const;
};

// The signed angle from vector u to vector v, in radians.
float angleBetween(float ux, float uy, float vx, float vy);

// The smallest around both.
Rect united(const Rect& a, const Rect& b);

// Puts the edges in order.
void normalizeRect(Rect& rect);

// Moves the edges to whole units; no side shrinks to nothing.
void roundRectToPixels(Rect& rect);

}
