/*
 * Copies what a post's page reports on closing into the row's post, then redraws the table that
 * holds the row. A key missing from the report leaves its value alone.
 */
#include "app/BookBar/Bar/PostWriteBack.h"

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"

void PostWriteBack::apply(ZQ50TableViewCellViewModel& row, const QVariantMap& report) {
    constexpr int unchanged = -1;
    const auto post = refIn<BarPostListModel>(row.model);
    // -1 marks a missing key, so that a reported 0 can still take the mark away.
    if (const int mark = report.value("wonderful", unchanged).toInt(); mark != unchanged)
        post->setIsWonderful(mark);
    if (row.reuseIdentifier != "MakeTopCell") {
        // Only a true value is taken over; false or a missing key never withdraws a praise.
        if (report["isPrasised"].toBool()) post->setIsPraise(true);
        post->setPraiseNum(report.value("prasiseCount", post->praiseNum()).toLongLong());
        post->setCommentNum(report.value("commentCount", post->commentNum()).toLongLong());
    }
    row.setDirty();
    if (row.proxy() && row.proxy()->tableView) row.proxy()->tableView->reloadData();
}

// The block holds the row by Ref, so the row lives as long as the command.
Ref<Command> PostWriteBack::commandFor(const Ref<ZQ50TableViewCellViewModel>& row) {
    return Command::withBlock(
        [row](const QVariant& input) { apply(*row, input.value<Tuple>().first().toMap()); });
}
