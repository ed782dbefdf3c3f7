/*
 * Paints one page onto the shared canvas. The root's box fills the screen first; then the page is
 * fitted to it and its tree of labels is walked twice, so that boxes in the flow lie below the
 * text. On a dark page the labels that a picture covers are gathered in canvas.pictureBoxes
 * beforehand, since the painters of boxes and text work from that same canvas. Clips and
 * transforms last as long as the scope that sets them, and so reach the children of a node. When
 * the canvas has a snippet, the same walk also describes the page as HTML.
 */
#include "engine/draw/PagePainter.h"

#include "engine/css/CSSStyle.h"
#include "engine/html/CGalleryHtmlSnippetOutputSystem.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/ListMarker.h"
#include "engine/readers/BaseReader.h"
#include "engine/svg/CSVGLabel.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <utility>

namespace engine {

namespace {

constexpr size_t mostPictures = 100; // each is held against each line

// Edges that merely touch do not count: 0 to 10 and 10 to 20 do not meet.
bool meet(const Rect& a, const Rect& b) {
    return a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
}

// Whether the text there runs from right to left.
bool runsLeftAt(const PageLine& line, int element) {
    // The last element has no successor, so the step that leads to it is asked about instead. In a
    // line of elements 5 to 9, element 7 gives the pair 7 and 8, and 9 gives 8 and 9. A line of
    // one element gives that element twice.
    const int next = std::min(element + 1, line.getEndElementIndex());
    return line.runsLeft(std::max(next - 1, line.getStartElementIndex()), next);
}

// Null unless the element is an SVG and its tag label is of the kind Svg; the static cast relies
// on that kind.
const CSVGLabel* drawingOf(const BaseElement& element) {
    const BaseLabel* label = element.getTagLabel();
    const bool isDrawing = element.getType() == ElementType::SVG && label && label->getKind() == TagKind::Svg;
    return isDrawing ? static_cast<const CSVGLabel*>(label) : nullptr;
}

// All that the page shows of a label.
void collectParts(const PageNode& node, std::vector<LinePart>& parts) {
    // A label's own parts come before those of its children, at each depth.
    parts.insert(parts.end(), node.parts.begin(), node.parts.end());
    for (const PageNode* child : node.children)
        collectParts(*child, parts);
}

}

void PagePainter::draw(const Rect& clip) {
    ClipScope scope(canvas.output);
    Rect screen{0, 0, canvas.screenWidth(), canvas.screenHeight()};
    if (canvas.snippet) canvas.snippet->beginPage(screen);
    const BaseLabel* root = canvas.reader.getRootLabel();
    const bool isFixed = canvas.reader.isPrePaginated();
    const Rect content = canvas.reader.getContentBox();
    const bool isShown = root && !isFixed && showsPicture(screen, *root, true);
    const Rect picture = isShown ? boxes.findPicture(screen, *root, true) : Rect();
    // Both searches add to canvas.pictureBoxes and have to be done before the first box is drawn.
    if (canvas.colours.isInverted) findPictureBoxes(isFixed ? content : screen, !isFixed);
    const bool holdsWords = canvas.colours.isInverted && !isFixed && findWordsOnPictures(screen, picture);
    if (root) {
        boxes.drawLabelBox(screen, *root, BoxPainter::Background, true, false);
        // The paper goes between the two: the background would cover it if drawn later, and it
        // would cover the picture.
        if (holdsWords) boxes.layPaper(picture, *root);
        if (isShown) boxes.drawBackgroundPicture(screen, *root, true);
        boxes.drawLabelBox(screen, *root, BoxPainter::Borders, true, false);
    }
    // Set only now, so that the root's box is not held to the clip that the caller asks for.
    canvas.output.clipRect(ClipOperation::Intersect, clip);

    // From here on coordinates are those of the page, while the root's box above was placed in
    // those of the screen.
    TransformScope fitted(canvas, canvas.layout.getScreenFit());
    // A fixed page is decided as a whole: one text or shape on a picture keeps all of it light.
    const bool staysLight = isFixed && root && canvas.colours.isInverted && hasInkOnPicture();
    if (staysLight) boxes.drawPaper(content, *root);
    // The texts of a fixed page have their places on its picture.
    if (isFixed && root) boxes.drawBackgroundPicture(content, *root, false);
    canvas.staysLight = staysLight;
    drawTree(canvas.page.getRootNode());
    if (canvas.page.getPageType() & PageGallery) drawGallery();
    if (canvas.snippet) describeAnswerCovers();
}

// A picture that belongs to the start of its label is not repeated where the label goes on. If a
// label starts at element 40 and the page at 60, the page leaves the picture out; if the page
// starts at 30, it shows it. For the root the first page of the layout decides instead.
bool PagePainter::showsPicture(const Rect& box, const BaseLabel& label, bool isRoot) const {
    if (!boxes.isPictureOfStart(box, label, isRoot)) return true;
    return isRoot ? canvas.layout.getPage(0) == &canvas.page
                  : label.getShownStartIndex() >= canvas.page.getElementRange().first;
}

// Looks at the root, at the pieces of boxes and at drawings within the lines. A label may have
// several pieces, but the set holds it once. A piece whose picture is left out on this page does
// not count.
void PagePainter::findPictureBoxes(const Rect& page, bool isRoot) {
    const BaseLabel* root = canvas.reader.getRootLabel();
    if (root && boxes.isCovered(page, *root, isRoot)) canvas.pictureBoxes.insert(root);
    for (const BoxRecord& record : canvas.page.getBoxRecords())
        if (record.label && boxes.isCovered(record.rect, *record.label, false) &&
            showsPicture(record.rect, *record.label, false))
            canvas.pictureBoxes.insert(record.label);
    for (const auto& line : canvas.page.getLines())
        for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); ++i) {
            const BaseElement* element = canvas.reader.getElement(i);
            const CSVGLabel* drawing = element ? drawingOf(*element) : nullptr;
            if (drawing && drawing->showsPictures()) canvas.pictureBoxes.insert(drawing);
        }
}

