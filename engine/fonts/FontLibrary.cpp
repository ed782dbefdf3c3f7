#include "engine/fonts/FontLibrary.h"

#include <ft2build.h>
#include FT_FREETYPE_H

namespace engine {

FontLibrary::FontLibrary() { FT_Init_FreeType(&library); }

FontLibrary::~FontLibrary() { FT_Done_FreeType(library); }

FT_Face FontLibrary::open(std::string_view data, int index) {
    FT_Face face = nullptr;
    auto bytes = reinterpret_cast<const FT_Byte*>(data.data());
    if (FT_New_Memory_Face(library, bytes, static_cast<FT_Long>(data.size()), index, &face) != 0)
        return nullptr;
    if (FT_Select_Charmap(face, FT_ENCODING_UNICODE) == 0) return face;
    FT_Done_Face(face);
    return nullptr;
}

}
