/*
 * Drives two table proxies with lists of cell view models and compares the rows that the table
 * then shows. Lists go in through deliver, or through a business or signal of the test's own, and
 * come back as text from shown, as frames from cell or as recorded events. The plain proxy adds
 * rows, measures them, reports taps and edits them. The sectioned one groups them by key and
 * refuses edits that could upset the grouping. After a reset the old rows stay until the next
 * delivery, which starts a new list.
 */
#include "app/ZQ50UI/Table/ZQ50TableViewWithSectionProxy.h"
#include "app/ZQ50UI/Widgets/SectionViews.h"
#include "app/ZQFramework/Business/ZQBusiness.h"
#include "platform/core/Files.h"
#include "platform/ui/input/Finger.h"
#include "platform/ui/layoutfiles/LayoutFile.h"
#include "tests/app/UI/Table/BoundTable.h"

#include <QTemporaryDir>

using TableProxy = BoundTable<ZQ50TableViewProxy>;

// The five deliveries account for all five refreshes, so a reset alone reports none. An empty
// delivery counts too: it is the one that clears the rows after the second reset.
TEST_F(TableProxy, AppendsUntilItIsReset) {
    int refreshes = 0;
    QObject::connect(proxy.get(), &ZQ50TableViewProxy::isFinishedRefreshDataChanged, [&] { refreshes++; });
    deliver(rows("a b"));
    deliver(rows("c"));
    proxy->reset();
    // A reset only marks the list as finished. The rows stay on show until "d" arrives and
    // replaces them, and "e" is then added as usual.
    EXPECT_EQ(shown(), "a b c");
    deliver(rows("d"));
    deliver(rows("e"));
    EXPECT_EQ(shown(), "d e");
    proxy->reset();
    deliver({});
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(refreshes, 5);

    // In this mode each delivery takes the place of the one before, so "g h" replaces "f" without
    // a reset.
    proxy->showsWholeLists = true;
    deliver(rows("f"));
    deliver(rows("g h"));
    EXPECT_EQ(shown(), "g h");
}

TEST_F(TableProxy, FollowsAModelFromAnyThreadAndSkipsNothing) {
    const auto business = make<ZQBusiness>();
    // The model is set before the proxy exists, yet its row is shown, so a proxy also takes up
    // what its source already holds.
    business->setModel(QVariant::fromValue(rows("a")));
    proxy = make<ZQ50TableViewProxy>(table.get(), cellViewModelsOf(business.get()), 44, nullptr);
    proxy->reset();
    // An invalid model is passed over and does not use up the reset. The list after it therefore
    // still replaces "a" instead of making "a b". That list is a plain QVariantList, which is
    // accepted as well as a typed list of view models.
    business->setModel({});
    EXPECT_EQ(shown(), "a");
    business->setModel(QVariantList{QVariant::fromValue(row("b"))});
    EXPECT_EQ(shown(), "b");

    proxy = make<ZQ50TableViewProxy>(table.get(), source.signal(), 44, nullptr);
    // The list is sent from another queue. It may reach the table only after sync has returned,
    // hence the wait instead of a direct comparison.
    Queue("rows").sync([&, list = rows("c")] { source.send(list); });
    EXPECT_TRUE(waitUntil([&] { return shown() == "c"; }));
}

// A row is ten points high for each letter here, so "aaa" puts the second row at 30 and gives
// "bbbbb" a height of 50. The top of the second row thus tells which height the first one was
// given.
TEST_F(TableProxy, MeasuresARowOnceUntilItIsDirty) {
    deliver(rows("aaa bbbbb"));
    table->reloadData();
    // Neither reloading the table nor this update makes the proxy measure again; the count stays
    // at one for each of the two rows.
    proxy->updateViewModelAtIndexPath({0, 0});
    EXPECT_EQ(cell(1)->frame(), QRectF(0, 30, 375, 50));
    EXPECT_EQ(measurements, 2);

    // Both ways of reloading a row discard its height: "aaaa" moves the next row to 40 and "aa"
    // moves it back to 20. That adds two measurements to the first two.
    proxy->reloadCellAtIndexPath({0, 0}, "aaaa");
    EXPECT_EQ(cell(1)->y(), 40);
    cell(0)->viewModel->model = "aa";
    cell(0)->reloadSelf();
    EXPECT_EQ(cell(1)->y(), 20);
    EXPECT_EQ(measurements, 4);

    cell(0)->viewModel->model = "changed";
    // This refreshes the content but keeps the known height. Measured anew, the seven letters of
    // "changed" would push the next row to 70.
    proxy->updateCellAtIndexPath({0, 0});
    EXPECT_EQ(shown(), "changed bbbbb");
    EXPECT_EQ(cell(1)->y(), 20);
}

