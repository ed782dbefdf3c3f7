/*
 * Walks the tree of labels, lays out blocks one below the other and gathers the inline content
 * between them into runs. layoutLabel() opens a label's box, has it laid out by its type and
 * closes the box again; for ordinary blocks layoutChildren() leads back there for each block
 * inside, and flushRun() turns the words before it into lines. Between two children, run, row and
 * interruptedLine hold what still waits. They must be flushed or taken over before another label
 * is laid out, because that begins by clearing the run and the interrupted line.
 */
#include "engine/layout/CBlockLayout.h"

#include "engine/css/CSSParsing.h"
#include "engine/css/CSSStyle.h"
#include "engine/layout/BoxRowLayout.h"
#include "engine/layout/DrawingLayout.h"
#include "engine/layout/FloatLayout.h"
#include "engine/layout/GalleryLayout.h"
#include "engine/layout/KeepWithNext.h"
#include "engine/layout/ListLayout.h"
#include "engine/layout/OrnamentLayout.h"
#include "engine/layout/OwnPageLayout.h"
#include "engine/layout/PageBreaks.h"
#include "engine/layout/PositionedLayout.h"
#include "engine/layout/SideLayout.h"
#include "engine/layout/TableLayout.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/ImageElement.h"
#include "engine/model/Initials.h"
#include "engine/model/ListItems.h"
#include "engine/model/TableLabel.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// A list item's first line has its marker for an indent.
bool startsListItem(const BaseLabel& label, int elementIndex) {
    // Goes outwards only as long as the label begins with this very element, so a second paragraph
    // in the item doesn't count. The innermost item decides.
    for (const BaseLabel* outer = &label; outer && outer->getShownStartIndex() == elementIndex;
         outer = outer->getParent())
        if (outer->getKind() == TagKind::Li) return findMarkerType(*outer) != ListStyleType::None;
    return false;
}

// Classes are inherited, but only the outermost of such blocks is laid out apart.
bool isInsideSameType(const BaseLabel& label, BlockType type) {
    for (const BaseLabel* outer = label.getParent(); outer; outer = outer->getParent())
        if (outer->getBlockType() == type) return true;
    return false;
}

// Words in bold or small capitals with a drop cap or a picture at a side among them: their paragraph goes on
// in and behind them.
bool isTextAroundFloats(const BaseLabel& label, int deepest = 5) {
    // Each child has to pass: a single ordinary block among them makes the label a block of its
    // own again. The depth ends the search after five levels.
    const bool isPlain = isTextTag(label.getKind()) && label.getBlockType() == BlockType::Block &&
                         !label.isShownAsBlock() && !label.isOutOfFlow() && !label.hasBackgroundOrBorder();
    return isPlain && deepest > 0 && std::ranges::all_of(label.getChildren(), [=](const BaseLabel* child) {
               const bool floats = child->getComputedStyle()->cssFloat != CSSFloat::None;
               const bool isAside =
                   child->getKind() != TagKind::LabelText && (floats || child->isOutOfFlow());
               return isAside || child->getBlockType() == BlockType::Inline || child->isDropCap() ||
                      isTextAroundFloats(*child, deepest - 1);
           });
}

// A block that stands in the line as a word does.
bool isBoxInLine(const CBlockLayout& block, const BaseLabel& label) {
    const CSSStyle& style = *label.getComputedStyle();
    // The cheap test comes first, because getBlockType() may walk through all the ancestors.
    if (style.display != CSSDisplay::InlineBlock) return false;
    const BlockType type = block.getBlockType(label);
    return block.getFlow().isPaged && holdsText(label) && style.cssFloat == CSSFloat::None &&
           !label.isOutOfFlow() && (type == BlockType::Block || type == BlockType::List) &&
           !BoxRowLayout::isTooDeep(label);
}

// A gallery shows nothing else.
bool holdsOnlySlides(const BaseLabel& gallery) {
    // Each div counts as a slide. Other children are tolerated only if they are hidden or hold no
    // text.
    return std::ranges::all_of(gallery.getChildren(), [](const BaseLabel* child) {
        return child->getKind() == TagKind::Div || child->isHidden() || !holdsText(*child);
    });
}

}

