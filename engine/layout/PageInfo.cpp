/*
 * Keeps the element ranges and anchors of pages in the order they are added, and findPage searches
 * the ranges by halves, so they must be added with rising starts.
 */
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
    return findPageOf(ranges, elementIndex, &PageRange::getStartElementIndex, &PageRange::getEndElementIndex,
                      &PageRange::getGaps);
}

void PageInfo::copyFrom(const PageInfo& other) {
    // Copied first, so that appending a PageInfo to itself doesn't read from a list that is
    // growing.
    std::vector<PageRange> otherRanges = other.ranges;
    std::vector<PageAnchor> otherAnchors = other.anchors;
    ranges.insert(ranges.end(), otherRanges.begin(), otherRanges.end());
    anchors.insert(anchors.end(), otherAnchors.begin(), otherAnchors.end());
}

}
