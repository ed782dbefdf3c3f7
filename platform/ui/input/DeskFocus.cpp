#include "platform/ui/input/DeskFocus.h"

#include "platform/core/Queue.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/components/CarouselView.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/input/FocusRing.h"
#include "platform/ui/input/FocusTrail.h"
#include "platform/ui/input/NextStop.h"
#include "platform/ui/input/TouchDispatcher.h"

#include <QKeyEvent>

namespace {
QPointer<UIView> typedIn; // the field that took the last keys

// Beside what a key has tapped. The tap may have switched that off, as it does with the one of several that
// is chosen, and Tab goes on from there.
struct Neighbours {
    int step = -1; // of the ring
    QPointer<UIView> before, after;
} neighbours;

// What has the ring, also while it is being drawn anew; null when a finger can't tap it now.
const TapStop* ringedAmong(const TapStops& stops) {
    return FocusTrail::inUse() == FocusTrail::Ring ? FocusTrail::last().findAmong(stops) : nullptr;
}

// --- Tab

// A menu with something to tap keeps the ring, though it may leave the bar above it free.
TapStops stopsForTab() {
    const TapStops stops = tapStopsOnScreen();
    TapStops inCover = stops;
    inCover.removeIf([cover = FocusTrail::coverNow()](const TapStop& stop) {
        return FocusTrail::isBeside(cover, *stop.view);
    });
    return inCover.isEmpty() ? stops : inCover;
}

// Where it was before on this page or question, or else at the first field.
const TapStop& startAmong(const TapStops& stops, bool forward) {
    const UIView* cover = FocusTrail::coverNow();
    if (const TapStop* last = FocusTrail::lastBelow(cover, stops)) return *last;
    if (!forward) return stops.last();
    const auto isField = [](const TapStop& stop) { return stop.isInput() && !stop.waitsForTap(); };
    const TapStop* start = findStop(stops, isField);
    if (!start && cover) start = FocusTrail::startOn(*cover, stops);
    return start ? *start : stops.first();
}

// A field that has sent its text, as a search does, leads past the buttons around it to the rows that came of
// it, and backwards into itself.
TapStop stopBesideSent(const TapStop& field, const TapStops& stops, bool forward) {
    if (!forward) return field;
    const TapStop* row = findStop(stops, [&](const TapStop& stop) {
        return &stop > &field && qobject_cast<UITableView*>(stop.list());
    });
    return row ? *row : nextStop(field, stops, true);
}

// The buttons beside a field may be hidden for as long as somebody writes in it. They come back once the
// keyboard has gone, and before what follows on the page.
void goToWhatComesBack(const QPointer<UIView>& field, const TapStops& before) {
    mainQueue(field, [field, before, step = FocusTrail::steps()] {
        if (!field->window() || FocusTrail::steps() != step) return;
        field->window()->layoutIfNeeded();
        const TapStops stops = tapStopsOnScreen();
        const TapStop* left = findStop(stops, [=](const TapStop& stop) { return stop.view == field; });
        if (!left || left == &stops.last()) return;
        const TapStop& beside = left[1];
        const auto isBeside = [&](const TapStop& stop) { return stop.view == beside.view; };
        if (!findStop(before, isBeside)) FocusTrail::goTo(beside);
    });
}

// The end of a list that loads its next rows. Tab waits there, and goes on to the first of them.
bool hasGoneToNewRows(const TapStop& now) {
    const auto* footer = qobject_cast<LoadMoreFooter*>(FocusTrail::last().view.data());
    if (!footer || (now.view == footer && !footer->isRefreshing())) return false;
    if (now.view != footer) FocusTrail::goTo(now);
    return true;
}

// --- the other keys

bool tap(const TapStop& stop, const QPointF& place) {
    if (stop.isGround()) FocusRing::remove();
    TouchDispatcher::shared().lift(TouchDispatcher::shared().press(place));
    return true;
}

bool tap(const TapStop& stop) { return tap(stop, stop.middle()); }

// A page that fills the screen shows its bars, unless the tap meets a picture or a link on it.
bool tapAboveContent(const TapStop& page) {
    const double middle = page.middle().x();
    const auto fromTheTop = [=](const QPointF& place) {
        return std::pair(place.y(), std::abs(place.x() - middle));
    };
    return tap(page, *std::ranges::min_element(page.places, {}, fromTheTop));
}

bool tapByKey(const TapStop& stop, const QKeyEvent& event) {
    if (event.isAutoRepeat()) return true;
    QKeyEvent offered(event.type(), event.key(), event.modifiers(), event.text());
    return (stop.isGround() && stop.view->keyPressed(offered)) || tap(stop);
}

void moveThumb(UISlider& slider, double way) {
    const UIView* thumb = slider.thumbView();
    const QPointF start = thumb->convertPointToView(thumb->bounds().center(), nullptr);
    UITouch* finger = TouchDispatcher::shared().press(start);
    TouchDispatcher::shared().move(finger, start + QPointF(way * slider.width(), 0));
    TouchDispatcher::shared().lift(finger);
}

bool turnPage(UIScrollView& pages, int way) {
    UIWheelEvent turn; // so whoever follows the pages hears of the same steps
    turn.location = pages.convertPointToView(pages.bounds().center(), nullptr);
    turn.delta = {-way * pages.width(), 0};
    turn.timestamp = AnimationClock::shared().now();
    return pages.wheelTurned(turn);
}

// Whether the arrows move something in it, or around it.
bool step(const TapStop& ringed, int way) {
    auto* slider = qobject_cast<UISlider*>(ringed.view);
    auto* carousel = qobject_cast<CarouselView*>(ringed.view);
    if (slider) moveThumb(*slider, way * 0.1);
    if (carousel) carousel->scrollToItemAtIndex(carousel->currentItemIndex() + way, true);
    const auto pages = std::ranges::find_if(ringed.lists, [](auto* list) { return isTurnedByArrows(*list); });
    return slider || carousel || (pages != ringed.lists.end() && turnPage(**pages, way));
}
}

