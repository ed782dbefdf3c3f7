// What a reader has of its document's layout.

#include "engine/base/Attempt.h"
#include "engine/book/Settings.h"
#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "engine/layout/CBlockLayout.h"
#include "engine/readers/BaseReader.h"

#include <algorithm>

namespace engine {

namespace {

// The page's margins; thick borders of the document's root take more.
Rect findMargins(const PageStyle& page, const CSSStyle& root) {
    float side = page.getMarginHorizontal();
    return {std::max(side, root.getBorderWidth(SideLeft)),
            std::max(page.getMarginTop(), root.getBorderWidth(SideTop)),
            std::max(side, root.getBorderWidth(SideRight)),
            std::max(page.getMarginBottom(), root.getBorderWidth(SideBottom))};
}

}

BaseReader::BaseReader(const std::string& defaultStyleSheetPath)
    : elements(ownElements), defaultStyleSheetPath(defaultStyleSheetPath) {
    elements.reserve(10000);
    if (!defaultStyleSheetPath.empty()) styleSheet = loadStyleSheet(defaultStyleSheetPath);
    copyPageStyle();
    setContentSize(pageStyle.getScreenWidth(), pageStyle.getScreenHeight());
}

// The elements stay with their owner, who must keep them for as long as this reader lives. No
// style sheet is loaded and no page size is set here.
BaseReader::BaseReader(ElementList& borrowed) : elements(borrowed) {}

BaseReader::~BaseReader() = default;

// Returns 1 in every case, so the fields tell the outcome: a cancelled run leaves no pages and
// layoutFinished false, a failed one leaves no pages but counts as finished.
int BaseReader::paginate(int flag) {
    layoutFinished = layoutFailed = false;
    pages.clear();
    restyle();
    BaseLabel* root = getRootLabel();
    if (!root || !root->getComputedStyle()) {
        // No layout will take up a request made before now, and left standing it would cancel the
        // next one.
        forgetCancelRequest();
        return 1;
    }

    bool isWhole = false;
    layoutFailed = !attempt("layout", [&] { isWhole = layOutPages(*root, flag != 0); });
    if (!isWhole) pages.clear();
    if (!isWhole && !layoutFailed) return 1;
    layoutFlag = layoutFailed ? 0 : flag; // it would fail again for drawing
    layoutFinished = true;
    return 1;
}

// False when it was cancelled.
bool BaseReader::layOutPages(BaseLabel& root, bool quick) {
    Rect page{0, 0, static_cast<float>(pageStyle.getScreenWidth()),
              static_cast<float>(pageStyle.getScreenHeight())};
    BoxStack boxes(isPrePaginated() ? contentBox : page,
                   isPrePaginated() ? Rect{} : findMargins(pageStyle, *root.getComputedStyle()), 0);
    CBlockLayout layout(boxes, *this, quick);
    {
        // A request that came before there was a layout to cancel is used up here, under the same
        // lock that makes the layout known to cancelLayout.
        std::lock_guard lock(layoutMutex);
        if (std::exchange(cancelRequested, false)) return false;
        runningLayout = &layout;
    }
    // Whoever cancels holds the lock, so nobody has hold of a layout that ends.
    auto forget = [](BaseReader* reader) {
        std::lock_guard lock(reader->layoutMutex);
        reader->runningLayout = nullptr;
    };
    // Runs forget on every way out, exceptions too. Being declared after layout, it is destroyed
    // before it.
    const std::unique_ptr<BaseReader, decltype(forget)> running(this);
    updateColors();
    layout.layoutLabel(&root);
    if (layout.isCanceled()) return false;
    layout.finishLayout();
    return true;
}

bool BaseReader::findLineByElementIndex(int elementIndex, int& pageIndex, int& lineIndex) const {
    // From the last page back, so an element that lies on several pages is found on the last of
    // them.
    for (int page = getPageCount() - 1; page >= 0; --page) {
        PageLine* line = nullptr;
        if (!pages[page]->findLineByElementIndex(elementIndex, line, lineIndex)) continue;
        pageIndex = page;
        return true;
    }
    return false;
}

bool BaseReader::isLayoutCurrent() const {
    // A failed layout counts as finished too, so it stays current until the page style changes.
    return layoutFinished && pageStyleVersion == Settings::getInstance().getPageStyleVersion();
}

void BaseReader::cancelLayout() {
    std::lock_guard lock(layoutMutex);
    // Without a running layout the request waits for the next layOutPages.
    if (runningLayout)
        runningLayout->cancel();
    else
        cancelRequested = true;
}

void BaseReader::forgetCancelRequest() {
    std::lock_guard lock(layoutMutex);
    cancelRequested = false;
}

}
