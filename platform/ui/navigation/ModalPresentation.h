/*
 * Declares the object that carries one modal page through coming, standing, leaving and gone. It
 * is also the context that animators and drivers work with: they read views, frames and state from
 * it and report the end through completeTransition(). The presenting page holds it through shown,
 * and the presented one points back to it through showing.
 */
#pragma once

#include "platform/ui/UIViewController.h"

// A page that lies over the window of another, from its way in to its way out.
class ModalPresentation : public UIViewControllerContextTransitioning {
    Q_OBJECT
public:
    ModalPresentation(UIViewController* presenting, const Ref<UIViewController>& presented);
    ~ModalPresentation() override;

    void present(UIViewController* source, bool animated, const UIViewController::Completion& completion);
    void dismiss(bool animated, const UIViewController::Completion& completion);

    UIViewController* presenting() const { return presenting_; }
    UIViewController* presented() const { return presented_.get(); }
    bool isComing() const { return phase == Coming; }
    bool isLeaving() const { return phase == Leaving; }
    // Runs after the completion of the movement under way. The list is emptied only in
    // completeTransition(), so call this just while the page comes or leaves.
    void whenSettled(const UIViewController::Completion& action) { waiting.append(action); }

    UIView* containerView() const override { return container.get(); }
    UIViewController* fromViewController() const override { return isLeaving() ? presented() : presenting_; }
    UIViewController* toViewController() const override { return isLeaving() ? presenting_ : presented(); }
    QRectF initialFrameForViewController(const UIViewController* controller) const override;
    QRectF finalFrameForViewController(const UIViewController* controller) const override;
    bool isAnimated() const override { return animated; }
    bool isInteractive() const override { return bool(driver); }
    bool transitionWasCancelled() const override { return cancelled; }
    // Only notes the wish; the movement is over when completeTransition() is called with false.
    void cancelInteractiveTransition() override { cancelled = true; }
    void completeTransition(bool completed) override;

private:
    enum Phase { Coming, Standing, Leaving, Gone };

    void run(UIViewControllerAnimatedTransitioning* animator);
    void tellOfAppearance(bool isComing);
    void keepBelow();
    void cover();
    void uncover();
    void came();
    void left();

    // Not owned: this page holds the presentation through shown, and a Ref back would keep both
    // alive.
    UIViewController* presenting_;
    Ref<UIViewController> presented_;
    Ref<UIView> container;
    QPointer<UIView> home; // where the presenting page's view belongs
    bool keepsBelow = false;
    // Has a meaning only while keepsBelow is set.
    UIView::Autoresizing resizingBelow;
    Phase phase = Coming;
    bool animated = false;
    bool cancelled = false;
    bool coversAll;
    Ref<UIPercentDrivenInteractiveTransition> driver;
    UIViewController::Completion completion;
    QList<UIViewController::Completion> waiting;
};
