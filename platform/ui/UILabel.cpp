/*
 * Keeps one attributed text with the settings around it and turns them into a TextLayout when a
 * size, a painting or a touch needs one. A setter that only alters the look ends in
 * looksChanged(), which drops the kept layout and asks for a repaint; one that may alter the size
 * ends in contentChanged(), which also searches for links and invalidates the intrinsic size.
 * shownLayout() rebuilds the layout for the present room. Painting and link lookup share it, so a
 * tap is matched against the lines as they are painted, while measuring builds layouts of its own.
 */
#include "platform/ui/UILabel.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

#include <QPainter>

REGISTER_CLASS(UILabel)

UILabel::UILabel(const QRectF& frame)
    : UIView(frame), font_(UIFont::systemFontOfSize(17)), textColor_(Look::text()), linkColor_(Look::link()) {
    paragraph.lineBreakMode = NSLineBreakMode::TruncatingTail;
    layer()->drawsLetters = true;
    setOpaque(false);
    setUserInteractionEnabled(false);
    setHorizontalHugging(251);
    setVerticalHugging(251);
}

// --- what is said

void UILabel::setText(const QString& text) {
    // A null and an empty QString compare equal, so nullness is compared as well. Attributed text
    // with the same letters doesn't stop here, since its attributes have to go.
    if (plain && text_.string() == text && text_.string().isNull() == text.isNull()) return;
    text_ = NSAttributedString(text);
    plain = true;
    contentChanged();
    emit textChanged();
}

void UILabel::setAttributedText(const NSAttributedString& text) {
    text_ = text;
    plain = false;
    contentChanged();
    emit textChanged();
}

void UILabel::addLink(const QVariant& link, NSRange range) {
    text_.addAttribute(NSLinkAttributeName, link, range);
    // Without this, setText() with the same string would return early and leave the link in place.
    plain = false;
    contentChanged();
}

// --- how it looks

void UILabel::restyle(const QString& attribute, const QVariant& value) {
    // Plain text takes its font and colour from the layout options. Text with attributes gets the
    // new value written over its whole length, replacing what single stretches had.
    if (!plain) text_.addAttribute(attribute, value, {0, text_.length()});
}

void UILabel::setFont(const UIFont& font) {
    // A null font brings back the default of the constructor.
    font_ = font ? font : UIFont::systemFontOfSize(17);
    restyle(NSFontAttributeName, QVariant::fromValue(font_));
    contentChanged();
}

void UILabel::setTextColor(const QColor& color) {
    textColor_ = color.isValid() ? color : Look::text();
    restyle(NSForegroundColorAttributeName, textColor_);
    looksChanged();
}

void UILabel::setTextAlignment(NSTextAlignment alignment) {
    paragraph.alignment = alignment;
    // Alignment moves the lines within the room without altering the size the label asks for, so
    // the intrinsic size stays valid.
    looksChanged();
}

void UILabel::setLineBreakMode(NSLineBreakMode mode) {
    paragraph.lineBreakMode = mode;
    contentChanged();
}

void UILabel::setLineSpacing(double spacing) {
    paragraph.lineSpacing = spacing;
    contentChanged();
}

void UILabel::setHighlightedTextColor(const QColor& color) {
    highlightedTextColor_ = color;
    looksChanged();
}

void UILabel::setHighlighted(bool isHighlighted) {
    if (std::exchange(highlighted, isHighlighted) != isHighlighted) looksChanged();
}

void UILabel::setEnabled(bool isEnabled) {
    if (std::exchange(enabled, isEnabled) != isEnabled) looksChanged();
}

void UILabel::setNumberOfLines(int count) {
    numberOfLines_ = count;
    contentChanged();
}

void UILabel::setPreferredMaxLayoutWidth(double width) {
    if (std::exchange(preferredWidth, width) != width) invalidateIntrinsicContentSize();
}

void UILabel::setAdjustsFontSizeToFitWidth(bool adjusts) {
    shrinks = adjusts;
    looksChanged();
}

void UILabel::setMinimumScaleFactor(double factor) {
    minimumScale = factor;
    looksChanged();
}

void UILabel::setLinkColor(const QColor& color) {
    linkColor_ = color;
    looksChanged();
}

void UILabel::contentChanged() {
    hasLinks = std::any_of(text_.runs().begin(), text_.runs().end(),
                           [](const auto& run) { return run.attributes.contains(NSLinkAttributeName); });
    // The constructor turned touches off, and without them a link could not be tapped.
    if (hasLinks) setUserInteractionEnabled(true);
    looksChanged();
    invalidateIntrinsicContentSize();
}

void UILabel::looksChanged() {
    // shownLayout() checks only the room, so a change of anything else that enters the layout must
    // come through here, or the old lines would stay.
    shown.reset();
    setNeedsDisplay();
}

// --- setting and painting

TextLayout UILabel::layoutFor(const QSizeF& size, int lines, double fontScale) const {
    TextLayout::Options options;
    options.width = size.width();
    options.height = size.height();
    options.numberOfLines = lines;
    // The scale acts on the label's own font as handed to the layout; 17 points at 0.5 become 8.5.
    options.font = font_.fontWithSize(font_.pointSize() * fontScale);
    options.color = highlighted && highlightedTextColor_.isValid() ? highlightedTextColor_ : textColor_;
    options.linkColor = linkColor_;
    options.paragraph = paragraph;
    return TextLayout(text_, options);
}

