#include "platform/ui/components/MarqueeLabel.h"

#include "platform/core/Classes.h"
#include "platform/ui/CAGradientLayer.h"

REGISTER_CLASS(MarqueeLabel)

MarqueeLabel::MarqueeLabel(const QRectF& frame) : UILabel(frame) {
    setClipsToBounds(true);
    setHorizontalCompression(layoutPriorityDefaultLow);
    connect(this, &UILabel::textChanged, this, &MarqueeLabel::restart);
}

void MarqueeLabel::setFont(const UIFont& font) {
    UILabel::setFont(font);
    restart();
}

void MarqueeLabel::setTextColor(const QColor& color) {
    UILabel::setTextColor(color);
    restart();
}

void MarqueeLabel::restart() {
    trackedSize = {};
    setNeedsLayout();
}

void MarqueeLabel::layoutSubviews() {
    UILabel::layoutSubviews();
    if (std::exchange(trackedSize, size()) == size()) return;
    if (track) {
        track->layer()->removeAllAnimations();
        std::exchange(track, nullptr)->removeFromSuperview();
    }
    layer()->setMask(nullptr);
    setNeedsDisplay();
    const double textWidth = std::ceil(intrinsicContentSize().width());
    if (window() && width() > 0 && textWidth > std::ceil(width())) run(textWidth);
}

void MarqueeLabel::run(double textWidth) {
    const double round = textWidth + gap;
    performWithoutAnimation([&] {
        track = make<UIView>(QRectF(fadeLength, 0, round + textWidth, height()));
        for (const double x : {0.0, round}) {
            const auto copy = make<UILabel>(QRectF(x, 0, textWidth, height()));
            copy->setFont(font());
            copy->setTextColor(textColor());
            copy->setAttributedText(attributedText());
            track->addSubview(copy);
        }
        addSubview(track);
        if (fadeLength > 0) fadeEdges();
    });
    animate(scrollDuration, 0, CurveLinear | Repeat | AllowUserInteraction,
            [&] { track->setX(fadeLength - round); });
}

void MarqueeLabel::fadeEdges() {
    const double part = std::min(0.5, fadeLength / width());
    const auto fade = make<CAGradientLayer>();
    fade->setFrame(bounds());
    fade->setStartPoint({0, 0.5});
    fade->setEndPoint({1, 0.5});
    fade->setColors({Qt::transparent, Qt::black, Qt::black, Qt::transparent});
    fade->setLocations({0, part, 1 - part, 1});
    layer()->setMask(fade);
}

void MarqueeLabel::drawTextInRect(QPainter& painter, const QRectF& rect) {
    if (!track) UILabel::drawTextInRect(painter, rect);
}

#include "moc_MarqueeLabel.cpp"
