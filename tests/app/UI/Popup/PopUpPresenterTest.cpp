/*
 * Shows view controllers as popups over a presenter and checks their place, the order of their
 * life, what closes them and which window is key afterwards. A popup is found through its
 * presenter, and a panel can itself present another. Panel writes its appearances into a list, to
 * which callbacks are added as well, so that one comparison gives the whole order. Time is passed
 * by hand where the middle of an animation matters.
 */
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

namespace {
struct Panel : UIViewController {
    QStringList life;
    void viewWillAppear(bool) override { life << "willAppear"; }
    void viewDidAppear(bool) override { life << "didAppear"; }
    void viewWillDisappear(bool) override { life << "willDisappear"; }
    void viewDidDisappear(bool) override { life << "didDisappear"; }
};
}

class PopUps : public AppTest {
protected:
    PopUps() { setPopUpViewSize(panel.get(), {275, 267}); }

    Ref<UIViewController> presenter = make<UIViewController>();
    Ref<Panel> panel = make<Panel>();
};

TEST_F(PopUps, TakeTheirPlace) {
    // Places before the offset, for a panel of 275 by 267 in a window of 375 by 667. Centred means
    // (375 - 275) / 2 = 50 and (667 - 267) / 2 = 200; the far edges are 375 - 275 = 100 and 667 -
    // 267 = 400. Positions 2 and 9 fill the window and ignore the size.
    const std::pair<int, QRectF> places[] = {
        {0, {50, 200, 275, 267}},  {1, {50, 0, 275, 267}},   {2, {0, 0, 375, 667}}, {3, {0, 200, 275, 267}},
        {4, {100, 200, 275, 267}}, {5, {50, 400, 275, 267}}, {9, {0, 0, 375, 667}},
    };
    // Added to every place, also to the full ones: position 0 ends at (51, 202).
    setPopUpOffset(panel.get(), {1, 2});
    for (const auto& [position, frame] : places) {
        setPopUpPosition(panel.get(), PopUpPosition(position));
        // The remainder only varies the animation from round to round; the frame and alpha must be
        // final at once, whichever it is.
        showPopUpViewController(presenter.get(), panel, PopUpAnimation(position % 5));
        EXPECT_EQ(panel->view()->frame(), frame.translated(1, 2)) << position;
        EXPECT_EQ(panel->view()->alpha(), 1);
        dismissPopUpViewController(panel.get());
        // The window has to be gone before the next round shows the same panel again.
        EXPECT_FALSE(popUpWindow(presenter.get()));
    }
}

TEST_F(PopUps, ComeAndGoInOrder) {
    setDismissCallback(panel.get(), [&] { panel->life << "callback"; });
    showPopUpViewController(presenter.get(), panel, PopUpAnimation::FromBottom);
    EXPECT_TRUE(popUpWindow(presenter.get())->isKeyWindow());
    EXPECT_EQ(popUpParentViewController(panel.get()), presenter.get());
    // At 0.1 seconds the panel is still on its way, so didAppear is missing; by 0.4 it has come.
    pass(0.1);
    EXPECT_EQ(panel->life, QStringList{"willAppear"});
    pass(0.3);

    dismissPopUpViewController(presenter.get(), PopUpAnimation::FromBottom, [&] {
        // The completion runs last, when the page's window is already key again.
        EXPECT_TRUE(window()->isKeyWindow());
        panel->life << "completion";
    });
    // Neither a second dismissal nor a new popup may disturb one that is already leaving: the old
    // panel is still found at 0.1 seconds, and nothing is presented at the end.
    dismissPopUpViewController(presenter.get());
    showPopUpViewController(presenter.get(), make<Panel>());
    pass(0.1);
    EXPECT_EQ(popUpViewController(presenter.get()), panel.get());
    pass(0.3);
    // The dismiss callback comes before willDisappear, the completion after didDisappear.
    EXPECT_EQ(panel->life, QStringList({"willAppear", "didAppear", "callback", "willDisappear",
                                        "didDisappear", "completion"}));
    EXPECT_FALSE(popUpViewController(presenter.get()) || panel->parentViewController());
}

TEST_F(PopUps, CloseOnlyWithATouchBesideThemAndOnlyIfAllowed) {
    const auto staysAfterTap = [&](const QPointF& point) {
        // Settled before the touch too, as one made during the appearance would prove nothing
        // about the setting.
        settle();
        Finger::tap(point);
        settle();
        return popUpViewController(presenter.get());
    };
    showPopUpViewController(presenter.get(), panel, PopUpAnimation::Fade, false);
    EXPECT_TRUE(staysAfterTap({10, 100}));
    setDismissWhenTouchBackground(panel.get(), true);
    // Inside the panel, which spans 50 to 325 across and 200 to 467 down, so it stays although
    // closing is now allowed.
    EXPECT_TRUE(staysAfterTap({180, 330}));
    EXPECT_FALSE(staysAfterTap({10, 100}));
}

TEST_F(PopUps, WorkThroughANavigationController) {
    const auto navigation = make<UINavigationController>(panel);
    showPopUpViewController(presenter.get(), navigation);
    // The size was set for the panel, yet the navigation controller around it takes it over.
    EXPECT_EQ(navigation->view()->size(), QSizeF(275, 267));
    setPopUpViewSize(navigation.get(), {175, 67});
    // A new size while showing centres it again: (375 - 175) / 2 = 100 and (667 - 67) / 2 = 300.
    EXPECT_EQ(navigation->view()->frame(), QRectF(100, 300, 175, 67));
    // Dismissing the inner panel takes the whole popup away, not just the page in the navigation.
    dismissPopUpViewWithoutAnimation(panel.get());
    EXPECT_FALSE(popUpViewController(presenter.get()));
}

TEST_F(PopUps, LieOverEachOtherAndGoNewestFirst) {
    const auto second = make<Panel>();
    QStringList order;
    setDismissCallback(panel.get(), [&] { order << "first"; });
    setDismissCallback(second.get(), [&] { order << "second"; });
    showPopUpViewController(presenter.get(), panel);
    // The panel is the presenter this time, so its popup has to lie on a higher level than the one
    // it is in.
    showPopUpViewController(panel.get(), second);
    EXPECT_GT(popUpWindow(panel.get())->windowLevel(), popUpWindow(presenter.get())->windowLevel());
    dismissCurrentShowingPopUpViewControllers();
    EXPECT_EQ(order, QStringList({"second", "first"}));
    EXPECT_TRUE(window()->isKeyWindow());
}

TEST_F(PopUps, GoWithTheirPresenterAndLeaveNewerOnesTheKeyboard) {
    const auto other = make<UIViewController>();
    showPopUpViewController(presenter.get(), panel);
    showPopUpViewController(other.get(), make<Panel>());
    // The presenter goes without dismissing anything. The fixture still holds the panel, so its
    // list can be read afterwards.
    presenter = nullptr;
    Actor::endClosed();
    EXPECT_EQ(panel->life.last(), "didDisappear");
    // The newer popup must not lose the keyboard when the older one beneath it ends.
    EXPECT_TRUE(popUpWindow(other.get())->isKeyWindow());
    dismissPopUpViewWithoutAnimation(other.get()); // the window that was key before it has gone
    EXPECT_TRUE(window()->isKeyWindow());
}
