/*
 * Lays out short pieces of HTML with lists and checks which marker each line gets, where it stands
 * and where the text beside it begins. A LaidOutDocument takes a body and a style sheet, and the
 * tests then ask its pages, lines and places about the result. The places can be written as plain
 * numbers, since 1em comes to 20 units here and text begins 20 from the left edge. A left of 60 is
 * thus that margin and a list's usual indent of 40.
 */
#include "tests/engine/layout/LaidOutDocument.h"

#include "engine/model/ListMarker.h"
#include "engine/text/Unicode.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::ElementsAre;

// One for each line of the first page.
std::vector<std::string> markersOf(LaidOutDocument& document) {
    std::vector<std::string> markers;
    for (const auto& line : document.page(0).getLines()) {
        // Added before the check, so that a line without a marker yields an empty string and each
        // index here stays that of its line.
        std::string& marker = markers.emplace_back();
        if (!line->getListMarker()) continue;
        for (const BaseElement* element : line->getListMarker()->getElements())
            appendUtf8(getCharacter(*element), marker);
    }
    return markers;
}

TEST(ListLayout, MarksListItemsBesideTheirFirstLine) {
    LaidOutDocument document("<ol><li>一</li><li><p>二</p></li></ol>", Plain);
    const PageLine& second = *document.page(0).getLine(1);
    ASSERT_TRUE(second.getListMarker());
    const std::vector<Rect>& marker = second.getListMarker()->getPlaces();
    EXPECT_EQ(getCharacter(*second.getListMarker()->getElements()[0]), U'2');
    // A letter's place has its top at the baseline, so this holds the number to the line of its
    // text, although a paragraph stands between the item and its words.
    EXPECT_FLOAT_EQ(marker[0].top, document.baselineOf(U"二"));
    EXPECT_LE(marker.back().right, document.placeOf(U"二").left);
    EXPECT_FLOAT_EQ(document.placeOf(U"二").left, 60);
}

TEST(ListLayout, NumbersListItemsAsTheirTagsSay) {
    // A value goes on counting from itself: 5, 8, then 9. A start of 2 in letters gives B, while
    // -1 has no Roman form and stays decimal. The reversed list of two counts 2, 1, and the type
    // on its first item makes a b of the 2 but leaves the next one decimal. The list within the
    // Roman one goes back to decimal numbers.
    LaidOutDocument document("<ol start='5'><li>一</li><li value='8'>二</li><li>三</li></ol>"
                             "<ol type='A' start='2'><li>四</li></ol><ol type='i' start='-1'><li>五</li></ol>"
                             "<ol reversed=''><li type='a'>六</li><li>七</li></ol>"
                             "<ol><li><ol type='a'><li>零</li></ol></li></ol>"
                             "<ol class='r'><li>八<ol><li>九</li></ol></li><li class='n'>十</li></ol>"
                             "<ol class='w'><li>百</li><li class='n'>千</li></ol>",
                             Plain + ".r { list-style-type: upper-roman } .n { list-style: none }"
                                     ".w li:before { content: '§ ' }");
    // Where an inner list opens its item, both markers share the one line, as in "1. a. ". The
    // generated sign becomes the marker just for the last item, which has no number of its own;
    // the one before it keeps "1. ".
    EXPECT_THAT(markersOf(document), ElementsAre("5. ", "8. ", "9. ", "B. ", "-1. ", "b. ", "1. ", "1. a. ",
                                                 "I. ", "1. ", "", "1. ", "§ "));
}

