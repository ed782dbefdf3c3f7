#include "tests/engine/layout/LaidOutDocument.h"

#include "engine/model/ListMarker.h"
#include "engine/text/Unicode.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::ElementsAre;

std::string repeat(const std::string& text, int count) {
    std::string all;
    for (int i = 0; i < count; ++i)
        all += text;
    return all;
}

const std::string Plain = "p, h1, h2, div { margin: 0; text-indent: 0 } ";

struct MarginCase {
    const char* name;
    const char* css;
    float distance; // between two baselines
};

class MarginTest : public testing::TestWithParam<MarginCase> {};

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
                               85}),
    [](const auto& info) { return info.param.name; });

TEST(BlockLayout, KeepsDrawingsOnThePage) {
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
        ASSERT_FALSE(document.page(i).getLines().empty());
        EXPECT_LE(document.page(i).getLines().back()->getRect().bottom, 585) << "page " << i;
        EXPECT_TRUE(document.page(i).isClosed());
    }
}

TEST(BlockLayout, LosesNoTextBelowATitleThatStaysWithIt) {
    std::string body = repeat("<p>一</p>", 25);
    LaidOutDocument document("<p>零</p><p class='t'>题</p><div>" + body + "</div>",
                             ".t { page-break-after: avoid }");
    EXPECT_EQ(document.text(), "零题" + repeat("一", 25));
}

TEST(BlockLayout, DropsMarginsAtTheTopOfLaterPages) {
    LaidOutDocument document("<p class='b'>一</p><p>二</p>",
                             Plain + "p { margin-top: 2em } .b { page-break-after: always }");
    ASSERT_EQ(document.pageCount(), 2);
    EXPECT_FLOAT_EQ(document.baselineOf(U"一"), 80);
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), 40);
}

TEST(BlockLayout, DropsMarginsOfAllBlocksThatGoOnOnAPage) {
    const std::string lines = repeat("<p>一</p>", 25);
    for (const char* css : {"", "div { margin: 2em 0 }"}) {
        LaidOutDocument document("<div><p>零</p><div><p>零</p><div>" + lines + "</div></div></div>",
                                 Plain + css);
        ASSERT_EQ(document.pageCount(), 2) << css;
        EXPECT_NEAR(document.page(1).getLines().front()->getRect().top, 23, 0.1) << css;
    }
}

TEST(BlockLayout, KeepsNestedFramesApartWhereAPageCutsThem) {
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
        EXPECT_GE(document.page(i).getLines().front()->getRect().top, inner.top + 13) << i;
    }
}

TEST(BlockLayout, FramesAWholeTable) {
    LaidOutDocument document(
        "<div><table border='1' cellpadding='5'><tr><td>一</td></tr></table></div>",
        Plain + "table { margin: 0 } div { border: 1px solid; padding: 10px }"); // 16px are 1em
    const BasePage& page = document.page(0);
    ASSERT_EQ(page.getBoxRecords().size(), 3u);
    const Rect frame = page.getBoxRecords()[0].rect, table = page.getBoxRecords()[1].rect;
    EXPECT_NEAR(table.top - frame.top, 13.75, 0.01);
    EXPECT_NEAR(frame.bottom - table.bottom, 13.75, 0.01);
}

TEST(BlockLayout, FlowsTextAroundFloats) {
    LaidOutDocument document("<div class='f'>一二</div><p>" + repeat("三", 40) + "</p>",
                             Plain + ".f { float: left }");
    // The float is as wide as its text, and the line beside it that much shorter.
    EXPECT_FLOAT_EQ(document.place(2).left, 60);
    EXPECT_EQ(document.lines()[1], repeat("三", 16));
    EXPECT_EQ(document.page(0).getLines().back()->getRect().left, 20);
    EXPECT_EQ(document.text(), "一二" + repeat("三", 40));
}

TEST(BlockLayout, KeepsTheRightEdgeOfRightFloats) {
    LaidOutDocument document("<div class='f'>一二</div><p>三</p>", Plain + ".f { float: right }");
    EXPECT_FLOAT_EQ(document.placeOf(U"二").right, 380);
    EXPECT_FLOAT_EQ(document.placeOf(U"三").left, 20);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"一"));
}

const std::string Floating = "p { text-indent: 2em; margin: 0 } .f { float: right; text-indent: 0 } ";

TEST(BlockLayout, GoesOnInTheLineAfterAFloatInAParagraph) {
    for (const std::string note : {"二<br/>二", "二"}) {
        SCOPED_TRACE(note);
        const std::string rest = repeat("四", 30);
        LaidOutDocument document("<p>一<span class='f'>" + note + "</span><b>三<i>四</i></b>" + rest + "</p>",
                                 Floating);
        EXPECT_NEAR(document.placeOf(U"三").left, 80, 1);
        EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"一"));
        const auto& lines = document.page(0).getLines();
        const PageLine& second = **std::ranges::find_if(lines, [&](const auto& line) {
            return getCharacter(document.element(line->getStartElementIndex())) == U'四';
        });
        EXPECT_FLOAT_EQ(second.getRect().left, 20);
        EXPECT_FLOAT_EQ(document.place(second.getStartElementIndex()).top, document.baselineOf(U"一") + 30);
        const Rect floated = document.placeOf(U"二");
        for (const auto& line : lines) {
            const int end = line->getEndElementIndex();
            const Rect place = line->getPlace(end);
            if (getCharacter(document.element(end)) != U'四' || std::abs(place.top - floated.top) > 20)
                continue;
            EXPECT_LE(place.right, floated.left);
        }
        EXPECT_THAT(document.text(), testing::EndsWith("二三四" + rest));
    }
}

