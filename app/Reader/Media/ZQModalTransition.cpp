/*
 * Runs the custom animation of one controller's presentation and, if the subclass wants it,
 * dismissal. zq_setModalTransition ties a transition to its controller. When the platform asks for
 * an animation, the two pages and the direction are noted, and animateTransition then prepares the
 * transforms and calls the subclass. The subclass ends with finishAnimation, which lets go of the
 * pages and tells the platform. A dismissal that follows a gesture goes from begin through updates
 * to cancel or finish.
 */
#include "app/Reader/Media/ZQModalTransition.h"

#include "platform/ui/UIScreen.h"

namespace {
constexpr char modalTransitionKey[] = "zq_modalTransition";

QTransform turnedBy(int degrees) { return QTransform().rotate(degrees); }
}

ZQModalTransition* zq_modalTransition(const UIViewController& controller) {
    return controller.attached(modalTransitionKey).value<Ref<ZQModalTransition>>().get();
}

void zq_setModalTransition(UIViewController& controller, const Ref<ZQModalTransition>& transition) {
    // The former transition loses its owner first, so it no longer answers for this controller.
    // Because the new owner is set afterwards, setting the same transition again works too.
    if (ZQModalTransition* former = zq_modalTransition(controller)) former->owningController = nullptr;
    controller.transitioningDelegate = transition;
    controller.modalPresentationStyle = UIViewController::FullScreen;
    if (transition) transition->owningController = &controller;
    controller.attach(modalTransitionKey, QVariant::fromValue(transition));
}

UIViewControllerAnimatedTransitioning* ZQModalTransition::animationControllerForPresentedController(
    UIViewController* presented, UIViewController* presenting, UIViewController*) {
    if (presented != owningController) return nullptr;
    presentedViewController = presented;
    presentingViewController = presenting;
    dismissing = false;
    return this;
}

UIViewControllerAnimatedTransitioning*
ZQModalTransition::animationControllerForDismissedController(UIViewController* dismissed) {
    // A controller that isn't the owner, or a subclass that doesn't animate dismissal, gets no
    // animation from here.
    if (dismissed != owningController || !animatesDismissal()) return nullptr;
    presentedViewController = dismissed;
    // The platform passes just the dismissed page, so the one below has to be asked for. At
    // presentation both are passed.
    presentingViewController = dismissed->presentingViewController();
    dismissing = true;
    return this;
}

void ZQModalTransition::animateTransition(UIViewControllerContextTransitioning* context) {
    // The container view is reached through the context, so this has to come before the parameters
    // are prepared.
    transitionContext = context;
    prepareTransitionParameters();
    const bool interactive = context->isInteractive();
    prepareForTransition(interactive);
    dismissing ? performDismissingTransition(interactive) : performTransition(interactive);
}

// The page below stays where it is: the platform keeps it in sight, and in its place, behind the container.
void ZQModalTransition::prepareTransitionParameters() {
    UIView* above = presentedViewController->view();
    UIView* below = presentingViewController->view();
    // At dismissal the page above is in the container already.
    if (!dismissing) transitionContainerView().addSubview(above);
    // The initial transform belongs to the page that is in front at the start, and the final one
    // to the page that is in front at the end. Presenting goes from below to above, dismissing the
    // other way.
    initialTransform = (dismissing ? above : below)->transform();
    finalTransform = (dismissing ? below : above)->transform();
}

void ZQModalTransition::finishAnimation(const std::function<void(bool)>& completion) {
    // The members are emptied before the callbacks run, so a new transition begun there isn't
    // wiped out afterwards. The local variables keep the context and both pages alive until this
    // method returns.
    const auto context = std::exchange(transitionContext, nullptr);
    const auto pages = {std::exchange(presentingViewController, nullptr),
                        std::exchange(presentedViewController, nullptr)};
    const bool completed = !context->transitionWasCancelled();
    // The context member is null by now, so the completion must not call the centre, bounds or
    // container helpers.
    if (completion) completion(completed);
    context->completeTransition(completed);
}

