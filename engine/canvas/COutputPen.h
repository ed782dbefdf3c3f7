/*
 * Declares the pen: plain stored settings plus the conversion to QPen. Nothing is cached, so
 * setters may be called in any order and the next conversion sees them all.
 */
#pragma once

#include "engine/canvas/IZQOutputPen.h"

#include <vector>

#include <QPen>

namespace engine {

class COutputPen : public IZQOutputPen {
public:
    void setWidth(float value) override { width = value; }
    float getWidth() const override { return width; }
    void setScale(float x, float y) override;
    void setColor(uint32_t value) override { colour = value; }
    uint32_t getColor() const override { return colour; }
    void setLineJoin(int join) override;
    void setMiterLimit(float limit) override;
    void setLineCap(int cap) override;
    void setDashPattern(const float* lengths, int count, float phase) override;
    void setDashStyle(int style) override { dashStyle = style; }

    // The width that is really drawn where everything is enlarged by the zoom: thin lines would fade away.
    float getStrokeWidth(float zoom = 1) const;
    QPen toQPen(float zoom = 1) const;

private:
    std::vector<float> drawnDashes() const;

    uint32_t colour = 0xFF000000;
    float width = 1;
    // Multiplies the width alone; dash lengths are not scaled by it.
    float scale = 1;
    Qt::PenJoinStyle join = Qt::MiterJoin;
    Qt::PenCapStyle cap = Qt::FlatCap;
    float miterLimit = 4;
    // Own copy of the caller's lengths, dashes at even places and gaps at odd ones, in the same
    // units as the width.
    std::vector<float> dashes;
    float dashPhase = 0;
    int dashStyle = Solid;
};

}
