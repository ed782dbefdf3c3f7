/*
 * Tests movements by their end states: a pull that refreshes, bubbles, races, rotations, fades and
 * endless animations. waitUntil is used where an animation has to finish in its own time, and
 * settle or pass where the test moves on. What matters as much as the final position is what is
 * left behind, such as layers, callbacks and the views themselves.
 */
#include "app/ZQ50UI/Motion/InvisibleRefresh.h"
#include "app/ZQ50UI/Motion/ZQBubbleButton.h"
#include "app/ZQFramework/Spare/UIView/Animation.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

using Motion = AppTest;

TEST_F(Motion, APullOfFiftyPointsRefreshesWhenTheFingerLifts) {
    auto* list = put(make<UIScrollView>(), {0, 0, 375, 600});
    list->alwaysBounceVertical = true;
    list->setContentInset(makeInsets(64, 0, 0, 0));
    auto* indicator = put(make<UIActivityIndicatorView>(), {0, 0, 20, 20});
    setLoadingIndicator(list, indicator);
    QStringList heard;
    addInvisibleRefreshWithCallback(list, [&] { heard << "replaced"; });
    addInvisibleRefreshWithTarget(list, list, [&] { heard << "target"; });
    invisibleRefreshComponent(list)->refreshingBlock = [&] { heard << "block"; };
    // The top inset of 64 makes -64 the resting offset, so a pull of 50 is offset -114. The finger
    // starts the drag, and the offset is then set directly to make the distance exact.
    const auto pull = [&](double distance) {
        Finger finger;
        finger.press({100, 200});
        finger.moveTo({100, 230});
        finger.moveTo({100, 260});
        list->setContentOffset({0, -64 - distance});
        EXPECT_FALSE(indicator->isHidden());
        finger.lift();
        settle();
    };
    pull(49);
    EXPECT_FALSE(isInvisibleRefreshing(list));
    EXPECT_TRUE(indicator->isHidden());
    pull(50);
    pull(80);
    // The pull of 49 is too short and the one of 80 comes while a refresh is still running, so
    // only the pull of 50 is heard. "replaced" is missing because the later target took the
    // callback's place.
    EXPECT_EQ(heard, QStringList({"block", "target"}));
    EXPECT_TRUE(indicator->isAnimating());
    invisibleRefreshComponent(list)->endRefreshing();
    EXPECT_FALSE(indicator->isAnimating());
}

TEST_F(Motion, BubblesLandAndAreUsedAgain) {
    auto* button = put(make<ZQBubbleButton>(), {100, 300, 40, 40});
    const auto& layers = button->layer()->sublayers();
    const qsizetype own = layers.size();
    button->generateBubbleInRandom();
    // No bubble has been made yet, so a random one has nothing to start from and no layer is
    // added.
    EXPECT_EQ(layers.size(), own);
    button->generateBubbleWithImage(UIImage::imageNamed("star_full"));
    const CALayer* bubble = layers.last().get();
    EXPECT_TRUE(waitUntil([&] { return layers.size() == own; }));
    button->generateBubbleInRandom();
    // The landed bubble's layer left the button but was kept, and the next bubble takes the same
    // one.
    EXPECT_EQ(layers.last().get(), bubble);
}

TEST_F(Motion, MovementsEndWhereTheyShould) {
    UIView* view = put(make<UIView>(), {100, 100, 20, 20});
    int reports = 0;
    raceTo(view, {200, 100.5}, true, view, [&] { reports++; });
    // The view goes 10 points past its target of 200 at first, then comes back and reports once.
    EXPECT_EQ(view->origin(), QPointF(210, 100.5));
    EXPECT_TRUE(waitUntil([&] { return reports == 1; }));
    EXPECT_EQ(view->origin(), QPointF(200, 100.5));
    rotate(view, 90, 0.1);
    rotate(view, 90, 0.1);
    // The second turn starts before the first has ended, and the two still add up to 180 degrees.
    EXPECT_EQ(view->transform(), QTransform().rotate(180));

    const auto drop = make<UIView>();
    drop->setAlpha(0.5);
    addSubviewWithFadeAnimation(view, drop);
    drainAway(drop.get(), 1);
    EXPECT_TRUE(waitUntil([&] { return !drop->superview(); }));
    // The fade starts from the view's own alpha of 0.5, giving about 0.33. The view can still be
    // read after its removal because drop holds it.
    EXPECT_NEAR(drop->alpha(), 0.5 * 0.667, 0.001);
}

TEST_F(Motion, EndlessMovementsEndWithTheirView) {
    // These pointers become null when their objects are destroyed, so they show whether an endless
    // animation keeps a removed view alive.
    const QPointer<UIView> view = put(make<UIView>(), {100, 100, 20, 20});
    const QPointer<CALayer> layer = view->layer();
    spinClockwise(view, 1);
    pulse(view, 1, true);
    pass(3);
    EXPECT_TRUE(layer->isAnimating());
    view->removeFromSuperview();
    settle();
    EXPECT_FALSE(view || layer);
}
