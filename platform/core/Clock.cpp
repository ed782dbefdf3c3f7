#include "platform/core/Clock.h"

#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

namespace {
using Moment = std::chrono::steady_clock::time_point;

// One thread waits for all delays of the program.
class Clock {
public:
    using Ticket = std::pair<Moment, unsigned long>; // when, and which of that moment

    static Clock& shared() {
        static auto* clock = new Clock; // never ends, so late calls at the program's end do no harm
        return *clock;
    }

    Ticket add(Moment moment, std::function<void()> f) {
        std::lock_guard lock(mutex);
        const Ticket ticket{moment, ++lastNumber};
        calls.emplace(ticket, std::move(f));
        if (calls.begin()->first == ticket) changed.notify_one();
        return ticket;
    }

    void remove(const Ticket& ticket) {
        std::map<Ticket, std::function<void()>>::node_type dropped; // what it holds ends outside of the lock
        std::lock_guard lock(mutex);
        dropped = calls.extract(ticket);
    }

private:
    Clock() {
        std::thread([this] { run(); }).detach();
    }

    [[noreturn]] void run() {
        std::unique_lock lock(mutex);
        while (true) {
            if (calls.empty()) {
                changed.wait(lock);
                continue;
            }
            const Moment next = calls.begin()->first.first;
            if (next > std::chrono::steady_clock::now()) {
                changed.wait_until(lock, next);
                continue;
            }
            auto call = calls.extract(calls.begin());
            lock.unlock();
            call.mapped()();
            call = {};
            lock.lock();
        }
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::map<Ticket, std::function<void()>> calls;
    unsigned long lastNumber = 0;
};
}

Subscription callAfter(double seconds, std::function<void()> f) {
    const std::chrono::duration<double> delay(std::max(seconds, 0.0));
    const Moment moment = std::chrono::steady_clock::now() + std::chrono::ceil<Moment::duration>(delay);
    const auto ticket = Clock::shared().add(moment, std::move(f));
    return Subscription([ticket] { Clock::shared().remove(ticket); });
}
