#include "platform/core/Log.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/lists/TableArrivals.h"

// Rows that come, go and move while the table is in sight.

namespace {
constexpr double rowsDuration = 0.3;

template <typename List>
void add(QSet<typename List::value_type>& set, const List& list) {
    for (const auto& entry : list)
        set.insert(entry);
}
}

void UITableView::beginUpdates() {
    if (openUpdates++ == 0) pendingAnimation = NoAnimation;
}

void UITableView::endUpdates() {
    if (openUpdates == 0 || --openUpdates > 0) return;
    const ListChanges changes = std::exchange(pending, {});
    showChanges(changes);
}

void UITableView::performBatchUpdates(const std::function<void()>& updates, const Completion& completion) {
    beginUpdates();
    if (updates) updates();
    pendingCompletion = completion;
    endUpdates();
}

void UITableView::change(RowAnimation animation, const std::function<void()>& note) {
    beginUpdates();
    if (animation != NoAnimation) pendingAnimation = animation;
    note();
    endUpdates();
}

void UITableView::insertRows(const NSIndexPaths& paths, RowAnimation animation) {
    change(animation, [&] { add(pending.inserted, paths); });
}
void UITableView::deleteRows(const NSIndexPaths& paths, RowAnimation animation) {
    change(animation, [&] { add(pending.deleted, paths); });
}
void UITableView::reloadRows(const NSIndexPaths& paths, RowAnimation animation) {
    change(animation, [&] { add(pending.reloaded, paths); });
}
void UITableView::moveRow(const NSIndexPath& from, const NSIndexPath& to) {
    change(Automatic, [&] { pending.moved.insert(from, to); });
}
void UITableView::insertSections(const QList<int>& sections, RowAnimation animation) {
    change(animation, [&] { add(pending.insertedSections, sections); });
}
void UITableView::deleteSections(const QList<int>& sections, RowAnimation animation) {
    change(animation, [&] { add(pending.deletedSections, sections); });
}
void UITableView::reloadSections(const QList<int>& sections, RowAnimation animation) {
    change(animation, [&] { add(pending.reloadedSections, sections); });
}

void UITableView::showChanges(ListChanges changes) {
    const Completion completion = std::exchange(pendingCompletion, nullptr);
    const TableRows before = rows;
    QString fault;
    bool isClear = isLoaded && !isLayingOut; // else all is loaded anew with the next layout
    if (isClear) {
        load();
        isClear = changes.arrange(before.rowCounts(), rows.rowCounts(), fault);
        if (!isClear) LogError("The table was told of changes that its data have not seen: %1", fault);
    }
    if (!isClear) {
        reloadData();
        if (completion) completion(true);
        return;
    }

    keepMeasures(changes, before);
    NSIndexPaths inSight;
    for (const auto& [old, cell] : cells)
        if (const NSIndexPath path = changes.newPath(old)) inSight << path;
    const QList<Ref<UITableViewCell>> departing = placeCellsAnew(changes);
    // Without any change the heights may have changed, which is shown too.
    const RowAnimation animation = changes.isEmpty() ? Automatic : pendingAnimation;
    Arrivals coming{changes, animation};
    const auto show = [&] {
        isLayingOut = true;
        arrivals = &coming;
        // At once, or else the first one, of which only the end may be in sight, would move away the rest.
        for (const NSIndexPath& path : inSight)
            if (isLoaded && !rows.isMeasured(path)) measure(path);
        layOutRows();
        arrivals = nullptr;
        isLayingOut = false;
        for (const Ref<UITableViewCell>& cell : departing) {
            cell->setFrame(Arrivals::away(cell->frame(), animation));
            cell->setAlpha(0);
        }
    };
    const auto end = [departing, completion](bool finished) {
        for (const Ref<UITableViewCell>& cell : departing)
            cell->removeFromSuperview();
        if (completion) completion(finished);
    };
    if (animation != NoAnimation && window())
        return animate(rowsDuration, 0, AllowUserInteraction, show, end);
    performWithoutAnimation(show);
    end(true);
}

// Rows out of sight keep the heights that were found; those in sight are measured again.
void UITableView::keepMeasures(const ListChanges& changes, const TableRows& before) {
    if (rows.areAllMeasured()) return;
    for (int section = 0; section < before.sectionCount(); ++section) {
        for (int row = 0; row < before.rowCount(section); ++row) {
            const NSIndexPath old(section, row);
            if (!before.isMeasured(old) || cells.count(old) || changes.isReloaded(old)) continue;
            if (const NSIndexPath path = changes.newPath(old)) rows.measure(path, before.height(old));
        }
    }
}

// Cells go to their rows' new places. Answers those whose rows have gone.
QList<Ref<UITableViewCell>> UITableView::placeCellsAnew(const ListChanges& changes) {
    QList<Ref<UITableViewCell>> departing;
    for (const auto& [old, cell] : std::exchange(cells, {})) {
        const NSIndexPath path = changes.isReloaded(old) ? NSIndexPath() : changes.newPath(old);
        if (path) {
            cells[path] = cell;
        } else if (pendingAnimation == NoAnimation) {
            retire(old, cell);
        } else {
            departing.append(cell);
            insertSubview(cell, background ? 1 : 0);
            asked().didEndDisplayingCell(this, cell.get(), old);
        }
    }
    for (const auto& [place, view] : std::exchange(sectionViews, {})) {
        const int section = changes.isReloaded(place) ? -1 : changes.newSection(place.section);
        if (section < 0)
            retireSectionView(view);
        else
            sectionViews[place.row < 0 ? NSIndexPath(section, -1) : rows.footerOf(section)] = view;
    }
    NSIndexPaths selected;
    for (const NSIndexPath& old : std::as_const(selection)) {
        if (const NSIndexPath path = changes.newPath(old)) selected.append(path);
    }
    selection = selected;
    return departing;
}
