/*
 * Plays fingers on a window and checks which recognizers report, in which states, and what the
 * touched view still hears. watch() attaches a recognizer that writes its states to log, while
 * Listener notes the plain touch calls in heard, so the two together show who got a touch. The
 * fixture stops the shared animation clock, and tests move it on by hand instead of waiting. One
 * test lets it run again, to see what a blocked program makes of a short tap.
 */
#include "platform/ui/UIApplication.h"
#include "platform/ui/UILongPressGestureRecognizer.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UIPinchGestureRecognizer.h"
#include "platform/ui/UISwipeGestureRecognizer.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"

#include <QCoreApplication>
#include <QThread>
#include <QTimer>

#include <gtest/gtest.h>

namespace {
// Notes the touches it gets. With keepsTaps it turns down tap recognizers, also one that sits on
// the window above it, the way a button keeps its taps to itself.
class Listener : public UIView {
public:
    using UIView::UIView;
    void touchesBegan(const UITouches&, const UIEvent&) override { heard += "began "; }
    void touchesMoved(const UITouches&, const UIEvent&) override { heard += "moved "; }
    void touchesEnded(const UITouches&, const UIEvent&) override { heard += "ended "; }
    void touchesCancelled(const UITouches&, const UIEvent&) override { heard += "cancelled "; }
    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override {
        return !keepsTaps || !qobject_cast<UITapGestureRecognizer*>(recognizer);
    }
    QString heard;
    bool keepsTaps = false;
};

class GestureTest : public testing::Test {
protected:
    GestureTest() {
        // Stopped before anything is shown or touched, so that time passes just when a test says
        // so.
        clock.setManual(true);
        window->makeKeyAndVisible();
        window->addSubview(view);
        clock.advance(1); // the last test's taps are long past
    }
    // The clock is shared, and left stopped it would hold up whatever runs after this test.
    ~GestureTest() override { clock.setManual(false); }

    // Writes down a recognizer's states: "pan:1 pan:2 pan:3 ".
    template <typename T>
    Ref<T> watch(const Ref<UIView>& target, const QString& name) {
        auto recognizer = make<T>();
        recognizer->addTarget(window.get(), [this, name](UIGestureRecognizer& gesture) {
            // States are written as numbers, as in UIKit: 1 began, 2 changed, 3 ended. A tap or
            // swipe reports 3 alone.
            const QString entry = name + ':' + QString::number(gesture.state()) + ' ';
            // A state that repeats is written once, so a pan over many moves still reads "pan:1
            // pan:2 pan:3 ".
            if (!log.endsWith(entry)) log += entry;
        });
        target->addGestureRecognizer(recognizer);
        return recognizer;
    }

    AnimationClock& clock = AnimationClock::shared();
    Ref<UIWindow> window = make<UIWindow>();
    Ref<Listener> view = make<Listener>(QRectF(50, 50, 200, 200));
    QString log;
};
}

TEST_F(GestureTest, TapTakesTheTouchFromTheView) {
    watch<UITapGestureRecognizer>(view, "inner");
    watch<UITapGestureRecognizer>(window, "outer");
    Finger::tap(view.get());
    EXPECT_EQ(log, "inner:3 ") << "the nearer one wins";
    // The view gets the touch first, as usual. The recognized tap then takes it away, so it ends
    // as cancelled.
    EXPECT_EQ(view->heard, "began cancelled ");
}

TEST_F(GestureTest, AButtonKeepsItsTaps) {
    view->keepsTaps = true;
    watch<UITapGestureRecognizer>(window, "outer");
    Finger::tap(view.get());
    EXPECT_EQ(log, "");
    EXPECT_EQ(view->heard, "began ended ");
}

