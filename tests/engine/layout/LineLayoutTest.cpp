/*
 * Checks how text is broken into lines and where its characters stand: justification, marks,
 * hyphens, ruby, code, frames, indents and writing direction. The tests lay out a short body and
 * compare lines, rectangles or baselines with values worked out from the fixed fonts. At size 20 a
 * line runs from 20 to 380 and holds 18 Chinese characters or 36 letters, and plain lines have
 * their baselines at 40, 70, 100 and so on. The hyphenation patterns are the one state that
 * outlives a document, so the test that loads them must unload them again.
 */
#include "engine/hyphens/Hyphenator.h"
#include "engine/layout/PageLine.h"
#include "tests/engine/layout/LaidOutDocument.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// Without this a paragraph is indented by two characters, and its first line holds 16 instead of
// 18.
const std::string NoIndent = "p { text-indent: 0; margin: 0 } ";

TEST(LineLayout, PassesOverWhatIsNotToBeRead) {
    // The script's characters stay in the element list though they are not laid out. Hence the
    // indices below: the first character is 0, the script 1 to 100, the second character 101, the
    // next script 102 to 201 and the last character 202.
    const std::string script = "<script>" + std::string(100, 'x') + "</script>";
    LaidOutDocument document("<p>一" + script + "二</p>" + script + "<p>三</p>");
    EXPECT_EQ(document.page(0).getLineCount(), 2);
    EXPECT_EQ(document.place(101).left, document.place(0).right);
    EXPECT_EQ(document.place(202).top, document.place(101).top + 30);
}

TEST(LineLayout, FillsLinesWithWholeCharacters) {
    LaidOutDocument document("<p>一二三四五六七八九十一二三四五六七八九十</p>", "p { margin: 0 }");
    EXPECT_THAT(document.lines(), ElementsAre("一二三四五六七八九十一二三四五六", "七八九十"));
    // Two characters of indent; the second line starts at the margin.
    EXPECT_FLOAT_EQ(document.place(0).left, 60);
    // Sixteen characters behind an indent of 40 end at 60 + 16 * 20 = 380, which is the edge.
    EXPECT_FLOAT_EQ(document.place(15).right, 380);
    EXPECT_FLOAT_EQ(document.place(16).left, 20);
}

TEST(LineLayout, KeepsTheLineHeightBetweenBaselines) {
    LaidOutDocument document("<p>一<br/>二</p><p>三</p>", NoIndent);
    // A break and a new paragraph both move the baseline by 30, as the paragraphs have no margins.
    EXPECT_FLOAT_EQ(document.baselineOf(U"一"), 40);
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), 70);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), 100);
}

TEST(LineLayout, MakesLinesAsHighAsTheirLetters) {
    // Taken from the fixed font at size 20: 0.8 * 20, 0.2 * 20 and -0.5 * 20. Positive values lie
    // below the baseline, so -10 means that a quote ends above it.
    const float above = 16, below = 4, bottomOfQuote = -10; // from the baseline
    const struct {
        std::string text;
        float top, bottom;
    } lines[] = {{"''", -above, bottomOfQuote},
                 {"___", 0, below},
                 {"'_'", -above, below},
                 {"__<i>''</i>", -above, below},
                 {"''<i>''</i>", -above, bottomOfQuote},
                 {"''<br/>", -above, 0},
                 {"_''a", -above, below}};
    // The bottom of an element's place is its baseline, from which the line's own rectangle is
    // measured. In "'_'" the quote gives the top of -16 and the low mark the bottom of 4. A break
    // brings the bottom down to the baseline itself, as the case with bottom 0 shows.
    for (const auto& [text, top, bottom] : lines) {
        LaidOutDocument document("<p>" + text + "</p>", NoIndent);
        const Rect rect = document.page(0).getLines()[0]->getRect();
        EXPECT_FLOAT_EQ(rect.top - document.place(0).bottom, top) << text;
        EXPECT_FLOAT_EQ(rect.bottom - document.place(0).bottom, bottom) << text;
    }
}

TEST(LineLayout, JustifiesBetweenWordsAndLeavesTheLastLine) {
    // Seven words with six spaces between them are 34 letters or 340 wide, so 20 are left to share
    // out. An eighth word would make 39 letters and goes to the next line.
    LaidOutDocument document("<p>aaaa bbbb cccc dddd eeee ffff gggg hhhh</p>", NoIndent);
    EXPECT_THAT(document.lines(), ElementsAre("aaaa bbbb cccc dddd eeee ffff gggg ", "hhhh"));
    const Rect lastLetter = document.place(33);
    EXPECT_NEAR(lastLetter.right, 380, 0.01);
    // The room goes to the spaces, while letters within a word keep touching.
    EXPECT_FLOAT_EQ(document.place(1).left, document.place(0).right);
    EXPECT_GT(document.place(5).left, document.place(4).right);
}

TEST(LineLayout, StretchesNoWordsInANarrowColumn) {
    // The column is 180 wide and ends at 200. The first line of words is 140 wide and stays so:
    // "b" stands at 20 + 50 = 70. The Chinese line is 5 * 20 + 3 * 10 + 2 * 20 = 170 wide, and its
    // last character is moved by the missing 10 up to the edge.
    LaidOutDocument document(
        "<div style='width:50%'><p>aaaa bbbb cccc dddd</p><p>一二三四五aaa六七八</p></div>", NoIndent);
    EXPECT_NEAR(document.placeOf(U"b").left, 70, 0.01);
    EXPECT_NEAR(document.placeOf(U"七").right, 200, 0.01);
}

TEST(LineLayout, SpreadsNoChineseBeforeALongWord) {
    // In the first paragraph 160 are used and the word of 240 does not fit; spreading eight
    // characters over the other 200 would tear them apart, so they end at 20 + 160 = 180. In the
    // second, sixteen characters take 320 and only 40 are missing, which are shared out up to 380.
    LaidOutDocument document("<p>一二三四五六七八" + std::string(24, 'a') + "</p><p>" + repeat("一", 15) +
                                 "九aaaaaa</p>",
                             NoIndent);
    EXPECT_NEAR(document.placeOf(U"八").right, 180, 0.01);
    EXPECT_NEAR(document.placeOf(U"九").right, 380, 0.01);
}

