/*
 * Lays out headings and blocks that take a page of their own, and moves them within it if their
 * style asks for that. The methods follow one order: break the page, note the first page, lay out
 * the content, align it, then break again so that nothing follows on the aligned page. Headings
 * break only where beginsPage or their alignment calls for it. A screen block is laid out into
 * pages of its own that are then attached, while a subscreen block borrows the flow's box stack
 * and gives it back.
 */
#include "engine/layout/OwnPageLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "engine/layout/KeepWithNext.h"
#include "engine/layout/Tolerance.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// Something hidden, or words that stand on a sign.
bool holdsOthersThanText(const BaseLabel& label) {
    // Looks at all descendants, but not at the label itself.
    return std::ranges::any_of(label.getChildren(), [](const BaseLabel* child) {
        return child->isHidden() || child->isSignInText() || holdsOthersThanText(*child);
    });
}

constexpr float LowestHeadingStart = 0.75f; // of the page's height
constexpr float HighestFreshStart = 0.2f;

}

void OwnPageLayout::layoutHeading() {
    if (!holdsText(label)) return;
    const BaseLabel* previous = label.getPreviousSibling();
    // Headings in a row stay together: only the first of them decides about the page.
    if (previous && block.getBlockType(*previous) == BlockType::Heading)
        return block.layoutChildren(label, true);

    const CSSStyle* style = label.getComputedStyle();
    bool alignsInPage = style->verticalAlignInPage;
    if (alignsInPage) flow.breakPage();
    // Has to come before beginsPage, which measures from the top of the area that the flow has
    // reached.
    flow.takeNextArea();
    if (beginsPage()) {
        flow.breakPage();
        if (!block.getHeadings().bring(label.getStartIndex())) flow.occupyStrip();
    }
    // Read only after the breaks above, as alignInPage compares it with the page where the heading
    // ends.
    int firstPage = flow.place().page;
    layoutWhole();
    if (!alignsInPage) return;
    alignInPage(firstPage);
    flow.breakPage();
}

// A chapter's title begins a page, and no title stands at the foot of one. A single line above the first
// title, such as the chapter's number, stays with it, and so does a printed page's number above any title.
bool OwnPageLayout::beginsPage() const {
    // How far down the page the title would begin, from 0 to 1. On 800 of height, a lesser title
    // at 500 (0.625) stays and one at 700 (0.875) moves on, while a chapter moves from either
    // place.
    float start = (flow.place().area.top - flow.content.top) / flow.content.height();
    const bool isChapter = label.getKind() == TagKind::H1 && !label.is(LabelRole::TitleOfPart);
    const BaseLabel* above = block.getHeadings().findHeadingOf(label.getStartIndex());
    if (!isChapter && above && block.getBlockType(*above) == BlockType::Heading) return false;
    if ((!isChapter || followsItsPicture()) && start <= LowestHeadingStart) return false;
    // Lesser titles that get here stand below three quarters, so they end at this line. What goes
    // on is a chapter in the top fifth of the page.
    if (start > HighestFreshStart) return true;
    const bool staysWithIt = flow.place().page == 0 || above;
    if (staysWithIt && pages.lineCount(flow.place().page) == 1) return false;
    bool isPageBegun = flow.place().page == static_cast<int>(pages.list().size()) - 1;
    // In the top fifth, a new page is begun only if this is the last one so far and something is
    // on it. A blank page is used as it is.
    return isPageBegun && !pages.list().back()->isBlank(reader);
}

// On which it was to stand, or which was to lie behind it: the box of both begins with the picture.
bool OwnPageLayout::followsItsPicture() const {
    // Climbs to the nearest box with a relative position and notes on the way whether the title or
    // a box around it had a declared position that is now unset, or a backdrop that it left.
    // Without such a box the answer is false.
    bool wasPlaced = false;
    const BaseLabel* box = &label;
    for (; box; box = box->getParent()) {
        const CSSStyle* style = box->getComputedStyle();
        if (style->position == CSSPosition::Relative) break;
        const bool isBackInText =
            style->position == CSSPosition::Unset && style->isDeclared(CSSPropertyId::Position);
        wasPlaced = wasPlaced || isBackInText || style->hasLeftBackdrop();
    }
    if (!wasPlaced || !box || box->getStartIndex() >= label.getStartIndex()) return false;
    const PageBuilder::LinePlace first = pages.findLine(box->getStartIndex());
    // The pages are compared first: a box without a line has a page below 0, which must not reach
    // pages.line.
    return first.page == flow.place().page && pages.line(first).getKind() == LineKind::Image;
}