TEST(BlockLayout, PutsAFloatBesideTheLineInWhichItComesUp) {
    const std::string css = Floating + ".l { float: left }";
    for (const std::string rest : {"", "四"}) {
        SCOPED_TRACE(rest);
        LaidOutDocument left("<p>一二<span class='f l'>3</span>" + rest + "</p><p>五</p>", css);
        EXPECT_FLOAT_EQ(left.placeOf(U"3").left, 20);
        EXPECT_FLOAT_EQ(left.baselineOf(U"3"), left.baselineOf(U"一"));
        EXPECT_FLOAT_EQ(left.placeOf(U"一").left, 80); // half a letter off, and indented
        EXPECT_FLOAT_EQ(left.placeOf(U"五").left, 60);
        EXPECT_FLOAT_EQ(left.baselineOf(U"五"), left.baselineOf(U"一") + 30);
    }
    LaidOutDocument tall("<p>一<span class='f'>二<br/>二<br/>二</span></p><p>" + repeat("三", 40) + "</p>",
                         css);
    EXPECT_FLOAT_EQ(tall.baselineOf(U"二"), tall.baselineOf(U"一"));
    EXPECT_THAT(tall.text(), testing::EndsWith("二" + repeat("三", 40)));

    // Where it has no room, it goes below.
    const std::string full = repeat("一", 14);
    LaidOutDocument wide("<p>" + full + "<span class='f'>二二二</span></p>", css);
    EXPECT_FLOAT_EQ(wide.baselineOf(U"二"), wide.baselineOf(U"一") + 30);
    EXPECT_EQ(wide.lines()[0], full);
}

TEST(BlockLayout, KeepsTheSpaceAroundAFloatInALine) {
    for (const char* body :
         {"<p>one <span class='f'>二</span>two</p>", "<p>one<span class='f'>二</span> two</p>",
          "<p>one <img src='a.png' class='f'/>two</p>", "<div>one <div class='f'>二</div> two</div>"}) {
        LaidOutDocument document(body, Floating);
        EXPECT_FLOAT_EQ(document.placeOf(U"two").left - document.placeOf(U"e").right, 10) << body;
    }
}

TEST(BlockLayout, GoesOnInTheLineOfATagThatHoldsAFloat) {
    for (const std::string side : {"left", "right"})
        for (const std::string start : {"", "零"}) {
            LaidOutDocument document("<p>" + start + "<b><i><span style='float: " + side +
                                         "'>一</span>二</i></b>三四</p><p>五</p>",
                                     Plain);
            EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"三")) << side << start;
            EXPECT_FLOAT_EQ(document.placeOf(U"二").right, document.placeOf(U"三").left) << side << start;
            EXPECT_GT(document.baselineOf(U"五"), document.baselineOf(U"三")) << side << start;
        }
}

TEST(BlockLayout, KeepsAFloatingLetterWithItsWord) {
    const std::string css = "p { margin: 0; text-indent: 2em } .f { float: left; font-size: 2em }";
    LaidOutDocument word("<p><span class='f'>T</span>he rest</p>", css);
    EXPECT_FLOAT_EQ(word.placeOf(U"he").left, word.placeOf(U"T").right);
}

TEST(BlockLayout, PutsASpaceBehindADropCapThatIsAWord) {
    const std::string cap = " { float: left; font-size: 3em } p { margin: 0; text-indent: 2em }";
    for (const LaidOutDocument& document : {LaidOutDocument("<p>I was</p>", "p:first-letter" + cap),
                                            LaidOutDocument("<p><span>I</span> was</p>", "span" + cap)}) {
        const float distance = document.placeOf(U"was").left - document.placeOf(U"I").right;
        EXPECT_GE(distance, 5);
        EXPECT_LE(distance, 10);
    }
}

TEST(BlockLayout, KeepsAWordWithADropCapWholeBehindAPagesNumber) {
    const std::string number = "<p><span class='n'>[Pg 1]</span>";
    const std::string css = "p { margin: 0; text-indent: 2em } .n { position: absolute; left: 92% } ";
    const std::string cap = " { float: left; font-size: 3em }";
    for (const LaidOutDocument& document :
         {LaidOutDocument(number + "It was</p>", css + "p:first-letter" + cap),
          LaidOutDocument(number + "<span class='c'>I</span>t was</p>", css + ".c" + cap)}) {
        EXPECT_NEAR(document.placeOf(U"t").left, document.placeOf(U"I").right, 2);
        EXPECT_LT(document.placeOf(U"P").right - document.placeOf(U"P").left, 15);
        EXPECT_GT(document.placeOf(U"P").left, document.placeOf(U"was").right);
        EXPECT_FLOAT_EQ(document.baselineOf(U"P"), document.baselineOf(U"t"));
    }
}

TEST(BlockLayout, GoesOnBehindAPagesNumberAndAPictureAtTheSide) {
    LaidOutDocument document(
        "<p><span class='n'>12</span><span class='f'>图<br/>图</span> 一" + repeat("二", 40) + "三</p>",
        Plain + ".n { position: absolute; left: 92%; font-size: 0.5em } .f { float: left }");
    EXPECT_FLOAT_EQ(document.baselineOf(U"1"), document.baselineOf(U"一"));
    EXPECT_FLOAT_EQ(document.place(3).top, document.place(5).top);
    EXPECT_THAT(document.lines()[0], testing::StartsWith("12"));
}

TEST(BlockLayout, KeepsTheFrameInAFloatAroundItsText) {
    for (const std::string width : {"", "; width: 150px"})
        for (const std::string side : {"left", "right"}) {
            LaidOutDocument document("<div style='float: " + side +
                                         "'><div class='i'><p>一二三</p></div></div><p>四</p>",
                                     Plain + ".i { border: 1px solid; padding: 10px" + width + " }");
            const auto& boxes = document.page(0).getBoxRecords();
            ASSERT_EQ(boxes.size(), 1u);
            const Rect box = boxes.front().rect;
            EXPECT_NEAR(document.placeOf(U"一").left, box.left + 13.75, 1) << side << width;
            EXPECT_NEAR(box.width(), width.empty() ? 87.5 : 215, 1) << side << width;
            EXPECT_NEAR(side == "left" ? box.left : box.right, side == "left" ? 20 : 380, 1) << width;
        }
}

