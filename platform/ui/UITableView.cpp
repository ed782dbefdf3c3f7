#include "platform/ui/UITableView.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/lists/RowPress.h"

#include <cmath>

REGISTER_CLASS(UITableView)

namespace {
constexpr double usualRowHeight = 44;
constexpr double titleHeight = 28;
constexpr double groupGap = 10;

double lengthOnPixels(double length) {
    return std::ceil(length * UIScreen::mainScreen().scale()) / UIScreen::mainScreen().scale();
}

double heightOf(UIView& view, double width) {
    const double fitting = view.systemLayoutSizeFitting({width, 0}, layoutPriorityRequired).height();
    return fitting > 0 ? lengthOnPixels(fitting) : view.height();
}
}

double UITableViewDelegate::heightForRow(UITableView* table, const NSIndexPath&) {
    return table->rowHeight();
}
double UITableViewDelegate::estimatedHeightForRow(UITableView* table, const NSIndexPath&) {
    return table->estimatedRowHeight();
}
double UITableViewDelegate::heightForHeaderInSection(UITableView* table, int) {
    return table->sectionHeaderHeight();
}
double UITableViewDelegate::heightForFooterInSection(UITableView* table, int) {
    return table->sectionFooterHeight();
}

UITableView::UITableView(const QRectF& frame, Style style)
    : UIScrollView(frame),
      style_(style),
      separatorColor_(Look::separator()),
      separatorInset_(Look::margin, 0, 0, 0) {
    alwaysBounceVertical = true;
    addGestureRecognizer(make<RowPress>([this] { return bool(pressed); }));
    connect(this, &UIScrollView::contentInsetChanged, this, &UITableView::setNeedsLayout);
    setBackgroundColor(style == Grouped ? Look::background() : Look::surface());
}

UITableView::~UITableView() = default;

// Where nobody answers, the delegate's own answers hold.
UITableViewDelegate& UITableView::asked() const {
    static UITableViewDelegate nobody;
    return delegate_ ? *delegate_.get() : nobody;
}

// --- what is set

void UITableView::setDataSource(const Weak<UITableViewDataSource>& dataSource) {
    dataSource_ = dataSource;
    forgetCells();
}

void UITableView::setDelegate(const Weak<UITableViewDelegate>& delegate) {
    delegate_ = delegate;
    heightsChanged();
}

void UITableView::setStyle(Style style) {
    if (std::exchange(style_, style) == style) return;
    setBackgroundColor(style == Grouped ? Look::background() : Look::surface());
    forgetCells();
}

void UITableView::heightsChanged() {
    loadedWidth = -1;
    setNeedsLayout();
}

void UITableView::setRowHeight(double height) {
    rowHeight_ = height;
    heightsChanged();
}

void UITableView::setEstimatedRowHeight(double height) {
    estimatedRowHeight_ = height;
    heightsChanged();
}

void UITableView::setSectionHeaderHeight(double height) {
    sectionHeaderHeight_ = height;
    heightsChanged();
}

void UITableView::setSectionFooterHeight(double height) {
    sectionFooterHeight_ = height;
    heightsChanged();
}

void UITableView::setTableHeaderView(const Ref<UIView>& view) {
    if (tableHeader && tableHeader != view) tableHeader->removeFromSuperview();
    tableHeader = view;
    if (view && view->superview() != this) addSubview(view);
    layOutEnds();
    setNeedsLayout();
}

void UITableView::setTableFooterView(const Ref<UIView>& view) {
    if (tableFooter && tableFooter != view) tableFooter->removeFromSuperview();
    tableFooter = view;
    if (view && view->superview() != this) addSubview(view);
    layOutEnds();
    setNeedsLayout();
}

void UITableView::setBackgroundView(const Ref<UIView>& view) {
    if (background) background->removeFromSuperview();
    background = view;
    if (view) insertSubview(view, 0);
    setNeedsLayout();
}

double UITableView::separatorThickness() const {
    return separatorStyle_ == SeparatorNone ? 0 : 1 / UIScreen::mainScreen().scale();
}

void UITableView::setSeparatorStyle(SeparatorStyle style) {
    separatorStyle_ = style;
    heightsChanged();
}

void UITableView::setSeparatorColor(const QColor& color) {
    separatorColor_ = color;
    setNeedsLayout();
}

void UITableView::setSeparatorInset(const UIEdgeInsets& inset) {
    separatorInset_ = inset;
    setNeedsLayout();
}

void UITableView::setEditing(bool isEditing, bool animated) {
    editing = isEditing;
    for (const auto& [path, cell] : std::map(cells))
        cell->setEditing(isEditing, animated);
}

// --- cells by identifier

