#pragma once

#include "engine/base/Geometry.h"
#include "engine/canvas/AxialShading.h"
#include "engine/canvas/BitmapTarget.h"
#include "engine/canvas/IZQOutputBrush.h"
#include "engine/canvas/IZQOutputImage.h"
#include "engine/canvas/IZQOutputPath.h"
#include "engine/canvas/IZQOutputPen.h"
#include "engine/canvas/IZQOutputRegion.h"

#include <cstdint>
#include <memory>
#include <string_view>

namespace engine {

class PaintLimit;
struct GlyphImage;

enum class ClipOperation { Replace = 0, Intersect, Union, ExclusiveOr, Difference, ReverseDifference };
enum class PictureFormat { Unknown = 0, Bmp, Gif, Ico, Jpeg, Png };
enum class Tiling { Plain = 0, MirrorAcross, MirrorDown, MirrorBoth };

// A copy of the clip in device pixels.
class ClipState {
public:
    virtual ~ClipState() = default;
};

// Draws into the caller's pixel buffer. While none is attached, drawing and clipping do nothing.
class IZQOutputSystem {
public:
    virtual ~IZQOutputSystem() = default;

    virtual bool attachBitmap(const BitmapTarget& target) = 0;
    virtual void detach() = 0;
    virtual void getResolution(float& x, float& y) const = 0;

    // Of the attached bitmap. Drawing beyond it ends the job: see `attempt`.
    virtual PaintLimit& getLimit() = 0;

    virtual IZQOutputBrush& getBrush() = 0;
    virtual IZQOutputPen& getPen() = 0;

    // The flags of RenderTarget.
    virtual void setRenderFlags(uint64_t flags) = 0;
    virtual uint64_t getRenderFlags() const = 0;
    // Of glyph coverage.
    virtual void setGamma(float gamma) = 0;
    virtual float getGamma() const = 0;

    virtual void setMatrix(const TransformMatrix& matrix) = 0;
    virtual void resetMatrix() = 0;

    virtual std::unique_ptr<ClipState> saveClip() const = 0;
    virtual void restoreClip(std::unique_ptr<ClipState> clip) = 0;
    virtual Rect getClipBounds() const = 0;
    virtual void clipPath(const IZQOutputPath& path, ClipOperation operation) = 0;
    // In device pixels.
    virtual void clipRegion(const IZQOutputRegion& region, ClipOperation operation) = 0;
    virtual void clipRect(ClipOperation operation, const Rect& rect) = 0;

    virtual std::unique_ptr<IZQOutputPath> createPath(const IZQOutputPath* source = nullptr) const = 0;
    virtual std::unique_ptr<IZQOutputRegion> createRegion() const = 0;
    // Null when the bytes are no picture. A width or height of 0 asks for the natural size; a size beyond
    // all reason comes out smaller.
    virtual std::unique_ptr<IZQOutputImage> createImage(std::string_view bytes, int width,
                                                        int height) const = 0;
    virtual PictureFormat getImageFormat(std::string_view bytes) const = 0;

    virtual void strokePath(const IZQOutputPath& path) = 0;
    virtual void fillPath(const IZQOutputPath& path) = 0;
    // With a shadow the fill is blurred and takes the shadow's colour.
    virtual void drawPath(const IZQOutputPath& path, bool fill, bool stroke, const ShadowRecord* shadow) = 0;

    virtual void drawImageAt(const IZQOutputImage& image, Point position, const TransformMatrix* transform,
                             float alpha) = 0;
    virtual void drawImage(const IZQOutputImage& image, const Rect& rect, const TransformMatrix* transform,
                           float alpha) = 0;
    virtual void drawImageRect(const IZQOutputImage& image, const Rect& source, const Rect& rect,
                               const TransformMatrix* transform, float alpha) = 0;
    // Tiles the area from the origin on. A step of 0 is the picture's own size.
    virtual void fillImagePattern(const IZQOutputImage& image, float stepX, float stepY, Point origin,
                                  const Rect& area, Tiling tiling, const TransformMatrix& transform) = 0;
    virtual void fillAxialShading(const AxialShading& shading) = 0;

    // In the brush's colour, at the nearest whole pixel of the device.
    virtual void drawGlyph(const GlyphImage& glyph, float x, float y) = 0;
};

// 0 and a system to attach; 0 and none for a target without pixels; 7 for a kind or target that can't be
// drawn to.
int createOutputSystem(int kind, const BitmapTarget* target, std::unique_ptr<IZQOutputSystem>& output);

}
