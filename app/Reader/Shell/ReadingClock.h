#pragma once

#include "app/Services/OpenBooks/AttentionClock.h"
#include "app/Services/OpenBooks/ZQReadBook.h"

// Measures how long a book is read. Each stretch adds to the book's time on the shelf, and is kept for the
// server and the statistics; that of the present one once a minute, so that a crash takes no more.
class ReadingClock : public Object, public AttentionClock {
public:
    explicit ReadingClock(const Ref<ZQReadBook>& book); // ticks by itself
    void stop(const QDateTime& now = currentDateTime());

private:
    void saveTillNow();
    void saveReadDuration(const QDateTime& start, const QDateTime& end);
    void reportSitting();

    const Ref<ZQReadBook> book;
    QDateTime lastSaved = currentDateTime();
    struct Sitting {
        QDateTime start, end;
    };
    std::optional<Sitting> sitting; // whose parts are saved already, but which isn't in the statistics yet
    bool goesOn = false;            // behind the part that is being saved
};
