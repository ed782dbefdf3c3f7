/*
 * Moves a navigation controller from one page to another. run() does a whole step, at once, with
 * the delegate's animator or with the movement here; a gesture instead calls begin(), then show()
 * as it goes on, and finish(). All of them end in completeTransition(), which works only once and
 * either settles the new page or restores the old one. The pages hear of their appearance before
 * anything is measured, and the controller's bar is led through the same step.
 */
#include "platform/ui/navigation/NavigationTransition.h"

#include "platform/core/NotificationCenter.h"
#include "platform/ui/CAGradientLayer.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/navigation/Notifications.h"

namespace {
constexpr double duration = 0.35;
// With a width of 320 the lower page moves by 96.
constexpr double lag = 0.3; // the page below moves by this part of the width
constexpr double edgeWidth = 9;

class EdgeShadow : public UIView {
public:
    // Lies just left of the upper page's edge and is darkest towards it.
    explicit EdgeShadow(double height) : UIView({-edgeWidth, 0, edgeWidth, height}) { setOpaque(false); }

    void drawRect(QPainter& painter, const QRectF&) override {
        QLinearGradient gradient(0, 0, edgeWidth, 0);
        gradient.setColorAt(0, Qt::transparent);
        gradient.setColorAt(1, QColor(0, 0, 0, 50));
        painter.fillRect(bounds(), gradient);
    }
};
}

// Whether the bar was hidden is noted before the pages hear of their appearance and may change it;
// a cancelled step goes back to this.
NavigationTransition::NavigationTransition(UINavigationController* controller, Operation operation,
                                           const Ref<UIViewController>& from, const Ref<UIViewController>& to,
                                           bool animated)
    : controller(controller),
      operation(operation),
      from_(from),
      to_(to),
      barWasHidden(controller->barHidden),
      animated(animated) {}

QRectF NavigationTransition::initialFrameForViewController(const UIViewController* page) const {
    return page == to_.get() ? QRectF() : from_->view()->frame();
}

QRectF NavigationTransition::finalFrameForViewController(const UIViewController* page) const {
    return page == to_.get() ? place : QRectF();
}

// The pages may still change the bar.
void NavigationTransition::prepare() {
    tellOfAppearance(true);
    place = controller->frameFor(*to_);
    controller->insetContent(*to_);
}

void NavigationTransition::run() {
    prepare();
    // from_ may be null on this way, but placePages() needs it.
    if (!animated) {
        to_->view()->setFrame(place);
        containerView()->addSubview(to_->view());
        return completeTransition(true);
    }
    controller->bar->beginTransition(controller->navigationItems(), !goesBack());
    const auto delegate = controller->delegate();
    auto* animator =
        delegate ? delegate->animationControllerForOperation(controller, operation, from_.get(), to_.get())
                 : nullptr;
    if (!animator) {
        placePages();
        return animateTo(1, duration);
    }
    // The bar changes beside the delegate's animator in the same time. That animator has to call
    // completeTransition() itself.
    UIView::animate(animator->transitionDuration(this), [this] { controller->bar->showTransition(1); });
    animator->animateTransition(this);
}

void NavigationTransition::begin() {
    interactive = true;
    prepare();
    // During a gesture the page being left is still on the stack, so the last item is cut off:
    // with three pages the bar gets the first two.
    controller->bar->beginTransition(controller->navigationItems().mid(0, controller->pages.size() - 1),
                                     false);
    placePages();
}

void NavigationTransition::tellOfAppearance(bool forward) {
    const Ref<UIViewController>& leaves = forward ? from_ : to_;
    const Ref<UIViewController>& comes = forward ? to_ : from_;
    if (leaves) leaves->beginAppearanceTransition(false, animated);
    if (comes) comes->beginAppearanceTransition(true, animated);
}

// The page that came later lies above the other, its shadow on it.
void NavigationTransition::placePages() {
    UIView* upper = goesBack() ? from_->view() : to_->view();
    UIView* lower = goesBack() ? to_->view() : from_->view();
    to_->view()->setFrame(place);
    if (goesBack())
        containerView()->insertSubviewBelow(to_->view(), from_->view());
    else
        containerView()->addSubview(to_->view());
    shade = make<UIView>(containerView()->bounds());
    shade->setBackgroundColor(QColor(0, 0, 0, 30));
    // The order from below is lower page, shade, edge shadow, upper page.
    containerView()->insertSubviewAbove(shade, lower);
    edge = make<EdgeShadow>(containerView()->height());
    containerView()->insertSubviewBelow(edge, upper);
    if (movesBar()) controller->placeBar(false);
    UIView::performWithoutAnimation([this] {
        to_->view()->layoutIfNeeded();
        show(0);
    });
}

