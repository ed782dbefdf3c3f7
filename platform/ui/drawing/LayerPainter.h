#pragma once

#include "platform/ui/CALayer.h"

#include <QPainter>

// Draws layers with everything in them on one canvas, leaving out what its clip does not show.
class LayerPainter {
public:
    // The clip lies in the canvas's pixels, the scale says how many make a point. Frames may keep pictures of
    // layers for the next one; 0 stands for a canvas that is no frame.
    LayerPainter(QPainter& painter, const QRectF& clip, double scale, int frame = 0)
        : painter(painter), clip(clip), scale(scale), frame(frame) {}

    // A layer at its place in the outer layer.
    void draw(CALayer& layer, const QTransform& outer, double opacity = 1, bool isMoving = false);
    // What is in a layer and its insides; the transform leads from its own coordinates to the canvas.
    void drawInside(CALayer& layer, const QTransform& transform, double opacity = 1, bool isMoving = false);

    static QRectF extentOf(const CALayer& layer); // in its own coordinates
    static bool isShown(const CALayer& layer);
    static bool hasShadowOfContent(const CALayer& layer);

private:
    static bool holdsLetters(const CALayer& layer);
    bool needsPicture(CALayer& layer, double opacity) const;
    bool isWorthPicture(CALayer& layer, const QTransform& transform) const;
    bool hasPicture(const CALayer& layer) const;
    void drawAsPicture(CALayer& layer, const QTransform& transform, double opacity);
    QImage pictureOf(CALayer& layer, const QTransform& toImage, const QSize& size) const;
    template <typename Draw>
    void drawOn(QImage& image, Draw draw) const;
    void addShadowOfContent(const CALayer& layer, const QTransform& toImage, QImage& image) const;
    QImage transitionOf(const CALayer& layer, const QTransform& toImage, const QImage& after) const;
    void drawPicture(const QImage& image, const QTransform& toImage, const QTransform& transform,
                     double opacity);
    static QRectF edgeOf(const CALayer& layer, const QRectF& bounds, const QTransform& transform);
    void drawShadow(CALayer& layer, const QTransform& transform);
    void drawBackground(CALayer& layer, const QRectF& bounds, const QTransform& transform);
    void drawContents(CALayer& layer, const QRectF& bounds);
    void drawBorder(CALayer& layer, const QRectF& bounds, const QTransform& transform);
    QList<Ref<CALayer>> visibleSublayers(const CALayer& layer, const QTransform& transform) const;
    void clipToBounds(CALayer& layer, const QRectF& bounds, const QTransform& transform);
    bool covers(const CALayer& layer, const QTransform& outer) const;

    QPainter& painter;
    QRectF clip;
    double scale;
    int frame;
    int animatedLayers = 0; // around what is being drawn
};
