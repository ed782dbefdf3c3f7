/*
 * Lays out short bodies and checks where words, frames and page breaks end up. Words stand between
 * 20 and 380 across, 20 to a character, so a line holds 18 of them; an em is 20 and 16px of a
 * sheet. The first baseline is at 40 and lines are 30 apart. Tests look words up by their text, so
 * each uses a different character for each place it asks about. Plain takes away the indents and
 * margins paragraphs have by default; tests without it check those defaults.
 */
#include "tests/engine/layout/LaidOutDocument.h"

#include "engine/model/ListMarker.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::ElementsAre;

struct MarginCase {
    const char* name;
    const char* css;
    float distance; // between two baselines
};

class MarginTest : public testing::TestWithParam<MarginCase> {};

// Margins that touch join into the larger one, and a gap comes out 5 smaller than its sum. For 2em
// against 1em that is 30 + 40 - 5 = 65. Padding between them stops the joining: three times 20
// gives 30 + 60 - 5 = 85.
TEST_P(MarginTest, BetweenBlocks) {
    LaidOutDocument document("<div><p id='a'>一</p></div><p id='b'>二</p>", Plain + GetParam().css);
    EXPECT_NEAR(document.baselineOf(U"二") - document.baselineOf(U"一"), GetParam().distance, 0.01);
}

// A line is 30 high, 5 of it below the baseline and 5 above the text.
INSTANTIATE_TEST_SUITE_P(
    All, MarginTest,
    testing::Values(MarginCase{"None", "", 30},
                    MarginCase{"TheLarger", "#a { margin-bottom: 2em } #b { margin-top: 1em }", 65},
                    MarginCase{"AlsoOfTheParent", "div { margin-bottom: 2em } #a { margin-bottom: 1em }", 65},
                    MarginCase{"PaddingKeepsThemApart",
                               "div { margin-bottom: 1em; padding-bottom: 1em } #a { margin-bottom: 1em }",
                               85},
                    MarginCase{"NegativeOnesPullNoWordsOntoOthers", "#b { margin-top: -1em }", 30}),
    [](const auto& info) { return info.param.name; });

TEST(BlockLayout, EmptyBlocksWithAHeightPartOthers) {
    const auto distanceWith = [](const std::string& between) {
        LaidOutDocument document("<p>一</p>" + between + "<p>二</p>", Plain);
        return document.baselineOf(U"二") - document.baselineOf(U"一");
    };
    // An empty paragraph takes no room at all, while a declared height of 2em adds its full 40.
    EXPECT_FLOAT_EQ(distanceWith("<p></p>"), 30);
    EXPECT_FLOAT_EQ(distanceWith("<p style='height: 2em'><span></span></p>"), 70);
    // Each of the two empty blocks is 1000 high, more than a page, but room without words must not
    // open new pages.
    EXPECT_EQ(
        LaidOutDocument("<div style='height: 50em'></div><p>一</p><div style='height: 50em'></div>", Plain)
            .pageCount(),
        1);
}

TEST(BlockLayout, KeepsDrawingsOnThePage) {
    // Absurd places and sizes in a book must neither push a drawing off the page nor stretch it
    // beyond the edges at 20 and 580.
    for (const char* place : {"y='2000000000'", "height='9000000'", "width='-5'", "viewBox='0 0 0 0'"}) {
        LaidOutDocument document("<p>a</p><svg " + std::string(place) +
                                 "><rect width='9' height='9'/></svg>");
        EXPECT_GE(document.place(1).top, 20) << place;
        EXPECT_LE(document.place(1).bottom, 580) << place;
    }
}

TEST(BlockLayout, LosesNoTextOverManyPages) {
    std::string paragraph = "一二三四五六七八九十一二三四五六七八九十一二三四五六七八九十";
    LaidOutDocument document(repeat("<p>" + paragraph + "</p>", 60), "p { margin: 1em 0 }");
    EXPECT_EQ(document.text(), repeat(paragraph, 60));
    ASSERT_GT(document.pageCount(), 5);
    for (int i = 0; i < document.pageCount(); ++i) {
        // Also guards the call of back() below, which needs at least one line.
        ASSERT_FALSE(document.page(i).getLines().empty());
        // The words end at 580; the 5 below the baseline of the last line may hang over.
        EXPECT_LE(document.page(i).getLines().back()->getRect().bottom, 585) << "page " << i;
        EXPECT_TRUE(document.page(i).isClosed());
    }
}

TEST(BlockLayout, GivesNoPageToBlankLinesAtAChaptersEnd) {
    // Nineteen lines fill a page exactly: they reach from 15 to 585, so whatever takes room after
    // them needs a second page.
    const std::string fullPage = repeat("<p>一</p>", 19), manyPages = repeat("<p>\u00A0</p>", 60);
    // Blank lines are dropped however many there are, but a border, an underline, a list marker or
    // a table can be seen and gets its page. A positioned block takes no room in the flow.
    const struct {
        const char* end;
        int pages;
    } cases[] = {{"<p>\u00A0</p>", 1},
                 {manyPages.c_str(), 1},
                 {"<p>\u3000</p><p>\u200B</p>", 1},
                 {"<p>\u3000</p><p>二</p>", 2},
                 {"<p style='border: 1px solid'>\u3000</p>", 2},
                 {"<p style='text-decoration: underline'>\u3000</p>", 2},
                 {"<ul><li>\u3000</li></ul>", 2},
                 {"<table><tr><td>\u3000</td></tr></table>", 2},
                 {"<div style='position: absolute; top: 0'>\u3000</div>", 1}};
    for (const auto& [end, pages] : cases) {
        LaidOutDocument document(fullPage + end, Plain);
        EXPECT_EQ(document.pageCount(), pages) << end;
        // Counting pages without keeping them must agree with the real layout, or page numbers
        // would shift.
        EXPECT_EQ(document.layOut(DocumentLayout::Purpose::Counting)->getPageCount(), pages) << end;
        // Dropped blanks still belong to the last page's range, so that no element is left without
        // a page.
        EXPECT_EQ(document.page(pages - 1).getElementRange().last + 1,
                  static_cast<int>(document.reader.getElements().size()))
            << end;
    }
}

