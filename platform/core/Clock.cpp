/*
 * Makes delayed calls on one detached thread, ordered by moment. add() files a call in a sorted
 * map, and remove() takes it out unless it has already begun. One mutex guards the map and the
 * stopped time, and is released while a call runs. After stop() the thread begins no more calls;
 * advance() makes those that are due on its caller's thread.
 */
#include "platform/core/Clock.h"

#include <chrono>
#include <condition_variable>
#include <limits>
#include <map>
#include <mutex>
#include <optional>
#include <thread>

namespace {
using Moment = std::chrono::steady_clock::time_point;

Moment::duration durationOf(double seconds) {
    // Rounds up, so that no call comes early; a negative delay counts as zero.
    return std::chrono::ceil<Moment::duration>(std::chrono::duration<double>(std::max(seconds, 0.0)));
}

// One thread waits for all delays of the program.
class Clock {
public:
    using Ticket = std::pair<Moment, unsigned long>; // when, and which of that moment

    static Clock& shared() {
        static auto* clock = new Clock; // never ends, so late calls at the program's end do no harm
        return *clock;
    }

    Ticket add(double seconds, std::function<void()> f) {
        std::lock_guard lock(mutex);
        // The number keeps tickets apart. While time is stopped, two calls with the same delay
        // share a moment, and without it the map would drop the second.
        const Ticket ticket{now() + durationOf(seconds), ++lastNumber};
        calls.emplace(ticket, std::move(f));
        // Only a new earliest call shortens the thread's wait.
        if (calls.begin()->first == ticket) changed.notify_one();
        return ticket;
    }

    void remove(const Ticket& ticket) {
        // Declared before the lock and so destroyed after it: what the call captured may itself
        // call remove() when it ends, which would lock the mutex twice.
        std::map<Ticket, std::function<void()>>::node_type dropped; // what it holds ends outside of the lock
        std::lock_guard lock(mutex);
        dropped = calls.extract(ticket);
    }

    void stop() {
        std::lock_guard lock(mutex);
        stoppedAt = now();
    }

    void advance(double seconds) {
        std::unique_lock lock(mutex);
        if (!stoppedAt) return;
        *stoppedAt += durationOf(seconds);
        // The time has already jumped: after advance(5) from 0, a call due at 1 that adds a delay
        // of 2 gets the moment 7, not 3.
        while (!calls.empty() && nextMoment() <= now())
            makeNextCall(lock);
    }

    double seconds() {
        std::lock_guard lock(mutex);
        return std::chrono::duration<double>(now().time_since_epoch()).count();
    }

    double secondsToNextCall() {
        std::lock_guard lock(mutex);
        if (calls.empty()) return std::numeric_limits<double>::infinity();
        return std::chrono::duration<double>(nextMoment() - now()).count();
    }

private:
    Clock() {
        std::thread([this] { run(); }).detach();
    }

    Moment now() const { return stoppedAt.value_or(std::chrono::steady_clock::now()); }
    Moment nextMoment() const { return calls.begin()->first.first; }

    [[noreturn]] void run() {
        std::unique_lock lock(mutex);
        while (true) {
            if (calls.empty() || stoppedAt)
                changed.wait(lock);
            else if (const Moment next = nextMoment(); next > now())
                changed.wait_until(lock, next);
            else
                makeNextCall(lock);
        }
    }

    void makeNextCall(std::unique_lock<std::mutex>& lock) {
        // Taken out before it runs, so a later remove() finds nothing and doesn't wait for it to
        // finish.
        auto call = calls.extract(calls.begin());
        lock.unlock();
        call.mapped()();
        call = {};
        lock.lock();
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::map<Ticket, std::function<void()>> calls;
    unsigned long lastNumber = 0;
    std::optional<Moment> stoppedAt;
};
}

Subscription callAfter(double seconds, std::function<void()> f) {
    const auto ticket = Clock::shared().add(seconds, std::move(f));
    return Subscription([ticket] { Clock::shared().remove(ticket); });
}

void DelayClock::stop() { Clock::shared().stop(); }
void DelayClock::advance(double seconds) { Clock::shared().advance(seconds); }
double DelayClock::secondsToNextCall() { return Clock::shared().secondsToNextCall(); }
double DelayClock::seconds() { return Clock::shared().seconds(); }
