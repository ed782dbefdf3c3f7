#pragma once

#include <cstdint>

namespace engine {

// Strokes. Colours are ARGB words.
class IZQOutputPen {
public:
    static constexpr int Solid = 1, Dashed = 3;

    virtual ~IZQOutputPen() = default;

    virtual void setWidth(float width) = 0;
    virtual float getWidth() const = 0;
    // The width grows with the length of the vector.
    virtual void setScale(float x, float y) = 0;
    virtual void setColor(uint32_t colour) = 0;
    virtual uint32_t getColor() const = 0;
    // 1 bevel, 2 round, else miter.
    virtual void setLineJoin(int join) = 0;
    virtual void setMiterLimit(float limit) = 0;
    // 1 square, 2 round, else flat.
    virtual void setLineCap(int cap) = 0;
    // Lengths of dashes and gaps in turn; they show while the style is Dashed.
    virtual void setDashPattern(const float* lengths, int count, float phase) = 0;
    virtual void setDashStyle(int style) = 0;
};

}
