/*
 * Shows popovers, the edit menu and an alert over a page and checks where they lie, which taps
 * they take and in what order they report. Button, delegate and callbacks write words into one
 * log, so a single comparison shows what happened and what did not. The page has a button near its
 * lower edge, away from the popovers, which tells whether a tap outside went through to the page.
 * present() and tap() let enough time pass for the movements to end.
 */
#include "tests/ui/Pages.h"

#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIAlertView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/popover/UIMenuController.h"
#include "platform/ui/text/UIPasteboard.h"

namespace {
class PopoverTest : public Phone, public QObject, public PopoverControllerDelegate {
protected:
    PopoverTest() {
        show(page);
        button->addTarget(
            static_cast<QObject*>(this), [this] { log += "button "; }, UIControl::TouchUpInside);
        page->view()->addSubview(button);
        popover->delegate = static_cast<PopoverTest*>(this);
        // The bubble becomes 80 high, as the arrow adds 10 to the 70 of the content.
        popover->setPopoverContentSize({200, 70});
    }
    bool popoverControllerShouldDismiss(PopoverController*) override { return mayClose; }
    void popoverControllerDidDismiss(PopoverController*) override { log += "closed "; }

    void present(const QRectF& target, PopoverArrow arrow = PopoverArrow::UpOrDown) {
        popover->presentPopoverFromRect(target, page->view(), arrow, true);
        wait(0.5);
    }
    void tap(const QPointF& point) {
        Finger::tap(point);
        // Two steps of time, so that a movement begun during the first has another half second to
        // end.
        wait(0.1);
        wait(0.5);
    }

    Ref<Page> page = make<Page>("a");
    Ref<UIButton> button = make<UIButton>(QRectF(20, 600, 100, 40));
    Ref<PopoverController> popover = make<PopoverController>(make<UIViewController>());
    bool mayClose = true;
};
}

// The bubble is centred on the target: 180 - 200 / 2 = 80. At y 500 it would fit below, as the
// third case shows, yet with a free choice it goes above, to 500 - 80 = 420. It keeps 6 points
// from the edges of the screen: 375 - 200 - 6 = 169 in the fourth case, and 6 instead of -90 and
// -50 in the last.
TEST_F(PopoverTest, LiesBesideItsTargetAndOnTheScreen) {
    const struct {
        QRectF target;
        PopoverArrow arrow;
        QPointF origin;
    } cases[] = {{{180, 100, 0, 20}, PopoverArrow::UpOrDown, {80, 120}},
                 {{180, 500, 0, 20}, PopoverArrow::UpOrDown, {80, 420}},
                 {{180, 500, 0, 20}, PopoverArrow::Up, {80, 520}},
                 {{350, 30, 20, 20}, PopoverArrow::Up, {169, 50}},
                 {{0, 30, 20, 20}, PopoverArrow::Down, {6, 6}}};
    for (const auto& [target, arrow, origin] : cases) {
        // The popover is still visible from the case before, so this also checks that it can be
        // presented again at another target.
        present(target, arrow);
        EXPECT_EQ(popover->bubbleView()->frame(), QRectF(origin, QSizeF(200, 80)));
    }
    present({180, 500, 0, 20});
    popover->setPopoverContentSize({200, 110});
    // Its arrow points down at the target, so a growing bubble has to keep its lower edge and
    // extend upwards.
    EXPECT_EQ(popover->bubbleView()->bottom(), 500);
    EXPECT_EQ(popover->contentViewController()->view()->size(), QSizeF(200, 110));
}

TEST_F(PopoverTest, TapOutsideClosesItAndGoesNoFurther) {
    present({180, 100, 0, 20});
    // Inside the bubble, which reaches from 120 to 200, so nothing closes.
    tap({180, 160});
    mayClose = false;
    // The refusal keeps the popover open, and the button does not get the tap either. Any "button"
    // would show up in the log that is compared below.
    tap(button->center());
    EXPECT_TRUE(popover->isPopoverVisible());
    mayClose = true;
    tap(button->center());
    EXPECT_EQ(heard(), "closed");
    EXPECT_FALSE(popover->contentViewController()->view()->window());
}

TEST_F(PopoverTest, PassthroughViewKeepsItsTaps) {
    popover->passthroughViews = {button.get()};
    popover->dismissesOnTapOutside = false;
    popover->dismissesOnPassthroughTap = true;
    present({180, 100, 0, 20});
    // Outside both the bubble and the button. With dismissesOnTapOutside off, this leaves the
    // popover open.
    tap({300, 400});
    EXPECT_TRUE(popover->isPopoverVisible());
    tap(button->center());
    // The tap has to reach the button and close the popover as well, in either order.
    EXPECT_TRUE(log.contains("button") && log.contains("closed")) << log.toStdString();
}

