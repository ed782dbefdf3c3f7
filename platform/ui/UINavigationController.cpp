/*
 * Keeps a stack of child pages and shows the last one in a container, below or behind the bar.
 * Push and pop work out a new stack and hand it to setViewControllers(), which calls showTop();
 * that starts a NavigationTransition, and transitionEnded() records the page shown and lets tidy()
 * bring bar and children in line with the stack. While a transition is set, showTop(), the layout
 * of the page and the back button do nothing. A swipe takes its own path: swiped() makes the
 * transition and drives it by the finger.
 */
#include "platform/ui/UINavigationController.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/navigation/NavigationTransition.h"
#include "platform/ui/navigation/RoomForBars.h"
#include "platform/ui/navigation/ScreenRotation.h"

REGISTER_CLASS(UINavigationController)

namespace {
constexpr double statusBarHeight = 20;
constexpr double barBottom = statusBarHeight + UINavigationBar::barHeight;
constexpr double barMoveDuration = 0.2;
}

UINavigationController::UINavigationController() : bar(make<UINavigationBar>()), container(make<UIView>()) {
    connect(bar.get(), &UINavigationBar::backTapped, this, &UINavigationController::backTapped);
    connect(bar.get(), &UINavigationBar::translucentChanged, this, [this] {
        if (isViewLoaded()) view()->setNeedsLayout();
    });
    swipeBack = make<UIScreenEdgePanGestureRecognizer>(this, [this](UIGestureRecognizer&) { swiped(); });
    swipeBack->setDelegate(this);
}

UINavigationController::UINavigationController(const Ref<UIViewController>& root) : UINavigationController() {
    setViewControllers({root});
}

UINavigationController::~UINavigationController() = default;

void UINavigationController::loadView() {
    auto view = make<UIView>(UIScreen::mainScreen().bounds());
    container->setFrame(view->bounds());
    container->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    container->setClipsToBounds(true);
    container->addGestureRecognizer(swipeBack);
    view->addSubview(container);
    view->addSubview(bar);
    setView(view);
    // A stack set before the view was loaded may have asked for animation; the first page appears
    // without it.
    nextIsAnimated = false;
    showTop();
}

void UINavigationController::placeBar(bool isHidden) {
    const double y = isHidden ? -barBottom : statusBarHeight;
    bar->setFrame({0, y, view()->width(), UINavigationBar::barHeight});
}

// A page begins below the bar unless it goes on behind it.
QRectF UINavigationController::frameFor(const UIViewController& page) const {
    const bool goesBehind = page.edgesForExtendedLayout().testFlag(TopEdge) &&
                            (bar->isTranslucent() || page.extendedLayoutIncludesOpaqueBars);
    return container->bounds().adjusted(0, barHidden || goesBehind ? 0 : barBottom, 0, 0);
}

// Content that scrolls begins below a bar that its page goes behind.
void UINavigationController::insetContent(UIViewController& page) {
    if (!page.automaticallyAdjustsScrollViewInsets) return;
    UIView* view = page.view();
    auto* scrollView = qobject_cast<UIScrollView*>(view);
    if (!scrollView && !view->subviews().isEmpty())
        scrollView = qobject_cast<UIScrollView*>(view->subviews().first().get());
    if (!scrollView || scrollView->frame().top() > 0) return;
    // The part of the page that the bar covers: 20 + 44 = 64 for a page that begins at 0, nothing
    // for one that begins at 64.
    const double hidden = barHidden ? 0 : qMax(0.0, barBottom - frameFor(page).top());
    makeRoomForBars(*scrollView, hidden, 0);
}

// An animator of the application may have left the page elsewhere; only what has changed places it anew.
void UINavigationController::viewDidLayoutSubviews() {
    if (transition || !shown) return;
    placeBar(barHidden);
    const QRectF place = frameFor(*shown);
    if (std::exchange(shownFrame, place) != place) shown->view()->setFrame(place);
    insetContent(*shown);
}

QList<Ref<UINavigationItem>> UINavigationController::navigationItems() const {
    QList<Ref<UINavigationItem>> items;
    for (const auto& page : pages)
        items << page->navigationItem();
    return items;
}

UIViewController* UINavigationController::visibleViewController() const {
    UIViewController* presented = presentedViewController();
    return presented ? presented : topViewController();
}

// The stack

void UINavigationController::setViewControllers(const Pages& controllers, bool animated) {
    // A page that was below comes back; any other is new.
    const bool goesBack = !controllers.isEmpty() && pages.contains(controllers.last());
    nextOperation = goesBack ? UINavigationControllerDelegate::Pop : UINavigationControllerDelegate::Push;
    nextIsAnimated = animated;
    // Replaced only after the test above, which needs the old stack; against the new one every
    // last page would count as going back.
    pages = controllers;
    for (const auto& page : controllers) {
        if (page->parentViewController() == this) continue;
        addChildViewController(page);
        arrivals << page;
    }
    if (isViewLoaded()) showTop();
}

void UINavigationController::pushViewController(const Ref<UIViewController>& controller, bool animated) {
    if (!controller || pages.contains(controller)) {
        LogWarning("A page can be pushed only once, and nothing not at all");
        return;
    }
    setViewControllers(pages + Pages{controller}, animated);
}

Ref<UIViewController> UINavigationController::popViewController(bool animated) {
    if (pages.size() < 2) return nullptr;
    return popToViewController(pages[pages.size() - 2].get(), animated).value(0);
}

