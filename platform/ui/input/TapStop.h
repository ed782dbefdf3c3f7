#pragma once

#include "platform/core/Object.h"

#include <QPointer>
#include <QRectF>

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
    bool isInput() const;  // that is written in
    bool isGround() const; // as large as a page; it counts only while nothing else stands on it
};

// All that a finger could tap just now, in the order of reading. What scrolls together stays together.
QList<TapStop> tapStopsOnScreen();

UIView* takerOfTap(UIView* touched); // null when a tap there does nothing
