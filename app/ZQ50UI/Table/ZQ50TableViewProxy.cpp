/*
 * Feeds a table from a stream of row lists. Each list arrives in deliver on the main thread, which
 * updates cellViewModels and reloads the table; the table then calls back for counts, heights and
 * cells. cellForRow prepares a cell with its row and commands, but the model goes in only in
 * willDisplayCell. A measured height is kept in the row until it is marked dirty. Taps and
 * scrolling go out through commands, the delegate and the signals of signalForSelector.
 */
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"

#include "app/ZQ50UI/Table/LikelyHeights.h"
#include "app/ZQFramework/Category/NSArraySafe.h"
#include "platform/ui/UINib.h"

namespace {
std::optional<double> fixedHeight(const UITableView& table, const ZQ50TableViewCellProtocol* cell) {
    if (!cell || cell->cellHeight == 0) return {};
    // A cellHeight of 44 in a table with separators of 0.5 gives rows of 44.5.
    return cell->cellHeight + table.separatorThickness();
}

void send(const Ref<Command>& command, int number, const Ref<UITableViewCell>& cell,
          const NSIndexPath& path) {
    if (command) command->execute(QVariant::fromValue(Tuple::of(cell, number, cell, path)));
}
}

ZQ50TableViewProxy::ZQ50TableViewProxy(UITableView* tableView, const Source& sourceSignal,
                                       double estimatedHeight, const Ref<Command>& cellSelectedCommand)
    : tableView(tableView), estimatedHeight(estimatedHeight), cellSelectedCommand(cellSelectedCommand) {
    if (tableView) {
        tableView->setDelegate(this);
        tableView->setDataSource(this);
    }
    // Comes last, as a list may arrive within this call. While the constructor runs, resetData and
    // calculateSections are this class's own, not a subclass's.
    follow(sourceSignal);
}

ZQ50TableViewProxy::~ZQ50TableViewProxy() { LogVerbose("%1(%2)", className(), static_cast<void*>(this)); }

void ZQ50TableViewProxy::follow(const Source& sourceSignal) {
    sourceSignal.onMainThread().subscribe(this, [this](const CellViewModels& rows) { deliver(rows); });
}

void ZQ50TableViewProxy::deliver(const CellViewModels& rows) {
    // Kept from before the reset, as the heights of the old rows are needed below.
    const CellViewModels before = cellViewModels;
    // The exchange stands first so that a reset is used up even when showsWholeLists is set;
    // otherwise it would stay pending.
    if (std::exchange(needResetData, false) || showsWholeLists) resetData();
    cellViewModels.append(rows);
    // Must come before expectHeightsOf, which dereferences each row it compares.
    cellViewModels.removeAll(nullptr);
    expectHeightsOf(before, cellViewModels);
    calculateSections();
    // The table needs the layout files before the reload makes it ask for cells.
    registerNibForTableView(rows);
    if (tableView) tableView->reloadData();
    setIsFinishedRefreshData(true);
}

void ZQ50TableViewProxy::resetData() { cellViewModels.clear(); }

void ZQ50TableViewProxy::registerNibForTableView(const CellViewModels& rows) {
    for (const Row& row : rows) {
        // The pair counts, not the file alone: one file under two identifiers is registered for
        // each.
        if (!row || row->nib.isEmpty() || registeredNibs.contains({row->nib, row->reuseIdentifier})) continue;
        registeredNibs.insert({row->nib, row->reuseIdentifier});
        if (tableView && UINib::exists(row->nib)) tableView->registerNib(row->nib, row->reuseIdentifier);
    }
}

ZQ50TableViewProxy::Row ZQ50TableViewProxy::viewModelAtIndexPath(const NSIndexPath& path) const {
    // The list is flat, so the section is ignored.
    return at_s(cellViewModels, path.row);
}

Signal<Tuple> ZQ50TableViewProxy::signalForSelector(Selector selector) {
    // A subject exists from the first request on; announce skips a selector that nobody has asked
    // for.
    return subjects.try_emplace(selector, this).first->second.signal();
}

int ZQ50TableViewProxy::numberOfRowsInSection(UITableView*, int) { return cellViewModels.size(); }

