/*
 * Shows the items of a data source by asking the layout which elements lie within the bounds and
 * keeping views for those alone. A change of data clears isLoaded and asks for a layout pass; the
 * pass loads the counts, lets the layout prepare, and then matches the views it has against the
 * elements now in sight. Views that fall out go to the pool at once but leave the tree at the end
 * of the pass, so that another item can take them over in place. The data source and the delegate
 * may call back in the midst of this, which is why the flags are set early and tested again after
 * such calls. Presses arrive from the cells and become changes of the selection.
 */
#include "platform/ui/UICollectionView.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/ui/lists/RowPress.h"

REGISTER_CLASS(UICollectionView)

UICollectionView::UICollectionView(const QRectF& frame, const Ref<UICollectionViewLayout>& newLayout)
    : UIScrollView(frame), layout(newLayout) {
    // The layout points back at its collection. As others may hold the layout too, the destructor
    // and setCollectionViewLayout clear this pointer when the two part.
    layout->view = this;
    // The recogniser asks through this function whether a cell is pressed. pressed is a QPointer,
    // so the answer turns to false by itself if the cell is destroyed.
    addGestureRecognizer(make<RowPress>([this] { return bool(pressed); }));
    connect(this, &UIScrollView::contentInsetChanged, this, [this] { layout->invalidateLayout(); });
}

UICollectionView::~UICollectionView() { layout->view = nullptr; }

// Gives a delegate with the default answers when none is set or the weak reference has lapsed, so
// callers need no test for null. Ask anew for each event rather than keeping the result.
UICollectionViewDelegate& UICollectionView::asked() const {
    static UICollectionViewDelegate nobody;
    return delegate_ ? *delegate_.get() : nobody;
}

// --- what is set

void UICollectionView::setDataSource(const Weak<UICollectionViewDataSource>& dataSource) {
    dataSource_ = dataSource;
    // Unlike reloadData, this leaves the selection as it was.
    forgetViews();
}

void UICollectionView::setDelegate(const Weak<UICollectionViewDelegate>& delegate) {
    delegate_ = delegate;
    // The delegate supplies the sizes and spacings of a flow layout, so places worked out with the
    // former one no longer hold. The views themselves can stay.
    layout->invalidateLayout();
}

void UICollectionView::setCollectionViewLayout(const Ref<UICollectionViewLayout>& newLayout) {
    // Let go first, attach last: if the same layout is set again, it still ends up attached. The
    // new layout must not be null.
    layout->view = nullptr;
    layout = newLayout;
    layout->view = this;
    layout->invalidateLayout();
}

void UICollectionView::setBackgroundView(const Ref<UIView>& view) {
    if (background) background->removeFromSuperview();
    background = view;
    // Index 0 puts it behind the items. Its frame is set in layoutSubviews to the bounds, which
    // move with the scrolling, and so it seems to stand still.
    if (view) insertSubview(view, 0);
    setNeedsLayout();
}

// --- views by identifier

void UICollectionView::registerClass(const QString& className, const QString& identifier) {
    pool.addClass(identifier, className);
}
void UICollectionView::registerNib(const QString& nibName, const QString& identifier) {
    pool.addNib(identifier, nibName);
}
void UICollectionView::registerCell(const QString& identifier, const ReusePool::Maker& maker) {
    pool.add(identifier, maker);
}

Ref<UICollectionReusableView> UICollectionView::take(const QString& identifier) {
    const Ref<UICollectionReusableView> view =
        qobject_cast<UICollectionReusableView*>(pool.take(identifier).get());
    if (!view) return nullptr;
    // retire gives the view back to the pool under this identifier, so it must be set on the way
    // out.
    view->setReuseIdentifier(identifier);
    // Runs for a newly made view as well as for a used one; prepareForReuse must cope with both.
    view->prepareForReuse();
    return view;
}

Ref<UICollectionViewCell> UICollectionView::dequeueReusableCell(const QString& identifier) {
    return qobject_cast<UICollectionViewCell*>(take(identifier).get());
}

Ref<UICollectionReusableView> UICollectionView::dequeueReusableSupplementaryView(const QString& identifier) {
    return take(identifier);
}

// --- what there is

