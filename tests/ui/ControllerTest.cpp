/*
 * Follows view controllers through appearing, covering, swiping and leaving. Pages given the log
 * write their name with a sign: + and ! as they begin and finish appearing, - and . as they begin
 * and finish leaving. heard() hands over what has gathered and starts afresh, so each expectation
 * covers only the steps since the last. Zoom and Numbers supply the custom transition and the page
 * source, and Farewell tests a controller that is released while its own method runs.
 */
#include "tests/ui/Pages.h"

#include "platform/ui/UIPageViewController.h"
#include "platform/ui/UITabBarController.h"

namespace {
using ControllerTest = Phone;

// Grows out of the middle, and shrinks back under a finger.
class Zoom : public Object,
             public UIViewControllerTransitioningDelegate,
             public UIViewControllerAnimatedTransitioning {
public:
    UIViewControllerAnimatedTransitioning*
    animationControllerForPresentedController(UIViewController*, UIViewController*,
                                              UIViewController*) override {
        // One object animates both ways; animateTransition finds out the direction itself.
        return this;
    }
    UIViewControllerAnimatedTransitioning*
    animationControllerForDismissedController(UIViewController*) override {
        return this;
    }
    UIPercentDrivenInteractiveTransition*
    interactionControllerForDismissal(UIViewControllerAnimatedTransitioning*) override {
        // Without a driver the dismissal runs by itself. A test that wants a finger in control
        // must set one before it calls dismissViewController.
        return driver.get();
    }
    double transitionDuration(UIViewControllerContextTransitioning*) override { return 0.5; }
    void animateTransition(UIViewControllerContextTransitioning* context) override {
        // The reference is copied into the completion below, which keeps the context alive until
        // the animation has ended.
        const Ref<UIViewControllerContextTransitioning> step(context);
        // A page that is being presented has no place on screen yet, so its initial frame is
        // empty; on dismissal the page returning underneath already has one.
        const bool isComing = step->initialFrameForViewController(step->toViewController()).isEmpty();
        UIView* page = (isComing ? step->toViewController() : step->fromViewController())->view();
        // A fifth of the screen's width, centred: 150 + 75 / 2 = 187.5 and 300 + 67 / 2 = 333.5,
        // the middle of 375 by 667.
        const QRectF whole = step->containerView()->bounds(), small(150, 300, 75, 67);
        if (isComing) {
            page->setFrame(small);
            step->containerView()->addSubview(page);
        }
        // The first function uses the locals by reference and so has to run within this call. The
        // second runs later and reports whether the transition held; after a cancelled one it must
        // pass false, so that the page stays presented.
        UIView::animate(
            0.5, [&] { page->setFrame(isComing ? whole : small); },
            [step](bool) { step->completeTransition(!step->transitionWasCancelled()); });
    }

    Ref<UIPercentDrivenInteractiveTransition> driver;
};

// Goes when its button is tapped, and still has something to say.
class Farewell : public UIViewController {
public:
    explicit Farewell(QString& heard) : heard(heard) {}

    void viewDidLoad() override {
        button->setFrame({100, 100, 100, 40});
        button->addTarget(this, &Farewell::leave, UIControl::TouchUpInside);
        view()->addSubview(button);
    }

private:
    void leave() {
        // This takes away the window's hold on the controller, which is the last one in the test.
        // The lines below still use button, words and the view, so the controller has to live
        // until the action returns.
        view()->window()->setRootViewController(make<UIViewController>());
        // The exchange moves the button out of the member into a temporary, so it goes at the end
        // of this statement. The view then has no subviews, hence the 0 in "good bye0".
        std::exchange(button, nullptr)->removeFromSuperview();
        heard = words.join(' ') + QString::number(view()->subviews().size());
    }

    QString& heard;
    QStringList words{"good", "bye"};
    Ref<UIButton> button = make<UIButton>();
};
}

TEST_F(ControllerTest, RootAppearsWithItsWindow) {
    const auto root = make<Page>("a", &log);
    window->setRootViewController(root);
    // A root in a window that is not yet visible has not appeared, so nothing is told before
    // makeKeyAndVisible.
    EXPECT_EQ(heard(), "");
    window->makeKeyAndVisible();
    EXPECT_EQ(heard(), "a+");
    wait(0.1);
    EXPECT_EQ(heard(), "a!");
    window->setRootViewController(nullptr);
    EXPECT_EQ(heard(), "a- a.");
}

