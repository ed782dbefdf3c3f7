/*
 * Finds or renders glyph pictures, kept in pages of slots within sheets. A find moves its sheet to
 * the front of the list, so the longest unused sheets go first when memory runs over the capacity.
 * Room is made before a sheet is chosen, not after rendering, so the picture just returned isn't
 * dropped.
 */
#include "engine/draw/GlyphCache.h"

#include <algorithm>

namespace engine {

const GlyphImage& GlyphCache::find(const Font& font, char32_t character, float size,
                                   const TransformMatrix& matrix) {
    static const GlyphImage nothing;
    if (!font || character >= 0x110000) return nothing;
    Sheet& sheet = sheetFor({font.face->id(), font.extraWeight(), font.isSlanted(), size, matrix.a, matrix.b,
                             matrix.c, matrix.d});
    // U+4E2D, 20013, lies in page 312, slot 45.
    size_t page = character / PageSize;
    if (page >= sheet.pages.size()) sheet.pages.resize(page + 1);
    if (!sheet.pages[page]) sheet.pages[page] = std::make_unique<Slot[]>(PageSize);
    Slot& slot = sheet.pages[page][character % PageSize];
    if (slot.isDrawn) return slot.image;

    slot.image = renderGlyph(font, character, size, matrix);
    // Set for empty pictures too, or they would be rendered at each call.
    slot.isDrawn = true;
    size_t bytes = sizeof(Slot) + slot.image.octets.capacity() * sizeof(GlyphOctet);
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