TEST(LineLayout, StretchesNoBreakSpacesLikeOthers) {
    LaidOutDocument document("<p>aa&#160;bb cc&#160;dd eeeeeeeeeeeeeeeeeee " + std::string(30, 'e') + "</p>",
                             NoIndent);
    const float tied = document.placeOf(U"bb").left - document.place(1).right;
    // The line is 31 elements or 310 wide, so 50 are missing. Shared among four spaces, two of
    // them no-break, that makes gaps of 10 + 12.5 = 22.5. Were the no-break spaces left out, their
    // gaps would stay at 10.
    EXPECT_GT(tied, 10);
    EXPECT_NEAR(document.placeOf(U"cc").left - document.place(4).right, tied, 0.01);
    EXPECT_NEAR(document.place(30).right, 380, 0.01);
}

TEST(LineLayout, StretchesTitlesOnlyWhenAsked) {
    // The last word does not fit into 36 letters, which leaves 90 free in the first line. That
    // would show clearly in the gap behind "aa" if titles were stretched without being told to.
    const std::string title = "<h4>aa bb cccccccccc dddddddddd eeeeeeeeee</h4>";
    LaidOutDocument left(title, "h4 { font-size: 1em }");
    EXPECT_FLOAT_EQ(left.placeOf(U"bb").left, left.place(1).right + 10);
    LaidOutDocument even(title, "h4 { font-size: 1em; text-align: justify }");
    EXPECT_GT(even.placeOf(U"bb").left, even.place(1).right + 11);
}

TEST(LineLayout, StretchesNoDashBetweenWords) {
    LaidOutDocument document("<p>aaaa bbbb cccc.—dddd eeee ffff “dddd”…hhhh " + std::string(30, 'i') + "</p>",
                             NoIndent);
    // The space is 10 wide, so this asks for more than 5 of stretch and makes sure that the line
    // is justified at all. Otherwise the checks of the dashes would prove nothing.
    EXPECT_GT(document.placeOf(U"bbbb").left, document.place(4).left + 15);
    // This text does not stand in the paragraph as a whole; it joins the two places around the
    // dash and the dots. Cut into pairs, it finds a character by the one behind it, because a
    // single "d" would be found in the wrong place.
    const std::u32string text = U".—dddd”…hhhh";
    for (const size_t joined : {0, 1, 6, 7})
        EXPECT_FLOAT_EQ(document.placeOf(text.substr(joined, 2)).right,
                        document.placeOf(text.substr(joined + 1, 2)).left);
}

TEST(LineLayout, SetsADroppedSpaceLikeAnyOther) {
    LaidOutDocument plain("<p>aaaa bbbb cccc dddd eeee ffff gggg hhhh iiii</p>", NoIndent);
    LaidOutDocument tagged("<p>aaaa <bdi>bbbb</bdi> cccc dddd eeee ffff gggg <bdi>hhhh</bdi> iiii</p>",
                           NoIndent);
    // The words stand behind a tagged word, at the end of the first line and at the start of the
    // second, where the other tagged word comes first. A space lost or doubled at a tag would
    // change the stretch of the line and move them.
    for (const char32_t* word : {U"bbbb", U"cccc", U"gggg", U"hhhh", U"iiii"}) {
        EXPECT_NEAR(tagged.placeOf(word).left, plain.placeOf(word).left, 0.01);
        EXPECT_EQ(tagged.baselineOf(word), plain.baselineOf(word));
    }
}

TEST(LineLayout, MakesRoomForSubscriptsButNotForSuperscripts) {
    const std::string css = NoIndent + "sub { vertical-align: sub } sup { vertical-align: super } ";
    // By a quarter of the type's size, however long the subscript is; the next line keeps clear of it.
    LaidOutDocument low("<p>一<sub>二三四</sub><br/>五</p>", css + "sub { font-size: 1em }");
    // The line itself goes down by 5, a quarter of 20, from 40 to 45. The subscript lies 5 lower
    // at 50, and the next line follows 30 below that.
    EXPECT_FLOAT_EQ(low.baselineOf(U"一"), 45);
    EXPECT_FLOAT_EQ(low.baselineOf(U"四"), 50);
    EXPECT_FLOAT_EQ(low.baselineOf(U"五"), 80);

    LaidOutDocument high("<p>一<sup>二</sup></p>", css + "sup { font-size: 1.5em }");
    // Even a superscript larger than the text leaves the baseline where a plain first line has it.
    EXPECT_FLOAT_EQ(high.baselineOf(U"一"), 40);
}

TEST(LineLayout, RaisesTextAndPicturesByLengths) {
    // Returns how far the small character stands above its neighbour, negative if below. The line
    // keeps its own baseline at 40 in both cases, but lowered text pushes the next line down by as
    // much: -2 gives 70 + 2 = 72.
    const auto raised = [](const std::string& length) {
        LaidOutDocument document("<p>一<span>二</span><br/>三</p>",
                                 NoIndent + "span { font-size: 0.5em; vertical-align: " + length + " }");
        const float by = document.baselineOf(U"一") - document.baselineOf(U"二");
        EXPECT_FLOAT_EQ(document.baselineOf(U"一"), 40) << length;
        EXPECT_FLOAT_EQ(document.baselineOf(U"三"), 70 - std::min(by, 0.0f)) << length;
        return by;
    };
    // An em is the span's own size of 10, so 0.5em is 5 and -0.2em is -2.
    EXPECT_FLOAT_EQ(raised("0.5em"), 5);
    EXPECT_FLOAT_EQ(raised("-0.2em"), -2);
    EXPECT_FLOAT_EQ(raised("40%"), 6); // of the line's height
    // In a cell it says nothing about the text.
    LaidOutDocument cell("<table><tr><td>一</td><td style='vertical-align:9px'>二</td></tr></table>");
    EXPECT_FLOAT_EQ(cell.baselineOf(U"一"), cell.baselineOf(U"二"));
}

TEST(LineLayout, RaisesPlainWordsWithTheTextAroundThem) {
    // The first rule gives the inner elements a baseline of their own, which must mean that of the
    // raised text around them and not that of the line. The border makes "u" a frame, which is
    // treated differently from a plain inner word.
    const std::string css = NoIndent + "* { vertical-align: baseline } sup { vertical-align: super } "
                                       "i { vertical-align: 0.5em } b { font-size: 0.5em } ";
    LaidOutDocument document("<p>一<sup>二<span>三</span><u>四</u></sup><i>五<b>六</b></i></p>",
                             css + "u { border: 1px solid }");
    EXPECT_LT(document.baselineOf(U"二"), document.baselineOf(U"一"));
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"二"));
    EXPECT_FLOAT_EQ(document.baselineOf(U"六"), document.baselineOf(U"五"));
    EXPECT_FLOAT_EQ(document.baselineOf(U"四"), document.baselineOf(U"一")); // inside its frame
}

