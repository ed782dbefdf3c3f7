#pragma once

#include "platform/ui/UINavigationController.h"

// One step from page to page in a navigation controller: by itself, by a finger or by an animator of the
// application.
class NavigationTransition : public UIViewControllerContextTransitioning {
    Q_OBJECT
public:
    using Operation = UINavigationControllerDelegate::Operation;

    NavigationTransition(UINavigationController* controller, Operation operation,
                         const Ref<UIViewController>& from, const Ref<UIViewController>& to, bool animated);

    void run();
    // Led by a finger: the part of the way, then on to the end or back.
    void begin();
    void show(double part);
    void finish(bool completed, double speed); // in widths a second

    UIView* containerView() const override { return controller->container.get(); }
    UIViewController* fromViewController() const override { return from_.get(); }
    UIViewController* toViewController() const override { return to_.get(); }
    QRectF initialFrameForViewController(const UIViewController* page) const override;
    QRectF finalFrameForViewController(const UIViewController* page) const override;
    bool isAnimated() const override { return animated; }
    bool isInteractive() const override { return interactive; }
    bool transitionWasCancelled() const override { return cancelled; }
    void completeTransition(bool completed) override;

private:
    bool goesBack() const { return operation == UINavigationControllerDelegate::Pop; }
    bool movesBar() const { return controller->barHidden != barWasHidden; }
    void prepare();
    void tellOfAppearance(bool forward);
    void placePages();
    void animateTo(double part, double duration);

    UINavigationController* controller;
    Operation operation;
    Ref<UIViewController> from_;
    Ref<UIViewController> to_;
    Ref<UIView> shade; // darkens the page below
    Ref<UIView> edge;  // the shadow that the upper page throws on it
    QRectF place;      // of the page that comes
    double part = 0;
    bool barWasHidden;
    bool animated;
    bool interactive = false;
    bool cancelled = false;
    bool isOver = false;
};
