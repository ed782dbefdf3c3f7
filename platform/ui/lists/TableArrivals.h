#pragma once

#include "platform/ui/UITableView.h"

// Where rows come from while a change of the table is shown.
struct UITableView::Arrivals {
    const ListChanges& changes;
    RowAnimation animation;
    double shift = 0; // by which the row above has moved

    bool fadesIn(const NSIndexPath& path) const { return animation != NoAnimation && changes.isFresh(path); }
    QRectF startOf(const NSIndexPath& path, const QRectF& frame) const {
        if (!changes.isFresh(path)) return frame.translated(0, shift);
        return away(frame, animation);
    }
    static QRectF away(const QRectF& frame, RowAnimation animation) {
        switch (animation) {
        case FromLeft:
            return frame.translated(-frame.width(), 0);
        case FromRight:
            return frame.translated(frame.width(), 0);
        case FromTop:
            return frame.translated(0, -frame.height());
        case FromBottom:
            return frame.translated(0, frame.height());
        default:
            return frame;
        }
    }
};