// Such as a caption that a negative margin draws onto its picture, or a title on that of the page itself.
// What reaches below it stays as it is. Answers whether the page's picture holds some.
bool PagePainter::findWordsOnPictures(const Rect& screen, const Rect& rootPicture) {
    std::vector<Rect> pictures;
    std::vector<const PageLine*> texts;
    for (const auto& line : canvas.page.getLines()) {
        const size_t before = pictures.size();
        for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); ++i) {
            const BaseElement* element = canvas.reader.getElement(i);
            if (element && element->getType() == ElementType::Image) pictures.push_back(line->getPlace(i));
        }
        // Only a line that added no picture is tested as text.
        if (pictures.size() == before) texts.push_back(line.get());
    }
    if (rootPicture != Rect()) pictures.push_back(rootPicture);
    // With too many pictures the search is given up, as if no words stood on them.
    if (pictures.empty() || pictures.size() > mostPictures) return false;
    const auto standsOnOne = [&](const PageLine* line) {
        const Rect& rect = line->getRect();
        const float middle = (rect.top + rect.bottom) / 2;
        // One unit inside the first and last element, so that a line as wide as its picture still
        // counts. A single picture must hold both points; two side by side do not do.
        const Point start{line->getPlace(line->getStartElementIndex()).left + 1, middle};
        const Point end{line->getPlace(line->getEndElementIndex()).right - 1, middle};
        return std::ranges::any_of(
            pictures, [&](const Rect& picture) { return picture.contains(start) && picture.contains(end); });
    };
    for (const PageLine* line : texts) {
        const PageNode* block = line->getBlockNode();
        // The first line stands for its block, which is thus tested once and not again for each
        // further line.
        if (!block || block->lines.front() != line || block->label->getKind() == TagKind::Body) continue;
        const bool holdsBlocks = std::ranges::any_of(
            block->children, [](const PageNode* child) { return child->label->isSpecialBlock(); });
        // A label in the set takes what is inside it along, so a block with blocks of its own is
        // left out. Its lines may stand on different pictures, but each must stand on one.
        if (!holdsBlocks && std::ranges::all_of(block->lines, standsOnOne))
            canvas.pictureBoxes.insert(block->label);
    }
    const auto touchesRootPicture = [&](const PageLine* line) { return meet(line->getRect(), rootPicture); };
    const auto keepsColours = [&](const PageLine* line) {
        return line->getBlockNode() && canvas.standsOnPicture(*line->getBlockNode()->label);
    };
    // What follows is about the picture of the page alone, so texts that do not meet it are
    // dropped.
    std::erase_if(texts, std::not_fn(touchesRootPicture));
    // An empty list passes this test as well, hence the second look: without words on the picture
    // no paper is needed.
    if (std::ranges::all_of(texts, keepsColours)) return !texts.empty();
    // Of a paragraph that is partly on it all can be read only on a light page.
    const BaseLabel* root = canvas.reader.getRootLabel();
    // With the root in the set, the labels below it count as standing on a picture too, and the
    // whole page keeps its colours.
    if (boxes.isCovered(screen, *root, false)) canvas.pictureBoxes.insert(root);
    return false;
}

