/*
 * Shows one page over the window of another and takes it away again. The calls on UIViewController
 * find the presentation and put off what comes during a conflicting movement; present() and
 * dismiss() set the phase and meet in run(), which moves the pages with the delegate's animator or
 * the standard one. Both ways end in completeTransition(), where came() or left() settles views,
 * phase and links before the callers' completions run. A page that covers all keeps the one below
 * hidden and unresized while it stands.
 */
#include "platform/ui/navigation/ModalPresentation.h"

#include "platform/core/Log.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/navigation/ScreenRotation.h"

namespace {
// The platform's own movements.
class StandardAnimator : public UIViewControllerAnimatedTransitioning {
public:
    StandardAnimator(UIViewController::ModalTransitionStyle style, bool isLeaving)
        : style(style), isLeaving(isLeaving) {}

    double transitionDuration(UIViewControllerContextTransitioning*) override { return 0.4; }

    void animateTransition(UIViewControllerContextTransitioning* context) override {
        const Ref<UIViewControllerContextTransitioning> step(context);
        const Ref<UIView> container(context->containerView());
        UIViewController* page = isLeaving ? context->fromViewController() : context->toViewController();
        const Ref<UIView> view(page->view());
        // The Ref keeps the presentation alive until the animation ends, even if the presenting
        // page lets go of it meanwhile.
        const auto end = [step](bool) { step->completeTransition(!step->transitionWasCancelled()); };
        if (style == UIViewController::FlipHorizontal) return flip(container, view, end);

        const auto away = [this, view, container] {
            if (style == UIViewController::CrossDissolve)
                view->setAlpha(0);
            else
                view->setTransform(QTransform::fromTranslate(0, container->height()));
        };
        const auto there = [view] {
            view->setAlpha(1);
            view->setTransform({});
        };
        if (isLeaving) {
            UIView::animate(transitionDuration(context), away, [=](bool finished) {
                // Unless the step was cancelled, end() takes the view off the container first;
                // then alpha and transform are restored, so that the page can be shown again.
                end(finished);
                there();
            });
            return;
        }
        view->setFrame(container->bounds());
        container->addSubview(view);
        UIView::performWithoutAnimation([&] {
            view->layoutIfNeeded();
            away();
        });
        UIView::animate(transitionDuration(context), 0, UIView::CurveEaseOut, there, end);
    }

private:
    void flip(const Ref<UIView>& container, const Ref<UIView>& view, const UIView::Completion& end) const {
        const auto direction = isLeaving ? UIView::TransitionFlipFromLeft : UIView::TransitionFlipFromRight;
        // The window itself is flipped, and the page is added or removed within the change, so one
        // side shows the old state and the other the new.
        UIView* screen = container->window();
        UIView::transition(
            screen, 0.6, direction,
            [&] {
                if (isLeaving) return view->removeFromSuperview();
                view->setFrame(container->bounds());
                container->addSubview(view);
            },
            end);
    }

    UIViewController::ModalTransitionStyle style;
    bool isLeaving;
};
}

ModalPresentation::ModalPresentation(UIViewController* presenting, const Ref<UIViewController>& presented)
    : presenting_(presenting),
      presented_(presented),
      coversAll(presented->modalPresentationStyle == UIViewController::FullScreen) {}

ModalPresentation::~ModalPresentation() {
    // Clears the link only if it still leads here, as a later presentation of the page sets its
    // own.
    if (presented_->showing == this) presented_->showing = nullptr;
    if (container) container->removeFromSuperview();
}

QRectF ModalPresentation::initialFrameForViewController(const UIViewController* controller) const {
    return controller == toViewController() && isComing() ? QRectF() : container->bounds();
}

QRectF ModalPresentation::finalFrameForViewController(const UIViewController*) const {
    return container->bounds();
}