TEST_F(TableProxy, AddsTheSeparatorToAFixedHeight) {
    // Registers a cell with a height of its own under the identifier that the rows use, so that
    // the height no longer comes from the text.
    table->registerCell("Letters", [] {
        const auto cell = make<ZQ50TableViewCell>();
        cell->cellHeight = 44;
        return cell;
    });
    deliver(rows("a"));
    EXPECT_EQ(cell(0)->height(), 44);
    // The separator takes half a point on top of the cell's 44, which leaves the content its full
    // height. Row "b" is added after the change and so is the second cell.
    table->setSeparatorStyle(UITableView::SeparatorSingleLine);
    deliver(rows("b"));
    EXPECT_EQ(cell(1)->height(), 44.5);
}

TEST_F(TableProxy, RegistersANibForEachIdentifier) {
    expectError("NoSuchCell");
    // QTemporaryDir deletes its directory when it is destroyed. Being static, it lasts as long as
    // the process, and so does the folder added to the layout files.
    static const QTemporaryDir folder; // its files stay known
    Files::writeAtomically(folder.filePath("ProxyTestCell.xml"), R"(<ZQ50TableViewCell cellHeight="30"/>)");
    LayoutFile::addFolder(folder.path());
    using Row = ZQ50TableViewCellViewModel;
    // Two identifiers share one layout file: the first row names only the nib, the second has the
    // identifier "other". Both cells take their height of 30 from the file, which puts the second
    // at 30.
    deliver({Row::modelWithNib("ProxyTestCell", "a"),
             Row::modelWithReuseIdentifier("other", "b", "ProxyTestCell")});
    EXPECT_EQ(shown(), "a b");
    EXPECT_EQ(cell(1)->frame(), QRectF(0, 30, 375, 30));
    // A nib that cannot be found is logged, but the table still gets a cell for the row, the third
    // visible one.
    deliver({Row::modelWithNib("NoSuchCell", "c")});
    EXPECT_TRUE(logged("can not dequeue cell for reuse identifier:NoSuchCell"));
    EXPECT_EQ(table->visibleCells().size(), 3);
}

TEST_F(TableProxy, TellsOfTapsAndOfRowsThatComeIntoSight) {
    // Starts with a valid value, so that an invalid one afterwards proves that the command ran and
    // found no model in the cell yet.
    QVariant modelAtDisplay = "unset";
    proxy->cellWillDisplayCommand = CellEvent::command(nullptr, [&](const CellEvent& event) {
        EXPECT_EQ(event.number, -2);
        modelAtDisplay = event.cell->valueForKey("model");
    });
    int taps = 0;
    // Listens to the table's own selection call, which has to go on working beside the cell
    // events.
    proxy->signalForSelector(proxy->DidSelectRow).subscribe(nullptr, [&](const Tuple&) { taps++; });
    deliver(rows("aaaa bbbb"));
    EXPECT_FALSE(modelAtDisplay.isValid());

    Finger::tap(cell(1));
    // A cell can send events of its own. The proxy adds the index path, and the last argument
    // arrives as the fourth parameter; for a tap that place holds the index path of the row.
    cell(0)->notifyEvent(3, "sender", 7);
    ASSERT_EQ(events.size(), 2);
    EXPECT_EQ(events[0].number, -1);
    EXPECT_EQ(objectIn(events[0].sender), cell(1));
    EXPECT_EQ(events[0].parameters.fourth().value<NSIndexPath>(), NSIndexPath(0, 1));
    // The row is deselected again after the tap, so no selection stays behind.
    EXPECT_FALSE(table->indexPathForSelectedRow());
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(events[1].indexPath, NSIndexPath(0, 0));
    EXPECT_EQ(events[1].parameters.fourth(), 7);
}

