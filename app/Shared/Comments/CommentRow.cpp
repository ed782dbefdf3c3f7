/*
 * Finds a comment's row by the comment's id and changes the records it holds, the comment first
 * and its replies after it. Nothing remembers an index: each operation searches the proxy anew
 * through path(), and does nothing once the row or the table has gone. Changes are made on a group
 * and handed back through setGroup, which reloads the cell.
 */
#include "app/Shared/Comments/CommentRow.h"

namespace {
// Counts the comment itself, so folding begins at nine replies. A group of nine records is neither
// folded nor unfolded, whatever bShowMore says.
constexpr int foldedFrom = 10; // records
}

CommentRow CommentRow::of(const ZQ50TableViewCellViewModel& row) {
    const CommentGroup group = CommentBusiness::groupOf(row);
    return {row.proxy(), group.isEmpty() ? QString() : group.first()->commentId};
}

NSIndexPath CommentRow::path() const {
    // The proxy is a QPointer and becomes null with the table. Rows without a comment have an
    // empty group and are passed over.
    for (int index = 0; proxy && index < proxy->cellViewModels.size(); index++) {
        const CommentGroup group = CommentBusiness::groupOf(*proxy->cellViewModels[index]);
        if (!group.isEmpty() && group.first()->commentId == commentId) return {0, index};
    }
    return {};
}

CommentGroup CommentRow::group() const {
    return path() ? CommentBusiness::groupOf(*proxy->viewModelAtIndexPath(path())) : CommentGroup();
}

void CommentRow::setGroup(const CommentGroup& group) const {
    if (path()) proxy->reloadCellAtIndexPath(path(), QVariant::fromValue(group));
}

bool CommentRow::isFolded(const CommentGroup& group) {
    return group.size() >= foldedFrom && group.first()->bShowMore;
}

bool CommentRow::isUnfolded(const CommentGroup& group) {
    return group.size() >= foldedFrom && !group.first()->bShowMore;
}

void CommentRow::addReply(const Ref<CommentListItemModel>& reply) const {
    CommentGroup records = group();
    if (records.isEmpty()) return;
    records.first()->bShowMore = false;
    // A reply that is already listed is taken out first, so it ends up once, at the end.
    records.removeIf([&](const auto& record) { return record->commentId == reply->commentId; });
    setGroup(records << reply);
}

void CommentRow::scrollToLastReply() const {
    if (!path()) return;
    constexpr double lastLines = 60;
    const QRectF row = proxy->tableView->rectForRow(path());
    proxy->tableView->scrollRectToVisible({0, row.bottom() - lastLines, row.width(), lastLines}, true);
}

void CommentRow::removeReply(const QString& replyId) const {
    CommentGroup records = group();
    // For a row that has gone the group is empty, and setGroup then does nothing.
    records.removeIf([&](const auto& record) { return record->commentId == replyId; });
    setGroup(records);
}

CommentGroup CommentRow::unfolded(CommentGroup records, const CommentGroup& replies) {
    // The records must not be empty: the first is the comment, whose flags the added replies take
    // over.
    const Ref<CommentListItemModel> comment = records.first();
    for (const Ref<CommentListItemModel>& reply : replies) {
        const auto isSame = [&](const auto& record) { return record->commentId == reply->commentId; };
        if (std::ranges::any_of(records, isSame)) continue;
        reply->isPostCreator = comment->isPostCreator;
        reply->isHaveAllPermission = comment->isHaveAllPermission;
        reply->isHaveNoPermission = comment->isHaveNoPermission;
        records << reply;
    }
    // One that was written here stands at the end, before older ones have come.
    std::stable_sort(records.begin() + 1, records.end(), [](const auto& one, const auto& other) {
        // Dates are text and are compared as numbers, since as text "10" would come before "9".
        // Sorting starts after the first record, so the comment stays at the head whatever its
        // date.
        return one->createDate.toDouble() < other->createDate.toDouble();
    });
    comment->bShowMore = false;
    return records;
}

void CommentRow::unfold(const CommentGroup& replies) const {
    if (path()) setGroup(unfolded(group(), replies));
}

void CommentRow::moveToTop() const {
    if (!path()) return;
    NSIndexPath top(0, 0);
    // Skips the rows before the comments: with two of them, top stops at row 2. The loop ends
    // because path() has just found a row with a comment.
    while (CommentBusiness::groupOf(*proxy->viewModelAtIndexPath(top)).isEmpty())
        top.row++;
    proxy->moveViewModel(proxy->viewModelAtIndexPath(path()), top);
    proxy->tableView->scrollToRow(top, UITableView::ScrollMiddle, true);
}

void CommentRow::remove() const {
    if (path()) proxy->deleteViewModelAtIndexPath(path());
}
