#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "app/ZQ50UI/Popup/AlertSheetPopupController.h"
#include "platform/core/Tuple.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

class Alerts : public AppTest {
protected:
    Alerts() { window(); }

    Ref<AlertPopupController> show(const QVariantMap& texts = {{"title", "提示"}}) {
        return AlertPopupController::showView(
            AlertPopupController::confirmView, texts,
            AlertContentView::buttonCommand(nullptr,
                                            [this](unsigned button) { told << QString::number(button); }),
            Command::withBlock([this](const QVariant&) { told << "closed"; }));
    }

    QStringList told;
};

TEST_F(Alerts, TellTheButtonAndThenThatTheyHaveClosed) {
    const QPointer alert = show().get();
    const Ref<AlertContentView> content = alert->view;
    settle();
    const QRectF frame = content->convertRectToView(content->bounds(), nullptr);
    EXPECT_EQ(frame.width(), 300);
    EXPECT_EQ(frame.center(), QPointF(187.5, 333.5));
    tap(frame.topLeft() + QPointF(10, 10));
    tap(content->rightButton.get());
    EXPECT_EQ(told, QStringList({"1", "closed"}));
    EXPECT_FALSE(alert); // nothing keeps it
}

TEST_F(Alerts, SwallowATouchWhileTheyAppear) {
    put(make<UIButton>(), window()->bounds())
        ->addTarget(
            window(), [this] { told << "page"; }, UIControl::TouchUpInside);
    AnimationClock& clock = AnimationClock::shared();
    show();
    Finger::tap(QPointF(10, 100));
    clock.advance(2);
    EXPECT_EQ(told, QStringList());
    Finger::tap(QPointF(10, 100));
    clock.advance(2);
    EXPECT_EQ(told, QStringList{"closed"});
}

TEST_F(Alerts, StayForTheRightButtonWhenAsked) {
    const auto alert = show();
    alert->view->manualDismiss = true;
    tap(alert->view->rightButton.get());
    tap(alert->view->leftButton.get());
    EXPECT_EQ(told, QStringList({"1", "0", "closed"}));
}

TEST_F(Alerts, CloseWithATouchBesideThem) {
    show();
    tap(QPointF(10, 100));
    EXPECT_EQ(told, QStringList{"closed"});

    const auto alert = AlertPopupController::initWithAlertContentView(0, {}, nullptr);
    alert->dismissCommand = Command::withBlock([](const QVariant&) { FAIL(); });
    alert->showWithDelegate(nullptr);
    tap(alert->view->rightButton.get());
    EXPECT_FALSE(alert->isPresented());
    expectError("no alert at position 99");
    EXPECT_FALSE(AlertPopupController::showView(99, {}, nullptr));
}

TEST_F(Alerts, PreferTheAttributedMessage) {
    const auto alert = show({{"message", "plain"},
                             {"messageAttr", QVariant::fromValue(NSAttributedString("rich"))},
                             {"left", "不了"}});
    EXPECT_EQ(qobject_cast<AlertConfirmView*>(alert->view.get())->messageLabel->text(), "rich");
    EXPECT_EQ(alert->view->leftButton->title(), "不了");
    alert->dismissPopupControllerAnimated(false);
}

TEST_F(Alerts, AsSheetsTellTheChosenTitleOnceBeforeTheyClose) {
    const auto present = [this] {
        return AlertSheetPopupController::presentWithTitle(
            "确定删除？", {"确定", "取消"}, [this](const QString& title, auto* sheet) {
                told << (sheet->isPresented() ? title : "too late");
            });
    };
    auto sheet = present();
    tap(QPointF(100, 100));
    EXPECT_FALSE(sheet->isPresented());
    sheet = present();
    settle();
    Finger::tap({100, 590});
    tap(QPointF(100, 590));
    EXPECT_FALSE(sheet->isPresented());
    EXPECT_EQ(told, QStringList{"确定"});
}
