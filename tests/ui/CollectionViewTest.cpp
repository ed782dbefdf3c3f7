/*
 * Shows up to 1000 numbered items in a collection view and checks which cells exist, where they
 * stand and what they say. The shelf is both data source and delegate: a test changes its sections
 * first, then tells the view, and lets a layout or settle() bring in the cells. The text written
 * into a cell is read back by shown(), which ties what is visible to the data.
 */
#include "platform/ui/UICollectionView.h"
#include "tests/ui/Stage.h"

namespace {
class TextItem : public UICollectionViewCell {
public:
    QString text;
};

class Shelf : public Object, public UICollectionViewDataSource, public UICollectionViewDelegate {
public:
    QList<QStringList> sections;
    // Counts new cells only; one that is used again does not raise it.
    int cellsMade = 0;
    NSIndexPaths chosen;

    int numberOfSectionsInCollectionView(UICollectionView*) override { return sections.size(); }
    int numberOfItemsInSection(UICollectionView*, int section) override { return sections[section].size(); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView* view, const NSIndexPath& path) override {
        // The cell may have shown another item before, so its text is set each time. The cast
        // holds because "book" is registered with a maker of TextItem.
        Ref<UICollectionViewCell> cell = view->dequeueReusableCell("book");
        static_cast<TextItem*>(cell.get())->text = sections[path.section][path.item()];
        return cell;
    }
    Ref<UICollectionReusableView> viewForSupplementaryElement(UICollectionView* view, UICollectionElementKind,
                                                              const NSIndexPath&) override {
        return view->dequeueReusableSupplementaryView("header");
    }
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override { chosen << path; }
};

class CollectionView : public Stage {
protected:
    CollectionView() {
        layout->setItemSize({84, 165});
        layout->setMinimumInteritemSpacing(0);
        layout->setSectionInset(makeInsets(20, 15, 20, 15));
        view = make<UICollectionView>(QRectF(), layout);
        view->registerCell("book", [this]() -> Ref<UIView> {
            shelf->cellsMade++;
            return make<TextItem>();
        });
        view->registerClass<UICollectionReusableView>("header");
        view->setDelegate(shelf);
        view->setDataSource(shelf);
        shelf->sections = {items(1000)};
        put(view, {0, 0, 375, 500});
    }
    static QStringList items(int count) {
        QStringList names;
        for (int number = 0; number < count; number++)
            names << QString::number(number);
        return names;
    }
    // Also checks that each visible cell belongs to the view, is fully opaque and stands where the
    // layout wants it. After an update, this shows that no cell was left halfway through its
    // animation.
    QStringList shown() const {
        QStringList texts;
        for (UICollectionViewCell* cell : view->visibleCells()) {
            const NSIndexPath path = view->indexPathForCell(cell);
            EXPECT_EQ(cell->superview(), view.get());
            EXPECT_EQ(cell->alpha(), 1);
            EXPECT_EQ(cell->frame(), layout->layoutAttributesForItem(path).frame);
            texts << static_cast<TextItem*>(cell)->text;
        }
        return texts;
    }

    Ref<Shelf> shelf = make<Shelf>();
    Ref<UICollectionViewFlowLayout> layout = make<UICollectionViewFlowLayout>();
    Ref<UICollectionView> view;
};
}

// Four columns in 345 points, as wide apart as there is room.
TEST_F(CollectionView, FillsLinesAndKeepsColumns) {
    // Lines start at 20, 195 and 370, and the next one at 545 is below the view's 500 points:
    // three lines of four.
    EXPECT_EQ(shown(), items(12));
    EXPECT_EQ(view->cellForItem({0, 0})->frame(), QRectF(15, 20, 84, 165));
    // Four items take 336 of the 345 points, and the 9 that remain make three gaps of 3. The
    // columns stand at 15, 102, 189 and 276.
    EXPECT_EQ(view->cellForItem({0, 3})->frame(), QRectF(276, 20, 84, 165));
    EXPECT_EQ(view->cellForItem({0, 4})->frame(), QRectF(15, 195, 84, 165));
    // 250 lines of 165 with 10 between them, without the gap after the last one, and 20 above and
    // below.
    EXPECT_EQ(view->contentSize(), QSizeF(375, 20 + 250 * 175 - 10 + 20));
    shelf->sections = {items(2)};
    view->reloadData();
    window->layoutIfNeeded();
    // A line that is not full keeps the gap of 3; its items are not spread over the width.
    EXPECT_EQ(view->cellForItem({0, 1})->x(), 102);
}

