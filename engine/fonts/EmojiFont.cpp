/*
 * Finds the picture for an emoji at the start of a text. HarfBuzz shapes the characters with the
 * face's own tables, and a sequence that comes out as one glyph counts as a picture. Answers, also
 * negative ones, are remembered behind a shared mutex, and the HarfBuzz font is frozen after
 * construction.
 */
#include "engine/fonts/EmojiFont.h"

#include <mutex>

#include <harfbuzz/hb.h>

namespace engine {

void EmojiFont::Destroyer::operator()(hb_font_t* font) const { hb_font_destroy(font); }

std::unique_ptr<EmojiFont> EmojiFont::open(std::shared_ptr<const FontFace> face) {
    if (!face || !face->hasPictures()) return nullptr;
    return std::unique_ptr<EmojiFont>(new EmojiFont(std::move(face)));
}

EmojiFont::EmojiFont(std::shared_ptr<const FontFace> pictures) : face(std::move(pictures)) {
    const std::string_view data = face->content();
    // The blob refers to the face's bytes without a copy, so the face member has to keep them
    // alive as long as the font.
    hb_blob_t* const blob = hb_blob_create(data.data(), static_cast<unsigned>(data.size()),
                                           HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* const tables = hb_face_create(blob, 0);
    shaped.reset(hb_font_create(tables));
    hb_face_destroy(tables);
    hb_blob_destroy(blob);
    hb_font_make_immutable(shaped.get()); // for all threads
}

JoinedCharacters EmojiFont::find(std::u32string_view text) {
    const WrittenEmoji written = readEmoji(text);
    for (const size_t length : {written.length, written.first})
        if (const char32_t picture = length > 0 ? findPicture(text.substr(0, length)) : 0)
            return {picture, length};
    return {};
}

char32_t EmojiFont::findPicture(std::u32string_view written) {
    constexpr size_t most = 10000; // a book can join signs as it likes
    const std::u32string key(written);
    {
        const std::shared_lock lock(mutex);
        if (const auto found = known.find(key); found != known.end()) return found->second;
    }
    // Shaped without the lock: two threads may do the same work, but their answers are equal and
    // emplace keeps the first.
    const char32_t picture = shape(written);
    const std::unique_lock lock(mutex);
    if (known.size() >= most) known.clear();
    known.emplace(key, picture);
    return picture;
}

// 0 when it takes several glyphs.
char32_t EmojiFont::shape(std::u32string_view written) const {
    const std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer(hb_buffer_create(),
                                                                            hb_buffer_destroy);
    const int length = static_cast<int>(written.size());
    hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const uint32_t*>(written.data()), length, 0, length);
    hb_buffer_guess_segment_properties(buffer.get());
    // Joiners and variation selectors could otherwise stay as glyphs and spoil the count of one.
    hb_buffer_set_flags(buffer.get(), HB_BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES);
    hb_shape(shaped.get(), buffer.get(), nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* const glyphs = hb_buffer_get_glyph_infos(buffer.get(), &count);
    // After shaping, codepoint is a glyph number, and 0 is the missing glyph. Glyph 5 becomes
    // 0x110005, which findGlyph in FontFace turns back into 5.
    return count == 1 && glyphs->codepoint != 0 ? FontFace::FirstPicture + glyphs->codepoint : 0;
}

}
