/*
 * Builds a slider from five image views: two tracks, a thumb and an icon at either end. Setters
 * for looks store their value and call refresh, which chooses the images; setters for numbers only
 * ask for a layout. Layout and dragging both go through trackRectForBounds and thumbRectForBounds,
 * so a subclass that overrides these moves the picture and the touch together. Dragging reverses
 * that mapping from value to place and hands the result to setValue, which keeps it in range.
 */
#include "platform/ui/UISlider.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIImageView.h"

#include <QPainter>

REGISTER_CLASS(UISlider)

namespace {
constexpr double trackHeight = 2;
constexpr double iconGap = 10;

// A white disc on a soft shadow.
UIImage disc(const QColor& color) {
    // The shadow's margin is part of the image: 28 + 2 * 3 makes it 34 wide, and the layout counts
    // all of that as the thumb.
    constexpr double side = 28, shadow = 3;
    const QSizeF size(side + 2 * shadow, side + 2 * shadow);
    return UIImage(size, [=](QPainter& painter, const QRectF& rect) {
        const QRectF face = rect.adjusted(shadow, shadow, -shadow, -shadow);
        painter.setPen(Qt::NoPen);
        for (int ring = 0; ring < 6; ring++) {
            // From 2.5 for the first ring down to 0 for the last. The faint ellipses overlap, so
            // the shadow grows darker towards the disc.
            const double spread = shadow * (6 - ring) / 6.0 - 0.5;
            painter.setBrush(QColor(0, 0, 0, 7));
            painter.drawEllipse(face.translated(0, 1).adjusted(-spread, -spread, spread, spread));
        }
        painter.setBrush(color);
        painter.setPen(QPen(QColor(0, 0, 0, 22), 0.5));
        painter.drawEllipse(face);
    });
}

UIImage trackImage(const QColor& color) {
    // With a height of 2 the image is 3 wide: a rounded cap of 1 at each end and a single point
    // between them to stretch.
    const double half = trackHeight / 2;
    return UIImage({2 * half + 1, trackHeight},
                   [=](QPainter& painter, const QRectF& rect) {
                       painter.setPen(Qt::NoPen);
                       painter.setBrush(color);
                       painter.drawRoundedRect(rect, half, half);
                   })
        .resizableImageWithCapInsets({half, 0, half, 0}, UIImage::Stretch);
}

// A track's image keeps its rounded ends.
UIImage stretched(const UIImage& image) {
    // Caps that the caller chose are kept, and a null image passes through as it is.
    if (!image || !image.capInsets().isNull()) return image;
    // Leaves one point in the middle to stretch: an image 21 wide gets caps of 10.
    const double cap = (image.size().width() - 1) / 2;
    return image.resizableImageWithCapInsets({cap, 0, cap, 0}, UIImage::Stretch);
}
}

UISlider::UISlider(const QRectF& frame)
    : UIControl(frame),
      thumbColor(Qt::white),
      minimumTrack(make<UIImageView>()),
      maximumTrack(make<UIImageView>()),
      thumb(make<UIImageView>()),
      minimumIcon(make<UIImageView>()),
      maximumIcon(make<UIImageView>()) {
    setOpaque(false);
    // Later subviews lie above earlier ones, so the thumb covers the place where the tracks meet.
    for (const auto& part : {maximumTrack, minimumTrack, thumb, minimumIcon, maximumIcon})
        addSubview(part);
    refresh();
}

void UISlider::setValue(double value, bool animated) {
    // A maximum below the minimum counts as the minimum: in a range of 0 to 1, 1.5 becomes 1, but
    // with a minimum of 10 and a maximum still at 1 the value becomes 10.
    value = qBound(minimum, value, qMax(minimum, maximum));
    if (value == value_) return;
    value_ = value;
    setNeedsLayout();
    // The layout asked for above is carried out inside the animation, so the new frames are set
    // there and not later.
    if (animated && window()) UIView::animate(0.2, [this] { layoutIfNeeded(); });
}

void UISlider::setMinimumValue(double value) {
    minimum = value;
    setValue(value_, false);
    // Needed even when the value still fits and setValue returns early: with a value of 0.5 in 0
    // to 1, a minimum of 0.25 moves the thumb from a half to a third of its way.
    setNeedsLayout();
}

void UISlider::setMaximumValue(double value) {
    maximum = value;
    setValue(value_, false);
    setNeedsLayout();
}

void UISlider::setThumbImage(const UIImage& image, State state) {
    thumbs.set(image, state);
    refresh();
}

void UISlider::setMinimumTrackImage(const UIImage& image, State state) {
    // Caps are added before storing, so refresh can use the image as it is.
    minimumTracks.set(stretched(image), state);
    refresh();
}

void UISlider::setMaximumTrackImage(const UIImage& image, State state) {
    maximumTracks.set(stretched(image), state);
    refresh();
}

void UISlider::setMinimumTrackTintColor(const QColor& color) {
    minimumColor = color;
    refresh();
}

void UISlider::setMaximumTrackTintColor(const QColor& color) {
    maximumColor = color;
    refresh();
}

void UISlider::setThumbTintColor(const QColor& color) {
    thumbColor = color;
    refresh();
}

void UISlider::setMinimumValueImage(const UIImage& image) {
    minimumImage = image;
    refresh();
}

void UISlider::setMaximumValueImage(const UIImage& image) {
    maximumImage = image;
    refresh();
}

// The default track image has the tint painted in, so it must be made again.
void UISlider::tintColorDidChange() { refresh(); }
void UISlider::stateChanged() { refresh(); }

