/*
 * Paints paths, images, patterns, shadings and glyphs into a bitmap owned by the caller. After
 * attachBitmap, shapes go through a QPainter, while glyph coverage and blurred shadows are written
 * straight into the same memory by blend. Both ways share the clip, which is kept in bitmap pixels
 * as a region plus an optional smooth outline, and the brush colour. Before costly work most
 * methods consult or charge the PaintLimit, which attachBitmap renews. Methods that change the
 * painter's transform or opacity put it back before they return.
 */
#include "engine/canvas/CZQOutputSystem.h"

#include "engine/canvas/COutputPath.h"
#include "engine/canvas/COutputRegion.h"
#include "engine/canvas/CZQOutputImage.h"
#include "engine/canvas/CoverageMask.h"
#include "engine/canvas/GlyphBlend.h"
#include "engine/canvas/GlyphImage.h"
#include "engine/canvas/PictureDecoder.h"
#include "engine/canvas/QtGeometry.h"
#include "engine/canvas/RenderTarget.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace engine {

namespace {

// In pixels. A wider shadow is too faint to tell from this one.
constexpr double WidestBlur = 200;

int bytesPerPixel(PixelFormat format) { return format == PixelFormat::Rgb16 ? 2 : 4; }

// The limit of 32768 on each side keeps the later casts to int within range. A row must hold all
// its pixels, so 100 pixels of Rgb16 need at least 200 bytes, and negative row lengths are
// refused.
bool isValidBitmapTarget(const BitmapTarget& target) {
    constexpr int64_t limit = 1 << 15;
    bool isKnown = target.pixelFormat >= PixelFormat::Opaque32 && target.pixelFormat <= PixelFormat::Rgb16;
    return isKnown && target.pixels && target.dpi >= 1 && target.width >= 1 && target.width <= limit &&
           target.height >= 1 && target.height <= limit &&
           target.rowBytes >= target.width * bytesPerPixel(target.pixelFormat);
}

QImage::Format imageFormat(PixelFormat format) {
    if (format == PixelFormat::Opaque32) return QImage::Format_RGB32;
    return format == PixelFormat::Rgb16 ? QImage::Format_RGB16 : QImage::Format_ARGB32_Premultiplied;
}

QRegion combine(const QRegion& clip, const QRegion& shape, ClipOperation operation) {
    switch (operation) {
    case ClipOperation::Replace:
        return shape;
    case ClipOperation::Union:
        return clip | shape;
    case ClipOperation::ExclusiveOr:
        return clip ^ shape;
    case ClipOperation::Difference:
        return clip - shape;
    case ClipOperation::ReverseDifference:
        return shape - clip;
    case ClipOperation::Intersect:
        // Leaves the switch for the common return, which thus also serves values outside the
        // enumeration.
        break;
    }
    return clip & shape;
}

// Smooth edges reach into the pixels around a region.
QRegion withEdge(const QRegion& region) {
    return region | region.translated(-1, 0) | region.translated(1, 0) | region.translated(0, -1) |
           region.translated(0, 1);
}

bool isWhole(const QRectF& rect) {
    QRectF rounded = rect.toRect();
    return (rect.topLeft() - rounded.topLeft()).manhattanLength() < 0.001 &&
           (rect.bottomRight() - rounded.bottomRight()).manhattanLength() < 0.001;
}

// Returns one byte of coverage for each pixel of the area, whose corner may lie anywhere in the
// bitmap's coordinates, also outside the bitmap.
CoverageMask coverageOf(const QPainterPath& shape, const QRect& area) {
    CoverageMask mask{area.x(), area.y(), area.width(), area.height(), {}};
    mask.coverage.resize(static_cast<size_t>(mask.width) * mask.height);
    QPainterPath box;
    // Comparing paths includes the fill rule, so without this a plain rectangle could miss the
    // shortcut below.
    box.setFillRule(shape.fillRule());
    box.addRect(shape.boundingRect());
    if (shape == box) {
        mask.cover(fromQt(shape.boundingRect()));
        return mask;
    }
    // The image borrows the mask's own bytes, one for each pixel and without padding, so painting
    // fills the mask directly. The painter has to end before the mask is returned.
    QImage canvas(mask.coverage.data(), mask.width, mask.height, mask.width, QImage::Format_Alpha8);
    QPainter painter(&canvas);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(-area.topLeft());
    painter.fillPath(shape, Qt::black);
    painter.end();
    return mask;
}

int toPixel(float position) {
    // The comparison is written so that a value that is not a number fails it and ends at
    // -1000000, far off the bitmap. Halves round away from zero: 2.5 gives 3 and -2.5 gives -3.
    double bounded = position > -1e6f ? std::min(position, 1e6f) : -1e6f;
    return static_cast<int>(bounded + (bounded < 0 ? -0.5 : 0.5));
}

}

