#pragma once

#include "engine/draw/BoxPainter.h"
#include "engine/svg/CSVGShapeLabel.h"

#include <optional>

namespace engine {

class BaseElement;
class CSVGLabel;

// Paints the drawings in the text: shapes, outlines and the pictures among them.
class DrawingPainter {
public:
    DrawingPainter(PageCanvas& canvas, BoxPainter& boxes) : canvas(canvas), boxes(boxes) {}

    void drawElement(const BaseElement& element, const Rect& place);

private:
    void drawChildren(const BaseLabel& label);
    void drawPart(const BaseLabel& part);
    void drawPicture(const CSVGImageLabel& picture);
    void drawUsed(const BaseLabel& use);
    void drawShape(const CSVGShapeLabel& shape);
    void drawLine(const CSVGShapeLabel& shape, const IZQOutputPath& path);
    void drawMarkers(const CSVGShapeLabel& shape, const IZQOutputPath& path);
    void clipTo(const std::string& id, const BaseLabel& part);
    // False when the paint is none.
    bool fillWithPattern(const std::string& id, const Rect& bounds, const IZQOutputPath& area);
    bool fillWithGradient(const CSVGShapeLabel::Paint& paint, const Rect& bounds, const IZQOutputPath& area);
    std::optional<uint32_t> colourOf(const CSVGShapeLabel::Paint& paint) const;

    PageCanvas& canvas;
    BoxPainter& boxes;
    const CSVGLabel* drawing = nullptr;
    bool isTurned = false;          // from light to dark
    const CSSStyle* user = nullptr; // of the tag that refers to what is drawn
    int usedCount = 0, usedDepth = 0;
};

}
