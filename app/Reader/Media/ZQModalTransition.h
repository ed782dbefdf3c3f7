/*
 * Gives subclasses the frame of a modal animation: they fill in the perform methods, while the
 * base class talks to the platform and keeps the state. A controller owns its transition, and the
 * transition only points back to it. One object serves both directions, so the pages, transforms
 * and direction are set anew for each run.
 */
#pragma once

#include "platform/ui/UIViewController.h"

// Moves one controller in when it is presented, and out again. A subclass says how.
class ZQModalTransition : public Object,
                          public UIViewControllerTransitioningDelegate,
                          public UIViewControllerAnimatedTransitioning {
    Q_OBJECT
public:
    explicit ZQModalTransition(double duration = 0.25) : duration(duration) {}

    const double duration;
    // Becomes null when the controller is deleted. A Ref would form a cycle, since the controller
    // keeps the transition.
    QPointer<UIViewController> owningController;
    bool isDismissing() const { return dismissing; }

    // Must be followed by cancelInteractiveTransition or finishInteractiveTransition. Until then
    // the interaction controller stays set, and a further dismissal would be given it as well.
    void beginInteractiveDismissalTransition(const UIViewController::Completion& completion);
    void updateInteractiveTransitionToProgress(double progress);
    void cancelInteractiveTransition();
    void finishInteractiveTransition();

    // Between a view and the screen as it lies when it is upright.
    static QPointF convertPointFromView(const QPointF& point, const UIView& view);
    static QPointF convertPointToView(const QPointF& point, const UIView& view);
    static QPointF applyTransform(const QTransform& transform, const QPointF& point, const QRectF& rect);
    static QTransform transformForInterfaceOrientation(UIInterfaceOrientation orientation);

    UIViewControllerAnimatedTransitioning*
    animationControllerForPresentedController(UIViewController* presented, UIViewController* presenting,
                                              UIViewController* source) override;
    UIViewControllerAnimatedTransitioning*
    animationControllerForDismissedController(UIViewController* dismissed) override;
    UIPercentDrivenInteractiveTransition*
    interactionControllerForDismissal(UIViewControllerAnimatedTransitioning*) override {
        // Null unless an interactive dismissal has begun, so a plain dismissal runs without a
        // gesture.
        return interactionController.get();
    }
    double transitionDuration(UIViewControllerContextTransitioning*) override { return duration; }
    void animateTransition(UIViewControllerContextTransitioning* context) override;

protected:
    // Runs after the page above is in the container and the transforms are set, and before either
    // perform method.
    virtual void prepareForTransition(bool /*interactive*/) {}
    // The implementation has to call finishAnimation when its animation ends, or the platform
    // isn't told that the transition is over.
    virtual void performTransition(bool interactive) = 0;
    // performDismissingTransition is not reached while this returns false, so a subclass overrides
    // the two together.
    virtual bool animatesDismissal() const { return false; }
    virtual void performDismissingTransition(bool /*interactive*/) {}
    // The completion gets false after a cancelled transition, so the subclass can put its views
    // back.
    void finishAnimation(const std::function<void(bool completed)>& completion = {});

    // These four and the container need the context, so they may be called only between the start
    // of animateTransition and finishAnimation.
    QPointF initialCenterForViewController(const UIViewController* controller) const;
    QPointF finalCenterForViewController(const UIViewController* controller) const;
    QRectF initialBoundsForViewController(const UIViewController* controller) const;
    QRectF finalBoundsForViewController(const UIViewController* controller) const;
    UIView& transitionContainerView() const { return *transitionContext->containerView(); }

    // These hold for the length of one transition.
    Ref<UIViewControllerContextTransitioning> transitionContext;
    // Held by Ref, so neither page can be deleted in the middle of the animation.
    Ref<UIViewController> presentingViewController, presentedViewController;
    QTransform initialTransform, finalTransform;

private:
    void prepareTransitionParameters();
    QRectF boundsAfter(const QTransform& transform, const UIViewController* controller) const;

    // Set when the platform asks for an animation, before animateTransition chooses the perform
    // method by it.
    bool dismissing = false;
    Ref<UIPercentDrivenInteractiveTransition> interactionController;
};

// Null if the controller has none. The pointer is borrowed: replacing the controller's transition
// may delete the object.
ZQModalTransition* zq_modalTransition(const UIViewController& controller);
// Passing null detaches the present transition. Don't share one between controllers, because it
// answers just for the owner set last.
void zq_setModalTransition(UIViewController& controller,
                           const Ref<ZQModalTransition>& transition); // keeps it
