/*
 * Reads small SVG drawings through a BookReader and checks the labels that come out: path
 * segments, bounds, paint, links, transforms, sizes and outlines. A test hands markup to `read()`
 * or `readShape()`, which build a new reader and return a reference to a label found through it.
 * The next call of either replaces that reader, so a label must be used before another drawing is
 * read. The tests with tables pair markup with the expected result and print the markup when a
 * case fails.
 */
#include "engine/svg/CSVGLabel.h"

#include "engine/canvas/COutputPath.h"
#include "engine/css/CSSStyle.h"
#include "engine/svg/CSVGPathLabel.h"
#include "tests/engine/readers/DocumentOutline.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

// The first shape of a drawing; its reader lives as long as the test.
class SVGLabelTest : public testing::Test {
protected:
    // Drops the reader of the previous call. The result of the search is dereferenced and cast
    // without a check, so the drawing must contain an `svg` element.
    const CSVGLabel& read(const std::string& drawing) {
        reader = std::make_unique<BookReader>();
        reader->openBuffer(makeDocument(drawing), "/book.epub:text/one.xhtml");
        return static_cast<const CSVGLabel&>(*findLabel(*reader, TagKind::Svg));
    }
    // Takes the last child of the drawing, so of several siblings only the last one would be
    // returned, and it has to be a shape for the cast to hold.
    const CSVGShapeLabel& readShape(const std::string& shape) {
        const CSVGLabel& drawing = read("<svg>" + shape + "</svg>");
        return static_cast<const CSVGShapeLabel&>(*drawing.getChildren().back());
    }
    // Writes a path as letters and points, so that "M0 0Q5 5 10 0" becomes "M(0 0)Q(5 5)(10 0)".
    // The data goes between single quotes and must hold none itself.
    std::string segmentsOf(const std::string& data) {
        std::string text;
        const auto& path = static_cast<const CSVGPathLabel&>(readShape("<path d='" + data + "'/>"));
        for (const CSVGPathLabel::Segment& segment : path.getSegments()) {
            // The kind is an index into this string, so the order of the enum's values matters
            // here.
            text += "MLCQZ"[segment.kind];
            if (segment.kind == CSVGPathLabel::Segment::Close) continue;
            // Close has already been skipped, so the kinds from Cubic upwards are the two sorts of
            // curve.
            bool isCurve = segment.kind >= CSVGPathLabel::Segment::Cubic;
            if (isCurve) text += pointText(segment.control1);
            // A quadratic curve has a single control point, kept in `control1`.
            if (segment.kind == CSVGPathLabel::Segment::Cubic) text += pointText(segment.control2);
            text += pointText(segment.end);
        }
        return text;
    }
    // Cuts the fraction off towards zero, which keeps the control points of arcs short: (20, 4.48)
    // is written as "(20 4)".
    static std::string pointText(Point point) {
        return "(" + std::to_string(static_cast<int>(point.x)) + " " +
               std::to_string(static_cast<int>(point.y)) + ")";
    }

    std::unique_ptr<BookReader> reader;
};

TEST_F(SVGLabelTest, ReadsPaths) {
    // Relative commands start from the current point, and closing moves it back to the start:
    // after "m1 1 2 2z" a further "m1 1" lands on (2 2). S and T mirror the last control point, so
    // (10 0) mirrored at (10 10) gives (10 20); without a curve before it, S uses the current
    // point. The flags of an arc are single digits, so "0 0120 10" reads as 0, 0, 1, 20, 10. An
    // arc without a radius becomes a line, and a missing number counts as 0.
    const std::pair<const char*, const char*> cases[] = {
        {"M10-5", "M(10 -5)"},
        {"m 1 1 l 2 2", "M(1 1)L(3 3)"},
        {"M0,0v10h5", "M(0 0)L(0 10)L(5 10)"},
        {"M 10 10 L 20 20 30 30", "M(10 10)L(20 20)L(30 30)"},
        {"m1 1 2 2zm1 1", "M(1 1)L(3 3)ZM(2 2)"},
        {"M1e1 1e-9", "M(10 0)"},
        {"m10 10 5 5-1-1", "M(10 10)L(15 15)L(14 14)"},
        {"M0 0h10 10V5", "M(0 0)L(10 0)L(20 0)L(20 5)"},
        {"M5 5h5zl1 1", "M(5 5)L(10 5)ZL(6 6)"},
        {"M1e1 0L2e-1 5", "M(10 0)L(0 5)"},
        {"M10 0A10 10 0 0120 10", "M(10 0)C(15 0)(20 4)(20 10)"},
        {"M0 0A0 5 0 0 1 9 9", "M(0 0)L(9 9)"},
        {"M0 0C 0 0 10 0 10 10 S 20 20 20 10", "M(0 0)C(0 0)(10 0)(10 10)C(10 20)(20 20)(20 10)"},
        {"M0 0Q5 5 10 0t10 0", "M(0 0)Q(5 5)(10 0)Q(15 -5)(20 0)"},
        {"M5 5S1 1 2 2Z", "M(5 5)C(5 5)(1 1)(2 2)Z"},
        {"M0 0A5 5 0 0 1 0 0L3 3", "M(0 0)L(0 0)L(3 3)"},
        {"ZM1", "M(1 0)"},
        {"M-inf 1", "M(1 0)"},
    };
    for (const auto& [data, segments] : cases)
        EXPECT_EQ(segmentsOf(data), segments) << data;
}

