#pragma once

#include "engine/fonts/GlyphLoader.h"

#include <list>
#include <memory>
#include <string_view>
#include <vector>

namespace engine {

// Keeps the pictures of drawn glyphs: a sheet for each font, size and transform. Belongs to one thread at a
// time.
class GlyphCache {
public:
    explicit GlyphCache(size_t capacity = 24 << 20) : capacity(capacity) {}

    // Null when it isn't kept. Answers are valid until the next call.
    const GlyphImage* find(const Font& font, char32_t character, float size, const TransformMatrix& matrix);
    const GlyphImage& add(const Font& font, char32_t character, float size, const TransformMatrix& matrix);
    // Upright ones that aren't kept yet; faster than one by one.
    void addAll(const Font& font, std::u32string_view characters, float size);
    void clear();

private:
    struct Key {
        uint64_t face; // its id: the pictures don't keep a font alive
        int extraWeight;
        bool isSlanted;
        float size;
        float a, b, c, d;
        bool operator==(const Key&) const = default;
    };
    struct Slot {
        GlyphImage image;
        bool isDrawn = false;
    };
    static constexpr int PageSize = 64;
    struct Sheet {
        Key key;
        std::vector<std::unique_ptr<Slot[]>> pages;
        size_t bytes = 0;
    };

    static Key keyOf(const Font& font, float size, const TransformMatrix& matrix);
    const GlyphImage& keep(Sheet& sheet, char32_t character, GlyphImage image);
    Sheet& sheetFor(const Key& key);
    void makeRoom();

    std::list<Sheet> sheets; // the latest used first
    size_t capacity;
    size_t used = 0;
};

}