// On a fixed page anything may stand on a picture, and pictures stay as they are at night. Text, shapes and
// their paper then do so too.
bool PagePainter::hasInkOnPicture() const {
    if (!canvas.pictureBoxes.empty()) return true;
    std::vector<Rect> pictures, inks;
    for (const auto& line : canvas.page.getLines()) {
        std::optional<Rect> text;
        for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); ++i) {
            const BaseElement* element = canvas.reader.getElement(i);
            if (!element) continue;
            const Rect place = line->getPlace(i);
            const CSVGLabel* drawing = drawingOf(*element);
            if (drawing && drawing->showsPictures()) return true;
            if (element->getType() == ElementType::Image) pictures.push_back(place);
            if (drawing && drawing->hasShapes()) inks.push_back(place);
            if (!element->isText()) continue;
            // One rectangle for all text of a line. It starts at the top of the line and then
            // grows only sideways, so gaps between words count as ink as well.
            if (!text) text = Rect{place.left, line->getRect().top, place.right, place.bottom};
            text->left = std::min(text->left, place.left);
            text->right = std::max(text->right, place.right);
        }
        if (text) inks.push_back(*text);
    }
    // Too many pictures are not compared; the page then stays light, where its text can be read in
    // any case.
    return pictures.size() > mostPictures || std::ranges::any_of(pictures, [&](const Rect& picture) {
               return std::ranges::any_of(inks, [&](const Rect& ink) { return meet(picture, ink); });
           });
}

void PagePainter::drawGallery() {
    if (canvas.snippet) describeGallery();
    // The slider already describes the slides. Without this the active one would enter the HTML a
    // second time.
    CHtmlSnippetOutputSystem* described = std::exchange(canvas.snippet, nullptr);
    if (const CGalleryPage* shown = canvas.page.getActiveSubPage()) drawTree(shown->getRootNode());
    canvas.snippet = described;
}

// On the page one picture shows. In HTML all do, as the slides of a slider.
void PagePainter::describeGallery() {
    CHtmlSnippetOutputSystem* page = canvas.snippet;
    CGalleryHtmlSnippetOutputSystem slider(canvas.page.getGalleryArea(), canvas.page.getIndicatorArea(),
                                           page->getFilePath());
    canvas.snippet = &slider;
    ClipScope scope(canvas.output);
    // An empty clip keeps the slides off the bitmap, so that the walk below serves the description
    // alone.
    canvas.output.clipRect(ClipOperation::Intersect, {});
    const auto& slides = canvas.page.getSubPages();
    for (size_t i = 0; i < slides.size(); ++i) {
        const BaseElement* picture = canvas.reader.getElement(slides[i]->getElementIndex());
        if (!picture || picture->getType() != ElementType::Image) continue;
        slider.beginSlide(static_cast<const ImageElement*>(picture)->getSrc());
        drawTree(slides[i]->getRootNode());
        slider.closeSlide();
    }
    // The slider lives only as long as this method, so the canvas must not keep pointing to it.
    canvas.snippet = page;
    page->embedSnippet(slider);
}

void PagePainter::describeAnswerCovers() {
    const int first = canvas.page.getElementRange().first;
    for (const AnswerCover& cover : canvas.page.getAnswerCovers(canvas.colours)) {
        // Counts the rectangles within one cover and starts again at 0 for the next.
        int place = 0;
        for (const Rect& rect : cover.rects)
            if (cover.shown) canvas.snippet->addAnswerCover(*cover.label, rect, cover.colour, place++, first);
    }
}

