/*
 * Writes small pattern files into a temporary folder, loads them and checks where words may break.
 * The loaded patterns are shared by the whole program, so the fixture unloads them before and
 * after each test. The files must be written before loadPatterns is called on their folder.
 */
#include "engine/hyphens/Hyphenator.h"

#include "engine/hyphens/HyphenPattern.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace engine::test {
namespace {

class HyphenatorTest : public testing::Test {
protected:
    HyphenatorTest() { Hyphenator::unloadAll(); }
    ~HyphenatorTest() override { Hyphenator::unloadAll(); }

    // A flag at i allows a break before character i, so the bar goes in front of it. Each byte is
    // taken as one character, which holds for ASCII words only.
    static std::string hyphenated(const std::string& word) {
        const std::vector<bool> breaks = Hyphenator::hyphenate(std::u32string(word.begin(), word.end()));
        std::string text;
        for (std::size_t i = 0; i < word.size(); ++i) {
            if (breaks[i]) text += '|';
            text += word[i];
        }
        return text;
    }

    TemporaryFolder folder;
};

TEST_F(HyphenatorTest, BreaksWordsByPatternsAndExceptions) {
    // Odd numbers allow a break, even ones forbid it, and the highest at a place wins. In
    // "hyphenation" the 3 of hy3ph parts "hy|phen" and the 5 of hen5at beats the 2 of n2at, but
    // the 4 of hena4 beats the 1 of 1tio, so "at" stays whole.
    folder.write("en.pattern",
                 "\xEF\xBB\xBF; comment\r\nhy3ph\nhe2n\nhena4\nhen5at\n1na\nn2at\n1tio\n2io\no2n\n");
    // An exception overrules the patterns; one without a hyphen, like "project", forbids any
    // break.
    folder.write("en.pattern.exception", "Ta-ble\r\nproject\n");
    EXPECT_EQ(hyphenated("hyphenation"), "hyphenation");
    ASSERT_TRUE(Hyphenator::loadPatterns(Hyphenator::english, folder.path()));

    const std::pair<const char*, const char*> cases[] = {
        {"hyphenation", "hy|phen|ation"},
        {"HYPHEN", "HY|PHEN"},
        {"table", "ta|ble"},
        {"project", "project"},
        {"well-known", "well-|known"},
        {"hy1phen", "hy1phen"},
        {"nation", "na|tion"},
        {"", ""},
        {"a", "a"},
    };
    for (const auto& [word, expected] : cases)
        EXPECT_EQ(hyphenated(word), expected);
}

TEST_F(HyphenatorTest, AMissingFileLoadsNothing) {
    EXPECT_FALSE(Hyphenator::loadPatterns(Hyphenator::english, folder.path()));
    EXPECT_FALSE(Hyphenator::isLoaded());
}

TEST_F(HyphenatorTest, BreaksWordsOfOtherLanguagesByTheirOwnPatterns) {
    folder.write("en.pattern", "a1b\n");
    folder.write("hyph_xx_YY.dic", "ISO8859-1\n% comment\nLEFTHYPHENMIN 3\n1t\xE9\n1b\nl2b\n1n/x=n,1,1\n");
    folder.write("hyph_xx_ZZ.dic", "UTF-8\nLEFTHYPHENMIN 2\nNEXTLEVEL\n1\xC3\xA9\n");
    folder.write("hyph_de.dic", "UTF-8\na1b\n");
    // What parts compounds stands before the line, what parts their parts behind it.
    folder.write("hyph_vv.dic", "UTF-8\nCOMPOUNDLEFTHYPHENMIN 3\nbed1arf\nbedarf\n1arm\nfarm\n"
                                "NEXTLEVEL\nr1m\n1be\n");
    ASSERT_TRUE(Hyphenator::loadPatterns(Hyphenator::english, folder.path()));
    // The English a1b would break "ababab", yet "qq" has no file and gets no breaks. "abab" has
    // none because each would leave a single letter at an edge; "cabab" keeps the one after "ca".
    const struct {
        const char* language;
        const char32_t* word;
        std::vector<std::size_t> breaks;
    } cases[] = {
        {"xx", U"Banalit\u00E9s", {6}}, // before the "t"; no "n" may move to another line
        {"XX_yy-old", U"BALIT\u00C9s", {4}},
        {"xx-ZZ", U"balit\u00E9s", {5}},
        {"ger", U"abab", {}},
        {"deu", U"cabab", {2}},
        {"qq", U"ababab", {}},
        {"vv", U"Bedarf", {}}, // the last of two like patterns holds
        {"vv", U"Armbe", {2, 3}},
        {"vv", U"Farmarmbe", {4, 7}}, // no "arm" in "farm"; nothing two letters behind a joint
    };
    for (const auto& [language, word, breaks] : cases) {
        std::vector<std::size_t> found;
        const std::vector<bool> flags = Hyphenator::hyphenate(std::u32string_view(word), language);
        for (std::size_t i = 0; i < flags.size(); ++i)
            if (flags[i]) found.push_back(i);
        EXPECT_EQ(found, breaks) << language;
    }
    for (const char* language : {"", "en-GB", "eng", "zh-Hant", "ja"})
        EXPECT_TRUE(Hyphenator::usesEnglish(language)) << language;
    EXPECT_FALSE(Hyphenator::usesEnglish("fr"));
    // A letter of another script overrules the language of the text, unless that language uses the
    // script itself.
    EXPECT_EQ(Hyphenator::languageOfWord(U'я', "en"), "ru");
    EXPECT_EQ(Hyphenator::languageOfWord(U'я', "uk"), "uk");
    EXPECT_EQ(Hyphenator::languageOfWord(U'a', "en"), "en");
}

TEST_F(HyphenatorTest, ParsesPatterns) {
    const HyphenPattern pattern = HyphenPattern::parse("a1bc23d");
    // Four letters have five gaps, counting both ends. Of the two digits in "23" the last one
    // holds, and the string needs its length because it contains zeros.
    EXPECT_EQ(pattern.letters, "abcd");
    EXPECT_EQ(pattern.values, std::string("\0\1\0\3\0", 5));
    // Order goes by the letters: as plain text "a9bc" would come before "ab".
    EXPECT_TRUE(HyphenPattern::parse("ab") < HyphenPattern::parse("a9bc"));
}

}
}
