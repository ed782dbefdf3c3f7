#pragma once

#include <algorithm>
#include <functional>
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
    PageRange(int start, int end, PageGaps gaps = {})
        : startElementIndex(start), endElementIndex(end), gaps(std::move(gaps)) {}

    int getStartElementIndex() const { return startElementIndex; }
    void setStartElementIndex(int index) { startElementIndex = index; }
    int getEndElementIndex() const { return endElementIndex; }
    void setEndElementIndex(int index) { endElementIndex = index; }
    const PageGaps& getGaps() const { return gaps; }

private:
    int startElementIndex = 0;
    int endElementIndex = 0;
    PageGaps gaps;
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
template <class Pages, class First, class Last, class Gaps>
int findPageOf(const Pages& pages, int element, First first, Last last, Gaps gaps) {
    int page = static_cast<int>(std::ranges::upper_bound(pages, element, {}, first) - pages.begin()) - 1;
    int nearest = -1;
    for (; page >= 0; --page) {
        if (std::invoke(last, pages[page]) < element) continue;
        const bool isElsewhere = std::ranges::any_of(std::invoke(gaps, pages[page]), [=](const auto& gap) {
            return gap.first <= element && element <= gap.second;
        });
        if (!isElsewhere) return page;
        if (nearest < 0) nearest = page; // of what is hidden
    }
    return nearest;
}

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
    int findPage(int elementIndex) const;
    // Appends the other's ranges and anchors.
    void copyFrom(const PageInfo& other);

private:
    std::vector<PageRange> ranges;
    std::vector<PageAnchor> anchors;
};

}
