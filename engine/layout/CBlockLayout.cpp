#include "engine/layout/CBlockLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/draw/IBookRender.h"
#include "engine/entry/Application.h"
#include "engine/layout/PageDecorator.h"
#include "engine/layout/TableLayout.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/ImageElement.h"
#include "engine/model/ListMarker.h"
#include "engine/model/PageStyle.h"
#include "engine/model/TableLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

constexpr float ForcedBreakStrip = 0.01f;
constexpr float ListIndent = 2; // in em: room for the markers

std::shared_ptr<FontSource> orRenderFonts(std::shared_ptr<FontSource> fonts) {
    return fonts ? fonts : Application::getInstance().getBookRender()->getFontSource();
}

std::shared_ptr<WorkLimit> makeLayoutLimit(const BaseReader& reader) {
    using namespace LayoutCost;
    return std::make_shared<WorkLimit>(allowedAtLeast +
                                       allowedForElement * static_cast<double>(reader.getElements().size()) +
                                       allowedForLabel * static_cast<double>(reader.getLabelCount()));
}

// A list item's first line has its marker for an indent.
bool startsListItem(const BaseLabel& label, int elementIndex) {
    for (const BaseLabel* outer = &label; outer && outer->getStartIndex() == elementIndex;
         outer = outer->getParent())
        if (outer->getKind() == TagKind::Li) return true;
    return false;
}

// Classes are inherited, but only the outermost of such blocks is laid out apart.
bool isInsideSameType(const BaseLabel& label, BlockType type) {
    for (const BaseLabel* outer = label.getParent(); outer; outer = outer->getParent())
        if (outer->getBlockType() == type) return true;
    return false;
}

}

CBlockLayout::CBlockLayout(BoxStack& boxes, BaseReader& reader, bool quick, std::shared_ptr<FontSource> fonts)
    : CBaseLayout(reader, orRenderFonts(std::move(fonts)), makeLayoutLimit(reader)),
      boxes(boxes),
      pages(reader.getPages()),
      content(boxes.getCurrentRect()),
      quick(quick),
      canceled(std::make_shared<std::atomic<bool>>(false)),
      ownLabelBoxes(std::make_unique<LabelBoxes>()),
      labelBoxes(*ownLabelBoxes),
      decorator(std::make_unique<PageDecorator>(reader, labelBoxes, content,
                                                Rect{0, 0, page.width, page.height}, *work)) {
    isPaged = !reader.isPrePaginated();
}

CBlockLayout::CBlockLayout(BoxStack& boxes, CBlockLayout& outer, PageList& pages)
    : CBaseLayout(outer.reader, outer.fontSource, outer.work),
      boxes(boxes),
      pages(pages),
      content(boxes.getCurrentRect()),
      quick(outer.quick),
      canceled(outer.canceled),
      ownLabelBoxes(&pages == &outer.pages ? nullptr : std::make_unique<LabelBoxes>()),
      labelBoxes(ownLabelBoxes ? *ownLabelBoxes : outer.labelBoxes),
      decorator(std::make_unique<PageDecorator>(reader, labelBoxes, content,
                                                Rect{0, 0, page.width, page.height}, *work)),
      isInScreenBlock(outer.isInScreenBlock) {}

CBlockLayout::~CBlockLayout() = default;

void CBlockLayout::layoutLabel(BaseLabel* label) {
    run = {};
    interruptedLine.reset();
    if (!label || isCanceled()) return;
    work->spend(LayoutCost::label + LayoutCost::look * boxes.getDepth());

    const CSSStyle* style = label->getComputedStyle();
    BlockType type = getBlockType(*label);
    int bleeds = label->getKind() == TagKind::Div ? label->getBleedFlags() : 0;
    float extraIndent = type == BlockType::List && style ? ListIndent * style->fontSize : 0;
    bool outerFloats = isFloating;

    boxes.pushBox(label, label->getKind() == TagKind::Body, bleeds, extraIndent);
    updateEdges(*label);
    writeLabelBox(*label);
    isFloating = style && style->cssFloat != CSSFloat::None;
    startBreakRules(*label);
    layoutByType(*label);
    endBreakRules(*label);
    isFloating = outerFloats;
    boxes.popBox();
}

