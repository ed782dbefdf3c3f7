/*
 * Merges the newest page into the list on show. The page sets the order at the top; rows on show
 * that lie below the last comment common to both are appended, provided no gap can lie between.
 * Comments are matched by id throughout, and every row passed in must hold a comment, since
 * commentOf takes the first record of its group.
 */
#include "app/Shared/Comments/NewComments.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Table/LikelyHeights.h"

namespace {
using Row = Ref<ZQ50TableViewCellViewModel>;

const CommentListItemModel& commentOf(const ZQ50TableViewCellViewModel& row) {
    return *CommentBusiness::groupOf(row).first();
}

bool isUnfolded(const ZQ50TableViewCellViewModel& row) {
    return CommentRow::isUnfolded(CommentBusiness::groupOf(row));
}

// The rows below the last one that both lists have. Pinned ones may come from anywhere, and one's own stands
// in the list before its neighbours have come.
CellViewModels olderRows(const CellViewModels& shown, const CellViewModels& newest) {
    if (newest.size() < CommentBusiness::fullPage) return {}; // there are no others
    // A comment shown as pinned that the newest page lacks.
    const auto isUnpinned = [&](const Row& row) {
        return commentOf(*row).isTop && placeOfComment(*row, newest) < 0;
    };
    if (std::ranges::any_of(shown, isUnpinned)) return {}; // it may be anywhere below
    for (qsizetype last = newest.size() - 1; last >= 0; --last) {
        const CommentListItemModel& comment = commentOf(*newest[last]);
        if (comment.isTop || UserInfo::isMe(comment.userId)) continue;
        const qsizetype place = placeOfComment(*newest[last], shown);
        // The lowest ordinary comment of the page decides. If A B C D is shown and the page ends N
        // A B, B is found at place 1 and C D are kept. If it isn't shown, comments between may be
        // unknown, and nothing is kept.
        return place < 0 ? CellViewModels() : shown.mid(place + 1);
    }
    return {};
}

QStringList idsIn(const CellViewModels& rows) {
    QStringList ids;
    for (const Row& row : rows)
        for (const auto& record : CommentBusiness::groupOf(*row))
            ids << record->commentId;
    return ids;
}
}

qsizetype placeOfComment(const ZQ50TableViewCellViewModel& row, const CellViewModels& rows) {
    const auto isIt = [&](const Row& other) {
        return commentOf(*other).commentId == commentOf(row).commentId;
    };
    const auto found = std::ranges::find_if(rows, isIt);
    return found == rows.end() ? -1 : found - rows.begin();
}

CellViewModels withNewComments(const CellViewModels& shown, const CellViewModels& newest) {
    CellViewModels rows;
    for (const Row& row : newest) {
        // For a new comment the place is -1, and value() then gives null.
        const Row before = shown.value(placeOfComment(*row, shown));
        if (before) row->likelyHeight = likelyHeightOf(*before);
        // An unfolded row stays as it is when the page brings the comment folded or with fewer
        // records, or its replies would fold up under the reader.
        rows << (before && isUnfolded(*before) && !isUnfolded(*row) ? before : row);
    }
    for (const Row& older : olderRows(shown, newest))
        if (placeOfComment(*older, newest) < 0) rows << older;
    // Replies count too, and so does order: one new reply or a moved comment makes it another
    // list.
    return idsIn(rows) == idsIn(shown) ? shown : rows;
}
