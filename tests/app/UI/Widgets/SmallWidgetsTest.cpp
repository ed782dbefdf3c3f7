/*
 * Checks who receives a touch: a recognizer that depends on direction, a view that lets touches
 * pass, and a cell that accepts them outside its bounds. The first two tests send Finger events
 * through the window, the last one asks hitTest directly.
 */
#include "app/ZQ50UI/Widgets/SmallWidgets.h"

#include "app/ZQ50UI/Widgets/PanDirectionGestureRecognizer.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

using SmallWidgets = AppTest;

TEST_F(SmallWidgets, PanOnlyWhenTheFirstMoveIsSteep) {
    bool began = false;
    put(make<UIView>(), window()->bounds())
        ->addGestureRecognizer(
            make<PanDirectionGestureRecognizer>(window(), [&](UIGestureRecognizer&) { began = true; }));
    // The first move decides. (10, 20) goes further down than sideways and begins a pan, (20, 10)
    // doesn't. Upward moves count as well.
    const std::pair<QPointF, bool> moves[] = {
        {{10, 20}, true}, {{20, 10}, false}, {{0, -20}, true}, {{20, 0}, false}};
    for (const auto& [move, begins] : moves) {
        began = false;
        Finger finger;
        finger.press({100, 100});
        finger.moveTo(QPointF(100, 100) + move);
        // This long way straight down comes too late to begin a pan that the first move has ruled
        // out.
        finger.moveTo({100, 300});
        finger.lift();
        EXPECT_EQ(began, begins) << move.x() << ", " << move.y();
    }
}

TEST_F(SmallWidgets, LetTouchesThroughBesideTheirControls) {
    auto* below = put(make<ZQCheckBox>(), {0, 100, 200, 30});
    // It covers the whole window and is added after the lower box, so that box can be checked only
    // if the touch passes through.
    auto* cover = put(make<ZQNoResponseView>(), window()->bounds());
    const auto above = make<ZQCheckBox>(QRectF(0, 200, 200, 30));
    cover->addSubview(above);
    Finger::tap(below);
    Finger::tap(above.get());
    EXPECT_TRUE(below->isChecked() && above->isChecked());
}

TEST_F(SmallWidgets, TakeTouchesThatReachOutOfTheFirstCell) {
    auto* cell = put(make<FirstCell>(), {0, 100, 375, 44});
    const auto avatar = make<UIView>(QRectF(10, -30, 60, 60));
    cell->contentView()->addSubview(avatar);
    // The point lies 20 above the cell but inside the avatar, which reaches from -30 to 30. At x =
    // 200 there is no avatar, so the cell takes nothing.
    EXPECT_EQ(cell->hitTest({20, -20}), avatar.get());
    EXPECT_FALSE(cell->hitTest({200, -20}));
}
