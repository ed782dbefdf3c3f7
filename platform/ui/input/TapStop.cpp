/*
 * Works out what can be tapped by feeling the screen at the points of a grid. For each point
 * takerOfTap climbs from the view found there to the one that would answer, and partsToTap tells
 * which part of it was met; points with the same view and part gather in one stop. Then
 * backgrounds and filled rows are dropped, and the rest is put in reading order and sorted by
 * turn. Marks attached to views steer this. Nothing is kept between calls, so the stops hold for
 * the layout of that moment.
 */
#include "platform/ui/input/TapStop.h"

#include "platform/ui/UICollectionView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UISegmentedControl.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/components/StarRatingView.h"
#include "platform/ui/components/TitleSegmentedControl.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"
#include "platform/ui/input/ViewAt.h"
#include "platform/ui/web/UIWebView.h"

#include <ranges>

namespace {
const QByteArray waitsForTapKey = "waitsForTap", turnKey = "tabTurn", arrowsKey = "turnedByArrows";

constexpr double feelStep = 9;    // points between the places where the screen is felt for taps
constexpr double lineOffset = 20; // what begins so little lower stands on the same line
constexpr double highestGap = 20; // lower rows only keep others apart

QList<QRectF> columnsOf(const UIView& view, int count) {
    QList<QRectF> columns;
    // The maximum guards the division; a count of zero gives no columns, and so the view gets no
    // stop.
    const double width = view.width() / std::max(count, 1);
    for (int column = 0; column < count; column++)
        columns << QRectF(view.bounds().left() + column * width, view.bounds().top(), width, view.height());
    return columns;
}

// What can be tapped in it each for itself: nearly always the whole view.
QList<QRectF> partsToTap(UIView& view) {
    if (auto* segments = qobject_cast<UISegmentedControl*>(&view))
        return columnsOf(view, segments->numberOfSegments());
    if (auto* titles = qobject_cast<TitleSegmentedControl*>(&view))
        return columnsOf(view, int(titles->sectionTitles().size()));
    if (auto* stars = qobject_cast<StarRatingView*>(&view))
        return columnsOf(view, int(stars->maximumValue()));
    // The touched view is the scroll view inside the web view, while the places to tap are known
    // to the page around it.
    if (auto* page = qobject_cast<UIWebView*>(view.superview()); page && page->scrollView() == &view)
        return page->tapPlaces();
    return {view.bounds()};
}

bool isRowToTap(UIView& view) {
    if (auto* row = qobject_cast<UITableViewCell*>(&view)) {
        UITableView* table = row->tableView();
        const NSIndexPath path = table ? table->indexPathForCell(row) : NSIndexPath();
        const auto delegate = table ? table->delegate() : nullptr;
        // Without a table the path stays empty, which ends the condition before the table is used.
        return row->height() > highestGap && path && table->allowsSelection && delegate &&
               delegate->shouldHighlightRow(table, path);
    }
    if (auto* item = qobject_cast<UICollectionViewCell*>(&view)) {
        auto* collection = qobject_cast<UICollectionView*>(item->superview());
        const NSIndexPath path = collection ? collection->indexPathForCell(item) : NSIndexPath();
        const auto delegate = collection ? collection->delegate() : nullptr;
        return path && collection->allowsSelection && delegate &&
               delegate->shouldHighlightItem(collection, path);
    }
    return false;
}

bool isWrittenIn(const UIView& view) {
    const auto* area = qobject_cast<const UITextView*>(&view);
    return qobject_cast<const UITextField*>(&view) || (area && area->isEditable());
}

bool hasTapRecognizer(const UIView& view) {
    return std::ranges::any_of(view.gestureRecognizers(), [](const Ref<UIGestureRecognizer>& recognizer) {
        const auto* tap = qobject_cast<UITapGestureRecognizer*>(recognizer.get());
        // Double taps and taps with two fingers don't count, as a stop stands for one simple tap.
        return tap && tap->isEnabled() && tap->numberOfTapsRequired == 1 && tap->numberOfTouchesRequired == 1;
    });
}

// Such a text takes touches only on its links, unless it has a meaning for others, too.
bool hasLinks(const UIView& view) {
    const auto* label = qobject_cast<const UILabel*>(&view);
    return label && std::ranges::any_of(label->attributedText().runs(), [](const auto& run) {
               return run.attributes.contains(NSLinkAttributeName);
           });
}

bool isClearButton(UIView& view) {
    const auto* field = qobject_cast<UITextField*>(view.superview());
    // Whatever lies directly in a text field, apart from its left and right views, is taken for
    // its clear button.
    return field && &view != field->leftView().get() && &view != field->rightView().get();
}

QList<UIScrollView*> listsAround(UIView* view) {
    QList<UIScrollView*> lists;
    for (; view; view = view->superview()) {
        auto* list = qobject_cast<UIScrollView*>(view);
        // Prepending puts the outermost list first, an order that the walks through a stop's lists
        // rely on. The view itself counts if it is a list, but a text that is written in doesn't,
        // though it scrolls.
        if (list && !isWrittenIn(*list) && list->isScrollEnabled()) lists.prepend(list);
    }
    return lists;
}

bool isBehindOthers(const TapStop& ground, const TapStops& stops) {
    const bool isCover = coverAround(ground.view) == ground.view; // such as a hint that goes with a tap
    // A large area that takes taps gives way once there is anything smaller to tap. If it is a
    // cover itself, only what lies within its superview makes it give way, not the page below.
    return ground.isGround() && std::ranges::any_of(stops, [&](const TapStop& stop) {
               return !stop.isGround() && (!isCover || stop.view->isDescendantOf(ground.view->superview()));
           });
}

// A row with a button as large as itself, of which no more than a line is left, or one that is there for its
// field.
bool isFilled(const TapStop& row, const TapStops& stops) {
    const auto areaOf = [](const TapStop& stop) { return stop.frame.width() * stop.frame.height(); };
    return qobject_cast<UITableViewCell*>(row.view.data()) &&
           std::ranges::any_of(stops, [&](const TapStop& stop) {
               const bool isItsField = stop.isInput() && stop.frame.width() > row.frame.width() / 2;
               // A row of 320 x 44 has an area of 14080, nine tenths of which are 12672. A button
               // of 320 x 42 in it has 13440 and replaces the row; one of 280 x 44 has 12320, and
               // both stay. A field needs just more than half the row's width.
               return stop.view != row.view && stop.view->isDescendantOf(row.view) &&
                      (isItsField || areaOf(stop) > 0.9 * areaOf(row));
           });
}

// Such as a tab's, whose bar leads nowhere back.
bool isOnFirstPage(const UIView& view) {
    const UIResponder* above = &view;
    while (above && !qobject_cast<const UINavigationController*>(above))
        above = above->nextResponder();
    // The loop ends at a navigation controller or at null, so the cast needs no check of its own.
    // One that was presented counts as leading back even with a single page.
    const auto* pages = static_cast<const UINavigationController*>(above);
    return pages && pages->viewControllers().size() == 1 && !pages->presentingViewController();
}

int turnOf(const TapStop& stop) {
    if (stop.isInput()) return 0; // such as the field of a search, which what it finds follows
    const UIView* view = stop.view;
    // The nearest view with a turn decides, so one set on a bar holds for what is in it unless
    // something inside has its own.
    while (view && !view->attached(turnKey).isValid())
        view = view->superview();
    return view && !isOnFirstPage(*view) ? view->attached(turnKey).toInt() : 0;
}

// Line by line, where a list is gone through as a whole. The stops come from the top down.
TapStops inReadingOrder(const TapStops& stops, int depth = 0) {
    QList<TapStops> blocks; // what a list holds, or one stop
    for (const TapStop& stop : stops) {
        // Past its innermost list a stop gets null here and makes a block of its own. Blocks of
        // several therefore share a list at this depth, and the recursion ends when the lists do.
        UIScrollView* list = stop.lists.value(depth);
        const auto isBeside = [&](const auto& block) {
            return list && block.first().lists.value(depth) == list;
        };
        const auto block = std::ranges::find_if(blocks, isBeside);
        block == blocks.end() ? void(blocks << QList{stop}) : void(*block << stop);
    }
    TapStops ordered;
    while (!blocks.isEmpty()) {
        // The first place of a stop is its highest, and the first block the highest left. If that
        // begins at y = 4.5, the line reaches to 24.5: a block at 22.5 further left comes before
        // it, one at 31.5 waits for a later line.
        const double lineEnd = blocks.first().first().places.first().y() + lineOffset;
        const auto next = std::ranges::min_element(blocks, {}, [&](const TapStops& block) {
            const QPointF corner = block.first().places.first();
            return std::pair(corner.y() >= lineEnd, corner.x());
        });
        // A block is ordered whole before the next one, so two lists side by side are not mixed
        // line by line. It must be copied before the erase, which invalidates the iterator.
        ordered << (next->size() > 1 ? inReadingOrder(*next, depth + 1) : *next);
        blocks.erase(next);
    }
    return ordered;
}
}

