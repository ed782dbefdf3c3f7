/*
 * Opens a font with FreeType and answers how wide its characters are and where their ink lies.
 * Answers are kept in pages of 256 entries that are made on first use, so a width or ink asked for
 * again needs no lock. A font from memory also has a budget of time for slow glyphs, shared with
 * its twins; once it is spent, advances read as missing and glyphs no longer load. Twins are
 * further openings of the same data, each with its own library and lock.
 */
#include "engine/fonts/FontFace.h"

#include "engine/fonts/FontLibrary.h"

#include <algorithm>
#include <bit>
#include <limits>
#include <string_view>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H
#include FT_FONT_FORMATS_H
#include FT_TRUETYPE_TABLES_H

#include <time.h>

namespace engine {

namespace {

// Marks ink that isn't measured yet. clampUnits stops at -32767, so no measured ink can have this
// one's left of -32768.
constexpr GlyphInk UnknownInk{std::numeric_limits<int16_t>::min(), 0, -1, -1};

int16_t clampUnits(FT_Pos value) { return static_cast<int16_t>(std::clamp<FT_Pos>(value, -32767, 32767)); }

// FreeType leaves it out for faces that hold only pictures.
int readUnitsPerEm(FT_Face face) {
    const auto* header = static_cast<const TT_Header*>(FT_Get_Sfnt_Table(face, FT_SFNT_HEAD));
    return face->units_per_EM || !header ? face->units_per_EM : header->Units_Per_EM;
}

double secondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

uint64_t nextId() {
    static std::atomic<uint64_t> next{0};
    return next++;
}

}

// Relaxed stores are enough, since pageOf publishes the page only afterwards.
FontFace::Page::Page() {
    for (auto& advance : advances)
        advance.store(Unknown, std::memory_order_relaxed);
    for (auto& ink : inks)
        ink.store(std::bit_cast<uint64_t>(UnknownInk), std::memory_order_relaxed);
}

std::shared_ptr<const FontFace> FontFace::open(const std::string& path, int index) {
    return openContent(FileContent::ofFile(path), index, false, false, nullptr);
}

std::shared_ptr<const FontFace> FontFace::openMemory(FileContent data, bool bold, bool italic) {
    return openContent(std::move(data), 0, bold, italic, std::make_shared<std::atomic<double>>(0));
}

std::shared_ptr<const FontFace> FontFace::openContent(FileContent data, int index, bool bold, bool italic,
                                                      Seconds lost) {
    auto library = std::make_unique<FontLibrary>();
    FT_Face face = library->open(data.bytes(), index);
    if (!face) return nullptr;
    std::shared_ptr<FontFace> result(new FontFace(std::move(library), face, std::move(data)));
    // The caller can add a style but not take away one that the file declares.
    result->bold_ |= bold;
    result->italic_ |= italic;
    result->lostSeconds = std::move(lost);
    return result;
}

std::shared_ptr<const FontFace> FontFace::twin(size_t number) const {
    Twin& twin = twins.at(number);
    // The first caller opens the twin while others for the same number wait. A failure stays null
    // and isn't tried again.
    std::call_once(twin.opened, [&] {
        twin.face = openContent(data, static_cast<int>(face->face_index), bold_, italic_, lostSeconds);
    });
    return twin.face;
}

// The data member is declared before the library and so is destroyed after it, as FreeType may
// read the bytes until then.
FontFace::FontFace(std::unique_ptr<FontLibrary> library, FT_Face face, FileContent data)
    : data(std::move(data)),
      library(std::move(library)),
      face(face),
      unitsPerEm_(std::max(readUnitsPerEm(face), 1)),
      bold_(face->style_flags & FT_STYLE_FLAG_BOLD),
      italic_(face->style_flags & FT_STYLE_FLAG_ITALIC),
      id_(nextId()) {
    FT_Fixed advance = 0;
    // Glyph 0 is the box for missing characters. Its width stays 0 when it can't be read.
    if (FT_Get_Advance(face, 0, FT_LOAD_NO_SCALE, &advance) == 0)
        missingAdvance = static_cast<int32_t>(advance);
}

FontFace::~FontFace() {
    for (auto& page : pages)
        delete page.load(std::memory_order_relaxed);
}

std::string FontFace::familyName() const { return face->family_name ? face->family_name : ""; }

std::string FontFace::postScriptName() const {
    Locked locked(*this);
    if (locked->num_faces != 1 || std::string_view(FT_Get_Font_Format(locked)) != "TrueType") return {};
    const char* name = FT_Get_Postscript_Name(locked);
    return name ? name : "";
}

std::vector<CharacterRange> FontFace::listCharacters() const {
    std::vector<CharacterRange> ranges;
    Locked locked(*this);
    FT_UInt glyph = 0;
    // FreeType goes through the map in rising order, and glyph 0 ends the walk. Characters 0x41,
    // 0x42, 0x43 and 0x61 give two ranges, 0x41 to 0x43 and 0x61 to 0x61.
    for (FT_ULong next = FT_Get_First_Char(locked, &glyph); glyph != 0;
         next = FT_Get_Next_Char(locked, next, &glyph)) {
        const auto character = static_cast<char32_t>(next);
        if (ranges.empty() || character != ranges.back().last + 1) ranges.push_back({character, character});
        ranges.back().last = character;
    }
    return ranges;
}

bool FontFace::hasPictures() const { return !FT_IS_SCALABLE(face); }

uint32_t FontFace::Locked::findGlyph(char32_t character) const {
    if (character < FirstPicture) return FT_Get_Char_Index(face, character);
    // 0x110005 is glyph 5, but only in a face of pictures.
    return FT_IS_SCALABLE(face) ? 0 : character - FirstPicture;
}

bool FontFace::Locked::load(uint32_t glyph, int32_t flags) const {
    return succeeds([&] { return FT_Load_Glyph(face, glyph, flags); });
}

// The work must bear being run twice: when the first run takes 20 ms or more by the wall clock, a
// second one measures the thread's own time, and only that counts. At 30 ms each, the fourth slow
// glyph brings the total to 0.12, above MostLost, and the font is given up.
bool FontFace::Locked::succeeds(const std::function<int()>& work) const {
    if (font.isGivenUp()) return false;
    if (!font.lostSeconds) return work() == 0;
    FT_Error error = 0;
    const auto secondsFor = [&](clockid_t clock) {
        const double start = secondsOf(clock);
        error = work();
        return secondsOf(clock) - start;
    };
    // A usual letter takes a hundredth of a millisecond. One may be a program of a million steps, though:
    // then it takes as long the next time, unlike one that the system has held up. To ask what this thread
    // alone has used takes as long as some letters.
    constexpr double longest = 0.02;
    double taken = secondsFor(CLOCK_MONOTONIC);
    if (taken >= longest) taken = secondsFor(CLOCK_THREAD_CPUTIME_ID);
    // Twice the limit, so that the font is given up at once.
    if (error == FT_Err_Out_Of_Memory) *font.lostSeconds = 2 * MostLost; // at the library's limit
    if (taken >= longest) *font.lostSeconds += taken;
    return error == 0;
}

FontFace::Page& FontFace::pageOf(char32_t character) const {
    // 0x4E2D is entry 0x2D of page 0x4E. Callers must stay below EndOfPictures.
    auto& slot = pages[character / PageSize];
    Page* page = slot.load(std::memory_order_acquire);
    if (page) return *page;
    auto fresh = std::make_unique<Page>();
    // If another thread was faster, page now points to its page and the fresh one is freed.
    // Otherwise the array owns the fresh one until the destructor.
    if (!slot.compare_exchange_strong(page, fresh.get(), std::memory_order_acq_rel)) return *page;
    return *fresh.release();
}

int32_t FontFace::measureAdvance(char32_t character) const {
    int32_t units = Missing;
    {
        Locked locked(*this);
        FT_Fixed advance = 0;
        const uint32_t glyph = locked.findGlyph(character);
        const auto measure = [&] { return FT_Get_Advance(locked, glyph, FT_LOAD_NO_SCALE, &advance); };
        // Negative widths become 0, because -1 and -2 stand for missing and unknown.
        if (glyph && locked.succeeds(measure)) units = std::max<int32_t>(static_cast<int32_t>(advance), 0);
    }
    pageOf(character).advances[character % PageSize].store(units, std::memory_order_relaxed);
    return units;
}

GlyphInk FontFace::ink(char32_t character) const {
    if (character >= EndOfPictures) return {};
    auto& slot = pageOf(character).inks[character % PageSize];
    auto known = std::bit_cast<GlyphInk>(slot.load(std::memory_order_relaxed));
    if (known != UnknownInk) return known;
    GlyphInk measured = measureInk(character);
    slot.store(std::bit_cast<uint64_t>(measured), std::memory_order_relaxed);
    return measured;
}

GlyphInk FontFace::measureInk(char32_t character) const {
    Locked locked(*this);
    // With 1000 units the top is at 900 and the height is 1100, so a picture reaches 200 below the
    // baseline.
    if (hasPictures()) // pictures, as high as a line's letters
        return {0, clampUnits(unitsPerEm_ * 9 / 10), clampUnits(unitsPerEm_),
                clampUnits(unitsPerEm_ * 11 / 10)};
    if (!locked.load(locked.findGlyph(character), FT_LOAD_NO_SCALE)) return {};
    const FT_Glyph_Metrics& metrics = locked->glyph->metrics;
    return {clampUnits(metrics.horiBearingX), clampUnits(metrics.horiBearingY), clampUnits(metrics.width),
            clampUnits(metrics.height)};
}

}
