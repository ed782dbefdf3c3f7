#pragma once

#include "engine/base/Geometry.h"

#include <string>

namespace engine {

class CZQFontEngine;
class GlyphCache;
class IZQOutputSystem;
class PictureStore;

// What a drawing needs to come out somewhere.
struct DrawingTarget {
    IZQOutputSystem& output;
    CZQFontEngine& fonts;
    GlyphCache& glyphs;
    PictureStore& pictures;
    TransformMatrix transform; // the output's
};

// A file with a drawing is read like a page of its own, which is then drawn into the rectangle. Nothing when
// it can't be read.
void drawDrawingFile(const DrawingTarget& target, const std::string& path, const Rect& rect);

}
