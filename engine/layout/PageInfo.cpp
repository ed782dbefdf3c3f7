#include "engine/layout/PageInfo.h"

#include "engine/model/BaseLabel.h"

namespace engine {

void PageInfo::addAnchor(const BaseLabel* label, int pageIndex) {
    if (label) addAnchor({label->getId(), label->getStartIndex(), label->getEndIndex()}, pageIndex);
}

void PageInfo::addAnchor(PageAnchor anchor, int pageIndex) {
    anchor.setPageIndex(pageIndex);
    anchors.push_back(std::move(anchor));
}

int PageInfo::findPage(int elementIndex) const {
    int low = 0;
    int high = getPageCount() - 1;
    while (low <= high) {
        int middle = (low + high) / 2;
        const PageRange& range = ranges[static_cast<size_t>(middle)];
        if (range.getEndElementIndex() < elementIndex)
            low = middle + 1;
        else if (range.getStartElementIndex() > elementIndex)
            high = middle - 1;
        else
            return middle;
    }
    return -1;
}

void PageInfo::copyFrom(const PageInfo& other) {
    std::vector<PageRange> otherRanges = other.ranges;
    std::vector<PageAnchor> otherAnchors = other.anchors;
    ranges.insert(ranges.end(), otherRanges.begin(), otherRanges.end());
    anchors.insert(anchors.end(), otherAnchors.begin(), otherAnchors.end());
}

}
