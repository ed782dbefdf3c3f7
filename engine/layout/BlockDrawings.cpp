// Drawings between the blocks of text.

#include "engine/css/CSSStyle.h"
#include "engine/layout/CBlockLayout.h"
#include "engine/layout/Tolerance.h"
#include "engine/svg/CSVGLabel.h"

#include <algorithm>

namespace engine {

namespace {

struct DrawingSize {
    float width;
    float height;
};

// A drawing that only says how wide it is, or that it is as high as there is room, is as high as it needs.
DrawingSize sizeIn(const CSVGLabel& drawing, float roomWidth, float roomHeight) {
    float width = std::min(drawing.getWidth(roomWidth), roomWidth);
    float height = drawing.getHeight(roomHeight);
    const Rect shown = drawing.getShownPart();
    if (!exceeds(roomHeight, height) && exceeds(shown.width(), 0) && exceeds(shown.height(), 0))
        height = shown.height() * std::min(1.0f, width / shown.width());
    return {width, std::min(height, roomHeight)};
}

}

void CBlockLayout::layoutSvg(BaseLabel& label) {
    int start = label.getStartIndex();
    BaseElement* element = reader.getElement(start);
    bool isDrawing = element && element->getType() == ElementType::SVG;
    // One that turned out to be a picture is laid out as such.
    if (!isDrawing) return layoutChildren(label, true);
    auto& drawing = static_cast<CSVGLabel&>(label);
    if (drawing.hasShapes()) placeDrawing(drawing, *element);

    // Its texts can't be drawn where they belong; they follow below.
    run = {};
    for (const BaseLabel* child : label.getChildren()) {
        int first = std::max(child->getStartIndex(), start + 1);
        if (first > child->getEndIndex()) continue;
        if (run.first < 0) run.first = first;
        run.last = child->getEndIndex();
    }
    if (run.first < 0) return;
    startsBlock = true;
    closeBlock(label);
}

void CBlockLayout::placeDrawing(const CSVGLabel& drawing, BaseElement& element) {
    takeNextArea();
    DrawingSize size = sizeIn(drawing, area.width(), content.height());
    if (exceeds(size.height, area.height()) && exceeds(area.top, content.top)) breakToNewPage();
    size = sizeIn(drawing, area.width(), area.height());

    float left = area.left + static_cast<float>(drawing.getX());
    float top = area.top + static_cast<float>(drawing.getY());
    const CSSStyle* style = drawing.getComputedStyle();
    int align = style ? style->textAlign : TextAlign::Unset;
    float room = std::max(0.0f, area.right - left - size.width);
    if (align == TextAlign::Center) left += room * 0.5f;
    if (align == TextAlign::Right) left += room;

    LaidLine line;
    line.rect = {left, top, left + size.width, top + size.height};
    line.next = drawing.getStartIndex() + 1;
    element.setX(line.rect.left);
    element.setY(line.rect.top);
    element.setEndX(line.rect.right);
    element.setEndY(line.rect.bottom);
    area.bottom = std::min(line.rect.bottom, area.bottom);
    boxes.occupy(area);
    addLine(drawing.getStartIndex(), line);
    startsBlock = endsBlock = false;
}

}
