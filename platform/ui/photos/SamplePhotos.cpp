/*
 * Paints small landscapes from a table of colours, sizes and features. draw() takes one row and
 * hands it to a SceneryPainter, which lays sky, stars, sun, ridges, lake, pines and birds over
 * each other from back to front. What varies within a scene comes from a generator seeded with the
 * row's number, so a number gives the same picture again.
 */
#include "platform/ui/photos/SamplePhotos.h"

#include "platform/ui/UIColor.h"

#include <QPainter>
#include <QPainterPath>
#include <QRandomGenerator>

namespace {
struct Scenery {
    // Single bits, so that a scene can combine them with |.
    enum Feature { Stars = 1, Lake = 2, Pines = 4, Birds = 8 };

    QSizeF size;
    QRgb zenith, horizon, sunlight, land;
    QPointF sun;      // in parts of the size
    double roughness; // 0: dunes, 1: crags
    int features;
};

const Scenery sceneries[] = {
    {{1080, 810}, 0x53508F, 0xFFB385, 0xFFF1CF, 0x2B2350, {0.62, 0.36}, 0.8, Scenery::Lake | Scenery::Birds},
    {{810, 1080}, 0x9CCFD3, 0xF2F4DC, 0xFFFFFF, 0x17493F, {0.3, 0.24}, 0.7, Scenery::Pines},
    {{1080, 810}, 0x0A1235, 0x41609B, 0xF7F2D8, 0x070D24, {0.34, 0.22}, 1, Scenery::Stars | Scenery::Lake},
    {{1080, 810}, 0x7FB9DD, 0xFCE3B4, 0xFFFBEA, 0xB35F2B, {0.66, 0.24}, 0.05, 0},
    {{810, 1080}, 0xEDE6D6, 0xF8F4EA, 0xD2493A, 0x2E3438, {0.68, 0.26}, 1, Scenery::Lake | Scenery::Birds},
    {{1080, 810}, 0x3F93DC, 0xDDF1FA, 0xFFFFF2, 0x3E8A3A, {0.3, 0.2}, 0.25, Scenery::Birds},
    {{1080, 810}, 0xE8747C, 0xFFDCA3, 0xFFF8E0, 0x5E2233, {0.42, 0.35}, 0.6, Scenery::Pines},
    {{810, 1080}, 0x1D1846, 0xB877A8, 0xFFEEDD, 0x140F30, {0.62, 0.22}, 0.9, Scenery::Stars | Scenery::Pines},
    {{1080, 810}, 0x62BFCF, 0xEAF8F1, 0xFFFFFF, 0x14606F, {0.6, 0.2}, 0.5, Scenery::Lake}};

// The parts draw from the one generator in turn, so an added, dropped or moved random call changes
// what is painted after it. Painter and scene are held by reference and must outlive the object.
class SceneryPainter {
public:
    SceneryPainter(QPainter& painter, const Scenery& scene, int seed)
        : painter(painter),
          scene(scene),
          random(seed),
          width(scene.size.width()),
          height(scene.size.height()) {}

    void paint() {
        painter.setPen(Qt::NoPen);
        sky();
        if (scene.features & Scenery::Stars) stars();
        sun();
        // With a lake, three ridges stand at 0.46, 0.56 and 0.66 of the height, above the shore at
        // 0.73, and their nearness stops at 0.8. Without one, five go down to 0.86 and reach
        // nearness 1.
        const int ridges = scene.features & Scenery::Lake ? 3 : 5;
        for (int index = 0; index < ridges; index++)
            ridge(0.46 + 0.1 * index, (index + 1.0) / ridges * (ridges == 3 ? 0.8 : 1));
        if (scene.features & Scenery::Lake) lake();
        if (scene.features & Scenery::Pines) pines();
        if (scene.features & Scenery::Birds) birds();
    }

private:
    double between(double low, double high) { return low + random.bounded(high - low); }

    // The land as it looks through the haze: from 0, far away, to 1.
    QColor landAt(double nearness) const {
        // One channel at a time: red from 255 at the horizon to 43 on land gives 85 at nearness
        // 0.8.
        const auto mix = [&](int (*part)(QRgb)) {
            return qRound(std::lerp(double(part(scene.horizon)), double(part(scene.land)), nearness));
        };
        return {mix(qRed), mix(qGreen), mix(qBlue)};
    }

    static QLinearGradient fall(double top, double bottom, const QColor& from, const QColor& to) {
        QLinearGradient gradient(0, top, 0, bottom);
        gradient.setStops({{0, from}, {1, to}});
        return gradient;
    }

    void sky() {
        painter.fillRect(QRectF(0, 0, width, height), fall(0, height / 2, scene.zenith, scene.horizon));
    }

    void stars() {
        for (int star = 0; star < 160; star++) {
            painter.setBrush(QColor(255, 255, 255, random.bounded(60, 230)));
            const double radius = between(0.7, 2);
            // The braces fix the order of the two random calls, x before y; in round brackets it
            // would be up to the compiler.
            painter.drawEllipse(QPointF{between(0, width), between(0, height * 0.42)}, radius, radius);
        }
    }