TEST_F(SVGLabelTest, KnowsWhatItsShapesCover) {
    // Bounds are left, top, right and bottom, so a width of 10 at x 1 ends at 11. The stroke of
    // the line widens its box by the full 2 on each side, not by half of it.
    const std::pair<const char*, Rect> cases[] = {
        {"<rect x='1' y='2' width='10' height='20'/>", {1, 2, 11, 22}},
        {"<circle r='5' cx='10' cy='10'/>", {5, 5, 15, 15}},
        {"<ellipse rx='5' ry='2' cx='10' cy='10'/>", {5, 8, 15, 12}},
        {"<line x1='10' y1='10' x2='20' y2='10' stroke-width='2'/>", {8, 8, 22, 12}},
        {"<polyline points='5,5 1,9 7,2'/>", {1, 2, 7, 9}},
        {"<path d='M5 5 L8 1'/>", {5, 1, 8, 5}},
        {"<image x='1' y='2' width='3' height='4'/>", {1, 2, 4, 6}},
    };
    for (const auto& [shape, bounds] : cases)
        EXPECT_EQ(readShape(shape).getBounds(), bounds) << shape;
    // The union of (5, 0, 10, 5) and (-1, -1, 1, 1).
    EXPECT_EQ(read("<svg><rect x='5' width='5' height='5'/><circle r='1'/></svg>").getContentBounds(),
              Rect(-1, -1, 10, 5));
}

TEST_F(SVGLabelTest, ReadsPaint) {
    auto fillOf = [this](const std::string& attributes) {
        CSVGShapeLabel::Paint fill = readShape("<rect " + attributes + "/>").getFill();
        return std::tuple(fill.isOn, fill.colour, fill.opacity);
    };
    // Without any attributes a shape is filled with opaque black.
    EXPECT_EQ(fillOf(""), std::tuple(true, 0, 1.0f));
    EXPECT_EQ(fillOf("fill='red' fill-opacity='0.5'"), std::tuple(true, 0xFF0000, 0.5f));
    // A style beats the attribute of the same name, and the opacity of the whole shape ends up in
    // that of the fill.
    EXPECT_EQ(fillOf("fill='red' style='fill: #00FF00; opacity: 0.5'"), std::tuple(true, 0xFF00, 0.5f));
    EXPECT_EQ(fillOf("style='opacity: 0.5' opacity='0.25'"), std::tuple(true, 0, 0.5f));
    // The colour behind a reference is the one that is used.
    EXPECT_EQ(fillOf("fill='url(#g) lime'"), std::tuple(true, 0xFF00, 1.0f));
    // Values that can't be read leave the defaults in place.
    EXPECT_EQ(fillOf("fill='nocolour' fill-opacity='x'"), std::tuple(true, 0, 1.0f));
    // Setting another property of the fill must not switch it on again.
    EXPECT_FALSE(std::get<0>(fillOf("fill='none' style='fill-opacity: 1'")));
    const CSVGShapeLabel& shape = readShape("<rect stroke='blue' stroke-width='3px'/>");
    EXPECT_TRUE(shape.getStroke().isOn);
    EXPECT_EQ(shape.getStrokeWidth(), 3);
}