BlockType CBlockLayout::getBlockType(const BaseLabel& label) const {
    BlockType type = label.getBlockType();
    bool isApart = type == BlockType::Gallery || type == BlockType::ScreenBlock ||
                   type == BlockType::SubscreenBlock || type == BlockType::SinglePara;
    if (isApart && isInsideSameType(label, type)) return BlockType::Block;
    if (type == BlockType::ScreenBlock && isInScreenBlock) return BlockType::Block;
    const CSSStyle* style = label.getComputedStyle();
    bool isFloat = style && style->cssFloat != CSSFloat::None;
    if (type == BlockType::BodyPicture && !isFloat && isInsideSameType(label, type)) return BlockType::Block;
    return type;
}

void CBlockLayout::layoutByType(BaseLabel& label) {
    switch (getBlockType(label)) {
    case BlockType::Heading:
        return layoutHeading(label);
    case BlockType::BodyPicture:
        return layoutFloat(label);
    case BlockType::DropCaps:
        return layoutDropCap(label);
    case BlockType::SinglePara:
        return layoutSinglePara(label);
    case BlockType::Gallery:
        return layoutGallery(label);
    case BlockType::List:
        return layoutList(label);
    case BlockType::Table:
        return TableLayout(*this, static_cast<TableLabel&>(label)).layout();
    case BlockType::ScreenBlock:
        return layoutScreenBlock(label);
    case BlockType::SubscreenBlock:
        return layoutSubscreenBlock(label);
    case BlockType::Svg:
        return layoutSvg(label);
    default:
        layoutChildren(label, true);
    }
}

void CBlockLayout::updateEdges(const BaseLabel& label) {
    if (edges.label != &label) edges = BlockEdges::of(label, boxes.getContentWidth());
}

void CBlockLayout::writeLabelBox(const BaseLabel& label) {
    Rect rect;
    bool isPositioned = boxes.getBorderBoxRect(rect) == BoxStack::Kind::Positioned;
    labelBoxes[&label] = {rect.left, rect.right, boxes.getContentWidth(), rect.top, isPositioned};
}

void CBlockLayout::layoutChildren(BaseLabel& label, bool closing) {
    if (!label.getChildCount()) return;
    work->spend(label.getChildCount());
    const CSSStyle* style = label.getComputedStyle();
    bool alignsInPage = closing && label.isSpecialBlock() && style && style->verticalAlignInPage;
    if (alignsInPage) breakToNewPage();
    int firstPage = pageIndex;
    startsBlock = !interruptedLine;
    endsBlock = false;

    for (BaseLabel* child : label.getChildren()) {
        if (isCanceled()) return;
        if (getBlockType(*child) != BlockType::Inline) {
            layoutBlockChild(label, *child);
            continue;
        }
        bool isPlain = !child->getChildCount() || (child->getChildCount() == 1 &&
                                                   child->getChildren()[0]->getKind() == TagKind::LabelText);
        if (!isPlain) {
            layoutChildren(*child, false);
        } else if (holdsText(*child)) {
            if (run.first < 0) run.first = child->getStartIndex();
            run.last = child->getEndIndex();
        }
    }
    if (!closing) return;
    closeBlock(label);
    if (!alignsInPage) return;
    alignInPage(label, firstPage);
    breakToNewPage();
}

void CBlockLayout::layoutBlockChild(BaseLabel& label, BaseLabel& child) {
    bool followsText = run.first >= 0;
    if (followsText) flushRun(label);
    // The paragraph goes on beside a float in its midst.
    const CSSStyle* style = child.getComputedStyle();
    const bool isAside = style && style->cssFloat != CSSFloat::None && (followsText || interruptedLine);
    std::optional<OpenLine> line = std::exchange(interruptedLine, {});
    if (followsText) line = lastLine;
    if (child.isOutOfFlow()) {
        layoutPositioned(child);
    } else if (followsText && placeBesideLastLine(child)) {
        line->request.area.right = getPage().getLines().back()->getRect().left - style->fontSize / 2;
    } else {
        layoutLabel(&child);
    }
    if (isAside && flow == Flow::Plain && isPaged) interruptedLine = std::move(line);
    run = {};
    updateEdges(label);
    startsBlock = !isAside;
    endsBlock = false;
}

