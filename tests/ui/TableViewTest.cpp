/*
 * Tests a table view through what it shows, using real layout, touches and pictures of the window.
 * Shop is both data source and delegate: a test changes its lists, tells the table, lets layout
 * run or animations settle, then compares cells, frames and offsets. Many numbers follow from the
 * fixture's start: 100 rows of 44 points in a table 440 high, so ten rows fit and the content is
 * 4400 high.
 */
#include "platform/ui/UITableView.h"
#include "platform/ui/components/SwipeTableViewCell.h"
#include "tests/ui/DeskPicture.h"
#include "tests/ui/Stage.h"

namespace {
// A row whose constraints give it the height of its text.
class TextCell : public UITableViewCell {
public:
    // The label is already made when this body runs, although it is declared below. Zero lines
    // means as many as the text needs, and the pinned edges pass the wrapped height on to the row.
    TextCell() {
        contentView()->addSubview(label);
        label->setNumberOfLines(0);
        label->setTranslatesAutoresizingMaskIntoConstraints(false);
        contentView()->pinEdges(label.get(), makeInsets(-10, -15, -10, -15));
    }
    Ref<UILabel> label = make<UILabel>();
};

// Answers the table from plain lists. Changing them tells the table nothing, so a reload or a
// matching insert, delete or move must follow. Without a height function the table's own row
// height counts; displayed is an optional hook for rows about to be shown.
class Shop : public Object, public UITableViewDataSource, public UITableViewDelegate {
public:
    QList<QStringList> sections;
    QStringList headers;
    QString kind = "plain";
    int cellsMade = 0;
    NSIndexPaths chosen;
    std::function<double(const NSIndexPath&)> height;
    std::function<void(UITableView*, const NSIndexPath&)> displayed;

    int numberOfSectionsInTableView(UITableView*) override { return sections.size(); }
    int numberOfRowsInSection(UITableView*, int section) override { return sections[section].size(); }
    QString titleForHeaderInSection(UITableView*, int section) override { return headers.value(section); }
    Ref<UITableViewCell> cellForRow(UITableView* table, const NSIndexPath& path) override {
        Ref<UITableViewCell> cell = table->dequeueReusableCell(kind);
        if (auto* text = dynamic_cast<TextCell*>(cell.get()))
            text->label->setText(sections[path.section][path.row]);
        else
            cell->textLabel()->setText(sections[path.section][path.row]);
        return cell;
    }
    double heightForRow(UITableView* table, const NSIndexPath& path) override {
        return height ? height(path) : table->rowHeight();
    }
    void didSelectRow(UITableView*, const NSIndexPath& path) override { chosen << path; }
    void willDisplayCell(UITableView* table, UITableViewCell*, const NSIndexPath& path) override {
        if (displayed) displayed(table, path);
    }
};

// Each text is its row's index, so comparing texts also shows which rows are in place.
QStringList numberedBooks(int count) {
    QStringList names;
    for (int number = 0; number < count; number++)
        names << QString::number(number);
    return names;
}

class TableView : public Stage {
protected:
    // The table goes into the window last, so that its first layout finds cells, delegate and data
    // ready.
    TableView() {
        table = make<UITableView>();
        table->setSeparatorStyle(UITableView::SeparatorNone);
        registerCells<UITableViewCell>("plain");
        registerCells<TextCell>("text");
        table->setDelegate(shop);
        table->setDataSource(shop);
        shop->sections = {numberedBooks(100)};
        put(table, {0, 0, 300, 440});
    }
    template <typename Cell>
    void registerCells(const QString& kind) {
        // Counts cells when they are made, not when they are handed out again, so cellsMade
        // measures reuse.
        table->registerCell(kind, [this]() -> Ref<UIView> {
            shop->cellsMade++;
            return make<Cell>();
        });
    }
    void settle() { UIScreen::mainScreen().settle(); }
    // Returns the texts of the visible cells and checks each cell on the way, so one that an
    // animation left faded or out of place fails here even if its text is right.
    QStringList shown() const {
        QStringList texts;
        for (UITableViewCell* cell : table->visibleCells()) {
            EXPECT_EQ(cell->superview(), table.get());
            EXPECT_EQ(cell->alpha(), 1);
            EXPECT_EQ(cell->frame(), table->rectForRow(table->indexPathForCell(cell)));
            texts << cell->textLabel()->text();
        }
        return texts;
    }

    Ref<Shop> shop = make<Shop>();
    Ref<UITableView> table;
};
}

