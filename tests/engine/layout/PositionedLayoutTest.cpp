#include "tests/engine/layout/LaidOutDocument.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::ElementsAre;

TEST(PositionedLayout, MovesAllLinesOfAParagraphAlike) {
    // The twenty letters fill a line of eighteen and a second one. 10px are 12.5 units and move
    // both lines to 32.5. 30px would be 37.5 and bring the end of the first line to 417.5, beyond
    // the page, so the offset is dropped for the whole paragraph.
    for (const auto& [offset, left] : {std::pair{"10px", 32.5f}, {"30px", 20}}) { // which leads off the page
        LaidOutDocument document("<p>一二三四五六七八九十一二三四五六七八九十</p>",
                                 Plain + "p { position: relative; left: " + offset + " }");
        ASSERT_EQ(document.lines().size(), 2u);
        for (const auto& line : document.page(0).getLines())
            EXPECT_FLOAT_EQ(line->getPlace(line->getStartElementIndex()).left, left) << offset;
    }
}

TEST(PositionedLayout, LeavesOutWhatIsPositionedOutOfSight) {
    for (const char* hidden :
         {"top: -9999px", "left: -999px", "width: 1px; height: 1px", "clip: rect(0,0,0,0)",
          "clip: rect(1px 1px 1px 1px)", "left: 92%; color: transparent"}) {
        LaidOutDocument document("<p>一<span class='n'>[Pg 1]</span>二</p>",
                                 "p { margin: 0 } .n { position: absolute; " + std::string(hidden) + " }");
        EXPECT_EQ(document.text(), "一二") << hidden;
        // The letters on both sides have to touch, since a number that is merely not drawn could
        // still leave a gap.
        EXPECT_FLOAT_EQ(document.placeOf(U"二").left, document.placeOf(U"一").right) << hidden;
    }
}

TEST(PositionedLayout, PlacesPositionedBoxesOnThePage) {
    LaidOutDocument document("<p>一</p><div class='a'>二</div><p>三</p>",
                             Plain + ".a { position: absolute; right: 0; bottom: 0 }");
    // The offsets count from the edge of the page and not from its margin, hence 400 and not 380.
    EXPECT_FLOAT_EQ(document.placeOf(U"二").right, 400);
    EXPECT_GT(document.baselineOf(U"二"), 500);
    // One line apart, as if the box between them weren't there.
    EXPECT_FLOAT_EQ(document.baselineOf(U"三") - document.baselineOf(U"一"), 30);
}

TEST(PositionedLayout, KeepsAPositionedBlockWithoutAPlaceInTheFlow) {
    LaidOutDocument document("<p>一</p><p style='position: absolute'>二</p><p>三</p>", Plain);
    // No offset is given, so the paragraph stays in the flow and takes up a line like its
    // neighbours.
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一") + 30);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"二") + 30);
}

// Such as a caption on a picture.
TEST(PositionedLayout, KeepsABlockInTheTextThatIsPositionedInAnother) {
    // The offsets refer to the div here and not to the page. The block therefore follows the text
    // of the div instead of going to a corner.
    LaidOutDocument document("<div><p>一</p><p class='a'>二</p></div><p>三</p>",
                             Plain +
                                 "div { position: relative } .a { position: absolute; bottom: 0; right: 0 }");
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一") + 30);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"二") + 30);
}

// Converters of PDF files place every line, on pages that are larger than a phone's.
TEST(PositionedLayout, KeepsPlacedLinesInTheTextThatWouldLieOverEachOther) {
    // Writes one placed element. The text may itself be the result of another call, which nests
    // placed lines in a placed box.
    const auto line = [](const std::string& text, int top, const std::string& tag = "p") {
        return "<" + tag + " class='a' style='top: " + std::to_string(top) + "px'>" + text + "</" + tag + ">";
    };
    const std::string whole = "一零零零零零零零零零零零零零零零零零零零";
    // Tops that are 16px apart come to 20 units, less than the 30 a line takes, so lines put there
    // would overlap. The bodies try this with paragraphs, with spans, with tops that start anew in
    // each box, with a box placed far below the page, and with an ordinary paragraph between.
    for (const std::string& body :
         {line(whole, 16) + line("二", 32) + line("三", 48),
          line(whole, 16, "span") + line("二", 32, "span") + line("三", 48, "span"),
          "<div>" + line("一", 16) + line("二", 48) + "</div><div>" + line("三", 16) + "</div>",
          line(line("一", 16) + line("二", 48), 0, "div") + line(line("三", 16), 1000, "div"),
          line(whole, 16) + line("二", 32) + "<p>零</p>" + line("三", 16)}) {
        LaidOutDocument document(body, Plain + ".a { position: absolute; left: 1em }");
        EXPECT_GE(document.baselineOf(U"二"), document.baselineOf(U"一") + 30) << body;
        EXPECT_GE(document.baselineOf(U"三"), document.baselineOf(U"二") + 30) << body;
        EXPECT_EQ(document.pageCount(), 1) << body;
    }
    // Lines with enough room between them keep their distance: 160px are 200 units.
    LaidOutDocument title(line("一", 160) + line("二", 320), Plain + ".a { position: absolute; left: 1em }");
    EXPECT_FLOAT_EQ(title.baselineOf(U"二"), title.baselineOf(U"一") + 200);
}

