/*
 * Draws soft shadows from pictures that are made once and then kept. shadowOf fills a path in
 * black, and blurred takes only its alpha, spreads it along rows and columns, and gives it the
 * colour. drawPath keeps one picture for each shape, while drawRoundedRect cuts a small one into
 * nine pieces that serve rectangles of many sizes. Radii and reach are in the painter's units
 * there; blurred counts in pixels, so shadowOf multiplies by the scale.
 */
#include "platform/ui/drawing/Shadow.h"

#include <QCache>
#include <QDataStream>
#include <QIODevice>
#include <QPainter>

#include <cmath>

namespace {
// Spreads each value over its neighbours, along lines of values that lie a step apart.
void spread(std::vector<uchar>& plane, int lines, int lineStep, int length, int step, int radius) {
    // The values are copied first, since the results overwrite them while the sum still needs the
    // old ones.
    std::vector<uchar> line(length);
    const int width = 2 * radius + 1;
    for (int index = 0; index < lines; ++index) {
        uchar* values = plane.data() + size_t(index) * lineStep;
        for (int i = 0; i < length; ++i)
            line[i] = values[size_t(i) * step];
        // The sum slides along: each step adds the value that comes into reach and takes off the
        // one that leaves it. With radius 1, the values 0 0 90 0 0 become 0 30 30 30 0. Beyond the
        // ends everything counts as zero, yet the divisor stays the full width, so the result
        // fades there.
        int sum = 0;
        for (int i = 0; i < std::min(radius, length); ++i)
            sum += line[i];
        for (int i = 0; i < length; ++i) {
            if (i + radius < length) sum += line[i + radius];
            if (i - radius - 1 >= 0) sum -= line[i - radius - 1];
            values[size_t(i) * step] = sum / width;
        }
    }
}

// The picture of a path's shadow at the scale; its first pixel lies at the path's corner less the reach.
QImage shadowOf(const QPainterPath& path, double radius, const QColor& color, double scale) {
    const QRectF area = path.boundingRect();
    const double reach = Shadow::reach(radius);
    const QSizeF size = (area.size() + QSizeF(2 * reach, 2 * reach)) * scale;
    // Both sides stay between 1 and 4000 pixels, which bounds the memory that one picture takes.
    QImage shape(std::clamp(int(std::ceil(size.width())), 1, 4000),
                 std::clamp(int(std::ceil(size.height())), 1, 4000), QImage::Format_ARGB32_Premultiplied);
    shape.fill(Qt::transparent);
    QPainter painter(&shape);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(scale, scale);
    painter.translate(QPointF(reach, reach) - area.topLeft());
    painter.fillPath(path, Qt::black);
    painter.end();
    return Shadow::blurred(shape, radius * scale, color);
}

// The key has to hold everything that the made picture depends on, or another shadow's picture
// would be returned.
template <typename Make>
QImage kept(const QByteArray& key, Make make) {
    static QCache<QByteArray, QImage> images(16 * 1024); // kilobytes
    if (const QImage* image = images.object(key)) return *image;
    const QImage image = make();
    // The cache owns the copy and deletes it at once if it costs more than the whole limit. That
    // is why the local image is returned: one of 4000 by 4000 pixels costs 62501 and is drawn
    // without being kept.
    images.insert(key, new QImage(image), image.sizeInBytes() / 1024 + 1);
    return image;
}

template <typename... Parts>
QByteArray keyOf(const Parts&... parts) {
    QByteArray key;
    QDataStream stream(&key, QIODevice::WriteOnly);
    (stream << ... << parts);
    return key;
}
}

