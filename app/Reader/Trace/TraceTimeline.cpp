/*
 * Turns a book's marks into timeline rows in one pass, which relies on the marks coming newest
 * first.
 */
#include "app/Reader/Trace/TraceTimeline.h"

namespace {
// Days are those of the local time zone.
QDate dayOfTrace(double time) { return QDateTime::fromSecsSinceEpoch(qint64(time)).date(); }

TraceEntry milestone(TraceEntry::Kind kind, double time) {
    const QString what = kind == TraceEntry::Started ? "您开始阅读本书" : "您读完了此书";
    return {kind, time > 0 ? dayOfTrace(time).toString("yyyy-M-d ") + what : what, nullptr};
}
}

QList<TraceEntry> traceTimeline(const ZQEBook& book, const QList<Ref<ZQBookMark>>& marks) {
    QList<TraceEntry> entries;
    bool lacksFinish = book.readFinishedTime != 0;
    QDate day;
    qsizetype dayRow = 0;
    for (const Ref<ZQBookMark>& mark : marks) {
        if (lacksFinish && book.readFinishedTime > mark->addTime) {
            entries << milestone(TraceEntry::Finished, book.readFinishedTime);
            lacksFinish = false;
            // Forgetting the day gives older marks a header of their own: with the end at noon,
            // marks at 20:00 and 8:00 of that day stand under two headers.
            day = {};
        }
        if (day != dayOfTrace(mark->addTime)) {
            day = dayOfTrace(mark->addTime);
            // An index, since appending may move the entries.
            dayRow = entries.size();
            entries << TraceEntry{TraceEntry::Day, day.toString("M月d日"), nullptr};
        }
        ++(mark->type == ZQBookMark::Bookmark ? entries[dayRow].bookmarks : entries[dayRow].notes);
        entries << TraceEntry{TraceEntry::Record, {}, mark};
    }
    if (lacksFinish) entries << milestone(TraceEntry::Finished, book.readFinishedTime);
    // Without a recorded start the oldest mark dates it; without marks either, the time is 0 and
    // the row has no date.
    const bool knowsStart = book.firstReadTime != 0 || marks.isEmpty();
    entries << milestone(TraceEntry::Started, knowsStart ? book.firstReadTime : marks.last()->addTime);
    return entries;
}