QPointF TapStop::middle() const {
    QRectF area(places.first(), places.first());
    // The tiny size is needed because united() ignores a rectangle without any extent.
    for (const QPointF& place : places)
        area = area.united({place, QSizeF(0.1, 0.1)});
    // Takes the felt place nearest to the centre rather than the centre itself, which may be
    // covered or belong to something else.
    return *std::ranges::min_element(places, {}, [&](const QPointF& place) {
        const QPointF way = place - area.center();
        return QPointF::dotProduct(way, way);
    });
}

bool TapStop::liesAt(const QPointF& place) const {
    return std::ranges::any_of(places, [&](const QPointF& felt) {
        const QPointF way = felt - place;
        // Each felt place stands for the square of 9 x 9 points around it, so those of neighbours
        // meet without a gap.
        return std::max(std::abs(way.x()), std::abs(way.y())) <= feelStep / 2;
    });
}

bool TapStop::isInput() const { return isWrittenIn(*view); }

bool TapStop::waitsForTap() const { return view->attached(waitsForTapKey).toBool(); }

bool TapStop::isGround() const {
    const QSizeF screen = UIScreen::mainScreen().bounds().size();
    // More than half the screen makes a background, but large cells are still things to choose.
    return frame.width() * frame.height() > screen.width() * screen.height() / 2 &&
           !qobject_cast<UITableViewCell*>(view) && !qobject_cast<UICollectionViewCell*>(view);
}

