/*
 * Checks the text helpers on fixed inputs: numbers, strings, encodings, Chinese forms, character
 * classes and the joining of Arabic letters. Many cases pin down what happens to bad input, which
 * is answered by a fallback value, a replacement character or the number of bytes read before the
 * damage.
 */
#include "engine/text/ArabicForms.h"
#include "engine/text/Blanks.h"
#include "engine/text/Characters.h"
#include "engine/text/ChineseForms.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <clocale>
#include <gmock/gmock.h>

namespace engine::test {
namespace {

TEST(NumbersTest, ReadAndWrittenAlikeInEveryLanguage) {
    EXPECT_EQ(floatToString(1.5f), "1.500000");
    EXPECT_FLOAT_EQ(stringToFloat("1.5em"), 1.5f);
    EXPECT_FLOAT_EQ(stringToFloat(" +.5"), 0.5f);
    EXPECT_FLOAT_EQ(stringToFloat("-2e1"), -20);
    // The fallback isn't used here, though it is for empty text.
    EXPECT_EQ(stringToFloat("infinity", 3), 0);
    EXPECT_EQ(stringToFloat("", 3), 3);
    EXPECT_EQ(formatString("%.1f/%s", 2.5, "x"), "2.5/x");

    // Stricter than reading a float: a plus sign, a blank, a unit or a number too large for an int
    // gives the fallback.
    for (const char* text : {"", "+1", "1e3", " 1", "-", "1px", "99999999999"})
        EXPECT_EQ(stringToInt(text, 7), 7) << text;
    EXPECT_EQ(stringToInt("-12"), -12);
    EXPECT_EQ(stringToInt("007"), 7);
    EXPECT_FLOAT_EQ(parsePercent(" 30% "), 0.3f);
    EXPECT_EQ(parsePercent("30"), 0);
}

TEST(NumbersTest, ListMarkers) {
    EXPECT_EQ(toRomanNumeral(1994, true), "MCMXCIV");
    EXPECT_EQ(toRomanNumeral(4, false), "iv");
    EXPECT_EQ(toRomanNumeral(0, true), "");
    // The index starts at 0 and there is no letter for zero, so two letters cover 26 to 701 (26 *
    // 26 of them) and 702 begins with three.
    const std::pair<int, const char*> letters[] = {{0, "a"},   {25, "z"},   {26, "aa"},
                                                   {51, "az"}, {701, "zz"}, {702, "aaa"}};
    for (const auto& [index, text] : letters)
        EXPECT_EQ(toAlphabeticNumeral(index, 'a'), text);
}

TEST(StringsTest, TrimsSplitsAndReplaces) {
    EXPECT_EQ(stripLineBreaks("  a \r\n"), "a");
    // Line ends are taken off before spaces, so a line end that stands before a space stays.
    EXPECT_EQ(stripLineBreaks("\ta\n "), "\ta\n");
    EXPECT_EQ(trimChar("--a-b-", '-'), "a-b");
    EXPECT_EQ(removeWhiteSpace(" a\tb\n"), "ab");
    // Empty parts are dropped.
    EXPECT_THAT(splitString(",a,,b,", ","), testing::ElementsAre("a", "b"));
    EXPECT_EQ(replaceAll("'don't'", "'", "''"), "''don''t''");
    EXPECT_EQ(escapeXmlEntities("<a & \"b\">"), "&lt;a &amp; \"b\"&gt;");
    EXPECT_TRUE(startsWithIgnoreCase("HTTP://x", "http://"));
    EXPECT_FALSE(startsWithIgnoreCase("htt", "http"));
}

TEST(StringsTest, ComparesVersions) {
    EXPECT_EQ(compareVersions("1.4", "1.3"), 1);
    // Parts are compared as numbers, so 10 is more than 9.
    EXPECT_EQ(compareVersions("1.10", "1.9"), 1);
    // A missing part is less than a zero.
    EXPECT_EQ(compareVersions("2", "2.0"), -1);
    EXPECT_EQ(compareVersions("1.3.1", "1.3"), 1);
    EXPECT_EQ(compareVersions("1.3", "1.3"), 0);
}

TEST(UnicodeTest, ConvertsAllPlanesBothWays) {
    // Characters of one, two, three and four bytes; the last takes two units in UTF-16. The byte
    // order mark put before them must disappear.
    const std::string text = "A\xC3\xA9\xE4\xB8\xAD\xF0\xA0\x80\x80";
    EXPECT_EQ(utf8ToUtf16("\xEF\xBB\xBF" + text), u"Aé中\U00020000");
    EXPECT_EQ(utf16ToUtf8(u"Aé中\U00020000"), text);
    EXPECT_EQ(utf8CharCount(text), 4u);
}

TEST(UnicodeTest, DamagedSequencesTakeNoNeighbours) {
    // A damaged sequence becomes a single U+A1A1, however many bytes it has. The "<" after a lone
    // lead byte must survive, or markup would be lost.
    const std::pair<std::string, std::u16string> cases[] = {
        {"A\x80", u"A\uA1A1"},   {"\xE4\xB8", u"\uA1A1"}, {"\xE4<b>", u"\uA1A1<b>"},
        {"\xC0\x80", u"\uA1A1"}, {"\xF0\x9F", u"\uA1A1"}, {"\xFF", u"\uA1A1"},
    };
    for (const auto& [text, units] : cases)
        EXPECT_EQ(utf8ToUtf16(text), units);
}

TEST(CodeConverterTest, ConvertsUpToDamage) {
    std::string output;
    // The last two bytes begin a character that never ends, so only 3 of the 5 are used.
    EXPECT_EQ(CodeConverter("UTF-8", "GBK").convert("\xE5\x9B\xBD\xE5\x9B", output), 3u);
    EXPECT_EQ(output, "\xB9\xFA");
    EXPECT_EQ(CodeConverter("nonsense", "GBK").convert("a", output), 0u);
    // Unlike `convert`, this goes on behind the damage.
    EXPECT_EQ(convertEncoding("UTF-8", "GBK", "\xE5\x9B\xBDx\xFFy"), "\xB9\xFAx?y");
    // The length is given because the text holds zero bytes. The lone surrogate D8 01 and the
    // single byte left at the end each become a question mark.
    EXPECT_EQ(convertEncoding("UTF-16BE", "UTF-8", {"\0a\xD8\1\0b\0", 7}), "a?b?");
    EXPECT_EQ(convertEncoding("BIG5", "UTF-8", "\xC6\xA1\xA7\x41\x9D\xEF\xA1\xE3z\xFF"), "①你嘅～z?");
}

TEST(ChineseFormsTest, ConvertsCharactersThatHaveAnotherForm) {
    EXPECT_EQ(convertCharToTraditional(U'国'), U'國');
    EXPECT_EQ(convertCharToSimplified(U'國'), U'国');
    // Characters without another form come back unchanged, also those beyond 16 bits.
    for (const char32_t same : {U'中', U'a', U'é', U'。', U'\U00020000'}) {
        EXPECT_EQ(convertCharToTraditional(same), same);
        EXPECT_EQ(convertCharToSimplified(same), same);
    }
    std::u16string text = u"漢字、kana か";
    convertStringToSimplified(text);
    EXPECT_EQ(text, u"汉字、kana か");
}

TEST(CharactersTest, Classes) {
    EXPECT_TRUE(isLineStartForbidden(U'。'));
    EXPECT_TRUE(isLineEndForbidden(U'《'));
    EXPECT_FALSE(isLineStartForbidden(U'《'));
    EXPECT_TRUE(isCJKIdeograph(0x9FBE));
    EXPECT_FALSE(isCJKIdeograph(0x9FBF));
    EXPECT_TRUE(isWesternChar(U'ж', false));
    // This quotation mark counts as Western only when the second argument is true.
    EXPECT_FALSE(isWesternChar(U'’', false));
    EXPECT_TRUE(isWesternChar(U'’', true));
    EXPECT_FALSE(isWesternChar(U'\U00020000', true));
    // Two wide spaces and a tab; the space behind the letter doesn't count.
    EXPECT_EQ(countLeadingBlanks(u"\u3000\u3000\tx "), 3u);
    EXPECT_EQ(countTrailingBlanks(u" x\r\n"), 2u);
    EXPECT_EQ(countTrailingBlanks(u" \n"), 2u);
}

TEST(Text, JoinsArabicLetters) {
    // `letter` is an index into the word, and 0 means that no form is drawn there. In "لا" the two
    // letters share one form, which is given for the second.
    const struct {
        std::u32string_view word;
        size_t letter;
        char32_t form;
    } cases[] = {{U"كتاب", 0, 0xFEDB},   {U"كتاب", 1, 0xFE98},  {U"كتاب", 2, 0xFE8E}, {U"كتاب", 3, 0xFE8F},
                 {U"كِتاب", 2, 0xFE98}, // a mark parts no letters
                 {U"و كتاب", 2, 0xFEDB}, {U"لا", 0, 0},         {U"لا", 1, 0xFEFB},   {U"سلام", 1, 0},
                 {U"سلام", 2, 0xFEFC},   {U"الملا", 0, 0xFE8D}, {U"چ", 0, 0xFB7A}};
    for (const auto& [word, letter, form] : cases)
        EXPECT_EQ(findArabicForm(word, letter), form) << letter << " of " << word.size();
}

}
}
