#pragma once

#include <atomic>

namespace engine {

// While it lives, others can end what this thread does: by changing the number. Reading a chapter asks
// `check` at each of its tags and rules.
class Cancelling {
public:
    struct Cancelled {};

    explicit Cancelling(const std::atomic<int>& cancellations)
        : cancellations(cancellations), before(cancellations), outer(current) {
        current = this;
    }
    ~Cancelling() { current = outer; }
    Cancelling(const Cancelling&) = delete;
    Cancelling& operator=(const Cancelling&) = delete;

    // Leaves the job by throwing Cancelled, which `attempt` turns into an answer.
    static void check() {
        if (current && current->cancellations.load(std::memory_order_relaxed) != current->before)
            throw Cancelled();
    }

private:
    const std::atomic<int>& cancellations;
    const int before;
    Cancelling* const outer;
    static inline thread_local Cancelling* current = nullptr;
};

}
