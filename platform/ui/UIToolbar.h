/*
 * Declares a bar, 44 points high by its own measure, that shows a list of items in a row.
 */
#pragma once

#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UIView.h"

// A row of items along an edge of the screen.
class UIToolbar : public UIView {
    Q_OBJECT
    Q_PROPERTY(QColor barTintColor READ barTintColor WRITE setBarTintColor)
public:
    UIToolbar() : UIToolbar(QRectF()) {}
    explicit UIToolbar(const QRectF& frame);

    const QList<Ref<UIBarButtonItem>>& items() const { return items_; }
    void setItems(const QList<Ref<UIBarButtonItem>>& items, bool animated = false);
    // Another name for the background colour, so setting either changes both.
    QColor barTintColor() const { return backgroundColor(); }
    void setBarTintColor(const QColor& color) { setBackgroundColor(color); }
    void setBackgroundImage(const UIImage& image);

    void drawRect(QPainter& painter, const QRectF& rect) override;
    void layoutSubviews() override;
    // Width is left open, so whoever lays out the bar decides it.
    QSizeF intrinsicContentSize() const override { return {noIntrinsicMetric, 44}; }
    QSizeF sizeThatFits(const QSizeF& size) const override { return {size.width(), 44}; }

private:
    // Shared references, in the order in which they are placed from the left.
    QList<Ref<UIBarButtonItem>> items_;
    UIImage backgroundImage;
};
