#pragma once

#include "engine/draw/ElementPainter.h"

namespace engine {

struct LinePart;
struct PageNode;

// Walks a page's tree of labels: first all boxes in the flow of the text, then what stands in them, with the
// positioned boxes on top.
class PagePainter {
public:
    explicit PagePainter(PageCanvas& canvas)
        : canvas(canvas), boxes(canvas), text(canvas), elements(canvas, boxes, text) {}

    void draw(const Rect& clip);

private:
    enum class Pass { Backgrounds, Contents };

    bool showsPicture(const Rect& box, const BaseLabel& label, bool isRoot) const;
    void findPictureBoxes(const Rect& page, bool isRoot);
    bool findWordsOnPictures(const Rect& screen, const Rect& rootPicture);
    bool hasInkOnPicture() const;
    void drawGallery();
    void describeGallery();
    void describeAnswerCovers();
    void drawTree(const PageNode* root);
    void drawNode(const PageNode& node, Pass pass, bool outOfFlow);
    void drawNodeParts(const PageNode& node, Pass pass, bool outOfFlow);
    void drawContents(const PageNode& node);
    void drawPart(const LinePart& part);
    void drawObject(const BaseElement& element, const Rect& place, const PicturePart& part);
    void drawBox(const PageNode& node);
    void drawBoxRecords(const PageNode& node);
    void clipToShape(const PageNode& node);

    PageCanvas& canvas;
    BoxPainter boxes;
    TextPainter text;
    ElementPainter elements;
};

}
