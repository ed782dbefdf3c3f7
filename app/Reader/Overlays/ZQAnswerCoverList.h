#pragma once

#include "app/Services/OpenBooks/Kernel/ZQPageMedia.h"
#include "platform/ui/UIView.h"

// One bar of a cover: an answer of several lines has one for each.
struct ZQAnswerCoverItem {
    int index = 0; // of its cover, on the page
    QRectF rect;
    Ref<UIView> view;
};

// The bars that hide the answers on a page. Those of an answer that is shown stay, unseen, to be touched.
class ZQAnswerCoverList {
public:
    static QRectF barOver(const QRectF& line);

    void layOut(const QList<ZQCoverRectInfo>& covers, UIView& page);
    int indexAt(const QPointF& point) const; // -1 beside all
    const QList<ZQAnswerCoverItem>& coverRects() const { return items; }

private:
    UIView& bar(int index, const QRectF& rect, QRgb color, UIView& page);

    QList<ZQAnswerCoverItem> items;
};
