#include "app/ZQ50UI/Motion/SlidePickerAnimator.h"

#include "app/ZQFramework/Category/UIView/CaptureImage.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIWindow.h"

Ref<SlidePickerAnimator> SlidePickerAnimator::animatorWithDuration(double seconds) {
    const auto animator = make<SlidePickerAnimator>();
    animator->duration = seconds;
    return animator;
}

SlidePickerAnimator::~SlidePickerAnimator() { clearStage(); }

void SlidePickerAnimator::animateTransition(UIViewControllerContextTransitioning* context) {
    if (!backView) {
        backView = make<UIView>(context->containerView()->bounds());
        backView->setBackgroundColor(QColor(0, 0, 0, 128));
        backView->addGestureRecognizer(make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer& tap) {
            dismissController(tap.locationInView(backView.get()));
        }));
    }
    if (targetController) targetController->disconnect(this);
    targetController = nullptr;
    tapableFrame = {};
    context->containerView()->setUserInteractionEnabled(false);
    push ? slideIn(context) : slideOut(context);
}

void SlidePickerAnimator::slideIn(const Transition& context) {
    UIView* container = context->containerView();
    const auto snapshot = make<UIImageView>(captureImage(container->window()));
    clearStage();
    snapshot->setFrame(container->bounds());
    container->insertSubview(snapshot, 0);
    snapView = snapshot.get();

    targetController = context->toViewController();
    // It may also leave without this movement: by a swipe, or at once.
    connect(targetController, &QObject::destroyed, this, &SlidePickerAnimator::clearStage);
    const QRectF place = context->finalFrameForViewController(targetController);
    tapableFrame = {0, 0, transAreaWidth, place.height()};
    backView->setFrame(place);
    backView->setAlpha(0);
    container->addSubview(backView);
    UIView::animate(duration, [this] { backView->setAlpha(1); });

    UIView* page = targetController->view();
    page->setFrame(place.adjusted(transAreaWidth, 0, 0, 0));
    page->setTransform(QTransform::fromTranslate(place.width(), 0));
    container->addSubview(page);
    UIView::animate(
        duration, duration / 4, UIView::CurveEaseIn, [page] { page->setTransform({}); },
        [self = Ref(this), context](bool finished) { self->finish(context, finished); });
}

void SlidePickerAnimator::slideOut(const Transition& context) {
    UIView* container = context->containerView();
    clearStage();
    UIView* below = context->toViewController()->view();
    below->setFrame(context->finalFrameForViewController(context->toViewController()));
    container->addSubview(below);
    container->addSubview(backView);
    backView->setAlpha(1);
    UIView::animate(duration / 3, [this] { backView->setAlpha(0); });

    UIView* page = context->fromViewController()->view();
    container->bringSubviewToFront(page);
    UIView::animate(
        duration, duration / 4, UIView::CurveEaseOut,
        [page] { page->setTransform(QTransform::fromTranslate(page->width(), 0)); },
        [self = Ref(this), context, page](bool finished) {
            page->setTransform({});
            self->clearStage();
            self->finish(context, finished);
        });
}

void SlidePickerAnimator::finish(const Transition& context, bool finished) {
    context->containerView()->setUserInteractionEnabled(true);
    if (completeBlock) completeBlock(this);
    context->completeTransition(finished);
}

void SlidePickerAnimator::dismissController(const QPointF& tap) {
    if (!targetController || !tapableFrame.contains(tap)) return;
    if (UINavigationController* navigation = targetController->navigationController())
        navigation->popViewController(true);
}

void SlidePickerAnimator::clearStage() {
    if (snapView) snapView->removeFromSuperview();
    if (backView) backView->removeFromSuperview();
}

UIViewControllerAnimatedTransitioning*
SlidePickerAnimator::animationControllerForPresentedController(UIViewController*, UIViewController*,
                                                               UIViewController*) {
    presenting = true;
    return this;
}

UIViewControllerAnimatedTransitioning*
SlidePickerAnimator::animationControllerForDismissedController(UIViewController*) {
    presenting = false;
    return this;
}

#include "moc_SlidePickerAnimator.cpp"
