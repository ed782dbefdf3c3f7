/*
 * Drives a paged view with fingers, keys, wheel events and direct calls, then checks which page
 * comes to rest. Tests on EachAnimation run once for each of the types 0, 1 and 2; those on Pager
 * set a type themselves or keep the fixture's. Pages count from 0 to 4. The book records pages
 * shown and turns refused, so several tests check the path as well as the end, while wait() gives
 * animated turns time to finish.
 */
#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"
#include "platform/ui/UIApplication.h"
#include "tests/app/Reader/Pages/Pager.h"

namespace {
class EachAnimation : public Pager, public testing::WithParamInterface<int> {
protected:
    EachAnimation() { pages->setAnimationType(GetParam()); }

    static void wheel(QPointF delta, UIWheelEvent::Phase phase = UIWheelEvent::Single) {
        UIApplication::sharedApplication().turnWheel(
            {{180, 300}, delta, phase, AnimationClock::shared().now()});
        // Spaces events one frame apart, so a run of calls spreads over time as real scrolling
        // does.
        wait(1.0 / 60);
    }
};

// A plan that holds pages up to index 2, whatever the other arguments, so page 3 is already
// outside it. The counters let a test tell one call from two.
struct TrainingUpToPageTwo : ZQTrainingInfo {
    bool isInPlan(int, int pageIndex, int, bool) override { return pageIndex <= 2; }
    void calcStartAndEndPageIndex(int) override {}
    bool isOutEndLimited() const override { return true; }
    bool showTodayTrainingCelebrate() override { return false; }
    void stopTTS() override { ++stops; }
    void buyTrainingBook() override { ++purchases; }
    int stops = 0, purchases = 0;
};

// Searches only the direct subviews of the key window and returns the first alert, or null if
// there is none. The caller gets no ownership.
UIAlertView* shownAlert() {
    for (const Ref<UIView>& view : UIApplication::sharedApplication().keyWindow()->subviews())
        if (auto* alert = qobject_cast<UIAlertView*>(view.get())) return alert;
    return nullptr;
}
}

INSTANTIATE_TEST_SUITE_P(PageTurning, EachAnimation, testing::Values(0, 1, 2));

TEST_P(EachAnimation, AFlickTurnsOnePage) {
    open(2);
    Finger::flick({370, 300}, {20, 300}, 0.05);
    wait();
    expectRestingAt(3);
    Finger::flick({100, 300}, {200, 300});
    wait();
    expectRestingAt(2);
    // Only pages reached by turning are recorded; the page opened at the start is not.
    EXPECT_EQ(book->shown, QList({3, 2}));
}

TEST_P(EachAnimation, NothingLeadsPastTheEnds) {
    open(0);
    Finger::flick({100, 300}, {300, 300});
    pressQuickly(Qt::Key_Left);
    pages->scrollToPrevPage(true);
    expectRestingAt(0);
    // Three attempts to go back leave two entries, so not every way of asking records a refusal.
    EXPECT_EQ(book->refused, QList({PrevSide, PrevSide}));

    open(4);
    Finger finger;
    finger.press({200, 300});
    // The finger first goes 40 points towards page 3, then ends 180 points left of its start.
    // Nothing follows page 4, so its colour must still reach x = 370.
    glide(finger, 200, 240);
    glide(finger, 240, 20);
    EXPECT_EQ(colorAt(370), FivePages::shadeOf(4));
    finger.lift();
    wait();
    expectRestingAt(4);
}

TEST_P(EachAnimation, AMouseMayLeaveTheScreenWithThePage) {
    open(3);
    Finger finger;
    finger.press({300, 300});
    // The drag ends 900 points to the left, outside the window, and must still count as one turn.
    glide(finger, 300, -600, 30);
    finger.lift();
    wait();
    expectRestingAt(4);
    EXPECT_EQ(book->shown, QList{4});
}

TEST_P(EachAnimation, ATurnOnRequestCompletesOnce) {
    open(0);
    // The first pass goes from page 0 to 2 and the second from 2 to 4, using up the book exactly.
    for (const bool scrolls : {false, true}) {
        const int from = FivePages::numberOf(pages->curContentPageView());
        pages->scrollToNextPage(false, scrolls);
        expectRestingAt(from + 1);
        pages->scrollToNextPage(true, scrolls);
        // Asking again during a turn must not add a page: the first pass ends at 2, not 3.
        if (pages->isScrolling()) pages->scrollToNextPage(true, scrolls);
        wait();
        expectRestingAt(from + 2);
    }
    EXPECT_EQ(book->shown, QList({1, 2, 3, 4}));
}