TEST(LineLayout, KeepsTheIndentBehindALineThatOnlyBreaksThePage) {
    const std::string css = "br { page-break-after: always }";
    // A break alone in its line puts no text before the character, which is therefore still the
    // paragraph's first and keeps the indent of 40. With text before the break, it begins an
    // ordinary second line at the margin.
    EXPECT_FLOAT_EQ(LaidOutDocument("<p><br/>一</p>", css).placeOf(U"一").left, 60);
    EXPECT_FLOAT_EQ(LaidOutDocument("<p>二<br/>一</p>", css).placeOf(U"一").left, 20);

    // As word processors write it, and code that begins a page.
    EXPECT_EQ(LaidOutDocument("<p>二</p><br clear='all'/><p>一</p>", css).pageCount(), 2);
    // The break comes once behind the whole block. Applied to its lines one by one, it would make
    // four pages.
    const std::string code = "<pre style='white-space: pre; page-break-after: always'>a\nb\nc</pre><p>d</p>";
    EXPECT_EQ(LaidOutDocument(code).pageCount(), 2);
}

// The keyword serves both in the style sheet and as the name of the test, so it must consist of
// letters, digits or underscores.
struct AlignCase {
    const char* align;
    float x;
};

class AlignTest : public testing::TestWithParam<AlignCase> {};

TEST_P(AlignTest, PlacesShortLines) {
    LaidOutDocument document("<p>一二</p>", std::string("p { text-align: ") + GetParam().align + " }");
    EXPECT_FLOAT_EQ(document.place(0).left, GetParam().x);
}

// Two characters are 40 wide. Left begins behind the indent at 20 + 40, right at 380 - 40 = 340,
// and centre at 20 + (360 - 40) / 2 = 180, so the indent does not count there. Justified text is
// placed as on the left because its only line is also its last.
INSTANTIATE_TEST_SUITE_P(All, AlignTest,
                         testing::Values(AlignCase{"left", 60}, AlignCase{"right", 340},
                                         AlignCase{"center", 180}, AlignCase{"justify", 60}),
                         [](const auto& info) { return info.param.align; });

TEST(LineLayout, AlignsLinesAsTheirBlockSays) {
    // The alignment is that of the paragraph; a span at the line's start may not send the line to
    // the right.
    LaidOutDocument document("<p><span>一</span>二</p>", NoIndent + "span { text-align: right }");
    EXPECT_FLOAT_EQ(document.placeOf(U"一").left, 20);
}

TEST(LineLayout, NeverStartsALineWithAClosingMark) {
    // The full stop is the 19th character; the commas give up their blanks for it.
    LaidOutDocument document("<p>一二三四，五，六七八九十一二三四五六。八</p>", NoIndent);
    EXPECT_THAT(document.lines(), ElementsAre("一二三四，五，六七八九十一二三四五六。", "八"));
    // Half of the full stop is blank, so only its first 10 need to lie within the edge. The
    // tolerance covers rounding of the squeezed places.
    EXPECT_LE(document.place(18).left + 10, 380.01f);
    EXPECT_EQ(document.page(0).getLine(0)->getEndReason(), LineEnd::Squeezed);

    // Eighteen characters fill the line and there is no earlier mark to take a blank from, so the
    // comma cannot simply be squeezed in.
    LaidOutDocument noRoom("<p>一二三四五六七八九十一二三四五六七八，一</p>", NoIndent);
    // A search from behind that may start only at 0 finds the comma just at the beginning of the
    // line.
    for (const std::string& line : noRoom.lines())
        EXPECT_NE(line.rfind("，", 0), 0u) << line;
}

TEST(LineLayout, DrawsMarksSideBySideTogether) {
    // The full stop is blank in its right half and the bracket in its left. Set at full width,
    // they would stand 20 apart with a hole between them.
    LaidOutDocument document("<p>一。「二」三</p><p>《四》</p>", NoIndent);
    float distance = document.placeOf(U"「").left - document.placeOf(U"。").left;
    EXPECT_LT(distance, 20);
    // An opening mark at the line's start hangs its blank over the edge.
    EXPECT_FLOAT_EQ(document.placeOf(U"《").left, 10);
}

TEST(LineLayout, DoesNotPartWordsAtApostrophes) {
    // Three words with their spaces are 33 letters, so "don" would just fill the line of 36. Only
    // if the apostrophe counts as part of the word does the whole of it go down.
    LaidOutDocument document("<p>aaaaaaaaaa aaaaaaaaaa aaaaaaaaaa don\u2019t</p>", NoIndent);
    EXPECT_THAT(document.lines(), ElementsAre("aaaaaaaaaa aaaaaaaaaa aaaaaaaaaa ", "don\u2019t"));
}

TEST(LineLayout, CollapsesSpaces) {
    LaidOutDocument document("<p>a <b> b</b></p>", NoIndent);
    // The letter is 10 wide and one space follows, so "b" begins at 20 + 10 + 10. The second
    // space, inside the tag, would otherwise put it at 50.
    EXPECT_FLOAT_EQ(document.placeOf(U"b").left, 40);
}

TEST(LineLayout, BreaksLongWordsWhereTheBookAllowsIt) {
    // Both long words together exceed a line, so the first wbr breaks it. The second has no need
    // to, and neither leaves a sign in the line's text.
    LaidOutDocument document("<p>aaaaaaaaaaaaaaaaaaaa<wbr/>bbbbbbbbbbbbbbbbb<wbr/>c</p>", NoIndent);
    EXPECT_THAT(document.lines(), ElementsAre("aaaaaaaaaaaaaaaaaaaa", "bbbbbbbbbbbbbbbbbc"));
}

