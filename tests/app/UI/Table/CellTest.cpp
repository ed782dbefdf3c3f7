/*
 * Checks cells and stretching headers one by one, without a proxy or a page around them. The cells
 * are put on the window where they need a layout or touches, and then set up through the
 * properties under test. The headers share a fixture that ties a picture's height to the scrolling
 * of a list, so each test has only to scroll and read the height.
 */
#include "app/ZQ50UI/Table/ZQ50SwipeTableViewCell.h"
#include "app/ZQ50UI/Table/ZQ50TableViewHeaderCell.h"
#include "app/ZQ50UI/Widgets/ZQ50ExpandableHeaderView.h"
#include "app/ZQFramework/Business/ZQBusiness.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

using BoundCells = AppTest;

TEST_F(BoundCells, DrawTheirSeparatorOnceItHasAColour) {
    auto* cell = put(make<ZQ50TableViewCell>(), {0, 0, 375, 44});
    cell->setSep_visible(true);
    cell->setSep_insets("20,10");
    // Visible has been asked for, but without a colour there is nothing to draw yet.
    EXPECT_TRUE(cell->sep_view()->isHidden());
    cell->setSep_color(Qt::red);
    cell->layoutIfNeeded();
    EXPECT_FALSE(cell->sep_view()->isHidden());
    // The insets are left and right: it starts at 20 and is 375 - 20 - 10 = 345 wide. Half a point
    // high at the bottom of 44 gives 43.5.
    EXPECT_EQ(cell->sep_view()->frame(), QRectF(20, 43.5, 345, 0.5));
    cell->setSep_visible(false);
    EXPECT_TRUE(cell->sep_view()->isHidden());
}

TEST_F(BoundCells, KeepWhatTheyShowWithoutAModel) {
    const auto cell = make<ZQ50BindableTableViewCell>();
    const auto label = make<UILabel>();
    label->setText("《{title}》");
    cell->bindViews = {label};
    cell->awakeFromNib();
    cell->setModel(QVariantMap{{"title", "诗经"}});
    // A second model proves that the pattern with its placeholder outlives the first filling.
    cell->setModel(QVariantMap{{"title", "楚辞"}});
    // Neither an empty model nor a null object may clear the label or bring the bare placeholder
    // back.
    cell->setModel({});
    cell->setModel(QVariant::fromValue(Ref<ZQBusiness>()));
    EXPECT_EQ(label->text(), "《楚辞》");
}

TEST_F(BoundCells, OpenOnlyToTheSidesThatTheyAllow) {
    // Both sides get a button below, so only this answer can keep the right one shut.
    struct LeftOnly : ZQ50SwipeTableViewCell {
        bool canOpenRightUtility() override { return false; }
    };
    auto* cell = put(make<LeftOnly>(), {0, 100, 375, 60});
    cell->setLeftUtilityButtons({make<UIButton>()}, 70);
    cell->setRightUtilityButtons({make<UIButton>()}, 70);
    // Dragging to the left would uncover the right side, which is refused; the drag back to the
    // right opens the left side.
    Finger::drag({250, 130}, {100, 130});
    EXPECT_EQ(cell->swipeState(), cell->SwipeClosed);
    Finger::drag({100, 130}, {250, 130});
    EXPECT_EQ(cell->swipeState(), cell->SwipeLeftOpen);
}

class StretchingHeaders : public AppTest {
protected:
    template <typename Header>
    Header* headerWith(const Ref<UIView>& picture) {
        list->setContentSize({375, 2000});
        const auto header = make<Header>();
        header->setFrame({0, 0, 375, 264});
        list->addSubview(header);
        header->layoutFileContainer()->addSubview(picture);
        header->defaultHeight = 200;
        // The comparison with an anchor makes a constraint and compares nothing. The header
        // changes this constraint to stretch the picture, so it and the default height are set
        // before the scroll view is handed over.
        header->imageViewHeightConstraint = picture->heightAnchor() == 200;
        header->imageViewHeightConstraint->setActive(true);
        header->setScrollView(list);
        return header.get();
    }
    // A negative offset is a list pulled down beyond its top: at -50 the picture grows from 200 to
    // 250, while scrolling up leaves it at 200.
    double pictureHeightAt(double offset) {
        list->setContentOffset({0, offset});
        window()->layoutIfNeeded();
        return picture->height();
    }

    UIScrollView* list = put(make<UIScrollView>(), window()->bounds());
    Ref<UIView> picture = make<UIView>();
};

TEST_F(StretchingHeaders, GrowAsARow) {
    auto* header = headerWith<ZQ50TableViewHeaderCell>(picture);
    EXPECT_EQ(pictureHeightAt(-50), 250);
    EXPECT_EQ(pictureHeightAt(50), 200);
    header->removeScrollViewObserver();
    // The height was 200 before the observer went, and now pulling down no longer stretches it.
    EXPECT_EQ(pictureHeightAt(-50), 200);
}

TEST_F(StretchingHeaders, GrowAndBringUpTheBarAsAView) {
    auto* header = headerWith<ZQ50ExpandableHeaderView>(picture);
    const auto bar = make<UIView>();
    header->navigationBarBackgroundView = bar.get();
    EXPECT_EQ(pictureHeightAt(-50), 250);
    // Pulled down, the bar stays invisible; scrolled up by 100, it is halfway there.
    EXPECT_EQ(bar->alpha(), 0);
    EXPECT_EQ(pictureHeightAt(100), 200);
    EXPECT_EQ(bar->alpha(), 0.5);
    header->removeScrollViewObserver();
    EXPECT_EQ(pictureHeightAt(-50), 200);
}