// Without an outer layout this is the one for the document, and it alone may hold galleries. A
// layout on its page needs an outer one, whose label boxes it shares and at whose current page it
// begins; the others get label boxes of their own. The last argument to the flow is false for such
// a layout and for a pre-paginated document.
CBlockLayout::CBlockLayout(BoxStack boxes, LayoutJob& job, const BaseLabel& root, PageList& pages,
                           const CBlockLayout* outer, bool isOnItsPage)
    : flow(std::move(boxes), job, root, pages,
           isOnItsPage ? outer->flow.pages.labelBoxes() : std::make_shared<LabelBoxes>(),
           outer ? !isOnItsPage : !job.document.isPrePaginated()),
      reader(job.document),
      mayHoldGallery(!outer),
      breaks(std::make_unique<PageBreaks>(*this)),
      headings(std::make_unique<KeepWithNext>(*this)) {
    if (outer) flow.pages.keepPlaces();
    if (isOnItsPage) flow.returnTo(outer->flow.place().page);
}

CBlockLayout CBlockLayout::ofDocument(BoxStack boxes, LayoutJob& job, PageList& pages) {
    return {std::move(boxes), job, job.root, pages, nullptr, false};
}

CBlockLayout CBlockLayout::inside(CBlockLayout& outer, BoxStack boxes, PageList& pages) {
    return {std::move(boxes), outer.flow.job, outer.flow.root, pages, &outer, false};
}

// Its root is the box itself and not the job's. By that layoutBlockChild() knows not to gather
// rows inside such a box.
CBlockLayout CBlockLayout::ofBoxInLine(const BaseLabel& box, CBlockLayout& outer, BoxStack boxes,
                                       PageList& pages) {
    return {std::move(boxes), outer.flow.job, box, pages, &outer, false};
}

// It works on the outer layout's own list of pages, so its lines stand among those already there.
CBlockLayout CBlockLayout::onPageOf(CBlockLayout& outer, BoxStack boxes) {
    return {std::move(boxes), outer.flow.job, outer.flow.root, outer.flow.pages.list(), &outer, true};
}

// The members held by unique_ptr are deleted here, where their full types are known.
CBlockLayout::~CBlockLayout() = default;

// No label means nothing to do. The type comes from getBlockType(), as the label's own may not
// apply where it stands.
void CBlockLayout::layoutLabel(BaseLabel* label) {
    if (label) layoutLabelAs(*label, getBlockType(*label));
}

void CBlockLayout::layoutLabelAs(BaseLabel& label, BlockType type) {
    // Whatever still waits here is dropped, so callers flush the run and take the interrupted line
    // away first.
    run = {};
    interruptedLine.reset();
    // This comes before anything is entered or pushed. Further down there is no early way out, so
    // that each enter has its leave and each pushed box is popped.
    if (isCanceled()) return;
    // The price grows with the depth, so deeply nested labels use up the work limit sooner.
    flow.work.spend(LayoutCost::label + LayoutCost::look * flow.boxes.getDepth());

    headings->enter(label);
    openBox(label);
    const CSSStyle* style = label.getComputedStyle();
    breaks->enter(label);
    if (reader.isPrePaginated() && PlacedBlock::isOne(label)) {
        PlacedBlock placed(*this, label);
        layoutByType(label, type);
        placed.end();
    } else {
        layoutByType(label, type);
        // Such a box is as high as the floats in it; that's what many books have it for. What is painted
        // behind them lies behind no other text.
        const bool hasOwnHeight = style->overflow > CSSOverflow::Visible ||
                                  style->display == CSSDisplay::FlowRoot ||
                                  style->clearAfter != CSSClear::None || label.hasBackgroundOrBorder();
        const bool holdsFloats = hasOwnHeight && label.isSpecialBlock();
        // First the end goes below the floats, then below the picture the title stands on; the
        // lines are moved last, when all of them are set.
        if (holdsFloats && flow.isPaged) flow.endBelowFloats(label);
        if (flow.isPaged && holdsText(label)) keepPictureHeight(label);
        if (flow.isPaged && style->getMargin(SideTop, 0) < 0) keepOnPicture(label);
    }
    // Breaks are left while the label's box is still open, and headings after it is closed, in the
    // reverse order of entering.
    breaks->leave(label);
    flow.boxes.popBox();
    headings->leave(label);
}