// They may be known by their class alone, which others have, too.
TEST(ListLayout, MarksItemsAsTheSheetWritesBeforeTheirClass) {
    // The generated text is taken as the marker of an item, with a space after the diamond. The
    // counter follows the class and not the list, so the fourth item gets 2. No marker comes from
    // content that a stronger rule takes away, from a private use character, from a caption's
    // "Figure", from an item set inline or from a paragraph that shares the class.
    LaidOutDocument document(
        "<ul><li class='a'>一</li><li class='n'>二</li><li>三</li><li class='n'>四</li>"
        "<li class='a none'>五</li><li class='icon'>六</li><li class='fig'>七</li></ul>"
        "<ul class='row'><li class='a'>八</li></ul><p class='a'>九</p>",
        Plain +
            "ul { list-style: none } .a:before { content: '◆\\a0'; float: left }"
            ".a.none:before { content: none } .n:before { content: '' counter(n) '. ' }"
            ".icon:before { content: '\\e001'; float: left } .fig:before { content: 'Figure ' counter(n) }"
            ".row li { display: inline }");
    EXPECT_THAT(markersOf(document), ElementsAre("◆\u00a0 ", "1. ", "", "2. ", "", "", "", "", ""));
}

TEST(ListLayout, KeepsTextThatStandsInNoItem) {
    // The bold word joins the text before it, as both are inline, while each item and each nested
    // list ends the line of loose text around it.
    LaidOutDocument document("<ul>一<b>二</b><li>三</li>四<li>五</li>六<ul><li>七</li></ul>八</ul><p>九</p>",
                             Plain);
    EXPECT_THAT(document.lines(), ElementsAre("一二", "三", "四", "五", "六", "七", "八", "九"));
}

TEST(ListLayout, PutsInsideMarkersIntoTheLine) {
    LaidOutDocument document("<ul><li>一</li></ul>", Plain + "ul { list-style-position: inside }");
    const std::vector<Rect>& marker = document.page(0).getLine(0)->getListMarker()->getPlaces();
    // The marker takes the place where the text would begin, and the text moves behind it.
    EXPECT_FLOAT_EQ(marker[0].left, 60);
    EXPECT_GE(document.place(0).left, marker.back().right);

    for (const std::string align : {"center", "right"}) {
        LaidOutDocument aligned("<ul><li>Some words</li></ul>",
                                Plain + "ul { list-style-position: inside; text-align: " + align + " }");
        ASSERT_THAT(aligned.lines(), ElementsAre("Some words"));
        const PageLine& line = *aligned.page(0).getLine(0);
        // The marker has to be shifted together with the aligned words. Were only the words moved,
        // a gap would open between the two.
        EXPECT_FLOAT_EQ(line.getListMarker()->getPlaces().back().right, line.getPlace(0).left) << align;
    }

    // So that it doesn't lie on what stands at the left.
    LaidOutDocument beside("<div style='float: left; width: 50%'>一<br/>一</div><ul><li>二</li></ul>", Plain);
    const ListMarker* bullet = nullptr;
    for (const auto& line : beside.page(0).getLines())
        if (line->getListMarker()) bullet = line->getListMarker();
    ASSERT_TRUE(bullet);
    // The float takes half of the 360 units between the margins, so it ends at 20 + 180 = 200.
    EXPECT_GE(bullet->getPlaces()[0].left, 200);
    EXPECT_GE(beside.placeOf(U"二").left, bullet->getPlaces().back().right);
}

TEST(ListLayout, TakesTheMarkerAlongWithAnItemThatMoves) {
    // Sixty letters of 20 units need several lines, more than are left below the sixteen
    // paragraphs. As their paragraphs may not be broken, both items go to the second page, and
    // each number has to be found there and not where its item was first tried.
    const std::string item = "<li><p class='k'>" + repeat("二", 60) + "</p></li>";
    LaidOutDocument document(repeat("<p>一</p>", 16) + "<ol>" + item + item + "</ol>",
                             Plain + "ol { list-style-position: inside } .k { page-break-inside: avoid }");
    ASSERT_EQ(document.pageCount(), 2);
    std::string markers;
    for (const auto& line : document.page(1).getLines())
        if (const ListMarker* marker = line->getListMarker())
            appendUtf8(getCharacter(*marker->getElements()[0]), markers);
    EXPECT_EQ(markers, "12");
}

