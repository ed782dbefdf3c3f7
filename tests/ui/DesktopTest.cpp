/*
 * Sends real Qt events to a ScreenWidget and checks what reaches the views of the phone's screen
 * inside it, and how the widget behaves as a window on the desktop. Mouse positions are scaled
 * from the widget to the phone, while keys and composed text go to the first responder. The later
 * tests cover the window's stored place, the turning of the phone and minimizing. Screen,
 * application and defaults are shared by the whole process, so several tests put back the
 * orientation, delegate or hook that they change.
 */
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UIPinchGestureRecognizer.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/ComposedWord.h"
#include "platform/ui/input/ScreenWidget.h"
#include "platform/ui/input/WindowPlace.h"
#include "tests/core/Wait.h"

#include <QDropEvent>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QMimeData>
#include <QScreen>
#include <QTest>
#include <QWheelEvent>

#include <gtest/gtest.h>

namespace {
// Keeps what arrives, so that a test can compare it: text from keys and from the input method in
// one string, the last touch in its own coordinates, and the sum of the wheel's turns.
class Editor : public UIView {
public:
    using UIView::UIView;
    bool canBecomeFirstResponder() const override { return true; }
    void touchesBegan(const UITouches& touches, const UIEvent&) override {
        touched = touches.first()->locationInView(this);
    }
    bool wheelTurned(const UIWheelEvent& event) override {
        turned += event.delta;
        return true;
    }
    bool keyPressed(QKeyEvent& event) override {
        text += event.text();
        return true;
    }
    bool inputMethodTyped(QInputMethodEvent& event) override {
        text += event.commitString();
        return true;
    }
    // Answers for the cursor alone, in the coordinates of the window, which the widget then has to
    // scale to its own.
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override {
        return query == Qt::ImCursorRectangle ? convertRectToView({0, 0, 1, 20}, nullptr) : QVariant();
    }
    QString text;
    QPointF touched, turned;
};
}

// At 750 wide the phone's 375 by 667 points are doubled to 750 by 1334. The remaining 66 of the
// height are split into 33 above and 33 below, which is the 33 in the positions here.
TEST(Desktop, BringsEventsToTheViews) {
    auto window = make<UIWindow>();
    auto editor = make<Editor>(QRectF(100, 100, 100, 100));
    editor->setBackgroundColor(Qt::red);
    window->addSubview(editor);
    window->makeKeyAndVisible();
    ScreenWidget widget;
    widget.resize(750, 1400); // twice the phone, with a margin above and below
    widget.show();

    EXPECT_EQ(widget.grab().toImage().pixelColor(300, 33 + 300), QColor(Qt::red));
    // (220, 273) less the margin is (220, 240), halved (110, 120), and within the editor at (100,
    // 100) it is (10, 20).
    QTest::mouseClick(&widget, Qt::LeftButton, {}, {220, 33 + 240});
    EXPECT_EQ(editor->touched, QPointF(10, 20));

    // The position falls on the editor. Only the direction is checked, not how far one notch of
    // 120 scrolls.
    QWheelEvent wheel({220, 240}, {220, 240}, {}, {0, -120}, Qt::NoButton, {}, Qt::NoScrollPhase, false);
    QCoreApplication::sendEvent(&widget, &wheel);
    EXPECT_LT(editor->turned.y(), 0);

    EXPECT_TRUE(editor->becomeFirstResponder());
    QTest::keyClick(&widget, 'a');
    QInputMethodEvent typed;
    typed.setCommitString("书");
    QCoreApplication::sendEvent(&widget, &typed);
    EXPECT_EQ(editor->text, "a书");
    // The cursor of 1 by 20 at (100, 100) is doubled and moved down by the margin.
    EXPECT_EQ(widget.inputMethodQuery(Qt::ImCursorRectangle).toRectF(), QRectF(200, 33 + 200, 2, 40));
    // The editor itself lives on in its reference, so it is the removal from the window that has
    // to end its role as first responder.
    window->removeAllSubviews();
    EXPECT_EQ(UIResponder::firstResponder(), nullptr);
}

