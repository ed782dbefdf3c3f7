/*
 * Checks where lines may break by writing a bar behind each character that may end a line. The
 * expected string without its bars is also the input, so the texts can't contain bars of their
 * own.
 */
#include "engine/text/LineBreaks.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <gtest/gtest.h>

namespace engine::test {
namespace {

std::string withBreaks(std::string_view text) {
    std::vector<char32_t> characters;
    // Decoding moves the position on, so the loop has no step.
    for (std::size_t position = 0; position < text.size();)
        characters.push_back(decodeUtf8Char(text, position));
    std::vector<char> breaks;
    findLineBreaks(characters, breaks);
    std::string result;
    for (std::size_t i = 0; i < characters.size(); ++i) {
        appendUtf8(characters[i], result);
        // There must be one entry per character; `at` throws if there are fewer.
        if (breaks.at(i)) result += '|';
    }
    return result;
}

TEST(LineBreaks, StandBetweenWordsAndIdeographs) {
    for (const char* expected :
         {"", "a|", "one |two  |three|", "one, |two-|three |(four) |5 |six.|",
          "国|家|word|的|书，|在|“这|里”。|", " a|", "国 |a |b|", "off—|then?—|‘so!’—|Water—|", "国|—|家|",
          "times — |it – |was. |— |Oui|", "-f |--help |(-v)|", "well-|known. |Well,--|he|",
          "see |'-v', |``-v``, |“--v” |[-v] |\"so\"-|called |„so“-|genannt |a[-|b]|", "用|“-v”。|",
          "said.[12] |“No!”[a] |f(x,|[1,2])|"})
        EXPECT_EQ(withBreaks(replaceAll(expected, "|", "")), expected);
}

// The library for line breaks ends the program at these.
TEST(LineBreaks, KeepFlagsAndNonCharactersWhole) {
    // A flag consists of two characters, and no bar may come between them.
    for (const char* expected : {"国|🇨🇳 |🇫🇷|", "a\uFFFFb |c|", "\uFFFF|"})
        EXPECT_EQ(withBreaks(replaceAll(expected, "|", "")), expected);
}

}
}