TEST(BlockLayout, MovesAPagesNumberOnWithTheTitleOrDropCapBehindIt) {
    const std::string css = "p, div { margin: 0 } .n { position: absolute; left: 92% } .f { float: right } "
                            ".n, .f { font-size: 0.5em } "
                            ".c { float: left; font-size: 3em }";
    for (const std::string rest :
         {"<p><span class='n'>12</span></p><h2>题</h2>", "<div><span class='f'>12</span></div><h2>题</h2>",
          "<span class='n'>12</span><h1>题</h1>", "<span class='n'>12</span><h4>题</h4>",
          "<div class='n'>12</div><h2>题</h2>",
          "<p><span class='n'>1</span><span class='n'>2</span></p><h2>题</h2>",
          "<p><span class='n'>12</span><span class='c'>T</span>题</p>"}) {
        LaidOutDocument document(repeat("<p>一</p>", 18) + rest + "<p>二</p>", css);
        ASSERT_EQ(document.pageCount(), 2) << rest;
        EXPECT_EQ(document.lines(1)[0], "12") << rest;
        EXPECT_EQ(document.lines(1).back(), "二") << rest;
    }
}

TEST(BlockLayout, IndentsNoSignatureThatStandsFarIn) {
    for (const auto& [body, left] : {std::pair{"<p class='s'>一</p>", 180},
                                     {"<div class='s'><p>一</p></div>", 180},
                                     {"<div class='s'><p>一</p><p>二</p></div>", 220},
                                     {"<p class='s' style='text-indent: 1em'>一</p>", 200}})
        EXPECT_FLOAT_EQ(LaidOutDocument(body, ".s { margin-left: 8em }").placeOf(U"一").left, left) << body;
}

TEST(BlockLayout, SetsTheTextCloseToAnInitialInATable) {
    LaidOutDocument document("<table align='left'><tr><td><p style='line-height: 41pt; text-indent: 0'><span "
                             "style='font-size: 55pt'>O"
                             "</span></p></td></tr></table><p>" +
                                 repeat("nce ", 60) + "</p>",
                             "p { margin: 0; text-indent: 2em } td { padding: 0 }");
    const Rect first = document.placeOf(U"n");
    EXPECT_LT(first.left - document.placeOf(U"O").right, 20);
    int beside = 0;
    for (const auto& line : document.page(0).getLines())
        beside += line->getStartElementIndex() > 0 && line->getRect().left > 30;
    EXPECT_LE(beside, 4);
}

TEST(BlockLayout, LeavesOutWhatIsPositionedOutOfSight) {
    for (const char* hidden :
         {"top: -9999px", "left: -999px", "width: 1px; height: 1px", "clip: rect(0,0,0,0)",
          "clip: rect(1px 1px 1px 1px)", "left: 92%; color: transparent"}) {
        LaidOutDocument document("<p>一<span class='n'>[Pg 1]</span>二</p>",
                                 "p { margin: 0 } .n { position: absolute; " + std::string(hidden) + " }");
        EXPECT_EQ(document.text(), "一二") << hidden;
        EXPECT_FLOAT_EQ(document.placeOf(U"二").left, document.placeOf(U"一").right) << hidden;
    }
}

TEST(BlockLayout, MakesBlocksNoWiderThanTheirMost) {
    for (const auto& [css, left] :
         {std::pair{"max-width: 50%", 20}, {"max-width: 50%; margin: 0 auto", 110}}) {
        LaidOutDocument document("<div style='" + std::string(css) + "'><p>" + repeat("一", 30) +
                                     "</p></div>",
                                 "p { margin: 0; text-indent: 0 }");
        EXPECT_EQ(document.lines(0).front(), repeat("一", 9)) << css;
        EXPECT_NEAR(document.place(0).left, left, 1) << css;
    }
}

TEST(BlockLayout, EndsAParagraphInTheLineOfItsFloats) {
    LaidOutDocument document(
        "<p>一<span class='f'>零<br/>零</span>二<span class='f'>零<br/>零</span>三</p><p>四</p>",
        Floating + "p { margin-bottom: 2em }");
    EXPECT_FLOAT_EQ(document.placeOf(U"三").left, 100);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"一"));
    EXPECT_NEAR(document.baselineOf(U"四") - document.baselineOf(U"三"), 65, 5);
}

TEST(BlockLayout, KeepsTheTextsOrderWhenAFloatInAParagraphGoesToTheNextPage) {
    LaidOutDocument document(repeat("<p>零</p>", 17) + "<p>一<span class='f'>二<br/>二<br/>二</span>三</p>",
                             Floating);
    ASSERT_EQ(document.pageCount(), 2);
    EXPECT_EQ(document.lines(0).back(), "一");
    EXPECT_EQ(document.lines(1).back(), "三");
}

TEST(BlockLayout, PartsLinesThatAreBlocksByTheirStyle) {
    for (const char* body : {"<div>一<span>二<br/></span> <span>三<br/></span> </div>",
                             "<h2><span>一</span><b>二</b><span>三</span></h2>"}) {
        LaidOutDocument document(body, Plain + "span { display: block } br { display: none }");
        EXPECT_THAT(document.lines(), ElementsAre("一", "二", "三")) << body;
    }
}