// Such as pinyin: it sends the word to the window when it is told to, and knows of no fields.
TEST(Desktop, AWordThatIsComposedEndsWhereItWasTyped) {
    const auto window = make<UIWindow>();
    const auto account = make<UITextField>(QRectF(20, 100, 300, 40));
    const auto password = make<UITextField>(QRectF(20, 200, 300, 40));
    window->addSubview(account);
    window->addSubview(password);
    window->makeKeyAndVisible();
    ScreenWidget widget;
    widget.show();

    // Stands for the state of the input method: the letters composed so far and not yet committed.
    QString word;
    const auto send = [&](const QString& composed, const QString& committed) {
        QInputMethodEvent event(composed, {});
        event.setCommitString(committed);
        QCoreApplication::sendEvent(&widget, &event);
    };
    // Takes the place of the request to the real input method. The word is emptied before the
    // event is sent, so a second request during it finds nothing to commit.
    const auto before = std::exchange(ComposedWord::finishInInputMethod, [&] {
        if (!word.isEmpty()) send("", std::exchange(word, {}));
    });
    const auto type = [&](const QString& letters) {
        word = letters;
        send(letters, "");
    };
    const auto click = [&](const QPoint& place) { QTest::mouseClick(&widget, Qt::LeftButton, {}, place); };

    click({100, 120});
    type("lin");
    // The click must first commit "lin" and then move the cursor, so that "wan" ends up before it.
    // The next click does the same across two fields: "wan" has to arrive before the password
    // field takes over.
    click({21, 120}); // before the word
    type("wan");
    click({100, 220});
    EXPECT_EQ(account->text(), "wanlin");
    type("shu");
    // The change of field comes from code and not from a click, and must finish the word in the
    // old field just the same.
    account->becomeFirstResponder(); // as Tab does
    EXPECT_EQ(password->text(), "shu");
    EXPECT_EQ(account->text(), "wanlin");
    // The replacement refers to local variables of this test and must not outlive them.
    ComposedWord::finishInInputMethod = before;
}

// Pretends that the widget is moved to a screen with twice the pixels. A picture still drawn for
// the old scale would leave the far corner unfilled.
TEST(Desktop, FillsItsWindowOnAScreenOfAnotherScale) {
    struct MovedWidget : ScreenWidget {
        int pixels = 1;
        // Qt asks for the ratio in two forms, whole and as a scaled integer for fractions; both
        // must agree.
        int metric(PaintDeviceMetric asked) const override {
            if (asked == PdmDevicePixelRatio) return pixels;
            if (asked == PdmDevicePixelRatioScaled) return int(pixels * devicePixelRatioFScale());
            return ScreenWidget::metric(asked);
        }
    };
    const auto window = make<UIWindow>();
    window->setBackgroundColor(Qt::red);
    window->makeKeyAndVisible();
    MovedWidget widget;
    widget.show();
    const auto farCorner = [&] {
        QImage image(widget.size() * widget.pixels, QImage::Format_RGB32);
        image.setDevicePixelRatio(widget.pixels);
        widget.render(&image);
        return image.pixelColor(image.width() - 5, image.height() - 5);
    };
    EXPECT_EQ(farCorner(), QColor(Qt::red));
    widget.pixels = 2;
    EXPECT_EQ(farCorner(), QColor(Qt::red));
}

// Sizes at which the phone does not fit in whole pixels: 193 wide gives a height of 343.28, and
// 195 gives 346.84. The full width must be red, and the row that is covered in part must be black
// and not a mixture.
TEST(Desktop, FillsASmallWindowWithoutLightLinesAtItsEdges) {
    auto window = make<UIWindow>();
    window->setBackgroundColor(Qt::red);
    window->makeKeyAndVisible();
    for (const QSize& size : {QSize(193, 344), QSize(195, 347)}) {
        ScreenWidget widget;
        widget.resize(size);
        widget.show();
        const QImage picture = widget.grab().toImage();
        for (int x = 0; x < size.width(); x++)
            EXPECT_EQ(picture.pixelColor(x, 100), QColor(Qt::red)) << x;
        EXPECT_EQ(picture.pixelColor(100, size.height() - 2), QColor(Qt::red));
        EXPECT_EQ(picture.pixelColor(100, size.height() - 1), QColor(Qt::black));
    }
}

// With Control held, one mouse stands for two fingers around the middle of the screen. The mouse
// goes from 50 to 100 points away from it, which doubles the distance and gives a scale of 2.
TEST(Desktop, PinchesWithOneMouse) {
    auto window = make<UIWindow>();
    auto pinch = make<UIPinchGestureRecognizer>();
    double scale = 0;
    pinch->addTarget(window.get(), [&](UIGestureRecognizer&) { scale = pinch->scale(); });
    window->addGestureRecognizer(pinch);
    window->makeKeyAndVisible();
    ScreenWidget widget;
    const QPoint middle(187, 333);
    QTest::mousePress(&widget, Qt::LeftButton, Qt::ControlModifier, middle + QPoint(50, 0));
    QTest::mouseMove(&widget, middle + QPoint(100, 0));
    QTest::mouseRelease(&widget, Qt::LeftButton, Qt::ControlModifier, middle + QPoint(100, 0));
    EXPECT_NEAR(scale, 2, 0.02);
}