// A printed page's number, for which no margin is wide enough.
TEST(PositionedLayout, KeepsABoxOfParagraphsInTheTextThatIsLongerThanThePage) {
    const std::string css = Plain + "div { position: absolute; top: 0; left: 0 }";
    // Twenty-one letters take two lines. Eight such paragraphs make 16 lines, or 480 units, which
    // fit on a page; twelve make 24 lines, or 720, and must go on to a second page instead of
    // being cut off.
    const std::string paragraph = "<p>" + repeat("一", 21) + "</p>";
    const auto countPages = [&](int paragraphs) {
        return LaidOutDocument("<div>" + repeat(paragraph, paragraphs) + "</div>", css).pageCount();
    };
    EXPECT_EQ(countPages(8), 1);
    EXPECT_EQ(countPages(12), 2);
}

TEST(PositionedLayout, MakesRoomForAPositionedBlockAtASide) {
    // 92% of 400 is 368, where a letter of 20 would reach into the margin, so it is held at 360. A
    // right of 90% puts the right edge at 40 and the letter at 20.
    for (const auto& [css, left] : {std::pair{"left: 92%", 360},
                                    {"right: 0; margin: 1em", 360},
                                    {"left: 1em", 20},
                                    {"right: 90%", 20}}) {
        LaidOutDocument document("<p>一</p><div>二</div><p>三四</p>",
                                 Plain + "div { position: absolute; " + css + " }");
        EXPECT_FLOAT_EQ(document.placeOf(U"二").left, left) << css;
        // The block stands beside the paragraph that follows it and takes no line of its own.
        EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"三")) << css;
        EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"一") + 30) << css;
    }
}

TEST(PositionedLayout, HoldsAPositionedBoxBetweenAllItsOffsets) {
    // Between the offsets lie 400 - 20 - 300 = 80 units, room for four letters.
    const std::string css = "div { position: absolute; text-indent: 0; left: 1em; right: 15em; top: 0; ";
    LaidOutDocument narrow("<div>一二三四五</div>", css + "bottom: 5em }");
    EXPECT_THAT(narrow.lines(), testing::ElementsAre("一二三四", "五"));
    EXPECT_FLOAT_EQ(narrow.baselineOf(U"一"), 20);

    // A width of 40 is measured from the right edge at 100, which gives 60. Centred in the full
    // 80, the letter stands at 20 + 30 = 50.
    EXPECT_FLOAT_EQ(LaidOutDocument("<div>一</div>", css + "width: 2em }").place(0).left, 60);
    EXPECT_FLOAT_EQ(LaidOutDocument("<div>一</div>", css + "text-align: center }").place(0).left, 50);
}

TEST(PositionedLayout, KeepsMarksInTheirLine) {
    // A mark without a top, or with top: auto, stays among its words. A top of 0 takes it out, and
    // the first line then holds just the letter before it.
    for (const auto& [css, line] :
         {std::pair{"left: 92%", "一二三"}, {"top: auto; right: 0", "一二三"}, {"top: 0", "一"}})
        EXPECT_EQ(
            LaidOutDocument("<p>一<span>二</span>三</p>", Plain + "span { position: absolute; " + css + " }")
                .lines()[0],
            line)
            << css;
}

TEST(PositionedLayout, LeavesNoRoomForHiddenMarks) {
    const std::string css = "h1, p { margin: 0; text-indent: 0 } h1 { text-align: center } "
                            "span { position: absolute; left: 92%; visibility: hidden }";
    LaidOutDocument document("<h1><span>[12]</span>一</h1><p>二<span>[13]</span>三</p>", css);
    // The two ends add up to the width of the page when the letter stands in its middle. Room kept
    // for the hidden mark would shift it.
    EXPECT_FLOAT_EQ(document.placeOf(U"一").left + document.placeOf(U"一").right, 400);
    EXPECT_FLOAT_EQ(document.placeOf(U"三").left, document.placeOf(U"二").right);
}

// Their books put no spaces around them.
TEST(PositionedLayout, KeepsMarksApartFromTheWordsAroundThem) {
    const std::string css = Plain + "span { position: absolute; left: 92%; font-size: smaller }";
    LaidOutDocument document("<h1><span>1</span>一</h1><p>二<span>2</span>三<span>3</span>。</p>", css);
    // The mark in the heading is as wide as the one in the paragraph, so it doesn't take its size
    // from the heading; nor does it take the bold weight, as the last check shows.
    EXPECT_FLOAT_EQ(document.placeOf(U"1").width(), document.placeOf(U"2").width());
    const auto distance = [&](const std::u32string& one, const std::u32string& next) {
        return document.placeOf(next).left - document.placeOf(one).right;
    };
    EXPECT_GT(distance(U"1", U"一"), 5);
    EXPECT_GT(distance(U"二", U"2"), 5);
    EXPECT_GT(distance(U"2", U"三"), 5);
    // No gap before a full stop, which belongs to the word that the mark follows.
    EXPECT_LT(distance(U"3", U"。"), 1);
    EXPECT_EQ(document.element(0).getLabel()->getComputedStyle()->fontWeight, 400);
}

TEST(PositionedLayout, BreaksNoLineInAPagesNumber) {
    // A line holds eighteen letters, so these lengths bring the end of the line to different
    // places in the number, among them the blank inside it, where a line could otherwise break.
    for (int letters = 10; letters < 18; ++letters) {
        std::string text;
        for (int i = 0; i < letters; ++i)
            text += "零";
        LaidOutDocument document("<p>" + text + "<span>[Pg 1]</span></p>",
                                 Plain + "span { position: absolute; left: 92% }");
        EXPECT_FLOAT_EQ(document.baselineOf(U"["), document.baselineOf(U"1")) << letters;
    }
}

}
}