TEST(BlockLayout, LeavesOutWhatIsHidden) {
    LaidOutDocument document(
        "<p>一<i>隐</i>二<i><b>隐</b></i></p><div><i>隐</i><p>三<b>四<i>隐</i>五</b></p></div>"
        "<h1>隐</h1><ul><li class='h'>隐</li><li>六</li></ul><table><tr><td>七<i>隐</i></td>"
        "</tr></table><h1>隐</h1>",
        Plain + "i, h1, .h { display: none }");
    EXPECT_EQ(document.text(), "一二三四五六七");
    EXPECT_EQ(document.reader.getElements().size(), 15u);
    EXPECT_FLOAT_EQ(document.placeOf(U"二").left, 40);
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一"));
    EXPECT_FLOAT_EQ(document.placeOf(U"五").left, 60);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三") - document.baselineOf(U"一"), 30);
    EXPECT_EQ(LaidOutDocument("<h1>隐</h1>", "h1 { display: none }").text(), "");

    LaidOutDocument framed("<div><i>隐</i><p>一</p><i>隐</i></div><ul><li><i>隐</i>二</li></ul>",
                           Plain + "i { display: none } div { border: 1px solid }");
    EXPECT_EQ(framed.page(0).getBoxRecords().size(), 1u);
    EXPECT_TRUE(framed.page(0).getLines().back()->getListMarker());
}

TEST(BlockLayout, ContinuesFloatsThatAreTallerThanAPage) {
    std::string text = repeat("一二三四五六七八九十", 60);
    LaidOutDocument document("<p>零</p><div class='f'>" + text + "</div><p>末</p>",
                             Plain + ".f { float: left; width: 10em }");
    EXPECT_EQ(document.text(), "零" + text + "末");
}

TEST(BlockLayout, FlowsAFloatsTextAroundAFloatInIt) {
    const std::string text = repeat("三", 40);
    LaidOutDocument document("<p>零</p><div class='f'><div class='g'>一二</div>" + text + "</div>",
                             Plain + ".f { float: left; width: 10em } .g { float: left; width: 3em }");
    EXPECT_EQ(document.pageCount(), 1);
    EXPECT_EQ(document.text(), "零一二" + text);
}

TEST(BlockLayout, PutsAFloatBelowAnotherThatLeavesNoRoomInItsBox) {
    LaidOutDocument document("<ul><li><ul><li><span style='float:right'>一二三四五六七八九十十十</span>"
                             "<span style='float:left'>甲乙丙丁</span></li></ul></li></ul>");
    EXPECT_FLOAT_EQ(document.baselineOf(U"甲"), document.baselineOf(U"丁"));
    EXPECT_GT(document.baselineOf(U"甲"), document.baselineOf(U"一"));
}

TEST(BlockLayout, FlowsTextAroundAFloatThatHoldsOnlyAnother) {
    LaidOutDocument document("<p style='float:left'><span style='float:left'>一二三</span></p><p>四</p>",
                             "p { text-indent: 0 }");
    EXPECT_GE(document.placeOf(U"四").left, document.placeOf(U"三").right);
}

TEST(BlockLayout, LosesNoTextOfAFloatWhoseListStaysWhole) {
    LaidOutDocument document(repeat("<p>零</p>", 15) + "<div class='f'><p>一</p><ul><li>" + repeat("二", 40) +
                                 "</li></ul></div>",
                             Plain + ".f { float: left; width: 8em } ul { page-break-inside: avoid }");
    EXPECT_EQ(document.text(), repeat("零", 15) + "一" + repeat("二", 40));
}

TEST(BlockLayout, KeepsAFloatsTextInItsBoxWhenItMoves) {
    for (const auto& [css, left] : {std::pair{"float: right; width: 8em", 220}, {"float: left", 20}}) {
        LaidOutDocument document(repeat("<p>零</p>", 15) +
                                     "<div class='f'><p>一</p><ul><li>二<br/>二<br/>二<br/>" +
                                     "二</li></ul></div>",
                                 Plain + ".f { " + css + " }");
        EXPECT_EQ(document.lines(1).front(), "一");
        EXPECT_FLOAT_EQ(document.placeOf(U"一").left, left);
        EXPECT_FLOAT_EQ(document.placeOf(U"二").left, left + 40);
    }
}

TEST(BlockLayout, PutsNoTextIntoTheIndentBesideAFloat) {
    LaidOutDocument document("<ul><li><span style='float: left'>一<br/>一</span>二</li></ul><p>三</p>",
                             Plain);
    EXPECT_GE(document.placeOf(U"三").left, document.placeOf(U"一").right);
}

TEST(BlockLayout, GoesBelowFloatsWhenTold) {
    LaidOutDocument document("<div class='f'>一<br/>一</div><p class='c'>二</p>",
                             Plain + ".f { float: left } .c { clear: left }");
    EXPECT_GT(document.baselineOf(U"二"), document.place(2).top);
    EXPECT_FLOAT_EQ(document.placeOf(U"二").left, 20);

    for (const std::string tag : {"<br clear='all'/>", "<br clear='LEFT'/>", "<br style='clear: both'/>"})
        for (const std::string& between : {tag, tag + "</p><p>", "</p>" + tag + "<p>", "</p><p>零" + tag}) {
            LaidOutDocument broken("<p><span class='f'>一<br/>一<br/>一<br/>一</span>零" + between + "二</p>",
                                   Plain + ".f { float: left }");
            EXPECT_FLOAT_EQ(broken.placeOf(U"二").left, 20) << between;
            EXPECT_NEAR(broken.baselineOf(U"二"), broken.place(6).top + 30, 12) << between;
        }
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
    EXPECT_NEAR(spread.placeOf(U"b").left - spread.place(1).right,
                spread.placeOf(U"c").left - spread.placeOf(U"b").left - 20, 2);
}

