/*
 * Checks where floats and the text around them end up: beside each other, below, in nested boxes
 * and across pages. Tests build a LaidOutDocument from HTML and CSS, then compare places and
 * baselines of letters, or read back lines and text to prove that nothing is lost or out of order.
 * As in the tests of box rows, text runs from 20 to 380, a letter is 20 points wide, lines are 30
 * apart and a page holds 18 of them. One px is 1.25 points, and a br takes up an element index
 * like a letter.
 */
#include "tests/engine/layout/LaidOutDocument.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

TEST(FloatLayout, FlowsTextAroundFloats) {
    LaidOutDocument document("<div class='f'>一二</div><p>" + repeat("三", 40) + "</p>",
                             Plain + ".f { float: left }");
    // The float is as wide as its text, and the line beside it that much shorter.
    EXPECT_FLOAT_EQ(document.place(2).left, 60);
    // The float takes 40 of 360 points, which leaves 320, or 16 letters. It is one line tall, so
    // the text below has the full width again and the last line starts at 20.
    EXPECT_EQ(document.lines()[1], repeat("三", 16));
    EXPECT_EQ(document.page(0).getLines().back()->getRect().left, 20);
    EXPECT_EQ(document.text(), "一二" + repeat("三", 40));
}

TEST(FloatLayout, PartsNoWordThatHasRoomBelowAFloat) {
    // The float takes 252 points and leaves 108 beside it. The word has to wait for the full width
    // below rather than be split to fit.
    LaidOutDocument document("<div style='float: left; width: 70%'>一<br/>一</div><p>Kingfishers</p>", Plain);
    EXPECT_THAT(document.lines(), ElementsAre("一#", "一", "Kingfishers"));
}

TEST(FloatLayout, PartsNoWordOfANarrowFloat) {
    // Two percent are about 7 points, less than a single digit, so the float must grow to the
    // width of its word.
    const std::string note = "<div class='f' style='width: 2%'>1024</div>";
    LaidOutDocument document(note + "<p>一</p>" + note + "<p>二</p>", Plain + ".f { float: right }");
    EXPECT_THAT(document.lines(), ElementsAre("1024", "一", "1024", "二"));
    // One line apart: neither float costs the text a line of its own.
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一") + 30);
    EXPECT_LE(document.placeOf(U"4").right, 380);
}

TEST(FloatLayout, PushesNoTextWhoseOwnMarginIsWider) {
    // The wider of the two counts, not their sum. A margin of 120 already clears the float of 40,
    // so the text stays at 140; a margin of 20 does not, and the float's edge at 60 decides.
    for (const auto& [margin, left] : {std::pair{"6em", 140}, {"1em", 60}})
        EXPECT_FLOAT_EQ(LaidOutDocument("<div class='f'>一</div><div>二</div>",
                                        Plain + "div { margin-left: " + margin +
                                            " } .f { float: left; margin: 0; width: 2em }")
                            .placeOf(U"二")
                            .left,
                        left);
}

TEST(FloatLayout, KeepsTheRightEdgeOfRightFloats) {
    LaidOutDocument document("<div class='f'>一二</div><p>三</p>", Plain + ".f { float: right }");
    EXPECT_FLOAT_EQ(document.placeOf(U"二").right, 380);
    // A float on the right leaves the start of the line where it was, and the text stays level
    // with it.
    EXPECT_FLOAT_EQ(document.placeOf(U"三").left, 20);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"一"));
}

