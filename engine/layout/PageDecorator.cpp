/*
 * Works out the rectangles in which backgrounds and borders are painted on a page whose lines are
 * already placed. build() notes the first and last element of the page, by which the other methods
 * tell whether a label goes on from the page before or onto the next. Blocks get one box, as wide
 * as the layout noted in the label boxes and as high as their lines here plus frames; inline
 * labels get a piece for each line they touch. Both are held to the content area before they are
 * recorded, and table lines are settled once all boxes are there.
 */
#include "engine/layout/PageDecorator.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/InlineBox.h"
#include "engine/layout/LayoutCost.h"
#include "engine/layout/TableLines.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/BaseElement.h"
#include "engine/model/TableLabel.h"
#include "engine/readers/BaseReader.h"
#include "engine/svg/CSVGLabel.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// A box may hang below the content area by this part of a line.
constexpr float OverhangOfLine = 0.2f;

// A table or cell that does not stand in a grid is treated like any other block here.
bool isPaintedElsewhere(const BaseLabel& label) {
    const TagKind kind = label.getKind();
    const bool isOfTable = kind == TagKind::Table || isCellTag(kind);
    return kind == TagKind::Body || kind == TagKind::Hr || (isOfTable && standsInGrid(label));
}

// Most blocks neither paint their box nor clip or turn by it.
bool hasUseForBox(const BaseLabel& label) {
    const CSSStyle& style = *label.getComputedStyle();
    return label.hasBackgroundOrBorder() || style.overflow == CSSOverflow::Hidden ||
           style.clip.kind != CSSClip::None || !style.transform.empty() || style.keyframes;
}

// A frame without padding would touch the letters of the line next to it. It stands in the line's leading
// then, and so do the frames around it.
float findMissingAir(const BaseElement* element, const BaseLabel& outermost, Side side, float width) {
    // Answers how far the box must grow on this side. With a line height of 24 and a font size of
    // 16, the leading on one side is 4 and the share of it 3.2; a padding of 1 leaves 2.2 to add,
    // and one of 4 leaves nothing.
    if (!element || element->getType() == ElementType::Image) return 0;
    constexpr float share = 0.8f; // of the leading above or below a line
    const BaseLabel* block = findOutwards(element->getTagLabel(), &BaseLabel::isSpecialBlock);
    if (!block || isPaintedElsewhere(*block)) return 0;
    const CSSStyle& text = *block->getComputedStyle();
    float air = 0;
    // Adds up paddings from the text outwards, and stops at the first frame or at the given label:
    // what lies outside that frame puts no air between it and the letters.
    for (const BaseLabel* outer = block; outer; outer = outer == &outermost ? nullptr : outer->getParent()) {
        const CSSStyle* style = outer->getComputedStyle();
        const bool isFramed = outer->hasBackgroundOrBorder();
        air += style->getPadding(side, width);
        if (isFramed) break;
    }
    return std::max(0.0f, share * (getLineHeight(text) - text.fontSize) / 2 - air);
}

// How far letters reach, as shares of their size.
constexpr float aboveBaseline = 0.85f, belowBaseline = 0.2f;

// So that no letter sticks out of its box, however tight the lines.
void coverLetters(Rect& box, float baseline, float fontSize) {
    // Only ever grows the box. With the baseline at 100 and a font size of 20, it reaches at least
    // from 83 to 104.
    box.top = std::min(box.top, baseline - aboveBaseline * fontSize);
    box.bottom = std::max(box.bottom, baseline + belowBaseline * fontSize);
}

// A box in the line is as high as its line would be alone, and as wide as its style says.
void coverLine(Rect& box, float baseline, const BaseLabel& label, float blockWidth) {
    const CSSStyle& style = *label.getComputedStyle();
    const float half = getLineHeight(style) / 2;
    // The line height is centred on the middle of the letters, not on the baseline. With a font
    // size of 20 and a line height of 30, the middle is 6.5 above the baseline, and the box
    // reaches from 21.5 above it to 8.5 below, before inner edges are added.
    const float middle = baseline - (aboveBaseline - belowBaseline) / 2 * style.fontSize;
    box.top = std::min(box.top, middle - half - InlineBox::findEdgeInside(label, SideTop));
    box.bottom = std::max(box.bottom, middle + half + InlineBox::findEdgeInside(label, SideBottom));
    const InlineBox::Blanks blanks = InlineBox::findBlanks(style, box.width(), blockWidth);
    box.left -= blanks.before;
    box.right += blanks.after;
}
}