TEST(BlockLayout, KeepsSignsWithWordsInTheirLine) {
    const std::string sign = "<svg width='40' height='18'><rect width='40' height='18'/>"
                             "<text x='10' y='15'>键</text></svg>";
    for (const char* rest : {"", " bb cc dd ee ff gg hh ii jj kk ll mm nn"}) {
        LaidOutDocument document("<p>一 a " + sign + " 二" + rest + "</p>", Plain);
        const Rect before = document.placeOf(U"一"), after = document.placeOf(U"二");
        const Rect drawing = document.place(3), word = document.placeOf(U"键");
        EXPECT_EQ(before.bottom, after.bottom) << rest;
        EXPECT_GT(drawing.left, before.right) << rest;
        EXPECT_GT(after.left, drawing.right) << rest;
        EXPECT_NEAR(word.left - drawing.left, 10, 1) << rest;
        EXPECT_NEAR(word.bottom - drawing.top, 15, 1) << rest;
    }
}

TEST(BlockLayout, DrawsDrawingsAsWideAsDeclared) {
    const std::string shape = "viewBox='0 0 9 3'><rect width='9' height='3'/></svg>";
    EXPECT_NEAR(LaidOutDocument("<svg style='width:50%' " + shape).place(0).width(), 180, 1);
    EXPECT_NEAR(LaidOutDocument("<p>a<svg style='width:50%' " + shape + "</p>").place(1).width(), 180, 1);
}

TEST(BlockLayout, CentresBoxesWithAutoMargins) {
    LaidOutDocument document("<div class='b'>一</div>",
                             Plain + ".b { width: 10em; margin-left: auto; margin-right: auto }");
    EXPECT_FLOAT_EQ(document.place(0).left, 100);
}

TEST(BlockLayout, DrawsRulesAsWideAsDeclared) {
    for (const auto& [margin, left] : {std::pair{"auto", 110}, {"0", 20}}) {
        LaidOutDocument document("<hr/>", "hr { width: 50%; margin: 0 " + std::string(margin) + " }");
        EXPECT_FLOAT_EQ(document.place(0).left, left);
        EXPECT_FLOAT_EQ(document.place(0).right, left + 180);
    }
    EXPECT_FLOAT_EQ(LaidOutDocument("<hr width='50%'/>").place(0).width(), 180);
}

TEST(BlockLayout, KeepsRoomForWhatOnlyTheSheetDraws) {
    const std::string css =
        Plain + "div { width: 50%; height: 1em; border-top: solid 0.2em; padding-top: 0.3em; margin: 1em 0 }";
    LaidOutDocument document("<p>一</p><div></div><p>二</p>", css);
    ASSERT_EQ(document.page(0).getBoxRecords().size(), 1u);
    const Rect line = document.page(0).getBoxRecords()[0].rect;
    EXPECT_FLOAT_EQ(line.width(), 180);
    EXPECT_FLOAT_EQ(line.height(), 30);
    EXPECT_GE(line.top, document.baselineOf(U"一") + 20);
    EXPECT_GE(document.baselineOf(U"二"), line.bottom + 40);
    EXPECT_EQ(LaidOutDocument("<div></div>", css).pageCount(), LaidOutDocument("", css).pageCount());

    std::string full = "<p>一";
    for (int i = 0; i < 17; ++i)
        full += "<br/>一";
    EXPECT_EQ(LaidOutDocument(full + "</p><div></div><p>二</p>", css).lines(1).front(), "二");
}

TEST(BlockLayout, KeepsDeeplyNestedTextReadable) {
    std::string body = "一二三四";
    for (int i = 0; i < 30; ++i)
        body = "<ul><li>" + body + "</li></ul>";
    LaidOutDocument document(body);
    EXPECT_EQ(document.text(), "一二三四");
    EXPECT_LT(document.place(0).left, 380);
}

TEST(BlockLayout, MarksListItemsBesideTheirFirstLine) {
    LaidOutDocument document("<ol><li>一</li><li><p>二</p></li></ol>", Plain);
    const PageLine& second = *document.page(0).getLine(1);
    ASSERT_TRUE(second.getListMarker());
    const std::vector<Rect>& marker = second.getListMarker()->getPlaces();
    EXPECT_EQ(getCharacter(*second.getListMarker()->getElements()[0]), U'2');
    EXPECT_FLOAT_EQ(marker[0].top, document.baselineOf(U"二"));
    EXPECT_LE(marker.back().right, document.placeOf(U"二").left);
    EXPECT_FLOAT_EQ(document.placeOf(U"二").left, 60);
}

TEST(BlockLayout, NumbersListItemsAsTheirTagsSay) {
    LaidOutDocument document("<ol start='5'><li>一</li><li value='8'>二</li><li>三</li></ol>"
                             "<ol type='A' start='2'><li>四</li></ol><ol type='i' start='-1'><li>五</li></ol>"
                             "<ol reversed=''><li type='a'>六</li><li>七</li></ol>"
                             "<ol><li><ol type='a'><li>零</li></ol></li></ol>"
                             "<ol class='r'><li>八<ol><li>九</li></ol></li><li class='n'>十</li></ol>"
                             "<ol class='w'><li>百</li><li class='n'>千</li></ol>",
                             Plain + ".r { list-style-type: upper-roman } .n { list-style: none }"
                                     ".w li:before { content: '§ ' }");
    std::vector<std::string> markers;
    for (const auto& line : document.page(0).getLines()) {
        std::string& marker = markers.emplace_back();
        if (!line->getListMarker()) continue;
        for (const BaseElement* element : line->getListMarker()->getElements())
            appendUtf8(getCharacter(*element), marker);
    }
    EXPECT_THAT(markers, ElementsAre("5. ", "8. ", "9. ", "B. ", "-1. ", "b. ", "1. ", "1. a. ", "I. ", "1. ",
                                     "", "1. ", "● "));
}

TEST(BlockLayout, KeepsTextThatStandsInNoItem) {
    LaidOutDocument document("<ul>一<b>二</b><li>三</li>四<li>五</li>六<ul><li>七</li></ul>八</ul><p>九</p>",
                             Plain);
    EXPECT_THAT(document.lines(), ElementsAre("一二", "三", "四", "五", "六", "七", "八", "九"));
}

