#pragma once

#include "engine/fonts/FontFace.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {

// A face for text of a wanted weight and slant; what the face itself doesn't have is put on when it is drawn.
struct Font {
    std::shared_ptr<const FontFace> face;
    int weight = 400;
    bool italic = false;
    // That the style asks for: others of them may have what the face lacks.
    std::shared_ptr<const std::vector<std::string>> families = nullptr;

    int extraWeight() const { return face->isBold() ? 0 : weight - 400; }
    bool isSlanted() const { return italic && !face->isItalic(); }
    explicit operator bool() const { return face != nullptr; }
    // Whether both draw alike.
    bool operator==(const Font& other) const {
        return face == other.face && weight == other.weight && italic == other.italic;
    }
};

}
