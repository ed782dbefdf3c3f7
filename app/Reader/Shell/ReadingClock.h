#pragma once

#include "app/Services/OpenBooks/ZQReadBook.h"

#include <QDateTime>

#include <optional>

// Measures how long a book is read, while it is open and somebody attends to it. Each stretch adds to the
// book's time on the shelf, and is kept for the server and the statistics.
class ReadingClock : public Object {
public:
    static constexpr int patience = 5 * 60; // seconds without any touch, after which nobody reads

    explicit ReadingClock(const Ref<ZQReadBook>& book);

    std::function<bool()> isListening = [] { return false; }; // who listens touches nothing

    // Each does nothing when the clock runs, or stands, already.
    void start(const QDateTime& now = currentTime());
    void stop(const QDateTime& now = currentTime());
    void tick(const QDateTime& now = currentTime()); // by itself every few seconds

private:
    static QDateTime currentTime();
    void endStretch(const QDateTime& end);
    void saveReadDuration(const QDateTime& start, const QDateTime& end);

    const Ref<ZQReadBook> book;
    bool runs = false;
    std::optional<QDateTime> openReaderDate; // of the present stretch
    QDateTime lastTick, lastSign;
};
