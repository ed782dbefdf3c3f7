/*
 * Paints a tree of layers onto a canvas. draw skips what is hidden or outside the clip, then
 * either paints the layer's parts straight through drawInside, which calls draw for the sublayers,
 * or goes through drawAsPicture, which puts the parts together in an image first and may keep it
 * for later frames. An image is filled by an inner painter that runs drawInside on it. The clip is
 * in canvas pixels; it narrows on the way down and is put back on the way up, while opacity and
 * movement are handed down as arguments.
 */
#include "platform/ui/drawing/LayerPainter.h"

#include "platform/ui/CAShapeLayer.h"
#include "platform/ui/UIView.h"
#include "platform/ui/animation/LayerAnimator.h"
#include "platform/ui/drawing/ContentPlace.h"
#include "platform/ui/drawing/LayerPicture.h"
#include "platform/ui/drawing/Pixels.h"
#include "platform/ui/drawing/Shadow.h"

#include <cmath>

namespace {
constexpr double mostPicturePixels = 1.2e6; // somewhat more than a screen

bool isVisible(const QColor& color) { return color.isValid() && color.alpha() > 0; }

// An upright rectangle is clipped at whole pixels, the same rounding that drawBackground uses, so
// clip and fill end on the same pixel. That needs canvas coordinates, hence the transform is taken
// off and put back.
void clipTo(QPainter& painter, const QRectF& rect) {
    const QTransform transform = painter.transform();
    if (!isUpright(transform)) return painter.setClipRect(rect, Qt::IntersectClip);
    painter.resetTransform();
    painter.setClipRect(pixelsOf(transform.mapRect(rect)), Qt::IntersectClip);
    painter.setTransform(transform);
}

// What shrinks may keep a radius that is larger than itself.
double fittingRadius(const QRectF& rect, double radius) {
    // A rectangle of 40x10 with a radius of 20 gets 5.
    return std::min({radius, rect.width() / 2, rect.height() / 2});
}

QPainterPath rounded(const QRectF& rect, double radius) {
    QPainterPath path;
    radius = fittingRadius(rect, radius);
    path.addRoundedRect(rect, radius, radius);
    return path;
}

// Keeps scale and rotation, which decide how a picture looks, and drops where it lies.
QTransform withoutMove(const QTransform& transform) {
    return transform * QTransform::fromTranslate(-transform.dx(), -transform.dy());
}

// Compares scale and rotation only; the two may lie in different places.
bool isSameShape(const QTransform& a, const QTransform& b) {
    return std::abs(a.m11() - b.m11()) + std::abs(a.m12() - b.m12()) + std::abs(a.m21() - b.m21()) +
               std::abs(a.m22() - b.m22()) <
           1e-6;
}

QImage emptyImage(const QSize& size, const QColor& ground = Qt::transparent) {
    // A QImage without width or height is null and cannot be painted on, so the least is one
    // pixel.
    QImage image(size.expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
    image.fill(ground);
    return image;
}

// Of the same drawing on black and on white: where the ground shows through, it is transparent.
void takeGroundAway(QImage& onBlack, const QImage& onWhite) {
    const int width = onBlack.width();
    for (int y = 0; y < onBlack.height(); y++) {
        auto* black = reinterpret_cast<QRgb*>(onBlack.scanLine(y));
        const auto* white = reinterpret_cast<const QRgb*>(onWhite.constScanLine(y));
        for (int x = 0; x < width; x++) {
            const QRgb color = black[x];
            // A pixel that is alike on both grounds hides them fully and stays opaque.
            if (color == white[x]) continue;
            // White adds 255 times the part of the ground that shows. Half-covering black gives 0
            // on black and 127 on white, so the ground is 127 and alpha becomes 255 - 127 = 128.
            // The mean is taken because the channels may differ.
            const int ground = (qRed(white[x]) - qRed(color) + qGreen(white[x]) - qGreen(color) +
                                qBlue(white[x]) - qBlue(color)) /
                               3;
            const int alpha = std::clamp(qAlpha(color) - ground, 0, 255);
            // In a premultiplied format no channel may be larger than alpha.
            black[x] = qRgba(std::min(qRed(color), alpha), std::min(qGreen(color), alpha),
                             std::min(qBlue(color), alpha), alpha);
        }
    }
}

// The fraction is never negative: 3.25 gives 0.25 and -0.25 gives 0.75.
double partOf(double value) { return value - std::floor(value); }

// True when the two lie whole pixels apart, such as 10.25 and 13.25, so that smoothed edges fall
// on the pixels in the same way.
bool isOnSamePixels(const QTransform& a, const QTransform& b) {
    const auto isWhole = [](double step) { return std::abs(step - std::round(step)) < 1e-3; };
    return isWhole(a.dx() - b.dx()) && isWhole(a.dy() - b.dy());
}

// While its size is on the move, a view's content is drawn at its set size and placed by its content mode.
QTransform fromSetToShown(const QRectF& set, const QRectF& shown, UIView::ContentMode mode) {
    // An empty set size would mean dividing by zero below.
    if (set == shown || set.isEmpty()) return {};
    // contentPlace would stretch Redraw to the area; as TopLeft the content keeps its size. Going
    // from 100x50 to 200x100, ScaleToFill doubles it, while Center leaves its size and moves it to
    // (50, 25).
    const QRectF place = contentPlace(set.size(), shown, mode == UIView::Redraw ? UIView::TopLeft : mode);
    return QTransform::fromTranslate(-set.x(), -set.y()) *
           QTransform::fromScale(place.width() / set.width(), place.height() / set.height()) *
           QTransform::fromTranslate(place.x(), place.y());
}

// The shape that a mask lets through, when it is no more than a filled path.
const CAShapeLayer* plainShape(const CALayer* mask) {
    // Without a mask the cast gives null, and so does this function. needsPicture, pictureOf and
    // drawInside all ask here, so a mask is applied either as a clip path or as a stencil, not
    // both.
    const auto* shape = qobject_cast<const CAShapeLayer*>(mask);
    const bool isPlain = shape && shape->fillColor().alpha() == 255 && !shape->strokeColor().isValid() &&
                         !shape->backgroundColor().isValid() && shape->sublayers().isEmpty() &&
                         shape->opacity() == 1;
    return isPlain ? shape : nullptr;
}
}

// Hidden wins over all else; a running transition keeps a layer in the drawing even when its
// opacity is near zero.
bool LayerPainter::isShown(const CALayer& layer) {
    return !layer.hidden_ &&
           (layer.shown("opacity", layer.opacity_) > 0.001 || layer.shownValues.contains("transition"));
}

// Whether its shadow has the shape of whatever is drawn in the layer.
bool LayerPainter::hasShadowOfContent(const CALayer& layer) {
    if (layer.shown("shadowOpacity", layer.shadowOpacity_) <= 0 || layer.masksToBounds_) return false;
    // Without a background, contents or path the shape is known only after drawing. drawShadow
    // leaves such a layer without a shadow, and pictureOf adds it.
    return !isVisible(layer.backgroundColor_) && layer.contents_.isNull() && layer.shadowPath_.isEmpty();
}

// Searches the shown sublayers to any depth. pictureOf pays for a second drawing when this is
// true.
bool LayerPainter::holdsLetters(const CALayer& layer) {
    return isShown(layer) &&
           (layer.drawsLetters || std::ranges::any_of(layer.sublayers_, [](const auto& sublayer) {
                return holdsLetters(*sublayer);
            }));
}

// The rectangle, in the layer's own coordinates, that its drawing can touch. It decides what draw
// skips and how large a picture must be, so a part left out here would be cut off.
QRectF LayerPainter::extentOf(const CALayer& layer) {
    if (layer.picture && !layer.dirty) return layer.picture->extent;
    QRectF extent = layer.paintedRect();
    // A layer that clips to its bounds shows neither sublayers nor a shadow beyond them.
    if (!layer.masksToBounds_) {
        for (const Ref<CALayer>& sublayer : layer.sublayers_) {
            if (isShown(*sublayer))
                extent |= sublayer->shownTransformToSuperlayer().mapRect(extentOf(*sublayer));
        }
        if (layer.shown("shadowOpacity", layer.shadowOpacity_) > 0) {
            const double reach = Shadow::reach(layer.shown("shadowRadius", layer.shadowRadius_));
            const QSizeF offset = layer.shown("shadowOffset", layer.shadowOffset_);
            // Taken after the sublayers, because a shadow of the content follows them too. An
            // extent of 100x50 with offset (0, 2) and reach 6 grows to 112x62, starting at (-6,
            // -4).
            const QRectF shape = layer.shadowPath_.isEmpty() ? extent : layer.shadowPath_.boundingRect();
            extent |=
                shape.translated(offset.width(), offset.height()).adjusted(-reach, -reach, reach, reach);
        }
    }
    return extent;
}

// outer leads from the superlayer to the canvas, and opacity is the product of those above.
// isMoving says that a layer above moved or scrolled in this frame.
void LayerPainter::draw(CALayer& layer, const QTransform& outer, double opacity, bool isMoving) {
    if (!isShown(layer)) return;
    const QTransform transform = layer.shownTransformToSuperlayer() * outer;
    // The extra pixel on each side allows for edges that are rounded or smoothed outwards.
    if (!transform.mapRect(extentOf(layer)).adjusted(-1, -1, 1, 1).intersects(clip)) return;
    if (layer.picture && frame > 0) isMoving |= layer.picture->movedAt == frame;

    opacity *= layer.shown("opacity", layer.opacity_);
    const bool isAnimated = layer.isAnimating();
    // Counts the animating layers from the top down to this one. It has to be lowered by the same
    // amount after drawing, or drawAsPicture would take the layers that follow for animated ones.
    animatedLayers += isAnimated;
    // The first case needs a picture to look right; the other two only save work.
    if (needsPicture(layer, opacity) || hasPicture(layer) || (isMoving && isWorthPicture(layer, transform)))
        drawAsPicture(layer, transform, opacity);
    else
        drawInside(layer, transform, opacity, isMoving);
    animatedLayers -= isAnimated;
}

bool LayerPainter::hasPicture(const CALayer& layer) const {
    return frame > 0 && layer.picture && !layer.picture->image.isNull();
}

// Whether the parts of the layer have to be put together before they go on the canvas.
bool LayerPainter::needsPicture(CALayer& layer, double opacity) const {
    // A transition and a mask that is no plain path work on the finished pixels of the layer.
    if (layer.shownValues.contains("transition") || (layer.mask_ && !plainShape(layer.mask_.get())))
        return true;
    if (hasShadowOfContent(layer)) return true;
    const bool hasShadow = layer.shown("shadowOpacity", layer.shadowOpacity_) > 0 && !layer.masksToBounds_;
    // At full opacity the parts may simply be painted over each other.
    if (opacity > 0.999) return false;

    // When several parts fade one by one, the lower ones shine through the upper ones. At opacity
    // 0.5 a background with one sublayer makes two parts and needs a picture, while a background
    // alone can be painted half transparent directly.
    int parts = isVisible(layer.shown("backgroundColor", layer.backgroundColor_));
    parts += layer.borderWidth_ > 0 && isVisible(layer.borderColor_);
    parts += !layer.contents_.isNull();
    parts += !layer.paintsNothing;
    parts += hasShadow;
    for (const Ref<CALayer>& sublayer : layer.sublayers_)
        parts += isShown(*sublayer);
    return parts > 1;
}

// What moves but does not change is drawn once, unless it is trivial or very large.
bool LayerPainter::isWorthPicture(CALayer& layer, const QTransform& transform) const {
    // What changed in this very frame would have to be drawn anew anyway.
    if (frame <= 0 || !layer.picture || layer.picture->changedAt == frame) return false;
    // A layer with at most a background, border or shadow is left to direct painting.
    if (layer.paintsNothing && layer.sublayers_.isEmpty() && layer.contents_.isNull()) return false;
    // Measured in canvas pixels: 1000x1200 still passes, 1100x1200 does not.
    const QSizeF size = transform.mapRect(extentOf(layer)).size();
    return size.width() * size.height() <= mostPicturePixels;
}

void LayerPainter::drawAsPicture(CALayer& layer, const QTransform& transform, double opacity) {
    const QTransform shape = withoutMove(transform);
    if (hasPicture(layer)) {
        const LayerPicture& known = *layer.picture;
        // An animation is quick enough to forgive a picture that was made for another size.
        const double growth = std::sqrt(std::abs(shape.determinant() / known.toImage.determinant()));
        // An upright picture is placed on whole pixels, so its fraction does not matter. A turned
        // one has smoothed edges that fit only at the same fraction of a pixel.
        const bool fits = isSameShape(known.toImage, shape) &&
                          (isUpright(shape) || isOnSamePixels(known.toImage, transform));
        // Growth is a ratio of lengths: a picture made at scale 2 and shown at 2.5 gives 1.25 and
        // is used again, at 2.8 it gives 1.4 and is made anew. Shrinking passes at any rate.
        if (fits || (animatedLayers > 0 && growth < 1.3)) {
            layer.picture->usedAt = frame;
            drawPicture(known.image, known.toImage, transform, opacity);
            return;
        }
    }

    // What grows or turns is drawn once, at its plain size.
    QTransform base = animatedLayers > 0 ? QTransform::fromScale(scale, scale) : shape;
    // Gives the picture the fraction of a pixel at which it will lie, which is what isOnSamePixels
    // compares later.
    if (!isUpright(base)) base *= QTransform::fromTranslate(partOf(transform.dx()), partOf(transform.dy()));
    // One pixel of room on each side keeps smoothed edges. An extent of 112x62 at (-6, -4) and
    // scale 2 gives an area of 226x126 at (-13, -9), and toImage moves that corner to the image's
    // origin.
    const QRect area = base.mapRect(extentOf(layer)).adjusted(-1, -1, 1, 1).toAlignedRect();
    const QTransform toImage = base * QTransform::fromTranslate(-area.x(), -area.y());
    // The bound on both sides limits the memory; what lies beyond it is cut off.
    const QImage image = pictureOf(layer, toImage, area.size().boundedTo({8000, 8000}));
    drawPicture(image, toImage, transform, opacity);
    // While its look is being animated the layer will differ in the next frame, so the picture is
    // not kept.
    if (frame > 0 && layer.picture && !layer.isAnimatingLook()) layer.picture->keep(image, toImage, frame);
}

void LayerPainter::drawPicture(const QImage& image, const QTransform& toImage, const QTransform& transform,
                               double opacity) {
    // The picture holds the layer at full strength, so its opacity is applied here, to all parts
    // at once.
    painter.setOpacity(opacity);
    const bool isOnPixels = isSameShape(toImage, transform);
    painter.setRenderHint(QPainter::SmoothPixmapTransform, !isOnPixels); // without it Qt copies straight away
    // With the same scale and rotation only a move is left: a layer at x 120 whose picture begins
    // 13 pixels before it is drawn at 107, pixel for pixel.
    if (isOnPixels) {
        painter.resetTransform();
        painter.drawImage(
            QPoint(nearestPixel(transform.dx() - toImage.dx()), nearestPixel(transform.dy() - toImage.dy())),
            image);
    } else if (toImage.isInvertible()) {
        // Leads from image pixels back to the layer and from there to the canvas. A picture
        // squeezed to nothing has no way back and is not drawn.
        painter.setTransform(toImage.inverted() * transform);
        painter.drawImage(0, 0, image);
    }
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
}

QImage LayerPainter::pictureOf(CALayer& layer, const QTransform& toImage, const QSize& size) const {
    // Calls drawInside and not draw, which would choose a picture again and never end. It also
    // leaves the layer's own opacity to drawPicture.
    const auto drawLayer = [&](LayerPainter& inner) { inner.drawInside(layer, toImage); };
    // Letters are blended otherwise on a transparent ground: on the screen they would look bolder.
    const QColor own = layer.shown("backgroundColor", layer.backgroundColor_);
    // An opaque background of its own gives the letters their ground, and one drawing is enough.
    const bool needsGround = (!own.isValid() || own.alpha() < 255) && holdsLetters(layer);
    QImage image = emptyImage(size, needsGround ? Qt::black : Qt::transparent);
    drawOn(image, drawLayer);
    if (needsGround) {
        QImage onWhite = emptyImage(size, Qt::white);
        drawOn(onWhite, drawLayer);
        takeGroundAway(image, onWhite);
    }
    // The mask is drawn like any layer into an image of the same size; DestinationIn then keeps
    // the picture only as far as the mask is opaque.
    if (layer.mask_ && !plainShape(layer.mask_.get())) {
        QImage stencil = emptyImage(size);
        drawOn(stencil, [&](LayerPainter& inner) { inner.draw(*layer.mask_, toImage); });
        QPainter canvas(&image);
        canvas.setCompositionMode(QPainter::CompositionMode_DestinationIn);
        canvas.drawImage(0, 0, stencil);
    }
    // The order matters: the shadow takes the masked shape and is not cut by the mask itself, and
    // the transition gets the picture with its shadow.
    if (hasShadowOfContent(layer)) addShadowOfContent(layer, toImage, image);
    if (layer.shownValues.contains("transition")) image = transitionOf(layer, toImage, image);
    return image;
}

// Runs draw with a painter of its own whose clip is the whole image, so the clip of the outer
// canvas cuts nothing off the picture. Scale and render hints are the same as outside.
template <typename Draw>
void LayerPainter::drawOn(QImage& image, Draw draw) const {
    QPainter canvas(&image);
    canvas.setRenderHints(painter.renderHints());
    LayerPainter inner(canvas, image.rect(), scale);
    draw(inner);
}

void LayerPainter::addShadowOfContent(const CALayer& layer, const QTransform& toImage, QImage& image) const {
    QColor color = layer.shown("shadowColor", layer.shadowColor_);
    color.setAlphaF(color.alphaF() * std::min(1.0, layer.shown("shadowOpacity", layer.shadowOpacity_)));
    const QImage soft =
        Shadow::blurred(image, layer.shown("shadowRadius", layer.shadowRadius_) * scale, color);
    const QSizeF offset = layer.shown("shadowOffset", layer.shadowOffset_);
    QPainter canvas(&image);
    // The shadow goes below what is already in the image. There is room for it because extentOf
    // counts its reach.
    canvas.setCompositionMode(QPainter::CompositionMode_DestinationOver);
    // The offset is in the layer's units and turns and scales with it: (0, 3) at scale 2 is 6
    // pixels down.
    canvas.drawImage(withoutMove(toImage).map(QPointF(offset.width(), offset.height())), soft);
}

QImage LayerPainter::transitionOf(const CALayer& layer, const QTransform& toImage,
                                  const QImage& after) const {
    const auto* transition = qobject_cast<const CATransition*>(layer.animationForKey("transition"));
    // Without a CATransition under that key the finished look is shown at once.
    if (!transition) return after;
    const QRectF bounds = layer.shown("bounds", layer.bounds_);
    QImage moment = emptyImage(after.size());
    QPainter canvas(&moment);
    canvas.setRenderHints(painter.renderHints());
    canvas.setTransform(toImage);
    // The transition gets the new look cut to the bounds, together with its present value, and
    // paints the moment in the layer's coordinates.
    transition->draw(canvas, bounds, after.copy(toImage.mapRect(bounds).toRect()),
                     layer.shownValues.value("transition").toDouble());
    return moment;
}

// Paints from back to front: shadow, background, contents, sublayers, border. It sets transform
// and opacity itself, so it does not depend on what the layer before left in the painter.
void LayerPainter::drawInside(CALayer& layer, const QTransform& transform, double opacity, bool isMoving) {
    const QRectF bounds = layer.shown("bounds", layer.bounds_);
    const QRectF outerClip = clip;
    painter.setTransform(transform);
    painter.setOpacity(opacity);
    bool isClipped = false;
    // A plain mask is a clip path around everything, shadow and border included, so its save is
    // undone at the very end.
    if (const CAShapeLayer* shape = plainShape(layer.mask_.get())) {
        painter.save();
        isClipped = true;
        painter.setClipPath(shape->transformToSuperlayer().map(shape->shown("path", shape->path())),
                            Qt::IntersectClip);
    }
    drawShadow(layer, transform);
    const QList<Ref<CALayer>> sublayers = visibleSublayers(layer, transform);
    // If the lowest sublayer left already hides the whole clip, background and contents would not
    // be seen.
    const bool isCovered = !sublayers.isEmpty() && covers(*sublayers.first(), transform);
    if (!isCovered) drawBackground(layer, bounds, transform);

    // The clip to the bounds holds for contents and sublayers only; shadow and border are painted
    // outside of this pair.
    painter.save();
    if (layer.masksToBounds_) clipToBounds(layer, bounds, transform);
    if (!clip.isEmpty()) {
        if (!isCovered) drawContents(layer, bounds);
        // A scrolled layer stays in its place while its sublayers move, so only they are told.
        if (layer.picture && frame > 0) isMoving |= layer.picture->scrolledAt == frame;
        for (const Ref<CALayer>& sublayer : sublayers)
            draw(*sublayer, transform, opacity, isMoving);
    }
    painter.restore();
    // clipToBounds has narrowed the clip, and the layers drawn next need the full one.
    clip = outerClip;

    drawBorder(layer, edgeOf(layer, bounds, transform), transform);
    if (isClipped) painter.restore();
}

void LayerPainter::drawShadow(CALayer& layer, const QTransform& transform) {
    const double opacity = layer.shown("shadowOpacity", layer.shadowOpacity_);
    QColor color = layer.shown("shadowColor", layer.shadowColor_);
    if (opacity <= 0 || !isVisible(color) || layer.masksToBounds_) return;
    color.setAlphaF(color.alphaF() * std::min(opacity, 1.0));
    const QSizeF offset = layer.shown("shadowOffset", layer.shadowOffset_);
    const double radius = layer.shown("shadowRadius", layer.shadowRadius_);
    // The offset is applied before the layer's transform, so it turns and scales along with the
    // layer.
    painter.setTransform(QTransform::fromTranslate(offset.width(), offset.height()) * transform);
    const QPainterPath path = layer.shown("shadowPath", layer.shadowPath_);
    const QRectF bounds = layer.shown("bounds", layer.bounds_);
    const double corner = layer.shown("cornerRadius", layer.cornerRadius_);
    const QColor background = layer.shown("backgroundColor", layer.backgroundColor_);
    const bool isOpaque = background.isValid() && background.alpha() == 255;
    // The part of the shadow that an opaque background hides, in the moved coordinates. Bounds of
    // 100x50 with corner 8 and offset (0, 2) give 84x34 at (8, 6). It is passed on only for an
    // opaque background, as another would let the gap show.
    const QRectF covered =
        bounds.adjusted(corner, corner, -corner, -corner).translated(-offset.width(), -offset.height());
    if (!path.isEmpty())
        Shadow::drawPath(painter, path, radius, color, scale);
    else if (isVisible(layer.backgroundColor_) || !layer.contents_.isNull())
        Shadow::drawRoundedRect(painter, bounds, corner, radius, color, scale, isOpaque ? covered : QRectF());
    painter.setTransform(transform);
}

// Background, rounded clip and border take their edge from here, so that all three agree on the
// rounding.
QRectF LayerPainter::edgeOf(const CALayer& layer, const QRectF& bounds, const QTransform& transform) {
    return onPixels(bounds, transform, layer.shown("borderWidth", layer.borderWidth_));
}

void LayerPainter::drawBackground(CALayer& layer, const QRectF& bounds, const QTransform& transform) {
    const QColor color = layer.shown("backgroundColor", layer.backgroundColor_);
    if (!isVisible(color) || bounds.isEmpty()) return;
    const double radius = layer.shown("cornerRadius", layer.cornerRadius_);
    if (radius > 0) {
        painter.fillPath(rounded(edgeOf(layer, bounds, transform), radius), color);
    } else if (isUpright(transform)) {
        // Filled in whole canvas pixels, so an upright background has no half-covered edges.
        // Cutting it to the clip keeps the filled area small.
        painter.resetTransform();
        painter.fillRect(pixelsOf(transform.mapRect(bounds)) & clip.toAlignedRect(), color);
        painter.setTransform(transform);
    } else {
        painter.fillRect(bounds, color);
    }
}

void LayerPainter::drawContents(CALayer& layer, const QRectF& bounds) {
    if (!layer.contents_.isNull()) {
        // Indexed by contentsGravity_, so the order here must follow the values of that type.
        static constexpr UIView::ContentMode modes[] = {UIView::ScaleToFill, UIView::ScaleAspectFit,
                                                        UIView::ScaleAspectFill, UIView::Center};
        // In points, not pixels: an image 200 pixels wide with a device pixel ratio of 2 counts as
        // 100.
        const QSizeF size = layer.contents_.deviceIndependentSize();
        painter.drawImage(contentPlace(size, bounds, modes[layer.contentsGravity_]), layer.contents_);
    }
    if (layer.paintsNothing) return;

    // A view counts on its own bounds; drawing outside of them would leave traces.
    painter.save();
    if (layer.view_) {
        // Combined with the present transform: the view draws in its set bounds even while the
        // shown bounds are being animated.
        painter.setTransform(fromSetToShown(layer.bounds_, bounds, layer.view_->contentMode()), true);
        clipTo(painter, layer.bounds_);
    }
    const QRectF area = layer.view_ ? layer.bounds_ : layer.paintedRect();
    // The clip is brought back from the canvas to the layer's coordinates, so that only the
    // visible part has to be drawn.
    const QRectF dirtyRect = painter.transform().inverted().mapRect(clip) & area;
    if (!dirtyRect.isEmpty() && layer.view_)
        layer.view_->drawRect(painter, dirtyRect);
    else if (!dirtyRect.isEmpty())
        layer.drawInContext(painter, dirtyRect);
    painter.restore();
}

void LayerPainter::drawBorder(CALayer& layer, const QRectF& bounds, const QTransform& transform) {
    const double borderWidth = layer.shown("borderWidth", layer.borderWidth_);
    const QColor color = layer.shown("borderColor", layer.borderColor_);
    if (borderWidth <= 0 || !isVisible(color) || bounds.isEmpty()) return;
    // The width is rounded to whole pixels so that the line is equally strong on all sides.
    const double width = inWholePixels(borderWidth, transform);
    const double radius = layer.shown("cornerRadius", layer.cornerRadius_);
    QPainterPath ring = rounded(bounds, radius);
    const QRectF inner = bounds.adjusted(width, width, -width, -width);
    // The odd-even rule fills only between the two paths. Bounds of 40x40 with radius 8 and width
    // 2 get an inner path of 36x36 with radius 6. When the border is too thick to leave an inside,
    // the whole shape is filled.
    if (inner.isValid()) ring.addPath(rounded(inner, std::max(0.0, radius - width)));
    ring.setFillRule(Qt::OddEvenFill);
    painter.fillPath(ring, color);
}

// Back to front. What lies below an opaque layer that fills the clip need not be drawn.
QList<Ref<CALayer>> LayerPainter::visibleSublayers(const CALayer& layer, const QTransform& transform) const {
    QList<Ref<CALayer>> inOrder = layer.sublayers_;
    const auto isLower = [](const Ref<CALayer>& a, const Ref<CALayer>& b) {
        return a->zPosition_ < b->zPosition_;
    };
    // Sorting would copy the shared list, so it is done only when needed. It must be stable:
    // layers with the same zPosition keep the order in which they were added to the list.
    if (!std::is_sorted(inOrder.cbegin(), inOrder.cend(), isLower))
        std::stable_sort(inOrder.begin(), inOrder.end(), isLower);
    // Searches from the front. If the fourth of five covers the clip, only the fourth and fifth
    // are returned; the first has nothing below it and need not be asked.
    for (int index = inOrder.size() - 1; index > 0; --index) {
        if (covers(*inOrder[index], transform)) return inOrder.mid(index);
    }
    return inOrder;
}

// Leaves only the bounds open for drawing.
void LayerPainter::clipToBounds(CALayer& layer, const QRectF& bounds, const QTransform& transform) {
    const QRectF area = transform.mapRect(bounds);
    const double radius = fittingRadius(bounds, layer.shown("cornerRadius", layer.cornerRadius_));
    // This also narrows the clip that the sublayers are tested against; drawInside puts it back.
    clip &= isUpright(transform) ? QRectF(pixelsOf(area)) : area;
    // Bounds of 100x50 with radius 10 have two bands without corners, 80x50 and 100x30. If the
    // clip lies in one of them, no rounding can be seen and a plain rectangle does instead of a
    // path.
    const bool isOffCorners = transform.mapRect(bounds.adjusted(radius, 0, -radius, 0)).contains(clip) ||
                              transform.mapRect(bounds.adjusted(0, radius, 0, -radius)).contains(clip);
    if (radius > 0 && !isOffCorners) {
        painter.setClipPath(rounded(edgeOf(layer, bounds, transform), radius), Qt::IntersectClip);
    } else {
        clipTo(painter, bounds);
    }
}

// Says yes only when the layer surely hides all of the clip. A wrong no costs some needless
// painting, but a wrong yes would leave out layers that can be seen.
bool LayerPainter::covers(const CALayer& layer, const QTransform& outer) const {
    if (!isShown(layer) || layer.shown("opacity", layer.opacity_) < 1 || layer.mask_) return false;
    if (layer.shownValues.contains("transition")) return false;
    const QTransform transform = layer.shownTransformToSuperlayer() * outer;
    // For a turned layer mapRect gives the box around it, which is larger than what it covers.
    if (!isUpright(transform)) return false;
    const QRectF bounds = layer.shown("bounds", layer.bounds_);
    const double radius = fittingRadius(bounds, layer.shown("cornerRadius", layer.cornerRadius_));
    // Taking the radius off all four sides leaves out the corners, at the price of some area that
    // is covered too.
    if (!transform.mapRect(bounds.adjusted(radius, radius, -radius, -radius)).contains(clip)) return false;
    // An invalid colour also reports an alpha of 255, so validity has to be asked separately.
    if (layer.shown("backgroundColor", layer.backgroundColor_).alpha() == 255 &&
        layer.shown("backgroundColor", layer.backgroundColor_).isValid())
        return true;
    // A layer without an opaque background still covers when one of its sublayers does.
    return std::any_of(layer.sublayers_.begin(), layer.sublayers_.end(),
                       [&](const Ref<CALayer>& sublayer) { return covers(*sublayer, transform); });
}
