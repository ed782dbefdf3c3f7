#include "platform/ui/input/DeskFocus.h"

#include "platform/core/Queue.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UISegmentedControl.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/components/TitleSegmentedControl.h"
#include "platform/ui/input/SwallowedTouches.h"
#include "platform/ui/input/TouchDispatcher.h"
#include "platform/ui/input/ViewAt.h"
#include "platform/ui/web/UIWebView.h"

#include <QKeyEvent>

#include <ranges>

namespace {
const QByteArray waitsForTapKey = "waitsForTap";
const QColor ringColor(0, 106, 255), ringEdge(255, 255, 255, 200);

constexpr double feelStep = 9;    // points between the places where the screen is felt for taps
constexpr double lineOffset = 20; // what begins so little lower stands on the same line
constexpr double highestGap = 20; // lower rows only keep others apart
constexpr double sliderStep = 0.1;
constexpr double drawnAnew = 0.4; // seconds until a list shows its changed rows

// One thing that a tap reaches.
struct TapStop {
    QPointer<UIView> view;
    int part = 0;          // of a view with several
    QRectF frame;          // in the view
    QPointer<UIView> list; // in which it scrolls
    QList<QPointF> places; // on the screen, from the top down

    bool isOf(const UIView* taker, int index) const { return view == taker && part == index; }

    QPointF middle() const {
        QRectF area(places.first(), places.first());
        for (const QPointF& place : places)
            area = area.united({place, QSizeF(0.1, 0.1)});
        return *std::ranges::min_element(places, {}, [&](const QPointF& place) {
            const QPointF way = place - area.center();
            return QPointF::dotProduct(way, way);
        });
    }
};

// Where the ring was. Rows are drawn anew with other views, so in a list the place counts.
struct VisitedStop {
    QPointer<UIView> view;
    int part = 0;
    QPointer<UIView> list;
    QPointF place; // in the list