TEST(Desktop, PansWithTwoFingersByTheRightButton) {
    auto window = make<UIWindow>();
    auto pan = make<UIPanGestureRecognizer>();
    // A drag with a single touch would not start this recognizer, and moved would stay at zero.
    pan->minimumNumberOfTouches = 2;
    QPointF moved;
    pan->addTarget(window.get(), [&](UIGestureRecognizer&) { moved = pan->translationInView(nullptr); });
    window->addGestureRecognizer(pan);
    window->makeKeyAndVisible();
    ScreenWidget widget;
    QTest::mousePress(&widget, Qt::RightButton, {}, {360, 300});
    QTest::mouseMove(&widget, {360, 400});
    QTest::mouseRelease(&widget, Qt::RightButton, {}, {360, 400});
    EXPECT_EQ(moved.x(), 0);
    EXPECT_NEAR(moved.y(), 100, 10);
}

// The middle of the screen, about (187, 333), lies in the first editor. The other is added later
// and so lies above it in order, but covers only the corner.
TEST(Desktop, KeysWithoutAFirstResponderGoToTheMiddleOfTheScreen) {
    auto window = make<UIWindow>();
    auto middle = make<Editor>(QRectF(100, 300, 200, 100)), corner = make<Editor>(QRectF(0, 0, 100, 100));
    window->addSubview(middle);
    window->addSubview(corner);
    window->makeKeyAndVisible();
    ScreenWidget widget;
    QTest::keyClick(&widget, 'a');
    corner->becomeFirstResponder();
    QTest::keyClick(&widget, 'b');
    EXPECT_EQ(middle->text, "a");
    EXPECT_EQ(corner->text, "b");
}

// The first click has opened a page, for which the second is not meant.
TEST(Desktop, TheSecondClickCountsOnlyWhereTheFirstDid) {
    auto window = make<UIWindow>();
    auto pages = make<UIViewController>();
    window->setRootViewController(pages);
    auto book = make<Editor>(window->bounds());
    pages->view()->addSubview(book);
    window->makeKeyAndVisible();
    ScreenWidget widget;
    QTest::mouseClick(&widget, Qt::LeftButton, {}, {100, 100});
    // Cleared so that the point compared below can come from the double click alone.
    book->touched = {};
    QTest::mouseDClick(&widget, Qt::LeftButton, {}, {100, 100});
    EXPECT_EQ(book->touched, QPointF(100, 100));

    auto opened = make<UIViewController>();
    auto page = make<Editor>(window->bounds());
    opened->view()->addSubview(page);
    // Sends single events, as the page has to change between the first click and the second.
    const auto press = [&](QEvent::Type type) {
        QMouseEvent event(type, QPointF(100, 100), widget.mapToGlobal(QPointF(100, 100)), Qt::LeftButton,
                          Qt::LeftButton, {});
        QCoreApplication::sendEvent(&widget, &event);
    };
    press(QEvent::MouseButtonPress);
    press(QEvent::MouseButtonRelease);
    window->setRootViewController(opened);
    press(QEvent::MouseButtonDblClick);
    press(QEvent::MouseButtonRelease);
    // Neither the double click nor its release may reach the new page; the next ordinary press
    // does.
    EXPECT_EQ(page->touched, QPointF());
    press(QEvent::MouseButtonPress);
    press(QEvent::MouseButtonRelease);
    EXPECT_EQ(page->touched, QPointF(100, 100));
}

// The files must be handed over one by one in their order, and the drop must be answered as a copy
// even if a move was proposed, because the source may delete its files after a move.
TEST(Desktop, HandsDroppedFilesOver) {
    struct Receiver : Object, UIApplicationDelegate {
        QList<QUrl> files;
        UIWindow* window() const override { return nullptr; }
        bool openURL(const QUrl& file, const QString&) override {
            files << file;
            return true;
        }
    };
    const auto receiver = make<Receiver>();
    UIApplication::sharedApplication().setDelegate(receiver);
    ScreenWidget widget;
    QMimeData files;
    files.setUrls({QUrl("file:///a.epub"), QUrl("file:///b.txt")});
    QDragEnterEvent enter({10, 10}, Qt::CopyAction | Qt::MoveAction, &files, Qt::LeftButton, {});
    enter.setDropAction(Qt::MoveAction); // as some ask for, and then delete what was theirs
    QCoreApplication::sendEvent(&widget, &enter);
    EXPECT_TRUE(enter.isAccepted());
    EXPECT_EQ(enter.dropAction(), Qt::CopyAction);
    QDropEvent drop({10, 10}, Qt::CopyAction | Qt::MoveAction, &files, Qt::LeftButton, {});
    QCoreApplication::sendEvent(&widget, &drop);
    // The application outlives this test, so the delegate is taken away before the receiver goes.
    UIApplication::sharedApplication().setDelegate(nullptr);
    EXPECT_EQ(receiver->files, files.urls());
    EXPECT_EQ(drop.dropAction(), Qt::CopyAction);
}