TEST_P(EachAnimation, AJumpEndsTheTurnUnderWay) {
    const std::function<void()> turns[] = {[&] { pages->scrollToNextPage(true); },
                                           [&] { pressQuickly(Qt::Key_Right); },
                                           [&] {
                                               Finger::flick({300, 300}, {200, 300});
                                           }};
    for (const auto& turn : turns) {
        open(0);
        turn();
        wait(0.05);
        // Cleared while the turn is still running, so anything that turn reports later would show
        // up beside the 3.
        book->shown.clear();
        pages->setCurContentPageView(FivePages::page(3));
        wait();
        expectRestingAt(3);
        EXPECT_EQ(book->shown, QList{3});
    }
}

TEST_P(EachAnimation, EveryKeyAndEveryNotchIsOnePage) {
    open(0);
    // The first four keys lead from page 0 to 4 and Up returns to 3. The wheel then goes back for
    // each positive delta, to 2 and 1, and forward to 2 for the negative one.
    for (const int key : {Qt::Key_Right, Qt::Key_Down, Qt::Key_PageDown, Qt::Key_Space, Qt::Key_Up})
        EXPECT_TRUE(pressQuickly(key));
    EXPECT_FALSE(pressQuickly(Qt::Key_A));
    wheel({0, 60});
    wheel({0, 60});
    wheel({0, -60});
    wait();
    expectRestingAt(2);
    EXPECT_EQ(book->shown, QList({1, 2, 3, 4, 3, 2, 1, 2}));
}

TEST_P(EachAnimation, ASwipeOnATouchPadIsOnePage) {
    open(0);
    wheel({}, UIWheelEvent::Began);
    // Eighty events add up to 2000 points sideways, yet everything between Began and Ended is one
    // gesture and turns one page. The small vertical part must not matter.
    for (const auto phase : {UIWheelEvent::Moved, UIWheelEvent::Momentum})
        for (int step = 0; step < 40; ++step)
            wheel({-25, 2}, phase);
    wheel({}, UIWheelEvent::Ended);
    wait();
    expectRestingAt(1);

    // The deltas swell to 90 and fade, 305 in all. Three of them reach the 60 that turns a page as
    // a single notch, but here the whole run may turn only one.
    for (const double step : {3, 12, 40, 60, 90, 60, 30, 8, 2}) // from a pad that tells no phases
        wheel({0, -step});
    wait();
    expectRestingAt(2);
}

TEST_P(EachAnimation, ATrainingEndsAtTodaysLastPage) {
    const auto training = make<TrainingUpToPageTwo>();
    training->enterBookEndPage(); // today's task is done
    pages->setTrainingInfo(training.get());
    pages->setCalcTrainingLimited(true);
    open(2);
    Finger finger;
    finger.press({330, 300});
    // Starts towards the previous page and then reverses far to the left, so the limit is met in
    // the middle of a drag.
    glide(finger, 330, 360);
    glide(finger, 360, 10);
    finger.lift();
    wait();
    pages->scrollToNextPage(false);
    expectRestingAt(2);
    // The drag and the direct call both try to pass page 2, but speech is stopped only once.
    EXPECT_EQ(training->stops, 1);

    UIAlertView* alert = shownAlert();
    ASSERT_TRUE(alert);
    EXPECT_EQ(alert->buttonTitleAtIndex(0), "明日再读");
    // Button 1 is the one that leads to buyTrainingBook().
    alert->dismissWithClickedButtonIndex(1, false);
    wait();
    EXPECT_EQ(training->purchases, 1);
}

