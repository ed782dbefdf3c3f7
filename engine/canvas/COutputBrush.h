/*
 * Stores a brush's colour and, of a shadow, only its blur.
 */
#pragma once

#include "engine/canvas/IZQOutputBrush.h"

namespace engine {

class COutputBrush : public IZQOutputBrush {
public:
    uint32_t getColor() const override { return colour; }
    void setColor(uint32_t value) override { colour = value; }
    /* A shadow that is on without a positive blur leaves the earlier value standing. */
    void setBlur(const ShadowRecord& shadow) override {
        if (!shadow.on)
            blur = 0;
        else if (shadow.blur > 0)
            blur = shadow.blur;
    }
    float getBlur() const { return blur; }

private:
    uint32_t colour = 0xFFFFFFFF;
    float blur = 0;
};

}
