/*
 * Shows a wheel of spokes in a child view and turns it with an endless animation on that child's
 * layer. Changes to animating, hiding or the window all lead to refresh(), which works out anew
 * whether the wheel is hidden and whether it should turn. Style and colour take another path: they
 * are handed to the wheel, which is then redrawn.
 */
#include "platform/ui/UIActivityIndicatorView.h"

#include "platform/core/Classes.h"

#include <QPainter>

REGISTER_CLASS(UIActivityIndicatorView)

namespace {
constexpr int spokeCount = 12;
// Serves both as the animated key path and as the key under which the layer keeps the animation.
const QByteArray turning = "transform.rotation";

// Twelve spokes that fade away against the sense of turning.
class Spokes : public UIView {
public:
    Spokes() {
        setOpaque(false);
        setUserInteractionEnabled(false);
    }

    QColor color;

    void drawRect(QPainter& painter, const QRectF&) override {
        painter.setRenderHint(QPainter::Antialiasing);
        const double side = bounds().width();
        // At a side of 20 a spoke is 2 thick and 5.6 long, leaving the middle open.
        const double thickness = side / 10, length = side * 0.28;
        painter.translate(bounds().center());
        for (int spoke = 0; spoke < spokeCount; spoke++) {
            QColor shade = color;
            // Dividing by one less than the count lets the last spoke end at exactly a fifth of
            // the colour's own alpha.
            shade.setAlphaF(color.alphaF() * (1 - 0.8 * spoke / (spokeCount - 1)));
            painter.setPen(Qt::NoPen);
            painter.setBrush(shade);
            painter.drawRoundedRect(QRectF(-thickness / 2, -side / 2, thickness, length), thickness / 2,
                                    thickness / 2);
            // A negative angle goes counterclockwise, so the paler spokes trail behind the
            // clockwise turn.
            painter.rotate(-360.0 / spokeCount);
        }
    }
};
}

UIActivityIndicatorView::UIActivityIndicatorView(Style style) : wheel(make<Spokes>()) {
    setOpaque(false);
    setUserInteractionEnabled(false);
    addSubview(wheel);
    // The wheel must exist by now, since this passes the colour on to it, and the size asked for
    // below depends on the style.
    setActivityIndicatorViewStyle(style);
    setBounds({{}, intrinsicContentSize()});
    refresh();
}

void UIActivityIndicatorView::setActivityIndicatorViewStyle(Style newStyle) {
    style = newStyle;
    // Replaces a colour chosen earlier, so a custom colour has to be set after the style.
    setColor(style == Gray ? QColor(140, 140, 140) : QColor(Qt::white));
    invalidateIntrinsicContentSize();
}

void UIActivityIndicatorView::setColor(const QColor& color) {
    color_ = color;
    // The cast holds because the constructor makes the wheel as Spokes and it is not replaced.
    static_cast<Spokes*>(wheel.get())->color = color;
    wheel->setNeedsDisplay();
}

void UIActivityIndicatorView::setHidesWhenStopped(bool hidesWhenStopped) {
    hides = hidesWhenStopped;
    refresh();
}

void UIActivityIndicatorView::setAnimating(bool isAnimating) {
    if (std::exchange(animating, isAnimating) != isAnimating) refresh();
}

void UIActivityIndicatorView::didMoveToWindow() { refresh(); }

void UIActivityIndicatorView::refresh() {
    wheel->setHidden(hides && !animating);
    // Outside a window the animation is dropped although animating stays true; didMoveToWindow()
    // brings it back.
    if (!animating || !window()) return wheel->layer()->removeAnimation(turning);
    // A wheel that already turns is left alone, or it would jump back to its first angle.
    if (wheel->layer()->animationForKey(turning)) return;

    // It turns by whole spokes, twelve times a second.
    auto turn = make<CAKeyframeAnimation>(turning);
    for (int spoke = 0; spoke < spokeCount; spoke++) {
        const double angle = 2 * M_PI * spoke / spokeCount;
        // Each angle is given twice to hold it still, followed by a quick jump. Spoke 3 stays at
        // 90 degrees from 0.25 to 0.33325 of the turn.
        turn->values << angle << angle;
        turn->keyTimes << double(spoke) / spokeCount << (spoke + 0.999) / spokeCount;
    }
    turn->duration = 1;
    turn->repeatCount = CAAnimation::endless;
    wheel->layer()->addAnimation(turn, turning);
}

void UIActivityIndicatorView::layoutSubviews() {
    UIView::layoutSubviews();
    // The wheel keeps its style's size in the centre, even if the view itself is made larger.
    wheel->setBounds({{}, intrinsicContentSize()});
    wheel->setCenter(bounds().center());
}

QSizeF UIActivityIndicatorView::intrinsicContentSize() const {
    return style == WhiteLarge ? QSizeF(37, 37) : QSizeF(20, 20);
}

#include "moc_UIActivityIndicatorView.cpp"
