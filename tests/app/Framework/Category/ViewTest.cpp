/*
 * Checks helpers around views: rounded corners, layout chains, widened touch areas, walks through
 * subviews and tinted images, then list access and the tap lock. The view tests use the
 * application fixture, with put() placing a view at a given frame and Finger sending taps at
 * points of the window; the list and lock tests need neither. Pictures come out with two pixels to
 * a point, so pixel positions are twice the view's own.
 */
#include "app/ZQFramework/Category/NSArraySafe.h"
#include "app/ZQFramework/Category/UILock.h"
#include "app/ZQFramework/Category/UIView/CaptureImage.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Category/UIView/Inspectable.h"
#include "app/ZQFramework/Spare/NSArraySafe.h"
#include "app/ZQFramework/Spare/UIImage/ZQ.h"
#include "app/ZQFramework/Spare/UIView/UIViewLayout.h"
#include "app/ZQFramework/Spare/UIView/Vistor.h"
#include "app/ZQFramework/Spare/UIView/ZDUtility.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

using ViewCategories = AppTest;

TEST_F(ViewCategories, RoundSingleCorners) {
    const auto view = make<UIView>(QRectF(0, 0, 100, 50));
    view->setBackgroundColor(Qt::red);
    setCornerTopLeftRadius(view.get(), 10);
    setCornerBottomRightRadius(view.get(), 20);
    // The 100 by 50 view gives 200 by 100 pixels. Setting the second corner must keep the first:
    // both are cut, while the two corners that weren't set stay red.
    const QImage picture = captureImage(view.get()).pixels();
    EXPECT_EQ(picture.pixelColor(1, 1).alpha(), 0);
    EXPECT_EQ(picture.pixelColor(198, 1), Qt::red);
    EXPECT_EQ(picture.pixelColor(1, 98), Qt::red);
    EXPECT_EQ(picture.pixelColor(196, 96).alpha(), 0);
    EXPECT_EQ(picture.pixelColor(100, 50), Qt::red);
}

TEST_F(ViewCategories, TakeWhatAChainSaidBefore) {
    const auto outer = put(make<UIView>(), {0, 0, 200, 100});
    const auto inner = make<UIView>();
    outer->addSubview(inner);
    layout_left(inner.get()).equalTo(layout_left(outer)).constant(10).install();
    // The first constraint is switched off so that its 10 doesn't conflict with the 20 that
    // follows.
    layout_left(inner.get()).lastConstraint()->setActive(false);
    // This chain names no partner. It takes over the equalTo of the chain before it, so the view
    // lands 20 from the left of outer, and both constraints stay on record.
    layout_left(inner.get()).constant(20).install();
    layout_top(inner.get()).equalTo(layout_top(outer)).install();
    layout_width(inner.get()).constant(75).install();
    layout_height(inner.get()).equalTo(layout_height(outer)).mul(0.5).install();
    outer->layoutIfNeeded();
    EXPECT_EQ(inner->frame(), QRectF(20, 0, 75, 50));
    EXPECT_EQ(layout_left(inner.get()).constraints().size(), 2);
}

TEST_F(ViewCategories, SendTapsAlsoFromBesideAView) {
    const auto button = put(make<UIView>(), {100, 100, 20, 20});
    // The distances are given as positive numbers but kept as negative insets, which widen the
    // area outwards.
    setTouchExtendInset(button, makeInsets(10, 10, 10, 10));
    EXPECT_EQ(touchExtendInset(button).left(), -10);
    int taps = 0;
    tapGestureSignal(button).subscribe(button, [&](UITapGestureRecognizer*) { taps++; });
    // The button covers 100 to 120 and reaches from 90 to 130 with its extension. (92, 125) is
    // inside that, while x = 88 is not.
    Finger::tap({92, 125});
    EXPECT_EQ(taps, 1);
    Finger::tap({88, 100});
    EXPECT_EQ(taps, 1);
}

TEST_F(ViewCategories, VisitViewsWithTheirDepth) {
    const auto root = make<UIView>();
    root->addSubview(make<UIView>());
    root->addSubview(make<UIView>());
    root->subviews()[0]->addSubview(make<UIView>());
    QList<int> levels;
    visit(root.get(), [&](UIView*, int level) { levels << level; });
    // A view's children are visited before its next sibling, so the grandchild at level 2 comes
    // between the two children at level 1.
    EXPECT_EQ(levels, (QList<int>{0, 1, 2, 1}));
}

TEST_F(ViewCategories, TintAnImagesShape) {
    const UIImage shape =
        UIImage::draw({10, 10}, [](QPainter& painter) { painter.fillRect(0, 0, 5, 10, Qt::green); });
    const QImage tinted = imageWithTintColor(shape, Qt::red).pixels();
    // Only the shape's coverage counts, not its green. The 5 filled points are 10 pixels wide, so
    // x = 4 is tinted and x = 15 stays empty.
    EXPECT_EQ(tinted.pixelColor(4, 4), Qt::red);
    EXPECT_EQ(tinted.pixelColor(15, 4).alpha(), 0);
}

TEST(Lists, AnswerNothingWhereTheyHaveNothing) {
    const QList<QString> list{"a", "b", "c"};
    EXPECT_EQ(at_s(list, 1), "b");
    // at_s_r counts from the end, so 0 is the last element.
    EXPECT_EQ(at_s_r(list, 0), "c");
    // One before the start and one past the end both give a null string instead of failing.
    for (const int index : {-1, 3}) {
        EXPECT_TRUE(at_s(list, index).isNull());
        EXPECT_TRUE(at_s_r(list, index).isNull());
    }
    const auto texts = collect(list, [](const QString& text, qsizetype index, bool& stop) {
        // stop is looked at after the result has been taken: "b" at index 1 still gets in, and "c"
        // is never visited.
        stop = index == 1;
        return text + '!';
    });
    EXPECT_EQ(join(texts, ","), "a!,b!");
    EXPECT_EQ(join(QList<int>{1, 2, 3}, ","), "1,2,3");
}

TEST(TapThrottle, RefusesASecondTap) {
    EXPECT_TRUE(UILock::pass());
    // The second call follows at once and is refused because of what the first one left behind;
    // the lock has no object of its own, so that state is shared by its callers.
    EXPECT_FALSE(UILock::pass());
}
