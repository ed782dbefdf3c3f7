/*
 * Lays out cells in a row or a column and keeps only those near the screen. cells and frames run
 * in parallel, one entry for each index, and an empty slot in cells means that the cell isn't
 * loaded. Every change of the data goes through rearrange, which alters the slots, measures all
 * frames again, shifts the offset and lets removeAndAddCellsIfNecessary fill the empty slots from
 * the data source. Cells that leave go through recycle into a pool, from which the data source can
 * take them again.
 */
#include "app/Reader/Grid/ZQGridView.h"

#include "platform/core/Log.h"
#include "platform/core/Queue.h"

#include <QScopedValueRollback>

namespace {
constexpr double replacingDuration = 0.2;

void reportMisuse(const QString& fault) { LogError("%1", fault); }
}

ZQGridView::ZQGridView(const QRectF& frame) : UIView(frame), scroller(make<ZQScrollView>(bounds())) {
    setClipsToBounds(true);
    scroller->setAutoresizingMask(FlexibleWidth | FlexibleHeight);
    scroller->showsHorizontalScrollIndicator = scroller->showsVerticalScrollIndicator = false;
    scroller->bounces = false;
    scroller->directionalLockEnabled = true;
    scroller->keyboardDismissMode = UIScrollView::DismissOnDrag;
    // Two fingers belong to the grid's own pinch recognizer below, so the scroller must neither
    // pan nor zoom with them.
    scroller->numberOfTouchesToIgnoreForPanGesture = 2;
    scroller->pinchGestureRecognizer()->setEnabled(false);
    scroller->setDelegate(this);
    addSubview(scroller);

    pinch = make<UIPinchGestureRecognizer>(this, [this](UIGestureRecognizer&) { handlePinch(); });
    pinch->setDelegate(this);
    addGestureRecognizer(pinch);
}

// The scroller is shared by reference and may outlive the grid, which it must not call any more.
ZQGridView::~ZQGridView() { scroller->setDelegate(nullptr); }

// Cells

Ref<ZQGridViewCell> ZQGridView::dequeueReusableCellWithIdentifier(const QString& identifier) {
    const Ref<ZQGridViewCell> cell = reuseableCells.take(identifier);
    // removeCellAtIndex hides a cell before it goes into the pool.
    if (cell) cell->setHidden(false);
    return cell;
}

int ZQGridView::indexOfCell(const ZQGridViewCell* cell) const {
    const auto found = std::ranges::find(cells, cell, &Ref<ZQGridViewCell>::get);
    // Null is ruled out, for the search would otherwise find the first empty slot.
    return cell && found != cells.end() ? int(found - cells.begin()) : NotFound;
}

QList<ZQGridViewCell*> ZQGridView::visibleCells() const {
    QList<ZQGridViewCell*> alive;
    for (const Ref<ZQGridViewCell>& cell : cells)
        if (cell) alive << cell.get();
    return alive;
}

ZQGridViewCell* ZQGridView::visibleCell() const {
    // After a jump the cell that was asked for counts, until the next scroll or until it is
    // recycled.
    if (jumpedCell) return jumpedCell;
    ZQGridViewCell* best = nullptr;
    double largest = 0;
    for (ZQGridViewCell* cell : visibleCells()) {
        const QRectF shown = cell->frame() & scroller->bounds();
        // Equal areas go to the later cell. Cells without any visible part count as well, so the
        // result is null only when no cell is loaded.
        if (shown.width() * shown.height() < largest) continue;
        largest = shown.width() * shown.height();
        best = cell;
    }
    return best;
}

void ZQGridView::removeAndAddCellsIfNecessary() {
    // The frames are still those from before the zoom and don't tell what is near.
    if (isZooming()) return;
    const double screen = isRow() ? width() : height(), offset = along(scroller->contentOffset());
    const auto isNear = [&](int index) {
        // One screen is kept ready on either side: at offset 1000 with a screen of 800, cells that
        // end after 200 and begin before 2600 stay.
        return along(frames[index].bottomRight()) > offset - screen &&
               along(frames[index].topLeft()) < offset + 2 * screen;
    };
    // Removal comes first, so that the data source can reuse these cells for the ones added below.
    for (int index = 0; index < cells.size(); ++index)
        if (cells[index] && !isNear(index)) recycle(std::exchange(cells[index], nullptr));
    for (int index = 0; index < cells.size(); ++index)
        if (!cells[index] && isNear(index)) addCell(index);
}

void ZQGridView::addCell(int index) {
    const Ref<ZQGridViewCell> cell = dataSource ? dataSource->gridViewCellForIndex(this, index) : nullptr;
    // The slot stays empty, so the data source is asked again at the next scroll.
    if (!cell) return reportMisuse("can not return a nil value for method [gridView: cellForIndex:]");
    // A reused cell still has its old frame, and inside the animation of an insertion or removal
    // it would fly in from there.
    UIView::performWithoutAnimation([&] { cell->setFrame(frames[index]); });
    scroller->addSubview(cell);
    cells[index] = cell;
}

void ZQGridView::recycle(const Ref<ZQGridViewCell>& cell) {
    if (!cell) return;
    // Nobody may hold on to a cell that will soon show other content at another index.
    for (QPointer<ZQGridViewCell>* known : {&jumpedCell, &draggedCell, &zoomStartCell})
        if (*known == cell.get()) known->clear();
    cell->prepareForReuse();
    cell->removeFromSuperview();
    // A cell without an identifier could never be asked for, so it is let go.
    if (!cell->reuseIdentifier.isEmpty()) reuseableCells.insert(cell->reuseIdentifier, cell);
}