// Hands a copy of the clip to the caller, who sees just the base type.
struct CZQOutputSystem::SavedClip : ClipState {
    explicit SavedClip(const Clip& clip) : clip(clip) {}
    Clip clip;
};

// Each coverage starts out mapped to itself, the table of a gamma of 1.
CZQOutputSystem::CZQOutputSystem() { std::iota(gammaTable.begin(), gammaTable.end(), 0); }

CZQOutputSystem::~CZQOutputSystem() { detach(); }

bool CZQOutputSystem::attachBitmap(const BitmapTarget& newTarget) {
    if (isAttached() || !isValidBitmapTarget(newTarget)) return false;
    target = newTarget;
    // Wraps the caller's memory without copying it, so the pixels must stay valid until detach.
    bitmap = QImage(static_cast<uchar*>(target.pixels), static_cast<int>(target.width),
                    static_cast<int>(target.height), target.rowBytes, imageFormat(target.pixelFormat));
    // Assigned directly instead of through setClip, since a painter that has just begun is not
    // clipped and this value says the same.
    clip = {bitmap.rect(), {}};
    plainClip = bitmap.rect();
    matrix.reset();
    limit = PaintLimit(bitmap.size());
    return painter.begin(&bitmap);
}

void CZQOutputSystem::detach() {
    // The painter has to finish before the image under it is dropped.
    if (isAttached()) painter.end();
    bitmap = QImage();
    // Also closes the direct path in drawGlyph, which looks at this rectangle and not at
    // isAttached: nothing fits into an empty one.
    plainClip = QRect();
    renderFlags = 0;
}

void CZQOutputSystem::getResolution(float& x, float& y) const {
    x = y = static_cast<float>(isAttached() ? target.dpi : 96);
}

void CZQOutputSystem::setGamma(float value) {
    if (value == gamma) return;
    // Values outside 0.1 to 10 count as 1. With a gamma of 2 the coverage 64 becomes 127, so thin
    // edges get stronger.
    gamma = value < 0.1f || value > 10 ? 1 : value;
    for (int i = 0; i < 256; i++)
        gammaTable[i] = static_cast<uint8_t>(std::clamp(std::pow(i / 255.0, 1.0 / gamma) * 255, 0.0, 255.0));
}

void CZQOutputSystem::setMatrix(const TransformMatrix& value) {
    // Remembered while detached too, but attachBitmap starts again from the identity.
    matrix = toQt(value);
    if (isAttached()) painter.setTransform(matrix);
}

void CZQOutputSystem::resetMatrix() { setMatrix({}); }

void CZQOutputSystem::setClip(const Clip& value) {
    if (value == clip) return;
    clip = value;
    // Empty unless the region is a single rectangle.
    plainClip = clip.region.rectCount() == 1 ? clip.region.boundingRect() : QRect();
    // Region and outline are in bitmap pixels, so the matrix must not act on them. The region
    // replaces the painter's old clip and the outline then narrows it, which fixes their order.
    // Antialiasing is on for the outline's sake; the drawing methods choose their own setting
    // later.
    painter.resetTransform();
    painter.setClipRegion(clip.region);
    setAntialiasing(true);
    if (!clip.outline.isEmpty()) painter.setClipPath(clip.outline, Qt::IntersectClip);
    painter.setTransform(matrix);
}