TEST_F(TableView, HasCellsOnlyForRowsInSight) {
    EXPECT_EQ(shown(), numberedBooks(10));
    EXPECT_EQ(table->contentSize(), QSizeF(300, 4400));
    // Goes down to the last offset, 4400 - 440 = 3960. Up to 11 rows are partly in sight at once,
    // as rows 0 to 10 are at offset 30, so a limit of 12 leaves one spare cell. The subview count
    // then shows that unused cells are taken out.
    for (double y = 0; y <= 3960; y += 30) {
        table->setContentOffset({0, y});
        window->layoutIfNeeded();
    }
    EXPECT_EQ(shown(), numberedBooks(100).mid(90));
    EXPECT_LE(shop->cellsMade, 12);
    EXPECT_EQ(table->subviews().size(), 10);
}

TEST_F(TableView, KeepsHeadersInSight) {
    shop->sections = {numberedBooks(20), numberedBooks(20)};
    shop->headers = {"甲", "乙"};
    table->reloadData();
    table->setContentOffset({0, 200});
    window->layoutIfNeeded();
    EXPECT_EQ(table->headerViewForSection(0)->y(), 200);
    const double second = table->rectForHeaderInSection(1).y();
    EXPECT_EQ(second, 28 + 20 * 44);
    table->setContentOffset({0, second - 10}); // the next header pushes it out
    window->layoutIfNeeded();
    // At offset 898 the second header, at 908, begins 10 points down, so the first starts at 880
    // and only its last 10 points show.
    EXPECT_EQ(table->headerViewForSection(0)->y(), second - 28);
    EXPECT_EQ(table->headerViewForSection(1)->y(), second);
}

TEST_F(TableView, MeasuresRowsByTheirConstraints) {
    shop->kind = "text";
    table->setRowHeight(UITableView::automaticDimension);
    table->setEstimatedRowHeight(100);
    shop->sections = {{}};
    for (int row = 0; row < 60; row++)
        shop->sections[0] << QString("长").repeated(1 + row % 5 * 20);
    table->reloadData();
    window->layoutIfNeeded();
    const double oneLine = table->rectForRow({0, 0}).height();
    EXPECT_NEAR(oneLine, 41, 4);
    EXPECT_GT(table->rectForRow({0, 1}).height(), oneLine + 10);

    // Coming back up from the end, nothing jumps although the rows were only estimated.
    table->scrollToRow({0, 59}, UITableView::ScrollBottom, false);
    window->layoutIfNeeded();
    EXPECT_EQ(table->rectForRow({0, 59}).bottom(), table->contentOffset().y() + 440);
    // Rows measured on the way up can differ from their estimate and shift all that lies below, so
    // the offset is read afresh each turn. The first visible cell must still move by exactly the
    // step. The last step is cut to what is left, so the walk ends at 0.
    while (table->contentOffset().y() > 0) {
        UITableViewCell* cell = table->visibleCells().first();
        const double before = cell->convertPointToView({}, nullptr).y();
        const double step = std::min(20.0, table->contentOffset().y());
        table->setContentOffset(table->contentOffset() - QPointF(0, step));
        window->layoutIfNeeded();
        ASSERT_EQ(cell->convertPointToView({}, nullptr).y(), before + step);
    }
    EXPECT_EQ(table->indexPathsForVisibleRows().first(), NSIndexPath(0, 0));

    // Nor does a long row that grows while only its end is in sight.
    shop->sections[0][2] = QString("长").repeated(400);
    table->reloadData();
    window->layoutIfNeeded();
    const double end = table->rectForRow({0, 2}).bottom();
    // Leaves the last 40 points of row 2 in sight. When the row grows, the offset must stay, and
    // the added height goes to its lower end.
    table->setContentOffset({0, end - 40});
    window->layoutIfNeeded();
    shop->sections[0][2] += QString("长").repeated(200);
    table->reloadRows({{0, 2}}, UITableView::NoAnimation);
    EXPECT_EQ(table->contentOffset().y(), end - 40);
    EXPECT_EQ(table->indexPathsForVisibleRows().first(), NSIndexPath(0, 2));
    EXPECT_GT(table->rectForRow({0, 2}).bottom(), end + 100);
}

TEST_F(TableView, ACellMakesRoomForItsNewTexts) {
    const auto cell = make<UITableViewCell>(UITableViewCell::Value1);
    put(cell, {0, 0, 300, 44});
    // The short text is laid out first, so labels that kept their width from it would be too
    // narrow for the longer one.
    for (const char* text : {"一", "创建吧：红楼"}) {
        cell->textLabel()->setText(text);
        cell->detailTextLabel()->setText(text);
        window->layoutIfNeeded();
        for (const UILabel* label : {cell->textLabel(), cell->detailTextLabel()})
            EXPECT_GE(label->width(), label->intrinsicContentSize().width()) << text;
    }
}