TEST(FloatLayout, GoesOnInTheLineAfterAFloatInAParagraph) {
    // A float of two lines also narrows the second line of the paragraph, one of a single line
    // does not.
    for (const std::string note : {"二<br/>二", "二"}) {
        SCOPED_TRACE(note);
        const std::string rest = repeat("四", 30);
        LaidOutDocument document("<p>一<span class='f'>" + note + "</span><b>三<i>四</i></b>" + rest + "</p>",
                                 Floating);
        // The indent of 40 and one letter come before it: 20 + 40 + 20 = 80. The float in between
        // takes no room in the line.
        EXPECT_NEAR(document.placeOf(U"三").left, 80, 1);
        EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"一"));
        const auto& lines = document.page(0).getLines();
        // The thirty letters are more than the 18 a line can hold, so some line begins with 四 and
        // the search has a hit to dereference, once for the iterator and once for the pointer it
        // yields.
        const PageLine& second = **std::ranges::find_if(lines, [&](const auto& line) {
            return getCharacter(document.element(line->getStartElementIndex())) == U'四';
        });
        EXPECT_FLOAT_EQ(second.getRect().left, 20);
        EXPECT_FLOAT_EQ(document.place(second.getStartElementIndex()).top, document.baselineOf(U"一") + 30);
        const Rect floated = document.placeOf(U"二");
        for (const auto& line : lines) {
            const int end = line->getEndElementIndex();
            const Rect place = line->getPlace(end);
            // Only text level with the float's first line is compared. Lines are 30 apart, so a
            // limit of 20 leaves out the neighbouring ones.
            if (getCharacter(document.element(end)) != U'四' || std::abs(place.top - floated.top) > 20)
                continue;
            EXPECT_LE(place.right, floated.left);
        }
        // In reading order the float's text stays where the markup has it, between 一 and 三,
        // although it is placed at the far side.
        EXPECT_THAT(document.text(), testing::EndsWith("二三四" + rest));
    }
}

TEST(FloatLayout, PutsAFloatBesideTheLineInWhichItComesUp) {
    const std::string css = Floating + ".l { float: left }";
    // With nothing behind it the float comes up at the very end of the paragraph, and must still
    // move the letters that were set before it.
    for (const std::string rest : {"", "四"}) {
        SCOPED_TRACE(rest);
        LaidOutDocument left("<p>一二<span class='f l'>3</span>" + rest + "</p><p>五</p>", css);
        EXPECT_FLOAT_EQ(left.placeOf(U"3").left, 20);
        EXPECT_FLOAT_EQ(left.baselineOf(U"3"), left.baselineOf(U"一"));
        EXPECT_FLOAT_EQ(left.placeOf(U"一").left, 80); // half a letter off, and indented
        // Only the indent is left here, 20 + 40. The float is one line tall and no longer pushes
        // the next paragraph.
        EXPECT_FLOAT_EQ(left.placeOf(U"五").left, 60);
        EXPECT_FLOAT_EQ(left.baselineOf(U"五"), left.baselineOf(U"一") + 30);
    }
    // The float is taller than its paragraph and reaches down beside the next one, whose text must
    // still be read after it.
    LaidOutDocument tall("<p>一<span class='f'>二<br/>二<br/>二</span></p><p>" + repeat("三", 40) + "</p>",
                         css);
    EXPECT_FLOAT_EQ(tall.baselineOf(U"二"), tall.baselineOf(U"一"));
    EXPECT_THAT(tall.text(), testing::EndsWith("二" + repeat("三", 40)));

    // Where it has no room, it goes below.
    const std::string full = repeat("一", 14);
    // The indent and 14 letters take 320 points. The remaining 40 are too few for the float's 60,
    // and the line that is already full must not be broken up for it.
    LaidOutDocument wide("<p>" + full + "<span class='f'>二二二</span></p>", css);
    EXPECT_FLOAT_EQ(wide.baselineOf(U"二"), wide.baselineOf(U"一") + 30);
    EXPECT_EQ(wide.lines()[0], full);
}