void CBlockLayout::openBox(BaseLabel& label) {
    const int bleeds = label.getKind() == TagKind::Div ? label.getBleedFlags() : 0;
    flow.boxes.pushBox(&label, label.getKind() == TagKind::Body, bleeds);
    // The pushed box is narrowed to its contents first. Only then are the flow's edges and the
    // label's box taken from it, or both would keep the old width.
    if (getBlockType(label) == BlockType::Table)
        TableLayout(*this, static_cast<TableLabel&>(label)).fitToContents();
    if (getBlockType(label) == BlockType::BodyPicture) FloatLayout(*this, label).fitToContents();
    BoxRowLayout::narrow(*this, label);
    flow.updateEdges(label);
    writeLabelBox(label);
}

// The type by which a label is laid out here, which may differ from its own. A type already in
// force further out, a table without a grid, and a gallery that may not stand here or holds more
// than slides all fall back to an ordinary block. Decisions about layout have to ask this method
// and not the label.
BlockType CBlockLayout::getBlockType(const BaseLabel& label) const {
    BlockType type = label.getBlockType();
    const bool floats = label.getComputedStyle()->cssFloat != CSSFloat::None;
    const bool isApart = type == BlockType::Gallery || type == BlockType::ScreenBlock ||
                         type == BlockType::SubscreenBlock || type == BlockType::SinglePara ||
                         (type == BlockType::BodyPicture && !floats);
    if (isApart && isInsideSameType(label, type)) return BlockType::Block;
    if (type == BlockType::Table && !standsInGrid(label)) return BlockType::Block;
    if (type == BlockType::Gallery && !(mayHoldGallery && holdsOnlySlides(label))) return BlockType::Block;
    return type;
}

void CBlockLayout::layoutByType(BaseLabel& label, BlockType type) {
    switch (type) {
    case BlockType::Heading:
        return OwnPageLayout(*this, label).layoutHeading();
    case BlockType::BodyPicture:
        return FloatLayout(*this, label).layout();
    case BlockType::DropCaps:
        return SideLayout(*this, label).placeDropCap();
    case BlockType::SinglePara:
        return OwnPageLayout(*this, label).layoutSinglePara();
    case BlockType::Gallery:
        return GalleryLayout(*this, label).layout();
    case BlockType::List:
        return ListLayout(*this, label).layout();
    case BlockType::Table:
        return TableLayout(*this, static_cast<TableLabel&>(label)).layout();
    case BlockType::ScreenBlock:
        return OwnPageLayout(*this, label).layoutScreenBlock();
    case BlockType::SubscreenBlock:
        return OwnPageLayout(*this, label).layoutSubscreenBlock();
    case BlockType::Svg:
        return DrawingLayout(*this, label).layout();
    default:
        // The special cases are asked before the ordinary block: first a number before an initial,
        // then an ornament. What is neither has its children laid out and its end closed.
        if (isNumberBeforeInitial(reader.getElements(), label))
            return SideLayout(*this, label).placeBeforeDropCap();
        if (OrnamentLayout ornament(*this, label); ornament.isOne()) return ornament.layout();
        layoutChildren(label, true);
    }
}

// A title on a picture leaves all of it free.
void CBlockLayout::keepPictureHeight(const BaseLabel& label) {
    const float height = getPictureHeight(label);
    FreeArea free;
    if (height <= 0 || !flow.boxes.testFreeArea(free)) return;
    const PageBuilder::LinePlace first = flow.pages.findLine(label.getShownStartIndex());
    // If the title began on another page than the one where the free room is, the picture lies
    // behind it there and needs nothing here.
    if (first.page != free.page) return;
    // A title that starts at 100 on a picture 300 high keeps the page occupied down to 400, but
    // not beyond the foot of the content. If the text already reaches that far, nothing changes.
    const float bottom = std::min(flow.pages.line(first).getRect().top + height, flow.content.bottom);
    if (!exceeds(bottom, free.rect.top)) return;
    flow.occupy({free.rect.left, free.rect.top, free.rect.right, bottom});
    // The margin still waiting is dropped, so that it doesn't add to the height kept free.
    flow.setPendingMargin(0);
}

