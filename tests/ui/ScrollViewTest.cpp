/*
 * Drives a scroll view with fingers, wheel and touch pad and checks its offset and what its
 * delegate is told. The fixture sets the clock to manual, so the content slows down or swings back
 * just as far as pass() lets it. The listener keeps the calls as words in their order and can also
 * answer for the delegate, with a resting place or a view to zoom. The view shows 300 by 500
 * points of a content 5000 high, and its offset normally ends at 4500. The later tests add a
 * refresh header and a footer, which ask for data through callbacks.
 */
#include "platform/ui/UIButton.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/components/RefreshHeader.h"
#include "tests/ui/Stage.h"

namespace {
// Writes down what a scroll view tells.
class ScrollListener : public Object, public UIScrollViewDelegate {
public:
    QStringList steps;
    QPointF velocity, proposed;
    // Empty as long as the scroll view may rest where it proposes.
    std::optional<QPointF> wanted;
    UIView* zoomed = nullptr;

    void scrollViewWillBeginDragging(UIScrollView*) override { steps << "drag"; }
    void scrollViewWillEndDragging(UIScrollView*, const QPointF& speed, QPointF& target) override {
        steps << "let go";
        velocity = speed;
        // target goes in and out: the proposal has to be kept before wanted overwrites it.
        proposed = target;
        if (wanted) target = *wanted;
    }
    void scrollViewDidEndDragging(UIScrollView*, bool decelerates) override {
        steps << (decelerates ? "moves on" : "rests");
    }
    void scrollViewWillBeginDecelerating(UIScrollView*) override { steps << "slows"; }
    void scrollViewDidEndDecelerating(UIScrollView*) override { steps << "stopped"; }
    void scrollViewDidEndScrollingAnimation(UIScrollView*) override { steps << "animated"; }
    UIView* viewForZoomingInScrollView(UIScrollView*) override { return zoomed; }
    void scrollViewDidEndZooming(UIScrollView*, UIView*, double) override { steps << "zoomed"; }
};

class ScrollView : public Stage {
protected:
    ScrollView() {
        // Movements have to take their time here, or there would be nothing to see between the
        // lift of a finger and the rest.
        AnimationClock::shared().setFinishesAtOnce(false);
        AnimationClock::shared().setManual(true);
        view = make<UIScrollView>();
        view->setDelegate(listener);
        view->setContentSize({300, 5000});
        put(view, {0, 0, 300, 500});
    }
    ~ScrollView() override { AnimationClock::shared().setManual(false); }

    static void pass(double seconds) { AnimationClock::shared().advance(seconds); }
    double y() const { return view->contentOffset().y(); }
    static void turnWheel(const QPointF& delta, UIWheelEvent::Phase phase = UIWheelEvent::Single) {
        // The wheel turns over the middle of the view and carries the time of the manual clock, so
        // the pauses between notches are those that the test makes with pass().
        UIApplication::sharedApplication().turnWheel(
            {{150, 250}, delta, phase, AnimationClock::shared().now()});
    }

    // Stands before view, so it is there when the constructor sets the delegate and is released
    // after the view.
    Ref<ScrollListener> listener = make<ScrollListener>();
    Ref<UIScrollView> view;
};
}

TEST_F(ScrollView, FollowsAFingerAndRests) {
    Finger::drag({150, 400}, {150, 250});
    EXPECT_NEAR(y(), 142, 1); // the first 8 points make it a drag
    EXPECT_EQ(listener->steps, (QStringList{"drag", "let go", "rests"}));
    EXPECT_FALSE(view->isDragging());
}

