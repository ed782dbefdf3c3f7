/*
 * Turns the scroll position into views: a layout pass retires rows out of sight, measures those
 * about to show, sets the content size, then places cells and section views. Retired views go back
 * to the pool at once but stay in the tree until the pass ends, so one that is used again needn't
 * leave and return. The data source and delegate are called in the middle of this and may cause
 * the data to be unloaded, so the steps test isLoaded and stop early.
 */
#include "platform/core/Log.h"
#include "platform/ui/Look.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/lists/TableArrivals.h"

#include <cmath>

// What of a table is in sight: its cells and section headers, and how they are used again.

void UITableView::layoutSubviews() {
    // A layout asked for while this one runs returns here, so the maps don't change under the
    // loops that walk them.
    if (isLayingOut) return;
    if (!dataSource_ && rows.sectionCount() > 0) forgetCells(); // it has gone
    loadIfNeeded();
    isLayingOut = true;
    layOutRows();
    isLayingOut = false;
    if (!isLoaded) setNeedsLayout(); // the data have changed meanwhile
    UIScrollView::layoutSubviews();
}

void UITableView::layOutRows() {
    // Rows are retired first, so that their cells are in the pool before measuring asks the data
    // source for more. Measuring and the new content size can both move the offset, which is why
    // rows are retired a second time before the rest are shown.
    retireRowsOutOfSight();
    measureRowsAt(contentOffset().y());
    layOutEnds();
    measureRowsAt(contentOffset().y()); // a shorter content may have moved
    retireRowsOutOfSight();
    showRows();
    showSectionViews();
    removeRetired();
}

// What lies above and below the rows, and how large all of it is.
void UITableView::layOutEnds() {
    if (!isLoaded) return;
    const double top = rowsTop();
    if (background) background->setFrame(bounds());
    if (tableHeader) tableHeader->setFrame({0, 0, width(), top});
    const double below = tableFooter ? tableFooter->height() : 0;
    if (tableFooter) tableFooter->setFrame({0, top + rows.total(), width(), below});
    // Taking the side insets off leaves nothing to scroll sideways: a width of 320 with insets of
    // 10 gives content 300 wide.
    const UIEdgeInsets& inset = contentInset();
    setContentSize({width() - inset.left() - inset.right(), top + rows.total() + below});
}

// --- rows

void UITableView::forgetCells() {
    isLoaded = false;
    // The map is emptied before the loop, so a delegate that calls back from didEndDisplayingCell
    // finds none of these cells in it.
    for (const auto& [path, cell] : std::exchange(cells, {}))
        retire(path, cell);
    for (const auto& [place, view] : std::exchange(sectionViews, {}))
        retireSectionView(view);
    setNeedsLayout();
}

// The caller takes the cell out of the map beforehand, because removeRetired leaves a view in the
// tree if it finds it there.
void UITableView::retire(const NSIndexPath& path, const Ref<UITableViewCell>& cell) {
    pool.giveBack(cell->reuseIdentifier(), cell);
    retired.append(cell);
    asked().didEndDisplayingCell(this, cell.get(), path);
}

void UITableView::retireRowsOutOfSight() {
    const double top = bounds().top(), bottom = bounds().bottom();
    for (auto shown = cells.begin(); shown != cells.end();) {
        // These are copies, since erase destroys the entry they come from.
        const auto [path, cell] = *shown;
        // A row that the data no longer have, or one without height, gets an empty rectangle and
        // counts as out of sight. With 0 to 480 in sight, a row from -44 to 0 goes and one from
        // -43 to 1 stays.
        const QRectF rect = rows.contains(path) ? rectOf(path) : QRectF();
        if (!rect.isEmpty() && rect.bottom() > top && rect.top() < bottom) {
            ++shown;
            continue;
        }
        shown = cells.erase(shown);
        retire(path, cell);
    }
}

// Retired views that no row has taken leave the tree.
void UITableView::removeRetired() {
    // Cells that were made for measuring and that no row took in this pass go back too.
    for (const Ref<UITableViewCell>& cell : std::as_const(measuredCells))
        pool.giveBack(cell->reuseIdentifier(), cell);
    measuredCells.clear();
    for (const Ref<UIView>& view : std::exchange(retired, {})) {
        const auto isView = [&view](const auto& shown) { return shown.second == view; };
        const bool isShown = std::any_of(cells.begin(), cells.end(), isView) ||
                             std::any_of(sectionViews.begin(), sectionViews.end(), isView);
        if (!isShown && view->superview() == this) view->removeFromSuperview();
    }
}

