#pragma once

#include "engine/css/CSSStyle.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

// As an ARGB word: a CSS colour of alpha 0 is opaque, one of alpha 1 transparent.
inline uint32_t toDrawingColour(int32_t colour) {
    auto bits = static_cast<uint32_t>(colour);
    uint32_t alpha = bits >> 24;
    return alpha == 0 ? bits | 0xFF000000 : alpha == 1 ? 0 : bits;
}

// From 0 to 255.
inline float brightnessOf(uint32_t colour) {
    return 0.299f * static_cast<float>(colour >> 16 & 0xFF) +
           0.587f * static_cast<float>(colour >> 8 & 0xFF) + 0.114f * static_cast<float>(colour & 0xFF);
}

inline bool isDark(uint32_t colour) { return brightnessOf(colour) < 129; }

// Answers for each of the three channels.
template <class Change>
uint32_t changeChannels(uint32_t colour, const Change& change) {
    uint32_t changed = colour & 0xFF000000;
    for (int shift : {16, 8, 0}) {
        const float channel = std::clamp(change(static_cast<float>(colour >> shift & 0xFF)), 0.0f, 255.0f);
        changed |= static_cast<uint32_t>(std::lround(channel)) << shift;
    }
    return changed;
}

inline uint32_t notBrighterThan(uint32_t limit, uint32_t colour) {
    const float share = brightnessOf(limit) / std::max(brightnessOf(colour), 1.0f);
    return share >= 1 ? colour : changeChannels(colour, [=](float channel) { return channel * share; });
}

// What is dark becomes light and the other way round, but red stays red.
inline uint32_t withTurnedBrightness(uint32_t colour) {
    const float more = 255 - 2 * brightnessOf(colour);
    return changeChannels(colour, [=](float channel) { return channel + more; });
}

// On a dark page the eye parts pale colours less well than on white paper. What is white by day stays unseen.
inline uint32_t liftedFrom(uint32_t page, uint32_t colour) {
    constexpr float enough = 128;
    const float own = brightnessOf(colour), below = brightnessOf(page);
    if (own >= enough || below >= enough) return colour;
    const float more = below + (enough - below) * std::pow(own / enough, 0.7f) - own;
    return changeChannels(colour, [=](float channel) { return channel + more; });
}

inline uint32_t shadowColour(const CSSShadow& shadow, bool night) {
    return toDrawingColour(CSSStyle::invertColor(shadow.color, night));
}

// Boxes don't glow by night: a soft shadow is dark then.
inline uint32_t boxShadowColour(const CSSShadow& shadow, bool isNight, bool isInverted) {
    const bool isLight = brightnessOf(toDrawingColour(shadow.color)) >= 128;
    return shadowColour(shadow, shadow.blur.value > 0 ? isNight && isLight : isInverted);
}

}