// Closing a widget stores its place and restore applies it to another one. What does not fit is
// made smaller in the same proportions and moved until it lies on the screen.
TEST(Desktop, OpensWhereItWasLeftAndWholeOnTheScreen) {
    const auto placeAfter = [](const QRect& left) {
        ScreenWidget before;
        before.setGeometry(left);
        before.close();
        ScreenWidget again;
        WindowPlace::restore(again);
        return again.geometry();
    };
    const QRect screen = QGuiApplication::primaryScreen()->availableGeometry();
    EXPECT_EQ(placeAfter({150, 90, 300, 534}), QRect(150, 90, 300, 534));
    const QRect fitted = placeAfter({700, 700, 1500, 2668});
    EXPECT_TRUE(screen.contains(fitted));
    EXPECT_NEAR(double(fitted.width()) / fitted.height(), 1500.0 / 2668, 0.01);
    // The stored height of the frame counts as well: the window has to end 30 above the lower edge
    // of the screen.
    UserDefaults::standard().set("WindowPlace", QVariantMap{{"x", 150}, {"y", 700}, {"frame", 30}});
    ScreenWidget belowItsTitle;
    WindowPlace::restore(belowItsTitle);
    EXPECT_EQ(belowItsTitle.geometry().bottom() + 30, screen.bottom());
    // With a size but no position the window must not be moved. Qt sets WA_Moved on a widget that
    // has been, and without it the desktop is free to choose the place.
    UserDefaults::standard().set("WindowPlace", QVariantMap{{"width", 300}, {"height", 534}});
    ScreenWidget whereTheDesktopPutsIt;
    WindowPlace::restore(whereTheDesktopPutsIt);
    EXPECT_EQ(whereTheDesktopPutsIt.size(), QSize(300, 534));
    EXPECT_FALSE(whereTheDesktopPutsIt.testAttribute(Qt::WA_Moved));

    UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::LandscapeRight); // by the book of last time
    // The phone lies on its side, so the upright 400 by 700 comes back with its sides exchanged.
    EXPECT_EQ(placeAfter({50, 50, 400, 700}).size(), QSize(700, 400));
    UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::Portrait);
}

// A turn exchanges the sides of the window and may have to shift it. Turning back must also undo
// the shift.
TEST(Desktop, StaysWholeOnTheScreenWhenThePhoneTurns) {
    const QRect screen = QGuiApplication::primaryScreen()->availableGeometry();
    // Turned at the same left edge, the window would be 534 wide and end 133 pixels beyond the
    // right edge, so it has to move.
    const QRect place(screen.right() - 400, 100, 300, 534); // small
    ScreenWidget window;
    window.setGeometry(place);
    // The second round would show a shift that adds up from turn to turn.
    for (int i = 0; i < 2; ++i) {
        UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::LandscapeRight);
        EXPECT_EQ(window.size(), QSize(534, 300));
        EXPECT_TRUE(screen.contains(window.geometry()));
        UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::Portrait);
        EXPECT_EQ(window.geometry(), place);
    }

    // Closed on its side and opened upright, the window must return to the upright place and not
    // to the shifted one.
    UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::LandscapeRight);
    window.close();
    UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::Portrait);
    ScreenWidget again;
    WindowPlace::restore(again);
    EXPECT_EQ(again.geometry(), place);
}

// A maximized window keeps its size when the phone turns, so the exchange of its sides has to be
// made up for when it becomes normal again.
TEST(Desktop, TurnsWithThePhoneOnceItIsNoLongerMaximized) {
    ScreenWidget window;
    window.setGeometry(100, 100, 300, 534);
    window.showMaximized();
    UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::LandscapeRight);
    window.showNormal();
    // Sleeping handles no events. Without the pause the check could pass at once, before a late
    // answer sets the size once more.
    QTest::qSleep(150); // the desktop's answer may come late
    EXPECT_TRUE(waitUntil([&] { return window.size() == QSize(534, 300); }));
    UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::Portrait);
}

TEST(Desktop, MinimizedWindowIsAnApplicationInTheBackground) {
    UIApplication& application = UIApplication::sharedApplication();
    // Set before the observer is added, so that this change is not among the names heard.
    application.setApplicationState(UIApplication::Active);
    QStringList heard;
    Subscription listening = NotificationCenter::shared().addObserver(
        &application, {}, [&heard](const Notification& notification) { heard << notification.name; });
    ScreenWidget widget;
    widget.show();
    widget.showMinimized();
    EXPECT_EQ(application.applicationState(), UIApplication::Background);
    widget.showNormal();
    listening.cancel();
    // The order counts: resigning comes before the background, and the foreground before becoming
    // active. Showing the widget at the start must not add a name.
    EXPECT_EQ(heard,
              QStringList(
                  {UIApplicationWillResignActiveNotification, UIApplicationDidEnterBackgroundNotification,
                   UIApplicationWillEnterForegroundNotification, UIApplicationDidBecomeActiveNotification}));
}