// Negative distances pull towards the next page. A finger that rests for 0.2 s before lifting has
// no speed left, so distance alone decides: with type 2, 110 points stay on page 2 and 150 turn.
// Without the rest, speed counts too: with type 2, 30 points at 5 per frame are enough.
TEST_F(Pager, WhereADragLands) {
    struct Case {
        int type;
        double distance, pointsPerFrame;
        bool rests;
        int page;
    };
    for (const Case& drag : std::initializer_list<Case>{
             {0, -30, 5, true, 3},
             {0, 30, 5, true, 1},
             {0, -11, 5, true, 2},
             {0, -160, 2, false, 3},
             {0, -60, 2, false, 2},
             {0, 250, 2, false, 1},
             {1, -30, 5, true, 3},
             {1, 30, 5, true, 1},
             {1, -160, 2, false, 3},
             {2, -150, 5, true, 3},
             {2, 150, 5, true, 1},
             {2, -110, 5, true, 2},
             {2, -30, 5, false, 3},
         }) {
        SCOPED_TRACE(testing::Message() << drag.type << " " << drag.distance);
        pages->setAnimationType(drag.type);
        open(2);
        Finger finger;
        finger.press({180, 300});
        glide(finger, 180, 180 + drag.distance, drag.pointsPerFrame);
        if (drag.rests) wait(0.2);
        finger.lift();
        wait();
        expectRestingAt(drag.page);
    }
}

TEST_F(Pager, FlicksMayFollowEachOtherBeforeThePagesRest) {
    open(0);
    for (int flick = 0; flick < 3; ++flick) {
        Finger::flick({300, 300}, {150, 300});
        // Too short for a turn to settle, so each flick lands on moving pages and must still
        // count.
        wait(0.15);
    }
    wait();
    expectRestingAt(3);
}

TEST_F(Pager, TheEarlierPageSlidesOverTheLaterOne) {
    pages->setAnimationType(ZQContentScrollView::Slide);
    open(2);
    const UIView *current = pages->curContentPageView(), *next = pages->nextContentPageView();
    // The page's left edge in window coordinates, which shows whether it has moved.
    const auto left = [](const UIView* page) { return page->convertPointToView({}, nullptr).x(); };
    Finger finger;
    finger.press({200, 300});
    // Page 2 follows the finger 150 points left and uncovers page 3, which stays at x = 0 beneath
    // it.
    glide(finger, 200, 50);
    EXPECT_EQ(colorAt(100), FivePages::shadeOf(2));
    EXPECT_EQ(colorAt(350), FivePages::shadeOf(3));
    EXPECT_LT(colorAt(235).green(), 190); // the shadow
    EXPECT_EQ(left(next), 0);
    // Now 150 points right of the start, the drag brings page 1 in over page 2, which is the one
    // to stay still.
    glide(finger, 50, 350);
    EXPECT_EQ(colorAt(100), FivePages::shadeOf(1));
    EXPECT_EQ(colorAt(350), FivePages::shadeOf(2));
    EXPECT_EQ(left(current), 0);
}

TEST_F(Pager, KeepsItsPageAtAnotherSizeAndWithAGap) {
    open(2);
    pressQuickly(Qt::Key_Right);
    pages->setPageGap(10);
    for (const QSizeF size : {QSizeF(667, 375), QSizeF(300, 500)}) {
        pages->setSize(size);
        // Lays out at once, so page 3 must be in place without any wait() after the change of
        // size.
        window()->layoutIfNeeded();
        expectRestingAt(3);
    }
}

TEST_F(Pager, GivesNeighboursTheirSizeAtOnce) {
    pages->setPageGap(10);
    open(2);
    // The gap must not alter the neighbour's size, which has to be right straight after open().
    EXPECT_EQ(pages->nextContentPageView()->size(), pages->size());
}

TEST_F(Pager, StaysForTwoFingersASelectionAndUnderAnotherView) {
    open(2);
    {
        Finger first, second;
        first.press({300, 300});
        second.press({340, 300});
        // Pulls 250 points left, enough for a turn with one finger, but the second is down. The
        // block ends both fingers before the next part.
        glide(first, 300, 50);
    }
    ZQSelectionHandlerMaster::shared().status = ZQSelectionHandlerMaster::Selecting;
    press(Qt::Key_Right);
    Finger::flick({300, 300}, {100, 300}); // only ends the selection
    EXPECT_EQ(ZQSelectionHandlerMaster::shared().status, ZQSelectionHandlerMaster::None);
    // Covers the whole window, so the key press must no longer reach the pages.
    put(make<UIView>(), window()->bounds());
    press(Qt::Key_Right);
    wait();
    // One check is enough for all the attempts: each one pulls towards page 3, so none could undo
    // another.
    expectRestingAt(2);
}
