/*
 * Shows one panel at a time over a single shared dark cover, at the bottom or in the middle of the
 * screen. Both show functions go through layCover(), which clears the former panel, and both
 * dismiss functions through dismiss(), which fades and removes later. A running number tells a
 * late removal whether its panel is still the current one. The cover holds the panel, its way out
 * and whether it moves with the keyboard.
 */
#include "app/ZQ50UI/Widgets/ZQDarkCoverView.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"

namespace {
constexpr double darkness = 0.4;
constexpr double doubleClick = 0.35; // its second half must not reach the page below

int showing = 0; // counts the panels that were shown

ZQDarkCoverView& cover() {
    // Made at first use and never deleted, so the cover outlives every panel.
    static auto* view = new Ref<ZQDarkCoverView>([] {
        auto view = make<ZQDarkCoverView>();
        view->setFrame(UIScreen::mainScreen().bounds());
        view->setBackgroundColor(Qt::black);
        return view;
    }());
    return **view;
}

double screenHeight() { return UIScreen::mainScreen().bounds().height(); }

void keyboardWillShow(const Notification& notification) {
    UIView* panel = cover().popView.get();
    if (!panel || !cover().isEditY) return;
    const double keyboard = notification.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF().height();
    // Centres the panel in what the keyboard leaves: on a screen of 800 with a keyboard of 300, a
    // panel of 200 goes to y = 150.
    panel->setY((screenHeight() - keyboard - panel->height()) / 2);
}

void keyboardWillHide(const Notification&) {
    if (cover().popView && cover().isEditY) cover().popView->setCenter(cover().center());
}

void followKeyboard() {
    // The static makes the observers register once, however many panels are shown.
    [[maybe_unused]] static const bool follows = [] {
        auto& center = NotificationCenter::shared();
        center.addObserver(nullptr, UIKeyboardWillShowNotification, keyboardWillShow);
        center.addObserver(nullptr, UIKeyboardWillHideNotification, keyboardWillHide);
        return true;
    }();
}

void setLeaving(bool isLeaving) {
    setSwallowsTouches(cover(), isLeaving);
    if (cover().popView) setSwallowsTouches(*cover().popView, isLeaving);
}

void removePanel() {
    // Must come while popView is still set, or the panel would go on swallowing touches when shown
    // again.
    setLeaving(false);
    if (cover().popView) cover().popView->removeFromSuperview();
    cover().popView = nullptr;
    cover().touchBeganBlock = nullptr;
    cover().removeFromSuperview();
}

void layCover(UIWindow* window, const Ref<UIView>& panel, bool isEditY, void (*dismiss)(UIWindow*, UIView*)) {
    followKeyboard();
    removePanel();
    // From here on, the delayed removal of an earlier panel no longer matches and does nothing.
    ++showing;
    ZQDarkCoverView& cover = ZQDarkCoverView::sharedZQDarkCoverView();
    cover.popView = panel;
    cover.isEditY = isEditY;
    // Weak pointers: the cover outlives window and panel, and the block must not keep them.
    cover.touchBeganBlock = [dismiss, window = QPointer(window), panel = QPointer(panel.get())] {
        if (window && panel) dismiss(window, panel);
    };
    for (UIView* part : {static_cast<UIView*>(&cover), panel.get()})
        setWayOut(*part, panel, cover.touchBeganBlock);
    // The shared cover may still be hidden from an earlier hidePopView().
    showPopView();
    // The cover goes in first, so that the panel lies above it.
    window->addSubview(&cover);
    window->addSubview(panel);
}

// Fades the cover out while the changes are made, and then removes both, unless a panel has come meanwhile.
void dismiss(UIView* panel, double duration, const UIView::Changes& changes) {
    // Another panel has the cover by now, so this one goes at once and the cover stays.
    if (cover().popView != panel) return panel->removeFromSuperview();
    setLeaving(true);
    UIView::animate(
        duration,
        [&] {
            cover().setAlpha(0);
            changes();
        },
        [shown = showing, rest = std::max(0.0, doubleClick - duration)](bool) {
            mainQueueAfter(rest, nullptr, [shown] {
                if (shown == showing) removePanel();
            });
        });
}
}

ZQDarkCoverView& ZQDarkCoverView::sharedZQDarkCoverView() {
    // The cover may still be fading out for the last panel; that is stopped and its darkness
    // restored.
    cover().layer()->removeAllAnimations();
    cover().setAlpha(darkness);
    return cover();
}

void ZQDarkCoverView::touchesBegan(const UITouches&, const UIEvent&) {
    // A copy, since the call may lead to touchBeganBlock being cleared.
    if (const auto block = touchBeganBlock) block();
}

void showBottomPopView(UIWindow* window, const Ref<UIView>& panel) {
    window->endEditing();
    layCover(window, panel, false, &dismissBottomPopView);
    // Starts just below the screen, laid out at full width, so that the animation changes nothing
    // but y.
    panel->setFrame({0, screenHeight(), UIScreen::mainScreen().bounds().width(), panel->height()});
    panel->layoutIfNeeded();
    UIView::animate(0.3, [&] { panel->setY(screenHeight() - panel->height()); });
}

void dismissBottomPopView(UIWindow* window, UIView* panel) {
    window->endEditing();
    dismiss(panel, 0.35, [panel] { panel->setY(screenHeight()); });
}

void showMiddlePopView(UIWindow* window, const Ref<UIView>& panel) {
    layCover(window, panel, true, &dismissMiddlePopView);
    panel->setCenter(cover().center());
    // Set after layCover(), which has put the panel into the window; it then fades in where it
    // stands.
    panel->setAlpha(0);
    UIView::animate(0.1, [&] { panel->setAlpha(1); });
}

void dismissMiddlePopView(UIWindow*, UIView* panel) {
    dismiss(panel, 0.1, [panel] { panel->setAlpha(0); });
}

// Hides without dismissing: panel, block and number stay, so showPopView() can bring the same
// panel back.
void hidePopView() {
    if (!cover().popView) return;
    cover().popView->setHidden(true);
    cover().setHidden(true);
}

void showPopView() {
    if (!cover().popView) return;
    cover().popView->setHidden(false);
    cover().setHidden(false);
}

#include "moc_ZQDarkCoverView.cpp"
