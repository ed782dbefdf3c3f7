#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>

struct FT_FaceRec_;

namespace engine {

// Where a glyph's ink lies, in font units; y grows upwards from the baseline.
struct GlyphInk {
    int16_t left = 0;
    int16_t top = 0;
    int16_t width = 0;
    int16_t height = 0;
};

// One opened font file. Any thread may ask; what was measured once is answered without a lock.
class FontFace {
public:
    // Null when the file is no font with a Unicode character map.
    static std::shared_ptr<FontFace> open(const std::string& path, int index = 0);
    static std::shared_ptr<FontFace> openMemory(std::string data);
    ~FontFace();
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;

    bool has(char32_t character) const { return advanceUnits(character) != Missing; }
    // In em. A character that the face lacks is measured as its "missing" box.
    float advance(char32_t character) const;
    GlyphInk ink(char32_t character) const;
    int unitsPerEm() const { return unitsPerEm_; }
    bool isBold() const { return bold_; }
    bool isItalic() const { return italic_; }
    uint64_t id() const { return id_; }

    // The FreeType face for as long as the object lives; no other thread can use it meanwhile.
    class Locked {
    public:
        explicit Locked(const FontFace& face) : lock(face.mutex), face(face.face) {}
        FT_FaceRec_* operator->() const { return face; }
        operator FT_FaceRec_*() const { return face; }

    private:
        std::lock_guard<std::mutex> lock;
        FT_FaceRec_* face;
    };

private:
    static constexpr int32_t Missing = -1;
    static constexpr int32_t Unknown = -2;
    static constexpr int PageSize = 256;
    static constexpr int PageCount = 0x110000 / PageSize;

    struct Page {
        std::array<std::atomic<int32_t>, PageSize> advances;
        std::array<std::atomic<uint64_t>, PageSize> inks;
        Page();
    };

    FontFace(FT_FaceRec_* face, std::string data);
    static std::shared_ptr<FontFace> adopt(FT_FaceRec_* face, std::string data);
    Page& pageOf(char32_t character) const;
    int32_t advanceUnits(char32_t character) const;
    int32_t measureAdvance(char32_t character) const;
    GlyphInk measureInk(char32_t character) const;

    mutable std::mutex mutex;
    FT_FaceRec_* face;
    std::string data;
    int unitsPerEm_ = 1000;
    bool bold_ = false;
    bool italic_ = false;
    uint64_t id_;
    float missingAdvance = 0;
    mutable std::array<std::atomic<Page*>, PageCount> pages{};
};

}
