#pragma once

#include "platform/core/Now.h"

#include <functional>
#include <optional>

// Measures how long somebody attends to an open book, and hands each stretch of it on. Time without a touch
// counts for some minutes, the sleep of the machine not at all.
class AttentionClock {
public:
    static constexpr int patience = 5 * 60; // seconds without any touch, after which nobody reads

    explicit AttentionClock(std::function<void(const QDateTime& start, const QDateTime& end)> keep)
        : keep(std::move(keep)) {}

    std::function<bool()> isListening = [] { return false; }; // who listens touches nothing

    // Each does nothing when the clock runs, or stands, already.
    void start(const QDateTime& now = currentDateTime());
    void stop(const QDateTime& now = currentDateTime());
    void tick(const QDateTime& now = currentDateTime()); // every few seconds
    void handOver();                                     // what was read till now, and runs on

private:
    void endStretch(const QDateTime& end);

    const std::function<void(const QDateTime&, const QDateTime&)> keep;
    bool runs = false;
    std::optional<QDateTime> stretchStart; // of the present one
    QDateTime lastTick, lastSign;
};