TEST_F(ScrollView, SlowsDownAfterAFlick) {
    Finger::flick({150, 400}, {150, 300}, 0.1); // 1000 points a second
    EXPECT_TRUE(view->isDecelerating());
    EXPECT_NEAR(listener->velocity.y(), 1, 0.1);
    // The finger went 100 points and the first 8 do not scroll, so the content is at 92 when it is
    // let go. At 1000 points a second it glides about 500 further. The velocity for the delegate
    // is in points a millisecond, hence 1.
    EXPECT_NEAR(listener->proposed.y(), 92 + 500, 40);
    pass(0.5);
    const double half = y();
    EXPECT_GT(half, 350);
    EXPECT_LT(half, listener->proposed.y());
    pass(4);
    // The content must end exactly where the delegate was told, not merely near it.
    EXPECT_EQ(y(), listener->proposed.y());
    EXPECT_EQ(listener->steps, (QStringList{"drag", "let go", "moves on", "slows", "stopped"}));
}

TEST_F(ScrollView, GivesWayAtItsEndsAndComesBack) {
    Finger finger;
    finger.press({150, 100});
    finger.moveTo({150, 120});
    finger.moveTo({150, 308});
    // The finger moves 208 points and 8 are lost in recognising the drag. Beyond the end the
    // content follows less and less, here by 90 of 200.
    EXPECT_NEAR(y(), -90, 2); // 200 points of the finger
    finger.lift();
    pass(2);
    EXPECT_EQ(y(), 0);

    view->bounces = false;
    Finger::flick({150, 100}, {150, 300});
    EXPECT_EQ(y(), 0);
    // 100 points before the end at 5000 - 500 = 4500. The flick would lead past it, and without
    // bouncing the content stops there.
    view->setContentOffset({0, 4400});
    Finger::flick({150, 400}, {150, 200});
    pass(2);
    EXPECT_EQ(y(), 4500);
}

// A finger on a moving content stops it; the button below is not for that finger.
TEST_F(ScrollView, IsStoppedByAFinger) {
    auto button = make<UIButton>();
    // As large as the content, so the button lies under every finger of this test, the flick
    // included.
    button->setFrame({0, 0, 300, 5000});
    view->addSubview(button);
    int taps = 0;
    button->addTarget(
        button.get(), [&] { taps++; }, UIControl::TouchUpInside);
    Finger::flick({150, 400}, {150, 300});
    pass(0.2);
    const double before = y();
    // The content is still gliding, so this tap stops it and is used up. The next one finds it at
    // rest and reaches the button.
    Finger::tap({150, 300});
    pass(1);
    EXPECT_EQ(y(), before);
    EXPECT_EQ(listener->steps.last(), "stopped");
    EXPECT_EQ(taps, 0);
    Finger::tap({150, 300});
    EXPECT_EQ(taps, 1);
}

TEST_F(ScrollView, TurnsPages) {
    view->setPagingEnabled(true);
    view->setContentSize({1200, 500});
    // The cases build on each other, since each begins on the page where the last one ended. A
    // slow drag needs more than half a page: 200 turns it and 60 falls back. A quick 60 is enough,
    // a quick 250 still turns one page, and the last case has no page before it.
    struct {
        double way, seconds;
        int page;
    } cases[] = {{-200, 0.4, 1}, {-60, 0.4, 1}, {-60, 0.05, 2}, {250, 0.1, 1}, {250, 0.1, 0}, {250, 0.1, 0}};
    for (const auto& drag : cases) {
        Finger finger;
        if (drag.seconds < 0.3)
            Finger::flick({150, 250}, {150 + drag.way, 250}, drag.seconds);
        else
            Finger::drag({150, 250}, {150 + drag.way, 250}, drag.seconds);
        pass(1);
        EXPECT_EQ(view->contentOffset().x(), drag.page * 300) << drag.way;
    }
}

TEST_F(ScrollView, LetsItsDelegateChooseWhereItRests) {
    listener->wanted = QPointF(0, 640);
    // Without wanted, the content would glide to the proposed place.
    Finger::flick({150, 400}, {150, 300});
    pass(5);
    EXPECT_EQ(y(), 640);
}

