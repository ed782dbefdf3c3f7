#pragma once

#include "engine/layout/BasePage.h"
#include "engine/layout/BlockEdges.h"
#include "engine/layout/LabelBox.h"
#include "engine/layout/LayoutJob.h"

namespace engine {

class BaseReader;

// Finds, for a finished page, the boxes whose backgrounds and borders are to be painted on it.
class PageDecorator {
public:
    PageDecorator(LayoutJob& job, const BaseLabel& root, const LabelBoxes& boxes, const Rect& content,
                  const Rect& page)
        : reader(job.document), root(root), boxes(boxes), content(content), pageRect(page), work(job.work) {}

    void build(BasePage& page);

private:
    std::vector<BaseLabel*> collectLabels(const BasePage& page) const;
    void addBlockBox(BasePage& page, BaseLabel& label) const;
    float findRoomAround(const BaseLabel& label) const;
    void addInlineBoxes(BasePage& page, BaseLabel& label) const;
    void addPiece(BasePage& page, BaseLabel& label, Rect piece) const;
    bool turnsOffPage(const BaseLabel& label, const Rect& box) const;
    void limitToContent(Rect& rect, const BaseLabel& label, float lineHeight) const;
    // Of the blocks from an element's own up to the label.
    EdgeSums sumEdges(const BasePage& page, const BaseLabel& label, int elementIndex, Side side, float width,
                      Rect& rect) const;
    float findHighestTop(const BaseLabel& label, float width) const;

    const BaseReader& reader;
    const BaseLabel& root;
    const LabelBoxes& boxes;
    const Rect content;
    const Rect pageRect;
    WorkLimit& work;
    int first = -1; // elements of the page
    int last = -1;
};

}
