#pragma once

#include "platform/core/Object.h"

#include <QPointer>
#include <QRectF>

#include <algorithm>

class UIScrollView;
class UIView;

// One thing that a tap reaches: a view, or a part of one that has several.
struct TapStop {
    QPointer<UIView> view;
    int part = 0;
    QRectF frame;               // in the view
    QList<UIScrollView*> lists; // in which it scrolls, the outermost first
    QList<QPointF> places;      // on the screen, from the top down

    bool isOf(const UIView* taker, int index) const { return view == taker && part == index; }
    UIScrollView* list() const { return lists.isEmpty() ? nullptr : lists.last(); }
    QPointF middle() const; // of its places
    bool liesAt(const QPointF& place) const;
    bool isInput() const; // that is written in
    bool waitsForTap() const;
    bool isGround() const; // as large as a page; it counts only while nothing else stands on it
};

using TapStops = QList<TapStop>;

// All that a finger could tap just now, in the order of reading. What scrolls together stays together.
TapStops tapStopsOnScreen();

// The first one of this kind; null without one.
template <typename Condition>
const TapStop* findStop(const TapStops& stops, Condition isSought) {
    const auto found = std::ranges::find_if(stops, isSought);
    return found == stops.end() ? nullptr : &*found;
}

UIView* takerOfTap(UIView* touched); // null when a tap there does nothing

// Of a field that may open a page instead of being written in: the keyboard's ring stops there first.
void setWaitsForTap(UIView& field);
// Of the bar at the top of a page: whoever comes there wants what the page holds. The way back comes last.
enum class TabTurn { Late = 1, Last };
void setTabTurn(UIView& view, TabTurn turn);
// Of a list whose pages the arrows turn, as it has no end or holds very much: Tab leads past what it hides.
void setTurnedByArrows(UIScrollView& pages);
bool isTurnedByArrows(const UIScrollView& pages);
