#pragma once

#include "engine/layout/BlockPart.h"

#include <memory>
#include <vector>

namespace engine {

// Where pages end before they are full.
class BreakRules : private BlockPart {
public:
    explicit BreakRules(CBlockLayout& block) : BlockPart(block) {}

    void enter(BaseLabel& label);
    void leave(BaseLabel& label);
    // The label begins a page, and the one that must not part from it stands at the foot of the page before.
    bool isPartner(int firstElement) const {
        return keep == Keep::Active && firstElement == keptPartner->getStartIndex();
    }
    void keepWithNext();
    // Answers the next element after the range was laid out again on the next page, or the given one.
    int avoidBreakInside(int first, int last, int next, bool indent);

    bool avoidsBreak = false;

private:
    enum class Keep { Off = -2, Done = -1, Idle = 0, Active = 1, Armed = 2 };
    bool mayKeep() const;

    Keep keep = Keep::Idle;
    BaseLabel* keptLabel = nullptr;
    BaseLabel* keptPartner = nullptr;
};

}