void UICollectionView::load() {
    counts.clear();
    // Set before the data source is asked. Were it set afterwards, a data source that calls
    // numberOfSections() from its answer would start loading again without end.
    isLoaded = true;
    isPrepared = false;
    const int sections = dataSource_ ? dataSource_->numberOfSectionsInCollectionView(this) : 0;
    for (int section = 0; section < sections; ++section)
        counts.append(dataSource_->numberOfItemsInSection(this, section));
}

// In the midst of a layout what was loaded before holds to its end.
void UICollectionView::prepareIfNeeded() {
    if (isLayingOut) return;
    if (!isLoaded) load();
    if (preparedFor != bounds()) {
        // A new size makes the layout prepare again without being asked; a mere move is left to
        // the layout. From (0, 0, 320, 480) to (0, 50, 320, 480) the size is equal and the layout
        // decides, while a turn to 480 by 320 prepares in any case.
        const bool isResized = preparedFor.size() != bounds().size();
        if (isResized || layout->shouldInvalidateLayoutForBoundsChange(bounds())) isPrepared = false;
        preparedFor = bounds();
    }
    // Marked as prepared before the work starts, so a call that comes back here from prepareLayout
    // returns at once.
    if (std::exchange(isPrepared, true)) return;
    layout->prepareLayout();
    setContentSize(layout->collectionViewContentSize());
}

void UICollectionView::reloadData() {
    // Paths name positions, and after a reload the same path may mean another item.
    selection.clear();
    forgetViews();
    prepareIfNeeded();
}

int UICollectionView::numberOfSections() {
    if (!isLoaded && !isLayingOut) load();
    return counts.size();
}

int UICollectionView::numberOfItemsInSection(int section) {
    if (!isLoaded && !isLayingOut) load();
    // value() gives 0 for a section that does not exist, so no range check is needed.
    return counts.value(section);
}

// --- what is in sight

void UICollectionView::forgetViews() {
    isLoaded = false;
    // The map is emptied before the first view is retired, since retire calls the delegate, which
    // would otherwise still find the old cells as visible.
    for (const auto& [place, view] : std::exchange(views, {}))
        retire(place, view);
    setNeedsLayout();
}

void UICollectionView::retire(const Place& place, const Ref<UICollectionReusableView>& view) {
    if (!view) return;
    // The view may be handed out again from here on, though it is still in the tree. The retired
    // list remembers it until removeRetired decides.
    pool.giveBack(view->reuseIdentifier(), view);
    retired.append(view);
    if (auto* cell = qobject_cast<UICollectionViewCell*>(view.get()))
        asked().didEndDisplayingCell(this, cell, place.second);
}

// Retired views that no item has taken leave the tree.
void UICollectionView::removeRetired() {
    for (const Ref<UIView>& view : std::exchange(retired, {})) {
        const bool isShown = std::any_of(views.begin(), views.end(),
                                         [&view](const auto& shown) { return shown.second == view; });
        // A view that was retired and then taken for another item is in views again and stays. One
        // that has been moved to another parent is left alone.
        if (!isShown && view->superview() == this) view->removeFromSuperview();
    }
}

void UICollectionView::layoutSubviews() {
    if (isLayingOut) return;
    // Non-empty counts mean that items of the lost data source are still laid out. Loading without
    // one gives no sections, so this does not repeat in the next pass.
    if (!dataSource_ && !counts.isEmpty()) forgetViews(); // it has gone
    prepareIfNeeded();
    // Must come after prepareIfNeeded, which does nothing while this flag is set.
    isLayingOut = true;
    if (background) background->setFrame(bounds());
    layOutItems();
    isLayingOut = false;
    if (!isLoaded) setNeedsLayout(); // the data have changed meanwhile
    UIScrollView::layoutSubviews();
}

void UICollectionView::layOutItems() {
    const QList<Attributes> inSight = layout->layoutAttributesForElementsInRect(bounds());
    // Views still in sight move back from before to views, and what remains is retired ahead of
    // making new ones, so that their cells can serve at once. Going from items 0 to 5 to items 2
    // to 7, the views of 2 to 5 are kept, 0 and 1 are retired, and 6 and 7 can take their cells.
    auto before = std::exchange(views, {});
    for (const Attributes& attributes : inSight) {
        const Place place(attributes.kind, attributes.indexPath);
        if (auto known = before.extract(place)) views.insert(std::move(known));
    }
    for (const auto& [place, view] : before)
        retire(place, view);
    for (const Attributes& attributes : inSight) {
        show(attributes);
        // A callback has asked for a reload, so the remaining attributes describe old data. What
        // is in the retired list waits for the next complete pass.
        if (!isLoaded) return;
    }
    removeRetired();
}