bool DeskFocus::move(bool forward, const UIView* from) {
    const TapStops stops = stopsForTab();
    if (stops.isEmpty()) return false;
    if (stops.first().isGround() && stops.first().view != FocusTrail::coverNow()) {
        FocusTrail::putRingOn(stops.first()); // on the bars that come with the tap
        return tapAboveContent(stops.first());
    }
    const auto stopOf = [&](const QObject* view) {
        return view ? findStop(stops, [=](const TapStop& stop) { return stop.view.data() == view; })
                    : nullptr;
    };
    const bool hasRing = FocusTrail::inUse() == FocusTrail::Ring;
    const TapStop* now = hasRing ? ringedAmong(stops) : stopOf(UIResponder::firstResponder());
    if (now && hasRing && forward && hasGoneToNewRows(*now)) return true;
    if (!now) now = stopOf(from);
    const bool isSwitchedOff = hasRing && !now && neighbours.step == FocusTrail::steps();
    const TapStop* beside = isSwitchedOff ? stopOf(forward ? neighbours.after : neighbours.before) : nullptr;
    const TapStop* sent = hasRing ? nullptr : stopOf(typedIn);
    const QPointer field(qobject_cast<UIView*>(UIResponder::firstResponder()));
    FocusTrail::goTo(now      ? nextStop(*now, stops, forward)
                     : beside ? *beside
                     : sent   ? stopBesideSent(*sent, stops, forward)
                              : startAmong(stops, forward));
    if (forward && field && !UIResponder::firstResponder()) goToWhatComesBack(field, stops);
    return true;
}

bool DeskFocus::keyPressed(const QKeyEvent& event) {
    if (auto* field = qobject_cast<UIView*>(UIResponder::firstResponder())) typedIn = field;
    if (FocusTrail::inUse() != FocusTrail::Ring) return false;
    if (event.modifiers() & ~(Qt::ShiftModifier | Qt::KeypadModifier)) return false;
    const int key = event.key();
    const bool isTap = key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Space;
    const bool isStep = key == Qt::Key_Left || key == Qt::Key_Right;
    const bool isLetter = !isTap && !event.text().isEmpty() && event.text().front().isPrint();
    if (!isTap && !isStep && !isLetter) return false;

    const TapStops stops = tapStopsOnScreen();
    const TapStop* ringed = ringedAmong(stops);
    if (isLetter) {
        if (ringed && ringed->isInput()) tap(*ringed); // it has waited for its tap
        giveWay();
        return false;
    }
    if (!ringed) return false;
    if (isStep) return step(*ringed, key == Qt::Key_Left ? -1 : 1);
    const qsizetype place = ringed - stops.data();
    neighbours = {FocusTrail::steps(), stops.value(place - 1).view, stops.value(place + 1).view};
    return qobject_cast<UISlider*>(ringed->view.data()) || tapByKey(*ringed, event);
}

void DeskFocus::hide() {
    FocusTrail::setInUse(FocusTrail::Mouse);
    typedIn = nullptr;
}

void DeskFocus::giveWay() {
    if (FocusTrail::inUse() == FocusTrail::Ring) FocusTrail::setInUse(FocusTrail::Typing);
}

UIView* DeskFocus::view() { return FocusRing::view(); }

void DeskFocus::leave(const UIView& leaving) {
    if (const UIView* ringed = view(); ringed && ringed->isDescendantOf(&leaving)) FocusRing::remove();
}
