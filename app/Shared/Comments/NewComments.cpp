#include "app/Shared/Comments/NewComments.h"

#include "app/ZQ50UI/Table/LikelyHeights.h"

namespace {
using Row = Ref<ZQ50TableViewCellViewModel>;

const CommentListItemModel& commentOf(const Row& row) { return *CommentBusiness::groupOf(*row).first(); }

qsizetype placeOf(const Row& comment, const CellViewModels& rows) {
    const auto isIt = [&](const Row& row) {
        return commentOf(row).commentId == commentOf(comment).commentId;
    };
    const auto found = std::ranges::find_if(rows, isIt);
    return found == rows.end() ? -1 : found - rows.begin();
}

// How many rows the newest ones tell anew. Pinned ones may come from anywhere.
qsizetype coveredBy(const CellViewModels& newest, const CellViewModels& rows) {
    if (newest.size() < CommentBusiness::fullPage) return rows.size(); // there are no others
    for (qsizetype last = newest.size() - 1; last >= 0; --last) {
        const qsizetype place = commentOf(newest[last]).isTop ? -1 : placeOf(newest[last], rows);
        if (place >= 0) return place + 1;
    }
    return 0;
}

QStringList idsIn(const CellViewModels& rows) {
    QStringList ids;
    for (const Row& row : rows)
        for (const auto& record : CommentBusiness::groupOf(*row))
            ids << record->commentId;
    return ids;
}
}

std::optional<CellViewModels> withNewComments(const CellViewModels& shown, const CellViewModels& newest) {
    const qsizetype covered = coveredBy(newest, shown);
    if (covered == 0 && !shown.isEmpty()) return {};
    CellViewModels rows;
    for (const Row& row : newest) {
        const Row before = shown.value(placeOf(row, shown));
        if (before) row->likelyHeight = likelyHeightOf(*before);
        rows << (before && CommentRow::isUnfolded(CommentBusiness::groupOf(*before)) ? before : row);
    }
    for (const Row& older : shown.mid(covered))
        if (placeOf(older, newest) < 0) rows << older;
    return idsIn(rows) == idsIn(shown) ? shown : rows;
}
