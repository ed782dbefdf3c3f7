/*
 * Looks up glyph pictures, draws those that are missing and keeps them in sheets, each split into
 * pages of 64 slots that are made when a character first falls into them. Both finding and adding
 * go through sheetFor, which brings the wanted sheet to the front of the list and may drop others
 * from its end. A picture handed out can therefore be gone after the next call.
 */
#include "engine/fonts/GlyphCache.h"

#include "engine/fonts/GlyphBatch.h"

#include <algorithm>

namespace engine {

const GlyphImage* GlyphCache::find(const Font& font, char32_t character, float size,
                                   const TransformMatrix& matrix) {
    const Sheet& sheet = sheetFor(keyOf(font, size, matrix));
    size_t page = character / PageSize;
    // Character 0x4E2D is 20013, so it lies in page 312, slot 45.
    if (page >= sheet.pages.size() || !sheet.pages[page]) return nullptr;
    const Slot& slot = sheet.pages[page][character % PageSize];
    // An empty picture is an answer too: the flag keeps a glyph that couldn't be drawn from being
    // tried again.
    return slot.isDrawn ? &slot.image : nullptr;
}

const GlyphImage& GlyphCache::add(const Font& font, char32_t character, float size,
                                  const TransformMatrix& matrix) {
    if (const GlyphImage* known = find(font, character, size, matrix)) return *known;
    return keep(sheetFor(keyOf(font, size, matrix)), character, renderGlyph(font, character, size, matrix));
}

void GlyphCache::addAll(const Font& font, std::u32string_view characters, float size) {
    std::vector<GlyphImage> images = renderGlyphs(font, characters, size);
    Sheet& sheet = sheetFor(keyOf(font, size, {}));
    // keep never drops a sheet, so the reference holds for the whole loop even if the capacity is
    // passed meanwhile.
    for (size_t i = 0; i < characters.size(); i++)
        keep(sheet, characters[i], std::move(images[i]));
}

GlyphCache::Key GlyphCache::keyOf(const Font& font, float size, const TransformMatrix& matrix) {
    return {font.face->id(), font.extraWeight(), font.isSlanted(), size,
            matrix.a,        matrix.b,           matrix.c,         matrix.d};
}

const GlyphImage& GlyphCache::keep(Sheet& sheet, char32_t character, GlyphImage image) {
    size_t page = character / PageSize;
    size_t bytes = 0;
    if (page >= sheet.pages.size()) {
        bytes += (page + 1 - sheet.pages.size()) * sizeof(sheet.pages[0]);
        sheet.pages.resize(page + 1);
    }
    if (!sheet.pages[page]) {
        bytes += PageSize * sizeof(Slot);
        sheet.pages[page] = std::make_unique<Slot[]>(PageSize);
    }
    Slot& slot = sheet.pages[page][character % PageSize];
    slot = {std::move(image), true};
    bytes += slot.image.octets.capacity() * sizeof(GlyphOctet) + slot.image.pixels.capacity() * 4;
    sheet.bytes += bytes;
    used += bytes;
    return slot.image;
}

GlyphCache::Sheet& GlyphCache::sheetFor(const Key& key) {
    if (!sheets.empty() && sheets.front().key == key && used <= capacity) return sheets.front();
    makeRoom();
    auto found = std::ranges::find(sheets, key, &Sheet::key);
    if (found == sheets.end())
        sheets.push_front({key, {}, 0});
    else
        sheets.splice(sheets.begin(), sheets, found);
    return sheets.front();
}

void GlyphCache::makeRoom() {
    // Whole sheets go, the longest unused first. One that is too big by itself goes as well, and
    // sheetFor then begins it anew.
    while (used > capacity && !sheets.empty()) {
        used -= sheets.back().bytes;
        sheets.pop_back();
    }
}

void GlyphCache::clear() {
    sheets.clear();
    used = 0;
}

}
