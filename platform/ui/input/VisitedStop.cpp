/*
 * Remembers a stop by its view, name, page and place, so that it can be found again among stops
 * gathered later. findAmong looks for the stop itself, while nearestInList and nearestOnPage
 * settle for a neighbour, measured from the old place on the screen. The results point into the
 * given list and last no longer than it does.
 */
#include "platform/ui/input/VisitedStop.h"

#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UITableViewCell.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/ViewAt.h"

#include <QLineF>

namespace {
// The page on which it stands, or which the bar belongs to just now.
const UIResponder* pageAround(const UIResponder* responder) {
    while (responder && !qobject_cast<const UIViewController*>(responder))
        responder = responder->nextResponder();
    const auto* pages = qobject_cast<const UINavigationController*>(responder);
    return pages ? pages->topViewController() : responder;
}

// Only rows and cells have one: it stays with what they show when that moves.
QString nameOf(const UIView* view) {
    const bool isListed =
        qobject_cast<const UICollectionViewCell*>(view) || qobject_cast<const UITableViewCell*>(view);
    return isListed ? view->accessibilityLabel : QString();
}

template <typename Condition>
const TapStop* nearestStop(const QPointF& place, const TapStops& stops, Condition isSought) {
    const auto wayTo = [&](const TapStop& stop) { return QLineF(stop.middle(), place).length(); };
    const TapStop* nearest = nullptr;
    for (const TapStop& stop : stops)
        if (isSought(stop) && (!nearest || wayTo(stop) < wayTo(*nearest))) nearest = &stop;
    return nearest;
}
}

// The stop's view must still exist. Members are initialized in the order of their declaration, so
// onScreen is ready for inView and inList.
VisitedStop::VisitedStop(const TapStop& stop)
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

const TapStop* VisitedStop::findAmong(const TapStops& stops) const {
    // In a list, what counts is the remembered spot in the list's coordinates, whichever view lies
    // there now; elsewhere it is the same view and part.
    const TapStop* there = findStop(stops, [&](const TapStop& stop) {
        if (!list) return stop.isOf(view, part);
        return stop.list() == list && stop.liesAt(list->convertPointToView(inList, nullptr));
    });
    if (name.isEmpty() || (there && nameOf(there->view) == name)) return there;
    // Another name lies at that spot, or nothing: the row may have moved, so the nearest of the
    // same name in this list is taken, and failing that, whatever lies there.
    const TapStop* moved = nearestStop(onScreen, stops, [&](const TapStop& stop) {
        return stop.list() == list && nameOf(stop.view) == name;
    });
    return moved ? moved : there;
}

const TapStop* VisitedStop::nearestInList(const TapStops& stops) const {
    return nearestStop(onScreen, stops, [&](const TapStop& stop) { return list && stop.list() == list; });
}

const TapStop* VisitedStop::nearestOnPage(const TapStops& stops) const {
    return nearestStop(onScreen, stops,
                       [&](const TapStop& stop) { return page && pageAround(stop.view) == page; });
}

QPointF VisitedStop::placeNow() const {
    return view && view->window() ? view->convertPointToView(inView, nullptr) : onScreen;
}

UIView* VisitedStop::touched() const { return viewOnScreenAt(placeNow()); }

// A view that is no row or cell has an empty name then and now, so it passes as long as it exists.
bool VisitedStop::showsTheSame() const { return view && nameOf(view) == name; }

bool VisitedStop::isScrolledAway() const {
    return list && !list->pointInside(list->convertPointFromView(placeNow(), nullptr));
}

bool VisitedStop::isPageOnScreen() const {
    const auto* shown = qobject_cast<const UIViewController*>(page.data());
    return shown && shown->isOnScreen();
}