// White words that a negative margin draws onto the picture above them couldn't be read below it. Our letters
// may need more lines than the book's maker saw.
void CBlockLayout::keepOnPicture(const BaseLabel& label) {
    const CSSStyle& style = *label.getComputedStyle();
    const bool isWhite = style.color != -1 && isLightColor(style.color) && !style.hasVisibleBackground();
    if (!isWhite) return;
    PageBuilder::LinePlace first = flow.pages.findLine(label.getShownStartIndex());
    const PageBuilder::LinePlace last = flow.pages.findLine(label.getEndIndex());
    // There must be a line above on the same page, and the words mustn't go on to another page, or
    // one shift couldn't move them together.
    if (first.line <= 0 || last.page != first.page) return;
    const PageLine& above = flow.pages.line({first.page, first.line - 1});
    const BaseElement* picture = reader.getElement(above.getStartElementIndex());
    if (!picture || picture->getType() != ElementType::Image) return;
    const Rect place = above.getPlace(above.getStartElementIndex());
    const float top = flow.pages.line(first).getRect().top, bottom = flow.pages.line(last).getRect().bottom;
    // With a picture from 100 to 400 and words from 380 to 450, the lift is 50, and the words end
    // with the picture. Words higher than the picture rise no further than its top.
    const float lift = std::min(bottom - place.bottom, top - place.top);
    // Words that begin below the picture weren't drawn onto it, and words that already end on it
    // need no lift.
    if (exceeds(top, place.bottom) || !exceeds(lift, 0)) return;
    for (; first.line <= last.line; ++first.line)
        flow.pages.line(first).offset(0, -lift);
}

void CBlockLayout::writeLabelBox(const BaseLabel& label) {
    Rect rect = flow.boxes.getBorderBoxRect();
    LabelBox& box = (*flow.pages.labelBoxes())[&label];
    box.contentWidth = flow.boxes.getContentWidth();
    box.room = flow.boxes.getRoom();
    const CSSStyle* style = label.getComputedStyle();
    // Only the sideways part of a relative offset matters, since just left and right are written.
    // A shift that would push the box over the page's edge is ignored, except for styles that keep
    // pixel units.
    if (style->position == CSSPosition::Relative) {
        const float dx = style->getRelativeOffset(box.contentWidth, 0).x;
        const bool staysOnPage = rect.left + dx >= 0 && rect.right + dx <= flow.page.width;
        if (staysOnPage || style->keepsPixelUnits()) rect = rect.moved(dx, 0); // as its text
    }
    box.left = rect.left;
    box.right = rect.right;
}

// With closing, the label is a block that ends here: its last lines are set and its bottom edge
// follows. Without it, the label is an inline one whose words go into the run of the block around
// it, which goes on afterwards.
void CBlockLayout::layoutChildren(BaseLabel& label, bool closing) {
    if (!label.getChildCount()) return;
    flow.work.spend(label.getChildCount());
    const CSSStyle* style = label.getComputedStyle();
    bool alignsInPage = closing && label.isSpecialBlock() && style->verticalAlignInPage;
    // A block aligned in the page gets pages to itself, with a break before and another one
    // behind. The first page is noted after the break, so that only its own pages are aligned.
    if (alignsInPage) flow.breakPage();
    int firstPage = flow.place().page;
    // Behind an interrupted line the paragraph goes on, so this doesn't count as the start of a
    // block.
    flow.setBlock(!interruptedLine, false);

    for (BaseLabel* child : label.getChildren()) {
        if (isCanceled()) return;
        layoutChild(label, *child);
    }
    if (!closing) return;
    closeBlock(label);
    // This waits until closeBlock() has set the last lines, as a sign may stand in one of them.
    moveWordsToSigns();
    if (!alignsInPage) return;
    OwnPageLayout(*this, label).alignInPage(firstPage);
    flow.breakPage();
}

void CBlockLayout::layoutChild(BaseLabel& label, BaseLabel& child) {
    if (child.isHidden()) {
        // Remembers where the run stood. If the next words find it unchanged, something hidden
        // lies between them and the run, and the run must not simply be extended over it.
        if (run.first >= 0) lastBeforeHidden = run.last;
        return;
    }
    if (isTextAroundFloats(child)) {
        // The label itself gets no box: its parts are laid out as if they were children of the
        // label around it, so that the words stay in one paragraph.
        for (BaseLabel* part : child.getChildren())
            layoutChild(label, *part);
        return;
    }
    if (getBlockType(child) != BlockType::Inline) return layoutBlockChild(label, child);
    if (isBlankBesideBlock(child)) return;
    // Words end a row of boxes that is still waiting, and the row has to stand above them.
    flushRow(label);
    if (child.standsInText()) return layoutDrawingInText(label, child);
    bool isPlain = !child.getChildCount() ||
                   (child.getChildCount() == 1 && child.getChildren()[0]->getKind() == TagKind::LabelText);
    if (!isPlain) {
        // The words inside are added to the same run, so that nested inline labels don't part the
        // line.
        layoutChildren(child, false);
    } else if (holdsText(child)) {
        if (run.first >= 0 && run.last == lastBeforeHidden) interruptRun(label);
        addToRun(child.getStartIndex(), child.getEndIndex());
    }
}

