/*
 * Runs a list page whose rows come from a subject and whose loading only notes the cursor, so a
 * test plays the server by setting begin, hasMoreData or an error. Cells send their events through
 * the proxy to the page, which picks a slot by the name of the cell's class. The slots write into
 * handled, and comparing that list shows which one was called with what. The cell and page classes
 * need Q_OBJECT for this, and the moc include at the end goes with it.
 */
#include "app/ZQ50UI/Table/ZQ50SwipeTableViewCell.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/components/RefreshHeader.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

// Empty on purpose: what counts is a class name of its own, which leads to handleShortCellEvent.
class ShortCell : public ZQ50TableViewCell {
    Q_OBJECT
};
class LongCell : public ZQ50TableViewCell {
    Q_OBJECT
public:
    enum Event { First, Second };
};

class NoteCell : public ZQ50SwipeTableViewCell {
    Q_OBJECT
public:
    NoteCell() {
        label->setNumberOfLines(0);
        contentView()->addSubview(label);
        // Pinned on all four sides, the label gives the cell its height: that of the wrapped text
        // and 30 for the insets.
        label->pinEdges(contentView(), makeInsets(15, 15, 15, 15));
        const auto remove = make<UIButton>();
        remove->setTitle("删除");
        setRightUtilityButtons({remove}, 75);
    }
    void setModel(const QVariant& text) override { label->setText(text.toString()); }
    // Passes the touch on as an event of the cell, so it takes the same way to the page as other
    // events.
    void didTriggerRightUtilityButton(int) override { notifyEvent(0); }

private:
    const Ref<UILabel> label = make<UILabel>();
};

class TestListPage : public ZQTableContentWithProxyViewController {
    Q_OBJECT
public:
    QVariantList cursors;
    QStringList handled;
    Subject<CellViewModels> rows;

    void loadView() override {
        tableView = make<UITableView>();
        tableView->registerClass<ShortCell>("short");
        tableView->registerClass<LongCell>("long");
        tableView->registerClass<ZQ50TableViewCell>("plain");
        // The page listens to this object for errors, so the test makes it together with the
        // table.
        business = make<ZQBusiness>();
        setView(make<UIView>());
        view()->addSubview(tableView);
        tableView->pinEdges(view());
    }
    Signal<CellViewModels> tableViewDataSourceSignal() override { return rows.signal(); }
    // Loads nothing. A test reads from the list how often the page asked and with which cursor.
    void loadData(const QVariant& cursor) override { cursors << cursor; }

    Q_SLOT void handleShortCellEvent(ShortCell* cell, const NSIndexPath& path, int event, UIView* sender) {
        // The last number is 1 if the cell itself is the sender, as for a touch on the row.
        handled << QString("short %1 %2 %3").arg(path.row).arg(event).arg(sender == cell);
    }
    // A second slot of the same name with one parameter more; an event that fits the shorter one
    // must not come here.
    Q_SLOT void handleShortCellEvent(ShortCell*, const NSIndexPath&, int, UIView*, const Tuple&) {
        handled << "the longer form";
    }
    Q_SLOT void handleNoteCellEvent(NoteCell*, const NSIndexPath& path, int, UIView*) {
        handled << QString("note %1").arg(path.row);
    }
    // Takes its arguments in other forms, a path by value, an enum and a variant, to show that
    // they are converted. The fourth of the tuple is the first extra value, as in "long 1 value
    // more".
    Q_SLOT void handleLongCellEvent(LongCell*, NSIndexPath, LongCell::Event event, const QVariant& sender,
                                    const Tuple& all) {
        handled << QString("long %1 %2 %3").arg(event).arg(sender.toString(), all.fourth().toString());
    }
};

class ListPage : public AppTest {
protected:
    ListPage() {
        // This comes first, as the page's table is made in loadView and must exist on the next
        // line.
        window()->setRootViewController(page);
        table = page->tableView.get();
        CellViewModels rows;
        for (int row = 0; row < 10; row++)
            rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier(
                QStringList{"short", "long"}.value(row, "plain"), row, {}, 100);
        page->rows.send(rows);
        window()->layoutIfNeeded();
    }
    ZQ50TableViewCell* cell(int row) { return qobject_cast<ZQ50TableViewCell*>(table->cellForRow({0, row})); }

