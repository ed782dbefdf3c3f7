#include "engine/entry/PageInfo.h"

#include "engine/model/BaseLabel.h"

#include <algorithm>

namespace engine {

bool PageRange::holds(int element, float shareAbove) const {
    constexpr float tolerance = 0.0001f;
    if (element < startElementIndex || element > endElementIndex) return false;
    if (element == startElementIndex && shareAbove < pictures.above - tolerance) return false;
    if (element == endElementIndex && shareAbove > pictures.until - tolerance && pictures.until < 1)
        return false;
    return std::ranges::none_of(
        gaps, [=](const auto& gap) { return gap.first <= element && element <= gap.second; });
}

int findPageOf(std::span<const PageRange> pages, int element, float shareAbove) {
    const auto next = std::ranges::upper_bound(pages, element, {}, &PageRange::getStartElementIndex);
    int nearest = -1; // of what is hidden, or the place of a page without elements
    for (auto page = static_cast<int>(next - pages.begin()) - 1; page >= 0; --page) {
        const PageRange& range = pages[static_cast<size_t>(page)];
        if (range.holds(element, shareAbove)) return page;
        const int last = std::max(range.getStartElementIndex(), range.getEndElementIndex());
        if (nearest < 0 && element <= last) nearest = page;
    }
    return nearest;
}

void PageInfo::addAnchor(const BaseLabel* label, int pageIndex) {
    if (label) addAnchor({label->getId(), label->getStartIndex(), label->getEndIndex()}, pageIndex);
}

void PageInfo::addAnchor(PageAnchor anchor, int pageIndex) {
    anchor.setPageIndex(pageIndex);
    anchors.push_back(std::move(anchor));
}

void PageInfo::copyFrom(const PageInfo& other) {
    ranges.insert(ranges.end(), other.ranges.begin(), other.ranges.end());
    anchors.insert(anchors.end(), other.anchors.begin(), other.anchors.end());
}

}
