/*
 * Declares a stack controller and the delegate it reports to. The stack is changed through
 * setViewControllers(), push and the pops, which may be called while a movement is under way:
 * pages then already holds the new stack, while shown still names the page on the screen.
 * transition is set for as long as a movement lasts, and the private methods use it to tell
 * whether they may start another or place the page.
 */
#pragma once

#include "platform/ui/UINavigationBar.h"
#include "platform/ui/UIScreenEdgePanGestureRecognizer.h"
#include "platform/ui/UIViewController.h"

class NavigationTransition;

class UINavigationControllerDelegate {
public:
    enum Operation { None, Push, Pop };

    virtual ~UINavigationControllerDelegate() = default;
    // showTop() calls this before the transition runs; animated is false for the first page even
    // when the caller asked for animation.
    virtual void navigationControllerWillShow(UINavigationController*, UIViewController*, bool /*animated*/) {
    }
    virtual void navigationControllerDidShow(UINavigationController*, UIViewController*, bool /*animated*/) {}
    // Null stands for the platform's own movement; the delegate keeps what it answers.
    virtual UIViewControllerAnimatedTransitioning* animationControllerForOperation(UINavigationController*,
                                                                                   Operation,
                                                                                   UIViewController* /*from*/,
                                                                                   UIViewController* /*to*/) {
        return nullptr;
    }
};

// A stack of pages below one bar. The page on top is shown; a swipe from the left edge goes back.
class UINavigationController : public UIViewController, public UIGestureRecognizerDelegate {
    Q_OBJECT
    Q_PROPERTY(QList<Ref<UIViewController>> viewControllers READ viewControllers WRITE setViewControllers)
    Q_PROPERTY(bool navigationBarHidden READ isNavigationBarHidden WRITE setNavigationBarHidden)
    Q_PROPERTY(UINavigationBar* navigationBar READ navigationBar CONSTANT)
    Q_CLASSINFO("children", "viewControllers")
public:
    using Pages = QList<Ref<UIViewController>>;

    UINavigationController();
    explicit UINavigationController(const Ref<UIViewController>& root);
    ~UINavigationController() override;

    Weak<UINavigationControllerDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UINavigationControllerDelegate>& delegate) { delegate_ = delegate; }

    const Pages& viewControllers() const { return pages; }
    void setViewControllers(const Pages& controllers) { setViewControllers(controllers, false); }
    // Push and the pops end here when they change the stack, so an override sees those as well.
    virtual void setViewControllers(const Pages& controllers, bool animated);
    UIViewController* topViewController() const { return pages.isEmpty() ? nullptr : pages.last().get(); }
    // With a page that it presents, that one.
    UIViewController* visibleViewController() const;

    // Null, or a page already on the stack, is logged and ignored.
    virtual void pushViewController(const Ref<UIViewController>& controller, bool animated);
    // Each answers what has left the stack. The first page never leaves.
    virtual Ref<UIViewController> popViewController(bool animated);
    // Empty when the page is not on the stack or is already on top.
    virtual Pages popToViewController(UIViewController* controller, bool animated);
    virtual Pages popToRootViewController(bool animated);

    UINavigationBar* navigationBar() const { return bar.get(); }
    bool isNavigationBarHidden() const { return barHidden; }
    void setNavigationBarHidden(bool hidden) { setNavigationBarHidden(hidden, false); }
    void setNavigationBarHidden(bool hidden, bool animated);
    UIScreenEdgePanGestureRecognizer* interactivePopGestureRecognizer() const { return swipeBack.get(); }
    bool isInTransition() const { return bool(transition); }

    void loadView() override;
    void viewDidLayoutSubviews() override;
    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    // True for each pair, so other recognizers, such as that of a scroll view, wait until the
    // swipe has failed.
    bool gestureRecognizerShouldBeRequiredToFail(UIGestureRecognizer*, UIGestureRecognizer*) override {
        return true;
    }
    UIViewController* childViewControllerForStatusBar() override { return topViewController(); }

private:
    friend class NavigationTransition;

    void showTop();
    void tidy();
    void transitionEnded(const Ref<UIViewController>& page, const QRectF& frame);
    QRectF frameFor(const UIViewController& page) const;
    QList<Ref<UINavigationItem>> navigationItems() const;
    void placeBar(bool isHidden);
    void insetContent(UIViewController& page);
    void backTapped();
    void swiped();
    bool isSwiping() const;

    Weak<UINavigationControllerDelegate> delegate_;
    Pages pages;
    Pages arrivals;              // new on the stack and not told so yet
    Ref<UIViewController> shown; // on the screen; the top page follows when a movement is under way
    // Where frameFor() last placed the page or a transition left it; layout sets the view's frame
    // only when this changes.
    QRectF shownFrame;
    Ref<UINavigationBar> bar;
    Ref<UIView> container;
    Ref<UIScreenEdgePanGestureRecognizer> swipeBack;
    // Null at rest. Its presence blocks a second movement, the back button and a new layout of the
    // page.
    Ref<NavigationTransition> transition;
    // Set with each new stack and read when showTop() makes the transition; the swipe passes Pop
    // directly.
    UINavigationControllerDelegate::Operation nextOperation = UINavigationControllerDelegate::None;
    bool nextIsAnimated = false;
    bool barHidden = false;
};