TEST_F(GestureTest, SingleTapWaitsForTheDoubleTapToFail) {
    auto single = watch<UITapGestureRecognizer>(view, "single");
    auto twice = watch<UITapGestureRecognizer>(view, "double");
    twice->numberOfTapsRequired = 2;
    single->requireGestureRecognizerToFail(twice.get());
    // This tap could be the first of two, so the single one has to hold back.
    Finger::tap(view.get());
    EXPECT_EQ(log, "");
    // Half a second without another tap makes the double tap fail, which lets the single one go.
    clock.advance(0.5);
    EXPECT_EQ(log, "single:3 ");

    log.clear();
    Finger::tap(view.get());
    Finger::tap(view.get());
    clock.advance(1);
    EXPECT_EQ(log, "double:3 ");
}

TEST_F(GestureTest, PanReportsWayAndSpeed) {
    auto pan = watch<UIPanGestureRecognizer>(view, "pan");
    watch<UITapGestureRecognizer>(view, "tap");
    QPointF way, speed;
    pan->addTarget(window.get(), [&](UIGestureRecognizer&) {
        way = pan->translationInView(nullptr);
        speed = pan->velocityInView(nullptr);
    });
    Finger::flick({100, 100}, {200, 100}, 0.2);
    EXPECT_EQ(log, "pan:1 pan:2 pan:3 ");
    // The finger travels 100 points, but the first 8 are spent on making it a pan and do not
    // count.
    EXPECT_NEAR(way.x(), 92, 0.01);
    // 100 points in 0.2 seconds are 500 a second.
    EXPECT_NEAR(speed.x(), 500, 60);
    // heard ends with a space, so the last part is empty and the last word is the second from the
    // end.
    EXPECT_EQ(view->heard.section(' ', -2, -2), "cancelled");

    Finger::drag({100, 100}, {200, 100}, 0.2);
    EXPECT_EQ(speed, QPointF()) << "a finger that rests before it lifts throws nothing";
}

TEST_F(GestureTest, LongPressBeginsUnderARestingFinger) {
    watch<UILongPressGestureRecognizer>(view, "press");
    watch<UITapGestureRecognizer>(view, "tap");
    Finger finger;
    finger.press({100, 100});
    // The time passes with the finger down and still; the press has to begin without any new touch
    // event.
    clock.advance(0.6);
    EXPECT_EQ(log, "press:1 ");
    // Once begun, the press follows the finger even 50 points away, and the tap no longer fires.
    finger.moveTo({150, 100});
    finger.lift();
    EXPECT_EQ(log, "press:1 press:2 press:3 ");
}

TEST_F(GestureTest, AShortTapStaysOneWhileTheProgramStandsStill) {
    watch<UILongPressGestureRecognizer>(view, "press");
    watch<UITapGestureRecognizer>(view, "tap");
    // Real time is needed here, since the timer and the sleep below do not follow the manual
    // clock.
    clock.setManual(false);
    Finger finger;
    finger.press({100, 100});
    bool isLifted = false;
    // Due after 50 ms, but handled only when events are processed again, about 900 ms after the
    // press. The long press is overdue by then as well and must not win.
    QTimer::singleShot(50, window.get(), [&] {
        finger.lift();
        isLifted = true;
    });
    QThread::msleep(900);
    // Runs until the lift has happened, since the timer's function uses finger and isLifted from
    // this scope.
    while (!isLifted)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    EXPECT_EQ(log, "tap:3 ");
}

TEST_F(GestureTest, TwoFingersPinch) {
    auto pinch = watch<UIPinchGestureRecognizer>(view, "pinch");
    // Without it the view would not take the second finger.
    view->setMultipleTouchEnabled(true);
    Finger first, second;
    first.press({100, 150});
    second.press({200, 150});
    second.moveTo({240, 150});
    // The scale compares the fingers' distance with the one at the start: 140 / 100 here, then 150
    // / 100 after the first has moved out too.
    EXPECT_NEAR(pinch->scale(), 1.4, 0.01);
    first.moveTo({90, 150});
    EXPECT_NEAR(pinch->scale(), 1.5, 0.01);
    // One finger is not enough for a pinch, so lifting the first ends it while the second is still
    // down.
    first.lift();
    EXPECT_EQ(log, "pinch:1 pinch:2 pinch:3 ");
}