TEST(BlockLayout, LosesNoTextBelowATitleThatStaysWithIt) {
    std::string body = repeat("<p>一</p>", 25);
    // The 25 lines run over the page, so the title is tied to a block that cannot stay whole with
    // it.
    LaidOutDocument document("<p>零</p><p class='t'>题</p><div>" + body + "</div>",
                             ".t { page-break-after: avoid }");
    EXPECT_EQ(document.text(), "零题" + repeat("一", 25));
}

TEST(BlockLayout, PutsABlocksTopEdgeAboveItsFirstChildOnly) {
    for (const char* css :
         {"", "div { margin: 2em 0 }", "div { padding: 1em 0 }", "div { border: 1px solid }"}) {
        // Bare words between blocks form lines of their own. The margin, padding or border of the
        // div belongs above the first of them and must not come back before the later ones.
        LaidOutDocument document("<p>零</p><div><span style='display: block'>一</span>二<p>三</p>四</div>",
                                 Plain + css);
        for (const auto& [above, below] : {std::pair{U"一", U"二"}, {U"二", U"三"}, {U"三", U"四"}})
            EXPECT_NEAR(document.baselineOf(below) - document.baselineOf(above), 30, 0.01) << css;
    }
}

TEST(BlockLayout, DropsMarginsAtTheTopOfLaterPages) {
    LaidOutDocument document("<p class='b'>一</p><p>二</p>",
                             Plain + "p { margin-top: 2em } .b { page-break-after: always }");
    ASSERT_EQ(document.pageCount(), 2);
    // On the first page the margin of 40 stays and moves the baseline from 40 to 80. On the page
    // after the forced break it is dropped.
    EXPECT_FLOAT_EQ(document.baselineOf(U"一"), 80);
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), 40);
}

TEST(BlockLayout, DropsMarginsOfAllBlocksThatGoOnOnAPage) {
    const std::string lines = repeat("<p>一</p>", 25);
    for (const char* css : {"", "div { margin: 2em 0 }", "div { padding: 1em 0 }"}) {
        LaidOutDocument document("<div><p>零</p><div><p>零</p><div>" + lines + "</div></div></div>",
                                 Plain + css);
        ASSERT_EQ(document.pageCount(), 2) << css;
        // The height is the same for all three styles: blocks that were begun on the page before
        // bring no top margin or padding along.
        EXPECT_NEAR(document.page(1).getLines().front()->getRect().top, 23, 0.1) << css;
    }
}

TEST(BlockLayout, KeepsNestedFramesApartWhereAPageCutsThem) {
    // Border and padding make 11px, which is 11 * 20 / 16 = 13.75 on the page. The frames must
    // keep that distance on both sides of the cut, so each page draws them closed.
    LaidOutDocument document("<div class='a'><div class='b'>" + repeat("<p>一</p>", 25) + "</div></div>",
                             Plain + "div { border: 1px solid; padding: 10px }"); // 16px are 1em
    ASSERT_EQ(document.pageCount(), 2);
    for (int i = 0; i < 2; ++i) {
        const auto& boxes = document.page(i).getBoxRecords();
        ASSERT_EQ(boxes.size(), 2u) << i;
        const Rect outer = boxes[0].rect, inner = boxes[1].rect;
        EXPECT_NEAR(inner.top - outer.top, 13.75, 0.01) << i;
        EXPECT_NEAR(outer.bottom - inner.bottom, 13.75, 0.01) << i;
        EXPECT_GE(outer.top, 20) << i;
        EXPECT_LE(outer.bottom, 580) << i;
        // The words that go on must also stay inside the inner frame, not only the frames inside
        // each other.
        EXPECT_GE(document.page(i).getLines().front()->getRect().top, inner.top + 13) << i;
    }
}

TEST(BlockLayout, KeepsFramesOffTheLinesAroundThem) {
    // Empty blocks at the start or end of a frame are the hard case: they have no line from which
    // the frame could take its edge.
    for (const char* empty : {"", "<div><span></span></div>", "<p></p>"}) {
        LaidOutDocument document("<p>一</p><div class='a'>" + std::string(empty) + "<p>二</p>" + empty +
                                     "</div><p>三</p>",
                                 Plain + ".a { border: 1px solid; padding: 1em }");
        ASSERT_EQ(document.page(0).getBoxRecords().size(), 1u) << empty;
        const Rect frame = document.page(0).getBoxRecords().front().rect;
        EXPECT_GT(frame.top, document.baselineOf(U"一")) << empty;
        // Letters are 20 high, so this is the upper edge of the words after the frame.
        EXPECT_LT(frame.bottom, document.placeOf(U"三").bottom - 20) << empty;
    }
}

TEST(BlockLayout, FramesAWholeTable) {
    LaidOutDocument document(
        "<div><table border='1' cellpadding='5'><tr><td>一</td></tr></table></div>",
        Plain + "table { margin: 0 } div { border: 1px solid; padding: 10px }"); // 16px are 1em
    const BasePage& page = document.page(0);
    // The three are the frame of the div, the table and its cell, in the order in which they are
    // drawn from the outside in.
    ASSERT_EQ(page.getBoxRecords().size(), 3u);
    const Rect frame = page.getBoxRecords()[0].rect, table = page.getBoxRecords()[1].rect;
    EXPECT_NEAR(table.top - frame.top, 13.75, 0.01);
    EXPECT_NEAR(frame.bottom - table.bottom, 13.75, 0.01);
}

const std::string Floating = "p { text-indent: 2em; margin: 0 } .f { float: right; text-indent: 0 } ";

