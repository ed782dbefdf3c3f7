#include "platform/ui/input/DeskFocus.h"

#include "platform/core/Queue.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UITableViewCell.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/TapStop.h"
#include "platform/ui/input/TouchDispatcher.h"
#include "platform/ui/input/ViewAt.h"

#include <QKeyEvent>
#include <QLineF>

#include <ranges>

namespace {
const QByteArray waitsForTapKey = "waitsForTap";
const QColor ringColor(0, 106, 255), ringEdge(255, 255, 255, 200);

constexpr double sliderStep = 0.1;
constexpr double drawnAnew = 0.4; // seconds until the screen shows what has changed

// The page on which it stands, or which the bar belongs to just now.
const UIResponder* pageAround(const UIResponder* responder) {
    while (responder && !qobject_cast<const UIViewController*>(responder))
        responder = responder->nextResponder();
    const auto* pages = qobject_cast<const UINavigationController*>(responder);
    return pages ? pages->topViewController() : responder;
}

// Of what a list shows, such as the title of a book, which keeps it when it moves.
QString nameOf(const UIView* view) {
    const bool isListed =
        qobject_cast<const UICollectionViewCell*>(view) || qobject_cast<const UITableViewCell*>(view);
    return isListed ? view->accessibilityLabel : QString();
}

// Where the ring was. Rows are drawn anew with other views, so in a list the name counts, or else the place.
struct VisitedStop {
    QPointer<UIView> view;
    int part = 0;
    bool isGround = false;
    QPointer<UIScrollView> list;
    QString name;
    QPointer<const UIResponder> page;
    const void* cover;                // only to be compared
    QPointF onScreen, inView, inList; // the place that is tapped

    explicit VisitedStop(const TapStop& stop)
        : view(stop.view),
          part(stop.part),
          isGround(stop.isGround()),
          list(stop.list()),
          name(nameOf(stop.view)),
          page(pageAround(stop.view)),
          cover(coverAround(stop.view)),
          onScreen(stop.middle()),
          inView(view->convertPointFromView(onScreen, nullptr)),
          inList(list ? list->convertPointFromView(onScreen, nullptr) : QPointF()) {}

    bool is(const TapStop& stop) const {
        if (!list) return stop.isOf(view, part);
        return stop.list() == list && stop.liesAt(list->convertPointToView(inList, nullptr));
    }
    bool showsTheSame() const { return view && nameOf(view) == name; }
    QPointF placeNow() const {
        return view && view->window() ? view->convertPointToView(inView, nullptr) : onScreen;
    }
    // The view below the finger that would tap it.
    UIView* touched() const { return viewOnScreenAt(placeNow()); }
    bool isScrolledAway() const {
        return list && !list->pointInside(list->convertPointFromView(placeNow(), nullptr));
    }
};

// What decides where the ring belongs.
struct Surroundings {
    QPointer<UIView> cover;   // over the page
    QPointer<UIView> touched; // by a finger that would tap what has the ring
    bool isReached = false;   // by that finger