UINavigationController::Pages UINavigationController::popToViewController(UIViewController* controller,
                                                                          bool animated) {
    // With A, B, C on the stack and A as the target, index is 0, B and C are answered and A stays.
    // A page that is not on the stack gives -1 and changes nothing.
    const int index = pages.indexOf(Ref<UIViewController>(controller));
    if (index < 0) return {};
    const Pages popped = pages.mid(index + 1);
    if (!popped.isEmpty()) setViewControllers(pages.mid(0, index + 1), animated);
    return popped;
}

UINavigationController::Pages UINavigationController::popToRootViewController(bool animated) {
    return popToViewController(pages.value(0).get(), animated);
}

// Brings the top page onto the screen, once a movement under way has ended.
void UINavigationController::showTop() {
    if (transition) return;
    // With the same page on top, only pages below it can have changed, so bar and children are
    // updated without a movement.
    if (pages.isEmpty() || pages.last() == shown) return tidy();
    const Ref<UIViewController> top = pages.last();
    const bool turns = shown && view()->window() && ScreenRotation::mustTurnBefore(*top);
    // The first page, a page shown outside a window and one that needs the screen turned come
    // without animation.
    const bool moves = nextIsAnimated && shown && view()->window() && !turns;
    transition = make<NavigationTransition>(this, nextOperation, shown, top, moves);
    // transitionEnded() clears the member; this second reference keeps the object alive should
    // that happen inside run().
    const Ref<NavigationTransition> step = transition;
    if (turns) ScreenRotation::followPageOnTop(); // the page that goes keeps its size
    if (delegate_) delegate_->navigationControllerWillShow(this, top.get(), moves);
    step->run();
}

// After a movement: the bar and the children as the stack now is.
void UINavigationController::tidy() {
    placeBar(barHidden);
    bar->setItems(navigationItems());
    // A copy, because the loop takes children out of the list it walks.
    for (const auto& child : QList(childViewControllers())) {
        if (pages.contains(child)) continue;
        child->willMoveToParentViewController(nullptr);
        child->removeFromParentViewController();
    }
    // Emptied before anyone is told, so a page pushed from a callback goes into a fresh list. A
    // page that has left the stack again in the meantime is not told.
    for (const auto& page : std::exchange(arrivals, {})) {
        if (pages.contains(page)) page->didMoveToParentViewController(this);
    }
}

void UINavigationController::transitionEnded(const Ref<UIViewController>& page, const QRectF& frame) {
    shown = page;
    shownFrame = frame;
    // Cleared before the layout below, which leaves the page alone while a transition is set.
    transition = nullptr;
    tidy();
    view()->setNeedsLayout();
}

void UINavigationController::setNavigationBarHidden(bool hidden, bool animated) {
    // The value is stored before the checks, so a change made without a view or during a movement
    // counts when tidy() next places the bar.
    if (std::exchange(barHidden, hidden) == hidden || !isViewLoaded() || transition) return;
    UIView::animate(animated ? barMoveDuration : 0, [this] {
        // Layout is forced inside the block, so the new frames of bar and page are part of the
        // animation.
        view()->setNeedsLayout();
        view()->layoutIfNeeded();
    });
}

// The way back

void UINavigationController::backTapped() {
    UIViewController* top = topViewController();
    if (!transition && top && top->navigationControllerShouldPop(this)) popViewController(true);
}

bool UINavigationController::gestureRecognizerShouldBegin(UIGestureRecognizer*) {
    if (pages.size() < 2 || barHidden) return false;
    UIViewController* top = topViewController();
    const UINavigationItem* item = top->navigationItem();
    if (!item->leftBarButtonItems().isEmpty() || item->hidesBackButton()) return false;
    // Asked only to learn whether the delegate would animate the way back itself; the swipe then
    // gives way to that. The page is asked last, when nothing else stands against the swipe.
    const bool hasOwnMovement =
        delegate_ && delegate_->animationControllerForOperation(this, UINavigationControllerDelegate::Pop,
                                                                top, pages[pages.size() - 2].get());
    return !hasOwnMovement && top->navigationControllerShouldPop(this);
}

void UINavigationController::swiped() {
    const double width = view()->width();
    const double way = swipeBack->translationInView(view()).x() / width;
    switch (swipeBack->state()) {
    case UIGestureRecognizer::Began:
        if (transition || pages.size() < 2) return swipeBack->setState(UIGestureRecognizer::Cancelled);
        // The stack is not changed here, since the finger may still let the top page stay.
        transition = make<NavigationTransition>(this, UINavigationControllerDelegate::Pop, shown,
                                                pages[pages.size() - 2], true);
        return transition->begin();
    case UIGestureRecognizer::Changed:
        if (isSwiping()) transition->show(std::clamp(way, 0.0, 1.0));
        return;
    default:
        break;
    }
    if (!isSwiping()) return;
    const double speed = swipeBack->velocityInView(view()).x() / width;
    // Counts the way plus a fifth of the speed, both in widths: at 320 wide, 96 moved and a speed
    // of 480 give 0.3 + 1.5 * 0.2 = 0.6 and go back; a speed of 160 gives 0.4 and stays. A
    // cancelled swipe never goes back.
    const bool isBack = swipeBack->state() == UIGestureRecognizer::Ended && way + speed * 0.2 > 0.5;
    transition->finish(isBack, speed);
}

bool UINavigationController::isSwiping() const { return transition && transition->isInteractive(); }

#include "moc_UINavigationController.cpp"