TEST_F(ScrollView, LeavesSidewaysDragsToAPagerAround) {
    auto pager = make<UIScrollView>(QRectF(0, 0, 300, 500));
    pager->setPagingEnabled(true);
    pager->setContentSize({600, 500});
    window->addSubview(pager);
    pager->addSubview(view);
    // Goes 200 points sideways and 10 down. The inner view could follow the 10, but the drag
    // belongs to the pager as a whole, and y() has to stay 0.
    Finger::drag({250, 250}, {50, 260});
    pass(1);
    EXPECT_EQ(pager->contentOffset().x(), 300);
    EXPECT_EQ(y(), 0);
}

TEST_F(ScrollView, MovesWithTheWheel) {
    turnWheel({0, -60});
    // The second notch comes before the first has finished. Both add up to 120 and are told as one
    // drag.
    turnWheel({0, -60});
    pass(1);
    EXPECT_EQ(y(), 120);
    EXPECT_EQ(listener->steps, (QStringList{"drag", "let go", "moves on", "slows", "stopped"}));
    // 600 up from 120 would lead to -480, but the wheel does not pull the content past its top.
    turnWheel({0, 600});
    pass(1);
    EXPECT_EQ(y(), 0);

    view->setPagingEnabled(true);
    turnWheel({0, -60});
    pass(1);
    // With paging, one notch of 60 turns a whole page, which is 500 high here.
    EXPECT_EQ(y(), 500);
}

TEST_F(ScrollView, MovesWithATouchPad) {
    turnWheel({}, UIWheelEvent::Began);
    for (int frame = 0; frame < 6; frame++) {
        pass(1.0 / 60);
        turnWheel({0, -20}, UIWheelEvent::Moved);
    }
    // Six times 20, at once and without the 8 points that a finger loses. After the end the
    // content glides on with the speed of the last frames, 20 points in a sixtieth of a second.
    EXPECT_EQ(y(), 120);
    EXPECT_TRUE(view->isDragging());
    turnWheel({}, UIWheelEvent::Ended);
    pass(5);
    EXPECT_GT(y(), 500);
}

TEST_F(ScrollView, ScrollsWhenAsked) {
    view->setContentOffset({0, 300}, true);
    pass(0.1);
    EXPECT_GT(y(), 10);
    EXPECT_LT(y(), 290);
    pass(1);
    EXPECT_EQ(y(), 300);
    // A movement that the program asks for is neither a drag nor a slowing down, and the delegate
    // hears of its end alone.
    EXPECT_EQ(listener->steps, QStringList{"animated"});
    view->scrollRectToVisible({0, 900, 10, 100}, false);
    // The view shows 300 to 800 and the area ends at 1000. It moves no further than needed, to
    // 1000 - 500.
    EXPECT_EQ(y(), 500);
}

// A pull-down header makes room for itself while the content swings back.
TEST_F(ScrollView, KeepsToItsInsets) {
    view->setContentInset(makeInsets(50, 0, 0, 0));
    // Content that lies at its top follows the inset, in both directions.
    EXPECT_EQ(y(), -50);
    view->setContentInset({});
    EXPECT_EQ(y(), 0);
    Finger::flick({150, 100}, {150, 300});
    pass(0.05);
    // The content is on its way back to 0 when the inset changes. It has to end at the new top,
    // -54, and not where the movement was headed at first.
    view->setContentInset(makeInsets(54, 0, 0, 0));
    pass(2);
    EXPECT_EQ(y(), -54);
    view->setContentOffset({0, 4500});
    view->setContentSize({300, 1000});
    // The offset of 4500 no longer exists in a content of 1000, so it is drawn back to 1000 - 500.
    EXPECT_EQ(y(), 500);
}

