/*
 * Draws a round glass above the finger by rendering the layer of the view it was given once more,
 * shifted and enlarged about the focus point.
 */
#include "app/Reader/Selection/Loupe.h"

#include "platform/ui/UIImageView.h"

#include <QPainter>

namespace {
constexpr double loupeSide = 80;
constexpr double loupeScale = 1.4;
}

Loupe::Loupe(UIView* magnificatedView)
    : UIView({0, 0, loupeSide, loupeSide}), magnificatedView(magnificatedView) {
    setUserInteractionEnabled(false);
    setCornerRadius(loupeSide / 2);
    const auto skin = make<UIImageView>(UIImage::imageNamed("iPhone_magnifying_glass"));
    skin->setFrame(bounds());
    addSubview(skin);
}

void Loupe::updateWithPoint(const QPointF& point) {
    focusPoint = point;
    // A touch at y 300 puts the centre at 200; near the top it stops at 10.
    setCenter({point.x(), std::max(point.y() - height() - 20, 10.0)});
    setNeedsDisplay();
}

void Loupe::drawRect(QPainter& painter, const QRectF&) {
    if (!magnificatedView) return;
    painter.setClipRect(bounds(), Qt::IntersectClip);
    painter.translate(bounds().center());
    painter.scale(loupeScale, loupeScale);
    // The last transform applies first: the focus point goes to the origin, is scaled, then lands
    // mid-glass.
    painter.translate(-focusPoint);
    magnificatedView->layer()->render(painter);
}

#include "moc_Loupe.cpp"