const TextLayout& UILabel::shownLayout() const {
    // Subclasses may narrow this rectangle, so the room is asked for anew each time and compared
    // with the one the layout was made for.
    const QSizeF room = textRectForBounds(bounds(), numberOfLines_).size();
    if (shown && shownSize == room) return *shown;
    shownSize = room;
    double fontScale = 1;
    if (shrinks && numberOfLines_ == 1) {
        // Measures the text at full size with no limit, to learn how much it must shrink.
        const double natural = layoutFor({TextLayout::Unlimited, TextLayout::Unlimited}, 1).size().width();
        const double least = minimumScale > 0 ? minimumScale : 0.5;
        // Aims half a point below the room: text 200 wide in 150 gets 149.5 / 200 = 0.7475. In a
        // room of 60 it would get 0.2975, so the least scale of 0.5 holds instead.
        if (natural > room.width()) fontScale = qMax(least, (room.width() - 0.5) / natural);
    }
    shown.emplace(layoutFor(room, numberOfLines_, fontScale));
    return *shown;
}

QRectF UILabel::textRectForBounds(const QRectF& bounds, int) const { return bounds; }

void UILabel::drawRect(QPainter& painter, const QRectF&) {
    if (text_.isEmpty()) return;
    // Multiplied with the present opacity, so that a fade already set on the painter still counts.
    if (!enabled) painter.setOpacity(painter.opacity() * 0.4);
    drawTextInRect(painter, textRectForBounds(bounds(), numberOfLines_));
}

void UILabel::drawTextInRect(QPainter& painter, const QRectF& rect) {
    const TextLayout& layout = shownLayout();
    if (pressedLink.isValid()) {
        painter.setPen(Qt::NoPen);
        painter.setBrush(Look::pressed());
        for (const auto& run : text_.runs()) {
            // Runs are compared by link value, so a link split over several runs is marked in all
            // of them, and so is another stretch with an equal link.
            if (run.attributes.value(NSLinkAttributeName) != pressedLink) continue;
            for (const QRectF& part : layout.rectsForRange(run.range))
                painter.drawRoundedRect(
                    part.translated(rect.x(), rect.y() + (rect.height() - layout.size().height()) / 2), 3, 3);
        }
    }
    layout.draw(painter, {rect.x(), rect.y() + (rect.height() - layout.size().height()) / 2});
}

// --- sizes

QSizeF UILabel::intrinsicContentSize() const {
    // The preferred width matters only where text may wrap; a one-line label asks for its full
    // natural width.
    const double width = preferredWidth > 0 && numberOfLines_ != 1 ? preferredWidth : TextLayout::Unlimited;
    return sizeThatFits({width, TextLayout::Unlimited});
}

qreal UILabel::wrappedHeight(qreal width) const {
    // One line is equally high at any width, so the width is left out.
    if (numberOfLines_ == 1) return intrinsicContentSize().height();
    return sizeThatFits({width, TextLayout::Unlimited}).height();
}

QSizeF UILabel::sizeThatFits(const QSizeF& size) const {
    if (text_.isEmpty()) return {0, 0};
    // A width of zero or less counts as no limit, and so does any width for a single line. The
    // offered height is ignored.
    const double width = size.width() > 0 && numberOfLines_ != 1 ? size.width() : TextLayout::Unlimited;
    return layoutFor({width, TextLayout::Unlimited}, numberOfLines_).size();
}

// --- links

QVariant UILabel::linkAt(const QPointF& point) const {
    if (!hasLinks) return {};
    const QRectF rect = textRectForBounds(bounds(), numberOfLines_);
    const TextLayout& layout = shownLayout();
    // Undoes the shift used in painting; if one of the two changes, the other must follow, or taps
    // miss their links.
    return layout.linkAtPoint(point -
                              QPointF(rect.x(), rect.y() + (rect.height() - layout.size().height()) / 2));
}

// Beside its links a label lets touches through, unless gestures were put on it.
bool UILabel::pointInside(const QPointF& point, const UIEvent* event) const {
    if (!UIView::pointInside(point, event)) return false;
    return !hasLinks || !gestureRecognizers().isEmpty() || linkAt(point).isValid();
}

void UILabel::touchesBegan(const UITouches& touches, const UIEvent& event) {
    // The link is remembered so that it can be marked while pressed and compared on release. A
    // touch elsewhere goes on to UIView.
    pressedLink = linkAt(touches.first()->locationInView(this));
    if (!pressedLink.isValid()) return UIView::touchesBegan(touches, event);
    setNeedsDisplay();
}

void UILabel::touchesEnded(const UITouches& touches, const UIEvent& event) {
    // Cleared before anything else, so the mark is gone at the next painting whether or not the
    // tap counts.
    const QVariant link = std::exchange(pressedLink, {});
    if (!link.isValid()) return UIView::touchesEnded(touches, event);
    setNeedsDisplay();
    // Sliding off the link before lifting the finger gives no tap.
    if (linkAt(touches.first()->locationInView(this)) == link) emit linkTapped(link);
}

void UILabel::touchesCancelled(const UITouches& touches, const UIEvent& event) {
    if (!std::exchange(pressedLink, {}).isValid()) return UIView::touchesCancelled(touches, event);
    setNeedsDisplay();
}

#include "moc_UILabel.cpp"
