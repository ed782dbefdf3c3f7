/*
 * Finds font files of the machine through fontconfig, by family name or by a character that they
 * must have. Both searches describe the wanted face in a pattern, let fontconfig choose the
 * closest from a set of fonts, and return its path and index. The font list and the table of
 * families are made at first use and then only read. The table's patterns belong to the list,
 * which must therefore outlive them.
 */
#include "engine/fonts/InstalledFonts.h"

#include "engine/text/Strings.h"

#include <algorithm>
#include <map>
#include <memory>
#include <mutex>
#include <unordered_map>
#include <vector>

#include <fontconfig/fontconfig.h>

namespace engine::InstalledFonts {

namespace {

struct Destroyer {
    void operator()(FcPattern* pattern) const { FcPatternDestroy(pattern); }
    void operator()(FcCharSet* characters) const { FcCharSetDestroy(characters); }
    void operator()(FcConfig* config) const { FcConfigDestroy(config); }
};
using Pattern = std::unique_ptr<FcPattern, Destroyer>;

Pattern patternFor(bool bold, bool italic, bool isColoured = false) {
    Pattern pattern(FcPatternCreate());
    FcPatternAddInteger(pattern.get(), FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    FcPatternAddInteger(pattern.get(), FC_SLANT, italic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
    FcPatternAddBool(pattern.get(), FC_SCALABLE, FcTrue);
    FcPatternAddBool(pattern.get(), FC_COLOR, isColoured);
    return pattern;
}

// The list that the program's windows use: to load another one takes longer than to lay out a short book.
FcConfig* fontList() {
    // Adds a reference to the current configuration instead of copying it. It may be null, and
    // then both searches find nothing.
    static const std::unique_ptr<FcConfig, Destroyer> list(FcConfigReference(nullptr));
    return list.get();
}

// Without the fonts that the program itself has added.
FcFontSet* machineFonts() { return fontList() ? FcConfigGetFonts(fontList(), FcSetSystem) : nullptr; }

// The defaults fill the pattern's gaps, which fontconfig requires before a match. The answer is
// the closest font, not an exact one, and is a new pattern that the caller owns.
Pattern match(FcPattern* pattern, FcFontSet* fonts) {
    FcDefaultSubstitute(pattern);
    FcResult result = FcResultMatch;
    return Pattern(FcFontSetMatch(fontList(), &fonts, 1, pattern, &result));
}

FontFile fileOf(FcPattern* pattern) {
    FcChar8* path = nullptr;
    FontFile file;
    if (!pattern || FcPatternGetString(pattern, FC_FILE, 0, &path) != FcResultMatch) return file;
    // The path belongs to the pattern, so it is copied before the pattern goes.
    file.path = reinterpret_cast<const char*>(path);
    FcPatternGetInteger(pattern, FC_INDEX, 0, &file.index);
    return file;
}

bool is(FcPattern* pattern, const char* property) {
    FcBool value = FcFalse;
    return FcPatternGetBool(pattern, property, 0, &value) == FcResultMatch && value;
}

// By the names of their families in lower case. A book may ask for thousands that aren't there.
using Families = std::unordered_map<std::string, std::vector<FcPattern*>>;
const Families& textFonts() {
    static const Families families = [] {
        Families found;
        const FcFontSet* all = machineFonts();
        for (int i = 0; all && i < all->nfont; i++) {
            FcPattern* font = all->fonts[i];
            if (!is(font, FC_SCALABLE) || is(font, FC_COLOR)) continue;
            FcChar8* name = nullptr;
            // A font may have a name for each of several languages; it is entered under all of
            // them, so a book can use any.
            for (int n = 0; FcPatternGetString(font, FC_FAMILY, n, &name) == FcResultMatch; n++)
                found[toLowerCase(reinterpret_cast<const char*>(name))].push_back(font);
        }
        return found;
    }();
    return families;
}

bool hasCharacter(FcPattern* pattern, char32_t character) {
    // Stays the pattern's own: it must not be destroyed here.
    FcCharSet* covered = nullptr;
    return FcPatternGetCharSet(pattern, FC_CHARSET, 0, &covered) == FcResultMatch &&
           FcCharSetHasChar(covered, character);
}

}

FontFile find(const std::string& family, bool bold, bool italic) {
    const std::string name = toLowerCase(family);
    // Needs no lock, as the table doesn't change once it is made. Unknown families leave here and
    // take no room in the map below.
    const auto found = textFonts().find(name);
    if (found == textFonts().end()) return {};

    static std::mutex mutex;
    static std::map<std::tuple<std::string, bool, bool>, FontFile> known;
    // Held until the entry is filled, or another thread could take the empty file of a new entry
    // for the answer.
    const std::lock_guard lock(mutex);
    // The lower-case name lets "Serif" and "SERIF" share an entry.
    const auto [entry, isNew] = known.try_emplace({name, bold, italic});
    if (!isNew) return entry->second;
    Pattern pattern = patternFor(bold, italic);
    FcPatternAddString(pattern.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
    // A match among all the machine's fonts, after its rules for other families, takes ten times as long.
    std::vector<FcPattern*> fonts = found->second;
    const int count = static_cast<int>(fonts.size());
    // Only borrows the vector's pointers, so nothing here is destroyed. As the set holds just this
    // family, one without a bold face answers with its nearest other face.
    FcFontSet set{count, count, fonts.data()};
    entry->second = fileOf(match(pattern.get(), &set).get());
    return entry->second;
}

// Emoji look alike when all are coloured; for other signs those are the last resort.
FontFile findWithCharacter(char32_t character, bool bold, bool italic) {
    // Far quicker than a match.
    const FcFontSet* all = machineFonts();
    const auto hasIt = [&](FcPattern* font) { return hasCharacter(font, character); };
    if (!all || std::none_of(all->fonts, all->fonts + all->nfont, hasIt)) return {};
    std::unique_ptr<FcCharSet, Destroyer> characters(FcCharSetCreate());
    FcCharSetAddChar(characters.get(), character);
    constexpr char32_t firstEmoji = 0x1F300;
    const bool isEmoji = character >= firstEmoji && character < 0x20000;
    // 0x1F600 is sought among coloured fonts first and then among plain ones, 0x2714 the other way
    // round.
    for (const bool isColoured : {isEmoji, !isEmoji}) {
        Pattern pattern = patternFor(bold, italic, isColoured);
        FcPatternAddCharSet(pattern.get(), FC_CHARSET, characters.get());
        // Brings in the machine's own rules, such as its preferred families, and has to come
        // before the defaults that match fills in.
        FcConfigSubstitute(fontList(), pattern.get(), FcMatchPattern);
        Pattern found = match(pattern.get(), machineFonts());
        // The closest font may lack the character, since other properties count too. Then the
        // other kind gets its turn.
        if (found && hasCharacter(found.get(), character)) return fileOf(found.get());
    }
    return {};
}

}
