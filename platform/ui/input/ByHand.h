#pragma once

#include <utility>

// Whether what happens now is a person's doing: begun by a tap, a key, or the answer to a question. What they
// send tells them when it fails (see ZQNetworking.h).
//     const ByHand byHand;        // until the end of the block it is
//     const ByHand byHand(false); // it isn't: a page that loads, or something that is sent aside
class ByHand {
public:
    explicit ByHand(bool isSo = true) : before(std::exchange(now, isSo)) {}
    ~ByHand() { now = before; }
    ByHand(const ByHand&) = delete;
    ByHand& operator=(const ByHand&) = delete;

    static bool isSo() { return now; } // on the main thread

private:
    inline static bool now = false;
    const bool before;
};
