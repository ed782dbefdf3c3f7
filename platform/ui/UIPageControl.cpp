/*
 * Draws a row of dots, one per page, and turns a tap on either half into a page change. The
 * setters store a value and ask for a redraw, and drawRect works the row out afresh from the
 * stored count, page and colours. Only a tap reports ValueChanged; a page set from code does not.
 */
#include "platform/ui/UIPageControl.h"

#include "platform/core/Classes.h"

#include <QPainter>

REGISTER_CLASS(UIPageControl)

namespace {
constexpr double dotSide = 7;
constexpr double dotStep = 16;
constexpr double dotsHeight = 37;
}

void UIPageControl::setNumberOfPages(int count) {
    pages = qMax(0, count);
    // Bounds the page again, as the count may have shrunk: page 4 with a new count of 3 becomes 2.
    // The redraw is asked for in there too.
    setCurrentPage(current);
    invalidateIntrinsicContentSize();
}

void UIPageControl::setCurrentPage(int page) {
    current = qBound(0, page, qMax(0, pages - 1));
    setNeedsDisplay();
}

void UIPageControl::setHidesForSinglePage(bool hides) {
    hidesSingle = hides;
    setNeedsDisplay();
}

void UIPageControl::setPageIndicatorTintColor(const QColor& color) {
    dotColor = color;
    setNeedsDisplay();
}

void UIPageControl::setCurrentPageIndicatorTintColor(const QColor& color) {
    currentColor = color;
    setNeedsDisplay();
}

QSizeF UIPageControl::sizeForNumberOfPages(int count) const {
    // 3 pages take 7 + 2 * 16 = 39.
    return {count > 0 ? dotSide + (count - 1) * dotStep : 0, dotsHeight};
}

void UIPageControl::drawRect(QPainter& painter, const QRectF&) {
    if (pages < 1 || (pages == 1 && hidesSingle)) return;
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    QRectF dot(0, 0, dotSide, dotSide);
    // The first dot sits half the row to the left of the middle: 16 for 3 pages.
    dot.moveCenter({bounds().center().x() - (pages - 1) * dotStep / 2, bounds().center().y()});
    for (int page = 0; page < pages; page++) {
        painter.setBrush(page == current ? currentColor : dotColor);
        painter.drawEllipse(dot);
        dot.translate(dotStep, 0);
    }
}

// A tap beside the dots turns one page to that side.
void UIPageControl::endTracking(UITouch* touch, const UIEvent&) {
    if (!touch || !isTouchInside()) return;
    const int before = current;
    setCurrentPage(current + (touch->locationInView(this).x() < bounds().center().x() ? -1 : 1));
    // At either end the page stays as it was, and no action is sent.
    if (current != before) sendActions(ValueChanged);
}

#include "moc_UIPageControl.cpp"
