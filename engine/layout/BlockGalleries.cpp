// Galleries, and blocks that have a page to themselves.

#include "engine/css/CSSStyle.h"
#include "engine/layout/CBlockLayout.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/PageStyle.h"

#include <algorithm>

namespace engine {

void CBlockLayout::layoutGallery(BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    float indicatorHeight = style ? style->fontSize : 10;
    takeNextArea();
    // A page holds one gallery, and a gallery one page.
    if (!getPage().getSubPages().empty()) breakToNewPage();
    Rect rect;
    bool fits = layoutGalleryChildren(label, indicatorHeight, rect);
    // A second try makes sense only when the gallery began below the page's top, since a new page
    // would otherwise offer no more room. The slides of the first try are removed before the page
    // is left.
    if (!fits && !same(area.top, content.top)) {
        getPage().clearSubPages();
        breakToNewPage();
        layoutGalleryChildren(label, indicatorHeight, rect);
    }

    BasePage& target = getPage();
    // The correction is 0 or the change in the lowest line. With a bottom of 700, pictures that
    // shrink by 60 and an indicator of 16, the gallery ends at 656.
    rect.bottom += fitGalleryPictures(target) + indicatorHeight;
    area = rect;
    // The room is taken only now, for all slides together; layoutGalleryChildren has put the boxes
    // back as they were.
    boxes.occupy(rect);
    target.setGalleryArea(rect);
    target.setIndicatorArea({rect.left, rect.bottom - indicatorHeight, rect.right, rect.bottom});
    target.resetActiveSubPage();
    startsBlock = endsBlock = false;
}

// Lays out each child at the same place. False when one of them doesn't fit what is left of the page.
bool CBlockLayout::layoutGalleryChildren(BaseLabel& label, float indicatorHeight, Rect& rect) {
    takeNextArea();
    int startPage = pageIndex;
    rect = area;
    // Begins without height and grows to the lowest slide.
    rect.bottom = rect.top;
    bool fits = true;
    boxes.saveState();
    flow = Flow::Gallery;
    for (BaseLabel* child : label.getChildren()) {
        if (child->getKind() != TagKind::Div || isCanceled()) continue;
        // Restoring uses up the saved state, so it is saved again at once. Every slide thus starts
        // from the same free room, and one state is left for the restore at the end.
        boxes.restoreState();
        boxes.saveState();
        // Keeps the strip for the indicator free of the slide's content.
        boxes.growBottom(-indicatorHeight);
        // Without a current slide the child's first line opens a new one instead of going on in
        // its neighbour's.
        gallerySlide = nullptr;
        overflow = false;
        layoutChildren(*child, true);
        fits = fits && !overflow && pageIndex == startPage;
        rect.bottom = std::max(rect.bottom, area.bottom);
        // A slide that ran on to another page must not take the next one with it.
        pageIndex = startPage;
    }
    flow = Flow::Plain;
    gallerySlide = nullptr;
    overflow = false;
    boxes.restoreState();
    return fits;
}

namespace {

float lowestLine(const BasePage& page) {
    // Stays 0 when no slide has a line.
    float lowest = 0;
    for (const auto& slide : page.getSubPages())
        for (const auto& line : slide->getLines())
            lowest = std::max(lowest, line->getRect().bottom);
    return lowest;
}

}

void CBlockLayout::addGalleryPicture(int elementIndex, const Rect& rect) {
    bool hasPicture = gallerySlide && gallerySlide->getImageRect() != Rect{};
    // A slide holds one picture, so a second one begins the next slide.
    if (hasPicture) gallerySlide = nullptr;
    // Called for its effect: it provides a slide when there is none, and the next line relies on
    // it.
    getLinePage();
    gallerySlide->addGalleryImage(elementIndex, rect);
    getPage().addPageFlags(PageGallery);
}

// Pictures that are taller than the gallery's frame shrink into it, and their text moves up with them.
float CBlockLayout::fitGalleryPictures(BasePage& target) {
    const Rect& frame = target.getGalleryFrame();
    float lowest = lowestLine(target);
    bool scaled = false;
    for (const auto& slide : target.getSubPages()) {
        PageLine* first = slide->getLine(0);
        // Only a slide whose first line is a single element, and that a picture, is fitted.
        if (!first || first->getStartElementIndex() != first->getEndElementIndex()) continue;
        BaseElement* image = reader.getElement(first->getStartElementIndex());
        if (!image || image->getType() != ElementType::Image) continue;
        float lower = image->getEndY() - frame.bottom;
        float width = image->getEndX() - image->getX();
        float height = image->getEndY() - image->getY();
        // A picture that ends within the frame stays as it is; the tests for width and height also
        // keep the divisions below from meeting 0.
        if (!exceeds(lower, 0) || width <= 0 || height <= 0) continue;

        // The smaller ratio keeps the proportions and lets both sides fit. A picture of 400 by
        // 1200 in a frame of 300 by 600 gets 0.5, so 200 by 600, centred with 50 left and right.
        float scale = std::min(frame.width() / width, frame.height() / height);
        float marginX = (frame.width() - width * scale) / 2;
        float marginY = (frame.height() - height * scale) / 2;
        Rect rect{frame.left + marginX, frame.top + marginY, frame.right - marginX, frame.bottom - marginY};
        image->setX(rect.left);
        image->setEndX(rect.right);
        image->setY(rect.top);
        image->setEndY(rect.bottom);
        first->setRect(rect);
        for (int i = 1; i < slide->getLineCount(); ++i)
            slide->getLine(i)->offset(reader.getElements(), 0, -lower);
        scaled = true;
    }
    // Measured over all slides, because another one may now be the lowest. The gallery then gets
    // shorter by less than the picture did.
    return scaled ? lowestLine(target) - lowest : 0;
}

void CBlockLayout::layoutScreenBlock(BaseLabel& label) {
    breakToNewPage();
    const PageStyle& style = reader.getPageStyle();
    float side = style.getMarginHorizontal();
    BoxStack screen({0, 0, page.width, page.height},
                    {side, style.getMarginTop(), side, style.getMarginBottom()}, 0);
    PageList screenPages;
    // A layout of its own on the whole page, with the margins of the page style alone, so the
    // boxes around the block don't narrow it.
    CBlockLayout layout(screen, *this, screenPages);
    layout.isInScreenBlock = true;
    layout.layoutLabel(&label);
    layout.finishLayout();
    // What is longer than a page goes on on the next one.
    for (const auto& source : screenPages) {
        attachPage(*source, 0);
        // The page is marked as full before the break, also after the last part, so what follows
        // the block begins on a new page.
        boxes.occupy(area);
        breakToNewPage();
    }
    startsBlock = endsBlock = false;
}

void CBlockLayout::layoutSubscreenBlock(BaseLabel& label) {
    breakToNewPage();
    const PageStyle& pageStyle = reader.getPageStyle();
    float width = static_cast<float>(pageStyle.getContentWidth());
    float height = static_cast<float>(pageStyle.getContentHeight());
    float left = pageStyle.getMarginHorizontal();
    float top = pageStyle.getMarginTop();
    Rect rect{left, top, left + width, top + height};
    if (const CSSStyle* style = label.getComputedStyle()) {
        rect.left += style->getMargin(SideLeft, width);
        // Top and bottom are measured against the height, left and right against the width: 10
        // percent of 400 by 600 takes 40 at each side and 60 above and below.
        rect.top += style->getMargin(SideTop, height);
        rect.right -= style->getMargin(SideRight, width);
        rect.bottom -= style->getMargin(SideBottom, height);
    }
    float pageTop = boxes.getPageTop();
    Rect outer = boxes.getCurrentRect();
    // Unlike a screen block this one is laid out in place, with the rectangle and the page top
    // exchanged. Both are put back before the break, so that the next area comes from the outer
    // box again.
    boxes.setRect(rect);
    boxes.setPageTop(rect.top);
    layoutChildren(label, true);
    boxes.setPageTop(pageTop);
    boxes.setRect(outer);
    boxes.forcePageBreak();
    takeNextArea();
    // The margin left by the block must not open a gap at the top of the new page.
    pendingMargin = 0;
    startsBlock = endsBlock = false;
}

}
