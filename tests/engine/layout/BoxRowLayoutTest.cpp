#include "tests/engine/layout/LaidOutDocument.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::ElementsAre;

// Without margins and padding the expected places follow from letters and widths alone. Tests
// append their own rules behind these, so that theirs win where selectors weigh the same.
const std::string Boxes = Plain + "div, ul, li { margin: 0; padding: 0 } .b { display: inline-block } ";

TEST(BoxRowLayout, PutsBlocksBesideEachOtherWhileTheyHaveRoom) {
    const std::string six = "一二三四五六"; // 120 of 360 points
    const std::string b = "<div class='b'>";
    LaidOutDocument document("<div>" + b + "甲" + six + "</div> " + b + "乙" + six + "</div> " + b + "丙" +
                                 six + "</div></div><p>丁</p>",
                             Boxes);
    EXPECT_FLOAT_EQ(document.placeOf(U"甲").left, 20);
    // A box holds seven letters, 140 points, so the first ends at 160 and the space between the
    // tags pushes the second beyond that. A third would need more than 420 of the 360 points and
    // wraps.
    EXPECT_GT(document.placeOf(U"乙").left, 160);
    EXPECT_FLOAT_EQ(document.baselineOf(U"乙"), document.baselineOf(U"甲"));
    EXPECT_FLOAT_EQ(document.placeOf(U"丙").left, 20);
    EXPECT_NEAR(document.baselineOf(U"丙"), document.baselineOf(U"甲") + 30, 1);
    EXPECT_NEAR(document.baselineOf(U"丁"), document.baselineOf(U"丙") + 30, 1);
}

TEST(BoxRowLayout, GivesColumnsTheirShareOfTheLine) {
    LaidOutDocument document("<div class='b'><p>一一</p><p>一</p></div><div class='b'><p>二</p></div>",
                             Boxes + ".b { width: 50%; vertical-align: top }");
    // Half of 360 is 180, and 20 + 180 = 200. The markup has no space between the columns, as two
    // halves leave no room for one.
    EXPECT_FLOAT_EQ(document.placeOf(U"二").left, 200);
    // The columns differ in height, so this holds only because vertical-align puts their tops, not
    // their last lines, level.
    EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一"));
}

TEST(BoxRowLayout, PutsItemsOfAMenuBesideEachOtherWithoutMarkers) {
    for (const std::string style : {"display: inline-block", "float: left; list-style: none"}) {
        LaidOutDocument document("<ul><li>一</li><li>二</li></ul>", Boxes + "li { " + style + " }");
        EXPECT_FLOAT_EQ(document.baselineOf(U"二"), document.baselineOf(U"一")) << style;
        for (const auto& line : document.page(0).getLines())
            EXPECT_FALSE(line->getListMarker()) << style;
    }
    // The links in them may have the distance.
    LaidOutDocument apart("<ul><li><a>一</a></li><li><a>二</a></li></ul>",
                          Boxes +
                              "li { float: left; list-style: none } a { display: block; padding: 0 0.25em }");
    // A quarter em is 5 points, once behind the first link and once before the second.
    EXPECT_NEAR(apart.placeOf(U"二").left - apart.placeOf(U"一").right, 10, 1);
}

TEST(BoxRowLayout, AlignsBoxesWithTheBlockAroundThem) {
    const std::string css = Boxes + ".c { text-align: center } .b { text-align: left } ";
    LaidOutDocument row("<div class='c'><div class='b'>一</div><div class='b'>二</div></div>", css);
    EXPECT_NEAR(row.placeOf(U"一").left + row.placeOf(U"二").right, 400, 2);
    // Such as a poem.
    LaidOutDocument alone("<div class='c'><div class='b'>一<br/>二二二</div></div>", css);
    // The longest line, 60 points, sets the width of the box: centred on 200 it begins at 170. The
    // shorter line starts there too, as the box itself aligns left.
    EXPECT_NEAR(alone.placeOf(U"二").left, 170, 1);
    EXPECT_FLOAT_EQ(alone.placeOf(U"一").left, alone.placeOf(U"二").left);
}

TEST(BoxRowLayout, GoesOnWithWordsBehindANarrowBox) {
    LaidOutDocument document("<div><div class='b' style='width: 2em'>1.</div>" + repeat("一", 30) + "</div>",
                             Boxes);
    EXPECT_FLOAT_EQ(document.baselineOf(U"一"), document.baselineOf(U"1"));
    // Beside the box of 40 points 16 letters fit. The other 14 must start at the page's edge, not
    // under the first ones.
    EXPECT_FLOAT_EQ(document.page(0).getLines().back()->getRect().left, 20);
}

TEST(BoxRowLayout, LeavesThePageAsItIs) {
    LaidOutDocument document("<p>一</p><p>二</p>",
                             Plain + "* { display: inline-block } body { background: red }");
    // The star matches body as well, which must not turn the whole page into one box.
    EXPECT_EQ(document.text(), "一二");
    EXPECT_FLOAT_EQ(document.placeOf(U"一").left, 20);
}

TEST(BoxRowLayout, FramesABoxAsWideAsItsWords) {
    LaidOutDocument document("<div class='b'>一二</div>", Boxes + ".b { border: 1px solid }");
    const auto& boxes = document.page(0).getBoxRecords();
    ASSERT_EQ(boxes.size(), 1u);
    // Two letters are 40 points, and a border of 1px adds 1.25 on either side.
    EXPECT_NEAR(boxes.front().rect.width(), 42, 2);
}

// With its heading. What is longer than a page is read one below the other.
TEST(BoxRowLayout, MovesARowAsAWholeToTheNextPage) {
    const std::string box = "<div class='b'>二<br/>二<br/>二<br/>二</div>";
    const std::string lines = repeat("<p>一</p>", 16);
    // A page takes 18 lines, so the heading would still fit behind the 16. It may not part from
    // the row, which needs four lines, and goes along with it.
    LaidOutDocument document(lines + "<p style='page-break-after: avoid'>题</p><div>" + box + box + "</div>",
                             Boxes);
    ASSERT_EQ(document.pageCount(), 2);
    // Boxes are read one after the other, not line by line across the row; the # stands for a br.
    EXPECT_THAT(document.lines(1), ElementsAre("题", "二#", "二#", "二#", "二", "二#", "二#", "二#", "二"));

    const std::string column = "<div class='b' style='width: 40%'>" + repeat("<p>二</p>", 30) + "</div>";
    LaidOutDocument overlong("<div>" + column + column + "</div>", Boxes);
    // Thirty lines fit on no page, so the columns have to be split; the count shows that no letter
    // is lost or laid out twice.
    EXPECT_EQ(overlong.text(), repeat("二", 60));
}

}
}
