/*
 * Checks the engine's matrices, rectangle rounding and angles with small numbers that can be
 * followed by hand. Matrices are given as four linear factors followed by the shift in x and y.
 */
#include "engine/base/Geometry.h"

#include <gtest/gtest.h>
#include <numbers>

using namespace engine;

TEST(TransformMatrix, ConcatAppliesTheFirstMatrixFirst) {
    const TransformMatrix scale{2, 0, 0, 2, 0, 0};
    const TransformMatrix move{1, 0, 0, 1, 10, 0};
    TransformMatrix both = scale;
    // The result is also an input, so it must not be overwritten before it is fully used. Scaling
    // (1, 1) gives (2, 2), and moving by 10 gives (12, 2). The other order below gives (11, 1),
    // then (22, 2).
    TransformMatrix::concat(both, move, both);
    Point point{1, 1};
    both.mapPoint(point);
    EXPECT_EQ(point, (Point{12, 2}));

    TransformMatrix::concat(move, scale, both);
    point = {1, 1};
    both.mapPoint(point);
    EXPECT_EQ(point, (Point{22, 2}));
}

TEST(TransformMatrix, InvertsUnlessItFlattens) {
    TransformMatrix inverse;
    // The determinant is 2 * 0.0004 = 0.0008, too near zero to invert, and the result keeps its
    // default value.
    EXPECT_FALSE((TransformMatrix{2, 0, 0, 0.0004f, 0, 0}.invert(inverse)));
    EXPECT_EQ(inverse, TransformMatrix());

    const TransformMatrix matrix{2, 1, -1, 3, 5, 7};
    ASSERT_TRUE(matrix.invert(inverse));
    Point point{3, 4};
    matrix.mapPoint(point);
    inverse.mapPoint(point);
    EXPECT_NEAR(point.x, 3, 1e-5);
    EXPECT_NEAR(point.y, 4, 1e-5);
}

TEST(TransformMatrix, ComesBackFromItsParts) {
    TransformMatrix matrix;
    matrix.setFromParts(2, 0.5, 0.25, 3, 4, 5);
    float scaleX, rotation, skew, scaleY, x, y;
    ASSERT_TRUE(matrix.decompose(scaleX, rotation, skew, scaleY, x, y));
    EXPECT_NEAR(scaleX, 2, 1e-5);
    EXPECT_NEAR(rotation, 0.5, 1e-5);
    EXPECT_NEAR(scaleY, 3, 1e-5);
    EXPECT_EQ(x, 4);
    EXPECT_EQ(y, 5);
    EXPECT_TRUE(matrix.isNonTrivial());
    EXPECT_FALSE((TransformMatrix{1, 0, 0, 1, 5, 5}.isNonTrivial()));
}

TEST(LinearTransform, TellsAFlatMatrixApart) {
    double scaleX, scaleY, skew, rotation;
    EXPECT_TRUE(LinearTransform().decompose(scaleX, scaleY, skew, rotation));
    EXPECT_FALSE((LinearTransform{0, 0, 0, 0}.decompose(scaleX, scaleY, skew, rotation)));
    // Even when it fails, the outputs are set: no scale in x, 1 in y and a quarter turn backwards.
    EXPECT_EQ(scaleX, 0);
    EXPECT_EQ(scaleY, 1);
    EXPECT_DOUBLE_EQ(rotation, -std::numbers::pi / 2);
}

TEST(Geometry, RoundsARectangleWithoutLosingASide) {
    struct Case {
        float left, right, roundedLeft, roundedRight;
    };
    // 0.2 and 0.4 both round to 0, so the right side is pushed to 1 to keep a width. A rectangle
    // with swapped sides stays swapped, from 1 to 0.
    for (const Case& c :
         {Case{0.2f, 0.4f, 0, 1}, {1.6f, 3.2f, 2, 3}, {-0.6f, -0.2f, -1, 0}, {0.4f, 0.2f, 1, 0}}) {
        Rect rect{c.left, 0, c.right, 1};
        roundRectToPixels(rect);
        EXPECT_EQ(rect, (Rect{c.roundedLeft, 0, c.roundedRight, 1})) << c.left;
    }
}

TEST(Geometry, MeasuresSignedAngles) {
    EXPECT_FLOAT_EQ(angleBetween(1, 0, 0, 1), std::numbers::pi_v<float> / 2);
    EXPECT_FLOAT_EQ(angleBetween(1, 0, 0, -1), -std::numbers::pi_v<float> / 2);
    // A vector without length has no direction; the answer is 0, not NaN.
    EXPECT_EQ(angleBetween(0, 0, 1, 0), 0);
}
