#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

// One row of the timeline of a book.
struct TraceEntry {
    enum Kind { Day, Record, Finished, Started };

    Kind kind = Day;
    QString text;         // of all but a record
    Ref<ZQBookMark> mark; // of a record
    int notes = 0;        // of a day, with its underlines
    int bookmarks = 0;
};

// From the top: days, each followed by its marks, which keep their order; the end of reading in its place;
// last the beginning.
QList<TraceEntry> traceTimeline(const ZQEBook& book, const QList<Ref<ZQBookMark>>& marks);