TEST_F(TableView, ChoosesTheRowThatIsTapped) {
    Finger::tap({100, 100});
    EXPECT_EQ(shop->chosen, NSIndexPaths{NSIndexPath(0, 2)});
    EXPECT_EQ(table->indexPathForSelectedRow(), NSIndexPath(0, 2));
    EXPECT_TRUE(table->cellForRow({0, 2})->isSelected());
    // The first tap hit row 2, as 100 / 44 is 2.27. Dragging up by 50 brings content at about 150
    // under the same point, which is row 3, from 132 to 176.
    Finger::drag({100, 300}, {100, 250});
    Finger::tap({100, 100});
    EXPECT_EQ(shop->chosen.last(), NSIndexPath(0, 3));
    EXPECT_EQ(table->indexPathsForSelectedRows().size(), 1);
}

TEST_F(TableView, ARowLetsGoOfAFingerThatMovesAway) {
    table->setDelaysContentTouches(false);
    Finger finger;
    finger.press({100, 100});
    EXPECT_TRUE(table->cellForRow({0, 2})->isHighlighted());
    finger.moveTo({110, 100}); // no finger rests quite still
    EXPECT_TRUE(table->cellForRow({0, 2})->isHighlighted());
    finger.moveTo({140, 103});
    EXPECT_FALSE(table->cellForRow({0, 2})->isHighlighted());
    // The finger is back where it began, but the row let go of it at 40 points and does not take
    // it up again, so lifting chooses nothing.
    finger.moveTo({100, 100});
    finger.lift();
    EXPECT_EQ(shop->chosen, NSIndexPaths());
}

// Lines of half a point are no thinner than a pixel there.
TEST_F(TableView, EveryRowHasItsLineOnAnOrdinaryScreen) {
    table->setSeparatorStyle(UITableView::SeparatorSingleLine);
    table->setSeparatorColor(Qt::red);
    for (const double height : {44.0, 44.5}) {
        shop->height = [height](const NSIndexPath&) { return height; };
        table->reloadData();
        table->setContentOffset({0, 0}, false);
        for (const double offset : {0.0, 130.0, 130.5, 131.0, 400.0, 260.5, 60.0, 0.0}) {
            table->setContentOffset({0, offset}, false);
            if (offset == 260.5) table->reloadData();
            const QImage screen = deskPicture(*window);
            QList<int> lines;
            for (int y = 0; y < table->height(); ++y)
                if (screen.pixelColor(200, y) == QColor(Qt::red)) lines << y;
            // Counts the row ends in sight: at offset 130 with rows of 44, int(570 / 44) - int(130
            // / 44) = 12 - 2 = 10. One more or less is allowed for a line at the edge; the spacing
            // check below catches a line missing or doubled in between.
            const int ends = int((offset + table->height()) / height) - int(offset / height);
            EXPECT_NEAR(lines.size(), ends, 1) << "rows of " << height << " at " << offset;
            for (int index = 1; index < lines.size(); ++index)
                EXPECT_NEAR(lines[index] - lines[index - 1], height, 1) << offset;
        }
    }
}

TEST_F(TableView, RowsThatMeetOnHalfAPixelLeaveNoGapAlsoBelowOneThatBeginsAboveTheWindow) {
    table->setBackgroundColor(Qt::blue);
    shop->displayed = [](UITableView* list, const NSIndexPath& path) {
        list->cellForRow(path)->setBackgroundColor(Qt::red);
    };
    // The first rows were laid out before the hook was set; after the reload they are displayed
    // again, now in red.
    table->reloadData();
    // Offsets 10.5 to 59.5 put the row edges on half a pixel and cut first row 0, then from 44.5
    // on row 1. Blue is the table itself, so a blue pixel means a gap.
    for (double offset = 10.5; offset < 60; ++offset) {
        table->setContentOffset({0, offset}, false);
        const QImage screen = deskPicture(*window);
        for (int y = 0; y < 400; ++y)
            ASSERT_NE(screen.pixelColor(295, y), QColor(Qt::blue)) << "line " << y << " at " << offset;
    }
}