void PageDecorator::build(BasePage& page) {
    // Without lines there is no range of elements to place boxes by.
    if (page.getLines().empty()) return;
    first = page.getLines().front()->getStartElementIndex();
    last = page.getLines().back()->getEndElementIndex();
    for (BaseLabel* label : collectLabels(page)) {
        if (isPaintedElsewhere(*label)) continue;
        BlockType type = label->getBlockType();
        // Inline labels and drop caps follow their lines piece by piece; the other types get a
        // single rectangle.
        if (type != BlockType::Inline && type != BlockType::DropCaps) {
            if (hasUseForBox(*label)) addBlockBox(page, *label);
        } else if (label->hasBackgroundOrBorder()) {
            addInlineBoxes(page, *label);
        }
    }
    shareTableLines(page.getBoxRecords(), work);
    page.sortBoxRecords();
}

// In document order, outer labels first.
std::vector<BaseLabel*> PageDecorator::collectLabels(const BasePage& page) const {
    // A label is taken when it begins after the last element met, so each is listed once. As
    // nothing has been met at the start, the first element also brings in the labels that go on
    // from earlier pages. Hidden elements do not count as met, so a label that begins with one is
    // found at its first shown element.
    std::vector<BaseLabel*> labels;
    BaseLabel* previous = nullptr;
    int lastSeen = -1; // whatever began before it has been met
    for (const auto& line : page.getLines()) {
        for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); ++i) {
            const BaseElement* element = reader.getElement(i);
            if (!element) continue;
            if (element->getLabel() != previous) {
                previous = element->getLabel();
                size_t start = labels.size();
                for (BaseLabel* label = element->getTagLabel(); label && label->getStartIndex() > lastSeen;
                     label = label->getParent())
                    labels.push_back(label);
                // The climb went from inner to outer labels; only the part just added is turned
                // round.
                std::reverse(labels.begin() + static_cast<long>(start), labels.end());
            }
            // Jumps to the end of the label, or of the line if that comes first, since the
            // elements between would add no label.
            if (previous && previous->getKind() == TagKind::LabelText)
                i = std::max(i, std::min(previous->getEndIndex(), line->getEndElementIndex()));
            lastSeen = i;
        }
    }
    return labels;
}

// A table counts as a whole: its rectangle grows by the table's box, whose frame is inside.
EdgeSums PageDecorator::sumEdges(const BasePage& page, const BaseLabel& label, int elementIndex, Side side,
                                 float width, Rect& rect) const {
    const BaseElement* element = reader.getElement(elementIndex);
    const BaseLabel* block =
        element ? findOutwards(element->getTagLabel(), &BaseLabel::isSpecialBlock) : nullptr;
    // The last table found on the way out wins, so for nested tables the outermost one inside the
    // label counts.
    for (const BaseLabel* outer = block; outer && outer != &label; outer = outer->getParent())
        if (outer->getKind() == TagKind::Table) block = outer;
    if (!block) return {};

    EdgeSums sums = EdgeSums::of(*block, label, side, width);
    if (block->getKind() != TagKind::Table) return sums;
    for (const BoxRecord& record : page.getBoxRecords()) {
        if (record.label != block) continue;
        rect.top = std::min(rect.top, record.rect.top);
        rect.bottom = std::max(rect.bottom, record.rect.bottom);
    }
    // The table's recorded box has its frame inside already, so counting it in the sums as well
    // would push the label's box out twice.
    const float frame = EdgeSums::of(*block, *block, side, width).allFrames;
    sums.all -= frame;
    sums.allFrames -= frame;
    return sums;
}

// At the top of a page margins vanish, and the frames of all open blocks begin one inside the other.
float PageDecorator::findHighestTop(const BaseLabel& label, float width) const {
    if (&label == &root || !label.getParent()) return content.top;
    // Taking the label's own edges from those up to the root leaves the ones around it. If all
    // frames come to 8 and its own to 3, its box begins 5 below the content's top. A label begun
    // on an earlier page counts open frames only.
    const EdgeSums own = EdgeSums::of(label, label, SideTop, width);
    const EdgeSums all = EdgeSums::of(label, root, SideTop, width);
    return content.top +
           (label.getStartIndex() < first ? all.openFrames - own.openFrames : all.allFrames - own.allFrames);
}

