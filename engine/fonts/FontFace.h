#pragma once

#include "engine/files/FileContent.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

struct FT_FaceRec_;

namespace engine {

class FontLibrary;

// Where a glyph's ink lies, in font units; y grows upwards from the baseline.
struct GlyphInk {
    int16_t left = 0;
    int16_t top = 0;
    int16_t width = 0;
    int16_t height = 0;
    bool operator==(const GlyphInk&) const = default;
};

struct CharacterRange {
    char32_t first;
    char32_t last;
};

// One opened font file. Any thread may ask; what was measured once is answered without a lock.
class FontFace {
public:
    // Behind all characters, a font of pictures such as emoji has its glyphs by their numbers.
    static constexpr char32_t FirstPicture = 0x110000, EndOfPictures = FirstPicture + 0x10000;

    // Null when the file is no font with a Unicode character map.
    static std::shared_ptr<const FontFace> open(const std::string& path, int index = 0);
    // The book may call a font bold or italic that doesn't say so itself.
    static std::shared_ptr<const FontFace> openMemory(FileContent data, bool bold, bool italic);
    ~FontFace();
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;

    // In their order.
    std::vector<CharacterRange> listCharacters() const;
    bool has(char32_t character) const { return advanceUnits(character) != Missing; }
    // In font units. A character that the face lacks is as wide as its "missing" box.
    int advance(char32_t character) const {
        int32_t units = advanceUnits(character);
        return units == Missing ? missingAdvance : units;
    }
    GlyphInk ink(char32_t character) const;
    int unitsPerEm() const { return unitsPerEm_; }
    bool isBold() const { return bold_; }
    bool isItalic() const { return italic_; }
    uint64_t id() const { return id_; }
    bool hasPictures() const;
    std::string_view content() const { return data.bytes(); }
    std::string familyName() const;
    // Only single TrueType fonts are known by it; others go by the name that they are registered under.
    std::string postScriptName() const;

    // The same font opened once more, for another thread to draw glyphs with meanwhile; null when that fails.
    static constexpr size_t TwinCount = 3;
    std::shared_ptr<const FontFace> twin(size_t number) const;

    // The FreeType face for as long as the object lives; no other thread can use it meanwhile.
    class Locked {
    public:
        explicit Locked(const FontFace& font) : lock(font.mutex), font(font), face(font.face) {}
        FT_FaceRec_* operator->() const { return face; }
        operator FT_FaceRec_*() const { return face; }
        // 0 when the face lacks the character.
        uint32_t findGlyph(char32_t character) const;
        // False when it can't be loaded. The flags are FreeType's.
        bool load(uint32_t glyph, int32_t flags) const;
        // The same for other work of FreeType's on one letter, which answers its error.
        bool succeeds(const std::function<int()>& work) const;

    private:
        std::lock_guard<std::mutex> lock;
        const FontFace& font;
        FT_FaceRec_* face;
    };

private:
    static constexpr int32_t Missing = -1;
    static constexpr int32_t Unknown = -2;
    static constexpr int PageSize = 256;
    static constexpr int PageCount = EndOfPictures / PageSize;
    static constexpr double MostLost = 0.1;

    struct Page {
        std::array<std::atomic<int32_t>, PageSize> advances;
        std::array<std::atomic<uint64_t>, PageSize> inks;
        Page();
    };

    struct Twin {
        std::once_flag opened;
        std::shared_ptr<const FontFace> face;
    };

    using Seconds = std::shared_ptr<std::atomic<double>>;

    static std::shared_ptr<const FontFace> openContent(FileContent data, int index, bool bold, bool italic,
                                                       Seconds lost);
    FontFace(std::unique_ptr<FontLibrary> library, FT_FaceRec_* face, FileContent data);
    Page& pageOf(char32_t character) const;
    // Text shows in another font then.
    bool isGivenUp() const { return lostSeconds && lostSeconds->load(std::memory_order_relaxed) > MostLost; }
    int32_t advanceUnits(char32_t character) const {
        if (character >= EndOfPictures || isGivenUp()) return Missing;
        Page* page = pages[character / PageSize].load(std::memory_order_acquire);
        int32_t units = page ? page->advances[character % PageSize].load(std::memory_order_relaxed) : Unknown;
        return units != Unknown ? units : measureAdvance(character);
    }
    int32_t measureAdvance(char32_t character) const;
    GlyphInk measureInk(char32_t character) const;

    mutable std::mutex mutex;
    FileContent data;
    std::unique_ptr<FontLibrary> library;
    FT_FaceRec_* face;
    int unitsPerEm_ = 1000;
    bool bold_ = false;
    bool italic_ = false;
    uint64_t id_;
    int32_t missingAdvance = 0;
    // With letters that take far longer than any usual one. Only a book's font has it, and shares it with its
    // twins.
    Seconds lostSeconds;
    mutable std::array<std::atomic<Page*>, PageCount> pages{};
    mutable std::array<Twin, TwinCount> twins;
};

}