// Finds the first row in sight whose height is still an estimate, passing over headers and
// footers; an empty path ends the loop in measureRowsAt. At offset 100, with 60 above the rows and
// a height of 480, it searches from 40 to 520.
NSIndexPath UITableView::firstUnmeasured(double offset) const {
    if (rows.areAllMeasured()) return {};
    const double top = offset - rowsTop(), bottom = top + height();
    NSIndexPath path = rows.at(top);
    while (path.section >= 0 && rows.start(path) < bottom) {
        if (rows.isRow(path) && !rows.isMeasured(path)) return path;
        path = rows.after(path);
    }
    return {};
}

// Rows that turn out higher or lower than estimated don't move what is in sight below them.
void UITableView::measureRowsAt(double offset) {
    const NSIndexPath inSight = cells.empty() ? NSIndexPath() : cells.begin()->first;
    while (const NSIndexPath path = firstUnmeasured(offset)) {
        const QPointF change(0, measure(path));
        if (!isLoaded) return;
        // A row before the first shown cell would push that cell along, so the content is shifted
        // by the same amount. If measure returns 16, the next search starts 16 lower.
        if (inSight && path < inSight) {
            shiftContent(change);
            offset += change.y();
        } else if (scrollGoal && path < scrollGoal) {
            shiftGoal(change);
        }
    }
}

// A height of zero or more from the delegate stands. A negative one means the cell is asked what
// it needs at the table's width; a cell made for this waits in measuredCells, where makeCell takes
// it instead of asking the data source twice.
double UITableView::measure(const NSIndexPath& path) {
    double height = asked().heightForRow(this, path);
    if (height < 0) {
        Ref<UITableViewCell> cell = cellForRow(path);
        if (!cell) cell = measuredCells[path] = makeCell(path);
        // Rounded up to half a point before the line is added: 43.2 becomes 43.5.
        height = std::ceil(cell->fittingHeight(width()) * 2) / 2 + separatorThickness();
    }
    return isLoaded ? rows.measure(path, height) : 0;
}

void UITableView::showRows() {
    const double bottom = bounds().bottom() - rowsTop();
    NSIndexPath path = rows.at(bounds().top() - rowsTop());
    while (isLoaded && path.section >= 0 && rows.start(path) < bottom) {
        if (rows.isRow(path) && rows.height(path) > 0) showCell(path);
        path = rows.after(path);
    }
}

Ref<UITableViewCell> UITableView::makeCell(const NSIndexPath& path) {
    if (measuredCells.contains(path)) return measuredCells.take(path);
    Ref<UITableViewCell> cell = dataSource_ ? dataSource_->cellForRow(this, path) : nullptr;
    if (!cell) {
        LogError("There is no cell for row %1 of section %2", path.row, path.section);
        cell = make<UITableViewCell>();
    }
    // A cell used before may still carry the state of another row, so it is set afresh without
    // animation.
    if (cell->isEditing() != editing) cell->setEditing(editing, false);
    cell->setHighlighted(false, false);
    cell->setSelected(selection.contains(path), false);
    return cell;
}

void UITableView::showCell(const NSIndexPath& path) {
    const QRectF frame = rectOf(path);
    if (const Ref<UITableViewCell> cell = cellForRow(path)) {
        // Read before the cell moves: one at 100 that goes to 144 leaves a shift of -44.
        if (arrivals) arrivals->shift = cell->y() - frame.y();
        separate(*cell, path);
        return cell->setFrame(frame);
    }
    const Ref<UITableViewCell> cell = makeCell(path);
    if (!isLoaded) return;
    cells[path] = cell;
    performWithoutAnimation([&] {
        cell->setFrame(arrivals ? arrivals->startOf(path, frame) : frame);
        separate(*cell, path);
        // A row lies above the next one, which may begin in the pixel of this one's line.
        const auto next = cells.upper_bound(path);
        // The last row shown goes to the bottom of the stack, or to index 1 when the background is
        // beneath it.
        if (next == cells.end())
            insertSubview(cell, background ? 1 : 0);
        else
            insertSubviewAbove(cell, next->second.get());
        asked().willDisplayCell(this, cell.get(), path);
        if (!arrivals) return;
        // Laid out while animation is off, so the contents don't move by themselves inside the
        // arriving cell.
        cell->layoutIfNeeded();
        if (arrivals->fadesIn(path)) cell->setAlpha(0);
    });
    if (!arrivals) return;
    // Set outside the block, so that a surrounding animation carries the cell from its starting
    // frame to this one.
    cell->setFrame(frame);
    if (arrivals->fadesIn(path)) cell->setAlpha(1);
}

