#pragma once

#include "engine/base/Geometry.h"
#include "engine/canvas/GlyphImage.h"
#include "engine/fonts/Font.h"

namespace engine {

class IZQOutputPath;

// The matrix turns and stretches the glyph; where it moves to counts only for the outline.
GlyphImage renderGlyph(const Font& font, char32_t character, float size, const TransformMatrix& matrix);
void addGlyphOutline(const Font& font, char32_t character, float size, const TransformMatrix& matrix,
                     IZQOutputPath& path);

}
