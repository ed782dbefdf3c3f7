/*
 * Checks which font FontRegistry gives for a list of families, separately for Chinese and Latin
 * text. Fonts are added to slots under a name, a family list is resolved against them, and
 * installed fonts fill the gaps. The tests need the Noto fonts to be installed.
 */
#include "engine/fonts/FontRegistry.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

// A font collection, known by the name that it is registered under.
std::string collection() { return InstalledFonts::find("Noto Sans CJK SC", false, false).path; }

// The function passed on stands for the book: it claims to have just one family, "In the Book".
std::string resolve(const FontRegistry& fonts, const std::vector<std::string>& families, FontSlot slot) {
    return fonts.resolve(families, slot, [](const std::string& family) { return family == "In the Book"; })
        .name;
}

TEST(FontRegistry, FindsTheFontForAFamilyList) {
    FontRegistry fonts;
    fonts.add("Reader Song", collection(), FontSlot::Chinese, false);
    fonts.add("Reader Latin", collection(), FontSlot::Latin, false);
    fonts.add("STKaiti-SC-Regular", collection(), FontSlot::Alternative, false);
    fonts.setKai("My Kai", collection());
    // The slot matters as much as the name. "reader song" is found in any case for Chinese, but it
    // is no Latin font, so Latin text goes on to "serif". An unknown family before "serif" brings
    // in the font set by setKai, while a list without one stays with Reader Song.
    struct {
        std::vector<std::string> families;
        const char* chinese;
        const char* latin;
    } const cases[] = {
        {{}, "Reader Song", "Reader Latin"},
        {{"Unknown"}, "Reader Song", "Reader Latin"},
        {{"reader song", "serif"}, "Reader Song", "Noto Serif"},
        {{"In the Book", "Reader Song"}, "In the Book", "In the Book"},
        {{"楷体"}, "STKaiti-SC-Regular", "Reader Latin"},
        {{"Unknown", "serif"}, "My Kai", "Noto Serif"},
        {{"serif", "sans-serif"}, "Reader Song", "Noto Sans"},
        {{"monospace"}, "Noto Sans Mono CJK SC", "Noto Sans Mono CJK SC"},
    };
    for (auto& [families, chinese, latin] : cases) {
        SCOPED_TRACE(testing::PrintToString(families));
        EXPECT_EQ(resolve(fonts, families, FontSlot::Chinese), chinese);
        EXPECT_EQ(resolve(fonts, families, FontSlot::Latin), latin);
    }
}

TEST(FontRegistry, TakesInstalledFontsWhenTheReaderHasNone) {
    // The empty braces make a registry without fonts.
    EXPECT_EQ(resolve({}, {"serif"}, FontSlot::Chinese), "Noto Serif CJK SC");
    EXPECT_EQ(resolve({}, {"sans-serif"}, FontSlot::Chinese), "Noto Sans CJK SC");
}

TEST(FontRegistry, KeepsTheFirstFontOfASlotUnlessForced) {
    FontRegistry fonts;
    fonts.add("First", collection(), FontSlot::Chinese, false);
    fonts.add("Second", collection(), FontSlot::Chinese, false);
    EXPECT_EQ(fonts.defaultFont(FontSlot::Chinese).name, "First");
    // The Latin slot is empty, so it falls back on the Chinese font.
    EXPECT_EQ(fonts.defaultFont(FontSlot::Latin).name, "First");
    fonts.add("Second", collection(), FontSlot::Chinese, true);
    EXPECT_EQ(fonts.defaultFont(FontSlot::Chinese).name, "Second");
}

TEST(FontRegistry, TakesTheNameFromATrueTypeFile) {
    FontRegistry fonts;
    fonts.add("Given", InstalledFonts::find("Noto Serif", false, false).path, FontSlot::Latin, false);
    // The name inside the file replaces "Given", whereas a collection keeps the name it was added
    // under.
    EXPECT_EQ(fonts.defaultFont(FontSlot::Latin).name, "NotoSerif-Regular");
}

TEST(FontRegistry, TakesTheSimplifiedChineseFaceOfACollection) {
    FontRegistry fonts;
    fonts.add("Reader Song", collection(), FontSlot::Chinese, false);
    // Compares the whole result of find() and not only its path.
    EXPECT_EQ(fonts.defaultFont(FontSlot::Chinese).file,
              InstalledFonts::find("Noto Sans CJK SC", false, false));
}

}

}
