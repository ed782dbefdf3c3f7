/*
 * Shows a title and an image that depend on the state of the control. Setters store a value for a
 * state, and refresh() hands the values of the current state to the label and the image view;
 * changed() also gives up the intrinsic size. place() works out both rectangles within the content
 * insets, and layoutSubviews() applies them. The background is not a subview: drawRect() paints
 * it.
 */
#include "platform/ui/UIButton.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

#include <QPainter>

REGISTER_CLASS(UIButton)

namespace {
// Without insets of its own a title keeps this room above and below, so that a finger finds it.
constexpr double titlePadding = 6;
constexpr double pressedOpacity = 0.35;
}

UIButton::UIButton(const QRectF& frame)
    : UIControl(frame), picture(make<UIImageView>()), label(make<UILabel>()) {
    // The background may be missing or partly clear, so what lies behind has to be drawn.
    setOpaque(false);
    label->setLineBreakMode(NSLineBreakMode::TruncatingMiddle);
    // Touches on the title are to reach the button, not the label.
    label->setUserInteractionEnabled(false);
    picture->setContentMode(ScaleToFill);
    addSubview(picture);
    addSubview(label);
    refresh();
}

Ref<UIButton> UIButton::buttonWithType(ButtonType type) {
    auto button = make<UIButton>();
    button->setButtonType(type);
    return button;
}

void UIButton::setButtonType(ButtonType newType) {
    type = newType;
    // Replaces a font that was set earlier, so setFont() has to come after the type.
    if (type == System) label->setFont(UIFont::systemFontOfSize(Look::bodySize));
    refresh();
}

// --- what is on it

void UIButton::setTitle(const QString& title, State state) {
    titles.set(title, state);
    changed();
}

void UIButton::setAttributedTitle(const NSAttributedString& title, State state) {
    attributedTitles.set(title, state);
    changed();
}

void UIButton::setTitleColor(const QColor& color, State state) {
    // A colour leaves the size as it is, so refresh() is enough here; titles, images and the font
    // go through changed().
    titleColors.set(color, state);
    refresh();
}

void UIButton::setImage(const UIImage& image, State state) {
    images.set(image, state);
    changed();
}

void UIButton::setBackgroundImage(const UIImage& image, State state) {
    backgrounds.set(image, state);
    changed();
}

void UIButton::setBackgroundColor(const QColor& color, State state) {
    // A single point of colour, which drawRect() draws over the whole bounds. It shares its place
    // with setBackgroundImage(), so for the same state the later call wins.
    setBackgroundImage(
        UIImage::draw(
            {1, 1}, [&](QPainter& painter) { painter.fillRect(QRectF(0, 0, 1, 1), color); }, 1),
        state);
}

UIFont UIButton::font() const { return label->font(); }

void UIButton::setFont(const UIFont& font) {
    label->setFont(font);
    changed();
}

void UIButton::setContentEdgeInsets(const UIEdgeInsets& insets) {
    contentInsets = insets;
    changed();
}

void UIButton::setTitleEdgeInsets(const UIEdgeInsets& insets) {
    titleInsets = insets;
    // These insets are not part of the intrinsic size, only of the layout inside the button.
    setNeedsLayout();
}

void UIButton::setImageEdgeInsets(const UIEdgeInsets& insets) {
    imageInsets = insets;
    setNeedsLayout();
}

QColor UIButton::currentTitleColor() const {
    const QColor own = titleColors.shown(state());
    if (own.isValid()) return own;
    // Without a colour of its own a Custom title is white in each state, while a System title
    // takes the tint, or a grey tone when disabled.
    if (type == Custom) return Qt::white;
    return isEnabled() ? tintColor() : Look::tertiary();
}

// --- states

void UIButton::changed() {
    refresh();
    invalidateIntrinsicContentSize();
}

void UIButton::stateChanged() {
    // Measured before refresh(), because the label still holds the title of the old state. A press
    // that changes only colours does not disturb the layout around the button.
    const QSizeF before = contentSize();
    refresh();
    if (contentSize() != before) invalidateIntrinsicContentSize();
}

// A System title may have taken its colour from the tint, and the label keeps a copy that has to
// be renewed.
void UIButton::tintColorDidChange() { refresh(); }

void UIButton::refresh() {
    const NSAttributedString attributed = currentAttributedTitle();
    // An attributed title goes before a plain one, and the title colour is not applied to it.
    if (attributed.isEmpty()) {
        label->setText(currentTitle());
        label->setTextColor(currentTitleColor());
    } else {
        label->setAttributedText(attributed);
    }
    const bool faded = type == System && isHighlighted();
    label->setAlpha(faded ? pressedOpacity : 1);

    const UIImage image = currentImage();
    // An image set for Highlighted, or the fading of a System button, already shows the press, so
    // the image is not dimmed on top of that.
    const bool ownHighlight = images.own(Highlighted) || type == System;
    const bool dimmed = isHighlighted() && adjustsImageWhenHighlighted && !ownHighlight;
    const bool weak = !isEnabled() && adjustsImageWhenDisabled && !images.own(Disabled);
    // An image with an explicit rendering mode keeps it, even on a System button.
    const bool tinted = type == System && image.renderingMode() == UIImage::Automatic;
    picture->setImage(tinted ? image.imageWithRenderingMode(UIImage::AlwaysTemplate) : image);
    // With both adjustments on, a Custom button with a single image shows it at 0.6 while pressed
    // and at 0.5 while disabled.
    picture->setAlpha(faded ? pressedOpacity : dimmed ? 0.6 : weak ? 0.5 : 1);
    setNeedsLayout();
    setNeedsDisplay();
}

// --- places

