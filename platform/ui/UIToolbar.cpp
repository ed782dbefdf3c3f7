/*
 * Lays out a row of bar items and paints the bar behind them. setItems swaps the items' views in
 * and out as subviews, and layoutSubviews then goes over the items twice: once to add up the fixed
 * widths, once to place the views with the remaining room shared among flexible spaces.
 */
#include "platform/ui/UIToolbar.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

#include <QPainter>

REGISTER_CLASS(UIToolbar)

namespace {
constexpr double itemGap = 10;
}

UIToolbar::UIToolbar(const QRectF& frame) : UIView(frame) { setBackgroundColor(QColor(249, 249, 249)); }

void UIToolbar::setItems(const QList<Ref<UIBarButtonItem>>& items, bool) {
    for (const auto& item : std::as_const(items_)) {
        // A view may have moved to another parent since, and must not be pulled out of it.
        if (const auto view = item->view(); view && view->superview() == this) view->removeFromSuperview();
    }
    items_ = items;
    // Added after the old views are removed, so an item in both lists ends up in the bar.
    for (const auto& item : items) {
        if (const auto view = item->view()) addSubview(view);
    }
    setNeedsLayout();
}

void UIToolbar::setBackgroundImage(const UIImage& image) {
    backgroundImage = image;
    setNeedsDisplay();
}

void UIToolbar::drawRect(QPainter& painter, const QRectF&) {
    // An image replaces the hairline at the top as well.
    if (backgroundImage) return backgroundImage.drawInRect(painter, bounds());
    painter.fillRect(QRectF(0, 0, bounds().width(), Look::hairline), QColor(0, 0, 0, 60));
}

// Items stand in a row; flexible spaces share what room is left.
void UIToolbar::layoutSubviews() {
    UIView::layoutSubviews();
    const auto widthOf = [](UIBarButtonItem& item) {
        if (item.space == UIBarButtonItem::FlexibleSpace) return 0.0;
        if (item.space == UIBarButtonItem::FixedSpace || item.width > 0) return item.width;
        const auto view = item.view();
        // A custom view that already has a width keeps it; others are measured.
        if (item.customView() && view->width() > 0) return double(view->width());
        return double(view->sizeThatFits({}).width());
    };
    double used = 0;
    int flexible = 0;
    bool first = true;
    for (const auto& item : std::as_const(items_)) {
        flexible += item->space == UIBarButtonItem::FlexibleSpace;
        used += widthOf(*item);
        // Spaces take up width but bring no gap of their own.
        if (item->space != UIBarButtonItem::NoSpace) continue;
        used += first ? 0 : itemGap;
        first = false;
    }
    // With 200 between the margins, 120 used and two flexible spaces, each gets 40. If the items
    // need more than there is, the spaces shrink to 0 and the row runs over.
    const double share = flexible ? qMax(0.0, bounds().width() - 2 * Look::margin - used) / flexible : 0;

    double x = Look::margin;
    first = true;
    for (const auto& item : std::as_const(items_)) {
        const double width = item->space == UIBarButtonItem::FlexibleSpace ? share : widthOf(*item);
        if (const auto view = item->view()) {
            x += first ? 0 : itemGap;
            first = false;
            // Custom views keep their height and are centred; others fill the bar.
            const double height = item->customView() ? view->height() : bounds().height();
            view->setFrame({x, (bounds().height() - height) / 2, width, height});
        }
        x += width;
    }
}

#include "moc_UIToolbar.cpp"