    bool operator==(const Surroundings&) const = default;
};

enum { Mouse, Ring, Typing } inUse = Mouse;
QList<VisitedStop> visitedStops; // the newest last, which has the ring if there is one
QPointer<UIView> fieldBefore;    // in which somebody has typed since the mouse or the ring were used
QPointer<CALayer> focusRing;
Surroundings surroundings;
bool isLookedFor = false;

constexpr double ringRoom = 3;

// For a ring that covers nothing: around links of a page, cells of a grid, and icons.
bool hasRoomAround(const TapStop& stop) {
    if (qobject_cast<UIScrollView*>(stop.view)) return !stop.isInput();
    if (stop.view->clipsToBounds() || qobject_cast<UITableViewCell*>(stop.view)) return false;
    if (!qobject_cast<UICollectionViewCell*>(stop.view))
        return std::min(stop.frame.width(), stop.frame.height()) < 36;
    const QRectF ring = stop.frame.adjusted(-ringRoom, -ringRoom, ringRoom, ringRoom);
    const UIScrollView* list = stop.list(); // cuts off what lies beside its content
    return list && QRectF(QPointF(), list->contentSize()).contains(stop.view->convertRectToView(ring, list));
}

// A hint that goes wherever it is tapped needs none: the ring would lie around what stands behind it.
bool hasVisibleRing(const TapStop& stop) { return !stop.isGround() || coverAround(stop.view) != stop.view; }

void showRing(const TapStop& stop) {
    const auto makeBorder = [&](const QRectF& frame, const QColor& color, double width, double radius) {
        const auto border = make<CALayer>();
        border->setFrame(frame);
        border->setBorderColor(color);
        border->setBorderWidth(hasVisibleRing(stop) ? width : 0);
        border->setCornerRadius(radius);
        return border;
    };
    const double room = hasRoomAround(stop) ? ringRoom : -1;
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

void removeRing() {
    if (focusRing) focusRing->removeFromSuperlayer();
    focusRing = nullptr;
}

UIView* coverNow() { return coverAround(viewOnScreenAt(UIScreen::mainScreen().bounds().center())); }

bool isRingOn(const UIView* cover) {
    const UIView* ringed = DeskFocus::view();
    return ringed && (!cover || ringed->isDescendantOf(cover));
}

Surroundings surroundingsNow() {
    UIView* touched = visitedStops.last().touched();
    const VisitedStop& last = visitedStops.last();
    return {coverNow(), touched,
            isRingOn(nullptr) && takerOfTap(touched) == last.view && last.showsTheSame()};
}

void ringOn(const TapStop& stop) {
    removeRing();
    inUse = Ring;
    fieldBefore = nullptr;
    visitedStops.removeIf([](const VisitedStop& visited) { return !visited.view; });
    visitedStops << VisitedStop(stop);
    showRing(stop);
    surroundings = surroundingsNow();
}

// A field below a question is written in again after it.
void endTypingBeside(UIView& ringed) {
    auto* field = qobject_cast<UIView*>(UIResponder::firstResponder());
    const bool isBeside =
        field && field->window() == ringed.window() && coverAround(field) == coverAround(&ringed);
    if (isBeside) field->resignFirstResponder();
}

void focusOn(const TapStop& stop) {
    ringOn(stop);
    if (UIScrollView* list = stop.list(); list && stop.frame.height() < list->height())
        list->scrollRectToVisible(stop.view->convertRectToView(stop.frame, list), true);
    const bool waits = stop.view->attached(waitsForTapKey).toBool();
    if (stop.isInput() && !waits && stop.view->becomeFirstResponder()) return DeskFocus::giveWay();
    endTypingBeside(*stop.view);
}

template <typename Condition>
qsizetype indexWhere(const QList<TapStop>& stops, Condition isSought) {
    const auto found = std::ranges::find_if(stops, isSought);
    return found == stops.end() ? -1 : found - stops.begin();
}

template <typename Condition>
qsizetype nearestTo(const QPointF& place, const QList<TapStop>& stops, Condition isSought) {
    qsizetype nearest = -1;
    double shortest = 0;
    for (qsizetype i = 0; i < stops.size(); i++) {
        if (!isSought(stops[i])) continue;
        const double length = QLineF(stops[i].middle(), place).length();
        if (nearest >= 0 && length >= shortest) continue;
        nearest = i;
        shortest = length;
    }
    return nearest;
}

qsizetype indexOfVisited(const QList<TapStop>& stops, const VisitedStop& visited) {
    const qsizetype there = indexWhere(stops, [&](const TapStop& stop) { return visited.is(stop); });
    if (visited.name.isEmpty() || (there >= 0 && nameOf(stops[there].view) == visited.name)) return there;
    const auto hasMoved = [&](const TapStop& stop) {
        return stop.list() == visited.list && nameOf(stop.view) == visited.name;
    };
    const qsizetype moved = nearestTo(visited.onScreen, stops, hasMoved);
    return moved >= 0 ? moved : there;
}

// The stop with the ring, if a finger could tap it now. It counts also while it is being drawn anew.
qsizetype indexOfRinged(const QList<TapStop>& stops) {
    return inUse == Ring ? indexOfVisited(stops, visitedStops.last()) : -1;
}

// Where the ring was last on what lies on top, or beside it when that has been scrolled away.
qsizetype indexOfLastVisited(const QList<TapStop>& stops, const UIView* cover) {
    for (const VisitedStop& visited : visitedStops | std::views::reverse) {
        if (visited.cover != cover) continue;
        if (const qsizetype same = indexOfVisited(stops, visited); same >= 0) return same;
        const auto isInList = [&](const TapStop& stop) {
            return visited.list && stop.list() == visited.list;
        };
        const qsizetype beside = nearestTo(visited.onScreen, stops, isInList);
        if (beside >= 0) return beside;
    }
    return -1;
}

// The usual answer, or the first thing there.
qsizetype startOn(const UIView& cover, const QList<TapStop>& stops) {
    const UIButton* usual = usualAnswer(cover);
    const qsizetype answer =
        indexWhere(stops, [=](const TapStop& stop) { return stop.view.data() == usual; });
    if (answer >= 0) return answer;
    return indexWhere(stops, [&](const TapStop& stop) { return stop.view->isDescendantOf(&cover); });
}

// Where Tab begins anew: where it was on this page, else at the first field.
qsizetype startAmong(const QList<TapStop>& stops, bool forward) {
    const UIView* cover = coverNow();
    if (const qsizetype last = indexOfLastVisited(stops, cover); last >= 0) return last;
    if (!forward) return stops.size() - 1;
    const qsizetype field = indexWhere(stops, [](const TapStop& stop) {
        return stop.isInput() && !stop.view->attached(waitsForTapKey).toBool();
    });
    return std::max<qsizetype>(0, field < 0 && cover ? startOn(*cover, stops) : field);
}

// What had the ring may be covered, gone, scrolled away, or drawn anew at the same place.
qsizetype whereRingBelongs(const QList<TapStop>& stops) {
    const VisitedStop& last = visitedStops.last();
    const UIView* cover = surroundings.cover;
    if (last.cover == cover) {
        if (const qsizetype same = indexOfVisited(stops, last); same >= 0) return same;
        if (last.isGround) return 0;
        const auto isOnPage = [&](const TapStop& stop) {
            return last.page && pageAround(stop.view) == last.page;
        };
        const qsizetype beside = nearestTo(last.onScreen, stops, isOnPage);
        if (beside >= 0) return beside;
    }
    const qsizetype before = indexOfLastVisited(stops, cover);
    return before < 0 && cover ? startOn(*cover, stops) : before;
}

// While somebody is typing, the ring waits for the field to end.
bool mayRingMove() { return inUse == Ring || (inUse == Typing && !UIResponder::firstResponder()); }

// Below something that passes, such as a HUD, or on bars that are hidden.
bool isRingWaiting(const UIView* cover) {
    const UIView* ringed = DeskFocus::view();
    const VisitedStop& last = visitedStops.last();
    return ringed && ringed->window() && last.cover == cover && last.showsTheSame() && !last.isScrolledAway();
}

// Once nothing has changed for a moment, as what comes may still be moving.
void findRingSoon() {
    isLookedFor = true;
    mainQueueAfter(drawnAnew, nullptr, [] {
        isLookedFor = false;
        if (!mayRingMove()) return;
        const Surroundings now = surroundingsNow();
        if (std::exchange(surroundings, now) != now) return findRingSoon();
        if (now.isReached && isRingOn(now.cover)) return;
        if (isRingWaiting(now.cover)) return;
        const QList<TapStop> stops = tapStopsOnScreen();
        const qsizetype place = whereRingBelongs(stops);
        if (place < 0 || (stops[place].isGround() && stops[place].view != now.cover)) return;
        const VisitedStop& last = visitedStops.last();
        const auto* page = qobject_cast<const UIViewController*>(last.page.data());
        const bool comesBack = last.cover != now.cover || !page || !page->isOnScreen();
        comesBack ? focusOn(stops[place]) : ringOn(stops[place]); // a field that was left is written in again
    });
}

// A field that has sent its text, as a search does, leads past the buttons around it to the rows that came of
// it, and backwards into itself.
qsizetype stopBeside(qsizetype sentField, bool forward, const QList<TapStop>& stops) {
    if (!forward) return sentField;
    for (qsizetype i = sentField + 1; i < stops.size(); i++)
        if (qobject_cast<UITableView*>(stops[i].list())) return i;
    return (sentField + 1) % stops.size();
}

// The list that one would leave by going on to the other stop, or by beginning anew.
UIScrollView* listLeft(const TapStop& stop, const TapStop& next, bool beginsAnew) {
    const auto list = std::ranges::find_if(stop.lists, [&](UIScrollView* one) {
        return (beginsAnew || !next.lists.contains(one)) &&
               one->maximumContentOffset().y() > one->minimumContentOffset().y();
    });
    return list == stop.lists.end() ? nullptr : *list;
}

// The next thing to tap in a list that goes on out of sight. What has nothing more stays as it is.
std::optional<TapStop> scrollToNext(const TapStop& stop, UIScrollView& list, bool forward) {
    constexpr int mostPages = 20;
    constexpr double keptInSight = 40;
    const auto heightInList = [&](const TapStop& one) {
        return list.convertPointFromView(one.places.first(), nullptr).y();
    };
    const QPointF start = list.contentOffset();
    const double before = heightInList(stop), way = forward ? 1 : -1;
    const double first = list.minimumContentOffset().y(), last = list.maximumContentOffset().y();
    for (int page = 0; page < mostPages; page++) {
        const double now = list.contentOffset().y();
        const double next = std::clamp(now + way * (list.height() - keptInSight), first, last);
        if (next == now) break;
        list.setContentOffset({start.x(), next}, false);
        list.layoutIfNeeded();
        QList<TapStop> stops = tapStopsOnScreen();
        if (!forward) std::ranges::reverse(stops);
        const auto found = std::ranges::find_if(stops, [&](const TapStop& one) {
            return one.lists.contains(&list) && way * (heightInList(one) - before) > 0 &&
                   !one.isOf(stop.view, stop.part);
        });
        if (found != stops.end()) return *found;
    }
    list.setContentOffset(start, false);
    return {};
}

bool tap(const TapStop& stop) {
    if (stop.isGround()) removeRing();
    TouchDispatcher::shared().lift(TouchDispatcher::shared().press(stop.middle()));
    return true;
}

// Also in a field that waits for its tap.
void beginTyping() {
    const QList<TapStop> stops = tapStopsOnScreen();
    const qsizetype ringed = indexOfRinged(stops);
    if (ringed >= 0 && stops[ringed].isInput()) tap(stops[ringed]);
    DeskFocus::giveWay();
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
    if (auto* field = qobject_cast<UIView*>(UIResponder::firstResponder())) fieldBefore = field;
    if (inUse != Ring || event.modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier)) return false;
    const int key = event.key();
    const bool isTap = key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Space;
    const bool isStep = key == Qt::Key_Left || key == Qt::Key_Right;
    if (!isTap && !isStep) {
        const bool isTyped = std::ranges::any_of(event.text(), [](QChar letter) { return letter.isPrint(); });
        if (isTyped) beginTyping();
        return false;
    }
    const QList<TapStop> stops = tapStopsOnScreen();
    const qsizetype ringed = indexOfRinged(stops);
    if (ringed < 0) return false;
    const TapStop& stop = stops[ringed];
    auto* slider = qobject_cast<UISlider*>(stop.view.data());
    if (isStep) {
        if (slider) moveThumb(*slider, key == Qt::Key_Left ? -sliderStep : sliderStep);
        return slider;
    }
    if (event.isAutoRepeat() || slider) return true;
    QKeyEvent offered(event.type(), key, event.modifiers(), event.text());
    return (stop.isGround() && stop.view->keyPressed(offered)) || tap(stop);
}

bool DeskFocus::move(bool forward, const UIView* from) {
    const QList<TapStop> stops = tapStopsOnScreen();
    if (stops.isEmpty()) return false;
    if (stops.first().isGround() && stops.first().view != coverNow()) {
        ringOn(stops.first()); // on the bars that come with the tap
        return tap(stops.first());
    }
    const qsizetype count = stops.size();
    const auto indexOfView = [&](const QObject* view) {
        return view ? indexWhere(stops, [=](const TapStop& stop) { return stop.view.data() == view; }) : -1;
    };
    qsizetype now = indexOfRinged(stops);
    if (now < 0) now = indexOfView(inUse == Ring ? nullptr : UIResponder::firstResponder());
    if (now < 0) now = indexOfView(from);
    const qsizetype sentField = now < 0 ? indexOfView(fieldBefore) : -1;
    const qsizetype next = sentField >= 0 ? stopBeside(sentField, forward, stops)
                           : now < 0      ? startAmong(stops, forward)
                                          : (now + (forward ? 1 : count - 1)) % count;
    const bool beginsAnew = forward ? next <= now : next >= now;
    UIScrollView* list = now >= 0 ? listLeft(stops[now], stops[next], beginsAnew) : nullptr;
    const std::optional<TapStop> hidden =
        list ? scrollToNext(stops[now], *list, forward) : std::optional<TapStop>();
    focusOn(hidden ? *hidden : stops[next]);
    return true;
}

void DeskFocus::hide() {
    inUse = Mouse;
    fieldBefore = nullptr;
    removeRing();
}

void DeskFocus::giveWay() {
    if (inUse != Ring) return;
    inUse = Typing;
    removeRing();
}

UIView* DeskFocus::view() {
    return focusRing && focusRing->superlayer() ? focusRing->superlayer()->view() : nullptr;
}

void DeskFocus::leave(const UIView& leaving) {
    if (const UIView* ringed = view(); ringed && ringed->isDescendantOf(&leaving)) removeRing();
}

void DeskFocus::follow() {
    if (!mayRingMove() || isLookedFor) return;
    const Surroundings now = surroundingsNow();
    const bool isSame = std::exchange(surroundings, now) == now;
    if (!isSame && !(now.isReached && isRingOn(now.cover))) findRingSoon();
}

void DeskFocus::setWaitsForTap(UIView& field) { field.attach(waitsForTapKey, true); }
