/*
 * Shows a share as a ring with its percentage inside. The view paints a disc and a white track;
 * above them a layer holds four gradients that together fill the square, and an arc masks them
 * down to the share. The layer is built at the first setPercent(), so the colours and widths must
 * be set before it and later changes do not reach it.
 */
#include "app/Reader/Training/ZQCircleProgressView.h"

#include "platform/ui/CAGradientLayer.h"

#include <QPainter>

ZQGraintCircleLayer::ZQGraintCircleLayer(const QRectF& frame, const QColor& from, const QColor& to,
                                         double lineWidth, double border)
    : arc(make<ProgressArc>(Qt::blue, lineWidth)) {
    setFrame(frame);
    // Clockwise from the upper right; the colour crosses each quarter from corner to corner.
    static constexpr QPointF quarters[]{{1, 0}, {1, 1}, {0, 1}, {0, 0}};
    const QSizeF half = frame.size() / 2;
    for (int k = 0; k < 4; ++k) {
        const auto quarter = make<CAGradientLayer>();
        quarter->setFrame({QPointF(quarters[k].x() * half.width(), quarters[k].y() * half.height()), half});
        // Quarter k covers that fourth of the way between the colours: k = 1 runs from 25 to 50
        // percent.
        quarter->setColors({midColor(from, to, k / 4.0), midColor(from, to, (k + 1) / 4.0)});
        // For k = 0 the gradient goes from the quarter's upper left corner, the top of the circle,
        // to its lower right, the circle's rightmost point, where k = 1 takes over.
        quarter->setStartPoint(quarters[(k + 3) % 4]);
        quarter->setEndPoint(quarters[(k + 1) % 4]);
        addSublayer(quarter);
    }
    arc->setFrame(bounds());
    arc->setCircle(bounds().center(), half.width() - border);
    arc->setStrokeEnd(0);
    // In a mask only opacity counts, so the arc's blue is not seen.
    setMask(arc);
}

QColor ZQGraintCircleLayer::midColor(const QColor& from, const QColor& to, double progress) {
    const auto mix = [&](float (QColor::*part)() const) {
        return std::lerp((from.*part)(), (to.*part)(), float(progress));
    };
    return QColor::fromRgbF(mix(&QColor::redF), mix(&QColor::greenF), mix(&QColor::blueF),
                            mix(&QColor::alphaF));
}

void ZQGraintCircleLayer::setPercent(double percent, bool animated) {
    // The arc stops at a full turn, though the label may go on: 1.2 reads "120%".
    const double share = std::min(percent, 1.0);
    if (animated) return arc->growTo(share, 1, TimingCurve::easeInOut(), "ZQReaderPlanStrokeEndAnimation");
    // A growth still running would otherwise hide the new value.
    arc->removeAllAnimations();
    arc->setStrokeEnd(share);
}

ZQCircleProgressView::ZQCircleProgressView(const QRectF& frame) : UIView(frame) {
    setUserInteractionEnabled(false);
    label->setFrame(bounds().adjusted(5, 5, -5, -5));
    label->setTextAlignment(NSTextAlignment::Center);
    addSubview(label);
}

void ZQCircleProgressView::setPercent(double share) {
    // 0.996 would be rounded to "100%", so a share just short of 1 is held at 99 percent.
    percent_ = share > 0.99 && share < 1 ? 0.99f : std::max(share, 0.0);
    // Font and colour are taken at each call because they are set after construction.
    label->setFont(UIFont::boldSystemFontOfSize(fontSize));
    label->setTextColor(fontColor);
    label->setText(QString::asprintf("%2.0f%%", percent_ * 100));
    if (!grainCircleLayer) {
        grainCircleLayer =
            make<ZQGraintCircleLayer>(bounds(), arcStartColor, arcEndColor, arcWidth, arcBorder);
        layer()->addSublayer(grainCircleLayer);
    }
    // It grows in steps only where it can be seen; otherwise the arc jumps to its end.
    grainCircleLayer->setPercent(percent_, window() && !isHidden() && alpha() >= 0.1);
}

void ZQCircleProgressView::setHidden(bool hidden) {
    UIView::setHidden(hidden);
    if (!hidden) replay();
}

void ZQCircleProgressView::drawRect(QPainter& painter, const QRectF&) {
    painter.setPen(Qt::NoPen);
    painter.setBrush(arcBgColor);
    painter.drawEllipse(bounds());
    painter.setPen(QPen(Qt::white, arcWidth));
    painter.setBrush(Qt::NoBrush);
    // The inset gives the track the same radius as the arc, half the width less the border, so the
    // arc covers it.
    painter.drawEllipse(bounds().adjusted(arcBorder, arcBorder, -arcBorder, -arcBorder));
}

#include "moc_ZQCircleProgressView.cpp"
