#pragma once

#include "platform/ui/UIScrollView.h"
#include "platform/ui/input/TapStop.h"

// Where the keyboard's ring was, and what stands there now. Pages are built anew, and lists draw their rows
// anew with other views: there the name counts, such as the title of a book, or else the place.
struct VisitedStop {
    QPointer<UIView> view;
    int part = 0;
    bool isGround = false;
    QPointer<UIScrollView> list;
    QString name;
    QPointer<const UIResponder> page;
    const void* cover;                // over the page; only to be compared
    QPointF onScreen, inView, inList; // the place that is tapped

    explicit VisitedStop(const TapStop& stop);

    // All three are null when there is none.
    const TapStop* findAmong(const TapStops& stops) const;
    const TapStop* nearestInList(const TapStops& stops) const;
    const TapStop* nearestOnPage(const TapStops& stops) const;

    UIView* touched() const; // by a finger that would tap it now
    bool showsTheSame() const;
    bool isScrolledAway() const;
    bool isPageOnScreen() const;

private:
    QPointF placeNow() const;
};
