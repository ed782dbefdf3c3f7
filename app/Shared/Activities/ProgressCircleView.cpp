/*
 * Draws progress with two layers on one circular path: a track stroked all the way round and,
 * above it, a ring stroked only as far as the progress.
 */
#include "app/Shared/Activities/ProgressCircleView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ProgressCircleView)

namespace {
constexpr double ringWidth = 1.5;
}

ProgressCircleView::ProgressCircleView() {
    progressLayer->setLineCap(Qt::RoundCap);
    setProgress(0);
}

Ref<CAShapeLayer> ProgressCircleView::addRing(const QColor& color) {
    const auto ring = make<CAShapeLayer>();
    ring->setFillColor({});
    ring->setStrokeColor(color);
    ring->setLineWidth(ringWidth);
    layer()->addSublayer(ring);
    return ring;
}

void ProgressCircleView::layoutSubviews() {
    UIView::layoutSubviews();
    // A stroke lies half on each side of its path, so the circle is one stroke narrower than the
    // view: a width of 40 gives 38.5.
    QRectF circle(0, 0, width() - ringWidth, width() - ringWidth);
    circle.moveCenter(bounds().center());
    QPainterPath path;
    // Qt counts angles anticlockwise from the right, so 90 is the top and -360 runs clockwise.
    path.arcMoveTo(circle, 90);
    path.arcTo(circle, 90, -360);
    for (const auto& ring : {trackLayer, progressLayer}) {
        ring->setFrame(bounds());
        ring->setPath(path);
    }
}

#include "moc_ProgressCircleView.cpp"