TEST_F(TableProxy, EditsRows) {
    expectError("There is no row");
    const struct {
        std::function<void()> edit;
        const char* outcome;
        // Whether the edit must write to the log. An edit that is ignored in silence and one that
        // is refused with an error leave the same rows, so the outcome alone could not tell them
        // apart.
        bool isError = false;
    } cases[] = {
        {[&] {
             proxy->insertViewModel(row("x"), {0, 1});
         },
         "a x b c"},
        {[&] {
             // An index equal to the number of rows is still valid and appends; 4 is beyond the
             // end and is refused.
             proxy->insertViewModel(row("x"), {0, 3});
         },
         "a b c x"},
        {[&] {
             proxy->insertViewModel(row("x"), {0, 4});
         },
         "a b c", true},
        {[&] { proxy->insertViewModel(row("x"), {}); }, "a b c"},
        {[&] {
             proxy->replaceViewModel(row("x"), {0, 2});
         },
         "a b x"},
        {[&] {
             // With -1 as the third argument the row on show is left as it is, and that is no
             // error.
             proxy->replaceViewModel(row("x"), {0, 2}, -1);
         },
         "a b c"},
        {[&] {
             proxy->replaceViewModel(row("x"), {0, 3});
         },
         "a b c", true},
        {[&] {
             // The range is a start and a length, and the new list may have another length: two
             // rows make way for three.
             proxy->replaceViewModelsInRange({0, 2}, rows("x y z"));
         },
         "x y z c"},
        {[&] {
             // A range that reaches past the end is cut there, so nine rows from 1 on means "b"
             // and "c". One that starts at the end replaces nothing and appends.
             proxy->replaceViewModelsInRange({1, 9}, rows("x"));
         },
         "a x"},
        {[&] {
             proxy->replaceViewModelsInRange({3, 2}, rows("x y"));
         },
         "a b c x y"},
        {[&] {
             // The target counts after the row has been taken out: "a" leaves "b c" and goes in at
             // 2, the end.
             proxy->moveViewModel(proxy->cellViewModels[0], {0, 2});
         },
         "b c a"},
        {[&] {
             // A view model that is not in the list is ignored, while a null one is an error.
             proxy->moveViewModel(row("x"), {0, 2});
         },
         "a b c"},
        {[&] {
             proxy->moveViewModel(nullptr, {0, 2});
         },
         "a b c", true},
        {[&] {
             proxy->deleteViewModelAtIndexPath({0, 1});
         },
         "a c"},
        {[&] {
             proxy->deleteViewModelAtIndexPath({0, 3});
         },
         "a b c", true},
        {[&] { proxy->deleteViewModelAtIndexPath({}); }, "a b c"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        proxy->reset();
        deliver(rows("a b c"));
        // Earlier cases may have logged errors already, so only lines added by this edit count.
        const int linesBefore = timesLogged("");
        each.edit();
        EXPECT_EQ(shown(), each.outcome);
        EXPECT_EQ(timesLogged("") > linesBefore, each.isError);
    }
}

TEST_F(TableProxy, ReloadsLaterOnlyARowThatIsStillThere) {
    deliver(rows("a b c"));
    // The reload of "gone" falls due first, after its row has been deleted. When "moved" appears,
    // that earlier reload has thus had its turn, and it must have logged nothing.
    proxy->replaceViewModel(row("gone"), {0, 2}, 0.001);
    proxy->replaceViewModel(row("moved"), {0, 1}, 0.02);
    proxy->deleteViewModelAtIndexPath({0, 2});
    // Moves the row that waits for its reload from index 1 to 0. The reload has to find it by its
    // view model, since its old index is no longer valid.
    proxy->deleteViewModelAtIndexPath({0, 0});
    EXPECT_EQ(shown(), "b");
    EXPECT_TRUE(waitUntil([&] { return shown() == "moved"; }));
    EXPECT_EQ(timesLogged(""), 0);
}

// Gives rows their section keys and reads back how many rows each section has. The keys are set on
// the view models that the list points to, so the const list can be returned as it is.
class SectionProxy : public BoundTable<ZQ50TableViewWithSectionProxy> {
protected:
    // A row's key is its first letter; those that begin with a dash have none.
    static CellViewModels keyed(const QString& words) {
        const CellViewModels list = rows(words);
        for (const auto& row : list) {
            if (const QString key = row->model.toString().left(1); key != "-") row->sectionIdentifier = key;
        }
        return list;
    }
    QList<int> rowCounts() {
        QList<int> counts;
        for (int section = 0; section < table->numberOfSections(); section++)
            counts << table->numberOfRowsInSection(section);
        return counts;
    }
};

// A section is a run of neighbours with the same key. "A3" joins the section begun by the earlier
// delivery, but "A4" comes after "B1" and opens a new one. Rows without a key are not grouped even
// with each other, which gives 3, 1, 1, 1, 1.
TEST_F(SectionProxy, GroupsNeighboursAcrossDeliveries) {
    deliver(keyed("A1 A2"));
    deliver(keyed("A3 B1 A4 -1 -2"));
    EXPECT_EQ(rowCounts(), QList({3, 1, 1, 1, 1}));
    EXPECT_EQ(proxy->cellViewModels[2]->nIndexInSection, 2);
    EXPECT_EQ(proxy->viewModelAtIndexPath({2, 0})->model, "A4");
    // Sections run from 0 to 4; asking for one past the end gives no rows instead of failing.
    EXPECT_EQ(proxy->numberOfRowsInSection(table.get(), 5), 0);
    Finger::tap(cell(0, 1));
    ASSERT_EQ(events.size(), 1);
    EXPECT_EQ(events[0].indexPath, NSIndexPath(1, 0));

    proxy->reset();
    // The sections are built anew after a reset: "A1" does not join an old section with the key A.
    deliver(keyed("A1 C1"));
    EXPECT_EQ(rowCounts(), QList({1, 1}));
}

// The index in the table is the number of the section view type. Type 0 has no header view, only a
// gap of half a point; the others show the section's key as their model. The second section has no
// key and gets no header height with any of them.
TEST_F(SectionProxy, ShowsTheHeadersOfItsKind) {
    deliver(keyed("A1 -1"));
    const std::pair<double, QString> kinds[] = {
        {0.5, ""}, {29, "SectionLeftView"}, {26, "SectionTimeView"}, {35, "SectionForBarMemberListView"}};
    for (int kind = 0; kind < 4; kind++) {
        proxy->setSectionViewType(ZQ50TableViewWithSectionProxy::SectionViewType(kind));
        // Lays the table out after the change of type, so that the header view asked for next is
        // the new one.
        table->layoutIfNeeded();
        const UIView* header = table->headerViewForSection(0);
        EXPECT_EQ(table->rectForHeaderInSection(0).height(), kinds[kind].first);
        EXPECT_EQ(header ? header->className() : "", kinds[kind].second);
        EXPECT_TRUE(!header || header->valueForKey("model") == "A");
        EXPECT_EQ(table->rectForHeaderInSection(1).height(), 0);
    }
}

// Rows belong to sections by their neighbours, so the four edits are refused with one logged line
// each. Giving a row a new model leaves the number of rows as it was and is allowed.
TEST_F(SectionProxy, RefusesToEditRowsButReloadsThem) {
    expectError("changes only by its source");
    deliver(keyed("A1 A2 B1"));
    proxy->deleteViewModelAtIndexPath({1, 0});
    proxy->insertViewModel(row("x"), {1, 0});
    proxy->replaceViewModel(row("x"), {1, 0});
    proxy->moveViewModel(proxy->cellViewModels[0], {0, 1});
    EXPECT_EQ(timesLogged(""), 4);
    proxy->reloadCellAtIndexPath({1, 0}, "B2");
    EXPECT_EQ(shown(), "A1 A2 B2");
    EXPECT_EQ(proxy->cellViewModels.size(), 3);
}
