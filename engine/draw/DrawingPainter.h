#pragma once

#include "engine/draw/PageCanvas.h"

namespace engine {

class BaseElement;
class CSVGImageLabel;
class CSVGLabel;
class CSVGShapeLabel;

// Paints the drawings in the text: shapes, outlines and the pictures among them.
class DrawingPainter {
public:
    explicit DrawingPainter(PageCanvas& canvas) : canvas(canvas) {}

    void drawElement(const BaseElement& element);

private:
    void drawChildren(const BaseLabel& label);
    void drawShape(const CSVGShapeLabel& shape);
    void drawPicture(const CSVGImageLabel& picture);

    PageCanvas& canvas;
};

}
