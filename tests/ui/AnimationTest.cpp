/*
 * Drives animations by a clock that is advanced by hand, so values halfway can be checked without
 * waiting. A view takes its new value at once, while its layer's shownValue follows the curve
 * until the time is over. Completions are counted to see that they come once, and at the right
 * moment. The clock is shared by the process, so the fixture puts it back after each test.
 */
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {
class AnimationTest : public testing::Test {
protected:
    AnimationTest() {
        clock.setManual(true);
        window->makeKeyAndVisible();
        window->addSubview(view);
    }
    ~AnimationTest() override {
        // Movements without an end would otherwise stay on the layer when the clock is handed
        // back.
        view->layer()->removeAllAnimations();
        clock.setFinishesAtOnce(false);
        clock.setManual(false);
    }
    QPointF shownPosition() const { return view->layer()->shownValue("position").toPointF(); }

    AnimationClock& clock = AnimationClock::shared();
    Ref<UIWindow> window = make<UIWindow>();
    Ref<UIView> view = make<UIView>(QRectF(0, 0, 10, 10));
};
}

TEST_F(AnimationTest, SetsAtOnceAndShowsTheWay) {
    // A completion that reports an unfinished animation adds 100, so 1 means exactly one call,
    // with finished true.
    int completed = 0;
    UIView::animate(
        1, 0, UIView::CurveLinear,
        [&] {
            view->setCenter({105, 5});
        },
        [&](bool finished) { completed += finished ? 1 : 100; });
    EXPECT_EQ(view->center(), QPointF(105, 5));
    // The centre of a 10 by 10 view at the origin is (5, 5). It has 100 points to go in one
    // second, so half a second later it is shown at 55.
    EXPECT_EQ(shownPosition(), QPointF(5, 5));
    clock.advance(0.5);
    EXPECT_NEAR(shownPosition().x(), 55, 0.01);
    // The view's centre is already at this point, yet the touch goes to the window.
    EXPECT_EQ(window->hitTest({105, 5}), window.get()) << "a view on the move takes no touches";
    EXPECT_EQ(completed, 0);
    clock.advance(0.6);
    EXPECT_EQ(shownPosition(), QPointF(105, 5));
    EXPECT_EQ(completed, 1);
}

TEST_F(AnimationTest, ContinuesFromWhatIsOnShow) {
    bool firstFinished = true;
    UIView::animate(
        1, 0, UIView::CurveLinear, [&] { view->setAlpha(0); },
        [&](bool finished) { firstFinished = finished; });
    clock.advance(0.5);
    // Starts at the 0.5 that is on show and not at the 0 that was set; half of the way to 1 is
    // then 0.75. The first animation ends early and reports that it did not finish.
    UIView::animate(1, 0, UIView::CurveLinear, [&] { view->setAlpha(1); });
    EXPECT_NEAR(view->layer()->shownValue("opacity").toDouble(), 0.5, 0.01);
    EXPECT_FALSE(firstFinished);
    clock.advance(0.5);
    EXPECT_NEAR(view->layer()->shownValue("opacity").toDouble(), 0.75, 0.01);
}

TEST_F(AnimationTest, MovesWhatConstraintsMove) {
    const Ref<NSLayoutConstraint> left = view->leftAnchor() == window->leftAnchor();
    left->setActive(true);
    // Gives the view its starting place. A new constant moves nothing until the next layout, so
    // that layout is what has to run inside the animation.
    window->layoutIfNeeded();
    left->setConstant(100);
    UIView::animate(1, 0, UIView::CurveLinear, [&] { window->layoutIfNeeded(); });
    EXPECT_EQ(view->x(), 100);
    clock.advance(0.5);
    // The position is the centre, which is at 55 halfway, 5 more than the view's left edge; the
    // tolerance of 6 covers this.
    EXPECT_NEAR(shownPosition().x(), 50, 6);
}

TEST_F(AnimationTest, EndsAlsoWithoutAChange) {
    int completed = 0;
    // Adds 1 only for a finished animation, so 2 below means that both have ended properly.
    const auto count = [&completed](bool finished) { completed += finished; };
    UIView::animate(
        0.3, [] {}, count);
    UIView::animate(
        0, [&] { view->setAlpha(0.5); }, count);
    EXPECT_EQ(completed, 0) << "never inside the call";
    EXPECT_FALSE(view->layer()->isAnimating());
    // Far less than the 0.3 seconds asked for: an animation that changes nothing does not wait for
    // its duration.
    clock.advance(0.02);
    EXPECT_EQ(completed, 2);
}

TEST_F(AnimationTest, FinishesAtOnceForTests) {
    clock.setFinishesAtOnce(true);
    int turns = 0;
    // Each completion starts the next turn until three are done, so settle() has to follow
    // animations that begin only while it runs.
    std::function<void()> turn = [&] {
        UIView::animate(
            10, [&] { view->setTransform(view->transform() * QTransform().rotate(90)); },
            [&](bool) {
                if (++turns < 3) turn();
            });
    };
    turn();
    EXPECT_TRUE(UIScreen::mainScreen().settle());
    EXPECT_EQ(turns, 3);
}

TEST_F(AnimationTest, SpringsSwingAndSettle) {
    const TimingCurve spring = TimingCurve::spring(0.4, 0);
    double highest = 0;
    // The curve gives the progress, with 1 as the goal. It has to pass the goal by more than a
    // tenth and be back within a hundredth after about a second.
    for (double time = 0; time < 1; time += 0.01)
        highest = std::max(highest, spring.at(time));
    EXPECT_GT(highest, 1.1);
    EXPECT_NEAR(spring.at(0.99), 1, 0.01);
}

TEST_F(AnimationTest, RunsThroughKeyFrames) {
    // The three values are spread evenly over the second: -8 at 0, 8 at 0.5 and 0 at the end. A
    // quarter of a second in, it is halfway between the first two, near 0.
    auto shake = make<CAKeyframeAnimation>("transform.translation.y", QVariantList{-8.0, 8.0, 0.0});
    shake->duration = 1;
    shake->repeatCount = CAAnimation::endless;
    view->layer()->addAnimation(shake, "shake");
    clock.advance(0.25);
    EXPECT_NEAR(view->layer()->shownValue("transform.translation.y").toDouble(), 0, 0.6);
    clock.advance(0.25);
    EXPECT_NEAR(view->layer()->shownValue("transform.translation.y").toDouble(), 8, 0.6);
    EXPECT_TRUE(UIScreen::mainScreen().settle()) << "endless movements keep nobody waiting";
    view->layer()->removeAnimation("shake");
    // Without the animation, the layer shows its own value again.
    EXPECT_EQ(view->layer()->shownValue("transform.translation.y").toDouble(), 0);
}