TEST(BlockLayout, IndentsNoSignatureThatStandsFarIn) {
    // A margin of 8em puts the words at 180 and drops the usual indent of 2em. Two paragraphs are
    // no signature, so they keep it and begin at 220, and an indent that the sheet or style
    // declares always holds: 200.
    for (const auto& [body, left] : {std::pair{"<p class='s'>一</p>", 180},
                                     {"<div class='s'><p>一</p></div>", 180},
                                     {"<div class='s'><p>一</p><p>二</p></div>", 220},
                                     {"<p class='s' style='text-indent: 1em'>一</p>", 200}})
        EXPECT_FLOAT_EQ(LaidOutDocument(body, ".s { margin-left: 8em }").placeOf(U"一").left, left) << body;
}

TEST(BlockLayout, BeginsVersesBelowEachOther) {
    const std::string wide = repeat("二", 30);
    // A line break between words marks verse, which loses the usual indent and begins at 20. A
    // break at the very end parts nothing, so 60 stays, and a declared indent of 1em gives 40.
    for (const auto& [body, left] : {std::pair{"<p>一<br/>二</p>", 20},
                                     {"<p>一<br/></p>", 60},
                                     {"<p style='text-indent: 1em'>一<br/>二</p>", 40}})
        EXPECT_FLOAT_EQ(LaidOutDocument(body).placeOf(U"一").left, left) << body;
    // The first part has 31 characters and wraps by itself, so this is prose in spite of its break
    // and keeps the indent.
    EXPECT_FLOAT_EQ(LaidOutDocument("<p>一" + wide + "<br/>三</p>").placeOf(U"一").left, 60);
}

TEST(BlockLayout, IndentsParagraphsWhateverTheirFirstWordsSay) {
    const std::string name = "<p><span style='display: inline-block; text-indent: 0'>一</span>二</p>";
    // The first word has an indent of 0 of its own. It counts only where the sheet declares none
    // for the paragraph; otherwise 1em gives 40, and -1em with a padding of 3em gives 20 + 60 - 20
    // = 60.
    for (const auto& [css, left] : {std::pair{"p { text-indent: 1em }", 40},
                                    {"p { text-indent: -1em; padding-left: 3em }", 60},
                                    {"", 20},
                                    {"p { text-indent: 1em } span { float: left }", 20}})
        EXPECT_FLOAT_EQ(LaidOutDocument(name, css).placeOf(U"一").left, left) << css;
}

TEST(BlockLayout, MakesBlocksNoWiderThanTheirMost) {
    // Half of 360 is 180, room for nine characters. Automatic margins share the other 180, so the
    // block begins at 20 + 90 = 110.
    for (const auto& [css, left] :
         {std::pair{"max-width: 50%", 20}, {"max-width: 50%; margin: 0 auto", 110}}) {
        LaidOutDocument document("<div style='" + std::string(css) + "'><p>" + repeat("一", 30) +
                                     "</p></div>",
                                 "p { margin: 0; text-indent: 0 }");
        EXPECT_EQ(document.lines(0).front(), repeat("一", 9)) << css;
        EXPECT_NEAR(document.place(0).left, left, 1) << css;
    }
}

TEST(BlockLayout, MakesFramedTitlesAsWideAsTheirWords) {
    // Three characters are 60 wide. Centred, the frame begins at 20 + (360 - 60) / 2 = 170, and
    // set right at 380 - 60 = 320. A declared width of 50% wins over the width of the words, and
    // an ordinary paragraph takes the whole 360.
    const struct {
        const char *body, *css;
        float left, width;
    } cases[] = {
        {"<p>一二三</p>", "p { display: inline-block }", 20, 60},
        {"<p>一二三</p>", "p { display: table; margin: 0 auto }", 170, 60},
        {"<div><p>一二三</p></div>", "div { text-align: center } p { display: inline-block }", 170, 60},
        {"<div><p>一二三</p></div>", "div { text-align: right } p { display: inline-block }", 320, 60},
        {"<div><p>一二三</p></div>", "div { text-align: center } p { display: inline-block; width: 50% }",
         110, 180},
        {"<p>一二三</p>", "p { display: inline-block; width: 50% }", 20, 180},
        {"<p>一二三</p>", "", 20, 360}};
    for (const auto& [body, css, left, width] : cases) {
        // The background is there to get a box record, whose edges show the width of the block.
        LaidOutDocument document(body, Plain + "p { background: red } " + css);
        ASSERT_EQ(document.page(0).getBoxRecords().size(), 1u) << css;
        const Rect frame = document.page(0).getBoxRecords()[0].rect;
        EXPECT_NEAR(frame.left, left, 1) << css;
        EXPECT_NEAR(frame.width(), width, 1.5) << css;
        // A frame only as wide as its words must not be so tight that they wrap.
        EXPECT_EQ(document.lines().size(), 1u) << css;
    }
}

TEST(BlockLayout, KeepsFramesOnThePageWhoseEdgesAreTooWide) {
    // The margin takes 144 and the padding 200 of the 360, which leaves 16, less than one
    // character. The frame has to give way, yet still begin before its words.
    LaidOutDocument document("<p>一二三</p>", "p { margin-left: 40%; padding: 0 5em; background: red }");
    ASSERT_EQ(document.page(0).getBoxRecords().size(), 1u);
    const Rect frame = document.page(0).getBoxRecords()[0].rect;
    EXPECT_GE(frame.left, 20);
    EXPECT_LE(frame.right, 380);
    EXPECT_LT(frame.left, document.placeOf(U"一").left);
}

TEST(BlockLayout, PartsWordsThatFillTheirColumns) {
    // A column is 36 wide but its words need 60, so the next column would begin on top of them. It
    // is moved to half an em behind them instead.
    LaidOutDocument document("<p><span>一二三</span><span>四</span></p>",
                             Plain + "span { display: inline-block; width: 10% }");
    EXPECT_NEAR(document.placeOf(U"四").left - document.placeOf(U"三").right, 10, 0.01);
}

