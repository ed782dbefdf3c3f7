/*
 * Decides which font a list of family names stands for. add registers a font file under its name
 * and lets it fill the reader's slots and the generic families. resolve goes through a style's
 * families and falls back from named fonts to generic ones, then to the slot's font, and at last
 * to the bare name of an installed font. An empty name or file marks a place that nothing has
 * filled yet.
 */
#include "engine/fonts/FontRegistry.h"

#include "engine/fonts/FontFace.h"

#include <algorithm>

namespace engine {

namespace {

constexpr char InstalledSerif[] = "Noto Serif";
constexpr char InstalledSansSerif[] = "Noto Sans";
constexpr char InstalledChineseSerif[] = "Noto Serif CJK SC";
constexpr char InstalledChineseSansSerif[] = "Noto Sans CJK SC";
constexpr char InstalledMonospace[] = "Noto Sans Mono CJK SC";

std::string lowerCase(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

// A collection holds one face for each region or style: the one of that name, else the simplified Chinese
// one.
int faceIndexOf(const std::string& path, const std::string& name) {
    // Index 0 also stands when nothing matches or the file doesn't open. In a file with TC, SC and
    // KR faces in this order, the KR family's full name gives 2 and an unknown name gives 1.
    int simplified = 0;
    for (int i = 0; auto face = FontFace::open(path, i); i++) {
        std::string family = face->familyName();
        if (family == name) return i;
        if (!simplified && family.ends_with(" SC")) simplified = i;
    }
    return simplified;
}

NamedFont orInstalled(const NamedFont& font, const char* installed) {
    return font.name.empty() ? NamedFont{installed, {}} : font;
}

}

void FontRegistry::add(const std::string& name, const std::string& path, FontSlot slot, bool force) {
    if (path.empty()) return;
    auto face = FontFace::open(path);
    std::string nameInFile = face ? face->postScriptName() : "";
    // The path isn't empty here, so a registered font always has a name.
    NamedFont font{!nameInFile.empty() ? nameInFile
                   : !name.empty()     ? name
                                       : path,
                   {path, faceIndexOf(path, name)}};
    fillFamilies(font, force);
    fillSlot(font, slot, force);
    if (font.name == "FZFSK--GBK1-0" || font.name == "STFangsong") fangSongName = font.name;
    if (font.name == "FZKTK--GBK1-0" || font.name == "STKaiti-SC-Regular") kaiName = font.name;
    // The first font of a name stays, even with force.
    registered.try_emplace(lowerCase(font.name), font);
}

void FontRegistry::fillFamilies(const NamedFont& font, bool force) {
    // The entries refer to the members, so assigning to family changes the registry itself. One
    // font may fill several: DroidSansMono can become both sansSerif and monospace.
    struct {
        NamedFont& family;
        std::vector<const char*> names;
    } const known[] = {
        {kai, {"FZKTK--GBK1-0", "FZFSK--GBK1-0"}},
        {serif, {"BitstreamVeraSerif-Roman"}},
        {hei, {"FZLTHK--GBK1-0", "FZLTKHK--GBK1-0"}},
        {sansSerif, {"DroidSansMono"}},
        {fangSong, {"FZFSK--GBK1-0"}},
        {monospace, {"DroidSansMono"}},
    };
    for (auto& [family, names] : known)
        if (std::ranges::find(names, font.name) != names.end() && (force || family.name.empty()))
            family = font;
}

void FontRegistry::fillSlot(const NamedFont& font, FontSlot slot, bool force) {
    NamedFont& own = slotFonts[static_cast<int>(slot)];
    if (force || own.file.empty()) own = font;
    NamedFont& chinese = slotFonts[static_cast<int>(FontSlot::Chinese)];
    // An alternative font also serves as the Chinese one while there is none. A Chinese font added
    // later then needs force to take the slot.
    if (slot == FontSlot::Alternative && (force || chinese.name.empty())) chinese = font;
}

void FontRegistry::setFamily(NamedFont& family, const std::string& name, const std::string& path) {
    if (!path.empty()) family = {name, {path, faceIndexOf(path, name)}};
}

const NamedFont* FontRegistry::findRegistered(const std::string& name) const {
    auto found = registered.find(lowerCase(name));
    return found == registered.end() ? nullptr : &found->second;
}

std::string FontRegistry::mapChineseFamily(const std::string& family) const {
    // Empty until a fitting font is added; findRegistered then finds nothing, as no font is
    // registered without a name.
    if (family.find("楷体") != std::string::npos) return kaiName;
    if (family.find("宋体") != std::string::npos || family.find("仿宋") != std::string::npos)
        return fangSongName;
    return family;
}

NamedFont FontRegistry::defaultFont(FontSlot slot) const {
    const NamedFont& latin = slotFonts[static_cast<int>(FontSlot::Latin)];
    const NamedFont& chinese = slotFonts[static_cast<int>(FontSlot::Chinese)];
    if (slot == FontSlot::Latin && !latin.name.empty()) return latin;
    return orInstalled(chinese, slot == FontSlot::Latin ? InstalledSerif : InstalledChineseSerif);
}

NamedFont FontRegistry::resolve(const std::vector<std::string>& families, FontSlot slot,
                                const IsBookFont& isBookFont) const {
    bool latin = slot == FontSlot::Latin;
    enum { None, Serif, SansSerif } generic = None;
    bool wantsMonospace = false;
    // Generic names are only noted, so a known font later in the list wins: "serif" before a
    // registered name still gives Chinese text the registered font. Of serif and sans-serif the
    // last one counts, and either outranks monospace.
    for (const std::string& family : families) {
        if (isBookFont(family)) return {family, {}};
        // Latin text passes over registered names; only the book's own fonts answer by name there.
        const NamedFont* named = latin ? nullptr : findRegistered(family);
        if (!latin && !named) named = findRegistered(mapChineseFamily(family));
        if (named) return *named;
        if (family == "serif") generic = Serif;
        if (family == "sans-serif") generic = SansSerif;
        if (family == "monospace") wantsMonospace = true;
    }
    if (generic == Serif)
        return latin ? orInstalled(serif, InstalledSerif) : orChosen(kai, InstalledChineseSerif);
    if (generic == SansSerif)
        return latin ? orInstalled(sansSerif, InstalledSansSerif) : orChosen(hei, InstalledChineseSansSerif);
    if (wantsMonospace) return orInstalled(latin ? monospace : fangSong, InstalledMonospace);
    return defaultFont(slot);
}

// Most books end their lists of fonts with a generic family; that must not undo the reader's choice.
NamedFont FontRegistry::orChosen(const NamedFont& font, const char* installed) const {
    // The Chinese slot's font comes before the installed one, which is used only when that slot is
    // empty too.
    return font.name.empty() ? orInstalled(slotFonts[static_cast<int>(FontSlot::Chinese)], installed) : font;
}

}