Ref<UICollectionReusableView> UICollectionView::makeView(const Attributes& attributes) {
    const NSIndexPath& path = attributes.indexPath;
    if (attributes.kind != UICollectionElementKind::Cell)
        return dataSource_->viewForSupplementaryElement(this, attributes.kind, path);
    Ref<UICollectionViewCell> cell = dataSource_->cellForItem(this, path);
    if (!cell) {
        LogError("There is no cell for item %1 of section %2", path.row, path.section);
        cell = make<UICollectionViewCell>();
    }
    // A used cell still carries the look of its former item. The selection list decides, not the
    // cell, which is how an item selected out of sight appears selected when it scrolls in.
    cell->setHighlighted(false);
    cell->setSelected(selection.contains(path));
    return cell;
}

void UICollectionView::show(const Attributes& attributes) {
    const Place place(attributes.kind, attributes.indexPath);
    const auto apply = [&](UIView& view, const QRectF& frame) {
        // The frame is set without a transform, so that the one from the attributes acts on top of
        // it.
        view.setTransform({});
        view.setFrame(frame);
        view.setTransform(attributes.transform);
        view.setAlpha(attributes.alpha);
        view.setHidden(attributes.hidden);
        view.layer()->setZPosition(attributes.zIndex);
    };
    const auto shown = views.find(place);
    if (shown != views.end()) {
        if (shown->second) apply(*shown->second, attributes.frame);
        return;
    }
    const Ref<UICollectionReusableView> view = makeView(attributes);
    // The data source has just run and may have caused a reload; the view then belongs to old data
    // and must not be filed.
    if (!isLoaded) return;
    // Null is stored too, so that an element without a view is not asked for again in each pass
    // while it stays in sight.
    views[place] = view;
    if (!view) return;
    performWithoutAnimation([&] {
        // While a change is shown, an item that was there before starts from its old frame, and a
        // new one starts transparent at its final place. The apply after this block then brings
        // both to their final look, outside the part that suppresses animation.
        const bool isKnown = arrivals && arrivals->before.contains(attributes.indexPath);
        apply(*view, isKnown ? arrivals->before[attributes.indexPath] : attributes.frame);
        if (view->superview() != this) addSubview(view);
        if (auto* cell = qobject_cast<UICollectionViewCell*>(view.get()))
            asked().willDisplayCell(this, cell, attributes.indexPath);
        if (!arrivals) return;
        view->layoutIfNeeded();
        if (!isKnown) view->setAlpha(0);
    });
    if (arrivals) apply(*view, attributes.frame);
}

// --- places

UICollectionViewCell* UICollectionView::cellForItem(const NSIndexPath& path) const {
    const auto shown = views.find({UICollectionElementKind::Cell, path});
    return shown == views.end() ? nullptr : qobject_cast<UICollectionViewCell*>(shown->second.get());
}

QList<UICollectionViewCell*> UICollectionView::visibleCells() const {
    QList<UICollectionViewCell*> visible;
    for (const NSIndexPath& path : indexPathsForVisibleItems())
        visible.append(cellForItem(path));
    return visible;
}

NSIndexPaths UICollectionView::indexPathsForVisibleItems() const {
    NSIndexPaths paths;
    for (const auto& [place, view] : views)
        if (place.first == UICollectionElementKind::Cell) paths.append(place.second);
    return paths;
}

// The test for null matters because views can hold null for headers and footers; without it a null
// cell would match one of those.
NSIndexPath UICollectionView::indexPathForCell(const UICollectionViewCell* cell) const {
    for (const auto& [place, view] : views)
        if (cell && view == cell) return place.second;
    return {};
}