TEST_F(ScrollView, ZoomsAtTheFingers) {
    auto picture = make<UIView>(QRectF(0, 0, 300, 500));
    view->addSubview(picture);
    view->setContentSize({300, 500});
    listener->zoomed = picture.get();
    view->minimumZoomScale = 1;
    view->maximumZoomScale = 2;
    Finger left, right;
    left.press({100, 250});
    right.press({200, 250});
    for (int step = 1; step <= 20; step++) {
        // Each finger moves 40 points outwards in 20 steps. Their distance grows from 100 to 180,
        // which gives a scale of about 1.8.
        left.moveTo({100 - step * 2.0, 250});
        right.moveTo({200 + step * 2.0, 250});
    }
    EXPECT_NEAR(view->zoomScale(), 1.8, 0.1);
    // The point between the fingers must stay below them while the picture grows around it.
    EXPECT_NEAR(picture->convertPointToView({150, 250}, nullptr).x(), 150, 1);
    left.lift();
    right.lift();
    pass(1);
    EXPECT_EQ(listener->steps.last(), "zoomed");
    EXPECT_NEAR(view->contentSize().width(), 300 * view->zoomScale(), 0.1);
    view->setZoomScale(5, true);
    pass(1);
    // A scale beyond the maximum is cut down to it.
    EXPECT_EQ(view->zoomScale(), 2);
    view->setZoomScale(1, false);
    EXPECT_EQ(view->contentOffset(), QPointF());
}

TEST_F(ScrollView, MeasuresItsContentByConstraints) {
    auto tall = make<UIView>();
    view->addSubview(tall);
    // Otherwise the frame of the view would be turned into constraints of its own, which would
    // contradict the ones below.
    tall->setTranslatesAutoresizingMaskIntoConstraints(false);
    tall->pinEdges(view.get());
    // The pinned edges tie the content to the view, and the height gives it its length. The width
    // has to come from the visible width, which also keeps the content from scrolling sideways.
    NSLayoutConstraint::activate({tall->heightAnchor() == 1234, tall->widthAnchor() == view->widthAnchor()});
    window->layoutIfNeeded();
    EXPECT_EQ(view->contentSize(), QSizeF(300, 1234));
}

// A subclass decides by the direction whether a drag begins, and may keep the content where it is.
TEST_F(ScrollView, LeavesItsDragsToSubclasses) {
    class OneWay : public UIScrollView {
    public:
        QPointF followed;
        bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override {
            const QPointF way = panGestureRecognizer()->translationInView(this);
            const QPointF speed = panGestureRecognizer()->velocityInView(this);
            // Other recognizers are let through. The drag itself begins only when it goes exactly
            // level and to the left, both in its way and in its speed.
            return recognizer != panGestureRecognizer() || (way.y() == 0 && way.x() < 0 && speed.x() < 0);
        }
        // Does not call the base class, so the content stays at 300 while the drag is followed.
        void handlePan(UIPanGestureRecognizer& pan) override { followed = pan.translationInView(this); }
    };
    auto pages = make<OneWay>();
    pages->setContentSize({900, 500});
    pages->setContentOffset({300, 0});
    put(pages, {0, 0, 300, 500});
    Finger::drag({50, 250}, {250, 250});
    // To the left, but 10 points upwards as well, so it is refused like the one to the right.
    Finger::drag({250, 250}, {50, 240});
    EXPECT_EQ(pages->followed, QPointF());
    Finger::drag({250, 250}, {50, 250});
    // 200 points to the left without the 8 that make it a drag.
    EXPECT_NEAR(pages->followed.x(), -192, 1);
    EXPECT_EQ(pages->contentOffset().x(), 300);
}

