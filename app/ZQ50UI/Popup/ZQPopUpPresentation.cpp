/*
 * Runs one pop-up in a window of its own, from entrance to exit. show() puts the presentation in a
 * static list, opens the window and moves the panel into place. dismiss() marks it as leaving,
 * plays the movement backwards and ends in finish(), which takes the window down and runs the
 * completions. The list's reference keeps a presentation alive in between, and look-ups search it
 * from the newest. Code of the pop-up may dismiss it in the middle of show(), so isLeaving is
 * tested again after such calls.
 */
#include "app/ZQ50UI/Popup/ZQPopUpPresentation.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"

namespace {
constexpr double duration = 0.3;
// Both colours are black, so going from one to the other changes only the opacity; 128 of 255 is
// about half.
const QColor dimmed(0, 0, 0, 128);
const QColor clear(0, 0, 0, 0);

// The oldest first.
QList<Ref<ZQPopUpPresentation>>& presentations() {
    static auto* list = new QList<Ref<ZQPopUpPresentation>>; // no window may end after the application
    return *list;
}

template <typename Test>
ZQPopUpPresentation* newestThat(Test test) {
    const auto& all = presentations();
    const auto found = std::find_if(all.rbegin(), all.rend(), test);
    return found == all.rend() ? nullptr : found->get();
}
}

ZQPopUpPresentation* ZQPopUpPresentation::ofPresenter(const UIViewController* presenter) {
    // A presentation whose presenter is gone holds null; without the test a null argument would
    // match it. Those still leaving are found too.
    return newestThat([=](const auto& shown) { return presenter && shown->presenter.data() == presenter; });
}

ZQPopUpPresentation* ZQPopUpPresentation::ofPopUp(const UIViewController* popUp) {
    return newestThat([=](const auto& shown) { return shown->popUp.get() == popUp; });
}

ZQPopUpPresentation* ZQPopUpPresentation::newest() {
    return newestThat([](const auto& shown) { return !shown->isLeaving; });
}

ZQPopUpPresentation::ZQPopUpPresentation(UIViewController* presenter, const Ref<UIViewController>& popUp)
    : presenter(presenter), popUp(popUp) {
    // The presentation is the context of the connection, so the connection ends with it if the
    // presenter lives longer.
    connect(presenter, &QObject::destroyed, this, [this] { dismiss(PopUpAnimation::None); });
    container->presentingPopupController = presenter;
    container->backgroundButton()->addTarget(this, &ZQPopUpPresentation::backgroundViewTouched,
                                             UIControl::TouchUpInside);
    setWayOut(*window, this, [this] { backgroundViewTouched(); });
}

void ZQPopUpPresentation::show() {
    // Listed before the view is loaded: code that runs while loading may dismiss the pop-up, which
    // needs the look-ups to find it, and finish() does nothing for a presentation outside the
    // list.
    presentations().append(this);
    container->addChildViewController(popUp);
    UIView* panel = popUp->view();
    if (isLeaving) return; // it has dismissed itself while it was loaded
    showWindow();
    // The size is read only now, so one that the pop-up set while loading its view counts.
    panel->setFrame(frameForViewSize(popUpViewSize(popUp.get())));
    panel->setAutoresizingMask(autoresizingMaskForFrame(panel->frame()));
    enter();
}

void ZQPopUpPresentation::showWindow() {
    const auto stays = [](const auto& shown) { return !shown->isLeaving; };
    // Read before the new window becomes key, so that finish() can give the keyboard back.
    previosKeyWindow = UIApplication::sharedApplication().keyWindow();
    // This presentation is already in the list and counts itself: with two others staying it gets
    // three levels above the base and lies over both.
    window->setWindowLevel(windowLevelStatusBar / 2 + std::ranges::count_if(presentations(), stays));
    window->setRootViewController(container);
    // The container has appeared before the pop-up begins to, which so ends with its own movement.
    container->beginAppearanceTransition(true, false);
    window->makeKeyAndVisible();
    container->endAppearanceTransition();
}

void ZQPopUpPresentation::enter() {
    const PopUpAnimation animation = animationType(popUp.get());
    UIView* panel = popUp->view();
    // The place to arrive at must be kept before moveAway() shifts the panel to its starting
    // point.
    const QRectF frame = panel->frame();
    UIView::performWithoutAnimation([&] { moveAway(animation); });
    popUp->beginAppearanceTransition(true, true);
    // The pop-up may dismiss itself as it is told that it will appear; the exit then has charge of
    // the panel.
    if (isLeaving) return;
    container->backgroundButton()->addSubview(panel);
    panel->layoutIfNeeded();
    UIView::animate(
        animation == PopUpAnimation::None ? 0 : duration,
        [&] {
            window->setBackgroundColor(dimmed);
            panel->setFrame(frame);
            panel->setAlpha(1);
        },
        [self = QPointer(this)](bool) {
            // When a dismissal has cut in, the transition now open is the one for disappearing,
            // and finish() ends that.
            if (self && !self->isLeaving) self->popUp->endAppearanceTransition();
        });
}

void ZQPopUpPresentation::backgroundViewTouched() {
    // Both settings are read at the moment of the touch, so changes made while the pop-up is shown
    // count.
    if (dismissWhenTouchBackground(popUp.get())) dismiss(animationType(popUp.get()));
}