void CBlockLayout::closeBlock(BaseLabel& label) {
    if (run.first >= 0) {
        endsBlock = true;
        flushRun(label);
        return;
    }
    interruptedLine.reset();
    FreeArea free;
    bool hasOwnEnd = !label.isEdgeCollapsible(SideBottom) && !endsWithItsLastChild(label);
    if (hasOwnEnd && holdsText(label) && boxes.testFreeArea(free)) {
        updateEdges(label);
        takeArea(free);
        area.bottom = std::min(area.top + edges.bottom.collapsed, content.bottom);
        boxes.occupy(area);
        if (flow == Flow::Plain) pendingMargin = edges.bottom.collapsedMargin;
    }
    startsBlock = endsBlock = false;
}

void CBlockLayout::flushRun(BaseLabel& label) {
    ElementRange range = run;
    run = {};
    updateEdges(label);
    if (interruptedLine) range.first = continueLineAfterFloat(range.first, range.last);
    if (range.first > range.last) return closeContinuedLine();
    if (!startsListItem(label, range.first)) decideIndent(label);
    if (indentNext && startsWithBlanks(range.first, range.last)) indentNext = false;
    layoutInlineRange(range.first, range.last);
    indentNext = false;
}

void CBlockLayout::decideIndent(const BaseLabel& label) {
    if (label.isOutOfFlow() || !startsBlock) return;
    if (dropCapLines > 0)
        --dropCapLines;
    else
        indentNext = true;
}

// The text brings its own indent, or a picture stands where the indent would be.
bool CBlockLayout::startsWithBlanks(int first, int last) const {
    BaseElement* element = reader.getElement(first);
    if (!element) return false;
    const BaseLabel* label = element->getTagLabel();
    const CSSStyle* style = label ? label->getComputedStyle() : nullptr;
    if (!style) return false;
    if (element->getType() == ElementType::Image && !label->hasClass(LabelClass::RareFont)) {
        int height = static_cast<ImageElement*>(element)->getImageHeight(ImagePlacement::Inline,
                                                                         content.width(), content.height());
        if (static_cast<float>(height) > 2 * style->fontSize) return true;
    }
    const BaseElement* second = reader.getElement(first + 1);
    return first < last && second && !style->isDeclared(CSSPropertyId::TextIndent) &&
           isSpaceChar(getCharacter(*element)) && isSpaceChar(getCharacter(*second));
}

void CBlockLayout::takeArea(const FreeArea& free) {
    area = free.rect;
    isFullWidth = free.fullWidth;
    pageIndex = free.page;
}

void CBlockLayout::takeNextArea() {
    work->spend(LayoutCost::line);
    FreeArea free;
    if (!isPaged && !boxes.testFreeArea(free)) boxes.growBottom(page.height);
    boxes.findFreeArea(free);
    takeArea(free);
}

void CBlockLayout::breakToNewPage() {
    FreeArea free;
    boxes.breakPage(free);
    takeArea(free);
    pendingMargin = 0;
}

// A page that begins with a forced break doesn't count as empty for the next one.
void CBlockLayout::occupyStrip() {
    area.bottom = area.top + ForcedBreakStrip;
    boxes.occupy(area);
}

void CBlockLayout::layoutInlineRange(int first, int last) {
    if (flow == Flow::Float || flow == Flow::Gallery) return layoutFloatRange(first, last);
    bool indent = indentNext;
    for (bool isFirstPass = true; first <= last && !isCanceled(); isFirstPass = false) {
        takeNextArea();
        extendBesideFloat();
        bool startsPartner = isFirstPass && keep == Keep::Active && first == keptPartner->getStartIndex();
        if (startsPartner && same(area.top, content.top)) {
            keepWithNext();
            indentNext = indent;
        }
        beginBlockLine();
        int next = layoutLines(first, last);
        if (avoidsBreak && overflow) next = avoidBreakInside(first, last, next, indent);
        if (!overflow) return;
        first = next;
    }
}

// A line that starts beside a float may reach below the float's end.
void CBlockLayout::extendBesideFloat() {
    besideFloat = 0;
    const CSSStyle* style = edges.label ? edges.label->getComputedStyle() : nullptr;
    if (!style || isFullWidth || !exceeds(content.bottom, area.bottom)) return;
    besideFloat = getLineHeight(*style) * 0.9f - style->fontSize * 0.2f;
    area.bottom = std::min(area.bottom + besideFloat, content.bottom);
}

