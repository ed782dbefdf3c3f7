#pragma once

#include "engine/base/WorkLimit.h"
#include "engine/layout/BasePage.h"
#include "engine/layout/LabelBox.h"

namespace engine {

class BaseReader;

// Finds, for a finished page, the boxes whose backgrounds and borders are to be painted on it.
class PageDecorator {
public:
    PageDecorator(const BaseReader& reader, const LabelBoxes& boxes, const Rect& content, const Rect& page,
                  WorkLimit& work)
        : reader(reader), boxes(boxes), content(content), pageRect(page), work(work) {}

    void build(BasePage& page);

private:
    std::vector<BaseLabel*> collectLabels(const BasePage& page) const;
    void addBlockBox(BasePage& page, BaseLabel& label) const;
    void addInlineBoxes(BasePage& page, BaseLabel& label) const;
    void addPiece(BasePage& page, BaseLabel& label, Rect piece) const;
    void limitToContent(Rect& rect, const BaseLabel& label, float lineHeight) const;
    // What borders and paddings of the blocks from an element's own up to the label add beyond its line.
    float measureEdge(const BaseLabel& label, int elementIndex, int side, float width) const;

    const BaseReader& reader;
    const LabelBoxes& boxes;
    const Rect content;
    const Rect pageRect;
    WorkLimit& work;
    int first = -1; // elements of the page
    int last = -1;
};

}