QSizeF UIButton::contentSize() const {
    const QSizeF image = currentImage().size();
    const QSizeF title = label->sizeThatFits({});
    // Side by side: an image of 20 by 20 and a title of 50 by 18 give 70 by 20.
    return {image.width() + title.width(), qMax(image.height(), title.height())};
}

QSizeF UIButton::intrinsicContentSize() const {
    QSizeF size = contentSize();
    const bool hasTitle = !label->text().isEmpty();
    // The padding counts for the title only: one 18 high asks for 18 + 12 = 30, and beside an
    // image 40 high the button stays at 40.
    if (hasTitle && contentInsets.isNull())
        size.setHeight(qMax(size.height(), label->sizeThatFits({}).height() + 2 * titlePadding));
    size = size.grownBy(contentInsets);
    // The background covers the whole bounds, so its size is compared after the insets were added.
    return size.expandedTo(currentBackgroundImage().size());
}

QSizeF UIButton::sizeThatFits(const QSizeF&) const { return intrinsicContentSize(); }

QRectF UIButton::contentRectForBounds(const QRectF& bounds) const { return insetRect(bounds, contentInsets); }

// The image stands before the title; together they follow the content's alignment, then the insets shift
// each.
UIButton::Parts UIButton::place(const QRectF& room) const {
    const QSizeF image = currentImage().size().boundedTo(room.size());
    QSizeF title = label->sizeThatFits({});
    // The image takes its width first and the title gets the rest: in a room of 100, an image of
    // 30 and a left inset of 10 leave 60. Insets that add up to less than 0 do not widen the
    // title.
    title.setWidth(qBound(
        0.0, title.width(),
        qMax(0.0, room.width() - image.width() - qMax(0.0, titleInsets.left() + titleInsets.right()))));
    title.setHeight(qMin(title.height(), room.height()));

    const double free = room.width() - image.width() - title.width();
    const auto horizontal = contentHorizontalAlignment();
    // Left and Fill start at the edge of the room. In a room of 100 an image of 20 and a title of
    // 50 leave 30 free, so centred the image starts at 15 and the title at 35.
    double x = room.x();
    if (horizontal == HorizontalCenter) x += free / 2;
    if (horizontal == HorizontalRight) x += free;
    const auto top = [&](double height) {
        const auto vertical = contentVerticalAlignment();
        const double rest = room.height() - height;
        return room.y() + (vertical == VerticalTop ? 0 : vertical == VerticalBottom ? rest : rest / 2);
    };

    Parts parts{{{x, top(image.height())}, image}, {{x + image.width(), top(title.height())}, title}};
    // Only an image without a title is stretched sideways.
    if (horizontal == HorizontalFill && title.isEmpty())
        parts.image.setRect(room.x(), parts.image.y(), room.width(), image.height());
    if (contentVerticalAlignment() == VerticalFill) {
        // QRectF::setY() moves the top edge alone and so changes the height, which is why the
        // height is set after it. The title is not stretched and stays in the middle.
        parts.image.setY(room.y());
        parts.image.setHeight(room.height());
    }

    // Insets on one side move a part by half of them when it is centred, by all of them towards that side.
    const auto shift = [&](QRectF& part, const UIEdgeInsets& insets) {
        // Fill counts as centred here: insets of 10 on the left and 4 on the right move a part by
        // 3.
        const double dx = horizontal == HorizontalLeft    ? insets.left()
                          : horizontal == HorizontalRight ? -insets.right()
                                                          : (insets.left() - insets.right()) / 2;
        const auto vertical = contentVerticalAlignment();
        const double dy = vertical == VerticalTop      ? insets.top()
                          : vertical == VerticalBottom ? -insets.bottom()
                                                       : (insets.top() - insets.bottom()) / 2;
        part.translate(dx, dy);
    };
    // An image is also shrunk by insets that leave it less room than it wants.
    const QSizeF imageRoom = insetRect(room, imageInsets).size();
    // setSize() keeps the top left corner, so the middle is noted and restored. An image of 30 in
    // a room of 40 with insets of 10 all round shrinks to 20 about the same point; expandedTo()
    // turns a negative room into 0.
    const QPointF middle = parts.image.center();
    parts.image.setSize(parts.image.size().boundedTo(imageRoom.expandedTo({0, 0})));
    parts.image.moveCenter(middle);
    shift(parts.image, imageInsets);
    shift(parts.title, titleInsets);
    return parts;
}

QRectF UIButton::titleRectForContentRect(const QRectF& contentRect) const { return place(contentRect).title; }
QRectF UIButton::imageRectForContentRect(const QRectF& contentRect) const { return place(contentRect).image; }

void UIButton::layoutSubviews() {
    UIControl::layoutSubviews();
    const QRectF content = contentRectForBounds(bounds());
    // Both calls run place() in full, since the image's width decides where the title starts.
    picture->setFrame(imageRectForContentRect(content));
    label->setFrame(titleRectForContentRect(content));
}

void UIButton::drawRect(QPainter& painter, const QRectF&) {
    const UIImage background = currentBackgroundImage();
    if (!background) return;
    background.drawInRect(painter, bounds(), tintColor());
    // Tells whether the background on show was set for the pressed state; only a borrowed one is
    // darkened below.
    const bool ownHighlight = backgrounds.own(Highlighted) == background;
    if (isHighlighted() && adjustsImageWhenHighlighted && !ownHighlight) {
        // SourceAtop paints only where something is already drawn, so the shade follows the shape
        // of the image and leaves clear corners clear.
        painter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
        painter.fillRect(bounds(), QColor(0, 0, 0, 40));
    }
}

#include "moc_UIButton.cpp"