// Each change of the data, told to the table, leaves on the screen what a fresh table would show.
TEST_F(TableView, FollowsChangesOfItsData) {
    // The cases run in turn on one table, each starting from the rows the last one left. Deleted
    // paths count in the old order and inserted ones in the new, even within one batch: in
    // "replace" old rows 2, 3 and 4 go, and new rows 2 and 3 come.
    struct {
        const char* name;
        std::function<void(QStringList&)> change;
        std::function<void(UITableView&)> tell;
    } cases[] = {
        {"insert", [](auto& rows) { rows.insert(1, "neu"); },
         [](auto& table) {
             table.insertRows({{0, 1}});
         }},
        {"delete", [](auto& rows) { rows.removeAt(0); },
         [](auto& table) {
             table.deleteRows({{0, 0}});
         }},
        {"reload", [](auto& rows) { rows[3] = "anders"; },
         [](auto& table) {
             table.reloadRows({{0, 3}}, UITableView::NoAnimation);
         }},
        {"move", [](auto& rows) { rows.move(8, 2); },
         [](auto& table) {
             table.moveRow({0, 8}, {0, 2});
         }},
        {"replace",
         [](auto& rows) {
             rows.remove(2, 3);
             rows.insert(2, "eins");
             rows.insert(3, "zwei");
         },
         [](auto& table) {
             table.beginUpdates();
             table.deleteRows({{0, 2}, {0, 3}, {0, 4}});
             table.insertRows({{0, 2}, {0, 3}}, UITableView::FromLeft);
             table.endUpdates();
         }},
        {"almost all", [](auto& rows) { rows.remove(1, rows.size() - 1); },
         [](auto& table) {
             NSIndexPaths paths;
             // The data is already down to one row, but the table must still count the 99 it knew
             // before, so that paths cover rows 1 to 98.
             for (int row = 1; row < table.numberOfRowsInSection(0); row++)
                 paths << NSIndexPath(0, row);
             table.deleteRows(paths);
         }},
    };
    for (const auto& step : cases) {
        step.change(shop->sections[0]);
        step.tell(*table);
        settle();
        EXPECT_EQ(shown(), shop->sections[0].mid(0, 10)) << step.name;
        EXPECT_EQ(table->subviews().size(), table->visibleCells().size()) << step.name;
    }
}

TEST_F(TableView, FollowsChangesOfItsSections) {
    shop->sections = {{"a"}, {"b"}, {"c"}};
    table->reloadData();
    window->layoutIfNeeded();
    table->selectRow({2, 0}, false);
    shop->sections = {{"x"}, {"a"}, {"c"}};
    table->beginUpdates();
    // Section 1 is b in the old order, and section 0 is x in the new one. One deletion and one
    // insertion before c cancel out, so its selection stays at section 2.
    table->deleteSections({1});
    table->insertSections({0});
    table->endUpdates();
    settle();
    EXPECT_EQ(shown(), (QStringList{"x", "a", "c"}));
    EXPECT_EQ(table->indexPathForSelectedRow(), NSIndexPath(2, 0));
}

// Whoever loads the next page as soon as the last row comes into sight may change the data in the midst of a
// layout, also to fewer rows.
TEST_F(TableView, BearsChangesWhileItIsLaidOut) {
    shop->sections = {numberedBooks(10)};
    table->reloadData();
    // Ten rows of 44 just fill the 440 points, so row 9 is displayed too, and the data shrinks to
    // 3 rows while that layout is still running.
    shop->displayed = [this](UITableView* table, const NSIndexPath& path) {
        if (path.row != 9) return;
        shop->displayed = nullptr;
        shop->sections = {numberedBooks(3)};
        table->reloadData();
        EXPECT_EQ(table->numberOfRowsInSection(0), 10); // until the layout is done
    };
    window->layoutIfNeeded();
    EXPECT_EQ(shown(), numberedBooks(3));
    shop->displayed = [this](UITableView* table, const NSIndexPath& path) {
        if (path.row != 0) return;
        shop->displayed = nullptr;
        shop->sections[0] << "3";
        table->insertRows({{0, 3}});
    };
    table->reloadData();
    window->layoutIfNeeded();
    EXPECT_EQ(shown(), numberedBooks(4));
}

TEST_F(TableView, ShowsNewHeightsWhenAsked) {
    shop->height = [](const NSIndexPath& path) { return path.row == 0 ? 100 : 44; };
    // Even an update without changes makes the table ask for its heights again, which moves row 1
    // from 44 to 100.
    table->beginUpdates();
    table->endUpdates();
    settle();
    EXPECT_EQ(table->cellForRow({0, 1})->y(), 100);
}

