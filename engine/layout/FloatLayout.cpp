#include "engine/layout/FloatLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/KeepWithNext.h"
#include "engine/layout/OrnamentLayout.h"
#include "engine/layout/TableMeasure.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/Initials.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

bool holds(const BaseLabel& label, TagKind kind) {
    return std::ranges::any_of(label.getChildren(), [=](const BaseLabel* child) {
        return child->getKind() == kind || holds(*child, kind);
    });
}

bool hasOwnWidth(const BaseLabel& label) {
    const CSSStyle& style = *label.getComputedStyle();
    return isBlockTag(label.getKind()) && style.width.unit != CSSLength::Percent && style.getWidth(0) > 0;
}

// Which its style sheet draws.
bool isSizedPicture(const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    return !style->backgroundImage.empty() && style->width.value > 0;
}

// Two boxes side by side may need all the width.
bool isBeforeFloat(const BaseLabel& label) {
    const BaseLabel* next = label.getNextSibling();
    while (next && next->getKind() == TagKind::LabelText)
        next = next->getNextSibling();
    return next && next->getComputedStyle()->cssFloat != CSSFloat::None;
}

}

void FloatLayout::layout() {
    const bool isOutermost = !block.isInFloatOrGallery();
    const bool followsHeading = isOutermost && block.getHeadings().findHeadingOf(label.getStartIndex());
    const bool staysWhole = isOutermost && flow.isPaged && holds(label, TagKind::Table);
    if (!followsHeading && !staysWhole) return place();
    flow.takeNextArea();
    if (flow.isAtPageTop()) {
        block.getHeadings().bring(label.getStartIndex());
        return place();
    }
    PageFlow::Trial trial(flow);
    place();
    const int begun = trial.start.at.page;
    const bool movedOn = pages.findLine(label.getStartIndex()).page > begun;
    const bool isParted = staysWhole && flow.place().page == begun + 1; // longer ones go on
    if (!(movedOn || isParted) || flow.beginsPage(trial.start)) return;
    trial.takeBack();
    flow.forceBreak();
    block.getHeadings().bring(label.getStartIndex());
    hasLines = moved = false;
    place();
}

// Other floats are as wide as their lines; a table would take all the width there is. A word that is wider
// than its narrow float stays whole, as a number in the margin does.
void FloatLayout::fitToContents() {
    const CSSStyle& style = *label.getComputedStyle();
    if (style.cssFloat == CSSFloat::None) return;
    constexpr float narrow = 3; // in em
    const float room = flow.boxes.getContentWidth();
    const float declared = style.getWidth(room);
    const bool isNarrow = declared > 0 && declared < narrow * style.fontSize && !style.keepsPixelUnits();
    if (holds(label, TagKind::Table) ? declared > 0 : !isNarrow) return;
    const ColumnNeed need = TableMeasure(flow.job, room).measureContents(label);
    const float width = isNarrow ? need.word : need.line;
    if (exceeds(width, declared)) flow.boxes.makeFloat(width + 1, style.cssFloat == CSSFloat::Right);
}

void FloatLayout::place() {
    RunLayout* const outerRuns = block.setRuns(this);
    const float outerMargin = flow.place().pendingMargin;
    flow.takeFullWidth();
    start = flow.place().area;
    page = flow.place().page;
    firstLine = pages.lineCount(page);
    OrnamentLayout ornament(block, label);
    // Any other is left out: the text would go round nothing. One without room can't move to the next page.
    const bool isOrnament = isSizedPicture(label) && ornament.isOne() && ornament.showsBesideText();
    isOrnament ? ornament.layout() : block.layoutChildren(label, true);
    block.setRuns(outerRuns);
    const CSSStyle* style = label.getComputedStyle();
    if (style->cssFloat == CSSFloat::None) return;
    flow.setPendingMargin(outerMargin);
    if (same(style->getWidth(flow.boxes.getContentWidth()), 0) && !holds(label, TagKind::Table))
        shrinkFloat();
    const bool isPicture = (isOrnament || holds(label, TagKind::Img)) && !isBeforeFloat(label);
    if (!isBlockTag(label.getKind()) || holds(label, TagKind::Table) || style->hasBorder() || isPicture)
        keepTextOff();
}

void FloatLayout::keepTextOff() {
    const CSSStyle& style = *label.getComputedStyle();
    const int inner = style.cssFloat == CSSFloat::Right ? SideLeft : SideRight;
    const float room = flow.boxes.getContentWidth();
    const bool isFramed = label.hasBackgroundOrBorder();
    const bool hasOwnEdge = !same(isFramed ? style.getMargin(inner, room) : style.getBoxEdge(inner, room), 0);
    if (hasOwnEdge || beginsWord(reader.getElements(), label)) return;
    const CSSStyle* around = label.getParent() ? label.getParent()->getComputedStyle() : nullptr;
    flow.boxes.keepTextOff((around ? around : &style)->fontSize / 2);
}

