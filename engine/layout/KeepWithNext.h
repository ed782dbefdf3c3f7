#pragma once

#include "engine/layout/BlockPart.h"

#include <vector>

namespace engine {

// Keeps a heading with its text: when what follows it begins a page, the heading moves there too. So does all
// else that avoids a page break behind it.
class KeepWithNext : private BlockPart {
public:
    explicit KeepWithNext(CBlockLayout& block) : BlockPart(block) {}

    // Before the label's box is opened, and when all of it is laid out.
    void enter(BaseLabel& label);
    void leave(const BaseLabel& label);
    // To be called where a run of lines or a table is about to begin a page. True when it goes on below
    // headings now.
    bool bring(int firstElement);
    // The one above what begins with the element; null when there is none.
    const BaseLabel* findHeadingOf(int firstElement) const;

private:
    // Headings that follow each other, and what they belong to.
    struct Kept {
        PageFlow::Snapshot start;
        std::vector<BaseLabel*> headings;
        const BaseLabel* next = nullptr;
    };

    const BaseLabel* findNext(const BaseLabel& label) const;
    bool mayKeep(const BaseLabel& label, const BaseLabel& next) const;
    bool moveOver(size_t place, int firstElement);

    std::vector<Kept> kept; // the innermost last
};

}
