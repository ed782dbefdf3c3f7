#pragma once

#include "platform/ui/UIView.h"

// Where the arrow may point. With the arrow up the popover lies below its target.
enum class PopoverArrow { Up, Down, UpOrDown };

struct PopoverTheme {
    double arrowHeight = 10;
    double arrowBase = 20;
    double cornerRadius = 5;
    QColor fillColor{Qt::white};
    QColor strokeColor; // these three: none until set
    QColor shadowColor;
    QColor overlayColor; // over the rest of the screen
    double shadowBlurRadius = 5;
    UIEdgeInsets contentInsets;
};

// The outline of a popover, with its arrow, around a content view.
class PopoverBubble : public UIView {
    Q_OBJECT
public:
    explicit PopoverBubble(const PopoverTheme& theme);

    UIView* contentView() const { return content.get(); }

    // Takes its place in the superview, whole and clear of the edges, and points at a rectangle there.
    // The content gets less than its size when there is no room for it.
    void pointAt(const QRectF& target, const QSizeF& contentSize, PopoverArrow arrow);

    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    QPainterPath outlineAround(const QRectF& body, double tipX, bool pointsUp) const;

    PopoverTheme theme;
    const Ref<UIView> content = make<UIView>();
    QPainterPath outline;
};
