#include "engine/fonts/FontLibrary.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H

#include <cstdlib>

namespace engine {

namespace {
constexpr long largestBlock = 64 << 20; // in bytes; a letter may be a picture that claims any size
}

FontLibrary::FontLibrary() : memory(std::make_unique<FT_MemoryRec_>()) {
    memory->user = &left;
    memory->alloc = [](FT_Memory self, long size) -> void* {
        long& blocks = static_cast<Limits*>(self->user)->blocks;
        if (blocks == 0 || size > largestBlock) return nullptr;
        void* const block = std::malloc(static_cast<std::size_t>(size));
        if (block) --blocks;
        return block;
    };
    memory->free = [](FT_Memory self, void* block) {
        ++static_cast<Limits*>(self->user)->blocks;
        std::free(block);
    };
    memory->realloc = [](FT_Memory self, long, long size, void* list) {
        const long most = static_cast<Limits*>(self->user)->longestList;
        return size > most ? nullptr : std::realloc(list, static_cast<std::size_t>(size));
    };
    if (FT_New_Library(memory.get(), &library) != 0) return;
    FT_Add_Default_Modules(library);
    // Letters of old screens, which no book shows. Such a file may be packed, and is unpacked for each
    // letter.
    for (const char* kind : {"pcf", "bdf", "winfonts"})
        FT_Remove_Module(library, FT_Get_Module(library, kind));
    FT_Set_Default_Properties(library);
}

FontLibrary::~FontLibrary() { FT_Done_Library(library); }

FT_Face FontLibrary::open(std::string_view data, int index) {
    FT_Face face = nullptr;
    auto bytes = reinterpret_cast<const FT_Byte*>(data.data());
    if (FT_New_Memory_Face(library, bytes, static_cast<FT_Long>(data.size()), index, &face) != 0)
        return nullptr;
    // A letter may be made of letters that are made of letters: their list would grow for minutes, or take
    // long to search when each stands in another. Usual letters need ten blocks.
    left = {1 << 20, 1000};
    if (FT_Select_Charmap(face, FT_ENCODING_UNICODE) == 0) return face;
    FT_Done_Face(face);
    return nullptr;
}

}