TEST(ListLayout, KeepsTheMarkerOfAnItemThatHoldsOnlyAFloatApart) {
    LaidOutDocument document("<ul><li><span style='float: right'>一</span></li><li>二</li></ul>", Plain);
    std::vector<float> markers;
    for (const auto& line : document.page(0).getLines())
        if (const ListMarker* marker = line->getListMarker())
            markers.push_back(marker->getPlaces()[0].bottom);
    ASSERT_EQ(markers.size(), 2);
    // The first item has no text in the flow that would give its line a height. Without room of
    // its own, its bullet would lie on that of the second.
    EXPECT_GE(markers[1], markers[0] + 20);
}

TEST(ListLayout, TakesTheBulletsThatOldTagsName) {
    const auto bulletOf = [](const std::string& list) {
        // A blank stands for a list without a marker, so that type='none' can be compared like the
        // others.
        const LaidOutDocument document(list, Plain);
        const ListMarker* marker = document.page(0).getLine(0)->getListMarker();
        return marker ? getCharacter(*marker->getElements()[0]) : U' ';
    };
    const char32_t square = bulletOf("<ul style='list-style-type: square'><li>一</li></ul>");
    // The comparisons below would prove nothing if a square looked like the usual bullet.
    EXPECT_NE(square, bulletOf("<ul><li>一</li></ul>"));
    EXPECT_EQ(square, bulletOf("<ul type='Square'><li>一</li></ul>"));
    EXPECT_EQ(square, bulletOf("<ul><li type='square'>一</li></ul>"));
    EXPECT_EQ(U' ', bulletOf("<ul type='none'><li>一</li></ul>"));
}

TEST(ListLayout, FlowsInTheLineWhereItsStyleSaysSo) {
    LaidOutDocument document("<ul><li>one</li> <li>two</li></ul><div>three<p>four</p></div>",
                             Plain + "li, div { display: inline }");
    EXPECT_THAT(document.lines(), ElementsAre("onetwo", "three", "four"));
    EXPECT_FALSE(document.page(0).getLine(0)->getListMarker());
    EXPECT_FLOAT_EQ(document.placeOf(U"two").left - document.placeOf(U"one").left, 40); // with a space

    // Items that write their own number by a counter get a line each, even though they are set
    // inline.
    LaidOutDocument numbered("<ol><li>one</li><li>two</li></ol>",
                             Plain + "li { display: inline } li:before { content: counter(item) ' ' }");
    EXPECT_THAT(numbered.lines(), ElementsAre("one", "two"));
}

// Each css is put inside the rule for ul, so an entry with a brace in it closes that rule and
// opens one for li, which the final brace then closes. A text-indent given there wins over the 0
// at the start of the sheet because it comes later.
TEST(ListLayout, IndentsAListBeyondItsMarginUnlessItsPaddingDoes) {
    // A margin adds to the usual indent: 20 + 20 + 40 = 80. With a marker and a small padding, or
    // none, at least 40 is kept, so a padding of 1em still gives 60, while 3em gives 20 + 60 = 80.
    // Without a marker the padding counts as written, 1em giving 40. A negative indent then pulls
    // the text back, 20 + 60 - 40 = 40, but not where a marker hangs there.
    for (const auto& [css, left] : {std::pair{"margin-left: 1em", 80},
                                    {"margin-left: 2em; padding: 0", 60},
                                    {"margin-left: 1em; padding: 0", 60},
                                    {"padding: 0 } li { margin-left: 1em", 60},
                                    {"padding: 0 } li { margin-left: 3em", 80},
                                    {"padding-left: 1em", 60},
                                    {"padding-left: 3em", 80},
                                    {"list-style: none", 60},
                                    {"list-style: none; padding-left: 1em", 40},
                                    {"list-style: none; padding-left: 3em } li { text-indent: -2em", 40},
                                    {"padding-left: 3em } li { text-indent: -2em", 80},
                                    {"list-style: none; padding: 0 } li { padding-left: 3em } "
                                     "li:before { content: '-'; position: absolute",
                                     80}})
        EXPECT_FLOAT_EQ(
            LaidOutDocument("<ul><li>一</li></ul>", "li { text-indent: 0 } ul { " + std::string(css) + " }")
                .place(0)
                .left,
            left)
            << css;
}

}
}
