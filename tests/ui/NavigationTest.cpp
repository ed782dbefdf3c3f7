/*
 * Pushes, pops and swipes between pages a, b and c in a navigation controller and checks the
 * stack, the view frames and the notes that the pages write. Time stands still until wait() moves
 * it, so a test can look into the middle of a movement. heard() empties the log, and an
 * expectation therefore covers just the notes since the last call. push() waits the movement out,
 * while tests that need its middle call pushViewController themselves.
 */
#include "tests/ui/Pages.h"

#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScrollView.h"

namespace {
class NavigationTest : public Phone {
protected:
    // The members exist before this body runs, so navigation already holds a. Showing it makes a
    // write its first notes, and heard() drops them so that a test begins with an empty log.
    NavigationTest() {
        show(navigation);
        heard();
    }
    QString stack() const {
        QString names;
        for (const auto& page : navigation->viewControllers())
            names += page->title();
        return names;
    }
    void push(const Ref<Page>& page) {
        navigation->pushViewController(page, true);
        wait(1);
    }

    // The pages keep a pointer to the log of Phone, which is built before them and outlives the
    // window that Phone lets go in its destructor.
    Ref<Page> a = make<Page>("a", &log), b = make<Page>("b", &log), c = make<Page>("c", &log);
    // Must stay below a, since members are built in the order of their declaration.
    Ref<UINavigationController> navigation = make<UINavigationController>(a);
};

// Lets the page slide in as a panel, and takes half a second.
class Panel : public Object,
              public UINavigationControllerDelegate,
              public UIViewControllerAnimatedTransitioning {
public:
    UIViewControllerAnimatedTransitioning* animationControllerForOperation(UINavigationController*, Operation,
                                                                           UIViewController*,
                                                                           UIViewController*) override {
        return this;
    }
    double transitionDuration(UIViewControllerContextTransitioning*) override { return 0.5; }
    void animateTransition(UIViewControllerContextTransitioning* context) override {
        // The completion runs after this method has returned, so it holds the context by a Ref of
        // its own. The changes capture page and place by reference and may run only before the
        // return.
        const Ref<UIViewControllerContextTransitioning> step(context);
        UIView* page = step->toViewController()->view();
        const QRectF place = step->finalFrameForViewController(step->toViewController());
        // The page starts one width to the right, at x 375 on this screen, and ends with its left
        // edge moved in by 90, which leaves 375 - 90 = 285 of width.
        page->setFrame(place.translated(place.width(), 0));
        step->containerView()->addSubview(page);
        UIView::animate(
            0.5, [&] { page->setFrame(place.adjusted(90, 0, 0, 0)); },
            [step](bool finished) { step->completeTransition(finished); });
    }
};
}

TEST_F(NavigationTest, PushAndPopTellThePagesInOrder) {
    navigation->pushViewController(b, true);
    EXPECT_EQ(heard(), "a- b+");
    wait(0.1);
    EXPECT_TRUE(navigation->isInTransition());
    photograph("push");
    wait(0.5);
    EXPECT_EQ(heard(), "a. b!");
    EXPECT_EQ(a->view()->window(), nullptr);

    // The page is handed back at once, although its movement has yet to run and its parent is
    // cleared at the end.
    EXPECT_EQ(navigation->popViewController(true), b);
    wait(1);
    EXPECT_EQ(heard(), "b- a+ b. a!");
    EXPECT_EQ(b->parentViewController(), nullptr);
    EXPECT_EQ(navigation->popViewController(true), nullptr); // the first page stays
}

TEST_F(NavigationTest, StepsDuringAMovementFollowIt) {
    navigation->pushViewController(b, true);
    navigation->pushViewController(c, true);
    EXPECT_EQ(stack(), "abc");
    // The stack names c at once, but its movement waits for that of b. One step of time ends the
    // first movement and the next step ends the second.
    wait(1);
    wait(1);
    EXPECT_TRUE(c->isOnScreen());
    EXPECT_EQ(heard(), "a- b+ a. b! b- c+ b. c!");
    // c stays on top and b was hidden already, so no page has anything to note.
    navigation->setViewControllers({a, c}, false);
    EXPECT_EQ(heard(), "");
    navigation->popToRootViewController(false);
    EXPECT_EQ(heard(), "c- a+ c. a!");
}

TEST_F(NavigationTest, SwipeFromTheEdgeGoesBack) {
    push(b);
    heard();
    Finger finger;
    finger.press({4, 300});
    // Fifteen moves of 14 points lead from x 4 to x 200. While the finger is down the pages know
    // only that they will go or come, and "b. a!" has to wait for the lift.
    for (int x = 4; x <= 200; x += 14)
        finger.moveTo({double(x), 300});
    EXPECT_EQ(heard(), "b- a+");
    photograph("swipe-back");
    finger.lift();
    wait(1);
    EXPECT_EQ(stack(), "a");
    EXPECT_EQ(heard(), "b. a!");
}

