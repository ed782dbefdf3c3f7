#pragma once

#include <QPointF>

class UIScrollView;
class UIView;

// Told of every step of a scroll view's movement. The answers here are the platform's own.
class UIScrollViewDelegate {
public:
    virtual ~UIScrollViewDelegate() = default;

    virtual void scrollViewDidScroll(UIScrollView*) {} // every change of the offset, whatever its cause
    virtual void scrollViewWillBeginDragging(UIScrollView*) {}
    // The finger lets go. The velocity is in points per millisecond; the target is where the content will
    // come to rest, and may be changed.
    virtual void scrollViewWillEndDragging(UIScrollView*, const QPointF& /*velocity*/, QPointF& /*target*/) {}
    virtual void scrollViewDidEndDragging(UIScrollView*, bool /*willDecelerate*/) {}
    virtual void scrollViewWillBeginDecelerating(UIScrollView*) {}
    virtual void scrollViewDidEndDecelerating(UIScrollView*) {}
    virtual void scrollViewDidEndScrollingAnimation(UIScrollView*) {} // of one that the program asked for

    virtual UIView* viewForZoomingInScrollView(UIScrollView*) {
        return nullptr;
    } // without one there is no zoom
    virtual void scrollViewWillBeginZooming(UIScrollView*, UIView*) {}
    virtual void scrollViewDidZoom(UIScrollView*) {}
    virtual void scrollViewDidEndZooming(UIScrollView*, UIView*, double /*scale*/) {}
};
