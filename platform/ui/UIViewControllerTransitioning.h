#pragma once

#include "platform/core/Subscription.h"
#include "platform/ui/UIView.h"

class UIViewController;

// One change from a page to another, as an animator sees it.
class UIViewControllerContextTransitioning : public Actor {
    Q_OBJECT
public:
    // The pages move inside the container. The view of the page that leaves is in it already; the animator
    // puts the other's in.
    virtual UIView* containerView() const = 0;
    virtual UIViewController* fromViewController() const = 0;
    virtual UIViewController* toViewController() const = 0;
    // Where a page lies before and after; an empty rectangle when it is not on the screen then.
    virtual QRectF initialFrameForViewController(const UIViewController* controller) const = 0;
    virtual QRectF finalFrameForViewController(const UIViewController* controller) const = 0;
    virtual bool isAnimated() const { return true; }
    virtual bool isInteractive() const { return false; }
    virtual bool transitionWasCancelled() const { return false; }
    virtual void cancelInteractiveTransition() {} // the animator is still to tell its end
    // The animator must call it once at its end.
    virtual void completeTransition(bool completed) = 0;
};

class UIViewControllerAnimatedTransitioning {
public:
    virtual ~UIViewControllerAnimatedTransitioning() = default;
    virtual double transitionDuration(UIViewControllerContextTransitioning* context) = 0;
    virtual void animateTransition(UIViewControllerContextTransitioning* context) = 0;
};

// Lets a finger, or whatever else, drive an animator's movement: from 0 to 1, then on to its end or back.
class UIPercentDrivenInteractiveTransition : public Object {
    Q_OBJECT
public:
    double completionSpeed = 1;
    void updateInteractiveTransition(double part);
    void cancelInteractiveTransition();
    void finishInteractiveTransition();

    void drive(UIViewControllerContextTransitioning* transition); // once its animator has begun

private:
    void show();
    void goBack(double seconds);

    Ref<UIViewControllerContextTransitioning> context;
    Subscription frames;
    double percent = 0;
};

// Gives the animators of a presented page; null stands for the platform's own movement. Whoever answers keeps
// what it answers until the transition has ended.
class UIViewControllerTransitioningDelegate {
public:
    virtual ~UIViewControllerTransitioningDelegate() = default;
    virtual UIViewControllerAnimatedTransitioning* animationControllerForPresentedController(
        UIViewController* /*presented*/, UIViewController* /*presenting*/, UIViewController* /*source*/) {
        return nullptr;
    }
    virtual UIViewControllerAnimatedTransitioning*
    animationControllerForDismissedController(UIViewController* /*dismissed*/) {
        return nullptr;
    }
    virtual UIPercentDrivenInteractiveTransition*
    interactionControllerForDismissal(UIViewControllerAnimatedTransitioning*) {
        return nullptr;
    }
};
