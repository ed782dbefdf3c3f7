/*
 * Holds the keyboard's state for the whole program: which input is in use, the stops that had the
 * ring, and a count of steps. A move by goTo first records the stop and draws the ring, then
 * scrolls, and may end in typing, which takes the ring away again. The look-ups for a page or a
 * cover change nothing and pick from the stops they are given.
 */
#include "platform/ui/input/FocusTrail.h"

#include "platform/ui/UIButton.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/FocusRing.h"
#include "platform/ui/input/ViewAt.h"

#include <ranges>

namespace {
FocusTrail::Use use = FocusTrail::Mouse;
QList<VisitedStop> visitedStops; // the newest last
int stepCount = 0;

// A strip may itself be half hidden in the list around it.
void bringIntoSight(const TapStop& stop) {
    const UIView* inner = stop.view;
    QRectF place = stop.frame;
    // The lists come outermost first, so this goes from the innermost outwards, with the place
    // converted into each list in turn.
    for (UIScrollView* list : stop.lists | std::views::reverse) {
        place = inner->convertRectToView(place, list);
        if (place.height() < list->height()) list->scrollRectToVisible(place, true);
        // The outer list needs to show no more than what the inner one lets through.
        place &= list->bounds();
        inner = list;
    }
}

// A field below a question is written in again after it.
void endTypingBeside(UIView& ringed) {
    auto* field = qobject_cast<UIView*>(UIResponder::firstResponder());
    const bool isBeside =
        field && field->window() == ringed.window() && coverAround(field) == coverAround(&ringed);
    if (isBeside) field->resignFirstResponder();
}
}

FocusTrail::Use FocusTrail::inUse() { return use; }

void FocusTrail::setInUse(Use now) {
    use = now;
    if (use != Ring) FocusRing::remove();
}

void FocusTrail::putRingOn(const TapStop& stop) {
    use = Ring;
    // Stops whose view is gone are dropped before the new one is added, so the list is never empty
    // after a step and last() can rely on it.
    visitedStops.removeIf([](const VisitedStop& visited) { return !visited.view; });
    visitedStops << VisitedStop(stop);
    ++stepCount;
    FocusRing::showAround(stop);
}

void FocusTrail::goTo(const TapStop& stop) {
    putRingOn(stop);
    bringIntoSight(stop);
    if (auto* footer = qobject_cast<LoadMoreFooter*>(stop.view.data())) footer->beginRefreshing();
    // The order counts: a field that waits for a tap must not become first responder here, and one
    // that refuses keeps the ring.
    if (!stop.isInput() || stop.waitsForTap() || !stop.view->becomeFirstResponder())
        return endTypingBeside(*stop.view);
    setInUse(Typing);
    if (auto* field =
            qobject_cast<UITextField*>(stop.view.data())) // what is typed takes the place of the old
        field->setSelectedTextRange({0, field->text().size()});
}

int FocusTrail::steps() { return stepCount; }

const VisitedStop& FocusTrail::last() { return visitedStops.last(); }

const TapStop* FocusTrail::lastBelow(const UIView* cover, const TapStops& stops) {
    for (const VisitedStop& visited : visitedStops | std::views::reverse) {
        // Each visit below this cover is tried for the same stop, then for a neighbour, before an
        // older visit is asked.
        if (visited.cover != cover) continue;
        if (const TapStop* same = visited.findAmong(stops)) return same;
        if (const TapStop* beside = visited.nearestInList(stops)) return beside;
    }
    return nullptr;
}

const TapStop* FocusTrail::startOn(const UIView& cover, const TapStops& stops) {
    const UIView* usual = usualAnswer(cover);
    const TapStop* answer = findStop(stops, [&](const TapStop& stop) { return stop.view == usual; });
    const auto isThere = [&](const TapStop& stop) { return stop.view->isDescendantOf(&cover); };
    return answer ? answer : findStop(stops, isThere);
}

UIView* FocusTrail::coverNow() {
    return coverAround(viewOnScreenAt(UIScreen::mainScreen().bounds().center()));
}

bool FocusTrail::isBeside(const UIView* cover, const UIView& view) {
    const bool isPage = cover && qobject_cast<const UIViewController*>(cover->nextResponder());
    return cover && !isPage && !view.isDescendantOf(cover);
}