TEST(LineLayout, KeepsTheMarksOfNotesLargeEnoughToTap) {
    const std::string css =
        NoIndent + "sup { font-size: 0.7em; vertical-align: super } .s { font-size: 57% }";
    // Both sizes together make 20 * 0.57 * 0.7, about 8. A link raises that to 13, whether it
    // stands around the superscript or inside it; a superscript without a link stays small. A
    // Chinese character is as wide as its type is high, so the width tells the size.
    for (const std::string mark : {"<a class='s' href='#n'><sup>二</sup></a>",
                                   "<span class='s'><sup><a href='#n'>二</a></sup></span>"})
        EXPECT_FLOAT_EQ(LaidOutDocument("<p>一" + mark + "</p>", css).placeOf(U"二").width(), 13) << mark;
    EXPECT_LT(LaidOutDocument("<p>一<sup class='s'>二</sup></p>", css).placeOf(U"二").width(), 13);
}

TEST(LineLayout, BreaksLongUrlsAtSeparators) {
    LaidOutDocument document("<p>see http://example.com/aaaaaaaaaa/bbbbbbbbbbbbbbbbbbbbbbbb</p>", NoIndent);
    // Stops the test here if there is a single line. The line then ends behind the last slash that
    // fits, with no hyphen to change the address.
    ASSERT_GE(document.lines().size(), 2u);
    EXPECT_EQ(document.lines()[0], "see http://example.com/aaaaaaaaaa/");
}

TEST(LineLayout, ADotBeforeAClosingMarkPartsNoAddress) {
    // The growing run of letters moves the bracketed word across the line of 36, so that the edge
    // falls at different places in it, among them right before the closing bracket.
    for (int letters = 1; letters < 40; ++letters) {
        const std::string text = std::string(letters, 'i') + " (SOMEWHEREINEUROPE.)";
        EXPECT_THAT(LaidOutDocument("<p>" + text + "</p>", NoIndent).lines(), Not(Contains(")"))) << letters;
    }
}

TEST(LineLayout, KeepsSuperscriptsInTheirLine) {
    LaidOutDocument plain("<p>一一<br/>二</p>", NoIndent);
    LaidOutDocument raised("<p>一<sup>一</sup><br/>二</p>",
                           NoIndent + "sup { font-size: 0.6em; vertical-align: super }");
    // A plain line and one with a superscript must leave the same distance to the next, or
    // paragraphs with notes would look uneven.
    EXPECT_FLOAT_EQ(raised.baselineOf(U"二"), plain.baselineOf(U"二"));
    EXPECT_LT(raised.place(1).top, raised.place(0).top);
}

TEST(LineLayout, PutsRubyAboveItsBase) {
    LaidOutDocument document("<p>一<ruby>二<rp>(</rp><rt>aaaa</rt><rp>)</rp></ruby>三</p>",
                             NoIndent + "rt { font-size: 0.5em }");
    EXPECT_THAT(document.lines().size(), 1);
    const Rect base = document.placeOf(U"二");
    const Rect note = document.placeOf(U"aaaa");
    EXPECT_LT(note.top, base.top);
    // The note has four letters of 5, which is just as wide as its base of 20, so it may begin
    // where the base does but not behind it.
    EXPECT_LE(note.left, base.left);
    EXPECT_GE(document.placeOf(U"三").left, base.right);
}

TEST(LineLayout, ARubyThatIsTooHighForThePageTakesItsLineAlong) {
    const std::string lines = repeat("<p>一</p>", 17) + "<p>二<ruby>三<rt>a</rt></ruby></p>";
    // The padding pushes the last of eighteen lines step by step over the end of the page.
    // Wherever the ruby stops fitting, its line must move as a whole and not leave the first
    // character behind.
    for (int top = 0; top < 40; top += 2) {
        const LaidOutDocument document("<div style='padding-top: " + std::to_string(top) + "px'>" + lines +
                                           "</div>",
                                       Plain + "rt { font-size: 0.5em }");
        const int page = document.pageCount() - 1;
        EXPECT_EQ(document.lines(page).back(), "二三a") << top;
    }
}

TEST(LineLayout, WrapsARubyThatIsWiderThanThePage) {
    const std::string css = NoIndent + "rt { font-size: 0.5em }";
    const std::string base = "one two three four five six seven eight nine ten eleven";
    // The base has 55 letters for a line of 36, so it begins a new line and is parted at its
    // spaces. The note comes behind the base in the element order and so stands before the last
    // character in the line's text.
    LaidOutDocument wideBase("<p>一<ruby>" + base + "<rt>note</rt></ruby>二</p>", css);
    EXPECT_THAT(wideBase.lines(), testing::ElementsAre("一", "one two three four five six seven ",
                                                       "eight nine ten elevennote二"));
    // The note has 110 letters of 5, or 550, which is more than the 360 of a line.
    LaidOutDocument wideNote("<p><ruby>一<rt>" + base + base + "</rt></ruby>二</p>", css);
    for (const auto& line : wideNote.page(0).getLines())
        EXPECT_LE(line->getRect().right, 380);
}

TEST(LineLayout, WrapsCodeAtMarksUnlessABlockShowsItWhole) {
    std::string code = "aaaaaaaaaa(bbbbbbbbbb,cccccccccc,dddddddddd)";
    std::string css = "pre { white-space: pre; text-indent: 0 }";
    // The code has 44 characters. Two commas lie within the first 36, and the line ends behind the
    // second, after 33.
    EXPECT_EQ(LaidOutDocument("<pre>" + code + "</pre>", css).lines()[0],
              "aaaaaaaaaa(bbbbbbbbbb,cccccccccc,");
    LaidOutDocument active("<pre class='zq-codeActive'>" + code + "</pre>", css);
    // With this class the code stays in one line that is wider than the page. The page then has to
    // offer the block as an interactive one and carry the flag for code, which is one bit among
    // others.
    EXPECT_THAT(active.lines(), ElementsAre(code));
    EXPECT_EQ(active.page(0).getInteractiveBlocks().size(), 1u);
    EXPECT_TRUE(active.page(0).getPageType() & PageCodeBlock);
}

