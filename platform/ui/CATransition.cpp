/*
 * Paints one moment of a transition between two still pictures, with part going from 0, the old
 * one, to 1, the new one. draw() chooses by type: fades and slides are done in place, flips and
 * curls by the helpers above it. No progress is stored, so a moment depends on the arguments and
 * the transition's settings alone.
 */
#include "platform/ui/CAAnimation.h"

#include <QPainter>

#include <cmath>
#include <numbers>

namespace {
// The picture turns like a card about its upright middle line; half-way it shows its other side.
void drawFlip(QPainter& painter, const QRectF& bounds, const QImage& before, const QImage& after,
              double part) {
    // The width shrinks to nothing at 0.5, where the pictures swap unseen, and grows again; at a
    // third of the way it is half. The shade below is darkest at the narrowest point.
    const double narrow = std::abs(std::cos(part * std::numbers::pi));
    const QRectF card(bounds.center().x() - bounds.width() * narrow / 2, bounds.y(), bounds.width() * narrow,
                      bounds.height());
    painter.drawImage(card, part < 0.5 ? before : after);
    painter.fillRect(card, QColor(0, 0, 0, qRound(60 * (1 - narrow))));
}

// A sheet peels off from its lower right corner. The fold runs across the page; what lies beyond it shows its
// back.
void drawCurl(QPainter& painter, const QRectF& bounds, const QImage& sheet, const QImage& below,
              double part) {
    painter.drawImage(bounds, below);
    // A vector of length 1, so the dot product below is a distance along it.
    const QPointF direction = QPointF(0.8, 0.6);
    const auto along = [&](const QPointF& point) { return QPointF::dotProduct(point, direction); };
    const double end = along(bounds.bottomRight()), start = along(bounds.topLeft());
    // On a 100 by 100 page at the origin the corners lie at 0 and 140, so half-way the fold is at
    // 68.6. The factor 1.02 carries it just past the upper left corner at the end, leaving no
    // sliver.
    const double fold = end - (end - start) * part * 1.02;
    const double far = bounds.width() + bounds.height();

    // Coordinates in which the fold is the line x = 0 and the page lies on the left.
    const double angle = std::atan2(direction.y(), direction.x()) * 180 / std::numbers::pi;
    QTransform toPage;
    toPage.translate(direction.x() * fold, direction.y() * fold);
    toPage.rotate(angle);
    // A strip between two distances from the fold, made longer than the page so that its ends
    // never show.
    const auto half = [&](double from, double to) {
        QPainterPath path;
        path.addRect(QRectF(from, -2 * far, to - from, 4 * far));
        return toPage.map(path);
    };

    painter.save();
    painter.setClipRect(bounds, Qt::IntersectClip);
    painter.save();
    painter.setClipPath(half(-2 * far, 0), Qt::IntersectClip);
    painter.drawImage(bounds, sheet);
    // Lifts the clip to the flat side but keeps the one to the bounds, which the folded back still
    // needs.
    painter.restore();

    // The back of the sheet, folded over and seen through the paper.
    QPainterPath page;
    page.addRect(bounds);
    // Goes into the fold's coordinates, flips them about x = 0 and comes back, so the part beyond
    // the fold lands on the flat side.
    const QTransform mirror = toPage.inverted() * QTransform::fromScale(-1, 1) * toPage;
    const QPainterPath back = mirror.map(page & half(0, 2 * far));
    painter.setClipPath(back, Qt::IntersectClip);
    painter.save();
    painter.setTransform(mirror, true);
    painter.drawImage(bounds, sheet);
    painter.restore();
    painter.fillPath(back, QColor(255, 255, 255, 215));
    QLinearGradient shade(toPage.map(QPointF(-60, 0)), toPage.map(QPointF(0, 0)));
    shade.setColorAt(0, QColor(0, 0, 0, 0));
    shade.setColorAt(0.7, QColor(0, 0, 0, 15));
    shade.setColorAt(1, QColor(0, 0, 0, 70));
    painter.fillPath(back, shade);
    painter.restore();
}
}

QImage CATransition::faded(QImage image, double opacity) {
    if (opacity >= 1) return image;
    QPainter painter(&image);
    // Multiplies what is already in the picture by the fill's alpha: at 0.5 that is 128 of 255.
    painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
    painter.fillRect(image.rect(), QColor(0, 0, 0, qRound(opacity * 255)));
    return image;
}

void CATransition::draw(QPainter& painter, const QRectF& bounds, const QImage& after, double part) const {
    const QPointF entries[] = {
        {-bounds.width(), 0}, {bounds.width(), 0}, {0, -bounds.height()}, {0, bounds.height()}};
    // The direction is an index, so its values have to match the table's order. The entry is where
    // the new picture starts.
    const QPointF entry = entries[direction];
    switch (type) {
    case Fade:
        painter.drawImage(bounds, faded(before, 1 - part));
        // Adding the two weighted pictures keeps opaque ones opaque. Painted over each other at
        // half strength they would cover just three quarters.
        painter.setCompositionMode(QPainter::CompositionMode_Plus);
        painter.drawImage(bounds, faded(after, part));
        return;
    case MoveIn:
        painter.drawImage(bounds, before);
        painter.drawImage(bounds.translated(entry * (1 - part)), after);
        return;
    case Push:
        painter.drawImage(bounds.translated(-entry * part), before);
        painter.drawImage(bounds.translated(entry * (1 - part)), after);
        return;
    case Reveal:
        painter.drawImage(bounds, after);
        painter.drawImage(bounds.translated(-entry * part), before);
        return;
    case FlipFromLeft:
    case FlipFromRight:
        return drawFlip(painter, bounds, before, after, part);
    case CurlUp:
        return drawCurl(painter, bounds, before, after, part);
    case CurlDown:
        // A curl run backwards, with the new picture as the sheet: a quarter of the way in, the
        // helper gets 0.75.
        return drawCurl(painter, bounds, after, before, 1 - part);
    }
}
