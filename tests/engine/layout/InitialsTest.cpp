/*
 * Checks where an enlarged first letter stands in relation to the text, page numbers and titles
 * around it. Each test lays out a small body with its style sheet and reads rectangles, baselines
 * or lines back from the finished pages. Because the fonts have fixed widths, distances can be
 * foretold: at size 20 a letter is 10 wide and a Chinese character 20. The tests share no state,
 * so their order is free.
 */
#include "tests/engine/layout/LaidOutDocument.h"

#include <gtest/gtest.h>

namespace engine::test {
namespace {

TEST(Initials, HangsBelowItsLineBehindAQuotationMark) {
    LaidOutDocument document("<p>“<span>T</span>he rest</p>", Plain + "span { float: left; font-size: 3em }");
    // Heights grow downwards, so the greater baseline is the lower one.
    EXPECT_GT(document.baselineOf(U"T"), document.baselineOf(U"he"));
    EXPECT_LT(document.placeOf(U"T").right, document.placeOf(U"he").left);
}

TEST(Initials, KeepsAFloatingLetterWithItsWord) {
    const std::string css = "p { margin: 0; text-indent: 2em } .f { float: left; font-size: 2em }";
    LaidOutDocument word("<p><span class='f'>T</span>he rest</p>", css);
    // The indent of 40 belongs before the floating letter. Set between the letter and its word, it
    // would tear "T" from "he" by that much.
    EXPECT_FLOAT_EQ(word.placeOf(U"he").left, word.placeOf(U"T").right);
}

TEST(Initials, PutsASpaceBehindADropCapThatIsAWord) {
    const std::string cap = " { float: left; font-size: 3em } p { margin: 0; text-indent: 2em }";
    for (const LaidOutDocument& document : {LaidOutDocument("<p>I was</p>", "p:first-letter" + cap),
                                            LaidOutDocument("<p><span>I</span> was</p>", "span" + cap)}) {
        // A space of size 20 is 10 wide. The lower bound finds a lost space, the upper one an
        // indent of 40 or a space in the cap's own size, which would be 30.
        const float distance = document.placeOf(U"was").left - document.placeOf(U"I").right;
        EXPECT_GE(distance, 5);
        EXPECT_LE(distance, 10);
    }
}

TEST(Initials, KeepsAWordWithADropCapWholeBehindAPagesNumber) {
    const std::string number = "<p><span class='n'>[Pg 1]</span>";
    const std::string css = "p { margin: 0; text-indent: 2em } .n { position: absolute; left: 92% } ";
    const std::string cap = " { float: left; font-size: 3em }";
    for (const LaidOutDocument& document :
         {LaidOutDocument(number + "It was</p>", css + "p:first-letter" + cap),
          LaidOutDocument(number + "<span class='c'>I</span>t was</p>", css + ".c" + cap)}) {
        EXPECT_NEAR(document.placeOf(U"t").left, document.placeOf(U"I").right, 2);
        // At size 20 the "P" is 10 wide, at the cap's size of 60 it would be 30. The limit of 15
        // thus shows that the number's text was not taken for the paragraph's first letter.
        EXPECT_LT(document.placeOf(U"P").right - document.placeOf(U"P").left, 15);
        EXPECT_GT(document.placeOf(U"P").left, document.placeOf(U"was").right);
        EXPECT_FLOAT_EQ(document.baselineOf(U"P"), document.baselineOf(U"t"));
    }
}

TEST(Initials, MovesAPagesNumberOnWithTheTitleOrDropCapBehindIt) {
    const std::string css = "p, div { margin: 0 } .n { position: absolute; left: 92% } .f { float: right } "
                            ".n, .f { font-size: 0.5em } "
                            ".c { float: left; font-size: 3em }";
    for (const std::string rest :
         {"<p><span class='n'>12</span></p><h2>题</h2>", "<div><span class='f'>12</span></div><h2>题</h2>",
          "<span class='n'>12</span><h1>题</h1>", "<span class='n'>12</span><h4>题</h4>",
          "<div class='n'>12</div><h2>题</h2>",
          "<p><span class='n'>1</span><span class='n'>2</span></p><h2>题</h2>",
          "<p><span class='n'>12</span><span class='c'>T</span>题</p>"}) {
        // Eighteen lines fill the first page, so the title has to go to the second. A number
        // placed by itself could stay behind on the first page, parted from the text it belongs
        // to.
        LaidOutDocument document(repeat("<p>一</p>", 18) + rest + "<p>二</p>", css);
        ASSERT_EQ(document.pageCount(), 2) << rest;
        EXPECT_EQ(document.lines(1)[0], "12") << rest;
        EXPECT_EQ(document.lines(1).back(), "二") << rest;
    }
}

TEST(Initials, SetsTheTextCloseToAnInitialInATable) {
    LaidOutDocument document("<table align='left'><tr><td><p style='line-height: 41pt; text-indent: 0'><span "
                             "style='font-size: 55pt'>O"
                             "</span></p></td></tr></table><p>" +
                                 repeat("nce ", 60) + "</p>",
                             "p { margin: 0; text-indent: 2em } td { padding: 0 }");
    const Rect first = document.placeOf(U"n");
    EXPECT_LT(first.left - document.placeOf(U"O").right, 20);
    int beside = 0;
    // Counts the lines set in from the margin at 20. The line that begins with element 0 is the
    // initial itself and is left out.
    for (const auto& line : document.page(0).getLines())
        beside += line->getStartElementIndex() > 0 && line->getRect().left > 30;
    EXPECT_LE(beside, 4);
}

TEST(Initials, KeepsSpacedLettersSideBySide) {
    LaidOutDocument document("<p><span class='d'>AB</span>c" + repeat("二", 60) + "</p>",
                             Plain + ".d { float: left; font-size: 3em; letter-spacing: 0.2em }");
    EXPECT_FLOAT_EQ(document.baselineOf(U"B"), document.baselineOf(U"A"));
    EXPECT_GE(document.placeOf(U"c").left, document.placeOf(U"B").right);
}

TEST(Initials, DropsTheFirstLetterBesideItsLines) {
    std::string text = repeat("二", 60);
    LaidOutDocument document("<p><span class='zq-dropCaps'>一</span>" + text + "</p>",
                             Plain + "span { zq-drop-caps-lines: 3 }");
    // Four characters of 20 make the width of 80, so the text beside begins at 20 + 80 = 100 and
    // has room for (380 - 100) / 20 = 14 characters. Three such lines use 42 of the 60, and the
    // fourth begins at the margin again.
    EXPECT_FLOAT_EQ(document.place(0).right - document.place(0).left, 80);
    EXPECT_FLOAT_EQ(document.place(1).left, 100);
    EXPECT_EQ(document.lines()[1], repeat("二", 14));
    EXPECT_FLOAT_EQ(document.page(0).getLine(4)->getRect().left, 20);
}

}
}