// White space between lines that only their style makes blocks. Beside the tags of blocks there is none.
bool CBlockLayout::isBlankBesideBlock(const BaseLabel& child) const {
    if (child.getKind() != TagKind::LabelText) return false;
    const auto isBlock = [](const BaseLabel* label) {
        return label && !isBlockTag(label->getKind()) && label->isShownAsBlock();
    };
    if (!isBlock(child.getPreviousSibling()) && !isBlock(child.getNextSibling())) return false;
    // A single character that isn't white space makes this ordinary text.
    for (int i = child.getStartIndex(); i <= child.getEndIndex(); ++i)
        if (!isWhiteSpace(getCharacter(*reader.getElement(i)))) return false;
    return true;
}

// The run is one unbroken range: everything between its ends is set with it. What must stay out of
// it, such as a float or hidden text, has to flush the run before more is added.
void CBlockLayout::addToRun(int first, int last) {
    if (run.first < 0) run.first = first;
    run.last = last;
}

void CBlockLayout::layoutBlockChild(BaseLabel& label, BaseLabel& child) {
    if (isBoxInLine(*this, child) && !runs && &flow.root == &flow.job.root) {
        // The first box starts a row only if the next shown sibling is such a box as well. Once
        // the row has begun, the child is asked about itself, so the last box still joins. One
        // standing alone is laid out as a block.
        const BaseLabel* next = row.empty() ? child.getNextShownSibling() : &child;
        if (next && isBoxInLine(*this, *next)) {
            // Words before the row must be set before it, since the row is laid out only later.
            if (run.first >= 0) flushRun(label);
            return row.push_back(&child);
        }
    }
    flushRow(label);
    if (BaseLabel* number = findNumberBefore(child)) {
        // The number is all that the run holds. It is laid out here as a label, so the run is
        // emptied to keep it from being set twice.
        run = {};
        layoutLabel(number);
        flow.updateEdges(label);
        flow.setBlock(true, false);
    }
    bool followsText = run.first >= 0;
    if (followsText) flushRun(label);
    // The paragraph goes on beside a float in its midst. A drop cap begins it.
    const CSSStyle* style = child.getComputedStyle();
    // This has to be asked before the interrupted line is taken out of its member below.
    const bool isAside =
        style->cssFloat != CSSFloat::None && (followsText || interruptedLine) && !child.isDropCap();
    // The line is taken out because layoutLabel() would clear it. If text has just been flushed,
    // the newly open line replaces it. So whenever isAside holds, there is a line to use further
    // down.
    std::optional<OpenLine> line = std::exchange(interruptedLine, {});
    if (followsText) line = flow.openLine();
    if (child.isOutOfFlow()) {
        PositionedLayout(*this, child).layout();
    } else if (followsText && SideLayout(*this, child).placeBesideLastLine()) {
        // What follows in this line ends before the box beside it. If that box begins at 300 and
        // the font size is 16, the words may reach 292.
        line->request.area.right =
            flow.pages.page(flow.place().page).getLines().back()->getRect().left - style->fontSize / 2;
    } else if (!(isAside && layoutBesideLine(child, *line))) {
        // Here come ordinary blocks, and floats for which there was no room beside the line; these
        // are laid out as if no line were open.
        layoutLabel(&child);
    }
    // The paragraph goes on in this line after the float. With collected runs, or without pages,
    // no line is kept open.
    if (isAside && !runs && flow.isPaged) interruptedLine = std::move(line);
    // flushRun() asks for this note and leaves out the indent, as the large letter already begins
    // the paragraph.
    if (!followsText &&
        (beginsWord(reader.getElements(), child) || isInitialInTable(reader.getElements(), child)))
        flow.noteDropCap();
    if (!runs && flow.isPaged && leavesLineOpen(child)) {
        interruptedLine = flow.openLine();
        FreeArea free; // what follows has all of the line, however narrow the block is to be
        if (style->getWidth(flow.boxes.getRoom()) > 0 && flow.boxes.testFreeArea(free))
            interruptedLine->request.area.right = free.rect.right;
    }
    // The child was laid out in the same object and may have left a run and edges behind. Both are
    // set back to those of the label around it before its next child comes.
    run = {};
    flow.updateEdges(label);
    flow.goOnBehind(child);
    flow.setBlock(!isAside && !interruptedLine, false);
}

