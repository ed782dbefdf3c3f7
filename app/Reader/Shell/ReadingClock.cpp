#include "app/Reader/Shell/ReadingClock.h"

#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"

void ReadingClock::start(const QDateTime& now) {
    if (!openReaderDate) openReaderDate = now;
}

void ReadingClock::stop(const QDateTime& now) {
    const std::optional<QDateTime> start = std::exchange(openReaderDate, std::nullopt);
    if (start && *start < now) saveReadDuration(*start, now); // the device's time may have been set back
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

    const auto duration = make<ZQReadDurationModel>();
    duration->productId = book->bookId;
    duration->startTime = start.toMSecsSinceEpoch();
    duration->endTime = duration->timestamp = end.toMSecsSinceEpoch();
    ZQDatabaseManager::insertModelWithObject(*duration);
}