void ZQModalTransition::beginInteractiveDismissalTransition(const UIViewController::Completion& completion) {
    // Made before the dismissal starts, because the platform asks for it through
    // interactionControllerForDismissal.
    interactionController = make<UIPercentDrivenInteractiveTransition>();
    if (owningController) owningController->dismissViewController(true, completion);
}

void ZQModalTransition::updateInteractiveTransitionToProgress(double progress) {
    if (interactionController) interactionController->updateInteractiveTransition(progress);
}

void ZQModalTransition::cancelInteractiveTransition() {
    if (!interactionController) return;
    interactionController->completionSpeed = 0.999;
    // The member is cleared before the call, so updates that still arrive are ignored. The
    // temporary Ref keeps the controller alive until the call is over.
    std::exchange(interactionController, nullptr)->cancelInteractiveTransition();
}

void ZQModalTransition::finishInteractiveTransition() {
    if (interactionController) std::exchange(interactionController, nullptr)->finishInteractiveTransition();
}

QPointF ZQModalTransition::initialCenterForViewController(const UIViewController* controller) const {
    return transitionContext->initialFrameForViewController(controller).center();
}

QPointF ZQModalTransition::finalCenterForViewController(const UIViewController* controller) const {
    return transitionContext->finalFrameForViewController(controller).center();
}

QRectF ZQModalTransition::initialBoundsForViewController(const UIViewController* controller) const {
    // The page above is measured under the initial transform here and under the final one in
    // finalBoundsForViewController. The page below is measured the other way round.
    return boundsAfter(presentedViewController == controller ? initialTransform : finalTransform, controller);
}

QRectF ZQModalTransition::finalBoundsForViewController(const UIViewController* controller) const {
    return boundsAfter(presentingViewController == controller ? initialTransform : finalTransform,
                       controller);
}

QRectF ZQModalTransition::boundsAfter(const QTransform& transform, const UIViewController* controller) const {
    // Only the size of the turned frame is kept, with the origin at 0, 0. A frame of 320 by 480
    // turned by 90 degrees gives 480 by 320.
    return {{}, transform.mapRect(transitionContext->finalFrameForViewController(controller)).size()};
}

QTransform ZQModalTransition::transformForInterfaceOrientation(UIInterfaceOrientation orientation) {
    switch (orientation) {
    case UIInterfaceOrientation::PortraitUpsideDown:
        return turnedBy(180);
    case UIInterfaceOrientation::LandscapeRight:
        return turnedBy(90);
    case UIInterfaceOrientation::LandscapeLeft:
        return turnedBy(-90);
    default:
        return {};
    }
}

QPointF ZQModalTransition::applyTransform(const QTransform& transform, const QPointF& point,
                                          const QRectF& rect) {
    // The rect is the space the point lies in before the turn. On 480 by 320, the point 100, 50
    // turned by -90 becomes 270, 100. Turned by 90 on 320 by 480, it becomes 100, 50 again.
    // Comparing exactly works because QTransform builds quarter turns from whole numbers.
    if (transform == turnedBy(180)) return {rect.width() - point.x(), rect.height() - point.y()};
    if (transform == turnedBy(90)) return {point.y(), rect.width() - point.x()};
    if (transform == turnedBy(-90)) return {rect.height() - point.y(), point.x()};
    return point;
}

QPointF ZQModalTransition::convertPointFromView(const QPointF& point, const UIView& view) {
    const UIScreen& screen = UIScreen::mainScreen();
    return applyTransform(transformForInterfaceOrientation(screen.orientation()).inverted(),
                          view.convertPointToView(point, nullptr), screen.bounds());
}

QPointF ZQModalTransition::convertPointToView(const QPointF& point, const UIView& view) {
    const UIScreen& screen = UIScreen::mainScreen();
    // In landscape the bounds are swapped back to the upright size, since the point given here is
    // an upright one.
    const QRectF upright = isLandscape(screen.orientation()) ? screen.bounds().transposed() : screen.bounds();
    return view.convertPointFromView(
        applyTransform(transformForInterfaceOrientation(screen.orientation()), point, upright), nullptr);
}

#include "moc_ZQModalTransition.cpp"