// The words behind a short block may stand beside it where its style puts it into the line, such as the link
// behind a title.
bool CBlockLayout::leavesLineOpen(const BaseLabel& child) const {
    if (child.getComputedStyle()->display != CSSDisplay::InlineBlock || child.hasBackgroundOrBorder())
        return false;
    const BaseLabel* next = child.getNextShownSibling();
    // The open line must hold the whole child, from its first shown element to its last, and
    // nothing else. A child that wrapped began on an earlier line, so its last line alone doesn't
    // pass.
    const std::vector<ElementRange>& parts = flow.openLine().parts;
    return next && getBlockType(*next) == BlockType::Inline && parts.size() == 1 &&
           parts.front().first == child.getShownStartIndex() && parts.front().last == child.getEndIndex();
}

// The number of a printed page, if nothing else waits before a heading or a drop cap. It stays with them.
BaseLabel* CBlockLayout::findNumberBefore(const BaseLabel& child) const {
    BaseLabel* before = run.first >= 0 ? child.getPreviousSibling() : nullptr;
    // The number must fill the run exactly. If other words wait with it, it is part of the text
    // and stays there.
    const bool isAlone = before && before->is(LabelRole::AtSide) && before->getStartIndex() == run.first &&
                         before->getEndIndex() == run.last;
    const bool isFloat = child.getComputedStyle()->cssFloat != CSSFloat::None;
    if (!isAlone) return nullptr;
    return isInitial(reader.getElements(), child) || (child.isShownAsBlock() && !isFloat) ? before : nullptr;
}

// A float beside the line in which it comes up. When there is no room, nothing is laid out.
bool CBlockLayout::layoutBesideLine(BaseLabel& child, OpenLine& line) {
    const CSSStyle& style = *child.getComputedStyle();
    const Rect& area = line.request.area;
    const float width = style.getWidth(area.width());
    const bool isWide = isBlockTag(child.getKind()) && same(width, 0); // it takes all there is
    // An open line can only be shared on the page where it stands; if the flow has moved on since,
    // the float is laid out as a block.
    if (runs || !flow.isPaged || line.page != flow.place().page || isWide || width > area.width())
        return false;

    // All from here on is an attempt. If the words of the line don't fit beside the float, the
    // trial takes everything back, and the caller lays out the float in the ordinary way.
    PageFlow::Trial trial(flow);
    // Counted while the line is still in place, so that one more afterwards means the float has
    // added a single line.
    const int firstLine = flow.pages.lineCount(line.page);
    // The words give up their place first, then the float is laid out, and then they are set again
    // in the width it leaves.
    flow.releaseLine(line);
    layoutLabel(&child);
    if (!flow.setBesideFloat(line, trial.start.at)) {
        trial.takeBack();
        return false;
    }

    // A page's number stands on the baseline of its text, but no large letter does.
    if (flow.pages.lineCount(line.page) != firstLine + 1) return true;
    PageLine& only = *flow.pages.page(line.page).getLines().back();
    const BaseElement* element = reader.getElement(only.getStartElementIndex());
    // If the line's baseline is at 200 and the number's foot at 190, the number moves down by 10.
    // Anything higher than a line of the parent stays where the float put it.
    if (element && element->isText() && only.getRect().height() <= getLineHeight(styleOf(child.getParent())))
        only.offset(0, line.baseline - only.getPlace(only.getStartElementIndex()).bottom);
    return true;
}

void CBlockLayout::closeBlock(BaseLabel& label) {
    if (run.first >= 0 || !row.empty()) {
        // The end has to be announced before the run is flushed, because the bottom edge comes
        // with its last line.
        flow.setBlock(flow.currentBlock().starts, true);
        flushRun(label);
        return flow.endBlock();
    }
    const bool endsBehindText = interruptedLine.has_value(); // with a float
    interruptedLine.reset();
    // Without waiting words the bottom edge is added here, unless it collapses or the last child
    // has already brought it. Behind a float with text before it the edge always belongs to this
    // label.
    const bool hasOwnEnd =
        endsBehindText || (!label.isEdgeCollapsible(SideBottom) && !endsWithItsLastChild(label));
    if (hasOwnEnd && holdsText(label)) flow.addBottomEdge(label);
    flow.endBlock();
}

