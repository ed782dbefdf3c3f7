#pragma once

#include "engine/fonts/FontSource.h"
#include "engine/text/Characters.h"

#include <array>
#include <memory>
#include <unordered_map>

namespace engine {

// Keeps each answer of a font, so that measuring a character again is one look into a flat table.
class GlyphTable {
public:
    GlyphTable(std::shared_ptr<const MeasuredFont> font, float size, bool isEven);

    // Answers stay where they are as long as the table lives.
    const GlyphMetrics& operator[](char32_t character) {
        if (isCJKIdeograph(character)) return ideograph;
        if (character > 0xFFFF) return measureRare(character);
        Page* page = pages[character >> 8].get();
        if (!page) return measure(character);
        GlyphMetrics& glyph = (*page)[character & 0xFF];
        return glyph.advance == GlyphMetrics::Unknown ? measure(character) : glyph;
    }

private:
    using Page = std::array<GlyphMetrics, 256>;

    const GlyphMetrics& measure(char32_t character);
    const GlyphMetrics& measureRare(char32_t character);
    GlyphMetrics ask(char32_t character) const;

    std::shared_ptr<const MeasuredFont> font;
    const bool isEven;
    GlyphMetrics ideograph;
    std::array<std::unique_ptr<Page>, 256> pages;
    std::unordered_map<char32_t, GlyphMetrics> rare;
};

// Those of the styles of one layout.
class GlyphTables {
public:
    // Even ones have all letters equally high.
    explicit GlyphTables(FontSource& source, bool areEven = false) : source(source), areEven(areEven) {}
    GlyphTable& get(const CSSStyle& style, bool western);
    // They are smaller than the style's other letters.
    GlyphTable& getSmallCapitals(const CSSStyle& style, float size);
    JoinedCharacters findJoined(std::u32string_view text) { return source.findJoined(text); }

private:
    struct Entry {
        float size = -1;
        GlyphTable* tables[2] = {};
        GlyphTable* smallCapitals = nullptr;
    };
    Entry& find(const CSSStyle& style);
    GlyphTable* measure(const CSSStyle& style, bool western);

    FontSource& source;
    const bool areEven;
    std::unordered_map<const CSSStyle*, Entry> byStyle;
    std::unordered_map<const MeasuredFont*, std::unique_ptr<GlyphTable>> tables;
};

}