TEST_F(SVGLabelTest, PassesPaintOnToItsShapes) {
    // Each drawing must leave its rectangle unfilled, with a red stroke of width 3. The paint
    // comes from attributes of outer elements or from style rules, and a rule for the class beats
    // the rectangle's own `fill='blue'`.
    const char* drawings[] = {
        "<svg fill='none' stroke='red' stroke-width='3'><g><g><rect/></g></g></svg>",
        "<svg><g fill='none' stroke='red' stroke-width='3'><g><rect fill-opacity='1'/></g></g></svg>",
        "<svg><style>.k{fill:none;stroke:red;stroke-width:3}</style><rect class='k' fill='blue'/></svg>",
        "<svg><defs><style>.k { fill: none; stroke: red; stroke-width: 3 }</style></defs>"
        "<g><g class='k'><rect/></g></g></svg>",
        "<svg><style>g g{fill:none;stroke:red;stroke-width:3}</style><g><g><rect/></g></g></svg>",
        "<svg><style>svg{fill:none;stroke:red;stroke-width:3}</style><rect/></svg>",
    };
    for (const char* drawing : drawings) {
        read(drawing);
        // The rectangle lies at a different depth in each drawing, so it is searched for by kind
        // and not taken from the children.
        const auto& shape = static_cast<const CSVGShapeLabel&>(*findLabel(*reader, TagKind::SvgRect));
        EXPECT_FALSE(shape.getFill().isOn) << drawing;
        EXPECT_TRUE(shape.getStroke().isOn) << drawing;
        EXPECT_EQ(shape.getStroke().colour, 0xFF0000) << drawing;
        EXPECT_EQ(shape.getStrokeWidth(), 3) << drawing;
    }
    // A style sheet inside a drawing leaves the page's text alone: the colour stays at -1.
    read("<svg><style>p{color:red}</style><rect/></svg><p>text</p>");
    EXPECT_EQ(findLabel(*reader, TagKind::P)->getComputedStyle()->color, -1);
}

TEST_F(SVGLabelTest, FindsWhatItUses) {
    // The target lies two levels down in `defs`, and the `use` element is the last child.
    const CSVGLabel& drawing = read("<svg><defs>a<g><path id='p'/></g></defs><use xlink:href='#p'/></svg>");
    const BaseLabel* used = drawing.findUsed(*drawing.getChildren().back());
    ASSERT_TRUE(used);
    EXPECT_EQ(used->getKind(), TagKind::SvgPath);
    EXPECT_TRUE(drawing.hasShapes());
    // One element is the drawing, the other stands for the letter in `defs`.
    EXPECT_EQ(reader->getElements().size(), 2u) << "hidden text keeps its place";
    // Web pages keep the letters of all formulas in one place.
    EXPECT_TRUE(read("<svg><use xlink:href='#p'/></svg><svg><defs><path id='p'/></defs></svg>").hasShapes());
}

TEST_F(SVGLabelTest, HidesWhatItsOwnWordsRepeat) {
    read("<svg><rect/><switch><foreignObject><p>ab</p></foreignObject><text>ab</text></switch></svg>");
    // The drawing, two letters, the line end and two letters again make 6. The first copy starts
    // at 1 and is empty, the second starts at 4 and is shown.
    EXPECT_EQ(reader->getElements().size(), 6u) << "both, and the place of the line end between them";
    EXPECT_FALSE(reader->getElement(1));
    EXPECT_TRUE(reader->getElement(4));
}

TEST_F(SVGLabelTest, ReadsTransforms) {
    // Each transform is applied to (1, 1). The last in a list acts first: scaling by 2 gives (2,
    // 2), then moving by 10 gives (12, 2). A missing second number of `translate` counts as 0.
    const std::pair<const char*, Point> cases[] = {
        {"translate(5)", {6, 1}}, {"scale(2 3)", {2, 3}},      {"translate(10 0), scale(2)", {12, 2}},
        {"rotate(90)", {-1, 1}},  {"rotate(180 5 5)", {9, 9}}, {"matrix(1 0 0 1 3 4)", {4, 5}},
        {"spin(3)", {1, 1}},
    };
    for (const auto& [text, expected] : cases) {
        const std::string shape = "<rect transform='" + std::string(text) + "'/>";
        Point point{1, 1};
        // An unknown function yields no transform, which is taken here as one that changes
        // nothing.
        getDrawnTransform(readShape(shape)).value_or(TransformMatrix()).mapPoint(point);
        EXPECT_NEAR(point.x, expected.x, 0.001f) << text;
        EXPECT_NEAR(point.y, expected.y, 0.001f) << text;
    }
}

