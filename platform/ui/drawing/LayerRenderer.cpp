/*
 * Brings a frame up to date in two steps: commit walks the dirty part of the tree and gathers
 * damaged rectangles, then a LayerPainter draws the tree once for each of them, clipped to it. The
 * walk compares each layer with what its LayerPicture holds from the walk before: place, extent,
 * bounds and visibility. It has to come first, since it also drops pictures that no longer hold.
 * repaint and leaveBehind only leave notes in a LayerPicture for the next commit.
 */
#include "platform/ui/drawing/LayerRenderer.h"

#include "platform/ui/animation/LayerAnimator.h"
#include "platform/ui/drawing/LayerPainter.h"
#include "platform/ui/drawing/LayerPicture.h"

#include <cmath>

namespace {
constexpr auto hints = QPainter::Antialiasing | QPainter::TextAntialiasing | QPainter::SmoothPixmapTransform;

qint64 areaOf(const QRect& rect) { return qint64(rect.width()) * rect.height(); }
}

// Without pixels that the layers cover only in part.
QSize LayerRenderer::frameSize() const {
    // The small addend saves a product that falls just short: 66.9999 still gives 67, while 66.5
    // gives 66.
    const QSizeF size = root.bounds().size() * scale;
    return {int(size.width() + 0.01), int(size.height() + 0.01)};
}

std::vector<QRect> LayerRenderer::update(QImage& frame) {
    ++frameNumber;
    damaged.clear();
    const QSize size = frameSize();
    const View view{QTransform::fromScale(scale, scale), QRectF({}, QSizeF(size))};
    // What another frame of the same layers has shown since is unknown to this one.
    static const LayerRenderer* latest = nullptr;
    const bool isBehind = std::exchange(latest, this) != this;
    // With alpha, since Qt may draw text in coloured fringes on frames without, but never on kept pictures.
    const bool isResized = frame.size() != size;
    if (isResized) frame = QImage(size, QImage::Format_ARGB32_Premultiplied);
    if (isBehind || isResized || frameNumber == 1) damaged.push_back(frame.rect());
    commit(root, view, view, false);
    for (const QRect& rect : damaged) {
        QPainter painter(&frame);
        painter.setRenderHints(hints);
        painter.setClipRect(rect);
        LayerPainter(painter, rect, scale, frameNumber).draw(root, view.toFrame);
    }
    LayerPicture::tidy(frameNumber);
    return std::exchange(damaged, {});
}