TEST(BlockLayout, MakesFloatsNoWiderThanTheirMost) {
    // Here too the 30 characters would like more than the 180 they may have, which holds nine in a
    // line.
    LaidOutDocument document("<div>" + repeat("一", 30) + "</div><p>二</p>",
                             Plain + "div { float: left; max-width: 50% }");
    EXPECT_EQ(document.lines(0).front(), repeat("一", 9));
}

TEST(BlockLayout, PartsLinesThatAreBlocksByTheirStyle) {
    // The breaks are hidden, so only the block display of the spans parts the lines. The spaces
    // between them must not become lines of their own.
    for (const char* body : {"<div>一<span>二<br/></span> <span>三<br/></span> </div>",
                             "<h2><span>一</span><b>二</b><span>三</span></h2>"}) {
        LaidOutDocument document(body, Plain + "span { display: block } br { display: none }");
        EXPECT_THAT(document.lines(), ElementsAre("一", "二", "三")) << body;
    }
}

TEST(BlockLayout, ShowsTheMarkedChoiceOfAList) {
    // The sheet alone would show the first option beside the marked one. That only the marked one
    // appears rests on the [hidden] rule, though the body writes no such attribute.
    for (const char* marks : {"", " selected=''"}) {
        const std::string list = std::string("<select><option>一</option><option") + marks +
                                 ">二</option><option>三</option></select>";
        LaidOutDocument document(
            list, "option + option, [hidden] {display: none} option[selected] {display: inline}");
        EXPECT_EQ(document.text(), *marks ? "二" : "一");
    }
}

TEST(BlockLayout, LeavesOutWhatIsHidden) {
    LaidOutDocument document(
        "<p>一<i>隐</i>二<i><b>隐</b></i></p><div><i>隐</i><p>三<b>四<i>隐</i>五</b></p></div>"
        "<h1>隐</h1><ul><li class='h'>隐</li><li>六</li></ul><table><tr><td>七<i>隐</i></td>"
        "</tr></table><h1>隐</h1>",
        Plain + "i, h1, .h { display: none }");
    EXPECT_EQ(document.text(), "一二三四五六七");
    // Hidden words remain elements, eight of the fifteen, so that indexes into the text do not
    // depend on the sheet; they only get no place.
    EXPECT_EQ(document.reader.getElements().size(), 15u);
    // The visible words close up as if nothing stood between them: the second begins at 40, right
    // behind the first.
    EXPECT_FLOAT_EQ(document.placeOf(U"二").left, 40);
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一"));
    EXPECT_FLOAT_EQ(document.placeOf(U"五").left, 60);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三") - document.baselineOf(U"一"), 30);
    EXPECT_EQ(LaidOutDocument("<h1>隐</h1>", "h1 { display: none }").text(), "");

    // Hidden words at the edges of a block must neither split its frame nor take the list marker
    // with them, which goes to the first word that shows.
    LaidOutDocument framed("<div><i>隐</i><p>一</p><i>隐</i></div><ul><li><i>隐</i>二</li></ul>",
                           Plain + "i { display: none } div { border: 1px solid }");
    EXPECT_EQ(framed.page(0).getBoxRecords().size(), 1u);
    EXPECT_TRUE(framed.page(0).getLines().back()->getListMarker());
}

TEST(BlockLayout, KeepsSignsAndFormulasInTheirLine) {
    const std::string sign = "<svg width='1em' height='1em' viewBox='0 0 9 9'><title>hidden</title><rect "
                             "width='9' height='9'/></svg>";
    LaidOutDocument document("<p>一 <span>" + sign + "</span> 二</p>", Plain);
    const Rect before = document.placeOf(U"一"), after = document.placeOf(U"二"), drawing = document.place(2);
    EXPECT_EQ(before.bottom, after.bottom);
    EXPECT_GT(drawing.left, before.right);
    EXPECT_GT(after.left, drawing.right);
    EXPECT_NEAR(drawing.width(), before.width(), 1);
    // Its title, which nobody sees, has no part in spreading the line.
    LaidOutDocument spread("<p>a " + sign + " bb cc dd ee ff gg hh ii jj kk ll mm nn</p>", Plain);
    // "bb" is 20 wide, so taking 20 from the distance of two words leaves the gap between them.
    // The gap behind the sign must have grown just as much.
    EXPECT_NEAR(spread.placeOf(U"b").left - spread.place(1).right,
                spread.placeOf(U"c").left - spread.placeOf(U"b").left - 20, 2);
}

TEST(BlockLayout, KeepsSignsWithWordsInTheirLine) {
    const std::string sign = "<svg width='40' height='18'><rect width='40' height='18'/>"
                             "<text x='10' y='15'>键</text></svg>";
    // The longer rest makes the line wrap and spread, which moves the drawing; the word inside has
    // to move with it.
    for (const char* rest : {"", " bb cc dd ee ff gg hh ii jj kk ll mm nn"}) {
        LaidOutDocument document("<p>一 a " + sign + " 二" + rest + "</p>", Plain);
        const Rect before = document.placeOf(U"一"), after = document.placeOf(U"二");
        const Rect drawing = document.place(3), word = document.placeOf(U"键");
        EXPECT_EQ(before.bottom, after.bottom) << rest;
        EXPECT_GT(drawing.left, before.right) << rest;
        EXPECT_GT(after.left, drawing.right) << rest;
        // The word keeps the place its drawing gives it, 10 from the left edge and its baseline 15
        // below the top.
        EXPECT_NEAR(word.left - drawing.left, 10, 1) << rest;
        EXPECT_NEAR(word.bottom - drawing.top, 15, 1) << rest;
    }
}