TEST_F(ScrollView, AsksForNewDataWhenPulledDown) {
    int asked = 0;
    view->addSubview(make<RefreshHeader>([&] { asked++; }));
    Finger::drag({150, 100}, {150, 200}); // 92 points, of which the content follows 46
    EXPECT_EQ(asked, 0);
    Finger::drag({150, 100}, {150, 300});
    EXPECT_EQ(asked, 1);
    pass(2);
    // The header holds the content down by its own height until endRefreshing().
    EXPECT_EQ(y(), -RefreshHeader::headerHeight);
    // A second pull during the refresh must not ask again.
    Finger::drag({150, 100}, {150, 300});
    EXPECT_EQ(asked, 1);
    RefreshHeader::of(view.get())->endRefreshing();
    pass(2);
    EXPECT_EQ(y(), 0);
    EXPECT_EQ(view->contentInset(), UIEdgeInsets());
}

TEST_F(ScrollView, AsksForNewDataAfterThreeNotchesThatBeginAtItsTop) {
    int asked = 0;
    view->addSubview(make<RefreshHeader>([&] { asked++; }));
    const auto turn = [](int notches) {
        for (; notches > 0; --notches) {
            turnWheel({0, 60});
            pass(0.1);
        }
    };
    view->setContentOffset({0, 120});
    // Two notches reach the top from 120 and ten go beyond it. None of them counts, because this
    // turning began below the top.
    turn(12); // on the way to the top, and beyond it
    EXPECT_EQ(asked, 0);
    // A pause of a second ends a series of notches. The two before the next pause and the two
    // after it are therefore not added up, and only the third in one series asks.
    pass(1);
    turn(2);
    pass(1);
    turn(2);
    EXPECT_EQ(asked, 0);
    turn(1);
    EXPECT_EQ(asked, 1);
}

TEST_F(ScrollView, AsksForMoreWhenItsEndIsReached) {
    int asked = 0;
    auto footer = make<LoadMoreFooter>([&] { asked++; });
    view->addSubview(footer);
    view->setContentOffset({0, 4300});
    EXPECT_EQ(asked, 0);
    Finger::flick({150, 400}, {150, 200});
    pass(3);
    EXPECT_EQ(asked, 1);
    // The footer adds its height to the lower end, so the content rests with the footer in sight.
    EXPECT_EQ(y(), 4500 + LoadMoreFooter::footerHeight);
    view->setContentSize({300, 6000}); // the next page has come
    footer->endRefreshing();
    EXPECT_EQ(footer->y(), 6000);
    footer->removeFromSuperview();
    // The footer made that room itself and must take it back when it leaves.
    EXPECT_EQ(view->contentInset(), UIEdgeInsets());
}

TEST_F(ScrollView, AsksOnceASwipeForWhatFailsAtOnce) {
    int asked = 0;
    // Declared before it is made, so that the callback can capture it by reference. It is filled
    // by the time the callback runs.
    Ref<LoadMoreFooter> footer;
    footer = make<LoadMoreFooter>([&] {
        asked++;
        // The failure comes while the content still lies at its end, where the footer would ask.
        // It has to wait for another swipe, or it would ask over and over.
        footer->setFailed(true);
        footer->endRefreshing();
    });
    view->addSubview(footer);
    view->setContentOffset({0, 4300});
    Finger::flick({150, 400}, {150, 200});
    pass(3);
    EXPECT_EQ(asked, 1);
    Finger::flick({150, 400}, {150, 200});
    pass(3);
    EXPECT_EQ(asked, 2);
}

TEST_F(ScrollView, MayGoAwayBelowAFinger) {
    Finger::flick({150, 400}, {150, 200});
    Finger finger;
    finger.press({150, 300});
    const QPointer<UIScrollView> gone = view.get();
    // The temporary Ref from the exchange is the last one of the test and ends with this
    // statement, while the content glides and a finger lies on it.
    std::exchange(view, nullptr)->removeFromSuperview();
    Actor::endClosed();
    ASSERT_FALSE(gone);
    // The finger still goes through its movement and lift, although the view it pressed is gone.
    finger.moveTo({150, 200});
    finger.lift();
    // The slowing down must have left the clock together with its view.
    EXPECT_TRUE(AnimationClock::shared().isIdle());
}