// Notes where changed layers were and are, and leaves every layer clean.
void LayerRenderer::commit(CALayer& layer, const View& before, const View& now, bool isCovered) {
    // A clean layer ends the walk here, so a change deep inside is found only if the layers around
    // it are dirty too.
    if (layer.picture && !layer.dirty) return;
    const bool isNew = !layer.picture;
    if (isNew) layer.picture = std::make_unique<LayerPicture>();
    LayerPicture& picture = *layer.picture;
    int dirty = std::exchange(layer.dirty, 0) | (isNew ? CALayer::Place : 0);
    // A mask is not among the sublayers walked below, so its marks are cleared here and count as a
    // new look of the layer it masks.
    if (layer.mask_ && layer.mask_->dirty) {
        markClean(*layer.mask_);
        dirty |= CALayer::Look;
    }
    if (LayerPainter::hasShadowOfContent(layer)) dirty |= CALayer::Look;
    const bool isMoved = dirty & CALayer::Place;
    const bool isChanged = dirty & (CALayer::Look | CALayer::Scrolled);
    if (isChanged || (dirty & CALayer::Descendant) || isNew) {
        picture.drop();
        picture.changedAt = frameNumber;
    }
    if (isMoved) picture.movedAt = frameNumber;
    if (dirty & CALayer::Scrolled) picture.scrolledAt = frameNumber;

    View inBefore{picture.placed * before.toFrame, before.clip};
    View inNow{layer.shownTransformToSuperlayer() * now.toFrame, now.clip};
    const QRectF bounds = layer.shown("bounds", layer.bounds_);
    const QRectF extentBefore = picture.extent;
    const bool wasVisible = picture.isVisible;
    if (picture.clips) inBefore.clip &= inBefore.toFrame.mapRect(picture.bounds);
    if (layer.masksToBounds_) inNow.clip &= inNow.toFrame.mapRect(bounds);
    picture.isVisible = LayerPainter::isShown(layer);
    const bool isRedrawn = isMoved || isChanged || !picture.isVisible;
    for (const Ref<CALayer>& sublayer : layer.sublayers_)
        commit(*sublayer, inBefore, inNow, isCovered || isRedrawn);

    layer.dirty = CALayer::Descendant; // so that the extent is measured anew
    picture.extent = LayerPainter::extentOf(layer);
    layer.dirty = 0;
    picture.placed = layer.shownTransformToSuperlayer();
    picture.bounds = bounds;
    picture.clips = layer.masksToBounds_;

    const QRectF repaint = std::exchange(picture.repaint, {});
    // A redrawn outer layer damages its whole extent, so its insides add nothing. The fields above
    // are stored all the same, since the next commit compares with them.
    if (isCovered) return;
    if (wasVisible && isRedrawn) damage(inBefore.toFrame.mapRect(extentBefore) & before.clip);
    if (picture.isVisible && isRedrawn) damage(inNow.toFrame.mapRect(picture.extent) & now.clip);
    // The noted parts lie inside the layer, so its own clip applies too; the extents above are cut
    // only by the clips around it.
    if (!isRedrawn && !repaint.isEmpty()) damage(inNow.toFrame.mapRect(repaint) & inNow.clip);
}

void LayerRenderer::markClean(CALayer& layer) {
    layer.dirty = 0;
    for (const Ref<CALayer>& sublayer : layer.sublayers_)
        markClean(*sublayer);
}

// Few rectangles: near ones become one, since each costs a walk through the tree.
void LayerRenderer::damage(const QRectF& rect) {
    if (rect.isEmpty()) return;
    QRect area = rect.adjusted(-1, -1, 1, 1).toAlignedRect() & QRect({}, frameSize());
    if (area.isEmpty()) return;
    for (size_t index = 0; index < damaged.size();) {
        const QRect united = damaged[index] | area;
        // Two areas of 10 by 10 with a gap of 2 span 220 pixels, within 5/4 of their 200, and are
        // joined; with a gap of 6 they span 260 and stay apart. Once there are six, the new area
        // joins the first one whatever the distance, so the list never grows beyond that.
        const bool isNear = areaOf(united) <= (areaOf(damaged[index]) + areaOf(area)) * 5 / 4;
        if (!isNear && damaged.size() < 6) {
            ++index;
            continue;
        }
        area = united;
        damaged.erase(damaged.begin() + index);
        // The grown area may be near ones that were already passed.
        index = 0;
    }
    damaged.push_back(area);
}

void LayerRenderer::draw(QPainter& painter, const CALayer& layer) {
    auto& drawn = const_cast<CALayer&>(layer);
    const QTransform transform = painter.transform();
    const QRectF canvas(0, 0, painter.device()->width(), painter.device()->height());
    painter.save();
    painter.setRenderHints(hints);
    // The length of the first row gives the scale of a turned canvas too: at a quarter turn and
    // scale 2, m11 is 0 and m12 is 2.
    LayerPainter(painter, canvas, std::hypot(transform.m11(), transform.m12())).drawInside(drawn, transform);
    painter.restore();
}

void LayerRenderer::repaint(CALayer& layer, const QRectF& rect) {
    if (layer.picture) layer.picture->repaint |= rect;
}

void LayerRenderer::leaveBehind(CALayer& layer, CALayer& superlayer) {
    // Noted in the superlayer's coordinates, because the next commit will no longer meet the layer
    // itself.
    if (layer.picture && layer.picture->isVisible && superlayer.picture)
        superlayer.picture->repaint |= layer.picture->placed.mapRect(layer.picture->extent);
    layer.forgetPictures();
}