TEST_F(ControllerTest, APageMayCloseItselfAndGoOn) {
    auto page = make<Farewell>(log);
    const QPointer<UIViewController> closed = page.get();
    const QPointer<UIView> view = page->view();
    // The test gives up its own reference here; otherwise the two weak pointers could not show
    // that controller and view are gone after the tap.
    show(std::exchange(page, nullptr));
    Finger::tap(QPointF(150, 120));
    EXPECT_EQ(heard(), "good bye0");
    EXPECT_FALSE(closed || view);
}

TEST_F(ControllerTest, ChildAppearsWithItsView) {
    const auto root = make<Page>("a", &log), child = make<Page>("b", &log);
    show(root);
    // Throws away what root told while it appeared.
    heard();
    root->addChildViewController(child);
    root->view()->addSubview(child->view());
    wait(0.1);
    EXPECT_EQ(heard(), "b+ b!");
    const auto cover = make<Page>("c", &log);
    // The cover takes the whole screen, so it is root that presents it although child was asked,
    // and both leave. Child still finds it through presentedViewController.
    child->presentViewController(cover, true);
    wait(1);
    EXPECT_EQ(heard(), "a- b- c+ a. b. c!");
    EXPECT_EQ(child->presentedViewController(), cover.get());
    EXPECT_EQ(cover->presentingViewController(), root.get());
    cover->dismissViewController(true);
    wait(1);
    EXPECT_EQ(heard(), "c- a+ b+ c. a! b!");
    child->view()->removeFromSuperview();
    child->removeFromParentViewController();
    EXPECT_EQ(heard(), "b- b.");
}

TEST_F(ControllerTest, NextPageWaitsForTheLastToLeave) {
    const auto root = make<Page>("a"), first = make<Page>("b"), second = make<Page>("c");
    show(root);
    root->presentViewController(first, true);
    wait(1);
    root->dismissViewController(true);
    // Asked for while the first page is still on its way out, so the second has to be held back
    // until that is done. The two waits leave time for both movements.
    root->presentViewController(second, true);
    wait(1);
    wait(1);
    EXPECT_EQ(root->presentedViewController(), second.get());
    EXPECT_TRUE(second->isOnScreen());
    // Without animation the result must stand at once, with root's view visible again.
    root->dismissViewController(false);
    EXPECT_EQ(root->presentedViewController(), nullptr);
    EXPECT_FALSE(root->view()->isHidden());
}

TEST_F(ControllerTest, DismissalUnderAFingerCanBeGivenUp) {
    const auto root = make<Page>("a", &log), cover = make<Page>("b", &log);
    const auto zoom = make<Zoom>();
    cover->transitioningDelegate = zoom;
    show(root);
    root->presentViewController(cover, true);
    wait(1);
    heard();

    zoom->driver = make<UIPercentDrivenInteractiveTransition>();
    cover->dismissViewController(true);
    zoom->driver->updateInteractiveTransition(0.5);
    wait(2); // it stays where the finger is
    // Halfway between 375 and 75 the width is 225. shownValue gives what is on screen during the
    // movement.
    EXPECT_NEAR(cover->view()->layer()->shownValue("bounds").toRectF().width(), 225, 1);
    // Giving up turns the appearance calls round: b had begun to leave and a to appear, so a
    // leaves again and b comes back, as the log below spells out.
    zoom->driver->cancelInteractiveTransition();
    wait(1);
    EXPECT_EQ(cover->view()->frame(), UIScreen::mainScreen().bounds());
    EXPECT_EQ(heard(), "b- a+ a- b+ a. b!");

    // Each dismissal gets a fresh driver, since the former one has already ended in a
    // cancellation.
    zoom->driver = make<UIPercentDrivenInteractiveTransition>();
    cover->dismissViewController(true);
    zoom->driver->updateInteractiveTransition(0.5);
    wait(0.1);
    zoom->driver->finishInteractiveTransition();
    // Half of the 0.5 is left when the finger lets go, so 0.25 is enough to finish.
    wait(0.3);
    EXPECT_EQ(root->presentedViewController(), nullptr);
}