TEST(BlockLayout, PutsInsideMarkersIntoTheLine) {
    LaidOutDocument document("<ul><li>一</li></ul>", Plain + "ul { list-style-position: inside }");
    const std::vector<Rect>& marker = document.page(0).getLine(0)->getListMarker()->getPlaces();
    EXPECT_FLOAT_EQ(marker[0].left, 60);
    EXPECT_GE(document.place(0).left, marker.back().right);

    // So that it doesn't lie on what stands at the left.
    LaidOutDocument beside("<div style='float: left; width: 50%'>一<br/>一</div><ul><li>二</li></ul>", Plain);
    const ListMarker* bullet = nullptr;
    for (const auto& line : beside.page(0).getLines())
        if (line->getListMarker()) bullet = line->getListMarker();
    ASSERT_TRUE(bullet);
    EXPECT_GE(bullet->getPlaces()[0].left, 200);
    EXPECT_GE(beside.placeOf(U"二").left, bullet->getPlaces().back().right);
}

TEST(BlockLayout, TakesTheBulletsThatOldTagsName) {
    const auto bulletOf = [](const std::string& list) {
        const LaidOutDocument document(list, Plain);
        const ListMarker* marker = document.page(0).getLine(0)->getListMarker();
        return marker ? getCharacter(*marker->getElements()[0]) : U' ';
    };
    const char32_t square = bulletOf("<ul style='list-style-type: square'><li>一</li></ul>");
    EXPECT_NE(square, bulletOf("<ul><li>一</li></ul>"));
    EXPECT_EQ(square, bulletOf("<ul type='Square'><li>一</li></ul>"));
    EXPECT_EQ(square, bulletOf("<ul><li type='square'>一</li></ul>"));
    EXPECT_EQ(U' ', bulletOf("<ul type='none'><li>一</li></ul>"));
}

TEST(BlockLayout, DropsTheFirstLetterBesideItsLines) {
    std::string text = repeat("二", 60);
    LaidOutDocument document("<p><span class='zq-dropCaps'>一</span>" + text + "</p>",
                             Plain + "span { zq-drop-caps-lines: 3 }");
    EXPECT_FLOAT_EQ(document.place(0).right - document.place(0).left, 80);
    EXPECT_FLOAT_EQ(document.place(1).left, 100);
    EXPECT_EQ(document.lines()[1], repeat("二", 14));
    EXPECT_FLOAT_EQ(document.page(0).getLine(4)->getRect().left, 20);
}

struct BreakCase {
    const char* name;
    int linesBefore; // of 18 on a page
    const char* body;
    const char* css;
    std::vector<std::string> secondPage;
};

class BreakTest : public testing::TestWithParam<BreakCase> {};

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

const char* const Keep =
    "h4, h5 { margin: 0 0 1em; text-indent: 0; font-size: 1em; page-break-after: avoid } "
    ".a { margin: 0; page-break-inside: avoid }";

INSTANTIATE_TEST_SUITE_P(
    All, BreakTest,
    testing::Values(
        BreakCase{"Chapters", 2, "<h1>一</h1>", "", {"一"}},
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
        BreakCase{"WhatBelongsTogether",
                  18,
                  "<p class='a'>一</p><p>二</p>",
                  ".a { page-break-after: avoid }",
                  {"一", "二"}},
        BreakCase{"HeadingsWithTheirText", 17, "<h4>一</h4><p>二</p>", Keep, {"一", "二"}},
        BreakCase{
            "HeadingsUnderHeadings", 16, "<h4>一</h4><h5>二</h5><a/><p>三</p>", Keep, {"一", "二", "三"}},
        BreakCase{"HeadingsOverSections",
                  16,
                  "<h4>一</h4><div><h5>二</h5><p>三</p></div>",
                  Keep,
                  {"一", "二", "三"}},
        BreakCase{"HeadingsWithTheirList",
                  17,
                  "<h4>一</h4><ul class='a'><li>二</li><li>三</li></ul>",
                  Keep,
                  {"一", "二", "三"}},
        BreakCase{"HeadingsWithTheirTable",
                  17,
                  "<h4>一</h4><table><tr><td>二</td></tr></table>",
                  Keep,
                  {"一", "二"}},
        BreakCase{"ForcedBreaks", 1, "<p class='a'>一</p>", ".a { page-break-before: always }", {"一"}},
        BreakCase{"NoPageForALoneNumber",
                  0,
                  "<p>169</p><p class='a'>一</p>",
                  ".a { page-break-before: always }",
                  {}},
        BreakCase{"SingleParagraphs", 1, "<p class='zq-singlePara'>一</p>", "", {"一"}},
        BreakCase{"WholeLists",
                  16,
                  "<ul class='a'><li>一</li><li>二</li><li>三</li><li>四</li></ul>",
                  ".a { page-break-inside: avoid }",
                  {"一", "二", "三", "四"}}),
    [](const auto& info) { return info.param.name; });

TEST(BlockLayout, KeepsEachHeadingWithItsText) {
    std::string body;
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
    for (int lines = 10; lines < 20; ++lines) {
        SCOPED_TRACE(lines);
        LaidOutDocument document(repeat("<p>零</p>", lines) + "<h4>一</h4>" + cap,
                                 Plain + Keep + ".zq-dropCaps { font-size: 2em }");
        EXPECT_EQ(document.text(), repeat("零", lines) + "一二" + repeat("三", 60));
        EXPECT_NE(document.lines(0).back(), "一");
        if (document.pageCount() > 1) moved += document.lines(1).front() == "一";
    }
    EXPECT_GT(moved, 1);
}

