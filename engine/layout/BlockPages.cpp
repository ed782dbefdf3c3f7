// The block layout's pages: made when the first line needs them, closed when the layout has left them.

#include "engine/css/CSSStyle.h"
#include "engine/layout/CBlockLayout.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/layout/PageDecorator.h"

#include <algorithm>

namespace engine {

// Fills the list up to pageIndex, so a layout that skipped pages gets blank ones in between: with
// pages 0 to 2 there and pageIndex at 4, pages 3 and 4 are made. A reference from here outlives
// growth of the list, as each page is held by pointer, but not its removal by removeLinesFrom().
BasePage& CBlockLayout::getPage() {
    size_t index = static_cast<size_t>(pageIndex);
    while (pages.size() <= index) {
        work->spend(LayoutCost::page);
        pages.push_back(std::make_unique<BasePage>());
    }
    // The page before stays open: what belongs with this page's text may still move over from it.
    if (!listAvoidsBreak) closePages(pageIndex - 1);
    return *pages[index];
}

// In a gallery each picture has a page of its own inside the page.
BasePage& CBlockLayout::getLinePage() {
    // Asked for in a gallery too, as the page has to exist before a slide can be added to it.
    BasePage& target = getPage();
    if (flow != Flow::Gallery) return target;
    if (!gallerySlide) gallerySlide = &target.addSubPage(std::make_unique<CGalleryPage>(&target));
    return *gallerySlide;
}

// Zero for a page that is not made yet; unlike getPage() this makes none.
int CBlockLayout::getLineCount() const {
    size_t index = static_cast<size_t>(pageIndex);
    return index < pages.size() ? pages[index]->getLineCount() : 0;
}

// Closes what getPage() left open at the end. Closed pages are passed over, so none is decorated
// twice.
void CBlockLayout::finishLayout() {
    for (const auto& open : pages)
        if (!open->isClosed()) closePage(*open);
}

// The end is exclusive: from pageIndex 4, getPage() passes 3, so pages 2, 1 and 0 get closed and
// page 3 stays open. The walk stops at the first closed page, which relies on closed pages being
// an unbroken run from page 0.
void CBlockLayout::closePages(int end) {
    for (int i = end - 1; i >= 0; --i) {
        BasePage& closing = *pages[static_cast<size_t>(i)];
        if (closing.isClosed()) return;
        closePage(closing);
    }
}

void CBlockLayout::closePage(BasePage& closing) {
    // Comes first, so that the decorator and the label tree find the lines in their final order.
    closing.sortLines();
    // A quick layout skips the decorations and leaves the slides as they are, but the page itself
    // still gets its label tree and is closed.
    if (!quick) {
        decorator->build(closing);
        for (const auto& slide : closing.getSubPages()) {
            if (slide->isClosed()) continue;
            decorator->build(*slide);
            slide->buildLabelTree(reader);
            slide->markClosed();
        }
    }
    closing.buildLabelTree(reader);
    work->spend(LayoutCost::node * closing.getNodeCount());
    closing.markClosed();
}

// Looks from the last page back, so the latest page wins if an element has lines on several. After
// false, foundPage holds no result: it is 0, or unchanged if there are no pages.
bool CBlockLayout::findLine(int elementIndex, int& foundPage, int& foundLine) const {
    for (int i = static_cast<int>(pages.size()) - 1; i >= 0; --i) {
        work->spend(LayoutCost::look);
        PageLine* line = nullptr;
        foundPage = i;
        if (pages[static_cast<size_t>(i)]->findLineByElementIndex(elementIndex, line, foundLine)) return true;
    }
    return false;
}

void CBlockLayout::removeLinesFrom(int fromPage, int fromLine) {
    // The minimum keeps resize() from growing the list, which would add null pages. Of five pages
    // with fromPage at 2, pages 3 and 4 go, and page 2 then loses its lines from fromLine on.
    pages.resize(std::min(pages.size(), static_cast<size_t>(fromPage) + 1));
    if (fromPage < static_cast<int>(pages.size()))
        pages[static_cast<size_t>(fromPage)]->removeLinesFrom(fromLine);
}

// Puts the lines and boxes of a layout on the side on this page.
void CBlockLayout::attachPage(BasePage& source, float dy) {
    BasePage& target = getLinePage();
    for (const auto& line : source.getLines())
        line->offset(reader.getElements(), 0, dy);
    for (const BoxRecord& record : source.getBoxRecords()) {
        const Rect& box = record.rect;
        target.addBoxRecord({box.left, box.top + dy, box.right, box.bottom + dy}, record.label,
                            record.wholeBox, record.wide);
    }
    target.addPageFlags(source.getPageType());
    // Has to be last: the loop above shifts the lines while the source still holds them.
    source.moveLinesTo(target, 0);
}

void CBlockLayout::layoutPositioned(BaseLabel& label) {
    const CSSStyle& style = *label.getComputedStyle();
    // The offsets count from the page, from the content box in a pre-paginated book, or, inside
    // another positioned box, from that box's content.
    Rect outer{0, 0, page.width, page.height};
    if (reader.isPrePaginated()) outer = reader.getContentBox();
    if (isPositionedBox) outer = content;
    float width = style.getWidth(outer.width());
    float height = style.getHeight(outer.height());
    if (width > 0)
        width += style.getBoxEdge(SideLeft, outer.width()) + style.getBoxEdge(SideRight, outer.width());

    // A side that isn't set keeps the outer rectangle's. Where left, right and width are all set,
    // right wins as it comes later: in 0 to 600 with left 50, right 100 and width 200, the first
    // step gives 50 to 250, the second 300 to 500.
    Rect rect = outer;
    if (style.leftSet) {
        rect.left = outer.left + style.getPositionOffset(SideLeft, outer.width());
        if (width > 0) rect.right = rect.left + width;
    }
    if (style.rightSet) {
        rect.right = outer.right - style.getPositionOffset(SideRight, outer.width());
        if (width > 0) rect.left = rect.right - width;
    }
    if (style.topSet) {
        rect.top = outer.top + style.getPositionOffset(SideTop, outer.height());
        if (height > 0) rect.bottom = rect.top + height;
    }
    if (style.bottomSet) {
        rect.bottom = outer.bottom - style.getPositionOffset(SideBottom, outer.height());
        if (height > 0) rect.top = rect.bottom - height;
    }

    // The layout below adds to the same page list, so lines from this index on are the label's
    // own.
    int firstLine = getLineCount();
    BoxStack boxStack(rect, {}, pageIndex);
    CBlockLayout layout(boxStack, *this, pages);
    layout.isPositionedBox = true;
    layout.isPaged = false;
    layout.pageIndex = pageIndex;
    layout.layoutLabel(&label);

    float right = rect.left;
    float bottom = rect.top;
    for (int i = firstLine; i < getLineCount(); ++i) {
        const Rect& line = pages[static_cast<size_t>(pageIndex)]->getLine(i)->getRect();
        right = std::max(right, line.right);
        bottom = std::max(bottom, line.bottom);
    }
    // The lines were set from the left and top, and are now moved as a whole to the side that
    // counts. If the rectangle ends at 500 and the longest line at 420, all move by 80. Centred
    // lines with a left side set stay, as they have their place already.
    const bool isCentred = style.leftSet && style.textAlign == TextAlign::Center; // between both sides
    float dx = style.rightSet && !isCentred ? rect.right - right : 0;
    float dy = style.bottomSet ? rect.bottom - bottom : 0;
    for (int i = firstLine; i < getLineCount(); ++i)
        pages[static_cast<size_t>(pageIndex)]->getLine(i)->offset(reader.getElements(), dx, dy);
}

}
