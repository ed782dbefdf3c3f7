#pragma once

#include "platform/core/Object.h"

#include <QRectF>

class ZQPageView;

// Two points of a page, in either order, and the elements that lie between them.
struct ZQSelectedLocation {
    QPointF touched1;
    QPointF touched2;
    int startIndex = -1;
    int endIndex = -1; // included
};

// The part of the selection that lies on one page.
class ZQSelectionHandler : public Object {
public:
    explicit ZQSelectionHandler(ZQPageView* pageView);
    ~ZQSelectionHandler() override;

    const QPointer<ZQPageView> pageView;
    ZQSelectedLocation location;
    QList<QRectF> selectedRects; // one a line

    // Find what the location's points select, and show it. Two equal points select the word there.
    void updateSelection();
    void updateActiveUnderLine();
    // Puts the first point at the start of what is selected, and the second one at its end.
    void snapToSelection();
    void cancelSelection();

    QRectF area() const; // of the first and the last line

private:
    void findRects();
    void findElements();
};