std::unique_ptr<ClipState> CZQOutputSystem::saveClip() const {
    return isAttached() ? std::make_unique<SavedClip>(clip) : nullptr;
}

// The state must come from saveClip, as the cast relies on it. Null, which saveClip returns while
// detached, changes nothing.
void CZQOutputSystem::restoreClip(std::unique_ptr<ClipState> saved) {
    if (isAttached() && saved) setClip(static_cast<SavedClip&>(*saved).clip);
}

Rect CZQOutputSystem::getClipBounds() const {
    if (!isAttached() || clip.region.isEmpty()) return {};
    QRectF bounds = QRectF(clip.region.boundingRect()).adjusted(-1, -1, 1, 1); // for smooth edges
    // Goes back through the matrix, so the result is in drawing coordinates. For a turned matrix
    // it is the upright box around the turned clip.
    return fromQt(matrix.inverted().mapRect(bounds));
}

// The most that the matrix stretches a length by.
double CZQOutputSystem::zoom() const {
    // Takes the longer of the two unit steps after mapping: a scale of 3 across and 2 down gives
    // 3.
    return std::max(std::hypot(matrix.m11(), matrix.m12()), std::hypot(matrix.m21(), matrix.m22()));
}

// A region has a piece for each row of its shape, also for those that nobody sees.
QPainterPath CZQOutputSystem::cutToBitmap(const QPainterPath& shape) const {
    // An empty path makes an intersection clip everything away.
    if (!PaintLimit::isReckonable(shape.controlPointRect())) return {};
    const int margin = std::max(bitmap.width(), bitmap.height());
    // For a bitmap of 800 by 600 the frame runs from -800 to 1600 across and from -800 to 1400
    // down. Shapes inside it skip the costly intersection.
    const QRectF near = bitmap.rect().adjusted(-margin, -margin, margin, margin);
    if (near.contains(shape.controlPointRect())) return shape;
    QPainterPath frame;
    frame.addRect(near);
    return shape.intersected(frame);
}

void CZQOutputSystem::clipPath(const IZQOutputPath& path, ClipOperation operation) {
    if (!isAttached()) return;
    QPainterPath shape = cutToBitmap(matrix.map(COutputPath::of(path)));
    limit.spendOnClip(shape);
    if (operation == ClipOperation::Intersect) {
        // Outlines grow with each one that they meet. The region still holds the outer ones, less smoothly.
        constexpr int longestOutline = 64;
        const bool joins = !clip.outline.isEmpty() && clip.outline.elementCount() <= longestOutline;
        QPainterPath outline = joins ? clip.outline.intersected(shape) : shape;
        // The region is widened by a pixel because its hard edge would otherwise cut off the
        // partly covered pixels along the smooth outline. If the old outline is empty or too long,
        // the new shape takes its place.
        setClip({clip.region & withEdge(regionOf(shape)), outline});
    } else {
        // Replacing or uniting can reach beyond the bitmap, so its rectangle is cut in again:
        // blend writes to memory wherever the region lets it. The outline is dropped, because it
        // describes an intersection and would be wrong for the other operations.
        setClip({combine(clip.region, regionOf(shape), operation) & bitmap.rect(), {}});
    }
}

void CZQOutputSystem::clipRegion(const IZQOutputRegion& region, ClipOperation operation) {
    if (!isAttached()) return;
    // Setting the clip applies the kept outline again, so it is charged again.
    limit.spendOnClip(clip.outline);
    QPainterPath outline = operation == ClipOperation::Intersect ? clip.outline : QPainterPath();
    setClip({combine(clip.region, COutputRegion::of(region), operation) & bitmap.rect(), outline});
}

