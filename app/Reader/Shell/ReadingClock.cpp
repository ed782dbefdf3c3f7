#include "app/Reader/Shell/ReadingClock.h"

#include "app/Reader/Notifications.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/input/LastInput.h"

ReadingClock::ReadingClock(const Ref<ZQReadBook>& book) : book(book) {
    NotificationCenter::shared().addObserver(this, ZQClockTimeChangedNotification,
                                             [this](const Notification&) { tick(); });
}

QDateTime ReadingClock::currentTime() { return currentDateTime(); }

void ReadingClock::start(const QDateTime& now) {
    if (std::exchange(runs, true)) return;
    openReaderDate = lastTick = lastSign = now;
}

void ReadingClock::stop(const QDateTime& now) {
    if (!runs) return;
    tick(now);
    endStretch(now);
    runs = false;
}

// A longer pause between two ticks means that the machine slept.
void ReadingClock::tick(const QDateTime& now) {
    constexpr int longestPause = 60;
    if (!runs) return;
    if (lastTick.secsTo(now) > longestPause) endStretch(lastTick);
    lastSign = isListening() ? now : std::max(lastSign, QDateTime::fromMSecsSinceEpoch(lastInputTime));
    if (lastSign.secsTo(now) > patience)
        endStretch(now);
    else if (!openReaderDate)
        openReaderDate = now;
    lastTick = now;
}

void ReadingClock::endStretch(const QDateTime& end) {
    const std::optional<QDateTime> start = std::exchange(openReaderDate, std::nullopt);
    if (start && *start < end) saveReadDuration(*start, end); // the device's time may have been set back
}

void ReadingClock::saveReadDuration(const QDateTime& start, const QDateTime& end) {
    const double seconds = double(start.msecsTo(end)) / 1000;
    book->readInterval += seconds;
    book->saveToShelf();

    ZQDatabaseManager::addZQClickWithClickDict({{"action", "readingTime"},
                                                {"startTime", QString::number(start.toSecsSinceEpoch())},
                                                {"endTime", QString::number(end.toSecsSinceEpoch())},
                                                {"length", seconds},
                                                {"productId", book->bookId}});
    if (book->type == ZQEBook::Borrowed)
        addReaderClick("borrowBookReadTime", {{"readingTime", seconds}, {"productId", book->bookId}});

    if (book->imported) return; // the server knows nothing of it
    const auto duration = make<ZQReadDurationModel>();
    duration->productId = book->bookId;
    duration->startTime = start.toMSecsSinceEpoch();
    duration->endTime = duration->timestamp = end.toMSecsSinceEpoch();
    ZQDatabaseManager::insertModelWithObject(*duration);
}