void PageDecorator::addBlockBox(BasePage& page, BaseLabel& label) const {
    auto found = boxes.find(&label);
    // Blocks for which the layout noted no box, or whose box is painted already, get none here.
    if (found == boxes.end()) return;
    const LabelBox& box = found->second;
    if (box.isPainted) return;
    const BlockType type = label.getBlockType();
    const bool isDrawnPage =
        label.getKind() == TagKind::Svg && static_cast<const CSVGLabel&>(label).isWholePage();
    // These fill the paper, margins included, whatever lines they hold.
    if (type == BlockType::ScreenBlock || type == BlockType::SubscreenBlock || isDrawnPage)
        return page.addBoxRecord(pageRect, &label, true, false);

    const int end = label.getEndIndex();
    // Limits the label to the elements of this page; when nothing is left, or no line holds them,
    // there is no box.
    int partFirst = std::max(label.getStartIndex(), first);
    int partLast = std::min(end, last);
    const BasePage::LineRange lines = page.findLinesForRange(partFirst, partLast);
    if (partLast < partFirst || lines.first < 0) return;

    work.spend(LayoutCost::box + LayoutCost::look * (lines.last - lines.first));
    const PageLine &firstLine = *page.getLine(lines.first), &lastLine = *page.getLine(lines.last);
    const Rect text = page.getBounds(lines.first, lines.last);
    Rect rect{box.left, text.top, box.right, text.bottom};
    bool startsBefore = label.getStartIndex() < partFirst;
    bool endsAfter = partLast < end;
    // The first line found may begin behind the label's first element, and the last may end before
    // its last one. Edges and letters are measured at elements that the lines really hold.
    const int firstShown = std::max(partFirst, firstLine.getStartElementIndex());
    const int lastShown = std::min(partLast, lastLine.getEndElementIndex());
    // Both calls may also widen the rectangle to take in a table, so they come before the edges
    // are applied to it.
    const EdgeSums above = sumEdges(page, label, firstShown, SideTop, box.contentWidth, rect);
    const EdgeSums below = sumEdges(page, label, lastShown, SideBottom, box.contentWidth, rect);
    const float highest = findHighestTop(label, box.contentWidth);
    // Letters stand a little below the top of their page, but no picture does.
    const float overhang =
        firstLine.getKind() == LineKind::Plain ? OverhangOfLine * firstLine.getRect().height() : 0;
    // Margins lie outside a box, so only borders and paddings move its edge.
    rect.top -= above.all - above.allMargin;
    rect.top -= findMissingAir(reader.getElement(firstShown), label, SideTop, box.contentWidth);
    const bool startsPage =
        lines.first == 0 && label.getKind() != TagKind::Img && rect.top < highest + overhang;
    if (startsBefore || startsPage) rect.top = highest;
    // Frames close below the last line of a page, also where the text goes on.
    rect.bottom += endsAfter ? below.allFrames : below.all - below.allMargin;
    // Uses the last element shown here, also when the label goes on, so that the frame closing at
    // the page's end keeps clear of the letters too.
    rect.bottom += findMissingAir(reader.getElement(lastShown), label, SideBottom, box.contentWidth);
    // A block with the height of a picture may be taller than its lines. It grows to that height
    // only when it is whole on this page, and not past the content's bottom.
    if (const float height = getPictureHeight(label); height > 0 && !startsBefore && !endsAfter)
        rect.bottom = std::max(rect.bottom, std::min(rect.top + height, content.bottom));
    // Only the first and the last line can have letters that stick out of the top or bottom. The
    // lower edge of a letter's place is its baseline, and the font size follows the scale of its
    // line.
    for (const auto& [line, element] : {std::pair{&firstLine, firstShown}, {&lastLine, lastShown}}) {
        const BaseElement* letter = reader.getElement(element);
        const CSSStyle* style =
            letter && letter->isText() ? letter->getTagLabel()->getComputedStyle() : nullptr;
        if (style && !line->isInDrawing())
            coverLetters(rect, line->getPlace(element).bottom, style->fontSize * line->getScale());
    }
    // The steps before may have pushed an edge out of the content area, so the limits come last.
    limitToContent(rect, label, lastLine.getRect().height());
    if (!turnsOffPage(label, rect)) page.addBoxRecord(rect, &label, true, false);
}

// Where pages flow, nothing is moved or scaled off the page: nobody could scroll to it there. Without a box a
// label has nothing to turn about.
bool PageDecorator::turnsOffPage(const BaseLabel& label, const Rect& box) const {
    const CSSStyle& style = *label.getComputedStyle();
    if (style.transform.empty() || style.keyframes || style.keepsPixelUnits() ||
        label.hasBackgroundOrBorder())
        return false;
    // If the style yields no transform for this box, the identity stands in and the box is judged
    // where it is.
    const Rect shown = style.findTransform(box, 0).value_or(TransformMatrix()).mapRect(box);
    return shown.left < pageRect.left || shown.top < pageRect.top || shown.right > pageRect.right ||
           shown.bottom > pageRect.bottom;
}