void CZQOutputSystem::clipRect(ClipOperation operation, const Rect& rect) {
    // Quarter turns count as rotation in Qt and take the path as well, although their edges stay
    // straight.
    bool isUpright = matrix.type() <= QTransform::TxScale;
    if (!isUpright) {
        COutputPath path;
        path.addRectangle(rect.left, rect.top, rect.width(), rect.height());
        return clipPath(path, operation);
    }
    // A new region is unlimited, so this intersection leaves exactly the mapped rectangle, rounded
    // to whole pixels.
    COutputRegion region;
    region.intersectRect(fromQt(matrix.mapRect(toQt(rect))));
    clipRegion(region, operation);
}

std::unique_ptr<IZQOutputPath> CZQOutputSystem::createPath(const IZQOutputPath* source) const {
    auto path = std::make_unique<COutputPath>();
    // Takes over the figures, while the fill rule stays that of a new path.
    if (source) path->addPath(*source);
    return path;
}

std::unique_ptr<IZQOutputRegion> CZQOutputSystem::createRegion() const {
    return std::make_unique<COutputRegion>();
}

std::unique_ptr<IZQOutputImage> CZQOutputSystem::createImage(std::string_view bytes, int width,
                                                             int height) const {
    QImage image = decodePicture(bytes, width, height);
    return image.isNull() ? nullptr : std::make_unique<CZQOutputImage>(std::move(image));
}

PictureFormat CZQOutputSystem::getImageFormat(std::string_view bytes) const { return pictureFormatOf(bytes); }

void CZQOutputSystem::setAntialiasing(bool smooth) { painter.setRenderHint(QPainter::Antialiasing, smooth); }

void CZQOutputSystem::fill(const IZQOutputPath& path, bool smooth) {
    const QPainterPath& shape = COutputPath::of(path);
    // A blurred fill is soft anyway and has its own limits, so it leaves before the checks for
    // sharp shapes.
    if (brush.getBlur() > 0) return fillBlurred(shape);
    if (!limit.allowsFill(matrix.map(shape), clip.region.boundingRect())) return;

    // Whole pixels are filled much faster than shapes.
    auto rectangle = static_cast<const COutputPath&>(path).toRectangle();
    // Under any other matrix, or with edges between pixels, the rounding below would move the
    // shape.
    if (rectangle && matrix.isIdentity() && isWhole(*rectangle)) {
        painter.fillRect(rectangle->toRect(), toQt(brush.getColor()));
        return;
    }
    setAntialiasing(smooth);
    painter.fillPath(shape, toQt(brush.getColor()));
}

void CZQOutputSystem::stroke(const QPainterPath& path, bool smooth, bool isOrnament) {
    const QPainterPath line = matrix.map(path);
    const auto enlarged = static_cast<float>(zoom());
    // Width in pixels. A pen of 0.1 at zoom 2 is raised to 0.375 and so drawn 0.75 wide.
    const double width = pen.getStrokeWidth(enlarged) * enlarged;
    if (!limit.allowsStroke(line, width, clip.region.boundingRect(), isOrnament)) return;

    QPen drawn = pen.toQPen(enlarged);
    const QList<qreal> dashes = drawn.dashPattern();
    // Length of one round of dashes in the path's own units, since Qt counts them in pen widths: 3
    // and 2 with a pen of width 2 make 10.
    const double period = std::reduce(dashes.begin(), dashes.end()) * drawn.widthF();
    // Too many dashes turn into a solid line, so that the line itself does not disappear.
    if (!dashes.isEmpty() && !limit.allowsDashes(path, width, period)) drawn.setStyle(Qt::SolidLine);
    setAntialiasing(smooth);
    painter.strokePath(path, drawn);
}