void CBlockLayout::flushRun(BaseLabel& label) {
    flushRow(label);
    // The run is emptied before anything is laid out, so that nothing called from here can set the
    // same words again.
    ElementRange range = std::exchange(run, {});
    if (range.first < 0) return;
    flow.updateEdges(label);
    // The open line takes as many words as have room, and the answer is the first that hasn't.
    // With a range of 40 to 90 and words up to 55 in the line, 56 to 90 are left for new lines.
    if (interruptedLine)
        range.first = flow.continueLine(*std::exchange(interruptedLine, {}), range.first, range.last);
    // No new line is set that could bring the bottom edge, so it is added here.
    if (range.first > range.last) { // all had room in that line
        if (flow.currentBlock().ends) flow.addBottomEdge(label);
        return flow.endBlock();
    }
    const bool beginsParagraph =
        flow.currentBlock().starts && !label.isOutOfFlow() && !startsListItem(label, range.first);
    // The note of a drop cap is only taken when a paragraph really begins. Otherwise it stays for
    // the one that does.
    if (beginsParagraph && !flow.takeDropCap()) flow.indent(true);
    if (flow.currentBlock().indents && startsWithBlanks(range.first, range.last)) flow.indent(false);
    layoutInlineRange(range.first, range.last);
    // The indent holds for this run alone; the next one has to ask for its own.
    flow.indent(false);
}

void CBlockLayout::flushRow(BaseLabel& label) {
    if (row.empty()) return;
    flow.updateEdges(label);
    // The row is emptied first, so laying out its boxes starts with none waiting.
    BoxRowLayout(*this, label).layout(std::exchange(row, {}));
    flow.setBlock(true, false);
}

// The paragraph goes on behind what is hidden as it does behind a float.
void CBlockLayout::interruptRun(BaseLabel& label) {
    flushRun(label);
    // The line can be kept open only after the run has been set, since it is the last line of that
    // run.
    if (!runs && flow.isPaged) interruptedLine = flow.openLine();
    flow.setBlock(false, false);
}

// The words on a sign stand where it puts them, and the paragraph goes on behind them.
void CBlockLayout::layoutDrawingInText(BaseLabel& label, BaseLabel& drawing) {
    const int start = drawing.getStartIndex(), end = drawing.getEndIndex();
    // The sign itself takes its place in the line like a word. For any other drawing that is all.
    addToRun(start, start);
    if (!drawing.isSignInText()) return;
    int first = start + 1;
    // Some indexes have no element. The loop relies on there being one behind the sign.
    while (!reader.getElement(first))
        ++first;
    // The line with the sign must be on its page before words can be placed in it.
    interruptRun(label);
    // If the words can't be placed in the sign, they go into the run and are set as ordinary text
    // behind it.
    if (!DrawingLayout(*this, drawing).placeWordsIn(static_cast<const CSVGLabel&>(drawing)))
        return addToRun(first, end);
    const Rect place = flow.pages.line(flow.pages.findLine(start)).getPlace(start);
    for (int i = first; i <= end; ++i) {
        const PageBuilder::LinePlace words = flow.pages.findLine(i);
        // Each line is noted once, at the element with which it starts.
        if (words.page < 0 || flow.pages.line(words).getStartElementIndex() != i) continue;
        const Rect& rect = flow.pages.line(words).getRect();
        // Kept relative to the sign's left and bottom: with the sign at 100 and 300 and words at
        // 110 and 280, the note says 10 and -20.
        wordsOnSigns.push_back({start, i, {rect.left - place.left, rect.top - place.bottom}});
    }
}

void CBlockLayout::moveWordsToSigns() {
    // The line with the sign may have been moved since. If its corner is now at 140 and 320, the
    // words from the example above go to 150 and 300. Taking the list out makes sure that each
    // note is used once.
    for (const WordsOnSign& words : std::exchange(wordsOnSigns, {})) {
        const PageBuilder::LinePlace sign = flow.pages.findLine(words.sign);
        const PageBuilder::LinePlace line = flow.pages.findLine(words.first);
        // A sign or line that is no longer on any page has no place to go by.
        if (sign.page < 0 || line.page < 0) continue;
        const Rect place = flow.pages.line(sign).getPlace(words.sign);
        const Rect& rect = flow.pages.line(line).getRect();
        flow.pages.line(line).offset(place.left + words.place.x - rect.left,
                                     place.bottom + words.place.y - rect.top);
    }
}

