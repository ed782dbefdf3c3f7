/*
 * Cuts images to an outline, and blurs, desaturates and tints them on the CPU. imageByBlurRadius
 * redraws its source into a pixel buffer, changes that in place through blurPixels and saturate,
 * and paints tint, mask and original around it only when there is a tint or mask. The blur is made
 * of repeated box blurs, each a run over the rows and one over the columns. No state is shared
 * between calls.
 */
#include "app/ZQFramework/Category/UIImage/Effects.h"

#include "platform/core/Log.h"

#include <array>
#include <cfloat>
#include <cmath>

namespace {
// Each pixel of a row or column becomes the mean of the box around it; the ends go on beyond the border.
void blurLine(const uchar* from, uchar* to, int length, qsizetype step, int box) {
    // Clamping repeats the border pixel beyond the ends, so length must be at least 1. The step is
    // in bytes: 4 along a row, a whole scan line down a column.
    const auto at = [&](int index) { return from + std::clamp(index, 0, length - 1) * step; };
    std::array<int, 4> sum{};
    // The window holds box values only when box is odd: 3 covers -1 to 1, but 4 would cover five
    // pixels and still divide by 4.
    for (int index = -box / 2; index <= box / 2; index++) {
        for (int channel = 0; channel < 4; channel++)
            sum[channel] += at(index)[channel];
    }
    // The sum slides along instead of being added up anew, so the cost doesn't grow with the box.
    // For 10, 20, 60 and a box of 3 it starts as 10 + 10 + 20 = 40 and writes 13, then gains 60
    // and loses 10, and 90 gives 30. The source must be another buffer, since pixels already
    // passed are read again when they leave.
    for (int index = 0; index < length; index++, to += step) {
        const uchar *comes = at(index + box / 2 + 1), *goes = at(index - box / 2);
        for (int channel = 0; channel < 4; channel++) {
            to[channel] = (sum[channel] + box / 2) / box;
            sum[channel] += comes[channel] - goes[channel];
        }
    }
}

// Takes the radius in pixels. The box is half of gaussianBox, and the | 1 makes it odd, as
// blurLine needs: a radius of 10 gives 19.3, halved and cut to 9. Below a radius of 2 the box
// stays at 3 and only the number of passes falls.
void blurPixels(QImage& pixels, double radius) {
    const int box = int(gaussianBox(std::max(radius, 2.0)) / 2) | 1;
    boxBlur(pixels, box, radius < 0.5 ? 1 : radius < 1.5 ? 2 : 3);
}

// Moves each colour away from or towards its grey by a 3 by 3 matrix in 256ths, with s = 0 giving
// grey, 1 no change and more than 1 stronger colours. At s = 0 every row is 54, 183, 18.
void saturate(QImage& pixels, double s) {
    const double red = 0.2126 * (1 - s), green = 0.7152 * (1 - s), blue = 0.0722 * (1 - s);
    const auto weights = [](float r, float g, float b) {
        return std::array{std::lround(256 * r), std::lround(256 * g), std::lround(256 * b)};
    };
    const std::array rows{weights(0.2126 + 0.7873 * s, green, blue), weights(red, green + s, blue),
                          weights(red, green, blue + s)};
    for (int y = 0; y < pixels.height(); y++) {
        auto* pixel = reinterpret_cast<QRgb*>(pixels.scanLine(y));
        for (int x = 0; x < pixels.width(); x++, pixel++) {
            // The old pixel is copied, so all three channels are mixed from the same values.
            // Weights turn negative when s is above 1, hence the lower bound; the upper one is the
            // alpha, which no channel of a premultiplied pixel may exceed.
            const auto mixed = [old = *pixel](const std::array<long, 3>& row) {
                const long sum = row[0] * qRed(old) + row[1] * qGreen(old) + row[2] * qBlue(old);
                return std::clamp(int(sum + 128) / 256, 0, qAlpha(old));
            };
            *pixel = qRgba(mixed(rows[0]), mixed(rows[1]), mixed(rows[2]), qAlpha(*pixel));
        }
    }
}

QImage uprightPixels(const UIImage& image, double scale) {
    const auto paint = [&](QPainter& painter) { image.drawInRect(painter, {{}, image.size()}); };
    return UIImage::draw(image.size(), paint, scale).pixels();
}

// What is blurred needs no more pixels than a screen has, and a photo's would take seconds.
double scaleForBlur(const UIImage& image) {
    constexpr double mostPixels = 1e6;
    // Divides by the area, so the caller must have turned away empty images. At 4000 by 3000
    // points the root is about 0.29, which leaves about 1155 by 866 pixels; at 400 by 300 it is
    // 2.89, and a scale of 2 is kept.
    return std::min(image.scale(), std::sqrt(mostPixels / (image.size().width() * image.size().height())));
}
}