void CZQOutputSystem::fillBlurred(const QPainterPath& path) {
    QPainterPath shape = matrix.map(path);
    if (shape.isEmpty() || !PaintLimit::isReckonable(shape.controlPointRect())) return;
    // The blur grows with the square root of the area's scaling, so a matrix of 2 across and 8
    // down multiplies it by 4.
    auto radius =
        static_cast<float>(std::min(WidestBlur, brush.getBlur() * std::sqrt(std::abs(matrix.determinant()))));
    int reach = CoverageMask::blurReach(radius);
    QRect reached = shape.boundingRect().toAlignedRect().adjusted(-reach, -reach, reach, reach);
    // Of the shadow round a picture only four narrow strips show.
    constexpr int fewParts = 4;
    // Each strip is blurred on its own, which spares the hidden middle. With more pieces the
    // margins would overlap too much, so one box covers them all and blend leaves out what is
    // clipped.
    QRegion shown = clip.region & reached;
    for (const QRect& part : shown.rectCount() <= fewParts ? shown : QRegion(shown.boundingRect()))
        blendBlurred(shape, radius, part);
}

void CZQOutputSystem::blendBlurred(const QPainterPath& shape, float radius, const QRect& part) {
    int reach = CoverageMask::blurReach(radius);
    // A pixel at the rim of the part takes coverage from up to this far outside, so the mask needs
    // the margin although it is not painted.
    QRect area = part.adjusted(-reach, -reach, reach, reach);
    if (part.isEmpty() || !limit.allowsBlur(area)) return;
    CoverageMask mask = coverageOf(shape, area);
    mask.blur(radius);
    // Walks over the inner rows alone. With a part starting at row 100 and a reach of 6 the mask
    // starts at 94, so its row 6 belongs to row 100. Rows go one at a time because blend expects
    // coverage as wide as the piece it paints, and mask rows are wider.
    for (int row = reach; row < mask.height - reach; row++)
        blend(part.x(), mask.y + row, part.width(), 1,
              mask.coverage.data() + static_cast<size_t>(row) * mask.width + reach, brush.getColor());
}

void CZQOutputSystem::strokePath(const IZQOutputPath& path) {
    if (isAttached()) stroke(COutputPath::of(path), renderFlags & RenderTarget::SmoothShapes, false);
}

void CZQOutputSystem::fillPath(const IZQOutputPath& path) {
    if (isAttached()) fill(path, renderFlags & RenderTarget::SmoothShapes);
}

void CZQOutputSystem::drawPath(const IZQOutputPath& path, bool fills, bool strokes,
                               const ShadowRecord* shadow) {
    if (!isAttached()) return;
    uint32_t colour = brush.getColor();
    // The brush carries the shadow's colour and blur just for this call. Leaving before the end
    // would pass them on to later fills.
    if (shadow) {
        brush.setColor(shadow->colour);
        brush.setBlur(*shadow);
    }
    bool smooth = renderFlags & RenderTarget::SmoothPaths;
    if (fills) fill(path, smooth);
    // The stroke takes its colour from the pen; a shadow merely marks it as an ornament for the
    // limit.
    if (strokes) stroke(COutputPath::of(path), smooth, shadow != nullptr);
    if (!shadow) return;
    brush.setBlur({});
    brush.setColor(colour);
}

void CZQOutputSystem::drawImageAt(const IZQOutputImage& image, Point position,
                                  const TransformMatrix* transform, float alpha) {
    Rect rect{position.x, position.y, position.x + static_cast<float>(image.getWidth()),
              position.y + static_cast<float>(image.getHeight())};
    drawImage(image, rect, transform, alpha);
}

void CZQOutputSystem::drawImage(const IZQOutputImage& image, const Rect& rect,
                                const TransformMatrix* transform, float alpha) {
    Rect whole{0, 0, static_cast<float>(image.getWidth()), static_cast<float>(image.getHeight())};
    drawImageRect(image, whole, rect, transform, alpha);
}