    void sun() {
        const QPointF center(scene.sun.x() * width, scene.sun.y() * height);
        QRadialGradient glow(center, 260);
        glow.setStops(
            {{0, UIColor::withAlpha(scene.sunlight, 0.45)}, {1, UIColor::withAlpha(scene.sunlight, 0)}});
        painter.setBrush(glow);
        painter.drawEllipse(center, 260, 260);
        painter.setBrush(QColor(scene.sunlight));
        painter.drawEllipse(center, 52, 52);
    }

    // Waves of ever finer length make its line; mist lies at its foot.
    void ridge(double level, double nearness) {
        const double phase = between(0, 100);
        // Starts and ends at the bottom corners, so that filling closes the land below the line.
        QPainterPath shape({0, height});
        for (double x = 0; x <= width; x += 3) {
            double rise = 0, strength = 42;
            // Lengths 150, 65, 28 and 12 pass the test. At roughness 1 their strengths are 42,
            // 18.9, 8.5 and 3.8; at 0.05 the second is already below 1, which leaves one smooth
            // swell.
            for (double length = 150; length > 6; length /= 2.3, strength *= 0.45 * scene.roughness)
                rise += strength * std::sin(x / length + phase * length);
            shape.lineTo(x, level * height - rise);
        }
        shape.lineTo(width, height);
        painter.fillPath(shape, fall(level * height - 50, level * height + 170, landAt(nearness),
                                     landAt(nearness * 0.65)));
    }

    void lake() {
        const double shore = height * 0.73;
        painter.fillRect(QRectF(0, shore, width, height), fall(shore, height, landAt(0.12), scene.zenith));
        for (double y = shore + 8; y < height - 20; y += between(7, 15)) {
            const double depth = (y - shore) / (height - shore);
            // Towards the viewer the streaks of sunlight grow longer and fainter.
            const double length = between(30, 70) + 110 * depth;
            painter.setBrush(UIColor::withAlpha(scene.sunlight, 0.6 * (1 - depth)));
            painter.drawRoundedRect(
                QRectF(scene.sun.x() * width - length / 2 + between(-18, 18), y, length, 3), 2, 2);
        }
        // Mirrors the sun: at 0.62 of the width it puts the boat at 0.38.
        boat({(1 - scene.sun.x()) * width, height * 0.86});
    }

    void boat(const QPointF& place) {
        QPainterPath shape({-52, -8});
        shape.quadTo(0, 2, 52, -10);
        shape.quadTo(30, 12, 0, 11);
        shape.quadTo(-34, 12, -52, -8);
        shape.addPolygon(QPolygonF({{2, -8}, {2, -88}, {38, -14}, {2, -8}}));
        shape.addPolygon(QPolygonF({{-3, -8}, {-3, -66}, {-28, -12}, {-3, -8}}));
        painter.fillPath(shape.translated(place), QColor(scene.land));
    }

    void pines() {
        painter.setBrush(QColor(scene.land).darker(135));
        for (double x = 0; x < width + 30; x += between(22, 50)) {
            // Trees grow towards the sides and leave the middle open: at the edge of a picture
            // 1080 wide, 0.36 * 540 adds 194.
            const double tall = between(70, 130) + 0.36 * std::abs(x - width / 2);
            for (int tier = 0; tier < 6; tier++) {
                // A tier starts 0.13 of the tree's height below the one before but is at least 0.2
                // tall, so they overlap. The sixth starts at 0.65 and is 0.35 tall, which brings
                // it exactly to the bottom edge.
                const double top = height - tall + tier * tall * 0.13;
                const double half = tall * (0.07 + 0.03 * tier), foot = top + tall * (0.2 + 0.03 * tier);
                painter.drawPolygon(QPolygonF({{x, top}, {x + half, foot}, {x - half, foot}}));
            }
        }
    }

    void birds() {
        for (int bird = 0; bird < 5; bird++) {
            const double span = between(9, 16);
            QPainterPath wings({-span, -3});
            wings.quadTo(-span / 3, -span / 2, 0, 2);
            wings.quadTo(span / 3, -span / 2, span, -4);
            wings.translate((0.85 - scene.sun.x()) * width + bird * 44, height * between(0.15, 0.26));
            painter.strokePath(wings, QPen(QColor(scene.land), 2.4, Qt::SolidLine, Qt::RoundCap));
        }
    }

    QPainter& painter;
    const Scenery& scene;
    QRandomGenerator random;
    const double width, height;
};
}

int SamplePhotos::count() { return std::size(sceneries); }

UIImage SamplePhotos::draw(int number) {
    // The number must lie from 0 to count() - 1, as it picks the row directly.
    const Scenery& scene = sceneries[number];
    return UIImage::draw(
        scene.size, [&](QPainter& painter) { SceneryPainter(painter, scene, number).paint(); }, 1, true);
}
