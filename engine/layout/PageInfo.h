#pragma once

#include <functional>
#include <iterator>
#include <string>
#include <vector>

namespace engine {

class BaseLabel;

// First and last element of a page; both -1 for a page that reports none.
class PageRange {
public:
    PageRange() = default;
    PageRange(int start, int end) : startElementIndex(start), endElementIndex(end) {}

    int getStartElementIndex() const { return startElementIndex; }
    void setStartElementIndex(int index) { startElementIndex = index; }
    int getEndElementIndex() const { return endElementIndex; }
    void setEndElementIndex(int index) { endElementIndex = index; }

private:
    int startElementIndex = 0;
    int endElementIndex = 0;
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

// A table's row that is longer than a page has a part of each cell on every page, so these pages overlap. Of
// such a page that ends behind the element, the right one: where the first cell goes on, that is the last
// page that begins before the element.
template <class Pages, class First, class Last>
int goOnInRow(const Pages& pages, int page, int element, First first, Last last) {
    const int count = static_cast<int>(std::ssize(pages));
    int later = page;
    while (later + 1 < count && std::invoke(first, pages[later + 1]) <= element &&
           element <= std::invoke(last, pages[later + 1]))
        ++later;
    const bool goesOn =
        later + 1 < count && std::invoke(first, pages[later + 1]) <= std::invoke(last, pages[later]);
    return goesOn || std::invoke(first, pages[later]) == element ? later : page;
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
