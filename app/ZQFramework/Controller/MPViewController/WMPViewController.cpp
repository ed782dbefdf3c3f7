/*
 * Shows one page at a time in a host's container view. A new selection records the old and new
 * index, then updateUI tells the delegate, gets the page from the cache or the data source, places
 * it and takes the old one out, at once or after a transition. Transitions move the left
 * constraint that place has stored for a view, so a page must have been placed before it can
 * slide. What ends a transition checks the selection again, because it may have changed meanwhile.
 */
#include "app/ZQFramework/Controller/MPViewController/WMPViewController.h"

#include "app/ZQFramework/Category/UIView/NSLayoutConstraintStore.h"

namespace {
constexpr double slideTime = 0.3;
constexpr double springTime = 0.5;
constexpr double springDamping = 0.8;
const QString springKey = "move";

Ref<CAAnimation> spring(double fromX, double toX) {
    const auto animation = make<CABasicAnimation>("position.x", fromX, toX);
    animation->duration = springTime;
    animation->timing = TimingCurve::spring(springDamping, 0);
    return animation;
}
}

void WMPViewController::setSelectIndex(int index, bool animate) {
    // Both indices are set before updateUI, which reads them. Choosing the same index again
    // changes only the old one, so both are then equal.
    selectedBefore = std::exchange(selected, index);
    if (index != selectedBefore) updateUI(animate);
}

Ref<UIViewController> WMPViewController::controllerAtIndex(int index) {
    // A null answer does not count as used: the next call asks the data source again.
    if (!usedControllerAtIndex(index) && dataSource)
        usedControllers[index] = dataSource->controllerAtIndex(this, index);
    return usedControllerAtIndex(index);
}

void WMPViewController::updateUI(bool animate) {
    const Ref<UIViewController> old = usedControllerAtIndex(selectedBefore);
    if (old && delegate) delegate->controllerDidDeactive(this, old.get(), selectedBefore);

    const Ref<UIViewController> page = controllerAtIndex(selected);
    const bool isShown = page && containerView;
    if (page && controller) controller->addChildViewController(page);
    if (page && delegate) delegate->controllerDidActive(this, page.get(), selected);
    if (isShown) place(page->view());
    // When one controller serves both indices, going on would take out the view that has just been
    // placed.
    if (!old || old == page) return;

    if (animate && isShown)
        animateTransition({old->view(), page->view(), selectedBefore < selected});
    else
        old->view()->removeFromSuperview();
    // The controller leaves its host at once, even while its view still slides. usedControllers
    // keeps it for a return.
    old->removeFromParentViewController();
}

// In front, and filling the container, also when it was on its way out.
void WMPViewController::place(UIView* view) {
    const bool isThere = view->superview() == containerView;
    containerView->addSubview(view);
    view->setHidden(false);
    // The view still has its constraints, so only the shift from a transition is undone. A second
    // set would compete with the first.
    if (isThere) {
        leftConstraint(view)->setConstant(0);
        return view->layer()->removeAllAnimations();
    }
    const auto left = view->leftAnchor() == containerView->leftAnchor();
    const auto top = view->topAnchor() == containerView->topAnchor();
    const auto bottom = view->bottomAnchor() == containerView->bottomAnchor();
    const auto width = view->widthAnchor() == containerView->widthAnchor();
    NSLayoutConstraint::activate({left, top, bottom, width});
    setLeftConstraint(view, left.get());
    setTopConstraint(view, top.get());
    setBottomConstraint(view, bottom.get());
    setWidthConstraint(view, width.get());
}

std::function<void(bool)> WMPViewController::removalOf(const Ref<UIView>& view) {
    // Both are held weakly, so a running animation keeps neither alive. If the switcher has gone,
    // nothing counts as chosen and the view is removed.
    return [self = QPointer(this), view = QPointer(view.get())](bool) {
        UIViewController* chosen = self ? self->usedControllerAtIndex(self->selected) : nullptr;
        if (view && !(chosen && chosen->view() == view)) view->removeFromSuperview();
    };
}

void WMPViewController::animateTransition(const Transition& transition) {
    NSLayoutConstraint* source = leftConstraint(transition.sourceView.get());
    NSLayoutConstraint* target = leftConstraint(transition.targetView.get());
    if (!source) return;
    const double way = transition.isForward ? containerView->width() : -containerView->width();
    // The target is laid out beside the container first, so that the slide starts there. Forward
    // at a width of 320, it goes from 320 to 0 and the source from 0 to -320.
    target->setConstant(way);
    containerView->layoutIfNeeded();
    UIView::animate(
        slideTime,
        [&] {
            source->setConstant(-way);
            target->setConstant(0);
            containerView->layoutIfNeeded();
        },
        removalOf(transition.sourceView));
}

void MPPopAnimationViewController::animateTransition(const Transition& transition) {
    NSLayoutConstraint* source = leftConstraint(transition.sourceView.get());
    if (!source) return;
    const double middle = containerView->width() / 2;
    const double way = transition.isForward ? containerView->width() : -containerView->width();
    containerView->insertSubviewBelow(transition.targetView, transition.sourceView.get());
    // The constraints take their final values at once, and only the layers spring. Forward at a
    // width of 320, the centre of the source goes from 160 to -160 and that of the target from 480
    // to 160.
    source->setConstant(-way);
    containerView->layoutIfNeeded();

    const auto leaving = spring(middle, middle - way);
    leaving->completion = removalOf(transition.sourceView);
    transition.sourceView->layer()->addAnimation(leaving, springKey);
    transition.targetView->layer()->addAnimation(spring(middle + way, middle), springKey);
}

#include "moc_WMPViewController.cpp"