TEST(BlockLayout, DrawsDrawingsAsWideAsDeclared) {
    const std::string shape = "viewBox='0 0 9 3'><rect width='9' height='3'/></svg>";
    // The share counts from the width of the page's text, 360, and not from the 9 units of the
    // view box, whether the drawing stands alone or in a line.
    EXPECT_NEAR(LaidOutDocument("<svg style='width:50%' " + shape).place(0).width(), 180, 1);
    EXPECT_NEAR(LaidOutDocument("<p>a<svg style='width:50%' " + shape + "</p>").place(1).width(), 180, 1);
}

TEST(BlockLayout, CentresBoxesWithAutoMargins) {
    LaidOutDocument document("<div class='b'>一</div>",
                             Plain + ".b { width: 10em; margin-left: auto; margin-right: auto }");
    // Ten em are 200, so each margin gets 80 and the box begins at 20 + 80.
    EXPECT_FLOAT_EQ(document.place(0).left, 100);
}

TEST(BlockLayout, DrawsRulesAsWideAsDeclared) {
    // The rule is 180 wide either way; only automatic margins move it to the middle, at 20 + 90.
    for (const auto& [margin, left] : {std::pair{"auto", 110}, {"0", 20}}) {
        LaidOutDocument document("<hr/>", "hr { width: 50%; margin: 0 " + std::string(margin) + " }");
        EXPECT_FLOAT_EQ(document.place(0).left, left);
        EXPECT_FLOAT_EQ(document.place(0).right, left + 180);
    }
    // The width may come from the attribute as well as from the sheet.
    EXPECT_FLOAT_EQ(LaidOutDocument("<hr width='50%'/>").place(0).width(), 180);
}

TEST(BlockLayout, KeepsRoomForWhatOnlyTheSheetDraws) {
    const std::string css =
        Plain + "div { width: 50%; height: 1em; border-top: solid 0.2em; padding-top: 0.3em; margin: 1em 0 }";
    LaidOutDocument document("<p>一</p><div></div><p>二</p>", css);
    ASSERT_EQ(document.page(0).getBoxRecords().size(), 1u);
    const Rect line = document.page(0).getBoxRecords()[0].rect;
    EXPECT_FLOAT_EQ(line.width(), 180);
    // Height, border and padding add up: 20 + 4 + 6.
    EXPECT_FLOAT_EQ(line.height(), 30);
    EXPECT_GE(line.top, document.baselineOf(U"一") + 20);
    // The margin of 20 and the height of the letters, another 20, lie between the box and the next
    // baseline.
    EXPECT_GE(document.baselineOf(U"二"), line.bottom + 40);
    // Alone in a chapter such a box must not add a page.
    EXPECT_EQ(LaidOutDocument("<div></div>", css).pageCount(), LaidOutDocument("", css).pageCount());

    // Eighteen lines leave less room than the box and its margin need. The words after it must
    // still open the next page without a gap before them.
    std::string full = "<p>一";
    for (int i = 0; i < 17; ++i)
        full += "<br/>一";
    EXPECT_EQ(LaidOutDocument(full + "</p><div></div><p>二</p>", css).lines(1).front(), "二");
}

TEST(BlockLayout, ShowsWhatOnlyTheSheetDrawsAtAChaptersStartAndEnd) {
    const std::string css = Plain + "div { height: 1em; background: red }";
    // No words stand before or behind the box here, and it must still be drawn rather than dropped
    // as empty.
    for (const std::string body : {"<div></div><p>一</p>", "<p>一</p><div></div>"})
        EXPECT_EQ(LaidOutDocument(body, css).page(0).getBoxRecords().size(), 1u) << body;
}

TEST(BlockLayout, KeepsTitlesOnThePageWhateverTheirMargin) {
    // The first margin is higher than the page and the second would lift the title above it. Both
    // must leave title and text on one page, with the title no higher than the usual first
    // baseline.
    for (const std::string margin : {"2000px", "-6em"}) {
        LaidOutDocument document("<h1>一</h1><p>二</p>", Plain + "h1 { margin-top: " + margin + " }");
        EXPECT_EQ(document.pageCount(), 1) << margin;
        EXPECT_GE(document.baselineOf(U"一"), 40) << margin;
        EXPECT_LE(document.baselineOf(U"二"), 580) << margin;
    }
}

TEST(BlockLayout, PullsNoBarOntoWords) {
    const std::string bar = "<div class='bar'><p>二</p></div>";
    // The bar is painted, so pulling it up by its 50 would cover the words above it.
    const std::string css = Plain + ".bar { margin-top: -40px; background: silver }";
    LaidOutDocument words("<p>一</p>" + bar, css);
    EXPECT_GE(words.page(0).getBoxRecords().at(0).rect.top, words.baselineOf(U"一"));
    // Without a background nothing is covered, and the words may move up beside those on the left.
    LaidOutDocument noBar("<p>一</p>" + bar, css + ".bar { background: none; text-align: right }");
    EXPECT_LT(noBar.baselineOf(U"二"), words.baselineOf(U"二"));
    // Two negative margins meet here, and together they must not do what one alone may not.
    LaidOutDocument low("<p>零</p><p>零</p><p style='margin-bottom: -40px'>一</p>" + bar, css);
    EXPECT_GE(low.page(0).getBoxRecords().at(0).rect.top, low.baselineOf(U"一"));
}

TEST(BlockLayout, MovesRelativeTextOnlyOnThePage) {
    const std::string body = "<p>二</p><p class='r'>" + repeat("三", 20) + "<b>四</b></p>";
    const auto place = [&](const std::string& offset, const std::u32string& text) {
        return LaidOutDocument(body, Plain + ".r { position: relative; " + offset + " }").placeOf(text);
    };
    for (const std::u32string text : {U"三", U"四"}) {
        const Rect usual = place("", text);
        // A small shift is taken as declared, 8px being 10 on the page and 1em being 20.
        EXPECT_EQ(place("left: 8px", text), usual.moved(10, 0));
        EXPECT_EQ(place("top: 1em", text), usual.moved(0, 20));
        // Offsets that lead off the page, and a share of the height, are ignored as a whole and
        // not cut down to what would fit.
        for (const std::string off : {"left: 100px", "right: 500px", "top: -400px", "top: 50%"})
            EXPECT_EQ(place(off, text), usual) << off;
    }
}

