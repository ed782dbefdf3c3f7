/*
 * Checks where a table's rows and cells fall on its grid and how the room is divided among the
 * columns. A test hands markup to read, which opens it in a fresh reader and notes the table's
 * font size in em; share, widths and cell then query that table. Expected numbers are thus
 * multiples of em, percentages or pixels. The tests are done with a label before read replaces the
 * reader it came from.
 */
#include "engine/model/TableLabel.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/TableColumns.h"
#include "engine/model/TdLabel.h"
#include "engine/model/TrLabel.h"
#include "tests/engine/readers/DocumentOutline.h"
#include "tests/engine/support/PictureFile.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

class TableLabelTest : public testing::Test {
protected:
    // The document gets a path inside folder, so that a picture named in the markup, such as
    // wide.bmp, is looked for where the test wrote it. The markup has to contain a table, because
    // the label found is used at once.
    TableLabel& read(const std::string& table) {
        reader = std::make_unique<BookReader>();
        reader->openBuffer(makeDocument(table), folder.path() + "/one.xhtml");
        auto* label = static_cast<TableLabel*>(findLabel(*reader, TagKind::Table));
        em = label->getComputedStyle()->fontSize;
        return *label;
    }

    TableColumns share(const TableLabel& table, float base) const {
        return TableColumns(table, reader->getElements(), base, reader->getPageStyle().getFontSize());
    }
    // The unit is dropped: a value may be a percentage, like the 30 of a room of 300, or a length,
    // like 4 em. A test has to know which of them it expects.
    std::vector<float> widths(const TableLabel& table, float base) const {
        const TableColumns columns = share(table, base);
        std::vector<float> result;
        for (int column = 0; column < columns.count(); ++column)
            result.push_back(columns.getWidth(column).value);
        return result;
    }
    // Here n counts the cells that the row itself holds, not the columns: the first cell of a row
    // can stand in column 1 when a cell from above spans into it.
    static const TdLabel& cell(const TableLabel& table, int row, int n) {
        return *TableLabel::getCellOfRow(*table.getRows()[static_cast<size_t>(row)], n);
    }

    TemporaryFolder folder;
    std::unique_ptr<BookReader> reader;
    float em = 0;
};

TEST_F(TableLabelTest, OrdersRowsFromHeadToFoot) {
    TableLabel& table =
        read("<table><tfoot><tr><td>f</td></tr></tfoot><caption>c</caption><tr><td>a</td></tr>"
             "<tbody><tr><td>b</td></tr></tbody><thead><tr><td>h</td></tr></thead></table>");
    std::string order;
    for (const BaseLabel* row : table.getRows())
        order += outlineOf(*reader, *row);
    // The foot is written first but comes last, and the head is written last but comes first. Rows
    // with and without a tbody keep their written order between them.
    EXPECT_EQ(order, R"(tr(td("h"))tr(td("a"))tr(td("b"))tr(td("f")))");
    EXPECT_EQ(outlineOf(*reader, *table.getCaption()), R"(caption("c"))");
}

TEST_F(TableLabelTest, PlacesSpanningCells) {
    TableLabel& table = read("<table><tr><td rowspan='2'>a</td><td colspan='2'>b</td><td>c</td></tr>"
                             "<tr><td>d</td><td>e</td></tr><tr><td>f</td></tr></table>");
    // In the first row a takes column 0, b columns 1 and 2, and c column 3. That makes four
    // columns from three cells.
    EXPECT_EQ(table.getColumnCount(), 4);
    EXPECT_EQ(table.getMaxCellsPerRow(), 3);
    const auto& second = static_cast<TrLabel&>(*table.getRows()[1]);
    EXPECT_EQ(TableLabel::getCellOfRow(second, 0)->getColumn(), 1);
    // The second row is told of a, which reaches down from the first, so looking up column 0 there
    // gives the very label that the first row holds. The span ends after two rows, and f is back
    // in column 0.
    ASSERT_EQ(second.getSpanningCells().size(), 1u);
    EXPECT_EQ(second.findCellAtColumn(0), TableLabel::getCellOfRow(*table.getRows()[0], 0));
    EXPECT_EQ(TableLabel::getCellOfRow(*table.getRows()[2], 0)->getColumn(), 0);
    EXPECT_EQ(TableLabel::getCellOfRow(second, 2), nullptr);
}

TEST_F(TableLabelTest, HasNoColumnsWithoutCells) {
    // A column counts when some cell begins in it. A colspan of 99, or of 10 from the second
    // column on, adds none to the two that a and b begin.
    for (const char* row : {"<tr><td colspan='99'>c</td></tr>", "<tr><td>c</td><td colspan='10'>d</td></tr>"})
        EXPECT_EQ(
            read("<table><tr><td>a</td><td>b</td></tr>" + std::string(row) + "</table>").getColumnCount(), 2)
            << row;
}

TEST_F(TableLabelTest, BoundsItsGrid) {
    // Two billion still fits into an int, so the spans are read as real numbers and the grid
    // itself has to set the limit.
    TableLabel& table = read("<table><tr><td colspan='2000000000' rowspan='2000000000'>a</td><td>b</td></tr>"
                             "<tr><td>c</td></tr></table>");
    EXPECT_LE(table.getColumnCount(), 1000);
}