TEST_F(PopoverTest, ShownAgainWhileItFadesItStays) {
    present({180, 100, 0, 20});
    // No time passes before the next present(), so the fade has just begun. Its callback still
    // runs, but the end of the fade must not take away the content that is shown again. The
    // delegate hears nothing, since no tap closed the popover.
    popover->dismissPopover(true, [this] { log += "faded "; });
    present({180, 300, 0, 20});
    EXPECT_EQ(heard(), "faded");
    EXPECT_EQ(popover->contentViewController()->view()->window(), window.get());
    // Letting go of a visible popover must also remove whatever catches taps outside it, or the
    // button would stay out of reach.
    popover = nullptr;
    tap(button->center());
    EXPECT_EQ(heard(), "button");
}

TEST_F(PopoverTest, EditMenuRunsTheChoiceBeforeItSaysThatItHasGone) {
    const auto note = make<UILabel>(QRectF(12, 0, 176, 70));
    note->setNumberOfLines(0);
    note->setFont(UIFont::systemFontOfSize(14));
    note->setText("〔一〕通灵宝玉：女娲补天所余的一块顽石。");
    popover->contentViewController()->view()->addSubview(note);
    popover->theme.fillColor = QColor(255, 242, 178);
    popover->theme.strokeColor = QColor(128, 82, 41);
    popover->theme.shadowColor = QColor(0, 0, 0, 191);
    present({300, 100, 0, 20});

    NotificationCenter::shared().addObserver(page.get(), UIMenuControllerDidHideMenuNotification,
                                             [this](const Notification&) { log += "hidden "; });
    UIMenuController& menu = UIMenuController::sharedMenuController();
    // The first and last items have no action. The tap at 180 meets the middle one, because the
    // menu is centred on its target.
    const QList<UIMenuItem> items{{"转到", {}}, {"分享", [this] { log += "share "; }}, {"删除", {}}};
    menu.showMenu(page.get(), items, {180, 400, 0, 0}, page->view());
    wait(0.5);
    photograph("popover");
    tap({180, 375});
    // The action runs first and the notification follows, so an observer that clears up on hiding
    // cannot disturb the choice.
    EXPECT_EQ(heard(), "share hidden");
    menu.showMenu(page.get(), items, {180, 400, 0, 0}, page->view());
    // Below the menu, so it closes without running an item.
    tap({180, 500});
    EXPECT_EQ(heard(), "hidden");
    EXPECT_FALSE(menu.isMenuVisible());
}

TEST_F(PopoverTest, AlertMakesRoomForFurtherViews) {
    const auto alert =
        make<UIAlertView>("是否使用移动流量同步数据", QString(), nullptr, "不使用", QStringList{"使用"});
    const auto box = make<UIButton>(QRectF(24, 55, 160, 20));
    box->setTitle("以后不再提示");
    box->setTitleColor(Look::secondary());
    box->addTarget(
        page.get(), [this] { log += "ticked"; }, UIControl::TouchUpInside);
    alert->contentView()->addSubview(box);
    alert->extraHeight = 30;
    alert->show();
    wait(0.5);
    photograph("alert-extra");
    // The box ends at 55 + 20 = 75 and must stay above the lowest 44 points of the alert, for
    // which extraHeight makes the room.
    EXPECT_LT(box->bottom(), alert->height() - 44);
    Finger::tap(box.get());
    EXPECT_EQ(heard(), "ticked");
    // Closed without a movement, so that no alert remains on the screen after the test.
    alert->dismissWithClickedButtonIndex(0, false);
}

TEST(Pasteboard, KeepsAnAddressInBothForms) {
    UIPasteboard::setURL(QUrl("http://localhost/a?b=1"));
    EXPECT_EQ(UIPasteboard::string(), "http://localhost/a?b=1");
    EXPECT_EQ(UIPasteboard::URL(), QUrl("http://localhost/a?b=1"));
    // A plain text replaces both forms. The address stored before must not remain beside it.
    UIPasteboard::setString("满纸荒唐言");
    EXPECT_EQ(UIPasteboard::string(), "满纸荒唐言");
    EXPECT_TRUE(UIPasteboard::URL().isEmpty());
}