TEST(FloatLayout, KeepsTheSpaceAroundAFloatInALine) {
    // The space may stand before the float, behind it, or on both sides, where the two collapse
    // into one. Either way a single space of 10 points has to remain between the words.
    for (const char* body :
         {"<p>one <span class='f'>二</span>two</p>", "<p>one<span class='f'>二</span> two</p>",
          "<div><div style='display: inline-block'>one</div> two</div>",
          "<p>one <img src='a.png' class='f'/>two</p>", "<div>one <div class='f'>二</div> two</div>"}) {
        LaidOutDocument document(body, Floating);
        EXPECT_FLOAT_EQ(document.placeOf(U"two").left - document.placeOf(U"e").right, 10) << body;
    }
}

TEST(FloatLayout, GoesOnInTheLineOfATagThatHoldsAFloat) {
    for (const std::string side : {"left", "right"})
        for (const std::string start : {"", "零"}) {
            LaidOutDocument document("<p>" + start + "<b><i><span style='float: " + side +
                                         "'>一</span>二</i></b>三四</p><p>五</p>",
                                     Plain);
            EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"三")) << side << start;
            // 二 ends where 三 begins: closing the tags around the float adds neither a gap nor a
            // new line.
            EXPECT_FLOAT_EQ(document.placeOf(U"二").right, document.placeOf(U"三").left) << side << start;
            EXPECT_GT(document.baselineOf(U"五"), document.baselineOf(U"三")) << side << start;
        }
}

TEST(FloatLayout, GoesOnBehindAPagesNumberAndAPictureAtTheSide) {
    // Two things come out of the flow before the first word: a number set at a fixed place and a
    // float. Neither may push the words down a line.
    LaidOutDocument document(
        "<p><span class='n'>12</span><span class='f'>图<br/>图</span> 一" + repeat("二", 40) + "三</p>",
        Plain + ".n { position: absolute; left: 92%; font-size: 0.5em } .f { float: left }");
    EXPECT_FLOAT_EQ(document.baselineOf(U"1"), document.baselineOf(U"一"));
    EXPECT_FLOAT_EQ(document.place(3).top, document.place(5).top);
    EXPECT_THAT(document.lines()[0], testing::StartsWith("12"));
}

TEST(FloatLayout, KeepsTheFrameInAFloatAroundItsText) {
    for (const std::string width : {"", "; width: 150px"})
        for (const std::string side : {"left", "right"}) {
            LaidOutDocument document("<div style='float: " + side +
                                         "'><div class='i'><p>一二三</p></div></div><p>四</p>",
                                     Plain + ".i { border: 1px solid; padding: 10px" + width + " }");
            const auto& boxes = document.page(0).getBoxRecords();
            ASSERT_EQ(boxes.size(), 1u);
            const Rect box = boxes.front().rect;
            // Border and padding are 11px, that is 13.75 points on each side.
            EXPECT_NEAR(document.placeOf(U"一").left, box.left + 13.75, 1) << side << width;
            // Three letters and both sides make 60 + 27.5 = 87.5. A given width counts without the
            // frame: 150px are 187.5, and with 27.5 more 215.
            EXPECT_NEAR(box.width(), width.empty() ? 87.5 : 215, 1) << side << width;
            // The outer edge of the frame, not that of the text, lies at the side of the page.
            EXPECT_NEAR(side == "left" ? box.left : box.right, side == "left" ? 20 : 380, 1) << width;
        }
}

TEST(FloatLayout, EndsAParagraphInTheLineOfItsFloats) {
    LaidOutDocument document(
        "<p>一<span class='f'>零<br/>零</span>二<span class='f'>零<br/>零</span>三</p><p>四</p>",
        Floating + "p { margin-bottom: 2em }");
    // The indent and two letters lie before it: 20 + 40 + 40 = 100. Neither float breaks the line.
    EXPECT_FLOAT_EQ(document.placeOf(U"三").left, 100);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"一"));
    // A line of 30 and the margin of 40 give 70, the upper end of the range. Waiting for the
    // second line of the floats would add another 30 and fall outside.
    EXPECT_NEAR(document.baselineOf(U"四") - document.baselineOf(U"三"), 65, 5);
}