TEST(LineLayout, HyphenatesWordsButNoAddresses) {
    TemporaryFolder folder;
    // Digits stand between letters, the highest one at a place counts, and odd ones allow a break.
    // "hy3ph" allows one behind "hy". "n2at" forbids one behind the "n", but the 5 of "en5at"
    // outweighs it, so "hyphen-ation" is allowed.
    folder.write("en.pattern", "hy3ph\nn2at\nen5at\n");
    ASSERT_TRUE(Hyphenator::loadPatterns(Hyphenator::english, folder.path()));
    const std::string start(14, 'x');
    // Both "hy-" and "hyphen-" would be allowed; the longer part is taken because it still fits.
    EXPECT_EQ(LaidOutDocument("<p>" + start + " yyyyyyyyyyy hyphenation</p>", NoIndent).lines()[0],
              start + " yyyyyyyyyyy hyphen-");
    // An address is parted behind its slash without a hyphen, since a reader might take the hyphen
    // for a part of it.
    EXPECT_EQ(LaidOutDocument("<p>" + start + " http://a.b/hyphenation</p>", NoIndent).lines()[0],
              start + " http://a.b/");
    // The column is 40 wide, which is four letters. "hy-" takes 30 of them, while the whole word
    // needs at least 60.
    for (const std::string word : {"hyphen", "hyphenä"})
        EXPECT_EQ(LaidOutDocument("<div style='width:2em'><p>" + word + "</p></div>", NoIndent).lines()[0],
                  "hy-");
    // The second case is the same letter as the first, written as a base letter with a combining
    // mark; the last is a ligature of two letters.
    for (const std::string beyond : {"ä", "a\u0308", "ß", "ﬁ"}) // the patterns know nothing of these words
        EXPECT_EQ(
            LaidOutDocument("<p>" + start + " yyyyyyyyyyy hyphen" + beyond + "tion</p>", NoIndent).lines()[0],
            start + " yyyyyyyyyyy ");
    for (const std::string rule : {"text-align: center", "text-align: right"}) // titles come so, too
        EXPECT_EQ(
            LaidOutDocument("<p style='" + rule + "'>" + start + " yyyyyyyyyyy hyphenation</p>", NoIndent)
                .lines()[0],
            start + " yyyyyyyyyyy ");
    // The size is set to that of plain text so that the title's line has the same room as the
    // paragraph's above. It is thus the kind of block that prevents the hyphen, and not the width.
    EXPECT_EQ(
        LaidOutDocument("<h4>" + start + " yyyyyyyyyyy hyphenation</h4>", "h4 { font-size: 1em }").lines()[0],
        start + " yyyyyyyyyyy ");
    for (const std::string tag : {"code", "tt", "kbd", "samp"})
        EXPECT_EQ(LaidOutDocument("<p>" + start + " yyyyyyyyyyy <" + tag + ">hyphenation</" + tag + "></p>",
                                  NoIndent)
                      .lines()[0],
                  start + " yyyyyyyyyyy ");
    // A second file brings patterns for a language of its own. Everything is unloaded first so
    // that the folder is read again with both files in it.
    folder.write("hyph_xx.dic", "UTF-8\nen1a\n");
    Hyphenator::unloadAll();
    ASSERT_TRUE(Hyphenator::loadPatterns(Hyphenator::english, folder.path()));
    // "xx" has its own file and "en" still has the English patterns. "yy" has none, and its words
    // must stay whole instead of being parted by the rules of another language.
    for (const auto& [language, end] : {std::pair{"xx", "hyphen-"}, {"yy", ""}, {"en", "hyphen-"}})
        EXPECT_EQ(LaidOutDocument("<div xml:lang='" + std::string(language) + "'><p>" + start +
                                      " yyyyyyyyyyy hyphenation</p></div>",
                                  NoIndent)
                      .lines()[0],
                  start + " yyyyyyyyyyy " + end)
            << language;
    // The pattern of this language would allow a break before the "a". Behind it there would be
    // just one letter, as the accent and the comma are characters but no letters, so the word goes
    // down whole.
    const std::string accent = "<div xml:lang='xx'><p>" + start + " yyyyyyyyyyyyy hyphena\u0301,</p></div>";
    EXPECT_EQ(LaidOutDocument(accent, NoIndent).lines()[0], start + " yyyyyyyyyyyyy ");
    // The patterns are loaded by static calls and not by a document. Left in place, they could
    // part words in the tests that run later.
    Hyphenator::unloadAll();
}

TEST(LineLayout, ShowsSoftHyphensOnlyAtTheEndOfALine) {
    // Lines of 36 letters.
    const std::string start(28, 'x'), shy = "\u00AD";
    // The start and a space take 29 letters. "hyphen-" fills the line to 36 exactly. "hyphens-"
    // would make 37, so the second word is parted at its earlier soft hyphen. "hyphens" without a
    // hyphen fits again, so nothing is parted. The soft hyphens remain in the expected text
    // because they are elements, even where they are not shown.
    for (const auto& [word, line] : {std::pair{"hyphen" + shy + "ated", " hyphen" + shy + "-"},
                                     {"hy" + shy + "phens" + shy + "ated", " hy" + shy + "-"},
                                     {"hy" + shy + "phens", " hy" + shy + "phens"}})
        EXPECT_EQ(LaidOutDocument("<p>" + start + " " + word + "</p>", NoIndent).lines()[0], start + line);
}

TEST(LineLayout, GivesNoRoomToInvisibleCharacters) {
    for (const std::string invisible :
         {"\u00AD", "\u200B", "\u200D", "\u2060", "\uFE0F", "\U0001F3FD", "\U000E0100", "\x0C", "\x1A"})
        EXPECT_FLOAT_EQ(LaidOutDocument("<p>a" + invisible + "b</p>", NoIndent).placeOf(U"b").left, 30);
}

TEST(LineLayout, KeepsTheColumnsOfWrappedCode) {
    // The first long name ends after 34 characters, so the second has to wrap. Justifying the
    // wrapped line would move "b" and spoil the columns.
    std::string css = "pre { white-space: pre; text-indent: 0 }", longName(30, 'a');
    LaidOutDocument whole("<pre>a b</pre>", css);
    LaidOutDocument wrapped("<pre>a b " + longName + " " + longName + "</pre>", css);
    EXPECT_GT(wrapped.lines().size(), 1u);
    EXPECT_EQ(wrapped.placeOf(U"b").left, whole.placeOf(U"b").left);
}

TEST(LineLayout, IndentsByTheBlocksLetters) {
    // An em is the paragraph's own 20 and not the 60 of the large letter in it: 20 + 2 * 20 = 60.
    EXPECT_FLOAT_EQ(
        LaidOutDocument("<p><big>a</big></p>", "p { text-indent: 2em } big { font-size: 3em }").place(0).left,
        60);
}

