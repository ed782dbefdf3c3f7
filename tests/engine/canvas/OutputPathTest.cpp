/*
 * Checks the paths, pens and clip regions that the engine draws with. Paths are built by calls and
 * read back as flattened points or bounds; pens and regions are asked for the values they derive
 * from their settings.
 */
#include "engine/canvas/COutputPath.h"
#include "engine/canvas/COutputPen.h"
#include "engine/canvas/COutputRegion.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

std::vector<Point> pointsOf(const IZQOutputPath& path) {
    std::vector<Point> points;
    std::vector<int> starts;
    path.getPolygons(1, points, starts);
    return points;
}

TEST(OutputPath, JoinsLinesToTheOpenFigure) {
    COutputPath path;
    path.addLine(0, 0, 10, 0);
    path.addLine(10, 0, 10, 10);
    // Starts away from the last point (10, 10), yet opens no new figure: a joining line leads to
    // (20, 10). Starts that equal the last point aren't repeated, so three lines give five points.
    path.addLine(20, 10, 30, 10);
    EXPECT_EQ(pointsOf(path), (std::vector<Point>{{0, 0}, {10, 0}, {10, 10}, {20, 10}, {30, 10}}));
}

TEST(OutputPath, Reverses) {
    COutputPath path;
    path.moveTo(0, 0);
    path.lineTo(10, 0);
    path.lineTo(10, 10);
    path.reverse();
    EXPECT_EQ(pointsOf(path), (std::vector<Point>{{10, 10}, {10, 0}, {0, 0}}));
}

TEST(OutputPath, SnapsOnlyRectanglesToPixels) {
    COutputPath path;
    path.moveTo(0.2f, 0.2f);
    path.lineTo(10.7f, 0.2f);
    path.lineTo(10.7f, 5.5f);
    path.lineTo(0.2f, 5.5f);
    path.closeFigure();
    // 0.2 goes to 0, 10.7 to 11 and 5.5 up to 6.
    EXPECT_TRUE(path.snapRectangle());
    Rect bounds;
    EXPECT_TRUE(path.getBounds(0, bounds));
    EXPECT_EQ(bounds, (Rect{0, 0, 11, 6}));

    COutputPath triangle;
    triangle.moveTo(0, 0);
    triangle.lineTo(10, 0);
    triangle.lineTo(0, 10);
    triangle.closeFigure();
    EXPECT_FALSE(triangle.snapRectangle());
}

TEST(OutputPath, AnArcFollowsTheEllipseTowardsTheYAxis) {
    COutputPath path;
    // The centre is (50, 50) and y grows downwards, so 90 degrees ends at the bottom, (50, 100).
    path.addArc({0, 0, 100, 100}, 0, 90, nullptr);
    Point last = path.getLastPoint();
    EXPECT_NEAR(last.x, 50, 0.01);
    EXPECT_NEAR(last.y, 100, 0.01);
}

TEST(OutputPen, StrokesNoThinnerThanVisible) {
    COutputPen pen;
    pen.setWidth(0.2f);
    EXPECT_FLOAT_EQ(pen.getStrokeWidth(), 0.75f);
    pen.setWidth(2);
    // The sign is dropped and the zero scale doesn't win: 2 * 3 = 6.
    pen.setScale(0, -3);
    EXPECT_FLOAT_EQ(pen.getStrokeWidth(), 6);
}

TEST(OutputPen, DashesOnlyWhenAsked) {
    COutputPen pen;
    // A pattern alone leaves the line solid until the style asks for dashes. The dash of length 0
    // then becomes 0.5, so that something shows.
    pen.setDashPattern(std::array{0.0f, 10.0f}.data(), 2, 0);
    EXPECT_EQ(pen.toQPen().style(), Qt::SolidLine);
    pen.setDashStyle(IZQOutputPen::Dashed);
    EXPECT_EQ(pen.toQPen().dashPattern(), (QList<qreal>{0.5, 10}));
}

TEST(OutputRegion, CountsWholePixels) {
    COutputRegion region;
    EXPECT_EQ(region.getBounds(), (Rect{0, 0, -1, -1}));
    // Left and right are swapped and 10.5 isn't whole: the sides are put in order and widened to 0
    // and 11. The right edge is outside, so x = 11 isn't contained.
    region.intersectRect({10.5f, 0, 0, 20});
    EXPECT_EQ(region.getBounds(), (Rect{0, 0, 11, 20}));
    EXPECT_TRUE(region.containsRect({1, 1, 11, 20}));
    EXPECT_FALSE(region.containsPoint(11, 5));
}

}

}