void CBlockLayout::beginBlockLine() {
    bool isFixedTop = same(area.top, 0) && !reader.isPrePaginated();
    bool isPageTop = same(area.top, content.top);
    margin = MarginStatus::PageTop;
    lineTop = area.top;
    previousLine = {};
    if (isPageTop && !isFixedTop) {
        // Margins vanish at the top of every page but the first; borders and paddings stay.
        lineTop += edges.top.all;
        if (pageIndex > 0) lineTop -= edges.top.allMargin;
        if (pageIndex > 0 && !edges.top.collapses && !startsBlock) lineTop -= edges.top.ownMargin;
    } else if (!isFixedTop && startsBlock) {
        float own = edges.top.collapsedMargin;
        float merged = collapseMargins(own, pendingMargin);
        lineTop += merged - pendingMargin + edges.top.collapsed - own;
        if (!same(area.top, content.top + ForcedBreakStrip)) margin = MarginStatus::BlockStart;
    } else if (!isFixedTop) {
        margin = MarginStatus::InsideBlock;
        // A float in between adds nothing to the distance of a paragraph's lines.
        if (lastLine.page == pageIndex && same(area.top, lastLine.baseline + lastLine.gap))
            lineTop = lastLine.baseline;
    }

    bottomReserve = 0;
    if (!same(area.bottom, content.bottom)) return;
    bottomReserve = edges.bottom.all - edges.bottom.allMargin;
    if (!edges.bottom.collapses) bottomReserve -= edges.bottom.ownMargin;
    bottomReserve = std::max(bottomReserve, 0.0f);
    area.bottom -= bottomReserve;
}

// Answers the next element; the overflow flag tells whether there is more for the next area.
int CBlockLayout::layoutLines(int first, int last) {
    overflow = false;
    const bool wasIndented = indentNext;
    LineKind lastKind = LineKind::Plain;
    while (first <= last) {
        LineRequest request{area,        lineTop, margin, indentNext, isFullWidth, quick && !isFloating,
                            previousLine};
        LaidLine line = layoutLine(first, last, request);
        if (!line.laid) {
            overflow = true;
            break;
        }
        lineTop = line.baseline;
        lineGap = line.gap;
        previousLine = line.rect;
        previousBaseline = line.baseline;
        margin = MarginStatus::InsideBlock;
        indentNext = startsBlock = false;
        const bool attachesMarker = pendingMarker != nullptr;
        if (attachesMarker) attachToLine = std::move(pendingMarker);
        lastKind = line.kind;
        notePageContents(first, line);
        addLine(first, line);
        lastLine = {{}, request, attachesMarker ? -1 : pageIndex, first, line.next, line.baseline, line.gap};
        const int lineEnd = line.next - 1;
        const bool isAlone = lineEnd == first;
        first = line.next;
        if (!endsWithPageBreak(lineEnd)) continue;
        if (lineEnd == last) {
            closeLineRun();
            breakToNewPage();
            return first;
        }
        if (isAlone) indentNext = wasIndented;
        overflow = true;
        break;
    }
    if (lastKind == LineKind::Code && (!overflow || isFullWidth)) addCodeBlock(first - 1);
    closeLineRun();
    return first;
}

// What even an empty page has no room for would move on for ever. It is set as at the top of a page, where
// nothing is refused.
LaidLine CBlockLayout::layoutLine(int first, int last, LineRequest& request) {
    work->spend(LayoutCost::line);
    LaidLine line = layoutInlineRun(first, last, request, pendingMarker.get());
    if (line.laid || refusal.element != first) refusal = {line.laid ? -1 : first, pageIndex, 0};
    if (line.laid || flow == Flow::Gallery) return line;

    constexpr int mostTries = 8; // where there are no further pages
    const bool isHopeless =
        isPaged ? pageIndex > refusal.firstPage && getLineCount() == 0 : ++refusal.times > mostTries;
    if (!isHopeless) return line;
    refusal = {};
    request.top = request.area.top;
    request.margin = MarginStatus::PageTop;
    request.fullWidth = true;
    return layoutInlineRun(first, last, request, pendingMarker.get());
}

bool CBlockLayout::endsWithPageBreak(int elementIndex) const {
    const BaseElement* element = reader.getElement(elementIndex);
    if (!element || element->getType() != ElementType::Br || !element->getLabel()) return false;
    const CSSStyle* style = element->getLabel()->getComputedStyle();
    return style &&
           (style->pageBreakBefore == PageBreak::Always || style->pageBreakAfter == PageBreak::Always);
}