TEST(FloatLayout, KeepsTheTextsOrderWhenAFloatInAParagraphGoesToTheNextPage) {
    // The 17 paragraphs and the line with 一 fill the page, so the float's three lines have to go
    // to the next. What follows it goes along, or it would be read before the float.
    LaidOutDocument document(repeat("<p>零</p>", 17) + "<p>一<span class='f'>二<br/>二<br/>二</span>三</p>",
                             Floating);
    ASSERT_EQ(document.pageCount(), 2);
    EXPECT_EQ(document.lines(0).back(), "一");
    EXPECT_EQ(document.lines(1).back(), "三");
}

TEST(FloatLayout, ContinuesFloatsThatAreTallerThanAPage) {
    // At ten letters a line the 600 letters make 60 lines, which is more than three pages. The
    // float has to be split, and 末 must still come last.
    std::string text = repeat("一二三四五六七八九十", 60);
    LaidOutDocument document("<p>零</p><div class='f'>" + text + "</div><p>末</p>",
                             Plain + ".f { float: left; width: 10em }");
    EXPECT_EQ(document.text(), "零" + text + "末");
}

// Some makers put a whole chapter into one.
TEST(FloatLayout, BeginsALongFloatWhereItComesUp) {
    // Five lines each, 40 in all, so the float fits on no page.
    const std::string paragraph = "<p>" + repeat("一", 90) + "</p>";
    LaidOutDocument document(
        "<p>零</p><div style='float: left; width: 100%'>" + repeat(paragraph, 8) + "</div>", Plain);
    // One line for 零 and at least 17 of the float: it starts at once instead of leaving the rest
    // of the page empty.
    EXPECT_GE(document.lines(0).size(), 18u);
}

TEST(FloatLayout, FlowsAFloatsTextAroundAFloatInIt) {
    const std::string text = repeat("三", 40);
    // The inner float takes 60 of the outer one's 200 points, so its text starts with seven
    // letters a line and then widens to ten.
    LaidOutDocument document("<p>零</p><div class='f'><div class='g'>一二</div>" + text + "</div>",
                             Plain + ".f { float: left; width: 10em } .g { float: left; width: 3em }");
    EXPECT_EQ(document.pageCount(), 1);
    EXPECT_EQ(document.text(), "零一二" + text);
}

TEST(FloatLayout, PutsAFloatBelowAnotherThatLeavesNoRoomInItsBox) {
    // The floats need 240 and 80 points, which the 360 of the page would allow. It is the indents
    // of the two nested lists that leave too little room.
    LaidOutDocument document("<ul><li><ul><li><span style='float:right'>一二三四五六七八九十十十</span>"
                             "<span style='float:left'>甲乙丙丁</span></li></ul></li></ul>");
    // The second float moves down in one piece and is not squeezed into what is left beside the
    // first.
    EXPECT_FLOAT_EQ(document.baselineOf(U"甲"), document.baselineOf(U"丁"));
    EXPECT_GT(document.baselineOf(U"甲"), document.baselineOf(U"一"));
}

TEST(FloatLayout, FlowsTextAroundAFloatThatHoldsOnlyAnother) {
    // The outer float has no text in its own flow, so its width has to come from the float inside
    // it. Taken as empty, it would let 四 run into the inner text.
    LaidOutDocument document("<p style='float:left'><span style='float:left'>一二三</span></p><p>四</p>",
                             "p { text-indent: 0 }");
    EXPECT_GE(document.placeOf(U"四").left, document.placeOf(U"三").right);
}

TEST(FloatLayout, LosesNoTextOfAFloatWhoseListStaysWhole) {
    // Sixteen lines come before the list. Its indent leaves 120 points, so 40 letters need seven
    // lines and do not fit on the page. As it may not be split either, it has to move whole,
    // without dropping a line.
    LaidOutDocument document(repeat("<p>零</p>", 15) + "<div class='f'><p>一</p><ul><li>" + repeat("二", 40) +
                                 "</li></ul></div>",
                             Plain + ".f { float: left; width: 8em } ul { page-break-inside: avoid }");
    EXPECT_EQ(document.text(), repeat("零", 15) + "一" + repeat("二", 40));
}

