#pragma once

#include "engine/fonts/BookFont.h"
#include "engine/fonts/EmojiFont.h"
#include "engine/fonts/Font.h"
#include "engine/fonts/FontRegistry.h"

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <shared_mutex>
#include <string>
#include <tuple>
#include <unordered_map>
#include <vector>

namespace engine {

// Knows the reader's fonts, those installed on the machine and those of the open book, and finds the face
// for a CSS font-family list. It holds no selected font; any thread may ask.
class CZQFontEngine {
public:
    void registerFontFile(const std::string& name, const std::string& path, FontSlot slot, bool force);
    void setKaiFontFile(const std::string& name, const std::string& path);
    void setHeiFontFile(const std::string& name, const std::string& path);
    void setFangSongFontFile(const std::string& name, const std::string& path);
    // Asked first for characters that a font lacks.
    void setFallbackFontFile(const std::string& path);

    // Fonts of the same path share what was read.
    void addBookFont(const std::string& family, int weight, int style, BookFontFile::Read read,
                     const std::string& path = {});
    bool isBookFont(const std::string& family) const;
    void unloadBookFont(const std::string& family, int weight, int style);
    void forgetBookFonts();

    // The lowest bit of the style means italic. Empty only on a machine without fonts.
    Font selectFont(const std::vector<std::string>& families, FontSlot slot, int weight, int style);
    // The same font, or another one when its face lacks the character.
    Font fontFor(const Font& font, char32_t character);
    // Those that the text begins with. What they show is measured and drawn as any character.
    JoinedCharacters findJoined(std::u32string_view text);

private:
    using Face = std::shared_ptr<const FontFace>;
    struct ByOrigin {
        bool operator()(const Font& a, const Font& b) const {
            return std::tie(a.face, a.families, a.weight, a.italic) <
                   std::tie(b.face, b.families, b.weight, b.italic);
        }
    };

    template <class Change>
    void change(const Change& change);
    Font findFont(const std::vector<std::string>& families, FontSlot slot, int weight, int style);
    std::shared_ptr<BookFont> findBookFont(const std::string& family, int weight, int style) const;
    Face faceWithCharacter(const Font& font, char32_t character);
    Face namedFaceWithCharacter(const Font& font, char32_t character);
    Face usualFaceWithCharacter(const Font& font, char32_t character);
    Face bookFaceWithCharacter(char32_t character);
    Face faceWithBox(const Font& font, char32_t character);
    Face openFont(const NamedFont& font, int weight, bool italic);
    Face openFile(const FontFile& file);
    EmojiFont* getEmojiFont();

    mutable std::shared_mutex mutex;
    FontRegistry registry;
    std::vector<std::shared_ptr<BookFont>> bookFonts;
    // That were read so far, to use them or only to look into them.
    using ByteCount = std::shared_ptr<std::atomic<size_t>>;
    const ByteCount bookFontBytes = std::make_shared<std::atomic<size_t>>(0);
    const ByteCount bytesLookedInto = std::make_shared<std::atomic<size_t>>(0);
    Face fallback;
    std::unordered_map<std::string, Face> openFaces;
    // Answers given before; any change of the fonts empties them.
    std::unordered_map<std::string, Font> selections;
    std::map<Font, std::unordered_map<char32_t, Face>, ByOrigin> substitutes;
    uint64_t changes = 0;
    std::once_flag openedEmoji;
    std::unique_ptr<EmojiFont> emoji;
};

}
