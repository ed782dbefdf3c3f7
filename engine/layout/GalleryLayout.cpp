#include "engine/layout/GalleryLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/layout/Tolerance.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

float lowestLine(const BasePage& page) {
    float lowest = 0;
    for (const auto& slide : page.getSubPages())
        lowest = std::max(lowest, slide->getBounds().bottom);
    return lowest;
}

}

void GalleryLayout::layout() {
    const float indicatorHeight = label.getComputedStyle()->fontSize;
    flow.takeNextArea();
    // A page holds one gallery, and a gallery one page.
    if (!pages.page(flow.place().page).getSubPages().empty()) flow.breakPage();
    const bool isAtPageTop = flow.isAtPageTop();
    PageFlow::Trial trial(flow);
    Rect rect;
    bool isWhole = layoutPictures(indicatorHeight, rect);
    if (!isWhole && !isAtPageTop) {
        trial.takeBack();
        flow.forceBreak();
        isWhole = layoutPictures(indicatorHeight, rect);
    }
    if (!isWhole) trial.takeBack();
    // What not even a page of its own holds is read one below the other.
    if (!isWhole) return block.layoutChildren(label, true);

    BasePage& target = pages.page(flow.place().page);
    rect.bottom += fitPictures(target) + indicatorHeight;
    flow.occupy(rect);
    target.setGalleryArea(rect);
    target.setIndicatorArea({rect.left, rect.bottom - indicatorHeight, rect.right, rect.bottom});
    flow.endBlock();
}

// Lays out each child at the same place. False when one of them doesn't fit what is left of the page.
bool GalleryLayout::layoutPictures(float indicatorHeight, Rect& rect) {
    flow.takeNextArea();
    const FlowState start = flow.state();
    rect = flow.place().area;
    rect.bottom = rect.top;
    fits = true;
    const bool outerSlides = pages.fillSlides(true);
    RunLayout* const outerRuns = block.setRuns(this);
    for (BaseLabel* child : label.getChildren()) {
        if (child->getKind() != TagKind::Div || block.isCanceled()) continue;
        flow.goOnFrom(start);
        flow.spaceBlocks({true, false});
        flow.boxes.growBottom(-indicatorHeight);
        pages.beginSlide();
        slide = child;
        block.layoutChildren(*child, true);
        fits = fits && flow.place().page == start.at.page;
        rect.bottom = std::max(rect.bottom, flow.place().area.bottom);
    }
    pages.fillSlides(outerSlides);
    block.setRuns(outerRuns);
    pages.beginSlide();
    flow.goOnFrom(start);
    return fits;
}

// Pictures that are taller than the gallery's frame shrink into it, and their text moves up with them.
float GalleryLayout::fitPictures(BasePage& target) {
    const Rect& frame = target.getGalleryFrame();
    float lowest = lowestLine(target);
    bool scaled = false;
    for (const auto& slide : target.getSubPages()) {
        PageLine* first = slide->getLine(0);
        if (!first || first->getStartElementIndex() != first->getEndElementIndex()) continue;
        const BaseElement* image = reader.getElement(first->getStartElementIndex());
        if (!image || image->getType() != ElementType::Image) continue;
        const Rect place = first->getPlace(first->getStartElementIndex());
        float lower = place.bottom - frame.bottom;
        float width = place.width();
        float height = place.height();
        if (!exceeds(lower, 0) || width <= 0 || height <= 0) continue;

        float scale = std::min(frame.width() / width, frame.height() / height);
        float marginX = (frame.width() - width * scale) / 2;
        float marginY = (frame.height() - height * scale) / 2;
        Rect rect{frame.left + marginX, frame.top + marginY, frame.right - marginX, frame.bottom - marginY};
        first->setPlaces({rect});
        first->setRect(rect);
        for (int i = 1; i < slide->getLineCount(); ++i)
            if (PageLine& line = *slide->getLine(i); line.getRect().bottom > place.bottom)
                line.offset(0, -lower);
        scaled = true;
    }
    return scaled ? lowestLine(target) - lowest : 0;
}

// Each picture has one place; what doesn't fit there makes the gallery move.
void GalleryLayout::layoutRun(int first, int last) {
    if (first > last || block.isCanceled()) return;
    const BaseElement* element = reader.getElement(first);
    const bool isPicture = element && element->getType() == ElementType::Image;
    const float below = isPicture ? measureTextBelow(last) : 0;
    flow.boxes.growBottom(-below);
    flow.takeNextArea();
    flow.beginLines();
    flow.setLines(first, last);
    fits = fits && !flow.hasMore();
    flow.boxes.growBottom(below);
}

// A picture that could fill the page leaves room for its caption.
float GalleryLayout::measureTextBelow(int picture) {
    PageList side;
    auto layout = CBlockLayout::inside(block, BoxStack(flow.content, {}, 0), side);
    for (BaseLabel* part : slide->getChildren())
        if (part->getStartIndex() > picture) layout.layoutLabel(part);
    return std::min(layout.getFlow().boxes.getUsedBottom() - flow.content.top, flow.content.height() / 2);
}
}