void PagePainter::drawTree(const PageNode* root) {
    if (!root) return;
    drawNode(*root, Pass::Backgrounds, false);
    drawNode(*root, Pass::Contents, false);
}

// Called once per pass, so transform and clip are set up anew each time. The clip is taken inside
// the transform and given back before it ends. A node without a label is skipped with its
// children; text nodes have neither transform nor shape of their own.
void PagePainter::drawNode(const PageNode& node, Pass pass, bool outOfFlow) {
    if (!node.label) return;
    if (node.label->getKind() == TagKind::LabelText) {
        drawNodeParts(node, pass, outOfFlow);
        return;
    }
    const std::optional<TransformMatrix> matrix = findTransform(node, canvas.animationTime);
    std::optional<TransformScope> transformed;
    if (matrix) transformed.emplace(canvas, *matrix);
    ClipScope scope(canvas.output);
    clipToShape(node);
    drawNodeParts(node, pass, outOfFlow || node.label->isOutOfFlow());
}

void PagePainter::drawNodeParts(const PageNode& node, Pass pass, bool outOfFlow) {
    // Positioned boxes come with the contents, above the text that they cover.
    const bool isVisible = !node.label->isInvisible();
    // A box in the flow is drawn in the first pass, a positioned one in the second. An invisible
    // label loses its own box and contents, but its children are still visited.
    if (isVisible && outOfFlow == (pass == Pass::Contents)) {
        const bool hasBox = node.box != Rect() && node.label->getKind() != TagKind::Body;
        if (hasBox && node.label->isSpecialBlock()) drawBox(node);
        drawBoxRecords(node);
    }
    for (const PageNode* child : node.children) {
        // A child under the text gets both passes at once, at the time of its parent's box. In the
        // flow this is the first pass, so that even its words lie below the text of the page.
        if (!child->isUnderText)
            drawNode(*child, pass, outOfFlow);
        else if (outOfFlow == (pass == Pass::Contents))
            for (const Pass each : {Pass::Backgrounds, Pass::Contents})
                drawNode(*child, each, outOfFlow);
    }
    if (isVisible && pass == Pass::Contents) drawContents(node);
}

void PagePainter::drawContents(const PageNode& node) {
    for (const LinePart& part : node.parts)
        drawPart(part);
    if (canvas.snippet) {
        std::vector<LinePart> shown;
        // Links need the parts of the whole subtree, while the loop above draws only the node's
        // own.
        collectParts(node, shown);
        canvas.snippet->addLabelLinks(canvas.reader.getElements(), *node.label, shown);
    }
    text.drawDecorations(node);
    for (const PageLine* line : node.lines) {
        const ListMarker* marker = line->getListMarker();
        for (size_t i = 0; marker && i < marker->getPlaces().size(); ++i) {
            const Rect& place = marker->getPlaces()[i];
            // Scaled about its lower left corner, which therefore stays in place.
            const ZoomScope zoomed(canvas, line->getScale(), {place.left, place.bottom});
            canvas.drawn = marker->getElements()[i];
            elements.drawMarkerElement(*canvas.drawn, place);
            canvas.drawn = nullptr;
        }
    }
}

void PagePainter::drawPart(const LinePart& part) {
    const BaseElement* element = nullptr;
    for (int i = part.first; i <= part.last; i++) {
        element = canvas.reader.getElement(i);
        if (!element) continue;
        canvas.drawn = element;
        if (!element->isText())
            drawObject(*element, part.getPlace(i), part.line->getPicturePart());
        else if (part.line->isInDrawing() || part.line->getScale() != 1)
            text.drawZoomed(i, part.getPlace(i), *part.line);
        else
            text.drawElement(i, part.getPlace(i), runsLeftAt(*part.line, i));
        if (canvas.snippet && element->isText()) text.describe(*element, part.getPlace(i), i);
    }
    canvas.drawn = nullptr;
    // Here element is the last one of the part; when that is missing, there is nothing to take the
    // hyphen's style from.
    if (!element || !part.endsWithHyphen()) return;
    const Rect end = part.getPlace(part.last);
    const ZoomScope zoomed(canvas, part.line->getScale(), {end.right, end.bottom});
    text.drawHyphen(*element, end);
}

