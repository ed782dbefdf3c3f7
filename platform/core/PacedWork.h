#pragma once

#include "platform/core/Queue.h"

// Work that many ask for one after the other, such as showing a list anew. The first gets it at once; then it
// rests for some times as long as it took, and is done once for all who have asked meanwhile. Main thread
// only.
class PacedWork {
public:
    PacedWork(const Context& owner, Block work) : owner(owner), work(std::move(work)) {}
    PacedWork(const PacedWork&) = delete;
    PacedWork& operator=(const PacedWork&) = delete;

    void ask();

private:
    const Context owner; // that has this object, or nobody if it stays for ever
    const Block work;
    bool isResting = false;
    bool isWanted = false;
};
