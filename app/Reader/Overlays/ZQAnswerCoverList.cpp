/*
 * Lays a bar over each line of an answer and finds the answer at a point. Bars are made once and
 * kept; later calls change only their alpha.
 */
#include "app/Reader/Overlays/ZQAnswerCoverList.h"

// Reaches 1 above and below the line, and is at least twice as wide as high: a line of 8 by 18
// gets a bar of 41 by 20.
QRectF ZQAnswerCoverList::barOver(const QRectF& line) {
    const double height = line.height() + 2;
    return {line.x(), line.y() - 1, std::max(2 * height, line.width()) + 1, height};
}

void ZQAnswerCoverList::layOut(const QList<ZQCoverRectInfo>& covers, UIView& page) {
    for (int index = 0; index < covers.size(); ++index)
        for (const QRectF& line : covers[index].coverRects)
            bar(index, barOver(line), covers[index].rgbColor, page).setAlpha(covers[index].isCovered ? 1 : 0);
}

UIView& ZQAnswerCoverList::bar(int index, const QRectF& rect, QRgb color, UIView& page) {
    const auto known = std::ranges::find(items, rect, &ZQAnswerCoverItem::rect);
    // A bar is known by its rectangle alone, and keeps its first index and colour.
    if (known != items.end()) return *known->view;
    const auto view = make<UIView>(rect);
    // Touches pass through to the page, which asks indexAt; that looks at rectangles, so unseen
    // bars are found too.
    view->setUserInteractionEnabled(false);
    view->setBackgroundColor(color != 0 ? QColor(color) : QColor(102, 102, 102));
    page.addSubview(view);
    items << ZQAnswerCoverItem{index, rect, view};
    return *view;
}

int ZQAnswerCoverList::indexAt(const QPointF& point) const {
    for (const ZQAnswerCoverItem& item : items)
        if (item.rect.contains(point)) return item.index;
    return -1;
}
