/*
 * Saves stretches of reading as AttentionClock hands them over: to the book on the shelf, and to
 * the database if the book isn't imported. Parts that follow on one another are joined in sitting,
 * which goes to the statistics as one entry when the reading breaks off. The clock's notification
 * drives the ticks and the saving once a minute.
 */
#include "app/Reader/Shell/ReadingClock.h"

#include "app/Reader/Notifications.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/NotificationCenter.h"

ReadingClock::ReadingClock(const Ref<ZQReadBook>& book)
    : AttentionClock([this](const QDateTime& start, const QDateTime& end) { saveReadDuration(start, end); }),
      book(book) {
    NotificationCenter::shared().addObserver(this, ZQClockTimeChangedNotification,
                                             [this](const Notification&) {
                                                 tick();
                                                 saveTillNow();
                                             });
}

void ReadingClock::stop(const QDateTime& now) {
    // Comes first, as it may hand over a last stretch; saveReadDuration then reports the sitting
    // itself, because goesOn is false.
    AttentionClock::stop(now);
    if (sitting) reportSitting(); // nothing was read since its last part was saved
}

void ReadingClock::saveTillNow() {
    constexpr int rhythm = 60; // seconds
    const QDateTime now = currentDateTime();
    // The absolute value also covers a clock that was set back: otherwise nothing would be saved
    // until it had caught up with lastSaved.
    if (std::abs(lastSaved.secsTo(now)) < rhythm) return;
    lastSaved = now;
    // Tells saveReadDuration, which runs within handOver, to leave the sitting open.
    goesOn = true;
    handOver();
    goesOn = false;
}

void ReadingClock::saveReadDuration(const QDateTime& start, const QDateTime& end) {
    book->readInterval += double(start.msecsTo(end)) / 1000;
    book->saveToShelf();
    if (!book->imported) { // the server knows nothing of others
        const auto duration = make<ZQReadDurationModel>();
        duration->productId = book->bookId;
        duration->startTime = start.toMSecsSinceEpoch();
        duration->endTime = duration->timestamp = end.toMSecsSinceEpoch();
        ZQDatabaseManager::insertModelWithObject(*duration);
    }

    if (sitting && sitting->end != start) reportSitting(); // the machine has slept since
    // Parts from 10:00 to 10:01 and 10:01 to 10:02 become one from 10:00 to 10:02. One that starts
    // at 10:30 finds the sitting just reported and emptied, and begins a new one.
    sitting = {sitting ? sitting->start : start, end};
    if (!goesOn) reportSitting();
}

void ReadingClock::reportSitting() {
    // There must be a sitting here, which the callers see to. It is taken out at once, so it can't
    // be reported twice.
    const auto [start, end] = *std::exchange(sitting, std::nullopt);
    const double seconds = double(start.msecsTo(end)) / 1000;
    ZQDatabaseManager::addZQClickWithClickDict({{"action", "readingTime"},
                                                {"startTime", QString::number(start.toSecsSinceEpoch())},
                                                {"endTime", QString::number(end.toSecsSinceEpoch())},
                                                {"length", seconds},
                                                {"productId", book->bookId}});
    if (book->holding().right == Holding::Loan)
        addReaderClick("borrowBookReadTime", {{"readingTime", seconds}, {"productId", book->bookId}});
}
