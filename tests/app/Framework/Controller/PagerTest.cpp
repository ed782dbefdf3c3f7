/*
 * Drives page containers with simulated fingers and an animation clock moved on by hand, then
 * compares what they report with an expected line of steps. WithLeaves gives a container numbered
 * pages and a view to hold them, and the structs built on it write each callback into the list
 * they inherit from Steps. Reading that list with take() also empties it, so every expectation
 * covers only what came after the one before. The Pagers fixture pushes the containers, drags
 * across them and checks where pages end up. Most checks need settle() first; those made without
 * it look at a movement that is still under way.
 */
#include "app/Examples/ExamplePagerController.h"
#include "app/ZQFramework/Controller/MPViewController/WMPViewController.h"
#include "app/ZQFramework/Controller/SMPViewController.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

namespace {
// What has happened since it was last asked.
struct Steps {
    // A null page is written as "-", so "will-" means that a move to no page was announced.
    void note(const QString& what, const UIViewController* page) {
        list << what + (page ? page->title() : "-");
    }
    QString take() { return std::exchange(list, {}).join(' '); }
    QStringList list;
};

// A page that fills with a list, and says where one may go from it.
struct Leaf : UIViewController, SMPContentController, SMPViewControllerContentProtocol {
    // The title is the page's index, which is how the notes tell pages apart: "did4" is the page
    // made for index 4.
    explicit Leaf(int index) { setTitle(QString::number(index)); }
    void loadView() override {
        // The list is much taller than the 603 points a page gets on screen, so it can scroll up
        // and down and compete with the pager for a finger.
        list->setContentSize({375, 2000});
        setView(list);
    }
    int allowDirection() const override { return directions; }
    // Both questions are answered from the one field, here doubled, so a test sets directions once
    // whichever of the two a container asks.
    int allowDirction() const override { return directions * 2; }

    Ref<UIScrollView> list = make<UIScrollView>();
    int directions = BothDirections;
};

// Members of the base are reached through this-> because the base depends on the template
// parameter, and plain names would not be looked up in it.
template <typename Container>
struct WithLeaves : Container, Steps {
    void loadView() override {
        Container::loadView();
        this->containerView = make<UIView>();
        this->view()->addSubview(this->containerView);
        this->containerView->pinEdges(this->view());
    }
    int numberOfPages() override { return count; }
    // Makes a new page at every call and keeps none, so whether a page lives on is up to the
    // container under test.
    Ref<UIViewController> controllerAtIndex(int index) override { return make<Leaf>(index); }
    // The cast is unchecked. It holds because the pages here come from controllerAtIndex, but the
    // pointer is null as long as the container has no current page.
    Leaf* leaf() { return static_cast<Leaf*>(this->currentController()); }

    int count = 10;
};

struct ScrollPager : WithLeaves<SMPXViewController> {
    bool stopPreLoadingPage() override { return isLazy; }
    void willScrollToPage(int index) override { list << "towards" + QString::number(index); }
    void didScrollToPage(int index) override { list << "at" + QString::number(index); }
    void willShowPage(UIViewController* page) override { note("will", page); }
    void didShowPage(UIViewController* page) override { note("did", page); }
    void didHidePage(UIViewController* page) override { note("gone", page); }

    // When true, stopPreLoadingPage() asks the container not to make the neighbours of the page on
    // show.
    bool isLazy = false;
};

struct SwipePager : WithLeaves<SMPViewController> {
    void willMoveToPage(UIViewController* page) override { note("will", page); }
    void didMoveToPage(UIViewController* page) override { note("did", page); }
};

struct Host : WithLeaves<SMPViewController>, MPViewControllerDataSource, MPViewControllerDelegate {
    void buildUI() override {}
    Ref<UIViewController> controllerAtIndex(WMPViewController*, int index) override {
        list << "make" + QString::number(index);
        // Noting "make" here lets a test tell a page that is built from one that was kept and is
        // shown again.
        return make<Leaf>(index);
    }
    using WithLeaves::controllerAtIndex;
    // The overload with two arguments would hide the inherited one that takes only an index; this
    // keeps both callable.
    void controllerDidActive(WMPViewController*, UIViewController* page, int) override { note("on", page); }
    void controllerDidDeactive(WMPViewController*, UIViewController* page, int) override {
        note("off", page);
    }
};

class Pagers : public AppTest {
protected:
    ScrollPager* scrollPager() {
        ScrollPager* pager = push(make<ScrollPager>());
        pager->reloadData();
        settle();
        return pager;
    }
    // Through the places, and then at rest.
    void drag(const QList<double>& places) {
        // Needs at least two places, since the second decides the direction of the first small
        // step. drag({330, 60}) presses at 330, moves to 320 and then to 60, all at a height of
        // 300.
        Finger finger;
        finger.press({places.first(), 300});
        AnimationClock::shared().advance(0.02);
        finger.moveTo({places[0] + (places[1] > places[0] ? 10 : -10), 300});
        for (const double x : places.mid(1))
            finger.moveTo({x, 300});
        // The finger rests before it lifts, so the pager decides by where the drag ended and not
        // by a fast movement, as it would after a flick.
        AnimationClock::shared().advance(0.2);
        finger.lift();
        settle();
    }
    void forward() { drag({330, 60}); }
    void back() { drag({60, 330}); }
    static bool isInSight(UIViewController* page) {
        // The area below the bars of a window 667 points high: 64 + 603 = 667. A null page counts
        // as out of sight.
        return page && onScreen(page->view()) == QRectF(0, 64, 375, 603);
    }
};
}

