#pragma once

#include "engine/fonts/InstalledFonts.h"

#include <array>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

// Which of the reader's text fonts a character takes when the book names none.
enum class FontSlot : int { Chinese = 0, Alternative = 1, Latin = 2 };

// Without a file it is the installed font of that name.
struct NamedFont {
    std::string name;
    FontFile file;
};

// What each font name stands for: names that the reader registered, Chinese names, the generic families.
class FontRegistry {
public:
    // The name in the font file counts before the given one. Without force a slot's first font stays.
    void add(const std::string& name, const std::string& path, FontSlot slot, bool force);
    void setKai(const std::string& name, const std::string& path) { setFamily(kai, name, path); }
    void setHei(const std::string& name, const std::string& path) { setFamily(hei, name, path); }
    void setFangSong(const std::string& name, const std::string& path) { setFamily(fangSong, name, path); }

    using IsBookFont = std::function<bool(const std::string&)>;
    // The first family that is known, else the slot's default. A book font has no file.
    NamedFont resolve(const std::vector<std::string>& families, FontSlot slot,
                      const IsBookFont& isBookFont) const;
    NamedFont defaultFont(FontSlot slot) const;
    std::string mapChineseFamily(const std::string& family) const;

private:
    static void setFamily(NamedFont& family, const std::string& name, const std::string& path);
    const NamedFont* findRegistered(const std::string& name) const;
    NamedFont orChosen(const NamedFont& font, const char* installed) const;
    void fillFamilies(const NamedFont& font, bool force);
    void fillSlot(const NamedFont& font, FontSlot slot, bool force);

    std::unordered_map<std::string, NamedFont> registered; // by name in lower case
    std::array<NamedFont, 3> slotFonts;
    NamedFont kai, serif, hei, sansSerif, fangSong, monospace;
    std::string kaiName, fangSongName; // what the Chinese names for these styles stand for
};

}