void ModalPresentation::present(UIViewController* source, bool isAnimated,
                                const UIViewController::Completion& whenDone) {
    UIWindow* window = presenting_->view()->window();
    phase = Coming;
    animated = isAnimated;
    completion = whenDone;
    // Noted before an animator can move the view; left() puts it back there.
    home = presenting_->view()->superview();
    if (coversAll && ScreenRotation::mustTurnBefore(*presented_)) {
        // The page below must be hidden and stop resizing before the screen turns. The container
        // is made after the turn, so that it gets the bounds the window has then.
        keepBelow();
        ScreenRotation::turnFor(*presented_);
    }
    container = make<UIView>(window->bounds());
    container->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    window->addSubview(container);
    presented_->showing = this;
    const auto delegate = presented_->transitioningDelegate;
    run(delegate && animated
            ? delegate->animationControllerForPresentedController(presented(), presenting_, source)
            : nullptr);
}

void ModalPresentation::dismiss(bool isAnimated, const UIViewController::Completion& whenDone) {
    phase = Leaving;
    animated = isAnimated;
    completion = whenDone;
    // The page below has to be in sight during the way out. If the dismissal is cancelled, came()
    // covers it again.
    if (coversAll) uncover();
    const auto delegate = presented_->transitioningDelegate;
    auto* animator =
        delegate && animated ? delegate->animationControllerForDismissedController(presented()) : nullptr;
    // Asked only for an animator of the delegate; with the standard one driver stays null and
    // isInteractive() answers false.
    if (animator) driver = delegate->interactionControllerForDismissal(animator);
    run(animator);
}

void ModalPresentation::run(UIViewControllerAnimatedTransitioning* animator) {
    cancelled = false;
    tellOfAppearance(isComing());
    if (!animated) {
        if (isComing()) {
            presented_->view()->setFrame(container->bounds());
            container->addSubview(presented_->view());
        }
        // Without animation the whole change, completion included, is over before run() returns.
        return completeTransition(true);
    }
    StandardAnimator standard(presented_->modalTransitionStyle, isLeaving());
    (animator ? animator : &standard)->animateTransition(this);
    // The driver takes over a movement that the animator has already set up, hence the order.
    if (driver) driver->drive(this);
}

// The page below hears of it too when it is covered all over.
void ModalPresentation::tellOfAppearance(bool isComing) {
    if (!isComing) presented_->beginAppearanceTransition(false, animated);
    if (coversAll) presenting_->beginAppearanceTransition(!isComing, animated);
    if (isComing) presented_->beginAppearanceTransition(true, animated);
}

void ModalPresentation::completeTransition(bool completed) {
    // A second call for the same movement, or one after its end, does nothing.
    if (phase != Coming && phase != Leaving) return;
    if (!completed) tellOfAppearance(isLeaving()); // everything stays as it was
    // Coming and completed, or leaving and cancelled: the page stays. Coming and cancelled, or
    // leaving and completed: it goes.
    const bool stays = isComing() == completed;
    driver = nullptr;
    if (stays)
        came();
    else
        left();
    UIApplication::sharedApplication().updateStatusBar(animated);
    // Completion and waiting actions are taken out before they run, since they may start a new
    // movement or queue themselves again, which must be neither lost nor run twice.
    if (completion) std::exchange(completion, nullptr)();
    for (const auto& action : std::exchange(waiting, {}))
        action();
}

// The page below keeps its size while the screen turns for the one above it.
void ModalPresentation::keepBelow() {
    // A second call returns at once, or it would save the emptied mask in place of the real one.
    if (std::exchange(keepsBelow, true)) return;
    UIView* below = presenting_->view();
    below->setHidden(true);
    resizingBelow = below->autoresizingMask();
    below->setAutoresizingMask({});
}

void ModalPresentation::cover() {
    keepBelow();
    ScreenRotation::followPageOnTop();
}

void ModalPresentation::uncover() {
    // Both dismiss() and left() may call this; only the first call after keepBelow() has something
    // to undo.
    if (!std::exchange(keepsBelow, false)) return;
    UIView* below = presenting_->view();
    ScreenRotation::followPageOnTop();
    if (below->size() != container->size()) below->setFrame(container->bounds());
    // Given back only after the screen has followed the page on top and the frame is right, else a
    // turn would resize the view along with its superview.
    below->setAutoresizingMask(resizingBelow);
    below->setHidden(false);
}