TEST_F(Pagers, MakePagesNextToTheOneOnShow) {
    ScrollPager* pager = scrollPager();
    EXPECT_EQ(pager->take(), "will0 did0 will1");
    // Ten pages side by side, each 375 wide, make 3750.
    EXPECT_EQ(pager->scrollView()->contentSize(), QSizeF(3750, 603));
    forward();
    EXPECT_EQ(pager->take(), "towards1 will1 at1 did1 will2 will0");
    EXPECT_EQ(pager->current(), 1);
    EXPECT_TRUE(isInSight(pager->currentController()));

    pager->setCurrent(5, true);
    settle();
    // A jump announces no "towards" or "at", unlike a drag. The new page comes first, then its
    // neighbours 6 and 4.
    EXPECT_EQ(pager->take(), "will5 did5 will6 will4");
    EXPECT_TRUE(isInSight(pager->pageAtIndex(5)));
    pager->didReceiveMemoryWarning();
    // Pages 0, 1 and 2 were kept through the jump. The warning drops them and leaves the current
    // page with its two neighbours, hence three children.
    EXPECT_EQ(pager->take(), "gone0 gone1 gone2");
    EXPECT_EQ(pager->childViewControllers().size(), 3);

    pager->isLazy = true;
    pager->reloadData();
    EXPECT_EQ(pager->take(), "will0 did0");
    pager->count = 0;
    pager->reloadData();
    EXPECT_TRUE(pager->childViewControllers().isEmpty());
}

TEST_F(Pagers, HeedTheNextChangeAfterAnyDrag) {
    const std::function<void()> drags[] = {[&] {
                                               drag({330, 60, 300});
                                           }, // which falls back
                                           [&] {
                                               drag({330, 60, 370});
                                           }, // which ends where the page rests
                                           [&] {
                                               // No settle() follows the flick, so the next
                                               // setCurrent meets a pager that is still moving.
                                               Finger::flick({330, 300}, {200, 300});
                                           }}; // which still moves on
    for (const auto& finishedDrag : drags) {
        ScrollPager* pager = scrollPager();
        finishedDrag();
        pager->setCurrent(7, true);
        settle();
        // Only the end is compared, because the steps before it differ with the way each drag
        // finished.
        EXPECT_TRUE(pager->take().endsWith("will7 did7 will8 will6"));
        EXPECT_EQ(pager->current(), 7);
        EXPECT_TRUE(isInSight(pager->currentController()));
    }

    ScrollPager* pager = scrollPager();
    pager->take();
    // The second round must read like the first: a drag that falls back to page 0 may leave
    // nothing behind that changes the next one.
    for (int time = 0; time < 2; time++) {
        drag({330, 60, 300});
        EXPECT_EQ(pager->take(), "towards1 will1 at0");
    }
}

TEST_F(Pagers, FollowOnlyADragSidewaysInAnAllowedDirection) {
    ScrollPager* pager = scrollPager();
    pager->setCurrent(1, false);
    pager->leaf()->directions = SMPContentController::ToPrevious;
    forward();
    EXPECT_EQ(pager->current(), 1);
    // 270 points across but 300 down, so it counts as a vertical drag and the page stays.
    Finger::drag({60, 100}, {330, 400});
    settle();
    EXPECT_EQ(pager->current(), 1);
    // Held by a Ref of its own, because leaf() gives another page once the pager has moved to 0.
    const Ref<UIScrollView> passed = pager->leaf()->list;
    passed->setContentOffset({0, 0}, false);
    // 270 across and 100 down still counts as sideways. The pager moves, and the list under the
    // finger must neither scroll along nor stay disabled afterwards.
    Finger::drag({60, 300}, {330, 400}); // no finger goes dead straight
    settle();
    EXPECT_EQ(pager->current(), 0);
    EXPECT_EQ(passed->contentOffset().y(), 0);
    EXPECT_TRUE(passed->isScrollEnabled());

    Finger::drag({200, 500}, {200, 300});
    settle();
    // The finger travels 200 points. The check asks for more than 150, not for an exact offset.
    EXPECT_GT(pager->leaf()->list->contentOffset().y(), 150);
}