void CZQOutputSystem::drawImageRect(const IZQOutputImage& image, const Rect& source, const Rect& rect,
                                    const TransformMatrix* transform, float alpha) {
    if (!isAttached() || alpha < 0) return;
    // A given transform takes the place of the current matrix here and is not combined with it.
    const QRectF area = (transform ? toQt(*transform) : matrix).mapRect(toQt(rect));
    if (!PaintLimit::isReckonable(area) || !PaintLimit::isReckonable(toQt(source))) return;
    if (!transform && !limit.allowsFill(area, clip.region.boundingRect())) return;

    painter.setRenderHint(QPainter::SmoothPixmapTransform, renderFlags & RenderTarget::SmoothImages);
    painter.setOpacity(std::min(alpha, 1.0f));
    // Source edges are cut to whole pixels, and the last pixel is included: 0 to 16 selects the
    // columns 0 to 15.
    QRect part(QPoint(static_cast<int>(source.left), static_cast<int>(source.top)),
               QPoint(static_cast<int>(source.right) - 1, static_cast<int>(source.bottom) - 1));
    const QImage& picture = CZQOutputImage::of(image);
    // A turned or otherwise unusual placement is drawn as it falls. The other branch snaps the
    // target to whole pixels, which keeps edges sharp and allows the plain copy.
    if (transform && transform->isNonTrivial()) {
        painter.setTransform(toQt(*transform));
        painter.drawImage(toQt(rect), picture, part);
        painter.setTransform(matrix);
    } else {
        Rect target = transform ? fromQt(toQt(*transform).mapRect(toQt(rect))) : rect;
        roundRectToPixels(target);
        // Pixel for pixel there is nothing to smooth, and a plain copy is much faster.
        if (matrix.isIdentity() && toQt(target).size() == QSizeF(part.size()))
            painter.setRenderHint(QPainter::SmoothPixmapTransform, false);
        painter.drawImage(toQt(target), picture, part);
    }
    // Opacity would also fade the fills and strokes that follow.
    painter.setOpacity(1);
}

void CZQOutputSystem::fillImagePattern(const IZQOutputImage& image, float stepX, float stepY, Point origin,
                                       const Rect& area, Tiling tiling, const TransformMatrix& transform) {
    const QImage& picture = CZQOutputImage::of(image);
    if (!isAttached() || picture.isNull()) return;
    // Qt applies the left factor first: the pattern's own transform, then the shift to the origin,
    // then the current matrix.
    QTransform place = toQt(transform) * QTransform::fromTranslate(origin.x, origin.y) * matrix;
    // Takes the origin off beforehand since the placement adds it again: with an origin of 10 a
    // left edge at 30 becomes 20 and, without a further transform, lands at 30.
    const QRectF tiled = toQt(area).translated(-toQt(origin));
    if (!limit.allowsFill(place.mapRect(tiled), clip.region.boundingRect())) return;

    // The sign of a step does not matter. A step of almost zero means the picture's own size, and
    // other steps round to at least one pixel, so the tile is never empty.
    int tileWidth = std::abs(stepX) > 0.001f ? std::max(1, toPixel(std::abs(stepX))) : picture.width();
    int tileHeight = std::abs(stepY) > 0.001f ? std::max(1, toPixel(std::abs(stepY))) : picture.height();
    bool across = tiling == Tiling::MirrorAcross || tiling == Tiling::MirrorBoth;
    bool down = tiling == Tiling::MirrorDown || tiling == Tiling::MirrorBoth;

    // One period of the pattern, then painted as a texture.
    const QRect tileRect(0, 0, tileWidth, tileHeight);
    // The copy crops the picture when the step is smaller and adds transparent space when it is
    // larger, which makes the gaps between tiles.
    QImage tile = tileRect == picture.rect() ? picture : picture.copy(tileRect);
    QImage period = tile;
    if (across || down) {
        // Mirroring doubles the period along its axis, so a tile of 20 by 10 mirrored both ways
        // needs 40 by 20. A new image has undefined pixels and is cleared before anything is
        // composed on it.
        period = QImage(tileWidth * (across ? 2 : 1), tileHeight * (down ? 2 : 1), tile.format());
        period.fill(Qt::transparent);
        QPainter composer(&period);
        composer.drawImage(0, 0, tile);
        if (across) composer.drawImage(tileWidth, 0, tile.mirrored(true, false));
        if (down) composer.drawImage(0, tileHeight, tile.mirrored(false, true));
        if (across && down) composer.drawImage(tileWidth, tileHeight, tile.mirrored(true, true));
    }
    painter.setRenderHint(QPainter::SmoothPixmapTransform, renderFlags & RenderTarget::SmoothImages);
    setAntialiasing(false);
    painter.setTransform(place);
    painter.fillRect(tiled, QBrush(period));
    painter.setTransform(matrix);
}

