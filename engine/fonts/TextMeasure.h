#pragma once

#include "engine/fonts/FontFace.h"
#include "engine/fonts/FontSource.h"

namespace engine {

float getAdvance(const FontFace& face, char32_t character, float size);
// The blank half of a Chinese punctuation mark, in whole pixels; 0 for other characters.
float getLeftBlank(const FontFace& face, char32_t character, float size);
float getRightBlank(const FontFace& face, char32_t character, float size);
GlyphMetrics measure(const FontFace& face, char32_t character, float size);
// As high as most letters, whatever its ink.
GlyphMetrics measureEven(const FontFace& face, char32_t character, float size);

}