void UITableView::registerClass(const QString& className, const QString& identifier) {
    pool.addClass(identifier, className);
}
void UITableView::registerNib(const QString& nibName, const QString& identifier) {
    pool.addNib(identifier, nibName);
}
void UITableView::registerCell(const QString& identifier, const ReusePool::Maker& maker) {
    pool.add(identifier, maker);
}

Ref<UITableViewCell> UITableView::dequeueReusableCell(const QString& identifier) {
    const Ref<UITableViewCell> cell = qobject_cast<UITableViewCell*>(pool.take(identifier).get());
    if (!cell) return nullptr;
    cell->setReuseIdentifier(identifier);
    cell->prepareForReuse();
    return cell;
}

Ref<UITableViewHeaderFooterView> UITableView::dequeueReusableHeaderFooterView(const QString& identifier) {
    const Ref<UITableViewHeaderFooterView> view =
        qobject_cast<UITableViewHeaderFooterView*>(pool.take(identifier).get());
    if (!view) return nullptr;
    view->setReuseIdentifier(identifier);
    view->prepareForReuse();
    return view;
}

UITableViewCell* UITableView::templateCell(const QString& identifier) {
    Ref<UITableViewCell>& cell = templates[identifier];
    if (!cell) cell = qobject_cast<UITableViewCell*>(pool.makeNew(identifier).get());
    return cell.get();
}

double UITableView::heightOfTemplateCell(const QString& identifier,
                                         const std::function<void(UITableViewCell&)>& fill) {
    UITableViewCell* cell = templateCell(identifier);
    if (!cell) return 0;
    cell->prepareForReuse();
    fill(*cell);
    return lengthOnPixels(cell->fittingHeight(width())) + separatorThickness();
}

// --- what there is

void UITableView::load() {
    rows.clear();
    isLoaded = true;
    loadedWidth = width();
    UITableViewDataSource* source = dataSource_.get();
    UITableViewDelegate& delegate = asked();
    const int sections = source ? source->numberOfSectionsInTableView(this) : 0;
    for (int section = 0; section < sections; ++section) {
        rows.addHeader(heightOfSectionView(section, true));
        const int count = source->numberOfRowsInSection(this, section);
        for (int row = 0; row < count; ++row) {
            const double estimate = delegate.estimatedHeightForRow(this, {section, row});
            const double height = estimate > 0 ? estimate : delegate.heightForRow(this, {section, row});
            rows.addRow(height < 0 ? usualRowHeight : height, estimate <= 0 && height >= 0);
        }
        rows.addFooter(heightOfSectionView(section, false));
    }
    rows.finish();
}

// In the midst of a layout what was loaded before holds to its end.
void UITableView::loadIfNeeded() {
    if (isLayingOut) return;
    if (!isLoaded || loadedWidth != width()) load();
}

double UITableView::heightOfSectionView(int section, bool isHeader) {
    UITableViewDelegate& delegate = asked();
    const double height = isHeader ? delegate.heightForHeaderInSection(this, section)
                                   : delegate.heightForFooterInSection(this, section);
    if (height >= 0) return height;
    const QString title = isHeader ? dataSource_->titleForHeaderInSection(this, section)
                                   : dataSource_->titleForFooterInSection(this, section);
    if (!title.isEmpty()) return style_ == Grouped ? titleHeight + groupGap : titleHeight;
    const Ref<UIView> view = isHeader ? delegate.viewForHeaderInSection(this, section)
                                      : delegate.viewForFooterInSection(this, section);
    if (view) return heightOf(*view, width());
    return style_ == Grouped && isHeader ? groupGap : 0;
}

void UITableView::reloadData() {
    selection.clear();
    forgetCells();
    if (isLayingOut) return;
    load();
    layOutEnds();
}

int UITableView::numberOfSections() {
    loadIfNeeded();
    return rows.sectionCount();
}

int UITableView::numberOfRowsInSection(int section) {
    loadIfNeeded();
    return rows.rowCount(section);
}

// --- places

double UITableView::rowsTop() const { return tableHeader ? tableHeader->height() : 0; }

QRectF UITableView::rectOf(const NSIndexPath& place) const {
    return {0, rowsTop() + rows.start(place), width(), rows.height(place)};
}

QRectF UITableView::rectForRow(const NSIndexPath& path) {
    loadIfNeeded();
    return rows.contains(path) ? rectOf(path) : QRectF();
}

QRectF UITableView::rectForHeaderInSection(int section) {
    loadIfNeeded();
    return section >= 0 && section < rows.sectionCount() ? rectOf({section, -1}) : QRectF();
}