void CZQOutputSystem::fillAxialShading(const AxialShading& shading) {
    std::vector<ShadingStop> stops = buildShadingStops(shading);
    if (!isAttached() || stops.empty()) return;
    const QRect painted = clip.region.boundingRect();
    constexpr double costOfShading = 2;
    // Charged for the whole box around the clip, as a shading can fill all of it.
    limit.spendOnPixels(costOfShading * painted.width() * painted.height());
    QPointF start = toQt(shading.start), end = toQt(shading.end);
    QGradient gradient = QLinearGradient(start, end);
    // The start becomes the centre and the distance to the end the radius.
    if (shading.isRound) gradient = QRadialGradient(start, QLineF(start, end).length());
    QGradientStops places;
    for (const ShadingStop& stop : stops) {
        // Of two stops at one place Qt would keep only the second.
        double least = places.isEmpty() ? 0 : std::min(std::nextafter(places.last().first, 2.0), 1.0);
        places.append({std::clamp<double>(stop.position, least, 1.0), toQt(stop.colour)});
    }
    gradient.setStops(places);

    setAntialiasing(true);
    if (shading.isRound) return painter.fillRect(toQt(getClipBounds()), gradient);

    // Seen along the axis, the painted area is a band between its ends, or open on the sides that extend.
    QTransform alongAxis;
    alongAxis.translate(start.x(), start.y());
    alongAxis.rotateRadians(std::atan2(end.y() - start.y(), end.x() - start.x()));
    QRectF bounds = alongAxis.inverted().mapRect(toQt(getClipBounds()));
    using enum AxialShading::Extend;
    // In this frame the start lies at 0 and the end at the axis length. Between (10, 0) and (110,
    // 0) a shading that extends nowhere is cut to 0 and 100, and each open side keeps the edge of
    // the clip.
    if (shading.extend == Nowhere || shading.extend == AfterEnd) bounds.setLeft(0);
    if (shading.extend == Nowhere || shading.extend == BeforeStart)
        bounds.setRight(QLineF(start, end).length());
    // The clip may lie wholly before the start or beyond the end.
    if (bounds.width() <= 0) return;
    QPainterPath band;
    band.addRect(bounds);
    painter.fillPath(alongAxis.map(band), gradient);
}

