#pragma once

#include "engine/layout/BlockPart.h"

#include <functional>
#include <utility>

namespace engine {

// Where a style ends a page before it is full, and where it wants none to end.
class PageBreaks : private BlockPart {
public:
    explicit PageBreaks(CBlockLayout& block) : BlockPart(block) {}

    void enter(const BaseLabel& label);
    void leave(const BaseLabel& label);

    // Of the paragraph or list that begins. Whoever lays it out sees to it.
    bool takeStaysWhole() { return std::exchange(avoidsBreak, false); }
    // Lays out a paragraph or list that begins with the element: on the next page if it has room there, and
    // would be parted here.
    void layoutWhole(int firstElement, const std::function<void()>& layOut);
    // The paragraph that began there goes on on the next page. False when it may, having begun at the
    // top of its page; otherwise none of it is laid out any more, and it begins on the next page.
    bool moveWhole(const PageFlow::Snapshot& start);

private:
    bool partsWhatHasRoom(const PageFlow::Snapshot& start, int firstLine) const;

    bool avoidsBreak = false;
};

}
