#pragma once

#include "engine/entry/LaidOutReader.h"
#include "engine/entry/PageInfo.h"
#include "engine/readers/CEBookParams.h"

#include <vector>

namespace engine {

// Where a point must lie to count.
enum class Aim {
    Element, // on an element: a tap
    Column,  // in the text column; the nearest element counts
    Nearest, // anywhere; the nearest element counts
};

// Answers one call about a page: what lies under a point, and where elements are seen. It ends with the call.
class CInterfaceImpl {
public:
    explicit CInterfaceImpl(const CEBookParams& params);

    // Null when there is no such page.
    const BasePage* getPage() const { return page; }
    TransformMatrix getScreenFit() const { return document.getLayout()->getScreenFit(); }
    float getPictureScale() const { return document.getLayout()->getPictureScale(); }
    BaseReader& getReader() const { return *document; }

    // -1 when there is none.
    int findElement(Point point, Aim aim) const;
    // The elements under two points, in the order of the points.
    bool findElements(Point first, Point second, int& start, int& end) const;
    bool findWord(Point point, PageRange& range) const;

    // A rectangle for each line of text that a range covers. False when the page shows nothing of the range.
    bool getSelectionRects(int first, int last, std::vector<Rect>& rects) const;
    // As wide as the element and as high as its line; empty when the page doesn't show it.
    Rect getElementRect(int index) const;
    // Null when the page doesn't show it.
    const PageLine* findLineOf(int index) const;

private:
    const BasePage& pageAt(Point point) const;
    const PageLine* findLine(const BasePage& page, Point point, Aim aim) const;
    const PageLine* findTopmost(const BasePage& page, const PageNode& node, Point point, Aim aim) const;
    bool mayMean(const BasePage& page, const PageLine& line, Aim aim) const;
    bool isInColumn(Point point) const;
    bool isClipped(const BasePage& page, const PageLine& line) const;
    int findOnLine(const PageLine& line, Point point, Aim aim) const;
    int findNearestOnLine(const PageLine& line, float x) const;
    int findBeside(const BasePage& page, const PageLine& line, bool forward) const;
    int findLetterBeside(int blank) const;
    bool isBreak(int index) const;
    bool isSelectable(int index) const;
    bool holdsText(const PageLine& line) const;
    TransformMatrix getTransform(const PageLine& line) const;
    Point toLayout(const PageLine& line, Point point) const;

    LaidOutReader document;
    const BasePage* page;
    float fontSize = 0;
};

}
