#pragma once

#include <stdexcept>

namespace engine {

// How much one job may do: reading a chapter, laying it out, drawing a page. The limit follows from the size
// of the chapter or the page, never from a number that the book names, and lies far above what books need.
// Work is counted, not timed, so that a book shows the same on every device.
class WorkLimit {
public:
    struct Exceeded : std::runtime_error {
        Exceeded() : std::runtime_error("asks for too much work") {}
    };

    explicit WorkLimit(double units = 0) : left(units) {}

    // Ends the job, whose `attempt` answers false.
    void spend(double units) {
        if (!((left -= units) >= 0)) throw Exceeded();
    }
    void allow(double more) { left += more; }
    // For what the job can do without.
    bool trySpend(double units) {
        if (!(units <= left)) return false;
        left -= units;
        return true;
    }

private:
    double left;
};

}
