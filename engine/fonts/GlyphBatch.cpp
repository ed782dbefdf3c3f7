#include "engine/fonts/GlyphBatch.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <thread>

namespace engine {

namespace {

// Fewer are not worth starting a thread.
constexpr size_t FewestGlyphsForThread = 8;

size_t countThreads(size_t glyphs) {
    static const size_t cores = std::thread::hardware_concurrency();
    return std::min({glyphs / FewestGlyphsForThread, cores, FontFace::TwinCount + 1});
}

}

std::vector<GlyphImage> renderGlyphs(const Font& font, std::u32string_view characters, float size) {
    std::vector<GlyphImage> images(characters.size());
    std::atomic<size_t> next = 0;
    auto renderWith = [&](const Font& own) {
        for (size_t i = next++; i < characters.size(); i = next++)
            images[i] = renderGlyph(own, characters[i], size, {});
    };
    auto help = [&](size_t twin) {
        if (next >= characters.size()) return;
        if (auto face = font.face->twin(twin)) renderWith({face, font.weight, font.italic});
    };
    std::vector<std::future<void>> helpers;
    for (size_t twin = 0; twin + 1 < countThreads(characters.size()); twin++)
        helpers.push_back(std::async(help, twin));
    renderWith(font);
    for (auto& helper : helpers)
        helper.get();
    return images;
}

}