// The text brings its own indent, or a picture stands where the indent would be.
bool CBlockLayout::startsWithBlanks(int first, int last) const {
    const BaseElement* element = reader.getElement(first);
    const BaseLabel* label = element ? element->getTagLabel() : nullptr;
    if (!label) return false;
    const CSSStyle* style = label->getComputedStyle();
    if (element->getType() == ElementType::Image && !label->hasClass(LabelClass::RareFont)) {
        const int height = static_cast<const ImageElement*>(element)
                               ->getSize(flow.content.width(), flow.content.height())
                               .height;
        // At a font size of 16, a picture more than 32 high takes the place of the indent. One
        // that stands for a rare character counts as a letter, whatever its height.
        if (static_cast<float>(height) > 2 * style->fontSize) return true;
    }
    const BaseElement* second = reader.getElement(first + 1);
    const auto isWide = [](const BaseElement& space) { return getCharacter(space) == 0x3000; };
    // A single blank isn't taken for an indent; there must be two characters to look at.
    if (first >= last || !second) return false;
    // Web novels have both: two wide spaces, and a style sheet that indents.
    return (isWide(*element) && isWide(*second) && style->textIndent.value > 0) ||
           (!style->isDeclared(CSSPropertyId::TextIndent) && isSpaceChar(getCharacter(*element)) &&
            isSpaceChar(getCharacter(*second)));
}

void CBlockLayout::layoutInlineRange(int first, int last) {
    if (runs) return runs->layoutRun(first, last);
    // The callback enters this method again for the same range. It comes past this point only
    // because takeStaysWhole() must answer no the second time.
    if (breaks->takeStaysWhole() && !isInFloatOrGallery())
        return breaks->layoutWhole(first, [=, this] { layoutInlineRange(first, last); });
    std::optional<PageFlow::Snapshot> start; // of a paragraph that stays with its picture
    const int picture = findPictureBehindWords(first, last);
    // Each round fills one free area: setLines() answers the first element that had no room, and
    // the next round takes it up in the area that follows.
    for (int next = first; next <= last && !isCanceled();) {
        flow.takeNextArea();
        if (flow.isInsidePicture()) {
            flow.beginLines();
            next = flow.setLines(next, last, true);
            if (!flow.hasMore()) return;
            continue;
        }
        const bool isParted = start && flow.place().page > start->at.page;
        // The words stayed on the earlier page and the picture came to a new one. If the whole
        // paragraph can be moved, it begins again from its first element.
        if (isParted && next == picture && breaks->moveWhole(*start)) next = first;
        // This follows the move above, so that a heading is also brought along for a paragraph
        // that has just been moved to this page.
        if (next == first && flow.isAtPageTop()) headings->bring(first);
        // Once the paragraph has parted, the snapshot is dropped, so the move is tried only once.
        // While nothing has been set, a later area replaces the snapshot, so that it shows where
        // the paragraph really begins.
        if (isParted)
            start.reset();
        else if (next == first && picture > first)
            start = flow.snapshot();

        flow.extendBesideFloat();
        flow.beginLines();
        next = flow.setLines(next, last, mayHoldGallery && !isInFloatOrGallery());
        if (!flow.hasMore()) return;
    }
}

// Such as "Figure 1:" in the picture's own paragraph. Below a picture that takes a whole page they have no
// room.
int CBlockLayout::findPictureBehindWords(int first, int last) const {
    constexpr int mostLetters = 60;
    for (int i = first; i <= std::min(last, first + mostLetters); ++i) {
        const BaseElement* element = reader.getElement(i);
        if (!element || element->isText()) continue;
        // A picture at the very start has no words before it, and anything else that isn't text
        // ends the search.
        if (i == first || element->getType() != ElementType::Image) return -1;
        const PictureSize size = static_cast<const ImageElement*>(element)->getSize();
        const auto width = static_cast<float>(size.width), height = static_cast<float>(size.height);
        // The larger of the width and 1 keeps a picture without a known width from dividing by
        // zero.
        const float scale = std::min(flow.page.pictureScale, flow.content.width() / std::max(width, 1.0f));
        const float share = height * scale / flow.content.height();
        // A picture of 800 by 600 in a content width of 400 is scaled by 0.5, if the page's own
        // scale isn't smaller. It is then 300 high, half of a content height of 600, and the
        // paragraph stays with it. From 0.8 on there would be no room for the words, and up to 0.2
        // the paragraph may part.
        return share > 0.2f && share < 0.8f ? i : -1;
    }
    return -1;
}

}