TEST(BlockLayout, MakesBoxesAsHighAsTheLettersInThem) {
    for (const std::string lineHeight : {"1", "1.5"}) {
        LaidOutDocument document("<div><p>ace</p></div><p>二</p>",
                                 Plain + "div { background: black; line-height: " + lineHeight + " }");
        const Rect box = document.page(0).getBoxRecords().at(0).rect;
        // Letters such as "g" reach below the baseline, so even a line height of 1 must leave them
        // some room in the box.
        EXPECT_GE(box.bottom, document.baselineOf(U"e") + 4) << lineHeight;
        // The box must not grow so far that it touches the letters of the next line.
        EXPECT_LE(box.bottom, document.baselineOf(U"二") - 17) << lineHeight;
    }
}

TEST(BlockLayout, KeepsDeeplyNestedTextReadable) {
    std::string body = "一二三四";
    // With a full indent for each of the 30 lists the words would stand far beyond the right edge
    // at 380.
    for (int i = 0; i < 30; ++i)
        body = "<ul><li>" + body + "</li></ul>";
    LaidOutDocument document(body);
    EXPECT_EQ(document.text(), "一二三四");
    EXPECT_LT(document.place(0).left, 380);
}

struct BreakCase {
    const char* name;
    int linesBefore; // of 18 on a page
    const char* body;
    const char* css;
    // The lines expected on the second page. None means that everything stays on one page, and "#"
    // stands for a line break in the text.
    std::vector<std::string> secondPage;
};

class BreakTest : public testing::TestWithParam<BreakCase> {};

// Filler lines push the body down to the place where the break is decided, so each case depends on
// the exact number of lines before it.
TEST_P(BreakTest, StartsThePageWith) {
    LaidOutDocument document(repeat("<p>零</p>", GetParam().linesBefore) + GetParam().body,
                             Plain + GetParam().css);
    if (GetParam().secondPage.empty()) {
        EXPECT_EQ(document.pageCount(), 1);
        return;
    }
    ASSERT_EQ(document.pageCount(), 2);
    EXPECT_EQ(document.lines(1), GetParam().secondPage);
}

// Headings are as high as a line of text, so that the cases can count in lines. With 17 lines
// before it a heading would still fit, but its margin and the next line would not.
const char* const Keep =
    "h4, h5 { margin: 0 0 1em; text-indent: 0; font-size: 1em; page-break-after: avoid } "
    ".a { margin: 0; page-break-inside: avoid }";

// Some cases only make sense in pairs. After 17 lines there is room for two of three: without a
// rule only the third moves, but a paragraph that must stay whole moves with all three. A lone
// number at the top of a page does not count as text, so no forced break follows it; after other
// text the number moves along with its section.
INSTANTIATE_TEST_SUITE_P(
    All, BreakTest,
    testing::Values(
        BreakCase{"Chapters", 2, "<h1>一</h1>", "", {"一"}},
        BreakCase{"NoSections", 2, "<section>二<section><h1>一</h1></section></section>", "", {}},
        BreakCase{"ChapterOnAnEmptyPage", 0, "<h1>一</h1>", "", {}},
        BreakCase{"ChapterBelowItsNumber", 1, "<h1>一</h1>", "", {}},
        BreakCase{"LowSections", 16, "<h2>一</h2>", "", {"一"}},
        BreakCase{"HighSections", 5, "<h2>一</h2>", "", {}},
        BreakCase{"WholeParagraphs",
                  17,
                  "<p class='a'>一<br/>二<br/>三</p>",
                  ".a { page-break-inside: avoid }",
                  {"一#", "二#", "三"}},
        BreakCase{"LinesThatDoNotFit", 17, "<p>一<br/>二<br/>三</p>", "", {"三"}},
        BreakCase{"FramesWithMoreThanAnEmptyLine",
                  18,
                  "<p class='a'><br/>一</p>",
                  ".a { background: silver }",
                  {"#", "一"}},
        BreakCase{"WhatBelongsTogether",
                  18,
                  "<p class='a'>一</p><p>二</p>",
                  ".a { page-break-after: avoid }",
                  {"一", "二"}},
        BreakCase{"HeadingsWithTheirText", 17, "<h4>一</h4><p>二</p>", Keep, {"一", "二"}},
        BreakCase{
            "HeadingsUnderHeadings", 16, "<h4>一</h4><h5>二</h5><a/><p>三</p>", Keep, {"一", "二", "三"}},
        BreakCase{
            "HeadingsUnderSmallerOnes", 16, "<h4>一</h4><h2>二</h2><p>三</p>", Keep, {"一", "二", "三"}},
        BreakCase{"HeadingsOverSections",
                  16,
                  "<h4>一</h4><div><h5>二</h5><p>三</p></div>",
                  Keep,
                  {"一", "二", "三"}},
        BreakCase{"HeadingsInBoxesOfTheirOwn",
                  17,
                  "<div><div><h4>一</h4></div><a></a></div><p>二</p>",
                  Keep,
                  {"一", "二"}},
        BreakCase{"HeadingsAboveAnEmptyParagraph",
                  16,
                  "<h4>一</h4><p><a></a>&#160;</p><p>二</p>",
                  Keep,
                  {"一", "\u00A0", "二"}},
        BreakCase{"NoPageForASectionsFirstTitle",
                  14,
                  "<h2>一</h2><div><h3>二</h3><p>三</p></div>",
                  "h2, h3 { margin: 0; font-size: 1em; page-break-after: avoid }",
                  {}},
        BreakCase{"HeadingsWithTheirList",
                  17,
                  "<h4>一</h4><ul class='a'><li>二</li><li>三</li></ul>",
                  Keep,
                  {"一", "二", "三"}},
        BreakCase{"HeadingsWithAListThatBeginsHidden",
                  17,
                  "<h4>一</h4><ul class='a'><li style='display: none'>零</li><li>二</li><li>三</li></ul>",
                  Keep,
                  {"一", "二", "三"}},
        BreakCase{"HeadingsThatEndTheirBox",
                  16,
                  "<div><div><p>零</p><h4>一</h4></div></div><div><p>二</p></div>",
                  Keep,
                  {"一", "二"}},
        BreakCase{"HeadingsWithTheirTable",
                  17,
                  "<h4>一</h4><table><tr><td>二</td></tr></table>",
                  Keep,
                  {"一", "二"}},
        BreakCase{"TermsWithTheirDefinition",
                  17,
                  "<dl><dt>一</dt><dt>二</dt><dd>三</dd></dl>",
                  "dl, dt, dd { margin: 0; text-indent: 0 } dt { page-break-after: avoid }",
                  {"二", "三"}},
        BreakCase{"ForcedBreaks", 1, "<p class='a'>一</p>", ".a { page-break-before: always }", {"一"}},
        BreakCase{"OneBreakForABoxAndTheFirstInIt",
                  1,
                  "<div class='a'><p class='a'>一</p></div>",
                  ".a { page-break-before: always }",
                  {"一"}},
        BreakCase{"NoPageForALoneNumber",
                  0,
                  "<p>169</p><p class='a'>一</p>",
                  ".a { page-break-before: always }",
                  {}},
        BreakCase{"ANumberWithItsSection",
                  1,
                  "<div><p>170</p><p class='a'>一</p></div>",
                  ".a { page-break-before: always }",
                  {"170", "一"}},
        BreakCase{"SingleParagraphs", 1, "<p class='zq-singlePara'>一</p>", "", {"一"}},
        BreakCase{"WholeLists",
                  16,
                  "<ul class='a'><li>一</li><li>二</li><li>三</li><li>四</li></ul>",
                  ".a { page-break-inside: avoid }",
                  {"一", "二", "三", "四"}}),
    [](const auto& info) { return info.param.name; });

