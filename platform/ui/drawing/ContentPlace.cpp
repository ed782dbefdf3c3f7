/*
 * Sizes the content for the mode, centres it in the area, then moves it to the edge or corner that
 * the mode names.
 */
#include "platform/ui/drawing/ContentPlace.h"

QRectF contentPlace(const QSizeF& content, const QRectF& area, UIView::ContentMode mode) {
    QSizeF size = content;
    if (mode == UIView::ScaleToFill || mode == UIView::Redraw) size = area.size();
    // Content of 100x50 in an area of 200x200 becomes 200x100 when it has to fit and 400x200 when
    // it has to fill.
    if (mode == UIView::ScaleAspectFit) size.scale(area.size(), Qt::KeepAspectRatio);
    if (mode == UIView::ScaleAspectFill) size.scale(area.size(), Qt::KeepAspectRatioByExpanding);

    QRectF place({}, size);
    place.moveCenter(area.center());
    // Edge modes move one axis and keep the other centred: 100x50 at Top of 200x200 goes from (50,
    // 75) to (50, 0).
    switch (mode) {
    case UIView::TopLeft:
        place.moveTopLeft(area.topLeft());
        break;
    case UIView::TopRight:
        place.moveTopRight(area.topRight());
        break;
    case UIView::BottomLeft:
        place.moveBottomLeft(area.bottomLeft());
        break;
    case UIView::BottomRight:
        place.moveBottomRight(area.bottomRight());
        break;
    case UIView::Top:
        place.moveTop(area.top());
        break;
    case UIView::Bottom:
        place.moveBottom(area.bottom());
        break;
    case UIView::Left:
        place.moveLeft(area.left());
        break;
    case UIView::Right:
        place.moveRight(area.right());
        break;
    default:
        break;
    }
    return place;
}