void NavigationTransition::show(double newPart) {
    part = newPart;
    const double width = containerView()->width();
    // Going back at part 0.25 with a width of 320, depth is 0.75: the upper page lies at 80, the
    // lower at -320 * 0.3 * 0.75 = -72, and the shade has alpha 0.75.
    const double depth = goesBack() ? 1 - part : part; // how far the upper page lies over the lower
    const QTransform upperPlace = QTransform::fromTranslate(width * (1 - depth), 0);
    const QTransform lowerPlace = QTransform::fromTranslate(-width * lag * depth, 0);
    from_->view()->setTransform(goesBack() ? upperPlace : lowerPlace);
    to_->view()->setTransform(goesBack() ? lowerPlace : upperPlace);
    edge->setTransform(upperPlace);
    shade->setAlpha(depth);
    if (!movesBar()) return controller->bar->showTransition(part);
    // The bar goes with the page that has one.
    controller->bar->showTransition(controller->barHidden ? 0 : 1);
    controller->bar->setTransform((controller->barHidden ? from_ : to_)->view()->transform());
}

void NavigationTransition::animateTo(double end, double seconds) {
    // After a gesture the pages are moving already, so they only slow down. The Ref keeps the
    // transition alive until the animation ends.
    UIView::animate(
        seconds, 0, interactive ? UIView::CurveEaseOut : UIView::CurveEaseInOut, [this, end] { show(end); },
        [self = Ref(this), end](bool) { self->completeTransition(end == 1); });
}

void NavigationTransition::finish(bool completed, double speed) {
    cancelled = !completed;
    const double rest = completed ? 1 - part : part;
    // speed is in parts of the way per second: with 0.6 left, 2 gives 0.3 s, 1 gives 0.6 cut to
    // 0.35, and 10 gives 0.06 raised to 0.1. Without speed the full duration is used.
    const double atSpeed = std::abs(speed) > 0 ? rest / std::abs(speed) : duration;
    animateTo(completed ? 1 : 0, std::clamp(atSpeed, 0.1, duration));
}

void NavigationTransition::completeTransition(bool completed) {
    if (std::exchange(isOver, true)) return;
    if (!completed) {
        // The pages were told of a change that does not happen, so they hear the reverse before
        // the appearance calls are ended below.
        tellOfAppearance(false);
        controller->barHidden = barWasHidden;
    }
    const Ref<UIViewController>& leaves = completed ? from_ : to_;
    const Ref<UIViewController>& stays = completed ? to_ : from_;
    if (leaves) leaves->view()->removeFromSuperview();
    // Set only if placePages() ran. The transforms must go before transitionEnded() receives the
    // final frame.
    if (shade) {
        for (const auto& page : {from_, to_})
            page->view()->setTransform({});
        controller->bar->setTransform({});
        shade->removeFromSuperview();
        edge->removeFromSuperview();
    }
    if (animated) controller->bar->endTransition(completed);
    // A gesture leaves the page on the stack until it is certain that it goes.
    if (completed && interactive) controller->pages.removeOne(from_);
    controller->transitionEnded(stays, completed ? place : controller->shownFrame);

    // Told only after views, bar and stack are settled, since a page may start something new in
    // these calls.
    if (from_) from_->endAppearanceTransition();
    to_->endAppearanceTransition();
    if (completed && controller->delegate())
        controller->delegate()->navigationControllerDidShow(controller, to_.get(), animated);
    UIApplication::sharedApplication().updateStatusBar(animated);
    // Those calls may have changed the stack, so the notice goes out only if the page is still on
    // top.
    if (completed && controller->topViewController() == to_)
        NotificationCenter::shared().post(
            goesBack() ? NavigationCameBackNotification : NavigationWentOnNotification, to_.get());
    controller->showTop(); // the stack may have changed meanwhile
}

#include "moc_NavigationTransition.cpp"