void UITableView::separate(UITableViewCell& cell, const NSIndexPath& path) const {
    const bool endsGroup = style_ == Grouped && path.row == rows.rowCount(path.section) - 1;
    const QColor color = separatorStyle_ == SeparatorNone || endsGroup ? QColor() : separatorColor_;
    cell.setSeparator({color, separatorInset_.left(), separatorInset_.right(), separatorThickness()});
}

// --- section headers and footers

void UITableView::showSectionViews() {
    if (!isLoaded) return;
    const double top = rowsTop(), shownTop = contentOffset().y() + contentInset().top();
    const double shownBottom = bounds().bottom() - contentInset().bottom();
    const int first = rows.at(bounds().top() - top).section;
    const int last = rows.at(bounds().bottom() - top).section;
    for (auto shown = sectionViews.begin(); shown != sectionViews.end();) {
        const int section = shown->first.section;
        const Ref<UIView> view = shown->second;
        // The iterator moves on and the view is copied before the entry goes.
        shown = section < first || section > last ? sectionViews.erase(shown) : std::next(shown);
        if (section < first || section > last) retireSectionView(view);
    }
    for (int section = std::max(0, first); section <= last; ++section) {
        const NSIndexPath header(section, -1), footer = rows.footerOf(section);
        QRectF above = rectOf(header), below = rectOf(footer);
        if (style_ == Plain) {
            // A header sticks to the top in sight until the end of its section pushes it away. If
            // it is 20 high at 100 and the section ends at 500, a shownTop of 300 puts it at 300
            // and one of 490 puts it at 480. The inner max keeps the limits of clamp in order.
            const double lowest = below.bottom() - above.height(), highest = above.top();
            above.moveTop(std::clamp(shownTop, highest, std::max(highest, lowest)));
            // A footer sticks to the bottom in the same way, but rises no higher than the end of
            // its header. One 20 high that starts at 480 stands at 380 when shownBottom is 400.
            const double start = below.top(), least = std::min(start, rectOf(header).bottom());
            below.moveTop(std::clamp(shownBottom - below.height(), least, start));
        }
        showSectionView(header, above.top());
        showSectionView(footer, below.top());
        if (!isLoaded) return;
    }
}

void UITableView::showSectionView(const NSIndexPath& place, double y) {
    if (rows.height(place) <= 0) return;
    auto shown = sectionViews.find(place);
    const bool isNew = shown == sectionViews.end();
    if (isNew) {
        const Ref<UIView> made = makeSectionView(place);
        if (!isLoaded) return;
        // A null view is stored as well, so the delegate isn't asked again in each pass while the
        // section is in sight.
        shown = sectionViews.emplace(place, made).first;
    }
    const Ref<UIView>& view = shown->second;
    if (!view) return;
    const QRectF frame(0, y, width(), rows.height(place));
    if (isNew) {
        performWithoutAnimation([&] { view->setFrame(frame); });
        if (view->superview() != this) addSubview(view);
    }
    view->setFrame(frame);
}

Ref<UIView> UITableView::makeSectionView(const NSIndexPath& place) {
    const bool isHeader = place.row < 0;
    const Ref<UIView> view = isHeader ? asked().viewForHeaderInSection(this, place.section)
                                      : asked().viewForFooterInSection(this, place.section);
    if (view || !dataSource_) return view;
    const QString title = isHeader ? dataSource_->titleForHeaderInSection(this, place.section)
                                   : dataSource_->titleForFooterInSection(this, place.section);
    if (title.isEmpty()) return nullptr;
    auto titled = make<UITableViewHeaderFooterView>();
    titled->textLabel()->setText(title);
    // Rows pass beneath a header that sticks, so it needs a background.
    if (style_ == Plain) titled->setBackgroundColor(Look::background());
    return titled;
}

void UITableView::retireSectionView(const Ref<UIView>& view) {
    if (!view) return;
    // Views of other classes have no identifier to be filed under and only leave the tree.
    if (auto* reusable = qobject_cast<UITableViewHeaderFooterView*>(view.get()))
        pool.giveBack(reusable->reuseIdentifier(), view);
    retired.append(view);
}
