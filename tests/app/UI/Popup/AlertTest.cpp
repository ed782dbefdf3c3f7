/*
 * Asks questions in the app's three ways, as a popup, a sheet and an alert, and checks which
 * answers run, when they run and what closes the question. Answers and closings write into one
 * list of words, told, so a single comparison proves both their order and that nothing ran twice.
 * Touches go through tap or straight through Finger, where the test wants to keep the moment in
 * its own hands.
 */
#include "app/ZQ50UI/Popup/Asking.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

class Alerts : public AppTest {
protected:
    Alerts() { window(); }

    Ref<AlertPopupController> show(const Context& owner = nullptr) {
        const auto alert = askInPopup(owner, "提示", "确定？",
                                      {{"取消", [this] { told << "0"; }}, {"确认", [this] { told << "1"; }}});
        // The left button tells 0, the right one 1, and any way of closing tells closed.
        QObject::connect(alert.get(), &PopupController::closed, alert.get(), [this] { told << "closed"; });
        return alert;
    }

    QStringList told;
};

TEST_F(Alerts, TellTheButtonAndThenThatTheyHaveClosed) {
    // A weak pointer, so that the test does not itself keep the alert alive and the last check can
    // see it go.
    const QPointer alert = show().get();
    const Ref<AlertContentView> content = alert->view;
    settle();
    const QRectF frame = content->convertRectToView(content->bounds(), nullptr);
    EXPECT_EQ(frame.width(), 300);
    // The middle of a window of 375 by 667 points: 375 / 2 = 187.5 and 667 / 2 = 333.5.
    EXPECT_EQ(frame.center(), QPointF(187.5, 333.5));
    // A touch inside the alert but on no button must change nothing: told later begins with 1.
    tap(frame.topLeft() + QPointF(10, 10));
    tap(content->rightButton.get());
    EXPECT_EQ(told, QStringList({"1", "closed"}));
    EXPECT_FALSE(alert); // nothing keeps it
}

TEST_F(Alerts, ColorTheAnswerThatDoesSomething) {
    const auto deed = [] {};
    const auto usual = askInPopup(nullptr, "提示", "确定？", {{"取消"}, {"确认", deed}});
    // The same pair with the sides exchanged. The colour has to follow the answer with a deed,
    // wherever it stands, so left and right are compared crosswise.
    const auto turned = askInPopup(nullptr, "提示", "确定？", {{"兑换", deed}, {"取消"}});
    EXPECT_EQ(turned->view->leftButton->titleColor(), usual->view->rightButton->titleColor());
    EXPECT_EQ(turned->view->rightButton->titleColor(), usual->view->leftButton->titleColor());
    EXPECT_NE(turned->view->leftButton->titleColor(), turned->view->rightButton->titleColor());
    turned->dismissPopupControllerAnimated(false);
    usual->dismissPopupControllerAnimated(false);
}

TEST_F(Alerts, SwallowATouchWhileTheyAppear) {
    // A button over the whole page, which would tell page if a touch fell through the popup.
    put(make<UIButton>(), window()->bounds())
        ->addTarget(
            window(), [this] { told << "page"; }, UIControl::TouchUpInside);
    AnimationClock& clock = AnimationClock::shared();
    show();
    // The animation clock has not moved since show, so the popup is still appearing: this touch
    // neither closes it nor reaches the page. The same touch closes it once the clock has gone on.
    Finger::tap(QPointF(10, 100));
    clock.advance(2);
    EXPECT_EQ(told, QStringList());
    Finger::tap(QPointF(10, 100));
    clock.advance(2);
    EXPECT_EQ(told, QStringList{"closed"});
}

TEST_F(Alerts, StayForTheRightButtonWhenAsked) {
    const auto alert = show();
    // This holds back the closing for the right button only; the left one still closes, so closed
    // comes after 0.
    alert->view->manualDismiss = true;
    tap(alert->view->rightButton.get());
    tap(alert->view->leftButton.get());
    EXPECT_EQ(told, QStringList({"1", "0", "closed"}));
}

TEST_F(Alerts, CloseWithATouchBesideThem) {
    show();
    tap(QPointF(10, 100));
    EXPECT_EQ(told, QStringList{"closed"});
}

TEST_F(Alerts, TakeAnAttributedMessage) {
    const auto alert = askInPopup(nullptr, "提示", NSAttributedString("rich"), {{"不了"}});
    EXPECT_EQ(qobject_cast<AlertConfirmView*>(alert->view.get())->messageLabel->text(), "rich");
    EXPECT_EQ(alert->view->leftButton->title(), "不了");
    alert->dismissPopupControllerAnimated(false);
}

TEST_F(Alerts, AsSheetsTellTheChosenTitleOnceBeforeTheyClose) {
    Ref<PopupController> sheet;
    // The answer refers to the variable and not to one sheet, so the same answers serve both
    // sheets below. It tells its title only if the sheet is still presented at that moment.
    const Answers answers{{"确定", [&] { told << (sheet->isPresented() ? "确定" : "too late"); }}, {"取消"}};
    sheet = askOnSheet(nullptr, "确定删除？", answers);
    // A touch beside the sheet closes it and runs no answer.
    tap(QPointF(100, 100));
    EXPECT_FALSE(sheet->isPresented());
    sheet = askOnSheet(nullptr, "确定删除？", answers);
    settle();
    // Two touches on the same answer, the first without waiting for the sheet to go; told must
    // hold the title only once.
    Finger::tap({100, 590});
    tap(QPointF(100, 590));
    EXPECT_FALSE(sheet->isPresented());
    EXPECT_EQ(told, QStringList{"确定"});
}

TEST_F(Alerts, AboveEverythingAnswerOnceTheyHaveGone) {
    UIWindow* page = window();
    const auto answer = [this, page](const QString& title) {
        // Unlike on a sheet, the answer has to wait: it tells its title only if the page's window
        // is the key window again, which means that the alert has given that up.
        return Answer{title, [=, this] { told << (page->isKeyWindow() ? title : "too early"); }};
    };
    for (const QString title : {"取消", "删除"}) {
        const QPointer alert =
            askInAlert(nullptr, "提示", "删除这本书？", {answer("取消"), answer("删除")}).get();
        tap(title);
        EXPECT_FALSE(alert);
    }
    EXPECT_EQ(told, QStringList({"取消", "删除"}));

    // An alert that is withdrawn runs neither answer, so the list keeps its two words.
    withdraw(askInAlert(nullptr, "提示", "删除这本书？", {answer("取消"), answer("删除")}).get());
    settle();
    EXPECT_EQ(told.size(), 2);
}

TEST_F(Alerts, DoNothingOnceTheirOwnerHasGone) {
    auto page = make<UIView>();
    const Answers answers{{"取消"}, {"确认", [this] { told << "too late"; }}};
    const auto popup = askInPopup(page, "提示", "确定？", answers);
    askOnSheet(page, {}, answers);
    const QPointer alert = askInAlert(page, "提示", {}, answers).get();
    // The last reference of the test to the owner. The three questions were asked on its behalf,
    // and from here on their answers must stay silent.
    page = nullptr;
    settle();
    // Index 1 is the answer with the deed, so silence here is due to the missing owner and not to
    // an empty answer.
    alert->dismissWithClickedButtonIndex(1, false);
    settle();
    EXPECT_FALSE(alert);
    tap("确认"); // of the sheet, which lies above
    // The popup lies under the sheet, so its button can be reached only after the sheet has been
    // answered.
    tap(popup->view->rightButton.get());
    EXPECT_EQ(told, QStringList());
}