NSIndexPath UICollectionView::indexPathForItemAtPoint(const QPointF& point) {
    prepareIfNeeded();
    // The small square is a coarse search and contains() the exact one. For a point at x 99 the
    // square reaches to 100 and may find an item that starts at 99.5, which is then passed over.
    for (const Attributes& attributes : layout->layoutAttributesForElementsInRect({point, QSizeF(1, 1)})) {
        if (attributes.kind == UICollectionElementKind::Cell && attributes.frame.contains(point))
            return attributes.indexPath;
    }
    return {};
}

void UICollectionView::scrollToItem(const NSIndexPath& path, ScrollPosition position, bool animated) {
    prepareIfNeeded();
    if (path.row < 0 || path.row >= counts.value(path.section)) return;
    const QRectF item = layout->layoutAttributesForItem(path).frame;
    if (position == ScrollNone) return scrollRectToVisible(item, animated);
    const QRectF room = insetRect(QRectF({}, size()), contentInset());
    const QPointF first = minimumContentOffset(), last = maximumContentOffset();
    const auto offset = [position](double start, double length, double before, double size) {
        // With an upper inset of 20 in a height of 400, before is 20 and size is 380. An item at
        // 1000 with length 100 gives 980 for the start, 700 for the end and 840 for the centre;
        // the clamp below then keeps this within the scrollable range.
        if (position == ScrollStart) return start - before;
        if (position == ScrollEnd) return start + length - before - size;
        return start + length / 2 - before - size / 2;
    };
    const double x = offset(item.x(), item.width(), room.x(), room.width());
    const double y = offset(item.y(), item.height(), room.y(), room.height());
    setContentOffset({std::clamp(x, first.x(), last.x()), std::clamp(y, first.y(), last.y())}, animated);
}

// --- selection

void UICollectionView::selectItem(const NSIndexPath& path, bool animated, ScrollPosition position) {
    if (!allowsMultipleSelection) {
        // Goes through a copy, as deselectItem removes from selection. Where one item at most may
        // be selected, a null path thus clears the selection.
        for (const NSIndexPath& other : NSIndexPaths(selection))
            if (other != path) deselectItem(other, animated);
    }
    if (!path) return;
    if (!selection.contains(path)) selection.append(path);
    if (UICollectionViewCell* cell = cellForItem(path)) cell->setSelected(true);
    if (position != ScrollNone) scrollToItem(path, position, animated);
}

void UICollectionView::deselectItem(const NSIndexPath& path, bool) {
    if (!selection.removeOne(path)) return;
    if (UICollectionViewCell* cell = cellForItem(path)) cell->setSelected(false);
}

void UICollectionView::pressCell(UICollectionViewCell& cell) {
    // A retired cell may still be in the tree but has no path, so it cannot be pressed. If the
    // delegate refuses the highlight, pressed stays unset and the release will not count as a tap
    // either.
    const NSIndexPath path = indexPathForCell(&cell);
    if (!allowsSelection || !path || !asked().shouldHighlightItem(this, path)) return;
    pressed = &cell;
    cell.setHighlighted(true);
}

void UICollectionView::releaseCell(UICollectionViewCell& cell, bool isInside) {
    if (pressed != &cell) return;
    pressed.clear();
    // Looked up again, since the cell may have lost its place or got another one since the press.
    const NSIndexPath path = indexPathForCell(&cell);
    if (isInside && path) tapped(path);
    // Comes after tapped, so that a cell that becomes selected goes from highlighted to selected
    // without its selected background vanishing in between.
    cell.setHighlighted(false);
}

void UICollectionView::tapped(const NSIndexPath& path) {
    UICollectionViewDelegate& delegate = asked();
    if (allowsMultipleSelection && selection.contains(path)) {
        deselectItem(path, false);
        return delegate.didDeselectItem(this, path);
    }
    if (!delegate.shouldSelectItem(this, path)) return;
    // selectItem drops the other items without telling the delegate, so they are noted first. With
    // 3 selected, a tap on 5 makes the selection 5 alone, and then the delegate hears that 3 was
    // deselected and 5 selected.
    const NSIndexPaths before = allowsMultipleSelection ? NSIndexPaths() : selection;
    selectItem(path, false);
    for (const NSIndexPath& other : before)
        if (other != path) delegate.didDeselectItem(this, other);
    delegate.didSelectItem(this, path);
}

#include "moc_UICollectionView.cpp"
