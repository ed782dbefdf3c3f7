#include "engine/fonts/InstalledFonts.h"

#include "engine/fonts/FontAnswers.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <string>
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

Pattern patternFor(bool bold, bool italic) {
    Pattern pattern(FcPatternCreate());
    FcPatternAddInteger(pattern.get(), FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
    FcPatternAddInteger(pattern.get(), FC_SLANT, italic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
    FcPatternAddBool(pattern.get(), FC_SCALABLE, FcTrue);
    FcPatternAddBool(pattern.get(), FC_COLOR, FcFalse);
    return pattern;
}

FcConfig* machineFonts() {
    static const std::unique_ptr<FcConfig, Destroyer> fonts(FcInitLoadConfigAndFonts());
    return fonts.get();
}

Pattern match(FcPattern* pattern) {
    FcConfigSubstitute(machineFonts(), pattern, FcMatchPattern);
    FcDefaultSubstitute(pattern);
    FcResult result = FcResultMatch;
    return Pattern(FcFontMatch(machineFonts(), pattern, &result));
}

FontFile fileOf(FcPattern* pattern) {
    FcChar8* path = nullptr;
    FontFile file;
    if (!pattern || FcPatternGetString(pattern, FC_FILE, 0, &path) != FcResultMatch) return file;
    file.path = reinterpret_cast<const char*>(path);
    FcPatternGetInteger(pattern, FC_INDEX, 0, &file.index);
    return file;
}

bool hasFamily(FcPattern* pattern, const FcChar8* family) {
    FcChar8* name = nullptr;
    for (int i = 0; FcPatternGetString(pattern, FC_FAMILY, i, &name) == FcResultMatch; i++)
        if (FcStrCmpIgnoreCase(name, family) == 0) return true;
    return false;
}

bool hasCharacter(FcPattern* pattern, char32_t character) {
    FcCharSet* covered = nullptr;
    return FcPatternGetCharSet(pattern, FC_CHARSET, 0, &covered) == FcResultMatch &&
           FcCharSetHasChar(covered, character);
}

// Far quicker than a match, and a book may ask for thousands of fonts that aren't there.
template <class Test>
bool isAnyInstalled(Test test) {
    const FcFontSet* all = machineFonts() ? FcConfigGetFonts(machineFonts(), FcSetSystem) : nullptr;
    return all && std::any_of(all->fonts, all->fonts + all->nfont, test);
}

FontFile search(const std::string& family, bool bold, bool italic) {
    auto name = reinterpret_cast<const FcChar8*>(family.c_str());
    if (!isAnyInstalled([&](FcPattern* font) { return hasFamily(font, name); })) return {};
    Pattern pattern = patternFor(bold, italic);
    FcPatternAddString(pattern.get(), FC_FAMILY, name);
    Pattern found = match(pattern.get());
    // A family that can't be scaled is answered with another one.
    return found && hasFamily(found.get(), name) ? fileOf(found.get()) : FontFile();
}

FontFile searchCharacter(char32_t character, bool bold, bool italic) {
    if (!isAnyInstalled([&](FcPattern* font) { return hasCharacter(font, character); })) return {};
    std::unique_ptr<FcCharSet, Destroyer> characters(FcCharSetCreate());
    FcCharSetAddChar(characters.get(), character);
    Pattern pattern = patternFor(bold, italic);
    FcPatternAddCharSet(pattern.get(), FC_CHARSET, characters.get());
    Pattern found = match(pattern.get());
    return found && hasCharacter(found.get(), character) ? fileOf(found.get()) : FontFile();
}

// The folders of fonts, and the files of the configuration with their folders.
std::vector<std::string> sourcesOfList() {
    std::vector<std::string> sources;
    const auto add = [&](FcStrList* list, bool withFolder) {
        while (const FcChar8* path = list ? FcStrListNext(list) : nullptr) {
            sources.emplace_back(reinterpret_cast<const char*>(path));
            const std::string folder = sources.back().substr(0, sources.back().rfind('/'));
            if (withFolder && std::ranges::find(sources, folder) == sources.end()) sources.push_back(folder);
        }
        if (list) FcStrListDone(list);
    };
    add(FcConfigGetFontDirs(machineFonts()), false);
    add(FcConfigGetConfigFiles(machineFonts()), true);
    return sources;
}

std::string fileOfAnswers() {
    const auto variable = [](const char* name) {
        const char* value = std::getenv(name);
        return std::string(value ? value : "");
    };
    const std::string caches = variable("XDG_CACHE_HOME");
    return (caches.empty() ? variable("HOME") + "/.cache" : caches) + "/velmora/fonts";
}

template <class Search>
FontFile remember(std::string question, bool bold, bool italic, Search search) {
    static FontAnswers answers(fileOfAnswers());
    question += bold ? " bold" : "";
    question += italic ? " italic" : "";
    if (auto known = answers.find(question)) return *known;
    FontFile found = search();
    answers.keep(question, found, sourcesOfList());
    return found;
}

}

FontFile find(const std::string& family, bool bold, bool italic) {
    return remember(toLowerCase(family), bold, italic, [&] { return search(family, bold, italic); });
}

FontFile findWithCharacter(char32_t character, bool bold, bool italic) {
    return remember("U+" + std::to_string(static_cast<uint32_t>(character)), bold, italic,
                    [&] { return searchCharacter(character, bold, italic); });
}

}
