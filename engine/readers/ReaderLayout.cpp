// How a reader has its document laid out.

#include "engine/css/CSSStyle.h"
#include "engine/entry/Application.h"
#include "engine/layout/CBlockLayout.h"
#include "engine/model/PageStyle.h"
#include "engine/readers/BaseReader.h"

#include <algorithm>

namespace engine {

namespace {

// The page's margins; thick borders of the document's root take more.
Rect findMargins(const PageStyle& page, const CSSStyle& root) {
    float side = page.getMarginHorizontal();
    return {std::max(side, root.getBorderWidth(SideLeft)), std::max(page.getMarginTop(), root.getBorderWidth(SideTop)),
            std::max(side, root.getBorderWidth(SideRight)),
            std::max(page.getMarginBottom(), root.getBorderWidth(SideBottom))};
}

}

int BaseReader::paginate(int flag) {
    layoutFinished = false;
    pages.clear();
    restyle();
    BaseLabel* root = getRootLabel();
    const CSSStyle* rootStyle = root ? root->getComputedStyle() : nullptr;
    if (!rootStyle) {
        std::lock_guard lock(layoutMutex);
        cancelRequested = false;
        return 1;
    }

    Rect page{0, 0, static_cast<float>(pageStyle.getScreenWidth()), static_cast<float>(pageStyle.getScreenHeight())};
    BoxStack boxes(isPrePaginated() ? contentBox : page,
                   isPrePaginated() ? Rect{} : findMargins(pageStyle, *rootStyle), 0);
    CBlockLayout layout(boxes, *this, flag != 0);
    {
        std::lock_guard lock(layoutMutex);
        if (std::exchange(cancelRequested, false)) return 1;
        runningLayout = &layout;
    }
    updateColors();
    layout.layoutLabel(root);
    {
        // Whoever cancels holds the lock, so nobody has hold of a layout that ends.
        std::lock_guard lock(layoutMutex);
        runningLayout = nullptr;
    }
    if (layout.isCanceled()) {
        pages.clear();
        return 1;
    }
    layout.finishLayout();
    layoutFlag = flag;
    layoutFinished = true;
    return 1;
}

bool BaseReader::isLayoutCurrent() const {
    return layoutFinished && pageStyleVersion == Application::getInstance().getPageStyleVersion();
}

void BaseReader::cancelLayout() {
    std::lock_guard lock(layoutMutex);
    if (runningLayout) runningLayout->cancel();
    else cancelRequested = true;
}

void BaseReader::forgetCancelRequest() {
    std::lock_guard lock(layoutMutex);
    cancelRequested = false;
}

}