UIView* takerOfTap(UIView* touched) {
    for (UIView* view = touched; view && !isSwallowingTouches(*view); view = view->superview()) {
        if (isClearButton(*view)) continue; // Tab leads from field to field
        // An image view without a picture is passed over, and what is around it may take the tap.
        if (const auto* picture = qobject_cast<UIImageView*>(view); picture && !picture->image()) continue;
        // A disabled control ends the search with nothing, so that the row behind it doesn't seem
        // to be tapped there.
        if (auto* control = qobject_cast<UIControl*>(view)) return control->isEnabled() ? view : nullptr;
        if (isWrittenIn(*view) || hasTapRecognizer(*view) || isRowToTap(*view) || hasLinks(*view))
            return view;
    }
    return nullptr;
}

// Found as a finger would find it, so that nothing counts that is covered or out of sight.
TapStops tapStopsOnScreen() {
    TapStops stops;
    QHash<UIView*, QList<QRectF>> parts;
    const QRectF screen = UIScreen::mainScreen().bounds();
    // Starts half a step in, so each point is the middle of its square. What is narrower than 9
    // points may slip through between two of them.
    for (double y = feelStep / 2; y < screen.height(); y += feelStep) {
        for (double x = feelStep / 2; x < screen.width(); x += feelStep) {
            const QPointF place(x, y);
            UIView* view = takerOfTap(viewOnScreenAt(place));
            if (!view) continue;
            // A view is met at many points, but asked for its parts once.
            if (!parts.contains(view)) parts[view] = partsToTap(*view);
            const QList<QRectF>& frames = parts[view];
            const QPointF inView = view->convertPointFromView(place, nullptr);
            const auto frame =
                std::ranges::find_if(frames, [=](const QRectF& part) { return part.contains(inView); });
            // The point lies between the parts, such as beside the links of a web page.
            if (frame == frames.end()) continue;
            const int part = int(frame - frames.begin());
            const auto known = std::ranges::find_if(stops, [&](auto& stop) { return stop.isOf(view, part); });
            known == stops.end() ? void(stops << TapStop{view, part, *frame, listsAround(view), {place}})
                                 : void(known->places << place);
        }
    }
    const TapStops all = stops;
    // Each stop is judged against the full copy, since the list itself is being rearranged during
    // the removal.
    stops.removeIf([&](const TapStop& stop) { return isBehindOthers(stop, all) || isFilled(stop, all); });
    stops = inReadingOrder(stops);
    // Lower turns come first, and being stable the sort keeps the reading order among equal ones.
    std::ranges::stable_sort(stops, {}, turnOf);
    return stops;
}

// FocusTrail::goTo puts the ring on such a field but doesn't start typing in it.
void setWaitsForTap(UIView& field) { field.attach(waitsForTapKey, true); }
void setTabTurn(UIView& view, TabTurn turn) { view.attach(turnKey, int(turn)); }
// Tab then doesn't scroll these pages sideways in search of the next stop.
void setTurnedByArrows(UIScrollView& pages) { pages.attach(arrowsKey, true); }
bool isTurnedByArrows(const UIScrollView& pages) { return pages.attached(arrowsKey).toBool(); }