TEST(LineLayout, IndentsLargePrintButNoTitles) {
    const std::string css = "p { margin: 0 } .large { font-size: 1.5em }";
    // One large paragraph before smaller ones counts as a title and gets less indent than the text
    // below it.
    LaidOutDocument titled("<p class='large'>一</p><p>二</p><p>三</p>", css);
    EXPECT_LT(titled.placeOf(U"一").left, titled.placeOf(U"二").left);
    // With large paragraphs on both sides of a blank one, the large type is the text itself and is
    // indented, the first paragraph like the second.
    LaidOutDocument large("<p class='large'>一</p><p>\u00A0</p><p class='large'>二</p>", css);
    EXPECT_GT(large.placeOf(U"一").left, titled.placeOf(U"一").left);
    EXPECT_FLOAT_EQ(large.placeOf(U"一").left, large.placeOf(U"二").left);
    // Six letters fill a line, but it is no note at a side.
    EXPECT_FLOAT_EQ(
        LaidOutDocument("<p class='large'>一</p><p class='large'>二</p>", ".large { font-size: 3em }")
            .placeOf(U"二")
            .left,
        20 + 2 * 60);
}

TEST(LineLayout, LeavesRoomForWordsBehindAWideIndent) {
    // The indent of 600 is wider than the line of 360 and has to give way, or the word would have
    // no room.
    EXPECT_EQ(LaidOutDocument("<p>Signature</p>", "p { text-indent: 30em }").lines().size(), 1u);
    // Eighteen characters fill a line.
    LaidOutDocument letter("<p class='sign'>一二三四</p><p class='date'>五六七</p>",
                           ".sign { text-indent: 12em } .date { text-indent: 15em }");
    // Twelve characters of indent and four of text stay below eighteen, and fifteen with three
    // fill the line exactly, so both indents are kept in full.
    EXPECT_FLOAT_EQ(letter.placeOf(U"一").left, 20 + 12 * 20);
    EXPECT_FLOAT_EQ(letter.placeOf(U"五").left, 20 + 15 * 20);
    LaidOutDocument date("<p>一二三四五六七八九十一二</p>", "p { text-indent: 15em }");
    // Fifteen and twelve characters are too many for eighteen. The indent is cut down to the six
    // that the text leaves free.
    EXPECT_FLOAT_EQ(date.place(0).left, 20 + 6 * 20);
}

TEST(LineLayout, IndentsByAShareOfThePage) {
    EXPECT_FLOAT_EQ(LaidOutDocument("<p>一</p>", "p { text-indent: 5% }").place(0).left, 20 + 0.05f * 360);
    LaidOutDocument cell("<table><tr><td><p>一二三四五</p></td><td>" + repeat("六", 60) +
                             "</td></tr></table>",
                         "p { text-indent: 10% }");
    // The five characters must still fit into one line behind the indent. So the column has to be
    // wide enough for both, although the long text beside it asks for room as well.
    EXPECT_FLOAT_EQ(cell.placeOf(U"五").top, cell.placeOf(U"一").top);
}

TEST(LineLayout, KeepsAMarkWithTheWordThatFillsItsLine) {
    // The paragraph is 80 wide, which the eight letters fill. The full stop is kept with them
    // beyond the edge, and the space behind it may stay there too.
    LaidOutDocument document("<p>abcdefgh. x</p>", "p { width: 4em; text-indent: 0 }");
    EXPECT_THAT(document.lines(), ElementsAre("abcdefgh. ", "x"));
}

TEST(LineLayout, MakesRoomForQuotationMarks) {
    const auto place = [](const std::string& body, const std::u32string& letter) {
        return LaidOutDocument("<p>" + body + "</p>", NoIndent).placeOf(letter);
    };
    EXPECT_FLOAT_EQ(place("<q>a</q>b", U"b").left, place("“a”b", U"b").left);
    // The inner pair takes single marks, the outer one double marks. The letter behind them shows
    // whether all four got their room.
    EXPECT_FLOAT_EQ(place("<q>a <q>b</q></q>c", U"c").left, place("“a ‘b’”c", U"c").left);
}

TEST(LineLayout, MakesRoomForWhatASheetWritesBesideWords) {
    // Compares with the same words written out in the body. Text that is positioned absolutely, a
    // character from the private use area and a content with a counter take no room at all. An
    // attribute is replaced by its value, here the class "c". In the last case the selector with
    // the class wins over the later, simpler one.
    for (const auto& [rule, shown] : {std::pair{"i::before { content: 'No: ' }", "No: ab"},
                                      {"i:after { content: '\\29' }", "a)b"},
                                      {"i:before { content: 'x' } i::before { position: absolute }", "ab"},
                                      {"i:before { content: '\\f101' }", "ab"},
                                      {"i:before { content: 'x' counter(c) }", "ab"},
                                      {"i:before { content: 'x' attr(class) ': ' }", "xc: ab"},
                                      {"i.c:before { content: 'x' } i:before { content: 'yyyy' }", "xab"}})
        EXPECT_FLOAT_EQ(LaidOutDocument("<p><i class='c'>a</i>b</p>", NoIndent + rule).placeOf(U"b").left,
                        LaidOutDocument("<p>" + std::string(shown) + "</p>", NoIndent).placeOf(U"b").left)
            << rule;
}

TEST(LineLayout, MakesRoomForFramesAroundWords) {
    // Margin, border and padding are 2 + 2 + 6 = 10 at either side; the 9px above and below do not
    // count for the width.
    const std::string css = NoIndent + "b { margin: 0 0.1em; border: solid 0.1em; padding: 9px 0.3em }";
    LaidOutDocument document(
        "<p>一<b>二<i>三</i></b>四</p><p>五<b>六七八九十一二三四五六七八九十</b>一二</p>", css);
    // The first character ends at 40 and the frame adds 10. The inner tag adds nothing, so the
    // third follows at 70, and behind the frame's end the last stands at 90 + 10 = 100.
    EXPECT_FLOAT_EQ(document.placeOf(U"二").left, 50);
    EXPECT_FLOAT_EQ(document.placeOf(U"三").left, 70);
    EXPECT_FLOAT_EQ(document.placeOf(U"四").left, 100);
    // In the second paragraph the first character, the frame with its fifteen and one more make 20
    // + 320 + 20 = 360, so the last one goes down.
    EXPECT_THAT(document.lines(), ElementsAre("一二三四", "五六七八九十一二三四五六七八九十一", "二"));
    // Seventeen characters take 340. A bare eighteenth would fit, but with its frame it needs 40.
    LaidOutDocument full("<p>一二三四五六七八九十一二三四五六七<b>八</b></p>", css);
    EXPECT_THAT(full.lines(), ElementsAre("一二三四五六七八九十一二三四五六七", "八"));
}