TEST_F(ControllerTest, StatusBarFollowsThePageOnTop) {
    const auto root = make<Page>("a"), reader = make<Page>("b");
    reader->hidesStatusBar = true;
    show(root);
    UIApplication& application = UIApplication::sharedApplication();
    EXPECT_FALSE(application.isStatusBarHidden());
    root->presentViewController(reader, true);
    wait(1);
    EXPECT_TRUE(application.isStatusBarHidden());
    root->dismissViewController(true);
    wait(1);
    EXPECT_EQ(application.statusBarFrame(), QRectF(0, 0, 375, 20));
}

TEST_F(ControllerTest, TabsShowTheirPages) {
    const auto tabs = make<UITabBarController>();
    QList<Ref<UIViewController>> pages;
    for (const char* name : {"首页", "书城", "书架", "发现", "我的"})
        pages << make<Page>(name, &log);
    // Needs an entry for every page, as the loop below indexes both lists alike.
    const char* const icons[] = {"field_clear", "navigation_back", "field_clear", "navigation_back",
                                 "field_clear"};
    for (int i = 0; i < pages.size(); i++)
        pages[i]->tabBarItem()->setImage(UIImage::imageNamed(icons[i]));
    pages[1]->tabBarItem()->setBadgeValue("12");
    pages[3]->tabBarItem()->setBadgeValue("");
    tabs->setViewControllers(pages);
    show(tabs);
    heard();
    // Five tabs share 375, so each is 75 wide and 187 falls into the third, index 2.
    Finger::tap(QPointF(187, 645));
    wait(0.1);
    EXPECT_EQ(heard(), "首页- 首页. 书架+ 书架!");
    EXPECT_EQ(tabs->selectedIndex(), 2);
    photograph("tabs");
}

namespace {
// Pages named by numbers from 0 to 2.
class Numbers : public Object, public UIPageViewControllerDataSource, public UIPageViewControllerDelegate {
public:
    Ref<UIViewController> page(int number) {
        // Null tells the page controller that there is nothing further in that direction.
        return number < 0 || number > 2 ? nullptr : make<Page>(QString::number(number));
    }
    Ref<UIViewController> pageBefore(UIPageViewController*, UIViewController* page) override {
        // The title is the only record of a page's position, because pages are made anew at each
        // request. Page "0" asks for -1 and gets null.
        return this->page(page->title().toInt() - 1);
    }
    Ref<UIViewController> pageAfter(UIPageViewController*, UIViewController* page) override {
        return this->page(page->title().toInt() + 1);
    }
    void pageViewControllerDidFinish(UIPageViewController* controller, bool,
                                     const UIPageViewController::Pages&, bool completed) override {
        // Names the page that is showing at the end: "!" if the turn was completed, "?" if it
        // sprang back to the old one.
        log += controller->viewControllers().first()->title() + (completed ? "! " : "? ");
    }
    QString log;
};
}

TEST_F(ControllerTest, PagesFollowASwipe) {
    const auto pages = make<UIPageViewController>();
    const auto numbers = make<Numbers>();
    pages->dataSource = numbers;
    pages->delegate = numbers;
    pages->setViewControllers({numbers->page(0)}, UIPageViewController::Forward, false);
    show(pages);
    const auto swipe = [&](double from, double to) {
        Finger::flick({from, 300}, {to, 300});
        wait(1);
    };
    swipe(100, 300); // there is none before the first
    EXPECT_EQ(numbers->log, "");
    swipe(300, 100);
    // A slow drag of 50 points is given up, which logs "1?". The 200-point flicks turn the page.
    Finger::drag({300, 300}, {250, 300}, 0.5); // too short a way
    wait(1);
    swipe(300, 100);
    EXPECT_EQ(numbers->log, "1! 1? 2! ");
    // Only the page on show remains a child; the neighbours brought in for the swipes have been
    // let go.
    EXPECT_EQ(pages->childViewControllers().size(), 1);

    bool isThere = false;
    // An animated change calls its completion when the movement has ended, not within this call.
    pages->setViewControllers({numbers->page(0)}, UIPageViewController::Reverse, true,
                              [&](bool) { isThere = true; });
    EXPECT_FALSE(isThere);
    wait(1);
    EXPECT_TRUE(isThere);
    EXPECT_EQ(pages->viewControllers().first()->view()->frame(), UIScreen::mainScreen().bounds());
}
