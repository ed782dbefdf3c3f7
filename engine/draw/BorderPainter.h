#pragma once

#include "engine/draw/PageCanvas.h"

#include <array>

namespace engine {

class CSSStyle;
struct BorderSide;

// Strokes the four borders of a label's box, each along its own side.
class BorderPainter {
public:
    BorderPainter(PageCanvas& canvas, const BaseLabel& label, const CSSStyle& style, const Rect& rect);
    void draw(int leftOut); // a bit for each side

private:
    enum class Line { Single, Outer, Inner };

    void drawSide(int side);
    void drawLine(int side, Line line, float width);
    std::unique_ptr<IZQOutputPath> linePath(int side, Line line, float width) const;
    void addEndPieces(IZQOutputPath& path, int side, Point start, Point end) const;
    void setUpPen(int side, float width);
    float widthOf(int side) const;

    PageCanvas& canvas;
    const BaseLabel& label;
    const CSSStyle& style;
    Rect box;
    std::array<float, 4> radii; // from the top left corner clockwise
};

}