TEST(FloatLayout, KeepsAFloatsTextInItsBoxWhenItMoves) {
    // A right float of 160 points starts at 380 - 160 = 220, a left one at 20.
    for (const auto& [css, left] : {std::pair{"float: right; width: 8em", 220}, {"float: left", 20}}) {
        // Fifteen lines leave room for three, but the float has five.
        LaidOutDocument document(repeat("<p>零</p>", 15) +
                                     "<div class='f'><p>一</p><ul><li>二<br/>二<br/>二<br/>" +
                                     "二</li></ul></div>",
                                 Plain + ".f { " + css + " }");
        EXPECT_EQ(document.lines(1).front(), "一");
        EXPECT_FLOAT_EQ(document.placeOf(U"一").left, left);
        // The list's indent of 40 counts from the float's edge, so the inner places must move
        // together with the float.
        EXPECT_FLOAT_EQ(document.placeOf(U"二").left, left + 40);
    }
}

TEST(FloatLayout, PutsNoTextIntoTheIndentBesideAFloat) {
    LaidOutDocument document("<ul><li><span style='float: left'>一<br/>一</span>二</li></ul><p>三</p>",
                             Plain);
    // The list's indent leaves a gap to the left of the float. The next paragraph begins beside
    // the float's second line and must go to its right, not into that gap.
    EXPECT_GE(document.placeOf(U"三").left, document.placeOf(U"一").right);
}

TEST(FloatLayout, KeepsFloatsWithNegativeMarginsOnThePage) {
    for (const std::string side : {"left", "right"}) {
        // Three em are 60 points, more than the float's own 40, so the margin alone would carry it
        // off the page. Its text has to stay between 20 and 380.
        LaidOutDocument document("<div class='f'>一二</div><p>三</p>",
                                 Plain + ".f { float: " + side + "; margin-" + side + ": -3em }");
        EXPECT_GE(document.placeOf(U"一").left, 20) << side;
        EXPECT_LE(document.placeOf(U"二").right, 380) << side;
    }
}

TEST(FloatLayout, GoesBelowFloatsWhenTold) {
    LaidOutDocument document("<div class='f'>一<br/>一</div><p class='c'>二</p>",
                             Plain + ".f { float: left } .c { clear: left }");
    // Index 2 is the float's second line, as the br before it has an index too.
    EXPECT_GT(document.baselineOf(U"二"), document.place(2).top);
    EXPECT_FLOAT_EQ(document.placeOf(U"二").left, 20);

    // The old attribute is read regardless of case and works like the style.
    for (const std::string tag : {"<br clear='all'/>", "<br clear='LEFT'/>", "<br style='clear: both'/>"})
        for (const std::string& between : {tag, tag + "</p><p>", "</p>" + tag + "<p>", "</p><p>零" + tag}) {
            LaidOutDocument broken("<p><span class='f'>一<br/>一<br/>一<br/>一</span>零" + between + "二</p>",
                                   Plain + ".f { float: left }");
            EXPECT_FLOAT_EQ(broken.placeOf(U"二").left, 20) << between;
            // Index 6 is the fourth and last line of the float, and 二 belongs on the line after
            // it. The limit of 12 is less than half a line, so a line more or less would fail.
            EXPECT_NEAR(broken.baselineOf(U"二"), broken.place(6).top + 30, 12) << between;
        }
}