TEST_F(Pagers, ShowAPageThatWasChosenBeforeTheyHadASize) {
    const auto pager = make<ScrollPager>();
    pager->setCurrent(2, false);
    push(pager);
    EXPECT_TRUE(isInSight(pager->pageAtIndex(2)));
}

TEST_F(Pagers, KeepInStepWithTheirTitles) {
    open("sb://Examples/ExamplePagerController");
    auto* pager = &top<ExamplePagerController>();
    ASSERT_TRUE(pager);
    const auto* titles = qobject_cast<TitleSegmentedControl*>(pager->navigationItem()->titleView().get());
    forward();
    EXPECT_EQ(titles->selectedSegmentIndex(), 1);
    Finger::tap({257, 42});
    settle();
    EXPECT_EQ(pager->currentController()->title(), "读过");
    // Here the page fills the whole window, not just the area below the bar that isInSight()
    // expects.
    EXPECT_EQ(onScreen(pager->currentController()->view()), window()->bounds());
}

TEST_F(Pagers, ThatKeepNoPagesFollowSwipes) {
    SwipePager* pager = push(make<SwipePager>());
    pager->setCurrent(0);
    // The first page is not there at once; it can be asked for only after settle().
    EXPECT_FALSE(pager->currentController());
    settle();
    // A QPointer turns null when its object is destroyed, so the check further down proves that
    // the page left behind was not kept.
    const QPointer<UIViewController> first = pager->currentController();
    EXPECT_TRUE(isInSight(first));
    // 30 points are too few to turn the page: the move is announced with "will1" but never
    // completed. The first page had noted nothing, as the list holds only this step.
    drag({330, 300});
    EXPECT_EQ(pager->take(), "will1");
    forward();
    EXPECT_EQ(pager->take(), "will1 did1");
    EXPECT_EQ(pager->current(), 1);
    EXPECT_FALSE(first);

    pager->leaf()->directions = SMPContentController::ToNext;
    back();
    EXPECT_EQ(pager->take(), "");
    EXPECT_TRUE(isInSight(pager->currentController()));
}

TEST_F(Pagers, ThatKeepNoPagesTakeNoTouchesWhileTheyMove) {
    SwipePager* pager = push(make<SwipePager>());
    pager->setCurrent(0);
    settle();
    // The pages run from 0 to 9, so 10 has none. The call announces a null page and leaves the
    // current one at 0.
    pager->setCurrent(10, true);
    EXPECT_EQ(pager->take(), "will-");
    pager->setCurrent(4, true);
    // Touches are off for the whole window while the pages move, and current() changes only when
    // the movement ends.
    EXPECT_FALSE(window()->isUserInteractionEnabled());
    EXPECT_EQ(pager->current(), 0);
    settle();
    EXPECT_TRUE(window()->isUserInteractionEnabled());
    EXPECT_EQ(pager->take(), "will4 did4");
    EXPECT_TRUE(isInSight(pager->currentController()));
}

TEST_F(Pagers, SwitchersSlideBetweenThePagesThatTheyKeep) {
    for (const auto& switcher :
         {make<WMPViewController>(), Ref<WMPViewController>(make<MPPopAnimationViewController>())}) {
        SCOPED_TRACE(switcher->metaObject()->className());
        Host* host = push(make<Host>());
        switcher->controller = host;
        switcher->containerView = host->containerView.get();
        switcher->dataSource = host;
        switcher->delegate = host;
        switcher->setSelectIndex(2, true);
        // Choosing the page that is already chosen does nothing, so "make2 on2" appears once.
        switcher->setSelectIndex(2, true);
        EXPECT_EQ(host->take(), "make2 on2");
        settle();

        switcher->setSelectIndex(0, true);
        EXPECT_EQ(host->take(), "off2 make0 on0");
        // The view already has its final place when the slide starts, so this can be checked
        // before the clock moves.
        EXPECT_EQ(switcher->usedControllerAtIndex(2)->view()->x(), 375); // it leaves to the right
        AnimationClock::shared().advance(0.1);
        for (const bool animated : {true, false}) { // back, before the slide has ended
            switcher->setSelectIndex(2, animated);
            settle();
            // No "make2" here: the switcher kept the page and shows it again.
            EXPECT_EQ(host->take(), "off0 on2");
            EXPECT_TRUE(isInSight(switcher->usedControllerAtIndex(2)));
            // The interrupted slide must not leave the other page behind, neither as a view nor as
            // a child controller.
            EXPECT_EQ(host->containerView->subviews().size(), 1);
            EXPECT_EQ(host->childViewControllers().size(), 1);
            // Starts the slide to 0 again, so that the next round interrupts it too, this time
            // without animation. Its steps are thrown away.
            switcher->setSelectIndex(0, true);
            host->take();
        }
    }
}
