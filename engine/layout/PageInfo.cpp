#include "engine/layout/PageInfo.h"

#include "engine/model/BaseLabel.h"

#include <algorithm>

namespace engine {

void PageInfo::addAnchor(const BaseLabel* label, int pageIndex) {
    if (label) addAnchor({label->getId(), label->getStartIndex(), label->getEndIndex()}, pageIndex);
}

void PageInfo::addAnchor(PageAnchor anchor, int pageIndex) {
    anchor.setPageIndex(pageIndex);
    anchors.push_back(std::move(anchor));
}

int PageInfo::findPage(int elementIndex) const {
    const auto next = std::ranges::upper_bound(ranges, elementIndex, {}, &PageRange::getStartElementIndex);
    auto page = next - ranges.begin() - 1;
    while (page > 0 && ranges[page - 1].getEndElementIndex() >= elementIndex)
        --page;
    if (page < 0 || ranges[page].getEndElementIndex() < elementIndex) return -1;
    return goOnInRow(ranges, static_cast<int>(page), elementIndex, &PageRange::getStartElementIndex,
                     &PageRange::getEndElementIndex);
}

void PageInfo::copyFrom(const PageInfo& other) {
    std::vector<PageRange> otherRanges = other.ranges;
    std::vector<PageAnchor> otherAnchors = other.anchors;
    ranges.insert(ranges.end(), otherRanges.begin(), otherRanges.end());
    anchors.insert(anchors.end(), otherAnchors.begin(), otherAnchors.end());
}

}