// Climbs to the nearest block or inline box and answers the room noted for it, or 0 when none was
// noted.
float PageDecorator::findRoomAround(const BaseLabel& label) const {
    const BaseLabel* outer = label.getParent();
    while (outer && !outer->isSpecialBlock() && !outer->isInlineBox())
        outer = outer->getParent();
    const auto found = boxes.find(outer);
    return found == boxes.end() ? 0 : found->second.room;
}

void PageDecorator::addInlineBoxes(BasePage& page, BaseLabel& label) const {
    int partFirst = std::max(label.getStartIndex(), first);
    int partLast = std::min(label.getEndIndex(), last);
    const BasePage::LineRange lines = page.findLinesForRange(partFirst, partLast);
    if (partLast < partFirst || lines.first < 0) return;
    for (int i = lines.first; i <= lines.last; ++i) {
        const PageLine& line = *page.getLine(i);
        // Starts with the full width of the line, which is right for lines in the middle. A label
        // over elements 12 to 30 in lines of ten gets a piece from 12 to the line's end, then a
        // full line, then one from the line's start to 30.
        Rect piece = line.getTextRect();
        piece.right = line.getRect().right;
        const int start = std::max(partFirst, line.getStartElementIndex());
        const int end = std::min(partLast, line.getEndElementIndex());
        // A line between the first and the last may hold none of the label's elements.
        if (start > end) continue;
        // Frames of labels inside this one stick out before its first element, and its box has to
        // enclose them. The same holds behind its last element.
        if (i == lines.first)
            piece.left = line.getPlace(start).left - InlineBox::findFramesInside(label, SideLeft);
        if (i == lines.last)
            piece.right = line.getPlace(end).right + InlineBox::findFramesInside(label, SideRight);
        const Rect at = line.getPlace(start);
        Rect all = at; // of its elements
        for (int k = start + 1; k <= end; ++k)
            all = united(all, line.getPlace(k));
        // Here the first element need not be the leftmost, so the extent of all elements replaces
        // both ends.
        if (line.holdsRightToLeft()) piece = {all.left, piece.top, all.right, piece.bottom};
        if (label.getKind() == TagKind::Img) piece = at;
        // The place of text has no height and lies on the baseline, so the height comes from the
        // font. Pictures keep the height they have.
        if (same(at.top, at.bottom)) { // text: as high for all words
            coverLetters(piece, at.bottom, label.getComputedStyle()->fontSize);
            if (label.isInlineBox()) coverLine(piece, at.bottom, label, findRoomAround(label));
        }
        if (label.isInlineBox()) // it may hold pictures, too
            piece = united(piece, {piece.left, all.top, piece.right, all.bottom});
        addPiece(page, label, piece);
    }
}

void PageDecorator::addPiece(BasePage& page, BaseLabel& label, Rect piece) const {
    work.spend(LayoutCost::box);
    const CSSStyle& style = *label.getComputedStyle();
    // Measured before the frames are added: each side is figured from the bare piece, not from one
    // that has grown already.
    float width = piece.width();
    float height = piece.height();
    const bool isBox = label.isInlineBox();
    piece.left -= style.getFrame(SideLeft, width);
    piece.top -= isBox ? InlineBox::frameOf(label, SideTop) : style.getFrame(SideTop, width);
    piece.right += style.getFrame(SideRight, width);
    piece.bottom += isBox ? InlineBox::frameOf(label, SideBottom) : style.getFrame(SideBottom, width);
    // The height without frames serves as the line height for the overhang at the bottom.
    limitToContent(piece, label, height);
    if (!turnsOffPage(label, piece)) page.addBoxRecord(piece, &label, false, false);
}

void PageDecorator::limitToContent(Rect& rect, const BaseLabel& label, float lineHeight) const {
    // Blocks that count as special are not held at the left, right and top, and a div is freed on
    // the sides where it bleeds. Bleeding at the top goes further and stretches the box to the
    // paper's edge.
    int bleeds = label.getKind() == TagKind::Div ? label.getBleedFlags() : 0;
    if (!label.isSpecialBlock()) {
        if (!(bleeds & BleedsLeft)) rect.left = std::max(rect.left, content.left);
        if (!(bleeds & BleedsRight)) rect.right = std::min(rect.right, content.right);
        if (!(bleeds & BleedsTop)) rect.top = std::max(rect.top, content.top);
    }
    if (bleeds & BleedsTop) rect.top = pageRect.top;
    const CSSStyle* style = label.getComputedStyle();
    // With the content ending at 800 and a line height of 30, a box may reach down to 806. Boxes
    // with a position of their own are not held back.
    if (style->position == CSSPosition::Unset)
        rect.bottom = std::min(rect.bottom, content.bottom + OverhangOfLine * lineHeight);
}

}
