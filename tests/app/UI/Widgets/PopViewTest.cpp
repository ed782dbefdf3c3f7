/*
 * Shows panels at the bottom or in the middle of the window and follows them until they and the
 * dark cover behind them are gone. Panels come and go with animations, so a test settles before it
 * reads a final frame and uses waitUntil for a removal. The cover is a single shared object, which
 * is why one panel's departure can affect the next.
 */
#include "app/ZQ50UI/Widgets/ZQDarkCoverView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

class PopViews : public AppTest {
protected:
    Ref<UIView> panel = make<UIView>(QRectF(0, 0, 300, 200));
    ZQDarkCoverView& cover = ZQDarkCoverView::sharedZQDarkCoverView();
};

TEST_F(PopViews, SlideUpAndCloseWithATouchBeside) {
    showBottomPopView(window(), panel);
    settle();
    // The panel was 300 wide and is stretched to 375. Its top is 467, so with its height of 200 it
    // ends at 667, the lower edge.
    EXPECT_EQ(panel->frame(), QRectF(0, 467, 375, 200));
    Finger::tap({100, 100});
    EXPECT_TRUE(waitUntil([&] { return !panel->superview() && !cover.superview(); }));
}

TEST_F(PopViews, KeepClearOfTheKeyboardInTheMiddle) {
    const auto field = make<UITextField>(QRectF(0, 0, 100, 30));
    panel->addSubview(field);
    showMiddlePopView(window(), panel);
    // Centred in a height of 667: (667 - 200) / 2 = 233.5. With the keyboard's 258 taken off, (409
    // - 200) / 2 = 104.5.
    EXPECT_EQ(panel->y(), 233.5);
    UIKeyboard::shared().setHeight(258);
    field->becomeFirstResponder();
    EXPECT_EQ(panel->y(), 104.5);
    field->resignFirstResponder();
    EXPECT_TRUE(waitUntil([&] { return panel->y() == 233.5; }));
    // The keyboard is shared, so its height is put back for whatever runs next.
    UIKeyboard::shared().setHeight(0);
    dismissMiddlePopView(window(), panel.get());
}

TEST_F(PopViews, KeepTheSecondHalfOfASlowDoubleClickFromThePage) {
    int clicks = 0;
    const auto below = make<UIButton>();
    below->addTarget(
        below.get(), [&] { ++clicks; }, UIControl::TouchUpInside);
    put(below, {50, 50, 100, 100});
    showMiddlePopView(window(), panel);
    settle();
    Finger::tap({100, 100});
    // The first tap has begun to close the panel. A second one 0.2 later must still be swallowed;
    // after settling, the same point reaches the button.
    AnimationClock::shared().advance(0.2);
    Finger::tap({100, 100});
    EXPECT_EQ(clicks, 0);
    settle();
    Finger::tap({100, 100});
    EXPECT_EQ(clicks, 1);
}

TEST_F(PopViews, TakeThePlaceOfTheOneBefore) {
    showBottomPopView(window(), panel);
    dismissBottomPopView(window(), panel.get()); // still on its way out
    const auto next = make<UIView>(QRectF(0, 0, 300, 100));
    showMiddlePopView(window(), next);
    settle();
    EXPECT_FALSE(panel->superview());
    EXPECT_TRUE(next->superview());
    // The end of the first panel's dismissal must not take away the cover that now serves the
    // second.
    EXPECT_TRUE(cover.superview());
    EXPECT_NEAR(cover.alpha(), 0.4, 1e-6);
    // Hiding keeps both views where they are, so showPopView can bring them back before the real
    // dismissal.
    hidePopView();
    EXPECT_TRUE(next->isHidden() && cover.isHidden());
    showPopView();
    dismissMiddlePopView(window(), next.get());
    EXPECT_TRUE(waitUntil([&] { return !next->superview() && !cover.superview(); }));
}