void PagePainter::drawObject(const BaseElement& element, const Rect& place, const PicturePart& part) {
    if (part.isWhole()) return elements.drawElement(element, place);
    // The place holds only a slice of the picture, so the full height is worked out from it. A
    // slice from 0.25 to 0.75 in a place from 100 to 200 gives a height of 200 and a top of 50;
    // the clip then leaves the middle half.
    const float height = place.height() / (part.until - part.above), top = place.top - part.above * height;
    ClipScope scope(canvas.output);
    canvas.output.clipRect(ClipOperation::Intersect, place);
    elements.drawElement(element, {place.left, top, place.right, top + height});
}

void PagePainter::drawBox(const PageNode& node) {
    ClipScope scope(canvas.output);
    if (canvas.clipToContent && node.label->isTableActive()) canvas.clipToTextColumn();
    boxes.drawLabelBox(node.box, *node.label, BoxPainter::Everything, false,
                       showsPicture(node.box, *node.label, false), node.sharedSides);
}

// The pieces of a label in the text. Its picture lies behind them as if they stood in one line.
void PagePainter::drawBoxRecords(const PageNode& node) {
    float width = 0;
    for (const BoxRecord& record : node.boxRecords)
        width += record.rect.width();
    // Borders get a round of their own, or the background of a later piece could cover the border
    // of an earlier one.
    for (auto parts : {BoxPainter::Background, BoxPainter::Borders}) {
        float before = 0;
        for (const BoxRecord& record : node.boxRecords) {
            ClipScope scope(canvas.output);
            if (record.wide && canvas.clipToContent) canvas.clipToTextColumn();
            boxes.drawLabelBox(record.rect, *node.label, parts, false, false);
            if (parts == BoxPainter::Borders) continue;
            canvas.output.clipRect(ClipOperation::Intersect, record.rect);
            // Moves the picture back by the pieces already drawn. With pieces 30 and 50 wide, the
            // second at 10, it spans -20 to 60, and the clip shows its part from 30 to 80.
            Rect all = record.rect.moved(-before, 0);
            all.right = all.left + width;
            boxes.drawBackgroundPicture(all, *node.label, false);
            before += record.rect.width();
        }
    }
}

// Each clip narrows the one before; the scope in drawNode restores them.
void PagePainter::clipToShape(const PageNode& node) {
    const CSSStyle* style = node.label->getComputedStyle();
    if (!style) return;
    const Rect& box = node.box;
    if (node.clip) canvas.output.clipRect(ClipOperation::Intersect, *node.clip);
    bool isWide = node.label->hasClass(LabelClass::CodeActive) || node.label->isTableActive();
    if (isWide && canvas.clipToContent) canvas.clipToTextColumn();

    const auto& values = style->clip.values;
    float width = std::abs(box.width()), height = std::abs(box.height());
    if (style->clip.kind == CSSClip::Circle) {
        float x = box.left + style->resolveLength(values[0], width),
              y = box.top + style->resolveLength(values[1], height);
        // A relative radius is measured by the width, also in a box that is not square.
        float radius = style->resolveLength(values[2], width);
        auto circle = canvas.output.createPath();
        circle->addEllipse(x - radius, y - radius, 2 * radius, 2 * radius);
        canvas.output.clipPath(*circle, ClipOperation::Intersect);
    }
    if (style->clip.kind == CSSClip::Rect) {
        // Sides count from the top clockwise, but all lengths start at the left or top edge. In a
        // box 100 wide at 20, a right side of 80 ends at 100, and an automatic one at 120.
        auto edge = [&](int side, float length, float whole) {
            return values[side].unit == CSSLength::Auto ? whole : style->resolveLength(values[side], length);
        };
        Rect shape{box.left + edge(3, width, 0), box.top + edge(0, height, 0),
                   box.left + edge(1, width, width), box.top + edge(2, height, height)};
        canvas.output.clipRect(ClipOperation::Intersect, shape);
    }
}

}