TEST_F(SVGLabelTest, ReadsListsOfTransforms) {
    // Scaling gives (2, 0), the quarter turn (0, 2) and the move (10, 22).
    Point point{1, 0};
    getDrawnTransform(readShape("<rect transform='translate(10, 20) rotate(90) scale(2)'/>"))
        ->mapPoint(point);
    EXPECT_NEAR(point.x, 10, 0.001);
    EXPECT_NEAR(point.y, 22, 0.001);
    // Tells "no transform" apart from one that changes nothing, which the test above can't.
    EXPECT_FALSE(getDrawnTransform(readShape("<rect transform='turn(9)'/>")));
}

TEST_F(SVGLabelTest, IsAsLargeAsItSays) {
    // Sizes are asked for with 400 by 600 to spare. Half of 400 is 200, a view box that fits gives
    // its own size, and one that is too large in both directions takes all the room without
    // keeping its proportions.
    const std::tuple<const char*, float, float> cases[] = {
        {"width='50%' height='300'", 200, 300},
        {"viewBox='0 0 200 100'", 200, 100},
        {"viewBox='10,10,200,100'", 200, 100},
        {"viewBox='0 0 900 700'", 400, 600},
        {"", 400, 600},
    };
    for (const auto& [attributes, width, height] : cases) {
        const CSVGLabel& drawing = read("<svg " + std::string(attributes) + "><rect/></svg>");
        EXPECT_EQ(drawing.getWidth(400), width) << attributes;
        EXPECT_EQ(drawing.getHeight(600), height) << attributes;
    }
}

TEST_F(SVGLabelTest, OutlinesEveryShape) {
    // The points lie where a cruder outline would miss them: (10, 2) is above the chord of the arc
    // at y 10, and (18, 3) is close to a corner of the triangle. The point (25, 19) lies outside
    // of each shape.
    const std::pair<const char*, Point> insideOf[] = {
        {"<rect width='20' height='20'/>", {1, 1}},
        {"<rect width='20' height='20' rx='9' ry='9'/>", {10, 2}},
        {"<circle r='10' cx='10' cy='10'/>", {10, 1}},
        {"<ellipse rx='10' ry='5' cx='10' cy='10'/>", {1, 10}},
        {"<polygon points='0,0 20,0 20,20'/>", {18, 3}},
        {"<path d='M0 0H20V20Z'/>", {18, 3}},
        {"<path d='M0 10A10 10 0 0 1 20 10Z'/>", {10, 2}},
        {"<path d='M0 10a10 10 0 0120 0Z'/>", {10, 2}},
    };
    for (const auto& [shape, inside] : insideOf) {
        COutputPath path;
        EXPECT_TRUE(readShape(shape).addToPath(path)) << shape;
        EXPECT_TRUE(path.containsPoint(inside.x, inside.y)) << shape;
        EXPECT_FALSE(path.containsPoint(25, 19)) << shape;
    }
    COutputPath path;
    // Without points there is nothing to add, and the result says so.
    EXPECT_FALSE(readShape("<polyline/>").addToPath(path));
}

TEST_F(SVGLabelTest, ShowsAFramedPictureAsAPicture) {
    // The picture fills the view box, and a title beside it doesn't count as content. The drawings
    // below stay drawings: the picture covers half the box, has a neighbour, or names no file.
    read("<svg viewBox='0 0 60 80'><title>t</title><image width='60' height='80' xlink:href='a.png'/></svg>");
    EXPECT_EQ(reader->getElement(0)->getType(), ElementType::Image);
    for (const char* drawing :
         {"<svg viewBox='0 0 60 80'><image width='30' height='80' xlink:href='a.png'/></svg>",
          "<svg><image xlink:href='a.png'/><rect/></svg>", "<svg><image/></svg>"}) {
        read(drawing);
        EXPECT_EQ(reader->getElement(0)->getType(), ElementType::SVG) << drawing;
    }
}

}
}
