/*
 * Paints a linear gradient over the layer's bounds. Setters go through change(), so a new value
 * marks the look dirty and can be animated. Drawing reads the values through shown(), so a running
 * animation decides what is painted.
 */
#include "platform/ui/CAGradientLayer.h"

#include <QPainter>

void CAGradientLayer::setColors(const QList<QColor>& colors) { change("colors", colors_, colors); }
void CAGradientLayer::setLocations(const QList<qreal>& locations) {
    change("locations", locations_, locations);
}
void CAGradientLayer::setStartPoint(const QPointF& point) { change("startPoint", startPoint_, point); }
void CAGradientLayer::setEndPoint(const QPointF& point) { change("endPoint", endPoint_, point); }

void CAGradientLayer::drawInContext(QPainter& painter, const QRectF&) {
    const QRectF area = shown("bounds", bounds());
    const QList<QColor> colors = shown("colors", colors_);
    const QList<qreal> locations = shown("locations", locations_);
    const auto pointAt = [&area](const QPointF& part) {
        return area.topLeft() + QPointF(part.x() * area.width(), part.y() * area.height());
    };

    QLinearGradient gradient(pointAt(shown("startPoint", startPoint_)),
                             pointAt(shown("endPoint", endPoint_)));
    for (int index = 0; index < colors.size(); ++index) {
        // Three colours without locations fall at 0, 0.5 and 1. A single colour sits at 0, which
        // also avoids dividing zero by zero.
        const qreal evenly = colors.size() > 1 ? qreal(index) / (colors.size() - 1) : 0;
        gradient.setColorAt(std::clamp(index < locations.size() ? locations[index] : evenly, 0.0, 1.0),
                            colors[index]);
    }
    painter.fillRect(area, gradient);
}

#include "moc_CAGradientLayer.cpp"