TEST_F(GestureTest, SwipeWantsItsDirection) {
    watch<UISwipeGestureRecognizer>(view, "right");
    auto left = watch<UISwipeGestureRecognizer>(view, "left");
    left->direction = UISwipeGestureRecognizer::Left;
    // 100 to the left and 10 down still counts as left. The next one goes 100 right and 90 down,
    // too slanted for the recognizer that waits for right.
    Finger::flick({200, 100}, {100, 110});
    Finger::flick({100, 100}, {200, 190});
    EXPECT_EQ(log, "left:3 ");
}

namespace {
// Answers the recognizer from three flags, so each case can change one answer. As they start out,
// the inner tap wins alone.
class Judge : public Object, public UIGestureRecognizerDelegate {
public:
    bool gestureRecognizerShouldBegin(UIGestureRecognizer*) override { return begins; }
    bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch*) override { return receives; }
    bool gestureRecognizerShouldRecognizeSimultaneously(UIGestureRecognizer*, UIGestureRecognizer*) override {
        return together;
    }
    bool begins = true, receives = true, together = false;
};
}

TEST_F(GestureTest, AsksItsDelegate) {
    struct Case {
        bool begins, receives, together;
        const char* expected;
    };
    // Refusing to begin or refusing the touch hands the tap to the outer recognizer. Allowing both
    // together lets both report, the inner one first.
    for (const Case& one :
         {Case{true, true, false, "inner:3 "}, Case{false, true, false, "outer:3 "},
          Case{true, false, false, "outer:3 "}, Case{true, true, true, "inner:3 outer:3 "}}) {
        log.clear();
        auto judge = make<Judge>();
        judge->begins = one.begins;
        judge->receives = one.receives;
        judge->together = one.together;
        auto inner = watch<UITapGestureRecognizer>(view, "inner"),
             outer = watch<UITapGestureRecognizer>(window, "outer");
        inner->setDelegate(judge);
        Finger::tap(view.get());
        EXPECT_EQ(log, one.expected);
        // Both are taken off again, or the next case would find two of each and log more than it
        // expects.
        view->removeGestureRecognizer(inner.get());
        window->removeGestureRecognizer(outer.get());
    }
}

TEST_F(GestureTest, SurvivesAViewThatGoesAway) {
    auto tap = watch<UITapGestureRecognizer>(view, "tap");
    tap->addTarget(window.get(), [this](UIGestureRecognizer&) { window->removeAllSubviews(); });
    // The test lets go of its own references to recognizer and view, so removing the view from the
    // window during the tap really destroys it. The QPointer turns null then.
    tap = nullptr;
    const QPointer<UIView> gone = view.get();
    view = nullptr;
    Finger::tap({100, 100});
    EXPECT_FALSE(gone);
    EXPECT_EQ(log, "tap:3 ");
}

TEST_F(GestureTest, ExclusiveTouchKeepsOtherFingersOut) {
    auto other = make<Listener>(QRectF(50, 300, 200, 200));
    window->addSubview(other);
    view->setExclusiveTouch(true);
    Finger first, second;
    // The first finger rests on the exclusive view, so the second, which comes down on the other
    // one, is not delivered.
    first.press({100, 100});
    second.press({100, 350});
    EXPECT_EQ(other->heard, "");
    UIApplication::sharedApplication().beginIgnoringInteractionEvents();
    first.lift();
    second.lift();
    // Clears what the first finger left, so that only the tap made while events are ignored could
    // show up.
    view->heard.clear();
    Finger::tap(view.get());
    // Ignoring is set on the shared application and has to end here, or later tests would get no
    // touches.
    UIApplication::sharedApplication().endIgnoringInteractionEvents();
    EXPECT_EQ(view->heard, "");
}
