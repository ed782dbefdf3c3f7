/*
 * Sets layout parameters on a container and its children, runs a layout pass and compares the
 * frames. The container's mode decides how children are placed: in a line by weight and gravity,
 * or relative to one another. The box measures 320 by 120 with a padding of 10, which leaves 300
 * by 100 from the point 10, 10.
 */
#include "app/ZQ50UI/Layout/LayoutParams.h"

#include <gtest/gtest.h>

struct OwnLayout : testing::Test {
    const Ref<UIView> box = make<UIView>(QRectF(0, 0, 320, 120));
    // Refers to the parameters of the box, so the box has to be declared before it.
    LayoutParams& container = layoutParams(box);

    OwnLayout() {
        UIViewHacker::install();
        container.padding = makeInsets(10, 10, 10, 10);
    }

    // Sets the parameters before the view joins the box, so that the first layout already sees
    // them.
    UIView* add(const LayoutParams& params, const QRectF& frame = {0, 0, 40, 20}) {
        const auto view = make<UIView>(frame);
        layoutParams(view) = params;
        box->addSubview(view);
        return view.get();
    }

    QRectF placed(const UIView* view) {
        // Changing a parameter alone need not cause a layout, so one is asked for each time.
        box->setNeedsLayout();
        box->layoutIfNeeded();
        return view->frame();
    }
};

TEST_F(OwnLayout, ItemsShareTheFreeRoomByWeight) {
    container.layoutMode = LayoutParams::Linear;
    container.linearItemSpace = 5;
    const UIView* one = add({.widthFillMode = 1, .linearItem = true});
    const UIView* bystander = add({}, {1, 2, 3, 4});
    // A hidden item takes neither room nor a gap.
    add({.linearItem = true})->setHidden(true);
    add({.margin = makeInsets(0, 4, 0, 6), .linearItem = true});
    const UIView* two = add({.widthFillMode = 1, .heightFillMode = 1, .linearItem = true, .layoutWeight = 2});
    // Two gaps of 5 and the fixed item with its margins, 40 + 4 + 6, leave 240 of the 300 points.
    // Weights 1 and 2 split them into 80 and 160. The last item starts at 10 + 80 + 5 + 50 + 5 =
    // 150.
    EXPECT_EQ(placed(one), QRectF(10, 10, 80, 20));
    EXPECT_EQ(placed(two), QRectF(150, 10, 160, 100));
    EXPECT_EQ(placed(bystander), QRectF(1, 2, 3, 4));
}

TEST_F(OwnLayout, GravityBelongsToTheAxis) {
    container.layoutMode = LayoutParams::Linear;
    container.linearDirection = LayoutParams::Vertical;
    add({.linearItem = true});
    const UIView* second = add({.linearItem = true});
    // The high digit places items across and the low digit down: 0x12 means left and centred in
    // height. The two items are 40 high together, so centred they start at 40 and the second lies
    // at 60. With 0 they go to the right and bottom.
    for (const auto& [gravity, origin] :
         {std::pair{0x11, QPointF(10, 30)}, {0x22, {140, 60}}, {0, {270, 90}}, {0x12, {10, 60}}}) {
        container.linearGravity = gravity;
        EXPECT_EQ(placed(second).topLeft(), origin) << gravity;
    }
}

TEST_F(OwnLayout, AlignmentsAgainstASiblingThatComesLater) {
    container.layoutMode = LayoutParams::Relative;
    UIView* view = add({.alignOffset = QPointF(2, 0)});
    layoutParams(view).reference = add({.alignOffset = QPointF(100, 0)}, {0, 0, 60, 20});
    // The sibling covers 110 to 170 and the view is 40 wide with an offset of 2. So 0 aligns the
    // left edges at 112, 1 starts at the sibling's right edge, 5 centres one on the other at 122
    // and 6 ends at its left edge. 9 ignores the sibling and starts at the padding.
    const double lefts[] = {112, 172, 142, 92, 152, 122, 72, 132, 102, 12};
    for (int alignment = 0; alignment < 10; alignment++) {
        layoutParams(view).alignX = alignment;
        EXPECT_EQ(placed(view).x(), lefts[alignment]) << alignment;
    }
    // The width now fills the room that the alignment leaves. For 4 the centre is 172, and the
    // nearer limit, 310, is 138 away, so the width is twice that, 276.
    layoutParams(view).widthFillMode = LayoutParams::Fill;
    for (const auto& [alignment, frame] :
         {std::pair{1, QRectF(172, 10, 138, 20)}, {6, {10, 10, 102, 20}}, {4, {34, 10, 276, 20}}}) {
        layoutParams(view).alignX = alignment;
        EXPECT_EQ(placed(view), frame) << alignment;
    }
}

TEST_F(OwnLayout, NothingWandersAndCirclesEnd) {
    container.layoutMode = LayoutParams::Relative;
    const auto stranger = make<UIView>(QRectF(50, 50, 9, 9));
    // The reference is no sibling, so the view falls back on its own frame plus the padding: 5 +
    // 10 and 6 + 10. Repeated passes must not add the padding again, and the reference is cleared.
    UIView* view = add({.reference = stranger.get()}, {5, 6, 40, 20});
    UIView* other = add({});
    // Two views that refer to each other; the layout has to finish all the same.
    layoutParams(other).reference = add({.reference = other});
    for (int pass = 0; pass < 3; pass++)
        EXPECT_EQ(placed(view), QRectF(15, 16, 40, 20));
    EXPECT_FALSE(layoutParams(view).reference);
}