void ZQGridView::dropCells(int first, int count) {
    for (const Ref<ZQGridViewCell>& cell : cells.mid(first, count))
        recycle(cell);
    cells.remove(first, count);
}

// Frames

void ZQGridView::measureCells() {
    frames.clear();
    QPointF origin;
    for (int index = 0; index < cells.size(); ++index) {
        // Asked for every index, loaded or not, at each change, so the delegate's answer should be
        // quick and mustn't need the cell.
        const QSizeF size = delegate ? delegate->gridViewSizeForCellAtIndex(this, index) : estimatedItemSize;
        frames << QRectF(origin, size);
        origin += isRow() ? QPointF(size.width() + itemSpacing, 0) : QPointF(0, size.height() + itemSpacing);
    }
}

// A row ends with its gap, so that its last page rests where the others do.
QSizeF ZQGridView::measureContent() const {
    // Never smaller than the view across, so that a narrow or empty grid still fills it.
    const QSizeF across = (estimatedItemSize * scale).expandedTo(size());
    if (frames.isEmpty()) return size();
    return isRow() ? QSizeF(frames.last().right() + itemSpacing, across.height())
                   : QSizeF(across.width(), frames.last().bottom());
}

void ZQGridView::layoutCells() {
    for (int index = 0; index < cells.size(); ++index)
        if (cells[index]) cells[index]->setFrame(frames[index]);
}

// The cell that was at the one index and is at the other one afterwards stays where it is on the screen.
void ZQGridView::rearrange(const std::function<void()>& change, int keptBefore, int keptAfter) {
    {
        const QScopedValueRollback rearranging(isRearranging, true);
        // An index out of range gives an empty frame at zero, so no special case is needed when
        // nothing is kept.
        const QPointF before = frames.value(keptBefore).topLeft();
        change();
        measureCells();
        layoutCells();
        // Two cells of 800 with gaps of 20 put in front move the kept one by 1640, and an offset
        // of 100 becomes 1740.
        const QPointF shift = frames.value(keptAfter).topLeft() - before;
        const QSizeF content = measureContent();
        scroller->setContentSize(content.expandedTo(scroller->contentSize())); // so that nothing is clamped
        scroller->setContentOffset(scroller->contentOffset() + shift);
        scroller->setContentSize(content);
    }
    // Only now do the new offset and the new frames agree on what is near.
    removeAndAddCellsIfNecessary();
}

// Changes

void ZQGridView::reloadData() {
    rearrange([this] {
        dropCells(0, int(cells.size()));
        cells.resize(dataSource ? dataSource->numberOfCellsInGridView(this) : 0);
    });
}

void ZQGridView::loadFrontData(int count) {
    // The new slots are empty; what was the first cell is now at count and keeps its place.
    if (count > 0) rearrange([&] { cells.insert(0, count, nullptr); }, 0, count);
}

void ZQGridView::loadBackData(int count) {
    if (count > 0) rearrange([&] { cells.resize(cells.size() + count); });
}

void ZQGridView::removeFrontData(int count) {
    // More than there are means all of them: 5 of 3 removes 3.
    count = std::min(count, int(cells.size()));
    if (count > 0) rearrange([&] { dropCells(0, count); }, count, 0);
}

void ZQGridView::removeBackData(int count) {
    count = std::min(count, int(cells.size()));
    if (count > 0) rearrange([&] { dropCells(int(cells.size()) - count, count); });
}

void ZQGridView::reloadCellAtIndex(int index) {
    if (index < 0 || index >= cells.size()) return reportMisuse("index is illegal");
    // An emptied slot makes the data source supply the cell again, and its size is measured anew.
    rearrange([&] { recycle(std::exchange(cells[index], nullptr)); });
}

void ZQGridView::insertCellAtIndex(int index) {
    // An index equal to the size is allowed and appends.
    if (index < 0 || index > cells.size())
        return reportMisuse("can not insert an object to an illegal index");
    UIView::animate(replacingDuration, [&] { rearrange([&] { cells.insert(index, nullptr); }); });
}

void ZQGridView::removeCellAtIndex(int index, const Ref<CAAnimation>& animation) {
    if (index < 0 || index >= cells.size()) return;
    const Ref<ZQGridViewCell> cell = cells[index];
    // The slot goes at once and the others close up, while the local reference keeps the cell
    // alive for its own animation.
    UIView::animate(replacingDuration, [&] { rearrange([&] { cells.removeAt(index); }); });
    if (!cell || !animation) return recycle(cell);
    cell->layer()->addAnimation(animation);
    // Slightly before the animation ends, 0.25 seconds for one of 0.3, so that the cell is hidden
    // before it can flash up in its unanimated look. Shorter ones than 0.05 wait for nothing.
    mainQueueAfter(std::max(0.0, animation->duration - 0.05), this, [this, cell] {
        cell->layer()->removeAllAnimations();
        cell->setHidden(true);
        recycle(cell);
    });
}

#include "moc_ZQGridView.cpp"
#include "moc_ZQGridViewDelegate.cpp"