TEST(LineLayout, KeepsWordsWithWideMarginsWhole) {
    const std::string signature = "<p><span>Yours faithfully</span><br/><span>一二三</span>四</p>";
    // 5em is 100 and leaves room for the 160 of the signature. 14em is 280 and does not, so the
    // margin is cut to 360 - 160 = 200, and so is 60em. The "#" stands for the break.
    for (const auto& [margin, left] : {std::pair{"5em", 120}, {"14em", 220}, {"60em", 220}}) {
        const LaidOutDocument document(signature, NoIndent + "span { margin-left: " + margin + " }");
        EXPECT_THAT(document.lines(), ElementsAre("Yours faithfully#", "一二三四")) << margin;
        EXPECT_FLOAT_EQ(document.place(0).left, static_cast<float>(left)) << margin;
    }
    const LaidOutDocument wide("<p><b>" + std::string(34, 'a') + "</b></p>",
                               NoIndent + "b { margin-left: 9em }");
    // The word of 340 leaves only 20 of the margin, which puts it at 40.
    EXPECT_FLOAT_EQ(wide.place(0).left, 40);
    const LaidOutDocument blank("<p>一<b>二三</b>四</p>", NoIndent + "b { padding-right: 30em }");
    // The padding is wider than a line, but it only sends the following character down and does
    // not part the framed ones.
    EXPECT_THAT(blank.lines(), ElementsAre("一二三", "四"));
    const LaidOutDocument longer("<p><b>" + std::string(50, 'a') + " b</b></p>",
                                 NoIndent + "b { margin: 0 30em }");
    // With wide margins and a word longer than a line together, what counts is that no character
    // is lost or doubled.
    EXPECT_EQ(longer.text(), std::string(50, 'a') + " b");
}

TEST(LineLayout, CentresWordsWithoutTheWideSpacesBehindThem) {
    // The character alone is centred at 20 + (360 - 20) / 2 = 190, and spaces behind it do not
    // change that. A space before it counts: both are 40 wide, begin at 180 and put the character
    // at 200. With a space at either side it stands in the middle again.
    for (const auto& [text, left] : {std::pair{"一　", 190}, {"一　　", 190}, {"　一　", 190}, {"　一", 200}})
        EXPECT_FLOAT_EQ(
            LaidOutDocument("<p>" + std::string(text) + "</p>", NoIndent + "p { text-align: center }")
                .placeOf(U"一")
                .left,
            left)
            << text;
}

TEST(LineLayout, PutsTheTextBehindTabsIntoColumns) {
    // A column is eight letters or 80 wide, so up to seven letters lead to 20 + 80 = 100. A break
    // starts the columns anew, so the "b" before it does not count.
    for (const std::string text : {"\t一", "a\t一", "aaaaaaa\t一", "b<br/>aa\t一"}) {
        LaidOutDocument document("<pre>" + text + "</pre>", "pre { text-indent: 0; white-space: pre }");
        EXPECT_FLOAT_EQ(document.placeOf(U"一").left, 100) << text;
    }
    // Eight letters fill the first column completely, and the tab leads to the next one at 180.
    EXPECT_FLOAT_EQ(LaidOutDocument("<pre>aaaaaaaa\t一</pre>", "pre { text-indent: 0; white-space: pre }")
                        .placeOf(U"一")
                        .left,
                    180);
}

TEST(LineLayout, KeepsBoxesInTheLineWhole) {
    const std::string css = NoIndent + "b { display: inline-block; padding: 0.5em; background: #eee } ";
    // The fourteen characters take 280. The box needs 90 for its content and 20 for its padding,
    // too much for the 80 left, so it goes down whole although it has a space inside where text
    // could be parted.
    const std::string before = "<p>一二三四五六七八九十一二三四";
    const LaidOutDocument boxes(before + "<b>甲 乙丙丁</b>戊</p><p>末</p>", css);
    EXPECT_THAT(boxes.lines(), ElementsAre("一二三四五六七八九十一二三四", "甲 乙丙丁戊", "末"));
    // The usual 30 between baselines grow by the padding of 10 above the box, and the next
    // distance by the 10 below it. The box itself is 30 + 20 = 50 high.
    EXPECT_NEAR(boxes.baselineOf(U"甲") - boxes.baselineOf(U"一"), 40, 0.01);
    EXPECT_NEAR(boxes.baselineOf(U"末") - boxes.baselineOf(U"甲"), 40, 0.01);
    const auto& records = boxes.page(0).getBoxRecords();
    ASSERT_EQ(records.size(), 1u);
    EXPECT_NEAR(records[0].rect.height(), 50, 0.01);
    EXPECT_NEAR(records[0].rect.right, boxes.placeOf(U"丁").right + 10, 0.01);
    // The padding lies inside the box, so the character behind it begins right at the box's edge.
    EXPECT_NEAR(records[0].rect.right, boxes.placeOf(U"戊").left, 0.01);

    // Seventeen characters and the padding make 360, exactly one line. The first character is left
    // alone in its own and is centred there.
    const LaidOutDocument centred("<p style='text-align: center'>一<b>" + repeat("甲", 17) + "</b></p>", css);
    EXPECT_NEAR(centred.placeOf(U"一").left, 190, 0.01);

    // What no line has room for is parted like any text.
    const LaidOutDocument text(before + "<b>" + repeat("五", 30) + "</b>九</p>", css);
    EXPECT_EQ(text.lines().front(), "一二三四五六七八九十一二三四五五五");
}

TEST(LineLayout, IndentsTheFirstParagraphAsTheBookDoes) {
    const std::string text = "<p>一</p><p>二</p>";
    // Gives the left edges of both paragraphs, where 20 is the margin and so means no indent.
    const auto indentsOf = [&](const std::string& css) {
        const LaidOutDocument page(text, css);
        return std::pair(page.placeOf(U"一").left, page.placeOf(U"二").left);
    };
    EXPECT_EQ(indentsOf(""), std::pair(60.0f, 60.0f));
    // A sheet that indents only a paragraph behind another one means the first to stand at the
    // margin, so the usual indent of 40 must not be added there. Without such a rule both get it,
    // and a rule for the first is followed.
    EXPECT_EQ(indentsOf("p + p {text-indent: 1em}"), std::pair(20.0f, 40.0f));
    EXPECT_EQ(indentsOf("p {text-indent: 3em} p + p {text-indent: 1em}"), std::pair(80.0f, 40.0f));
}

