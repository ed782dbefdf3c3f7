/*
 * Draws paths, pictures and glyphs into the caller's pixel buffer with Qt. The matrix, clip,
 * brush, pen, flags and gamma stay in the object between calls, so the result of a drawing call
 * depends on what was set before it. The painter works on an image laid over the target's pixels.
 * A caller attaches a bitmap first, then sets the clip and draws, and detaches at the end.
 */
#pragma once

#include "engine/canvas/COutputBrush.h"
#include "engine/canvas/COutputPen.h"
#include "engine/canvas/IZQOutputSystem.h"
#include "engine/canvas/PaintLimit.h"

#include <array>

#include <QImage>
#include <QPainter>
#include <QPainterPath>
#include <QRegion>

namespace engine {

class CZQOutputSystem : public IZQOutputSystem {
public:
    CZQOutputSystem();
    ~CZQOutputSystem() override;

    bool attachBitmap(const BitmapTarget& target) override;
    void detach() override;
    void getResolution(float& x, float& y) const override;

    PaintLimit& getLimit() override { return limit; }
    // Brush and pen are handed out as references to members: what is set through them stays for
    // later drawing, and they end with this object.
    IZQOutputBrush& getBrush() override { return brush; }
    IZQOutputPen& getPen() override { return pen; }
    void setRenderFlags(uint64_t flags) override { renderFlags = flags; }
    uint64_t getRenderFlags() const override { return renderFlags; }
    void setGamma(float value) override;
    float getGamma() const override { return gamma; }

    void setMatrix(const TransformMatrix& matrix) override;
    void resetMatrix() override;

    // The caller owns the copy, and restoreClip takes it over, so a saved clip can be restored
    // only once.
    std::unique_ptr<ClipState> saveClip() const override;
    void restoreClip(std::unique_ptr<ClipState> clip) override;
    Rect getClipBounds() const override;
    void clipPath(const IZQOutputPath& path, ClipOperation operation) override;
    void clipRegion(const IZQOutputRegion& region, ClipOperation operation) override;
    void clipRect(ClipOperation operation, const Rect& rect) override;

    std::unique_ptr<IZQOutputPath> createPath(const IZQOutputPath* source) const override;
    std::unique_ptr<IZQOutputRegion> createRegion() const override;
    std::unique_ptr<IZQOutputImage> createImage(std::string_view bytes, int width, int height) const override;
    PictureFormat getImageFormat(std::string_view bytes) const override;

    void strokePath(const IZQOutputPath& path) override;
    void fillPath(const IZQOutputPath& path) override;
    void drawPath(const IZQOutputPath& path, bool fill, bool stroke, const ShadowRecord* shadow) override;

    void drawImageAt(const IZQOutputImage& image, Point position, const TransformMatrix* transform,
                     float alpha) override;
    void drawImage(const IZQOutputImage& image, const Rect& rect, const TransformMatrix* transform,
                   float alpha) override;
    void drawImageRect(const IZQOutputImage& image, const Rect& source, const Rect& rect,
                       const TransformMatrix* transform, float alpha) override;
    void fillImagePattern(const IZQOutputImage& image, float stepX, float stepY, Point origin,
                          const Rect& area, Tiling tiling, const TransformMatrix& transform) override;
    void fillAxialShading(const AxialShading& shading) override;

    void drawGlyph(const GlyphImage& glyph, float x, float y) override;

private:
    // The painter's own state answers this, so there is no separate flag to keep in step.
    bool isAttached() const { return painter.isActive(); }
    double zoom() const;
    QPainterPath cutToBitmap(const QPainterPath& shape) const;
    void setAntialiasing(bool smooth);
    void fill(const IZQOutputPath& path, bool smooth);
    void stroke(const QPainterPath& path, bool smooth, bool isOrnament);
    void fillBlurred(const QPainterPath& path);
    void blendBlurred(const QPainterPath& shape, float radius, const QRect& part);
    // Puts the colour on the clipped part of the pixels that are covered.
    void blend(int x, int y, int width, int height, const uint8_t* coverage, uint32_t colour);

    BitmapTarget target;
    QImage bitmap; // over the target's pixels
    // Declared after the bitmap, and so destroyed before it: Qt needs a paint device to outlive
    // its painter.
    QPainter painter;
    QTransform matrix;
    PaintLimit limit;
    // A QRegion knows whole pixels only, so a round or slanted clip would get stepped edges
    // without the outline.
    struct Clip {
        QRegion region;       // in device pixels
        QPainterPath outline; // when it isn't made of rectangles: its smooth edge inside the region
        // Clips with the same pixels but different outlines count as different.
        bool operator==(const Clip&) const = default;
    };
    struct SavedClip;
    void setClip(const Clip& value);

    Clip clip;
    // Repeats what the clip holds, so the two must change together.
    QRect plainClip; // the region, when it is one rectangle

    COutputBrush brush;
    COutputPen pen;
    uint64_t renderFlags = 0;
    float gamma = 1;
    // One entry for each value of a coverage byte. It has no initial value here and must be filled
    // before it is read.
    std::array<uint8_t, 256> gammaTable;
};

}