TEST(FloatLayout, EndsBoxesBelowTheirOwnFloatsWhenTold) {
    const std::string tall = "<div class='f'>一<br/>一<br/>一</div>";
    // Three common ways to make a box enclose its floats. The last does it with an empty element
    // behind the content that clears them.
    for (const std::string told : {".o { overflow: hidden }", ".o { display: flow-root }",
                                   ".o::after, .p:after { content: ''; display: table; clear: both }"}) {
        SCOPED_TRACE(told);
        const std::string css = Plain + ".f { float: left }" + told;
        LaidOutDocument own("<div class='o'>" + tall + "<p>二</p></div><p>三</p>", css);
        EXPECT_FLOAT_EQ(own.placeOf(U"三").left, 20);
        // 二 stands beside the first of three lines, so the box ends 90 points further down. More
        // than 60 rules out a place beside the third.
        EXPECT_GT(own.baselineOf(U"三"), own.baselineOf(U"二") + 60);
        // What came up before it goes on beside the text.
        LaidOutDocument outer(tall + "<div class='o'><p>二</p></div><p>三</p>", css);
        EXPECT_FLOAT_EQ(outer.placeOf(U"三").left, outer.placeOf(U"二").left);
        EXPECT_FLOAT_EQ(outer.baselineOf(U"三"), outer.baselineOf(U"二") + 30);
    }
}

TEST(FloatLayout, KeepsTheTextBehindAFrameOffIt) {
    LaidOutDocument card("<div class='o'><div class='f'>一<br/>一<br/>一</div><p>二</p></div><p>三</p>",
                         Plain + ".f { float: left } .o { border: 1px solid; padding: 1em }");
    const Rect frame = card.page(0).getBoxRecords().at(0).rect;
    // Index 4 is the float's third line. The frame has to enclose it and the padding of 20 points
    // below it.
    EXPECT_GT(frame.bottom, card.place(4).bottom + 20);
    EXPECT_GT(card.baselineOf(U"三") - 17, frame.bottom);

    const std::string style =
        Plain + ".f { float: right } .o { border: 1px solid; padding: 1em; margin: 1em 0 }";
    // Gives the distance from the bottom of the frame to the baseline of the text behind it. It
    // does not depend on the height of the box, so boxes with and without floats can be compared.
    const auto gapBehind = [&](const std::string& content) {
        const LaidOutDocument box("<div class='o'>" + content + "</div><p>三</p>", style);
        return box.baselineOf(U"三") - box.page(0).getBoxRecords().at(0).rect.bottom;
    };
    const float gap = gapBehind("<p>二</p>");
    // However tall the float is and wherever it comes up, before the text, in its line or after
    // the paragraph, the gap stays that of a box without one. A limit of 8 lets no extra line
    // pass.
    for (const std::string lines : {"一<br/>一", "一<br/>一<br/>一<br/>一"}) {
        const std::string aside = "<div class='f'>" + lines + "</div>";
        EXPECT_NEAR(gapBehind(aside + "<p>二</p>"), gap, 8) << lines;
        EXPECT_NEAR(gapBehind("二" + aside), gap, 8) << lines;
        EXPECT_NEAR(gapBehind("<p>二</p>" + aside), gap, 8) << lines;
    }
}

TEST(FloatLayout, KeepsBlocksWithAFloatInTheirLastLineApartAsOthers) {
    for (const std::string tag : {"p", "h2"})
        for (const std::string margin : {"0.2em", "3em"})
            for (const std::string rest : {"", "四"}) {
                // Called with an empty string it lays out the same block without the float, which
                // gives the distance to expect.
                const auto layOut = [&](const std::string& floating) {
                    return LaidOutDocument("<" + tag + ">一" + floating + rest + "</" + tag + "><p>三</p>",
                                           Plain + "span { float: right } " + tag + " { margin: " + margin +
                                               " 0 }");
                };
                const LaidOutDocument document = layOut("<span>二</span>");
                EXPECT_FLOAT_EQ(document.placeOf(U"二").right, 380);
                EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一"));
                // The float shares the block's last line, so it may neither add to the margin
                // below nor swallow it, be the margin small or large.
                EXPECT_FLOAT_EQ(document.baselineOf(U"三"), layOut("").baselineOf(U"三")) << tag << margin;
            }
}

}
}