// A clip would have a jagged edge.
UIImage clipToOutline(const UIImage& image, const QSizeF& size, const QPainterPath& outline, double scale) {
    const QRectF rect({}, size);
    const auto paint = [&](QPainter& painter) {
        image.drawInRect(painter, rect);
        // The path fills by the odd-even rule, so what lies in both the outline and the rectangle
        // counts twice and is left alone. Only the part between them is erased. The rectangle
        // reaches one point further out so that its own edge doesn't fall on the image's border.
        QPainterPath outside = outline;
        outside.addRect(rect.adjusted(-1, -1, 1, 1));
        painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
        painter.fillPath(outside, Qt::black);
    };
    return UIImage::draw(size, paint, scale);
}

// The radius is measured in the target size, not in the source's: a size of 40 by 40 with a radius
// of 20 gives a circle.
UIImage clipToRadius(const UIImage& image, double radius, const QSizeF& size) {
    QPainterPath outline;
    outline.addRoundedRect({{}, size}, radius, radius);
    return clipToOutline(image, size, outline);
}

// Rows go from pixels to scratch and columns back again, so each pass ends in pixels. It takes
// four bytes a pixel, and the column step is used for both buffers, which therefore need the same
// row length in bytes.
void boxBlur(QImage& pixels, int box, int passes) {
    QImage scratch(pixels.size(), pixels.format());
    for (int pass = 0; pass < passes; pass++) {
        for (int y = 0; y < pixels.height(); y++)
            blurLine(pixels.constScanLine(y), scratch.scanLine(y), pixels.width(), 4, box);
        for (int x = 0; x < pixels.width(); x++)
            blurLine(scratch.constBits() + 4 * x, pixels.bits() + 4 * x, pixels.height(),
                     pixels.bytesPerLine(), box);
    }
}

UIImage imageByBlurRadius(const UIImage& image, double radius, const QColor& tintColor,
                          QPainter::CompositionMode tintMode, double saturation, const UIImage& maskImage) {
    const QRectF rect({}, image.size());
    // This also keeps scaleForBlur from dividing by zero.
    if (rect.width() < 1 || rect.height() < 1 || (maskImage && maskImage.size().isEmpty())) {
        LogWarning("no effect for an empty image or mask: %1", rect.size());
        return {};
    }
    const bool isBlurred = radius > FLT_EPSILON;
    // With a mask the sharp original is painted back in, so the full scale is kept then. The
    // radius is given in points and is multiplied by the scale to suit the buffer.
    const double scale = isBlurred && !maskImage ? scaleForBlur(image) : image.scale();
    QImage pixels = uprightPixels(image, scale);
    if (isBlurred) blurPixels(pixels, radius * scale);
    if (std::abs(saturation - 1) > FLT_EPSILON) saturate(pixels, saturation);
    const bool hasTint = tintColor.isValid() && tintColor.alphaF() > FLT_EPSILON;
    if (!hasTint && !maskImage) return UIImage(pixels, scale / image.scale());

    // The order matters. The tint goes on first, DestinationIn then keeps the effect only where
    // the mask is opaque, and DestinationOver slips the original in beneath. With the original
    // painted earlier, the tint and the mask would act on it too.
    const auto paint = [&](QPainter& painter) {
        painter.drawImage(rect, pixels);
        painter.setCompositionMode(tintMode);
        if (hasTint) painter.fillRect(rect, tintColor);
        if (!maskImage) return;
        painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
        maskImage.drawInRect(painter, rect);
        painter.setCompositionMode(QPainter::CompositionMode_DestinationOver);
        image.drawInRect(painter, rect);
    };
    return UIImage::draw(rect.size(), paint, scale);
}
