#pragma once

#include "app/Services/OpenBooks/AttentionClock.h"
#include "app/Services/OpenBooks/ZQReadBook.h"

// Measures how long a book is read. Each stretch adds to the book's time on the shelf, and is kept for the
// server and the statistics.
class ReadingClock : public Object, public AttentionClock {
public:
    explicit ReadingClock(const Ref<ZQReadBook>& book); // ticks by itself

private:
    void saveReadDuration(const QDateTime& start, const QDateTime& end);

    const Ref<ZQReadBook> book;
};