QImage Shadow::blurred(const QImage& shape, double radius, const QColor& color) {
    const int width = shape.width(), height = shape.height();
    const QImage source = shape.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    std::vector<uchar> plane(size_t(width) * height);
    for (int y = 0; y < height; ++y) {
        const auto* pixels = reinterpret_cast<const QRgb*>(source.constScanLine(y));
        for (int x = 0; x < width; ++x)
            plane[size_t(y) * width + x] = qAlpha(pixels[x]);
    }
    // Three plain spreads make a blur as soft as a bell curve.
    const int box = std::lround(std::sqrt(radius * radius * 12 / 3 + 1) / 2 - 0.5);
    // The box is chosen so that three passes together spread about as far as a bell curve with
    // this radius as its deviation. Radius 4 gives 3.53, rounded to 4, so each pass averages 9
    // values; radius 0 gives no pass at all.
    for (int pass = 0; pass < 3 && box > 0; ++pass) {
        spread(plane, height, width, width, 1, box);
        spread(plane, width, 1, height, width, box);
    }

    QImage result(width, height, QImage::Format_ARGB32_Premultiplied);
    // One premultiplied colour for each strength, as the format demands. Strength 128 in a colour
    // of alpha 128 gives 64.
    QRgb tones[256];
    for (int alpha = 0; alpha < 256; ++alpha)
        tones[alpha] =
            qPremultiply(qRgba(color.red(), color.green(), color.blue(), alpha * color.alpha() / 255));
    for (int y = 0; y < height; ++y) {
        auto* pixels = reinterpret_cast<QRgb*>(result.scanLine(y));
        for (int x = 0; x < width; ++x)
            pixels[x] = tones[plane[size_t(y) * width + x]];
    }
    return result;
}

void Shadow::drawPath(QPainter& painter, const QPainterPath& path, double radius, const QColor& color,
                      double scale) {
    const QRectF area = path.boundingRect();
    if (area.isEmpty()) return;
    // The path is moved to the origin for the key, so the same shape finds its picture again
    // wherever it lies.
    const QImage image = kept(keyOf(path.translated(-area.topLeft()), radius, color.rgba(), scale),
                              [&] { return shadowOf(path, radius, color, scale); });
    const QPointF corner = area.topLeft() - QPointF(reach(radius), reach(radius));
    painter.drawImage(QRectF(corner, QSizeF(image.size()) / scale), image);
}

// The corners are painted once for all sizes; the sides between them are stretched.
void Shadow::drawRoundedRect(QPainter& painter, const QRectF& rect, double cornerRadius, double radius,
                             const QColor& color, double scale, const QRectF& covered) {
    // Corner radius 8 and radius 4 give a reach of 12, inner 20 and edge 32. A rectangle with a
    // side below 41 has no room for two corners and a stretch between them, so it is drawn as a
    // path.
    const double inner = std::ceil(cornerRadius + reach(radius)), edge = inner + std::ceil(reach(radius));
    if (rect.width() < 2 * inner + 1 || rect.height() < 2 * inner + 1) {
        QPainterPath path;
        path.addRoundedRect(rect, cornerRadius, cornerRadius);
        return drawPath(painter, path, radius, color, scale);
    }

    const double side = 2 * inner + 1, outer = std::ceil(reach(radius));
    // The rectangle's size is left out of the key, since the picture does not depend on it.
    const QImage image = kept(keyOf(cornerRadius, radius, color.rgba(), scale), [&] {
        QPainterPath path;
        path.addRoundedRect(QRectF(0, 0, side, side), cornerRadius, cornerRadius);
        return shadowOf(path, radius, color, scale);
    });
    const double slack = outer - reach(radius); // the picture begins this much later than the whole points
    const QRectF whole = rect.adjusted(-outer, -outer, outer, outer);
    const double columns[4] = {whole.left(), whole.left() + edge, whole.right() - edge, whole.right()};
    const double lines[4] = {whole.top(), whole.top() + edge, whole.bottom() - edge, whole.bottom()};
    // In the example above the cuts are 0, 32, 33 and 65: corners of 32 keep their size, and the
    // strip of 1 between them is stretched.
    const double cuts[4] = {0, edge, edge + 1, 2 * edge + 1};
    for (int line = 0; line < 3; ++line) {
        for (int column = 0; column < 3; ++column) {
            const QRectF target(QPointF(columns[column], lines[line]),
                                QPointF(columns[column + 1], lines[line + 1]));
            const QRectF source(QPointF(cuts[column] - slack, cuts[line] - slack) * scale,
                                QPointF(cuts[column + 1] - slack, cuts[line + 1] - slack) * scale);
            if (!covered.contains(target)) painter.drawImage(target, image, source);
        }
    }
}