void CZQOutputSystem::drawGlyph(const GlyphImage& glyph, float x, float y) {
    // The position is in bitmap pixels and the matrix plays no part in it, which is why the
    // painter's transform is reset for coloured glyphs.
    QRect area(toPixel(x), toPixel(y), glyph.width, glyph.rows);
    if (!glyph.pixels.empty() && isAttached()) {
        limit.spendOnPixels(glyph.width * glyph.rows);
        painter.resetTransform();
        painter.drawImage(area.topLeft(),
                          QImage(reinterpret_cast<const uchar*>(glyph.pixels.data()), glyph.width, glyph.rows,
                                 QImage::Format_ARGB32_Premultiplied));
        painter.setTransform(matrix);
    }
    if (glyph.octets.empty()) return;
    uint32_t colour = brush.getColor();
    constexpr int lastOctet = 7; // may reach so far beyond the glyph
    // An octet that begins in the glyph's last column still touches seven more pixels. The direct
    // path writes whole octets without clipping, so this overhang has to fit as well.
    bool isClear = area.left() >= plainClip.left() && area.right() + lastOctet <= plainClip.right() &&
                   area.top() >= plainClip.top() && area.bottom() <= plainClip.bottom();
    // Gamma needs the table and Rgb16 another blending, so both go through blend below.
    if (isClear && gamma == 1 && target.pixelFormat != PixelFormat::Rgb16) {
        limit.spendOnPixels(glyph.width * glyph.rows);
        uint8_t* pixels =
            static_cast<uint8_t*>(target.pixels) + area.top() * target.rowBytes + area.left() * 4;
        blendOctets32(pixels, target.rowBytes, glyph.octets, qPremultiply(colour));
        return;
    }
    if (!isAttached() || !area.intersects(clip.region.boundingRect())) return;
    constexpr double costOfClippedOctet = 40;
    limit.spendOnPixels(costOfClippedOctet * static_cast<double>(glyph.octets.size()));
    // A glyph 13 wide takes 5 columns from the octet at 8, as the rest lies outside it.
    for (const GlyphOctet& octet : glyph.octets)
        blend(area.left() + octet.x, area.top() + octet.row, std::min(8, glyph.width - octet.x), 1,
              octet.coverage, colour);
}

// Paints one colour through coverage that has one byte for each pixel and rows exactly as wide as
// the given width. Only the parts within the clip's region are written.
void CZQOutputSystem::blend(int x, int y, int width, int height, const uint8_t* coverage, uint32_t colour) {
    QRect area = QRect(x, y, width, height) & clip.region.boundingRect();
    if (area.isEmpty()) return;
    std::vector<uint8_t> corrected;
    if (gamma != 1) {
        // Corrected in a copy, because the coverage belongs to the caller, and a glyph's must stay
        // unchanged for its next use.
        corrected.assign(coverage, coverage + static_cast<size_t>(width) * height);
        for (uint8_t& covered : corrected)
            covered = gammaTable[covered];
        coverage = corrected.data();
    }
    auto blendPart = [&](const QRect& part) {
        if (part.isEmpty()) return;
        int bytes = bytesPerPixel(target.pixelFormat);
        auto rowBytes = static_cast<size_t>(width);
        // Skips the clipped rows and columns: for a piece at x 10 and a clip that begins at 14,
        // each row starts with its fifth byte.
        Coverage covered{coverage + (part.top() - y) * rowBytes + (part.left() - x), rowBytes, part.width(),
                         part.height()};
        uint8_t* pixels =
            static_cast<uint8_t*>(target.pixels) + part.top() * target.rowBytes + part.left() * bytes;
        (bytes == 2 ? blendCoverage16 : blendCoverage32)(pixels, target.rowBytes, covered,
                                                         qPremultiply(colour));
    };
    if (clip.region.rectCount() == 1) return blendPart(area);
    // A region's pieces go from the top down.
    auto isAbove = [&](const QRect& part) { return part.bottom() < area.top(); };
    // The order allows a binary search for the first piece that reaches the area, and the loop
    // ends at the first one below it. Clips with many small pieces would be slow otherwise.
    for (auto part = std::partition_point(clip.region.begin(), clip.region.end(), isAbove);
         part != clip.region.end() && part->top() <= area.bottom(); ++part)
        blendPart(area & *part);
}

// A result of 0 does not promise an output: a missing target, kind 1 without pixels or kind 2
// without width also give 0 and leave it null. Other kinds and unusable bitmaps give 7. A new
// system is not attached yet, so attachBitmap has to follow before it can draw.
int createOutputSystem(int kind, const BitmapTarget* target, std::unique_ptr<IZQOutputSystem>& output) {
    output.reset();
    if (!target || (kind == 1 && !target->pixels) || (kind == 2 && target->width == 0)) return 0;
    if (kind != 1 || !isValidBitmapTarget(*target)) return 7;
    output = std::make_unique<CZQOutputSystem>();
    return 0;
}

}