TEST_F(TableView, StandsBetweenItsHeaderAndFooter) {
    // The header shifts the rows by 60, so the footer begins at 4460 and the content ends at 4490.
    // Both views are given the table's width. Point 50 lies in the header and has no row; point
    // 110 is 50 into the rows, which is row 1.
    table->setTableHeaderView(make<UIView>(QRectF(0, 0, 10, 60)));
    table->setTableFooterView(make<UIView>(QRectF(0, 0, 10, 30)));
    window->layoutIfNeeded();
    EXPECT_EQ(table->cellForRow({0, 0})->y(), 60);
    EXPECT_EQ(table->tableFooterView()->frame(), QRectF(0, 60 + 4400, 300, 30));
    EXPECT_EQ(table->contentSize().height(), 4490);
    EXPECT_EQ(table->indexPathForRowAtPoint({10, 50}), NSIndexPath());
    EXPECT_EQ(table->indexPathForRowAtPoint({10, 110}), NSIndexPath(0, 1));
}

TEST_F(TableView, ScrollsToARow) {
    // Row 50 covers 2200 to 2244. Middle leaves (440 - 44) / 2 = 198 above it, giving 2002; bottom
    // gives 2244 - 440 = 1804. ScrollNone must come right after bottom: the row is then in full
    // sight already, so nothing moves.
    const std::pair<UITableView::ScrollPosition, double> cases[] = {{UITableView::ScrollTop, 2200},
                                                                    {UITableView::ScrollMiddle, 2002},
                                                                    {UITableView::ScrollBottom, 1804},
                                                                    {UITableView::ScrollNone, 1804}};
    for (const auto& [position, y] : cases) {
        table->scrollToRow({0, 50}, position, true);
        settle();
        EXPECT_EQ(table->contentOffset().y(), y);
    }
    // Row 99 begins at 4356, but the offset stops at 3960, where the content ends.
    table->scrollToRow({0, 99}, UITableView::ScrollTop, false);
    EXPECT_EQ(table->contentOffset().y(), 4400 - 440);
}

// Its rows are laid out anew meanwhile, and measured on the way.
TEST_F(TableView, ComesToItsBeginningWhateverItsRowsTurnOutToBe) {
    AnimationClock& clock = AnimationClock::shared();
    // The clock is stepped by hand, so that reloads and layouts can fall in the midst of the
    // scrolling.
    clock.setFinishesAtOnce(false);
    clock.setManual(true);
    table->setEstimatedRowHeight(44);
    for (const double height : {20, 90}) {
        shop->height = [height](auto&) { return height; };
        table->reloadData();
        table->setContentOffset({0, 1500});
        window->layoutIfNeeded();
        table->setContentOffset({}, true);
        table->reloadData();
        for (int frame = 0; frame < 120; ++frame) {
            clock.advance(1.0 / 60);
            window->layoutIfNeeded();
        }
        EXPECT_EQ(table->contentOffset().y(), 0) << height;
    }
    // Stage does not set manual mode back, so it must end here. The check above is an EXPECT,
    // which does not leave the test and so cannot skip this line.
    clock.setManual(false);
}

// A row whose buttons write down that they were tapped.
class SwipeRow : public SwipeTableViewCell {
public:
    SwipeRow() { setRightUtilityButtons({make<UIButton>(), make<UIButton>()}, 55); }
    void didTriggerRightUtilityButton(int index) override { triggered << index; }
    QList<int> triggered;
};

TEST_F(TableView, UncoversTheButtonsOfOneRow) {
    registerCells<SwipeRow>("swipe");
    shop->kind = "swipe";
    table->reloadData();
    window->layoutIfNeeded();
    const auto row = [this](int number) { return dynamic_cast<SwipeRow*>(table->cellForRow({0, number})); };
    // A drag of 100 is less than the 110 points of the two buttons, yet the row opens fully. They
    // then cover 190 to 300, so a tap at 280 hits the second, index 1.
    Finger::drag({250, 20}, {150, 22});
    settle();
    EXPECT_EQ(row(0)->swipeState(), SwipeTableViewCell::SwipeRightOpen);
    EXPECT_EQ(row(0)->contentView()->x(), -110);
    Finger::tap({280, 20});
    EXPECT_EQ(row(0)->triggered, QList<int>{1});

    Finger::drag({250, 60}, {150, 62});
    settle();
    EXPECT_EQ(row(0)->swipeState(), SwipeTableViewCell::SwipeClosed);
    EXPECT_EQ(row(1)->swipeState(), SwipeTableViewCell::SwipeRightOpen);
    // A tap on the content of an open row closes it and must not choose it.
    Finger::tap({50, 60});
    settle();
    EXPECT_EQ(row(1)->contentView()->x(), 0);
    EXPECT_EQ(shop->chosen, NSIndexPaths());
    Finger::drag({100, 20}, {200, 22}); // there are none on the left
    EXPECT_EQ(row(0)->contentView()->x(), 0);
}
