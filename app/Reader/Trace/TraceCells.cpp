/*
 * Fills the timeline's rows from TraceEntry values: a day with its date and counts, a record with
 * its text in the icon and colours of its type.
 */
#include "app/Reader/Trace/TraceCells.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQTraceTimelineHeader)
REGISTER_CLASS(ZQTraceTimelineContentCell)
REGISTER_CLASS(ZQTraceTimelineBeginEndCell)

namespace {
struct RecordLook {
    const char* icon;
    QColor border, fill, text;
};

RecordLook lookOfRecord(qint64 type) {
    if (type == ZQBookMark::Bookmark) return {"iPhone_foot_icon02", Qt::red, {252, 245, 245}, {192, 37, 35}};
    if (type == ZQBookMark::Note)
        return {"iPhone_foot_icon03", {172, 147, 140}, {239, 234, 220}, {101, 63, 18}};
    // Every type but bookmark and note ends here, in grey.
    return {"iPhone_foot_icon01", {170, 170, 170}, {236, 236, 236}, {102, 102, 102}};
}
}

void ZQTraceTimelineHeader::showEntry(const TraceEntry& day) {
    dateLabel->setText(day.text);
    noteNumberLabel->setText(QString::number(day.notes));
    bookmarkNumberLabel->setText(QString::number(day.bookmarks));
}

void ZQTraceTimelineContentCell::showEntry(const TraceEntry& record) {
    // The entry must be a Record; the other kinds carry a null mark.
    const ZQBookMark& mark = *record.mark;
    const RecordLook look = lookOfRecord(mark.type);
    icon->setImage(UIImage::imageNamed(look.icon));
    // What the user wrote goes first; without it the marked passage is shown.
    contentLabel->setText(textOrEmpty(mark.noteText).isEmpty() ? mark.text : mark.noteText);
    contentLabel->setTextColor(look.text);
    contentPanel->borderColor = look.border;
    contentPanel->innerColor = look.fill;
    // A reused cell still shows the last record's colours until it is redrawn.
    contentPanel->setNeedsDisplay();
}

#include "moc_TraceCells.cpp"