void ModalPresentation::came() {
    phase = Standing;
    if (presented_->view()->superview() != container) container->addSubview(presented_->view());
    // The transform goes before the frame is set, because a frame has no clear meaning under one.
    presented_->view()->setTransform({});
    presented_->view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    presented_->view()->setFrame(container->bounds());
    if (coversAll) {
        cover();
        presenting_->endAppearanceTransition();
    }
    presented_->endAppearanceTransition();
}

void ModalPresentation::left() {
    phase = Gone;
    UIView* below = presenting_->view();
    if (home && below->superview() != home) home->insertSubview(below, 0); // an animator had it
    below->setHidden(false);
    presented_->view()->removeFromSuperview();
    // Still needed when a page was cancelled on its way in after present() had hidden the one
    // below for a turn.
    uncover(); // unless the way out did
    container->removeFromSuperview();
    presented_->showing = nullptr;
    presented_->endAppearanceTransition();
    if (coversAll) presenting_->endAppearanceTransition();
    if (presenting_->shown == this) presenting_->shown = nullptr;
}

void UIViewController::presentViewController(const Ref<UIViewController>& controller, bool animated,
                                             const Completion& completion) {
    // A refused call only logs, and its completion does not run. A call during a dismissal is
    // tried afresh once that has settled, and is refused then if the dismissal was cancelled.
    UIViewController* presenting = outermost();
    if (!controller || controller->showing || controller->parent_) {
        LogWarning("%1 cannot present what is shown already", className());
        return;
    }
    if (const Ref<ModalPresentation> before = presenting->shown) {
        if (before->isLeaving())
            return before->whenSettled(
                [self = Ref<UIViewController>(this), controller, animated, completion] {
                    self->presentViewController(controller, animated, completion);
                });
        LogWarning("%1 presents a page already", presenting->className());
        return;
    }
    if (!presenting->view()->window()) {
        LogWarning("%1 is not on the screen and cannot present a page", presenting->className());
        return;
    }
    presenting->shown = make<ModalPresentation>(presenting, controller);
    // Held here because an unanimated page may come and, through its completion, leave again
    // before present() returns, which clears shown.
    const Ref<ModalPresentation> presentation = presenting->shown;
    presentation->present(this, animated, completion);
}

void UIViewController::dismissViewController(bool animated, const Completion& completion) {
    // Works from both sides: what the outermost page presents goes, or else that page itself.
    // During the way in the call waits; with nothing to dismiss, or a dismissal under way,
    // completion runs at once.
    UIViewController* top = outermost();
    const Ref<ModalPresentation> presentation(top->shown ? top->shown.get() : top->showing);
    if (!presentation || presentation->isLeaving()) {
        if (completion) completion();
        return;
    }
    if (presentation->isComing())
        return presentation->whenSettled([self = Ref<UIViewController>(this), animated, completion] {
            self->dismissViewController(animated, completion);
        });
    // What the page itself presents goes with it.
    if (presentation->presented()->shown) presentation->presented()->dismissViewController(false);
    // If A presents B and B presents C, dismissing B sends C off unanimated first, then B as
    // asked.
    presentation->dismiss(animated, completion);
}

UIViewController* UIViewController::presentedViewController() const {
    // The nearest page on the way up through the parents answers, so a child knows what a page
    // around it presents.
    for (const UIViewController* page = this; page; page = page->parent_) {
        if (page->shown) return page->shown->presented();
    }
    return nullptr;
}

UIViewController* UIViewController::presentingViewController() const {
    for (const UIViewController* page = this; page; page = page->parent_) {
        if (page->showing) return page->showing->presenting();
    }
    return nullptr;
}

// Asks the page itself and not its parents: a child inside a page that is coming answers false.
bool UIViewController::isBeingPresented() const { return showing && showing->isComing(); }
bool UIViewController::isBeingDismissed() const { return showing && showing->isLeaving(); }

#include "moc_ModalPresentation.cpp"
