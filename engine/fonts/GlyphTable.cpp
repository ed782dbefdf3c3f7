/*
 * Asks fonts for the measures of characters and keeps the answers, in pages of 256 up to 0xFFFF
 * and in a map above. GlyphTables chooses the table by style and then by font, so styles that get
 * the same font share one.
 */
#include "engine/fonts/GlyphTable.h"

#include "engine/css/CSSStyle.h"

#include <algorithm>
#include <cmath>

namespace engine {

// Ideographs never reach the font: at size 20 they are 20 wide, 17 above the baseline and 3 below.
GlyphTable::GlyphTable(std::shared_ptr<const MeasuredFont> font, float size, bool isEven)
    : font(std::move(font)), isEven(isEven), ideograph{std::trunc(size), 0.85f * size, 0.15f * size, 0, 0} {}

GlyphMetrics GlyphTable::ask(char32_t character) const {
    if (isInvisible(character)) return {0, 0, 0, 0, 0};
    const char32_t shown = withoutFlags(character);
    GlyphMetrics glyph = isEven ? font->measureEven(shown) : font->measure(shown);
    // Never below 0, or a kept answer could equal Unknown and be asked for again each time.
    glyph.advance = std::max(0.0f, std::trunc(glyph.advance));
    return glyph;
}

const GlyphMetrics& GlyphTable::measure(char32_t character) {
    std::unique_ptr<Page>& page = pages[character >> 8];
    if (!page) page = std::make_unique<Page>();
    return (*page)[character & 0xFF] = ask(character);
}

// The map's entries don't move when it grows, so earlier references hold.
const GlyphMetrics& GlyphTable::measureRare(char32_t character) {
    auto [entry, isNew] = rare.try_emplace(character);
    if (isNew) entry->second = ask(character);
    return entry->second;
}

GlyphTables::Entry& GlyphTables::find(const CSSStyle& style) {
    Entry& entry = byStyle[&style];
    // A style whose size has changed loses all its tables.
    if (entry.size != style.fontSize) entry = {style.fontSize};
    return entry;
}

GlyphTable* GlyphTables::measure(const CSSStyle& style, bool western) {
    std::shared_ptr<const MeasuredFont> font = source.getFont(style, western);
    // The table shares ownership of its font, so this address can't pass to another one.
    std::unique_ptr<GlyphTable>& owned = tables[font.get()];
    if (!owned) owned = std::make_unique<GlyphTable>(font, style.fontSize, areEven);
    return owned.get();
}

GlyphTable& GlyphTables::get(const CSSStyle& style, bool western) {
    GlyphTable*& table = find(style).tables[western];
    if (!table) table = measure(style, western);
    return *table;
}

GlyphTable& GlyphTables::getSmallCapitals(const CSSStyle& style, float size) {
    GlyphTable*& table = find(style).smallCapitals;
    if (table) return *table;
    CSSStyle smaller = style;
    smaller.fontSize = size;
    table = measure(smaller, true);
    return *table;
}

}
