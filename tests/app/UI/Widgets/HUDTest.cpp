/*
 * Shows messages, waits and tips over a host view and counts its subviews to see which of them
 * remain. A new one takes the place of the one before on the same view, though tips follow rules
 * of their own. The tests also cover touches, nested waits, calls from other threads and the
 * choice of window.
 */
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/ui/UIControl.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

#include <thread>

class HUD : public AppTest {
protected:
    // The host is as large as the window, so a tap in the middle meets both the message and
    // whatever lies under it.
    HUD() : host(put(make<UIView>(), {0, 0, 375, 667})) {}

    int count() const { return host->subviews().size(); }

    UIView* host;
};

TEST_F(HUD, ShowsOneResultAtATimeAndTakesNoTouches) {
    int taps = 0;
    const auto button = make<UIControl>(QRectF(0, 0, 375, 667));
    button->addTarget(
        button.get(), [&] { taps++; }, UIControl::TouchUpInside);
    host->addSubview(button);
    ZQHUD::alertWithMessage("一", host);
    const auto second = ZQHUD::alertWithTitle("标题", "二", host);
    // The button and one message: the second result has replaced the first.
    EXPECT_EQ(count(), 2);
    Finger::tap({187, 333});
    EXPECT_EQ(taps, 1);
    // A wait removes the result and, unlike it, blocks touches: the next tap does not reach the
    // button and the count stays at 1.
    ZQHUD::loadinginView(host);
    EXPECT_FALSE(second->superview());
    Finger::tap({187, 333});
    EXPECT_EQ(taps, 1);
    ZQHUD::hideHUDInView(host, false);
    EXPECT_EQ(count(), 1);
    // Hiding when nothing is shown has to be harmless.
    ZQHUD::hideHUDInView(host, false);
}

TEST_F(HUD, AResultOnAPageThatHasBeenLeftTakesNoOtherAway) {
    const auto seen = ZQHUD::alertWithMessage("今天你的任务", host);
    // This view is in no window, so its message must not remove the one that the user can see.
    const auto left = make<UIView>(QRectF(0, 0, 375, 667));
    ZQHUD::alertWithMessage("设置成功", left.get());
    EXPECT_TRUE(seen->superview());
}

TEST_F(HUD, TipsTakeThePlaceOfAnythingAndGoByThemselves) {
    ZQHUD::tipWithMessage("", host);
    EXPECT_EQ(count(), 0);
    ZQHUD::loadinginView(host);
    // The five characters go into the main label; the six of the later tip go into the details
    // label.
    ZQHUD::tipWithMessage("五个汉字短", host); // a short one
    ASSERT_EQ(count(), 1);
    const auto tip = ProgressHUD::latestIn(host);
    EXPECT_EQ(tip->label()->text(), "五个汉字短");
    ZQHUD::hideHUDInView(host, false); // not for tips
    // The text "dropped" leaves the tip on show untouched, while the longer Chinese one takes its
    // place.
    ZQHUD::tipWithMessage("dropped", host);
    EXPECT_EQ(ProgressHUD::latestIn(host), tip);
    ZQHUD::tipWithMessage("六个汉字是长的", host);
    EXPECT_EQ(ProgressHUD::latestIn(host)->detailsLabel()->text(), "六个汉字是长的");
    EXPECT_EQ(count(), 1);
    EXPECT_TRUE(waitUntil([&] { return count() == 0; }));
}

TEST_F(HUD, OfTwoWaitsOverEachOtherOnlyTheOuterShowsItsSign) {
    const auto page = make<UIView>(QRectF(0, 64, 375, 603));
    host->addSubview(page);
    // Both waits are there, but only the outer one shows its panel. Hiding the outer one gives the
    // inner one its panel back.
    const auto inner = ZQHUD::loadinginView(page.get()), outer = ZQHUD::loadinginView(host);
    EXPECT_TRUE(inner->panel()->isHidden());
    EXPECT_FALSE(outer->panel()->isHidden());
    outer->hide(false);
    EXPECT_FALSE(inner->panel()->isHidden());
}

TEST_F(HUD, IsShownFromAnyThreadWithoutWaiting) {
    // Off the main thread the call returns null and the message appears later. The main thread is
    // blocked in join meanwhile, so a call that waited for it would hang here.
    std::thread([this] { EXPECT_FALSE(ZQHUD::alertWithMessage("完成", host)); }).join();
    EXPECT_TRUE(waitUntil([&] { return count() == 1; }));
    std::thread([this] { ZQHUD::hideHUDInView(host, false); }).join();
    EXPECT_TRUE(waitUntil([&] { return count() == 0; }));
}

TEST_F(HUD, CoversTheFrontmostPlainWindow) {
    const auto above = make<UIWindow>();
    // A window at alert level lies in front but is not plain, so the one below it is chosen.
    above->setWindowLevel(windowLevelAlert);
    above->setHidden(false);
    EXPECT_EQ(ZQHUD::topWindow(), window());
}