    Ref<TestListPage> page = make<TestListPage>();
    // Not owned: the page keeps the table, so this is valid only as long as the page lives.
    UITableView* table;
};

TEST_F(ListPage, HandsEventsToTheSlotOfTheCellsClass) {
    // Both messages are announced beforehand, as the test provokes them itself.
    expectError("not implement method");
    expectError("does not take");
    Finger::tap(cell(0));
    cell(1)->notifyEvent(LongCell::Second, "value", "more");
    EXPECT_EQ(timesLogged(""), 0);
    // Row 2 is a plain cell, for whose class the page has no slot. The message spells out the one
    // it looked for.
    Finger::tap(cell(2));
    EXPECT_TRUE(logged("TestListPage not implement method: Q_SLOT void handleZQ50TableViewCellEvent("));
    // The slot exists but wants a view as its sender, and a string is none. So it is reported
    // instead of called, and handled keeps its two entries.
    cell(0)->notifyEvent(0, "no view");
    EXPECT_TRUE(logged("does not take"));
    EXPECT_EQ(page->handled, QStringList({"short 0 -1 1", "long 1 value more"}));
}

TEST_F(ListPage, RefreshesUntilACursorOrAnErrorComes) {
    EXPECT_FALSE(RefreshHeader::of(table));
    page->setEnableRefreshAccessory(true);
    page->setBegin(10);
    RefreshHeader* header = RefreshHeader::of(table);
    // Pulling down asks with an empty cursor, that is from the beginning, although begin is 10
    // already.
    Finger::drag({200, 100}, {200, 400});
    EXPECT_EQ(page->cursors, QVariantList{QVariant()});
    // An empty cursor is no answer, so the header goes on turning. Zero is one and stops it.
    page->setBegin({});
    EXPECT_TRUE(header->isRefreshing());
    page->setBegin(0);
    EXPECT_FALSE(header->isRefreshing());

    header->beginRefreshing();
    // An error has to end the refreshing as well, or the header would turn on after a failed
    // request.
    page->business->setError({"ZQAPI", 4});
    EXPECT_FALSE(header->isRefreshing());
    page->setEnableRefreshAccessory(false);
    EXPECT_FALSE(RefreshHeader::of(table));
}

TEST_F(ListPage, LoadsMoreWhileThereIsMoreWithoutMovingTheList) {
    page->setBegin(10);
    page->setHasMoreData(true);
    // Dragging up to the end of the list asks for more, from the cursor 10 that was set as begin.
    Finger::drag({200, 600}, {200, 100});
    settle();
    EXPECT_EQ(page->cursors, QVariantList{10});
    table->setContentOffset(table->maximumContentOffset(), false);
    const QPointF offset = table->contentOffset();
    // Saying again that there is more ends the loading but keeps the footer and the room for it.
    page->setHasMoreData(true);
    EXPECT_FALSE(LoadMoreFooter::of(table)->isRefreshing());
    EXPECT_EQ(table->contentInset().bottom(), LoadMoreFooter::footerHeight);
    page->setHasMoreData(false);
    EXPECT_FALSE(LoadMoreFooter::of(table));
    // Taking the footer away at the very end of the list must not make the rows jump.
    EXPECT_EQ(table->contentOffset(), offset);
}

TEST_F(ListPage, MeasuresRowsByTheirTextsAndHearsOfTheButtonBehindOne) {
    table->registerClass<NoteCell>("note");
    // The proxy starts afresh before the new kind of rows arrives in place of the ten old ones.
    page->proxy->reset();
    page->rows.send(
        {ZQ50TableViewCellViewModel::modelWithReuseIdentifier("note", "短句"),
         ZQ50TableViewCellViewModel::modelWithReuseIdentifier("note", QString("长").repeated(80))});
    window()->layoutIfNeeded();
    // Eighty letters wrap into several lines, so the second row must be clearly higher, by more
    // than 30, than the short one.
    EXPECT_GT(table->rectForRow({0, 1}).height(), table->rectForRow({0, 0}).height() + 30);
    swipe(table->cellForRow({0, 1}), {-150, 0});
    // Picks the button next to the long text, so the event must carry row 1.
    tap(the("删除").near("长长"));
    EXPECT_EQ(page->handled, QStringList{"note 1"});
}

#include "ListPageTest.moc"
