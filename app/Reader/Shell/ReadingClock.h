#pragma once

#include "app/Services/OpenBooks/ZQReadBook.h"

#include <QDateTime>

#include <optional>

// Measures how long a book is read. Each stretch adds to the book's time on the shelf, and is kept for the
// server and the statistics.
class ReadingClock : public Object {
public:
    explicit ReadingClock(const Ref<ZQReadBook>& book) : book(book) {}

    // Each does nothing when the clock runs, or stands, already.
    void start(const QDateTime& now = QDateTime::currentDateTime());
    void stop(const QDateTime& now = QDateTime::currentDateTime());

private:
    void saveReadDuration(const QDateTime& start, const QDateTime& end);

    const Ref<ZQReadBook> book;
    std::optional<QDateTime> openReaderDate;
};
