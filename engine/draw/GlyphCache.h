#pragma once

#include "engine/draw/GlyphLoader.h"

#include <list>
#include <memory>
#include <vector>

namespace engine {

// Keeps the pictures of drawn glyphs: a sheet for each font, size and transform. Belongs to one thread at a
// time.
class GlyphCache {
public:
    explicit GlyphCache(size_t capacity = 24 << 20) : capacity(capacity) {}

    // Valid until the next call.
    const GlyphImage& find(const Font& font, char32_t character, float size, const TransformMatrix& matrix);
    void clear();
    size_t usedBytes() const { return used; }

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

    Sheet& sheetFor(const Key& key);
    void makeRoom();

    std::list<Sheet> sheets; // the latest used first
    size_t capacity;
    size_t used = 0;
};

}
