/*
 * Lets pages show, adjust and dismiss pop-ups through free functions. Settings are values attached
 * to the pop-up's controller under a name, so they can be set before it is shown and are read when
 * needed. Showing creates a ZQPopUpPresentation; the other functions look a running one up by its
 * presenter or its pop-up, and do nothing or return null without one. A new size or offset is
 * passed on to the running presentation, while the other settings are only stored.
 */
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"

#include "app/ZQ50UI/Popup/ZQPopUpPresentation.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"

namespace {
using Callback = std::function<void()>;

// An empty QVariant gives a default T, so a setting without a value reads as Center, None, false
// or an empty function.
template <typename T>
T attribute(const UIViewController* popUp, const char* name) {
    return popUp->attached(name).value<T>();
}

// Serves a new offset as well, because resize() works out the whole frame again.
void movePanel(UIViewController* popUp) {
    if (ZQPopUpPresentation* shown = ZQPopUpPresentation::ofPopUp(popUp))
        shown->resize(popUpViewSize(popUp), true);
}
}

void showPopUpViewController(UIViewController* presenter, const Ref<UIViewController>& popUp,
                             PopUpAnimation animation, bool dismissWhenTouchBackground) {
    // A pop-up that is still leaving counts in both look-ups, so neither a presenter nor a pop-up
    // is ever in two presentations at once.
    if (!presenter || !popUp || popUpViewController(presenter) || ZQPopUpPresentation::ofPopUp(popUp.get()))
        return;
    // Stored before show(), which reads the animation for the entrance.
    setAnimationType(popUp.get(), animation);
    setDismissWhenTouchBackground(popUp.get(), dismissWhenTouchBackground);
    make<ZQPopUpPresentation>(presenter, popUp)->show();
}

void dismissPopUpViewController(UIViewController* controller, PopUpAnimation animation,
                                const Callback& completion) {
    // Climbs until a controller is known. A page inside a navigation controller that was shown as
    // a pop-up is not known itself, but its parent is. The presenter is tried first, so a pop-up
    // that shows another one dismisses that one before itself. If nothing matches, the completion
    // is not run.
    for (; controller; controller = controller->parentViewController()) {
        ZQPopUpPresentation* shown = ZQPopUpPresentation::ofPresenter(controller);
        if (!shown) shown = ZQPopUpPresentation::ofPopUp(controller);
        if (shown) return shown->dismiss(animation, completion);
    }
}

void dismissPopUpViewController(UIViewController* controller) {
    // Asks about this controller alone, not its parents, so a page inside a pop-up gets None.
    const UIViewController* popUp = popUpViewController(controller);
    dismissPopUpViewController(controller, popUp ? animationType(popUp) : PopUpAnimation::None);
}

void dismissPopUpViewWithoutAnimation(UIViewController* controller) {
    dismissPopUpViewController(controller, PopUpAnimation::None);
}

void dismissCurrentShowingPopUpViewControllers() {
    // Each dismissal marks its presentation as leaving and newest() passes over those, so the loop
    // moves on to the next older one.
    while (ZQPopUpPresentation* shown = ZQPopUpPresentation::newest())
        shown->dismiss(PopUpAnimation::None);
}

UIViewController* popUpViewController(const UIViewController* presenter) {
    const ZQPopUpPresentation* shown = ZQPopUpPresentation::ofPresenter(presenter);
    return shown ? shown->popUp.get() : nullptr;
}

UIViewController* popUpParentViewController(const UIViewController* popUp) {
    const ZQPopUpPresentation* shown = ZQPopUpPresentation::ofPopUp(popUp);
    return shown ? shown->presenter.data() : nullptr;
}

UIWindow* popUpWindow(const UIViewController* presenter) {
    const ZQPopUpPresentation* shown = ZQPopUpPresentation::ofPresenter(presenter);
    return shown ? shown->window.get() : nullptr;
}

QSizeF popUpViewSize(const UIViewController* popUp) {
    // A QSizeF without a value is -1 by -1; raising it to 0 by 0 makes isNull() true. That needs
    // both sides to be zero, so 0 by 350 counts as a size and is not replaced by the top page's.
    const QSizeF size = attribute<QSizeF>(popUp, "popUpViewSize").expandedTo({0, 0});
    const auto* navigation = qobject_cast<const UINavigationController*>(popUp);
    if (!size.isNull() || !navigation || !navigation->topViewController()) return size;
    return popUpViewSize(navigation->topViewController());
}

void setPopUpViewSize(UIViewController* popUp, const QSizeF& size) {
    popUp->attach("popUpViewSize", size);
    movePanel(popUp);
}

QPointF popUpOffset(const UIViewController* popUp) { return attribute<QPointF>(popUp, "popUpOffset"); }

void setPopUpOffset(UIViewController* popUp, const QPointF& offset) {
    popUp->attach("popUpOffset", offset);
    movePanel(popUp);
}

PopUpPosition popUpPosition(const UIViewController* popUp) {
    return PopUpPosition(attribute<int>(popUp, "popUpPosition"));
}

void setPopUpPosition(UIViewController* popUp, PopUpPosition position) {
    popUp->attach("popUpPosition", int(position));
}

PopUpAnimation animationType(const UIViewController* popUp) {
    return PopUpAnimation(attribute<int>(popUp, "animationType"));
}

void setAnimationType(UIViewController* popUp, PopUpAnimation animation) {
    popUp->attach("animationType", int(animation));
}

bool dismissWhenTouchBackground(const UIViewController* popUp) {
    return attribute<bool>(popUp, "dismissWhenTouchBackground");
}

void setDismissWhenTouchBackground(UIViewController* popUp, bool dismisses) {
    popUp->attach("dismissWhenTouchBackground", dismisses);
}

Callback dismissCallback(const UIViewController* popUp) {
    return attribute<Callback>(popUp, "dismissCallback");
}

void setDismissCallback(UIViewController* popUp, const Callback& callback) {
    popUp->attach("dismissCallback", QVariant::fromValue(callback));
}

// The size is not attached to the pop-up, so a later setPopUpOffset() lays the panel out with the
// attached size again.
void updatePopupViewSize(UIViewController* presenter, const QSizeF& size, bool animated) {
    if (ZQPopUpPresentation* shown = ZQPopUpPresentation::ofPresenter(presenter))
        shown->resize(size, animated);
}

UIView* topView() {
    const UIApplication& application = UIApplication::sharedApplication();
    const UIWindow* window = application.delegate() ? application.delegate()->window() : nullptr;
    if (!window && !application.windows().isEmpty()) window = application.windows().last();
    UIViewController* page = window ? window->rootViewController() : nullptr;
    // Follows presented pages to the last one. Pop-ups have windows of their own and are not part
    // of this chain. The result is null without a window or a root controller.
    while (page && page->presentedViewController())
        page = page->presentedViewController();
    return page ? page->view() : nullptr;
}