TEST_F(NavigationTest, SwipeThatTurnsBackLeavesThePage) {
    push(b);
    heard();
    Finger finger;
    finger.press({4, 300});
    for (const double x : {30, 90, 150, 120, 80, 40})
        finger.moveTo({x, 300});
    finger.lift();
    wait(1);
    EXPECT_EQ(stack(), "ab");
    // Turning back takes "b- a+" back with "a- b+". Then b is told that it has appeared before a
    // is told that it has gone, the reverse of the order in a finished pop.
    EXPECT_EQ(heard(), "b- a+ a- b+ b! a.");
    EXPECT_EQ(b->view()->frame(), UIScreen::mainScreen().bounds());

    Finger::drag({4, 300}, {4, 500}); // up and down is no way back
    // Long enough and in the right direction, but it begins 100 points from the edge.
    Finger::drag({100, 300}, {350, 300});
    wait(1);
    EXPECT_EQ(stack(), "ab");
}

TEST_F(NavigationTest, PageMayRefuseToBeLeftByTheBackButton) {
    push(b);
    b->mayLeave = false;
    Finger::tap(QPointF(20, 42));
    // The page is asked for the swipe as well as for the button, and its refusal holds for both.
    Finger::flick({4, 300}, {300, 300});
    wait(1);
    EXPECT_EQ(stack(), "ab");
    b->mayLeave = true;
    Finger::tap(QPointF(20, 42));
    wait(1);
    EXPECT_EQ(stack(), "a");
}

TEST_F(NavigationTest, PagesBeginBelowAnOpaqueBar) {
    EXPECT_EQ(a->view()->frame().top(), 0);
    navigation->navigationBar()->setTranslucent(false);
    wait(0.1);
    // The opaque bar takes the upper 64 points of 667, which leaves 603 for the page.
    EXPECT_EQ(a->view()->frame(), QRectF(0, 64, 375, 603));
    b->extendedLayoutIncludesOpaqueBars = true;
    push(b);
    EXPECT_EQ(b->view()->frame().top(), 0);
    // Bar and page move at the same time. The page that comes back must be laid out for the hidden
    // bar, at 0, and not at the 64 it had when it was left.
    navigation->setNavigationBarHidden(true, true);
    navigation->popViewController(true);
    wait(1);
    EXPECT_EQ(a->view()->frame().top(), 0);
    EXPECT_LT(navigation->navigationBar()->frame().bottom(), 0);
}

TEST_F(NavigationTest, ListBeginsBelowATranslucentBar) {
    const auto list = make<UIScrollView>();
    b->loadViewIfNeeded();
    b->view()->addSubview(list);
    push(b);
    EXPECT_EQ(list->contentInset().top(), 64);
    // An inset of 64 alone would leave the top of the list under the bar, so the offset has to
    // follow to -64.
    EXPECT_EQ(list->contentOffset().y(), -64);
    navigation->setNavigationBarHidden(true);
    wait(0.1);
    EXPECT_EQ(list->contentInset().top(), 0);
    // The list moves from b to c before the bar returns. Thus b can no longer give it an inset,
    // and the 0 at the end shows that c leaves it alone.
    c->automaticallyAdjustsScrollViewInsets = false;
    c->view()->addSubview(list);
    navigation->setNavigationBarHidden(false);
    push(c);
    EXPECT_EQ(list->contentInset().top(), 0);
}

TEST_F(NavigationTest, AnimatorOfTheApplicationMovesThePages) {
    const auto panel = make<Panel>();
    navigation->setDelegate(panel);
    navigation->pushViewController(b, true);
    // Short of the half second that the animator takes. The next 0.2 lead past it, and
    // completeTransition lets b count as on screen.
    wait(0.4);
    EXPECT_FALSE(b->isOnScreen());
    wait(0.2);
    EXPECT_TRUE(b->isOnScreen());
    EXPECT_EQ(b->view()->frame(), QRectF(90, 0, 285, 667)); // where the animator has put it
}

TEST_F(NavigationTest, BarFollowsTheItemOfThePage) {
    const auto save = make<UIBarButtonItem>("保存");
    int saved = 0;
    save->setTarget(window.get(), [&](UIBarButtonItem*) { saved++; });
    push(b);
    // The item and the title change after the push has ended, so the bar has to follow a page that
    // it shows already.
    b->navigationItem()->setRightBarButtonItem(save);
    b->setTitle("编辑资料");
    wait(0.1);
    photograph("navigation-bar");
    Finger::tap(save->view().get());
    EXPECT_EQ(saved, 1);
    EXPECT_EQ(save->view()->convertRectToView(save->view()->bounds(), nullptr).right(), 360);
}

TEST_F(NavigationTest, FingerBesideAnItemOfTheBarMeansIt) {
    const auto close = make<UIBarButtonItem>("X");
    int closed = 0;
    close->setTarget(window.get(), [&](UIBarButtonItem*) { closed++; });
    push(b);
    b->navigationItem()->setLeftBarButtonItem(close);
    wait(0.1);
    const QRectF item = close->view()->convertRectToView(close->view()->bounds(), nullptr);
    // Left of the item and 10 points right of it still count as the item, while 30 points right of
    // it do not.
    Finger::tap({2, item.center().y()});
    Finger::tap({item.right() + 10, item.center().y()});
    EXPECT_EQ(closed, 2);
    Finger::tap({item.right() + 30, item.center().y()});
    EXPECT_EQ(closed, 2);
}
