#pragma once

#include "engine/fonts/FontFace.h"

#include <memory>

namespace engine {

// A face for text of a wanted weight and slant; what the face itself doesn't have is put on when it is drawn.
struct Font {
    std::shared_ptr<const FontFace> face;
    int weight = 400;
    bool italic = false;

    int extraWeight() const { return face->isBold() ? 0 : weight - 400; }
    bool isSlanted() const { return italic && !face->isItalic(); }
    explicit operator bool() const { return face != nullptr; }
    bool operator==(const Font&) const = default;
};

}
