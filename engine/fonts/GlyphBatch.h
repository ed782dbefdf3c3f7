#pragma once

#include "engine/fonts/GlyphLoader.h"

#include <string_view>
#include <vector>

namespace engine {

// The upright pictures of many glyphs, in the characters' order. A Chinese glyph takes as long as forty that
// are only copied to the page, so several threads share the work; all have ended when the call does.
std::vector<GlyphImage> renderGlyphs(const Font& font, std::u32string_view characters, float size);

}
