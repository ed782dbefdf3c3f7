#include "platform/core/Queue.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/input/DeskFocus.h"
#include "platform/ui/input/FocusRing.h"
#include "platform/ui/input/FocusTrail.h"

// The ring follows what the screen shows: what had it may be covered, gone, scrolled away, or drawn anew.

namespace {
constexpr double drawnAnew = 0.4; // seconds until the screen shows what has changed

// What of the screen decides where the ring belongs.
struct Surroundings {
    int step = 0;             // that the ring made last
    QPointer<UIView> cover;   // over the page
    QPointer<UIView> touched; // by a finger that would tap what has the ring
    bool isReached = false;   // by that finger

    bool operator==(const Surroundings&) const = default;

    static Surroundings now() {
        const VisitedStop& last = FocusTrail::last();
        UIView* touched = last.touched();
        const bool isReached = FocusRing::view() && takerOfTap(touched) == last.view && last.showsTheSame();
        return {FocusTrail::steps(), FocusTrail::coverNow(), touched, isReached};
    }
    bool haveRing() const { return isReached && !FocusTrail::isBeside(cover, *FocusRing::view()); }
};
Surroundings surroundings;
bool isRingSought = false;

bool mayRingMove() {
    return FocusTrail::inUse() == FocusTrail::Ring ||
           (FocusTrail::inUse() == FocusTrail::Typing && !UIResponder::firstResponder());
}

// Below something that passes, such as a HUD, or on bars that are hidden.
bool isRingWaiting() {
    const UIView* ringed = FocusRing::view();
    const VisitedStop& last = FocusTrail::last();
    return ringed && ringed->window() && last.cover == surroundings.cover && last.showsTheSame() &&
           !last.isScrolledAway();
}

// Nothing has come over what had it, or gone from there. A page whose taps mean something else for a while,
// such as a chat that offers faces, isn't covered by itself.
bool hasSameCover() {
    const VisitedStop& last = FocusTrail::last();
    const UIView* cover = surroundings.cover;
    return last.cover == cover || (cover && last.view && last.view->isDescendantOf(cover));
}

const TapStop* whereRingBelongs(const TapStops& stops) {
    const VisitedStop& last = FocusTrail::last();
    const UIView* cover = surroundings.cover;
    if (hasSameCover()) {
        if (const TapStop* same = last.findAmong(stops)) return same;
        if (last.isGround) return stops.isEmpty() ? nullptr : &stops.first();
        if (const TapStop* beside = last.nearestOnPage(stops)) return beside;
    }
    const TapStop* before = FocusTrail::lastBelow(cover, stops);
    return before || !cover ? before : FocusTrail::startOn(*cover, stops);
}

void moveRing() {
    const TapStops stops = tapStopsOnScreen();
    const TapStop* stop = whereRingBelongs(stops);
    if (!stop || (stop->isGround() && stop->view != surroundings.cover)) return;
    // A field that was left is written in again, and rows that were waited for come into sight.
    const VisitedStop& last = FocusTrail::last();
    const bool comesBack = !hasSameCover() || !last.isPageOnScreen();
    const bool hasWaited = qobject_cast<LoadMoreFooter*>(last.view);
    comesBack || hasWaited ? FocusTrail::goTo(*stop) : FocusTrail::putRingOn(*stop);
    surroundings = Surroundings::now();
}

// Once nothing has changed for a moment, as what comes may still be moving.
void moveRingSoon() {
    isRingSought = true;
    mainQueueAfter(drawnAnew, nullptr, [] {
        isRingSought = false;
        if (!mayRingMove()) return;
        const Surroundings now = Surroundings::now();
        if (std::exchange(surroundings, now) != now) return moveRingSoon();
        if (!now.haveRing() && !isRingWaiting()) moveRing();
    });
}
}

void DeskFocus::follow() {
    if (!mayRingMove() || isRingSought) return;
    const Surroundings now = Surroundings::now();
    if (std::exchange(surroundings, now) != now && !now.haveRing()) moveRingSoon();
}
