#pragma once

#include "engine/draw/FontFace.h"

#include <map>
#include <memory>
#include <shared_mutex>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

// Which of the reader's text fonts a character takes when the book names none.
enum class FontSlot : int { Chinese = 0, Alternative = 1, Latin = 2 };

// A face, and what must be added to it for the wanted weight and slant.
struct Font {
    std::shared_ptr<const FontFace> face;
    int extraWeight = 0; // CSS weight beyond the face's own
    bool slanted = false;

    explicit operator bool() const { return face != nullptr; }
    bool operator==(const Font&) const = default;
};

// Knows the reader's fonts, those installed on the machine and those of the open book, and finds the face
// for a CSS font-family list. It holds no selected font; any thread may ask.
class CZQFontEngine {
public:
    CZQFontEngine();
    ~CZQFontEngine();

    // The name in the font file counts before the given one. Without force a slot's first font stays.
    int registerFontFile(const std::string& name, const std::string& path, FontSlot slot, bool force);
    int setKaiFontFile(const std::string& name, const std::string& path);
    int setHeiFontFile(const std::string& name, const std::string& path);
    int setFangSongFontFile(const std::string& name, const std::string& path);
    // Asked first for characters that a font lacks.
    int setFallbackFontFile(const std::string& name, const std::string& path);

    // Fonts that the open book brings along.
    bool selectBookFont(const std::string& family, const std::string& pathInBook, int weight, int style);
    bool isBookFont(const std::string& family) const;
    void unloadBookFont(const std::string& family, int weight, int style);
    void forgetBookFonts();

    // True when a family of the list matched, false when the slot's default answers.
    bool resolveFamily(const std::vector<std::string>& families, std::string& fontName, FontSlot slot) const;
    std::string mapChineseFamily(const std::string& family) const;
    // The lowest bit of the style means italic.
    Font selectFont(const std::vector<std::string>& families, FontSlot slot, int weight, int style);
    // The face to take for a character: the font's own, or one that has it.
    std::shared_ptr<const FontFace> faceFor(const Font& font, char32_t character);

private:
    struct Implementation;
    std::unique_ptr<Implementation> self;
};

}
