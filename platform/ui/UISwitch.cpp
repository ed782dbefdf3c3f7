#include "platform/ui/UISwitch.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(UISwitch)

namespace {
const QSizeF switchSize(51, 31);
constexpr double border = 1.5;
constexpr double thumbSide = 28;
constexpr double pressedStretch = 6; // the thumb widens under the finger
}

UISwitch::UISwitch(const QRectF& frame)
    : UIControl(QRectF(frame.topLeft(), switchSize)), track(make<UIView>()), thumb(make<UIView>()) {
    setOpaque(false);
    for (const Ref<UIView>& part : {track, thumb}) {
        part->setUserInteractionEnabled(false);
        addSubview(part);
    }
    track->layer()->setCornerRadius(switchSize.height() / 2);
    track->setBorderWidth(border);
    thumb->layer()->setCornerRadius(thumbSide / 2);
    thumb->setShadowOpacity(0.25);
    thumb->setShadowOffset({0, 2});
    thumb->layer()->setShadowRadius(2.5);
    refresh(false);
}

void UISwitch::setOn(bool isOn, bool animated) {
    on = shownOn = isOn;
    refresh(animated);
}

QColor UISwitch::onTintColor() const { return onColor.isValid() ? onColor : Look::positive(); }

void UISwitch::setOnTintColor(const QColor& color) {
    onColor = color;
    refresh(false);
}

void UISwitch::setThumbTintColor(const QColor& color) {
    thumbColor = color;
    refresh(false);
}

void UISwitch::layoutSubviews() {
    UIControl::layoutSubviews();
    refresh(false);
}

void UISwitch::refresh(bool animated) {
    const auto changes = [this] {
        const QRectF all({}, switchSize);
        const double width = thumbSide + (isHighlighted() ? pressedStretch : 0);
        track->setFrame(all);
        track->setBackgroundColor(shownOn ? onTintColor() : QColor(Qt::white));
        track->setBorderColor(shownOn ? onTintColor() : Look::fill());
        thumb->setFrame({shownOn ? all.width() - border - width : border, border, width, thumbSide});
        thumb->setBackgroundColor(thumbColor);
        track->setAlpha(isEnabled() ? 1 : 0.5);
    };
    if (animated && window())
        UIView::animate(0.25, changes);
    else
        changes();
}

void UISwitch::stateChanged() { refresh(true); }

bool UISwitch::beginTracking(UITouch*, const UIEvent&) {
    dragged = false;
    return true;
}

// A finger that is drawn across takes the thumb along.
bool UISwitch::continueTracking(UITouch* touch, const UIEvent&) {
    const double x = touch->locationInView(this).x();
    const bool wanted = shownOn ? x > 0.25 * width() : x > 0.75 * width();
    if (wanted != shownOn) {
        dragged = true;
        shownOn = wanted;
        refresh(true);
    }
    return true;
}

void UISwitch::endTracking(UITouch* touch, const UIEvent&) {
    const bool chosen = !touch ? on : dragged ? shownOn : isTouchInside() ? !on : on;
    const bool changed = chosen != on;
    setOn(chosen, true);
    if (changed) sendActions(ValueChanged);
}

#include "moc_UISwitch.cpp"