TEST(BlockLayout, KeepsAHeadingWithAFloat) {
    const std::string after = "<p><span class='f'>二<br/>二<br/>二</span>" + repeat("三", 40) + "</p>";
    int moved = 0;
    for (int lines = 10; lines < 20; ++lines) {
        SCOPED_TRACE(lines);
        LaidOutDocument document(repeat("<p>零</p>", lines) + "<h4>一</h4>" + after,
                                 Plain + Keep + ".f { float: left }");
        EXPECT_EQ(document.text(), repeat("零", lines) + "一二#二#二" + repeat("三", 40));
        EXPECT_NE(document.lines(0).back(), "一");
        if (document.pageCount() > 1) moved += document.lines(1).front() == "一";
    }
    EXPECT_GT(moved, 1);
}

TEST(BlockLayout, KeepsAHeadingWithAFloatThatBeginsWithADropCap) {
    for (int lines = 14; lines < 20; ++lines) {
        LaidOutDocument document(repeat("<p>零</p>", lines) +
                                     "<h4>一</h4><p class='f'><span class='zq-dropCaps'>二" +
                                     "</span>三三</p>",
                                 Plain + Keep + ".f { float: left; width: 40% }");
        EXPECT_EQ(document.text(), repeat("零", lines) + "一二三三") << lines;
    }
}

TEST(BlockLayout, LeavesNothingBehindOfAListThatMoves) {
    LaidOutDocument document(repeat("<p>零</p>", 17) +
                                 "<ul class='a'><li><table border='1'><tr><td>一</td></tr>" +
                                 "</table></li><li>二</li><li>二</li></ul>",
                             Plain + Keep);
    ASSERT_EQ(document.pageCount(), 2);
    EXPECT_TRUE(document.page(0).getBoxRecords().empty());
    EXPECT_EQ(document.page(1).getBoxRecords().size(), 2u);
    EXPECT_EQ(document.text(), repeat("零", 17) + "一二二");
}

TEST(BlockLayout, BuildsThePagesTree) {
    LaidOutDocument document("<div class='b'><p>一<b>二</b>三</p></div>",
                             Plain + ".b { border: 1px solid black; padding: 1em }");
    const PageNode* root = document.page(0).getRootNode();
    ASSERT_TRUE(root);
    EXPECT_EQ(root->label->getKind(), TagKind::Body);
    const PageNode& box = *root->children[0];
    EXPECT_LT(box.box.left, document.place(0).left);
    EXPECT_LT(box.box.top, document.page(0).getLine(0)->getRect().top);
    EXPECT_GT(box.box.bottom, document.page(0).getLine(0)->getRect().bottom);
    const PageNode& paragraph = *document.page(0).getLine(0)->getBlockNode();
    EXPECT_EQ(paragraph.label->getKind(), TagKind::P);
    EXPECT_EQ(paragraph.children.size(), 3u);
}

TEST(BlockLayout, PlacesPositionedBoxesOnThePage) {
    LaidOutDocument document("<p>一</p><div class='a'>二</div><p>三</p>",
                             Plain + ".a { position: absolute; right: 0; bottom: 0 }");
    EXPECT_FLOAT_EQ(document.placeOf(U"二").right, 400);
    EXPECT_GT(document.baselineOf(U"二"), 500);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三") - document.baselineOf(U"一"), 30);
}

TEST(BlockLayout, KeepsAPositionedBlockWithoutAPlaceInTheFlow) {
    LaidOutDocument document("<p>一</p><p style='position: absolute'>二</p><p>三</p>", Plain);
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一") + 30);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"二") + 30);
}

// Such as a caption on a picture.
TEST(BlockLayout, KeepsABlockInTheTextThatIsPositionedInAnother) {
    LaidOutDocument document("<div><p>一</p><p class='a'>二</p></div><p>三</p>",
                             Plain +
                                 "div { position: relative } .a { position: absolute; bottom: 0; right: 0 }");
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一") + 30);
    EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"二") + 30);
}

// Converters of PDF files place every line, on pages that are larger than a phone's.
TEST(BlockLayout, KeepsPlacedLinesInTheTextThatWouldLieOverEachOther) {
    const auto line = [](const std::string& text, int top, const std::string& tag = "p") {
        return "<" + tag + " class='a' style='top: " + std::to_string(top) + "px'>" + text + "</" + tag + ">";
    };
    const std::string whole = "一零零零零零零零零零零零零零零零零零零零";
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
    LaidOutDocument title(line("一", 160) + line("二", 320), Plain + ".a { position: absolute; left: 1em }");
    EXPECT_FLOAT_EQ(title.baselineOf(U"二"), title.baselineOf(U"一") + 200);
}

TEST(BlockLayout, IndentsParagraphsOnceThatBringWideSpaces) {
    EXPECT_FLOAT_EQ(LaidOutDocument("<p>　　一</p>", "p { text-indent: 2em }").placeOf(U"一").left, 60);
    const std::string verse = "<p>\u00A0\u00A0\u00A0\u00A0一</p>";
    const auto left = [&](const std::string& indent) {
        return LaidOutDocument(verse, "p { margin-left: 4em; text-indent: " + indent + " }")
            .placeOf(U"一")
            .left;
    };
    EXPECT_FLOAT_EQ(left("2em"), left("0"));
    EXPECT_FLOAT_EQ(left("3em"), 20 + (4 + 3) * 20);
    EXPECT_FLOAT_EQ(left("-2em"), left("0") - 40); // verse whose lines hang
}

// A printed page's number, for which no margin is wide enough.
TEST(BlockLayout, MakesRoomForAPositionedBlockAtASide) {
    for (const auto& [css, left] : {std::pair{"left: 92%", 360},
                                    {"right: 0; margin: 1em", 360},
                                    {"left: 1em", 20},
                                    {"right: 90%", 20}}) {
        LaidOutDocument document("<p>一</p><div>二</div><p>三四</p>",
                                 Plain + "div { position: absolute; " + css + " }");
        EXPECT_FLOAT_EQ(document.placeOf(U"二").left, left) << css;
        EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"三")) << css;
        EXPECT_FLOAT_EQ(document.baselineOf(U"三"), document.baselineOf(U"一") + 30) << css;
    }
}