TEST_F(CollectionView, HasCellsOnlyForItemsInSight) {
    for (double y = 0; y < 20000; y += 50) {
        view->setContentOffset({0, y});
        window->layoutIfNeeded();
    }
    // At most four lines of four are in sight at once, so 16 cells are needed and a few may be
    // spare, although the loop passes more than 100 lines.
    EXPECT_LE(shelf->cellsMade, 20);
    view->scrollToItem({0, 999}, UICollectionView::ScrollStart, false);
    window->layoutIfNeeded();
    EXPECT_EQ(shown().last(), "999");
}

TEST_F(CollectionView, ScrollsSidewaysPageByPage) {
    layout->setScrollDirection(UICollectionViewFlowLayout::Horizontal);
    // Items as large as the view, without insets or spacing, make each item a page: 1000 times 375
    // is the width.
    layout->setItemSize({375, 500});
    layout->setSectionInset({});
    layout->setMinimumLineSpacing(0);
    view->setPagingEnabled(true);
    window->layoutIfNeeded();
    EXPECT_EQ(view->contentSize(), QSizeF(375000, 500));
    // The finger moves 100 points, less than half a page, and the view still goes on by exactly
    // one.
    Finger::flick({300, 250}, {200, 250});
    UIScreen::mainScreen().settle();
    EXPECT_EQ(shown(), QStringList{"1"});
}

TEST_F(CollectionView, PutsHeadersAboveSections) {
    layout->setHeaderReferenceSize({0, 40});
    shelf->sections = {{"a"}, {"b"}};
    view->reloadData();
    window->layoutIfNeeded();
    EXPECT_EQ(view->cellForItem({0, 0})->y(), 60);
    // The first section ends at 60 + 165 + 20; the second adds its header of 40 and its upper
    // inset of 20 before the cell.
    EXPECT_EQ(view->cellForItem({1, 0})->y(), 60 + 165 + 20 + 60);
    // Two headers and two cells.
    EXPECT_EQ(view->subviews().size(), 4);
}

TEST_F(CollectionView, ChoosesTheItemThatIsTapped) {
    // The second item reaches from 102 to 186, so it is the one that is hit; the first ends at 99,
    // which leaves 100 in the gap.
    Finger::tap({140, 100});
    EXPECT_EQ(shelf->chosen, NSIndexPaths{NSIndexPath(0, 1)});
    EXPECT_TRUE(view->cellForItem({0, 1})->isSelected());
    EXPECT_EQ(view->indexPathForItemAtPoint({100, 100}), NSIndexPath()); // between two items
}

TEST_F(CollectionView, FollowsChangesOfItsData) {
    // A reference, so the edits below change the shelf itself; the view is told only after them.
    QStringList& books = shelf->sections[0];
    books.removeAt(1);
    view->deleteItems({{0, 1}});
    UIScreen::mainScreen().settle();
    EXPECT_EQ(shown(), books.mid(0, 12));

    books.insert(0, "neu");
    // The list is changed step by step, so the book counts as 6 here, after the insertion. The
    // view is told 5, its place before the batch, and 2, its place afterwards.
    books.move(6, 2);
    bool isDone = false;
    view->performBatchUpdates(
        [this] {
            view->insertItems({{0, 0}});
            view->moveItem({0, 5}, {0, 2});
        },
        [&](bool) { isDone = true; });
    UIScreen::mainScreen().settle();
    EXPECT_TRUE(isDone);
    EXPECT_EQ(shown(), books.mid(0, 12));
    // No cell that went out of sight in the update is left behind.
    EXPECT_EQ(view->subviews().size(), 12);
}

// A layout of one's own: items on a diagonal, twice as large.
TEST_F(CollectionView, TakesAnyLayout) {
    class Diagonal : public UICollectionViewLayout {
    public:
        QSizeF collectionViewContentSize() const override { return {1000, 1000}; }
        QList<Attributes> layoutAttributesForElementsInRect(const QRectF& rect) const override {
            QList<Attributes> found;
            for (int item = 0; item < 10; item++) {
                const Attributes attributes = layoutAttributesForItem({0, item});
                // Compares the frames before they are enlarged: in a view of 375 by 500, items 0
                // to 3 are found, while item 4 begins at 400.
                if (attributes.frame.intersects(rect)) found << attributes;
            }
            return found;
        }
        Attributes layoutAttributesForItem(const NSIndexPath& path) const override {
            const QRectF frame(path.item() * 100, path.item() * 100, 100, 100);
            return {path, UICollectionElementKind::Cell, frame, QTransform::fromScale(2, 2), 0.5};
        }
    };
    view->setCollectionViewLayout(make<Diagonal>());
    window->layoutIfNeeded();
    EXPECT_EQ(view->visibleCells().size(), 4);
    // Item 1 lies at 100 to 200 and is doubled about its centre at 150, so it covers 50 to 250.
    EXPECT_EQ(view->cellForItem({0, 1})->frame(), QRectF(50, 50, 200, 200));
    EXPECT_EQ(view->cellForItem({0, 1})->alpha(), 0.5);
}
