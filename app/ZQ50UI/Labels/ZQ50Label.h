#pragma once

#include "app/ZQ50UI/Widgets/ZQLabel.h"

// A label in the application's face, with room on its left and right: insets="8,8".
class ZQ50Label : public ZQLabel {
    Q_OBJECT
    FIELD(QString, insets)
    Q_PROPERTY(UIFont font READ font WRITE setFontAsWritten)
public:
    using ZQLabel::ZQLabel;

    // Takes the font's line height as the size, so the text is a fifth larger than asked for.
    void setFont(const UIFont& font) override;
    void setFontAsWritten(const UIFont& font) { ZQLabel::setFont(font); } // what a layout file's font does

    QSizeF intrinsicContentSize() const override;
};

// A former price, struck through. A clear strikeColor leaves the line out.
class ZQ50PriceLabel : public ZQ50Label {
    Q_OBJECT
    FIELD(UIEdgeInsets, strikeInserts) // the left and the right one shorten the line
    Q_PROPERTY(QColor strikeColor READ strikeColor WRITE setStrikeColor)
    Q_PROPERTY(double strikeHeight READ strikeHeight WRITE setStrikeHeight)
public:
    using ZQ50Label::ZQ50Label;

    QColor strikeColor() const { return lineColor.isValid() ? lineColor : textColor(); }
    void setStrikeColor(const QColor& color);
    double strikeHeight() const { return lineHeight != 0 ? lineHeight : 0.5; }
    void setStrikeHeight(double height) { lineHeight = height; }

    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    QColor lineColor;
    double lineHeight = 0;
};