    explicit VisitedStop(const TapStop& stop)
        : view(stop.view),
          part(stop.part),
          list(stop.list),
          place(list ? list->convertPointFromView(stop.middle(), nullptr) : QPointF()) {}
};

QList<VisitedStop> visitedStops; // the newest last, which has the ring if there is one
QPointer<CALayer> focusRing;
bool isRingLost = false; // with a row that is drawn anew

QList<QRectF> columnsOf(const UIView& view, int count) {
    QList<QRectF> columns;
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
    if (auto* page = qobject_cast<UIWebView*>(view.superview()); page && page->scrollView() == &view)
        return page->tapPlaces();
    return {view.bounds()};
}

bool isRowToTap(UIView& view) {
    if (auto* row = qobject_cast<UITableViewCell*>(&view)) {
        UITableView* table = row->tableView();
        const NSIndexPath path = table ? table->indexPathForCell(row) : NSIndexPath();
        const auto delegate = table ? table->delegate() : nullptr;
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

bool isInput(const UIView& view) {
    const auto* area = qobject_cast<const UITextView*>(&view);
    return qobject_cast<const UITextField*>(&view) || (area && area->isEditable());
}

bool hasTapRecognizer(const UIView& view) {
    return std::ranges::any_of(view.gestureRecognizers(), [](const Ref<UIGestureRecognizer>& recognizer) {
        const auto* tap = qobject_cast<UITapGestureRecognizer*>(recognizer.get());
        return tap && tap->isEnabled() && tap->numberOfTapsRequired == 1 && tap->numberOfTouchesRequired == 1;
    });
}

bool isClearButton(UIView& view) {
    const auto* field = qobject_cast<UITextField*>(view.superview());
    return field && &view != field->leftView().get() && &view != field->rightView().get();
}

UIView* takerOfTap(UIView* touched) {
    for (UIView* view = touched; view && !isSwallowingTouches(*view); view = view->superview()) {
        if (isClearButton(*view)) continue; // Tab leads from field to field
        if (auto* control = qobject_cast<UIControl*>(view)) return control->isEnabled() ? view : nullptr;
        if (isInput(*view) || hasTapRecognizer(*view) || isRowToTap(*view)) return view;
    }
    return nullptr;
}

// What lies behind everything: a tap on it is one beside all others.
bool isGround(const TapStop& stop) {
    const QSizeF screen = UIScreen::mainScreen().bounds().size();
    return stop.frame.width() * stop.frame.height() > screen.width() * screen.height() / 2 &&
           !qobject_cast<UITableViewCell*>(stop.view) && !qobject_cast<UICollectionViewCell*>(stop.view);
}

UIScrollView* listAround(UIView* view) {
    for (; view; view = view->superview()) {
        auto* list = qobject_cast<UIScrollView*>(view);
        if (list && !isInput(*list) && list->isScrollEnabled()) return list;
    }
    return nullptr;
}

QList<TapStop> inReadingOrder(QList<TapStop> stops) {
    QList<TapStop> ordered;
    while (!stops.isEmpty()) {
        const double lineEnd = stops.first().places.first().y() + lineOffset;
        const auto next = std::ranges::min_element(stops, {}, [&](const TapStop& stop) {
            const QPointF corner = stop.places.first();
            return std::pair(corner.y() >= lineEnd, corner.x());
        });
        ordered << *next;
        stops.erase(next);
    }
    return ordered;
}

// Found as a finger would find it, so that nothing counts that is covered or out of sight.
QList<TapStop> stopsOnScreen() {
    QList<TapStop> stops, grounds;
    QHash<UIView*, QList<QRectF>> parts;
    const QRectF screen = UIScreen::mainScreen().bounds();
    for (double y = feelStep / 2; y < screen.height(); y += feelStep) {
        for (double x = feelStep / 2; x < screen.width(); x += feelStep) {
            const QPointF place(x, y);
            UIView* view = takerOfTap(viewOnScreenAt(place));
            if (!view) continue;
            if (!parts.contains(view)) parts[view] = partsToTap(*view);
            const QList<QRectF>& frames = parts[view];
            const QPointF inView = view->convertPointFromView(place, nullptr);
            const auto frame =
                std::ranges::find_if(frames, [=](const QRectF& part) { return part.contains(inView); });
            if (frame == frames.end()) continue;
            TapStop stop{view, int(frame - frames.begin()), *frame, listAround(view), {place}};
            QList<TapStop>& all = isGround(stop) ? grounds : stops;
            const auto known =
                std::ranges::find_if(all, [&](auto& other) { return other.isOf(view, stop.part); });
            known == all.end() ? void(all << stop) : void(known->places << place);
        }
    }
    return inReadingOrder(stops.isEmpty() ? grounds : stops);
}

// For a ring that covers nothing: around links of a page, cells of a grid, and icons.
bool hasRoomAround(const TapStop& stop) {
    if (qobject_cast<UIScrollView*>(stop.view)) return !isInput(*stop.view);
    if (stop.view->clipsToBounds() || qobject_cast<UITableViewCell*>(stop.view)) return false;
    const bool isCell = qobject_cast<UICollectionViewCell*>(stop.view);
    return isCell ? stop.list && stop.frame.width() < stop.list->width() - 10
                  : std::min(stop.frame.width(), stop.frame.height()) < 36;
}

void showRing(const TapStop& stop) {
    const auto makeBorder = [](const QRectF& frame, const QColor& color, double width, double radius) {
        const auto border = make<CALayer>();
        border->setFrame(frame);
        border->setBorderColor(color);
        border->setBorderWidth(width);
        border->setCornerRadius(radius);
        return border;
    };
    const double room = hasRoomAround(stop) ? 3 : -1;
    const QRectF frame = stop.frame.adjusted(-room, -room, room, room);
    const double roundest = std::min(frame.width(), frame.height()) / 2;
    const double radius = std::min(std::max(stop.view->cornerRadius(), 4.0), roundest);
    const Ref<CALayer> ring = makeBorder(frame, ringColor, 2, radius);
    ring->addSublayer(makeBorder(QRectF(QPointF(), frame.size()).adjusted(2, 2, -2, -2), ringEdge, 1,
                                 std::max(radius - 2, 0.0)));
    ring->setZPosition(1000);
    stop.view->layer()->addSublayer(ring);
    focusRing = ring.get();
}

void focusOn(const TapStop& stop) {
    DeskFocus::hide();
    visitedStops.removeIf([](const VisitedStop& visited) { return !visited.view; });
    visitedStops << VisitedStop(stop);
    if (auto* list = qobject_cast<UIScrollView*>(stop.list.data());
        list && stop.frame.height() < list->height())
        list->scrollRectToVisible(stop.view->convertRectToView(stop.frame, list), true);
    const bool waits = stop.view->attached(waitsForTapKey).toBool();
    if (!isInput(*stop.view) || waits || !stop.view->becomeFirstResponder()) showRing(stop);
}

qsizetype indexOfVisited(const QList<TapStop>& stops, const VisitedStop& visited) {
    const auto isSame = [&](const TapStop& stop) {
        if (!visited.list) return stop.isOf(visited.view, visited.part);
        if (stop.list != visited.list) return false;
        const QPointF place = visited.list->convertPointToView(visited.place, nullptr);
        return std::ranges::any_of(stop.places, [&](const QPointF& felt) {
            const QPointF way = felt - place;
            return std::max(std::abs(way.x()), std::abs(way.y())) <= feelStep / 2;
        });
    };
    const auto same = std::ranges::find_if(stops, isSame);
    return same == stops.end() ? -1 : same - stops.begin();
}

// The stop with the ring, if a finger could tap it now.
qsizetype indexOfRinged(const QList<TapStop>& stops) {
    return focusRing && !visitedStops.isEmpty() ? indexOfVisited(stops, visitedStops.last()) : -1;
}

// Where Tab begins anew: where it was on this page, else at the first field.
qsizetype startAmong(const QList<TapStop>& stops, bool forward) {
    for (const VisitedStop& visited : visitedStops | std::views::reverse) {
        if (const qsizetype same = indexOfVisited(stops, visited); same >= 0) return same;
        const auto isBeside = [&](const TapStop& stop) { return visited.list && stop.list == visited.list; };
        const auto beside = std::ranges::find_if(stops, isBeside); // it has been scrolled away
        if (beside != stops.end()) return beside - stops.begin();
    }
    if (!forward) return stops.size() - 1;
    const auto field = std::ranges::find_if(stops, [](const TapStop& stop) {
        return isInput(*stop.view) && !stop.view->attached(waitsForTapKey).toBool();
    });
    return field == stops.end() ? 0 : field - stops.begin();
}

void findRingAgain() {
    if (!std::exchange(isRingLost, false) || focusRing || visitedStops.isEmpty()) return;
    const QList<TapStop> stops = stopsOnScreen();
    if (const qsizetype same = indexOfVisited(stops, visitedStops.last()); same >= 0) showRing(stops[same]);
}

qsizetype indexOfView(const QList<TapStop>& stops, const QObject* view) {
    const auto found = std::ranges::find_if(stops, [=](const TapStop& stop) { return stop.view == view; });
    return view && found != stops.end() ? found - stops.begin() : -1;
}

void moveThumb(UISlider& slider, double way) {
    const UIView* thumb = slider.thumbView();
    const QPointF start = thumb->convertPointToView(thumb->bounds().center(), nullptr);
    UITouch* finger = TouchDispatcher::shared().press(start);
    TouchDispatcher::shared().move(finger, start + QPointF(way * slider.width(), 0));
    TouchDispatcher::shared().lift(finger);
}

}

bool DeskFocus::keyPressed(const QKeyEvent& event) {
    if (!focusRing || event.modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier)) return false;
    const int key = event.key();
    const bool isTap = key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Space;
    const bool isStep = key == Qt::Key_Left || key == Qt::Key_Right;
    if (!isTap && !isStep) {
        if (!event.text().trimmed().isEmpty()) hide(); // it is typed into a field
        return false;
    }
    const QList<TapStop> stops = stopsOnScreen();
    const qsizetype ringed = indexOfRinged(stops);
    if (ringed < 0) return false;
    const TapStop& stop = stops[ringed];
    auto* slider = qobject_cast<UISlider*>(stop.view.data());
    if (isStep) {
        if (slider) moveThumb(*slider, key == Qt::Key_Left ? -sliderStep : sliderStep);
        return slider;
    }
    if (event.isAutoRepeat() || slider) return true;
    if (isGround(stop)) hide();
    TouchDispatcher::shared().lift(TouchDispatcher::shared().press(stop.middle()));
    return true;
}

bool DeskFocus::move(bool forward, const UIView* from) {
    const QList<TapStop> stops = stopsOnScreen();
    if (stops.isEmpty()) return false;
    const qsizetype count = stops.size();
    qsizetype now = indexOfRinged(stops);
    if (now < 0) now = indexOfView(stops, focusRing ? nullptr : UIResponder::firstResponder());
    if (now < 0) now = indexOfView(stops, from);
    focusOn(stops[now < 0 ? startAmong(stops, forward) : (now + (forward ? 1 : count - 1)) % count]);
    return true;
}

void DeskFocus::hide() {
    isRingLost = false;
    if (focusRing) focusRing->removeFromSuperlayer();
    focusRing = nullptr;
}

UIView* DeskFocus::view() {
    return focusRing && focusRing->superlayer() ? focusRing->superlayer()->view() : nullptr;
}

void DeskFocus::leave(const UIView& leaving) {
    const UIView* ringed = view();
    if (!ringed || !ringed->isDescendantOf(&leaving)) return;
    hide();
    isRingLost = true;
    mainQueueAfter(drawnAnew, nullptr, findRingAgain);
}

void DeskFocus::setWaitsForTap(UIView& field) { field.attach(waitsForTapKey, true); }