// Room is what the panel leaves free. On a screen of 375 by 667, a panel of 300 by 200 leaves 75
// by 467: Center puts it at 37.5, 233.5 and Bottom at 37.5, 467, before the offset is added.
// FullScreen ignores the size.
QRectF ZQPopUpPresentation::frameForViewSize(const QSizeF& size) const {
    const QRectF screen = container->view()->bounds();
    const QSizeF room = screen.size() - size;
    const QPointF offset = popUpOffset(popUp.get());
    const auto at = [&](double x, double y) { return QRectF(QPointF(x, y) + offset, size); };
    switch (popUpPosition(popUp.get())) {
    case PopUpPosition::Center:
        return at(room.width() / 2, room.height() / 2);
    case PopUpPosition::Top:
        return at(room.width() / 2, 0);
    case PopUpPosition::Left:
        return at(0, room.height() / 2);
    case PopUpPosition::Right:
        return at(room.width(), room.height() / 2);
    case PopUpPosition::Bottom:
        return at(room.width() / 2, room.height());
    default:
        return screen.translated(offset);
    }
}

// A side as long as the presenter's stretches with the container; a shorter one keeps its length
// and its margins give way. For a presenter 375 wide, a Bottom panel of 375 gets a flexible width
// and top margin, one of 300 flexible margins left, right and above.
UIView::Autoresizing ZQPopUpPresentation::autoresizingMaskForFrame(const QRectF& frame) const {
    using Mask = UIView::Autoresizing;
    const Mask besides = UIView::FlexibleLeftMargin | UIView::FlexibleRightMargin;
    const Mask aboveAndBelow = UIView::FlexibleTopMargin | UIView::FlexibleBottomMargin;
    const QSizeF full = presenter && presenter->isViewLoaded() ? presenter->view()->size() : window->size();
    const Mask across = frame.width() == full.width() ? Mask(UIView::FlexibleWidth) : besides;
    const Mask upright = frame.height() == full.height() ? Mask(UIView::FlexibleHeight) : aboveAndBelow;
    switch (popUpPosition(popUp.get())) {
    case PopUpPosition::Top:
        return across;
    case PopUpPosition::FullScreen:
        return UIView::FlexibleWidth | UIView::FlexibleHeight;
    case PopUpPosition::Left:
        return upright;
    case PopUpPosition::Right:
        return upright | UIView::FlexibleLeftMargin;
    case PopUpPosition::Bottom:
        return across | UIView::FlexibleTopMargin;
    default:
        return besides | aboveAndBelow;
    }
}

void ZQPopUpPresentation::resize(const QSizeF& size, bool animated) {
    // Before enter() has put the panel on the background there is nothing to move; a size set
    // while the view loads is picked up by show().
    if (isLeaving || !popUp->isViewLoaded() || !popUp->view()->superview()) return;
    UIView::animate(
        animated ? duration : 0, [&] { popUp->view()->setFrame(frameForViewSize(size)); },
        [popUp = popUp](bool) {
            popUp->view()->setNeedsLayout();
            const auto* navigation = qobject_cast<UINavigationController*>(popUp.get());
            if (navigation && navigation->topViewController())
                navigation->topViewController()->view()->setNeedsLayout();
        });
}

// Where the panel comes from and goes to.
void ZQPopUpPresentation::moveAway(PopUpAnimation animation) {
    UIView* panel = popUp->view();
    window->setBackgroundColor(clear);
    // None and Fade leave the panel where it is. The others put it just outside the container: a
    // panel 300 wide goes to x = -300 for FromLeft, and to x = 375 for FromRight in a container of
    // that width.
    panel->setAlpha(animation == PopUpAnimation::Fade ? 0 : 1);
    if (animation == PopUpAnimation::FromBottom) panel->setY(container->view()->height());
    if (animation == PopUpAnimation::FromLeft) panel->setX(-panel->width());
    if (animation == PopUpAnimation::FromRight) panel->setX(container->view()->width());
}

// Only the first call runs the callback and starts the transition. A later one adds its completion
// and waits for the running movement, unless it asks for None, which finishes at once.
void ZQPopUpPresentation::dismiss(PopUpAnimation animation, const std::function<void()>& completion) {
    const bool wasLeaving = std::exchange(isLeaving, true);
    if (completion) completions.append(completion);
    if (!wasLeaving) {
        setSwallowsTouches(*window, true);
        if (const auto callback = dismissCallback(popUp.get())) callback();
        popUp->beginAppearanceTransition(false, true);
    }
    if (animation == PopUpAnimation::None) return finish();
    if (wasLeaving) return;
    // The strong reference carries the presentation to the end of the movement. If None has
    // finished it earlier, this finish() finds it no longer listed and returns.
    UIView::animate(
        duration, [&] { moveAway(animation); }, [self = Ref(this)](bool) { self->finish(); });
}

void ZQPopUpPresentation::finish() {
    if (!presentations().removeOne(Ref(this))) return;
    const bool wasKey = window->isKeyWindow(); // else a newer window keeps the keyboard
    window->endEditing();
    window->setHidden(true);
    container->presentingPopupController = nullptr;
    popUp->view()->removeFromSuperview();
    popUp->endAppearanceTransition();
    popUp->removeFromParentViewController();
    window->setRootViewController(nullptr);
    if (wasKey && previosKeyWindow && !previosKeyWindow->isHidden()) previosKeyWindow->makeKeyWindow();
    // Run last, when the presentation is off the list, so a completion can show the presenter's
    // next pop-up. The list is taken out first, so nothing can change it during the loop.
    for (const auto& completion : std::exchange(completions, {}))
        completion();
}

#include "moc_ZQPopUpPresentation.cpp"
