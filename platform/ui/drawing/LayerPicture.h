#pragma once

#include <QImage>
#include <QRectF>
#include <QTransform>

// What the last frame showed of a layer, and its picture where drawing it anew would cost more.
struct LayerPicture {
    LayerPicture() = default;
    ~LayerPicture();
    LayerPicture(const LayerPicture&) = delete;
    LayerPicture& operator=(const LayerPicture&) = delete;

    QTransform placed; // into the superlayer
    QRectF extent;     // all that the layer and its insides cover, in its own coordinates
    QRectF bounds;
    bool isVisible = false;
    bool clips = false;
    QRectF repaint; // parts to draw again, in the layer's coordinates

    int changedAt = 0; // frames
    int movedAt = 0;
    int scrolledAt = 0;

    void keep(const QImage& image, const QTransform& toImage, int frame);
    void drop();
    QImage image;
    QTransform toImage; // from the layer to the picture's pixels
    int usedAt = 0;

    // Drops pictures that no frame has used for a while, and the oldest when there are too many.
    static void tidy(int frame);
};
