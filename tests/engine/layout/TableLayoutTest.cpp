/*
 * Lays out small pieces of HTML with tables and checks where their words, lines and boxes come to
 * stand. Each case builds a LaidOutDocument from a body and mostly some style rules, then asks it
 * for the place or baseline of a word, the lines of a page or its box records. The expected
 * numbers rest on a text area from 20 to 380, so 360 wide, with Chinese characters 20 and Latin
 * letters 10 wide at full size. Words are looked up by their characters, which is why neighbouring
 * cells hold different ones.
 */
#include "tests/engine/layout/LaidOutDocument.h"

#include <set>

#include <gmock/gmock.h>

namespace engine::test {
namespace {

// Takes away indents in cells and margins of paragraphs, so that neither shifts a word from its
// expected place.
const std::string PlainCells = "td { text-indent: 0 } p { margin: 0 }";

std::string rows(int count, const std::string& cells) {
    std::string all;
    for (int i = 0; i < count; ++i)
        all += "<tr>" + cells + "</tr>";
    return all;
}

TEST(TableLayout, PlacesCellsSideBySide) {
    LaidOutDocument document(
        "<table border='1'><tr><td>一</td><td>二<br/>二</td></tr><tr><td>三</td><td>四</td></tr></table>",
        PlainCells);
    EXPECT_FLOAT_EQ(document.baselineOf(U"一"), document.baselineOf(U"二"));
    EXPECT_GT(document.placeOf(U"二").left, document.placeOf(U"一").right);
    EXPECT_GT(document.baselineOf(U"三"), document.place(3).top);
    EXPECT_FLOAT_EQ(document.placeOf(U"三").left, document.placeOf(U"一").left);
    int boxes = 0;
    for (const BoxRecord& record : document.page(0).getBoxRecords())
        boxes += record.label->getKind() == TagKind::Td;
    EXPECT_EQ(boxes, 4);
}

TEST(TableLayout, LeavesOutWhatIsHidden) {
    // Caption, head, single cell and whole row are hidden in turn. The hidden cell comes first in
    // its row: if it still took a column, 一 would move to the second one and no longer stand above
    // 三.
    LaidOutDocument document(
        "<table><caption class='h'>隐</caption><thead class='h'><tr><td>隐</td></tr></thead>"
        "<tr><td class='h'>隐</td><td>一</td><td>二</td></tr><tr class='h'><td>隐</td></tr>"
        "<tr><td>三</td><td>四</td></tr></table>",
        PlainCells + ".h { display: none }");
    EXPECT_EQ(document.text(), "一二三四");
    EXPECT_FLOAT_EQ(document.placeOf(U"三").left, document.placeOf(U"一").left);
    EXPECT_FLOAT_EQ(document.placeOf(U"四").left, document.placeOf(U"二").left);
}

TEST(TableLayout, AlignsCellsVertically) {
    LaidOutDocument document("<table><tr><td class='m'>一</td><td>二<br/>三<br/>四</td></tr></table>",
                             PlainCells + ".m { vertical-align: middle }");
    // 三 is the second of three lines, so a single line in the middle of the row must meet it.
    EXPECT_NEAR(document.baselineOf(U"一"), document.baselineOf(U"三"), 1);
}

// As word processors write them.
TEST(TableLayout, KeepsTextAtTheTopClearOfTheBorder) {
    LaidOutDocument document("<table><tr><td valign='top'>一</td><td>二</td></tr></table>",
                             PlainCells + "td { border: 1px solid black; padding: 0 5px }");
    EXPECT_FLOAT_EQ(document.baselineOf(U"一"), document.baselineOf(U"二"));
}

TEST(TableLayout, StaysOnThePageWhateverItsMargin) {
    // 90% of 360 is 324. Begun at 20 + 72 = 92, the table would end at 416, beyond the edge at
    // 380, so it has to become narrower while the margin stays.
    LaidOutDocument document("<table border='1' style='width: 90%; margin-left: 20%'><tr><td>一</td>"
                             "<td align='right'>二</td></tr></table>");
    EXPECT_GE(document.placeOf(U"一").left, 20 + 72);
    EXPECT_LE(document.placeOf(U"二").right, 380);
}

TEST(TableLayout, StacksCellsThatAreBlocks) {
    const std::string body = "<table border='1'><tr><td>一</td><td>二</td></tr></table>";
    LaidOutDocument stacked(body, Plain + "td { display: block; background-color: red }");
    EXPECT_THAT(stacked.lines(), testing::ElementsAre("一", "二"));
    EXPECT_GT(stacked.baselineOf(U"二"), stacked.baselineOf(U"一") + 20);
    const auto& boxes = stacked.page(0).getBoxRecords();
    const auto isCell = [](const BoxRecord& box) { return box.label->getKind() == TagKind::Td; };
    EXPECT_EQ(std::ranges::count_if(boxes, isCell), 2);
    EXPECT_GT(std::ranges::find_if(boxes, isCell)->rect.width(), 340);
    // One block cell beside an ordinary one is not enough to give up the grid.
    LaidOutDocument grid(body, Plain + "td:first-child { display: block }");
    EXPECT_EQ(grid.baselineOf(U"二"), grid.baselineOf(U"一"));
}

TEST(TableLayout, FillsItsWidthWithNarrowColumns) {
    // The columns ask for 20 and 60, far less than 360. The bordered table still fills the width,
    // so the last word ends beyond 340.
    LaidOutDocument document("<table border='1'><tr><td class='a'>一</td><td class='b'>二</td></tr></table>",
                             PlainCells + ".a { width: 1em } .b { width: 3em; text-align: right }");
    EXPECT_GT(document.placeOf(U"二").right, 340);
}

TEST(TableLayout, SetsNoNumbersDownANarrowColumn) {
    const LaidOutDocument document("<table><tr><td>一二</td><td>12</td></tr></table>",
                                   PlainCells + "td { width: 1em }");
    EXPECT_THAT(document.lines(), ElementsAre("一", "二", "12"));
}

TEST(TableLayout, KeepsAHeadAboveItsWordsWhereThereAreNoLines) {
    const std::string css = PlainCells + "th { text-indent: 0 }";
    // Begins inside the table tag, so that attributes can be put in front of it. The name hides
    // the function rows() here.
    const std::string rows = "><tr><th>一</th><th>二</th></tr><tr><td>三</td><td>四</td></tr></table>";
    const LaidOutDocument plain("<table" + rows, css), centred("<table style='margin: auto'" + rows, css);
    EXPECT_NEAR(plain.placeOf(U"二").left, plain.placeOf(U"四").left, 5);
    EXPECT_LT(plain.placeOf(U"四").right, 80);
    EXPECT_NEAR(centred.placeOf(U"三").left - 20, 380 - centred.placeOf(U"四").right, 10);
    // Without lines the table shrinks to its words and ends before 80. Borders or a width of 100%
    // stretch it, so the second column starts near the middle instead.
    for (const std::string lines : {" border='1'", " style='border: 1px solid'", " width='100%'"})
        EXPECT_GT(LaidOutDocument("<table" + lines + rows, css).placeOf(U"二").left, 150) << lines;
}

TEST(TableLayout, SharesItsWidthAsOldTagsSay) {
    // The widths count as shares: 100 of 600 is a sixth, and a sixth of 360 is 60, which puts the
    // second column at 20 + 60 = 80.
    LaidOutDocument document("<table width='600'><tr><td colspan='2'><img src='a.png'/></td></tr>"
                             "<tr><td width='100'>一</td><td width='500'>二</td></tr></table>",
                             PlainCells);
    EXPECT_NEAR(document.placeOf(U"二").left, 80, 2);
}

TEST(TableLayout, BeginsAHighRowWithoutBordersWhereItComesUp) {
    std::string before, inside;
    for (int i = 0; i < 10; ++i) {
        before += "<p>零</p>";
        inside += "<p>一</p>";
    }
    // Twenty paragraphs are too much for one page. Without borders the row begins on page 0 and
    // ends it with 一; with them it moves on and leaves 零 as the last line.
    for (const std::string border : {"", " border='1'"})
        EXPECT_EQ(LaidOutDocument(before + "<table" + border + "><tr><td>" + inside + "</td></tr></table>",
                                  PlainCells)
                      .lines(0)
                      .back(),
                  border.empty() ? "一" : "零");
}

TEST(TableLayout, AlignsCellsAsTheirTagsSay) {
    LaidOutDocument document("<table width='100%'><tr align='right'><td align='center'>一</td><td>二</td>"
                             "<td align='right' style='text-align:left'>三</td></tr></table>",
                             PlainCells);
    // Three equal columns of 120 begin at 20, 140 and 260. The first has its middle at 80, the
    // second ends at 260 and the third begins there. A cell's align beats its row's, and its style
    // beats both.
    const Rect centre = document.placeOf(U"一");
    EXPECT_NEAR((centre.left + centre.right) / 2, 80, 2);
    EXPECT_NEAR(document.placeOf(U"二").right, 260, 2);
    EXPECT_NEAR(document.placeOf(U"三").left, 260, 2);

    // A column's head stands in its middle.
    const std::string head = "<table width='100%'><tr><th>一</th></tr></table>";
    EXPECT_NEAR(LaidOutDocument(head, PlainCells).placeOf(U"一").left, 190, 2);
    EXPECT_NEAR(LaidOutDocument(head, PlainCells + " table { text-align: left } th { text-indent: 0 }")
                    .placeOf(U"一")
                    .left,
                20, 2);
}

TEST(TableLayout, CentresTheTableAndNotItsWordsWhereAnOldTagSaysSo) {
    const std::string table = "<table width='50%'><tr><td>一</td></tr></table>";
    // Half of 360 is 180, so the centred table begins at 20 + 90 = 110. Its word begins there too,
    // because the old tags move the table and leave its text at the left. The first pair gives the
    // list its type, so the second can use bare braces.
    for (const auto& [open, close] : {std::pair{"<center>", "</center>"}, {"<div align='center'>", "</div>"}})
        EXPECT_NEAR(LaidOutDocument(open + table + close, PlainCells + "center { text-align: center }")
                        .placeOf(U"一")
                        .left,
                    110, 2)
            << open;
    EXPECT_NEAR(
        LaidOutDocument("<table align='center'><tr><td>一</td></tr></table>", PlainCells).placeOf(U"一").left,
        186, 2);
    // A text-align from a style works the other way round: the table stays at 20 to 200 and the
    // word is centred in it, from 100 to 120.
    EXPECT_NEAR(LaidOutDocument("<div>" + table + "</div>", PlainCells + "div { text-align: center }")
                    .placeOf(U"一")
                    .left,
                100, 2);
}

TEST(TableLayout, IsAsWideAsItsWordsWhereItsMarginsCentreIt) {
    const std::string table = "<table border='1' ", rows = "><tr><td>一</td><td>二</td></tr></table>";
    const LaidOutDocument byMargins(table + "style='margin: 1em auto'" + rows, PlainCells),
        byTag(table + "align='center'" + rows, PlainCells);
    EXPECT_GT(byTag.placeOf(U"一").left, 150);
    for (const std::u32string word : {U"一", U"二"})
        EXPECT_NEAR(byMargins.placeOf(word).left, byTag.placeOf(word).left, 1);

    // The spanning cell needs 160 for its eight characters, far more than the two below it. The
    // columns must widen for it, or 八 falls to a second line.
    const LaidOutDocument spanning(
        "<table border='1' align='center'><tr><td colspan='2'>一二三四五六七八</td>"
        "</tr><tr><td>九</td><td>十</td></tr></table>",
        "td { padding: 5px; text-indent: 0 }");
    EXPECT_EQ(spanning.baselineOf(U"八"), spanning.baselineOf(U"一"));
}

TEST(TableLayout, IsAsWideAsItsSpacedWords) {
    for (const std::string label : {"td", "table"}) {
        LaidOutDocument document("<table align='center'><tr><td>one two six</td></tr></table>",
                                 PlainCells + label + " { word-spacing: 1em; letter-spacing: 0.1em }");
        EXPECT_EQ(document.lines().size(), 1);
        // Three letters and a space make 40, four letter spaces of 2 add 8 and the word space adds
        // 20, which gives 68.
        EXPECT_NEAR(document.placeOf(U"two").left - document.placeOf(U"one").left, 68, 1) << label;
    }
}

TEST(TableLayout, ColoursCellsAsTheirTagsSay) {
    LaidOutDocument document("<table><tr bgcolor='blue'><td bgcolor='FF0000'>一</td><td>二</td></tr></table>",
                             PlainCells);
    // Boxes can share a colour, so a set is enough; -1 is the answer of a label without a
    // background.
    std::set<int32_t> colours;
    for (const BoxRecord& record : document.page(0).getBoxRecords())
        colours.insert(record.label->getComputedStyle()->backgroundColor);
    EXPECT_EQ(colours, (std::set<int32_t>{-1, 0x0000FF, 0xFF0000}));
}

TEST(TableLayout, DrawsOneLineBetweenCells) {
    // How many upright lines are drawn left of the words, between them and right of them.
    const auto countLines = [](const std::string& css) {
        const LaidOutDocument document("<table><tr><td>一</td><td>二</td></tr></table>", PlainCells + css);
        const float first = document.placeOf(U"一").left, second = document.placeOf(U"二").left;
        std::vector<int> counts;
        // Each strip leaves out its left limit and takes in its right one, so a line just on a
        // limit is not counted in two strips.
        for (const auto& [from, to] : {std::pair{0.0f, first}, {first, second}, {second, 400.0f}}) {
            int count = 0;
            for (const BoxRecord& box : document.page(0).getBoxRecords())
                for (const Side side : {SideLeft, SideRight}) {
                    const float place = side == SideLeft ? box.rect.left : box.rect.right;
                    // A set bit in sharedSides, at the position given by Side, marks a side that
                    // shares its line with a neighbour. Skipping it keeps one line from being
                    // counted twice.
                    count += place > from && place <= to && !(box.sharedSides >> side & 1) &&
                             box.label->getComputedStyle()->getBorderWidth(side) > 0;
                }
            counts.push_back(count);
        }
        return counts;
    };
    using testing::ElementsAre;
    EXPECT_THAT(countLines("td { border: 2px solid }"), ElementsAre(1, 1, 1));
    EXPECT_THAT(countLines("table, td { border: 2px solid }"), ElementsAre(1, 1, 1));
    EXPECT_THAT(countLines("table, td { border-right: 2px solid }"), ElementsAre(0, 1, 1));
    // The borders of 2 and 4 meet between the cells and still make one line.
    EXPECT_THAT(countLines("td { border-right: 2px solid } td + td { border-left: 4px solid }"),
                ElementsAre(0, 1, 1));
    // Padding holds the table's border off the cells, so at the outer edges both are drawn.
    EXPECT_THAT(countLines("table { padding: 5px } table, td { border: 2px solid }"), ElementsAre(2, 1, 2));
}

TEST(TableLayout, ContinuesOnTheNextPageByRows) {
    // Each row gives three lines, 一, 二 and 三, so a page whose count is no multiple of three has
    // parted a row.
    LaidOutDocument document("<table border='1'>" + rows(30, "<td>一<br/>二</td><td>三</td>") + "</table>",
                             PlainCells);
    ASSERT_GT(document.pageCount(), 2);
    for (int page = 0; page < document.pageCount(); ++page) {
        EXPECT_EQ(document.lines(page).size() % 3, 0u);
        EXPECT_LE(document.page(page).getLines().back()->getRect().bottom, 585);
    }
}

TEST(TableLayout, StaysInsideTheFrameAroundIt) {
    LaidOutDocument document("<div class='frame'><table border='1'>" + rows(40, "<td>一</td>") +
                                 "</table></div>",
                             PlainCells + ".frame { padding: 20px; border: 2px solid black }");
    ASSERT_GT(document.pageCount(), 1);
    for (int i = 0; i < document.pageCount(); ++i) {
        SCOPED_TRACE(i);
        // Each page has its own piece of frame and table. The gap must be the same above and
        // below, even on pages where the table goes on.
        Rect frame, table;
        for (const BoxRecord& box : document.page(i).getBoxRecords()) {
            if (box.label->getKind() == TagKind::Div) frame = box.rect;
            if (box.label->getKind() == TagKind::Table) table = box.rect;
        }
        EXPECT_NEAR(table.top, frame.top + 27.5, 0.01);
        EXPECT_NEAR(frame.bottom, table.bottom + 27.5, 0.01);
        EXPECT_LE(frame.bottom, 580);
    }
}

TEST(TableLayout, LeavesNoHeadAloneAtTheFootOfAPage) {
    for (const std::string head :
         {"<tr><th>头</th></tr>", "<thead><tr><td>头</td></tr></thead>", "<caption>头</caption>",
          "<caption>头</caption><tr><th>头</th></tr>", "<tr><td rowspan='2'></td><th>头</th></tr>"}) {
        // The text before the table grows by a line at a time, so that the foot of the page meets
        // the head and its row at different points.
        std::string before;
        for (int lines = 1; lines <= 19; ++lines) {
            SCOPED_TRACE(head + std::to_string(lines));
            before += "<p>零</p>";
            LaidOutDocument document(before + "<table border='1'>" + head + rows(1, "<td>一<br/>二</td>") +
                                         "</table>",
                                     PlainCells);
            const std::vector<std::string> first = document.lines(0);
            EXPECT_NE(first.back(), "头");
            // The break between 一 and 二 may show in the text as #. Either form will do, as long as
            // the head still comes directly before the row.
            EXPECT_TRUE(document.text().ends_with("头一二") || document.text().ends_with("头一#二"));
            if (lines < 10) {
                EXPECT_EQ(document.pageCount(), 1);
            }
        }
    }
}

TEST(TableLayout, BeginsAnOverlongRowWhereItComesUp) {
    // The leading 二 makes 二一二 occur just once in a cell, at its start, since later on 五 comes
    // before 一.
    std::string text = "二";
    for (int i = 0; i < 300; ++i)
        text += "一二三四五";
    const std::string row = "<tr><td>三</td><td>" + text + "</td></tr>";
    const std::string spanning = "<tr><td>三</td><td rowspan='2'>" + text + "</td></tr><tr><td>四</td></tr>";
    // The long row stands alone, after a short row, before another long one, and with its long
    // cell reaching into the next row. In each form it must begin on page 0, level with 三, and not
    // leave the rest of that page empty.
    for (const std::string& rows : {row, "<tr><td>四</td><td>五</td></tr>" + row, row + row, spanning}) {
        LaidOutDocument document("<p>一</p><p>一</p><table border='1'>" + rows + "</table><p>六</p>",
                                 PlainCells);
        EXPECT_GE(document.lines(0).size(), 18u);
        EXPECT_FLOAT_EQ(document.placeOf(U"三").bottom, document.placeOf(U"二一二").bottom);
        EXPECT_GT(document.lines(1).size(), 16u);
        for (const BoxRecord& box : document.page(0).getBoxRecords())
            EXPECT_LE(box.rect.bottom, 581);
    }
}

TEST(TableLayout, LosesNoTextOfOverlongRowsAndSpans) {
    std::string text;
    for (int i = 0; i < 300; ++i)
        text += "一二三四五";
    LaidOutDocument overlong("<table><tr><td>" + text + "</td></tr></table>", PlainCells);
    EXPECT_EQ(overlong.text(), text);
    // The cell claims nine rows where the table has one, which must not cost any text.
    LaidOutDocument spanning("<table><tr><td rowspan='9'>一</td><td>二</td></tr></table>", PlainCells);
    EXPECT_EQ(spanning.text(), "一二");
}

TEST(TableLayout, KeepsALongCellThatSpansRowsApart) {
    std::string text;
    for (int i = 0; i < 150; ++i)
        text += "一";
    // A tenth of 360 is 36, room for one character a line, so the first cell becomes about 150
    // lines high and runs over pages beside two short rows.
    LaidOutDocument document("<table width='100%'><tr><td rowspan='2' width='10%'>" + text +
                                 "</td><td>二</td></tr><tr><td>三</td></tr></table>",
                             PlainCells);
    for (int i = 0; i < document.pageCount(); ++i) {
        std::set<std::pair<float, float>> taken;
        // The second member is false for a pair already in the set, so this fails when two lines
        // of a page begin at the same point.
        for (const auto& line : document.page(i).getLines())
            EXPECT_TRUE(taken.emplace(line->getRect().left, line->getRect().top).second) << i;
    }
}

TEST(TableLayout, KeepsShortWordsWhole) {
    std::string sentence;
    for (int i = 0; i < 40; ++i)
        sentence += "two words ";
    const std::string cell = "<td>" + sentence + "</td>";
    // One, two or three long cells ask for far more room than there is. The short cell must still
    // keep enough for its word.
    for (const std::string& others : {cell, cell + cell, cell + cell + cell}) {
        LaidOutDocument document("<table><tr><td>Rows 12</td>" + others + "</tr></table>",
                                 PlainCells + "td { padding: 0.5em; border: 1px solid black }");
        EXPECT_TRUE(document.lines()[0].starts_with("Rows")) << others;
    }
}

TEST(TableLayout, KeepsTheWordsOfInnerTablesWhole) {
    LaidOutDocument document("<table border='1'><tr><td><table border='1'><tr><td>inner</td><td>words</td>"
                             "</tr></table></td><td>outer</td></tr></table>",
                             PlainCells + "td { padding: 0.5em }");
    EXPECT_THAT(document.lines(), testing::ElementsAre("inner", "words", "outer"));
}

TEST(TableLayout, PartsOnlyTheLongestWordsOfACrowdedTable) {
    std::string cells = "<td>extraordinarily</td>";
    for (int i = 0; i < 6; ++i)
        cells += "<td>" + std::to_string(1000 + i) + "</td>";
    LaidOutDocument document("<table border='1'><tr>" + cells + "</tr></table>",
                             PlainCells + "td { padding: 0.5em }");
    const std::vector<std::string> lines = document.lines();
    ASSERT_GT(lines.size(), 6u);
    // The long word may take several lines, so the numbers are found from the end: six cells, 1000
    // to 1005, with a line each. The check above keeps the unsigned index from wrapping round.
    EXPECT_EQ(lines[lines.size() - 6], "1000");
    EXPECT_EQ(lines.back(), "1005");
}

TEST(TableLayout, MakesTheWordsOfACrowdedTableSmaller) {
    std::string cells;
    for (int i = 0; i < 7; ++i)
        cells += "<td>column" + std::to_string(i) + "</td>";
    LaidOutDocument document("<table border='1'><tr>" + cells + "</tr></table>",
                             PlainCells + "td { padding: 0.5em }");
    // Seven words of seven letters at 10 each need 490, more than 360 even without padding. To
    // stay whole they need letters narrower than 10.
    EXPECT_EQ(document.lines().size(), 7u);
    EXPECT_LT(document.placeOf(U"6").right, 380);
    EXPECT_LT(document.placeOf(U"6").width(), 10);
}

// Its width was meant for a larger page.
TEST(TableLayout, TakesTheRoomBesideItForItsWords) {
    for (const std::string margin : {"0", "0 auto", "0 0 0 auto"}) {
        LaidOutDocument document(
            "<table border='1'><tr><td>international</td><td>relationships</td></tr></table>",
            PlainCells + "table { width: 50%; margin: " + margin + " }");
        // Half the width is 180, but two words of 13 letters need 260. The table grows past its
        // own width, and the letters keep their 10 because the page has room.
        EXPECT_EQ(document.lines().size(), 2u) << margin;
        EXPECT_EQ(document.placeOf(U"i").width(), 10) << margin;
        EXPECT_GE(document.placeOf(U"i").left, 20) << margin;
        EXPECT_LE(document.placeOf(U"ships").right, 380) << margin;
    }
}

TEST(TableLayout, KeepsACellApartThatEndsWithAPageBreak) {
    LaidOutDocument document(
        "<table><tr><td><p style='page-break-after:always'>一<br/>二<br/>三</p></td></tr>"
        "<tr><td>四</td></tr></table>",
        PlainCells);
    EXPECT_GT(document.baselineOf(U"四"), document.baselineOf(U"三") + 10);
}

TEST(TableLayout, GoesBelowFloats) {
    for (const std::string side : {"left", "right"}) {
        SCOPED_TRACE(side);
        LaidOutDocument document("<div class='f'>零<br/>零</div><table><caption>一</caption>"
                                 "<tr><td>二</td><td>三</td></tr></table>",
                                 PlainCells + " .f { text-indent: 0; float: " + side + " }");
        EXPECT_GT(document.baselineOf(U"一"), document.place(2).top);
        // A left float covers 20 to 40, so a table beside it could not have its first word before
        // 40.
        EXPECT_LT(document.placeOf(U"二").left, 40);
        EXPECT_LT(document.placeOf(U"三").right, 380);
    }
}

TEST(TableLayout, StandsBesideTheTextWhereItFloats) {
    const std::string cells = "<tr><td>一</td><td>二</td></tr></table>";
    for (const std::string tag : {"align='left'", "style='float: left'", "align='left' width='100'"}) {
        SCOPED_TRACE(tag);
        LaidOutDocument document("<table border='1' " + tag + ">" + cells +
                                     "<table border='1' align='right'>" +
                                     "<tr><td>三</td></tr></table><p>四五</p>",
                                 PlainCells + " p { text-indent: 0 }");
        EXPECT_FLOAT_EQ(document.baselineOf(U"一"), document.baselineOf(U"三"));
        EXPECT_LT(document.placeOf(U"四").top, document.placeOf(U"一").bottom);
        EXPECT_GT(document.placeOf(U"四").left, document.placeOf(U"二").right);
        EXPECT_LT(document.placeOf(U"二").right, 150);
        EXPECT_GT(document.placeOf(U"三").left, 340);
    }
    // Two tables of 45% take 162 each and leave 36 of the 360 between them, so the paragraph goes
    // below.
    LaidOutDocument strip("<table width='45%' align='left'>" + cells + "<table width='45%' align='right'>" +
                              cells + "<p>三四</p>",
                          PlainCells);
    EXPECT_GT(strip.placeOf(U"三").top, strip.placeOf(U"二").bottom);
}

TEST(TableLayout, PutsTheCaptionAbove) {
    LaidOutDocument document("<table border='1'><caption>一</caption><tr><td>二</td></tr></table>",
                             PlainCells);
    EXPECT_LT(document.baselineOf(U"一"), document.baselineOf(U"二"));
}

TEST(TableLayout, KeepsTheTextOffATableInAFloat) {
    LaidOutDocument document(
        "<div style='float: right'><p>一</p><table border='1'><tr><td>二</td></tr></table></div>"
        "<p>三四五六七八</p>",
        PlainCells);
    EXPECT_GT(document.placeOf(U"一").left, 300);
    EXPECT_FLOAT_EQ(document.placeOf(U"三").bottom, document.placeOf(U"一").bottom);
    EXPECT_LT(document.placeOf(U"八").right, document.placeOf(U"二").left);
}

TEST(TableLayout, LeavesNoCaptionBehind) {
    const std::string table = "<table border='1'><caption>一<br/>二</caption><tr><td>三</td></tr></table>";
    for (const std::string& body : {table, "<div style='float: left; width: 50%'>" + table + "</div>"})
        for (int lines = 12; lines < 18; ++lines) {
            std::string text = "零";
            for (int i = 1; i < lines; ++i)
                text += "<br/>零";
            LaidOutDocument document("<p>" + text + "</p>" + body, PlainCells);
            const std::vector<std::string> first = document.lines(0);
            const auto isOnFirst = [&](const char* word) { return std::ranges::count(first, word) > 0; };
            // Both words on the first page or neither: the caption must not begin there without
            // its row. The # stands for the break inside the caption.
            EXPECT_EQ(isOnFirst("一#"), isOnFirst("三")) << lines << body;
        }
}

// Where they are narrow, their margins shrink.
TEST(TableLayout, KeepsTheBeginningOfVersesInTheirCells) {
    // The indent of -4em takes back the margin of 4em, which is 80 and wider than the column. If
    // the margin shrank and the indent did not, 二 would begin to the left of its cell.
    LaidOutDocument document("<table border='1'><tr><td>" + repeat("一", 40) +
                                 "</td><td><p class='v'>二三四五六</p>" + "</td></tr></table>",
                             PlainCells + ".v { margin-left: 4em; text-indent: -4em } td { width: 50px }");
    const auto& boxes = document.page(0).getBoxRecords();
    const auto cell = std::ranges::max_element(boxes, {}, [](const BoxRecord& box) { return box.rect.left; });
    EXPECT_GE(document.placeOf(U"二").left, cell->rect.left);
}

}
}
