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
                                             [this](const Notification&) { tick(); });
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
    if (book->holding().right == Holding::Loan)
        addReaderClick("borrowBookReadTime", {{"readingTime", seconds}, {"productId", book->bookId}});

    if (book->imported) return; // the server knows nothing of it
    const auto duration = make<ZQReadDurationModel>();
    duration->productId = book->bookId;
    duration->startTime = start.toMSecsSinceEpoch();
    duration->endTime = duration->timestamp = end.toMSecsSinceEpoch();
    ZQDatabaseManager::insertModelWithObject(*duration);
}
