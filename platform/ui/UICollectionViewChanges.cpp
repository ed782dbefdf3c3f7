/*
 * Collects changes to items and sections and shows them together, animated when the collection is
 * in a window. Each telling method notes its change in `pending` through a batch of its own, and
 * when the outermost batch closes, showChanges() takes over. That loads the data, checks the
 * changes against the counts before and after, moves the views to their new paths with
 * placeViewsAnew() and lays the items out. When the changes can't be shown, it falls back on
 * reloadData().
 */
#include "platform/core/Log.h"
#include "platform/ui/UICollectionView.h"

// Items that come, go and move while the collection is in sight.

namespace {
constexpr double itemsDuration = 0.3;
}

void UICollectionView::performBatchUpdates(const std::function<void()>& updates,
                                           const Completion& completion) {
    // Counts nested batches. For insertItems() within a batch it goes 1, 2, 1 and returns; only
    // the outer batch brings it to 0 and shows the changes.
    ++openUpdates;
    if (updates) updates();
    if (--openUpdates > 0) return;
    // `pending` is emptied before anything is shown, so changes told meanwhile start a new set.
    showChanges(std::exchange(pending, {}), completion);
}

void UICollectionView::change(const std::function<void()>& note) { performBatchUpdates(note); }

void UICollectionView::insertItems(const NSIndexPaths& paths) {
    change([&] { pending.inserted.unite({paths.begin(), paths.end()}); });
}
void UICollectionView::deleteItems(const NSIndexPaths& paths) {
    change([&] { pending.deleted.unite({paths.begin(), paths.end()}); });
}
void UICollectionView::reloadItems(const NSIndexPaths& paths) {
    change([&] { pending.reloaded.unite({paths.begin(), paths.end()}); });
}
void UICollectionView::moveItem(const NSIndexPath& from, const NSIndexPath& to) {
    change([&] { pending.moved.insert(from, to); });
}
void UICollectionView::insertSections(const QList<int>& sections) {
    change([&] { pending.insertedSections.unite({sections.begin(), sections.end()}); });
}
void UICollectionView::deleteSections(const QList<int>& sections) {
    change([&] { pending.deletedSections.unite({sections.begin(), sections.end()}); });
}
void UICollectionView::reloadSections(const QList<int>& sections) {
    change([&] { pending.reloadedSections.unite({sections.begin(), sections.end()}); });
}

void UICollectionView::showChanges(ListChanges changes, const Completion& completion) {
    // Where the items around lay, for those that come into sight from there.
    const QRectF around = bounds().adjusted(-width(), -height(), width(), height());
    // Must be asked before load(), while the layout still describes the old items.
    const QList<Attributes> before = layout->layoutAttributesForElementsInRect(around);
    const QList<int> countsBefore = counts;
    QString fault;
    bool isClear = isLoaded && !isLayingOut; // else all is loaded anew with the next layout
    if (isClear) {
        load();
        isClear = changes.arrange(countsBefore, counts, fault);
        if (!isClear) LogError("The collection was told of changes that its data have not seen: %1", fault);
    }
    if (!isClear) {
        reloadData();
        if (completion) completion(true);
        return;
    }

    Arrivals coming{changes, {}};
    for (const Attributes& attributes : before) {
        const NSIndexPath& old = attributes.indexPath;
        // Only cells that stay get a starting frame, kept under the new path. A reloaded one
        // counts as new.
        if (attributes.kind != UICollectionElementKind::Cell || changes.isReloaded(old)) continue;
        if (const NSIndexPath path = changes.newPath(old)) coming.before[path] = attributes.frame;
    }
    const QList<Ref<UIView>> departing = placeViewsAnew(changes);
    // Refers to locals of this method, so it has to run before the method returns. `end` may run
    // later and therefore holds copies.
    const auto show = [&] {
        prepareIfNeeded();
        isLayingOut = true;
        arrivals = &coming;
        layOutItems();
        arrivals = nullptr;
        isLayingOut = false;
        for (const Ref<UIView>& view : departing)
            view->setAlpha(0);
    };
    const auto end = [departing, completion](bool finished) {
        for (const Ref<UIView>& view : departing)
            view->removeFromSuperview();
        if (completion) completion(finished);
    };
    if (window()) return animate(itemsDuration, 0, AllowUserInteraction, show, end);
    show();
    end(true);
}

// Cells go to their items' new places. Answers those whose items have gone.
QList<Ref<UIView>> UICollectionView::placeViewsAnew(const ListChanges& changes) {
    QList<Ref<UIView>> departing;
    // The map is emptied first and filled again: after an insertion at 0, old item 0 becomes 1,
    // and writing in place would overwrite the view of old item 1.
    for (const auto& [place, view] : std::exchange(views, {})) {
        const auto& [kind, old] = place;
        const bool isCell = kind == UICollectionElementKind::Cell;
        NSIndexPath path = isCell ? changes.newPath(old) : NSIndexPath(changes.newSection(old.section), 0);
        if (changes.isReloaded(old)) path = {};
        if (path) {
            views[{kind, path}] = view;
        } else if (view) {
            departing.append(view);
            // Goes just above the background, so that a leaving view fades beneath those that
            // stay.
            insertSubview(view, background ? 1 : 0);
        }
    }
    NSIndexPaths selected;
    for (const NSIndexPath& old : std::as_const(selection)) {
        if (const NSIndexPath path = changes.newPath(old)) selected.append(path);
    }
    selection = selected;
    return departing;
}
