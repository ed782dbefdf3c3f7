/*
 * Opens and closes FreeType faces under one mutex, since FreeType lets no two threads do so with
 * the same library at once. A face without a Unicode map is closed again straight away.
 */
#include "engine/draw/FontLibrary.h"

#include <ft2build.h>
#include FT_FREETYPE_H

namespace engine {

std::shared_ptr<FontLibrary> FontLibrary::shared() {
    static const auto library = std::make_shared<FontLibrary>();
    return library;
}

FontLibrary::FontLibrary() { FT_Init_FreeType(&library); }

FontLibrary::~FontLibrary() { FT_Done_FreeType(library); }

FT_Face FontLibrary::open(const std::string& path, int index) {
    std::lock_guard lock(mutex);
    FT_Face face = nullptr;
    if (FT_New_Face(library, path.c_str(), index, &face) != 0) return nullptr;
    return withUnicodeMap(face);
}

FT_Face FontLibrary::openMemory(const std::string& data) {
    std::lock_guard lock(mutex);
    FT_Face face = nullptr;
    auto bytes = reinterpret_cast<const FT_Byte*>(data.data());
    if (FT_New_Memory_Face(library, bytes, static_cast<FT_Long>(data.size()), 0, &face) != 0) return nullptr;
    return withUnicodeMap(face);
}

void FontLibrary::close(FT_Face face) {
    std::lock_guard lock(mutex);
    FT_Done_Face(face);
}

// Runs with the caller's lock held, so it calls FT_Done_Face itself: close() would lock the same
// mutex a second time.
FT_Face FontLibrary::withUnicodeMap(FT_Face face) {
    if (FT_Select_Charmap(face, FT_ENCODING_UNICODE) == 0) return face;
    FT_Done_Face(face);
    return nullptr;
}

}