void OwnPageLayout::layoutSinglePara() {
    if (!holdsText(label)) return;
    flow.breakPage();
    flow.occupyStrip();
    int firstPage = flow.place().page;
    layoutWhole();
    alignInPage(firstPage);
    flow.breakPage();
}

void OwnPageLayout::layoutScreenBlock() {
    flow.breakPage();
    const PageStyle& style = flow.job.pageStyle;
    float side = style.getMarginHorizontal();
    // This stack has the size of the whole page with the margins of the page style, not the
    // content box that the flow is working in.
    BoxStack screen({0, 0, flow.page.width, flow.page.height},
                    {side, style.getMarginTop(), side, style.getMarginBottom()}, 0);
    PageList screenPages;
    auto layout = CBlockLayout::inside(block, std::move(screen), screenPages);
    layout.allowGalleries();
    layout.layoutLabelAs(label, BlockType::Block);
    layout.finishLayout();
    // What is longer than a page goes on on the next one.
    for (const auto& source : screenPages) {
        pages.attach(flow.place().page, *source, 0);
        pages.page(flow.place().page).takeGallery(*source);
        // The whole area is taken, so that nothing else is set on the page of the attached block.
        flow.occupy(flow.place().area);
        flow.breakPage();
    }
    flow.endBlock();
}

void OwnPageLayout::layoutSubscreenBlock() {
    flow.breakPage();
    const CSSStyle& style = *label.getComputedStyle();
    const float width = flow.content.width(), height = flow.content.height();
    // Margins at the top and bottom are measured against the height, those at the sides against
    // the width: 10% on 600 by 800 takes 60 from each side and 80 from top and bottom.
    const Rect rect{flow.content.left + style.getMargin(SideLeft, width),
                    flow.content.top + style.getMargin(SideTop, height),
                    flow.content.right - style.getMargin(SideRight, width),
                    flow.content.bottom - style.getMargin(SideBottom, height)};
    float pageTop = flow.boxes.getPageTop();
    Rect outer = flow.boxes.getCurrentRect();
    flow.boxes.setRect(rect);
    flow.boxes.setPageTop(rect.top);
    block.layoutChildren(label, true);
    // Both go back before the break, or what follows would be laid out in the room of this block.
    flow.boxes.setPageTop(pageTop);
    flow.boxes.setRect(outer);
    flow.forceBreak();
    flow.endBlock();
}

void OwnPageLayout::layoutWhole() {
    // A chapter's number and its name may be blocks, or float.
    const auto isBlock = [this](const BaseLabel* child) {
        return holdsText(*child) &&
               (child->isShownAsBlock() || block.getBlockType(*child) != BlockType::Inline);
    };
    // Plain text goes into one inline run. Anything hidden, on a sign or shown as a block needs
    // the general way through the children.
    if (holdsOthersThanText(label) || std::ranges::any_of(label.getChildren(), isBlock))
        return block.layoutChildren(label, true);
    flow.beginBlock();
    flow.indent(true);
    flow.updateEdges(label);
    block.layoutInlineRange(label.getStartIndex(), label.getEndIndex());
    flow.indent(false);
}

void OwnPageLayout::alignInPage(int firstPage) {
    // The flow may already stand on a page that isn't in the list yet, so the last existing one is
    // the limit.
    int lastPage = std::min(flow.place().page, static_cast<int>(pages.list().size()) - 1);
    const int align = label.getComputedStyle()->verticalAlignInPage;
    if (!align || lastPage < firstPage || lastPage < 0) return;
    BasePage& target = *pages.list()[static_cast<size_t>(lastPage)];
    if (target.getLines().empty()) return;
    const Rect text = target.getBounds();
    float top = text.top, bottom = text.bottom;
    BlockEdges outer = BlockEdges::of(label, flow.root, flow.boxes.getContentWidth());
    // The upper padding and border count only if the block began on this page; a block that came
    // over from an earlier one has left them there.
    if (lastPage == firstPage) top -= outer.top.own - outer.top.ownMargin;
    bottom += outer.bottom.own - outer.bottom.ownMargin;

    const Rect& room = flow.content;
    const float up = room.top - top, down = room.bottom - bottom;
    // With room from 0 to 800 and text from 100 to 300, up is -100 and down is 500. The middle
    // moves it by 200, to 300 and 500, with as much room above as below.
    const float dy = align == AlignInPage::Top ? up : align == AlignInPage::Bottom ? down : (up + down) / 2;
    // Moves every line on the page, which is why the callers see to it that the block has the page
    // to itself.
    for (const auto& line : target.getLines())
        line->offset(0, dy);
}

}
