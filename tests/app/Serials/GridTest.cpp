/*
 * Checks the grid view's layout, reuse of cells, edits, paging and zoom, apart from any book.
 * Strip is both data source and delegate and answers from its list of lengths; show() connects it
 * to a new grid and loads it. Later edits change the list first and then tell the grid, which asks
 * Strip again for counts and sizes.
 */
#include "app/Reader/Grid/ZQGridView.h"
#include "tests/app/Serials/SerialReading.h"

namespace {
struct Strip : Object, ZQGridViewDataSource, ZQGridViewDelegate {
    QList<double> lengths;
    int madeCells = 0;

    int numberOfCellsInGridView(ZQGridView*) override { return int(lengths.size()); }
    Ref<ZQGridViewCell> gridViewCellForIndex(ZQGridView* grid, int) override {
        // Counting only cells that reuse couldn't supply shows how many the grid really needs.
        if (const auto cell = grid->dequeueReusableCellWithIdentifier("cell")) return cell;
        ++madeCells;
        const auto cell = make<ZQGridViewCell>("cell");
        cell->setUserInteractionEnabled(false);
        return cell;
    }
    QSizeF gridViewSizeForCellAtIndex(ZQGridView* grid, int index) override {
        const bool isRow = grid->scrollDiection == ZQGridView::Horizontal;
        // A length is the width in a row and the height in a column. The delegate has to apply the
        // zoom itself, while the gaps stay at 8.
        return (isRow ? QSizeF(lengths[index], 400) : QSizeF(300, lengths[index])) * grid->zoomScale();
    }
    bool gridViewShouldBeginZoom(ZQGridView*) override { return true; }
};

struct Grid : AppTest {
    const Ref<Strip> strip = make<Strip>();
    ZQGridView* grid = nullptr;

    void show(const QList<double>& lengths, ZQGridView::Direction direction = ZQGridView::Vertical) {
        const bool isRow = direction == ZQGridView::Horizontal;
        // A row's frame is wider by one gap, so that a page of 308 is a cell of 300 and its
        // spacing.
        grid = put(make<ZQGridView>(), {0, 100, isRow ? 308.0 : 300, 400});
        strip->lengths = lengths;
        grid->dataSource = strip;
        grid->delegate = strip;
        grid->itemSpacing = 8;
        grid->estimatedItemSize = {300, 400};
        grid->scrollDiection = direction;
        grid->zoomEnabled = true;
        grid->setPagingEnabled(isRow);
        // Loading comes last, since it uses the lengths, source, delegate and direction set above.
        grid->reloadData();
    }
    QPointF offset() const { return grid->scrollView()->contentOffset(); }
    int shown() const { return grid->indexOfCell(grid->visibleCell()); }

    static void pinch(double from, double to) { SerialReading::moveTwoFingers({150, 300}, {}, from, to); }
};
}

TEST_F(Grid, LaysCellsOutWithGapsAndEndsAtTheLastOne) {
    show({100, 200, 100});
    EXPECT_EQ(grid->cellAtIndex(1)->y(), 108);
    EXPECT_EQ(grid->cellAtIndex(2)->y(), 316);
    EXPECT_EQ(grid->scrollView()->contentSize().height(), 416);
    // Cell 2 starts at 316, but the content of 416 allows an offset of only 416 - 400 = 16. Cell 1
    // then shows 200 points and cell 2 just 100, yet the one asked for counts as shown.
    grid->scrollToCellAtIndex(2, false);
    EXPECT_EQ(offset().y(), 16);
    EXPECT_EQ(shown(), 2) << "though more is seen of another one";
}

TEST_F(Grid, KeepsFewCellsAlive) {
    show(QList<double>(500, 400));
    // Jumps of seven cells leave no overlap between stops, so the cells must be reused and not
    // just kept.
    for (int index = 0; index < 500; index += 7)
        grid->scrollToCellAtIndex(index, false);
    EXPECT_LE(grid->visibleCells().size(), 4);
    EXPECT_LE(strip->madeCells, 5);
}

TEST_F(Grid, GrowsAndShrinksWithoutMovingWhatIsInSight) {
    show(QList<double>(30, 250));
    grid->scrollView()->setContentOffset({0, 4000});
    const ZQGridViewCell* cell = grid->visibleCell();
    const QRectF place = onScreen(cell);
    const int index = shown();

    // Ten cells come in front, then 22 go from the front and ten from the back: 30 + 10 - 22 - 10
    // = 8. The cell in sight moves from index i to i + 10 and then i - 12, but must stay the same
    // object at the same spot.
    strip->lengths.insert(0, 10, 130);
    grid->loadFrontData(10);
    EXPECT_EQ(shown(), index + 10);
    strip->lengths.remove(0, 22);
    grid->removeFrontData(22);
    strip->lengths.resize(8);
    grid->removeBackData(10);
    EXPECT_EQ(shown(), index - 12);
    EXPECT_EQ(grid->visibleCell(), cell);
    EXPECT_EQ(onScreen(cell), place);
    EXPECT_EQ(grid->scrollView()->contentSize().height(), 8 * 258 - 8);
}

TEST_F(Grid, ChangesSingleCellsAndLogsABadIndex) {
    show({100, 100});
    strip->lengths.prepend(50);
    grid->insertCellAtIndex(0);
    // 50 + 8 + 100 + 8 = 166; without the middle cell the last one moves up to 50 + 8 = 58.
    EXPECT_EQ(grid->cellAtIndex(2)->y(), 166);
    strip->lengths.removeAt(1);
    grid->removeCellAtIndex(1);
    EXPECT_EQ(grid->cellAtIndex(1)->y(), 58);
    // Two cells are left, so index 2 is just past the end. The error has to be announced before
    // the call that logs it.
    expectError("index is illegal");
    grid->reloadCellAtIndex(2);
}

TEST_F(Grid, OnlyAPullAtAnEndOfARowLeavesADirection) {
    show({300, 300}, ZQGridView::Horizontal);
    // The first cell has nothing before it and the last nothing after it; the swipe between them
    // is an ordinary turn and clears the direction.
    drag({50, 300}, {100, 0});
    EXPECT_EQ(grid->slideDirection, ZQGridView::SlideRight);
    swipe({250, 300}, {-200, 0});
    EXPECT_EQ(grid->slideDirection, ZQGridView::NoSlide);
    EXPECT_EQ(offset().x(), 308);
    drag({250, 300}, {-100, 0});
    EXPECT_EQ(grid->slideDirection, ZQGridView::SlideLeft);
}

TEST_F(Grid, APinchSettlesBetweenOneAndTwoAndAZoomedRowStopsAtPages) {
    show({300, 300, 300}, ZQGridView::Horizontal);
    pinch(60, 250);
    EXPECT_EQ(grid->zoomScale(), 2);
    EXPECT_FALSE(grid->scrollView()->isPagingEnabled());
    // The content point under the fingers, 150, moves to 300 when doubled; an offset of 150 keeps
    // it beneath them.
    EXPECT_NEAR(offset().x(), 150, 8) << "about the fingers";
    swipe({280, 300}, {-240, 0});
    // A doubled cell is 600 wide, so the second begins at 608, although the grid's own paging is
    // off while zoomed.
    EXPECT_EQ(offset().x(), 608);

    pinch(250, 50);
    // A fifth of 2 would be 0.4, which is raised to 1. The row then returns to whole pages, with
    // the second cell at 308.
    EXPECT_EQ(grid->zoomScale(), 1);
    EXPECT_TRUE(grid->scrollView()->isPagingEnabled());
    EXPECT_EQ(offset(), QPointF(308, 0));
}