TEST_F(TableLabelTest, CompletesPercentages) {
    TableLabel& three =
        read("<table><tr><td width='30%'>a</td><td width='50%'>b</td><td>c</td></tr></table>");
    // The column without a width gets what is left of a hundred: 100 - 30 - 50 = 20.
    EXPECT_THAT(widths(three, 300), testing::ElementsAre(30, 50, 20));
    TableLabel& two = read("<table><tr><td width='30%'>a</td><td width='20%'>b</td></tr></table>");
    // With no column left to take the rest, 30 and 20 are scaled up in their ratio of 3 to 2 until
    // they fill the room.
    EXPECT_THAT(widths(two, 300), testing::ElementsAre(60, 40));
}

TEST_F(TableLabelTest, SharesTheRoomByTheText) {
    TableLabel& two = read("<table><tr><td>中文</td><td>中文中文中文中文</td></tr></table>");
    EXPECT_THAT(widths(two, 20 * em), testing::ElementsAre(4 * em, 16 * em)) << "a fifth at least";
    EXPECT_THAT(widths(two, 11 * em), testing::ElementsAre(testing::FloatNear(2.5f * em, 0.1f), testing::_));

    TableLabel& many = read("<table><tr><td>中</td><td>中文</td><td>中</td></tr></table>");
    // One, two and one characters give shares of 25, 50 and 25 percent. Of 20 em the middle cell
    // gets 10, and the third column begins at 5 + 10 = 15.
    EXPECT_THAT(widths(many, 20 * em), testing::ElementsAre(25, 50, 25));
    EXPECT_FLOAT_EQ(share(many, 20 * em).getContentWidth(cell(many, 0, 1)), 10 * em);
    EXPECT_FLOAT_EQ(share(many, 20 * em).getOffset(2, *many.getRows()[0]), 15 * em);
}

TEST_F(TableLabelTest, FitsWidthsForLargerScreensIntoTheRoom) {
    for (const char* cells : {
             "<td width='500px'>a</td><td>b</td>",
             "<td>a</td><td width='500px'>b</td>",
             "<td width='300px'>a</td><td width='300px'>b</td>",
             "<td width='900px'>a</td>",
             "<td width='100%'>a</td><td>b</td>",
             "<td width='50%'>a</td><td width='50%'>b</td><td width='50%'>c</td>",
             "<td colspan='3'>a</td>",
         }) {
        TableLabel& table = read("<table><tr>" + std::string(cells) + "</tr></table>");
        const TableColumns columns = share(table, 300);
        float sum = 0;
        for (const BaseLabel* child : table.getRows()[0]->getChildren()) {
            // Whatever the cells ask for, they must share exactly the 300 given, and none may
            // become narrower than about one em. The factor and the tolerance leave space for
            // rounding.
            float width = columns.getContentWidth(static_cast<const TdLabel&>(*child));
            EXPECT_GE(width, em * 0.999f) << cells;
            sum += width;
        }
        EXPECT_NEAR(sum, 300, 0.1f) << cells;
    }
}

TEST_F(TableLabelTest, LimitsAWidePicture) {
    writePicture(folder, "wide.bmp", 5000, 10);
    TableLabel& table = read("<table><tr><td><img src='wide.bmp'/></td><td>中文</td></tr></table>");
    // The picture would want 5000 pixels but gets 66 percent of the room, so 102 pixels remain for
    // the text.
    EXPECT_THAT(widths(table, 300),
                testing::ElementsAre(testing::FloatNear(198, 0.1f), testing::FloatNear(102, 0.1f)));
}

TEST_F(TableLabelTest, TellsWhatItNeedsBeyondTheRoom) {
    // The string begins with the end of the opening tag, so that a class can be put in before it.
    const std::string cells = "><tr><td>a</td><td>b</td><td>c</td><td>d</td></tr></table>";
    TableLabel& table = read("<table" + cells);
    EXPECT_FLOAT_EQ(share(table, em).getRoom(), 1.6f * em); // of small letters
    // The room asked for is 1.6 em and one em is given, which leaves 0.6 em over. With 3 em there
    // is enough, and the overflow is zero rather than negative.
    EXPECT_FLOAT_EQ(share(table, em).getOverflow(), 0.6f * em);
    EXPECT_EQ(share(table, 3 * em).getOverflow(), 0);
    // With this class the same four columns need 4 em, one em more than is offered.
    EXPECT_FLOAT_EQ(share(read("<table class='zq-tableActive'" + cells), 3 * em).getOverflow(), em);
}

TEST_F(TableLabelTest, CountsTheEdgesThatACellSpans) {
    TableLabel& table = read("<table cellpadding='2px' cellspacing='3px'><tr><td colspan='2'>a</td></tr>"
                             "<tr><td>b</td><td>c</td></tr></table>");
    const TableColumns columns = share(table, 300);
    float single = columns.getContentWidth(cell(table, 1, 0)) + columns.getContentWidth(cell(table, 1, 1));
    // The spanning cell also gains what lies between the two cells below it: the spacing of 3
    // once, and the padding of 2 on both sides of it, which makes 4.
    EXPECT_FLOAT_EQ(columns.getContentWidth(cell(table, 0, 0)), single + 3 + 4);
}

TEST_F(TableLabelTest, GivesItsCellsABorder) {
    TableLabel& table = read("<table border='2'><tr><td>a</td></tr></table>");
    EXPECT_EQ(share(table, 300).getBorder(), 2);
    EXPECT_EQ(share(table, 300).getEdges().border, 1);
    EXPECT_EQ(TableLabel::getCellOfRow(*table.getRows()[0], 0)->getComputedStyle()->getBorderWidth(SideTop),
              1);
}

}
}