// No page can keep it whole.
TEST(BlockLayout, BeginsWhatIsLongerThanAPageWhereItComesUp) {
    // Together these are 35 lines. They fit two pages only if the long block begins right below
    // the first ten; on a page of its own it would need a third.
    for (const std::string& body : {"<p class='a'>" + repeat("一<br/>", 25) + "</p>",
                                    "<ul class='a'>" + repeat("<li>一</li>", 25) + "</ul>"}) {
        LaidOutDocument document(repeat("<p>零</p>", 10) + body,
                                 Plain + "ul { margin: 0 } .a { page-break-inside: avoid }");
        EXPECT_EQ(document.pageCount(), 2) << body;
        EXPECT_GT(document.lines(0).size(), 15u) << body;
    }
}

TEST(BlockLayout, KeepsEachHeadingWithItsText) {
    std::string body;
    // Each heading lands on the last line but one of its page and has to move. It then opens the
    // next page, where 16 more lines bring the following heading to the same spot.
    for (int i = 0; i < 6; ++i)
        body += repeat("<p>零</p>", i == 0 ? 17 : 16) + "<h4>一</h4>";
    LaidOutDocument document(body + "<p>二</p>", Plain + Keep);
    ASSERT_EQ(document.pageCount(), 7);
    for (int i = 1; i < 7; ++i)
        EXPECT_EQ(document.lines(i).front(), "一") << i;
}

TEST(BlockLayout, KeepsAHeadingWithADropCap) {
    const std::string cap = "<p><span class='zq-dropCaps'>二</span>" + repeat("三", 60) + "</p>";
    int moved = 0;
    // The changing number of lines moves the heading step by step across the end of the page, so
    // that the test does not depend on the one number where the break falls.
    for (int lines = 10; lines < 20; ++lines) {
        SCOPED_TRACE(lines);
        LaidOutDocument document(repeat("<p>零</p>", lines) + "<h4>一</h4>" + cap,
                                 Plain + Keep + ".zq-dropCaps { font-size: 2em }");
        // Moving the heading means placing some words anew; none may be lost or appear twice.
        EXPECT_EQ(document.text(), repeat("零", lines) + "一二" + repeat("三", 60));
        EXPECT_NE(document.lines(0).back(), "一");
        if (document.pageCount() > 1) moved += document.lines(1).front() == "一";
    }
    // Makes sure that the loop really met the case: at least twice the heading opened the second
    // page.
    EXPECT_GT(moved, 1);
}

TEST(BlockLayout, KeepsAHeadingWithAFloat) {
    // The float is three lines high, so it may fail to fit where a single line of the paragraph
    // still would.
    const std::string after = "<p><span class='f'>二<br/>二<br/>二</span>" + repeat("三", 40) + "</p>";
    int moved = 0;
    for (int lines = 10; lines < 20; ++lines) {
        SCOPED_TRACE(lines);
        LaidOutDocument document(repeat("<p>零</p>", lines) + "<h4>一</h4>" + after,
                                 Plain + Keep + ".f { float: left }");
        EXPECT_EQ(document.text(), repeat("零", lines) + "一二#二#二" + repeat("三", 40));
        // The heading must not be left as the last line of the first page, away from the float
        // that follows it.
        EXPECT_NE(document.lines(0).back(), "一");
        if (document.pageCount() > 1) moved += document.lines(1).front() == "一";
    }
    EXPECT_GT(moved, 1);
}

TEST(BlockLayout, KeepsAHeadingWithAFloatThatBeginsWithADropCap) {
    for (int lines = 14; lines < 20; ++lines) {
        // A drop cap inside a float nests two things that are placed apart from the lines. When
        // the heading moves, each must still be placed exactly once.
        LaidOutDocument document(repeat("<p>零</p>", lines) +
                                     "<h4>一</h4><p class='f'><span class='zq-dropCaps'>二" +
                                     "</span>三三</p>",
                                 Plain + Keep + ".f { float: left; width: 40% }");
        EXPECT_EQ(document.text(), repeat("零", lines) + "一二三三") << lines;
    }
}

