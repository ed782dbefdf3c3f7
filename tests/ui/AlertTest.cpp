/*
 * Opens alerts, sheets and popovers over a page and touches them at points of the screen. The
 * fixture is the delegate and writes each callback into the log as a word, so that the order of
 * events can be compared as text. The tests count on heard() returning only what came since the
 * last call. The waits let an animation end, or stop in the middle of one.
 */
#include "tests/ui/Pages.h"

#include "platform/ui/UIAlertView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/components/PopupController.h"
#include "platform/ui/components/PopupView.h"
#include "platform/ui/popover/PopoverController.h"

namespace {
class AlertTest : public Phone, public QObject, public UIAlertViewDelegate, public PopupControllerDelegate {
protected:
    AlertTest() { show(make<Page>("a")); }

    void alertViewClickedButton(UIAlertView*, int index) override { log += QString("tap %1 ").arg(index); }
    void alertViewDidDismiss(UIAlertView*, int index) override { log += QString("gone %1 ").arg(index); }
    void popupControllerDidDismiss(PopupController*, const QString& title) override {
        // An empty title stands for closing without a choice: the log then says "closed" and not,
        // for example, "closed 取消".
        log += "closed" + (title.isEmpty() ? "" : " " + title) + ' ';
    }

    Ref<PopupController> sheet(const QStringList& titles) {
        PopupController::Buttons buttons;
        for (const QString& title : titles) {
            buttons << PopupButtonItem::defaultButtonItem(NSAttributedString(title), Qt::white);
            buttons.last()->selectionHandler = [this](PopupButtonItem* item) {
                log += "chose " + item->buttonTitle.string() + ' ';
            };
        }
        NSAttributedString question("确定删除选定商品？");
        question.addAttributes({{NSForegroundColorAttributeName, Look::secondary()}}, {0, question.length()});
        auto sheet = make<PopupController>(question, QList<Ref<UIView>>{}, buttons);
        sheet->delegate = static_cast<AlertTest*>(this);
        sheet->presentPopupControllerAnimated(true);
        // The sheet is returned only after it has had time to slide in, so callers can touch it at
        // its final place.
        wait(0.5);
        return sheet;
    }
};
}

TEST_F(AlertTest, ButtonAnswersTheAlert) {
    auto made = make<UIAlertView>("提示", "确定要退出吗？未保存的内容将会丢失。",
                                  static_cast<AlertTest*>(this), "取消", QStringList{"确定"});
    // The pointer does not keep the alert alive. With the test's own reference dropped below, the
    // alert has to live on while it is shown, and the pointer turns null once it is destroyed.
    const QPointer<UIAlertView> alert = made.get();
    alert->show();
    made = nullptr;
    wait(0.5);
    photograph("alert");
    Finger::tap(QPointF(50, 100)); // the page below is out of reach
    EXPECT_EQ(heard(), "");
    // A point near the alert's lower edge, converted to the window's coordinates; it hits 确定,
    // which is reported as 1.
    Finger::tap(alert->convertPointToView({200, alert->height() - 20}, nullptr));
    EXPECT_EQ(heard(), "tap 1");
    // The tap is reported at once, but the dismissal only when the alert has gone, so the two are
    // checked on either side of the wait.
    wait(0.5);
    EXPECT_EQ(heard(), "gone 1");
    EXPECT_FALSE(alert);
    EXPECT_TRUE(window->isKeyWindow());
}

TEST_F(AlertTest, SheetReportsTheChoiceAndCloses) {
    const auto popup = sheet({"确定", "取消"});
    photograph("sheet");
    // The sheet ends at the lower edge of the screen, so a touch at 640 hits its last button, 取消.
    EXPECT_EQ(popup->popupView()->frame().bottom(), 667);
    Finger::tap(QPointF(187, 640));
    // The button's handler runs with the touch; the delegate hears of it after the sheet has
    // closed.
    EXPECT_EQ(heard(), "chose 取消");
    wait(0.5);
    EXPECT_EQ(heard(), "closed 取消");
}

// It may be the second one of a double click, which is not meant for what lies below.
TEST_F(AlertTest, ATouchOnWhatIsLeavingReachesNobody) {
    // Fills the whole window, so a touch that gets through anywhere leaves "below" in the log.
    const auto below = make<UIButton>(window->bounds());
    below->addTarget(
        static_cast<QObject*>(this), [this] { log += "below "; }, UIControl::TouchUpInside);
    window->rootViewController()->view()->addSubview(below);
    const auto alert = make<UIAlertView>("提示", "确定要退出吗？", static_cast<AlertTest*>(this), "取消",
                                         QStringList{"确定"});
    const auto popup =
        make<PopupController>(NSAttributedString("删除？"), QList<Ref<UIView>>{}, PopupController::Buttons{});
    const auto box = make<PopupView>();
    const auto popover = make<PopoverController>(make<UIViewController>());
    // Pairs of opening and closing, so that an alert, a popup controller, a popup view and a
    // popover all go through the same steps.
    const struct {
        std::function<void()> show, dismiss;
    } covers[] = {
        {[&] { alert->show(); }, [&] { alert->dismissWithClickedButtonIndex(0, true); }},
        {[&] { popup->presentPopupControllerAnimated(true); },
         [&] { popup->dismissPopupControllerAnimated(true); }},
        {[&] { box->show(); }, [&] { box->hide(); }},
        {[&] {
             popover->presentPopoverFromRect({100, 100, 10, 10}, below.get(), PopoverArrow::Up, true);
         },
         [&] { popover->dismissPopover(true); }},
    };
    for (const auto& cover : covers) {
        cover.show();
        wait(0.5);
        cover.dismiss();
        // Short enough to be still in the closing animation, which is the moment this test is
        // about.
        wait(0.05);
        // Drops what opening and closing have logged, so that only the touches count.
        heard();
        // One touch in the middle of the screen and one near its lower left corner, for covers of
        // different shape.
        Finger::tap(QPointF(187, 333));
        Finger::tap(QPointF(20, 640));
        // The difference of the addresses is the cover's index, which names the one that failed.
        EXPECT_EQ(heard(), "") << &cover - covers;
        wait(0.5);
        heard();
        // The same point must reach the button once the cover has gone. This also proves that the
        // silence before was due to the cover and not to a button that cannot be hit.
        Finger::tap(QPointF(187, 333));
        EXPECT_EQ(heard(), "below");
    }
}

TEST_F(AlertTest, TouchBesideThePopupClosesItWithoutAChoice) {
    const auto popup = sheet({"确定"});
    // A touch on the popup itself, but on no button, must leave it open; only the one far above it
    // closes it.
    Finger::tap(popup->popupView()->convertPointToView({20, 8}, nullptr)); // on its title
    wait(0.5);
    EXPECT_TRUE(popup->isPresented());
    Finger::tap(QPointF(187, 100));
    wait(0.5);
    EXPECT_EQ(heard(), "closed");
    EXPECT_FALSE(popup->isPresented());
}
