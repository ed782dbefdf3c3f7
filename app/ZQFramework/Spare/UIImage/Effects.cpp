/*
 * Rounds the corners of images and blurs them. Rounding builds an outline, clips the image to it
 * and may stroke a border along a second outline. The named blurs are presets that differ in
 * radius and tint and go through imageByBlurRadius, while blurImageWithRadius runs its own box
 * blur over the pixels.
 */
#include "app/ZQFramework/Spare/UIImage/Effects.h"

#include "app/ZQFramework/Category/UIImage/Effects.h"
#include "platform/ui/UIColor.h"

namespace {
// Runs counterclockwise from the top edge through the top left, bottom left, bottom right and top
// right corners, as Qt's arc angles do. arcTo draws the straight edges in between by itself.
QPainterPath outlineWithCorners(const QRectF& rect, double radius, int corners) {
    // This is a diameter, held to the shorter side so that arcs can't overlap: radius 30 on 100 by
    // 40 gives 40, which is a radius of 20.
    const double round = std::min({2 * radius, rect.width(), rect.height()});
    const auto side = [&](int corner) { return corners & corner ? round : 0; };
    const double a = side(CornerTopLeft), b = side(CornerBottomLeft), c = side(CornerBottomRight),
                 d = side(CornerTopRight);
    QPainterPath path({rect.left() + a / 2, rect.top()});
    const auto turn = [&](const QRectF& circle, int start) {
        // A square corner has a circle of size 0, whose top left is the corner point itself.
        circle.isEmpty() ? path.lineTo(circle.topLeft()) : path.arcTo(circle, start, 90);
    };
    turn({rect.left(), rect.top(), a, a}, 90);
    turn({rect.left(), rect.bottom() - b, b, b}, 180);
    turn({rect.right() - c, rect.bottom() - c, c, c}, 270);
    turn({rect.right() - d, rect.top(), d, d}, 0);
    path.closeSubpath();
    return path;
}

UIImage frosted(const UIImage& image, double radius, double white, double alpha) {
    return imageByBlurRadius(image, radius, UIColor::colorWithWhite(white, alpha),
                             QPainter::CompositionMode_SourceOver, 1.8);
}
}

UIImage imageByRoundCornerRadius(const UIImage& image, double radius, int corners, double borderWidth,
                                 const QColor& borderColor, Qt::PenJoinStyle borderLineJoin) {
    const QRectF rect({}, image.size());
    const double scale = image.scale();
    const auto outline = [&](double inset, double round) {
        return outlineWithCorners(rect.adjusted(inset, inset, -inset, -inset), round, corners);
    };
    const auto paint = [&](QPainter& painter) {
        // Such a border leaves no room inside it, so the result stays blank: 20 on an image of 40
        // by 40, for example.
        if (borderWidth >= std::min(rect.width(), rect.height()) / 2) return;
        // The picture is clipped inside the border's width, even when no valid colour is given and
        // no border gets drawn.
        clipToOutline(image, rect.size(), outline(borderWidth, radius), scale).drawAtPoint(painter, {});
        if (!borderColor.isValid() || borderWidth <= 0) return;
        // Puts the middle of the stroke on the middle of a pixel: width 1 at scale 2 gives (2 +
        // 0.5) / 2 = 1.25.
        const double inset = (std::floor(borderWidth * scale) + 0.5) / scale;
        painter.strokePath(outline(inset, std::max(0.0, radius - scale / 2)),
                           QPen(borderColor, borderWidth, Qt::SolidLine, Qt::FlatCap, borderLineJoin));
    };
    return UIImage::draw(rect.size(), paint, scale);
}

UIImage imageByRoundCornerRadius(const UIImage& image, double radius, double borderWidth,
                                 const QColor& borderColor) {
    return imageByRoundCornerRadius(image, radius, allCorners, borderWidth, borderColor, Qt::MiterJoin);
}

// Radius 0 and an invalid tint leave only the last argument to work on the image.
UIImage imageByGrayscale(const UIImage& image) {
    return imageByBlurRadius(image, 0, {}, QPainter::CompositionMode_SourceOver, 0);
}

UIImage imageByBlurSoft(const UIImage& image) { return frosted(image, 60, 0.84, 0.36); }
UIImage imageByBlurLight(const UIImage& image) { return frosted(image, 60, 1, 0.3); }
UIImage imageByBlurExtraLight(const UIImage& image) { return frosted(image, 40, 0.97, 0.82); }
UIImage imageByBlurDark(const UIImage& image) { return frosted(image, 40, 0.11, 0.73); }
UIImage imageByBlurWithTint(const UIImage& image, const QColor& tintColor) {
    // An invalid colour is passed on as it is, so that it stays recognisable as no tint.
    const QColor tint = tintColor.isValid() ? UIColor::withAlpha(tintColor, 0.6) : tintColor;
    return imageByBlurRadius(image, 20, tint, QPainter::CompositionMode_SourceOver, -1);
}

UIImage blurImageWithRadius(const UIImage& image, double radius) {
    if (image.size().isEmpty()) return image;
    const auto paint = [&](QPainter& painter) { image.drawInRect(painter, {{}, image.size()}); };
    // The image is drawn into pixels of its own, because boxBlur works in place and the caller's
    // image must stay as it was.
    QImage pixels = UIImage::draw(image.size(), paint, image.scale()).pixels();
    // Three box passes come close to a Gaussian. Setting the lowest bit makes the width odd, so
    // the box has a middle pixel and the picture doesn't shift: 12 becomes 13. A negative radius
    // counts as 0.
    boxBlur(pixels, int(gaussianBox(std::max(radius, 0.0))) | 1, 3);
    return UIImage(pixels, UIImage::screenScale);
}
