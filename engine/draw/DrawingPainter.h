#pragma once

#include "engine/draw/BoxPainter.h"

namespace engine {

class BaseElement;
class CSVGLabel;
class CSVGShapeLabel;

// Paints the drawings in the text: shapes, outlines and the pictures among them.
class DrawingPainter {
public:
    DrawingPainter(PageCanvas& canvas, BoxPainter& boxes) : canvas(canvas), boxes(boxes) {}

    void drawElement(const BaseElement& element, const Rect& place);

private:
    void drawChildren(const BaseLabel& label);
    void drawPart(const BaseLabel& part);
    void drawUsed(const BaseLabel& use);
    void drawShape(const CSVGShapeLabel& shape);

    PageCanvas& canvas;
    BoxPainter& boxes;
    const CSVGLabel* drawing = nullptr;
    int usedCount = 0, usedDepth = 0;
};

}
