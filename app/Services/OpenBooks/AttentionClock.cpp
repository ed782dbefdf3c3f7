#include "app/Services/OpenBooks/AttentionClock.h"

#include "platform/ui/input/LastInput.h"

void AttentionClock::start(const QDateTime& now) {
    if (std::exchange(runs, true)) return;
    stretchStart = lastTick = lastSign = now;
}

void AttentionClock::stop(const QDateTime& now) {
    if (!runs) return;
    tick(now);
    endStretch(now);
    runs = false;
}

// A longer pause between two ticks means that the machine slept, and a step back that its time was set.
void AttentionClock::tick(const QDateTime& now) {
    constexpr int longestPause = 60;
    if (!runs) return;
    if (now < lastTick || lastTick.secsTo(now) > longestPause) endStretch(lastTick);
    lastSign = isListening() ? now : std::max(lastSign, QDateTime::fromMSecsSinceEpoch(lastInputTime));
    if (lastSign.secsTo(now) > patience)
        endStretch(now);
    else if (!stretchStart)
        stretchStart = now;
    lastTick = now;
}

void AttentionClock::handOver() {
    const QDateTime now = currentDateTime();
    tick(now);
    if (!stretchStart) return;
    endStretch(now);
    stretchStart = now;
}

void AttentionClock::endStretch(const QDateTime& end) {
    const std::optional<QDateTime> start = std::exchange(stretchStart, std::nullopt);
    if (start && *start < end) keep(*start, end); // the device's time may have been set back
}