void FloatLayout::layoutRun(int first, int last) {
    const BaseElement* element = reader.getElement(first);
    const bool isPicture = first == last && element && element->getType() == ElementType::Image;
    if (isPicture) flow.indent(false); // it keeps to its box's edge
    while (first <= last && !block.isCanceled()) {
        flow.takeNextArea();
        flow.beginLines();
        if (!hasLines) noteTop();
        hasLines = true;
        bool isWhole = flow.place().page == page;
        first = flow.setLines(first, last);
        if (!flow.hasMore()) return;

        // What began further down moves once, as a whole, to the next page; the rest goes on page after page.
        constexpr int fewestLines = 3; // that may stay behind
        bool gains = isWhole && !moved && exceeds(start.top, flow.content.top) && !pages.isFillingSlides() &&
                     (pages.lineCount(page) < firstLine + fewestLines || !isLongerThanPage());
        if (FreeArea rest; !gains || flow.boxes.testFreeArea(rest)) continue;
        moveFloat();
        first = flow.setLines(first, last);
        if (!flow.hasMore()) return;
    }
}

// Its text alone would fill more than that.
bool FloatLayout::isLongerThanPage() const {
    const CSSStyle& style = *label.getComputedStyle();
    const float page = flow.content.width() * flow.content.height() / getLineHeight(style); // as one line
    const int first = label.getStartIndex(), last = label.getEndIndex();
    const float narrowest = style.fontSize / 5; // of letters
    return static_cast<float>(last - first) * narrowest > page || flow.widthOfLine(first, last) > page;
}

// Where its first line begins, or the table above that line.
void FloatLayout::noteTop() {
    const bool followsTable = pages.lineCount(flow.place().page) > firstLine;
    top = followsTable ? start.top : flow.place().lineTop;
    topFrames = followsTable ? 0 : flow.currentBlock().edges.top.allFrames;
}

void FloatLayout::moveFloat() {
    BasePage& source = pages.page(flow.place().page);
    float reached = flow.place().lineTop;
    const bool hasLines = pages.lineCount(flow.place().page) > firstLine;
    flow.beginBlock(flow.currentBlock().ends);
    const float boxLeft = flow.boxes.getCurrentRect().left;
    flow.takeNextArea();
    flow.beginLines();
    float dx = flow.boxes.getCurrentRect().left - boxLeft;
    float dy = flow.place().area.top + topFrames - top;
    BasePage& target = pages.page(flow.place().page);
    int firstMoved = target.getLineCount();
    source.moveLinesTo(target, firstLine);
    const float descent = label.getComputedStyle()->fontSize / 2;
    for (int i = firstMoved; i < target.getLineCount(); ++i) {
        const float bottom = target.getLine(i)->getRect().bottom;
        if (bottom > reached + descent) reached = bottom; // of a float inside
        target.getLine(i)->offset(dx, dy);
    }
    if (hasLines) {
        flow.goOnBelow(*target.getLine(target.getLineCount() - 1), reached + dy);
    }
    start = {start.left + dx, flow.place().area.top, start.right + dx, flow.place().area.bottom};
    page = flow.place().page;
    firstLine = firstMoved;
    moved = true;
}

// A float without a width is as wide as its widest line.
void FloatLayout::shrinkFloat() {
    if (page != flow.place().page || pages.lineCount(flow.place().page) <= firstLine) return;
    BasePage& target = pages.target(flow.place().page);
    Rect text{start.right, 0, start.left, 0};
    for (int i = firstLine; i < target.getLineCount(); ++i)
        text = united(text, measureFramed(*target.getLine(i)));
    bool atRight = label.getComputedStyle()->cssFloat == CSSFloat::Right;
    // Punctuation may hang over its edges.
    float dx = atRight ? std::max(start.right - text.right, 0.0f) : std::min(start.left - text.left, 0.0f);
    float fromLeft = text.left + dx - start.left;
    float fromRight = text.right + dx - start.right;
    flow.boxes.setUsedSides(fromLeft, fromRight);
    narrowLabelBoxes(label, fromLeft, fromRight, dx);
    for (int i = firstLine; i < target.getLineCount(); ++i)
        target.getLine(i)->offset(dx, 0);
}

// With what shows of the boxes in the float that it stands in.
Rect FloatLayout::measureFramed(const PageLine& line) const {
    const float room = flow.boxes.getContentWidth();
    Rect span = line.getTextRect();
    float left = 0, right = 0; // edges that have not been counted yet
    const BaseElement* first = reader.getElement(line.getStartElementIndex());
    const BaseLabel* tag = first ? first->getTagLabel() : nullptr;
    for (; tag && tag != &label; tag = tag->getParent()) {
        const CSSStyle* style = tag->getComputedStyle();
        const bool isLink = !isBlockTag(tag->getKind()); // whose padding parts the items of a menu
        if (isLink && !tag->isSpecialBlock()) continue;
        left += style->getBoxEdge(SideLeft, room);
        right += style->getBoxEdge(SideRight, room);
        const auto box = pages.labelBoxes()->find(tag);
        if (hasOwnWidth(*tag) && box != pages.labelBoxes()->end())
            span = united(span, {box->second.left - style->getMargin(SideLeft, room), span.top,
                                 box->second.right + style->getMargin(SideRight, room), span.bottom});
        else if (isLink || tag->hasBackgroundOrBorder())
            span = {span.left - left, span.top, span.right + right, span.bottom};
        else
            continue;
        left = right = 0;
    }
    return span;
}

// A box with a width of its own only moves, with all that is in it.
void FloatLayout::narrowLabelBoxes(const BaseLabel& box, float left, float right, float dx) {
    if (&box != &label && hasOwnWidth(box)) left = right = dx;
    auto found = pages.labelBoxes()->find(&box);
    if (found != pages.labelBoxes()->end()) {
        found->second.left += left;
        found->second.right += right;
    }
    for (const BaseLabel* child : box.getChildren())
        narrowLabelBoxes(*child, left, right, dx);
}

}