Ref<UITableViewCell> ZQ50TableViewProxy::cellForRow(UITableView* table, const NSIndexPath& path) {
    const Row row = viewModelAtIndexPath(path);
    if (!row) return nullptr;
    Ref<UITableViewCell> cell = table->dequeueReusableCell(row->reuseIdentifier);
    if (!cell) {
        LogError("can not dequeue cell for reuse identifier:%1", row->reuseIdentifier);
        cell = make<UITableViewCell>();
    }
    cell->selectionStyle = UITableViewCell::SelectionNone;
    ZQ50TableViewCellProtocol* bound = ZQ50TableViewCellProtocol::of(cell.get());
    // A fixed height of the cell's class replaces even one that was given when the row was made.
    row->height = fixedHeight(*table, bound).value_or(row->height);
    row->setProxy(this);
    row->setIndexPath(path);
    if (!bound) return cell;
    // A cell from the reuse queue still carries its former row's values, so each is set anew.
    bound->selectedCommand = cellSelectedCommand;
    bound->willDisplayCommand = cellWillDisplayCommand;
    bound->setSep_visible(row->sep_visible);
    bound->viewModel = row;
    return cell;
}

double ZQ50TableViewProxy::heightForRow(UITableView* table, const NSIndexPath& path) {
    const Row row = viewModelAtIndexPath(path);
    // If measuring fails the height stays unknown: an estimate is answered now, and the next call
    // measures again.
    if (row && row->height == row->unknownHeight) row->height = measure(*table, *row);
    return estimatedHeightForRow(table, path);
}

double ZQ50TableViewProxy::measure(UITableView& table, const ZQ50TableViewCellViewModel& row) const {
    UITableViewCell* cell = table.templateCell(row.reuseIdentifier);
    // Constraints can't be resolved without a width, so the height stays unknown instead of being
    // stored wrongly.
    if (!cell || table.width() <= 0) return row.unknownHeight;
    ZQ50TableViewCellProtocol* bound = ZQ50TableViewCellProtocol::of(cell);
    if (const auto height = fixedHeight(table, bound)) return *height;
    // Set before setModel, so that the cell can tell measuring from being shown.
    if (bound) bound->isTemplateLayoutCell = true;
    return table.heightOfTemplateCell(row.reuseIdentifier, [&](UITableViewCell&) {
        if (bound) bound->setModel(row.model);
    });
}

double ZQ50TableViewProxy::estimatedHeightForRow(UITableView*, const NSIndexPath& path) {
    const Row row = viewModelAtIndexPath(path);
    const double height = row ? likelyHeightOf(*row) : -1;
    // A row with no height but a likely one of 80 answers 80; with neither, it gets the proxy's
    // estimate.
    return height >= 0 ? height : estimatedHeight;
}

bool ZQ50TableViewProxy::shouldHighlightRow(UITableView*, const NSIndexPath& path) {
    const Row row = viewModelAtIndexPath(path);
    return row && !row->isStill;
}

void ZQ50TableViewProxy::didSelectRow(UITableView* table, const NSIndexPath& path) {
    // Without a bound cell no command runs, but the rows are still deselected and the signal is
    // sent.
    UITableViewCell* cell = table->cellForRow(path);
    if (const auto* bound = ZQ50TableViewCellProtocol::of(cell))
        send(bound->selectedCommand, CellEvent::Selected, cell, path);
    // The page may have moved the row meanwhile.
    for (const NSIndexPath& selected : NSIndexPaths(table->indexPathsForSelectedRows()))
        table->deselectRow(selected, true);
    announce(DidSelectRow, table, path);
}

void ZQ50TableViewProxy::willDisplayCell(UITableView* table, UITableViewCell* cell, const NSIndexPath& path) {
    if (auto* bound = ZQ50TableViewCellProtocol::of(cell)) {
        // The command runs before the row is looked up and its model set, so what it changes in
        // the row is shown at once.
        send(bound->willDisplayCommand, CellEvent::WillDisplay, cell, path);
        if (const Row row = viewModelAtIndexPath(path)) bound->setModel(row->model);
    }
    announce(WillDisplayCell, table, cell, path);
}

void ZQ50TableViewProxy::scrollViewDidScroll(UIScrollView* view) {
    // The delegate hears of it before the signal does, here and in the three methods below.
    if (delegate) delegate->scrollViewDidScroll(view);
    announce(DidScroll, view);
}

void ZQ50TableViewProxy::scrollViewWillBeginDragging(UIScrollView* view) {
    if (delegate) delegate->scrollViewWillBeginDragging(view);
    announce(WillBeginDragging, view);
}

void ZQ50TableViewProxy::scrollViewDidEndDragging(UIScrollView* view, bool willDecelerate) {
    if (delegate) delegate->scrollViewDidEndDragging(view, willDecelerate);
    announce(DidEndDragging, view, willDecelerate);
}

void ZQ50TableViewProxy::scrollViewDidEndDecelerating(UIScrollView* view) {
    if (delegate) delegate->scrollViewDidEndDecelerating(view);
    announce(DidEndDecelerating, view);
}

#include "moc_ZQ50TableViewProxy.cpp"
