/*
 * Declares a label whose text lives in one attributed string, with font, colours and paragraph
 * style kept beside it as defaults for the layout. Subclasses steer it at two points:
 * textRectForBounds() decides the room the lines are broken for, and drawTextInRect() paints them.
 * The layout is built when first needed and kept until a setting or the room changes. Links are
 * attributes of the text, found again whenever the content changes and reported through
 * linkTapped().
 */
#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIFont.h"
#include "platform/ui/UIView.h"
#include "platform/ui/text/TextLayout.h"

#include <optional>

// Text to be read. One line, ended by an ellipsis when it is too long, unless numberOfLines says otherwise.
class UILabel : public UIView {
    Q_OBJECT
    Q_PROPERTY(QString text READ text WRITE setText NOTIFY textChanged)
    Q_PROPERTY(
        NSAttributedString attributedText READ attributedText WRITE setAttributedText NOTIFY textChanged)
    Q_PROPERTY(UIFont font READ font WRITE setFont)
    Q_PROPERTY(QColor textColor READ textColor WRITE setTextColor)
    Q_PROPERTY(QColor highlightedTextColor READ highlightedTextColor WRITE setHighlightedTextColor)
    Q_PROPERTY(bool highlighted READ isHighlighted WRITE setHighlighted)
    Q_PROPERTY(bool enabled READ isEnabled WRITE setEnabled)
    Q_PROPERTY(NSTextAlignment textAlignment READ textAlignment WRITE setTextAlignment)
    Q_PROPERTY(NSLineBreakMode lineBreakMode READ lineBreakMode WRITE setLineBreakMode)
    Q_PROPERTY(int numberOfLines READ numberOfLines WRITE setNumberOfLines)
    Q_PROPERTY(double lineSpacing READ lineSpacing WRITE setLineSpacing)
    Q_PROPERTY(double preferredMaxLayoutWidth READ preferredMaxLayoutWidth WRITE setPreferredMaxLayoutWidth)
    Q_PROPERTY(
        bool adjustsFontSizeToFitWidth READ adjustsFontSizeToFitWidth WRITE setAdjustsFontSizeToFitWidth)
    Q_PROPERTY(double minimumScaleFactor READ minimumScaleFactor WRITE setMinimumScaleFactor)
    Q_PROPERTY(QColor linkColor READ linkColor WRITE setLinkColor)
public:
    UILabel() : UILabel(QRectF()) {}
    explicit UILabel(const QRectF& frame);

    QString text() const { return text_.string(); } // null until set
    virtual void setText(const QString& text);
    const NSAttributedString& attributedText() const { return text_; }
    virtual void setAttributedText(const NSAttributedString& text);
    Q_SIGNAL void textChanged();

    // These hold for all of the text, also for attributed text that was set before.
    const UIFont& font() const { return font_; }
    // On attributed text this overwrites the fonts of single stretches too; set the font first and
    // the attributes after it to keep them.
    virtual void setFont(const UIFont& font);
    const QColor& textColor() const { return textColor_; }
    // An invalid colour brings back the standard text colour.
    virtual void setTextColor(const QColor& color);
    NSTextAlignment textAlignment() const { return paragraph.alignment; }
    virtual void setTextAlignment(NSTextAlignment alignment);
    NSLineBreakMode lineBreakMode() const { return paragraph.lineBreakMode; }
    void setLineBreakMode(NSLineBreakMode mode);
    double lineSpacing() const { return paragraph.lineSpacing; }
    void setLineSpacing(double spacing);

    const QColor& highlightedTextColor() const { return highlightedTextColor_; }
    // While this is invalid, a highlighted label keeps its normal text colour.
    void setHighlightedTextColor(const QColor& color);
    bool isHighlighted() const { return highlighted; }
    void setHighlighted(bool highlighted);
    bool isEnabled() const { return enabled; }
    // Only paints the text fainter, at 40 percent of its opacity; touches on links are not held
    // back by it.
    void setEnabled(bool enabled);

    int numberOfLines() const { return numberOfLines_; } // 0: any number
    virtual void setNumberOfLines(int count);
    double preferredMaxLayoutWidth() const { return preferredWidth; } // 0: none
    // Has no effect while numberOfLines is 1.
    void setPreferredMaxLayoutWidth(double width);
    bool adjustsFontSizeToFitWidth() const { return shrinks; }
    // Works only while numberOfLines is 1. The intrinsic size is still that of the unshrunk text.
    void setAdjustsFontSizeToFitWidth(bool shrinks);
    double minimumScaleFactor() const { return minimumScale; }
    // The smallest share of the font size that shrinking may reach; 0 or less stands for 0.5.
    void setMinimumScaleFactor(double factor);

    // Stretches with a link attribute can be tapped; with one in the text the label takes touches there.
    const QColor& linkColor() const { return linkColor_; }
    void setLinkColor(const QColor& color);
    // Makes the text count as attributed, so later font and colour changes are written into it.
    void addLink(const QVariant& link, NSRange range);
    // Sent when a touch ends on a link equal to the one it began on.
    Q_SIGNAL void linkTapped(const QVariant& link);

    // For subclasses: where the text goes, and how it is painted there.
    virtual QRectF textRectForBounds(const QRectF& bounds, int numberOfLines) const;
    // Not called for empty text. The rectangle only places the lines, centred in its height; they
    // are broken for textRectForBounds(), so an override that needs a narrower text must change
    // that one as well.
    virtual void drawTextInRect(QPainter& painter, const QRectF& rect);

    void drawRect(QPainter& painter, const QRectF& rect) override;
    QSizeF intrinsicContentSize() const override;
    qreal wrappedHeight(qreal width) const override;
    QSizeF sizeThatFits(const QSizeF& size) const override;
    // With links and no gesture recognizers, only points on a link count as inside.
    bool pointInside(const QPointF& point, const UIEvent* event = nullptr) const override;
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void touchesCancelled(const UITouches& touches, const UIEvent& event) override;

private:
    TextLayout layoutFor(const QSizeF& size, int lines, double fontScale = 1) const;
    // The reference holds until the next change of a setting or of the room, which replaces the
    // layout behind it.
    const TextLayout& shownLayout() const;
    QVariant linkAt(const QPointF& point) const;
    void restyle(const QString& attribute, const QVariant& value);
    // For changes that may alter size or links; it calls looksChanged() itself.
    void contentChanged();
    void looksChanged();

    NSAttributedString text_;
    // Decides whether setText() may skip an equal string and whether restyle() has attributes to
    // write to.
    bool plain = true; // the text has no attributes of its own
    UIFont font_;
    QColor textColor_;
    QColor highlightedTextColor_;
    QColor linkColor_;
    NSParagraphStyle paragraph;
    int numberOfLines_ = 1;
    double preferredWidth = 0;
    double minimumScale = 0;
    bool shrinks = false;
    bool highlighted = false;
    bool enabled = true;
    // Found by contentChanged(), so that hit testing a label without links needs no layout.
    bool hasLinks = false;
    // Valid only between the start of a touch on a link and its end or cancellation.
    QVariant pressedLink;

    // Mutable because const calls such as pointInside() may have to build the layout.
    mutable std::optional<TextLayout> shown;
    // The room that the kept layout was made for; a different one forces a new layout.
    mutable QSizeF shownSize;
};
