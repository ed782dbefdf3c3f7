/*
 * Runs one layout over a document, or over a single label of it, and answers questions about the
 * pages it made. The constructors settle style, fonts and type size; run then drives a
 * CBlockLayout under a work limit and keeps the page list only if nothing failed or was cancelled.
 * The lookups at the end read that list, so before run they find nothing.
 */
#include "engine/layout/DocumentLayout.h"

#include "engine/base/Attempt.h"
#include "engine/book/BookResources.h"
#include "engine/css/CSSStyle.h"
#include "engine/layout/CBlockLayout.h"
#include "engine/layout/LayoutCost.h"
#include "engine/readers/BaseReader.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {

namespace {

// The page's margins; thick borders of the document's root take more.
Rect findMargins(const PageStyle& page, const CSSStyle& root) {
    float side = page.getMarginHorizontal();
    // The larger value wins, they aren't added: a margin of 20 with a border of 30 gives 30.
    return {std::max(side, root.getBorderWidth(SideLeft)),
            std::max(page.getMarginTop(), root.getBorderWidth(SideTop)),
            std::max(side, root.getBorderWidth(SideRight)),
            std::max(page.getMarginBottom(), root.getBorderWidth(SideBottom))};
}

// Whether a fixed page reaches where the application says chapter and page number of others.
int findBleeding(const DocumentLayout& layout) {
    const PageStyle& style = layout.getPageStyle();
    const float room = layout.getScreenFit().ty; // above it, and as much below
    return (room < style.getMarginTop() ? PageBleedTop : 0) |
           (room < style.getMarginBottom() ? PageBleedBottom : 0);
}

WorkLimit makeWorkLimit(const BaseReader& document) {
    using namespace LayoutCost;
    // The limit grows with elements and labels; a document with neither still gets the fixed part.
    return WorkLimit(allowedAtLeast + allowedForElement * static_cast<double>(document.getElements().size()) +
                     allowedForLabel * static_cast<double>(document.getLabelCount()));
}

}

DocumentLayout::DocumentLayout(const BaseReader& document, Purpose purpose)
    : DocumentLayout(document, document.getPageStyle(), purpose) {}

// Members are set in the order of their declaration, so fontSize reads the pageStyle member, as
// the parameter has been moved from by then.
DocumentLayout::DocumentLayout(const BaseReader& document, PageStyle style, Purpose purpose,
                               std::shared_ptr<FontSource> fonts)
    : document(document),
      pageStyle(std::move(style)),
      purpose(purpose),
      fonts(fonts ? std::move(fonts) : BookResources::getInstance().getFontSource()),
      fontSize(pageStyle.getFontSize()),
      pageStyleVersion(document.getPageStyleVersion()) {}

void DocumentLayout::run(BaseLabel* part) {
    BaseLabel* whole = document.getRootLabel();
    BaseLabel* laidOut = part ? part : whole;
    root = laidOut;
    // Without a computed style on the root there is nothing to lay out: the run then ends finished
    // and not failed, with no pages.
    if (whole && whole->getComputedStyle()) failed = !attempt("layout", [&] { makePages(*laidOut); });
    if (failed || isCanceled) pages.clear();
    // The fonts are given up here, so a layout can run only once.
    fonts.reset();
    // True after a failure too, so callers have to ask hasFailed as well.
    finished = !isCanceled;
}

void DocumentLayout::makePages(BaseLabel& root) {
    LayoutJob job{document, root, pageStyle, isForDrawing(), isCanceled, fonts, makeWorkLimit(document)};
    const Rect page{0, 0, static_cast<float>(pageStyle.getScreenWidth()),
                    static_cast<float>(pageStyle.getScreenHeight())};
    const bool isFixed = document.isPrePaginated();
    BoxStack boxes(isFixed ? document.getContentBox() : page,
                   isFixed ? Rect{} : findMargins(pageStyle, *document.getRootLabel()->getComputedStyle()),
                   0);
    auto layout = CBlockLayout::ofDocument(std::move(boxes), job, pages);
    layout.layoutLabel(&root);
    if (isCanceled) return;
    const bool hasPicture = !document.getRootLabel()->getComputedStyle()->backgroundImage.empty();
    if (pages.empty() && hasPicture) layout.getFlow().pages.page(0); // which is all that it shows
    // Has to come before finishLayout, which closes the pages still open.
    if (!isFixed) layout.getFlow().pages.takeBackBlankPage();
    layout.finishLayout();
    if (!isFixed) return;
    for (const auto& made : pages)
        made->addPageFlags(findBleeding(*this));
}

float DocumentLayout::getPictureScale() const {
    return document.isPrePaginated() ? 1 : pageStyle.getPictureScale();
}

TransformMatrix DocumentLayout::getScreenFit() const {
    const Rect& page = document.getContentBox();
    float width = std::abs(page.width()), height = std::abs(page.height());
    if (!document.isPrePaginated() || width <= 0 || height <= 0) return {};
    float screenWidth = static_cast<float>(pageStyle.getScreenWidth());
    float screenHeight = static_cast<float>(pageStyle.getScreenHeight());
    float scale = std::min(screenWidth / width, screenHeight / height);
    // A page of 500 by 1000 on a screen of 1000 by 1600 is scaled by 1.6, the smaller of 2 and
    // 1.6. It becomes 800 wide, so it moves right by 100 and down by 0.
    return {scale, 0, 0, scale, (screenWidth - width * scale) / 2, (screenHeight - height * scale) / 2};
}

const BasePage* DocumentLayout::getPage(int index) const {
    if (index < 0 || index >= getPageCount()) return nullptr;
    BasePage& page = *pages[static_cast<size_t>(index)];
    page.describe(document, *root);
    return &page;
}

const PageLine* DocumentLayout::findLine(int element, int& page) const {
    // Searches from the back, so the last page that holds the element wins. Without a hit, page
    // ends as -1.
    for (page = getPageCount() - 1; page >= 0; --page) {
        const BasePage& holder = *pages[static_cast<size_t>(page)];
        if (const PageLine* line = holder.getLine(holder.findLineByElementIndex(element))) return line;
    }
    return nullptr;
}

}