void CBlockLayout::notePageContents(int first, const LaidLine& line) {
    static constexpr std::pair<LineKind, int> flagsOfKinds[] = {
        {LineKind::FullScreenImage, PageFullScreenImage},
        {LineKind::Cover, PageCover},
        {LineKind::AcrossPageImage, PageAcrossImage},
        {LineKind::Audio, PageAudio},
        {LineKind::Answer, PageAnswers},
    };
    bool isPicture = line.kind == LineKind::Image || line.kind == LineKind::AnimatedImage;
    if (flow == Flow::Gallery && isPicture) addGalleryPicture(first, line.rect);
    BasePage& target = getLinePage();
    for (const auto& [kind, flag] : flagsOfKinds)
        if (line.kind == kind) target.addPageFlags(flag);

    for (int i = first; i < line.next && line.kind == LineKind::Video; ++i)
        if (target.addVideoRecord(i, reader)) target.addPageFlags(PageVideo);
    for (int i = first; i < line.next && line.kind == LineKind::AnimatedImage; ++i)
        if (target.addAnimatedImageRecord(i, reader)) target.addPageFlags(PageAnimatedImage);
    if (line.kind == LineKind::Answer && !quick)
        target.addAnswerCovers(reader, first, line.next - 1, line.rect);

    const BaseElement* element = reader.getElement(first);
    const BaseLabel* label = element ? element->getLabel() : nullptr;
    if (label && label->hasClass(LabelClass::BleedTop)) target.addPageFlags(PageBleedTop);
    if (label && label->hasClass(LabelClass::BleedBottom)) target.addPageFlags(PageBleedBottom);
}

void CBlockLayout::addLine(int first, const LaidLine& line) {
    PageLine& added = getLinePage().getOrAddLine(-1);
    added.setStartElementIndex(first);
    added.setEndElementIndex(line.next - 1);
    added.setRect(line.rect);
    added.setHyphenated(line.hyphenated);
    added.setEndReason(line.end);
    if (line.hyphenated) added.setHyphenRight(area.right);
    if (attachToLine) added.setListMarker(std::move(attachToLine));
    if (flow != Flow::DropCap) return;
    // The letter stands a little higher, so that it meets the tops of the text beside it.
    added.offset(reader.getElements(), 0, -0.1f * line.rect.height());
}

void CBlockLayout::addCodeBlock(int elementIndex) {
    const BaseElement* element = reader.getElement(elementIndex);
    BaseLabel* pre = element ? element->getLabel() : nullptr;
    while (pre && pre->getKind() != TagKind::Pre)
        pre = pre->getParent();
    if (!pre) return;
    float side = 1.5f * reader.getPageStyle().getDefaultFontSize();
    float bottom = previousLine.bottom;
    InteractiveBlock block;
    block.icon = {content.right - side, bottom - side, content.right, bottom};
    block.kind = InteractiveBlock::CodeBlock;
    block.label = pre;
    getPage().addInteractiveBlock(block);
    getPage().addPageFlags(PageCodeBlock);
}

void CBlockLayout::closeLineRun() {
    area.bottom += bottomReserve;
    bottomReserve = 0;
    if (!overflow) {
        if (dropCapBottom > 0) lineTop = std::max(lineTop, dropCapBottom);
        float below = lineGap;
        if (endsBlock) {
            endsBlock = false;
            if (flow == Flow::DropCap) lineGap = 0;
            lineTop += edges.bottom.collapsed;
            below = edges.bottom.collapsedMargin;
            const CSSStyle* style = edges.label ? edges.label->getComputedStyle() : nullptr;
            bool isFramed = exceeds(edges.bottom.own, edges.bottom.ownMargin);
            if (style && isFramed) {
                lineTop += std::max(0.0f, lineGap - style->getPadding(SideBottom, boxes.getContentWidth()));
            } else if (below >= 0) {
                float more = std::max(lineGap, below) - below;
                lineTop += more;
                below += more;
            }
        } else if (flow != Flow::DropCap) {
            lineTop += lineGap;
        }
        if (flow != Flow::DropCap && flow != Flow::Gallery) pendingMargin = below;
        area.bottom = std::min(lineTop, content.bottom);
    } else if (!isFullWidth && exceeds(content.bottom, area.bottom)) {
        area.bottom = std::max(area.bottom - besideFloat, lineTop);
    }
    besideFloat = dropCapBottom = 0;
    boxes.occupy(area);
}

}
