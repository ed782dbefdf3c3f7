/*
 * Reads glyph metrics from a font and keeps them in pages of 256 characters or, for rare ones, in
 * a map; both ways go through ask(), which gives invisible characters no size at all.
 */
#include "engine/layout/GlyphTable.h"

#include <algorithm>
#include <cmath>

namespace engine {

GlyphTable::GlyphTable(std::shared_ptr<const MeasuredFont> font, float size)
    : font(std::move(font)), ideograph{std::trunc(size), 0.85f * size, 0.15f * size, 0, 0} {}

GlyphMetrics GlyphTable::ask(char32_t character) const {
    if (isInvisible(character)) return {0, 0, 0, 0, 0};
    character = withoutFlags(character);
    return {std::max(0.0f, std::trunc(font->getAdvance(character))), font->getAscent(character),
            font->getDescent(character), font->getLeftBlank(character), font->getRightBlank(character)};
}

const GlyphMetrics& GlyphTable::measure(char32_t character) {
    std::unique_ptr<Page>& page = pages[character >> 8];
    if (!page) page = std::make_unique<Page>();
    // Asks the font anew at each call and overwrites the slot: U+4E2D goes to page 0x4E, slot
    // 0x2D.
    return (*page)[character & 0xFF] = ask(character);
}

const GlyphMetrics& GlyphTable::measureRare(char32_t character) {
    auto [entry, isNew] = rare.try_emplace(character);
    if (isNew) entry->second = ask(character);
    return entry->second;
}

}
