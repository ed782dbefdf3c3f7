#pragma once

#include <utility>

// Whether what happens now belongs to a page that loads anew by itself (ZQViewController::loadSilently), with
// all that the answers set off. Nobody waits for it: it shows no sign, and its failure changes nothing.
class SilentLoad {
public:
    explicit SilentLoad(bool isSo = true) : before(std::exchange(now, isSo)) {}
    ~SilentLoad() { now = before; }
    SilentLoad(const SilentLoad&) = delete;
    SilentLoad& operator=(const SilentLoad&) = delete;

    static bool isSo() { return now; } // on the main thread

private:
    inline static bool now = false;
    const bool before;
};
