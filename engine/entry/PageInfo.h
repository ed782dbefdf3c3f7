#pragma once

#include "engine/layout/PicturePart.h"

#include <span>
#include <string>
#include <utility>
#include <vector>

namespace engine {

class BaseLabel;

// What stands on other pages between a page's first and last element. A table's row that is longer than a
// page has a part of each cell on every page.
using PageGaps = std::vector<std::pair<int, int>>;

// First and last element of a page; both -1 for a page that reports none.
class PageRange {
public:
    PageRange() = default;
    PageRange(int start, int end, PageGaps gaps = {}, PicturePart pictures = {})
        : startElementIndex(start), endElementIndex(end), gaps(std::move(gaps)), pictures(pictures) {}

    int getStartElementIndex() const { return startElementIndex; }
    void setStartElementIndex(int index) { startElementIndex = index; }
    int getEndElementIndex() const { return endElementIndex; }
    void setEndElementIndex(int index) { endElementIndex = index; }
    const PageGaps& getGaps() const { return gaps; }
    // Where in the first element the page begins, and where in the last one the next page does.
    const PicturePart& getPictures() const { return pictures; }

    // Whether the element begins on the page, or the part of a picture that has so much above it.
    bool holds(int element, float shareAbove = 0) const;

private:
    int startElementIndex = 0;
    int endElementIndex = 0;
    PageGaps gaps;
    PicturePart pictures;
};

// A label with an id, and the page on which it starts.
class PageAnchor {
public:
    PageAnchor(std::string name, int start, int end)
        : startElementIndex(start), endElementIndex(end), name(std::move(name)) {}

    int getStartElementIndex() const { return startElementIndex; }
    int getEndElementIndex() const { return endElementIndex; }
    int getPageIndex() const { return pageIndex; }
    void setPageIndex(int index) { pageIndex = index; }
    const std::string& getName() const { return name; }

private:
    int startElementIndex;
    int endElementIndex;
    int pageIndex = -1;
    std::string name;
};

// The page on which an element stands; -1 for one before, between or behind all pages. Their starts are in
// order.
int findPageOf(std::span<const PageRange> pages, int element, float shareAbove = 0);

// What remains of a laid-out content file when its pages are gone: where each page and anchor begins.
class PageInfo {
public:
    void addPageRange(const PageRange& range) { ranges.push_back(range); }
    void addAnchor(const BaseLabel* label, int pageIndex);
    void addAnchor(PageAnchor anchor, int pageIndex);

    const std::vector<PageRange>& getPageRanges() const { return ranges; }
    const std::vector<PageAnchor>& getAnchors() const { return anchors; }
    int getPageCount() const { return static_cast<int>(ranges.size()); }

    // The page that holds the element, -1 when none does.
    int findPage(int elementIndex, float shareAbove = 0) const {
        return findPageOf(ranges, elementIndex, shareAbove);
    }
    // Appends the other's ranges and anchors.
    void copyFrom(const PageInfo& other);

private:
    std::vector<PageRange> ranges;
    std::vector<PageAnchor> anchors;
};

}
