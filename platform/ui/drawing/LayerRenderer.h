#pragma once

#include <QImage>
#include <QRect>
#include <QTransform>

#include <vector>

class CALayer;
class QPainter;

// Keeps a picture of a tree of layers up to date, drawing only what has changed.
class LayerRenderer {
public:
    LayerRenderer(CALayer& root, double scale) : root(root), scale(scale) {}

    // Answers which parts of the frame have changed, in pixels.
    std::vector<QRect> update(QImage& frame);

    static void draw(QPainter& painter, const CALayer& layer); // by itself, its place and opacity left aside
    static void repaint(CALayer& layer, const QRectF& rect);
    static void leaveBehind(CALayer& layer, CALayer& superlayer); // the layer is about to go

private:
    struct View {
        QTransform toFrame;
        QRectF clip; // in the frame
    };
    QSize frameSize() const;
    void commit(CALayer& layer, const View& before, const View& now, bool isCovered);
    static void markClean(CALayer& layer);
    void damage(const QRectF& rect);

    CALayer& root;
    double scale;
    int frameNumber = 0;
    std::vector<QRect> damaged;
};