TEST(LineLayout, RunsFromRightToLeftInHebrew) {
    const LaidOutDocument hebrew("<p>אב 12</p>", NoIndent);
    // The first letter in reading order stands at the right edge and the second to its left. The
    // number comes further left, but its digits still run from left to right.
    EXPECT_NEAR(hebrew.placeOf(U"א").right, 380, 0.01);
    EXPECT_NEAR(hebrew.placeOf(U"ב").right, hebrew.placeOf(U"א").left, 0.01);
    EXPECT_LT(hebrew.placeOf(U"2").right, hebrew.placeOf(U"ב").left);
    EXPECT_NEAR(hebrew.placeOf(U"1").right, hebrew.placeOf(U"2").left, 0.01);
    const LaidOutDocument quoted("<p>a אב b</p>", NoIndent);
    // Here a Latin letter comes first, so the line begins at the left and just the Hebrew word
    // inside it runs the other way.
    EXPECT_NEAR(quoted.placeOf(U"a").left, 20, 0.01);
    EXPECT_NEAR(quoted.placeOf(U"ב").right, quoted.placeOf(U"א").left, 0.01);
    EXPECT_GT(quoted.placeOf(U"b").left, quoted.placeOf(U"א").left);
    // Neither brackets nor a Japanese reading make a line run to the left. Were they taken for
    // that, the brackets would be mirrored.
    const LaidOutDocument reading("<p><ruby>（字）<rt>じじじじ</rt></ruby></p>", NoIndent);
    const PageLine& line = *reading.page(0).getLines().front();
    for (int i = line.getStartElementIndex(); i < line.getEndElementIndex(); ++i)
        EXPECT_FALSE(line.runsLeft(i, i + 1)) << i; // its brackets open as they are written
}

TEST(LineLayout, WidensLabelsOfFields) {
    const LaidOutDocument document("<p><label>一</label>二</p>",
                                   NoIndent + "label { display: inline-block; width: 50% }");
    // Half of 360 is 180, so the text behind the label begins at 200 however short the label is.
    EXPECT_FLOAT_EQ(document.placeOf(U"二").left, 200);
}

TEST(LineLayout, WidensBoxesInTheLine) {
    // The box is 80 wide, written as 4em or as 22.2222% of 360, and runs from 40 to 120. Its
    // character of 20 leaves 60 free: none, half or all of it lies to the left, which gives 40, 70
    // or 100. What follows the box stands at 120 in each case.
    for (const auto& [style, place] : {std::pair{"4em; text-align: left", 40},
                                       {"4em; text-align: center", 70},
                                       {"4em; text-align: right", 100},
                                       {"22.2222%", 40}}) {
        const LaidOutDocument number(
            "<p>一<b>二</b>三</p>",
            NoIndent + "b { display: inline-block; background: red; width: " + style + " }");
        EXPECT_NEAR(number.placeOf(U"二").left, place, 0.01) << style;
        EXPECT_NEAR(number.placeOf(U"三").left, 120, 0.01) << style;
        const Rect box = number.page(0).getBoxRecords().at(0).rect;
        EXPECT_NEAR(box.left, 40, 0.01) << style;
        EXPECT_NEAR(box.right, 120, 0.01) << style;
    }
}

TEST(LineLayout, AlignsBoxesByTheirWholeWidth) {
    // The numbers stand for shares of the free room: 20 for none, 30 for half, 40 for all of it.
    for (const auto& [align, left] : {std::pair{"left", 20}, {"center", 30}, {"right", 40}}) {
        const LaidOutDocument rows(
            "<p><b>一</b> <b>二</b> <b>三</b> <b>四</b></p>",
            NoIndent + "b { display: inline-block; text-align: left; width: 8em } p { text-align: " + align +
                " }");
        EXPECT_THAT(rows.lines(), ElementsAre("一 二 ", "三 四"));
        const float space = rows.placeOf(U"二").left - rows.placeOf(U"一").left - 160;
        // Two boxes of 160 and a space fit into 360, a third does not. The space is measured above
        // instead of being taken for 10. The one behind the second box does not count as used
        // room, or centred and right-aligned rows would stand too far left.
        const float missing = static_cast<float>(left - 20) / 20 * (360 - 320 - space);
        EXPECT_NEAR(rows.placeOf(U"一").left, 20 + missing, 0.01) << align;
        // The second row has no space at its end and must still begin below the first.
        EXPECT_NEAR(rows.placeOf(U"三").left, 20 + missing, 0.01) << align;
    }
}

TEST(LineLayout, SetsFramedWordsOfAFlexibleBoxApart) {
    const LaidOutDocument row("<div><b>一</b><b>二</b><i>三</i></div>",
                              NoIndent +
                                  "div { display: flex; gap: 1em; text-indent: 0 } b { background: red }");
    // Each character is 20 wide and followed by a gap of 20: the second begins at 20 + 40 and the
    // third, which has no frame, at 60 + 40.
    EXPECT_NEAR(row.placeOf(U"二").left, 60, 0.01);
    EXPECT_NEAR(row.placeOf(U"三").left, 100, 0.01);
}

TEST(LineLayout, PartsOverlongWordsBehindASign) {
    LaidOutDocument document("<p>$(watermark_information_familylongest)</p>", NoIndent);
    // The word has 38 characters. It is parted behind its last underscore, after 24, and not at
    // the edge in the middle of a name.
    EXPECT_THAT(document.lines(), ElementsAre("$(watermark_information_", "familylongest)"));
    const std::string most = repeat("R", 30);
    LaidOutDocument early("<p>NORMAL_" + most + "</p>", NoIndent);
    // "NORMAL_" and thirty letters make 37, one too many. The sign is used even though it leaves
    // most of the first line empty, because the rest then stays whole.
    EXPECT_THAT(early.lines(), ElementsAre("NORMAL_", most));
}

TEST(LineLayout, KeepsAnOverlongWord) {
    LaidOutDocument document("<p>" + std::string(100, 'a') + "</p>", NoIndent);
    // With no sign to part it at, the word is cut at the edge. The comparison also shows that no
    // hyphen is added there, as text() would contain it; a hundred letters at 36 a line need three
    // lines.
    EXPECT_EQ(document.text(), std::string(100, 'a'));
    EXPECT_GT(document.lines().size(), 2u);
}

}
}
