/*
 * Flies picture layers up from the button's top edge along random curves and keeps the landed ones
 * for reuse. New and pooled layers both go through fly(), which joins movement, growth and fading
 * in one group; its completion takes the layer off the screen and into recyclePool.
 * generateBubbleInRandom() empties that pool before it makes a layer from images, and does nothing
 * when both are empty.
 */
#include "app/ZQ50UI/Motion/ZQBubbleButton.h"

#include "platform/core/Classes.h"

#include <QRandomGenerator>

REGISTER_CLASS(ZQBubbleButton)

namespace {
constexpr double bubbleGrowingSeconds = 0.5;
constexpr double bubbleFadingShare = 0.4;
}

ZQBubbleButton::ZQBubbleButton(const QRectF& frame, double maxLeft, double maxRight, double maxHeight)
    : UIButton(frame), maxLeft(maxLeft), maxRight(maxRight), maxHeight(maxHeight), duration(1.5) {}

void ZQBubbleButton::generateBubbleWithImage(const UIImage& image) {
    const auto bubble = make<CALayer>();
    bubble->setFrame({{}, image.size() / UIImage::screenScale});
    bubble->setContents(image.pixels());
    fly(bubble);
}

void ZQBubbleButton::generateBubbleInRandom() {
    if (!recyclePool.isEmpty()) return fly(recyclePool.takeLast());
    if (!images.isEmpty())
        generateBubbleWithImage(images[QRandomGenerator::global()->bounded(images.size())]);
}

QPainterPath ZQBubbleButton::randomPath() const {
    const auto anywhereAt = [this](double share) {
        const double across = QRandomGenerator::global()->bounded(100) / 100.0;
        // With maxLeft 20, maxRight 40 and maxHeight 100, across runs from 0 to 0.99, so x lies
        // between -20 and 39.4; a share of 0.6 gives y = -60.
        return QPointF((maxLeft + maxRight) * across - maxLeft, -share * maxHeight);
    };
    QPainterPath path({width() / 2, 0});
    path.cubicTo(anywhereAt(0.2), anywhereAt(0.6), anywhereAt(1));
    return path;
}

void ZQBubbleButton::fly(const Ref<CALayer>& bubble) {
    const auto rise = make<CAKeyframeAnimation>("position");
    rise->path = randomPath();
    rise->duration = duration;
    const auto grow = make<CABasicAnimation>("transform.scale", 0.1, 1.0);
    grow->duration = bubbleGrowingSeconds;
    const auto fade = make<CABasicAnimation>("opacity", 1.0, 0.1);
    fade->duration = bubbleFadingShare * duration;
    // Lets the fade end with the flight: of 1.5 seconds it takes the last 0.6, from 0.9 on.
    fade->delay = duration - fade->duration;

    const auto flight = make<CAAnimationGroup>();
    flight->animations = {rise, grow, fade};
    flight->duration = duration;
    flight->timing = TimingCurve::easeOut();
    flight->completion = [self = QPointer(this), landed = QPointer(bubble.get())](bool finished) {
        if (!finished || !self || !landed) return;
        // The pool takes its reference first, as the parent layer may hold the last one.
        self->recyclePool << landed.data();
        landed->removeFromSuperlayer();
    };
    layer()->addSublayer(bubble);
    bubble->addAnimation(flight, "group");
}

#include "moc_ZQBubbleButton.cpp"
