/*
 * Changes rows in place, without a new list from the source. Inserting and deleting both end in
 * replaceViewModelsInRange, which changes cellViewModels first and then tells the table. canEdit
 * guards every change to the list itself; the reload and update methods at the end keep the list
 * as it is and do without it.
 */
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"
#include "platform/core/Log.h"

// Changes of single rows.

namespace {
NSIndexPaths pathsOf(qsizetype first, qsizetype count) {
    NSIndexPaths paths;
    for (qsizetype row = first; row < first + count; row++)
        paths.append(NSIndexPath(0, row));
    return paths;
}
}

// places counts the positions allowed: the size for rows that exist, one more where the end counts
// too. With 3 rows, row 3 can be inserted but not deleted.
bool ZQ50TableViewProxy::canEdit(const NSIndexPath& path, qsizetype places) const {
    if (!path || !tableView) return false;
    if (!allowsRowEdits()) {
        LogError("A list with sections changes only by its source");
        return false;
    }
    if (path.row >= places) LogError("There is no row %1 among %2", path.row, cellViewModels.size());
    return path.row < places;
}

void ZQ50TableViewProxy::insertViewModel(const Row& row, const NSIndexPath& path) {
    if (row && path) replaceViewModelsInRange({path.row, 0}, {row});
}

void ZQ50TableViewProxy::deleteViewModelAtIndexPath(const NSIndexPath& path) {
    // Checked here as well, because the range check below would let the position after the last
    // row pass.
    if (canEdit(path, cellViewModels.size()))
        replaceViewModelsInRange({path.row, 1}, {}, UITableView::NoAnimation);
}

void ZQ50TableViewProxy::replaceViewModelsInRange(NSRange range, const CellViewModels& rows,
                                                  UITableView::RowAnimation animation) {
    if (!canEdit(NSIndexPath(0, range.location), cellViewModels.size() + 1)) return;
    registerNibForTableView(rows);
    // Cut to the rows that are there: of 5 rows, a range of 10 from row 3 removes 2.
    const qsizetype removed = std::clamp<qsizetype>(range.length, 0, cellViewModels.size() - range.location);
    const qsizetype added = rows.size();
    // Changed before the batch, so that numberOfRowsInSection already answers the new count when
    // the table asks.
    cellViewModels =
        cellViewModels.first(range.location) + rows + cellViewModels.mid(range.location + removed);
    tableView->performBatchUpdates([&] {
        tableView->deleteRows(pathsOf(range.location, removed), animation);
        tableView->insertRows(pathsOf(range.location, added), animation);
    });
}

void ZQ50TableViewProxy::replaceViewModel(const Row& row, const NSIndexPath& path, double delayReloadCell) {
    if (!row || !canEdit(path, cellViewModels.size())) return;
    registerNibForTableView({row});
    cellViewModels[path.row] = row;
    // By then the row may have moved or gone.
    const auto reload = [this, row] {
        updateViewModelAtIndexPath(NSIndexPath(0, cellViewModels.indexOf(row)));
    };
    if (delayReloadCell == 0) updateViewModelAtIndexPath({0, path.row});
    if (delayReloadCell > 0) mainQueueAfter(delayReloadCell, this, reload);
}

void ZQ50TableViewProxy::moveViewModel(const Row& row, const NSIndexPath& to) {
    if (!row) {
        LogWarning("warning ： ViewModel为nil");
        return;
    }
    const NSIndexPath from(0, cellViewModels.indexOf(row));
    if (!from || !canEdit(to, cellViewModels.size())) return;
    // The target is the place in the finished list: moving 1 to 3 turns A B C D into A C D B.
    cellViewModels.move(from.row, to.row);
    tableView->moveRow(from, {0, to.row});
}

void ZQ50TableViewProxy::reloadCellAtIndexPath(const NSIndexPath& path) {
    if (const Row row = viewModelAtIndexPath(path)) reloadCellAtIndexPath(path, row->model);
}

void ZQ50TableViewProxy::reloadCellAtIndexPath(const NSIndexPath& path, const QVariant& model) {
    const Row row = viewModelAtIndexPath(path);
    if (!row) return;
    row->model = model;
    // Marked before the reload, or the table would be given the old model's height.
    row->setDirty();
    updateViewModelAtIndexPath(path);
}

void ZQ50TableViewProxy::updateViewModelAtIndexPath(const NSIndexPath& path) {
    if (tableView && viewModelAtIndexPath(path)) tableView->reloadRows({path}, UITableView::NoAnimation);
}

void ZQ50TableViewProxy::updateCellAtIndexPath(const NSIndexPath& path) {
    const Row row = viewModelAtIndexPath(path);
    if (!row || !tableView) return;
    // Fills the shown cell directly, so no height is asked for. A row without a cell gets its
    // model later, in willDisplayCell.
    if (auto* cell = ZQ50TableViewCellProtocol::of(tableView->cellForRow(path))) cell->setModel(row->model);
}
