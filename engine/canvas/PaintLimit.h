#pragma once

#include "engine/base/WorkLimit.h"

#include <QPainterPath>

namespace engine {

// Bounds what is painted on a bitmap by the bitmap's size. It counts pixels that are filled; other work is
// weighed against that. Shapes are in device pixels.
class PaintLimit {
public:
    explicit PaintLimit(QSize bitmap = {});

    // These answer false for what can't show: beside the clip, or too far out to be reckoned with.
    bool allowsFill(const QRectF& area, const QRect& clip);
    bool allowsFill(const QPainterPath& shape, const QRect& clip);
    bool allowsStroke(const QPainterPath& line, double width, const QRect& clip, bool isOrnament);
    // Shadows, dashes and the outlines of letters have an allowance of their own. Beyond it a page is drawn
    // without them.
    bool allowsBlur(const QRect& area);
    bool allowsDashes(const QPainterPath& line, double width, double period);

    // For a drawing: a small picture of a town has as many lines as a large one.
    void allowForFile(size_t bytes);

    void spendOnClip(const QPainterPath& shape);
    void spendOnPixels(double count) { work.spend(count); }
    // For making a glyph or decoding a picture.
    void spendOnNewPixels(double count);

    static bool isReckonable(const QRectF& area);

private:
    QSize bitmap;
    WorkLimit work;
    WorkLimit ornaments;
};

}
