#pragma once

#include <cstdint>

namespace engine {

struct ShadowRecord {
    bool on = false;
    float dx = 0;
    float dy = 0;
    float blur = 0;
    uint32_t colour = 0;
    bool inset = false;
};

// Fills. Colours are ARGB words.
class IZQOutputBrush {
public:
    virtual ~IZQOutputBrush() = default;

    virtual uint32_t getColor() const = 0;
    virtual void setColor(uint32_t colour) = 0;
    // A record that is off takes the blur away; one with a radius of 0 changes nothing.
    virtual void setBlur(const ShadowRecord& shadow) = 0;
};

}
