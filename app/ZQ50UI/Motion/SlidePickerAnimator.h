#pragma once

#include "platform/ui/UIViewController.h"

// Pushes a page as a panel from the right. A strip of the page before stays in sight, and a tap on it pops.
// The screen keeps the animator and is its navigation controller's delegate:
//
//     UIViewControllerAnimatedTransitioning* animationControllerForOperation(…, Operation operation, …) {
//         animator->push = operation == Push;
//         return animator.get();
//     }
class SlidePickerAnimator : public Object,
                            public UIViewControllerAnimatedTransitioning,
                            public UIViewControllerTransitioningDelegate {
    Q_OBJECT
public:
    static Ref<SlidePickerAnimator> animatorWithDuration(double seconds);
    ~SlidePickerAnimator() override;

    double duration = 0;
    double transAreaWidth = 90; // of the strip
    bool push = false;
    bool presenting = false; // whether it was last asked for a presentation; the movement goes by push
    std::function<void(SlidePickerAnimator*)> completeBlock;

    double transitionDuration(UIViewControllerContextTransitioning*) override { return duration; }
    void animateTransition(UIViewControllerContextTransitioning* context) override;
    UIViewControllerAnimatedTransitioning*
    animationControllerForPresentedController(UIViewController*, UIViewController*,
                                              UIViewController*) override;
    UIViewControllerAnimatedTransitioning*
    animationControllerForDismissedController(UIViewController*) override;

private:
    using Transition = Ref<UIViewControllerContextTransitioning>;

    void slideIn(const Transition& context);
    void slideOut(const Transition& context);
    void finish(const Transition& context, bool finished);
    void dismissController(const QPointF& tap);
    void clearStage();

    Ref<UIView> backView; // the veil
    QPointer<UIView> snapView;
    QPointer<UIViewController> targetController;
    QRectF tapableFrame;
};