TEST(BlockLayout, LeavesNothingBehindOfAListThatMoves) {
    // The table at the start of the list still fits on the first page, and its frames are made
    // before the third item shows that the list must move.
    LaidOutDocument document(repeat("<p>零</p>", 17) +
                                 "<ul class='a'><li><table border='1'><tr><td>一</td></tr>" +
                                 "</table></li><li>二</li><li>二</li></ul>",
                             Plain + Keep);
    ASSERT_EQ(document.pageCount(), 2);
    // Frames made on the first try have to go with the words, or an empty table would stay behind.
    // The second page then holds just the table and its cell.
    EXPECT_TRUE(document.page(0).getBoxRecords().empty());
    EXPECT_EQ(document.page(1).getBoxRecords().size(), 2u);
    EXPECT_EQ(document.text(), repeat("零", 17) + "一二二");
}

TEST(BlockLayout, BuildsThePagesTree) {
    LaidOutDocument document("<div class='b'><p>一<b>二</b>三</p></div>",
                             Plain + ".b { border: 1px solid black; padding: 1em }");
    const PageNode* root = document.page(0).getRootNode();
    // The lines below follow the pointer, so a page without a tree has to end the test here.
    ASSERT_TRUE(root);
    EXPECT_EQ(root->label->getKind(), TagKind::Body);
    const PageNode& box = *root->children[0];
    // The box of a node includes border and padding, so it reaches beyond the words on each side.
    EXPECT_LT(box.box.left, document.place(0).left);
    EXPECT_LT(box.box.top, document.page(0).getLine(0)->getRect().top);
    EXPECT_GT(box.box.bottom, document.page(0).getLine(0)->getRect().bottom);
    const PageNode& paragraph = *document.page(0).getLine(0)->getBlockNode();
    EXPECT_EQ(paragraph.label->getKind(), TagKind::P);
    // The two bare words and the bold one between them.
    EXPECT_EQ(paragraph.children.size(), 3u);
}

TEST(BlockLayout, IndentsParagraphsOnceThatBringWideSpaces) {
    // Two wide spaces already indent by 40. Adding the declared 2em would give 100 instead of 60.
    EXPECT_FLOAT_EQ(LaidOutDocument("<p>　　一</p>", "p { text-indent: 2em }").placeOf(U"一").left, 60);
    const std::string verse = "<p>\u00A0\u00A0\u00A0\u00A0一</p>";
    const auto left = [&](const std::string& indent) {
        return LaidOutDocument(verse, "p { margin-left: 4em; text-indent: " + indent + " }")
            .placeOf(U"一")
            .left;
    };
    // Of the leading spaces and the declared indent the larger holds, not their sum: 2em is no
    // more than the spaces give, while 3em is more.
    EXPECT_FLOAT_EQ(left("2em"), left("0"));
    EXPECT_FLOAT_EQ(left("3em"), 20 + (4 + 3) * 20);
    EXPECT_FLOAT_EQ(left("-2em"), left("0") - 40); // verse whose lines hang
}

TEST(BlockLayout, PlacesTheWordsOfADrawingWithoutShapes) {
    LaidOutDocument document("<svg width='200' height='100'><text x='50' y='40'>一</text></svg><p>二</p>",
                             Plain);
    // The x of 50 counts from the drawing's edge at 20.
    EXPECT_FLOAT_EQ(document.placeOf(U"一").left, 70);
    // The drawing keeps its declared height of 100 although it has no shape, so the next words
    // begin below 20 + 100.
    EXPECT_GT(document.placeOf(U"二").top, 120);

    // Words without a place of their own, or in an element that gives no usable baseline, stand
    // one line below the text before: 40 + 30.
    for (const std::string words :
         {"<text>一</text>", "一", "<foreignObject y='5' width='90'>一</foreignObject>"})
        EXPECT_FLOAT_EQ(LaidOutDocument("<p>零</p><svg width='200' height='100'>" + words + "</svg>", Plain)
                            .placeOf(U"一")
                            .bottom,
                        70)
            << words;
}

TEST(BlockLayout, EndsSoonWhenCancelled) {
    LaidOutDocument document("<p>一</p>");
    DocumentLayout layout(document.reader, document.pageStyle);
    // Cancelled before it starts, the layout must not hand out half a result: no pages, and not
    // marked as finished.
    layout.cancel();
    layout.run();
    EXPECT_FALSE(layout.isFinished());
    EXPECT_EQ(layout.getPageCount(), 0);
}

TEST(BlockLayout, GivesNoWidthToWhatStandsInALine) {
    const std::string body = "<div><a><p>一二三四五六七</p></a></div>";
    const std::string css = Plain + "a { max-width: 3em; display: ";
    // An inline element has no width, so the limit of 3em is ignored; as a block it holds three
    // characters to a line.
    EXPECT_THAT(LaidOutDocument(body, css + "inline }").lines(), ElementsAre("一二三四五六七"));
    EXPECT_THAT(LaidOutDocument(body, css + "block }").lines(), ElementsAre("一二三", "四五六", "七"));
}

TEST(BlockLayout, KeepsTextReadableWhateverItsMargins) {
    // A negative margin is ignored, and a negative indent may reach only to 10. The margin of 15em
    // would begin the words at 320 and is held at 220, while the share of 80% is kept: 20 + 288.
    for (const auto& [css, left] : {std::pair{"margin-left: -2em", 20},
                                    {"text-indent: -3em", 10},
                                    {"margin-left: 15em", 220},
                                    {"margin-left: 80%", 308}})
        EXPECT_FLOAT_EQ(
            LaidOutDocument("<div>一二</div>", Plain + "div { " + std::string(css) + " }").place(0).left,
            left)
            << css;
}

}
}