// Chooses every image anew for the present state: the caller's image first, then one drawn in the
// caller's color, then one in the default color. The thumb is left out of the dimming and stays
// opaque when disabled. The layout follows because the images' sizes decide the places.
void UISlider::refresh() {
    const UIImage ownThumb = currentThumbImage(), ownMinimum = currentMinimumTrackImage(),
                  ownMaximum = currentMaximumTrackImage();
    thumb->setImage(ownThumb ? ownThumb : disc(thumbColor));
    minimumTrack->setImage(ownMinimum ? ownMinimum
                                      : trackImage(minimumColor.isValid() ? minimumColor : tintColor()));
    maximumTrack->setImage(ownMaximum ? ownMaximum
                                      : trackImage(maximumColor.isValid() ? maximumColor : QColor(183, 183, 183)));
    minimumIcon->setImage(minimumImage);
    maximumIcon->setImage(maximumImage);
    for (const auto& part : {minimumTrack, maximumTrack, minimumIcon, maximumIcon})
        part->setAlpha(isEnabled() ? 1 : 0.5);
    setNeedsLayout();
}

QRectF UISlider::trackRectForBounds(const QRectF& bounds) const {
    const double height = maximumTrack->image().size().height();
    // An icon takes its width and the gap from the track: one 20 wide on the left of 300 leaves a
    // track from 30, 270 long.
    const double left = minimumImage ? minimumImage.size().width() + iconGap : 0;
    const double right = maximumImage ? maximumImage.size().width() + iconGap : 0;
    return {bounds.x() + left, bounds.center().y() - height / 2, bounds.width() - left - right, height};
}

QRectF UISlider::thumbRectForBounds(const QRectF&, const QRectF& trackRect, double value) const {
    const QSizeF size = thumb->image().size();
    const double part = maximum > minimum ? (value - minimum) / (maximum - minimum) : 0;
    // The thumb travels the track's length less its own width, so it stays between the ends: 34
    // wide on a track of 234, a part of 0.5 puts its left edge at 100. An empty range puts it at
    // the start.
    const double x = trackRect.x() + part * (trackRect.width() - size.width());
    return {{x, trackRect.center().y() - size.height() / 2}, size};
}

QRectF UISlider::thumbRect() const {
    return thumbRectForBounds(bounds(), trackRectForBounds(bounds()), value_);
}

void UISlider::layoutSubviews() {
    UIControl::layoutSubviews();
    const QRectF trackRect = trackRectForBounds(bounds());
    const QRectF knob = thumbRect();
    const double middle = knob.center().x();
    const auto track = [&](const Ref<UIImageView>& view, double left, double right) {
        const double height = view->image().size().height();
        view->setFrame({left, trackRect.center().y() - height / 2, qMax(0.0, right - left), height});
    };
    // The tracks meet under the thumb's middle, each as high as its own image.
    track(minimumTrack, trackRect.left(), middle);
    track(maximumTrack, middle, trackRect.right());
    thumb->setFrame(knob);
    const auto icon = [&](const Ref<UIImageView>& view, double x) {
        const QSizeF size = view->image().size();
        view->setFrame({{x, bounds().center().y() - size.height() / 2}, size});
    };
    icon(minimumIcon, bounds().left());
    icon(maximumIcon, bounds().right() - maximumImage.size().width());
}

QSizeF UISlider::intrinsicContentSize() const {
    // No width of its own; the height is at least 31, and 34 with the default thumb.
    return {noIntrinsicMetric, qMax(31.0, thumb->image().size().height())};
}
QSizeF UISlider::sizeThatFits(const QSizeF& size) const {
    return {size.width(), intrinsicContentSize().height()};
}

// The thumb must be taken hold of; a touch elsewhere on the track changes nothing.
bool UISlider::beginTracking(UITouch* touch, const UIEvent&) {
    const double x = touch->locationInView(this).x();
    const QRectF knob = thumbRect();
    // A thumb narrower than touchSize can be caught a little beside it, by half the difference on
    // each side. Only the horizontal place is tested.
    const double reach = qMax(0.0, Look::touchSize - knob.width()) / 2;
    if (x < knob.left() - reach || x > knob.right() + reach) return false;
    // Kept so that the thumb doesn't jump to center itself under the finger.
    grip = x - knob.center().x();
    return true;
}

bool UISlider::continueTracking(UITouch* touch, const UIEvent&) {
    const QRectF trackRect = trackRectForBounds(bounds());
    const double first = thumbRectForBounds(bounds(), trackRect, minimum).center().x();
    const double last = thumbRectForBounds(bounds(), trackRect, maximum).center().x();
    // Without room to travel there is nothing to divide by; the touch is kept but changes nothing.
    if (last <= first) return true;
    const double before = value_;
    // The reverse of thumbRectForBounds: with centers from 17 to 217, a finger at 122 and a grip
    // of 5 give (122 - 5 - 17) / 200 = 0.5.
    const double part = (touch->locationInView(this).x() - grip - first) / (last - first);
    setValue(minimum + part * (maximum - minimum), false);
    // Compared after setValue has limited it, so dragging on beyond an end sends nothing more.
    if (continuous && value_ != before) sendActions(ValueChanged);
    return true;
}

void UISlider::endTracking(UITouch*, const UIEvent&) {
    // A continuous slider has already told of each change. The other kind tells once here, even if
    // the value is the same as before.
    if (!continuous) sendActions(ValueChanged);
}

#include "moc_UISlider.cpp"