TEST(BlockLayout, KeepsBlocksWithAFloatInTheirLastLineApartAsOthers) {
    for (const std::string tag : {"p", "h2"})
        for (const std::string margin : {"0.2em", "3em"})
            for (const std::string rest : {"", "四"}) {
                const auto layOut = [&](const std::string& floating) {
                    return LaidOutDocument("<" + tag + ">一" + floating + rest + "</" + tag + "><p>三</p>",
                                           Plain + "span { float: right } " + tag + " { margin: " + margin +
                                               " 0 }");
                };
                const LaidOutDocument document = layOut("<span>二</span>");
                EXPECT_FLOAT_EQ(document.placeOf(U"二").right, 380);
                EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一"));
                EXPECT_FLOAT_EQ(document.baselineOf(U"三"), layOut("").baselineOf(U"三")) << tag << margin;
            }
}

TEST(BlockLayout, KeepsMarksInTheirLine) {
    for (const auto& [css, line] :
         {std::pair{"left: 92%", "一二三"}, {"top: auto; right: 0", "一二三"}, {"top: 0", "一"}})
        EXPECT_EQ(
            LaidOutDocument("<p>一<span>二</span>三</p>", Plain + "span { position: absolute; " + css + " }")
                .lines()[0],
            line)
            << css;
}

TEST(BlockLayout, LeavesNoRoomForHiddenMarks) {
    const std::string css = "h1, p { margin: 0; text-indent: 0 } h1 { text-align: center } "
                            "span { position: absolute; left: 92%; visibility: hidden }";
    LaidOutDocument document("<h1><span>[12]</span>一</h1><p>二<span>[13]</span>三</p>", css);
    EXPECT_FLOAT_EQ(document.placeOf(U"一").left + document.placeOf(U"一").right, 400);
    EXPECT_FLOAT_EQ(document.placeOf(U"三").left, document.placeOf(U"二").right);
}

// Their books put no spaces around them.
TEST(BlockLayout, KeepsMarksApartFromTheWordsAroundThem) {
    const std::string css = Plain + "span { position: absolute; left: 92%; font-size: smaller }";
    LaidOutDocument document("<h1><span>1</span>一</h1><p>二<span>2</span>三<span>3</span>。</p>", css);
    EXPECT_FLOAT_EQ(document.placeOf(U"1").width(), document.placeOf(U"2").width());
    const auto distance = [&](const std::u32string& one, const std::u32string& next) {
        return document.placeOf(next).left - document.placeOf(one).right;
    };
    EXPECT_GT(distance(U"1", U"一"), 5);
    EXPECT_GT(distance(U"二", U"2"), 5);
    EXPECT_GT(distance(U"2", U"三"), 5);
    EXPECT_LT(distance(U"3", U"。"), 1);
    EXPECT_EQ(document.element(0).getLabel()->getComputedStyle()->fontWeight, 400);
}

TEST(BlockLayout, BreaksNoLineInAPagesNumber) {
    for (int letters = 10; letters < 18; ++letters) {
        std::string text;
        for (int i = 0; i < letters; ++i)
            text += "零";
        LaidOutDocument document("<p>" + text + "<span>[Pg 1]</span></p>",
                                 Plain + "span { position: absolute; left: 92% }");
        EXPECT_FLOAT_EQ(document.baselineOf(U"["), document.baselineOf(U"1")) << letters;
    }
}

TEST(BlockLayout, PlacesTheWordsOfADrawingWithoutShapes) {
    LaidOutDocument document("<svg width='200' height='100'><text x='50' y='40'>一</text></svg><p>二</p>",
                             Plain);
    EXPECT_FLOAT_EQ(document.placeOf(U"一").left, 70);
    EXPECT_GT(document.placeOf(U"二").top, 120);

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
    layout.cancel();
    layout.run();
    EXPECT_FALSE(layout.isFinished());
    EXPECT_EQ(layout.getPageCount(), 0);
}

TEST(BlockLayout, HoldsAPositionedBoxBetweenAllItsOffsets) {
    const std::string css = "div { position: absolute; text-indent: 0; left: 1em; right: 15em; top: 0; ";
    LaidOutDocument narrow("<div>一二三四五</div>", css + "bottom: 5em }");
    EXPECT_THAT(narrow.lines(), testing::ElementsAre("一二三四", "五"));
    EXPECT_FLOAT_EQ(narrow.baselineOf(U"一"), 20);

    EXPECT_FLOAT_EQ(LaidOutDocument("<div>一</div>", css + "width: 2em }").place(0).left, 60);
    EXPECT_FLOAT_EQ(LaidOutDocument("<div>一</div>", css + "text-align: center }").place(0).left, 50);
}

TEST(BlockLayout, KeepsTextReadableWhateverItsMargins) {
    for (const auto& [css, left] : {std::pair{"margin-left: -2em", 20},
                                    {"text-indent: -3em", 10},
                                    {"margin-left: 15em", 220},
                                    {"margin-left: 80%", 308}})
        EXPECT_FLOAT_EQ(
            LaidOutDocument("<div>一二</div>", Plain + "div { " + std::string(css) + " }").place(0).left,
            left)
            << css;
}

TEST(BlockLayout, IndentsAListBeyondItsMarginUnlessItsPaddingDoes) {
    for (const auto& [css, left] : {std::pair{"margin-left: 1em", 80},
                                    {"padding-left: 1em", 60},
                                    {"padding-left: 3em", 80},
                                    {"list-style: none", 60},
                                    {"list-style: none; padding-left: 1em", 40}})
        EXPECT_FLOAT_EQ(
            LaidOutDocument("<ul><li>一</li></ul>", "ul { " + std::string(css) + " }").place(0).left, left)
            << css;
}

}
}