NSIndexPath UITableView::indexPathForRowAtPoint(const QPointF& point) {
    loadIfNeeded();
    const double y = point.y() - rowsTop();
    if (y < 0 || y >= rows.total()) return {};
    const NSIndexPath path = rows.at(y);
    return rows.contains(path) ? path : NSIndexPath();
}

UITableViewCell* UITableView::cellForRow(const NSIndexPath& path) const {
    const auto shown = cells.find(path);
    return shown == cells.end() ? nullptr : shown->second.get();
}

QList<UITableViewCell*> UITableView::visibleCells() const {
    QList<UITableViewCell*> visible;
    for (const auto& [path, cell] : cells)
        visible.append(cell.get());
    return visible;
}

NSIndexPaths UITableView::indexPathsForVisibleRows() const {
    NSIndexPaths paths;
    for (const auto& [path, cell] : cells)
        paths.append(path);
    return paths;
}

NSIndexPath UITableView::indexPathForCell(const UITableViewCell* wanted) const {
    for (const auto& [path, cell] : cells) {
        if (cell == wanted) return path;
    }
    return {};
}

UIView* UITableView::headerViewForSection(int section) const {
    const auto shown = sectionViews.find({section, -1});
    return shown == sectionViews.end() ? nullptr : shown->second.get();
}

QPointF UITableView::offsetShowing(const NSIndexPath& path, ScrollPosition position) const {
    const QRectF row = rectOf(path);
    const UIEdgeInsets& inset = contentInset();
    const double header = style_ == Plain ? rows.height({path.section, -1}) : 0; // stays above the row
    const double top = row.top() - inset.top() - header;
    const double bottom = row.bottom() + inset.bottom() - height();
    double y = contentOffset().y();
    if (position == ScrollTop) y = top;
    if (position == ScrollBottom) y = bottom;
    if (position == ScrollMiddle) y = (top + bottom) / 2;
    if (position == ScrollNone) y = y > top ? top : std::max(y, bottom);
    const double first = minimumContentOffset().y(), last = maximumContentOffset().y();
    return {contentOffset().x(), std::clamp(y, first, last)};
}

void UITableView::scrollToRow(const NSIndexPath& path, ScrollPosition position, bool animated) {
    loadIfNeeded();
    if (!rows.contains(path)) return;
    layOutEnds();
    // Rows that will be in sight must have their real heights before it is known where to stop.
    QPointF offset = offsetShowing(path, position);
    for (int pass = 0; pass < 10 && firstUnmeasured(offset.y()); ++pass) {
        measureRowsAt(offset.y());
        layOutEnds();
        offset = offsetShowing(path, position);
    }
    scrollGoal = animated ? path : NSIndexPath();
    setContentOffset(offset, animated);
}

// --- selection

NSIndexPath UITableView::indexPathForSelectedRow() const { return selection.value(0); }

void UITableView::selectRow(const NSIndexPath& path, bool animated, ScrollPosition position) {
    if (!allowsMultipleSelection) {
        for (const NSIndexPath& other : NSIndexPaths(selection))
            if (other != path) deselectRow(other, animated);
    }
    if (!path) return;
    if (!selection.contains(path)) selection.append(path);
    if (UITableViewCell* cell = cellForRow(path)) cell->setSelected(true, animated);
    if (position != ScrollNone) scrollToRow(path, position, animated);
}

void UITableView::deselectRow(const NSIndexPath& path, bool animated) {
    if (!selection.removeOne(path)) return;
    if (UITableViewCell* cell = cellForRow(path)) cell->setSelected(false, animated);
}

void UITableView::pressCell(UITableViewCell& cell) {
    const NSIndexPath path = indexPathForCell(&cell);
    if (!allowsSelection || !path || !asked().shouldHighlightRow(this, path)) return;
    pressed = &cell;
    cell.setHighlighted(true, false);
}

void UITableView::releaseCell(UITableViewCell& cell, bool isInside) {
    if (pressed != &cell) return;
    pressed.clear();
    const NSIndexPath path = indexPathForCell(&cell);
    if (isInside && path) tapped(path);
    cell.setHighlighted(false, false);
}

void UITableView::tapped(const NSIndexPath& path) {
    UITableViewDelegate& delegate = asked();
    if (allowsMultipleSelection && selection.contains(path)) {
        deselectRow(path, false);
        return delegate.didDeselectRow(this, path);
    }
    const NSIndexPath chosen = delegate.willSelectRow(this, path);
    if (!chosen) return;
    const NSIndexPaths before = allowsMultipleSelection ? NSIndexPaths() : selection;
    selectRow(chosen, false);
    for (const NSIndexPath& other : before)
        if (other != chosen) delegate.didDeselectRow(this, other);
    delegate.didSelectRow(this, chosen);
}

#include "moc_UITableView.cpp"
